namespace Tumbletray.Game;

/// <summary>Where an event keeps when the player has won his last two levels.</summary>
public interface IPaceRecord
{
    long BeforeCrossTime1 { get; set; }
    long BeforeCrossTime2 { get; set; }
}

/// <summary>
/// Rivals on this machine that follow the player. When a race begins it is drawn whether he shall win it, more likely the more he has
/// lost; from then on they win as fast as he does, a little faster or slower by how they stand.
/// </summary>
public static class Pace
{
    /// <summary>How a rival stands, as the tables number it.</summary>
    public const int Ahead = 1, Level = 2, Behind = 3;

    /// <summary>So many of the last races count.</summary>
    public const int MostResults = 5;

    const int Even = 50, LeastGap = 10, MostGap = 86_400;

    public static int Standing(int rival, int player) => rival > player ? Ahead : rival == player ? Level : Behind;

    /// <summary>How likely the player is to win the next race: <c>Win</c> to <c>Lose</c>.</summary>
    /// <param name="results">Whether he has won the last ones, the newest first.</param>
    /// <param name="weights">What each of them weighs.</param>
    public static (int Win, int Lose) Odds(IEnumerable<bool> results, IReadOnlyList<int> weights)
    {
        int win = Even, lose = Even;
        foreach (var (isWon, weight) in results.Zip(weights))
        {
            if (isWon) lose += weight;
            else win += weight;
        }
        return (win, lose);
    }

    /// <summary>A race begins.</summary>
    public static void Start(IPaceRecord record) => (record.BeforeCrossTime1, record.BeforeCrossTime2) = (GameTime.Seconds, 0);

    /// <summary>The player has won a level.</summary>
    public static void Won(IPaceRecord record) => (record.BeforeCrossTime2, record.BeforeCrossTime1) = (record.BeforeCrossTime1, GameTime.Seconds);

    /// <summary>Seconds until a rival wins again.</summary>
    /// <param name="fixedSeconds">While the player's own pace isn't known.</param>
    /// <param name="factors">The least and the most of what the player needs.</param>
    public static int Interval(IPaceRecord record, int fixedSeconds, float[] factors)
    {
        long gap = record is { BeforeCrossTime1: > 0, BeforeCrossTime2: > 0 } ? Math.Abs(record.BeforeCrossTime1 - record.BeforeCrossTime2) : 0;
        if (gap <= LeastGap || factors.Length < 2) return Math.Max(fixedSeconds, 1);
        return Math.Max((int)(float.Lerp(factors[0], factors[1], Host.Current.Random.NextSingle()) * Math.Min(gap, MostGap)), 1);
    }
}
