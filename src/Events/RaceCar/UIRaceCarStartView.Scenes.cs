namespace Tumbletray.Game;

public sealed partial class UIRaceCarStartView
{
    [PictureScene("car-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_3stageTime, static () =>
    {
        Race.BeginRound();
        Race.Data.Levelstage = 2;
        OnShow();
    });
}
