namespace Tumbletray.Game;

/// <summary>What has happened in a race since the player last looked.</summary>
/// <param name="From">The step from which the animation starts.</param>
/// <param name="To">The step that the player has reached. Without news, and after a loss, it equals <paramref name="From"/>.</param>
/// <param name="HasFallen">Whether the player has lost a level and is out of the race.</param>
public readonly record struct RaceNews(int From, int To, bool HasFallen)
{
    /// <summary>Whether there is a step or a loss to animate.</summary>
    public bool HasChange => HasFallen || To > From;
}

/// <summary>
/// A race of a hundred players, as its pages see it. On a long path, a boat waits at some steps. It offers a reward to players who leave the
/// race there.
/// </summary>
public interface IHundredRace
{
    RaceTheme Theme { get; }

    /// <summary>
    /// Whether the player is in the race. False during a level that counts, because that is saved as lost until it is won.
    /// </summary>
    bool IsRacing { get; }

    /// <summary>The player's step.</summary>
    int Step { get; }

    /// <summary>The number of steps to the goal.</summary>
    int StepCount { get; }

    /// <summary>The coins that all racers who reach the goal share.</summary>
    int Pot { get; }

    /// <summary>The coins for each racer who reaches the goal.</summary>
    int PotShare { get; }

    /// <summary>The pictures of some racers.</summary>
    IReadOnlyList<RaceFace> Faces { get; }

    /// <summary>Seconds until the player may join again after a loss; 0 without a wait.</summary>
    long WaitSecondsLeft { get; }

    /// <summary>Whether the wait after a loss lasts longer than the round.</summary>
    bool IsOutForRound { get; }

    /// <summary>
    /// The seconds left in the player's round; 0 after its end. <see cref="LiveEvent{TModel, TData}.ScheduledSecondsLeft"/> may then already count the
    /// next round.
    /// </summary>
    long RoundSecondsLeft { get; }

    /// <summary>Whether the player has won or lost a level of the race and hasn't seen the result on the path.</summary>
    bool HasNews { get; }

    /// <summary>Puts the player at the start, among 99 others. Returns false if the player can't join now.</summary>
    bool Join();

    /// <summary>Returns how many racers are left after a number of steps.</summary>
    /// <param name="isPastBoat">Whether the racers who left with the boat at this step are subtracted, too.</param>
    int RacersLeftAt(int step, bool isPastBoat = false);

    /// <summary>Returns how many of the remaining racers are shown.</summary>
    /// <param name="isPastBoat">See <see cref="RacersLeftAt"/>.</param>
    int RacersShownAt(int step, bool isPastBoat = false);

    /// <summary>Returns how many of the shown racers drop out in this step.</summary>
    int ShownDropoutsAt(int step);

    /// <summary>
    /// Returns what has happened since the player last looked, and marks it as seen. A victory or an open choice comes again until
    /// <see cref="MarkAllAsSeen"/> is called.
    /// </summary>
    RaceNews TakeNews();

    /// <summary>
    /// Returns the rewards that the player can take home at a step instead of going on. Empty if there is no such choice.
    /// </summary>
    IReadOnlyList<ItemAmount> BoatRewardsAt(int step);

    /// <summary>Grants the rewards in the boat at the player's step, which ends the race for the player.</summary>
    IReadOnlyList<RewardFlight> ClaimBoatRewards();

    /// <summary>Marks everything as seen, after the player has made a choice or has watched the victory.</summary>
    void MarkAllAsSeen();

    /// <summary>Shows the final state of the path, then ends the round for the player.</summary>
    void ShowEnd(Action? next = null);

    /// <summary>The name of the tutorial that explains the path; null if the player has seen it.</summary>
    string? PendingTutorial { get; }

    void MarkTutorialAsSeen();
}

