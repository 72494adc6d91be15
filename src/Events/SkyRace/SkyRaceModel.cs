namespace Tumbletray.Game;

public enum ResultState
{
    ResultState_NONE,
    ResultState_WIN,

    /// <summary>The player was away for so long that others have arrived.</summary>
    ResultState_jiashuju,
    ResultState_Other,
}

public class PlayerSkyRace : AcictyInfo
{
    /// <summary>What the player has seen.</summary>
    public int LastAcititySorce { get; set; }
}

/// <summary>Who wins the most levels in a room of players.</summary>
public class SkyRaceData : IRoomRecord
{
    public bool IsUnlock { get; set; }
    /// <summary>What the player has seen.</summary>
    public int LastProcess { get; set; }
    public int Process { get; set; }
    public ResultState RecivedStates { get; set; }
    public Dictionary<string, PlayerSkyRace> PlayerSkyRaces { get; set; } = [];
    /// <summary>When the others were last looked at.</summary>
    public long CheckTime { get; set; }
    public bool IsUnFirst { get; set; }
    public string? RoomId { get; set; }
    public long EndTime { get; set; }
    public bool IsRaceing { get; set; }
    public bool IsClickStart { get; set; }
}

/// <summary>
/// Five paper planes and ten levels. The first three at the finish line win; with them the race is over, and another one may begin. The
/// player is paid in the moment in which he arrives, and <see cref="TakeResult"/> closes a race exactly once.
/// </summary>
public sealed class SkyRaceModel : LiveEvent<SkyRaceModel, SkyRaceData>, IHallButton, ILevelFollower, ILevelStrip, ITesterCommands
{
    public const int MaxPassLv = 10;

    /// <summary>So many places win something.</summary>
    public const int Winners = 3;

    const int Away = 3600;

    const string Plane = "skyracer_red", Title = "ID30308";

    readonly Race race = new();

    public override KXCOPSNode Node => KXCOPSNode.ps_skyRush;

    protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    protected override RedDotType? Dot => RedDotType.SkyRace;

    /// <summary>A race waits to be started.</summary>
    protected override int Waiting => IsShowIcon() && IsInviting ? 1 : 0;

    protected override SkyRaceData NewRecord() => new() { RoomId = "" };

    static SkyRaceContoller Tables => SkyRaceContoller.Instance;

    // How it stands

    public override bool IsShowIcon() => Data.IsUnlock && VanteoSdkManager.Instance.IsExsitGet(Node);

    protected override long RoundEnd => Data.EndTime;

    bool IsOver => RoundLeft < 1;

    protected override long LeastTime => MaxPassLv * TimeToWin;

    bool IsInviting => !Data.IsRaceing && !IsOver && HasTime;

    public bool IsDecided => Data.RecivedStates != ResultState.ResultState_NONE;

    /// <summary>The race is decided, and the player hasn't been told how.</summary>
    bool HasResult => Data.IsRaceing && IsDecided;

    bool Counts => Data is { IsUnlock: true, IsRaceing: true } && !IsDecided && !IsOver;

    /// <summary>By lane: the player first, the others as they came.</summary>
    public IReadOnlyList<PlayerSkyRace> Racers => [.. Data.PlayerSkyRaces.Values];

    /// <summary>The best first.</summary>
    public IReadOnlyList<PlayerSkyRace> Standing => race.Standing;

    public bool IsSelf(PlayerSkyRace racer) => race.IsSelf(racer);

    /// <summary>The player's place.</summary>
    public int Rank => Math.Max(race.Place, 1);

    /// <inheritdoc cref="RoomRace{T}.Follow"/>
    internal void Follow(Lifecycle owner, Action heard) => race.Follow(owner, heard);

    /// <summary>What a place wins.</summary>
    public static IReadOnlyList<PropsClass> Prize(int place) =>
        Tables.GetSkyRaceRewardConfigDB(place) is { } row ? PropsClass.Pair(row.RewardsList, row.RewardsCount) : [];

    // Rounds and races

    /// <summary>A round begins.</summary>
    public void RefreshData()
    {
        Data.IsUnlock = true;
        Clear();
    }

