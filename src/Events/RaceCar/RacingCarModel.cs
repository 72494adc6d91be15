namespace Tumbletray.Game;

/// <summary>The state of the player's round. It is saved, but nothing reads it.</summary>
public enum RaceState { RaceState_NONE, RaceState_Unlock, RaceState_Racing, RaceState_End }

/// <summary>A racer in the car race.</summary>
public class RacingCarPlayerData : IRacer
{
    public string? UserID { get; set; }
    public string? PlayerName { get; set; }
    public string? TeamID { get; set; }
    public string? TeamName { get; set; }
    public string? Icon { get; set; }
    /// <summary>The number of stars.</summary>
    public int StarSroces { get; set; }
    /// <summary>The number of stars that is shown. In the first minutes of a stage, rivals show only a part of their stars.</summary>
    public int CurStarSorce { get; set; }
    /// <summary>Whether this racer is simulated.</summary>
    public bool IsFakeData { get; set; }
    /// <summary>Since when this racer has been simulated, in Unix seconds.</summary>
    public long StartTime { get; set; }
    /// <summary>1 if the racer has the golden season pass.</summary>
    public int PassVip { get; set; }
    /// <summary>The number of the frame around the picture; 0 for the plain one.</summary>
    public int HeadFram { get; set; }
    /// <summary>The number of the style in which the name is written; 0 for the plain one.</summary>
    public int Front { get; set; }

    string? IRacer.Id => UserID;

    int IRacer.Score { get => StarSroces; set => StarSroces = value; }

    /// <summary>Always 0: of racers with the same number of stars, the player comes first.</summary>
    long IRacer.ScoreTime { get => 0; set { } }

    void IRacer.CopyLook(AcictyInfo member)
    {
        UserID = member.UserId;
        PlayerName = member.UseName;
        TeamID = member.TeamID;
        TeamName = member.TeamName;
        Icon = member.Icon;
        PassVip = member.PassVip;
        HeadFram = member.HeadFram;
        Front = member.Front;
    }
}

/// <summary>The saved state of the car race, in which each star moves a player's car forward.</summary>
public class RacingCarData : IRoomRecord
{
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>The current or next stage, from 1 to 3.</summary>
    public int Levelstage { get; set; }
    /// <summary>All racers of the stage by their ids, including the player.</summary>
    public Dictionary<string, RacingCarPlayerData> RacingCarPlayers { get; set; } = [];
    /// <summary>The simulated racer of this stage; null until one has been chosen.</summary>
    public RacingCarPlayerData? FakeData { get; set; }
    /// <summary>Whether a round has begun. Changes together with <see cref="IsUnFirst"/>, but saved games contain both.</summary>
    public bool UnLock { get; set; }
    /// <summary>Whether the player is in a stage that hasn't been settled yet.</summary>
    public bool IsRacing { get; set; }
    /// <summary>When the round ends, in Unix seconds.</summary>
    public long EndTime { get; set; }
    /// <summary>When the stage ends, in Unix seconds.</summary>
    public long CurStageEndTime { get; set; }
    /// <summary>Whether the gift for the first start of the round is still available.</summary>
    public bool IsDaiyReward { get; set; }
    /// <summary>The player's stars in this stage.</summary>
    public int StarSroces { get; set; }
    /// <summary>Not used, but part of the saved format, like <see cref="IsWinAdd"/>.</summary>
    public float FakeSroces { get; set; }
    public bool IsWinAdd { get; set; }
    public RaceState RaceState { get; set; }
    public string? RoomId { get; set; }
}

/// <summary>
/// A race against the clock in three stages, each with other rivals. Each won level brings one star, which counts only in the race. To win
/// the chest and reach the next stage, the player needs the most stars when the time is up, and at least one. A lost stage can be repeated,
/// and the last one even after a win. <see cref="Settle"/> closes and pays each stage exactly once.
/// </summary>
public sealed class RacingCarModel : LiveEvent<RacingCarModel, RacingCarData>, IHallButton, ILevelObserver, ISummaryBeforeLevel, ITesterCommands
{
    public const int Stages = 3;

