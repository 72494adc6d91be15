namespace Tumbletray.Game;

/// <summary>
/// A pace of the opponent that ignores the score. Only used if no row of <see cref="ArenaAdvancedConfigDB"/> matches, as in duels saved by
/// an old version.
/// </summary>
public class ArenaConfigDB
{
    public int Id { get; set; }
    /// <summary>The odds of this row when one is picked at random.</summary>
    public int MatchWeight { get; set; }
    /// <summary>The shortest and the longest time between two scores, in seconds.</summary>
    public int[] ScoreTime { get; set; } = [];
    /// <summary>The odds of each value of <see cref="AddScore"/>.</summary>
    public int[] ScoreWeight { get; set; } = [];
    /// <summary>The points that one score can bring.</summary>
    public int[] AddScore { get; set; } = [];
}

/// <summary>A pace of the opponent, which depends on the planned result and on who leads.</summary>
public class ArenaAdvancedConfigDB
{
    public int ID { get; set; }
    /// <summary>The seconds until the next score, as long as the player's own pace isn't known.</summary>
    public int FixedRefreshTime { get; set; }
    /// <summary>1 if the player is meant to win the duel, 2 to lose it.</summary>
    public int ScoreType { get; set; }
    /// <summary>1 while the player is behind, 2 if the scores are equal, 3 while the player is ahead.</summary>
    public int ScoreCompare { get; set; }
    /// <summary>The lowest and highest factor by which the player's own time for a level is multiplied.</summary>
    public float[] RefreshTime { get; set; } = [];
    /// <summary>The odds of each value of <see cref="AddScore"/>.</summary>
    public int[] AddPercent { get; set; } = [];
    /// <summary>The points that one score can bring.</summary>
    public int[] AddScore { get; set; } = [];
}
