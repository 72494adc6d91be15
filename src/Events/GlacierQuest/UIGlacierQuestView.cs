namespace Tumbletray.Game;

/// <summary>The path up the glacier, from floe to floe.</summary>
public sealed class UIGlacierQuestView() : RacePage(GlacierQuestModel.Instance)
{
    static GlacierQuestModel Model => GlacierQuestModel.Instance;

    /// <param name="onClosed">Called when the player has left the page.</param>
    /// <param name="isEndShow">Whether the round is over.</param>
    public static void OnShow(Action? onClosed = null, bool isEndShow = false, bool isVisit = false) => Open<UIGlacierQuestView>(onClosed, isEndShow, isVisit);

    [PictureScene("glacier")]
    static void Hopping(Host host) => RaceScenes.Show(host, Model, 5);

    [PictureScene("glacier-introduction")]
    static void Introduction(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.Join();
        OnShow();
    });

    [PictureScene("glacier-falls")]
    static void Falling(Host host) => RaceScenes.Show(host, Model, 3, isLost: true);

    [PictureScene("glacier-boat")]
    static void Boat(Host host) => RaceScenes.Show(host, Model, 7, prepare: static () => Model.Data.IsSevenConfig = false);

    [PictureScene("glacier-sails")]
    static void Sailing(Host host) => RaceScenes.Show(host, Model, 7, prepare: static () =>
    {
        Model.Data.IsSevenConfig = false;
        Host.Current.Screen.After(5, static () => UIManager.Instance.GetUIPanle<UIGlacierQuestView>()!.SailHome());
    });

    [PictureScene("glacier-strip")]
    static void Strip(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.MarkTutorialSeen();
        Model.Join();
        Model.Data.CurProcess = Model.Data.LastProcess = 3;
        UILevelEnterPro.OnShow();
    });

    [PictureScene("glacier-strip-waits")]
    static void WaitingStrip(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.MarkTutorialSeen();
        UILevelEnterPro.OnShow();
    });

    [PictureScene("glacier-help")]
    static void Help(Host host)
    {
        RaceScenes.Show(host, Model, 7, prepare: static () => Model.Data.IsSevenConfig = false);
        RaceTheme.LongGlacier.ShowHelp();
    }

    [PictureScene("glacier-won")]
    static void Winning(Host host) => RaceScenes.Show(host, Model, 21, prepare: static () => Model.Data.IsSevenConfig = false);
}

/// <summary>Shows all hundred racers at the start.</summary>
public sealed class UIGlacierJoinView() : RaceJoinPage(GlacierQuestModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGlacierJoinView>(onClosed: () => UIGlacierQuestView.OnShow(onClosed, isVisit: true));

    [PictureScene("glacier-join")]
    static void Picture(Host host) => RaceScenes.Begin(host, GlacierQuestModel.Instance, static () => OnShow());
}

/// <summary>The invitation to the glacier quest.</summary>
public sealed class UIGlacierStartView() : RaceStartView(GlacierQuestModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGlacierStartView>(onClosed: onClosed);

    private protected override void ShowJoinPage(Action next) => UIGlacierJoinView.OnShow(next);

    [PictureScene("glacier-invites")]
    static void Picture(Host host) => RaceScenes.Begin(host, GlacierQuestModel.Instance, static () => OnShow());
}