    /// <summary>The gift for the first start of a round: unlimited lives for this number of seconds.</summary>
    const int GiftSeconds = 900;

    const int Minute = 60;

    /// <summary>The texts "Car Race" and "Stage {0}".</summary>
    internal const string TitleId = "ID30309", StageTextId = "ID32664";

    const string Car = "toyracer_red", NotEnoughTimeTextId = "ID996";

    /// <summary>The values of <see cref="Result"/>.</summary>
    internal const int Won = 1, FirstWithoutStars = 0, Lost = -1;

    readonly Race race = new();
    readonly StageEnd stageEnd = new();

    public override KXCOPSNode Node => KXCOPSNode.ps_3stageTime;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    protected override RedDotType? RedDot => RedDotType.RaceCar;

    /// <summary>1 while a stage can be started.</summary>
    protected override int PendingCount => CanStart ? 1 : 0;

    protected override RacingCarData NewRecord() => new() { Levelstage = 1 };

    // State

    /// <summary>Whether the player has been introduced to the event, and the schedule still has it.</summary>
    public override bool IsShowIcon() => Data.UnLock && VanteoSdkManager.Instance.IsExsitGet(Node);

    /// <summary>The current stage.</summary>
    public RacingCarConfigDB CurrentStage => StageAt(Data.Levelstage);

    public static RacingCarConfigDB StageAt(int stage) => RacingCarContoller.Instance.GetRacingCarConfigDB(stage) ?? new() { ID = stage, Time = 1800 };

    public static IReadOnlyList<PropsClass> Prize(int stage) => PropsClass.Pair(StageAt(stage).PropID, StageAt(stage).PropNum);

    /// <summary>Returns the name of the model of a stage's chest.</summary>
    public static string ChestModelOf(int stage) => stage switch { 1 => "chest", 2 => "chest_purple", _ => "chest_red" };

    protected override long RoundEnd => Data.EndTime;

    bool HasRoundEnded => RoundSecondsLeft < 1;

    /// <summary>Seconds left in the current stage; 0 if none is running.</summary>
    public long StageSecondsLeft => Data.IsRacing ? Math.Max(Data.CurStageEndTime - GameTime.Seconds, 0) : 0;

    /// <summary>Returns whether the stage's time is up and its result hasn't been settled.</summary>
    public bool IsEndCurStageAcitity() => Data.IsRacing && StageSecondsLeft < 1;

    bool IsCompeting => Data is { UnLock: true, IsRacing: true } && StageSecondsLeft > 0;

    /// <summary>The duration of the next stage, which has to fit into the time left. A new round begins with the first stage.</summary>
    protected override long SecondsNeeded => StageAt(IsTakingPart ? Data.Levelstage : 1).Time;

    public bool CanStart => IsShowIcon() && !HasRoundEnded && !Data.IsRacing && HasTimeToWin;

    /// <summary>All racers by the stars that are shown, the best first.</summary>
    public IReadOnlyList<RacingCarPlayerData> SortPlayerData =>
        [.. Data.RacingCarPlayers.Values.OrderByDescending(static racer => racer.CurStarSorce).ThenBy(racer => !race.IsSelf(racer))];

    public bool IsSelf(RacingCarPlayerData racer) => race.IsSelf(racer);

    /// <summary>The player's place, from 1, by the stars that are shown. The result of the stage counts all stars.</summary>
    public int GetSelfRank() => Math.Max(SortPlayerData.ToList().FindIndex(IsSelf) + 1, 1);

    /// <inheritdoc cref="RoomRace{T}.FollowChanges"/>
    internal void FollowChanges(Lifecycle owner, Action onChanged) => race.FollowChanges(owner, onChanged);

    // Rounds and stages

