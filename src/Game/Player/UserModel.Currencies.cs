namespace Tumbletray.Game;

public sealed partial class UserModel
{
    public long Coin => Data.gold;

    public int Power => Data.power;

    public int Star => Data.star;

    /// <summary>Returns how much the player has of a currency, including those of events.</summary>
    public long AmountOf(RewardType type) => type switch
    {
        RewardType.RewardType_Coin => Data.gold,
        RewardType.RewardType_Power => Data.power,
        RewardType.RewardType_Star => Data.star,
        _ => HolderOf(type)?.AmountOf(type) ?? 0,
    };

    /// <summary>Whether an event's currency can be won and spent at present. Always false for coins, lives and stars.</summary>
    internal static bool IsInUse(RewardType type) => HolderOf(type)?.IsInUse(type) == true;

    static ICurrencyHolder? HolderOf(RewardType type)
    {
        foreach (var holder in Features.Participants<ICurrencyHolder>())
            if (holder.AmountOf(type) is not null) return holder;
        return null;
    }

    /// <summary>Updates all counters that show a currency.</summary>
    internal static void NotifyChange(RewardType type)
    {
        switch (type)
        {
            case RewardType.RewardType_Coin: EventGlobal.DispatchEvent(EventEnum.UpdateCoinNum); break;
            case RewardType.RewardType_Star: EventGlobal.DispatchEvent(EventEnum.UpdateStarNum); break;
            case RewardType.RewardType_Power or RewardType.RewardType_WxPower: EventGlobal.DispatchEvent(EventEnum.UpdatePowerNum); break;
        }
    }

    public bool IsEnough(long count, RewardType rewardType) =>
        rewardType == RewardType.RewardType_Power && OpenInfinite || AmountOf(rewardType) >= count;

    /// <summary>Adds a currency and returns the new amount.</summary>
    public int OnAddCurrency(long count, RewardType rewardType, ResChangeType resChangeType, bool isUpdateUI = true)
    {
        if (count < 0)
        {
            // The text is fixed, although the method is called OnTryCostCurrency now.
            Log.Error("player", "Cant count < 0, use OnCostCurrency");
            return 0;
        }
        long oldAmount = AmountOf(rewardType);
        Change(rewardType, count, isUpdateUI);
        long newAmount = AmountOf(rewardType);
        VanteoEventMark.EventGetRes(ItemContoller.Instance.GetPropId(rewardType), resChangeType, newAmount - oldAmount, newAmount);
        return (int)Math.Min(newAmount, int.MaxValue);
    }

    /// <summary>Pays if the player has enough. Returns false otherwise.</summary>
    /// <param name="isSend">Whether the payment is recorded in the statistics.</param>
    public bool OnTryCostCurrency(long count, RewardType rewardType, ResChangeType resChangeType, bool isUpdateUI = true, bool isSend = true)
    {
        if (count < 0)
        {
            Log.Error("player", "Cant count < 0, use OnAddCurrency");
            return false;
        }
        if (rewardType == RewardType.RewardType_Power)
        {
            // A life is only ever paid to start a level. Remember whether this level costs one, because a win gives it back.
            GameController.Instance.EnterGameByPower = !OpenInfinite;
            if (OpenInfinite) return true;
        }
        if (!IsEnough(count, rewardType)) return false;
        Change(rewardType, -count, isUpdateUI);
        // The use of a life is recorded when the level ends.
        if (isSend && rewardType != RewardType.RewardType_Power)
            VanteoEventMark.EventUseRes(ItemContoller.Instance.GetPropId(rewardType), count, AmountOf(rewardType), resChangeType);
        return true;
    }

    public void OnReciveReward(IEnumerable<PropsClass>? awardList, ResChangeType resChangeType, bool isUpdateUI = true)
    {
        foreach (var award in awardList ?? []) OnReciveReward(award.PropID, award.PropNum, resChangeType, isUpdateUI);
    }

    /// <summary>Grants an item of any type. The player owns it at once.</summary>
    public void OnReciveReward(int proId, int num, ResChangeType resChangeType, bool isUpdateUI = true)
    {
        var type = ItemContoller.Instance.GetRewardType(proId);
        switch (type)
        {
            case RewardType.RewardType_NONE:
                Log.Error("player", $"{resChangeType} grants nothing: there is no item {proId}");
                break;
            case RewardType.RewardType_WxPower:
                AddUnlimitedLives(num);
                VanteoEventMark.EventGetRes(proId, resChangeType, num, Data.EndInfiniteTime - GameTime.Seconds);
                if (isUpdateUI) NotifyChange(type);
                break;
            case RewardType.RewardType_FreeAd:
                BuyFreeAdStatus = true;
                VanteoEventMark.EventGetRes(proId, resChangeType, num, 1);
                break;
            case RewardType.RewardType_FreeAdTime:
                AddFreeAdTime(num);
                VanteoEventMark.EventGetRes(proId, resChangeType, num, Data.FreeAdTime - GameTime.Seconds);
                break;
            case RewardType.RewardType_DoubleCollect:
                LevelItemModel.Instance.AddCollectTime(num, resChangeType);
                break;
            case RewardType.RewardType_Skilltem:
                LevelItemModel.Instance.AddItem(proId, num, resChangeType);
                break;
            case RewardType.RewardType_WuSkilltem:
                LevelItemModel.Instance.AddItemTime(proId, num, resChangeType);
                break;
            default:
                OnAddCurrency(num, type, resChangeType, isUpdateUI);
                break;
        }
    }

    void Change(RewardType type, long change, bool isUpdateUI)
    {
        switch (type)
        {
            case RewardType.RewardType_Coin:
                Data.gold += change;
                break;
            case RewardType.RewardType_Power:
                Data.power = (int)Math.Min(Data.power + change, Data.MaxPower);
                RefreshPower();
                break;
            case RewardType.RewardType_Star:
                Data.star += (int)change;
                GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Area);
                EventGlobal.DispatchEvent(EventEnum.UpdateAreaLight);
                break;
            default:
                if (HolderOf(type) is { } holder) holder.Change(type, change);
                else Log.Error("player", $"Nothing in the game takes {type}");
                break;
        }
        if (isUpdateUI) NotifyChange(type);
        SaveData();
        if (change == 0) return;
        foreach (var observer in Features.Participants<ICurrencyObserver>()) Guarded.Run("player", () => observer.Changed(type, change));
        if (type == RewardType.RewardType_Coin && change < 0) PlayerActions.Report(PlayerAction.SpentCoins, (int)Math.Min(-change, int.MaxValue));
    }
}
