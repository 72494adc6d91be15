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
    public int LogoFrameLv { get; set; }
    /// <summary>The team's league, which decides the frame around its logo.</summary>
    [JsonIgnore] public int League { get => LogoFrameLv; set => LogoFrameLv = value; }
    /// <summary>The number of the team's members.</summary>
    public int Capacity { get; set; }
    /// <summary>The points in an event. For last month's masters, this is the place.</summary>
    public int Score { get; set; }
    public string? TeamID { get; set; }
    /// <summary>The same as <see cref="TeamID"/>.</summary>
    public string? TeamNew { get; set; }
    public string? TeamName { get; set; }
    /// <summary>The player's picture; null for a team.</summary>
    public string? Icon { get; set; }
    /// <summary>1 if the player has the golden pass, otherwise 0.</summary>
    public int vipStatus { get; set; }
    public int NameFront { get; set; }
    public int HeadFrame { get; set; }
    public int UserBadge { get; set; }

    // As in PlayerLook

    [JsonIgnore] public int NameStyle { get => NameFront; set => NameFront = value; }
    [JsonIgnore] public int Frame { get => HeadFrame; set => HeadFrame = value; }

    /// <summary>Whether this is a team. Only players have a picture.</summary>
    [JsonIgnore] public bool IsTeam => Icon is null;
}
