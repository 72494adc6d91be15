namespace Tumbletray.Game;

/// <summary>A rival's picture.</summary>
public class GlaclerInfor
{
    public int soltNum { get; set; }
    public string? IconName { get; set; }
    public int IconFrame { get; set; }
}

/// <summary>A run of wins across the ice, against rivals of whom some drop out at each level.</summary>
public class GlacierQuestData
{
    /// <summary>How many rivals each level will cost, then how many are shown.</summary>
    public List<int> SubPlayer { get; set; } = [];
    public List<int> ShowPlayer { get; set; } = [];
    public bool IsStart { get; set; }
    public bool IsOpenStartView { get; set; }
    public bool IsUnLock { get; set; }
    public int CurProcess { get; set; }
    /// <summary>What the player has seen.</summary>
    public int LastProcess { get; set; }
    public long FailStartTime { get; set; }
    public bool IsCd { get; set; }
    public bool IsNoFirst { get; set; }
    public bool IsRewardGet { get; set; }
    public bool HasShowGuide { get; set; }
    public List<GlaclerInfor> InforList { get; set; } = [];
    /// <summary>What was drawn for this run, so that views can show it again.</summary>
    public List<int> LastRunRand { get; set; } = [];
    /// <summary>How the last runs ended.</summary>
    public List<int> BeforeWinList { get; set; } = [];
    public long BeforeOpenTime { get; set; }
    /// <summary>The short run of seven levels.</summary>
    public bool IsSevenConfig { get; set; }
    public bool HasShowGuideSeven { get; set; }
}

public sealed class GlacierQuestModel : BaseModel<GlacierQuestModel, GlacierQuestData>
{
    protected override GlacierQuestData NewRecord() => new() { IsSevenConfig = true };
}
