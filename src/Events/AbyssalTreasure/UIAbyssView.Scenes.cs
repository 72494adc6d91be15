/*
 * Registers three picture scenes of the main page: the running event, the ended event and an
 * unfinished dive.
 */
namespace Tumbletray.Game;

public sealed partial class UIAbyssalTreasureModelView // alias UIAbyssView
{
    [PictureScene("abyss-hub")]
    static void Picture(Host host) => AbyssScenes.Begin(host, static () => OnShow());

    /// <summary>
    /// The clock and the rank are set before OnShow, so the page already opens in its ended state.
    /// </summary>
    [PictureScene("abyss-over")]
    static void Over(Host host) => AbyssScenes.Begin(host, static () =>
    {
        GameTime.Move(TimeSpan.FromDays(8));
        Activity.Data.IsRankResult = true;
        Activity.Data.SelfRank = 100;
        OnShow();
    });

    [PictureScene("abyss-waits")]
    static void UnfinishedDive(Host host) =>
        // OnShow would continue the dive at once.
        AbyssScenes.DiveTo(host, DiveModel.Silver, level: 4, static () => UIManager.Instance.Show<UIAbyssView>());
}