    void Clear()
    {
        (Data.IsRaceing, Data.IsClickStart, Data.RecivedStates) = (false, false, ResultState.ResultState_NONE);
        (Data.CheckTime, Data.LastProcess) = (0, 0);
        Data.EndTime = GameTime.Seconds + SecondsLeft;
        race.Clear();
    }

    /// <summary>The player wants to race. Answers whether there is time for it.</summary>
    public bool OnClickStart()
    {
        if (!IsShowIcon() || SecondsLeft < 1) return false;
        if (!Data.IsRaceing && !Data.IsClickStart) Clear();
        Data.IsClickStart = true;
        SaveData();
        return true;
    }

    /// <summary>Brings the player into a race or, if there is one, up to date.</summary>
    /// <param name="call">Whether there are others to see.</param>
    public void Join(Action<bool> call)
    {
        if (Counts || Data is { IsUnlock: true, IsClickStart: true } && !IsOver) race.Join(_ => call(Data.PlayerSkyRaces.Count > 1));
        else call(Data.IsRaceing);
    }

    /// <summary>A race against these players, wherever they come from.</summary>
    internal void Start(IReadOnlyList<AcictyInfo> members)
    {
        OnClickStart();
        race.Play(members);
    }

    /// <summary>The player has seen how far everybody is.</summary>
    public void OnOpenView()
    {
        Data.LastProcess = Data.Process;
        foreach (var racer in Data.PlayerSkyRaces.Values) racer.LastAcititySorce = racer.AcititySorce;
        SaveData();
    }

    /// <summary>A decided race is closed: the player's place if he has won, else 0. Null when there is none.</summary>
    public int? TakeResult()
    {
        if (!HasResult) return null;
        // What is raced from now on belongs to the next round, which the player hasn't met yet.
        if (IsOver) ResultAcitity();
        else EndCurStageRace();
        return Data.RecivedStates == ResultState.ResultState_WIN ? Rank : 0;
    }

    void EndCurStageRace()
    {
        (Data.IsRaceing, Data.IsClickStart) = (false, false);
        SaveData();
        VanteoEventMark.SkyActEnd(Data.Process, Rank);
    }

    /// <summary>The round is over.</summary>
    void ResultAcitity()
    {
        if (Data.IsRaceing) EndCurStageRace();
        (Data.IsUnlock, Data.IsUnFirst) = (false, false);
        SaveData();
    }

    // Rivals

    sealed class Race() : RoomRace<PlayerSkyRace>(QZAcititySkyRaceMgr.Instance)
    {
        static SkyRaceModel Event => Instance;

        protected override Dictionary<string, PlayerSkyRace> Racers => Event.Data.PlayerSkyRaces;

        protected override int OwnScore { get => Event.Data.Process; set => Event.Data.Process = value; }

        protected override long EndTime => Event.Data.EndTime;

        protected override bool Counts => Event.Counts;

        protected override bool IsDecided => Event.IsDecided;

        protected override void Save() => Event.SaveData();

        protected override void Entered()
        {
            Event.Data.IsRaceing = true;
            VanteoEventMark.SkyActStart();
        }

        /// <summary>Nobody waits for who has been away for an hour.</summary>
        protected override bool MoveRivals()
        {
            var data = Event.Data;
            var (last, now) = (data.CheckTime, GameTime.Seconds);
            data.CheckTime = now;
            if (!Counts) return false;
            var others = Racers.Values.Where(racer => !IsSelf(racer)).ToArray();
            if (last > 0 && now - last > Away && others.Length >= Winners && others.Count(HasArrived) < Winners)
            {
                for (int i = 0; i < Winners; i++) Lift(others[i], MaxPassLv, now - i);
                data.RecivedStates = ResultState.ResultState_jiashuju;
            }
            else if (others.Count(HasArrived) >= Winners) data.RecivedStates = ResultState.ResultState_Other;
            return Event.IsDecided;

            static bool HasArrived(PlayerSkyRace racer) => racer.AcititySorce >= MaxPassLv;
        }
    }

