namespace Tumbletray.Game;

/// <summary>The golden pass: its price and purchase, its advantages, and where it is for sale.</summary>
public sealed partial class PassModel : IGoldenPass, ILookSource, IGoldenPassShelf, ITeamNews
{
    /// <summary>
    /// The highest number of lives from the purchase of the golden pass on. Players keep it for good, although all other advantages end with
    /// the season.
    /// </summary>
    public const int GoldenPassLives = 8;

    const string GoldenPassProductId = "P1";

    /// <summary>Whether the player can use the special style for their name, which is a reward of the golden pass.</summary>
    public bool IsGetPassFront() => Data.HasGoldenPass && IsReward(SpecialFrontLevel, isFree: false) == RewardState.RewardState_Recived;

    internal bool IsGoldenPassOffered => IsSeasonRunning() && IsCanGet && !Data.HasGoldenPass;

    /// <summary>
    /// Whether the rewards of the golden pass look locked. They still do after the purchase, until an animation has opened the locks.
    /// </summary>
    internal bool ShowsLocks => !Data.HasGoldenPass || IsUnlockAnimationDue;

    /// <summary>Whether the player has bought the golden pass, but hasn't seen the animation that opens the locks.</summary>
    internal bool IsUnlockAnimationDue => Data.IsPlayUnLockAni;

    /// <summary>The price in dollars. The table has thousandths.</summary>
    internal static float GoldenPassPrice => (ShopController.Instance.GetShopPurchaseDBByID(GoldenPassProductId)?.CurPrice ?? 0) / 1000f;

    /// <summary>Buys the golden pass with everything that comes with it. Returns false if it isn't for sale.</summary>
    internal bool BuyGoldenPass()
    {
        if (!IsGoldenPassOffered) return false;
        Statistics.PassBuyStatus(Statistics.PassBought);
        Data.HasGoldenPass = true;
        Data.IsPlayUnLockAni = true;
        SaveData();
        UserModel.Instance.SetMaxPower(Math.Max(UserModel.Instance.MaxLives, GoldenPassLives));
        Checkout.RecordPurchase(GoldenPassPrice);
        // An empty icon keeps the player's picture.
        Wardrobe.SetLook(PlayerLook.Own with { Icon = "", Frame = Wardrobe.PassFrame, NameStyle = Wardrobe.PassNameStyle });
        UpdateDot();
        EventGlobal.DispatchEvent(EventEnum.PassGateBuySuc);
        EventGlobal.DispatchEvent(EventEnum.UpdatePass);
        EventGlobal.DispatchEvent(EventEnum.LivesChanged);
        EventGlobal.DispatchEvent(EventEnum.UpdateFreeAd);
        EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, ShopPassPack.Id);
        TeamChat.Instance.Announce(MessageInfo.TextType.Pass);
        return true;
    }

    /// <summary>Saves whether the animation in which the locks open has yet to be shown.</summary>
    public void ChangeUnLockPlayStatus(bool isDue)
    {
        if (Data.IsPlayUnLockAni == isDue) return;
        Data.IsPlayUnLockAni = isDue;
        SaveData();
    }

    // In other parts of the game

    bool IGoldenPass.IsOwned => Data.HasGoldenPass;

    bool IGoldenPass.IsOffered => IsGoldenPassOffered;

    void IGoldenPass.OpenOffer() => UIGoldenPassView.OnShow();

    RectNode? IGoldenPass.CreateRevivalOffer(bool isOutOfTime, Action onBought)
    {
        var offer = new UILevelGatePass();
        offer.Init(onBought, isOutOfTime ? UIGoldenPassView.TimeUp : UIGoldenPassView.FullTray);
        return offer.Active ? offer : null;
    }

    string IGoldenPassShelf.PackId => ShopPassPack.Id;

    float IGoldenPassShelf.Height => 540;

    bool IGoldenPassShelf.IsShown => IsGoldenPassOffered;

    ShopShelf IGoldenPassShelf.Create() => new ShopPassPack();

    bool ILookSource.HasFrame(int frame) => frame == Wardrobe.PassFrame && Data.HasGoldenPass;

    bool ILookSource.HasNameStyle(int style) => style switch
    {
        Wardrobe.PassNameStyle => Data.HasGoldenPass,
        Wardrobe.SpecialNameStyle => IsGetPassFront(),
        _ => false,
    };

    // Messages in the team chat

    const int CoinsForMembers = 50;

    bool ITeamNews.Announces(MessageInfo.TextType subject) => subject == MessageInfo.TextType.Pass;

    // In messages, the season pass has always had this name.
    string ITeamNews.FallbackText(MessageInfo.TextType subject) => "got the Tollery Pass!";

    void ITeamNews.OnSent(MessageInfo.TextType subject)
    {
        Data.IsSendRewardMessage = true;
        SaveData();
    }

    ItemAmount ITeamNews.GiftOf(MessageInfo.TextType subject) => new(ItemTable.Instance.GetItemId(ItemType.Coin), CoinsForMembers);

    ChangeReason ITeamNews.GiftReason => ChangeReason.PassAcitiveGuide;

    bool ITeamNews.IsGiftClaimed(string messageId) => Data.PassMessageIdList.Contains(messageId);

    long? ITeamNews.ClaimTimeOf(string messageId) => Data.MessageTime.TryGetValue(messageId, out long time) ? time : null;

    void ITeamNews.ClaimGift(string messageId)
    {
        Data.PassMessageIdList.Add(messageId);
        Data.MessageTime[messageId] = GameTime.Seconds;
        SaveData();
    }

    [Obsolete("Use BuyGoldenPass")] public bool UnLockPay() => BuyGoldenPass();
}
