namespace Tumbletray.Game;

/// <summary>A possible outcome of the lava path: how many racers reach the goal, and the weight of this outcome in the random choice.</summary>
public class LavaConfigDB
{
    public int Id { get; set; }
    public int WinPlayer { get; set; }
    public int WinWeight { get; set; }
}
