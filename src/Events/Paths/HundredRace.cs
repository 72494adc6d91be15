namespace Tumbletray.Game;

/// <summary>What the player has yet to see of a race.</summary>
/// <param name="From">The step from which it goes on.</param>
/// <param name="To">Where the player is now; without news the same.</param>
/// <param name="HasFallen">He has lost and is out.</param>
public readonly record struct RaceNews(int From, int To, bool HasFallen)
{
    public bool IsStep => HasFallen || To > From;
}

/// <summary>A race as its pages see it.</summary>
public interface IHundredRace
{
    RaceLook Look { get; }

    IRaceRecord Record { get; }

    int Steps { get; }

    int Pot { get; }

    /// <summary>Until the player may join again after a loss.</summary>
    long WaitLeft { get; }

    /// <summary>The player has lost so late that the round ends before he may join again.</summary>
    bool IsOutForGood { get; }

    /// <inheritdoc cref="LiveEvent{T, D}.RoundLeft"/>
    long RoundLeft { get; }

    /// <summary>A level has brought something to see.</summary>
    bool HasNews { get; }

    /// <summary>Brings the player to the start, among 99 others.</summary>
    bool Join();

    /// <summary>How many are left after so many steps.</summary>
    /// <param name="isPastBoat">The boat that lies there has left with some of them.</param>
    int LeftAt(int step, bool isPastBoat = false);

    /// <summary>How many of them are shown.</summary>
    int ShownAt(int step);

    /// <summary>How many of those who are shown drop out with this step.</summary>
    int FallersAt(int step);

    /// <summary>What is new since the player has looked. Asked for once.</summary>
    RaceNews TakeNews();

    /// <summary>What the player may take home instead of going on; empty where there is no choice.</summary>
    IReadOnlyList<PropsClass> ShareAt(int step);

    /// <summary>The player takes it: the race is over for him.</summary>
    IReadOnlyList<RewardFlight> TakeShare();

    /// <summary>The player has answered, or has seen that he has won.</summary>
    void SeeAll();

    /// <summary>Shows the path as it is at the end of the round, which then is over for the player.</summary>
    void TellEnd(Action? next = null);

    /// <summary>The list of steps that explains the path; null when the player has seen it.</summary>
    string? Lesson { get; }
    void LearnLesson();
}

