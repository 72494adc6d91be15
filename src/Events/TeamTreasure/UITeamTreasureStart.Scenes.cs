/*
 * Pictures the invitation right after BeginRound, while the player isn't in a room yet.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamTreasureStart
{
    [PictureScene("team-treasure-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_teamTreasure, static () =>
    {
        Treasure.BeginRound();
        OnShow();
    });
}
