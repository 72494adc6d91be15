namespace Tumbletray.Game;

/// <summary>A stage of the car race.</summary>
public class RacingCarConfigDB
{
    /// <summary>The number of the stage, from 1.</summary>
    public int ID { get; set; }
    /// <summary>Not used, like <see cref="PlayerCount"/>: time decides the race, and the service fills the rooms.</summary>
    public int PassLv { get; set; }
    public int PlayerCount { get; set; }
    /// <summary>The duration of the stage in seconds.</summary>
    public int Time { get; set; }
    /// <summary>The stars per minute of the simulated racer.</summary>
    public float PreSroce { get; set; }
    /// <summary>The ids of the items in the winner's chest.</summary>
    public int[] PropID { get; set; } = [];
    /// <summary>The amount of each item.</summary>
    public int[] PropNum { get; set; } = [];
}
