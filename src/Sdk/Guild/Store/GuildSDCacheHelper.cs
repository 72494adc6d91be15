namespace Tumbletray.Sdk;

/// <summary>Saved settings and times of the guild SDK. Times are Unix milliseconds, or -1 if unknown.</summary>
sealed class GuildSDCacheHelper(string? folder) : IDisposable
{
    const string ShowTeamMsgKey = "qzteamshowteammsg";

    readonly DeskCacheUtils cache = new(folder);

    /// <summary>Whether the player receives invitations to squads.</summary>
    public bool ReceivesInvitations
    {
        get => cache.getBoolean(ShowTeamMsgKey, defaultValue: true);
        set => cache.putBoolean(ShowTeamMsgKey, value);
    }

    /// <summary>The time of the newest message that this player has from this team. The next history starts after it.</summary>
    public long getLastMessageTime(string userId, string guildId) => cache.getLong(userId + guildId);

    public void updateLastMessageTime(string userId, string guildId, long time) => cache.putLong(userId + guildId, time);

    /// <summary>When the player last asked the team for help.</summary>
    public long getLastHelpMessageTime(string userId) => cache.getLong("HelpTime" + userId);

    public void updateLastHelpMessageTime(string userId, long time) => cache.putLong("HelpTime" + userId, time);

    public void Clear() => cache.delCachFils();

    public void Dispose() => cache.Dispose();
}
