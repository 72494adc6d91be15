/*
 * Tests how a RoomRace keeps the player's score, the rivals' rows and the pending callbacks
 * consistent when the service answers late, with old data or not at all. SlowRoom only queues the
 * callbacks it receives, and a test runs them later, so it decides when and in which order answers
 * arrive. Race supplies the state that RoomRace reads and writes as plain fields. A test first
 * makes the race send a request, then answers it through the room, because dequeuing from an empty
 * queue throws.
 */
namespace Tumbletray.Game.Tests;

public class RoomRaceTests
{
    /// <summary>A room that answers only when the test tells it to, like a slow service.</summary>
    sealed class SlowRoom : IRankRoom
    {
        /// <summary>
        /// Callbacks wait here in the order of the requests, so tests can hold one back, answer it
        /// with false or count the requests.
        /// </summary>
        public readonly Queue<Action<bool>> Joins = [];
        public readonly Queue<Action<RoomStatus, IReadOnlyList<RoomPlayer>>> Queries = [];
        public readonly List<int> SentScores = [];

        public string UserId => PlayerData.Id;

        public bool IsInRoom { get; set; }

        public void JoinActivity(long endTime, Action<bool> onAnswered, int stage, int score) => Joins.Enqueue(onAnswered);

        /// <summary>
        /// Records the score but never calls onSent, so a race in these tests gets no confirmation
        /// that a score has arrived.
        /// </summary>
        public void CommitActivity(int score, long endTime, int stage, Action? onSent) => SentScores.Add(score);

        public void FetchActivityRoom(Action<RoomStatus, IReadOnlyList<RoomPlayer>> onAnswered, int stage) => Queries.Enqueue(onAnswered);

        public void Leave() => IsInRoom = false;

        /// <summary>
        /// Answers the oldest join request. The flag is set first, so that code run by the callback
        /// already finds the player in the room.
        /// </summary>
        public void AcceptPlayer()
        {
            IsInRoom = true;
            Joins.Dequeue()(true);
        }

        public void AnswerWith(params (string Id, int Score, long Time)[] members) =>
            Queries.Dequeue()(RoomStatus.Success,
                [.. members.Select(static member => new RoomPlayer { UserId = member.Id, Score = member.Score, ScoreTime = member.Time })]);
    }

    sealed class Race(SlowRoom room) : RoomRace<RoomPlayer>(room)
    {
        /// <summary>
        /// OwnScore reads and writes Score, so a test can set it without counting a win and can see
        /// what an answer changed. The limit of 100 only matters where a test lowers it.
        /// </summary>
        public int Score, MaxMembers = 100, TimesEntered;
        public bool IsOver;
        readonly Dictionary<string, RoomPlayer> racers = [];

        protected override Dictionary<string, RoomPlayer> Racers => racers;
        protected override int OwnScore { get => Score; set => Score = value; }
        protected override long EndTime => 2_000_000_000;
        protected override bool IsCompeting => !IsOver;
        protected override int MaxRacers => MaxMembers;
        protected override void OnEntered() => TimesEntered++;
        protected override void Save() { }
    }

    /// <summary>
    /// The caller has to dispose the returned game, which each test does with a using variable.
    /// </summary>
    static (TestGame, SlowRoom, Race) Begin()
    {
        TestGame game = new();
        game.StartUp();
        SlowRoom room = new();
        return (game, room, new(room));
    }

    [Fact]
    public void OwnRowAndScoreSurviveOutdatedDataFromTheService()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        string ownId = room.UserId;
        race.MaxMembers = 3;
        race.CountWin(4);
        room.AcceptPlayer();
        // The service has no row for the player and returns more rivals than there are seats.
        room.AnswerWith(("ann", 9, 5), ("ben", 4, 5), ("cleo", 1, 5));
        // The player takes one of the three seats, so cleo with 1 drops out. Ben also has 4 and
        // ranks ahead, which leaves the player third.
        Assert.Equal(3, race.Standings.Count);
        Assert.Equal(3, race.Place);
        Assert.Equal(4, race.OwnRacer!.Score);

