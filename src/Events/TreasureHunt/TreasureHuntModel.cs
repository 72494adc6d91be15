using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The saved state of the treasure hunt, in which a room of players collects points.</summary>
public class TreasureHuntData : IRoomRecord
{
    public string? RoomId { get; set; }
    /// <summary>Not used, but part of the saved format, like <see cref="BeforeRank"/> and <see cref="IsShowRank"/>.</summary>
    public long EndTime { get; set; }
    public int ScoreNum { get; set; }
    /// <summary>The player's shells; 0 before joining.</summary>
    [JsonIgnore] public int Shells { get => ScoreNum; set => ScoreNum = value; }
    public int BeforeRank { get; set; }
    /// <summary>Whether the player takes part in a hunt that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>The ID of the rival whose score is simulated. Null or empty if there is none.</summary>
    public string? AiUserid { get; set; }
    /// <summary>Six times the score that the simulated rival reaches at the end.</summary>
    public int AiTota { get; set; }
    /// <summary>The simulated rival's score.</summary>
    public int AiLastScore { get; set; }
    public bool IsShowRank { get; set; }
    /// <summary>The number of levels won in a row, up to 4. It decides how many shells the next win brings.</summary>
    public int AddSolt { get; set; }
    public long startTime { get; set; }
    /// <summary>When the hunt ends. The first attempt to join sets it.</summary>
    [JsonIgnore] public long HuntEnd { get => startTime; set => startTime = value; }
    /// <summary>The player's last known place.</summary>
    public int rankNum { get; set; }
    /// <summary>Whether the player has opened the help.</summary>
    public bool isShowGuide { get; set; }
}

/// <summary>The player's result in a hunt.</summary>
public sealed record HuntResult(int Place, IReadOnlyList<ItemAmount> Prizes);

/// <summary>
/// An event in which fifty players dig for shells on an island. The player joins after a won level. From then on, wins bring 1, 2, 4, 6 or
/// 10 shells, more with a longer streak, and the best ten players win a chest.
/// </summary>
public sealed partial class TreasureHuntModel : LiveEvent<TreasureHuntModel, TreasureHuntData>, ILevelObserver
{
    /// <summary>The number of places that win a chest.</summary>
    public const int WinnerCount = 10;

    /// <summary>The seconds of unlimited lives that a player gets for joining.</summary>
    internal const int GiftSeconds = 1800;

    /// <summary>The last place in a room, and the longest streak that counts.</summary>
    const int LastPlace = SharedRules.TreasureHuntSeats, LongestStreak = 4;

    /// <summary>In seconds: the time that must be left to join, and the length of the final phase, in which a rival may be simulated.</summary>
    const int MinJoinSeconds = 7200, FinalPhaseSeconds = 21_600;

    readonly Streak streak = new(static () => Instance.WinsInARow, static wins => Instance.WinsInARow = wins, LongestStreak);

    readonly Race race = new();

    public Settlement Result { get; } = new HuntSettlement();

    /// <summary>The last settled hunt; null if none has been settled since the game started.</summary>
    public HuntResult? LastHunt { get; private set; }

    public override ScheduleNode Node => ScheduleNode.ps_treasureHunt;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    protected override TreasureHuntData NewRecord() => new() { RoomId = "", AiUserid = "", BeforeRank = LastPlace };

    /// <summary>Whether the player has joined, which brings the first shell.</summary>
    bool HasJoined => Data.Shells > 0;

    /// <inheritdoc cref="HasJoined"/>
    public bool IsApplySuc() => HasJoined;

    /// <summary>Whether the player has read how the hunt works.</summary>
    internal bool HasReadHelp => Data.isShowGuide;

    /// <summary>When the hunt ends, in Unix seconds; 0 until the player first tries to join.</summary>
    internal long HuntEnd { get => Data.HuntEnd; set => Data.HuntEnd = value; }

    /// <summary>The number of levels won in a row, up to 4.</summary>
    internal int WinsInARow { get => Data.AddSolt; set => Data.AddSolt = value; }

    protected override long RoundEnd => HuntEnd > 0 ? HuntEnd : base.RoundEnd;

    /// <summary>Whether a win brings shells now.</summary>
    bool CountsWins => IsOpen && HasJoined;

    /// <summary>
    /// Returns whether the hall shows the event's button. For players who haven't joined, it disappears when it is too late to join.
    /// </summary>
    public override bool IsShownInHall() => CountsWins || IsCanJoinRoom() || Result.IsResultDue;

    public bool IsCanJoinRoom() => IsOpen && !HasJoined && ScheduledSecondsLeft > MinJoinSeconds;

    /// <summary>The player's place in the room; the last known one while the rivals are unknown, and 0 before joining.</summary>
    public int Place
    {
        get
        {
            if (!HasJoined) return 0;
            return Standings.Count > 1 ? race.Place : Data.rankNum;
        }
    }

    /// <summary>All known players in the room, the best first.</summary>
    public IReadOnlyList<RoomPlayer> Standings => race.Standings;

    public bool IsSelf(RoomPlayer row) => race.IsSelf(row);

    /// <inheritdoc cref="RoomRace{T}.FollowChanges"/>
    internal void FollowChanges(Lifecycle owner, Action onChanged) => race.FollowChanges(owner, onChanged);

    /// <summary>Gets the latest scores from the room.</summary>
    public void GetSeverRankData(Action<RoomStatus> onAnswered) => race.Refresh(onAnswered);

