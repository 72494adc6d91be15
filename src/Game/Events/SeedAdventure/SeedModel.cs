namespace Tumbletray.Game;

/// <summary>A plant that grows with a winning streak.</summary>
public class SeedAdvData
{
    /// <summary>Stage of the garden.</summary>
    public int CurSatge { get; set; }
    public bool IsResult { get; set; }
    public bool IsNoFirst { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsStart { get; set; }
    public long StartTime { get; set; }
    public long EndTime { get; set; }
    /// <summary>Levels won in a row; "last" is what the player has seen.</summary>
    public int SeedCurLevel { get; set; }
    public int SeedLastLevel { get; set; }
    public bool IsFirstOpened { get; set; }
    public Dictionary<int, bool> RewardSates { get; set; } = [];
    public Dictionary<int, bool> NoRewardSates { get; set; } = [];
}

public sealed class SeedModel : BaseModel<SeedModel, SeedAdvData>;
