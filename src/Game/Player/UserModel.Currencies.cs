namespace Tumbletray.Game;

public sealed partial class UserModel
{
    public long Coin => Data.gold;

    public int Lives => Data.power;

    public int Star => Data.star;

    /// <summary>Returns how much the player has of a currency, including those of events.</summary>
    public long AmountOf(RewardType type) => type switch
    {
        ItemType.Coin => Data.gold,
        ItemType.Life => Data.power,
        ItemType.Star => Data.star,
        _ => HolderOf(type)?.AmountOf(type) ?? 0,
    };

    /// <summary>Whether an event's currency can be won and spent at present. Always false for coins, lives and stars.</summary>
    internal static bool IsInUse(RewardType type) => HolderOf(type)?.IsInUse(type) == true;

    static ICurrencyHolder? HolderOf(RewardType type)
    {
        foreach (var holder in Participants.All<ICurrencyHolder>())
            if (holder.AmountOf(type) is not null) return holder;
        return null;
    }

    /// <summary>Updates all counters that show a currency.</summary>
    internal static void NotifyChange(RewardType type)
    {
        switch (type)
        {
            case ItemType.Coin: EventGlobal.DispatchEvent(EventEnum.UpdateCoinNum); break;
            case ItemType.Star: EventGlobal.DispatchEvent(EventEnum.UpdateStarNum); break;
            case ItemType.Life or ItemType.UnlimitedLives: EventGlobal.DispatchEvent(EventEnum.LivesChanged); break;
        }
    }

    public bool IsEnough(long count, RewardType type) =>
        type == ItemType.Life && HasUnlimitedLives || AmountOf(type) >= count;

    /// <summary>Adds a currency and returns the new amount.</summary>
    public int AddCurrency(long count, RewardType type, ChangeReason reason, bool updatesCounters = true)
    {
        if (count < 0)
        {
            // The text is fixed, although the method is called TryPay now.
            Log.Error("player", "Cant count < 0, use OnCostCurrency");
            return 0;
        }
        long oldAmount = AmountOf(type);
        // If an event can't take its currency, the player still gets the other rewards of the same gift.
        Guarded.Run("player", () => Change(type, count, updatesCounters));
        long newAmount = AmountOf(type);
        Statistics.RecordGain(ItemTable.Instance.GetItemId(type), reason, newAmount - oldAmount, newAmount);
        return (int)Math.Min(newAmount, int.MaxValue);
    }

    /// <summary>
    /// Pays if the player has enough. Returns false otherwise. Paying a life starts a level, so this also decides whether a win gives it back
    /// (<see cref="GameController.HasLevelCostLife"/>).
    /// </summary>
    /// <param name="isRecorded">Whether the payment is recorded in the statistics.</param>
    public bool TryPay(long count, RewardType type, ChangeReason reason, bool updatesCounters = true, bool isRecorded = true)
    {
        if (count < 0)
        {
            Log.Error("player", "Cant count < 0, use OnAddCurrency");
            return false;
        }
        if (type == ItemType.Life)
        {
            GameController.Instance.HasLevelCostLife = !HasUnlimitedLives;
            if (HasUnlimitedLives) return true;
        }
        if (!IsEnough(count, type)) return false;
        Change(type, -count, updatesCounters);
        // The use of a life is recorded when the level ends.
        if (isRecorded && type != ItemType.Life)
            Statistics.RecordUse(ItemTable.Instance.GetItemId(type), count, AmountOf(type), reason);
        return true;
    }

    /// <summary>Grants items of any type. The player owns them at once.</summary>
    public void Grant(IEnumerable<ItemAmount>? rewards, ChangeReason reason, bool updatesCounters = true)
    {
        foreach (var reward in rewards ?? []) Grant(reward.ItemId, reward.Amount, reason, updatesCounters);
    }

    /// <summary>Grants an item of any type. The player owns it at once.</summary>
    public void Grant(int id, int count, ChangeReason reason, bool updatesCounters = true)
    {
        var type = ItemTable.Instance.GetRewardType(id);
        switch (type)
        {
            case RewardType.RewardType_NONE:
                Log.Error("player", $"{reason} grants nothing: there is no item {id}");
                break;
            case ItemType.UnlimitedLives:
                AddUnlimitedLives(count);
                Statistics.RecordGain(id, reason, count, Data.EndInfiniteTime - GameTime.Seconds);
                if (updatesCounters) NotifyChange(type);
                break;
            case ItemType.NoAds:
                HasRemovedAds = true;
                Statistics.RecordGain(id, reason, count, 1);
                break;
            case ItemType.NoAdsForATime:
                AddFreeAdTime(count);
                Statistics.RecordGain(id, reason, count, Data.FreeAdTime - GameTime.Seconds);
                break;
            case ItemType.DoubleCrowns:
                BoosterModel.Instance.AddCollectTime(count, reason);
                break;
            case ItemType.Booster:
                BoosterModel.Instance.AddItem(id, count, reason);
                break;
            case ItemType.UnlimitedBooster:
                BoosterModel.Instance.AddUnlimitedSeconds(id, count, reason);
                break;
            default:
                AddCurrency(count, type, reason, updatesCounters);
                break;
        }
    }

    void Change(RewardType type, long change, bool updatesCounters)
    {
        switch (type)
        {
            case ItemType.Coin:
                Data.gold += change;
                break;
            case ItemType.Life:
                Data.power = (int)Math.Min(Data.power + change, Data.MaxPower);
                ReturnDueLives();
                break;
            case ItemType.Star:
                Data.star += (int)change;
                GameController.Instance.RedDots.UpdateDot(RedDotType.Area);
                EventGlobal.DispatchEvent(EventEnum.UpdateAreaLight);
                break;
            default:
                if (HolderOf(type) is { } holder) holder.Change(type, change);
                else Log.Error("player", $"Nothing in the game takes {type}");
                break;
        }
        if (updatesCounters) NotifyChange(type);
        SaveData();
        if (change == 0) return;
        foreach (var observer in Participants.All<ICurrencyObserver>()) Guarded.Run("player", () => observer.Changed(type, change));
        if (type == ItemType.Coin && change < 0) PlayerActions.Report(PlayerAction.SpentCoins, (int)Math.Min(-change, int.MaxValue));
    }

    [Obsolete("Use Lives")] public int Power => Lives;
    [Obsolete("Use AddCurrency")] public int OnAddCurrency(long count, RewardType type, ChangeReason reason, bool updatesCounters = true) =>
        AddCurrency(count, type, reason, updatesCounters);
    [Obsolete("Use TryPay")] public bool OnTryCostCurrency(long count, RewardType type, ChangeReason reason, bool updatesCounters = true, bool isRecorded = true) =>
        TryPay(count, type, reason, updatesCounters, isRecorded);
    [Obsolete("Use Grant")] public void OnReciveReward(IEnumerable<ItemAmount>? rewards, ChangeReason reason, bool updatesCounters = true) =>
        Grant(rewards, reason, updatesCounters);
    [Obsolete("Use Grant")] public void OnReciveReward(int id, int count, ChangeReason reason, bool updatesCounters = true) =>
        Grant(id, count, reason, updatesCounters);
}
