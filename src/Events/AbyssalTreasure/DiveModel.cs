namespace Tumbletray.Game;

/// <summary>
/// The dives of the abyssal treasure. A dive costs a ticket and goes down level by level. On each level the player opens one of four boxes,
/// then swims home with the bag or dives deeper. If the octopus is in the box, it keeps the bag unless the player pays. Each tap is
/// settled and saved at once, and the pages only show the result, so a dive continues after the game was closed.
/// </summary>
public sealed class AbyssaTreasureModel : BaseModel<DiveModel, AbyssaTreasureData>, ICurrencyHolder // alias DiveModel
{
    /// <summary>The two types of dives.</summary>
    public const int Silver = 1, Gold = 2;

    /// <summary>The number of boxes on each level.</summary>
    public const int BoxCount = 4;

    /// <summary>The highest id of the game's normal items.</summary>
    const int LastNormalItem = 1999;

    /// <summary>
    /// The quotas of silver and golden dives: the value that a dive is meant to bring. If the player wins more, the octopus becomes more likely.
    /// </summary>
    const int SilverQuota = 500, GoldQuota = 1500;

    /// <summary>The number of boxes in a row without the octopus after which it becomes more likely.</summary>
    const int LuckLimit = 3;

    static AbyssalTreasureController Tables => AbyssalTreasureController.Instance;

    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    /// <summary>
    /// Whether an item id belongs to a treasure, which turns into points after the dive. Lower ids are the game's normal items, such as coins
    /// and boosters.
    /// </summary>
    public static bool IsTreasure(int itemId) => itemId > LastNormalItem;

    /// <summary>Whether a dive is in progress, including while the octopus holds the bag.</summary>
    public bool IsDiving => Data.IsGameing || IsCaught;

    /// <summary>Whether the octopus holds the bag, and the player has to decide whether to pay.</summary>
    public bool IsCaught => Data.IsFail;

    /// <summary>Returns the number of levels of the current dive.</summary>
    public int GetMaxLv() => Tables.GetAbyssalTreasureConfigDB(Data.Type).Count;

    /// <summary>Whether the player has passed the last level.</summary>
    public bool IsWin => Data.CurLevel > GetMaxLv();

    /// <summary>
    /// Whether the player can swim home with something in the bag. After paying the octopus, another box has to be opened first.
    /// </summary>
    public bool CanSwimHome => Data is { IsGameing: true, IsFirst: true, CurLevel: > 1 };

    public bool CanOpen(int box) => Data.IsGameing && !IsWin && !Data.BoxStates.GetValueOrDefault(box);

    /// <summary>The coins that the octopus demands now.</summary>
    public int Price => CostOf(Data.FailTime);

    /// <summary>Returns the price after the octopus was met this often on the dive.</summary>
    int CostOf(int meetings) => Tables.GetAbyssalTreasureResurgencesCost(Data.Type, meetings) ?? 0;

    static int QuotaOf(int type) => type == Gold ? GoldQuota : SilverQuota;

    ChangeReason Reason => ReasonOf(Data.Type);

    /// <summary>Returns the currency that a dive costs.</summary>
    public static RewardType TicketFor(int type) => type == Gold ? ItemType.GoldTicket : ItemType.SilverTicket;

    static ChangeReason ReasonOf(int type) => type == Silver ? ChangeReason.AbyAssalTreasure_Nor : ChangeReason.AbyAssalTreasure_High;

    /// <summary>If the game was closed while the octopus held the bag, the bag is lost.</summary>
    public override void InitData()
    {
        base.InitData();
        if (IsCaught) EndDive();
    }

    // Diving

    /// <summary>
    /// Pays a ticket and starts a dive. Returns false if the player has no ticket, is already diving, or the event isn't open.
    /// </summary>
    public bool StartDive(int type)
    {
        if (IsDiving || !Activity.IsOpen) return false;
        if (!UserModel.Instance.TryPay(1, TicketFor(type), ReasonOf(type))) return false;
        Data.Type = type;
        Data.IsRuning = true;
        Data.IsGameing = true;
        Data.IsFirst = true;
        Data.IsFail = false;
        Data.CurLevel = 1;
        Data.RewardTime = 0;
        Data.FailTime = 0;
        Data.BagValue = 0;
        Data.RountScore = 0;
        Data.Bag = [];
        Data.PropsLevel = [];
        Data.PropsCurinfos = [];
        Data.BoxStates = [];
        // If the round has already brought more than planned, this dive often has worse odds: in 80% of silver dives and 50% of golden
        // ones.
        bool hasWorseOdds = Data.CurSorceAll >= 1 && RandomChance(type == Gold ? 50 : 80)
            && Data.CurSorceAll - Data.ReliveCost >= Data.CurSorceAllConfig;
        Data.mudi2Gailv = hasWorseOdds ? 0.2f : 0;
        Data.CurSorceAllConfig += QuotaOf(type);
        SaveData();
        PlayerActions.Report(PlayerAction.StartedDive);
        return true;
    }

