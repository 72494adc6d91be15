namespace Tumbletray.Game;

/// <summary>The saved state of the seed's path, on which a seed climbs with a win streak.</summary>
public class SeedAdvData
{
    /// <summary>The stage, from 1. Each stage has a longer path.</summary>
    public int CurSatge { get; set; }
    public bool IsResult { get; set; }
    public bool IsNoFirst { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsStart { get; set; }
    public long StartTime { get; set; }
    public long EndTime { get; set; }
    /// <summary>The number of levels won in a row and, below, the number that the player saw last.</summary>
    public int SeedCurLevel { get; set; }
    public int SeedLastLevel { get; set; }
    public bool IsFirstOpened { get; set; }
    public Dictionary<int, bool> RewardSates { get; set; } = [];
    public Dictionary<int, bool> NoRewardSates { get; set; } = [];
}

/// <summary>
/// An event in which each level won in a row lifts a seed by one leaf, and a lost level drops it to the ground. The rewards on a leaf are
/// granted as soon as the seed reaches it. Players who reach the top get a longer path in the next round, and players who end low get a
/// shorter one.
/// </summary>
public sealed class SeedModel : LiveEvent<SeedModel, SeedAdvData>, IHallButton, ILevelFollower, IStake, ITesterCommands
{
    internal const string Seed = "seedling", Title = "ID35600";

    const int Stages = 3, FewPrizes = 5;

    readonly Streak streak = new(static () => Instance.Data.SeedCurLevel, static step => Instance.Data.SeedCurLevel = step);

    /// <summary>Rewards that have been granted on the way but not shown yet.</summary>
    readonly List<RewardFlight> found = [];

    /// <summary>Whether the current level counts, because the event was running when the level started.</summary>
    bool isCounted;

    /// <summary>The seed's step on the last visit to the hall.</summary>
    int known;

    static SeedAdvController Tables => SeedAdvController.Instance;

    public override KXCOPSNode Node => KXCOPSNode.ps_winStreak;

    protected override bool IsMet { get => Data.IsNoFirst; set => Data.IsNoFirst = value; }

    /// <summary>The stage, from 1 to 3.</summary>
    public int CurSatge
    {
        get => Data.CurSatge = Math.Clamp(Data.CurSatge, 1, Stages);
        private set => Data.CurSatge = Math.Clamp(value, 1, Stages);
    }

    /// <summary>Returns the last step, where the chest stands.</summary>
    public int GetCurStageMaxLv() => Math.Max(Tables.GetSeedAdventureConfigDBs(CurSatge).Count - 1, 0);

    public override bool IsShowIcon() => base.IsShowIcon() && Data is { IsUnLock: true, IsResult: false };

    bool IsPlaying => IsShowIcon() && Data.IsStart;

    public IReadOnlyList<PropsClass> PrizeAt(int step) =>
        Tables.GetSeedAdventureConfigDB(step, CurSatge) is { } row ? PropsClass.Pair(row.ProId, row.ProNum) : [];

    public bool IsRewarded(int step) => Data.RewardSates.ContainsKey(step);

    // Rounds

    /// <summary>Starts a new round. Its stage depends on where the seed stood at the end of the last round.</summary>
    public void RefreshData()
    {
        long start = VanteoSdkManager.Instance.GetPosItem(Node)?.GetStartTime() ?? GameTime.Seconds;
        if (start != Data.StartTime && Data.StartTime > 0)
        {
            if (Tables.IsFished(Data.SeedCurLevel, CurSatge)) CurSatge++;
            else if (Tables.GetCurStageLv(Data.SeedCurLevel, CurSatge) < FewPrizes) CurSatge--;
        }
        (Data.StartTime, Data.EndTime) = (start, GameTime.Seconds + SecondsLeft);
        (Data.IsResult, Data.IsUnLock, Data.IsStart, Data.IsFirstOpened, Data.SeedLastLevel) = (false, true, true, false, 0);
        Data.RewardSates = [];
        known = 0;
        found.Clear();
        streak.Forget();
        SaveData();
    }

    /// <summary>Ends the climb, because the seed is at the top or the time is up.</summary>
    void EndReward()
    {
        if (!Data.IsStart) return;
        VanteoEventMark.SeedAdvEnd(Data.SeedCurLevel);
        Data.IsStart = false;
        SaveData();
    }

    /// <summary>Closes the round after the player has seen its end.</summary>
    void Close()
    {
        EndReward();
        (Data.IsResult, Data.IsNoFirst) = (true, false);
        SaveData();
    }

    // Levels

