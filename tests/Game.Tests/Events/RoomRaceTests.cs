namespace Tumbletray.Game.Tests;

public class RoomRaceTests
{
    /// <summary>A room that answers only when the test tells it to, like a slow service.</summary>
    sealed class SlowRoom : IRankRoom
    {
        public readonly Queue<Action<bool>> Joins = [];
        public readonly Queue<Action<RoomStatus, IReadOnlyList<AcictyInfo>>> Questions = [];
        public readonly List<int> Sent = [];

        public string UserId => QZRankManager.Instance.AdJustId;

        public bool IsInRoom { get; set; }

        public void JoinActivity(long end_time, Action<bool> listCall, int stage, int sorce) => Joins.Enqueue(listCall);

        public void CommitActivity(int process, long end_time, int stage, Action? onSent) => Sent.Add(process);

        public void FetchActivityRoom(Action<RoomStatus, IReadOnlyList<AcictyInfo>> listCall, int stage) => Questions.Enqueue(listCall);

        public void Leave() => IsInRoom = false;

        public void LetIn()
        {
            IsInRoom = true;
            Joins.Dequeue()(true);
        }

        public void Tell(params (string Id, int Score, long Since)[] rows) =>
            Questions.Dequeue()(RoomStatus.Success,
                [.. rows.Select(static row => new AcictyInfo { UserId = row.Id, AcititySorce = row.Score, SendTime = row.Since })]);
    }

    sealed class Race(SlowRoom room) : RoomRace<AcictyInfo>(room)
    {
        public int Total, Seated = 100, Entries;
        public bool IsOver;
        readonly Dictionary<string, AcictyInfo> racers = [];

        protected override Dictionary<string, AcictyInfo> Racers => racers;
        protected override int OwnScore { get => Total; set => Total = value; }
        protected override long EndTime => 2_000_000_000;
        protected override bool IsCompeting => !IsOver;
        protected override int MaxRacers => Seated;
        protected override void OnEntered() => Entries++;
        protected override void Save() { }
    }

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
        string own = room.UserId;
        race.Seated = 3;
        race.CountWin(4);
        room.LetIn();
        // The service has no row for the player and returns more rivals than there are seats.
        room.Tell(("ann", 9, 5), ("ben", 4, 5), ("cleo", 1, 5));
        Assert.Equal((3, 3, 4), (race.Standing.Count, race.Place, race.Own!.AcititySorce));
        // The service has missed a win, so the score is sent again. The scores of rivals never go down either.
        Ask();
        room.Tell((own, 2, 5), ("ann", 8, 6), ("ben", 5, 6));
        Assert.Equal((4, 9, 5), (race.Total, race.Standing[0].AcititySorce, race.Standing[1].AcititySorce));
        Assert.Equal([4, 4], room.Sent);
        // The service knows a higher score than the player's record, which was set back.
        Ask();
        room.Tell((own, 12, 7));
        Assert.Equal((12, 1), (race.Total, race.Place));
        // After the race, scores that the service has missed aren't sent again.
        race.IsOver = true;
        Ask();
        room.Tell((own, 1, 8));
        Assert.Equal((12, 2), (race.Total, room.Sent.Count));
        Assert.Empty(game.Faults);

        void Ask() => race.Refresh(static _ => { }, isUrgent: true);
    }

    [Fact]
    public void LateAnswerDoesNotAffectTheNextRace()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        List<RoomStatus> told = [];
        race.Join(told.Add);
        race.Join(told.Add);    // the page asks again
        Assert.Single(room.Joins);
        var late = room.Joins.Dequeue();
        race.Clear();
        Assert.Equal([RoomStatus.NoAnswer, RoomStatus.NoAnswer], told);
        race.Join(told.Add);
        late(true);
        Assert.Empty(room.Questions);
        room.LetIn();
        room.Tell(("ann", 1, 5));
        Assert.Equal((RoomStatus.Success, 2, 3), (told[^1], race.Standing.Count, told.Count));
    }

    /// <summary>The service has let the player in, but its answer came after the request had timed out.</summary>
    [Fact]
    public void PlayerEntersTheRoomOnceEvenIfTheAnswerWasLate()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        List<RoomStatus> told = [];
        race.Join(told.Add);
        room.Joins.Dequeue()(false);
        Assert.Equal((0, RoomStatus.NoAnswer), (race.Entries, told.Single()));
        room.IsInRoom = true;
        race.Join(told.Add);
        room.Tell(("ann", 1, 5));
        race.Refresh(told.Add, isUrgent: true);
        room.Tell(("ann", 1, 5));
        Assert.Equal((1, 2, 0), (race.Entries, race.Standing.Count, room.Joins.Count));
    }

    [Fact]
    public void PlayerKeepsTheScoreWhenTheRoomIsReplaced()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        race.CountWin(3);
        room.LetIn();
        room.Tell(("ann", 1, 5));
        race.Refresh(static _ => { }, isUrgent: true);
        room.Questions.Dequeue()(RoomStatus.RoomGone, []);
        Assert.Equal((false, 1, 3), (race.IsInRoom, race.Standing.Count, race.Total));
        GameTime.Move(TimeSpan.FromMinutes(1));
        race.Update();
        room.LetIn();
        room.Tell(("ben", 5, 5));
        Assert.Equal((2, 2, 3), (race.Standing.Count, race.Place, race.Total));
    }

    /// <summary>The game was closed before another room was found. The rows of the old one aren't saved.</summary>
    [Fact]
    public void PlayerWithPointsButWithoutARoomJoinsOneAgain()
    {
        var (game, room, race) = Begin();
        using var _ = game;
        race.Total = 7;
        race.Update();
        room.LetIn();
        room.Tell(("ben", 5, 5));
        Assert.Equal((2, 1, 7), (race.Standing.Count, race.Place, race.Own!.AcititySorce));
    }
}
