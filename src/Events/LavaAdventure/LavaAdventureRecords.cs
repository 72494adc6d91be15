namespace Tumbletray.Game;

/// <summary>A possible number of winners, with its weight in the random draw.</summary>
public class LavaConfigDB
{
    public int Id { get; set; }
    public int WinPlayer { get; set; }
    public int WinWeight { get; set; }
}
