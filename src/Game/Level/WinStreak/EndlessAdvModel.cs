namespace Tumbletray.Game;

/// <summary>
/// Levels won in a row bring lightning and clocks into the next one and things to find on its board; five in a row fill a chest. A
/// level that begins puts the streak aside, and only a win gives it back.
/// </summary>
public sealed class EndlessAdvModel : BaseModel<EndlessAdvModel, EndlessAdvData>, ILevelFollower, ILevelGifts, ILevelFinds, IStake
{
    /// <summary>From this level on it is there.</summary>
    public const int LockLevel = 16;

    public const int Steps = 5;

    const int Days = 3;

    readonly Streak streak = new(static () => Instance.Data.PassLevelNum, static wins => Instance.Data.PassLevelNum = wins, Steps);

    public override string GetLocalDataKey() => "EndlessAdvModelKey";

    protected override EndlessAdvData NewRecord() => new() { StageLevel = 1 };

    void ILevelFollower.LevelReached() => UnLockAcitity();

    /// <summary>A level was won.</summary>
    public void UnLockAcitity()
    {
        BeginWhenDue();
        if (!Data.IsStart) return;
        streak.Win();
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.UIHomeEvent_WinTimes);
    }

    /// <summary>The first streak begins as soon as the player has come far enough.</summary>
    internal void BeginWhenDue()
    {
        if (UserModel.Instance.CurLevel < LockLevel || Data.IsStart) return;
        (Data.IsUnlock, Data.IsStart, Data.StageLevel, Data.PassLevelNum) = (true, true, 1, 0);
        Data.EndTime = GameTime.Seconds + Days * 24 * 3600;
        SaveData();
    }

    void ILevelFollower.LevelStarted() => Start();

    /// <summary>A level begins.</summary>
    public void Start()
    {
        if (!Data.IsStart) return;
        streak.Start();
        SaveData();
    }

    /// <summary>The player has seen how the streak stands.</summary>
    public void UpdateLast()
    {
        if (Data.LastPasslevelNum == Data.PassLevelNum) return;
        Data.LastPasslevelNum = Data.PassLevelNum;
        SaveData();
    }

    // The chest

    public bool IsCanReward() => Data.PassLevelNum >= Steps;

    /// <summary>Grants what a full streak brings; the next one begins.</summary>
    public IReadOnlyList<PropsClass> ReciveReward()
    {
        if (!IsCanReward() || EndlessAdvController.Instance.GetStagetConfig(Data.StageLevel) is not { } stage) return [];
        (Data.PassLevelNum, Data.LastPasslevelNum, Data.IsRecivedReward) = (0, 0, false);
        Data.StageLevel++;
        SaveData();
        return PropsClass.Pair(stage.ProId, stage.ProNum);
    }

    // In levels

    public IEnumerable<LevelItemType> Gifts =>
        (EndlessAdvController.Instance.GetStagetEnddvConfig(Data.PassLevelNum)?.ProId ?? [])
            .Select(static item => LevelItemController.Instance.GetLevelItemConfigDB(item))
            .OfType<LevelItemConfigDB>()
            .Select(static row => (LevelItemType)row.ItemType);

    public IEnumerable<LevelFind> Finds()
    {
        if (Data.PassLevelNum < 1) yield break;
        yield return new(CollectType.CollectType_Flash, "smalllightning", Data.PassLevelNum);
        yield return new(CollectType.CollectType_Clock, "clockitem", Data.PassLevelNum);
    }

    public IEnumerable<Stake> AtStake() => streak.AtStake > 0 ? [new("flame", $"{streak.AtStake}/{Steps}")] : [];
}
