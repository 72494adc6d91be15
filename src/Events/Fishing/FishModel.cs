namespace Tumbletray.Game;

/// <summary>
/// The fishing event: bait won all over the game, a rod, and fish that fight back. The total weight unlocks better rods and other areas,
/// and counts on a leaderboard of all players. This part contains the round, the rods and the areas, and FishModel.Cast.cs the casts.
/// </summary>
public sealed partial class FishModel : ContestEvent<FishModel, FishData>, ICurrencyHolder, ILookSource
{
    public const int AreaCount = 4, BestRod = 3;

    /// <summary>The number of the angler's picture frame, and the id of the item that brings it.</summary>
    const int AnglersFrame = 2, FrameItem = 1027;

    /// <summary>The title of the mail with the prize for the player's place.</summary>
    internal const string PrizeMailTitle = "ID1444";

    /// <summary>The bait that a cast costs with each lure. The same number of fish bite.</summary>
    public static readonly IReadOnlyList<int> LureUsed = [1, 2, 5, 10];

    bool ILookSource.HasFrame(int frame) => frame == AnglersFrame && Data.IsGetFrame;

    static FishController Tables => FishController.Instance;

    // The round

    public override ScheduleNode Node => ScheduleNode.ps_fishingEvent;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    protected override bool HasHallButton { get => Data.IsUnLock; set => Data.IsUnLock = value; }

    /// <summary>The total weight in hundredths of a kilogram.</summary>
    // Rounding comes first because 0.53f * 100 is 52.999996, which would count as 52.
    public override int Score => (int)MathF.Round(Data.TotalWeight * 100, 2);

    protected override EventHub CreateHub() => new()
    {
        Theme = Theme,
        Tasks = new(this,
            static () => Tables.GetTaskConfig().Values.SelectMany(static goals => goals),
            ChangeReason.FishTaskAward, Statistics.FishComTask),
        Album = new(this,
            static () => Tables.GetFishAllConfig().Values.SelectMany(static fish => fish),
            static area => Tables.GetAreaConfigByID(area) is { } row ? ItemAmount.Pair(row.AreaRewardType, row.AreaRewardCount) : null,
            ChangeReason.FishCollect),
        Exchange = new(this, Tables.GetChangeShopConfig, ItemType.FishPoint, ChangeReason.FishExchange)
        {
            EventOnlyItems = [ItemId.Bait, ItemId.EpicRod],
            UnlockProgress = () => Data.TotalWeight,
            Owns = item => item == ItemId.EpicRod && Data.RodType == BestRod || item == FrameItem && Data.IsGetFrame,
            OnBought = static item =>
            {
                if (item == ItemId.EpicRod) Statistics.FishRodUnLock(Statistics.RodByExchange);
            },
        },
        Packs = new(this, ScheduleNode.ps_fishingEvent_giftPack, static kind => kind switch
        {
            PackKind.Free => ChangeReason.FishGiftFree,
            PackKind.Video => ChangeReason.FishGiftVideo,
            _ => ChangeReason.FishGiftBuy,
        })
        {
            AnalyticsName = StatisticsSubject.storeNode_fishingEventPackage,
            // The daily packs are numbered in their names: the free one is number 1, and the one for a video number 2.
            PaidDailyPackNumber = 3,
            OnTaken = pack =>
            {
                // The pack with its own name contains the best rod.
                if (pack.HasOwnName && Data.RodType != BestRod) Statistics.FishRodUnLock(Statistics.RodFromPack);
            },
        },
        Leaderboard = new(this, getId: ContestRankingClient.Instance.GetFishId),
        RoundSettlement = new(this,
            static () => Tables.GetRankAwardList().Select(PlacePrize.FromRow),
            mailTitleId: PrizeMailTitle, ChangeReason.FishGiftRank, Statistics.FishResult, EndRound),
    };

    protected override void PrepareRound()
    {
        ClearRound();
        Data.TotalStartTime = 0;
        Data.UnLockTaskId = 0;
        Data.BestFishId = 0;
        Data.BestWeight = 0;
        CurrentCast = new();
        Statistics.FishStartEvent();
    }

    protected override void ClearRound()
    {
        Data.PointScore = 0;
        Data.Bait = 0;
        Data.FishLure = 0;
        Data.TotalWeight = 0;
        Data.MaxAreaNum = 1;
        Data.ShowAreaNum = 1;
        Data.RodType = 1;
        Data.ShowRodType = 1;
    }

    // Currencies

    public long? AmountOf(RewardType type) => type switch
    {
        ItemType.FishPoint => Data.PointScore,
        ItemType.Bait => Data.Bait,
        ItemType.EpicRod => Data.RodType == BestRod ? 1 : 0,
        ItemType.PictureFrame => Data.IsGetFrame ? 1 : 0,
        _ => null,
    };

