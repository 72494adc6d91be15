namespace Tumbletray.Game;

/// <summary>A slot of the wheel: the pool it draws from, its place and its grade.</summary>
public class TableItem(int poolId, int posSolt, int prizeLevel)
{
    public int PoolId { get; set; } = poolId;
    public int PosSolt { get; set; } = posSolt;
    public int PrizeLevel { get; set; } = prizeLevel;
}

/// <summary>The wheel of twelve.</summary>
public class TurnTableNewData
{
    public List<TableItem>? AwardPosList { get; set; }
    /// <summary>The order in which the slots will be won.</summary>
    public List<int>? RandomResult { get; set; }
    /// <summary>Turns so far: the price rises.</summary>
    public int ClickNum { get; set; }
    public bool IsAdRun { get; set; }
    /// <summary>What the wheel was built from.</summary>
    public string? configData { get; set; }
}

public sealed class TurnTableNewModel : BaseModel<TurnTableNewModel, TurnTableNewData>;
