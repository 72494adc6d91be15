using Com.Calvaro.Rankinglist.R;

namespace Tumbletray.Services;

/// <summary>
/// The rooms in which players race each other. A room is opened for the first real player and filled with simulated ones,
/// who begin together with him; some seats stay free for other real players. Nobody in a room is ever replaced, since games
/// keep the rows they have seen.
/// </summary>
sealed class Rooms(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS rooms (activity TEXT, id TEXT, ends INTEGER NOT NULL, made INTEGER NOT NULL, PRIMARY KEY (activity, id)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS rooms_ends ON rooms (activity, ends);
        CREATE TABLE IF NOT EXISTS guests (
            activity TEXT, room TEXT, uid TEXT, card TEXT NOT NULL, joined INTEGER NOT NULL, progress INTEGER NOT NULL,
            PRIMARY KEY (activity, room, uid)) WITHOUT ROWID;
        """;

    /// <summary>Each game computes an event's end anew, so the same one differs a little.</summary>
    public const int SameEnd = 300;

    const int MostGuests = 200;

    /// <param name="Bots">Simulated players from the start.</param>
    /// <param name="Later">After so many seconds one more takes a seat that is still free; 0 for never.</param>
    /// <param name="Score">What a simulated player has after so many seconds in the room, and after how many he had it.</param>
    sealed record Kind(string Name, int Seats, int Bots, int Later, Func<Town, Bot, long, long, (long Score, long Since)> Score);

    static readonly Kind[] kinds =
    [
        new("all_weeklyRanking", 100, 92, 36000, Streaks),
        new("all_treasure_hunt", 50, 45, 7200, Streaks),
        new("all_skyRace", 5, 3, 90, (town, bot, start, now) => Race(town, bot, start, now, goal: 10, quickest: 400)),
        new("all_balloon1", 7, 4, 0, (town, bot, start, now) => Race(town, bot, start, now, goal: 3, quickest: 500)),
        new("all_balloon2", 7, 4, 0, (town, bot, start, now) => Race(town, bot, start, now, goal: 5, quickest: 500)),
        new("all_balloon3", 7, 4, 0, (town, bot, start, now) => Race(town, bot, start, now, goal: 7, quickest: 500)),
        new("all_frog", 8, 5, 0, (town, bot, start, now) => Race(town, bot, start, now, goal: 1000, quickest: 400)),
    ];

    static readonly Kind plain = new("", 50, 0, 0, (_, _, start, _) => (0, start));

    static Kind KindOf(string activity) => Array.Find(kinds, kind => activity.StartsWith(kind.Name, StringComparison.Ordinal)) ?? plain;

    /// <summary>Points for streaks, from the levels won since.</summary>
    static (long, long) Streaks(Town town, Bot bot, long start, long now)
    {
        long before = town.Bots.Wins(bot, start), wins = town.Bots.Wins(bot, now);
        return (Bots.StreakPoints(bot, wins) - Bots.StreakPoints(bot, before), wins > before ? town.Bots.WonAt(bot, wins) : start);
    }

    /// <summary>Levels won one after another; who plays without a pause is quicker than any of them.</summary>
    static (long, long) Race(Town town, Bot bot, long start, long now, int goal, int quickest)
    {
        long pace = quickest + (long)(1400 * town.Bots.Chance(bot.Number, 40, start));
        long won = Math.Clamp((now - start) / pace, 0, goal);
        return (won, start + won * pace);
    }

    /// <summary>Without a room id it finds a seat; with one it brings the player's news.</summary>
    public JoinActivityResp Join(JoinActivityReqV2 wish)
    {
        if (town.BotOf(Refusal.UnlessId(wish.UserId)) is not null) throw new Refusal(Refusal.NotAllowed);
        string activity = Refusal.UnlessId(wish.ActivityId), room = Refusal.IfLonger(wish.RoomId, 64);
        long now = town.Clock.Seconds, ends = (long)Math.Min(wish.EndTime, int.MaxValue);
        if (room == "") room = FreeRoom(activity, wish.UserId, ends, now) ?? $"{town.Next("room")}";
        town.Data.Run("INSERT INTO rooms VALUES ($1, $2, $3, $4) ON CONFLICT DO NOTHING", activity, room, ends, now);
        town.Data.Run("""
            INSERT INTO guests VALUES ($1, $2, $3, $4, $5, $6) ON CONFLICT DO UPDATE SET card = $4, progress = $6
            """, activity, room, wish.UserId, Refusal.IfLonger(wish.ExtendsInfo, 4000), now, wish.Progress);
        if (Guests(activity, room) > MostGuests) throw new Refusal(Refusal.FullOrClosed);
        return new() { RoomId = room };
    }

    long Guests(string activity, string room) => town.Data.Number("SELECT count(*) FROM guests WHERE activity = $1 AND room = $2", activity, room);

    /// <summary>A room that began a moment ago, with a seat, in which this player isn't yet: a second race is another one.</summary>
    string? FreeRoom(string activity, string uid, long ends, long now)
    {
        var kind = KindOf(activity);
        return town.Data.All("""
            SELECT id, made FROM rooms WHERE activity = $1 AND ends BETWEEN $2 - $3 AND $2 + $3 AND made > $4
                AND NOT EXISTS (SELECT 1 FROM guests WHERE activity = $1 AND room = rooms.id AND uid = $5) ORDER BY made LIMIT 20
            """, row => (Id: row.GetString(0), Made: row.GetInt64(1)), activity, ends, SameEnd, now - (kind.Seats >= 50 ? 86400 : 120), uid)
            .Find(room => Guests(activity, room.Id) is var guests && guests + BotsIn(kind, guests, room.Made, now) < kind.Seats).Id;
    }

    static long BotsIn(Kind kind, long guests, long made, long now) =>
        Math.Clamp(kind.Bots + (kind.Later > 0 ? Math.Max(0, now - made) / kind.Later : 0), 0, Math.Max(kind.Bots, kind.Seats - guests));

    /// <summary>Everybody in the room, the real players first.</summary>
    public FetchActivityRoomResp Fetch(FetchActivityRoomReq wish)
    {
        var (ends, made) = town.Data.First("SELECT ends, made FROM rooms WHERE activity = $1 AND id = $2", row => (row.GetInt64(0), row.GetInt64(1)), wish.ActivityId, wish.RoomId);
        if (made == 0) throw new Refusal(Refusal.Unknown);
        var answer = new FetchActivityRoomResp
        {
            ActivityRoomInfo =
            {
                town.Data.All("SELECT uid, card FROM guests WHERE activity = $1 AND room = $2 ORDER BY joined, uid",
                    row => new ActivityRoomInfo { UserId = row.GetString(0), ExtendsInfo = row.GetString(1) }, wish.ActivityId, wish.RoomId),
            },
        };
        var kind = KindOf(wish.ActivityId);
        var teams = town.Data.All("SELECT p.bot, t.id, t.name FROM players p JOIN teams t ON t.id = p.team WHERE p.bot IS NOT NULL",
            row => (Bot: row.GetInt32(0), Team: (row.GetString(1), row.GetString(2)))).ToDictionary(row => row.Bot, row => row.Team);
        long now = Math.Clamp(town.Clock.Seconds, made, Math.Max(made, ends));
        int bots = (int)BotsIn(kind, answer.ActivityRoomInfo.Count, made, now), first = (int)(made * 31 % Bots.TeamPlayers);
        for (int i = 0; i < bots; i++)
        {
            // Steps of 7 through 300 meet nobody twice.
            var bot = town.Bots[(first + i * 7) % Bots.TeamPlayers];
            var (score, since) = kind.Score(town, bot, made, now);
            answer.ActivityRoomInfo.Add(new ActivityRoomInfo { UserId = bot.Uid, ExtendsInfo = town.Cards.InRoom(bot, teams.GetValueOrDefault(bot.Number), score, since, made) });
        }
        return answer;
    }

    public FetchActivityResp About(FetchActivityReq wish) =>
        new() { RoomNums = (uint)town.Data.Number("SELECT count(*) FROM rooms WHERE activity = $1", wish.ActivityId), RoomWeight = 1 };

    /// <summary>The best of the real players of each run that is over.</summary>
    public ActivityHistoryTopResp History(ActivityHistoryTopReq wish)
    {
        var answer = new ActivityHistoryTopResp();
        foreach (var run in town.Data.All("""
            SELECT r.ends, g.uid FROM rooms r JOIN guests g ON g.activity = r.activity AND g.room = r.id
            WHERE r.activity = $1 AND r.ends <= $2 ORDER BY r.ends DESC, g.progress DESC, g.uid LIMIT 300
            """, row => (Ends: row.GetInt64(0), Uid: row.GetString(1)), wish.ActivityId, town.Clock.Seconds).GroupBy(row => row.Ends))
            answer.List.Add(new HistoryRankingInfo { EndTime = (ulong)run.Key, PlayerList = { run.Take(3).Select(row => row.Uid) } });
        return answer;
    }

    /// <summary>Nobody asks for a room weeks after its end.</summary>
    public void Tidy()
    {
        long old = town.Clock.Seconds - 30 * 86400;
        town.Data.Run("DELETE FROM guests WHERE (activity, room) IN (SELECT activity, id FROM rooms WHERE ends < $1)", old);
        town.Data.Run("DELETE FROM rooms WHERE ends < $1", old);
    }
}