    static int RandomPercent() => Host.Current.Random.Next(100);

    static bool RandomChance(int percent) => RandomPercent() < percent;

    /// <summary>
    /// Returns the probability, from 0 to 1, that the first box of the level contains the octopus. It rises with the depth and, at random,
    /// with the value of what the player has won.
    /// </summary>
    internal float CalculateRisk()
    {
        float baseRisk = (Tables.GetAbyssalTreasureConfigDBBylevel(Data.Type, Data.CurLevel)?.FailProbability ?? 0) / 10_000f;
        float risk = baseRisk;
        int paid = Enumerable.Range(1, Data.FailTime).Sum(CostOf);
        var riskRule = Tables.GetCoefficient(Data.BagValue, paid, QuotaOf(Data.Type));
        if (riskRule is not null && RandomChance(Data.Type == Gold ? 40 : 70)) risk += riskRule.FailCoefficient / 100f;
        float riskFromEarlierDives = Data.mudi2Gailv;
        risk += riskFromEarlierDives;
        if (Data.RewardTime >= LuckLimit) risk += 0.1f;
        // Neither result is ever certain.
        if (risk >= 1) risk = 0.99f;
        else if (risk <= 0) risk = 0.01f;
        DebugLog.LogClolor(
            $"octopus on level {Data.CurLevel}: {baseRisk:0.00}, {riskFromEarlierDives:0.0} from earlier dives, "
            + $"{Data.RewardTime} boxes in a row, all in all {risk:0.00}", LogColor.white);
        return risk;
    }

    /// <summary>Opens the first box of a level. Returns false if the octopus was in it.</summary>
    public bool TryOpenBox(int index)
    {
        Data.PropsCurinfos = [];
        bool isCaught = CalculateRisk() * 100 > RandomPercent();
        if (isCaught) FillBoxesAroundOctopus(index);
        else FillBoxes(index);
        SaveData();
        return !isCaught;
    }

    /// <summary>
    /// Picks the content of all boxes and collects that of the opened one. The octopus is in one of the others, which the player sees
    /// afterwards.
    /// </summary>
    void FillBoxes(int index)
    {
        int[] otherBoxes = [.. Enumerable.Range(0, BoxCount).Where(box => box != index)];
        int octopusBox = otherBoxes[Host.Current.Random.Next(otherBoxes.Length)];
        for (int box = 0; box < BoxCount; box++) Data.PropsCurinfos[box] = box == octopusBox ? null : PickContent();
        Data.RewardTime++;
        CollectContent(index);
    }

    /// <summary>
    /// Puts the octopus into the opened box and picks the content of the others. The player can open one of them after paying.
    /// </summary>
    void FillBoxesAroundOctopus(int index)
    {
        for (int box = 0; box < BoxCount; box++)
        {
            Data.PropsCurinfos[box] = box == index ? null : PickContent();
            Data.BoxStates[box] = box == index;
        }
        Data.IsFail = true;
        Data.IsFirst = false;
        Data.IsGameing = false;
        Data.RewardTime = 0;
        Data.FailTime++;
    }

    /// <summary>Opens a second box on the same level, after the octopus was paid. This box is always safe.</summary>
    public void SecordOpenBox(int index)
    {
        CollectContent(index);
        SaveData();
    }

    /// <summary>Puts a box's content into the bag and moves on to the next level.</summary>
    void CollectContent(int index)
    {
        if (Data.PropsCurinfos.GetValueOrDefault(index) is { } content)
        {
            if (Data.Bag.TryGetValue(content.ItemId, out var sameItem)) sameItem.Amount += content.Amount;
            else Data.Bag[content.ItemId] = new(content.ItemId, content.Amount);
            Data.PropsLevel.Add(new(content.ItemId, content.Amount));
            Data.CurSorceAll += content.Sorce;
            Data.BagValue += content.Sorce;
            // The same value again, for analytics.
            Data.RountScore += content.Sorce;
        }
        Data.CurLevel++;
        Data.BoxStates = [];
        Data.IsFirst = true;
    }

