using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Start-up, from the first frame to the hall. The loading view or a test calls <see cref="StartUp"/>, waits until <see cref="loadingMgr"/>
/// is done and then calls <see cref="InitCompelted"/>. Failures don't stop it: a table that can't be read stays empty, and a model whose
/// record can't be read starts with a new one.
/// </summary>
public sealed partial class GameController
{
    /// <summary>The progress of start-up.</summary>
    public LoadingMgr loadingMgr { get; } = Host.Current.Service<LoadingMgr>();

    /// <summary>Whether start-up is complete. Events that are sent once a second begin then.</summary>
    public bool LoadingEnd { get; private set; }

    internal IReadOnlyList<Action> Tables { get; set; } = [.. FeatureList.All.SelectMany(static list => list.Tables)];

    internal IReadOnlyList<Func<IModel>> Models { get; set; } = [.. FeatureList.All.SelectMany(static list => list.Models)];

    internal IReadOnlyList<Action> WarmUps { get; set; } = [.. FeatureList.All.SelectMany(static list => list.WarmUps)];

    public void StartUp() => InitLoad(() =>
    {
        Init();
        LoadConfigs();
        SetGameState(GameState.GameState_Loading);
        Run(InitModel());
    });

    /// <summary>Begins to count the seconds of start-up, then calls <paramref name="start"/>.</summary>
    public void InitLoad(Action start)
    {
        startloadingtime = 0;
        start();
    }

    public void Init()
    {
        // Formats numbers and dates in the same way on every machine.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
        onlinetime = 0;
        SettingsModel.Instance.ApplySoundSettings();
        playHallBgMusic();
        // The first start uses the machine's language, every later start the player's choice. Setting the saved value again makes it the
        // language of the texts.
        SettingsModel.GameLanguage = PlayerHistory.Instance.IsNewPlayer ? I18N.DeviceLanguage : SettingsModel.GameLanguage;
        PlayerHistory.Instance.IsNewPlayer = false;
    }

    public void playHallBgMusic() => SoundManager.Instance.PlayBgMusic("bg_music.mp3");

    public void LoadConfigs()
    {
        DebugLog.LogClolor("LoadConfigs", LogColor.red);
        loadingMgr.AnnounceSteps(Models.Count + 1);    // the warm-ups are one step
        foreach (var load in Tables) Guarded.Run("start-up", load);
        // The log says that all tables have been requested.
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
        foreach (var warmUp in WarmUps) Guarded.Run("start-up", warmUp);
        loadingMgr.LoadDoneOne();
    }

    /// <summary>Ends start-up. What needs the whole game begins here.</summary>
    public void InitCompelted()
    {
        LoadingEnd = true;
        Host.Current.Assets.LoadsInBackground = true;
        // Countdowns show a new language at once, not only with the next second.
        I18N.ListenLanguageChanged(TimeUpdateMgr.SendTimeEvents);
        SavingNotice.Start();
        // Creates the reminders, which watch the time from now on.
        _ = Reminders.Instance;
        PlayerHistory.Instance.RefreshDay();
        PlayerHistory.Instance.GameStartsToday++;
        // The log says that the start was successful.
        DebugLog.LogClolor("初始化成功", LogColor.green);
    }
}
