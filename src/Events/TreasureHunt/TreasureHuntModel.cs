namespace Tumbletray.Game;

/// <summary>The saved state of the treasure hunt, in which a room of players collects points.</summary>
public class TreasureHuntData : IRoomRecord
{
    public string? RoomId { get; set; }
    public long EndTime { get; set; }
    public int ScoreNum { get; set; }
    public int BeforeRank { get; set; }
    public bool IsUnFirst { get; set; }
    public string? AiUserid { get; set; }
    /// <summary>Six times the score that the simulated rival reaches at the end.</summary>
    public int AiTota { get; set; }
    public int AiLastScore { get; set; }
    public bool IsShowRank { get; set; }
    /// <summary>The number of levels won in a row, up to 4. It decides how many shells the next win brings.</summary>
    public int AddSolt { get; set; }
    /// <summary>When the hunt ends, despite the name. The first attempt to join sets it.</summary>
    public long startTime { get; set; }
    /// <summary>The player's last known place.</summary>
    public int rankNum { get; set; }
    public bool isShowGuide { get; set; }
}

/// <summary>The player's result in a hunt.</summary>
public sealed record HuntEnd(int Place, IReadOnlyList<PropsClass> Prizes);

/// <summary>
/// An event in which fifty players dig for shells on an island. The player joins after a won level. From then on, wins bring 1, 2, 4, 6 or
/// 10 shells, more with a longer streak, and the best ten players win a chest.
/// </summary>
public sealed class TreasureHuntModel : LiveEvent<TreasureHuntModel, TreasureHuntData>,
    IHallButton, ILevelFollower, ILevelStrip, IStake, ITesterCommands
{
    /// <summary>The number of places that win a chest.</summary>
    public const int Winners = 10;

    /// <summary>The seconds of unlimited lives that a player gets for joining.</summary>
    internal const int JoinGift = 1800;

    const string Title = "ID1088", Parrot = "parrot", Shell = "shell";
    const int LastRank = 50, LastSlot = 4, LeastSeconds = 7200, Late = 21_600;

    readonly Streak streak = new(static () => Instance.Data.AddSolt, static slot => Instance.Data.AddSolt = slot, LastSlot);

    readonly Race race = new();

    /// <summary>Whether the player has won a level since the hunt began or, if that was later, since the game started.</summary>
    bool hasWon;

    public Settlement Result { get; } = new LastResult();

    /// <summary>The last settled hunt; null if none has been settled since the game started.</summary>
    public HuntEnd? LastHunt { get; private set; }

    public override KXCOPSNode Node => KXCOPSNode.ps_treasureHunt;

    protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    protected override TreasureHuntData NewRecord() => new() { RoomId = "", AiUserid = "", BeforeRank = LastRank };

    public bool IsApplySuc() => Data.ScoreNum > 0;

    protected override long RoundEnd => Data.startTime > 0 ? Data.startTime : base.RoundEnd;

    bool IsOver => RoundLeft < 1;

    /// <summary>Whether a win brings shells now.</summary>
    bool Counts => IsMet && IsApplySuc() && !IsOver;

    /// <summary>
    /// Returns whether the hall shows the event's button. For players who haven't joined, it disappears when it is too late to join.
    /// </summary>
    public override bool IsShowIcon() => IsMet && (Counts || IsCanJoinRoom() || Result.IsOwed);

    public bool IsCanJoinRoom() => IsMet && !IsApplySuc() && !IsOver && SecondsLeft > LeastSeconds;

    /// <summary>The player's place in the room; 0 before joining.</summary>
    public int Place => !IsApplySuc() ? 0 : Racers.Count > 1 ? race.Place : Data.rankNum;

    /// <summary>All known players in the room, the best first.</summary>
    public IReadOnlyList<AcictyInfo> Racers => race.Standing;

    public bool IsSelf(AcictyInfo row) => race.IsSelf(row);

    /// <inheritdoc cref="RoomRace{T}.Follow"/>
    internal void Follow(Lifecycle owner, Action heard) => race.Follow(owner, heard);

    /// <summary>Gets the latest scores from the room.</summary>
    public void GetSeverRankData(Action<RoomNews> told) => race.Refresh(told);

    /// <summary>Starts a hunt against the given players, without a room.</summary>
    internal void Play(IReadOnlyList<AcictyInfo> members) => race.Play(members);

    /// <summary>Sets the player's score for pictures.</summary>
    internal void SetScore(int score) => race.Set(score);

    sealed class Race() : RoomRace<AcictyInfo>(QZTreasureManager.Instance)
    {
        static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

        protected override Dictionary<string, AcictyInfo> Racers { get; } = [];

        protected override int OwnScore { get => Hunt.Data.ScoreNum; set => Hunt.Data.ScoreNum = value; }

        protected override long EndTime => Hunt.Data.startTime;

        protected override bool Counts => Hunt.Counts;

        protected override void Entered() => Hunt.JoinAndSaveData();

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
            const int lively = 31, share = 6;
            var data = Hunt.Data;
            long left = EndTime - GameTime.Seconds;
            if (string.IsNullOrEmpty(data.AiUserid))
            {
                var standing = Standing;
                bool isLively = standing.Count > 0 && standing[0].AcititySorce > lively;
                if (standing.Count < 2 || data.ScoreNum < 1 || isLively || left is < 1 or > Late) return false;
                data.AiUserid = standing.Last(row => !IsSelf(row)).UserId;
            }
            if (!Racers.TryGetValue(data.AiUserid, out var rival)) return false;
            long start = VanteoSdkManager.Instance.GetPosItem(Hunt.Node)?.GetStartTime() ?? 0, whole = EndTime - start;
            // After the end, the rival's score no longer changes.
            if (left > 0 && start > 0 && whole > left)
                data.AiLastScore = Math.Max(data.AiLastScore, (int)((1 - (double)left / whole) * data.AiTota / share));
            return Lift(rival, data.AiLastScore, GameTime.Seconds);
        }
    }

    // Rounds

    void RefreshData()
    {
        const int least = 125, most = 139;
        streak.Forget();
        (Data.EndTime, Data.BeforeRank, Data.IsShowRank, Data.startTime, Data.rankNum) = (0, LastRank, false, 0, 0);
        (Data.AiUserid, Data.AiLastScore, Data.AiTota) = ("", 0, SecondsLeft > Late ? Host.Current.Random.Next(least, most + 1) : 0);
        hasWon = false;
        race.Clear();
    }

    /// <summary>Brings the player into a room, if there is enough time left.</summary>
    public void JoinRoom(Action<bool> told)
    {
        if (!IsApplySuc() && !IsCanJoinRoom())
        {
            told(false);
            return;
        }
        if (Data.startTime < 1) Data.startTime = GameTime.Seconds + SecondsLeft;
        race.Join(_ => told(IsApplySuc()));
    }

    /// <summary>Saves that the player has joined. Grants the gift at once, so it doesn't depend on the view that shows it.</summary>
    void JoinAndSaveData()
    {
        if (IsApplySuc()) return;
        (Data.rankNum, Data.AddSolt) = (1, 1);
        race.Set(1);
        UserModel.Instance.OnReciveReward(Prop.UnlimitedLives, JoinGift, ResChangeType.TreasureHunt);
    }

    sealed class LastResult : Settlement
    {
        static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

        public override bool IsOwed => Hunt.IsMet && Hunt.IsApplySuc() && Hunt.IsOver;

        protected override long EndTime => Hunt.Data.startTime;

        protected override ResChangeType Reason => ResChangeType.TreasureHunt;

        protected override void Ask(Action<RoomNews> told) => Hunt.race.Refresh(told, isUrgent: true);

        protected override IReadOnlyList<PropsClass> Close()
        {
            int place = Hunt.Place;
            Hunt.LastHunt = new(place, TreasureController.Instance.GetRankAward(place));
            VanteoEventMark.TreasureEventEnd(place);
            Hunt.IsMet = false;
            Hunt.SaveData();
            return Hunt.LastHunt.Prizes;
        }
    }

    // Levels

    void ILevelFollower.LevelStarted()
    {
        streak.Start();
        if (!Counts) streak.Forget();
        SaveData();
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        hasWon = true;
        if (!Counts) return [];
        int points = Streak.Points(streak.AtStake);
        streak.Win();
        race.Count(Data.ScoreNum + points);
        Bring(Shell, points, PosType.treasure);
        return [new(Shell, $"+{points}")];
    }

    IEnumerable<Stake> IStake.AtStake() => streak.AtStake > 0 && Counts ? [new(Shell, StreakLights.Of(streak.AtStake))] : [];

    LevelStrip? ILevelStrip.Strip => !Counts ? null : new(Parrot, Title, $"#{Place}")
    {
        Stage = "shore", Panel = () => new StreakStrip(Parrot, Place, Data.AddSolt),
    };

    // In the hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 35, Parrot, OnClick)
    {
        IsShown = IsShowIcon,
        Opens = "treasurehunt",
        SecondsLeft = () => RoundLeft,
        Call = () => IsOver || IsApplySuc() ? null : I18N.GetText("ID32"),
        Rank = () => IsOver ? 0 : Place,
        Worth = () => IsOver ? "" : StreakLights.Of(Data.AddSolt),
        IsReady = () => Result.IsOwed,
        Lands = [PosType.treasure],
    };

    void OnClick()
    {
        if (Result.IsOwed) UITreasureRankView.OnShow(isEnd: true);
        else if (IsOver) UITipView.OnShow(I18N.GetText("ID524"));
        else if (IsApplySuc()) UITreasureRankView.OnShow();
        else UITreasureStarView.OnShow();
    }

    public override void Opened(AsyncQueue queue)
    {
        VanteoEventMark.TreasureEventStart();
        this.Meet();
        RefreshData();
    }

    public override void Running(AsyncQueue queue)
    {
        race.Refresh(static _ => { });
        if (hasWon && IsCanJoinRoom()) queue.push(UITreasureApplyView.OnShow);
    }

    public override void Ended(AsyncQueue queue)
    {
        if (Result.IsOwed)
        {
            Result.Push(queue, static next => UITreasureRankView.OnShow(next, isEnd: true));
            return;
        }
        IsMet = false;
        SaveData();
    }

    /// <summary>Saves that the player has read how the hunt works.</summary>
    public void ChangeGuideStatus()
    {
        Data.isShowGuide = true;
        SaveData();
    }

    public override void Pretend()
    {
        RefreshData();
        Data.startTime = GameTime.Seconds + 90_000;
        Play([.. Enumerable.Range(0, 40).Select(static i => EventScenes.Rival(i, 45 - i))]);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin the hunt anew", () =>
        {
            this.Meet();
            RefreshData();
        }) { Thing = Parrot },
        new("Join", () => UITreasureApplyView.OnShow(static () => { })),
        new("Win a level after so many in a row", 4, held =>
        {
            Data.AddSolt = Math.Clamp(held, 0, LastSlot);
            streak.Start();
            _ = ((ILevelFollower)this).LevelWon().Count();
            UIGMView.GoOn();
        }),
        new("Lose a level", () => ((ILevelFollower)this).LevelStarted()),
        new("End the hunt", () =>
        {
            Data.startTime = GameTime.Seconds;
            SaveData();
            OnClick();
        }),
    ];
}
