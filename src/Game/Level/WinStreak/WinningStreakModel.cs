namespace Tumbletray.Game;

/// <summary>
/// The winning streak. Levels won in a row bring lightning and clocks into the next level, and objects to find on its board. Five wins in a
/// row fill a chest. Starting a level puts the streak at stake, and only a win gives it back.
/// </summary>
public sealed class EndlessAdvModel : BaseModel<EndlessAdvModel, EndlessAdvData>, ILevelObserver, IHiddenObjectSource, IStake // alias WinningStreakModel
{
    /// <summary>The player's level from which there are winning streaks.</summary>
    public const int LockLevel = 16;

    public const int WinsPerChest = 5;

    /// <summary>The saved duration of a streak. It has no effect: streaks don't expire.</summary>
    const int Days = 3;

    readonly Streak streak = new(
        load: static () => Instance.Data.Wins, save: static wins => Instance.Data.Wins = wins, maximum: WinsPerChest);

    public override string GetLocalDataKey() => "EndlessAdvModelKey";

    protected override EndlessAdvData NewRecord() => new() { StageLevel = 1 };

    void ILevelObserver.NextLevelUnlocked() => CountWin();

    public void CountWin()
    {
        StartWhenUnlocked();
        if (!Data.IsStart) return;
        streak.Win();
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.UIHomeEvent_WinTimes);
    }

    /// <summary>Starts the first streak once the player's level is high enough.</summary>
    internal void StartWhenUnlocked()
    {
        if (UserModel.Instance.CurLevel < LockLevel || Data.IsStart) return;
        Data.IsUnlock = true;
        Data.IsStart = true;
        Data.StageLevel = 1;
        Data.Wins = 0;
        Data.EndTime = GameTime.Seconds + Days * TimeSpan.SecondsPerDay;
        SaveData();
    }

    void ILevelObserver.LevelStarted() => Start();

    /// <summary>Puts the streak at stake, because a level begins.</summary>
    public void Start()
    {
        if (!Data.IsStart) return;
        streak.Start();
        SaveData();
    }

    public void MarkAsSeen()
    {
        if (Data.SeenWins == Data.Wins) return;
        Data.SeenWins = Data.Wins;
        SaveData();
    }

    // The chest

    public bool IsChestFull => Data.Wins >= WinsPerChest;

    /// <summary>Grants the contents of a full chest and starts the next streak. Returns an empty list if the chest isn't full.</summary>
    public IReadOnlyList<RewardFlight> OpenChest()
    {
        if (!IsChestFull || WinningStreakTables.Instance.FindChest(Data.StageLevel) is not { } chest) return [];
        Data.Wins = 0;
        Data.SeenWins = 0;
        Data.IsRecivedReward = false;
        Data.StageLevel++;
        SaveData();
        return RewardFlight.Grant(ItemAmount.Pair(chest.ProId, chest.ProNum), ChangeReason.PlayGameGet);
    }

    // In levels

    /// <summary>Returns the item IDs of the boosters that a streak of this length brings into the next level.</summary>
    internal static int[] BoosterIdsFor(int wins) => WinningStreakTables.Instance.FindBoosters(wins)?.ProId ?? [];

    /// <summary>The boosters that the streak brings into the next level. Only lightning and clocks can be used there.</summary>
    public IEnumerable<BoosterType> FreeBoosters =>
        BoosterIdsFor(Data.Wins)
            .Select(static itemId => BoosterTables.Instance.GetLevelItemConfigDB(itemId))
            .OfType<LevelItemConfigDB>()
            .Select(static row => (BoosterType)row.ItemType);

    public IEnumerable<HiddenObjectGroup> HiddenObjects()
    {
        if (Data.Wins < 1) yield break;
        yield return new(ObjectKind.SmallLightning, "smalllightning", Data.Wins);
        yield return new(ObjectKind.Clock, "clockitem", Data.Wins);
    }

    public IEnumerable<Stake> CurrentStakes() => streak.LengthBeforeLevel > 0 ? [new("flame", $"{streak.LengthBeforeLevel}/{WinsPerChest}")] : [];

    [Obsolete("Use OpenChest")] public IReadOnlyList<RewardFlight> ReciveReward() => OpenChest();
    [Obsolete("Use MarkAsSeen")] public void UpdateLast() => MarkAsSeen();
    [Obsolete("Use IsChestFull")] public bool IsCanReward() => IsChestFull;
    [Obsolete("Use CountWin")] public void UnLockAcitity() => CountWin();
}
