/*
 * Begins a new round for each picture, then opens the invitation or the page with steps.
 */
namespace Tumbletray.Game;

public sealed partial class UIRacingStar
{
    [PictureScene("racingstar-start")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        Star.BeginRound();
        OnShow();
    }
}

public sealed partial class UIRacingStarAward
{
    [PictureScene("racingstar")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Star.BeginRound();
        Star.ChangeStartStatus();
        Star.addProgress(12);
        // A step whose tank isn't full yields null here and stays unclaimed.
        for (int i = 0; i < 3; i++) Star.ReciveRacingStarReward(i);
        OnShow();
    }
}
