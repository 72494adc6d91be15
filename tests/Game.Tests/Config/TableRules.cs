/*
 * Holds the tables to the rules that a check of single references can't cover: key sets, row
 * order, equal lengths, sums and links between tables. CheckRules calls one method per area of the
 * game, and these read typed rows through All and Rows and pass each rule to Expect or one of its
 * variants, which add to the shared list of faults. No area method uses another's result. A table
 * that isn't there is reported once and then counts as empty, so rules about each row pass on it
 * while rules that demand rows add a second fault. The type argument has to fit the class that
 * Load picked for the table, because each record is cast to it.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

sealed partial class TableCheck
{
    /// <summary>
    /// Needs all tables loaded first, since many rules compare one table with another. A method for
    /// a new area has to be called here to take effect.
    /// </summary>
    void CheckRules()
    {
        Levels();
        Boosters();
        Offers();
        DailyEvents();
        Wheels();
        Homes();
        Ladders();
        Races();
        Temple();
        Treasure();
        Fishing();
        Teams();
        Guides();
        Pictures();
    }

    void Levels()
    {
        // Other tables refer to board objects by id, and rows name their model, so neither may
        // repeat. Comparing the distinct count with the row count finds a duplicate but yields one
        // fault for the whole table, not one per row.
        var objects = All<LevelModeConfigDB>("LevelModeConfig");
        Expect(objects.DistinctBy(row => row.Id).Count() == objects.Count
            && objects.DistinctBy(row => row.ModelName).Count() == objects.Count, "LevelModeConfig", "each id and each name once");
        ExpectEach<LevelModeConfigDB>("LevelModeConfig", "a lower-case name", row => row.ModelName == row.ModelName.ToLowerInvariant());
        // Both bounds are inclusive. A size of 1.8 passes for "giftbox" and "bombbox", whose limit
        // is 2.2, and fails for any other object.
        ExpectEach<LevelModeConfigDB>("LevelModeConfig", "a size that fits the board",
            row => row.ModelSize >= 0.6f && row.ModelSize <= (row.ModelName is "giftbox" or "bombbox" ? 2.2f : 1.4f));
        ExpectEach<LevelModeConfigDB>("LevelModeConfig", "an object with a clay model", row => ClayModels.All.ContainsKey(row.ModelName));
        var ids = objects.Select(row => row.Id).ToHashSet();
        ExpectEach<CollectModelConfigDB>("CollectModelConfig", "an object that exists", collectible => ids.Contains(collectible.ModelId));
        ExpectEach<LeveDefaultModeConfigDB>("LeveDefaultModeConfig", "an object that exists", row => ids.Contains(row.Id));
        // An empty UnlockIDs passes, because every set is a superset of an empty one.
        ExpectEach<LeveLunckModeConfigDB>("LeveLunckModeConfig", "objects that exist", step => ids.IsSupersetOf(step.UnlockIDs));
        // ExpectOnePerKey sorts both sides before it compares them, so the rows may stand in any
        // order, but a missing, repeated or additional key breaks the rule.
        ExpectOnePerKey<LevelDiffGradeDB, int>("LevelDiffGrade", [1, 2, 3], grade => grade.DiffGrade);

        // This sequence isn't sorted first, so the rows also have to stand in level order, from
        // LastLevel + 1 to LastLevel + 1000. Raising LastLevel means renumbering the table.
        Expect(All<LevelWuxianConfigDB>("LevelWuxianConfig").Select(row => row.Level).SequenceEqual(Enumerable.Range(LevelFiles.LastLevel + 1, 1000)),
            "LevelWuxianConfig", "the thousand levels after the last one");
        ExpectEach<LevelWuxianConfigDB>("LevelWuxianConfig", "a level that exists", row => row.LevelIndex is >= 1 and <= LevelFiles.LastLevel);
        // Index counts rows from 0, so the first chest belongs to level 10, the second to level 20
        // and so on in file order. The number of chests is free.
        Expect(All<LevelChallengeConfigDB>("LevelChallengeConfig").Index().All(chest => chest.Item.Level == 10 * (chest.Index + 1)),
            "LevelChallengeConfig", "a chest every ten levels");
        ExpectEach<LevelChallengeConfigDB>("LevelChallengeConfig", "one to four rewards", chest => chest.PropsClass.Count is >= 1 and <= 4);
        Expect(Rows("CommonConfig").Count == 1, "CommonConfig", "one row");
    }

    void Boosters()
    {
        // ToDictionary throws on a repeated item ID, which ends the whole check with an exception
        // instead of a fault.
        var items = All<ItemConfigDB>("ItemConfig").ToDictionary(item => item.ID);
        ExpectOnePerKey<LevelItemConfigDB, int>("LevelItemConfig", Enumerable.Range(1, 11), booster => booster.ItemType);
        // An item that doesn't exist gives null here, which equals no price, so the one rule
        // covers both a wrong ProId and a differing price.
        ExpectEach<LevelItemConfigDB>("LevelItemConfig", "an item of the same price",
            booster => items.GetValueOrDefault(booster.ProId)?.PropPrice == booster.PropPrice);
        var boosters = All<LevelItemConfigDB>("LevelItemConfig").Select(booster => booster.ID).ToHashSet();
        // The two columns point to different tables: ProId to ItemConfig and ItemId to the ID in
        // LevelItemConfig.
        ExpectEach<LevelWuXianItemConfigDB>("LevelWuXianItemConfig", "an item and its booster",
            row => items.ContainsKey(row.ProId) && boosters.Contains(row.ItemId));
    }

    void Offers()
    {
        // The three named packs are exempt from the count, so they may hold any number of rewards.
        ExpectEach<ShopConfigDB>("ShopConfig", "cards have room for 1, 7 or 8 rewards",
            pack => pack.PropsClass.Count is 1 or 7 or 8 || pack.PackID is "Wendle Pass" or "GiftOffer" or "freeAd");

        var products = All<ShopPurchaseConfigDB>("ShopPurchaseConfig").Select(product => product.CommID).ToHashSet();
        Expect(products.Contains("P1"), "ShopPurchaseConfig", "the season pass, P1");
        // Level 1 marks the bought step here, and its CommID must be listed in ShopPurchaseConfig.
        ExpectEach<WeeklyGiftConfigDB>("WeeklyGiftConfig", "a bought step has a product, a free one has none",
            step => step.Level == 1 ? products.Contains(step.CommID) : step.CommID == "");

        var packs = All<GiftConfigDB>("GiftConfig").Select(pack => pack.ID).ToHashSet();
        Expect(packs.IsSupersetOf(["WeekendG01", "WeekendG02"]), "GiftConfig", "the two weekend packs");
        var offers = All<GiftAllConfigDB>("GiftAllConfig").ToDictionary(offer => offer.ID);
        // GetValues returns the values in ascending order, so Skip(1) leaves out the lowest one.
        // Each other member of GiftType needs at least one offer, so a new member also needs a row
        // in GiftAllConfig.
        foreach (var type in Enum.GetValues<GiftType>().Skip(1))
            Expect(offers.Values.Any(offer => offer.GiftType == (int)type), "GiftAllConfig", $"an offer of type {type}");
        ExpectEach<GiftAllConfigDB>("GiftAllConfig", "packs that exist", offer => packs.IsSupersetOf(offer.GiftIds.Concat(offer.GiftIds_1)));
        // Types up to 2 must name a next offer that exists. As the table is finite, following
        // NextGiftId then runs in a loop and never stops. Offers of type 3 and above pass without
        // a look at NextGiftId.
        ExpectEach<GiftAllConfigDB>("GiftAllConfig", "sales and islands follow one another without end",
            offer => offer.GiftType > 2 || offers.ContainsKey(offer.NextGiftId));

        var cards = All<GoldMonthlyCardConfigDB>("GoldMonthlyCardConfig").Select(card => card.CommID).ToHashSet();
        Expect(cards.Contains("GMC01"), "GoldMonthlyCardConfig", "the first card, GMC01");
        ExpectEach<GoldMonthlyCardConfigDB>("GoldMonthlyCardConfig", "a next card that exists",
            card => card.ExChangeID == "" || cards.Contains(card.ExChangeID));
    }

    void DailyEvents()
    {
        var tasks = All<DailyTaskConfigDB>("DailyTaskConfig").ToDictionary(task => task.ID);
        ExpectEach<DailyTaskConfigDB>("DailyTaskConfig", "a task that can be claimed", task => task.TaskType is >= 1 and <= 11);
        ExpectEach<DailyTaskRewardConfigDB>("DailyTaskRewardConfig", "tasks that exist", day => day.TaskContent.All(tasks.ContainsKey));
        // Thresholds of 20, 50 and 100 need tasks worth at least 100 in all. Comparing with the
        // last threshold is enough because they rise, and the length is tested first so that index
        // 2 exists. Unknown tasks are filtered out of the sum, since looking them up would throw;
        // the rule before this one reports them.
        ExpectEach<DailyTaskRewardConfigDB>("DailyTaskRewardConfig", "three boxes that the day's tasks can open", day =>
            day.ActivityValueRange.Length == 3 && day.Reward.Length == 3 && IsRising(day.ActivityValueRange)
            && day.TaskContent.Where(tasks.ContainsKey).Sum(id => tasks[id].ActivityValue) >= day.ActivityValueRange[2]);
        // The game doesn't report help for team mates, so nobody could finish such a task.
        var daily = Enumerable.Range(1, 7).Except([(int)TaskDailyType.TaskDailyType_HelpPower]);
        // The excluded type isn't merely optional: a row for it would be an additional key and
        // break the rule.
        ExpectOnePerKey<TaskDayliyConfigDB, int>("TaskDayliyConfig", daily, task => task.TaskType);
        ExpectOnePerKey<SignConfigDB, int>("SignConfig", Enumerable.Range(1, 7), day => day.ID);

        // The three pass tables share this one set of 32 levels, so lengthening the pass means
        // extending all of them together with this number.
        int[] levels = Enumerable.Range(1, 32).ToArray();
        ExpectOnePerKey<PassKeyNumDB, int>("PassKeyNum", levels, level => level.Level);
        ExpectOnePerKey<FreePassportDB, int>("FreePassport", levels, level => level.Level);
        ExpectOnePerKey<PayPassportDB, int>("PayPassport", levels, level => level.Level);
        // Only the last row in file order counts, whatever its level, and an empty table fails the
        // pattern.
        Expect(All<PassKeyNumDB>("PassKeyNum") is [.., { Key: 10 }], "PassKeyNum", "ten keys for each batch after the last level");
        Expect(Rows("SignChestConfig").Count >= 10, "SignChestConfig", "ten chests");
        // Eggs differ by item and amount together, so one item in two amounts counts as two eggs.
        // Repeated rows are allowed but don't count towards the seven.
        Expect(All<EggHuntConfigDB>("EggHuntConfig").DistinctBy(egg => (egg.ProId, egg.ProNum)).Count() >= 7,
            "EggHuntConfig", "seven different eggs");
    }

    void Wheels()
    {
        // The two kinds of weights are summed separately, and each has to reach 1000 by itself.
        var slots = All<TurnetableConfigDB>("TurnetableConfig");
        Expect(slots.Sum(slot => slot.AdProbability) == 1000 && slots.Sum(slot => slot.CoinProbability) == 1000,
            "TurnetableConfig", "weights of 1000 in all");

        var pools = All<NewTurntableConfigDB>("NewTurntableConfig").GroupBy(prize => prize.PoolID).ToList();
        Expect(pools.Select(pool => pool.Key).Order().SequenceEqual(Enumerable.Range(1, 12)), "NewTurntableConfig", "twelve pools");
        // The next rule reads the level of a pool from its first prize only, which is valid
        // because this one demands the same level throughout the pool.
        Expect(pools.All(pool => pool.DistinctBy(prize => prize.PrizeLevel).Count() == 1),
            "NewTurntableConfig", "one prize level in a pool");
        Expect(pools.Count(pool => pool.First().PrizeLevel == 1) == 4, "NewTurntableConfig", "four pools of great prizes");
        // StartArea [1, 4] with EndArea [6, 12] passes, while [1, 6] with [6, 12] fails because
        // the second start must lie before the first end. EndArea may hold a single value, which
        // then serves as both first and last end. The lengths are tested first, as the comparisons
        // index into the arrays.
        ExpectEach<NewTurntablePerDB>("NewTurntablePer", "spins of 1 to 12, the first great prize before the second", plan =>
            plan.StartArea.Length == 2 && plan.EndArea.Length is 1 or 2 && plan.StartArea[0] >= 1 && plan.EndArea[^1] <= 12
            && plan.StartArea[0] <= plan.StartArea[1] && plan.StartArea[1] < plan.EndArea[0] && plan.EndArea[0] <= plan.EndArea[^1]);
    }

    void Homes()
    {
        ExpectOnePerKey<HomeConfigDB, int>("HomeConfig1", [10001], home => home.ID);
        ExpectOnePerKey<HomeConfigDB, int>("ResCDN/HomeConfig", Enumerable.Range(10001, 6), home => home.ID);
        (string, string)[] pairs = [("HomeConfig1", "Homes1"), ("HomeConfig", "Homes"), ("ResCDN/HomeConfig", "ResCDN/Homes")];
        // Each home table is checked against its own table of steps only, because the same home
        // IDs occur in more than one of them.
        foreach (var (homeTable, stepTable) in pairs)
        {
            // A lookup gives an empty sequence for a home without steps, where a dictionary would
            // throw.
            var steps = All<HomesDB>(stepTable).ToLookup(step => step.HomeId);
            // Steps must stand in file order 1, 2, 3 and so on within their home. For HomeType 1
            // each stage is a build: three steps with a MaxStage of 2, 3 and 3 need a StepCount of
            // 8. For other types each step is one build, so the same three need a StepCount of 3.
            ExpectEach<HomeConfigDB>(homeTable, "steps counted from 1, as many builds as complete the home", home =>
                steps[home.ID].Select(step => step.AreaIndex).SequenceEqual(Enumerable.Range(1, steps[home.ID].Count()))
                && steps[home.ID].Sum(step => home.HomeType == 1 ? step.MaxStage : 1) == home.StepCount);
            // Cost has one entry per build, so its length follows the same split by HomeType as
            // the count above.
            ExpectEach<HomeConfigDB>(homeTable, "a price for each build", home =>
                steps[home.ID].All(step => step.Cost.Length == (home.HomeType == 1 ? step.MaxStage : 1) && step.Cost.All(stars => stars > 0)));
            // The last step in file order must have UnlockOrder -1 and reach the highest MaxStage
            // of its home. Without steps, LastOrDefault gives null and the pattern fails, so Max
            // never runs on an empty sequence.
            ExpectEach<HomeConfigDB>(homeTable, "the last part of a staged home closes its stages", home =>
                home.HomeType != 1 || steps[home.ID].LastOrDefault() is { UnlockOrder: -1 } last && last.MaxStage == steps[home.ID].Max(step => step.MaxStage));
            // The rules above start from homes and would pass over steps whose HomeId matches none
            // of them. This one looks from the other side.
            ExpectEach<HomesDB>(stepTable, "a home that exists", step => All<HomeConfigDB>(homeTable).Exists(home => home.ID == step.HomeId));
        }

        ExpectOnePerKey<AreasConfigDB, int>("AreasConfig", Enumerable.Range(1, 6), area => area.Key);
        // The table name is built from the key, so area 3 is compared with the rows of Area3. If
        // that table is absent, it counts as zero rows.
        ExpectEach<AreasConfigDB>("AreasConfig", "as many steps as complete the area", area => Rows($"Area{area.Key}").Count == area.UnlockNum);
        ExpectPictures<AreasConfigDB>("AreasConfig", Atlases.Areas, area => area.Area1Name);
        ExpectPictures<AreasConfigDB>("AreasConfig", Atlases.Areas, area => area.Area2Name);
        foreach (int area in All<AreasConfigDB>("AreasConfig").Select(area => area.Key))
        {
            // Load gives all tables named Area and a number the record class Area1DB, which is why
            // that type is right for each area here.
            ExpectEach<Area1DB>($"Area{area}", "a price", step => step.Cost > 0);
            ExpectPictures<Area1DB>($"Area{area}", Atlases.Areas, step => step.icon);
        }

        var homes = All<HomeConfigDB>("HomeConfig").Select(home => home.ID).ToHashSet();
        var rewards = All<RewardListConfigDB>("RewardListConfig").Select(list => list.RewardListId).ToHashSet();
        var makeovers = All<HomeClothAcitityConfigDB>("HomeClothAcitityConfig");
        ExpectEach<HomeClothAcitityConfigDB>("HomeClothAcitityConfig", "homes and reward lists that exist",
            makeover => makeover.HomeIds.Length > 0 && homes.IsSupersetOf(makeover.HomeIds) && rewards.IsSupersetOf(makeover.RewardListId));
        // The values in stageArea are positions in HomeIds counted from 1, not home IDs: with
        // three homes, 1 to 3 are valid. RewardStage, stageArea and RewardListId run in parallel,
        // one entry per reward.
        ExpectEach<HomeClothAcitityConfigDB>("HomeClothAcitityConfig", "a build count and a home for each reward", makeover =>
            makeover.RewardStage.Length == makeover.RewardListId.Length && makeover.stageArea.Length == makeover.RewardListId.Length
            && IsRising(makeover.RewardStage) && makeover.stageArea.All(home => home >= 1 && home <= makeover.HomeIds.Length));
        // The rule for each row below would pass on an empty table, so the count is checked by
        // itself.
        Expect(Rows("HomeUnlockConfig").Count > 0, "HomeUnlockConfig", "a makeover to begin with");
        ExpectEach<HomeUnlockConfigDB>("HomeUnlockConfig", "a makeover that exists",
            turn => makeovers.Exists(makeover => makeover.AcitityId == turn.AcitityId));
    }

    void Ladders()
    {
        // The expected ranks come from the row count of CollectConfig, so ranks 1, 2 and 4 fail
        // against 1, 2 and 3, while the ladder may have any length. CollectConfig2 is held to the
        // same ranks and must change length together with it.
        int[] ranks = Enumerable.Range(1, Rows("CollectConfig").Count).ToArray();
        ExpectOnePerKey<CollectConfigDB, int>("CollectConfig", ranks, step => step.rank);
        ExpectOnePerKey<CollectConfigDB, int>("CollectConfig2", ranks, step => step.rank);
        // These levels count from 0, unlike the ranks and stages around them.
        ExpectOnePerKey<CatAdventureConfigDB, int>("CatAdventureConfig",
            Enumerable.Range(0, Rows("CatAdventureConfig").Count), level => level.Level);
        ExpectOnePerKey<EndlessAdvConfigDB, int>("EndlessAdvConfig",
            Enumerable.Range(1, Rows("EndlessAdvConfig").Count), stage => stage.StageLevel);
        ExpectOnePerKey<EndlessAdvStageConfigDB, int>("EndlessAdvStageConfig", Enumerable.Range(1, 5), stage => stage.PassLevelNums);
        ExpectOnePerKey<TreasureHuntConfigDB, int>("TreasureHuntConfig", Enumerable.Range(1, 10), place => place.Key);
        Expect(Rows("GlacierStageConfig").Count == 3, "GlacierStageConfig", "three boats");
        // A set ignores repeats, so each quest may have several outcomes, but no type other than 1
        // and 2 may occur.
        Expect(All<GlacierConfigDB>("GlacierConfig").Select(race => race.type).ToHashSet().SetEquals([1, 2]),
            "GlacierConfig", "outcomes for both quests");

        // GroupBy keeps the order in which stages first appear, so the paths themselves must come
        // in the order 1, 2, 3.
        var paths = All<SeedAdventureConfigDB>("SeedAdventureConfig").GroupBy(step => step.Stage).ToList();
        Expect(paths.Select(path => path.Key).SequenceEqual([1, 2, 3]), "SeedAdventureConfig", "three paths");
        // Levels count from 0 in file order, so the shortest valid path runs from level 0 to level
        // 13. A step counts as a reward if its ProId isn't empty.
        foreach (var path in paths)
            Expect(path.Select(step => step.Level).SequenceEqual(Enumerable.Range(0, path.Count())) && path.Count() >= 14
                && path.Count(step => step.ProId.Length > 0) >= 6 && path.Last().ProId.Length > 0,
                "SeedAdventureConfig", $"path {path.Key} with 14 steps or more, six or more rewards and one at its end");
    }

    void Races()
    {
        int[] stages = Enumerable.Range(1, 3).ToArray();
        var situations = from result in new[] { 1, 2 } from standing in new[] { 1, 2, 3 } select (result, standing);
        ExpectOnePerKey<BalloonFestivalConfigDB, int>("BalloonFestivalConfig", stages, stage => stage.ID);
        // Two results and three standings make six situations, and with three stages the table
        // needs exactly 18 rows. ArenaAdvancedConfig below has no stages and needs just the six.
        ExpectOnePerKey<BalloonFestivalFalseDataConfigDB, (int, int, int)>("BalloonFestivalFalseDataConfig",
            from stage in stages from situation in situations select (stage, situation.result, situation.standing),
            pace => (pace.Stage, pace.ScoreType, pace.ScoreCompare));
        ExpectOnePerKey<RacingCarConfigDB, int>("RacingCarConfig", stages, stage => stage.ID);
        ExpectOnePerKey<SkyRaceRewardConfigDB, int>("SkyRaceRewardConfig", stages, place => place.Rank);
        ExpectOnePerKey<ArenaAdvancedConfigDB, (int, int)>("ArenaAdvancedConfig", situations, pace => (pace.ScoreType, pace.ScoreCompare));
        ExpectEach<ArenaAdvancedConfigDB>("ArenaAdvancedConfig", "a score for each percentage, 100 in all",
            pace => pace.AddPercent.Length == pace.AddScore.Length && pace.AddPercent.Sum() == 100);
        ExpectOnePerKey<ArenaConfigDB, int>("ArenaConfig", Enumerable.Range(1, Rows("ArenaConfig").Count), match => match.Id);
        ExpectEach<ArenaConfigDB>("ArenaConfig", "a score for each weight",
            match => match.ScoreWeight.Length == match.AddScore.Length && match.ScoreTime.Length == 2);

        ExpectOnePerKey<WeekRankConfigDB, int>("WeekRankConfig", Enumerable.Range(1, 6), cup => cup.ID);
        // Comparing two conditions for equality binds both ways: cup 6 must have an UpRank of 0,
        // and no other cup may. DownRank works likewise for cup 1. The two shares together may not
        // exceed 100.
        ExpectEach<WeekRankConfigDB>("WeekRankConfig", "nobody rises from the last cup or falls from the first",
            cup => (cup.UpRank == 0) == (cup.ID == 6) && (cup.DownRank == 0) == (cup.ID == 1) && cup.UpRank + cup.DownRank <= 100);
        Expect(Rows("NaviResu").Count == 3, "NaviResu", "three boxes");
        ExpectOnePerKey<RacingStarConfigDB, int>("RacingStarConfig", Enumerable.Range(0, 7), step => step.Rank);
        // Negating the amounts turns a falling series into a rising one: 500, 300, 100 becomes
        // -500, -300, -100. Equal neighbours fail. Each place needs at least one reward, as its
        // first one is read.
        Expect(IsRising(All<StarCupConfigDB>("StarCupConfig").Select(place => -place.PropsClass[0].Amount)),
            "StarCupConfig", "the most coins for the first place, fewer for each next one");
    }

    void Temple()
    {
        ExpectOnePerKey<TempleAdventureConfig_1DB, int>("TempleAdventureConfig_1", Enumerable.Range(1, 5), board => board.Level);
        ExpectOnePerKey<TempleAdventureRewardConfigDB, int>("TempleAdventureRewardConfig", Enumerable.Range(1, 5), reward => reward.ID);
        // UIPosition must be a permutation of 1 to the number of gems. Each way to lay out the
        // gems is tested by itself on a square board of Level + 3 cells a side, so 4 for level 1
        // and 8 for level 5.
        ExpectEach<TempleAdventureConfig_1DB>("TempleAdventureConfig_1", "gems side by side on the board", board =>
            board.UIPosition.Order().SequenceEqual(Enumerable.Range(1, board.GemType.Length))
            && board.PosClass.TrueForAll(way => GemsFit(board.GemType, way.Position, board.Level + 3)));
        var first = All<TempleAdventureConfig_1DB>("TempleAdventureConfig_1").Find(board => board.Level == 1);
        // The position checked is the one in the second layout of board 1, so reordering its
        // layouts breaks the rule as well. Without a board of level 1 the whole chain gives null,
        // which doesn't match the pattern.
        Expect(first?.PosClass[1].Position[Array.IndexOf(first.GemType, "1_1x2g")] is [0, 1],
            "TempleAdventureConfig_1", "the gem that the tutorial digs up");
    }

    /// <summary>
    /// Lists every cell that the gems cover, each gem starting at its corner, and accepts the
    /// layout if no cell occurs twice and all lie on the board. A gem with WidthNum 1 and HightNum
    /// 2 at [0, 1] covers (0, 1) and (0, 2).
    /// </summary>
    static bool GemsFit(string[] gems, int[][] corners, int side)
    {
        var sizes = gems.Select(HiddenTempltContoller.GemPosConfig).ToList();
        var cells = sizes.Zip(corners).SelectMany(gem =>
            from x in Enumerable.Range(gem.Second[0], gem.First.WidthNum)
            from y in Enumerable.Range(gem.Second[1], gem.First.HightNum)
            select (x, y)).ToList();
        // A gem of zero width covers no cells and would slip through the other tests, hence the
        // test of its width. Zip stops at the shorter list, so only comparing the lengths reveals
        // a gem without a corner.
        return sizes.TrueForAll(gem => gem.WidthNum > 0) && gems.Length == corners.Length && cells.Distinct().Count() == cells.Count
            && cells.TrueForAll(cell => cell is { x: >= 0, y: >= 0 } && cell.x < side && cell.y < side);
    }

    void Treasure()
    {
        // The arrays are parallel: the entries at one index describe the same item, so all four
        // must be equally long.
        ExpectEach<AbyssalTreasureRewardsConfigDB>("AbyssalTreasureRewardsConfig", "a weight, a value and a mark for each item", pool =>
            pool.RewardsId.Length > 0 && new[] { pool.RewardWeights, pool.Value, pool.IsHigh }.All(side => side.Length == pool.RewardsId.Length));
        var pools = All<AbyssalTreasureRewardsConfigDB>("AbyssalTreasureRewardsConfig").Select(pool => pool.RewardId).ToHashSet();
        foreach (string table in new[] { "AbyssalTreasureConfig_1", "AbyssalTreasureConfig_2" })
        {
            ExpectOnePerKey<AbyssalTreasureConfigDB, int>(table, Enumerable.Range(1, Rows(table).Count), step => step.Level);
            ExpectEach<AbyssalTreasureConfigDB>(table, "a pool that exists", step => pools.Contains(step.RewardsId));
        }
        ExpectOnePerKey<AbyssalTreasureResurgenceConfigDB, int>("AbyssalTreasureResurgenceConfig", [1, 2], row => row.LevelTypeId);
        // The sign is flipped because IsRising only knows one direction; two equal quotients fail
        // too.
        Expect(IsRising(All<AbyssalTreasureCoefficientDB>("AbyssalTreasureCoefficient").Select(risk => -risk.QuotaCoefficient)),
            "AbyssalTreasureCoefficient", "the largest quotient first");

        var boxes = All<AbyssalTreasureNewAreaConfigDB>("AbyssalTreasureNewAreaConfig").Select(box => box.ID).ToHashSet();
        ExpectEach<AbyssalTreasureNewItemConfigDB>("AbyssalTreasureNewItemConfig", "points and a box that exists",
            find => find.Point > 0 && boxes.Contains(find.TaskContent));
        ExpectEach<AbyssalTreasureNewShopConfigDB>("AbyssalTreasureNewShopConfig", "a price", offer => offer.ExchangePoint > 0);
        ExpectConsecutivePlaces("AbyssalTreasureRankConfig", All<AbyssalTreasureRankConfigDB>("AbyssalTreasureRankConfig").ConvertAll(row => row.RankRange));
    }

    void Fishing()
    {
        int[] areas = [1, 2, 3, 4], levels = [1, 2, 3], rods = [101, 102, 103];
        ExpectOnePerKey<FishAreaConfigDB, int>("FishAreaConfig", areas, area => area.ID);
        // Four areas and three levels make 12 rows here. FishStateConfig below adds three rods and
        // needs 36.
        ExpectOnePerKey<FinshingPercentConfigDB, (int, int)>("FinshingPercentConfig",
            from area in areas from quality in levels select (area, quality), row => (row.Area, row.Strength));
        ExpectEach<FinshingPercentConfigDB>("FinshingPercentConfig", "a weight for each level",
            row => row.FishLevel.Length == row.Weight.Length && row.Weight.Sum() > 0);
        ExpectOnePerKey<FishStateConfigDB, (int, int, int)>("FishStateConfig",
            from area in areas from rod in rods from level in levels select (area, rod, level),
            row => (row.Area, row.FishingRod, row.FishLevel));
        // Each span in StateChangeTime is a pair of least and most, where equal values are
        // allowed. StateChangeWeight is parallel to FishingTime and holds three weights for each
        // of its entries.
        ExpectEach<FishStateConfigDB>("FishStateConfig", "values for all three states and weights for each span of time", row =>
            new[] { row.FishState, row.PullUp, row.PullDown, row.CloseDistance, row.EscapeDistance }.All(side => side.Length == 3)
            && row.StateChangeTime.Length == 3 && row.StateChangeTime.All(span => span is [var least, var most] && least > 0 && least <= most)
            && IsRising(row.FishingTime) && row.StateChangeWeight.Length == row.FishingTime.Length
            && row.StateChangeWeight.All(weights => weights.Length == 3));

        // A row with IsUse 0 is an empty catch and passes unchecked. For the others, WeightRange
        // needs three pairs, one per rod, each with its lower bound first.
        ExpectEach<FishHandBookConfigDB>("FishHandBookConfig", "a weight for each rod", fish => fish.IsUse == 0
            || fish.PointPara > 0 && fish.WeightRange.Length == 3 && fish.WeightRange.All(range => range is [var least, var most] && least <= most));
        foreach (int area in areas)
        {
            var catches = All<FishHandBookConfigDB>("FishHandBookConfig").FindAll(fish => fish.Area == area);
            // Each area needs exactly one empty catch, and at least one usable fish for each of
            // the three levels.
            Expect(catches.Count(fish => fish.IsUse == 0) == 1
                && levels.All(level => catches.Exists(fish => fish.IsUse == 1 && fish.ItemLevel == level)),
                "FishHandBookConfig", $"fish of every level and one empty catch in area {area}");
        }
        Expect(IsRising(All<FishUnlockConfigDB>("FishUnlockConfig").Select(step => (float)step.UnlockKG)),
            "FishUnlockConfig", "rising weights");
        ExpectEach<FishShopConfigDB>("FishShopConfig", "a price", offer => offer.ExchangePoint > 0);
        ExpectConsecutivePlaces("FishRankConfig", All<FishRankConfigDB>("FishRankConfig").ConvertAll(row => row.RankRange));
    }

    void Teams()
    {
        ExpectOnePerKey<VaultHeistRewardDB, int>("VaultHeistReward", Enumerable.Range(1, 5), vault => vault.TeamLevel);
        ExpectEach<VaultHeistRewardDB>("VaultHeistReward", "three boxes and three places", vault =>
            vault.TaskKeyNum.Length == 3 && IsRising(vault.TaskKeyNum) && vault.RewardsType.Length == 3 && vault.PlayerReward.Length == 3);

        // Each level needs two tasks that a member can do without any other event running.
        int[] open = [(int)EventTask.WinLevels, (int)EventTask.WinInARow, (int)EventTask.WinSuperHardLevels, (int)EventTask.WatchVideos,
            (int)EventTask.UseBoosters, (int)EventTask.ClearBoards, (int)EventTask.HelpTeam];
        // A level counts as served by two rows whose type is in the list above. One with a single
        // such task fails, however many tasks for other events it has.
        var tasks = All<VaultHeistTaskConfigDB>("VaultHeistTaskConfig").GroupBy(task => task.Level).ToList();
        Expect(tasks.Select(level => level.Key).Order().SequenceEqual([1, 2, 3])
            && tasks.TrueForAll(level => level.Count(task => open.Contains(task.TaskType)) >= 2),
            "VaultHeistTaskConfig", "three levels with two tasks that are always open");

        // The boxes of a level must stand in rising order in the file, since the groups aren't
        // sorted. The number of levels is free.
        foreach (var level in All<TeamTreasureRewarsDB>("TeamTreasureRewars").GroupBy(box => box.Level))
            Expect(level.Key > 0 && level.Count() == 3 && IsRising(level.Select(box => (float)box.Score)),
                "TeamTreasureRewars", $"three rising boxes on level {level.Key}");
    }

    void Guides()
    {
        var steps = All<GuideConfigDB>("GuideConfig").Select(step => step.ID).ToHashSet();
        // A NextStepId of 0 ends a chain of steps.
        ExpectEach<GuideConfigDB>("GuideConfig", "a next step that exists", step => step.NextStepId == 0 || steps.Contains(step.NextStepId));
        // "10,-20,0" gives three numbers and passes, while "10,20" gives only two and fails.
        ExpectEach<GuideConfigDB>("GuideConfig", "positions as x,y,z",
            step => new[] { step.DialogPos, step.ArrowPos, step.FinggerPos }.All(
                place => place.Split(',').Count(number => float.TryParse(number, out _)) == 3));
        // Load only picks classes whose names end in DB, so the class it finds for this table must
        // itself be a PatientConfig for the cast to succeed.
        ExpectEach<PatientConfig>("EarGameConfig", "parts to treat, and two places to stand", game =>
            game.EarTargetMdl.Count > 0 && game.ShowModelStartPos.Length == 3 && game.ShowModelEndPos.Length == 3);
    }

    void Pictures()
    {
        ExpectPictures<ItemConfigDB>("ItemConfig", Atlases.Item, item => item.Icon);
        ExpectPictures<CollectModelConfigDB>("CollectModelConfig", Atlases.Item, collectible => collectible.ModelIcon);
        ExpectPictures<AbyssalTreasureNewItemConfigDB>("AbyssalTreasureNewItemConfig", Atlases.Abyssal, find => find.Icon);
        ExpectPictures<FishHandBookConfigDB>("FishHandBookConfig", Atlases.Fish, fish => fish.Icon);
        ExpectPictures<HomeConfigDB>("HomeConfig1", Atlases.Areas, home => home.Icon_2);
        ExpectPictures<HomeConfigDB>("ResCDN/HomeConfig", Atlases.Areas, home => home.Icon_2);
        // Homes of this table have their pictures in the atlas of the makeovers, unlike those of
        // the two tables above.
        ExpectPictures<HomeConfigDB>("HomeConfig", Atlases.Makeovers, home => home.Icon_2);
        ExpectPictures<HomeClothAcitityConfigDB>("HomeClothAcitityConfig", Atlases.Makeovers, makeover => makeover.StartIcon);
        ExpectPictures<DailyTaskConfigDB>("DailyTaskConfig", Atlases.Tasks, task => $"Icon{task.TaskIcon}");
        // A CoinBg of 0 means no picture, which ExpectPictures can't express, so the atlas is
        // searched here directly.
        ExpectEach<ShopConfigDB>("ShopConfig", "a picture of its coins, or none",
            pack => pack.CoinBg == 0 || Atlases.All[Atlases.Activities].ContainsKey($"shopcoin{pack.CoinBg}"));
        ExpectPictures<TaskDayliyConfigDB>("TaskDayliyConfig", Atlases.DailyTasks, task => $"ui_mrrw_icon_{task.TaskType}");
    }

    /// <summary>Expects consecutive ranges of places, with a last row for all remaining players.</summary>
    void ExpectConsecutivePlaces(string table, List<int[]> ranges)
    {
        // Holds the place at which the next range has to start. The ranges [1, 1], [2, 3], [4, 4]
        // move it from 1 to 2, 4 and 5 and pass.
        int next = 1;
        foreach (int[] range in ranges)
        {
            Expect(range is [var from, var to] && from == next && to >= from, table, $"places from {next}");
            // Continues from the end of the range just read, even if it was wrong, so that one gap
            // doesn't make all later ranges fail.
            next = range[^1] + 1;
        }
        // The last row has equal bounds and stands for that place and all after it. An empty list
        // fails the pattern.
        Expect(ranges is [.., [var first, var last]] && first == last, table, "a last row for everybody else");
    }

    /// <summary>
    /// Values above 16,777,216 may lose their last digits as float, so two large neighbours that
    /// differ by 1 can count as equal and fail.
    /// </summary>
    static bool IsRising(IEnumerable<int> values) => IsRising(values.Select(value => (float)value));

    /// <summary>
    /// Compares each value with its successor and demands a real increase. Empty and single-value
    /// sequences pass, so callers that need a certain length test it separately.
    /// </summary>
    static bool IsRising(IEnumerable<float> values) => values.Zip(values.Skip(1)).All(pair => pair.First < pair.Second);
}
