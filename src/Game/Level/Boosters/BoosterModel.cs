namespace Tumbletray.Game;

/// <summary>The player's boosters. Some are chosen before a level, others are used during one (<see cref="ItemCassType"/>).</summary>
public sealed class LevelItemModel : BaseModel<LevelItemModel, LevelItemDatas> // alias BoosterModel
{
    const int InitialCount = 3;

    /// <summary>The boosters that the player last chose before a level. They aren't saved.</summary>
    readonly HashSet<BoosterType> selected = [];

    /// <summary>Adds the boosters that the saved record lacks: all in a new game, and later those that come with an update.</summary>
    public override void InitData()
    {
        base.InitData();
        foreach (var row in BoosterTables.Instance.GetListLevelItemConfigs())
        {
            var type = (BoosterType)row.ItemType;
            var usage = (ItemCassType)row.CassType;
            bool isForLevels = usage is ItemCassType.ItemCassType_LevelBefore or ItemCassType.ItemCassType_LevelIn;
            Data.ItemDatas.TryAdd(type, new() { ItemType = type, CassType = usage, LevelItemNum = isForLevels ? InitialCount : 0 });
        }
    }

    /// <summary>Also saves the player's record, which holds the time of the last save.</summary>
    protected override void BeforeSave()
    {
        if (GameController.Instance.LoadingEnd) UserModel.Instance.SaveData();
    }

    public int CountOf(BoosterType type) => Data.ItemDatas.GetValueOrDefault(type)?.LevelItemNum ?? 0;

    /// <summary>Whether the player has enough of a booster. An unlimited one is always enough.</summary>
    public bool IsHaveItem(BoosterType type, int count) => IsUnlimited(type) || Data.ItemDatas.ContainsKey(type) && CountOf(type) >= count;

    /// <summary>Whether the player's level has unlocked a booster.</summary>
    public bool IsUnLock(BoosterType type) =>
        Data.ItemDatas.ContainsKey(type) && UserModel.Instance.CurLevel >= (BoosterTables.Instance.GetLevelItemConfigDB(type)?.LvLimit ?? int.MaxValue);

    /// <summary>Pays with one booster and returns whether that worked. Unlimited and free boosters cost nothing.</summary>
    public bool TryUseItem(BoosterType type, ChangeReason reason)
    {
        if (!Data.ItemDatas.TryGetValue(type, out var booster)) return false;
        if (IsUnlimited(type) || ChosenBoosters.IsSuper(type))
        {
            Statistics.RecordUnlimitedUse(type);
            return true;
        }
        if (booster.LevelItemNum < 1) return false;
        booster.LevelItemNum--;
        int itemId = BoosterTables.Instance.GetLevelItemConfigDB(type)?.ProId ?? 0;
        Statistics.RecordUse(itemId, 1, booster.LevelItemNum, reason, StatisticsSubject.main);
        Statistics.RecordBoosterUse(type);
        SaveChange(booster);
        return true;
    }

    public void AddItem(BoosterType type, int count, ChangeReason reason) =>
        AddItem(BoosterTables.Instance.GetLevelItemConfigDB(type)?.ProId ?? 0, count, reason);

    public void AddItem(int itemId, int count, ChangeReason reason)
    {
        if (FindBooster(BoosterTables.Instance.GetLevelItemConfigDB(itemId), itemId) is not { } booster) return;
        booster.LevelItemNum += count;
        Statistics.RecordGain(itemId, reason, count, booster.LevelItemNum);
        SaveChange(booster);
    }

    // Unlimited boosters

    /// <summary>Returns the seconds for which a booster is still unlimited; 0 or less if it isn't.</summary>
    public long UnlimitedSecondsLeft(BoosterType type) => (Data.ItemDatas.GetValueOrDefault(type)?.EndTime ?? 0) - GameTime.Seconds;

    public bool IsUnlimited(BoosterType type) => UnlimitedSecondsLeft(type) > 0;

    /// <summary>Makes a booster unlimited for some time, or for longer than before.</summary>
    /// <param name="itemId">The item that does this, such as <see cref="ItemId.UnlimitedLightning"/>.</param>
    public void AddUnlimitedSeconds(int itemId, int seconds, ChangeReason reason)
    {
        var tables = BoosterTables.Instance;
        // The item makes a booster unlimited for some time. Its row contains the ID of the booster's row.
        var row = tables.GetLevelItemConfigDBByid(tables.GetLevelWuxianItemConfigDB(itemId)?.ItemId ?? 0);
        if (FindBooster(row, itemId) is not { } booster) return;
        booster.EndTime = Math.Max(booster.EndTime, GameTime.Seconds) + seconds;
        Statistics.RecordGain(itemId, reason, seconds, UnlimitedSecondsLeft(booster.ItemType));
        SaveChange(booster);
    }

