namespace Tumbletray.Game;

/// <summary>A step of the crown ladder: how many things of which kind to collect, and the reward.</summary>
public class CollectConfigDB
{
    public int rank { get; set; }
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public string PropName { get; set; } = "";
    public int PropID { get; set; }
    public int RewardNum { get; set; }
}
