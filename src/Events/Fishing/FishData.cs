namespace Tumbletray.Game;

/// <summary>The fishing event.</summary>
public class FishData : ContestData
{
    /// <summary>How often the rod was cast.</summary>
    public int TotalStartTime { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }

    /// <summary>Which of the lures is on the hook.</summary>
    public int FishLure { get; set; }
    public int PointScore { get; set; }
    public int BaitNum { get; set; }

    /// <summary>Kilograms.</summary>
    public float TotalWidgh { get; set; }

    /// <summary>1 to 3.</summary>
    public int RodType { get; set; }
    public int ShowRodType { get; set; }

    /// <summary>The weight to reach next; 0 is not chosen yet, -1 none is left.</summary>
    public int UnLockTaskId { get; set; }
    public int MaxAreaNum { get; set; }
    public int ShowAreaNum { get; set; }

    /// <summary>The heaviest fish of the round, which hangs on the pier, and its kilograms.</summary>
    public int BestFishId { get; set; }
    public float BestWeight { get; set; }

    /// <summary>The angler's frame is the player's for good.</summary>
    public bool IsGetFrame { get; set; }
    public bool IsShowGuide { get; set; }
}
