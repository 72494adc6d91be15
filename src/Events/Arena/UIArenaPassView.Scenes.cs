/*
 * Stages the page after a won level: the opponent lands 7 points (27 - 20), then the player 3, 3
 * and 4.
 */
namespace Tumbletray.Game;

public sealed partial class UIArenaPassView
{
    [PictureScene("arena-hit")]
    static void Picture(Host host) => UIArenaView.BeginScene(host, points: 24, opponentPoints: 27, static () =>
        OnShow(new(ScoreBefore: 24, OpponentScoreBefore: 20, Points: 10, Attempt: 0), static () => { }));
}
