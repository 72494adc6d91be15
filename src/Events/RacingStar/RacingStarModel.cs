namespace Tumbletray.Game;

public enum RacingStarDataState
{
    RacingStarDataState_NONE, RacingStarDataState_LOCK, RacingStarDataState_GOING, RacingStarDataState_FINSHED, RacingStarDataState_REWARDED,
}

/// <summary>A step: so much petrol.</summary>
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
    /// <summary>The step in work.</summary>
    public int Process { get; set; }
    public Dictionary<int, RacingStarData> RacingStarDatasDic { get; set; } = [];
}

public sealed class RacingStarModel : BaseModel<RacingStarModel, RacingStarDatas>
{
    protected override RacingStarDatas NewRecord() => new()
    {
        Process = 1,
        RacingStarDatasDic = RacingStarController.Instance.RacingStarConfigs().Select((row, place) => (row, place)).ToDictionary(
            step => step.row.Rank, step => new RacingStarData { Petrol = step.row.Petrol, State = FirstState(step.place, step.row.Petrol) }),
    };

    /// <summary>The start asks for nothing, so the player is on the way to the second step.</summary>
    static RacingStarDataState FirstState(int place, int petrol) =>
        place == 1 ? RacingStarDataState.RacingStarDataState_GOING
        : petrol == 0 ? RacingStarDataState.RacingStarDataState_FINSHED
        : RacingStarDataState.RacingStarDataState_LOCK;
}
