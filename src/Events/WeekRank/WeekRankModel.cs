using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>A player in the ranking of the weekly cup.</summary>
public class WeekRankInfo : RoomPlayer;

/// <summary>The saved state of the weekly cup, in which the best players rise to the next cup.</summary>
public class WeekRankData : IRoomRecord
{
    /// <summary>Whether the player takes part in a week that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>The cup for which the player plays, from 0.</summary>
    public int Stage { get; set; }
    public string? RoomId { get; set; }
    /// <summary>The same as <see cref="IsUnFirst"/>. Saved games have two flags for it.</summary>
    public bool IsUnlcok { get; set; }
    /// <summary>The end of the week, in seconds since 1970.</summary>
    public long EndTime { get; set; }
    public uint CurSorce { get; set; }
    /// <summary>The player's score.</summary>
    [JsonIgnore] public uint Score { get => CurSorce; set => CurSorce = value; }
    /// <summary>The players in the room, by ID.</summary>
    public Dictionary<string, WeekRankInfo> WeekRankInfos { get; set; } = [];
    /// <summary>The rival whose score the game itself raises; null until one has been chosen.</summary>
    public WeekRankInfo? AiRankInfo { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public long LastDataTime { get; set; }
    /// <summary>Whether the ranking has opened by itself this week. It does so once.</summary>
    public bool IsFirstOpenView { get; set; }
    /// <summary>The number of levels won in a row, which makes the next win count more.</summary>
    public int WinSteekTimes { get; set; }
    /// <summary>The win streak on the last visit to the ranking.</summary>
    public int LastWinSteekTimes { get; set; }
    /// <summary>The player's place on the last visit to the ranking.</summary>
    public int BeforeRank { get; set; }
}

/// <summary>The result of a week.</summary>
/// <param name="Place">The player's place, from 1; 0 without one.</param>
/// <param name="Cup">The cup of that week, from 0.</param>
/// <param name="NextCup">The cup for the next week.</param>
public sealed record WeekResult(int Place, int Cup, int NextCup, IReadOnlyList<ItemAmount> Prizes)
{
    /// <summary>Whether the player has risen, or stays at the highest cup.</summary>
    public bool IsRisenOrHighest => NextCup > Cup || NextCup == Cup && Cup == Trophies.Cups.Count - 1;
}

/// <summary>
/// A week among a hundred players of the same cup. Wins bring 1, 2, 4, 6 or 10 points, more with a longer streak. At the end of the week,
/// the best players rise to the next cup and the last ones fall back. <see cref="Settlement.Settle"/> decides and pays this; the result
/// page calls it.
/// </summary>
public sealed partial class WeekRankModel : LiveEvent<WeekRankModel, WeekRankData>, IWeeklyCup, ILevelObserver
{
    /// <summary>The number of players in a full room.</summary>
    public const int MaxCount = SharedRules.WeeklyCupSeats;

    const int MaxStreak = 5, SecondsPerWeek = 604_800;

    readonly Streak streak = new(load: static () => Instance.Data.WinSteekTimes, save: static wins => Instance.Data.WinSteekTimes = wins, MaxStreak);

    readonly Race race = new();

    public Settlement Result { get; } = new WeekSettlement();

    /// <summary>The last settled week; null if none has been settled since the game started.</summary>
    public WeekResult? LastWeek { get; private set; }

    public override ScheduleNode Node => ScheduleNode.ps_weeklyRanking;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = Data.IsUnlcok = value; }

    /// <summary>Returns whether the player is in a room with rivals, which happens with the first win of a week.</summary>
    public bool HasRivals() => race.IsInRoom && Data.WeekRankInfos.Count > 1;

    public override bool IsShownInHall() => IsOpen || Result.IsResultDue;

    protected override long RoundEnd => Data.EndTime;

    /// <summary>The rules and rewards of the current cup.</summary>
    public WeekRankConfigDB Cup => WeekRankController.Instance.GetweekRankConfigDB(Data.Stage) ?? new();

    /// <summary>Returns all players in the room, the best first.</summary>
    public IReadOnlyList<WeekRankInfo> Sort() => race.Standings;

    public bool IsSelf(WeekRankInfo row) => race.IsSelf(row);

    (int Place, int Stage) IWeeklyCup.Standing => (IsTakingPart ? Place : 0, Data.Stage);

    /// <summary>
    /// The player's place in the room; 0 without one. Of players with the same score, the first to reach it is ahead.
    /// </summary>
    public int Place => race.Place;

    /// <inheritdoc cref="RoomRace{T}.FollowChanges"/>
    internal void FollowChanges(Lifecycle owner, Action onChanged) => race.FollowChanges(owner, onChanged);

    /// <summary>Gets the latest scores from the room.</summary>
    public void GetActivityRankData(Action<RoomStatus> onAnswered) => race.Refresh(onAnswered);

    sealed class Race() : RoomRace<WeekRankInfo>(QZAcitityWeekRankMgr.Instance)
    {
        static WeekRankModel WeekRank => WeekRankModel.Instance;

        protected override Dictionary<string, WeekRankInfo> Racers => WeekRank.Data.WeekRankInfos;

