namespace Tumbletray.Game;

/// <summary>The rewards for a rank in the star cup.</summary>
public class StarCupConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