    sealed class Race() : RoomRace<RoomPlayer>(QZTreasureManager.Instance)
    {
        static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

        protected override Dictionary<string, RoomPlayer> Racers { get; } = [];

        protected override int OwnScore { get => Hunt.Data.Shells; set => Hunt.Data.Shells = value; }

        protected override long EndTime => Hunt.HuntEnd;

        protected override bool IsCompeting => Hunt.CountsWins;

        protected override void OnEntered() => Hunt.OnEnteredRoom();

        protected override void Save()
        {
            if (Racers.Count > 1) Hunt.Data.rankNum = Place;
            Hunt.SaveData();
        }

        /// <summary>
        /// Moves the simulated rival. If nobody has many shells in the last six hours, the rival in the last place becomes the simulated
        /// one.
        /// </summary>
        protected override bool MoveRivals()
        {
            // If the best player has more shells than this, no rival needs to be simulated.
            const int livelyScore = 31;
            // AiTota is six times the score that the simulated rival reaches.
            const int aiTotalPerShell = 6;
            var data = Hunt.Data;
            long remaining = EndTime - GameTime.Seconds;
            if (string.IsNullOrEmpty(data.AiUserid))
            {
                var standings = Standings;
                bool hasRivals = standings.Count > 1;
                bool isFinalPhase = remaining is >= 1 and <= FinalPhaseSeconds;
                if (!hasRivals || !Hunt.HasJoined || !isFinalPhase || standings[0].Score > livelyScore) return false;
                data.AiUserid = standings.Last(row => !IsSelf(row)).UserId;
            }
            if (!Racers.TryGetValue(data.AiUserid, out var rival)) return false;
            long start = Schedule.Instance.GetOccurrence(Hunt.Node)?.GetStartTime() ?? 0, duration = EndTime - start;
            // After the end, the rival's score no longer changes.
            if (remaining > 0 && start > 0 && duration > remaining)
            {
                double progress = 1 - (double)remaining / duration;
                data.AiLastScore = Math.Max(data.AiLastScore, (int)(progress * data.AiTota / aiTotalPerShell));
            }
            return RaiseScore(rival, data.AiLastScore, GameTime.Seconds);
        }
    }

    // Rounds

    /// <summary>Resets everything for a new hunt.</summary>
    void BeginRound()
    {
        // The simulated rival reaches 20 to 23 shells, or none if the hunt is already in its final phase.
        const int minAiTotal = 125, maxAiTotal = 139;
        this.MarkAsIntroduced();
        streak.Reset();
        Data.EndTime = 0;
        Data.BeforeRank = LastPlace;
        Data.IsShowRank = false;
        HuntEnd = 0;
        Data.rankNum = 0;
        Data.AiUserid = "";
        Data.AiLastScore = 0;
        Data.AiTota = ScheduledSecondsLeft > FinalPhaseSeconds ? Host.Current.Random.Next(minAiTotal, maxAiTotal + 1) : 0;
        hasWon = false;
        // This also sets the player's score to 0 and saves the record.
        race.Clear();
    }

    /// <summary>Brings the player into a room, if there is enough time left.</summary>
    public void JoinRoom(Action<bool> onAnswered)
    {
        if (!HasJoined && !IsCanJoinRoom())
        {
            onAnswered(false);
            return;
        }
        if (HuntEnd < 1)
        {
            HuntEnd = GameTime.Seconds + ScheduledSecondsLeft;
            SaveData();
        }
        race.Join(_ => onAnswered(HasJoined));
    }

    /// <summary>Saves that the player has joined. Grants the gift at once, so it doesn't depend on the view that shows it.</summary>
    void OnEnteredRoom()
    {
        if (HasJoined) return;
        Data.rankNum = 1;
        WinsInARow = 1;
        race.SetScore(1);
        UserModel.Instance.Grant(ItemId.UnlimitedLives, GiftSeconds, ChangeReason.TreasureHunt);
    }

    /// <summary>Saves that the player has read how the hunt works.</summary>
    public void ChangeGuideStatus()
    {
        Data.isShowGuide = true;
        SaveData();
    }

    sealed class HuntSettlement : Settlement
    {
        static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

        public override bool IsResultDue => Hunt.IsOver && Hunt.HasJoined;

        protected override long EndTime => Hunt.HuntEnd;

        protected override ChangeReason Reason => ChangeReason.TreasureHunt;

        protected override void RequestScores(Action<RoomStatus> onAnswered) => Hunt.race.Refresh(onAnswered, isUrgent: true);

        protected override IReadOnlyList<ItemAmount> EndRound()
        {
            int place = Hunt.Place;
            Hunt.LastHunt = new(place, TreasureController.Instance.GetRankAward(place));
            Statistics.TreasureEventEnd(place);
            Hunt.EndRound();
            return Hunt.LastHunt.Prizes;
        }
    }

    // Levels

    void ILevelObserver.LevelStarted()
    {
        if (CountsWins) streak.Start();
        else streak.Reset();
        SaveData();
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        hasWon = true;
        if (!CountsWins) return [];
        int points = Streak.Points(streak.LengthBeforeLevel);
        streak.Win();
        race.CountWin(Data.Shells + points);
        AddFlight(ShellPicture, points, HallPlace.treasure);
        return [new(ShellPicture, $"+{points}")];
    }
}
