namespace Tumbletray.Game;

/// <summary>A stage of the balloon race. The first <see cref="PropNum"/> is the winner's coins.</summary>
public class BalloonFestivalConfigDB
{
    public int ID { get; set; }
    /// <summary>Wins in a row that finish the stage.</summary>
    public int PassLv { get; set; }
    public int PlayerCount { get; set; }
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}

/// <summary>How fast a simulated balloon climbs.</summary>
public class BalloonFestivalFalseDataConfigDB
{
    public int ID { get; set; }
    public int Stage { get; set; }
    /// <summary>1 the player is to win the race, 2 to lose it.</summary>
    public int ScoreType { get; set; }
    /// <summary>Seconds to the next level while the player's own pace is unknown.</summary>
    public int FixedRefreshTime { get; set; }
    /// <summary>The balloon against the player: 1 ahead, 2 level, 3 behind.</summary>
    public int ScoreCompare { get; set; }
    /// <summary>Lowest and highest factor on the player's own pace.</summary>
    public float[] RefreshTime { get; set; } = [];
}
