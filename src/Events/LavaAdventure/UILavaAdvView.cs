namespace Tumbletray.Game;

/// <summary>The page of the lava path, on which the racers leap from stone to stone.</summary>
public sealed class UILavaAdvView() : RacePage(LavaAdvModel.Instance)
{
    static LavaAdvModel Model => LavaAdvModel.Instance;

    /// <param name="onClosed">Called when the page closes.</param>
    /// <param name="isEndShow">Whether the round is over.</param>
    public static void OnShow(Action? onClosed = null, bool isEndShow = false, bool isVisit = false) => Open<UILavaAdvView>(onClosed, isEndShow, isVisit);

    [PictureScene("lava")]
    static void Leaping(Host host) => RaceScenes.Show(host, Model, 4);

    [PictureScene("lava-start")]
    static void Starting(Host host) => RaceScenes.Show(host, Model, 1);

    /// <summary>Shows the player's first visit, on which the page explains itself.</summary>
    [PictureScene("event-introduction")]
    static void Introduction(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.Join();
        OnShow();
    });

    [PictureScene("lava-falls")]
    static void Falling(Host host) => RaceScenes.Show(host, Model, 4, isLost: true);

    [PictureScene("lava-won")]
    static void Winning(Host host) => RaceScenes.Show(host, Model, 7);
}

/// <summary>The page on which all hundred racers gather at the start.</summary>
public sealed class UILavaJoinView() : RaceJoinPage(LavaAdvModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UILavaJoinView>(onClosed: () => UILavaAdvView.OnShow(onClosed, isVisit: true));

    [PictureScene("lava-join")]
    static void Picture(Host host) => RaceScenes.Begin(host, LavaAdvModel.Instance, static () => OnShow());
}

/// <summary>The invitation to the race.</summary>
public sealed class UILavaStartView() : RaceStartView(LavaAdvModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UILavaStartView>(onClosed: onClosed);

    private protected override void ShowJoinPage(Action next) => UILavaJoinView.OnShow(next);

    [PictureScene("lava-invites")]
    static void Picture(Host host) => RaceScenes.Begin(host, LavaAdvModel.Instance, static () => OnShow());
}
