namespace Tumbletray.Game;

public sealed partial class UIRaceCarStartView
{
    [PictureScene("car-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, KXCOPSNode.ps_3stageTime, static () =>
    {
        Race.BeginRound();
        Race.Data.Levelstage = 2;
        OnShow();
    });
}
