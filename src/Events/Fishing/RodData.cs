namespace Tumbletray.Game;

public enum FishStatusType
{
    None,

    /// <summary>The rod swings, and the player chooses the moment.</summary>
    WaitStart,

    /// <summary>The float is out, and something will bite.</summary>
    WaitAni,

    StarFish,

    /// <summary>It is lost, unless the player pays for another try.</summary>
    DieWait,

    ReliveAni,
    FishOver,
}

/// <summary>The present cast. It goes with the game: only the bait is gone then.</summary>
public class RodData
{
    public FishStatusType FishStatus { get; set; }

    /// <summary>How good the throw was: 1 to 3, which is perfect.</summary>
    public int StartType { get; set; }

    /// <summary>The water, 1 to 4.</summary>
    public int PoolType { get; set; }
    public int RodType { get; set; }

    /// <summary>Metres: landed at 0, escaped at <see cref="FishModel.MaxDisNum"/>.</summary>
    public float FishDis { get; set; }

    /// <summary>The line snaps at <see cref="MaxTension"/>.</summary>
    public float TensionData { get; set; }
    public int UseLure { get; set; }

    /// <summary>What the fish is up to: 1 tired, 2 lively, 3 fierce.</summary>
    public int MawStatus { get; set; }
    public float MaxTension { get; set; }
    public int ReliveTime { get; set; }

    /// <summary>Seconds of the fight.</summary>
    public float PassTime { get; set; }

    /// <summary>So many seconds after its last change of mood comes the next.</summary>
    public float ChangeStatusTime { get; set; }
    public List<ResultFishData> ListResultFishData { get; set; } = [];
    public int ReliveGold { get; set; }
    public int TotalScore { get; set; }
    public float TotalWidget { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Strain => MaxTension > 0 ? TensionData / MaxTension : 0;
}

/// <summary>A fish on the line.</summary>
/// <param name="ResultWidget">Kilograms, to two decimals.</param>
/// <param name="FishTypeId">Its level.</param>
public sealed record ResultFishData(float ResultWidget, int FishConfigID, int FishTypeId);

/// <summary>How a step of the fight has ended it.</summary>
public enum FightEnd { None, Landed, Escaped, Snapped }
