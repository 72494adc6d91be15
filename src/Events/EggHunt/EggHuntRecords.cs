namespace Tumbletray.Game;

/// <summary>A possible content of an egg. The first row is what every player's very first egg contains.</summary>
public class EggHuntConfigDB
{
    public int ID { get; set; }
    public string ProidName { get; set; } = "";
    /// <summary>The id of the item in the egg. <see cref="ProNum"/> is its number, or its seconds if it is unlimited for a while.</summary>
    public int ProId { get; set; }
    public int ProNum { get; set; }
}
