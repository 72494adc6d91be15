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
    /// <summary>The premium track is open for this season.</summary>
    public bool IsUnLockPay { get; set; }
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

/// <summary>The season pass. Its keys come with every star that the player gains, and as rewards.</summary>
public sealed class PassModel : BaseModel<PassModel, PassListData>, ICurrencyHolder, ICurrencyWatcher
{
    const int FirstLevel = 2;

    /// <summary>Its premium reward is a way to write the player's name.</summary>
    const int SpecialFrontLevel = 11;

    /// <summary>How often the last level's keys can be filled up.</summary>
    const int MaxAddCount = 50;

    public override string GetLocalDataKey() => "PassListData";

    protected override PassListData NewRecord() => new() { PassLve = FirstLevel, LastLevel = FirstLevel };

    public override void InitData()
    {
        base.InitData();
        foreach (var row in PassController.Instance.GetPassKeyNumDBs()) Data.PassDatas.TryAdd(row.Level, new() { Level = row.Level });
    }

    /// <summary>The player's name may be written the special way.</summary>
    public bool IsGetPassFront() => Data.IsUnLockPay && Data.PassLve >= SpecialFrontLevel && Data.PassDatas.GetValueOrDefault(SpecialFrontLevel) is { IsRecivedPayReward: true };

    long? ICurrencyHolder.Held(RewardType type) => type == RewardType.RewardType_PassKey ? Data.AllKeyCount : null;

    void ICurrencyHolder.Change(RewardType type, long by) => AddKey((int)by);

    void ICurrencyWatcher.Changed(RewardType type, long by)
    {
        if (type == RewardType.RewardType_Star && by > 0) AddKey((int)by);
    }

    /// <summary>Outside a season keys are lost. At the last level they fill a box, as far as it goes.</summary>
    public void AddKey(int count)
    {
        if (!Data.IsUnLock) return;
        var controller = PassController.Instance;
        int last = controller.GetPassKeyNumDBs().Count;
        Data.CurKey += count;
        Data.AllKeyCount += count;
        for (int need; Data.PassLve < last && Data.CurKey >= (need = controller.GetCurLevelPassKeyNum(Data.PassLve)); Data.PassLve++) Data.CurKey -= need;
        if (Data.PassLve >= last) Data.CurKey = Math.Min(Data.CurKey, controller.GetCurLevelPassKeyNum(last) * MaxAddCount);
        SaveData();
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.WendlePass);
    }
}
