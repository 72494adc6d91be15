using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>A row of a ranking: a player or a team.</summary>
public class RankData
{
    public string? UID { get; set; }
    public string? Name { get; set; }
    public string? Region { get; set; }
    /// <summary>Of the player; of a team what a player needs to join.</summary>
    public int Level { get; set; }
    public string? Logo { get; set; }
    /// <summary>The team's level.</summary>
    public int LogoFrameLv { get; set; }
    public int Capacity { get; set; }
    public int Score { get; set; }
    public string? TeamID { get; set; }
    public string? TeamNew { get; set; }
    public string? TeamName { get; set; }
    public string? Icon { get; set; }
    public int vipStatus { get; set; }
    public int NameFront { get; set; }
    public int HeadFrame { get; set; }
    public int UserBadge { get; set; }

    /// <summary>Players have a picture, teams a sign.</summary>
    [JsonIgnore] public bool IsTeam => Icon is null;

    /// <summary>Shows who it is. From a team one comes to its members, and from them to their team again: each time it opens in front.</summary>
    /// <param name="staysHere">The player's own page belongs to the hall: who looks at an event doesn't leave it for that.</param>
    public void Open(bool staysHere = false)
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
        if (staysHere) return;
        // The hall mustn't stay hidden.
        views.Hide<UITeamInfoView>();
        views.Hide<UIRankView>();
        UIHallView.Instance?.Jump(OpenType.Power);
    }
}
