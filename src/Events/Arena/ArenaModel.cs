namespace Tumbletray.Game;

/// <summary>A match against one opponent, who scores by the clock.</summary>
public class ArenaData : IPaceRecord
{
    public bool IsUnLock { get; set; }
    public bool IsStart { get; set; }
    public int SelfScore { get; set; }
    /// <summary>The last level played, and how often before.</summary>
    public int EnterLevel { get; set; }
    public int EnterLevelTime { get; set; }
    public int OtherBadgeNum { get; set; }
    public string? OtherName { get; set; }
    public int OtherFront { get; set; }
    public int OtherFarme { get; set; }
    public string? OtherIcon { get; set; }
    public int OtherScore { get; set; }
    /// <summary>The event's seconds left when the opponent last scored.</summary>
    public long BeforeTime { get; set; }
    /// <summary>The opponent scores so many points every so many seconds.</summary>
    public int OtherTimeAdd { get; set; }
    public int OtherAddScore { get; set; }
    public int SaveConfigId { get; set; }
    /// <summary>Where opponents come from.</summary>
    public List<RankData> RankListData { get; set; } = [];
    public long BeforeGetTime { get; set; }
    public bool IsUnFirst { get; set; }
    public long StartTimeLeft { get; set; }
    /// <summary>When the last two levels were won: the player's pace.</summary>
    public long BeforeCrossTime1 { get; set; }
    public long BeforeCrossTime2 { get; set; }
    /// <summary>Who is to win.</summary>
    public int ResultStatus { get; set; }
    /// <summary>How the last matches ended, newest last.</summary>
    public List<int> PassWeightList { get; set; } = [];
}

/// <summary>What a won level has brought: the points before it, and how many came by which attempt, from 0.</summary>
public sealed record ArenaRound(int Self, int Other, int Points, int Attempt);

