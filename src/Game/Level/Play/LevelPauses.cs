namespace Tumbletray.Game;

/// <summary>
/// Stops the clock of levels for views and animations, each of which owns a pause. The clock runs on when all pauses have ended. They don't
/// end with an attempt, because a view can stay open while the next attempt begins.
/// </summary>
static class LevelPauses
{
    /// <summary>The owners of pauses, and whether each covers the board.</summary>
    sealed class Owners : Dictionary<object, bool>;

    static Owners Current => Host.Current.Service<Owners>();

    public static bool IsPaused => Current.Count > 0;

    /// <summary>Whether something lies over the board, so that no touch reaches it.</summary>
    public static bool IsBoardCovered => Current.ContainsValue(true);

    /// <summary>Makes the level wait until <see cref="End"/> is called for the same owner.</summary>
    /// <param name="coversBoard">Whether the owner also keeps touches from the board.</param>
    public static void Begin(object owner, bool coversBoard = false) => Current[owner] = coversBoard;

    public static void End(object owner) => Current.Remove(owner);

    /// <summary>Makes the level wait while the owner is active; for a view, while it is open. Call this when creating the owner.</summary>
    /// <param name="coversBoard">Whether the owner also keeps touches from the board.</param>
    public static void PauseLevelWhileActive(this Lifecycle owner, bool coversBoard = true) =>
        owner.WhileLive(() => Begin(owner, coversBoard), () => End(owner));
}
