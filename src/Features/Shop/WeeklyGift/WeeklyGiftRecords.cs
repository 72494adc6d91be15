namespace Tumbletray.Game;

/// <summary>A weekly gift. The rows of one <see cref="Type"/> form a track.</summary>
public class WeeklyGiftConfigDB
{
    public int ID { get; set; }
    /// <summary>1 if the gift costs money; any other value means that it is free.</summary>
    public int Level { get; set; }
    /// <summary>The ID of the product that the player buys with the gift; empty if the gift is free.</summary>
    public string CommID { get; set; } = "";
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
    public int Type { get; set; }
}
