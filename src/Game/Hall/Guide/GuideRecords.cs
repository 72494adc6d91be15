namespace Tumbletray.Game;

/// <summary>Signals between an event's introduction and the event's view.</summary>
public enum GuideEvent
{
    NoneGuide = 100000,
    RunGlacierList = 100001,
    RunGlacierListOver = 100002,
    GlacierGuideClose = 100003,
    GlacierGuideClose1 = 100004,
    /// <summary>The player has started the first cast.</summary>
    FishV_GStart = 100005,
    /// <summary>The tutorial has explained how to aim, so the page throws.</summary>
    FishV_GShowRound = 100006,
    FishV_GStartRound = 100007,
    /// <summary>The first fight has begun.</summary>
    FishV_GShowDis = 100008,
    FishG_VEndGuid = 100009,
    HiddenStoneBroken = 100010,
    HiddenGemFound = 100011,
}

/// <summary>
/// A table row for one step of the tutorial: its target, its text and the next step. The view places the bubble and the finger itself, so
/// changing CellPos, DialogPos, ArrowPos, Dir, ArrowDir, IsShowArrow, FinggerDir or FinggerPos has no effect.
/// </summary>
public class GuideConfigDB
{
    public int ID { get; set; }
    /// <summary>The level after which every player counts as knowing the step, or 0 for none.</summary>
    public int GuideLevel { get; set; }
    public int Step { get; set; }
    public int NextStepId { get; set; }
    /// <summary>The path of the target: a control of a view or an object on the board.</summary>
    public string Path { get; set; } = "";
    public string CellPos { get; set; } = "";
    public string DialogPos { get; set; } = "";
    public string ArrowPos { get; set; } = "";
    public int Dir { get; set; }
    public string DialogId { get; set; } = "";
    /// <summary>The kind of target: -1 for an object on the board, 1 for a control of a view.</summary>
    public int IsUI { get; set; }
    public string ViewName { get; set; } = "";
    /// <summary>1 if only using the target ends the step. Otherwise a tap anywhere ends it.</summary>
    public int IsClick { get; set; }
    public int ArrowDir { get; set; }
    public int IsShowArrow { get; set; }
    public int IsShowFinger { get; set; }
    public int FinggerDir { get; set; }
    public string FinggerPos { get; set; } = "";
}

/// <summary>
/// A table row for one step of an event's introduction. Message fields hold a <see cref="GuideEvent"/>. The view places the tip itself, so
/// changing TargetOffset, TipsDic or ShowTips has no effect.
/// </summary>
public class ActiveGuideConfigDB
{
    public int Step { get; set; }
    /// <summary>Whether a finger shows where to tap.</summary>
    public bool IsNeedClick { get; set; }
    public int AlphaStart { get; set; }
    public int AlphaEnd { get; set; }
    public bool IsFadeIn { get; set; }
    public string TargetObj { get; set; } = "";
    public string TargetPos { get; set; } = "";
    public Vector3 TargetOffset { get; set; }
    public int TargetOrder { get; set; }
    public int TipsDic { get; set; }
    public bool ShowTips { get; set; }
    public string TipsId { get; set; } = "";
    public int ReceiveMes { get; set; }
    public int ReceiveMesNum { get; set; }
    public int NextSendMes { get; set; }
    public float DelayShow { get; set; }
    public float DelaySend { get; set; }
    public int SelfOrder { get; set; }
    public bool IsClick { get; set; }
    public int NextReceiveMes { get; set; }
}
