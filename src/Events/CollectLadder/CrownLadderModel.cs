using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The state of a step. LOCK: still ahead, GOING: current, FINSHED: reached but not paid yet, REWARDED: paid.</summary>
public enum CollectState { CollectState_NONE, CollectState_LOCK, CollectState_GOING, CollectState_FINSHED, CollectState_REWARDED }

/// <summary>The player's progress on a step of the crown ladder.</summary>
public class CollectData
{
    /// <summary>The number of the step, from 1.</summary>
    public int CollectId { get; set; }
    /// <summary>The name of the object to collect, usually "crown".</summary>
    public string? ModelName { get; set; }
    /// <summary>How many objects count towards this step.</summary>
    public int Process { get; set; }
    public CollectState State { get; set; }
}

/// <summary>The saved state of the crown ladder.</summary>
public class CollectDatas
{
    /// <summary>How many objects were collected since the ladder started, by name.</summary>
    public Dictionary<string, int> CollectPros { get; set; } = [];
    /// <summary>All steps by number, from 1.</summary>
    public Dictionary<int, CollectData> CollectDataDic { get; set; } = [];
    public int CurCollectid { get; set; }
    /// <summary>The number of the current step, from 1.</summary>
    [JsonIgnore] public int CurrentStep { get => CurCollectid; set => CurCollectid = value; }
    /// <summary>The start of the round, in seconds since 1970; 0 before the first one.</summary>
    public long StartTimes { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public int UnLockLv { get; set; }
    /// <summary>Whether the player takes part in a running round.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Whether the player has seen the help, which opens with the first visit to the page.</summary>
    public bool IsOpenCollectHlep { get; set; }
    /// <summary>The crowns that no reached step has used up. They count towards the current step.</summary>
    public int Collectnum { get; set; }
}

/// <summary>
/// The crown ladder. Every level contains some crowns, and those from won levels count towards the current step. Surplus crowns count
/// towards the next one. After the last step, the ladder starts again. The reward of a reached step is paid when the player comes to the hall
/// or claims it, and at the latest when the game or the ladder starts again.
/// </summary>
public sealed partial class CollectModel : LiveEvent<CollectModel, CollectDatas>, // alias CrownLadderModel
    IHiddenObjectSource, ILevelObserver
{
    const int CrownsInLevel = 3;

    public override ScheduleNode Node => ScheduleNode.ps_mainTop;

    protected override bool IsTakingPart { get => Data.IsUnLock; set => Data.IsUnLock = value; }

    static CollectController Tables => CollectController.Instance;

    /// <summary>
    /// The current step and its table row. Null if the table no longer has a row for it, which can happen after an update.
    /// </summary>
    public (CollectData Step, CollectConfigDB Row)? Current =>
        GetCurrentStep() is { } step && Tables.GetCollectConfigDB(step.CollectId) is { ModelNum: > 0 } row ? (step, row) : null;

    public CollectData? GetCurrentStep() => GetCollectData(Data.CurrentStep);

    public CollectData? GetCollectData(int step) => Data.CollectDataDic.GetValueOrDefault(step);

    /// <summary>Returns how many objects of the kind that the current step requires were collected since the ladder started.</summary>
    public int GetCurCollectNum() => Data.CollectPros.GetValueOrDefault(GetCurrentStep()?.ModelName ?? "");

    /// <summary>
    /// Returns the number of the first unclaimed step that pays tickets, or -1 if there is none. Outside Sunken Treasure, returns the first
    /// unclaimed step.
    /// </summary>
    /// <param name="type"><see cref="CollectController.SilverTickets"/> or <see cref="CollectController.GoldTickets"/>.</param>
    public int GetTicketsRewardIndex(int type) =>
        Tables.CollectConfigDBs(type).Find(row => GetCollectData(row.rank) is { State: not CollectState.CollectState_REWARDED })?.rank ?? -1;

    public override bool IsShownInHall() => Data.IsUnLock && Current is not null;

    /// <summary>The seconds left in the player's round; 0 if the schedule already has the next one.</summary>
    public override long RoundSecondsLeft =>
        Schedule.Instance.GetOccurrence(Node)?.GetStartTime() == Data.StartTimes ? ScheduledSecondsLeft : 0;

    protected override CollectDatas NewRecord()
    {
        CollectDatas record = new();
        CreateSteps(record);
        return record;
    }

    public override void InitData()
    {
        base.InitData();
        // There is no hall yet through which rewards could fly, so the counters include them at once.
        foreach (var reward in PayReachedSteps(isAtStartUp: true)) reward.ShowAllInCounter();
    }

    // The ladder

    static void CreateSteps(CollectDatas record)
    {
        record.CollectPros = [];
        record.CollectDataDic = [];
        record.CurrentStep = 1;
        foreach (var row in Tables.CollectConfigDBs())
        {
            string name = row.ModelName.ToLowerInvariant();
            record.CollectPros.TryAdd(name, 0);
            record.CollectDataDic.TryAdd(row.rank, new()
            {
                CollectId = row.rank,
                ModelName = name,
                State = row.rank == record.CurrentStep ? CollectState.CollectState_GOING : CollectState.CollectState_LOCK,
            });
        }
    }

    /// <summary>Pays the rewards of all reached steps and starts the ladder again from the first one.</summary>
    public void RefreshCollect()
    {
        // These rewards don't fly, so the counters include them at once.
        foreach (var reward in PayReachedSteps()) reward.ShowAllInCounter();
        Statistics.CollectEventStart();
        CreateSteps(Data);
        Data.UnLockLv = 0;
        Data.IsUnLock = true;
        Data.Collectnum = 0;
        SaveData();
    }

    /// <summary>Updates whether the player takes part in a running round. Each new round starts the ladder again.</summary>
    public void UpdateRound()
    {
        if (Schedule.Instance.GetOccurrence(Node) is not { } occurrence) Data.IsUnLock = false;
        else if (occurrence.GetStartTime() == Data.StartTimes) Data.IsUnLock = ScheduledSecondsLeft > 0;
        else
        {
            // Only rounds of players who know the ladder are reported.
            if (Data.IsOpenCollectHlep && Data.StartTimes > 0) Statistics.CollectEventEnd(Data.CurrentStep);
            Data.StartTimes = occurrence.GetStartTime();
            RefreshCollect();
        }
        SaveData();
    }

    public void CountCollected(string objectName, int count)
    {
        if (!Data.IsUnLock || count <= 0) return;
        objectName = objectName.ToLowerInvariant();
        Data.CollectPros[objectName] = Data.CollectPros.GetValueOrDefault(objectName) + count;
        if (GetCurrentStep()?.ModelName == objectName)
        {
            Data.Collectnum += count;
            CheckCurrentStep();
        }
        SaveData();
    }

    /// <summary>
    /// Checks whether the current step is reached. If so, subtracts the required crowns; the rest counts towards the next step.
    /// </summary>
    void CheckCurrentStep()
    {
        if (Current is not var (step, row) || step.State == CollectState.CollectState_FINSHED) return;
        step.Process = Math.Min(Data.Collectnum, row.ModelNum);
        if (step.Process < row.ModelNum) return;
        step.State = CollectState.CollectState_FINSHED;
        Data.Collectnum -= row.ModelNum;
    }

    /// <summary>Pays the reward of every reached step and moves on to the next one.</summary>
    /// <param name="isAtStartUp">True at start-up, when the features that count claimed rewards aren't ready yet.</param>
    public IReadOnlyList<RewardFlight> PayReachedSteps(bool isAtStartUp = false)
    {
        List<RewardFlight> rewards = [];
        while (GetCurrentStep() is { State: CollectState.CollectState_FINSHED } step)
        {
            if (Tables.GetCollectConfigDB(step.CollectId) is { } row)
                rewards.AddRange(RewardFlight.Grant([new(row.PropID, row.RewardNum)], ChangeReason.CollectionActivities));
            step.State = CollectState.CollectState_REWARDED;
            if (!isAtStartUp) PlayerActions.Report(PlayerAction.ClaimedCrownReward);
            if (++Data.CurrentStep > Data.CollectDataDic.Count)
            {
                Statistics.CollectEventEnd(Data.CollectDataDic.Count);
                CreateSteps(Data);
            }
            GetCurrentStep()?.State = CollectState.CollectState_GOING;
            CheckCurrentStep();
        }
        if (rewards.Count > 0) SaveData();
        return rewards;
    }

    /// <summary>Called when the player opens the help.</summary>
    public void OnOpenCollectHelpView()
    {
        if (Data.IsOpenCollectHlep) return;
        Data.IsOpenCollectHlep = true;
        SaveData();
    }

    // Levels

    internal bool AreCrownsInLevels => IsOpen && IsShownInHall();

    IEnumerable<HiddenObjectGroup> IHiddenObjectSource.HiddenObjects() =>
        AreCrownsInLevels ? [new(ObjectKind.Crown, GetCurrentStep()!.ModelName + Theme.Suffix, CrownsInLevel)] : [];

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        var tapHandler = RunningLevel.Instance.TapHandler;
        int count = tapHandler.FoundCount(ObjectKind.Crown) * (tapHandler.IsDoubleCollect ? 2 : 1);
        if (count == 0 || !IsShownInHall()) return [];
        CountCollected(GetCurrentStep()!.ModelName!, count);
        PlayerActions.Report(PlayerAction.FoundCrowns, count);
        crownsToFly += count;
        isDoubled = tapHandler.IsDoubleCollect;
        return [new(Theme.Crown, $"+{count}")];
    }

    [Obsolete("Use GetCurrentStep")] public CollectData? GetCurCollect() => GetCurrentStep();
    [Obsolete("Use UpdateRound")] public void UnLockCollect() => UpdateRound();
    [Obsolete("Use CountCollected")] public void AddModelData(string model, int count) => CountCollected(model, count);
    [Obsolete("Use PayReachedSteps")] public IReadOnlyList<RewardFlight> ReciveCollect(bool isAtStartUp = false) => PayReachedSteps(isAtStartUp);
}
