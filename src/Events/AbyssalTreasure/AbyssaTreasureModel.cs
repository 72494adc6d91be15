namespace Tumbletray.Game;

/// <summary>
/// A dive costs a ticket and goes down level by level. On each stand four boxes; one is opened, and then the diver goes home with the bag or
/// deeper. In one of them may sit the octopus, which keeps the bag unless it is paid. What a touch brings is settled and saved at that touch;
/// pages only show it, and a dive goes on where it was after the game was closed.
/// </summary>
public sealed class AbyssaTreasureModel : BaseModel<AbyssaTreasureModel, AbyssaTreasureData>, ICurrencyHolder
{
    public const int Silver = 1, Gold = 2, Boxes = 4;

    const int LastItem = 1999;

    /// <summary>Worth of what a dive may bring before luck changes.</summary>
    const int NorFirstScore = 500, HightFirstScore = 1500;

    /// <summary>So many boxes in a row without the octopus make it more likely.</summary>
    const int LongLuck = 3;

    static AbyssalTreasureController Tables => AbyssalTreasureController.Instance;

    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    /// <summary>Treasures of the deep become points at home; all else are things of the catalogue.</summary>
    public static bool IsFind(int thing) => thing > LastItem;

    /// <summary>A dive is under way, be it in the arms of the octopus.</summary>
    public bool IsDiving => Data.IsGameing || Data.IsFail;

    public int GetMaxLv() => Tables.GetAbyssalTreasureConfigDB(Data.Type).Count;

    /// <summary>There is nothing below any more.</summary>
    public bool IsWin => Data.CurLevel > GetMaxLv();

    /// <summary>Something is in the bag, and no choice is left open.</summary>
    public bool CanGoHome => Data is { IsGameing: true, IsFirst: true, CurLevel: > 1 };

    public bool CanOpen(int box) => Data.IsGameing && !IsWin && !Data.BoxStates.GetValueOrDefault(box);

    /// <summary>Coins that the octopus wants now.</summary>
    public int Price => CostOf(Data.FailTime);

    int CostOf(int losses) => Tables.GetAbyssalTreasureResurgencesCost(Data.Type, losses) ?? 0;

    static int QuotaOf(int type) => type == Gold ? HightFirstScore : NorFirstScore;

    ResChangeType Reason => Data.Type == Silver ? ResChangeType.AbyAssalTreasure_Nor : ResChangeType.AbyAssalTreasure_High;

    /// <summary>Whoever closes the game in the arms of the octopus has left it the bag.</summary>
    public override void InitData()
    {
        base.InitData();
        if (localData is not { IsFail: true } dive) return;
        dive.IsFail = dive.IsGameing = false;
        SaveData();
    }

    // Down

    /// <summary>Pays the ticket and goes under water. Without a ticket nothing happens.</summary>
    public bool OnStartAcitity(int type)
    {
        if (IsDiving || !Activity.IsOpen) return false;
        Data.Type = type;
        var ticket = type == Gold ? RewardType.RewardType_ATHighTicket : RewardType.RewardType_ATNorTicket;
        if (!UserModel.Instance.OnTryCostCurrency(1, ticket, Reason)) return false;
        (Data.IsRuning, Data.IsGameing, Data.IsFirst, Data.IsFail) = (true, true, true, false);
        (Data.CurLevel, Data.RewardTime, Data.FailTime, Data.CurSorce, Data.RountScore) = (1, 0, 0, 0, 0);
        (Data.Props, Data.PropsLevel, Data.PropsCurinfos, Data.BoxStates) = ([], [], [], []);
        // Mostly, a round that went too well has worse luck from now on.
        bool wentTooWell = Data.CurSorceAll >= 1 && Happens(type == Gold ? 50 : 80)
            && Data.CurSorceAll - Data.ReliveCost >= Data.CurSorceAllConfig;
        Data.mudi2Gailv = wentTooWell ? 0.2f : 0;
        Data.CurSorceAllConfig += QuotaOf(type);
        SaveData();
        Deeds.Tell(Deed.StartedDive);
        return true;
    }

    static int Percent() => Host.Current.Random.Next(100);

    static bool Happens(int percent) => Percent() < percent;

    /// <summary>How likely the first box of the level holds the octopus: more so further down, and for those who have won a lot.</summary>
    internal float DrawRisk()
    {
        float ground = (Tables.GetAbyssalTreasureConfigDBBylevel(Data.Type, Data.CurLevel)?.FailProbability ?? 0) / 10_000f;
        float risk = ground;
        int paid = Enumerable.Range(1, Data.FailTime).Sum(CostOf);
        var rich = Tables.GetCoefficient(Data.CurSorce, paid, QuotaOf(Data.Type));
        if (rich is not null && Happens(Data.Type == Gold ? 40 : 70)) risk += rich.FailCoefficient / 100f;
        risk += Data.mudi2Gailv;
        if (Data.RewardTime >= LongLuck) risk += 0.1f;
        // No box is ever certain.
        risk = risk >= 1 ? 0.99f : risk <= 0 ? 0.01f : risk;
        DebugLog.LogClolor(
            $"octopus on level {Data.CurLevel}: {ground:0.00}, {Data.mudi2Gailv:0.0} from earlier dives, "
            + $"{Data.RewardTime} boxes in a row, all in all {risk:0.00}", LogColor.white);
        return risk;
    }

    /// <summary>The first box of a level: whether it holds anything but the octopus.</summary>
    public bool TryOpenBox(int index)
    {
        Data.PropsCurinfos = [];
        bool isCaught = DrawRisk() * 100 > Percent();
        if (isCaught) SetZhangyuReward(index);
        else SetReward(index);
        SaveData();
        return !isCaught;
    }

