namespace Tumbletray.Engine;

/// <summary>Thrown when the game can't start for a reason that isn't a bug. The message is shown to the player.</summary>
public class StartException(string message) : Exception(message);

/// <summary>Thrown when another instance of the game is using the same saved state.</summary>
public sealed class AlreadyOpenException() : StartException("The game is open already.");
