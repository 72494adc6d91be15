/*
 * Stages the invitation as a picture scene, beginning a fresh round before the view opens.
 */
namespace Tumbletray.Game;

public sealed partial class UIVaultStartView
{
    [PictureScene("heist-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_teamHeist, static () =>
    {
        Heist.BeginRound();
        OnShow();
    });
}
