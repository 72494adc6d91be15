/*
 * Carries one team member's data as plain properties; texts start empty rather than null, numbers
 * at zero. Inside this namespace the bare name Player means this class, so QZGuildAgentMgr reaches
 * the Player of Com.Calvaro.Guild.P through the alias Profile.
 */
namespace Tumbletray.Game;

/// <summary>A member of a team, as the guild service describes them.</summary>
public class Player
{
    public string UserId { get; set; } = "";
    public string UserName { get; set; } = "";
    public string UserIcon { get; set; } = "";
    public string CountryCode { get; set; } = "";
    public uint Role { get; set; }
    public string GuildId { get; set; } = "";
    public ulong GuildTime { get; set; }
    public uint Level { get; set; }
    public uint Help { get; set; }
    public ulong LoginTime { get; set; }
    public string ExtendedInfo { get; set; } = "";
    public ulong Score { get; set; }
    public uint HelpsMade { get; set; }
    public uint HelpsReceived { get; set; }
    /// <summary>
    /// The one signed number here; the others can't hold a value below zero.
    /// </summary>
    public long Id { get; set; }
    public string GuildName { get; set; } = "";
    public string GuildBadge { get; set; } = "";
    public uint ActiveIndex { get; set; }
    public uint Likes { get; set; }
}