    /// <summary>Starts a new round with the first stage.</summary>
    public void RefreshData()
    {
        Data.UnLock = ScheduledSecondsLeft > 0;
        // RoundSecondsLeft would still depend on the end of the last round.
        Data.EndTime = GameTime.Seconds + ScheduledSecondsLeft;
        Data.Levelstage = 1;
        Data.IsDaiyReward = true;
        Data.RaceState = RaceState.RaceState_Unlock;
        ClearStage();
    }

    void ClearStage()
    {
        Data.IsRacing = false;
        Data.FakeData = null;
        race.Clear();
    }

    /// <summary>The gift for the first start of the round; null if the player has already received it.</summary>
    public PropsClass? Gift => Data.IsDaiyReward ? new(Prop.UnlimitedLives, GiftSeconds) : null;

    /// <summary>Prepares the start of a stage. The first start of a round brings unlimited lives.</summary>
    /// <param name="next">Called after the player has seen the gift, or at once if there is none. Not called if this returns false.</param>
    /// <returns>False if there isn't enough time left. The player sees a message then.</returns>
    public bool OnClickStart(Action next)
    {
        if (!CanStart)
        {
            UITipView.OnShow(I18N.GetText(NotEnoughTimeTextId));
            return false;
        }
        ClearStage();
        if (Gift is { } gift)
        {
            Data.IsDaiyReward = false;
            SaveData();
            UIResultAwardView.OnShow([gift], ResChangeType.RaceCaring, next, AwardType.Gift);
        }
        else next();
        return true;
    }

    /// <summary>Brings the player into the stage. If the player is already in it, gets the latest scores.</summary>
    /// <param name="onReply">Called with true if there are rivals to show.</param>
    public void JionAcitity(Action<bool> onReply)
    {
        if (IsCompeting || CanStart) race.Join(_ => onReply(Data.RacingCarPlayers.Count > 1));
        // After the end, the rivals stay until the player has seen the result.
        else onReply(Data.IsRacing);
    }

    /// <summary>Starts a stage against the given players, without a room.</summary>
    internal void Start(IReadOnlyList<AcictyInfo> members) => race.StartWith(members);

    /// <summary>
    /// Returns <see cref="Won"/>, <see cref="Lost"/> or, if the player is first without a star, <see cref="FirstWithoutStars"/>.
    /// </summary>
    public int Result()
    {
        if (race.Place != 1) return Lost;
        return Data.StarSroces > 0 ? Won : FirstWithoutStars;
    }

    internal void RequestResult(Action<RoomStatus> onReply) => race.Refresh(onReply, isUrgent: true);

    /// <summary>For the page: waits until the final stars of all racers are known.</summary>
    internal void AwaitResult(UIPanel page, Action onKnown) => stageEnd.Await(page, onKnown);

    /// <summary>For pictures: ends the stage, as if the room had reported the final stars.</summary>
    internal void EndStage()
    {
        Data.CurStageEndTime = GameTime.Seconds;
        stageEnd.PretendScoresAreFinal();
    }

    /// <summary>
    /// Closes a stage whose time is up and grants the prize if the player has won. Returns the prize, which is empty after a loss; null if
    /// there is no such stage.
    /// </summary>
    public IReadOnlyList<RewardFlight>? Settle() => stageEnd.Settle();

    void WinCurStage()
    {
        VanteoEventMark.StarRaceProcess(Data.Levelstage);
        Data.IsRacing = false;
        Data.Levelstage = Math.Min(Data.Levelstage + 1, Stages);
        SaveData();
    }

    void FailCurStage()
    {
        Data.IsRacing = false;
        SaveData();
    }

    /// <summary>Ends the round for the player.</summary>
    void ResultAcitity()
    {
        VanteoEventMark.StarRaceEnd(Data.Levelstage);
        Data.IsRacing = false;
        Data.UnLock = false;
        Data.IsUnFirst = false;
        Data.RaceState = RaceState.RaceState_End;
        SaveData();
    }

    sealed class StageEnd : Settlement
    {
        static RacingCarModel Event => Instance;

        public override bool IsResultDue => Event.IsEndCurStageAcitity();

        protected override long EndTime => Event.Data.CurStageEndTime;

