namespace Tumbletray.Game;

/// <summary>
/// Signals between an event's introduction and the event's view. The table of the introductions contains them as numbers. Signals without a
/// comment aren't used at present.
/// </summary>
public enum GuideEvent
{
    /// <summary>No signal.</summary>
    NoneGuide = 100000,
    RunGlacierList = 100001,
    RunGlacierListOver = 100002,
    GlacierGuideClose = 100003,
    GlacierGuideClose1 = 100004,
    /// <summary>The player has started to aim with the fishing rod for the first time.</summary>
    FishV_GStart = 100005,
    /// <summary>The introduction has explained how to aim, so the event's view casts the line.</summary>
    FishV_GShowRound = 100006,
    FishV_GStartRound = 100007,
    /// <summary>The fight with the first fish has begun.</summary>
    FishV_GShowDis = 100008,
    /// <summary>The introduction to fishing is over. Nothing listens at present.</summary>
    FishG_VEndGuid = 100009,
    /// <summary>The player has broken a stone in the Hidden Temple.</summary>
    HiddenStoneBroken = 100010,
    /// <summary>The player has uncovered a gem in the Hidden Temple.</summary>
    HiddenGemFound = 100011,
}

/// <summary>
/// A table row for one step of the tutorial: its target, its text and the next step. The view places the bubble and the finger itself, so
/// changing CellPos, DialogPos, ArrowPos, Dir, ArrowDir, IsShowArrow, FinggerDir or FinggerPos has no effect. Step isn't used either.
/// </summary>
public class GuideConfigDB
{
    public int ID { get; set; }
    /// <summary>The level after which every player counts as knowing the step, or 0 for none.</summary>
    public int GuideLevel { get; set; }
    public int Step { get; set; }
    /// <summary>The id of the step that follows at once. Below 1 there is none.</summary>
    public int NextStepId { get; set; }
    /// <summary>The path of the target: a control of a view or an object on the board.</summary>
    public string Path { get; set; } = "";
    public string CellPos { get; set; } = "";
    public string DialogPos { get; set; } = "";
    public string ArrowPos { get; set; } = "";
    public int Dir { get; set; }
    /// <summary>The id of the text.</summary>
    public string DialogId { get; set; } = "";
    /// <summary>The kind of target: -1 for an object on the board, 1 for a control of a view.</summary>
    public int IsUI { get; set; }
    /// <summary>The class of the view with the target.</summary>
    public string ViewName { get; set; } = "";
    /// <summary>1 if only using the target ends the step. Otherwise a tap anywhere ends it.</summary>
    public int IsClick { get; set; }
    public int ArrowDir { get; set; }
    public int IsShowArrow { get; set; }
    /// <summary>1 if a finger shows where to tap.</summary>
    public int IsShowFinger { get; set; }
    public int FinggerDir { get; set; }
    public string FinggerPos { get; set; } = "";
}

/// <summary>
/// A table row for one step of an event's introduction. Signals are numbers of <see cref="GuideEvent"/>. The view places the tip itself, so
/// changing TargetOffset, TipsDic or ShowTips has no effect.
/// </summary>
public class ActiveGuideConfigDB
{
    /// <summary>The step's number. A row with the same number as the one before doesn't wait for its signal.</summary>
    public int Step { get; set; }
    /// <summary>Whether a finger shows where to tap.</summary>
    public bool IsNeedClick { get; set; }
    /// <summary>The opacity from which the dark layer fades, from 0 to 255.</summary>
    public int AlphaStart { get; set; }
    /// <summary>The opacity of the dark layer, from 0 to 255. Below 0 it stays as it is.</summary>
    public int AlphaEnd { get; set; }
    public bool IsFadeIn { get; set; }
    /// <summary>The name of the node that is raised above the dark layer.</summary>
    public string TargetObj { get; set; } = "";
    /// <summary>The name of the node at which the tip points. If it is empty, that is the raised node.</summary>
    public string TargetPos { get; set; } = "";
    public Vector3 TargetOffset { get; set; }
    /// <summary>The drawing order of the raised node. Below 0 it isn't raised.</summary>
    public int TargetOrder { get; set; }
    public int TipsDic { get; set; }
    public bool ShowTips { get; set; }
    /// <summary>The id of the text.</summary>
    public string TipsId { get; set; } = "";
    /// <summary>The signal with which the step begins.</summary>
    public int ReceiveMes { get; set; }
    /// <summary>How often that signal must come before the step begins.</summary>
    public int ReceiveMesNum { get; set; }
    /// <summary>The signal that the player's tap sends.</summary>
    public int NextSendMes { get; set; }
    /// <summary>The seconds between the last of these signals and the step.</summary>
    public float DelayShow { get; set; }
    /// <summary>The seconds between the tap and its signal.</summary>
    public float DelaySend { get; set; }
    /// <summary>The drawing order of the dark layer; 0 for the usual one.</summary>
    public int SelfOrder { get; set; }
    /// <summary>Whether a tap anywhere ends the step. Otherwise <see cref="NextReceiveMes"/> does.</summary>
    public bool IsClick { get; set; }
    /// <summary>The signal that ends the step.</summary>
    public int NextReceiveMes { get; set; }
}
