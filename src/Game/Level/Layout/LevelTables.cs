using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// The tables of boards and boxes. Only one file of boards is in memory at a time. Code that moves the player to another level calls
/// <see cref="EnsureBoardIsLoaded"/> and continues in its callback. Lookups return null, an empty name or 1 for what doesn't exist.
/// </summary>
public sealed class LevelController : BaseController<LevelController> // alias LevelTables
{
    /// <summary>The layouts of the loaded levels, by level. Most levels have only one.</summary>
    Dictionary<int, List<LevelCnf>> layoutsByLevel = [];

    /// <summary>The boxes by their ids.</summary>
    readonly Dictionary<string, LevelBoxConfig> boxesById = [];

    /// <summary>The groups of look-alikes by their names.</summary>
    Dictionary<string, string[]> lookAlikes = [];

    List<LevelWuxianConfigDB> repeatedBoards = [];
    List<LevelChallengeConfigDB> chests = [];
    List<LeveLunckModeConfigDB> unlockedObjects = [];
    List<LevelModeConfigDB> objects = [];
    List<LeveDefaultModeConfigDB> defaultObjects = [];
    List<LevelDiffGradeDB> difficulties = [];
    List<CollectModelConfigDB> collectibles = [];
    List<EndlessLevelConfigDB> endlessLevels = [];

    /// <summary>The number of times that a file of boards was requested. Only the latest request counts.</summary>
    int boardRequests;

    static int BoardLevel => ReachedLevel.Instance.BoardLevel;

    // Loading

    /// <summary>Loads the table of boards past the last level, and then the player's own board, which may depend on it.</summary>
    public void LoadLevelWuxian() =>
        LoadTable("LevelWuxianConfig.json", ReadTable<List<LevelWuxianConfigDB>>, table => repeatedBoards = table, onEnded: () => LoadLevelcnfs());

    public void LoadLevelGroup() => LoadTable<Dictionary<string, string[]>>("LevelGroup/LevelGroup.json", table => lookAlikes = table);

    public void LoadEndlessLevel() => LoadTable<List<EndlessLevelConfigDB>>("EndlessLevelConfig.json", table => endlessLevels = table);

    public void LoadBoxes() => LoadTable(LevelFiles.Boxes, LevelFiles.ReadBoxes, boxes =>
    {
        foreach (var box in boxes) boxesById.TryAdd(box.Id, box);
    });

    public void LoadLevelModeConfigDBs() => LoadTable<List<LevelModeConfigDB>>("LevelModeConfig.json", table => objects = table);

    public void LoadLeveLunckModeConfigDBs() => LoadTable<List<LeveLunckModeConfigDB>>("LeveLunckModeConfig.json", table => unlockedObjects = table);

    public void LoadLeveDefaultModeConfigDBs() =>
        LoadTable<List<LeveDefaultModeConfigDB>>("LeveDefaultModeConfig.json", table => defaultObjects = table);

    public void LoadLevelDiffGradeDBs() => LoadTable<List<LevelDiffGradeDB>>("LevelDiffGrade.json", table => difficulties = table);

    public void LoadCollectModelConfigDBs() => LoadTable<List<CollectModelConfigDB>>("CollectModelConfig.json", table => collectibles = table);

    public void LoadLevelChallengs() => LoadTable<List<LevelChallengeConfigDB>>("LevelChallengeConfig.json", table => chests = table);

    /// <summary>
    /// Loads a table that nothing uses, since boards have factors of their own. It stays a step of the start-up, because the log counts these.
    /// </summary>
    public void LoadElementCoeffs() => LoadTable<List<ElementCoeffsDB>>("ElementCoeffs.json", static _ => { });

    /// <summary>Loads the file with the player's board. The callback is called in any case. Without a board, no level can start.</summary>
    public void LoadLevelcnfs(Action? onLoaded = null)
    {
        int request = ++boardRequests;
        LoadTable(LevelFiles.NameOf(LevelFiles.FileNumberOf(BoardLevel)), LevelFiles.ReadLevels, levels =>
        {
            // The player may have moved on to a level in another file.
            if (request == boardRequests) UseBoards(levels);
        }, onLoaded);
    }