        protected override int OwnScore { get => (int)WeekRank.Data.Score; set => WeekRank.Data.Score = (uint)Math.Max(value, 0); }

        protected override long EndTime => WeekRank.Data.EndTime;

        protected override bool IsCompeting => WeekRank.IsOpen;

        protected override int Stage => WeekRank.Data.Stage;

        protected override int MaxRacers => MaxCount;

        protected override void Save() => WeekRank.SaveData();

        /// <summary>Raises the score of one rival at a steady pace, even if the service reports a lower score.</summary>
        protected override bool MoveRivals()
        {
            const int minGoal = 69, maxGoal = 79;
            var data = WeekRank.Data;
            if (data.AiRankInfo is null && Racers.Count > 1)
                data.AiRankInfo = Racers.Values.Where(row => !IsSelf(row)).ElementAt(Host.Current.Random.Next(Racers.Count - 1));
            if (data.AiRankInfo is not { } saved || !Racers.TryGetValue(saved.UserId, out var rival)) return false;
            long startTime = rival.JionTime > 0 ? rival.JionTime : EndTime - SecondsPerWeek, now = Math.Min(GameTime.Seconds, EndTime);
            double progress = Math.Clamp((double)(now - startTime) / SecondsPerWeek, 0, 1);
            // The id decides the rival's final score, so that it is the same on each visit.
            int goal = minGoal + saved.UserId.Sum(static character => character) % (maxGoal - minGoal + 1);
            if (!RaiseScore(rival, (int)(goal * progress), now)) return false;
            saved.Score = rival.Score; // not read, but part of the saved format
            return true;
        }
    }

    // Weeks

    /// <summary>Starts a new week, with the cup that the last one decided.</summary>
    public void BeginRound()
    {
        this.MarkAsIntroduced();
        streak.Reset();
        Data.LastWinSteekTimes = 0;
        Data.BeforeRank = 0;
        Data.AiRankInfo = null;
        Data.LastDataTime = 0;
        Data.IsFirstOpenView = false;
        Data.EndTime = GameTime.Seconds + ScheduledSecondsLeft;
        placeBeforeWins = 0;
        race.Clear();
        Statistics.WeekRankStartEvent(Data.Stage + 1);
    }

    /// <summary>Returns what the first three places win in addition to the prize for everybody.</summary>
    internal static List<ItemAmount> PrizesOf(WeekRankConfigDB cup, int place) => place switch
    {
        1 => ItemAmount.Pair(cup.RewardIds_1, cup.RewardNums_1),
        2 => ItemAmount.Pair(cup.RewardIds_2, cup.RewardNums_2),
        3 => ItemAmount.Pair(cup.RewardIds_3, cup.RewardNums_3),
        _ => [],
    };

    sealed class WeekSettlement : Settlement
    {
        static WeekRankModel WeekRank => WeekRankModel.Instance;

        public override bool IsResultDue => WeekRank.IsOver && WeekRank.race.IsInRoom;

        protected override long EndTime => WeekRank.Data.EndTime;

        protected override ChangeReason Reason => ChangeReason.WeekRank;

        protected override void RequestScores(Action<RoomStatus> onAnswered) => WeekRank.race.Refresh(onAnswered, isUrgent: true);

        protected override IReadOnlyList<ItemAmount> EndRound()
        {
            var data = WeekRank.Data;
            var cup = WeekRank.Cup;
            int place = WeekRank.Place;
            var prizes = ItemAmount.AddUp([.. ItemAmount.Pair(cup.RewardUpIds, cup.RewardUpNums), .. PrizesOf(cup, place)]);
            WeekRank.LastWeek = new(place, data.Stage, data.Stage + cup.CupChangeAt(place), prizes);
            Statistics.WeekRankEndEvent(data.Stage + 1, place, (int)data.Score);
            data.Stage = WeekRank.LastWeek.NextCup;
            WeekRank.EndRound();
            return WeekRank.LastWeek.Prizes;
        }
    }

    public override void EndRound()
    {
        IsTakingPart = false;
        // This also saves the record.
        race.Clear();
    }

    /// <summary>Saves that the player has seen the current place and streak.</summary>
    public void ChangeBeforeRank(int rank)
    {
        Data.BeforeRank = rank;
        Data.LastWinSteekTimes = Data.WinSteekTimes;
        SaveData();
    }

    // Levels

    void ILevelObserver.LevelStarted()
    {
        streak.Start();
        SaveData();
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!IsOpen) return [];
        int points = Streak.Points(streak.LengthBeforeLevel), oldPlace = Place;
        streak.Win();
        race.CountWin((int)Data.Score + points);
        PlayerActions.Report(PlayerAction.ScoredInWeekRank, points);
        if (placeBeforeWins == 0 && oldPlace > Place) placeBeforeWins = oldPlace;
        AddFlight(Trophies.Cups[Data.Stage], points, HallPlace.WeekRank);
        return [new(Trophies.Cups[Data.Stage], $"+{points}")];
    }

    [Obsolete("Use HasRivals")] public bool IsJionRoom() => HasRivals();
    [Obsolete("Use Place")] public int GetLastRank() => Place;
    [Obsolete("Use BeginRound")] public void RefreshData() => BeginRound();
}
