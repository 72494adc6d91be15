/*
 * Keeps the player's stock of each booster, the time until which it is unlimited, and the time
 * until which crowns count double. Both times are stored as end points on the clock of
 * GameTime.Seconds, so nothing has to count down: what is left is worked out on each query. Grants
 * for boosters look up the prop's config row, change the record that Booster finds, and finish in
 * Changed, which saves and tells listeners. InitData has to run first, because grants only find
 * records and don't create them.
 */
namespace Tumbletray.Game;

/// <summary>The player's boosters.</summary>
public sealed class LevelItemModel : BaseModel<LevelItemModel, LevelItemDatas>
{
    const int FirstStock = 3;

    /// <summary>Boosters that came with an update get their place.</summary>
    public override void InitData()
    {
        base.InitData();
        // TryAdd leaves a record that already exists as it is, so stock and end times survive
        // later starts.
        foreach (var row in LevelItemController.Instance.GetListLevelItemConfigs())
            Data.ItemDatas.TryAdd((LevelItemType)row.ItemType, new()
            {
                CassType = (ItemCassType)row.CassType,
                ItemType = (LevelItemType)row.ItemType,
                LevelItemNum = (ItemCassType)row.CassType is ItemCassType.ItemCassType_LevelBefore or ItemCassType.ItemCassType_LevelIn ? FirstStock : 0,
            });
    }

    /// <summary>The player's record carries the time at which either of them was last saved.</summary>
    protected override void BeforeSave()
    {
        if (GameController.Instance.LoadingEnd) UserModel.Instance.SaveData();
    }

    public int GetItemNum(LevelItemType type) => Data.ItemDatas.GetValueOrDefault(type)?.LevelItemNum ?? 0;

    public void AddItem(int propId, int num, ResChangeType resChangeType)
    {
        if (Booster(LevelItemController.Instance.GetLevelItemConfigDB(propId), propId) is not { } booster) return;
        booster.LevelItemNum += num;
        VanteoEventMark.EventGetRes(propId, resChangeType, num, booster.LevelItemNum);
        Changed(booster);
    }

    // Unlimited for a time

    /// <summary>Seconds for which a booster is still unlimited; below 1 it isn't.</summary>
    public long GetWuxianItemTime(LevelItemType type) => (Data.ItemDatas.GetValueOrDefault(type)?.EndTime ?? 0) - GameTime.Seconds;

    public bool IsWuxianItem(LevelItemType type) => GetWuxianItemTime(type) > 0;

    public void AddItemTime(int propId, int seconds, ResChangeType resChangeType)
    {
        var tables = LevelItemController.Instance;
        // A prop without a row of its own is looked up as id 0; if that finds nothing either,
        // Booster logs it and nothing is granted.
        var row = tables.GetLevelItemConfigDBByid(tables.GetLevelWuxianItemConfigDB(propId)?.ItemId ?? 0);
        if (Booster(row, propId) is not { } booster) return;
        // Time still running is extended, expired time starts from now: at 1000, adding 600 turns
        // an end of 1300 into 1900, but an end of 400 into 1600.
        booster.EndTime = Math.Max(booster.EndTime, GameTime.Seconds) + seconds;
        VanteoEventMark.EventGetRes(propId, resChangeType, seconds, GetWuxianItemTime(booster.ItemType));
        Changed(booster);
    }

    // Crowns that count double for a time

    /// <summary>Seconds for which collected crowns still count double; below 1 they don't.</summary>
    public long GetDoubleCollect() => Data.DoubleCollectEndTime - GameTime.Seconds;

    public bool IsHaveDoubleCollect() => GetDoubleCollect() > 0;

    public void AddCollectTime(int num, ResChangeType resChangeType)
    {
        Data.DoubleCollectEndTime = Math.Max(Data.DoubleCollectEndTime, GameTime.Seconds) + num;
        VanteoEventMark.EventGetRes(ItemContoller.Instance.GetPropId(RewardType.RewardType_DoubleCollect), resChangeType, num, GetDoubleCollect());
        // No event goes out here, so whoever shows the double time has to query it.
        SaveData();
    }

    LevelItemData? Booster(LevelItemConfigDB? row, int propId)
    {
        if (row is not null && Data.ItemDatas.TryGetValue((LevelItemType)row.ItemType, out var booster)) return booster;
        Log.Error("player", $"Item {propId} belongs to no booster");
        return null;
    }

    void Changed(LevelItemData booster)
    {
        SaveData();
        // The event carries only the type; listeners read the new stock or time from this model.
        EventGlobal.DispatchEvent(EventEnum.UpdateLevelItemNum, booster.ItemType);
    }
}
