using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// The leagues of the teams, from 1 to 5. Each week, the number of game levels that the members have won decides whether their team moves
/// up, stays or moves down. Testers' weeks last ten minutes.
/// </summary>
sealed class TeamLevels(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS team_levels (
            team TEXT, activity TEXT, level INTEGER NOT NULL, settled INTEGER NOT NULL, PRIMARY KEY (team, activity)) WITHOUT ROWID;
        """;

    const string Weekly = "guild.team.tevel", Test = "guild.team.level.test";
    const int Week = 7 * 86400, TestWeek = 600;

    /// <summary>The first Monday in Unix time, which began on a Thursday. Weeks begin on Monday.</summary>
    const int FirstMonday = 4 * 86400;

    /// <summary>Games ask for the new level up to this many seconds before the week is over.</summary>
    const int Early = 12;

    const int MostWeeks = 8;

    /// <summary>The wins per week that keep the level, and those that raise it, for levels 1 to 5.</summary>
    static readonly (int Middle, int Top)[] rules = [(20, 100), (80, 200), (150, 350), (280, 550), (420, 800)];

    public static bool IsLevel(string activity) => activity is Weekly or Test;

    static int LengthOf(string activity) => activity == Test ? TestWeek : Week;

    public static long StartOf(string activity, long ends) => LastEnd(activity, ends + LengthOf(activity) / 2) - LengthOf(activity);

    static long LastEnd(string activity, long time) => activity == Test ? time - time % TestWeek : time - (time - FirstMonday) % Week;

    public GetTreasureRuleResp Rules(GetTreasureRuleReq wish) => new()
    {
        List = { rules.Select(rule => new TreasureRule { MiddleScore = rule.Middle, TopScore = rule.Top }) },
    };

    public GetCurrentTreasureResp Treasure(GetCurrentTreasureReq wish)
    {
        var team = town.Teams.Get(wish.Gid);
        if (wish.ActivityId.StartsWith(TeamEvents.Treasure, StringComparison.Ordinal))
            return new() { Treasure = town.TeamEvents.TreasureOf(team.Id, wish.ActivityId, wish.EndTime) };
        // The game sends its own time as the end time. It may be some seconds ahead.
        long now = town.Clock.Seconds;
        if (wish.EndTime > now && wish.EndTime < now + 30) now = wish.EndTime;
        return new() { Treasure = Of(team, wish.ActivityId == Test ? Test : Weekly, now) };
    }

    /// <summary>Returns the team's level after the last complete week.</summary>
    public int Of(GuildInfo team, string activity, long now)
    {
        int length = LengthOf(activity);
        long last = LastEnd(activity, now + Early);
        var (level, settled) = town.Data.First("SELECT level, settled FROM team_levels WHERE team = $1 AND activity = $2",
            row => (row.GetInt32(0), row.GetInt64(1)), team.Id, activity);
        if (settled >= last) return level;
        // A team's first week begins on the first Monday after it was founded. After a long break only the last weeks are computed.
        if (settled == 0) (level, settled) = (1, LastEnd(activity, (long)team.Ctime / 1000 + length - 1));
        settled = Math.Max(settled, last - MostWeeks * length);
        var members = town.People.In(team.Id).Where(member => town.BotOf(member.UserId) is not null)
            .Select(member => (Bot: town.BotOf(member.UserId)!, Joined: (long)member.GuildTime / 1000)).ToList();
        for (; settled < last; settled += length)
        {
            long end = settled + length;
            long score = members.Sum(member => town.TeamEvents.Points(activity, member.Bot, Math.Max(settled, member.Joined), end))
                + town.TeamEvents.Told(team.Id, activity, end);
            var (middle, top) = rules[level - 1];
            level = Math.Clamp(level + (score >= top ? 1 : score < middle ? -1 : 0), 1, rules.Length);
        }
        town.Data.Run("INSERT OR REPLACE INTO team_levels VALUES ($1, $2, $3, $4)", team.Id, activity, level, Math.Max(settled, last));
        return level;
    }

    /// <summary>Updates the level and activity that teams without real players show. For other teams, a member's game sends them.</summary>
    public void Publish()
    {
        long now = town.Clock.Seconds;
        foreach (string id in town.Data.Texts(Teams.Simulated))
        {
            long activity = town.People.In(id).Sum(member => member.ActiveIndex);
            string level = Json.Object(("TeamLvkey", Of(town.Teams.Get(id), Weekly, now)));
            town.Data.Run("UPDATE teams SET extension = $2, recommend = $3 WHERE id = $1", id, level, activity);
        }
    }
}
