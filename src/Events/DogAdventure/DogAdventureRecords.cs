namespace Tumbletray.Game;

/// <summary>A level of the dog's climb.</summary>
public class CatAdventureConfigDB
{
    public int ID { get; set; }
    public int Level { get; set; }
    /// <summary>Won levels to the next one.</summary>
    public int PassLevelNums { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}
