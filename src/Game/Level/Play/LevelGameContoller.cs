namespace Tumbletray.Game;

/// <summary>Where an attempt at a level stands.</summary>
public enum LevelPhase
{
    None,

    /// <summary>Its things are fetched and fall.</summary>
    Dealing,

    Playing,

    /// <summary>Tray or time are used up, and the player hasn't gone on yet; or he has left.</summary>
    Lost,

    Won,
}

/// <summary>
/// Runs a level. <see cref="Enter"/> is the way into the one that the player has come to; the views show what it tells over
/// <see cref="EventGlobal"/> and <see cref="UILevelEvent"/>. Whatever a level does later than at once goes through
/// <see cref="After"/> or a routine of its things, and so ends with the attempt.
/// </summary>
/// <remarks>
/// It is told in six files. Each begins with the fields that are its own: the others read them, <see cref="Init"/> fills them and
/// <see cref="RecyclModel"/> empties them. Only the things on the board come and go everywhere.
/// <list type="bullet">
/// <item>this one: the board, its things' parent, the boosters, what a phase means, and how the last attempt is cleared away</item>
/// <item>Entering: the way in, what the attempt is about, and how its things are made and fall</item>
/// <item>Flow: the things on the board, what is collected of the targets, boosters, the win and the loss</item>
/// <item>Leaving: going on after a loss, giving up, the way out</item>
/// <item>Clock: the seconds that are left, who keeps them waiting, and hints</item>
/// <item>Boxes, in the folder of that name: boxes on the board</item>
/// </list>
/// Whatever can do with what it shows is a class of its own: the tray, fingers, what a tap does, boosters, lightning, lessons.
/// </remarks>
public sealed partial class LevelGameContoller : Component
{
    readonly Board board = new();

    /// <summary>Holds the things of this attempt, and ends with it.</summary>
    Node gameItems = new();

    Dictionary<LevelItemType, LevelBooster> boosters = [];

    public LevelGameContoller()
    {
        board.Eye.Add(new Node("Tray") { Components = [GameChechItems = new(this)] });
        CollectMgr = new(this);
        Lightning = new(this);
        Lessons = new(this);
    }

    public static LevelGameContoller Instance => Host.Current.Service<LevelGameContoller>(static made =>
        Host.Current.World.Add(new Node("GameFence") { Active = false, Components = [made] }));

    /// <summary>The tray.</summary>
    public GameCheckItems GameChechItems { get; }

    /// <summary>Decides what a tap on a thing does, and counts what was found.</summary>
    public CollectMgr CollectMgr { get; }

    /// <summary>The parent of all that lies on the board; routines on it end with the attempt.</summary>
    internal Node Things => gameItems;

    internal Vector3 Middle => board.Middle;

    /// <summary>From where a thing falls back to its place.</summary>
    internal Vector3 Above(Vector3 place) => board.Above(place);

    /// <summary>What accompanies this attempt.</summary>
    internal LevelShow Show { get; private set; } = null!;

    internal Lightning Lightning { get; }

    internal LevelLessons Lessons { get; }

    /// <summary>How far from a thing a finger still takes it, when nothing lies right under it.</summary>
    internal float FingerWidth { get; set; } = 0.3f;

    /// <summary>Seconds without a touch that bring the gift parcel.</summary>
    internal float GiftRest { get; set; } = 3;

    // What the phase means

    public LevelPhase Phase { get; private set; }

    /// <summary>A level is being played.</summary>
    public bool isInGame => Phase is LevelPhase.Dealing or LevelPhase.Playing or LevelPhase.Lost;

    /// <summary>All targets are collected.</summary>
    public bool IsWin => Phase == LevelPhase.Won;

    public bool IsFail => Phase == LevelPhase.Lost;

    /// <summary>The board is open for fingers, and the pause button and the boosters answer.</summary>
    public bool IsCanCLickSet => Phase == LevelPhase.Playing && !IsCovered;

    /// <summary>Things can be taken.</summary>
    public bool IsCanClick => IsCanCLickSet && GameChechItems.IsNoFull();

    /// <summary>How much of what to collect has been collected, in percent.</summary>
    public int GetLevelProcess() => 100 * ListTaget.Sum(static target => target.CurNum) / Math.Max(ListTaget.Sum(static target => target.TagetNum), 1);

    /// <summary>How much of what came onto the board has been cleared, in percent. What events hide there may stay.</summary>
    public int TotalClearMatchModel() =>
        laid == 0 ? 0 : 100 * (laid - itemdesktop.Count(static thing => thing.Find is null) - GameChechItems.CountFail) / laid;

    protected override void OnCreated()
    {
        Node.Add(board);
        Node.Add(new SelectController(this));
        GameController.Instance.ItemCamera = board.ItemCamera;
    }

    /// <summary>The view tells where it leaves room.</summary>
    internal void Fit(in Area free) => board.Fit(free);

    /// <summary>What it all lies on.</summary>
    internal Tabletop Table
    {
        set => board.Shade = value.Shadow;
    }

    /// <summary>Ends everything that is left of the last attempt.</summary>
    void RecyclModel()
    {
        Phase = LevelPhase.None;
        GuideModel.Instance.ClearGuide();
        gameItems.Destroy();
        gameItems = Node.Add(new Node("GameItems"));
        Show?.End();
        Show = new(board);
        boosters = new()
        {
            [LevelItemType.LevelItemType_Magnet] = new MagnetBooster(this),
            [LevelItemType.LevelItemType_Recall] = new UndoBooster(this),
            [LevelItemType.LevelItemType_Refresh] = new WindBooster(this),
            [LevelItemType.LevelItemType_Ice] = new FreezeBooster(this),
        };
        GameChechItems.ClearShowPos();
        CollectMgr.InitData();
        itemdesktop.Clear();
        boxes.Clear();
        _listTaget.Clear();
        prize = null;
        _failCount = laid = cleared = 0;
        ResetClock();
    }

    /// <summary>Runs a step of this attempt some seconds later, unless another one has begun by then.</summary>
    new void After(float seconds, Action step) => gameItems.After(seconds, step);

    static void RunAll(IReadOnlyList<Action> features)
    {
        foreach (var feature in features) Guarded.Run("level", feature);
    }
}
