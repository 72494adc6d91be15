namespace Tumbletray.Game;

public enum LevelPhase
{
    None,

    /// <summary>The objects are loaded and fall.</summary>
    Dealing,

    Playing,

    /// <summary>The tray is full or time is up, but the player can still go on.</summary>
    Failed,

    /// <summary>The player goes on after failing. The level waits until the objects have returned from the tray.</summary>
    Resuming,

    /// <summary>The player has given the level up, after failing or in the middle of it.</summary>
    GivenUp,

    Won,
}

/// <summary>
/// An attempt at a level. <see cref="Enter"/> starts one at the level that the player has reached. Views follow it through
/// <see cref="EventGlobal"/> and <see cref="UILevelEvent"/>. Everything that a level does later goes through <see cref="Lifecycle.After"/> or
/// a routine of its objects, and so ends with the attempt.
/// </summary>
/// <remarks>
/// Each attempt is a new object, so a field begins with the value that its declaration gives it. What outlives an attempt is in
/// <see cref="LevelStage"/>, <see cref="LevelPauses"/> and <see cref="LevelFeel"/>. The class is split into six files:
/// <list type="bullet">
/// <item>this file: what each phase allows, the parts of a level, and its end</item>
/// <item>Entering: how a level starts, its contents, and how its objects are made and fall</item>
/// <item>Flow: the objects on the board, the collected targets, the use of boosters, winning and failing</item>
/// <item>Leaving: going on after failing, giving up, and leaving for the hall</item>
/// <item>Clock: the seconds that are left, and hints</item>
/// <item>Boxes, in the folder of that name: boxes on the board</item>
/// </list>
/// Everything that gets by without the private fields is a class of its own: the tray, touches, taps, boosters, lightning and tutorials.
/// </remarks>
public sealed partial class LevelGameContoller : Component // alias RunningLevel
{
    readonly Dictionary<BoosterType, LevelBooster> boosters;

    internal LevelGameContoller(Board board)
    {
        Board = board;
        board.CameraNode.Add(new Node("Tray") { Components = [Tray = new(this)] });
        TapHandler = new(this);
        Lightning = new(this);
        Tutorials = new(this);
        boosters = new()
        {
            [Booster.Magnet] = new MagnetBooster(this),
            [Booster.Undo] = new UndoBooster(this),
            [Booster.Wind] = new WindBooster(this),
            [Booster.Freeze] = new FreezeBooster(this),
        };
    }

    /// <summary>The current attempt. In the hall, this is one that hasn't begun.</summary>
    public static RunningLevel Instance => LevelStage.Instance.Level;

    internal Board Board { get; }

    public TrayDisplay Tray { get; }

    /// <summary>Handles taps on objects, and counts finds.</summary>
    public TapHandler TapHandler { get; }

    /// <summary>Props and effects for this attempt; null until it begins.</summary>
    internal LevelEffects Effects { get; private set; } = null!;

    internal Lightning Lightning { get; }

    internal LevelTutorials Tutorials { get; }

    // What each phase allows

    public LevelPhase Phase { get; private set; }

    /// <summary>Whether a level is being played, including a failed one that the player may still continue.</summary>
    public bool IsInProgress => Phase is LevelPhase.Dealing or LevelPhase.Playing or LevelPhase.Failed or LevelPhase.Resuming;

    /// <summary>Whether all targets are collected.</summary>
    public bool IsWin => Phase == LevelPhase.Won;

    public bool IsFail => Phase is LevelPhase.Failed or LevelPhase.GivenUp;

    /// <summary>Whether the board accepts touches, and the pause button and the boosters react.</summary>
    public bool AcceptsTouches => Phase == LevelPhase.Playing && !LevelPauses.IsBoardCovered;

    /// <summary>Whether the player can pick objects. The tray must have room for one.</summary>
    public bool CanPickObjects => AcceptsTouches && Tray.HasRoom;

    /// <summary>The percentage of the targets that has been collected.</summary>
    internal int CollectedPercent => 100 * Targets.Sum(static target => target.Collected) / Math.Max(Targets.Sum(static target => target.Required), 1);

    /// <summary>The percentage of the objects on the board that has been cleared. Objects hidden by events don't count.</summary>
    internal int ClearedPercent =>
        addedCount == 0 ? 0 : 100 * (addedCount - objects.Count(static boardObject => boardObject.HiddenGroup is null) - Tray.SingleCount) / addedCount;

    /// <summary>Ends the attempt and removes everything that belongs to it.</summary>
    internal void Remove()
    {
        Phase = LevelPhase.None;
        TutorialModel.Instance.ClearGuide();
        Node.Destroy();
        // These two aren't below this node.
        Tray.Node.Destroy();
        Effects?.End();
    }

    [Obsolete("Use Objects")] public IReadOnlyList<BoardObject> Items => Objects;
    [Obsolete("Use Tray")] public TrayDisplay GameChechItems => Tray;
    [Obsolete("Use AcceptsTouches")] public bool IsCanCLickSet => AcceptsTouches;
    [Obsolete("Use CanPickObjects")] public bool IsCanClick => CanPickObjects;
    [Obsolete("Use CollectedPercent")] public int GetLevelProcess() => CollectedPercent;
    [Obsolete("Use ClearedPercent")] public int TotalClearMatchModel() => ClearedPercent;
    [Obsolete("Use IsInProgress")] public bool isInGame => IsInProgress;
}
