namespace Tumbletray.Game;

public enum LevelPhase
{
    None,

    /// <summary>The objects are loaded and fall.</summary>
    Dealing,

    Playing,

    /// <summary>The tray is full or time is up, but the player can still go on.</summary>
    Lost,

    /// <summary>The player goes on after a loss. The level waits until the objects have returned from the tray.</summary>
    Resuming,

    /// <summary>The player has given the level up, after a loss or in the middle of it.</summary>
    GivenUp,

    Won,
}

/// <summary>
/// Runs a level. <see cref="Enter"/> starts the one that the player has reached. Views follow it through <see cref="EventGlobal"/> and
/// <see cref="UILevelEvent"/>. Everything that a level does later goes through <see cref="After"/> or a routine of its objects, and so ends
/// with the attempt.
/// </summary>
/// <remarks>
/// The class is split into six files with fields of their own. <see cref="Init"/> fills them for a new attempt, and
/// <see cref="RemoveLastAttempt"/> resets them.
/// <list type="bullet">
/// <item>this file: the board, the parent of its objects, the boosters, what each phase allows, and how the last attempt is removed</item>
/// <item>Entering: how a level starts, its contents, and how its objects are made and fall</item>
/// <item>Flow: the objects on the board, the collected targets, the use of boosters, the win and the loss</item>
/// <item>Leaving: going on after a loss, giving up, and leaving for the hall</item>
/// <item>Clock: the seconds that are left, what makes the level wait, and hints</item>
/// <item>Boxes, in the folder of that name: boxes on the board</item>
/// </list>
/// Everything that gets by without the private fields is a class of its own: the tray, touches, taps, boosters, lightning and tutorials.
/// </remarks>
public sealed partial class LevelGameContoller : Component // alias RunningLevel
{
    readonly Board board = new();

    Dictionary<BoosterType, LevelBooster> boosters = [];

    public LevelGameContoller()
    {
        board.CameraNode.Add(new Node("Tray") { Components = [Tray = new(this)] });
        CollectMgr = new(this);
        Lightning = new(this);
        Tutorials = new(this);
        Host.Current.Input.KeepsWindowOpen = LeaveView.TryAskBeforeClosing;
    }

    public static RunningLevel Instance => Host.Current.Service<RunningLevel>(static created =>
        Host.Current.World.Add(new Node("GameFence") { Active = false, Components = [created] }));

    public TrayDisplay Tray { get; }

    /// <summary>Handles taps on objects, and counts finds.</summary>
    public CollectMgr CollectMgr { get; }

    /// <summary>The parent of everything on the board. It is destroyed with the attempt, which ends its routines.</summary>
    internal Node AttemptNode { get; private set; } = new();

    /// <summary>The middle of the board, in world space.</summary>
    internal Vector3 Middle => board.Middle;

    /// <summary>Returns the point in the air from which an object falls back to its place.</summary>
    internal Vector3 DropPointAbove(Vector3 position) => board.DropPointAbove(position);

    /// <summary>Props and effects for this attempt.</summary>
    internal LevelEffects Effects { get; private set; } = null!;

    internal Lightning Lightning { get; }

    internal LevelTutorials Tutorials { get; }

    /// <summary>How far from an object a finger still picks it when nothing lies directly under it, in world units.</summary>
    internal float TouchTolerance { get; set; } = 0.3f;

    /// <summary>Seconds without a touch after which the gift parcel may drop.</summary>
    internal float GiftIdleTime { get; set; } = 3;

    // What each phase allows

    public LevelPhase Phase { get; private set; }

    /// <summary>Whether a level is being played, including a loss after which the player may go on.</summary>
    public bool isInGame => Phase is LevelPhase.Dealing or LevelPhase.Playing or LevelPhase.Lost or LevelPhase.Resuming;

    /// <summary>Whether all targets are collected.</summary>
    public bool IsWin => Phase == LevelPhase.Won;

    public bool IsFail => Phase is LevelPhase.Lost or LevelPhase.GivenUp;

    /// <summary>Whether the board accepts touches, and the pause button and the boosters react.</summary>
    public bool AcceptsTouches => Phase == LevelPhase.Playing && !IsCovered;

    /// <summary>Whether the player can pick objects. The tray must have room for one.</summary>
    public bool CanPickItems => AcceptsTouches && Tray.HasRoom;

    /// <summary>The percentage of the targets that has been collected.</summary>
    internal int CollectedPercent => 100 * Targets.Sum(static target => target.CurNum) / Math.Max(Targets.Sum(static target => target.TagetNum), 1);

    /// <summary>The percentage of the objects on the board that has been cleared. Objects hidden by events don't count.</summary>
    internal int ClearedPercent =>
        addedCount == 0 ? 0 : 100 * (addedCount - boardItems.Count(static item => item.HiddenGroup is null) - Tray.SingleCount) / addedCount;

    protected override void OnCreated()
    {
        Node.Add(board);
        Node.Add(new SelectController(this));
        GameController.Instance.ItemCamera = board.ItemCamera;
    }

    /// <summary>Fits the board into the area that the level's view leaves free.</summary>
    internal void Fit(in Area area) => board.Fit(area);

    /// <summary>The table that the board lies on. It gives the shadows their colour.</summary>
    internal Tabletop Tabletop
    {
        set => board.ShadowColour = value.Shadow;
    }

    /// <summary>Removes everything that is left of the last attempt.</summary>
    void RemoveLastAttempt()
    {
        Phase = LevelPhase.None;
        IsEntering = false;
        TutorialModel.Instance.ClearGuide();
        AttemptNode.Destroy();
        AttemptNode = Node.Add(new Node("GameItems"));
        Effects?.End();
        Effects = new(board);
        boosters = new()
        {
            [Booster.Magnet] = new MagnetBooster(this),
            [Booster.Undo] = new UndoBooster(this),
            [Booster.Wind] = new WindBooster(this),
            [Booster.Freeze] = new FreezeBooster(this),
        };
        Tray.Clear();
        CollectMgr.Reset();
        boardItems.Clear();
        boxes.Clear();
        targetsByName.Clear();
        unseenPrize = null;
        FailCount = addedCount = clearedCount = 0;
        ResetClock();
    }

    /// <summary>Runs a step of this attempt after some seconds, unless the attempt has been removed by then.</summary>
    new void After(float seconds, Action step) => AttemptNode.After(seconds, step);

    [Obsolete("Use Tray")] public TrayDisplay GameChechItems => Tray;
    [Obsolete("Use AcceptsTouches")] public bool IsCanCLickSet => AcceptsTouches;
    [Obsolete("Use CanPickItems")] public bool IsCanClick => CanPickItems;
    [Obsolete("Use CollectedPercent")] public int GetLevelProcess() => CollectedPercent;
    [Obsolete("Use ClearedPercent")] public int TotalClearMatchModel() => ClearedPercent;
}
