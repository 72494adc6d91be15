namespace Tumbletray.Game;

public class EgghuntData
{
    public int PosId { get; set; }
    /// <summary>What was in it; none while it is closed.</summary>
    public PropsClass? PropsClass { get; set; }
}

/// <summary>Eggs that lie around the hall.</summary>
public class EgghuntsData
{
    public Dictionary<int, EgghuntData> EgghuntDatas { get; set; } = [];
    public long EggCdTime { get; set; }
    public bool TodayFirstOpen { get; set; }
    public bool FirstOpenCoin { get; set; }
}

public sealed class EgghuntModel : BaseModel<EgghuntModel, EgghuntsData>, INewDay
{
    const int Eggs = 6;

    protected override EgghuntsData NewRecord() => new()
    {
        EgghuntDatas = Enumerable.Range(0, Eggs).ToDictionary(place => place, place => new EgghuntData { PosId = place }),
        EggCdTime = GameTime.Seconds,
    };

    /// <summary>An egg held the same today.</summary>
    public bool HasOpenReward(PropsClass reward) =>
        Data.EgghuntDatas.Values.Any(egg => egg.PropsClass is { } held && held.PropID == reward.PropID && held.PropNum == reward.PropNum);

    /// <summary>The player has had the coins of the very first egg.</summary>
    public void SaveOpenFirstOpen()
    {
        Data.FirstOpenCoin = true;
        SaveData();
    }

    public void RefreshDay()
    {
        bool hadCoins = Data.FirstOpenCoin;
        localData = NewRecord();
        Data.FirstOpenCoin = hadCoins;
        SaveData();
    }
}