/// <summary>
/// A duel of a quarter of an hour. The fewer attempts a level takes, the harder it hits; the opponent is somebody from the leaderboard
/// who scores on this machine, at the player's own pace. The gong ends it, and <see cref="Collect"/> closes it exactly once. All its
/// times are seconds that the event has left, so they go on while the game is closed and end with it.
/// </summary>
public sealed class ArenaModel : LiveEvent<ArenaModel, ArenaData>,
    IHallButton, ILevelFollower, ILevelNotice, ILevelSteps, ILevelStrip, IStake, ITesterCommands
{
    /// <summary>What a duel costs, what it brings, and how long it takes.</summary>
    public const int SpendGoldNum = 300, AwardGoldNum = 600, TimeOneActivity = 900;

    const int ToWin = 1, ToLose = 2, Won = 1, Lost = 2, MostIcons = 8;

    const string Glove = "glove", Title = "ID30310";

    /// <summary>By attempt.</summary>
    static readonly int[] points = [10, 5, 2];

    /// <summary>What each of the last duels weighs, the newest first.</summary>
    static readonly int[] weights = [150, 120, 90, 60, 30];

    /// <summary>The level that is played counts as an attempt already.</summary>
    bool isPlaying;

    /// <summary>How it stood when the level began.</summary>
    (int Self, int Other) before;

    /// <summary>What the last won level has brought, until it has been shown.</summary>
    ArenaRound? landed;

    bool isTicking;

    public override KXCOPSNode Node => KXCOPSNode.ps_oneOnOne;

    protected override bool IsMet
    {
        get => Data.IsUnFirst;
        set => Data.IsUnFirst = value;
    }

    static ArenaController Tables => ArenaController.Instance;

    protected override ArenaData NewRecord() => new() { OtherName = "", OtherIcon = "" };

    public override void InitData()
    {
        base.InitData();
        if (isTicking) return;
        isTicking = true;
        EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
        {
            if (Data.IsStart && GameController.Instance.GetGameState() == GameState.GameState_Hall) CheckAndAddScore();
        });
        QZRankManager.Instance.BoardCame += SaveRankData;
    }

    // How it stands

    public override bool IsShowIcon() => Data.IsUnLock && VanteoSdkManager.Instance.IsExsitGet(Node);

    /// <summary>The round that the player knows runs.</summary>
    bool IsLive => Data.IsUnLock && VanteoSdkManager.Instance.CheckActivityStatus(Node, IsMet) == ActivityStatus.ActivityLive && SecondsLeft > 0;

    public override long RoundLeft => IsLive ? SecondsLeft : 0;

    public bool IsCanOpenStart() => !Data.IsStart && HasTimeForDuel;

    /// <summary>With less time left nobody begins a duel.</summary>
    protected override long LeastTime => 181;

    public bool HasTimeForDuel => IsLive && HasTime;

    /// <summary>What the event has left when the gong sounds.</summary>
    long Gong => Math.Max(Data.StartTimeLeft - TimeOneActivity, 0);

    /// <summary>Seconds until the gong.</summary>
    public long GetLeftTime() => Data.IsStart && IsLive && SecondsLeft <= Data.StartTimeLeft ? Math.Max(SecondsLeft - Gong, 0) : 0;

    /// <summary>The gong has sounded, and the duel hasn't been closed.</summary>
    public bool IsResultShow() => Data.IsStart && GetLeftTime() < 1;

    /// <summary>Nobody is beaten by a draw.</summary>
    public bool CheckIsWin() => Data.SelfScore >= Data.OtherScore;

    /// <summary>Which attempt at the level is the present or the next one, from 0.</summary>
    int AttemptAt(int level) => level != Data.EnterLevel ? 0 : Data.EnterLevelTime + (isPlaying ? 0 : 1);

    /// <summary>What winning the level brings now.</summary>
    public int PassAddNum(int level) => points.ElementAtOrDefault(AttemptAt(level));

    int AtStake => GetLeftTime() > 0 ? PassAddNum(UserModel.Instance.CurLevel) : 0;

    // Rounds and duels

    /// <summary>A round begins.</summary>
    public void Open()
    {
        Data.IsUnLock = true;
        RefreshData(isNewRound: true);
    }

    /// <summary>No duel, and a new draw for the next one.</summary>
    public void RefreshData(bool isNewRound)
    {
        (Data.IsStart, Data.SelfScore, Data.OtherScore, Data.EnterLevel, Data.EnterLevelTime) = (false, 0, 0, 0, 0);
        (Data.BeforeTime, Data.SaveConfigId) = (0, 0);
        (Data.OtherName, Data.OtherIcon, Data.OtherFarme, Data.OtherFront, Data.OtherBadgeNum) = ("", "", 0, 0, 0);
        if (isNewRound)
        {
            (Data.BeforeCrossTime1, Data.BeforeCrossTime2) = (0, 0);
            Data.PassWeightList = [];
        }
        var (win, lose) = Pace.Odds(Data.PassWeightList.AsEnumerable().Reverse().Select(static result => result == Won), weights);
        Data.ResultStatus = Host.Current.Random.Next(100) <= 100 * win / (win + lose) ? ToWin : ToLose;
        SaveData();
    }

    /// <summary>Somebody steps into the ring. The player has paid.</summary>
    public void StartActivity()
    {
        if (!IsCanOpenStart()) return;
        Data.StartTimeLeft = Data.BeforeTime = SecondsLeft;
        (Data.IsStart, Data.SelfScore, Data.OtherScore) = (true, 0, 0);
        Pace.Start(Data);
        var other = Data.RankListData.Where(static player => player.UID != QZRankManager.Instance.AdJustId).ToList().Draw() ?? Stranger();
        (Data.OtherName, Data.OtherIcon) = (other.Name, other.Icon);
        (Data.OtherFarme, Data.OtherFront, Data.OtherBadgeNum) = (other.HeadFrame, other.NameFront, other.UserBadge);
        GetOtherPlayer();
        SaveData();
        VanteoEventMark.ArenaActivity(true, 0);
    }

    /// <summary>Who steps in before any leaderboard has come.</summary>
    static RankData Stranger() => new()
    {
        Name = UserController.Instance.GetuserNames(1, UserModel.Instance.username).FirstOrDefault(),
        Icon = $"{Host.Current.Random.Next(Utility.HeadIcons) + 1}",
    };

    /// <summary>A duel that the gong has ended is closed, and a winner paid. Null when there is none.</summary>
    public IReadOnlyList<RewardFlight>? Collect()
    {
        if (!IsResultShow()) return null;
        CheckAndAddScore();
        bool isWon = CheckIsWin();
        VanteoEventMark.ArenaActivity(false, Data.SelfScore);
        if (isWon) Deeds.Tell(Deed.WonDuel);
        ChangeResultStatus(isWon);
        RefreshData(isNewRound: false);
        // Without time for another one there is nothing left to do here.
        if (!IsCanOpenStart()) Leave();
        return isWon ? RewardFlight.Grant([new(Prop.Coins, AwardGoldNum)], ResChangeType.ArenaAward) : [];
    }

    void ChangeResultStatus(bool isWon) => Data.PassWeightList = [.. Data.PassWeightList.TakeLast(Pace.MostResults - 1), isWon ? Won : Lost];

    void Leave()
    {
        (Data.IsUnLock, Data.IsUnFirst) = (false, false);
        SaveData();
    }

    // The opponent

    /// <summary>Keeps those of a leaderboard as opponents for later, at most every half an hour.</summary>
    internal void SaveRankData(IReadOnlyList<RankData> board)
    {
        const int least = 21, most = 200, every = 1800;
        if (board.Count < least || Math.Abs(GameTime.Seconds - Data.BeforeGetTime) < every) return;
        Data.RankListData =
        [
            .. board.SkipLast(1).Take(most).Select(static player => new RankData
            {
                UID = player.UID, Name = player.Name, Icon = player.Icon,
                HeadFrame = player.HeadFrame, NameFront = player.NameFront, UserBadge = player.UserBadge,
            }),
        ];
        Data.BeforeGetTime = GameTime.Seconds;
        SaveData();
    }

    /// <summary>Lets the opponent score what he has had the time for.</summary>
    public void CheckAndAddScore()
    {
        if (!Data.IsStart) return;
        long until = GetLeftTime() > 0 ? SecondsLeft : Gong;
        bool hasScored = false;
        while (Data.OtherTimeAdd > 0 && Data.BeforeTime - Data.OtherTimeAdd >= until)
        {
            Data.BeforeTime -= Data.OtherTimeAdd;
            Data.OtherScore += Data.OtherAddScore;
            GetOtherPlayer();
            hasScored = true;
        }
        if (!hasScored) return;
        SaveData();
        Changed?.Invoke();
    }

    public PlayerLook OtherLook => new(Data.OtherIcon ?? "", Data.OtherFarme, Data.OtherFront, Data.OtherBadgeNum);

    /// <summary>The opponent has scored.</summary>
    public event Action? Changed;

    /// <summary>When the opponent scores next, and how much.</summary>
    void GetOtherPlayer()
    {
        if (Tables.GetConfigDBNew(Data.ResultStatus, Pace.Standing(Data.OtherScore, Data.SelfScore)) is { } row)
            Next(row.ID, Pace.Interval(Data, row.FixedRefreshTime, row.RefreshTime), Draw(row.AddScore, row.AddPercent));
        else if (Tables.GetRandListById(Data.SaveConfigId) is { ScoreTime: [var least, var most] } plain)
            Next(plain.Id, Host.Current.Random.Next(least, most + 1), Draw(plain.AddScore, plain.ScoreWeight));

        void Next(int id, int seconds, int points) => (Data.SaveConfigId, Data.OtherTimeAdd, Data.OtherAddScore) = (id, seconds, points);
        static int Draw(int[] scores, int[] chances) => scores.ElementAtOrDefault(Lookups.Draw(chances)) is > 0 and var score ? score : scores.FirstOrDefault();
    }

    // Levels

    void ILevelFollower.LevelStarted()
    {
        int level = UserModel.Instance.CurLevel;
        (Data.EnterLevelTime, Data.EnterLevel, isPlaying) = (AttemptAt(level), level, true);
        before = (Data.SelfScore, Data.OtherScore);
        SaveData();
    }

    void ILevelFollower.LevelLost() => isPlaying = false;

    IEnumerable<PrizeCard> ILevelFollower.LevelWon() => Win() is > 0 and var won ? [new(Glove, $"+{won}")] : [];

    /// <summary>Answers how many points the level that has just been won was worth.</summary>
    internal int Win()
    {
        int attempt = AttemptAt(UserModel.Instance.CurLevel), won = AtStake;
        isPlaying = false;
        if (!IsLive) return 0;
        CheckAndAddScore();
        if (won > 0)
        {
            landed = new(before.Self, before.Other, won, attempt);
            Data.SelfScore += won;
            Bring(Glove, Math.Min(won, MostIcons), PosType.ArenaAward);
            Deeds.Tell(Deed.ScoredInDuel, won);
        }
        Pace.Won(Data);
        SaveData();
        return won;
    }

    void ILevelSteps.AddSteps(LevelMoment moment, AsyncQueue queue)
    {
        if (moment != LevelMoment.Won || landed is not { } round) return;
        landed = null;
        queue.push(next => UIArenaPassView.OnShow(round, next));
    }

    LevelStrip? ILevelNotice.Notice => AtStake is > 0 and var worth ? new(Glove, $"ID{1126 + AttemptAt(UserModel.Instance.CurLevel)}", $"+{worth}") : null;

    IEnumerable<Stake> IStake.AtStake() => AtStake is > 0 and var worth ? [new(Glove, $"{worth}")] : [];

    LevelStrip? ILevelStrip.Strip =>
        GetLeftTime() > 0 ? new(Glove, Title, $"{Data.SelfScore}:{Data.OtherScore}") { Stage = "ring", Panel = static () => new ArenaStrip() }
        : IsCanOpenStart() ? new(Glove, Title, I18N.Amount(AwardGoldNum)) { IsWaiting = true, Stage = "ring", Panel = Invitation }
        : null;

    /// <summary>Before a level, while nobody fights.</summary>
    static StripCard Invitation() =>
        StripCard.Waiting("boxer_red", StripCard.Sum("coins", I18N.Amount(AwardGoldNum)), UIArenaView.OnShow, "ID20809");

    // In the hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 90, "boxer_red", Visit)
    {
        IsShown = IsShowIcon,
        Opens = "arena",
        SecondsLeft = () => Data.IsStart ? GetLeftTime() : SecondsLeft,
        Call = () => IsCanOpenStart() ? I18N.GetText("ID32") : IsResultShow() ? I18N.GetText(CheckIsWin() ? "ID11" : "ID54") : null,
        // By how much the player leads.
        Badge = () => Data.IsStart ? $"{Data.SelfScore - Data.OtherScore:+0;-0;0}" : null,
        IsReady = IsResultShow,
        Lands = [PosType.ArenaAward],
    };

    /// <summary>After the round there is nothing more to see than the end of a duel.</summary>
    void Visit()
    {
        if (Data.IsStart || IsLive) UIArenaView.OnShow();
        else
        {
            Leave();
            UITipView.OnShow(I18N.GetText("ID524"));
        }
    }

    public override void Opened(AsyncQueue queue) => queue.push(next =>
    {
        this.Meet();
        Open();
        UIArenaView.OnShow(next);
    });

    /// <summary>The gong has sounded meanwhile.</summary>
    public override void Earned(AsyncQueue queue)
    {
        if (IsResultShow()) queue.push(IsResultShow, UIArenaView.OnShow);
    }

    public override void Ended(AsyncQueue queue)
    {
        if (Data.IsStart) Earned(queue);
        else Leave();
    }

    public override void Pretend()
    {
        Open();
        StartActivity();
        (Data.SelfScore, Data.OtherScore) = (25, 17);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin a duel", () =>
        {
            if (!IsLive)
            {
                this.Meet();
                Open();
            }
            StartActivity();
            UIArenaView.OnShow();
        }) { Thing = Glove },
        new("Score points", 10, count =>
        {
            Data.SelfScore += count;
            SaveData();
            UIGMView.GoOn();
        }),
        new("Let the opponent score", 10, count =>
        {
            Data.OtherScore += count;
            SaveData();
            Changed?.Invoke();
            UIGMView.GoOn();
        }),
        new("Sound the gong", () =>
        {
            Data.StartTimeLeft = SecondsLeft + TimeOneActivity;
            SaveData();
            UIArenaView.OnShow();
        }),
    ];
}
