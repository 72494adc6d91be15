namespace Tumbletray.Game;

/// <summary>The saved state of the event around the dives.</summary>
public class AbyssalActivityData : ContestData
{
    /// <summary>The points brought home in this round. They count on the leaderboard.</summary>
    public int TotalScore { get; set; }
}

/// <summary>
/// The abyssal treasure: tickets won all over the game, dives (<see cref="DiveModel"/>), and an <see cref="EventHub"/> with tasks,
/// album, exchange, packs and leaderboard.
/// </summary>
public sealed class AbyssalActivityModel : ContestEvent<AbyssalActivityModel, AbyssalActivityData>, IHallButton, ITesterCommands
{
    internal const string SunkenTreasure = "ID1092";

    /// <summary>The title of the mail with the prize for the player's place.</summary>
    internal const string PrizeMailTitle = "ID1467";

    const string GiftName = "ID1336", PaidPackName = "ID1337";

    static AbyssalTreasureController Tables => AbyssalTreasureController.Instance;

    static DiveModel Dive => DiveModel.Instance;

    public override ScheduleNode Node => ScheduleNode.ps_4chests;

    protected override bool IsTakingPart
    {
        get => Dive.Data.IsNoFirst;
        set
        {
            Dive.Data.IsNoFirst = value;
            Dive.SaveData();
        }
    }

    protected override bool HasHallButton
    {
        get => Dive.Data.IsUnlock;
        set
        {
            Dive.Data.IsUnlock = value;
            Dive.SaveData();
        }
    }

    protected override RedDotType? RedDot => RedDotType.Abyss;

    public override int Score => Data.TotalScore;

    /// <summary>Any place below the leaderboard would do. Saved games of this event have always had this one.</summary>
    protected override int UnrankedPlace => 2002;

    protected override EventHub CreateHub() => new()
    {
        Theme = new(PageSceneryName: "abyssal", PopUpSceneName: "reef", Colour: 0x1A9CC0, SunkenTreasure)
        {
            CharacterPicture = "abyss_octopus_jar", HappyCharacterPicture = "abyss_octopus",
            Currencies = [ItemType.Pearl, ItemType.SilverTicket, ItemType.GoldTicket],
            AlbumTitleId = "ID36100", // Treasures of the Deep
            TasksTextId = "ID36101", // Do tasks, earn tickets!
            RarityOf = static itemLevel => itemLevel switch { 1 => Rarity.Legendary, 2 => Rarity.Epic, 3 => Rarity.Rare, _ => Rarity.Common },
            PointsOf = static treasure => ((AbyssalTreasureNewItemConfigDB)treasure).Point,
            ScorePicture = "abyss_bag",
            LeaderboardHelp =
            [
                ("reef", "find_blackpearl", "ID36111"), // Finds are worth points. Bring them home!
                ("reef", "cup_gold", "ID36112"), // The more points, the higher your rank!
                ("reef", "mail", "ID36032"), // When the event ends, your prize comes by mail.
            ],
            NameIdOfPack = static pack => pack.Kind == PackKind.Paid ? PaidPackName : GiftName,
        },
        Tasks = new(this,
            static () => Tables.GetTaskConfig().Values.SelectMany(static goals => goals),
            ChangeReason.AbyssalTaskAward, Statistics.AbyssalTreasureTask),
        Album = new(this,
            static () => Tables.GetNewItemConfigDictionary().OrderByDescending(static rarity => rarity.Key).SelectMany(static rarity => rarity.Value),
            static set => Tables.GetCollectAwardBuyId(set) is { } row ? ItemAmount.Pair(row.AreaRewardType, row.AreaRewardCount) : null,
            ChangeReason.AbyssalCollect),
        Exchange = new(this, Tables.GetExchangeConfigList, ItemType.Pearl, ChangeReason.AbyssalExchange)
        {
            EventOnlyItems = [ItemId.SilverTicket, ItemId.GoldTicket],
        },
        Packs = new(this, ScheduleNode.ps_abyssalTreasure_giftPack,
            static kind => kind == PackKind.Paid ? ChangeReason.AbyssalGiftBuy : ChangeReason.AbyssalGiftFree)
        {
            AnalyticsName = StatisticsSubject.storeNode_abyssalTreasurePackage,
        },
        Leaderboard = new(this, getId: ContestRankingClient.Instance.GetAbyssalId),
        RoundSettlement = new(this,
            static () => Tables.GetRankAwardList().Select(PlacePrize.FromRow),
            mailTitleId: PrizeMailTitle, ChangeReason.AbyssalGiftRank, static _ => Statistics.AbyAssalTreasureEnd(), endRound: EndRound),
    };

