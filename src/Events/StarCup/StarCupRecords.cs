namespace Tumbletray.Game;

/// <summary>The rewards for a place in the star cup. The table begins with the first place.</summary>
public class StarCupConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
