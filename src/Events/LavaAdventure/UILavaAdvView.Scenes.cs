/*
 * Stages the pages of the lava path for pictures, all on the one LavaAdvModel. Scenes within the
 * race give RaceScenes.Show a step, the others give RaceScenes.Begin a callback that opens their
 * page.
 */
namespace Tumbletray.Game;

public sealed partial class UILavaAdvView
{
    static LavaAdvModel Model => LavaAdvModel.Instance;

    /// <summary>
    /// At step 4, RacersShownAt cuts the crowd to 10 if 13 or more racers are left.
    /// </summary>
    [PictureScene("lava")]
    static void Leaping(Host host) => RaceScenes.Show(host, Model, step: 4);

    [PictureScene("lava-start")]
    static void Starting(Host host) => RaceScenes.Show(host, Model, step: 1);

    /// <summary>Shows the player's first visit, on which the page explains itself.</summary>
    [PictureScene("lava-tutorial")]
    static void Tutorial(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.Join();
        OnShow();
    });

    [PictureScene("lava-falls")]
    static void Falling(Host host) => RaceScenes.Show(host, Model, step: 4, isLost: true);

    [PictureScene("lava-won")]
    static void Winning(Host host) => RaceScenes.Show(host, Model, step: 7);
}

public sealed partial class UILavaJoinView
{
    [PictureScene("lava-join")]
    static void Picture(Host host) => RaceScenes.Begin(host, LavaAdvModel.Instance, static () =>
    {
        LavaAdvModel.Instance.Join();
        OnShow();
    });
}

public sealed partial class UILavaStartView
{
    /// <summary>
    /// Opens the invitation without calling Join, because it addresses a player who hasn't joined
    /// yet.
    /// </summary>
    [PictureScene("lava-invites")]
    static void Picture(Host host) => RaceScenes.Begin(host, LavaAdvModel.Instance, static () => OnShow());
}
