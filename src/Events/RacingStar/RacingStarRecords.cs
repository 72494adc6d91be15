namespace Tumbletray.Game;

/// <summary>A step of the racing star. Its <see cref="Rank"/> is its position from 0.</summary>
public class RacingStarConfigDB
{
    public int Rank { get; set; }
    /// <summary>The petrol that the step's tank holds. A won level brings 1.</summary>
    public int Petrol { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
