namespace Tumbletray.Game;

/// <summary>A slot of the classic wheel. Weights are thousandths, one column for each way to pay a turn.</summary>
public class TurnetableConfigDB
{
    public int ID { get; set; }
    public int ItemID { get; set; }
    public string PropDesName { get; set; } = "";
    public int RewardNub { get; set; }
    public int AdProbability { get; set; }
    public int CoinProbability { get; set; }
}

/// <summary>A prize that the wheel of twelve may draw from its pool.</summary>
public class NewTurntableConfigDB
{
    public int ID { get; set; }
    public int PoolID { get; set; }
    /// <summary>1: a top prize.</summary>
    public int PrizeLevel { get; set; }
    public int ItemID { get; set; }
    public int RewardNub { get; set; }
    public string PropDesName { get; set; } = "";
}

/// <summary>When the wheel of twelve gives its first two top prizes, as ranges of spins counted from 1.</summary>
public class NewTurntablePerDB
{
    public int ID { get; set; }
    public int[] StartArea { get; set; } = [];
    public int[] EndArea { get; set; } = [];
}
