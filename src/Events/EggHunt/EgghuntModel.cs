namespace Tumbletray.Game;

/// <summary>The saved state of an egg.</summary>
public class EgghuntData
{
    /// <summary>The index of the egg's nest.</summary>
    public int PosId { get; set; }
    /// <summary>The content of the egg, or null while it is closed.</summary>
    public ItemAmount? PropsClass { get; set; }
}

/// <summary>The saved state of the egg hunt.</summary>
public class EgghuntsData
{
    /// <summary>The eggs, by the index of their nest.</summary>
    public Dictionary<int, EgghuntData> EgghuntDatas { get; set; } = [];
    /// <summary>When the next egg can be opened, in Unix seconds.</summary>
    public long EggCdTime { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public bool TodayFirstOpen { get; set; }
    /// <summary>Whether the player has opened the very first egg.</summary>
    public bool FirstOpenCoin { get; set; }
}

/// <summary>The egg hunt, with six eggs a day. An egg opens after a video, and the next one can be opened two minutes later.</summary>
public sealed class EgghuntModel : BaseModel<EgghuntModel, EgghuntsData>, INewDay, ITesterCommands
{
    public const int EggCount = 6;

    /// <summary>The seconds between two eggs.</summary>
    const int CooldownSeconds = 120;

    /// <summary>Returns the number of closed eggs.</summary>
    public int CanOpenEggNum() => Data.EgghuntDatas.Values.Count(static egg => egg.PropsClass is null);

    /// <summary>Returns the seconds until the next egg can be opened. They are negative once it can.</summary>
    public long GetCdTime() => Data.EggCdTime - GameTime.Seconds;

    /// <summary>Returns whether the next egg can be opened now.</summary>
    public bool IsEggOpenCdTime() => GetCdTime() < 0;

    protected override EgghuntsData NewRecord() => new()
    {
        EgghuntDatas = Enumerable.Range(0, EggCount).ToDictionary(index => index, index => new EgghuntData { PosId = index }),
        // In the past, so that the first egg can be opened at once.
        EggCdTime = GameTime.Seconds - 1,
    };

    /// <summary>Whether another egg has contained the same reward today.</summary>
    public bool HasOpenReward(ItemAmount reward) =>
        Data.EgghuntDatas.Values.Any(egg => egg.PropsClass is { } content && content.ItemId == reward.ItemId && content.Amount == reward.Amount);

    /// <summary>Remembers that the player has opened the very first egg.</summary>
    public void SaveOpenFirstOpen()
    {
        Data.FirstOpenCoin = true;
        SaveData();
    }

    /// <summary>Opens an egg, after its video, and grants its content at once. Returns null if the egg is already open.</summary>
    public RewardFlight? OpenEgg(int index)
    {
        if (Data.EgghuntDatas.GetValueOrDefault(index) is not { PropsClass: null } egg) return null;
        if (EggHuntController.Instance.RandReward() is not { } reward) return null;
        egg.PropsClass = reward;
        Data.EggCdTime = GameTime.Seconds + CooldownSeconds;
        SaveData();
        return RewardFlight.Grant([reward], ChangeReason.EggHuntGift).Single();
    }

    /// <summary>Closes all eggs for a new day.</summary>
    public void RefreshDay()
    {
        bool hasOpenedFirstEgg = Data.FirstOpenCoin;
        localData = NewRecord();
        Data.FirstOpenCoin = hasOpenedFirstEgg;
        SaveData();
    }

    /// <summary>Only these commands open the egg hunt.</summary>
    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the eggs' view", static () => UIEGGHunt.OnShow()) { Picture = "egg_red" },
        new("Let two minutes pass", () =>
        {
            Data.EggCdTime -= CooldownSeconds;
            SaveData();
        }),
        new("Close all eggs", RefreshDay),
    ];
}