        // The service has missed a win, so the score is sent again. The scores of rivals never go down either.
        Refresh();
        // Each row keeps the higher score: the player stays at 4 instead of 2, ann at 9 instead of
        // 8, and ben rises from 4 to 5.
        room.AnswerWith((ownId, 2, 5), ("ann", 8, 6), ("ben", 5, 6));
        Assert.Equal(4, race.Score);
        Assert.Equal(9, race.Standings[0].Score);
        Assert.Equal(5, race.Standings[1].Score);
        Assert.Equal([4, 4], room.SentScores);

        // The service knows a higher score than the player's record, which was set back.
        Refresh();
        room.AnswerWith((ownId, 12, 7));
        Assert.Equal(12, race.Score);
        Assert.Equal(1, race.Place);

        // After the race, scores that the service has missed aren't sent again.
        race.IsOver = true;
        Refresh();
        room.AnswerWith((ownId, 1, 8));
        Assert.Equal(12, race.Score);
        Assert.Equal(2, room.SentScores.Count);
        Assert.Empty(game.LoggedProblems);

        // Has to put a query into the queue at once, because the AnswerWith after each call takes
        // it out.
        void Refresh() => race.Refresh(static _ => { }, isUrgent: true);
    }

    [Fact]
    public void LateAnswerDoesNotAffectTheNextRace()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        List<RoomStatus> statuses = [];
        race.Join(statuses.Add);
        race.Join(statuses.Add);    // the page asks again
        Assert.Single(room.Joins);
        var lateReply = room.Joins.Dequeue();
        race.Clear();
        // Clear answers both waiting callbacks, although they shared one request.
        Assert.Equal([RoomStatus.NoAnswer, RoomStatus.NoAnswer], statuses);
        race.Join(statuses.Add);
        // The old callback must not start a query for the new race, whose own join request is
        // still waiting.
        lateReply(true);
        Assert.Empty(room.Queries);
        room.AcceptPlayer();
        room.AnswerWith(("ann", 1, 5));
        Assert.Equal(RoomStatus.Success, statuses[^1]);
        Assert.Equal(2, race.Standings.Count);
        Assert.Equal(3, statuses.Count);
    }

    /// <summary>The service has let the player in, but its answer came after the request had timed out.</summary>
    [Fact]
    public void PlayerEntersTheRoomOnceEvenIfTheAnswerWasLate()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        List<RoomStatus> statuses = [];
        race.Join(statuses.Add);
        room.Joins.Dequeue()(false);
        Assert.Equal(0, race.TimesEntered);
        Assert.Equal(RoomStatus.NoAnswer, statuses.Single());
        room.IsInRoom = true;
        race.Join(statuses.Add);
        // Dequeues a query although no join was answered: since the room already counts the player
        // as inside, Join goes straight to fetching the rows.
        room.AnswerWith(("ann", 1, 5));
        race.Refresh(statuses.Add, isUrgent: true);
        room.AnswerWith(("ann", 1, 5));
        Assert.Equal(1, race.TimesEntered);
        Assert.Equal(2, race.Standings.Count);
        Assert.Empty(room.Joins);
    }

    [Fact]
    public void PlayerKeepsTheScoreWhenTheRoomIsReplaced()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        race.CountWin(3);
        room.AcceptPlayer();
        room.AnswerWith(("ann", 1, 5));
        race.Refresh(static _ => { }, isUrgent: true);
        room.Queries.Dequeue()(RoomStatus.RoomGone, []);
        Assert.False(race.IsInRoom);
        Assert.Single(race.Standings);
        Assert.Equal(3, race.Score);
        // The clock moves before Update, which then has to request a new room, or AcceptPlayer
        // would find no join to answer.
        GameTime.Move(TimeSpan.FromMinutes(1));
        race.Update();
        room.AcceptPlayer();
        room.AnswerWith(("ben", 5, 5));
        Assert.Equal(2, race.Standings.Count);
        Assert.Equal(2, race.Place);
        Assert.Equal(3, race.Score);
    }

    /// <summary>The game was closed before another room was found. The rows of the old one aren't saved.</summary>
    [Fact]
    public void PlayerWithPointsButWithoutARoomJoinsOneAgain()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        // Sets the score directly instead of through CountWin, so the join request can only come
        // from Update.
        race.Score = 7;
        race.Update();
        room.AcceptPlayer();
        room.AnswerWith(("ben", 5, 5));
        Assert.Equal(2, race.Standings.Count);
        Assert.Equal(1, race.Place);
        Assert.Equal(7, race.OwnRacer!.Score);
    }
}
