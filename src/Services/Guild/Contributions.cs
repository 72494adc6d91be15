using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// The contributions of members to their team during a season, which is a calendar month, and the rewards they have claimed. No screen of
/// the game uses this yet.
/// </summary>
sealed class Contributions(Backend backend)
{
    /// <summary>The column "flag" has the season. "player" and "guild" have texts that the game defines, about the player and the team.</summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS contributions (
            activity TEXT, flag INTEGER, team TEXT, uid TEXT, amount INTEGER NOT NULL, player TEXT NOT NULL, guild TEXT NOT NULL,
            time INTEGER NOT NULL, PRIMARY KEY (activity, flag, team, uid)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS claims (activity TEXT, flag INTEGER, uid TEXT, reward TEXT, PRIMARY KEY (activity, flag, uid, reward)) WITHOUT ROWID;
        """;

    const string FromTeam = "FROM contributions WHERE activity = $1 AND flag = $2 AND team = $3";

    /// <summary>The number of the current season: the months since the year 0.</summary>
    uint CurrentSeason => (uint)(backend.Clock.Now.Year * 12 + backend.Clock.Now.Month);

    public GetSeasonFlagResp GetSeason(GetSeasonFlagReq request) =>
        new() { Flag = CurrentSeason, StartTime = (ulong)backend.Clock.MonthStart(), EndTime = (ulong)backend.Clock.MonthStart(monthsFromNow: 1) };

    public void Commit(CommitContributeReq request)
    {
        var sender = backend.Players.GetSender(request.Uid);
        bool isMember = request.Gid != "" && sender.GuildId == request.Gid;
        if (!isMember || request.Flag != CurrentSeason) throw new RefusalException(Refusal.NotAllowed);
        backend.Database.Execute("""
            INSERT INTO contributions VALUES ($1, $2, $3, $4, $5, $6, $7, $8)
            ON CONFLICT DO UPDATE SET amount = amount + $5, player = $6, guild = $7, time = $8
            """, Refusal.CheckId(request.ActivityId), request.Flag, request.Gid, request.Uid, (long)Math.Min(request.Contribute, int.MaxValue),
            Refusal.LimitLength(request.UserExtents, 4000), Refusal.LimitLength(request.GuildExtents, 4000), backend.Clock.Milliseconds);
    }

    public FetchSeasonGuildInfoResp GetTeam(FetchSeasonGuildInfoReq request) => new()
    {
        Contribute = (ulong)backend.Database.QueryNumber($"SELECT sum(amount) {FromTeam}", request.ActivityId, request.Flag, request.Gid),
        GuildExtents = backend.Database.QueryText($"SELECT guild {FromTeam} ORDER BY time DESC", request.ActivityId, request.Flag, request.Gid) ?? "",
    };

    public FetchSeasonMemberResp GetMembers(FetchSeasonMemberReq request) => new()
    {
        List =
        {
            backend.Database.Query($"SELECT uid, amount, player {FromTeam} ORDER BY amount DESC, uid LIMIT 200",
                row => new SeasonPlayerInfo { Uid = row.GetString(0), Contribute = (ulong)row.GetInt64(1), UserExtents = row.GetString(2) },
                request.ActivityId, request.Flag, request.Gid),
        },
    };

    /// <summary>Marks rewards as claimed. Refuses if one of them already was.</summary>
    public void Claim(SeasonClaimReq request)
    {
        backend.Players.CheckRegisteredSender(request.Uid);
        // The protocol also allows a single id in place of a list.
        foreach (string reward in request.RewardIdList.Append(request.RewardId).Where(id => id != ""))
        {
            int added = backend.Database.Execute("INSERT INTO claims VALUES ($1, $2, $3, $4) ON CONFLICT DO NOTHING",
                Refusal.CheckId(request.ActivityId), request.SeasonFlag, request.Uid, Refusal.CheckId(reward));
            if (added == 0) throw new RefusalException(Refusal.Conflict);
        }
    }

    public SeasonClaimRecordResp GetClaimed(SeasonClaimRecordReq request)
    {
        backend.Players.CheckSender(request.Uid);
        return new()
        {
            RewardIdList =
            {
                backend.Database.QueryTexts("SELECT reward FROM claims WHERE activity = $1 AND flag = $2 AND uid = $3",
                    request.ActivityId, request.SeasonFlag, request.Uid),
            },
        };
    }
}
