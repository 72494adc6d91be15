using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// The leagues of the teams, from 1 to 5. Each week, the number of game levels that the members have won decides whether their team moves
/// up, stays or moves down. Testers' weeks last ten minutes.
/// </summary>
sealed class TeamLeagues(Backend backend)
{
    /// <summary>The column "level" has the league, and "settled" the end of the last week that counts in it, in Unix seconds.</summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS team_levels (
            team TEXT, activity TEXT, level INTEGER NOT NULL, settled INTEGER NOT NULL, PRIMARY KEY (team, activity)) WITHOUT ROWID;
        """;

    /// <summary>The activity ids of the league. The games send the first one misspelt.</summary>
    const string Weekly = "guild.team.tevel", Test = "guild.team.level.test";
    const int Week = 7 * ServiceClock.Day, TestWeek = SharedRules.TestLeagueWeek;

    /// <summary>The first Monday in Unix time, which began on a Thursday. Weeks begin on Monday.</summary>
    const int FirstMonday = 4 * ServiceClock.Day;

    /// <summary>The number of past weeks that are computed at most.</summary>
    const int MaxWeeks = 8;

    /// <summary>The wins per week that a team needs to stay in its league, and to rise to the next one, for leagues 1 to 5.</summary>
    static readonly (int ToStay, int ToRise)[] rules = [(20, 100), (80, 200), (150, 350), (280, 550), (420, 800)];

    public static bool IsLeague(string activity) => activity is Weekly or Test;

    static int WeekLengthOf(string activity) => activity == Test ? TestWeek : Week;

    /// <summary>Returns when the week began that ends at about this time. The end can differ a little, because each game computes it itself.</summary>
    public static long StartOf(string activity, long endTime) => LastEnd(activity, endTime + WeekLengthOf(activity) / 2) - WeekLengthOf(activity);

    /// <summary>Returns the last end of a week that isn't after this time.</summary>
    static long LastEnd(string activity, long time) => activity == Test ? time - time % TestWeek : time - (time - FirstMonday) % Week;

    /// <summary>Returns the wins that each league needs. The protocol calls a team's league a treasure.</summary>
    public GetTreasureRuleResp GetRules(GetTreasureRuleReq request) => new()
    {
        List = { rules.Select(rule => new TreasureRule { MiddleScore = rule.ToStay, TopScore = rule.ToRise }) },
    };

    /// <summary>Returns the team's league, or the level of its treasure in a treasure hunt.</summary>
    public GetCurrentTreasureResp GetLeagueOrTreasure(GetCurrentTreasureReq request)
    {
        var team = backend.Teams.Get(request.Gid);
        if (request.ActivityId.StartsWith(TeamEvents.Treasure, StringComparison.Ordinal))
            return new() { Treasure = backend.TeamEvents.TreasureOf(team.Id, request.ActivityId, request.EndTime) };
        // The game sends its own time as the end time. It may be some seconds ahead.
        long now = backend.Clock.Seconds;
        if (request.EndTime > now && request.EndTime < now + 30) now = request.EndTime;
        // Any other id counts as the weekly league, so that no rows are stored for ids that don't exist.
        return new() { Treasure = LeagueOf(team, request.ActivityId == Test ? Test : Weekly, now) };
    }

    /// <summary>Returns the team's league after the last complete week.</summary>
    public int LeagueOf(GuildInfo team, string activity, long now)
    {
        int length = WeekLengthOf(activity);
        long lastEnd = LastEnd(activity, now + SharedRules.LeagueResultLeadSeconds);
        var (league, settledUntil) = backend.Database.QueryFirst("SELECT level, settled FROM team_levels WHERE team = $1 AND activity = $2",
            row => (row.GetInt32(0), row.GetInt64(1)), team.Id, activity);
        if (settledUntil >= lastEnd) return league;
        // A team's first week begins on the first Monday after it was created.
        if (settledUntil == 0)
        {
            league = 1;
            settledUntil = LastEnd(activity, (long)team.Ctime / 1000 + length - 1);
        }
        // After a long break only the last weeks are computed.
        settledUntil = Math.Max(settledUntil, lastEnd - MaxWeeks * length);
        var members = backend.Players.MembersOf(team.Id);
        for (; settledUntil < lastEnd; settledUntil += length)
        {
            long end = settledUntil + length;
            // In the league, a point is a won level.
            long wins = SimulatedWins(members, activity, settledUntil, end) + backend.TeamEvents.ReportedPoints(team.Id, activity, end);
            league = NextLeague(league, wins);
        }
        backend.Database.Execute("INSERT OR REPLACE INTO team_levels VALUES ($1, $2, $3, $4)",
            team.Id, activity, league, settledUntil);
        return league;
    }

    /// <summary>Returns the number of levels that simulated members have won in a week. Levels won before joining the team don't count.</summary>
    long SimulatedWins(List<Player> members, string activity, long start, long end)
    {
        long wins = 0;
        foreach (var member in members)
        {
            if (backend.BotOf(member.UserId) is not { } bot) continue;
            long joined = (long)member.GuildTime / 1000;
            wins += backend.TeamEvents.PointsBetween(activity, bot, Math.Max(start, joined), end);
        }
        return wins;
    }

    static int NextLeague(int league, long wins)
    {
        var (toStay, toRise) = rules[league - 1];
        if (wins >= toRise) league++;
        else if (wins < toStay) league--;
        return Math.Clamp(league, 1, rules.Length);
    }

    /// <summary>
    /// Updates the league that teams without real players show, and how active they are. For other teams, a member's game sends both.
    /// </summary>
    public void Publish()
    {
        long now = backend.Clock.Seconds;
        foreach (string id in backend.Database.QueryTexts(Teams.SimulatedTeamsQuery))
        {
            long activeIndex = backend.Players.MembersOf(id).Sum(member => member.ActiveIndex);
            string league = Json.Object(("TeamLvkey", LeagueOf(backend.Teams.Get(id), Weekly, now)));
            backend.Database.Execute("UPDATE teams SET extension = $2, recommend = $3 WHERE id = $1", id, league, activeIndex);
        }
    }
}
