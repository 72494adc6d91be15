namespace Tumbletray.Engine;

/// <summary>Why the game can't start: one sentence for the player, and no fault of the program.</summary>
public class StartException(string message) : Exception(message);

/// <summary>Another copy of the game plays with the same saved state.</summary>
public sealed class OpenAlreadyException() : StartException("The game is open already.");
