using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The state of a cast.</summary>
public enum FishStatusType
{
    /// <summary>No cast has started, so the player can change the area or the lure.</summary>
    None,

    /// <summary>The rod swings until the player throws.</summary>
    WaitStart,

    /// <summary>The float is in the water and a fish is about to bite.</summary>
    WaitAni,

    /// <summary>The fish is on the line and fights.</summary>
    Fighting,

    /// <summary>The fish is lost unless the player pays to go on.</summary>
    DieWait,

    /// <summary>The player has paid and throws the line again.</summary>
    ReliveAni,

    /// <summary>The fish has been landed or given up.</summary>
    FishOver,

    [Obsolete("Use Fighting")] StarFish = Fighting,
}

/// <summary>The current cast. It isn't saved, so closing the game ends it and costs only the bait.</summary>
public class RodData // alias FishingCast
{
    public FishStatusType FishStatus { get; set; }

    /// <summary>Whether a cast is in progress or its result is being shown.</summary>
    public bool HasStarted => FishStatus != FishStatusType.None;

    public bool IsAiming => FishStatus == FishStatusType.WaitStart;

    public bool IsFighting => FishStatus == FishStatusType.Fighting;

    /// <summary>The quality of the throw, from 1 to 3 for perfect.</summary>
    public int ThrowQuality { get; set; }

    /// <summary>The area, from 1 to 4.</summary>
    public int PoolType { get; set; }

    /// <summary>The rod, from 1 to 3.</summary>
    public int RodType { get; set; }

    public float FishDis { get; set; }
    /// <summary>The distance of the fish in metres. It is landed at 0 and escapes at <see cref="FishModel.MaxDisNum"/>.</summary>
    [JsonIgnore] public float Distance { get => FishDis; set => FishDis = value; }

    /// <summary>The tension of the line, which snaps at <see cref="MaxTension"/>.</summary>
    public float TensionData { get; set; }

    /// <summary>The amount of bait that the chosen lure costs. The same number of fish bite.</summary>
    public int UseLure { get; set; }

    /// <summary>The fish's mood: 1 tired, 2 lively, 3 fierce.</summary>
    public int Mood { get; set; }

    /// <summary>The fish's mood as an index into lists with a value for each mood.</summary>
    public int MoodIndex => Mood - 1;

    public float MaxTension { get; set; }

    /// <summary>How often the player has paid to go on with this fish.</summary>
    public int ReliveTime { get; set; }

    public float PassTime { get; set; }
    /// <summary>The seconds since the fight started.</summary>
    [JsonIgnore] public float FightSeconds { get => PassTime; set => PassTime = value; }

    /// <summary>The duration of the current mood in seconds.</summary>
    public float ChangeStatusTime { get; set; }

    /// <summary>All fish on the line.</summary>
    public List<ResultFishData> ListResultFishData { get; set; } = [];

    /// <summary>The price in coins for going on after a loss. It depends on the fish with the highest level.</summary>
    public int ReliveGold { get; set; }

    /// <summary>The exchange points that the catch is worth.</summary>
    public int TotalScore { get; set; }

    /// <summary>The weight of all fish on the line in kilograms.</summary>
    public float Weight { get; set; }

    /// <summary>The tension as a fraction of its maximum, from 0 to 1.</summary>
    public float TensionPart => MaxTension > 0 ? TensionData / MaxTension : 0;

    [Obsolete("Use ThrowQuality")] public int StartType { get => ThrowQuality; set => ThrowQuality = value; }
    [Obsolete("Use Mood")] public int MawStatus { get => Mood; set => Mood = value; }
    [Obsolete("Use Weight")] public float TotalWidget { get => Weight; set => Weight = value; }
}

/// <summary>A fish on the line.</summary>
/// <param name="Weight">In kilograms, with two decimals.</param>
/// <param name="FishConfigID">The id of the fish in the handbook.</param>
/// <param name="FishTypeId">The level of the fish.</param>
public sealed record ResultFishData(float Weight, int FishConfigID, int FishTypeId)
{
    [Obsolete("Use Weight")] public float ResultWidget => Weight;
}

/// <summary>How the fight has ended; <see cref="None"/> while it goes on.</summary>
public enum FightEnd { None, Landed, Escaped, Snapped }