    // The last choice before a level

    public void RememberChoice(BoosterType type) => selected.Add(type);

    public void ForgetChoice(BoosterType type) => selected.Remove(type);

    /// <summary>Whether the player chose a booster last time and can choose it again.</summary>
    /// <param name="isFree">Whether the player needs none in stock.</param>
    public bool WasChosen(BoosterType type, bool isFree) => selected.Contains(type) && (isFree || CountOf(type) > 0);

    // The first use of a booster is guided and free

    /// <summary>
    /// Whether the free first use of a booster isn't over. It is only offered in the level that unlocks the booster.
    /// </summary>
    public bool HasFreeUse(BoosterType type) => !Data.ItemGuideDatas.ContainsKey(type);

    /// <summary>Whether the player is in the level that unlocks a booster and gives the first one away.</summary>
    internal bool IsFirstFree(BoosterType type) =>
        HasFreeUse(type) && UserModel.Instance.CurLevel == BoosterTables.Instance.GetLevelItemConfigDB(type)?.LvLimit;

    public void EndFreeUse(BoosterType type)
    {
        Data.ItemGuideDatas[type] = true;
        SaveData();
    }

    // Double crowns

    /// <summary>Returns the seconds for which collected crowns still count double, including those on hold.</summary>
    public long DoubleCrownsSecondsLeft() => Data.DoubleCollectRest + Math.Max(Data.DoubleCollectEndTime - GameTime.Seconds, 0);

    /// <summary>Whether collected crowns count double now.</summary>
    public bool HasDoubleCrowns() => Data.DoubleCollectEndTime > GameTime.Seconds;

    /// <summary>Pauses or resumes the time in which crowns count double.</summary>
    public void PauseDoubleCrowns(bool isPaused)
    {
        bool isUnchanged = isPaused ? !HasDoubleCrowns() : Data.DoubleCollectRest == 0;
        if (isUnchanged) return;
        long remaining = DoubleCrownsSecondsLeft();
        Data.DoubleCollectRest = isPaused ? remaining : 0;
        Data.DoubleCollectEndTime = isPaused ? 0 : GameTime.Seconds + remaining;
        SaveData();
    }

    /// <summary>Lets crowns count double for some time, or for longer than before.</summary>
    public void AddCollectTime(int seconds, ChangeReason reason)
    {
        Data.DoubleCollectEndTime = Math.Max(Data.DoubleCollectEndTime, GameTime.Seconds) + seconds;
        Statistics.RecordGain(ItemTable.Instance.GetItemId(ItemType.DoubleCrowns), reason, seconds, DoubleCrownsSecondsLeft());
        SaveData();
    }

    LevelItemData? FindBooster(LevelItemConfigDB? row, int itemId)
    {
        if (row is not null && Data.ItemDatas.TryGetValue((BoosterType)row.ItemType, out var booster)) return booster;
        Log.Error("player", $"Item {itemId} belongs to no booster");
        return null;
    }

    void SaveChange(LevelItemData booster)
    {
        SaveData();
        EventGlobal.DispatchEvent(EventKeys.UpdateLevelItemNum, booster.ItemType);
    }

    [Obsolete("Use UnlimitedSecondsLeft")] public long GetWuxianItemTime(BoosterType type) => UnlimitedSecondsLeft(type);
    [Obsolete("Use IsUnlimited")] public bool IsWuxianItem(BoosterType type) => IsUnlimited(type);
    [Obsolete("Use DoubleCrownsSecondsLeft")] public long GetDoubleCollect() => DoubleCrownsSecondsLeft();
    [Obsolete("Use HasDoubleCrowns")] public bool IsHaveDoubleCollect() => HasDoubleCrowns();
    [Obsolete("Use RememberChoice")] public void SeledItem(BoosterType type) => RememberChoice(type);
    [Obsolete("Use ForgetChoice")] public void RemoveSeledItem(BoosterType type) => ForgetChoice(type);
    [Obsolete("Use WasChosen")] public bool IsSeletd(BoosterType type, bool isFree) => WasChosen(type, isFree);
    [Obsolete("Use EndFreeUse")] public void UseGuideItem(BoosterType type) => EndFreeUse(type);
    [Obsolete("Use HasFreeUse")] public bool IsUsedItem(BoosterType type) => HasFreeUse(type);
    [Obsolete("Use CountOf")] public int GetItemNum(BoosterType type) => CountOf(type);
}