    // Levels

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        if (!Counts) return [];
        OnAddProcess(1);
        Bring(Plane, 1, PosType.SkyRace);
        return [new(Plane, $"{Data.Process}/{MaxPassLv}")];
    }

    internal void OnAddProcess(int wins)
    {
        race.Count(Math.Min(Data.Process + wins, MaxPassLv));
        VanteoEventMark.SkyActPro(Data.Process);
        if (Data.Process < MaxPassLv) return;
        Data.RecivedStates = ResultState.ResultState_WIN;
        race.Pay(Prize(Rank), ReasonOf(Rank));
        SaveData();
    }

    /// <inheritdoc cref="RoomRace{T}.TakePrize"/>
    internal IReadOnlyList<RewardFlight> TakePrize(int place) => race.TakePrize(Prize(place));

    static ResChangeType ReasonOf(int place) => ResChangeType.SkyRaceRank1 + Math.Clamp(place, 1, Winners) - 1;

    LevelStrip? ILevelStrip.Strip
    {
        get
        {
            if (!IsShowIcon() || IsOver) return null;
            if (Data.IsRaceing) return IsDecided ? null : new(Plane, Title, $"#{Rank}") { Stage = "clouds", Panel = Rivals };
            return IsInviting ? new(Plane, Title, I18N.GetText("ID32")) { IsWaiting = true, Stage = "clouds", Panel = Invitation } : null;
        }
    }

    StripCard Invitation() =>
        StripCard.Waiting(Plane, new Image { Sprite = Things.LargePortrait("chest_gold"), Size = new(190) }, Open, "ID840", MaxPassLv);

    StandingStrip Rivals() =>
        new(Plane, Open, [.. Standing.Select(racer => (racer.UseName, racer.Look, $"{racer.AcititySorce}", IsSelf(racer)))]);

    // In the hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 60, Plane, () => Open())
    {
        IsShown = IsShowIcon,
        Opens = "skyrace",
        SecondsLeft = () => RoundLeft,
        Call = () => IsInviting ? I18N.GetText("ID32") : null,
        Badge = () => Data.IsRaceing ? $"#{Rank}" : "?",
        Dot = RedDotType.SkyRace,
        IsReady = () => HasResult,
        Lands = [PosType.SkyRace],
    };

    /// <summary>The race, or the invitation to one.</summary>
    void Open(Action? closed = null)
    {
        if (HasResult || !IsOver && (Data.IsRaceing || Data.IsClickStart)) UISkyRaceView.OnShow(closed);
        else if (!IsOver) UISkyRaceStartView.OnShow(closed);
        else if (Data.IsRaceing) TellEnd(closed);
        else
        {
            ResultAcitity();
            UITipView.OnShow(I18N.GetText("ID524"));
            closed?.Invoke();
        }
    }

    /// <summary>The round's time is up before anybody has won the race.</summary>
    internal bool IsCutOff => Data.IsRaceing && !IsDecided && IsOver;

    /// <summary>Closes such a race and tells the player so.</summary>
    internal void TellEnd(Action? next = null)
    {
        ResultAcitity();
        UIEventEnd.OnShow(new(Title, "clouds", Plane, "ID33816") { IsFree = true, IsOpen = true }, next);
    }

    public override void Opened(AsyncQueue queue) => queue.push(next =>
    {
        this.Meet();
        RefreshData();
        UISkyRaceStartView.OnShow(next);
    });

    public override void Running(AsyncQueue queue)
    {
        if (Counts) race.Tick();
        ShowResult(queue);
    }

    /// <summary>A race that nobody has won yet ends with the round, and the player is told so in its turn, unless there is time for the next one already.</summary>
    public override void Ended(AsyncQueue queue)
    {
        if (HasResult) ShowResult(queue);
        else if (IsCutOff && !HasTime) queue.push(() => IsCutOff, TellEnd);
        else ResultAcitity();
    }

    void ShowResult(AsyncQueue queue)
    {
        if (HasResult) queue.push(() => HasResult, UISkyRaceView.OnShow);
    }

    public override void Pretend()
    {
        RefreshData();
        Start([.. Enumerable.Range(0, 4).Select(static i => EventScenes.Rival(i, i * 2))]);
        OnAddProcess(5);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", 5, wins =>
        {
            if (Counts) OnAddProcess(wins);
            UIGMView.GoOn();
        }) { Thing = Plane },
        new("Let three others arrive", () =>
        {
            Data.CheckTime = 1;
            race.Tick();
            UIGMView.GoOn();
        }),
        new("Begin anew", () =>
        {
            this.Meet();
            RefreshData();
            UISkyRaceStartView.OnShow();
        }),
    ];
}
