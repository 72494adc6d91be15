namespace Tumbletray.Game;

/// <summary>A stone on the path of Puppy's Way Home, with its reward. Despite the table's name, a puppy walks here.</summary>
public class CatAdventureConfigDB
{
    public int ID { get; set; }
    /// <summary>The index of the stone, from 0. The first one is the start and has no reward.</summary>
    public int Level { get; set; }
    /// <summary>The number of wins from this stone to the next.</summary>
    public int PassLevelNums { get; set; }
    /// <summary>The ids of the items.</summary>
    public int[] ProId { get; set; } = [];
    /// <summary>The amount of each item.</summary>
    public int[] ProNum { get; set; } = [];
}
