namespace Tumbletray.Game;

/// <summary>A stage of the car race.</summary>
public class RacingCarConfigDB
{
    public int ID { get; set; }
    public int PassLv { get; set; }
    public int PlayerCount { get; set; }
    /// <summary>Seconds the stage lasts.</summary>
    public int Time { get; set; }
    /// <summary>Stars a minute of the simulated racer.</summary>
    public float PreSroce { get; set; }
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}
