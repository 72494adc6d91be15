namespace Tumbletray.Game;

public enum BalloonRewardState { BalloonReward_NONE, BalloonReward_Runing, BalloonReward_Reward, BalloonReward_Recived }

/// <summary>A balloon in the race.</summary>
public class BalloonFestivalItemData
{
    public string? UserID { get; set; }
    public string? PlayerName { get; set; }
    public int PassLvCount { get; set; }
    /// <summary>What the player has seen.</summary>
    public int LastPassLvCount { get; set; }
    public bool IsActived { get; set; }
    /// <summary>Seconds in which a simulated racer wins a level.</summary>
    public int UpdateDataTime { get; set; }
    /// <summary>When it wins the next one.</summary>
    public long UpdateStartTime { get; set; }
    public int PassVip { get; set; }
    public int Rank { get; set; }
    public int FrontSolt { get; set; }
    public string? Icon { get; set; }
    public int HeadFram { get; set; }
    public int BadgeNum { get; set; }
}

public class BalloonRewardItemData
{
    public int Stage { get; set; }
    public BalloonRewardState BalloonRewardState { get; set; }
}

/// <summary>A race in stages: each won level lifts the balloon, each lost one lowers it.</summary>
public class BalloonFestivalData : IRoomRecord, IPaceRecord
{
    /// <summary>The player's own key among the racers.</summary>
    public string? AdjstID { get; set; }
    public Dictionary<string, BalloonFestivalItemData> BalloonFestivalList { get; set; } = [];
    public Dictionary<int, BalloonRewardItemData> BalloonRewardItemDatas { get; set; } = [];
    public bool IsNoFirst { get; set; }
    public long LastOpenTime { get; set; }
    public string? RoomId { get; set; }
    public string? CurPlayerFirst { get; set; }
    public bool IsWin { get; set; }
    public bool IsEndAddProcess { get; set; }
    /// <summary>A lost level lets the balloon sink.</summary>
    public bool IsDropProcess { get; set; }
    public bool IsStart { get; set; }
    public bool IsStartRace { get; set; }
    public bool IsWinAdd { get; set; }
    public int LevelStage { get; set; }
    public int PassLvCount { get; set; }
    public int DropLvCount { get; set; }
    public long EndTime { get; set; }
    public long StartTime { get; set; }
    public bool IsDaiyReward { get; set; }
    public bool IsUnlock { get; set; }
    public bool IsClickStart { get; set; }
    /// <summary>How the last races ended, newest first: 1 won, -1 lost.</summary>
    public List<int> WinList { get; set; } = [];
    /// <summary>The rivals let the player win this one.</summary>
    public bool IsResultStatus { get; set; }
    public List<string> AIListKey { get; set; } = [];
    /// <summary>When the last two levels were won: the player's pace.</summary>
    public long BeforeCrossTime1 { get; set; }
    public long BeforeCrossTime2 { get; set; }
    public long MaxLocalTime { get; set; }
}

