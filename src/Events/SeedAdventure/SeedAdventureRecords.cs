namespace Tumbletray.Game;

/// <summary>A step of the seed's path.</summary>
public class SeedAdventureConfigDB
{
    public int ID { get; set; }
    /// <summary>The stage, from 1 to 3. Each stage has a path of its own.</summary>
    public int Stage { get; set; }
    /// <summary>The number of the step: 0 on the ground, then the number of levels won in a row.</summary>
    public int Level { get; set; }
    /// <summary>The ids of the items on the step; empty if there are none. Below, the amount of each.</summary>
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}
