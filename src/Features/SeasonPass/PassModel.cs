using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The rewards that were claimed on a level of the pass.</summary>
public class PassData
{
    public int Level { get; set; }
    public bool IsRecivedFreeReward { get; set; }
    public bool IsRecivedPayReward { get; set; }
}

/// <summary>The saved state of the season pass.</summary>
public class PassListData
{
    public Dictionary<int, PassData> PassDatas { get; set; } = [];
    /// <summary>When each gift from the team chat was claimed, by the ID of its message.</summary>
    public Dictionary<string, long> MessageTime { get; set; } = [];
    public int PassLve { get; set; }
    /// <summary>The level that the player has reached.</summary>
    [JsonIgnore] public int Level { get => PassLve; set => PassLve = value; }
    /// <summary>The level when the pass was last open.</summary>
    public int LastLevel { get; set; }
    public int CurKey { get; set; }
    /// <summary>The number of keys collected for the next level.</summary>
    [JsonIgnore] public int Keys { get => CurKey; set => CurKey = value; }
    /// <summary>The number of keys collected in all seasons.</summary>
    public int AllKeyCount { get; set; }
    /// <summary>The number of keys won between the end of a season and its settlement. They count for the next season.</summary>
    public int NextKeys { get; set; }
    public bool IsUnLockPay { get; set; }
    /// <summary>Whether the player has the golden pass in this season.</summary>
    [JsonIgnore] public bool HasGoldenPass { get => IsUnLockPay; set => IsUnLockPay = value; }
    /// <summary>When the season began, in seconds since 1970.</summary>
    public long StartTimes { get; set; }
    /// <summary>Not used at present.</summary>
    public long NextTimes { get; set; }
    /// <summary>Whether the player hasn't opened the pass since the season began. Not used at present.</summary>
    public bool IsFirstUnLock { get; set; }
    /// <summary>Whether the player can collect keys in this season.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Whether the player takes part in a season that hasn't been settled.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>Not used at present.</summary>
    public bool IsMax { get; set; }
    /// <summary>Whether the team chat has announced the player's golden pass.</summary>
    public bool IsSendRewardMessage { get; set; }
    /// <summary>The IDs of the messages in the team chat whose gift the player has claimed.</summary>
    public List<string> PassMessageIdList { get; set; } = [];
    /// <summary>The number of keys in the box of coins when the pass was last open; 0 before the last level.</summary>
    public int LastOpenKey { get; set; }
    /// <summary>Whether the animation in which the locks open has yet to be shown.</summary>
    public bool IsPlayUnLockAni { get; set; }
}

/// <summary>
/// The season pass. Players get a key for every star, and more as rewards. Keys lead from level to level, and each level has a gift for
/// everybody and a better one for the golden pass. After the last level, keys fill a box of coins. Players see the second level as number
/// 1, because the first one is complete when a season begins.
/// </summary>
public sealed partial class PassModel : BaseModel<PassModel, PassListData>, ICurrencyHolder, ICurrencyObserver, ILevelObserver
{
    /// <summary>The last level, which has the box of coins instead of gifts.</summary>
    public const int MaxLevel = 32;

    /// <summary>The level at which the golden pass brings a special style for the player's name.</summary>
    public const int SpecialFrontLevel = 11;

    /// <summary>After the last level, each batch of keys adds coins to the box.</summary>
    public const int KeysPerBatch = 10, CoinsPerBatch = 100;

    const int StartLevel = 2;

    /// <summary>The number of batches after which the box of coins is full.</summary>
    const int MaxBatches = 50;

    static PassController Tables => PassController.Instance;

    public override string GetLocalDataKey() => "PassListData";

    protected override PassListData NewRecord() => new() { Level = StartLevel, LastLevel = StartLevel };

    public override void InitData()
    {
        base.InitData();
        AddMissingLevels();
        GameController.Instance.RedDots.Register(RedDotType.WendlePass, HasRedDot);
    }

    /// <summary>Adds the levels that are new in the table.</summary>
    void AddMissingLevels()
    {
        foreach (var row in Tables.GetPassKeyNumDBs()) Data.PassDatas.TryAdd(row.Level, new() { Level = row.Level });
    }

