namespace Tumbletray.Game;

/// <summary>How many of a hundred racers cross the lava, with the weight of that outcome.</summary>
public class LavaConfigDB
{
    public int Id { get; set; }
    public int WinPlayer { get; set; }
    public int WinWeight { get; set; }
}