/// <summary>
/// A race of a hundred players, of whom only one is real. Each won level is a step forward, and a lost level puts the player out of the
/// race for a while. All racers who make the last step share the pot. Each level is saved as lost when it starts, and only a win reverts
/// this, so quitting the game counts as a loss. The pot is paid at the moment of the win; the pages only show it.
/// </summary>
public abstract partial class HundredRace<TModel, TData> : LiveEvent<TModel, TData>, IHundredRace, ILevelObserver
    where TModel : HundredRace<TModel, TData>, new() where TData : class, IRaceRecord, new()
{
    /// <summary>
    /// How long the player has to wait after a loss. The wait counts from the start of the lost level, because the level is saved as lost
    /// then.
    /// </summary>
    const int WaitSeconds = 1800;

    /// <summary>The player's step when the current level started; null if the level doesn't count.</summary>
    int? stepAtStake;

    /// <summary>Whether the player has won a level and hasn't seen the new step on the path.</summary>
    bool hasMoved;

    /// <summary>The step from which the player has fallen by losing a level; null if there is no fall to show on the path.</summary>
    int? fallenFrom;

    public abstract int StepCount { get; }

    public abstract int Pot { get; }

    public int PotShare => RacePlan.PotShare(Pot, Data.DropoutCounts);

    public IReadOnlyList<RaceFace> Faces => Data.Faces;

    public bool IsRacing => Data.IsRacing;

    public int Step => Data.Step;

    /// <summary>Whether the prize has been paid. The player can't race again in this round.</summary>
    private protected bool HasPrize => Data.HasPrize;

    /// <summary>The reason for paying the pot, for statistics.</summary>
    private protected abstract ChangeReason Reason { get; }

    /// <summary>Players take part from the introduction on, even if they haven't joined the race yet.</summary>
    protected override bool IsTakingPart { get => Data.IsTakingPart; set => Data.IsTakingPart = value; }

    /// <summary>Whether the race may run now. False while an event is running that replaces it.</summary>
    private protected virtual bool MayRun => true;

    public override bool IsShownInHall() => IsOpen && MayRun && !HasPrize;

    // Rounds

    /// <summary>Starts a new round, which the player has yet to join.</summary>
    public virtual void BeginRound()
    {
        this.MarkAsIntroduced();
        Data.IsRacing = false;
        Data.IsWaiting = false;
        Data.HasPrize = false;
        Data.Step = 0;
        Data.SeenStep = 0;
        Data.SecondsLeftAtLoss = 0;
        stepAtStake = null;
        fallenFrom = null;
        Data.MakeFaces(count: 0);
        SaveData();
    }

    public override void EndRound()
    {
        Data.IsRacing = false;
        Data.IsWaiting = false;
        Data.Step = 0;
        Data.SeenStep = 0;
        base.EndRound();
    }

    private protected override void OnFirstUse() => EventGlobal.AddEvent(EventGlobal.EverySecond, _ => CheckWait());

    public long WaitSecondsLeft
    {
        get
        {
            if (!Data.IsWaiting) return 0;
            // Both are seconds until the end of the round, so their difference is the time since the start of the lost level.
            long waited = Data.SecondsLeftAtLoss - ScheduledSecondsLeft;
            // The schedule may also have moved the end of the round. That ends the wait.
            return waited is >= 0 and < WaitSeconds ? WaitSeconds - waited : 0;
        }
    }

    public bool IsOutForRound => WaitSecondsLeft is > 0 and var wait && wait >= ScheduledSecondsLeft;

    /// <summary>Ends the wait in the saved record when its time is over. Otherwise a later round could look like a part of it.</summary>
    void CheckWait()
    {
        if (Data.IsWaiting && WaitSecondsLeft == 0) EndWait();
    }

    void EndWait()
    {
        Data.IsWaiting = false;
        Data.SecondsLeftAtLoss = 0;
        SaveData();
    }

    // Reaching the first reward is enough: on a short path it is at the goal, on a long one in the first boat.
    protected override long SecondsNeeded => RacePlan.SectionSteps * SecondsToWinLevel;

    private protected bool ShouldInvite => CanJoin && HasTimeToWin;

    public bool CanJoin => IsShownInHall() && !IsRacing && Step < StepCount && WaitSecondsLeft == 0;

    public bool Join()
    {
        if (!CanJoin) return false;
        CheckWait();
        Data.IsRacing = true;
        Data.Step = 0;
        Data.SeenStep = 0;
        hasMoved = false;
        fallenFrom = null;
        PickRacers();
        SaveData();
        ReportJoined();
        return true;
    }

    void PickRacers()
    {
        var random = Host.Current.Random;
        Data.DropoutCounts = PickDropoutCounts(random);
        Data.MakeFaces(SavedFaceCount);
        // One to three racers have a special frame around their picture.
        int[] framed = [.. Enumerable.Range(0, SavedFaceCount - 1).OrderBy(_ => random.Next()).Take(random.Next(1, 4))];
        foreach (var face in Data.Faces) PickFace(face, framed.Contains(face.soltNum));
    }

    /// <summary>The number of racers whose pictures are saved. The last one stands for the player and is never shown.</summary>
    private protected abstract int SavedFaceCount { get; }

    /// <summary>Picks at random how many racers drop out in each group. See <see cref="DropoutGroupsUntil"/>.</summary>
    private protected abstract List<int> PickDropoutCounts(Random random);

    /// <summary>Picks a random picture for a racer, but never the player's own, so that players find themselves at a glance.</summary>
    static void PickFace(RaceFace face, bool isFramed)
    {
        // The upper limit is exclusive, so this picks from one picture fewer than there are. The player's own is then skipped.
        int icon = Host.Current.Random.Next(1, Utility.HeadIconCount);
        if (icon >= int.Parse(RacerFaces.FaceOf(PlayerLook.Own.Icon))) icon++;
        face.IconName = $"{icon}";
        face.IconFrame = isFramed ? 1 : 0;
    }

    // Reports to analytics

    private protected virtual void ReportJoined() { }

    private protected virtual void ReportStep(int step) { }

    private protected abstract void ReportEnd(int step);

    // Racers left

    /// <summary>
    /// Returns how many groups of racers have dropped out after a number of steps. There can be more groups than steps, because some racers
    /// leave by boat.
    /// </summary>
    private protected virtual int DropoutGroupsUntil(int step) => step;

    public int RacersLeftAt(int step, bool isPastBoat = false)
    {
        int groups = DropoutGroupsUntil(step);
        if (isPastBoat && BoatRewardsAt(step).Count > 0) groups++;
        return RacePlan.RacersLeftAfter(Data.DropoutCounts, groups);
    }

    public abstract int RacersShownAt(int step, bool isPastBoat = false);

    public abstract int ShownDropoutsAt(int step);

    public virtual IReadOnlyList<ItemAmount> BoatRewardsAt(int step) => [];

    // Levels

    void ILevelObserver.LevelStarted()
    {
        hasMoved = false;
        fallenFrom = null;
        stepAtStake = null;
        if (!IsShownInHall() || !IsRacing || Step >= StepCount) return;
        // An older version of the game may have saved a plan of another length.
        if (Data.DropoutCounts.Count != DropoutGroupsUntil(StepCount)) PickRacers();
        stepAtStake = Step;
        SaveAsLost(Step);
    }

    /// <summary>Saves the level of a step as lost. A win reverts this.</summary>
    void SaveAsLost(int step)
    {
        Data.IsRacing = false;
        Data.Step = 0;
        Data.SeenStep = step;
        Data.IsWaiting = true;
        Data.SecondsLeftAtLoss = ScheduledSecondsLeft;
        SaveData();
    }

    /// <summary>Whether a level that started in time also counts if it is won after the end of the round.</summary>
    private protected virtual bool CountsLateWins => true;

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        bool isTooLate = !CountsLateWins && ScheduledSecondsLeft < 1;
        if (stepAtStake is not { } step || isTooLate) return [];
        Data.IsRacing = true;
        Data.Step = step + 1;
        Data.SeenStep = step;
        Data.IsWaiting = false;
        Data.SecondsLeftAtLoss = 0;
        hasMoved = true;
        stepAtStake = null;
        ReportStep(Step);
        if (Step >= StepCount) PayPot();
        SaveData();
        return [];
    }

    void ILevelObserver.LevelGivenUp()
    {
        if (stepAtStake is not { } step) return;
        fallenFrom = step;
        stepAtStake = null;
        OnLevelGivenUp(step);
        SaveData();
    }

    /// <summary>Called when the player gives up the level, which makes the saved loss final.</summary>
    private protected virtual void OnLevelGivenUp(int step) { }

    /// <summary>Pays the player's share of the pot after the last step, once.</summary>
    private protected virtual void PayPot()
    {
        if (HasPrize) return;
        Data.HasPrize = true;
        Data.IsRacing = false;
        ItemAmount share = new(ItemId.Coin, PotShare);
        foreach (var flight in RewardFlight.Grant([share], Reason)) UIFlyRewardView.AddReward(flight);
        ReportEnd(StepCount);
    }

    public IReadOnlyList<RewardFlight> ClaimBoatRewards()
    {
        int step = Step;
        if (HasPrize || BoatRewardsAt(step) is not { Count: > 0 } rewards) return [];
        Data.HasPrize = true;
        Data.IsRacing = false;
        MarkAllAsSeen();
        ReportEnd(step);
        return RewardFlight.Grant(rewards, ReasonOf(step));
    }

    /// <summary>Returns the reason for granting the rewards in the boat at a step, for statistics.</summary>
    private protected virtual ChangeReason ReasonOf(int step) => Reason;

    public RaceNews TakeNews()
    {
        hasMoved = false;
        if (fallenFrom is { } lostStep)
        {
            fallenFrom = null;
            Data.SeenStep = 0;
            SaveData();
            return new(From: lostStep, To: lostStep, HasFallen: true);
        }
        int step = Step;
        // If there are several new steps, only the last one is animated.
        var news = new RaceNews(Math.Clamp(Data.SeenStep, step - 1, step), step, HasFallen: false);
        // A choice or a victory is shown again until the player has dealt with it.
        bool hasWon = step >= StepCount, hasChoice = news.HasChange && BoatRewardsAt(step).Count > 0;
        if (!hasWon && !hasChoice) MarkAllAsSeen();
        return news;
    }

    public void MarkAllAsSeen()
    {
        // The race ends with the prize, so the player no longer stands on a step.
        if (HasPrize) Data.Step = 0;
        if (Data.SeenStep == Step) return;
        Data.SeenStep = Step;
        SaveData();
    }

    public abstract string? PendingTutorial { get; }

    public abstract void MarkTutorialAsSeen();
}
