namespace Tumbletray.Game;

public sealed partial class UserModel
{
    public long Coin => Data.gold;

    public int Power => Data.power;

    public int Star => Data.star;

    public bool IsEnough(long count, RewardType rewardType) => rewardType switch
    {
        RewardType.RewardType_Coin => Data.gold >= count,
        RewardType.RewardType_Power => OpenInfinite || Data.power >= count,
        RewardType.RewardType_Star => Data.star >= count,
        _ => false,
    };

    /// <summary>Answers how much there is now.</summary>
    public int OnAddCurrency(long count, RewardType rewardType, ResChangeType resChangeType, bool isUpdateUI = true)
    {
        if (count < 0)
        {
            Log.Error("player", "Cant count < 0, use OnCostCurrency");
            return 0;
        }
        long held = 0;
        switch (rewardType)
        {
            case RewardType.RewardType_Coin:
                held = Data.gold += count;
                VanteoEventMark.EventGetRes(ItemContoller.Coin, resChangeType, count, held);
                if (isUpdateUI) EventGlobal.DispatchEvent(EventEnum.UpdateCoinNum);
                break;
            case RewardType.RewardType_Power:
                held = Data.power = (int)Math.Min(Data.power + count, Data.MaxPower);
                VanteoEventMark.EventGetRes(ItemContoller.Life, resChangeType, count, held);
                RefreshPower();
                if (isUpdateUI) EventGlobal.DispatchEvent(EventEnum.UpdatePowerNum);
                break;
            case RewardType.RewardType_Star:
                held = Data.star += (int)count;
                VanteoEventMark.EventGetRes(ItemContoller.Star, resChangeType, count, held);
                StarsChanged(isUpdateUI);
                break;
        }
        SaveData();
        return (int)Math.Min(held, int.MaxValue);
    }

    /// <summary>Pays if the player has enough, and answers whether that was so.</summary>
    /// <param name="isSend">Whether it is noted as spent.</param>
    public bool OnTryCostCurrency(long count, RewardType rewardType, ResChangeType resChangeType, bool isUpdateUI = true, bool isSend = true)
    {
        if (count < 0)
        {
            Log.Error("player", "Cant count < 0, use OnAddCurrency");
            return false;
        }
        if (rewardType == RewardType.RewardType_Power) GameController.Instance.EnterGameByPower = !OpenInfinite;
        if (!IsEnough(count, rewardType)) return false;
        switch (rewardType)
        {
            case RewardType.RewardType_Coin:
                Data.gold -= count;
                if (isSend) VanteoEventMark.EventUseRes(ItemContoller.Coin, count, Data.gold, resChangeType);
                if (isUpdateUI) EventGlobal.DispatchEvent(EventEnum.UpdateCoinNum);
                break;
            case RewardType.RewardType_Power when !OpenInfinite:
                Data.power -= (int)count;
                RefreshPower();
                if (isUpdateUI) EventGlobal.DispatchEvent(EventEnum.UpdatePowerNum);
                break;
            case RewardType.RewardType_Star:
                Data.star -= (int)count;
                if (isSend) VanteoEventMark.EventUseRes(ItemContoller.Star, count, Data.star, resChangeType);
                StarsChanged(isUpdateUI);
                break;
        }
        SaveData();
        return true;
    }

    public void OnReciveReward(IEnumerable<PropsClass>? awardList, ResChangeType resChangeType, bool isUpdateUI = true)
    {
        foreach (var award in awardList ?? []) OnReciveReward(award.PropID, award.PropNum, resChangeType, isUpdateUI);
    }

    /// <summary>Grants an item of any kind; it is the player's from here on.</summary>
    public void OnReciveReward(int proId, int num, ResChangeType resChangeType, bool isUpdateUI = true)
    {
        var type = ItemContoller.Instance.GetRewardType(proId);
        switch (type)
        {
            case RewardType.RewardType_NONE:
                Log.Error("player", $"There is no item {proId}: {resChangeType} grants nothing");
                break;
            case RewardType.RewardType_WxPower:
                AddUnlimitedLives(num);
                VanteoEventMark.EventGetRes(proId, resChangeType, num, Data.EndInfiniteTime - GameTime.Seconds);
                if (isUpdateUI) EventGlobal.DispatchEvent(EventEnum.UpdatePowerNum);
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

    static void StarsChanged(bool isUpdateUI)
    {
        if (isUpdateUI) EventGlobal.DispatchEvent(EventEnum.UpdateStarNum);
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Area);
        EventGlobal.DispatchEvent(EventEnum.UpdateAreaLight);
    }
}
