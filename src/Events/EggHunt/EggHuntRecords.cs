namespace Tumbletray.Game;

/// <summary>What an egg may hold. The first row is the very first egg of every player.</summary>
public class EggHuntConfigDB
{
    public int ID { get; set; }
    public string ProidName { get; set; } = "";
    public int ProId { get; set; }
    public int ProNum { get; set; }
}
