using Com.Calvaro.Rankinglist.R;
using Google.Protobuf.Collections;

namespace Tumbletray.Services;

/// <summary>
/// The rooms in which players race each other. A room is opened for the first real player and filled with simulated ones, who start at the
/// same time. Some seats stay free for other real players. Nobody in a room is ever replaced, because games keep the rows that they have
/// received.
/// </summary>
sealed class Rooms(Backend backend)
{
    /// <summary>
    /// "guests" has the real players in the rooms. The columns "made" and "ends" are when a room was opened and when its race ends, in Unix seconds.
    /// "pace" is described at <see cref="Race.PaceOf"/>, and "card" is a text about the player that the game defines.
    /// </summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS rooms (
            activity TEXT, id TEXT, ends INTEGER NOT NULL, made INTEGER NOT NULL, pace REAL NOT NULL DEFAULT 10,
            PRIMARY KEY (activity, id)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS rooms_ends ON rooms (activity, ends);
        CREATE TABLE IF NOT EXISTS guests (
            activity TEXT, room TEXT, uid TEXT, card TEXT NOT NULL, joined INTEGER NOT NULL, progress INTEGER NOT NULL,
            PRIMARY KEY (activity, room, uid)) WITHOUT ROWID;
        """;

    /// <summary>The seconds by which the end of the same run can differ, because each game computes it itself.</summary>
    public const int EndTimeTolerance = 300;

    const int MaxGuests = 200;

    /// <summary>Finds a seat if the request has no room id. Otherwise updates the player's card and progress.</summary>
    public JoinActivityResp Join(JoinActivityReqV2 request)
    {
        backend.Players.CheckSender(request.UserId);
        string activity = Refusal.CheckId(request.ActivityId), room = Refusal.LimitLength(request.RoomId, 64);
        long now = backend.Clock.Seconds, endTime = (long)Math.Min(request.EndTime, ServiceClock.MaxSeconds);
        if (room == "") room = FindFreeRoom(activity, request.UserId, endTime, now) ?? backend.NextId("room");
        bool isNew = backend.Database.QueryNumber("SELECT count(*) FROM rooms WHERE activity = $1 AND id = $2", activity, room) == 0;
        if (isNew)
            backend.Database.Execute("INSERT INTO rooms VALUES ($1, $2, $3, $4, $5)", activity, room, endTime, now, PaceOf(request.UserId, activity, now));
        backend.Database.Execute("""
            INSERT INTO guests VALUES ($1, $2, $3, $4, $5, $6) ON CONFLICT DO UPDATE SET card = $4, progress = $6
            """, activity, room, request.UserId, Refusal.LimitLength(request.ExtendsInfo, 4000), now, request.Progress);
        if (CountGuests(activity, room) > MaxGuests) throw new RefusalException(Refusal.FullOrClosed);
        return new() { RoomId = room };
    }

    /// <summary>Estimates the player's pace, with at least a few levels per day. The guild service may not know the player yet.</summary>
    double PaceOf(string uid, string activity, long now)
    {
        const double minLevels = 4;
        // The index is the number of levels won in a week.
        double levelsPerDay = (backend.Players.Find(uid)?.ActiveIndex ?? 0) / 7.0;
        string activityPattern = activity.StartsWith(PointsRace.WeeklyCup, StringComparison.Ordinal) ? PointsRace.WeeklyCup + "*" : activity;
        double lastScorePerDay = backend.Database.QueryFirst("""
            SELECT g.progress * 86400.0 / max(r.ends - r.made, 86400) FROM guests g JOIN rooms r ON r.activity = g.activity AND r.id = g.room
            WHERE g.uid = $1 AND g.activity GLOB $2 AND r.ends <= $3 ORDER BY r.ends DESC
            """, row => row.GetDouble(0), uid, activityPattern, now);
        return Race.ForActivity(activity).PaceOf(Math.Max(levelsPerDay, minLevels), lastScorePerDay);
    }

    long CountGuests(string activity, string room) =>
        backend.Database.QueryNumber("SELECT count(*) FROM guests WHERE activity = $1 AND room = $2", activity, room);

    /// <summary>
    /// Finds a room that was opened recently, has a free seat and doesn't contain this player yet. So a second race gets another room.
    /// </summary>
    string? FindFreeRoom(string activity, string uid, long endTime, long now)
    {
        var race = Race.ForActivity(activity);
        var rooms = backend.Database.Query("""
            SELECT id, made FROM rooms WHERE activity = $1 AND ends BETWEEN $2 - $3 AND $2 + $3 AND made > $4
                AND NOT EXISTS (SELECT 1 FROM guests WHERE activity = $1 AND room = rooms.id AND uid = $5) ORDER BY made LIMIT 20
            """, row => (Id: row.GetString(0), OpenedAt: row.GetInt64(1)), activity, endTime, EndTimeTolerance, now - race.OpenSeconds, uid);
        foreach (var (id, openedAt) in rooms)
        {
            long guests = CountGuests(activity, id);
            if (guests + CountRivals(race, guests, openedAt, now) < race.Seats) return id;
        }
        return null;
    }

    /// <summary>Returns the number of simulated players in a room. It grows with time, but never takes the seats of real players.</summary>
    static long CountRivals(Race race, long guests, long openedAt, long now)
    {
        long joined = race.JoinInterval > 0 ? Math.Max(0, now - openedAt) / race.JoinInterval : 0;
        return Math.Clamp(race.InitialRivals + joined, 0, Math.Max(race.InitialRivals, race.Seats - guests));
    }

    /// <summary>Returns everybody in the room, real players first.</summary>
    public FetchActivityRoomResp Fetch(FetchActivityRoomReq request)
    {
        var room = backend.Database.QueryFirst("""
            SELECT made, ends, pace, (SELECT progress FROM guests WHERE activity = $1 AND room = $2 ORDER BY joined, uid LIMIT 1)
            FROM rooms WHERE activity = $1 AND id = $2
            """, row => new RaceRoom(row.GetInt64(0), row.GetInt64(1), row.GetDouble(2), row.GetInt64(3)), request.ActivityId, request.RoomId)
            ?? throw new RefusalException(Refusal.NotFound);
        var response = new FetchActivityRoomResp
        {
            ActivityRoomInfo =
            {
                backend.Database.Query("SELECT uid, card FROM guests WHERE activity = $1 AND room = $2 ORDER BY joined, uid",
                    row => new ActivityRoomInfo { UserId = row.GetString(0), ExtendsInfo = row.GetString(1) }, request.ActivityId, request.RoomId),
            },
        };
        AddRivals(response.ActivityRoomInfo, room, Race.ForActivity(request.ActivityId));
        return response;
    }

    void AddRivals(RepeatedField<ActivityRoomInfo> players, RaceRoom room, Race race)
    {
        var teams = backend.Database.Query("SELECT p.bot, t.id, t.name FROM players p JOIN teams t ON t.id = p.team WHERE p.bot IS NOT NULL",
            row => (Bot: row.GetInt32(0), Team: (row.GetString(1), row.GetString(2)))).ToDictionary(row => row.Bot, row => row.Team);
        long now = Math.Clamp(backend.Clock.Seconds, room.OpenedAt, Math.Max(room.OpenedAt, room.EndTime));
        int count = (int)CountRivals(race, players.Count, room.OpenedAt, now);
        foreach (var (seat, bot) in SelectRivals(backend.Bots, room.OpenedAt).Take(count).Index())
        {
            var (score, since) = race.ScoreOf(backend.Bots, bot, seat, room, now);
            string card = backend.BotJson.ForRoom(bot, teams.GetValueOrDefault(bot.Number), score, since, room.OpenedAt);
            players.Add(new ActivityRoomInfo { UserId = bot.Uid, ExtendsInfo = card });
        }
    }

    /// <summary>Returns the simulated players of a room, all of whom win levels every day. A room always gets the same ones.</summary>
    internal static IEnumerable<Bot> SelectRivals(Bots bots, long openedAt)
    {
        const int minRate = 2;
        // Steps of 7 reach each player only once.
        return Enumerable.Range(0, Bots.TeamPlayerCount)
            .Select(i => bots[(int)((openedAt * 31 + i * 7) % Bots.TeamPlayerCount)]).Where(static bot => bot.Rate >= minRate);
    }

    // The game doesn't use the weight.
    public FetchActivityResp GetRoomCount(FetchActivityReq request) =>
        new() { RoomNums = (uint)backend.Database.QueryNumber("SELECT count(*) FROM rooms WHERE activity = $1", request.ActivityId), RoomWeight = 1 };

    /// <summary>Returns the three best real players of each finished run.</summary>
    public ActivityHistoryTopResp FetchHistory(ActivityHistoryTopReq request)
    {
        var response = new ActivityHistoryTopResp();
        var runs = backend.Database.Query("""
            SELECT r.ends, g.uid FROM rooms r JOIN guests g ON g.activity = r.activity AND g.room = r.id
            WHERE r.activity = $1 AND r.ends <= $2 ORDER BY r.ends DESC, g.progress DESC, g.uid LIMIT 300
            """, row => (EndTime: row.GetInt64(0), Uid: row.GetString(1)), request.ActivityId, backend.Clock.Seconds).GroupBy(row => row.EndTime);
        foreach (var run in runs)
            response.List.Add(new HistoryRankingInfo { EndTime = (ulong)run.Key, PlayerList = { run.Take(3).Select(row => row.Uid) } });
        return response;
    }

    /// <summary>Deletes rooms that ended more than 30 days ago.</summary>
    public void DeleteOld()
    {
        long limit = backend.Clock.Seconds - 30 * ServiceClock.Day;
        backend.Database.Execute("DELETE FROM guests WHERE (activity, room) IN (SELECT activity, id FROM rooms WHERE ends < $1)", limit);
        backend.Database.Execute("DELETE FROM rooms WHERE ends < $1", limit);
    }
}