/// <summary>
/// A hundred racers, the player among them. Each level he wins is a step, a lost one puts him out and lets him wait; who makes the last
/// step shares the pot with all who are left. A level that begins is booked as lost already, and only its win takes that back; so nobody
/// saves a race by leaving. The pot is paid in the moment in which it is won, pages only tell of it.
/// </summary>
public abstract class HundredRace<T, D> : LiveEvent<T, D>, IHundredRace, IHallButton, ILevelFollower, ILevelSteps, IStake, ITesterCommands
    where T : HundredRace<T, D>, new() where D : class, IRaceRecord, new()
{
    const int Wait = 1800;

    /// <summary>Steps to the pot, or on a long way to the first boat.</summary>
    const int LeastSteps = 7;

    /// <summary>The step on which the player stood when the present level began; below 0 it doesn't count.</summary>
    int at = -1;

    bool hasMoved, hasFallen;

    public abstract RaceLook Look { get; }

    public abstract int Steps { get; }

    public abstract int Pot { get; }

    public IRaceRecord Record => Data;

    public bool HasNews => hasMoved || hasFallen;

    bool IsAtStake => at >= 0;

    private protected abstract ResChangeType Reason { get; }

    protected override bool IsMet { get => Data.IsMet; set => Data.IsMet = value; }

    /// <summary>Something else doesn't have the player's attention.</summary>
    private protected virtual bool IsFree => true;

    public override bool IsShowIcon() => base.IsShowIcon() && IsFree && Data is { IsOpen: true, IsRewardGet: false };

    // Rounds

    /// <summary>A new round, in which the player has yet to join.</summary>
    public virtual void BeginRound()
    {
        (Data.IsOpen, Data.IsRacing, Data.IsCd, Data.IsRewardGet) = (true, false, false, false);
        (Data.CurProcess, Data.LastProcess, Data.WaitsFrom, at) = (0, 0, 0, -1);
        Data.MakeFaces(0);
        SaveData();
    }

    void EndRound()
    {
        (Data.IsMet, Data.IsOpen, Data.IsRacing, Data.IsCd) = (false, false, false, false);
        (Data.CurProcess, Data.LastProcess) = (0, 0);
        SaveData();
    }

    public long WaitLeft
    {
        get
        {
            if (!Data.IsCd) return 0;
            long waited = Data.WaitsFrom - SecondsLeft;
            if (waited is >= 0 and < Wait) return Wait - waited;
            // Also when the round's end has moved.
            EndWait();
            return 0;
        }
    }

    public bool IsOutForGood => WaitLeft is > 0 and var wait && wait >= SecondsLeft;

    void EndWait()
    {
        (Data.IsCd, Data.WaitsFrom) = (false, 0);
        SaveData();
    }

    protected override long LeastTime => LeastSteps * TimeToWin;

    private protected bool IsInviting => CanJoin && HasTime;

    public bool CanJoin => IsShowIcon() && !Data.IsRacing && Data.CurProcess < Steps && WaitLeft == 0;

    public bool Join()
    {
        if (!CanJoin) return false;
        (Data.IsRacing, Data.CurProcess, Data.LastProcess) = (true, 0, 0);
        (hasMoved, hasFallen) = (false, false);
        Draw();
        SaveData();
        MarkJoined();
        return true;
    }

    void Draw()
    {
        var random = Host.Current.Random;
        Data.SubPlayer = DrawDrops(random);
        Data.MakeFaces(Places);
        int[] framed = [.. Enumerable.Range(0, Places - 1).OrderBy(_ => random.Next()).Take(random.Next(1, 4))];
        foreach (var face in Data.Faces) Renew(face, framed.Contains(face.soltNum));
    }

    /// <summary>How many faces are kept, the player's last.</summary>
    private protected abstract int Places { get; }

    private protected abstract List<int> DrawDrops(Random random);

    /// <summary>Nobody wears the player's picture: one finds oneself at a glance.</summary>
    static void Renew(RaceFace face, bool isFramed)
    {
        int icon = Host.Current.Random.Next(1, Utility.HeadIcons);
        if (icon >= int.Parse(Drivers.FaceOf(PlayerLook.Own.Icon))) icon++;
        (face.IconName, face.IconFrame) = ($"{icon}", isFramed ? 1 : 0);
    }

    private protected virtual void MarkJoined() { }

    private protected virtual void MarkStep(int step) { }

    private protected abstract void MarkEnd(int step);

    // The field

    /// <summary>How many groups drop out until so many steps are made; there may be others between them.</summary>
    private protected virtual int DropsUntil(int step) => step;

    public int LeftAt(int step, bool isPastBoat = false) =>
        RacePlan.LeftAfter(Data.SubPlayer, DropsUntil(step) + (isPastBoat && ShareAt(step).Count > 0 ? 1 : 0));

    public abstract int ShownAt(int step);

    public abstract int FallersAt(int step);

    public virtual IReadOnlyList<PropsClass> ShareAt(int step) => [];

    // Levels

    void ILevelFollower.LevelStarted()
    {
        (hasMoved, hasFallen, at) = (false, false, -1);
        if (!IsShowIcon() || !Data.IsRacing || Data.CurProcess >= Steps) return;
        // An older version may have kept another plan.
        if (Data.SubPlayer.Count != DropsUntil(Steps)) Draw();
        at = Data.CurProcess;
        (Data.IsRacing, Data.CurProcess, Data.LastProcess, Data.IsCd, Data.WaitsFrom) = (false, 0, at, true, SecondsLeft);
        SaveData();
    }

    /// <summary>A level counts if it was begun in time.</summary>
    private protected virtual bool CountsLate => true;

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        if (!IsAtStake || !CountsLate && SecondsLeft < 1) return [];
        (Data.IsRacing, Data.CurProcess, Data.LastProcess, Data.IsCd, Data.WaitsFrom) = (true, at + 1, at, false, 0);
        (hasMoved, at) = (true, -1);
        MarkStep(Data.CurProcess);
        if (Data.CurProcess >= Steps) Win();
        SaveData();
        return [];
    }

    void ILevelFollower.LevelLost()
    {
        if (!IsAtStake) return;
        hasFallen = true;
        GiveUp(at);
        SaveData();
    }

    IEnumerable<Stake> IStake.AtStake() => IsAtStake ? [new(Look.Emblem, $"{at}/{Steps}")] : [];

    /// <summary>The loss that the level's start has booked is certain.</summary>
    private protected virtual void GiveUp(int step) { }

    /// <summary>Who has made the last step is paid at once.</summary>
    private protected virtual void Win()
    {
        if (Data.IsRewardGet) return;
        (Data.IsRewardGet, Data.IsRacing) = (true, false);
        foreach (var flight in RewardFlight.Grant([new(Prop.Coins, RacePlan.ShareOf(Pot, Data.SubPlayer))], Reason)) UIFlyRewardView.Bring(flight);
        MarkEnd(Steps);
    }

    public IReadOnlyList<RewardFlight> TakeShare()
    {
        int step = Data.CurProcess;
        if (Data.IsRewardGet || ShareAt(step) is not { Count: > 0 } share) return [];
        (Data.IsRewardGet, Data.IsRacing) = (true, false);
        SeeAll();
        MarkEnd(step);
        return RewardFlight.Grant(share, ReasonOf(step));
    }

    private protected virtual ResChangeType ReasonOf(int step) => Reason;

    public RaceNews TakeNews()
    {
        (hasMoved, bool fell) = (false, hasFallen);
        if (fell)
        {
            int from = Math.Max(at, 0);
            (hasFallen, at, Data.LastProcess) = (false, -1, 0);
            SaveData();
            return new(from, from, HasFallen: true);
        }
        int to = Data.CurProcess;
        // Of several new steps only the last one is played.
        var news = new RaceNews(Math.Clamp(Data.LastProcess, to - 1, to), to, HasFallen: false);
        // What asks for an answer, or has been won, comes again until it has been seen to the end.
        if (to < Steps && (!news.IsStep || ShareAt(to).Count == 0)) SeeAll();
        return news;
    }

    public void SeeAll()
    {
        if (Data.IsRewardGet) Data.CurProcess = 0;
        if (Data.LastProcess == Data.CurProcess) return;
        Data.LastProcess = Data.CurProcess;
        SaveData();
    }

    public abstract string? Lesson { get; }

    public abstract void LearnLesson();

    // Around levels and in the hall

    /// <summary>Of several paths on which the player has moved only the first is shown.</summary>
    void ILevelSteps.AddSteps(LevelMoment moment, AsyncQueue queue)
    {
        bool isDue = moment == LevelMoment.Leaving && hasMoved || moment == LevelMoment.Lost && hasFallen;
        if (isDue && Features.Who<IHundredRace>().First(static race => race.HasNews) == this) queue.push(next => ShowPath(next));
    }

    internal abstract void ShowPath(Action? next = null, bool isEnd = false, bool isVisit = false);

    protected abstract void Invite(Action? next = null);

    /// <summary>Something waits on the path: a choice, or a victory that hasn't been celebrated.</summary>
    bool IsAwaited => Data.CurProcess > Data.LastProcess && (Data.CurProcess >= Steps || ShareAt(Data.CurProcess).Count > 0);

    HallButton IHallButton.HallButton => new(HallSide.Right, Look.ButtonPlace, Look.Emblem, () =>
    {
        if (Data.IsRacing) ShowPath(isVisit: true);
        else Invite();
    })
    {
        Opens = Look.Place,
        IsShown = IsShowIcon,
        SecondsLeft = () => WaitLeft is > 0 and var wait ? Math.Min(wait, SecondsLeft) : SecondsLeft,
        Call = () => IsInviting ? I18N.GetText("ID32") : null,
        Progress = () => (Data.CurProcess, Steps),
        Dot = Dot,
    };

    public override void Earned(AsyncQueue queue)
    {
        if (IsAwaited) queue.push(next => ShowPath(next));
    }

    public override void Opened(AsyncQueue queue)
    {
        if (IsFree) queue.push(next =>
        {
            this.Meet();
            BeginRound();
            Invite(next);
        });
    }

    public void TellEnd(Action? next = null)
    {
        if (Data.IsRacing) MarkEnd(Data.CurProcess);
        ShowPath(() =>
        {
            EndRound();
            next?.Invoke();
        }, isEnd: true);
    }

    public override void Ended(AsyncQueue queue)
    {
        if (Data is { IsRacing: true, CurProcess: > 0 } || IsAwaited)
        {
            queue.push(next => TellEnd(next));
            // Whoever comes every other day, as the glacier does, races on with his first level.
            if (HasTime) Opened(queue);
        }
        else
        {
            bool hasRaced = Data is { IsRewardGet: false, Faces.Count: > 0 };
            if (Data.IsRacing) MarkEnd(0);
            EndRound();
            // Who never joined isn't told that it is over.
            if (!HasTime && hasRaced) queue.push(next => UIEventEnd.OnShow(new(Look.TitleId, Look.Stage, Look.Emblem, "ID33816") { IsOpen = true }, next));
        }
    }

    public override void Pretend()
    {
        BeginRound();
        Join();
        Data.CurProcess = Data.LastProcess = 3;
    }

    // For testers

    public virtual IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Begin anew", () =>
        {
            this.Meet();
            BeginRound();
            Invite();
        }) { Thing = Look.Emblem },
        new("Win a level", 1, levels =>
        {
            if (CanJoin) Join();
            for (int i = 0; i < levels; i++) Play(isWon: true);
            ShowTested();
        }),
        new("Lose a level", () =>
        {
            Play(isWon: false);
            ShowTested();
        }),
        new("End the wait", EndWait),
    ];

    /// <summary>Who has never raced has nobody to be seen with.</summary>
    void ShowTested()
    {
        if (Data.Faces.Count > 0) ShowPath();
        else UITipView.OnShow("Nobody races here yet: begin it, and end what is in its way");
    }

    internal void Play(bool isWon)
    {
        ILevelFollower level = this;
        level.LevelStarted();
        if (isWon) _ = level.LevelWon();
        else level.LevelLost();
    }
}
