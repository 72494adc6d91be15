namespace Tumbletray.Game;

/// <summary>What a place of the star cup wins, the first one first.</summary>
public class StarCupConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