    /// <summary>Loads the file with the player's board, unless it is already loaded.</summary>
    public void EnsureBoardIsLoaded(Action? onLoaded = null)
    {
        if (layoutsByLevel.ContainsKey(BoardLevel)) onLoaded?.Invoke();
        else LoadLevelcnfs(onLoaded);
    }

    internal void UseBoards(IEnumerable<LevelCnf> levels) =>
        layoutsByLevel = levels.GroupBy(static layout => layout.LevelNumber).ToDictionary(static level => level.Key, static level => level.ToList());

    // Boards

    /// <summary>Returns the layout of a level that suits the player; null if the level isn't loaded.</summary>
    public LevelCnf? FindLayout(int level)
    {
        int coefficient = ReachedLevel.Instance.LevelCoefficient;
        DebugLog.LogClolor($"diffcurInex:{coefficient}", LogColor.red);
        if (layoutsByLevel.GetValueOrDefault(level) is not { } layouts) return null;
        if (layouts.Count == 1) return layouts[0];

        // The first layout is the usual one, for coefficient 1. The second is the easier one, for coefficient 0.
        int index = coefficient switch { 0 => 1, 1 => 0, _ => coefficient };
        bool exists = index >= 0 && index < layouts.Count;
        var layout = layouts[exists ? index : 0];
        // The log says which of several layouts is used, and whether the right one is missing.
        DebugLog.LogClolor($"读取多套关卡id:{layout.ID}{(exists ? "" : "配置多套时少配置了")}", LogColor.red);
        return layout;
    }

    /// <summary>
    /// Returns the factor on the number of objects that aren't targets. Levels with several layouts differ by those instead, so their factor is
    /// 1.
    /// </summary>
    public float FillerFactorOf(int coefficient, int level)
    {
        // The log says that the level doesn't exist.
        if (!layoutsByLevel.TryGetValue(level, out var layouts)) DebugLog.LogClolor("不存在", LogColor.red);
        if (layouts is not [var layout]) return 1;
        // M1 to M4 are the factors for the coefficients 0 to 3. Coefficient 4 has none of its own.
        return coefficient switch
        {
            0 => layout.M1,
            1 => layout.M2,
            2 or 4 => layout.M3,
            3 => layout.M4,
            _ => 1,
        };
    }

    public LevelBoxConfig? FindBox(string id)
    {
        var box = boxesById.GetValueOrDefault(id);
        // The log says that the box doesn't exist.
        if (box is null) DebugLog.LogClolor("不存在该盲盒id", LogColor.red);
        return box;
    }

    /// <summary>Chooses one object from a group of look-alikes at random. An unknown name stands for the first group.</summary>
    public string PickLookAlike(string groupName)
    {
        DebugLog.LogClolor($"groupName:{groupName}", LogColor.green);
        string[] group = lookAlikes.GetValueOrDefault(groupName) ?? lookAlikes.Values.FirstOrDefault() ?? [];
        string name = group.PickRandom() ?? "";
        DebugLog.LogClolor($"moldeName:{name}", LogColor.green);
        return name;
    }

    /// <summary>Returns the row that says which board is played again at a level past the last one.</summary>
    public LevelWuxianConfigDB? FindRepeatedBoard(int level) => repeatedBoards.Find(row => row.Level == level);

    // Objects on boards

    public LevelModeConfigDB? FindObject(string model) =>
        objects.Find(row => row.ModelName.Equals(model, StringComparison.OrdinalIgnoreCase));

    public LevelModeConfigDB? FindObject(int id) => objects.Find(row => row.Id == id);

    public string GetModelName(int id) => FindObject(id)?.ModelName.ToLowerInvariant() ?? "";

    public string GetModelName(CollectType type) => collectibles.Find(row => row.Type == type) is { } row ? GetModelName(row.ModelId) : "";

    public float GetModelSize(int id) => FindObject(id)?.ModelSize ?? 1;

