/*
 * Pictures a running round, either on the treasure page or on the hall's team tab. Both scenes go
 * through Begin, which prepares the round's data before the given action shows a view.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamTreasureView
{
    [PictureScene("team-treasure")]
    static void Picture(Host host) => Begin(host, static () => OnShow());

    /// <summary>The team's page in the hall during the event.</summary>
    [PictureScene("team-treasure-camp")]
    static void OnTeamPage(Host host) => Begin(host, static () =>
    {
        GuildClient.Instance.FillWithSamples(HallTeam.SampleTeams[0]);
        UserModel.Instance.SetLevel(60);
        TeamChat.Instance.FillWithSamples();
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(HallTab.Team);
    });

    static void Begin(Host host, Action then) => EventScenes.StartGame(host, ScheduleNode.ps_teamTreasure, () =>
    {
        // Must come first, because it sets AwardId to -1 and AwardStr to "", which would wipe the
        // sample values below.
        Treasure.BeginRound();
        Treasure.TeamRoom.FillWithSamples(points: 19);
        Treasure.Data.AwardId = 1;
        // The first chest has been opened.
        Treasure.Data.AwardStr = "0,";
        then();
    });
}
