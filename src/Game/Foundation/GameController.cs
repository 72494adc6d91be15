namespace Tumbletray.Game;

public enum GameState
{
    GameState_Loading,
    GameState_Hall,
    GameState_Level,

    /// <summary>The touch mini-game.</summary>
    GameState_XiaoGame,
}

public enum NetWorkState { Loading, ConnectionLost, ConnectionSuccess }

/// <summary>
/// What there is one of in a running game and no feature owns: the state it is in and the clocks' beat. The other half is
/// the start-up road.
/// </summary>
public sealed partial class GameController : Component
{
    GameState state;

    public static GameController Instance => Host.Current.Service<GameController>(static made =>
        Host.Current.World.Add(new Node("Game") { Components = [made] }));

    public ReadDotMgr ReadDotMgr { get; } = new();

    public TimeUpdateMgr TimeUpdateMgr { get; } = new();

    internal TimerList Timers { get; } = new();

    /// <summary>Sees the board and its items; the level sets it.</summary>
    public Camera? ItemCamera { get; set; }

    public NetWorkState netWorkState { get; set; }

    /// <summary>Seconds of play, for the reports at the end; the daily refresh sets it back.</summary>
    public float onlinetime { get; set; }

    /// <summary>Seconds since start-up began.</summary>
    public float startloadingtime { get; private set; }

    /// <summary>Whether the level that is being played has cost a life; winning it gives that back.</summary>
    public bool EnterGameByPower { get; set; }

    public void SetGameState(GameState state) => this.state = state;

    public GameState GetGameState() => state;

    protected override void OnCreated() => Host.Current.Input.WindowFocusChanged += OnFocus;

    protected override void OnDestroyed()
    {
        if (LoadingEnd) AdjustLog.OnlineTimeLog();
    }

    protected override void OnUpdate()
    {
        // Behind a film everything stands still.
        if (Host.Current.Clock.Scale == 0) return;
        float passed = Host.Current.Clock.RealDelta;
        startloadingtime += passed;
        onlinetime += passed;
        Timers.Tick();
        if (LoadingEnd) TimeUpdateMgr.Update(passed);
    }

    void OnFocus(bool hasFocus)
    {
        if (!LoadingEnd) return;
        Log.Info("game", hasFocus ? "后台返回游戏" : "切入后台");
        // Nobody knows whether the player comes back before the machine is switched off.
        if (!hasFocus) Host.Current.Store.Flush();
        // Another day may have begun meanwhile.
        else VanteoSdkManager.Instance.BackHomeAndInitData();
    }
}