    public float GetModelSize(string modelName)
    {
        if (FindObject(modelName) is { } model) return model.ModelSize;
        // The log says that the object doesn't exist.
        DebugLog.LogClolor($"不存在此模型:{modelName}", LogColor.yellow);
        return 1;
    }

    /// <summary>Returns the kind and icon of a collectible. <see cref="FindObject(int)"/> returns the object itself.</summary>
    public CollectModelConfigDB? FindCollectible(int modelId) => collectibles.Find(row => row.ModelId == modelId);

    // Chests

    public LevelChallengeConfigDB? FindChest(int level) => chests.Find(row => row.Level == level);

    /// <summary>The last row, which serves all chests without a row of their own.</summary>
    public LevelChallengeConfigDB? LastChest => chests.LastOrDefault();

    // Not used by the game itself: some lookups, and random and endless levels, which don't exist

    /// <summary>Whether a level has several layouts.</summary>
    public bool IsMupDiffLevel(int level) => layoutsByLevel.GetValueOrDefault(level) is { Count: > 1 };

    /// <summary>Returns the number of levels in the loaded file. The game has more.</summary>
    public int GetMaxLv() => layoutsByLevel.Count;

    public List<LevelModeConfigDB> GetLevelModeConfigDB() => objects;

    public LeveLunckModeConfigDB? GetLeveLunckModeConfigDB(int unlockOrder) => unlockedObjects.Find(row => row.UnlockOrder == unlockOrder);

    public List<LeveDefaultModeConfigDB> GetLevelLeveDefaultModeConfigDBs() => defaultObjects;

    /// <summary>Returns the row of a kind of collectible. Both kinds of magnifying glass share one row.</summary>
    public CollectModelConfigDB? GetModelConfigDB(CollectType collectType)
    {
        var type = collectType == CollectType.CollectType_MagnifyingGlass ? ObjectKind.MagnifyingGlass : collectType;
        return collectibles.Find(row => row.Type == type);
    }

    public LevelDiffGradeDB? GetCurDiffGradeDb(int grade) => difficulties.Find(row => row.DiffGrade == grade);

    public List<LevelDiffGradeDB> GetLevelDiffGradeDBs() => difficulties;

    public EndlessLevelConfigDB? GetEndlessLevelConfigDB(int level) => endlessLevels.Find(row => row.Level == level);

    public int MaxEndlessLv() => endlessLevels.Count;

    [Obsolete("Use LoadBoxes")] public void LoadBoxLevelConfig() => LoadBoxes();
    [Obsolete("Use EnsureBoardIsLoaded")] public void RestartLoadLv(Action? onLoaded = null) => EnsureBoardIsLoaded(onLoaded);
    [Obsolete("Use FillerFactorOf")] public float GetLevelElementCoeffs(int coefficient, int level) => FillerFactorOf(coefficient, level);
    [Obsolete("Use FindBox")] public LevelBoxConfig? LoadLevelBoxConfig(string id) => FindBox(id);
    [Obsolete("Use PickLookAlike")] public string GetGroupModelName(string groupName) => PickLookAlike(groupName);
    [Obsolete("Use FindRepeatedBoard")] public LevelWuxianConfigDB? GetWuxianConfigDB(int level) => FindRepeatedBoard(level);
    [Obsolete("Use FindObject")] public LevelModeConfigDB? GetModelConfig(string model) => FindObject(model);
    [Obsolete("Use FindObject")] public LevelModeConfigDB? GetModelConfig(int id) => FindObject(id);
    [Obsolete("Use FindCollectible")] public CollectModelConfigDB? GetModelConfigDB(int modelId) => FindCollectible(modelId);
    [Obsolete("Use FindChest")] public LevelChallengeConfigDB? GetLevelChallengeConfigDBBylevel(int level) => FindChest(level);
    [Obsolete("Use LastChest")] public LevelChallengeConfigDB? GetLevelChallengeConfigDBBylevel() => LastChest;
    [Obsolete("Use FindLayout")] public LevelCnf? LoadLeveCnf(int level) => FindLayout(level);
}
