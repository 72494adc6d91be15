namespace Tumbletray.Game;

/// <summary>A step of the crown ladder: how many objects of which kind to collect, and the reward.</summary>
public class CollectConfigDB
{
    /// <summary>The number of the step, from 1.</summary>
    public int rank { get; set; }
    public string ModelName { get; set; } = "";
    /// <summary>How many of these objects the step requires.</summary>
    public int ModelNum { get; set; }
    /// <summary>Not used, but part of the table's format.</summary>
    public string PropName { get; set; } = "";
    /// <summary>The ID of the reward's item.</summary>
    public int PropID { get; set; }
    public int RewardNum { get; set; }
}
