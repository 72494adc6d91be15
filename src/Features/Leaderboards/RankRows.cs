namespace Tumbletray.Game;

/// <summary>What a tap on a row of a leaderboard does.</summary>
public static class RankRows
{
    /// <summary>
    /// Opens the profile of the player or the details of the team. That page may already be open behind others, if the player went from a team
    /// to a member and back to the team. It is closed first, so that it opens in front.
    /// </summary>
    /// <param name="ignoresOwnRow">Whether to do nothing for the player's own row. Otherwise it leads to the player's page in the hall, away
    /// from an event's page.</param>
    public static void Open(this RankData row, bool ignoresOwnRow = false)
    {
        var views = UIManager.Instance;
        if (row.IsTeam)
        {
            views.Hide<UITeamInfoView>();
            UITeamInfoView.OnShow(row.TeamID ?? "", row.Logo, row.LogoFrameLv);
            return;
        }
        views.Hide<UIOtherProfileView>();
        if (row.UID != PlayerData.Id)
        {
            UIOtherProfileView.OnShow(row);
            return;
        }
        if (ignoresOwnRow) return;
        // OpenType.Power is the player's own page in the hall. Close the views that would cover it.
        views.Hide<UITeamInfoView>();
        views.Hide<UIRankView>();
        UIHallView.Instance?.Jump(OpenType.Power);
    }
}
