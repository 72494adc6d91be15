namespace Tumbletray.Game;

/// <summary>What the player hadn't claimed when a season ended.</summary>
/// <param name="Box">The coins from the box; empty if it wasn't earned.</param>
public sealed record PassResult(IReadOnlyList<RewardFlight> Rewards, IReadOnlyList<RewardFlight> Box);

/// <summary>
/// The part of the season pass that follows the schedule. A season in which the player took part is settled before the next one begins.
/// </summary>
public sealed partial class PassModel : IHallEvent, IHallButton, IHallFlight, ITesterCommands
{
    const ScheduleNode PassNode = ScheduleNode.ps_battlePass;

    /// <summary>
    /// The number of new keys that haven't flown to the pass's button in the hall yet. Keys beyond the limit aren't included.
    /// </summary>
    int keysToFly;

    ScheduleNode IHallEvent.Node => PassNode;

    bool IHallEvent.IsTakingPart
    {
        get => Data.IsUnFirst;
        set
        {
            Data.IsUnFirst = value;
            SaveData();
        }
    }

    static ScheduleOccurrence? Season => Schedule.Instance.GetOccurrence(PassNode);

    static long ScheduledSecondsLeft => Schedule.Instance.GetSecondsLeft(PassNode);

    /// <summary>Whether the season in the player's record has ended. The next one may already be running.</summary>
    bool IsOver => Data.StartTimes != 0 && (Season?.GetStartTime() != Data.StartTimes || ScheduledSecondsLeft < 1);

    /// <summary>The seconds left in the season in the player's record. It is 0 once that is over, even if the next one is already running.</summary>
    public long SecondsLeft => IsOver ? 0 : ScheduledSecondsLeft;

    /// <summary>Whether a season runs and the player takes part in it.</summary>
    public bool IsSeasonRunning() => Data.IsUnLock && !IsOver;

    /// <summary>
    /// Lets the player take part in the current season, once the last one has been settled. A new season begins with the keys that were won
    /// since the last one ended.
    /// </summary>
    public void StartPass()
    {
        if (Season is not { } season || ScheduledSecondsLeft < 1) return;
        if (season.GetStartTime() != Data.StartTimes)
        {
            bool isLastSeasonUnsettled = Data.IsUnFirst;
            if (isLastSeasonUnsettled) return;
            Data.StartTimes = season.GetStartTime();
            this.Join();
            ResetProgress();
        }
        int keysForThisSeason = Data.NextKeys;
        Data.IsUnLock = true;
        Data.IsFirstUnLock = true;
        Data.NextKeys = 0;
        AddKey(keysForThisSeason);
    }

    /// <summary>Resets the player's progress for a new season.</summary>
    void ResetProgress()
    {
        Data.PassDatas.Clear();
        AddMissingLevels();
        Data.Keys = 0;
        Data.LastOpenKey = 0;
        Data.Level = StartLevel;
        Data.LastLevel = StartLevel;
        Data.HasGoldenPass = false;
        Data.IsPlayUnLockAni = false;
        Data.IsSendRewardMessage = false;
        Data.IsMax = false;
        keysToFly = 0;
        SaveData();
        // The frame and the name style of the golden pass end with its season.
        Wardrobe.RemoveUnownedLooks();
        EventGlobal.DispatchEvent(EventEnum.UpdatePass);
        EventGlobal.DispatchEvent(EventEnum.UpdateFreeAd);
    }

    /// <summary>Ends a season and grants everything that the player hasn't claimed. A second call does nothing.</summary>
    internal PassResult Settle()
    {
        if (!Data.IsUnFirst) return new([], []);
        ItemAmount[] box = CheckHasBoxAward() ? [new(ItemId.Coin, BoxCoins)] : [];
        Data.IsUnFirst = false;
        Data.IsUnLock = false;
        SaveData();
        var rewards = ClaimAll(isSeasonOver: true);
        UpdateDot();
        return new(rewards, RewardFlight.Grant(box, ChangeReason.WendlePassPay));
    }

    /// <summary>
    /// Settles the season and begins the next one, if it is already running. Players who have nothing left to claim are only told about the
    /// new season.
    /// </summary>
    void IHallEvent.QueueResult(AsyncQueue queue) => queue.Add(next =>
    {
        var result = Settle();
        StartPass();
        if (result.Rewards.Count > 0 || result.Box.Count > 0) UINewSeasonView.OnShow(result, next);
        else if (IsSeasonRunning()) Introduce(next);
        else next();
    });

    void IHallEvent.QueueIntroduction(AsyncQueue queue)
    {
        StartPass();
        queue.Add(Introduce);
    }

    static void Introduce(Action next)
    {
        // A season that was seen isn't introduced again.
        Schedule.Instance.CountAsSeen(PassNode);
        Statistics.PassBuyStatus(Statistics.PassNotBought);
        UINewSeasonView.OnShow(result: null, next);
    }

    /// <summary>Makes sure that the season has started. Usually it has, and this changes nothing.</summary>
    void IHallEvent.QueueRewards(AsyncQueue queue) => StartPass();

    void IHallEvent.FillWithSampleProgress()
    {
        Data.StartTimes = Season!.GetStartTime();
        StartPass();
    }

    HallFlight? IHallFlight.TakePendingFlight()
    {
        int keys = keysToFly;
        keysToFly = 0;
        return keys > 0 && IsSeasonRunning() ? new("key", keys, HallPlace.PassGate) : null;
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 10, SeasonTheme.Current.Charm, () => UISeasonPassView.OnShow())
    {
        // The button stays until the season is settled.
        IsShown = () => Data.IsUnLock && IsCanGet,
        SecondsLeft = () => SecondsLeft,
        Progress = () => Progress,
        Stage = () => Stage,
        FullText = () => FullText,
        PendingCount = GetPassAwardNum,
        FlightTargets = [HallPlace.PassGate],
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands => [new("Add keys", 10, AddKey) { Picture = "key" }];

    /// <summary>Called when the player has seen the current progress.</summary>
    public void OpenPassView()
    {
        Data.IsFirstUnLock = false;
        Data.LastLevel = Data.Level;
        Data.LastOpenKey = Data.Level >= MaxLevel ? Data.Keys : 0;
        SaveData();
    }

    [Obsolete("Use IsSeasonRunning")] public bool IsActExsit() => IsSeasonRunning();
}
