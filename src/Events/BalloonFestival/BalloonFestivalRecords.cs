namespace Tumbletray.Game;

/// <summary>A stage of the balloon race.</summary>
public class BalloonFestivalConfigDB
{
    /// <summary>The number of the stage, from 1.</summary>
    public int ID { get; set; }
    /// <summary>The number of wins in a row that finish the stage.</summary>
    public int PassLv { get; set; }
    /// <summary>The maximum number of racers, including the player.</summary>
    public int PlayerCount { get; set; }
    /// <summary>Not used, because the prize is always coins. The first value of <see cref="PropNum"/> is their number.</summary>
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}

/// <summary>The pace of a simulated racer.</summary>
public class BalloonFestivalFalseDataConfigDB
{
    public int ID { get; set; }
    public int Stage { get; set; }
    /// <summary>1 if the player is meant to win the race, 2 to lose it.</summary>
    public int ScoreType { get; set; }
    /// <summary>The seconds until the racer wins a level, as long as the player's own pace isn't known.</summary>
    public int FixedRefreshTime { get; set; }
    /// <summary>1 if the racer is ahead of the player, 2 if they are tied, 3 if the racer is behind.</summary>
    public int ScoreCompare { get; set; }
    /// <summary>The lowest and highest factor by which the player's own time for a level is multiplied.</summary>
    public float[] RefreshTime { get; set; } = [];
}
