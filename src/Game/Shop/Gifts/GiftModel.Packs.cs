namespace Tumbletray.Game;

// Packs that the player's level brings, and that stay until they are bought.
public sealed partial class GiftModel : ITesterCommands
{
    const int SecondSetAfter = 3 * Day, SecondSetFrom = 201;

    /// <summary>The first offer of a kind; the player's level has brought it or not.</summary>
    public GiftData? GetGiftData(GiftType type)
    {
        if (Data.GiftDatas.Values.FirstOrDefault(gift => gift.Type == type && RowOf(gift) is not null) is not { } gift) return null;
        if (!gift.IsUnLock && RowOf(gift)!.UnlcokLevel <= UserModel.Instance.CurLevel) gift.IsUnLock = true;
        return gift;
    }

    GiftConfigDB? PackOf(GiftType type) => type switch
    {
        GiftType.GiftType_SurpriseGift => SurprisePack,
        GiftType.GiftType_RemoveAd => RemoveAdPack,
        _ => null,
    };

    internal GiftConfigDB? SurprisePack
    {
        get
        {
            var row = RowOf(GetGiftData(GiftType.GiftType_SurpriseGift));
            return FirstOf(IsChangeSupriceGiftIds() ? row?.GiftIds_1 : row?.GiftIds);
        }
    }

    internal GiftConfigDB? RemoveAdPack => FirstOf(RowOf(GetGiftData(GiftType.GiftType_RemoveAd))?.GiftIds);

    static GiftConfigDB? FirstOf(string[]? packs) => packs is [var id, ..] ? Tables.GetGiftConfig(id) : null;

    /// <summary>Who has no advertisements anyway doesn't pay for them again.</summary>
    internal static List<PropsClass> ContentsOf(GiftConfigDB pack) =>
        UserModel.Instance.BuyFreeAdStatus ? pack.PropsClass.FindAll(static reward => !IsAgainstAds(reward)) : [.. pack.PropsClass];

    static bool IsAgainstAds(PropsClass reward) =>
        ItemContoller.Instance.GetRewardType(reward.PropID) is RewardType.RewardType_FreeAd or RewardType.RewardType_FreeAdTime;

    /// <summary>Sells one of these packs, once. The caller grants what is in it, in the same frame.</summary>
    internal List<PropsClass>? TryBuy(GiftType type)
    {
        if (GetGiftData(type) is not { BuyTime: 0 } gift || PackOf(type) is not { } pack) return null;
        if (type == GiftType.GiftType_RemoveAd && UserModel.Instance.BuyFreeAdStatus) return null;
        var contents = ContentsOf(pack);
        gift.BuyTime++;
        SaveData();
        Checkout.Sold(pack.NewPrice);
        return contents;
    }

    // Surprise

    public bool IsCanOpenSupriceGift() => GetGiftData(GiftType.GiftType_SurpriseGift) is { IsUnLock: true, BuyTime: 0 }
        && (!CommonModel.Instance.IsTodayOpenSupriceGift || CommonModel.Instance.TodayGameTimes is > 0 and var levels && levels % 3 == 0);

    public void OpenSupriceGift()
    {
        var today = CommonModel.Instance;
        today.IsTodayOpenSupriceGift = true;
        if (today.IsTodayPassLv) today.IsTodayPassLvOpenSupriceGift = true;
    }

    /// <summary>After some days the surprise is another one.</summary>
    public bool IsChangeSupriceGiftIds() => Data.StartGame > 0 && GameTime.Seconds - Data.StartGame > SecondSetAfter;

    /// <summary>Who has never paid is offered the other set of packs after some days or many levels, and from then on.</summary>
    public bool IsChangeGiftIds()
    {
        if (Data.IsChange) return true;
        if (UserModel.Instance.IsPurchased) return false;
        bool isNew = Data.StartGame < 1 || GameTime.Seconds - Data.StartGame < SecondSetAfter;
        if (isNew && UserModel.Instance.CurLevel < SecondSetFrom) return false;
        Data.IsChange = true;
        SaveData();
        return true;
    }

    // No more advertisements

    public bool IsShowRemoveAdGift() => !UserModel.Instance.BuyFreeAdStatus
        && GetGiftData(GiftType.GiftType_RemoveAd) is { IsUnLock: true, BuyTime: 0 } && RemoveAdPack is not null;

    public void OpenRemoveAdGift() => CommonModel.Instance.IsTodayRomoveAdGift = true;

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the next gift", GMOpenNextGift) { Thing = "island" },
        new("Open the surprise", () => Open(GiftType.GiftType_SurpriseGift, static () => UISurpriseGiftView.OnShow())) { Thing = "gift_purple" },
        new("Open the gift without advertisements", () => Open(GiftType.GiftType_RemoveAd, UIRemoveAdGiftView.OnShow)) { Thing = "noads" },
    ];

    /// <summary>Whatever time the present one has left.</summary>
    internal void GMOpenNextGift()
    {
        SetNextGift();
        UITipView.OnShow(Current?.GiftId ?? "");
        UIIsLandTresureView.OnShow();
    }

    /// <summary>As if it had never been bought.</summary>
    void Open(GiftType type, Action show)
    {
        if (GetGiftData(type) is { } gift) gift.BuyTime = 0;
        show();
    }
}
