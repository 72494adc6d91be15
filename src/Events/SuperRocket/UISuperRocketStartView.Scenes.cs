/*
 * Stages the rocket page for pictures: each scene starts the game with the event, writes a streak
 * straight into the saved state and opens the page.
 */
namespace Tumbletray.Game;

public sealed partial class UISuperRocketStartView
{
    [PictureScene("rocket")]
    static void Flying(Host host) => Show(host, wins: 10);

    [PictureScene("rocket-waits")]
    static void Waiting(Host host) => Show(host, wins: 7);

    /// <summary>
    /// The page first shows nine wins here, although the saved streak is already ten.
    /// </summary>
    [PictureScene("rocket-starts")]
    static void Starting(Host host) => Show(host, wins: 10, playsLaunch: true);

    static void Show(Host host, int wins, bool playsLaunch = false) => EventScenes.StartGame(host, ScheduleNode.ps_superRocket, () =>
    {
        Model.MarkAsIntroduced();
        Model.Data.IsUnLock = true;
        Model.Data.WinTime = wins;
        OnShow(playsLaunch: playsLaunch);
    });
}
