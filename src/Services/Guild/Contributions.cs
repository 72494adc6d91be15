using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// The contributions of members to their team during a season, which is a calendar month, and the rewards they have claimed. No screen of
/// the game uses this yet.
/// </summary>
sealed class Contributions(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS contributions (
            activity TEXT, flag INTEGER, team TEXT, uid TEXT, amount INTEGER NOT NULL, player TEXT NOT NULL, guild TEXT NOT NULL,
            time INTEGER NOT NULL, PRIMARY KEY (activity, flag, team, uid)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS claims (activity TEXT, flag INTEGER, uid TEXT, reward TEXT, PRIMARY KEY (activity, flag, uid, reward)) WITHOUT ROWID;
        """;

    const string OfOneTeam = "FROM contributions WHERE activity = $1 AND flag = $2 AND team = $3";

    uint Season => (uint)(town.Clock.Now.Year * 12 + town.Clock.Now.Month);

    public GetSeasonFlagResp Now(GetSeasonFlagReq wish) =>
        new() { Flag = Season, StartTime = (ulong)town.Clock.MonthStart(), EndTime = (ulong)town.Clock.MonthStart(1) };

    public void Commit(CommitContributeReq wish)
    {
        if (town.People.Acting(wish.Uid).GuildId != wish.Gid || wish.Gid == "" || wish.Flag != Season) throw new Refusal(Refusal.NotAllowed);
        town.Data.Run("""
            INSERT INTO contributions VALUES ($1, $2, $3, $4, $5, $6, $7, $8)
            ON CONFLICT DO UPDATE SET amount = amount + $5, player = $6, guild = $7, time = $8
            """, Refusal.UnlessId(wish.ActivityId), wish.Flag, wish.Gid, wish.Uid, (long)Math.Min(wish.Contribute, int.MaxValue),
            Refusal.IfLonger(wish.UserExtents, 4000), Refusal.IfLonger(wish.GuildExtents, 4000), town.Clock.Milliseconds);
    }

    public FetchSeasonGuildInfoResp OfTeam(FetchSeasonGuildInfoReq wish) => new()
    {
        Contribute = (ulong)town.Data.Number($"SELECT sum(amount) {OfOneTeam}", wish.ActivityId, wish.Flag, wish.Gid),
        GuildExtents = town.Data.Text($"SELECT guild {OfOneTeam} ORDER BY time DESC", wish.ActivityId, wish.Flag, wish.Gid) ?? "",
    };

    public FetchSeasonMemberResp OfMembers(FetchSeasonMemberReq wish) => new()
    {
        List =
        {
            town.Data.All($"SELECT uid, amount, player {OfOneTeam} ORDER BY amount DESC, uid LIMIT 200",
                row => new SeasonPlayerInfo { Uid = row.GetString(0), Contribute = (ulong)row.GetInt64(1), UserExtents = row.GetString(2) },
                wish.ActivityId, wish.Flag, wish.Gid),
        },
    };

    /// <summary>Marks rewards as claimed. Refuses if one of them already was.</summary>
    public void Claim(SeasonClaimReq wish)
    {
        town.People.Acting(wish.Uid);
        foreach (string reward in wish.RewardIdList.Append(wish.RewardId).Where(id => id != ""))
        {
            int added = town.Data.Run("INSERT INTO claims VALUES ($1, $2, $3, $4) ON CONFLICT DO NOTHING",
                Refusal.UnlessId(wish.ActivityId), wish.SeasonFlag, wish.Uid, Refusal.UnlessId(reward));
            if (added == 0) throw new Refusal(Refusal.Conflict);
        }
    }

    public SeasonClaimRecordResp Claimed(SeasonClaimRecordReq wish)
    {
        town.People.MakeSure(wish.Uid);
        return new()
        {
            RewardIdList =
            {
                town.Data.Texts("SELECT reward FROM claims WHERE activity = $1 AND flag = $2 AND uid = $3", wish.ActivityId, wish.SeasonFlag, wish.Uid),
            },
        };
    }
}
