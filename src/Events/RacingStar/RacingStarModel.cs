namespace Tumbletray.Game;

/// <summary>The state of a step: still ahead, current, full but not claimed yet, or claimed.</summary>
public enum RacingStarDataState
{
    RacingStarDataState_NONE, RacingStarDataState_LOCK, RacingStarDataState_GOING, RacingStarDataState_FINSHED, RacingStarDataState_REWARDED,
}

/// <summary>The saved state of a step.</summary>
public class RacingStarData
{
    /// <summary>The petrol that the step's tank holds when it is full.</summary>
    public int Petrol { get; set; }
    /// <summary>The petrol that is in the tank.</summary>
    public int PetrolProcess { get; set; }
    public RacingStarDataState State { get; set; }
}

/// <summary>The saved state of the racing star.</summary>
public class RacingStarDatas
{
    /// <summary>The end of the round, in seconds since 1970.</summary>
    public long EndTimes { get; set; }
    /// <summary>Whether there is a round.</summary>
    public bool isOpen { get; set; }
    /// <summary>Whether the player has joined the round.</summary>
    public bool isStart { get; set; }
    /// <summary>Whether all tanks are full.</summary>
    public bool isAllFinish { get; set; }
    /// <summary>Whether the round has been settled for the player.</summary>
    public bool isRewarded { get; set; }
    /// <summary>Never true, but part of the saved format.</summary>
    public bool isOpenShow { get; set; }
    /// <summary>The current step, from 0.</summary>
    public int Process { get; set; }
    /// <summary>All steps by number, from 0.</summary>
    public Dictionary<int, RacingStarData> RacingStarDatasDic { get; set; } = [];
}

/// <summary>
/// An event about a star that needs petrol, which the player gets for winning levels. The petrol fills one tank after another, and each full
/// tank earns a reward.
/// </summary>
public sealed class RacingStarModel : TesterOnlyEvent<RacingStarModel, RacingStarDatas>, ILevelObserver
{
    /// <summary>The step with which a round begins. Step 0 needs no petrol, so its reward can be claimed at once.</summary>
    const int StartStep = 1;

    /// <summary>No player ever reaches this level, so only testers see the event.</summary>
    protected override int RequiredLevel => int.MaxValue;

    protected override TesterOnlyRound Round
    {
        get => new(Data.isOpen, Data.EndTimes, Data.isStart, Data.isRewarded);
        set
        {
            Data.isOpen = value.IsOpen;
            Data.EndTimes = value.End;
            Data.isStart = value.IsJoined;
            Data.isRewarded = value.IsSettled;
        }
    }

    protected override RedDotType RedDot => RedDotType.RacingStar;

    protected override ChangeReason Reason => ChangeReason.RacingStar;

    protected override string Picture => "comet";

    protected override int ButtonSortOrder => 170;

    static RacingStarController Tables => RacingStarController.Instance;

    protected override RacingStarDatas NewRecord() => new() { Process = StartStep, RacingStarDatasDic = CreateSteps() };

    static Dictionary<int, RacingStarData> CreateSteps()
    {
        Dictionary<int, RacingStarData> steps = [];
        foreach (var row in Tables.RacingStarConfigs())
            steps.Add(row.Rank, new() { Petrol = row.Petrol, State = InitialState(row.Rank, row.Petrol) });
        return steps;
    }

    /// <summary>Returns the state of a step in a new round.</summary>
    static RacingStarDataState InitialState(int step, int petrol)
    {
        if (step == StartStep) return RacingStarDataState.RacingStarDataState_GOING;
        return petrol == 0 ? RacingStarDataState.RacingStarDataState_FINSHED : RacingStarDataState.RacingStarDataState_LOCK;
    }

    protected override void ResetProgress()
    {
        Data.isAllFinish = false;
        Data.isOpenShow = false;
        Data.Process = StartStep;
        Data.RacingStarDatasDic = CreateSteps();
    }

    /// <summary>Returns a step by its number, from 0.</summary>
    public RacingStarData? GetRacingStarData(int index) => Data.RacingStarDatasDic.GetValueOrDefault(index);

    protected override bool HasWonEverything => Data.isAllFinish;

    /// <summary>The current step, from 0. If all tanks are full, this is the number of steps.</summary>
    public int CurrentStep => Data.isAllFinish ? Tables.RacingStarConfigs().Count : Data.Process;

    /// <summary>Adds petrol. What doesn't fit into a tank flows into the next one.</summary>
    public void addProgress(int petrol)
    {
        if (!CountsProgress) return;
        while (petrol > 0 && GetRacingStarData(Data.Process) is { State: RacingStarDataState.RacingStarDataState_GOING } step)
        {
            petrol--;
            step.PetrolProcess++;
            if (step.PetrolProcess < step.Petrol) continue;
            step.State = RacingStarDataState.RacingStarDataState_FINSHED;
            if (GetRacingStarData(Data.Process + 1) is { } next)
            {
                next.State = RacingStarDataState.RacingStarDataState_GOING;
                Data.Process++;
            }
            else Data.isAllFinish = true;
        }
        SaveData();
    }

    /// <summary>Claims the reward of a full tank. Returns null if there is nothing to claim.</summary>
    public IReadOnlyList<RewardFlight>? ReciveRacingStarReward(int index)
    {
        if (GetRacingStarData(index) is not { State: RacingStarDataState.RacingStarDataState_FINSHED } step) return null;
        step.State = RacingStarDataState.RacingStarDataState_REWARDED;
        SaveData();
        return RewardFlight.Grant(Tables.GetRacingStarConfig(index)?.PropsClass ?? [], Reason);
    }

    IEnumerable<KeyValuePair<int, RacingStarData>> ClaimableSteps =>
        Data.RacingStarDatasDic.Where(static step => step.Value.State == RacingStarDataState.RacingStarDataState_FINSHED);

    public override IReadOnlyList<ItemAmount> DueRewards =>
        [.. ClaimableSteps.SelectMany(static step => Tables.GetRacingStarConfig(step.Key)?.PropsClass ?? [])];

    protected override void MarkAsReceived()
    {
        foreach (var (_, step) in ClaimableSteps.ToList()) step.State = RacingStarDataState.RacingStarDataState_REWARDED;
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!CountsProgress) return [];
        addProgress(1);
        return [new(Picture, "+1")];
    }

    public override void Show()
    {
        if (IsTakingPart) UIRacingStarAward.OnShow();
        else UIRacingStar.OnShow();
    }

    protected override TesterCommand ProgressCommand => new("Fill up petrol", defaultNumber: 4, petrol =>
    {
        addProgress(petrol);
        Show();
    });
}
