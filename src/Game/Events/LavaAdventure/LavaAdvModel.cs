namespace Tumbletray.Game;

/// <summary>A rival's picture.</summary>
public class LavaAdInfor
{
    public int soltNum { get; set; }
    public string? IconName { get; set; }
    public int IconFrame { get; set; }
}

/// <summary>A run of wins against rivals, of whom some drop out at each level.</summary>
public class LavaAdvData
{
    /// <summary>How many rivals each level will cost.</summary>
    public List<int> SubPlayer { get; set; } = [];
    /// <summary>Names of all rivals, then of those left.</summary>
    public List<string> Player { get; set; } = [];
    public List<string> CurPlayer { get; set; } = [];
    /// <summary>What the player has seen.</summary>
    public int LastCurPlayerCount { get; set; }
    public int CurLv { get; set; }
    public bool IsStart { get; set; }
    public bool IsEntered { get; set; }
    public bool IsOpenStartView { get; set; }
    public bool IsUnLock { get; set; }
    public int CurProcess { get; set; }
    public int LastProcess { get; set; }
    public int CurAcitivePeopleCount { get; set; }
    public long EndTime { get; set; }
    public long FailEndTime { get; set; }
    /// <summary>A pause after a lost run, later on after a won one.</summary>
    public bool IsCd { get; set; }
    public bool IsWinCd { get; set; }
    public long WinEndTime { get; set; }
    public bool IsFail { get; set; }
    public bool IsNoFirst { get; set; }
    public bool IsRewardGet { get; set; }
    public bool HasShowGuide { get; set; }
    public List<LavaAdInfor> InforList { get; set; } = [];
}

public sealed class LavaAdvModel : BaseModel<LavaAdvModel, LavaAdvData>;
