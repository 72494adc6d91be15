namespace Tumbletray.Game;

/// <summary>
/// Makes levels wait for views and animations. The clock runs when none of them holds it any more. Pauses outlive an attempt, because a view
/// can stay open while the next one begins.
/// </summary>
static class LevelPauses
{
    /// <summary>Everything that makes the level wait, and whether it covers the board.</summary>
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
