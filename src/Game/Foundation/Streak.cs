namespace Tumbletray.Game;

/// <summary>
/// Levels won in a row, as a saved number. A level that begins takes the streak aside and leaves 0 in the record; only its win gives it
/// back, one longer. So nobody saves it by leaving, by another attempt or by closing the game, and a loss needs no word of its own.
/// <code>
/// readonly Streak streak = new(() => Instance.Data.WinTime, wins => Instance.Data.WinTime = wins, most: 10);
///
/// void ILevelFollower.LevelStarted() => streak.Start(IsShowIcon());
///
/// IEnumerable&lt;PrizeCard&gt; ILevelFollower.LevelWon()
/// {
///     if (IsShowIcon()) streak.Win();
///     …
/// </code>
/// Save the record after each call.
/// </summary>
public sealed class Streak(Func<int> saved, Action<int> save, int most = int.MaxValue)
{
    /// <summary>How long it was when the present level began: what its loss costs.</summary>
    public int AtStake { get; private set; }

    /// <summary>What a win brings where streaks multiply it.</summary>
    /// <param name="held">Levels won in a row before it.</param>
    public static int Points(int held) => held switch { < 1 => 1, 1 => 2, 2 => 4, 3 => 6, _ => 10 };

    /// <param name="counts">False for a level that is played while the streak rests: it stays as it is.</param>
    public void Start(bool counts = true)
    {
        AtStake = counts ? saved() : 0;
        if (counts) save(0);
    }

    /// <summary>Answers how long the streak is now.</summary>
    public int Win()
    {
        int now = Math.Min(AtStake + 1, most);
        save(now);
        return now;
    }

    /// <summary>A new round begins without one.</summary>
    public void Forget()
    {
        AtStake = 0;
        save(0);
    }
}