    // Keys

    long? ICurrencyHolder.AmountOf(RewardType type) => type == ItemType.PassKey ? Data.AllKeyCount : null;

    void ICurrencyHolder.Change(RewardType type, long change) => AddKey((int)change);

    void ICurrencyObserver.Changed(RewardType type, long change)
    {
        if (type == ItemType.Star && change > 0) AddKey((int)change);
    }

    /// <summary>Shows the key that comes with the star of a won level. The first levels bring no star.</summary>
    IEnumerable<WinCard> ILevelObserver.LevelWon() =>
        UserModel.Instance.CurLevel >= Consts.FirstStarLevel && IsSeasonRunning() && !IsBoxFull() ? [new("key", "+1")] : [];

    /// <summary>
    /// Adds keys to the current season or, while the last one waits to be settled, to the next. At other times they are lost. After the
    /// last level, they fill the box of coins up to its limit.
    /// </summary>
    public void AddKey(int count)
    {
        if (Data.IsUnFirst && IsOver)
        {
            // A season is settled in the hall, which may be several levels after its end.
            Data.NextKeys += count;
            SaveData();
            return;
        }
        if (!Data.IsUnLock || IsOver) return;
        if (!IsBoxFull()) keysToFly += count;
        Data.Keys += count;
        Data.AllKeyCount += count;
        while (Data.Level < MaxLevel && Data.Keys >= KeysOf(Data.Level))
        {
            Data.Keys -= KeysOf(Data.Level);
            Data.Level++;
            Statistics.ActiPassLevel(Data.Level);
        }
        if (Data.Level >= MaxLevel) Data.Keys = Math.Min(Data.Keys, MaxLeveKeysNum());
        SaveData();
        UpdateDot();
    }

    /// <summary>Returns the number of keys that a level needs. For the last level, this is <see cref="KeysPerBatch"/>.</summary>
    internal static int KeysOf(int level) => Tables.GetCurLevelPassKeyNum(level);

    /// <summary>Returns the number of keys that fill the box of coins.</summary>
    public int MaxLeveKeysNum() => KeysOf(MaxLevel) * MaxBatches;

    /// <summary>Whether the box of coins is full, so that further keys bring nothing.</summary>
    public bool IsBoxFull() => Data.Level >= MaxLevel && Data.Keys >= MaxLeveKeysNum();

    /// <summary>The text on the key bar once the box of coins is full; null before that.</summary>
    internal string? FullText => IsBoxFull() ? I18N.GetText(TextId.Max) : null;

    /// <summary>The keys that the player has and needs in the current level, or in the current batch after the last level.</summary>
    internal (int Done, int Of) Progress
    {
        get
        {
            if (Data.Level < MaxLevel) return (Data.Keys, KeysOf(Data.Level));
            int keysInBatch = IsBoxFull() ? KeysPerBatch : Data.Keys % KeysPerBatch;
            return (keysInBatch, KeysPerBatch);
        }
    }

    /// <summary>A number that increases with each level, and with each batch of keys after the last one.</summary>
    int Stage => Data.Level + (Data.Level < MaxLevel ? 0 : Data.Keys / KeysPerBatch);

    internal int BoxCoins => GetScoreData(isLast: false);

    /// <summary>The number of coins that were in the box when the pass was last open.</summary>
    internal int LastSeenBoxCoins => GetScoreData(isLast: true);

    /// <summary>Returns the number of coins in the box, either now or when the pass was last open.</summary>
    public int GetScoreData(bool isLast) => (isLast ? Data.LastOpenKey : Data.Keys) / KeysPerBatch * CoinsPerBatch;

    internal int MaxBoxCoins => MaxLeveKeysNum() / KeysPerBatch * CoinsPerBatch;

    public bool CheckHasBoxAward() => Data.HasGoldenPass && Data.Level >= MaxLevel && Data.Keys >= KeysPerBatch;

    static void UpdateDot() => GameController.Instance.RedDots.UpdateDot(RedDotType.WendlePass);

    [Obsolete("Use IsBoxFull")] public bool IsMaxLevelCross() => IsBoxFull();
    [Obsolete("Use MaxLevel")] public const int MaxLevelData = MaxLevel;
}