/// <summary>
/// Five balloons rise with each level that is won in a row; a lost one lets a balloon sink to the ground. The first at the top ends the
/// stage. It pays in the moment in which the player arrives, and <see cref="TakeResult"/> closes a race exactly once. What the rivals do
/// stands in the other part.
/// </summary>
public sealed partial class BalloonFestivalModel : BaseModel<BalloonFestivalModel, BalloonFestivalData>,
    ILiveEvent, IHallEvent, IHallSteps, IHallButton, IHallFlight, ILevelFollower, ILevelStrip, IStake, ITesterCommands
{
    const string Balloon = "airbasket_red", Title = "ID1085";
    const int Stages = 3, NewsEvery = 180, Day = 86_400;

    /// <summary>Unlimited lives for the first start of each round, in seconds.</summary>
    internal const int StartGift = 1800;

    /// <summary>How high the player was when the present level began.</summary>
    int _curPassLvCount;

    /// <summary>When the room is asked again how the others stand.</summary>
    long nextNews;

    /// <summary>The balloon rises when the player sees the hall.</summary>
    bool hasRisen;

    bool isTicking;

    public KXCOPSNode Node => KXCOPSNode.ps_balloonFestival;

    bool IHallEvent.IsMet
    {
        get => Data.IsNoFirst;
        set
        {
            Data.IsNoFirst = value;
            SaveData();
        }
    }

    static BalloonFestivalController Tables => BalloonFestivalController.Instance;

    static QzAcitityBfRankMgr Room => QzAcitityBfRankMgr.Instance;

    /// <summary>The stage that is raced now.</summary>
    public BalloonFestivalConfigDB Stage => Tables.GetBalloonFestivalConfigDB(Data.LevelStage) ?? new() { PassLv = 3, PlayerCount = 5 };

    public long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(Node);

    /// <summary>The round that the player knows has no time left. The next one may have begun.</summary>
    bool IsOver => SecondsLeft < 1 || GameTime.Seconds >= Data.EndTime;

    public bool IsShowIcon() => Data.IsUnlock && VanteoSdkManager.Instance.IsExsitGet(Node);

    /// <summary>The player first, the others as they joined.</summary>
    public IReadOnlyList<BalloonFestivalItemData> Racers => [.. Data.BalloonFestivalList.Values.OrderBy(racer => !IsSelf(racer.UserID))];

    public bool IsSelf(string? userId) => userId == Data.AdjstID;

    /// <summary>Nobody is behind the player who is as high as he.</summary>
    public int GetRank() => 1 + Data.BalloonFestivalList.Values.Count(racer => !IsSelf(racer.UserID) && racer.PassLvCount > Data.PassLvCount);

    /// <summary>The player hasn't looked at the race today.</summary>
    public bool IsReshPos => Data.LastOpenTime / Day != GameTime.Seconds / Day;

    /// <summary>Wins to the top, while a race runs.</summary>
    int ToGo => Data is { IsStartRace: true, IsUnlock: true, IsEndAddProcess: false } ? Stage.PassLv - Data.PassLvCount : 0;

    public override string GetLocalDataKey() => "RaceThroughModel";

    protected override BalloonFestivalData NewRecord() => new() { LevelStage = 1, BalloonRewardItemDatas = FreshRewards() };

    static Dictionary<int, BalloonRewardItemData> FreshRewards() => Tables.GetBalloonFestivalConfigDBs()
        .ToDictionary(static row => row.ID, static row => new BalloonRewardItemData { Stage = row.ID, BalloonRewardState = BalloonRewardState.BalloonReward_Runing });

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.BallonFestival, () => IsShowIcon() && !Data.IsStartRace);
        if (isTicking) return;
        isTicking = true;
        // During a level nobody overtakes: what the player is about to win counts first.
        EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
        {
            if (!Data.IsStartRace || GameController.Instance.GetGameState() != GameState.GameState_Hall) return;
            UpdateData();
            if (GameTime.Seconds >= nextNews) Refresh(static _ => { });
        });
    }

    void Changed()
    {
        SaveData();
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.BallonFestival);
        EventGlobal.DispatchEvent(EventEnum.UpdateBFRank);
    }

    // Rounds

    /// <summary>A round begins, with the first stage.</summary>
    public void StartAcivity()
    {
        long now = GameTime.Seconds;
        (Data.IsStart, Data.IsUnlock, Data.IsDaiyReward, Data.LevelStage) = (true, SecondsLeft > 0, false, 1);
        (Data.StartTime, Data.EndTime, Data.MaxLocalTime) = (VanteoSdkManager.Instance.GetPosItem(Node)?.GetStartTime() ?? now, now + SecondsLeft, now + SecondsLeft);
        Data.WinList = [];
        Data.BalloonRewardItemDatas = FreshRewards();
        EndStace();
        VanteoEventMark.BalloonStar();
    }

    /// <summary>The round is over. Who was racing still sees how it stood.</summary>
    void ResultAcitity()
    {
        VanteoEventMark.BalloonEnd(Data.LevelStage, Data.IsStartRace ? GetRank() : -1);
        (Data.IsUnlock, Data.IsStart, Data.IsNoFirst, Data.MaxLocalTime) = (false, false, false, 0);
        Changed();
    }

    /// <summary>The player wants to race. The first time in a round brings unlimited lives.</summary>
    public bool OnClickStart(Action next)
    {
        if (!IsShowIcon() || SecondsLeft < 1) return false;
        Data.IsClickStart = true;
        if (!Data.IsDaiyReward)
        {
            Data.IsDaiyReward = true;
            UIResultAwardView.OnShow([new(1008, StartGift)], ResChangeType.BallonFestive, next, AwardType.Gift);
        }
        else next();
        Changed();
        return true;
    }

    /// <summary>Brings the player into a race or, if there is one, up to date.</summary>
    /// <param name="call">Whether there are racers to see.</param>
    public void Join(Action<bool> call)
    {
        int stage = Data.LevelStage;
        if (Data.IsStartRace || !Data.IsUnlock) Refresh(call);
        else Room.JoinActivity(Data.EndTime, isIn =>
        {
            if (!isIn) call(false);
            else Room.FetchActivityRoom((news, members) =>
            {
                if (news == RoomNews.Fresh && Data is { IsStartRace: false, IsUnlock: true } && Data.LevelStage == stage) Start(members);
                call(Data.IsStartRace);
            }, stage - 1);
        }, stage - 1);
    }

    void Refresh(Action<bool> call)
    {
        nextNews = GameTime.Seconds + NewsEvery;
        if (!Data.IsUnlock || Data.IsEndAddProcess) call(Data.BalloonFestivalList.Count > 0);
        else Room.FetchActivityRoom((news, members) =>
        {
            if (news == RoomNews.Fresh && Data.IsStartRace) Merge(members);
            call(Data.BalloonFestivalList.Count > 0);
        }, Data.LevelStage - 1);
    }

    /// <summary>An ended race is closed: whether the player has won it. Null when none has ended.</summary>
    public bool? TakeResult()
    {
        if (!Data.IsEndAddProcess) return null;
        bool isWin = Data.IsWin;
        Data.WinList = [isWin ? 1 : -1, .. Data.WinList.Take(Pace.MostResults - 1)];
        if (isWin && Data.LevelStage < Stages)
        {
            Data.LevelStage++;
            Data.WinList = [];
        }
        if (isWin) Deeds.Tell(Deed.WonBalloonRace);
        EndStace();
        return isWin;
    }

    /// <summary>No race any more.</summary>
    public void EndStace()
    {
        (Data.IsStartRace, Data.IsClickStart, Data.IsWin, Data.IsEndAddProcess, Data.IsDropProcess, Data.IsWinAdd) = (false, false, false, false, false, false);
        (Data.PassLvCount, _curPassLvCount, Data.RoomId) = (0, 0, "");
        Data.BalloonFestivalList = [];
        Data.AIListKey = [];
        Changed();
    }

    // Levels

    /// <summary>The balloon sinks until the level is won, so that nobody saves it by leaving.</summary>
    void ILevelFollower.LevelStarted()
    {
        if (!Data.IsStartRace) return;
        _curPassLvCount = Data.PassLvCount;
        if (Data.IsEndAddProcess) return;
        (Data.IsDropProcess, Data.DropLvCount) = (_curPassLvCount > 0, _curPassLvCount);
        Rise(0);
        SaveData();
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon() => Win() ? [new(Balloon, $"{Data.PassLvCount}/{Stage.PassLv}")] : [];

    /// <summary>Whether the balloon has risen.</summary>
    internal bool Win()
    {
        if (!Data.IsUnlock) return false;
        Pace.Won(Data);
        SaveData();
        if (!Data.IsStart || !Data.IsStartRace) return false;
        // Whoever was overtaken meanwhile stays where he was.
        bool isInTime = !IsOver && !Data.IsEndAddProcess;
        (Data.IsDropProcess, Data.IsWinAdd, hasRisen) = (false, isInTime, isInTime);
        Rise(Math.Min(_curPassLvCount + (isInTime ? 1 : 0), Stage.PassLv));
        if (!isInTime)
        {
            SaveData();
            return false;
        }
        nextNews = 0;
        Room.CommitActivity(Data.PassLvCount, Data.EndTime, Data.LevelStage - 1);
        if (Data.PassLvCount >= Stage.PassLv)
        {
            (Data.IsWin, Data.IsEndAddProcess) = (true, true);
            UserModel.Instance.OnAddCurrency(Coins, RewardType.RewardType_Coin, ResChangeType.BallonFestive);
            if (Data.BalloonRewardItemDatas.TryGetValue(Data.LevelStage, out var reward)) reward.BalloonRewardState = BalloonRewardState.BalloonReward_Recived;
            VanteoEventMark.BalloonProcess(Data.LevelStage);
        }
        Changed();
        return true;
    }

    /// <summary>For the first at the top.</summary>
    public int Coins => Stage.PropNum.FirstOrDefault();

    void Rise(int progress)
    {
        Data.PassLvCount = progress;
        if (Data.BalloonFestivalList.GetValueOrDefault(Data.AdjstID ?? "") is { } own) own.PassLvCount = progress;
    }

    IEnumerable<Stake> IStake.AtStake() => Data is { IsStartRace: true, IsEndAddProcess: false } && !IsOver && _curPassLvCount > 0 ? [new(Balloon, $"-{_curPassLvCount}")] : [];

    LevelStrip? ILevelStrip.Strip => !IsShowIcon() || SecondsLeft < 1 || Data.IsEndAddProcess ? null
        : Data.IsStartRace ? new(Balloon, Title, $"#{GetRank()}") { Stage = "clouds", Panel = static () => new BalloonStrip() }
        : new(Balloon, Title, $"{Coins}") { IsWaiting = true, Stage = "clouds", Panel = () => StripCard.Waiting(Balloon, StripCard.Sum("coins", $"{Coins}"), Start, "ID840", Stage.PassLv) };

    void Start() => OnClickStart(static () => UIBalloonFestivalView.OnShow(UILevelEnterPro.OnShow));

    // In the hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 10, Balloon, OnBallon)
    {
        IsShown = IsShowIcon,
        Opens = "balloonrace",
        SecondsLeft = () => SecondsLeft,
        Call = () => Data.IsStartRace || SecondsLeft < 1 ? null : I18N.GetText("ID32"),
        Progress = () => (Data.PassLvCount, Stage.PassLv),
        Badge = () => Data.IsStartRace ? $"#{GetRank()}" : "?",
        Dot = RedDotType.BallonFestival,
        Lands = [PosType.BF],
    };

    HallFlight? IHallFlight.TakeFlight()
    {
        var flight = hasRisen && IsShowIcon() ? new HallFlight(Balloon, 1, PosType.BF) : null;
        hasRisen = false;
        return flight;
    }

    void OnBallon()
    {
        if (IsOver && Data.IsStartRace) ShowEnd();
        else if (IsOver)
        {
            ResultAcitity();
            UITipView.OnShow(I18N.GetText("ID646"));
        }
        else if (Data.IsStartRace || Data.IsClickStart && SecondsLeft > 0) UIBalloonFestivalView.OnShow();
        else UIBFStartView.OnShow();
    }

    void IHallEvent.Opened(AsyncQueue queue) => queue.push(next =>
    {
        this.Meet();
        StartAcivity();
        UIBFStartView.OnShow(next);
    });

    void IHallEvent.Running(AsyncQueue queue)
    {
        UpdateData();
        if (Data.IsStartRace && (Data.IsEndAddProcess || Data.IsDropProcess)) queue.push(next => UIBalloonFestivalView.OnShow(next));
    }

    /// <summary>Who starts a level before he sees how the race has ended sees it at the next visit.</summary>
    void IHallEvent.Ended(AsyncQueue queue)
    {
        if (Data.IsStartRace) queue.push(next =>
        {
            // The button may have told it meanwhile.
            if (Data.IsUnlock) ShowEnd(next);
            else next();
        });
        else
        {
            ResultAcitity();
            // Whoever was away for long finds the next round running.
            if (SecondsLeft > 0) ((IHallEvent)this).Opened(queue);
        }
    }

    void ShowEnd(Action? next = null)
    {
        UpdateData();
        ResultAcitity();
        UIBalloonFestivalView.OnShow(next, isEnd: true);
    }

    /// <summary>A word beside the button when the top is near.</summary>
    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Last && ToGo is >= 1 and <= 3) queue.push(next =>
        {
            if (UIHallView.Instance?.GetPosGameObjet(PosType.BF)?.GetAbove<EventButton>() is { } button) RewardTipsShow.OnShow(button, [], I18N.Format("ID906", ToGo), 3);
            next();
        });
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win a level", () =>
        {
            _curPassLvCount = Data.PassLvCount;
            Win();
            UIGMView.GoOn();
        }) { Thing = Balloon },
        new("Let a rival win", () =>
        {
            if (Data.IsStartRace && Racers.LastOrDefault() is { } rival && !IsSelf(rival.UserID)) Arrive(rival);
            UIGMView.GoOn();
        }),
        new("Begin anew", () =>
        {
            StartAcivity();
            UIBFStartView.OnShow();
        }),
    ];
}
