using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The saved state of the fishing event.</summary>
public class FishData : ContestData
{
    /// <summary>The number of casts in the round.</summary>
    public int TotalStartTime { get; set; }

    /// <summary>Whether the hall shows the event's button. It stays until the first visit after the end of the round.</summary>
    public bool IsUnLock { get; set; }

    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }

    /// <summary>The index of the chosen lure in <see cref="FishModel.LureUsed"/>.</summary>
    public int FishLure { get; set; }

    /// <summary>The points to spend in the exchange shop.</summary>
    public int PointScore { get; set; }

    public int BaitNum { get; set; }
    /// <summary>The bait that the player has. A cast costs one or more.</summary>
    [JsonIgnore] public int Bait { get => BaitNum; set => BaitNum = value; }

    public float TotalWidgh { get; set; }
    /// <summary>The total weight of the fish caught in the round, in kilograms.</summary>
    [JsonIgnore] public float TotalWeight { get => TotalWidgh; set => TotalWidgh = value; }

    /// <summary>The player's rod, from 1 to 3.</summary>
    public int RodType { get; set; }

    /// <summary>Always the same as <see cref="RodType"/>.</summary>
    public int ShowRodType { get; set; }

    /// <summary>The id of the next rod or area to unlock by weight. 0 if it isn't chosen yet, -1 if none is left.</summary>
    public int UnLockTaskId { get; set; }

    /// <summary>The last unlocked area, from 1 to 4. The player is in the area <see cref="ShowAreaNum"/>.</summary>
    public int MaxAreaNum { get; set; }
    public int ShowAreaNum { get; set; }

    /// <summary>
    /// The id of the heaviest fish of the round, which hangs on the pier. <see cref="BestWeight"/> is its weight in kilograms.
    /// </summary>
    public int BestFishId { get; set; }
    public float BestWeight { get; set; }

    /// <summary>Whether the player has won the angler's picture frame. It is kept when the event ends.</summary>
    public bool IsGetFrame { get; set; }

    /// <summary>Whether the player has seen the tutorial.</summary>
    public bool IsShowGuide { get; set; }
}
