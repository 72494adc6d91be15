namespace Tumbletray.Game;

/// <summary>The rewards for a rank in the star cup.</summary>
public class StarCupConfigDB
{
    /// <summary>The rank, from 1.</summary>
    public int Rank { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