    /// <summary>
    /// Counts points that the player has brought home. Points from the last minutes don't count, because they might reach the service too
    /// late.
    /// </summary>
    public void ResultAddScore(int points)
    {
        if (points < 1 || !Hub.Leaderboard.AcceptsScores) return;
        Data.TotalScore += points;
        SaveData();
        Hub.Leaderboard.SendScore();
    }

    // Rounds

    /// <summary>Resets the tickets and points. Each round starts with one free silver ticket.</summary>
    protected override void PrepareRound()
    {
        var dive = Dive.Data;
        Data.TotalScore = 0;
        dive.UserTick = 0;
        dive.CurSorceAll = 0;
        dive.CurSorceAllConfig = 0;
        dive.ReliveCost = 0;
        dive.SilverTickets = 1;
        dive.GoldTickets = 0;
        dive.PointScore = 0;
        dive.IsOpenTickets = true;
        Dive.SaveData();
        AblyssalGiftModel.Instance.RefreshData();
        Statistics.AbyAssalTreasureBegin();
    }

    /// <summary>Removes the tickets and points, which can't be spent after the round.</summary>
    protected override void ClearRound()
    {
        var dive = Dive.Data;
        dive.SilverTickets = 0;
        dive.GoldTickets = 0;
        dive.PointScore = 0;
        dive.IsOpenTickets = false;
        Data.TotalScore = 0;
        Dive.SaveData();
    }

    protected override void OpenPage(Action? onClosed) => UIAbyssView.OnShow(onClosed);

    public override void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
    {
        BeginRound();
        UIAbyssalTreasureStartView.OnShow(next);
    });

    /// <summary>
    /// Ends the use of tickets, although the round itself closes only after the player's last visit. If a dive is still in progress, opens
    /// the event's page, which continues the dive and then settles the round.
    /// </summary>
    public override void QueueResult(AsyncQueue queue)
    {
        Dive.Data.IsOpenTickets = false;
        Dive.SaveData();
        if (Dive.IsDiving) queue.Add(next => OpenPage(next));
        else base.QueueResult(queue);
    }

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 59, "abyss_octopus", () => OpenPage(null))
    {
        SceneryToPreload = "abyssal",
        // A dive can still be finished after the event has ended.
        IsShown = () => IsShownInHall() || Dive.IsDiving,
        SecondsLeft = () => RoundSecondsLeft,
        CallToAction = static () => Dive.IsDiving ? I18N.GetText(TextId.Continue) : null,
        Badge = static () => Dive.Data.SilverTickets + Dive.Data.GoldTickets is > 0 and var tickets ? $"{tickets}" : null,
        RedDot = RedDotType.Abyss,
        FlightTargets = [HallPlace.ATTicket],
    };

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Silver tickets", 5, count => UserModel.Instance.AddCurrency(count, ItemType.SilverTicket, ChangeReason.GM))
        {
            Picture = "ticket_silver",
        },
        new("Gold tickets", 5, count => UserModel.Instance.AddCurrency(count, ItemType.GoldTicket, ChangeReason.GM))
        {
            Picture = "ticket_gold",
        },
        new("Points", 5000, points =>
        {
            UserModel.Instance.AddCurrency(points, ItemType.Pearl, ChangeReason.GM);
            ResultAddScore(points);
        }),
        new("Find all treasures", () => Hub.Album.Add(Hub.Album.Sets.Values.SelectMany(static set => set).Select(static treasure => treasure.ID))),
        new("Go to level", 7, level =>
        {
            Dive.Data.CurLevel = level;
            Dive.SaveData();
        }),
        new("Luck of this dive in percent", 100, luck =>
        {
            // This is added to the probability of the octopus.
            Dive.Data.mudi2Gailv = -luck / 100f;
            Dive.SaveData();
        }),
        new("Begin a new round", BeginRound),
        new("Go diving", () => OpenPage(null)),
    ];
}
