namespace Tumbletray.Game;

/// <summary>A step of the seed's path. No reward is an empty <see cref="ProId"/>.</summary>
public class SeedAdventureConfigDB
{
    public int ID { get; set; }
    public int Stage { get; set; }
    public int Level { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}
