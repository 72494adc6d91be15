namespace Tumbletray.Game;

/// <summary>A timed offer.</summary>
public class GiftData
{
    public string? GiftId { get; set; }
    public GiftType Type { get; set; }
    public long EndTime { get; set; }
    public long StartTime { get; set; }
    public int BuyTime { get; set; }
    public bool IsUnLock { get; set; }
    /// <summary>Its time is over; it may come again.</summary>
    public bool IsEnd { get; set; }
    /// <summary>It may come again from then on.</summary>
    public long NextTime { get; set; }
    public int _curUnlockIndex { get; set; }
}

public class GiftsData
{
    public Dictionary<string, GiftData> GiftDatas { get; set; } = [];
    /// <summary>What the hall shows.</summary>
    public GiftData? CurGiftData { get; set; }
    public bool IsOpenBigSale { get; set; }
    public long FirstOpenSupriceGiftTime { get; set; }
    public long FirstPassLvOpenSupriceGiftTime { get; set; }
    public long StartGame { get; set; }
    /// <summary>The other set of packs is on offer.</summary>
    public bool IsChange { get; set; }
}

public sealed class GiftModel : BaseModel<GiftModel, GiftsData>
{
    protected override GiftsData NewRecord() => new() { StartGame = GameTime.Seconds };

    public override void InitData()
    {
        base.InitData();
        foreach (var row in GiftController.Instance.GiftAllConfigDbs())
            Data.GiftDatas.TryAdd(row.ID, new() { GiftId = row.ID, Type = (GiftType)row.GiftType });
    }
}
