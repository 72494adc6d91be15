using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>A row of a leaderboard, which can be a player or a team.</summary>
public class RankData
{
    /// <summary>The player's ID. Teams have a <see cref="TeamID"/> instead.</summary>
    public string? UID { get; set; }
    public string? Name { get; set; }
    /// <summary>The country, as a code of two letters.</summary>
    public string? Region { get; set; }
    /// <summary>
    /// The number of levels won in the month, by which players and teams are ranked. In lists of members, this is the player's level.
    /// </summary>
    public int Level { get; set; }
    /// <summary>The name of the team's logo.</summary>
    public string? Logo { get; set; }
    /// <summary>The team's league, which decides the frame around its logo.</summary>
    public int LogoFrameLv { get; set; }
    /// <summary>The number of the team's members.</summary>
    public int Capacity { get; set; }
    /// <summary>The points in an event. For the best of last month, this is the place.</summary>
    public int Score { get; set; }
    public string? TeamID { get; set; }
    /// <summary>The same as <see cref="TeamID"/>.</summary>
    public string? TeamNew { get; set; }
    public string? TeamName { get; set; }
    /// <summary>The player's picture; null for a team.</summary>
    public string? Icon { get; set; }
    /// <summary>1 if the player has the golden pass, otherwise 0.</summary>
    public int vipStatus { get; set; }
    /// <summary>The style of the player's name, the frame around the picture and the badge, as in <see cref="PlayerLook"/>.</summary>
    public int NameFront { get; set; }
    public int HeadFrame { get; set; }
    public int UserBadge { get; set; }

    /// <summary>Whether this is a team. Only players have a picture.</summary>
    [JsonIgnore] public bool IsTeam => Icon is null;

    /// <summary>
    /// Opens the profile of the player or the details of the team. That page may already be open behind others, if the player went from a team
    /// to a member and back to the team. It is closed first, so that it opens in front.
    /// </summary>
    /// <param name="ignoresOwnRow">Whether to do nothing for the player's own row. Otherwise it leads to the player's page in the hall, away
    /// from an event's page.</param>
    public void Open(bool ignoresOwnRow = false)
    {
        var views = UIManager.Instance;
        if (IsTeam)
        {
            views.Hide<UITeamInfoView>();
            UITeamInfoView.OnShow(TeamID ?? "", Logo, LogoFrameLv);
            return;
        }
        views.Hide<UIOtherProfileView>();
        if (UID != QZRankManager.Instance.AdJustId)
        {
            UIOtherProfileView.OnShow(this);
            return;
        }
        if (ignoresOwnRow) return;
        // OpenType.Power is the player's own page in the hall. Close the views that would cover it.
        views.Hide<UITeamInfoView>();
        views.Hide<UIRankView>();
        UIHallView.Instance?.Jump(OpenType.Power);
    }
}
