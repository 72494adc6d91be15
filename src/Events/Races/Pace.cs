namespace Tumbletray.Game;

/// <summary>The saved times of the player's last two wins, in seconds since 1970. The start of the race counts as a win.</summary>
public interface IPaceRecord
{
    /// <summary>The time of the last win.</summary>
    long LastWinTime { get; set; }
    /// <summary>The time of the win before that; 0 if there is none.</summary>
    long PreviousWinTime { get; set; }
}

/// <summary>
/// The pace of simulated rivals, which follows the player's. The start of each race decides by chance whether the player is meant to win,
/// and recent losses make that more likely. The rivals then win levels about as fast as the player, a little faster or slower depending on
/// who is ahead.
/// </summary>
public static class Pace
{
    /// <summary>A rival's standing compared with the player's, as the tables number it.</summary>
    public const int Ahead = 1, Tied = 2, Behind = 3;

    /// <summary>The number of recent races that affect the odds.</summary>
    public const int MaxResults = 5;

    /// <summary>The weight of a win and of a loss before any race.</summary>
    const int BaseWeight = 50;

    /// <summary>
    /// The range, in seconds, of intervals between the player's wins that set the pace. Shorter intervals are ignored, and longer ones count
    /// as the maximum.
    /// </summary>
    const int MinInterval = 10, MaxInterval = 86_400;

    public static int Standing(int rivalScore, int playerScore) => rivalScore.CompareTo(playerScore) switch
    {
        > 0 => Ahead,
        0 => Tied,
        < 0 => Behind,
    };

    /// <summary>Returns the player's odds of winning the next race, as weights for a win and a loss.</summary>
    /// <param name="results">Whether the player has won each of the last races, the newest first.</param>
    /// <param name="weights">The weight of each of these races.</param>
    public static (int Win, int Lose) Odds(IEnumerable<bool> results, IReadOnlyList<int> weights)
    {
        int win = BaseWeight, lose = BaseWeight;
        foreach (var (isWon, weight) in results.Zip(weights))
        {
            if (isWon) lose += weight;
            else win += weight;
        }
        return (win, lose);
    }

    /// <summary>Resets the saved times when a race starts.</summary>
    public static void Reset(IPaceRecord record)
    {
        record.LastWinTime = GameTime.Seconds;
        record.PreviousWinTime = 0;
    }

    /// <summary>Saves the time when the player has won a level.</summary>
    public static void RecordWin(IPaceRecord record)
    {
        record.PreviousWinTime = record.LastWinTime;
        record.LastWinTime = GameTime.Seconds;
    }

    /// <summary>Returns the seconds until a rival's next win.</summary>
    /// <param name="fixedSeconds">The interval while the player's own pace isn't known.</param>
    /// <param name="factors">The lowest and the highest interval, relative to the player's own.</param>
    public static int Interval(IPaceRecord record, int fixedSeconds, float[] factors)
    {
        bool hasTwoWins = record is { LastWinTime: > 0, PreviousWinTime: > 0 };
        long ownInterval = hasTwoWins ? Math.Abs(record.LastWinTime - record.PreviousWinTime) : 0;
        if (ownInterval <= MinInterval || factors.Length < 2) return Math.Max(fixedSeconds, 1);
        float factor = float.Lerp(factors[0], factors[1], Host.Current.Random.NextSingle());
        return Math.Max((int)(factor * Math.Min(ownInterval, MaxInterval)), 1);
    }
}
