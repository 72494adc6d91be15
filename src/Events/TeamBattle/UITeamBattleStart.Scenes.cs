/*
 * Pictures the start page over the hall, just after a new round has begun.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamBattleStart
{
    [PictureScene("team-battle-start")]
    static void Picture(Host host) => EventScenes.StartInHall(host, ScheduleNode.ps_teamBattle, static () =>
    {
        Battle.BeginRound();
        OnShow();
    });
}
