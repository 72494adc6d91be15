/*
 * Sets up the picture scene that begins a race round and opens its invitation.
 */
namespace Tumbletray.Game;

public sealed partial class UISkyRaceStartView
{
    [PictureScene("sky-start")]
    static void Picture(Host host) => EventScenes.StartInHall(host, ScheduleNode.ps_skyRush, static () =>
    {
        Race.BeginRound();
        OnShow();
    });
}
