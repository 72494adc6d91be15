namespace Tumbletray.Game;

/// <summary>A step of the star cup, in order.</summary>
public class StarCupConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
