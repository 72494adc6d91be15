namespace Tumbletray.Game;

/// <summary>
/// A member of a team in a saved record (<see cref="TeamData.seltTeamuser"/>). Not used at present: members that the guild service returns
/// have the class <see cref="Com.Calvaro.Guild.P.Player"/>. Times are in seconds since 1970.
/// </summary>
public class Player
{
    public string UserId { get; set; } = "";
    public string UserName { get; set; } = "";
    public string UserIcon { get; set; } = "";
    public string CountryCode { get; set; } = "";
    /// <summary>A <see cref="Sdk.PlayerRole"/>.</summary>
    public uint Role { get; set; }
    public string GuildId { get; set; } = "";
    /// <summary>When the player joined the team.</summary>
    public ulong GuildTime { get; set; }
    public uint Level { get; set; }
    /// <summary>The number of lives that the player has given to teammates.</summary>
    public uint Help { get; set; }
    public ulong LoginTime { get; set; }
    /// <summary>The player's profile, written by the player's game; see <see cref="PlayerCard"/>.</summary>
    public string ExtendedInfo { get; set; } = "";
    /// <summary>Not used: the game neither reports nor shows it.</summary>
    public ulong Score { get; set; }
    /// <summary>Not used.</summary>
    public uint HelpsMade { get; set; }
    /// <summary>Not used.</summary>
    public uint HelpsReceived { get; set; }
    /// <summary>A number under which others can find the player. Requests use <see cref="UserId"/>.</summary>
    public long Id { get; set; }
    public string GuildName { get; set; } = "";
    public string GuildBadge { get; set; } = "";
    /// <summary>The number of levels won in the last seven days.</summary>
    public uint ActiveIndex { get; set; }
    public uint Likes { get; set; }
}
