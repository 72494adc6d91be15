namespace Tumbletray.Sdk;

/// <summary>What the guild SDK remembers of each player. Times are Unix milliseconds, -1 when unknown.</summary>
sealed class GuildSDCacheHelper(string? folder) : IDisposable
{
    const string ShowTeamMsgKey = "qzteamshowteammsg";

    readonly DeskCacheUtils cache = new(folder);

    /// <summary>Whether invitations into small teams come through.</summary>
    public bool ShowTeamMsg
    {
        get => cache.getBoolean(ShowTeamMsgKey, true);
        set => cache.putBoolean(ShowTeamMsgKey, value);
    }

    /// <summary>Of the newest message that this player has of this team: the next history begins after it.</summary>
    public long getLastMessageTime(string userid, string guildid) => cache.getLong(userid + guildid);

    public void updateLastMessageTime(string userid, string guildid, long time) => cache.putLong(userid + guildid, time);

    /// <summary>When the player last asked for help.</summary>
    public long getLastHelpMessageTime(string userid) => cache.getLong("HelpTime" + userid);

    public void updateLastHelpMessageTime(string userid, long time) => cache.putLong("HelpTime" + userid, time);

    public void Forget() => cache.delCachFils();

    public void Dispose() => cache.Dispose();
}
