namespace Tumbletray.Game;

/// <summary>A step of the seed's path. <see cref="ProId"/> is empty if it has no reward.</summary>
public class SeedAdventureConfigDB
{
    public int ID { get; set; }
    public int Stage { get; set; }
    public int Level { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}