        protected override ResChangeType Reason => ResChangeType.RaceCaring;

        protected override void RequestScores(Action<RoomStatus> onReply) => Event.RequestResult(onReply);

        protected override IReadOnlyList<PropsClass> Close()
        {
            var prize = Event.Result() == Won ? Prize(Event.Data.Levelstage) : [];
            if (prize.Count > 0) Event.WinCurStage();
            else Event.FailCurStage();
            if (Event.HasRoundEnded) Event.ResultAcitity();
            return prize;
        }
    }

    // Rivals

    sealed class Race() : RoomRace<RacingCarPlayerData>(QZAcitityRaceCarRankMgr.Instance)
    {
        static RacingCarModel Event => Instance;

        protected override Dictionary<string, RacingCarPlayerData> Racers => Event.Data.RacingCarPlayers;

        protected override int OwnScore { get => Event.Data.StarSroces; set => Event.Data.StarSroces = value; }

        protected override long EndTime => Event.Data.EndTime;

        protected override bool IsCompeting => Event.IsCompeting;

        protected override int Stage => Math.Clamp(Event.Data.Levelstage, 1, Stages) - 1;

        protected override int RetryDelay => 5;

        protected override void Save() => Event.SaveData();

        protected override void OnEntered()
        {
            var data = Event.Data;
            data.IsRacing = true;
            data.FakeData = null;
            data.RaceState = RaceState.RaceState_Racing;
            data.CurStageEndTime = GameTime.Seconds + Event.CurrentStage.Time;
        }

        /// <summary>
        /// Moves the rivals. One of them is simulated and gains stars at a steady pace, so that nobody wins by waiting. The stars of all
        /// rivals appear little by little in the first five minutes.
        /// </summary>
        protected override bool MoveRivals()
        {
            if (!Event.Data.IsRacing) return false;
            long now = GameTime.Seconds;
            SimulateRival(now);
            return UpdateShownStars(now);
        }

        void SimulateRival(long now)
        {
            var stage = Event.CurrentStage;
            if (Event.Data.FakeData is null && Racers.Values.Where(racer => !IsSelf(racer)).ToList().PickRandom() is { } chosen)
            {
                chosen.IsFakeData = true;
                chosen.StartTime = now;
                Event.Data.FakeData = chosen;
            }
            // In a loaded game, FakeData is only a copy of the racer.
            if (Racers.Values.FirstOrDefault(static racer => racer.IsFakeData) is not { } simulated) return;
            float starsPerMinute = stage.PreSroce;
            int maxStars = (int)(starsPerMinute * stage.Time / Minute);
            int stars = (int)Math.Min(starsPerMinute * ((now - simulated.StartTime) / Minute), maxStars);
            RaiseScore(simulated, stars, now);
        }

        bool UpdateShownStars(long now)
        {
            const int warmUpMinutes = 5;
            long stageStart = Event.Data.CurStageEndTime - Event.CurrentStage.Time;
            long minutes = Math.Clamp((now - stageStart) / Minute, 0, warmUpMinutes);
            bool hasMoved = false;
            foreach (var racer in Racers.Values)
            {
                int shownStars = IsSelf(racer) ? racer.StarSroces : (int)(racer.StarSroces * minutes / warmUpMinutes);
                hasMoved |= shownStars != racer.CurStarSorce;
                racer.CurStarSorce = shownStars;
            }
            return hasMoved;
        }

        /// <summary>Adds stars to the player's score and shows them at once.</summary>
        public void WinStars(int stars)
        {
            CountWin(OwnScore + stars);
            // This also updates the stars that are shown for the player.
            MoveRivals();
        }
    }

