using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// The road from the first frame to the hall. Whoever goes it, the loading view or a test, calls <see cref="StartUp"/>, waits
/// until <see cref="loadingMgr"/> is done and calls <see cref="InitCompelted"/>. No failure on the way stops it: a table stays
/// empty, a model starts afresh.
/// </summary>
public sealed partial class GameController
{
    /// <summary>How far start-up is.</summary>
    public LoadingMgr loadingMgr { get; private set; } = new();

    /// <summary>Start-up is complete and the clock ticks.</summary>
    public bool LoadingEnd { get; private set; }

    internal IReadOnlyList<Action> Tables { get; set; } = Features.Tables;

    internal IReadOnlyList<Func<IModel>> Models { get; set; } = Features.Models;

    internal IReadOnlyList<Action> WarmUps { get; set; } = Features.WarmUps;

    public void StartUp() => InitLoad(() =>
    {
        Init();
        LoadConfigs();
        SetGameState(GameState.GameState_Loading);
        Run(InitModel());
    });

    public void InitLoad(Action call)
    {
        loadingMgr = new();
        startloadingtime = 0;
        call();
    }

    public void Init()
    {
        // Numbers and dates in texts read alike on every machine.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
        onlinetime = 0;
        playHallBgMusic();
        // On the very first start the machine's language, then what the player last chose.
        SetModel.GameLanguage = CommonModel.Instance.IsNewPlayer ? I18N.DeviceLanguage : SetModel.GameLanguage;
        CommonModel.Instance.IsNewPlayer = false;
    }

    public void playHallBgMusic() => SoundManager.Instance.PlayBgMusic("bg_music.mp3");

    public void LoadConfigs()
    {
        DebugLog.LogClolor("LoadConfigs", LogColor.red);
        loadingMgr.NeedModels(Models.Count + 1);    // the warm-ups are one step
        foreach (var load in Tables) Guarded.Run("start-up", load);
        DebugLog.LogClolor("LoadConfigs1", LogColor.red);
    }

    public IEnumerator<Wait> InitModel()
    {
        yield return Wait.Until(loadingMgr.IsLoadConfig);
        foreach (var model in Models)
        {
            Guarded.Run("start-up", () => model().Init());
            loadingMgr.LoadDoneOne();
        }
        foreach (var start in WarmUps) Guarded.Run("start-up", start);
        loadingMgr.LoadDoneOne();
    }

    public void InitCompelted()
    {
        LoadingEnd = Host.Current.Catalogue.IsBesideGame = true;
        I18N.ListenLanguageChanged(TimeUpdateMgr.TellTime);
        SavingNotice.Begin();
        _ = Reminders.Instance;
        CommonModel.Instance.RefreshDay();
        CommonModel.Instance.todayLoginCount++;
        DebugLog.LogClolor("初始化成功", LogColor.green);
    }
}
