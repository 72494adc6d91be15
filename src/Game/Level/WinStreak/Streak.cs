namespace Tumbletray.Game;

/// <summary>
/// The number of levels won in a row. When a level starts, the record is set to 0, and only a win restores the streak, longer by one.
/// So the player can't save a streak by leaving the level, trying again or closing the game, and a loss needs no code of its own.
/// <code>
/// readonly Streak streak = new(() => Instance.Data.WinTime, wins => Instance.Data.WinTime = wins, maximum: 10);
///
/// void ILevelObserver.LevelStarted() => streak.Start(IsOpen);
///
/// IEnumerable&lt;WinCard&gt; ILevelObserver.LevelWon()
/// {
///     if (IsOpen) streak.Win();
///     …
/// </code>
/// Save the record after each call.
/// </summary>
public sealed class Streak(Func<int> load, Action<int> save, int maximum = int.MaxValue)
{
    /// <summary>The length of the streak when the current level began. A loss costs all of it. 0 if the level doesn't count.</summary>
    public int LengthBeforeLevel { get; private set; }

    /// <summary>Returns the points for a win in events where a streak multiplies them.</summary>
    /// <param name="previousWins">The number of levels won in a row before this one.</param>
    public static int Points(int previousWins) => previousWins switch { < 1 => 1, 1 => 2, 2 => 4, 3 => 6, _ => 10 };

    /// <param name="isCounted">False if the level doesn't count. The saved streak then stays as it is, and <see cref="Win"/> would begin a new one.</param>
    public void Start(bool isCounted = true)
    {
        LengthBeforeLevel = isCounted ? load() : 0;
        if (isCounted) save(0);
    }

    /// <summary>Adds a win and returns the new length of the streak.</summary>
    public int Win()
    {
        int length = Math.Min(LengthBeforeLevel + 1, maximum);
        save(length);
        return length;
    }

    /// <summary>Ends the streak, for example when a new round begins.</summary>
    public void Reset()
    {
        LengthBeforeLevel = 0;
        save(0);
    }
}
