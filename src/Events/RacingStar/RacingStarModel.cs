namespace Tumbletray.Game;

public enum RacingStarDataState
{
    RacingStarDataState_NONE, RacingStarDataState_LOCK, RacingStarDataState_GOING, RacingStarDataState_FINSHED, RacingStarDataState_REWARDED,
}

/// <summary>The state of a step: the petrol that it needs, and how much it has.</summary>
public class RacingStarData
{
    public int Petrol { get; set; }
    public int PetrolProcess { get; set; }
    public RacingStarDataState State { get; set; }
}

public class RacingStarDatas
{
    public long EndTimes { get; set; }
    public bool isOpen { get; set; }
    public bool isStart { get; set; }
    public bool isAllFinish { get; set; }
    public bool isRewarded { get; set; }
    public bool isOpenShow { get; set; }
    /// <summary>The current step.</summary>
    public int Process { get; set; }
    public Dictionary<int, RacingStarData> RacingStarDatasDic { get; set; } = [];
}

/// <summary>An event about a star that needs petrol. Won levels fill one tank after another, and each full tank earns a reward.</summary>
public sealed class RacingStarModel : TesterOnlyEvent<RacingStarModel, RacingStarDatas>, ILevelObserver
{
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

    protected override ResChangeType Reason => ResChangeType.RacingStar;

    protected override string Picture => "comet";

    protected override int HallOrder => 170;

    static RacingStarController Tables => RacingStarController.Instance;

    protected override RacingStarDatas NewRecord() => new() { Process = 1, RacingStarDatasDic = CreateSteps() };

    static Dictionary<int, RacingStarData> CreateSteps()
    {
        Dictionary<int, RacingStarData> steps = [];
        foreach (var (index, row) in Tables.RacingStarConfigs().Index())
            steps.Add(row.Rank, new() { Petrol = row.Petrol, State = InitialState(index, row.Petrol) });
        return steps;
    }

    /// <summary>
    /// Returns the state of a step in a new round. The first step needs no petrol, so the player starts with the second one.
    /// </summary>
    static RacingStarDataState InitialState(int index, int petrol)
    {
        if (index == 1) return RacingStarDataState.RacingStarDataState_GOING;
        return petrol == 0 ? RacingStarDataState.RacingStarDataState_FINSHED : RacingStarDataState.RacingStarDataState_LOCK;
    }

    protected override void ResetProgress()
    {
        Data.isAllFinish = false;
        Data.isOpenShow = false;
        Data.Process = 1;
        Data.RacingStarDatasDic = CreateSteps();
    }

    public RacingStarData? GetRacingStarData(int rank) => Data.RacingStarDatasDic.GetValueOrDefault(rank);

    protected override bool HasWonEverything => Data.isAllFinish;

    /// <summary>The current step, or the number of steps if all tanks are full.</summary>
    public int CurrentStep => Data.isAllFinish ? Tables.RacingStarConfigs().Count : Data.Process;

    /// <summary>Adds petrol. What doesn't fit into a tank flows into the next one.</summary>
    public void addProgress(int petrol)
    {
        if (!CountsProgress) return;
        for (; petrol > 0 && GetRacingStarData(Data.Process) is { State: RacingStarDataState.RacingStarDataState_GOING } step; petrol--)
        {
            if (++step.PetrolProcess < step.Petrol) continue;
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
    public IReadOnlyList<RewardFlight>? ReciveRacingStarReward(int rank)
    {
        if (GetRacingStarData(rank) is not { State: RacingStarDataState.RacingStarDataState_FINSHED } step) return null;
        step.State = RacingStarDataState.RacingStarDataState_REWARDED;
        SaveData();
        return RewardFlight.Grant(Tables.GetRacingStarConfig(rank)?.PropsClass ?? [], Reason);
    }

    IEnumerable<KeyValuePair<int, RacingStarData>> UnclaimedSteps =>
        Data.RacingStarDatasDic.Where(static step => step.Value.State == RacingStarDataState.RacingStarDataState_FINSHED);

    public override IReadOnlyList<PropsClass> DueRewards =>
        [.. UnclaimedSteps.SelectMany(static step => Tables.GetRacingStarConfig(step.Key)?.PropsClass ?? [])];

    protected override void MarkAsReceived()
    {
        foreach (var (_, step) in UnclaimedSteps.ToList()) step.State = RacingStarDataState.RacingStarDataState_REWARDED;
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

    protected override TesterCommand ProgressCommand => new("Fill up petrol", 4, petrol =>
    {
        addProgress(petrol);
        Show();
    });
}
