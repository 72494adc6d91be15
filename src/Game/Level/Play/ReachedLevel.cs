using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// The level that the player has reached: its board, its contents and its difficulty. <see cref="ChooseContents"/> chooses new contents for
/// each attempt. A running level keeps its own <see cref="Plan"/>.
/// </summary>
public sealed class LevelModel : BaseModel<LevelModel, LevelsData> // alias ReachedLevel
{
    /// <summary>The number of boards that repeat past the last one that was made.</summary>
    const int RepeatedBoardCount = 1000;

    public const int LevelsForAChest = 10;

    /// <summary>The time limit in seconds, as long as the player's board isn't loaded.</summary>
    const int DefaultSeconds = 240;

    /// <summary>The coefficient that leaves the boards as they are.</summary>
    public const int DefaultCoefficient = 1;

    /// <summary>How a tester has adjusted the boards: 0 for easier ones, <see cref="DefaultCoefficient"/>, or 2 to 4 for harder ones.</summary>
    public int LevelCoefficient { get; set; } = DefaultCoefficient;

    /// <summary>The objects of the next attempt that aren't targets, by name.</summary>
    public Dictionary<string, ObjectSets> Fillers => Data.Fillers;

    /// <summary>The targets of the next attempt, by name.</summary>
    public Dictionary<string, ObjectSets> Targets => Data.Targets;

    /// <summary>The keys of the next attempt's boxes, by the box's id.</summary>
    public Dictionary<string, ObjectSets> BoxKeys => Data.BoxKeys;

    public override void InitData()
    {
        base.InitData();
        Data.RandomList ??= [];
        Data.CurNeedUnLockList ??= [];
        if (Data.NextChestNumber == 0)
        {
            Data.NextChestNumber = 1;
            Data.NextChestLevel = LevelsForAChest;
        }
        ChooseContents();
    }

    /// <summary>The level whose board is played next. Past the last board, it is lower than the player's level, because boards repeat.</summary>
    public int BoardLevel
    {
        get
        {
            int level = UserModel.Instance.CurLevel;
            if (level <= LevelFiles.LastLevel) return level;
            int listedLevel = LevelFiles.LastLevel + 1 + (level - LevelFiles.LastLevel - 1) % RepeatedBoardCount;
            return LevelTables.Instance.FindRepeatedBoard(listedLevel)?.LevelIndex ?? LevelFiles.LastLevel;
        }
    }

    /// <summary>
    /// Called when the player has reached another level. Its board may have to be loaded first. Until then, the lists of its contents are
    /// empty.
    /// </summary>
    public void OnLevelChanged(Action? onLoaded = null)
    {
        Data.Attempts = 0;
        ClearContents();
        SaveData();
        LevelTables.Instance.EnsureBoardIsLoaded(() =>
        {
            ChooseContents();
            onLoaded?.Invoke();
        });
    }

    /// <summary>The grades of normal, hard and extremely hard levels.</summary>
    public const int NormalGrade = 1, HardGrade = 2, HardestGrade = 3;

    /// <summary>The difficulty grade of the level that the player has reached. After a win, that is already the next level.</summary>
    public int DifficultyGrade => Layout?.Difficulty switch { "2" => HardGrade, "3" => HardestGrade, _ => NormalGrade };

    /// <summary>
    /// How steep the board is, which decides how much of the heap is buried. In the first levels everything lies in sight, and hard levels
    /// are steeper than their neighbours.
    /// </summary>
    public float GroundRise => GroundRiseOf(UserModel.Instance.CurLevel, DifficultyGrade);

    public static float GroundRiseOf(int level, int grade) => MathF.Min(0.3f * MathF.Log(level) + 0.3f * (grade - NormalGrade), 2.6f);

    /// <summary>Returns the level's seconds; 0 or less means that there is no limit.</summary>
    public int GameTime() => Layout?.Seconds ?? DefaultSeconds;

    /// <summary>Returns the contents of the next attempt.</summary>
    public BoardPlan Plan()
    {
        var boxes = BoxKeys.Keys.Select(id => new BoxPlan(id, LevelTables.Instance.FindBox(id), Data));
        return new(Targets.Values, Fillers.Values, boxes.Where(static box => box.Model != ""));
    }