    /// <summary>The octopus sits in one of the others, which show what there would have been.</summary>
    void SetReward(int index)
    {
        int[] others = [.. Enumerable.Range(0, Boxes).Where(box => box != index)];
        int octopus = others[Host.Current.Random.Next(others.Length)];
        for (int box = 0; box < Boxes; box++) Data.PropsCurinfos[box] = box == octopus ? null : Draw();
        Data.RewardTime++;
        Bank(index);
    }

    /// <summary>What is in the other boxes is settled now: one of them can be had for some coins.</summary>
    void SetZhangyuReward(int index)
    {
        for (int box = 0; box < Boxes; box++)
        {
            Data.PropsCurinfos[box] = box == index ? null : Draw();
            Data.BoxStates[box] = box == index;
        }
        (Data.IsFail, Data.IsFirst, Data.IsGameing) = (true, false, false);
        Data.RewardTime = 0;
        Data.FailTime++;
    }

    /// <summary>The box after the one with the octopus.</summary>
    public void SecordOpenBox(int index)
    {
        Bank(index);
        SaveData();
    }

    /// <summary>It goes into the bag, and the diver goes down.</summary>
    void Bank(int index)
    {
        if (Data.PropsCurinfos.GetValueOrDefault(index) is { } won)
        {
            if (Data.Props.TryGetValue(won.PropID, out var more)) more.PropNum += won.PropNum;
            else Data.Props[won.PropID] = new(won.PropID, won.PropNum);
            Data.PropsLevel.Add(new(won.PropID, won.PropNum));
            Data.CurSorceAll += won.Sorce;
            Data.CurSorce += won.Sorce;
            Data.RountScore += won.Sorce;
        }
        Data.CurLevel++;
        (Data.BoxStates, Data.IsFirst) = ([], true);
    }

    PropInfo Draw()
    {
        var pool = Tables.GetAbyssalTreasureRewardsConfigDB(Tables.GetAbyssalTreasureConfigDBBylevel(Data.Type, Data.CurLevel)!.RewardsId)!;
        int one = Lookups.Draw(pool.RewardWeights), thing = pool.RewardsId[one];
        return new()
        {
            PropID = thing, PropNum = pool.RewarNums[one], Sorce = pool.Value[one], HightStatus = pool.IsHigh[one],
            PropName = IsFind(thing) ? Tables.GetConfigItemDB(thing)?.ItemName : ItemContoller.Instance.ItemConfigDB(thing)?.PropName,
        };
    }

    // The octopus

    /// <summary>It is paid and lets go. Who has too few coins stays where he is.</summary>
    public bool OnResurgence()
    {
        if (!Data.IsFail || Tables.GetAbyssalTreasureResurgencesCost(Data.Type, Data.FailTime) is not { } price) return false;
        if (!UserModel.Instance.OnTryCostCurrency(price, RewardType.RewardType_Coin, Reason)) return false;
        (Data.IsFail, Data.IsGameing) = (false, true);
        Data.ReliveCost += price;
        SaveData();
        return true;
    }

    /// <summary>It keeps the bag.</summary>
    public void GiveUp()
    {
        if (!Data.IsFail) return;
        VanteoEventMark.AbyAssaltreasurePro(Ticket, Data.FailTime, Data.FailTime - 1);
        End();
    }

    // Home

    /// <summary>The bag is the player's. Finds become points, which count on the board as well.</summary>
    /// <returns>What it was worth, to be shown.</returns>
    public IReadOnlyList<RewardFlight> TakeHome()
    {
        if (!Data.IsGameing) return [];
        PropsClass[] finds = [.. Data.Props.Values.Where(static won => IsFind(won.PropID))];
        List<PropsClass> things = [.. Data.Props.Values.Where(static won => !IsFind(won.PropID))];
        int points = finds.Sum(PointsOf);
        if (points > 0) things.Add(new(Prop.AbyssPoint, points));
        var flights = RewardFlight.Grant(things, Reason);
        VanteoEventMark.AbyAssaltreasurePro(Ticket, Data.FailTime, Data.FailTime);
        End();
        Activity.Harbour.Album.Add(finds.Select(static find => find.PropID));
        Activity.ResultAddScore(points);
        return flights;
    }

    public static int PointsOf(PropsClass find) => find.PropNum * (Tables.GetConfigItemDB(find.PropID)?.Point ?? 0);

    string Ticket => Data.Type == Gold ? "Gold" : "Sliver";

    void End()
    {
        (Data.IsGameing, Data.IsFail) = (false, false);
        SaveData();
    }

    // What it is paid in

    /// <summary>Until the round ends, also when the player hasn't come home since then.</summary>
    public bool IsInUse(RewardType type) =>
        Data.IsOpenTickets && (Activity.Data.ActEndTime == 0 || GameTime.Seconds < Activity.Data.ActEndTime);

    public long? Held(RewardType type) => type switch
    {
        RewardType.RewardType_ATNorTicket => Data.NorTickets,
        RewardType.RewardType_ATHighTicket => Data.HighTickets,
        RewardType.RewardType_ActivePoint => Data.PointScore,
        _ => null,
    };

    public void Change(RewardType type, long by)
    {
        int more = (int)by;
        switch (type)
        {
            case RewardType.RewardType_ATNorTicket:
                Data.NorTickets += more;
                break;
            case RewardType.RewardType_ATHighTicket:
                Data.HighTickets += more;
                break;
            case RewardType.RewardType_ActivePoint:
                Data.PointScore += more;
                break;
        }
        if (by < 0 && type != RewardType.RewardType_ActivePoint) Data.UserTick -= more;
        SaveData();
    }
}
