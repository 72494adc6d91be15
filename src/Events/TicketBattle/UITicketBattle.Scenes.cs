/*
 * Opens the ticket battle's page on invented rankings, with sample teams swapped in.
 */
namespace Tumbletray.Game;

public sealed partial class UITicketBattle
{
    [PictureScene("tickets")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        Battle.OntestData();
        // The list is new, but its rows are the model's own, so the page shows these teams.
        foreach (var (i, row) in Battle.GetRankTeamDData().Index()) row.TeamData = TeamData.Of(HallTeam.SampleTeams[i]);
        OnShow();
    }
}