    /// <summary>
    /// The fraction of the targets and box keys that lies on top of the heap; 0 until the player has tried the level often enough.
    /// </summary>
    public float EasedFraction => Layout is { } board && Data.Attempts >= board.EasedAfter ? board.EasedPercent / 100f : 0;

    /// <summary>Counts an attempt whose board is ready, and chooses the contents of the next one.</summary>
    public void CountAttempt()
    {
        Data.Attempts++;
        ChooseContents();
    }

    // A chest every ten levels

    /// <summary>Whether the player has reached a chest and not opened it.</summary>
    public bool HasUnopenedChest => UserModel.Instance.CurLevel >= Data.NextChestLevel;

    /// <summary>
    /// The number of levels on the way to the next chest that the player has reached, at most <see cref="LevelsForAChest"/>.
    /// </summary>
    public int LevelsTowardChest => Math.Min(UserModel.Instance.CurLevel + LevelsForAChest - Data.NextChestLevel, LevelsForAChest);

    /// <summary>The number of chests that the player has reached, but not opened.</summary>
    public int PendingChests => HasUnopenedChest ? (UserModel.Instance.CurLevel - Data.NextChestLevel) / LevelsForAChest + 1 : 0;

    /// <summary>Whether the next chest is a large one. Every fifth is.</summary>
    public bool IsChestLarge => Data.NextChestNumber % 5 == 0;

    /// <summary>The contents of the next chest.</summary>
    public IReadOnlyList<ItemAmount> ChestRewards => NextChest?.PropsClass ?? [];

    /// <summary>The next chest's row. After the end of the table, its last row repeats.</summary>
    LevelChallengeConfigDB? NextChest => LevelTables.Instance.FindChest(Data.NextChestLevel) ?? LevelTables.Instance.LastChest;

    /// <summary>Opens the next chest and grants its contents. Returns an empty list if the player hasn't reached it.</summary>
    public IReadOnlyList<RewardFlight> OpenChest()
    {
        if (!HasUnopenedChest) return [];
        var rewards = ChestRewards;
        Data.NextChestNumber++;
        Data.NextChestLevel = Data.NextChestNumber * LevelsForAChest;
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.LevelChanged);
        return RewardFlight.Grant(rewards, ChangeReason.LvBox);
    }

    // The contents of the board

    /// <summary>Chooses the contents of the next attempt.</summary>
    public void ChooseContents()
    {
        var levels = LevelTables.Instance;
        ClearContents();
        if (Layout is { } layout)
        {
            float fillerFactor = levels.FillerFactorOf(LevelCoefficient, BoardLevel);
            BoardPlan.ChooseContents(layout, Data, levels.FindBox, levels.PickLookAlike, fillerFactor);
        }
        SaveData();
    }

    /// <summary>The layout of the board that is played next; null while it isn't loaded.</summary>
    LevelCnf? Layout => LevelTables.Instance.FindLayout(BoardLevel);

    void ClearContents()
    {
        Data.Fillers.Clear();
        Data.Targets.Clear();
        Data.BoxedFillers.Clear();
        Data.BoxedTargets.Clear();
        Data.BoxKeys.Clear();
    }

    [Obsolete("Use BoardLevel")] public int GetWuXianLevel() => BoardLevel;
    [Obsolete("Use OnLevelChanged")] public void CheckLockInfiniteLevel(Action? onLoaded = null) => OnLevelChanged(onLoaded);
    [Obsolete("Use HasUnopenedChest")] public bool IsCanRecivedLevelReward() => HasUnopenedChest;
    [Obsolete("Use OpenChest")] public IReadOnlyList<RewardFlight> RecivedLevelReward() => OpenChest();
    [Obsolete("Use DifficultyGrade")] public int GetDiffGrade() => DifficultyGrade;
    [Obsolete("Use ChooseContents")] public void SetLevel() => ChooseContents();
    [Obsolete("Use Targets")] public Dictionary<string, ObjectSets> TagetList => Targets;
    [Obsolete("Use Fillers")] public Dictionary<string, ObjectSets> NomalList => Fillers;
    [Obsolete("Use BoxKeys")] public Dictionary<string, ObjectSets> ContionModel => BoxKeys;
}
