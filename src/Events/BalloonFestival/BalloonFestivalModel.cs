namespace Tumbletray.Game;

public enum BalloonRewardState { BalloonReward_NONE, BalloonReward_Runing, BalloonReward_Reward, BalloonReward_Recived }

/// <summary>A balloon in the race.</summary>
public class BalloonFestivalItemData : IRacer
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

    string? IRacer.Id => UserID;

    int IRacer.Score
    {
        get => PassLvCount;
        set => PassLvCount = value;
    }

    /// <summary>Among equals the player leads.</summary>
    long IRacer.Since { get => 0; set { } }

    void IRacer.TakeLook(AcictyInfo member) => (UserID, PlayerName, Icon, HeadFram, FrontSolt, BadgeNum, PassVip) =
        (member.UserId, member.UseName, member.Icon, member.HeadFram, member.Front, member.UserBadge, member.PassVip);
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
public sealed partial class BalloonFestivalModel : LiveEvent<BalloonFestivalModel, BalloonFestivalData>,
    IHallSteps, IHallButton, ILevelFollower, ILevelStrip, IStake, ITesterCommands
{
    const string Balloon = "airbasket_red", Title = "ID1085";
    const int Stages = 3, Day = 86_400;

    /// <summary>Unlimited lives for the first start of each round, in seconds.</summary>
    const int StartGift = 1800;

    /// <summary>A level that begins lets the balloon sink, so that nobody saves it by leaving.</summary>
    readonly Streak streak = new(static () => Instance.Data.PassLvCount, static height => Instance.race.Set(height));

    readonly Race race = new();

    public override KXCOPSNode Node => KXCOPSNode.ps_balloonFestival;

    protected override bool IsMet { get => Data.IsNoFirst; set => Data.IsNoFirst = value; }

    protected override RedDotType? Dot => RedDotType.BallonFestival;

    /// <summary>A race waits to be started.</summary>
    protected override int Waiting => IsShowIcon() && IsInviting ? 1 : 0;

    static BalloonFestivalController Tables => BalloonFestivalController.Instance;

    /// <summary>The stage that is raced now.</summary>
    public BalloonFestivalConfigDB Stage => StageAt(Data.LevelStage);

    static BalloonFestivalConfigDB StageAt(int stage) => Tables.GetBalloonFestivalConfigDB(stage) ?? new() { PassLv = 3, PlayerCount = 5 };

    protected override long RoundEnd => Data.EndTime;

    bool IsOver => RoundLeft < 1;

    /// <summary>Each round begins with the first stage.</summary>
    protected override long LeastTime => StageAt(IsMet ? Data.LevelStage : 1).PassLv * TimeToWin;

    bool IsInviting => !Data.IsStartRace && !IsOver && HasTime;

    public override bool IsShowIcon() => Data.IsUnlock && VanteoSdkManager.Instance.IsExsitGet(Node);

    /// <summary>A win lifts the balloon now.</summary>
    bool Counts => Data is { IsUnlock: true, IsStart: true, IsStartRace: true, IsEndAddProcess: false } && !IsOver;

    /// <summary>The player first, the others as they joined.</summary>
    public IReadOnlyList<BalloonFestivalItemData> Racers => [.. Data.BalloonFestivalList.Values.OrderBy(racer => !race.IsSelf(racer))];

    public bool IsSelf(BalloonFestivalItemData racer) => race.IsSelf(racer);

    public int GetRank() => Math.Max(race.Place, 1);

    /// <inheritdoc cref="RoomRace{T}.Follow"/>
    internal void Follow(Lifecycle owner, Action heard) => race.Follow(owner, heard);

    /// <summary>The player hasn't looked at the race today.</summary>
    public bool IsReshPos => Data.LastOpenTime / Day != GameTime.Seconds / Day;

    /// <summary>Wins to the top, while a race runs.</summary>
    int ToGo => Data is { IsStartRace: true, IsUnlock: true, IsEndAddProcess: false } ? Stage.PassLv - Data.PassLvCount : 0;

    public override string GetLocalDataKey() => "RaceThroughModel";

    protected override BalloonFestivalData NewRecord() => new() { LevelStage = 1, BalloonRewardItemDatas = FreshRewards() };

    static Dictionary<int, BalloonRewardItemData> FreshRewards() => Tables.GetBalloonFestivalConfigDBs().ToDictionary(
        static row => row.ID,
        static row => new BalloonRewardItemData { Stage = row.ID, BalloonRewardState = BalloonRewardState.BalloonReward_Runing });

    // Rounds

    /// <summary>A round begins, with the first stage.</summary>
    public void StartAcivity()
    {
        long now = GameTime.Seconds;
        (Data.IsStart, Data.IsUnlock, Data.IsDaiyReward, Data.LevelStage) = (true, SecondsLeft > 0, false, 1);
        Data.StartTime = VanteoSdkManager.Instance.GetPosItem(Node)?.GetStartTime() ?? now;
        Data.EndTime = Data.MaxLocalTime = now + SecondsLeft;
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
        SaveData();
    }

    /// <summary>What the first start of a round brings; null when the player has had it.</summary>
    public PropsClass? Gift => Data.IsDaiyReward ? null : new(Prop.UnlimitedLives, StartGift);

    /// <summary>The player wants to race. The first time in a round brings unlimited lives.</summary>
    public bool OnClickStart(Action next)
    {
        if (!IsShowIcon() || SecondsLeft < 1) return false;
        Data.IsClickStart = true;
        if (Gift is { } gift)
        {
            Data.IsDaiyReward = true;
            UIResultAwardView.OnShow([gift], ResChangeType.BallonFestive, next, AwardType.Gift);
        }
        else next();
        SaveData();
        return true;
    }

    /// <summary>Brings the player into a race or, if there is one, up to date.</summary>
    /// <param name="call">Whether there are others to see.</param>
    public void Join(Action<bool> call)
    {
        if (Counts || Data is { IsUnlock: true, IsStartRace: false } && !IsOver) race.Join(_ => call(Data.BalloonFestivalList.Count > 1));
        else call(Data.IsStartRace);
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
        Data.IsStartRace = Data.IsClickStart = Data.IsWin = Data.IsEndAddProcess = Data.IsDropProcess = Data.IsWinAdd = false;
        Data.AIListKey = [];
        race.Clear();
        streak.Forget();
    }

    // Levels

    void ILevelFollower.LevelStarted()
    {
        if (!Data.IsStartRace || Data.IsEndAddProcess) return;
        (Data.IsDropProcess, Data.DropLvCount) = (Data.PassLvCount > 0, Data.PassLvCount);
        streak.Start();
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon() => Win() ? [new(Balloon, $"{Data.PassLvCount}/{Stage.PassLv}")] : [];

    /// <summary>Whether the balloon has risen.</summary>
    internal bool Win()
    {
        if (!Data.IsUnlock) return false;
        Pace.Won(Data);
        (Data.IsDropProcess, Data.IsWinAdd) = (false, Counts);
        if (!Data.IsWinAdd)
        {
            // Whoever was overtaken meanwhile stays where he was.
            if (Data is { IsStartRace: true, IsEndAddProcess: false }) race.Set(streak.AtStake);
            SaveData();
            return false;
        }
        race.Count(Math.Min(streak.Win(), Stage.PassLv));
        Bring(Balloon, 1, PosType.BF);
        if (Data.PassLvCount < Stage.PassLv) return true;
        (Data.IsWin, Data.IsEndAddProcess) = (true, true);
        race.Pay([new(Prop.Coins, Coins)], ResChangeType.BallonFestive);
        if (Data.BalloonRewardItemDatas.TryGetValue(Data.LevelStage, out var reward)) reward.BalloonRewardState = BalloonRewardState.BalloonReward_Recived;
        VanteoEventMark.BalloonProcess(Data.LevelStage);
        SaveData();
        return true;
    }

    /// <summary>For the first at the top.</summary>
    public int Coins => Stage.PropNum.FirstOrDefault();

    /// <inheritdoc cref="RoomRace{T}.TakePrize"/>
    internal IReadOnlyList<RewardFlight> TakePrize(int coins) => race.TakePrize([new(Prop.Coins, coins)]);

    IEnumerable<Stake> IStake.AtStake() => Counts && streak.AtStake > 0 ? [new(Balloon, $"-{streak.AtStake}")] : [];

    LevelStrip? ILevelStrip.Strip => !IsShowIcon() || IsOver || Data.IsEndAddProcess ? null
        : Data.IsStartRace ? new(Balloon, Title, $"#{GetRank()}") { Stage = "clouds", Panel = Standing }
        : !IsInviting ? null
        : new(Balloon, Title, I18N.Amount(Coins)) { IsWaiting = true, Stage = "clouds", Panel = Invitation };

    StandingStrip Standing() => new(Balloon, static back => UIBalloonFestivalView.OnShow(back), [.. race.Standing.Select(CardOf)]);

    (string, PlayerLook, string, bool) CardOf(BalloonFestivalItemData racer) =>
        (race.IsSelf(racer) ? UserModel.Instance.username : racer.PlayerName ?? "", LookOf(racer), $"{racer.PassLvCount}", race.IsSelf(racer));

    /// <summary>The player looks as he does now, the others as their room says.</summary>
    internal PlayerLook LookOf(BalloonFestivalItemData racer) =>
        race.IsSelf(racer) ? PlayerLook.Own : new(racer.Icon ?? "", racer.HeadFram, racer.FrontSolt, racer.BadgeNum);

    /// <summary>Before a level, while no race runs.</summary>
    StripCard Invitation() => StripCard.Waiting(Balloon, StripCard.Sum("coins", I18N.Amount(Coins)), Start, "ID944", Data.LevelStage).With(Gift);

    void Start(Action back)
    {
        if (!OnClickStart(() => UIBalloonFestivalView.OnShow(back))) back();
    }

    // In the hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 10, Balloon, OnBallon)
    {
        IsShown = IsShowIcon,
        Opens = "balloonrace",
        SecondsLeft = () => RoundLeft,
        Call = () => IsInviting ? I18N.GetText("ID32") : null,
        Progress = () => (Data.PassLvCount, Stage.PassLv),
        Rank = () => Data.IsStartRace ? GetRank() : 0,
        Dot = RedDotType.BallonFestival,
        IsReady = () => Data.IsEndAddProcess,
        Lands = [PosType.BF],
    };

    void OnBallon()
    {
        if (IsOver && Data.IsStartRace) ShowEnd();
        else if (IsOver)
        {
            ResultAcitity();
            UITipView.OnShow(I18N.GetText("ID524"));
        }
        else if (Data.IsStartRace || Data.IsClickStart) UIBalloonFestivalView.OnShow();
        else UIBFStartView.OnShow();
    }

    public override void Opened(AsyncQueue queue) => queue.push(next =>
    {
        this.Meet();
        StartAcivity();
        UIBFStartView.OnShow(next);
    });

    public override void Running(AsyncQueue queue)
    {
        race.Tick();
        if (Data.IsStartRace && (Data.IsEndAddProcess || Data.IsDropProcess)) queue.push(next => UIBalloonFestivalView.OnShow(next));
    }

    /// <summary>Who starts a level before he sees how the race has ended sees it at the next visit.</summary>
    public override void Ended(AsyncQueue queue)
    {
        if (Data.IsStartRace) queue.push(() => Data.IsUnlock, ShowEnd);
        else ResultAcitity();
    }

    /// <summary>The round's time is up before anybody has won the race.</summary>
    internal bool IsCutOff => Data is { IsUnlock: true, IsStartRace: true, IsEndAddProcess: false } && IsOver;

    /// <summary>The race ends with its round, and rivals where they are by now.</summary>
    internal void CutOff()
    {
        race.Tick();
        ResultAcitity();
    }

    void ShowEnd(Action? next = null)
    {
        CutOff();
        UIBalloonFestivalView.OnShow(next, isEnd: true);
    }

    /// <summary>A word beside the button when the top is near.</summary>
    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase != HallPhase.Last || ToGo is < 1 or > 3) return;
        queue.push(next =>
        {
            var button = UIHallView.Instance?.GetPosGameObjet(PosType.BF)?.GetAbove<EventButton>();
            if (button is not null) RewardTipsShow.OnShow(button, [], I18N.Format("ID906", ToGo), 3);
            next();
        });
    }

    public override void Pretend()
    {
        StartAcivity();
        Start([EventScenes.Rival(0, 0)]);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win a level", () =>
        {
            streak.Start();
            Win();
            UIGMView.GoOn();
        }) { Thing = Balloon },
        new("Lose a level", () =>
        {
            ((ILevelFollower)this).LevelStarted();
            UIGMView.GoOn();
        }),
        new("Let a rival win", () =>
        {
            if (Data.IsStartRace && Racers.LastOrDefault() is { } rival && !IsSelf(rival)) Arrive(rival);
            UIGMView.GoOn();
        }),
        new("Begin anew", () =>
        {
            this.Meet();
            StartAcivity();
            UIBFStartView.OnShow();
        }),
        new("Go to stage", 3, stage =>
        {
            this.Meet();
            StartAcivity();
            Data.LevelStage = Math.Clamp(stage, 1, Stages);
            SaveData();
            UIBFStartView.OnShow();
        }),
    ];
}