    void ILevelFollower.LevelStarted()
    {
        isCounted = IsPlaying;
        streak.Start(isCounted);
        if (isCounted) SaveData();
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        if (!isCounted) return [];
        isCounted = false;
        Climb(streak.Win());
        return [new(Seed, $"{Data.SeedCurLevel}/{GetCurStageMaxLv()}")];
    }

    void ILevelFollower.LevelLost()
    {
        if (isCounted) VanteoEventMark.Level_Fail_limted(streak.AtStake);
        isCounted = false;
    }

    void Climb(int step)
    {
        int top = GetCurStageMaxLv();
        Data.SeedCurLevel = Math.Min(step, top);
        for (int leaf = 1; leaf <= Data.SeedCurLevel; leaf++)
            if (Data.RewardSates.TryAdd(leaf, true)) found.AddRange(RewardFlight.Grant(PrizeAt(leaf), ResChangeType.SeedAdv));
        Bring(Seed, 1, PosType.SeedAdv);
        if (Data.SeedCurLevel >= top) EndReward();
        SaveData();
    }

    IEnumerable<Stake> IStake.AtStake() => IsPlaying && streak.AtStake > 0 ? [new(Seed, $"-{streak.AtStake}")] : [];

    // Views

    /// <summary>Returns the step that the player saw last, the current step and the rewards found on the way. Marks them as seen.</summary>
    public (int From, int To, IReadOnlyList<RewardFlight> Found) TakeNews()
    {
        var news = (Data.SeedLastLevel, Data.SeedCurLevel, (IReadOnlyList<RewardFlight>)[.. found]);
        found.Clear();
        (Data.SeedLastLevel, Data.IsFirstOpened) = (Data.SeedCurLevel, true);
        SaveData();
        return news;
    }

    /// <summary>
    /// Returns whether the page should open in the hall: the seed has found a reward, has fallen or is at the top. For other steps, the
    /// progress on the hall's button is enough.
    /// </summary>
    bool IsOpenView()
    {
        int seen = Data.SeedLastLevel, now = Data.SeedCurLevel;
        return found.Count > 0 || now < seen || now > seen && now >= GetCurStageMaxLv();
    }

    HallButton IHallButton.HallButton => new(HallSide.Right, 70, Seed, static () => UISeedView.OnShow())
    {
        Opens = "seedpath",
        IsShown = IsShowIcon,
        SecondsLeft = () => SecondsLeft,
        Progress = () => (Data.SeedCurLevel, GetCurStageMaxLv()),
        Lands = [PosType.SeedAdv],
    };

    public override void Earned(AsyncQueue queue)
    {
        if (!IsShowIcon()) return;
        // The fall starts at the step that the player knows.
        if (Data.SeedCurLevel < known) Data.SeedLastLevel = Math.Max(Data.SeedLastLevel, known);
        known = Data.SeedCurLevel;
        if (IsOpenView()) queue.push(next =>
        {
            VanteoEventMark.SeedAdvProcess(Data.SeedCurLevel);
            UISeedView.OnShow(() =>
            {
                if (!Data.IsStart) Close();
                next();
            });
        });
    }

    public override void Opened(AsyncQueue queue)
    {
        if (this.Join())
        {
            RefreshData();
            VanteoEventMark.SeedAdvBegin();
        }
        queue.push(next =>
        {
            this.Meet();
            UISeedView.OnShow(next, isFirst: true);
        });
    }

    public override void Ended(AsyncQueue queue)
    {
        EndReward();
        // Players who never opened the page are told about the end only if the seed has climbed or found a reward.
        if (Data is { IsFirstOpened: false, SeedCurLevel: 0 } && found.Count == 0) Close();
        else queue.push(next => TellEnd(next));
    }

    /// <summary>Shows the seed's final position, then closes the round.</summary>
    internal void TellEnd(Action? next = null) => UISeedView.OnShow(() =>
    {
        Close();
        next?.Invoke();
    }, isEnd: true);

    public override void Pretend()
    {
        RefreshData();
        Data.SeedCurLevel = Data.SeedLastLevel = 5;
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", 1, levels =>
        {
            for (int i = 0; i < levels && IsPlaying; i++) Climb(Data.SeedCurLevel + 1);
            UISeedView.OnShow();
        }) { Thing = Seed },
        new("Lose a level", () =>
        {
            streak.Start(IsPlaying);
            UISeedView.OnShow();
        }),
        new("Begin anew", 1, stage =>
        {
            this.Meet();
            (CurSatge, Data.StartTime) = (stage, 0);
            RefreshData();
            UISeedView.OnShow(isFirst: true);
        }),
    ];
}