    public void Change(RewardType type, long change)
    {
        switch (type)
        {
            case ItemType.FishPoint:
                Data.PointScore += (int)change;
                break;
            case ItemType.Bait:
                Data.Bait += (int)change;
                break;
            // Only the best rod can be won or bought.
            case ItemType.EpicRod:
                Data.RodType = BestRod;
                Data.ShowRodType = BestRod;
                break;
            case ItemType.PictureFrame:
                if (!Data.IsGetFrame) Statistics.FishGetFrame();
                Data.IsGetFrame = true;
                UserModel.Instance.Frame = AnglersFrame;
                EventGlobal.DispatchEvent(EventEnum.UpdateUserFrame);
                break;
        }
        SaveData();
    }

    // Rods, areas and the weights that unlock them

    /// <summary>The player's rod, from 1 to 3.</summary>
    public int Rod => Math.Clamp(Data.RodType, 1, BestRod);

    /// <summary>The area in which the player fishes, from 1 to 4.</summary>
    public int CurrentArea => Math.Clamp(Data.ShowAreaNum, 1, AreaCount);

    /// <summary>Returns the row with a rod's name.</summary>
    public static FishUnlockConfigDB? RodRow(int rod) => Tables.GetMaxRodConfig(FishController.ItemIdOfRod(rod));

    public static bool IsRod(FishUnlockConfigDB unlock) => unlock.UnlockType == FishController.RodUnlock;

    /// <summary>Returns the rod that a row unlocks, from 1 to 3.</summary>
    public static int RodOf(FishUnlockConfigDB unlock) => unlock.UnlockID - FishController.FirstRodItem + 1;

    public bool IsAreaUnlocked(int area) => area <= Math.Max(Data.MaxAreaNum, 1);

    /// <summary>Takes the player to another area, and unlocks it if necessary.</summary>
    public void ChangeAreaId(int area)
    {
        Data.ShowAreaNum = area;
        Data.MaxAreaNum = Math.Max(Data.MaxAreaNum, area);
        SaveData();
    }

    /// <summary>Returns the next rod or area that the total weight unlocks, or null if none is left. Saves which one it is.</summary>
    public FishUnlockConfigDB? FindNextUnlock()
    {
        bool isSelected = Data.UnLockTaskId != 0;
        if (!isSelected) SelectNextUnlock();
        // The player may have received a better rod since this one was selected.
        while (Tables.GetConfigByConfig(Data.UnLockTaskId) is { } unlock && IsRod(unlock) && RodOf(unlock) <= Rod) SelectNextUnlock();
        return Tables.GetConfigByConfig(Data.UnLockTaskId);
    }

    void SelectNextUnlock()
    {
        Data.UnLockTaskId = Tables.GetNextUnLockConfig(Data.UnLockTaskId, Rod)?.ID ?? -1;
        SaveData();
    }

    /// <summary>Unlocks the next rod or area if the total weight is high enough. Otherwise returns null.</summary>
    public FishUnlockConfigDB? UnlockNext()
    {
        if (FindNextUnlock() is not { } unlock || Data.TotalWeight < unlock.UnlockKG) return null;
        if (IsRod(unlock))
        {
            Data.RodType = RodOf(unlock);
            Data.ShowRodType = RodOf(unlock);
            // Analytics has an event of its own for the second rod.
            if (Data.RodType == BestRod) Statistics.FishRodUnLock(Statistics.RodByWeight);
            else Statistics.FishRodUnLockwdiget();
        }
        else ChangeAreaId(unlock.UnlockID);
        SelectNextUnlock();
        return unlock;
    }

    // Lures

    /// <summary>The index of the chosen lure in <see cref="LureUsed"/>.</summary>
    public int Lure => Math.Clamp(Data.FishLure, 0, LureUsed.Count - 1);

    /// <summary>The bait that a cast costs with the chosen lure.</summary>
    public int BaitPerCast => LureUsed[Lure];

    public void ChangeLureUsed(int lure)
    {
        if (Data.FishLure == lure) return;
        Data.FishLure = lure;
        SaveData();
    }

    /// <summary>
    /// If there isn't enough bait for the chosen lure, switches to the largest one that the player can pay for. Without any bait, the lure
    /// stays.
    /// </summary>
    public void ChooseAffordableLure()
    {
        if (Data.Bait < 1) return;
        int affordable = Lure;
        while (affordable > 0 && LureUsed[affordable] > Data.Bait) affordable--;
        ChangeLureUsed(affordable);
    }
}
