namespace Tumbletray.Game;

/// <summary>A stage of the car race.</summary>
public class RacingCarConfigDB
{
    public int ID { get; set; }
    public int PassLv { get; set; }
    public int PlayerCount { get; set; }
    /// <summary>The duration of the stage in seconds.</summary>
    public int Time { get; set; }
    /// <summary>The stars per minute of the simulated racer.</summary>
    public float PreSroce { get; set; }
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}
