namespace Tumbletray.Game;

/// <summary>The arena opponent's pace in matches begun before pacing followed the score.</summary>
public class ArenaConfigDB
{
    public int Id { get; set; }
    public int MatchWeight { get; set; }
    public int[] ScoreTime { get; set; } = [];
    public int[] ScoreWeight { get; set; } = [];
    public int[] AddScore { get; set; } = [];
}

/// <summary>The arena opponent's pace, by the match's lean and by who leads.</summary>
public class ArenaAdvancedConfigDB
{
    public int ID { get; set; }
    /// <summary>Seconds to the next score while the player's own pace is unknown.</summary>
    public int FixedRefreshTime { get; set; }
    /// <summary>1 the player is to win the match, 2 to lose it.</summary>
    public int ScoreType { get; set; }
    /// <summary>1 the player is behind, 2 level, 3 ahead.</summary>
    public int ScoreCompare { get; set; }
    /// <summary>Lowest and highest factor on the player's own pace.</summary>
    public float[] RefreshTime { get; set; } = [];
    public int[] AddPercent { get; set; } = [];
    public int[] AddScore { get; set; } = [];
}
