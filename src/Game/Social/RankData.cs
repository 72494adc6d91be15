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

    /// <summary>Shows who it is.</summary>
    public void Open()
    {
        if (UID == QZRankManager.Instance.AdJustId && !IsTeam)
        {
            // That page belongs to the hall, which mustn't stay hidden.
            UIManager.Instance.Hide<UIRankView>();
            UIHallView.Instance?.Jump(OpenType.Power);
        }
        else if (!IsTeam) UIOtherProfileView.OnShow(this);
        else UITeamInfoView.OnShow(TeamID ?? "", Logo, LogoFrameLv);
    }
}