    // Levels

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!IsCompeting) return [];
        race.WinStars(1);
        SaveData();
        AddFlight(Car, count: 1, PosType.RaceCar);
        return [new(Car, $"#{GetSelfRank()}")];
    }

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            if (IsCompeting) return new(Car, TitleId, $"#{GetSelfRank()}") { SceneName = "track", CreatePanel = CreateStandings };
            if (!CanStart) return null;
            return new(Car, TitleId, I18N.GetText(TextId.Start)) { IsStartPending = true, SceneName = "track", CreatePanel = CreateInvitation };
        }
    }

    StandingsSummaryCard CreateStandings()
    {
        var racers = SortPlayerData.Select(racer => (racer.PlayerName ?? "", LookOf(racer), $"{racer.CurStarSorce}", IsSelf(racer)));
        return new("star", UIRaceCarView.OnShow, [.. racers]);
    }

    SummaryCard CreateInvitation()
    {
        var chest = new Image { Sprite = Things.LargeSpriteOf(ChestModelOf(Data.Levelstage)), Size = new(160) };
        return SummaryCard.CreateInvitation(Car, chest, Start, StageTextId, Data.Levelstage).AddStartGift(Gift);

        void Start(Action onClosed)
        {
            if (!OnClickStart(() => UIRaceCarView.OnShow(onClosed))) onClosed();
        }
    }

    internal static PlayerLook LookOf(RacingCarPlayerData racer) => new(racer.Icon ?? "", racer.HeadFram, racer.Front, Badge: 0);

    // In the hall

    HallButton IHallButton.HallButton => new(HallSide.Right, SortOrder: 80, Car, Open)
    {
        IsShown = IsShowIcon,
        SceneryToPreload = "racecar",
        SecondsLeft = () => Data.IsRacing ? StageSecondsLeft : RoundSecondsLeft,
        CallToAction = () => CanStart ? I18N.GetText(TextId.Start) : null,
        // "?" means that the player has no place yet, or that the final one isn't known.
        Badge = () => Data.IsRacing && !IsEndCurStageAcitity() ? $"#{GetSelfRank()}" : "?",
        RedDot = RedDotType.RaceCar,
        IsGlowing = IsEndCurStageAcitity,
        FlightTargets = [PosType.RaceCar],
    };

    void Open()
    {
        if (Data.IsRacing) UIRaceCarView.OnShow();
        else if (CanStart) UIRaceCarStartView.OnShow();
        else if (!HasRoundEnded) UITipView.OnShow(I18N.GetText(NotEnoughTimeTextId));
        else
        {
            ResultAcitity();
            UITipView.OnShow(I18N.GetText(TextId.EventIsOver));
        }
    }

    public override void QueueIntroduction(AsyncQueue queue) => queue.push(next =>
    {
        this.MarkAsIntroduced();
        VanteoEventMark.StarRaceStart();
        RefreshData();
        UIRaceCarStartView.OnShow(next);
    });

    public override void QueueRewards(AsyncQueue queue)
    {
        if (IsEndCurStageAcitity()) stageEnd.QueueResult(queue, static next => UIRaceCarView.OnShow(next));
    }

    public override void QueueStanding(AsyncQueue queue)
    {
        // The event's button shows the player's place, so no view has to open.
        if (IsCompeting) race.Update();
    }

    public override void QueueResult(AsyncQueue queue)
    {
        // A stage never lasts longer than the round, so its result is due now.
        if (Data.IsRacing) QueueRewards(queue);
        else ResultAcitity();
    }

    public override void FillWithSampleProgress()
    {
        RefreshData();
        Start([.. Enumerable.Range(0, 5).Select(static i => EventScenes.Rival(i, score: i))]);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win stars", defaultNumber: 1, stars =>
        {
            if (IsCompeting) race.WinStars(stars);
            SaveData();
            UIGMView.ShowChangesInHall();
        }) { Picture = Car },
        new("End the stage", () =>
        {
            if (Data.IsRacing) Data.CurStageEndTime = GameTime.Seconds;
            SaveData();
            Open();
        }),
        new("Go to stage", defaultNumber: 3, stage =>
        {
            this.MarkAsIntroduced();
            RefreshData();
            Data.Levelstage = Math.Clamp(stage, 1, Stages);
            SaveData();
            UIRaceCarStartView.OnShow();
        }),
    ];
}
