namespace Tumbletray.Game;

/// <summary>The reward for a place in the treasure search.</summary>
public class FindTreasureDB
{
    public int Rank { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
