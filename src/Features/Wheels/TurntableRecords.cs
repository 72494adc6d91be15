namespace Tumbletray.Game;

/// <summary>
/// A field of the classic wheel. Its chances are in thousandths: one for turns paid with a video, one for turns paid with coins.
/// </summary>
public class TurnetableConfigDB
{
    public int ID { get; set; }
    public int ItemID { get; set; }
    /// <summary>Not used at present.</summary>
    public string PropDesName { get; set; } = "";
    /// <summary>The amount of the item.</summary>
    public int RewardNub { get; set; }
    public int AdProbability { get; set; }
    public int CoinProbability { get; set; }
}

/// <summary>A prize in one of the pools for the wheel of twelve.</summary>
public class NewTurntableConfigDB
{
    public int ID { get; set; }
    public int PoolID { get; set; }
    /// <summary>1 for a great prize.</summary>
    public int PrizeLevel { get; set; }
    public int ItemID { get; set; }
    /// <summary>The amount of the item.</summary>
    public int RewardNub { get; set; }
    /// <summary>Not used at present.</summary>
    public string PropDesName { get; set; } = "";
}

/// <summary>When the wheel of twelve gives its first two great prizes. Each is picked from a range of turns, which count from 1.</summary>
public class NewTurntablePerDB
{
    public int ID { get; set; }
    /// <summary>The first and the last turn that can win the first great prize.</summary>
    public int[] StartArea { get; set; } = [];
    /// <summary>The first and the last turn that can win the second great prize.</summary>
    public int[] EndArea { get; set; } = [];
}
