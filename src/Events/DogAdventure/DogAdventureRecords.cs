namespace Tumbletray.Game;

/// <summary>A stone on the dog path, with its reward.</summary>
public class CatAdventureConfigDB
{
    public int ID { get; set; }
    public int Level { get; set; }
    /// <summary>The number of wins from this stone to the next.</summary>
    public int PassLevelNums { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}
