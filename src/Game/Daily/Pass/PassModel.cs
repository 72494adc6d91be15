namespace Tumbletray.Game;

/// <summary>What was taken of a pass level.</summary>
public class PassData
{
    public int Level { get; set; }
    public bool IsRecivedFreeReward { get; set; }
    public bool IsRecivedPayReward { get; set; }
}

/// <summary>The season pass.</summary>
public class PassListData
{
    public Dictionary<int, PassData> PassDatas { get; set; } = [];
    /// <summary>Team messages whose reward was taken, and when.</summary>
    public Dictionary<string, long> MessageTime { get; set; } = [];
    public int PassLve { get; set; }
    /// <summary>The level when the view was last seen.</summary>
    public int LastLevel { get; set; }
    /// <summary>Keys towards the next level.</summary>
    public int CurKey { get; set; }
    public int AllKeyCount { get; set; }
    /// <summary>Won while the last season waits to be settled, for the next one.</summary>
    public int NextKeys { get; set; }
    /// <summary>The premium track is open for this season.</summary>
    public bool IsUnLockPay { get; set; }
    /// <summary>When the season began, in seconds since 1970.</summary>
    public long StartTimes { get; set; }
    public long NextTimes { get; set; }
    public bool IsFirstUnLock { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
    public bool IsMax { get; set; }
    public bool IsSendRewardMessage { get; set; }
    public List<string> PassMessageIdList { get; set; } = [];
    /// <summary>Keys when the view was last seen.</summary>
    public int LastOpenKey { get; set; }
    public bool IsPlayUnLockAni { get; set; }
}

/// <summary>
/// The season pass. Its keys come with every star that the player gains, and as rewards. They lead from level to level, each with a
/// gift for everybody and a better one on the golden pass; after the last one they fill a box of coins. Players count the levels from
/// the second one on, as the first is done when a season begins.
/// </summary>
public sealed partial class PassModel : BaseModel<PassModel, PassListData>, ICurrencyHolder, ICurrencyWatcher
{
    public const int MaxLevelData = 32;

    /// <summary>Its premium reward is a way to write the player's name.</summary>
    public const int SpecialFrontLevel = 11;

    /// <summary>After the last level so many keys are worth so many coins.</summary>
    public const int RoundKeys = 10, RoundCoins = 100;

    const int FirstLevel = 2;

    /// <summary>How often the last level's keys can be filled up.</summary>
    const int MaxAddCount = 50;

    static PassController Tables => PassController.Instance;

    public override string GetLocalDataKey() => "PassListData";

    protected override PassListData NewRecord() => new() { PassLve = FirstLevel, LastLevel = FirstLevel };

    public override void InitData()
    {
        base.InitData();
        CheckLessAndAdd();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.WendlePass, IsShowRed);
    }

    /// <summary>Levels that a newer table brings.</summary>
    void CheckLessAndAdd()
    {
        foreach (var row in Tables.GetPassKeyNumDBs()) Data.PassDatas.TryAdd(row.Level, new() { Level = row.Level });
    }

    // Keys

    long? ICurrencyHolder.Held(RewardType type) => type == RewardType.RewardType_PassKey ? Data.AllKeyCount : null;

    void ICurrencyHolder.Change(RewardType type, long by) => AddKey((int)by);

    void ICurrencyWatcher.Changed(RewardType type, long by)
    {
        if (type == RewardType.RewardType_Star && by > 0) AddKey((int)by);
    }

    /// <summary>Outside a season keys are lost. At the last level they fill a box, as far as it goes.</summary>
    public void AddKey(int count)
    {
        if (Data.IsUnFirst && IsOver)
        {
            // The hall may have other things to tell first, or the player no time for it.
            Data.NextKeys += count;
            SaveData();
            return;
        }
        if (!Data.IsUnLock || IsOver) return;
        int last = Tables.GetPassKeyNumDBs().Count;
        if (!IsMaxLevelCross()) brought += count;
        Data.CurKey += count;
        Data.AllKeyCount += count;
        for (int need; Data.PassLve < last && Data.CurKey >= (need = KeysOf(Data.PassLve));)
        {
            Data.CurKey -= need;
            VanteoEventMark.ActiPassLevel(++Data.PassLve);
        }
        if (Data.PassLve >= last) Data.CurKey = Math.Min(Data.CurKey, MaxLeveKeysNum());
        SaveData();
        UpdateDot();
    }

    /// <summary>The keys that finish a level.</summary>
    internal static int KeysOf(int level) => Tables.GetCurLevelPassKeyNum(level);

    /// <summary>More keys than that do nothing at the last level.</summary>
    public int MaxLeveKeysNum() => KeysOf(MaxLevelData) * MaxAddCount;

    public bool IsMaxLevelCross() => Data.PassLve >= MaxLevelData && Data.CurKey >= MaxLeveKeysNum();

    /// <summary>What the bar of keys says when more of them do nothing; null before that.</summary>
    internal string? FullText => IsMaxLevelCross() ? I18N.GetText("ID1197") : null;

    /// <summary>How far the player is within a level, or within a round after the last one.</summary>
    internal (int Done, int Of) Progress =>
        Data.PassLve < MaxLevelData ? (Data.CurKey, KeysOf(Data.PassLve))
        : (IsMaxLevelCross() ? RoundKeys : Data.CurKey % RoundKeys, RoundKeys);

    /// <summary>Grows with each level, and with each round after the last one.</summary>
    int Stage => Data.PassLve + (Data.PassLve < MaxLevelData ? 0 : Data.CurKey / RoundKeys);

    /// <summary>What is in the box of coins, or was when the player last looked.</summary>
    public int GetScoreData(bool isLast) => (isLast ? Data.LastOpenKey : Data.CurKey) / RoundKeys * RoundCoins;

    internal int FullBox => MaxLeveKeysNum() / RoundKeys * RoundCoins;

    public bool CheckHasBoxAward() => Data.IsUnLockPay && Data.PassLve >= MaxLevelData && Data.CurKey >= RoundKeys;

    static void UpdateDot() => GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.WendlePass);
}
