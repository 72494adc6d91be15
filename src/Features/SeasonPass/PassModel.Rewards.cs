namespace Tumbletray.Game;

public enum RewardState { RewardState_NoFinshed = 1, RewardState_CanRecive = 2, RewardState_Recived = 3 }

public sealed partial class PassModel : ITeamNews
{
    /// <summary>The highest number of lives for players with the golden pass.</summary>
    public const int GoldenPassLives = 8;

    const string GoldenPassProductId = "P1";

    /// <summary>
    /// Returns whether a level's reward is out of reach, ready or claimed. This doesn't consider whether the player has the golden pass.
    /// </summary>
    public RewardState IsReward(int level, bool isFree)
    {
        // A level is complete when the player reaches the next one. The last level is complete when its keys are collected.
        bool isReached = level < Data.PassLve || level == Data.PassLve && level == MaxLevelData && Data.CurKey >= KeysOf(level);
        if (!isReached || Data.PassDatas.GetValueOrDefault(level) is not { } record) return RewardState.RewardState_NoFinshed;
        bool isClaimed = isFree ? record.IsRecivedFreeReward : record.IsRecivedPayReward;
        return isClaimed ? RewardState.RewardState_Recived : RewardState.RewardState_CanRecive;
    }

    /// <summary>
    /// Whether a reward can be claimed now. The first reward of the golden pass comes with its purchase, and the last level has the box of
    /// coins instead.
    /// </summary>
    internal bool IsClaimable(int level, bool isFree) =>
        level < MaxLevelData && IsReward(level, isFree) == RewardState.RewardState_CanRecive && (isFree || Data.IsUnLockPay && level > 1);

    internal static IReadOnlyList<ItemAmount> RewardsOf(int level, bool isFree) =>
        (isFree ? Tables.getFreePassportDB(level)?.PropsClass : Tables.getPayPassportDB(level)?.PropsClass) ?? [];

    /// <summary>Claims the rewards of a level and grants them. Returns an empty list if they can't be claimed.</summary>
    /// <param name="isSeasonOver">Whether the season has ended. Its style for the player's name isn't put on any more.</param>
    public IReadOnlyList<RewardFlight> GetReward(int level, bool isFree, bool isSeasonOver = false)
    {
        if (!IsClaimable(level, isFree)) return [];
        if (isFree) Data.PassDatas[level].IsRecivedFreeReward = true;
        else Data.PassDatas[level].IsRecivedPayReward = true;
        SaveData();
        bool hasNameStyle = !isFree && level == SpecialFrontLevel;
        if (hasNameStyle && !isSeasonOver)
        {
            // An empty icon keeps the player's picture.
            Wardrobe.SetLook(PlayerLook.Own with { Icon = "", NameStyle = Wardrobe.SpecialNameStyle });
        }
        UpdateDot();
        // The name style isn't an item. Its id in the table is -1.
        var items = RewardsOf(level, isFree).Where(static reward => reward.PropID > 0);
        return RewardFlight.Grant(items, isFree ? ChangeReason.WendlePassFree : ChangeReason.WendlePassPay);
    }

    /// <summary>Claims and grants all rewards that are ready. Returns one flight for each item.</summary>
    internal IReadOnlyList<RewardFlight> ClaimAll(bool isSeasonOver = false)
    {
        var levels = Enumerable.Range(1, MaxLevelData);
        return RewardFlight.AddUp([
            .. levels.SelectMany(level => GetReward(level, isFree: true, isSeasonOver)), .. levels.SelectMany(level => GetReward(level, isFree: false, isSeasonOver)),
        ]);
    }

    /// <summary>Returns the number of rewards that can be claimed.</summary>
    public int GetPassAwardNum() =>
        Data.PassDatas.Keys.Sum(level => (IsClaimable(level, isFree: true) ? 1 : 0) + (IsClaimable(level, isFree: false) ? 1 : 0));

    public bool IsShowRed() => Data.IsUnLock && GetPassAwardNum() > 0;

    /// <summary>Whether there is still something to earn, to claim or to buy.</summary>
    public bool IsCanGet => !Data.IsUnLockPay || !IsBoxFull() || GetPassAwardNum() > 0 || CheckHasBoxAward();

    // The golden pass

    /// <summary>Whether the player can use the special style for their name, which is a reward of the golden pass.</summary>
    public bool IsGetPassFront() => Data.IsUnLockPay && IsReward(SpecialFrontLevel, isFree: false) == RewardState.RewardState_Recived;

    /// <summary>Whether the golden pass is for sale.</summary>
    internal bool IsGoldenPassOffered => IsSeasonRunning() && IsCanGet && !Data.IsUnLockPay;

    /// <summary>
    /// Whether the rewards of the golden pass look locked. They still do after the purchase, until an animation has opened the locks.
    /// </summary>
    internal bool ShowsLocks => !Data.IsUnLockPay || IsUnlockAnimationDue;

    /// <summary>Whether the player has bought the golden pass, but hasn't seen the animation that opens the locks.</summary>
    internal bool IsUnlockAnimationDue => Data.IsPlayUnLockAni;

    /// <summary>The price in dollars. The table has thousandths.</summary>
    internal static float GoldenPassPrice => (ShopController.Instance.GetShopPurchaseDBByID(GoldenPassProductId)?.CurPrice ?? 0) / 1000f;

    /// <summary>Buys the golden pass with everything that comes with it. Returns false if it isn't for sale.</summary>
    internal bool BuyGoldenPass()
    {
        if (!IsGoldenPassOffered) return false;
        Statistics.PassBuyStatus(Statistics.PassBought);
        Data.IsUnLockPay = true;
        Data.IsPlayUnLockAni = true;
        SaveData();
        UserModel.Instance.SetMaxPower(Math.Max(UserModel.Instance.MaxLives, GoldenPassLives));
        Checkout.RecordPurchase(GoldenPassPrice);
        // An empty icon keeps the player's picture.
        Wardrobe.SetLook(PlayerLook.Own with { Icon = "", Frame = Wardrobe.PassFrame, NameStyle = Wardrobe.PassNameStyle });
        UpdateDot();
        EventGlobal.DispatchEvent(EventEnum.PassGateBuySuc);
        EventGlobal.DispatchEvent(EventEnum.UpdatePass);
        EventGlobal.DispatchEvent(EventEnum.UpdatePowerNum);
        EventGlobal.DispatchEvent(EventEnum.UpdateFreeAd);
        EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, ShopPassPack.Id);
        if (GuildClient.Instance.IsGuildMember()) EventGlobal.DispatchEvent(EventEnum.SendPassMessage);
        return true;
    }

    /// <summary>Saves whether the animation in which the locks open has yet to be shown.</summary>
    public void ChangeUnLockPlayStatus(bool isDue)
    {
        if (Data.IsPlayUnLockAni == isDue) return;
        Data.IsPlayUnLockAni = isDue;
        SaveData();
    }

    // Messages about golden passes in the team chat

    const int CoinsForMembers = 50;

    bool ITeamNews.Announces(MessageInfo.TextType kind) => kind == MessageInfo.TextType.Pass;

    // In messages, the season pass has always had this name.
    string ITeamNews.FallbackText(MessageInfo.TextType kind) => "got the Tollery Pass!";

    void ITeamNews.OnSent(MessageInfo.TextType kind)
    {
        Data.IsSendRewardMessage = true;
        SaveData();
    }

    ItemAmount ITeamNews.GiftOf(MessageInfo.TextType kind) => new(ItemContoller.Instance.GetPropId(RewardType.RewardType_Coin), CoinsForMembers);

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
