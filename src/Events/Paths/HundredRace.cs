namespace Tumbletray.Game;

/// <summary>What has happened in a race since the player last looked.</summary>
/// <param name="From">The step from which the animation starts.</param>
/// <param name="To">The step that the player has reached. Without news, and after a loss, it equals <paramref name="From"/>.</param>
/// <param name="HasFallen">Whether the player has lost a level and is out of the race.</param>
public readonly record struct RaceNews(int From, int To, bool HasFallen)
{
    public bool IsStep => HasFallen || To > From;
}

/// <summary>A race of a hundred players, as its pages see it.</summary>
public interface IHundredRace
{
    RaceLook Look { get; }

    IRaceRecord Record { get; }

    int Steps { get; }

    int Pot { get; }

    /// <summary>Seconds until the player may join again after a loss; 0 without a wait.</summary>
    long WaitLeft { get; }

    /// <summary>Whether the wait after a loss lasts longer than the round.</summary>
    bool IsOutForGood { get; }

    /// <inheritdoc cref="LiveEvent{T, D}.RoundLeft"/>
    long RoundLeft { get; }

    /// <summary>Whether the player has won or lost a level of the race and hasn't seen the result on the path.</summary>
    bool HasNews { get; }

    /// <summary>Puts the player at the start, among 99 others. Returns false if the player can't join now.</summary>
    bool Join();

    /// <summary>Returns how many racers are left after a number of steps.</summary>
    /// <param name="isPastBoat">Whether the racers who left with the boat at this step are subtracted, too.</param>
    int LeftAt(int step, bool isPastBoat = false);

    /// <summary>Returns how many of the remaining racers are shown.</summary>
    int ShownAt(int step);

    /// <summary>Returns how many of the shown racers drop out in this step.</summary>
    int FallersAt(int step);

    /// <summary>
    /// Returns what has happened since the player last looked, and marks it as seen. A victory or an open choice comes again until
    /// <see cref="SeeAll"/> is called.
    /// </summary>
    RaceNews TakeNews();

    /// <summary>
    /// Returns the rewards that the player can take home at a step instead of going on. Empty if there is no such choice.
    /// </summary>
    IReadOnlyList<PropsClass> ShareAt(int step);

    /// <summary>Grants these rewards, which ends the race for the player.</summary>
    IReadOnlyList<RewardFlight> TakeShare();

    /// <summary>Marks everything as seen, after the player has made a choice or has watched the victory.</summary>
    void SeeAll();

    /// <summary>Shows the final state of the path, then ends the round for the player.</summary>
    void TellEnd(Action? next = null);

    /// <summary>The name of the tutorial that explains the path; null if the player has seen it.</summary>
    string? Lesson { get; }
    void LearnLesson();
}

/// <summary>
/// A race of a hundred players, of whom only one is real. Each won level is a step forward, and a lost level puts the player out of the
/// race for a while. All racers who make the last step share the pot. Each level is saved as lost when it starts, and only a win reverts
/// this, so quitting the game counts as a loss. The pot is paid at the moment of the win; the pages only show it.
/// </summary>
public abstract class HundredRace<T, D> : LiveEvent<T, D>, IHundredRace, IHallButton, ILevelFollower, ILevelSteps, IStake, ITesterCommands
    where T : HundredRace<T, D>, new() where D : class, IRaceRecord, new()
{
    const int Wait = 1800;

    /// <summary>The number of steps to the pot or, on a long way, to the first boat.</summary>
    const int LeastSteps = 7;

    /// <summary>The player's step when the current level started; -1 if the level doesn't count.</summary>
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

    /// <summary>Whether the race may run now. It can take turns with another event.</summary>
    private protected virtual bool IsFree => true;

    public override bool IsShowIcon() => base.IsShowIcon() && IsFree && Data is { IsOpen: true, IsRewardGet: false };

    // Rounds

    /// <summary>Starts a new round, which the player has yet to join.</summary>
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
            // The wait is over, or the schedule has moved the end of the round.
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

    /// <summary>The number of racers whose pictures are saved. The last one stands for the player and is never shown.</summary>
    private protected abstract int Places { get; }

    private protected abstract List<int> DrawDrops(Random random);

    /// <summary>Draws a random picture for a racer. It never draws the player's own, so that players find themselves at a glance.</summary>
    static void Renew(RaceFace face, bool isFramed)
    {
        int icon = Host.Current.Random.Next(1, Utility.HeadIcons);
        if (icon >= int.Parse(Drivers.FaceOf(PlayerLook.Own.Icon))) icon++;
        (face.IconName, face.IconFrame) = ($"{icon}", isFramed ? 1 : 0);
    }

    private protected virtual void MarkJoined() { }

    private protected virtual void MarkStep(int step) { }

    private protected abstract void MarkEnd(int step);

    // Racers left

    /// <summary>
    /// Returns how many groups of racers have dropped out after a number of steps. There can be more groups than steps, because some racers
    /// leave by boat.
    /// </summary>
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
        // An older version of the game may have saved a plan of another length.
        if (Data.SubPlayer.Count != DropsUntil(Steps)) Draw();
        at = Data.CurProcess;
        (Data.IsRacing, Data.CurProcess, Data.LastProcess, Data.IsCd, Data.WaitsFrom) = (false, 0, at, true, SecondsLeft);
        SaveData();
    }

    /// <summary>Whether a level that started in time also counts if it is won after the end of the round.</summary>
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

    /// <summary>Called when the player gives up the level, which makes the saved loss final.</summary>
    private protected virtual void GiveUp(int step) { }

    /// <summary>Pays the player's share of the pot after the last step, once.</summary>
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
        // If there are several new steps, only the last one is animated.
        var news = new RaceNews(Math.Clamp(Data.LastProcess, to - 1, to), to, HasFallen: false);
        // A choice or a victory is shown again until the player has dealt with it.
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

    // After levels and in the hall

    /// <summary>Shows the path after a level. If the player has news in several races, only the first race is shown.</summary>
    void ILevelSteps.AddSteps(LevelMoment moment, AsyncQueue queue)
    {
        bool isDue = moment == LevelMoment.Leaving && hasMoved || moment == LevelMoment.Lost && hasFallen;
        if (isDue && Features.Who<IHundredRace>().First(static race => race.HasNews) == this) queue.push(next => ShowPath(next));
    }

    internal abstract void ShowPath(Action? next = null, bool isEnd = false, bool isVisit = false);

    protected abstract void Invite(Action? next = null);

    /// <summary>Whether the player has to make a choice on the path or hasn't seen the victory yet.</summary>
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
            // The next round may already be running. It opens on the same visit, so that the player's next level counts in it.
            if (HasTime) Opened(queue);
        }
        else
        {
            bool hasRaced = Data is { IsRewardGet: false, Faces.Count: > 0 };
            if (Data.IsRacing) MarkEnd(0);
            EndRound();
            // Players who never joined aren't told that the race is over.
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

    /// <summary>Shows the path after a tester command, if the player has joined the race in this round.</summary>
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
