namespace Tumbletray.Game;

public enum GameState
{
    GameState_Loading,
    GameState_Hall,
    GameState_Level,

    /// <summary>The mini-game that is played by touching and dragging.</summary>
    GameState_XiaoGame,
}

public enum NetWorkState { Loading, ConnectionLost, ConnectionSuccess }

/// <summary>
/// The central component of a running game. It holds the game's state and counts the time played. The other part of this class is start-up.
/// </summary>
public sealed partial class GameController : Component
{
    GameState state;

    public static GameController Instance => Host.Current.Service<GameController>(static controller =>
        Host.Current.World.Add(new Node("Game") { Components = [controller] }));

    /// <summary>The red dots on buttons.</summary>
    public ReadDotMgr RedDots { get; } = ReadDotMgr.Instance;

    /// <summary>Sends an event every second, for everything that counts down.</summary>
    public TimeUpdateMgr TimeUpdateMgr { get; } = new();

    /// <summary>The camera for the objects on the board, set by the level.</summary>
    public Camera? ObjectCamera { get; set; }

    public NetWorkState netWorkState { get; set; }

    /// <summary>The seconds played since the game or a new day began, for the statistics that are written when the game ends.</summary>
    public float onlinetime { get; set; }

    /// <summary>Seconds since start-up began.</summary>
    public float startloadingtime { get; private set; }

    /// <summary>Whether the current level has cost a life, which a win gives back. With unlimited lives it costs nothing.</summary>
    public bool HasLevelCostLife { get; set; }

    public void SetGameState(GameState state) => this.state = state;

    public GameState GetGameState() => state;

    public bool IsInHall => state == GameState.GameState_Hall;

    /// <summary>
    /// Whether the player is in the hall and nothing lies over its pages. Pop-ups and the makeover have layers of their own.
    /// </summary>
    public bool IsHallUncovered =>
        IsInHall && !UIManager.Instance.HasOpenView(UILayer.Dialog) && !UIManager.Instance.HasOpenView(UILayer.Start);

    protected override void OnCreated() => Host.Current.Input.WindowFocusChanged += OnFocus;

    protected override void OnDestroyed()
    {
        if (LoadingEnd) AdjustLog.RecordPlayTime();
    }

    protected override void OnUpdate()
    {
        // While a video is shown, everything pauses.
        if (Host.Current.Clock.Scale == 0) return;
        float elapsed = Host.Current.Clock.RealDelta;
        startloadingtime += elapsed;
        onlinetime += elapsed;
        if (LoadingEnd) TimeUpdateMgr.Update(elapsed);
    }

    void OnFocus(bool hasFocus)
    {
        if (!LoadingEnd) return;
        // The log says whether the player comes back or leaves.
        Log.Info("game", hasFocus ? "后台返回游戏" : "切入后台");
        // The machine may be switched off before the player comes back.
        if (!hasFocus) Host.Current.Store.Flush();
        // Events may have started or ended in the meantime.
        else Schedule.Instance.RefreshSchedule();
    }

    [Obsolete("Use RedDots")] public ReadDotMgr ReadDotMgr => RedDots;
    [Obsolete("Use HasLevelCostLife")] public bool EnterGameByPower { get => HasLevelCostLife; set => HasLevelCostLife = value; }
    [Obsolete("Use ObjectCamera")] public Camera? ItemCamera { get => ObjectCamera; set => ObjectCamera = value; }
}
