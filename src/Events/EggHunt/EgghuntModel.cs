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

/// <summary>Six eggs a day. Each opens with a video, the next one two minutes later.</summary>
public sealed class EgghuntModel : BaseModel<EgghuntModel, EgghuntsData>, INewDay, ITesterCommands
{
    public const int Eggs = 6;

    const int CdTime = 120;

    public int CanOpenEggNum() => Data.EgghuntDatas.Values.Count(static egg => egg.PropsClass is null);

    /// <summary>Seconds until the next egg can be opened.</summary>
    public long GetCdTime() => Data.EggCdTime - GameTime.Seconds;

    public bool IsEggOpenCdTime() => GetCdTime() < 0;

    protected override EgghuntsData NewRecord() => new()
    {
        EgghuntDatas = Enumerable.Range(0, Eggs).ToDictionary(place => place, place => new EgghuntData { PosId = place }),
        EggCdTime = GameTime.Seconds - 1,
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

    /// <summary>The video was seen: what is in the egg is the player's from now on. Null when it is open already.</summary>
    public PropsClass? OpenEgg(int place)
    {
        if (Data.EgghuntDatas.GetValueOrDefault(place) is not { PropsClass: null } egg) return null;
        if (EggHuntController.Instance.RandReward() is not { } reward) return null;
        egg.PropsClass = reward;
        Data.EggCdTime = GameTime.Seconds + CdTime;
        SaveData();
        UserModel.Instance.OnReciveReward(reward.PropID, reward.PropNum, ResChangeType.EggHuntGift);
        return reward;
    }

    public void RefreshDay()
    {
        bool hadCoins = Data.FirstOpenCoin;
        localData = NewRecord();
        Data.FirstOpenCoin = hadCoins;
        SaveData();
    }

    /// <summary>No button leads here but these.</summary>
    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the eggs' view", static () => UIEGGHunt.OnShow()) { Thing = "egg_red" },
        new("Let two minutes pass", () =>
        {
            Data.EggCdTime -= CdTime;
            SaveData();
        }),
        new("Close all eggs", RefreshDay),
    ];
}