    /// <summary>Picks the content of a box from the reward pool of the current level.</summary>
    PropInfo PickContent()
    {
        var level = Tables.GetAbyssalTreasureConfigDBBylevel(Data.Type, Data.CurLevel)!;
        var pool = Tables.GetAbyssalTreasureRewardsConfigDB(level.RewardsId)!;
        int index = Lookups.PickRandomIndex(pool.RewardWeights);
        int itemId = pool.RewardsId[index];
        string? name = IsTreasure(itemId) ? Tables.GetConfigItemDB(itemId)?.ItemName : ItemTable.Instance.ItemConfigDB(itemId)?.PropName;
        return new()
        {
            ItemId = itemId, PropName = name, Amount = pool.RewarNums[index], Sorce = pool.Value[index], HightStatus = pool.IsHigh[index],
        };
    }

    // The octopus

    /// <summary>Pays the octopus, so that the dive goes on. Returns false if the player has too few coins.</summary>
    public bool PayOctopus()
    {
        if (!IsCaught || Tables.GetAbyssalTreasureResurgencesCost(Data.Type, Data.FailTime) is not { } cost) return false;
        if (!UserModel.Instance.TryPay(cost, ItemType.Coin, Reason)) return false;
        Data.IsFail = false;
        Data.IsGameing = true;
        Data.ReliveCost += cost;
        SaveData();
        return true;
    }

    /// <summary>Ends the dive and leaves the bag to the octopus.</summary>
    public void GiveUp()
    {
        if (!IsCaught) return;
        // The player paid the octopus each time except the last.
        Statistics.AbyAssaltreasurePro(TicketName, meetings: Data.FailTime, payments: Data.FailTime - 1);
        EndDive();
    }

    // Swimming home

    /// <summary>Ends the dive and pays the content of the bag. Treasures turn into points, which also count on the leaderboard.</summary>
    /// <returns>The rewards, for display.</returns>
    public IReadOnlyList<RewardFlight> SwimHome()
    {
        if (!Data.IsGameing) return [];
        ItemAmount[] treasures = [.. Data.Bag.Values.Where(static content => IsTreasure(content.ItemId))];
        List<ItemAmount> rewards = [.. Data.Bag.Values.Where(static content => !IsTreasure(content.ItemId))];
        int points = treasures.Sum(PointsOf);
        // A pearl is a point to spend in the exchange shop.
        if (points > 0) rewards.Add(new(ItemId.Pearl, points));
        var flights = RewardFlight.Grant(rewards, Reason);
        Statistics.AbyAssaltreasurePro(TicketName, meetings: Data.FailTime, payments: Data.FailTime);
        EndDive();
        Activity.Hub.Album.Add(treasures.Select(static treasure => treasure.ItemId));
        Activity.ResultAddScore(points);
        return flights;
    }

    public static int PointsOf(ItemAmount treasure) => treasure.Amount * (Tables.GetConfigItemDB(treasure.ItemId)?.Point ?? 0);

    /// <summary>The kind of ticket, as analytics spells it.</summary>
    string TicketName => Data.Type == Gold ? "Gold" : "Sliver";

    void EndDive()
    {
        Data.IsGameing = false;
        Data.IsFail = false;
        SaveData();
    }

    // Tickets and points

    /// <summary>Whether these currencies are in use. Ends with the round, even if the player hasn't visited the event since.</summary>
    public bool IsInUse(RewardType type)
    {
        // A round that a tester has started while none was scheduled has no end.
        bool hasEnd = Activity.Data.ActEndTime != 0;
        return Data.IsOpenTickets && (!hasEnd || GameTime.Seconds < Activity.Data.ActEndTime);
    }

    public long? AmountOf(RewardType type) => type switch
    {
        ItemType.SilverTicket => Data.SilverTickets,
        ItemType.GoldTicket => Data.GoldTickets,
        ItemType.Pearl => Data.PointScore,
        _ => null,
    };

    public void Change(RewardType type, long change)
    {
        int count = (int)change;
        switch (type)
        {
            case ItemType.SilverTicket:
                Data.SilverTickets += count;
                break;
            case ItemType.GoldTicket:
                Data.GoldTickets += count;
                break;
            case ItemType.Pearl:
                Data.PointScore += count;
                break;
        }
        bool isTicketUsed = count < 0 && type != ItemType.Pearl;
        if (isTicketUsed) Data.UserTick += -count;
        SaveData();
    }

    [Obsolete("Use StartDive")] public bool OnStartAcitity(int type) => StartDive(type);
    [Obsolete("Use PayOctopus")] public bool OnResurgence() => PayOctopus();
}
