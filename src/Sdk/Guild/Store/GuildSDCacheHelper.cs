namespace Tumbletray.Sdk;

/// <summary>Saved settings and times of the guild SDK. Times are Unix milliseconds, or -1 if unknown.</summary>
sealed class GuildSDCacheHelper(string? folder) : IDisposable
{
    const string ShowTeamMsgKey = "qzteamshowteammsg";

    readonly DeskCacheUtils cache = new(folder);

    /// <summary>Whether the player receives invitations to small teams.</summary>
    public bool ShowTeamMsg
    {
        get => cache.getBoolean(ShowTeamMsgKey, defValue: true);
        set => cache.putBoolean(ShowTeamMsgKey, value);
    }

    /// <summary>The time of the newest message that this player has from this team. The next history starts after it.</summary>
    public long getLastMessageTime(string userid, string guildid) => cache.getLong(userid + guildid);

    public void updateLastMessageTime(string userid, string guildid, long time) => cache.putLong(userid + guildid, time);

    /// <summary>When the player last asked the team for help.</summary>
    public long getLastHelpMessageTime(string userid) => cache.getLong("HelpTime" + userid);

    public void updateLastHelpMessageTime(string userid, long time) => cache.putLong("HelpTime" + userid, time);

    public void Clear() => cache.delCachFils();

    public void Dispose() => cache.Dispose();
}
