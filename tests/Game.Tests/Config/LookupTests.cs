/*
 * Checks lookups whose answer depends on ranges, weights, repetition or fallbacks. Each test
 * builds SmallTables from a few rows of relaxed JSON, passes the controllers' load methods to
 * Load, and then compares results for a series of inputs. ResultsFor does this comparison in one
 * line, with -1 for a missing row. Some lookups also read the player's or an event's data, so
 * tests change those singletons between calls and the order of these steps matters.
 */
using System.Text;

namespace Tumbletray.Game.Tests;

/// <summary>Tests lookups that do more than find a row by its key. Their tables are just large enough for the edge cases.</summary>
public class LookupTests
{
    /// <summary>
    /// Applies the lookup to each input in turn and writes -1 where it returns null, so found and
    /// missing rows fit in one expected array.
    /// </summary>
    static int[] ResultsFor(int[] inputs, Func<int, int?> lookup) => [.. inputs.Select(input => lookup(input) ?? -1)];

    /// <summary>
    /// Weights 5, 3 and 2 split the numbers into 0 to 4, 5 to 7 and 8 to 9. An entry of weight 0
    /// covers no number: with 0, 1, 0, 3, 0, the number 0 belongs to index 1 and 1 to 3 belong to
    /// index 3.
    /// </summary>
    [Theory]
    [InlineData(new[] { 5, 3, 2 }, new[] { 0, 4, 5, 7, 8, 9 }, new[] { 0, 0, 1, 1, 2, 2 })]
    [InlineData(new[] { 0, 1, 0, 3, 0 }, new[] { 0, 1, 3 }, new[] { 1, 3, 3 })]
    public void NumbersAreMappedToIndicesByWeight(int[] weights, int[] numbers, int[] indices)
    {
        Assert.Equal(indices, numbers.Select(number => Lookups.IndexAt(number, weights)));
        using var game = new Host(new());
        // The pick is random, so it is only required to be an index that has a weight.
        Assert.Contains(Lookups.PickRandomIndex(weights), indices);
    }

    [Fact]
    public void AdventureLookupsHandleEdgeCases()
    {
        // Fields that a row leaves out matter as much as those it has: below, a missing ProId or a
        // second stage with a single row are cases of their own.
        using var tables = new SmallTables(
            ("EndlessAdvConfig", "[{StageLevel: 1}, {StageLevel: 2}, {StageLevel: 3}, {StageLevel: 4}, {StageLevel: 5}]"),
            ("LavaConfig", "[{WinPlayer: 5}, {WinPlayer: 8}]"),
            ("GlacierConfig", "[{type: 1, WinPlayer: 7, WinWeight: 3}, {type: 1, WinPlayer: 9, WinWeight: 0}]"),
            ("GlacierStageConfig", """
                [
                    {RewardsList: [1000], RewardsCount: [10]},
                    {RewardsList: [1000], RewardsCount: [20]},
                    {RewardsList: [1000], RewardsCount: [30]}
                ]
                """),
            ("SeedAdventureConfig", """
                [
                    {Stage: 1, Level: 0, ProId: [1000]}, {Stage: 1, Level: 1}, {Stage: 1, Level: 2, ProId: [1000]},
                    {Stage: 2, Level: 9, ProId: [1000]}
                ]
                """),
            ("EarGameConfig", "[{Level: 1, UnLockNum: 5}, {Level: 2, UnLockNum: 20}, {Level: 3, UnLockNum: 40}]"));
        var streak = WinningStreakTables.Instance;
        var lava = LavaAdvController.Instance;
        var glacier = GlacierQuestController.Instance;
        var seed = SeedAdvController.Instance;
        var patients = PatientTable.Instance;
        // The tables must exist before the load methods run, and the lookups find nothing until
        // these have run.
        tables.Load(streak.LoadEndlessAdvConfigs, lava.LoadLavaAdvConfigDB, glacier.LoadGlacierConfig, glacier.LoadGlacierStageConfig,
            seed.LoadSeedAdventureConfigDB, patients.LoadPatients);

        // The five chests repeat: 6 finds chest 1 again and 10 finds chest 5. There is no chest
        // for 0.
        Assert.Equal([-1, 1, 5, 1, 5, 1], ResultsFor([0, 1, 5, 6, 10, 11], number => streak.FindChest(number)?.StageLevel));
        Assert.Equal(8, lava.GetResultLeftNum()?.WinPlayer);
        // The row with 9 players has weight 0, so the random choice can only give 7.
        Assert.Equal(7, glacier.GetRandLeftPlayer(isShort: true));
        // No row belongs to the long variant. The 10 is in none of the rows, so it is the
        // fallback.
        Assert.Equal(10, glacier.GetRandLeftPlayer(isShort: false));
        // An award covers seven steps: up to 7 the first, 8 to 14 the second, and from 15 on the
        // third, which also serves numbers beyond the table. Negative steps get the first.
        Assert.Equal([10, 10, 20, 20, 30, 30], ResultsFor([-1, 7, 8, 14, 15, 99], steps => glacier.GetResutlAward(steps)[0].Amount));
        // The results match the number of rewarded rows up to that step. Level 1 has no ProId, so
        // step 1 still gives 1.
        Assert.Equal([1, 1, 2], ResultsFor([0, 1, 2], step => seed.GetCurStageLv(step, stage: 1)));
        // Stage 1 ends at level 2, so level 1 isn't enough. Stage 3 has no rows and never counts
        // as fished, even at 99.
        Assert.False(seed.IsFished(1, 1));
        Assert.True(seed.IsFished(2, 1));
        Assert.False(seed.IsFished(99, 3));

        int[] levels = [3, 5, 39, 40, 99];
        int[] ResultsAtLevels(Func<int> lookup) => ResultsFor(levels, level =>
        {
            // The lookups take no level but read it from the player's data, so it is set before
            // each call.
            UserModel.Instance.Data.lv = level;
            return lookup();
        });
        // The thresholds are 5, 20 and 40. This lookup gives the last one reached, or 0 before the
        // first, and the next gives the one to reach. At level 39 these are 20 and 40; from level
        // 40 on both stay at 40.
        Assert.Equal([0, 5, 20, 40, 40], ResultsAtLevels(patients.GetLastUnLockProgress));
        Assert.Equal([5, 20, 40, 40, 40], ResultsAtLevels(patients.GetCurNeedProgress));
    }

    [Fact]
    public void TreasureAndFishingLookupsHandleEdgeCases()
    {
        // The goals 20, 5 and 10 are deliberately out of order, and task 4 isn't in use, so its
        // goal of 7 must not turn up. Both events use these rows because their lookups follow the
        // same rules.
        const string tasks = """
            [
                {ID: 1, TaskType: 4, TaskNum: 20, IsUse: 1}, {ID: 2, TaskType: 4, TaskNum: 5, IsUse: 1}, {ID: 3, TaskType: 4, TaskNum: 10, IsUse: 1},
                {ID: 4, TaskType: 4, TaskNum: 7}
            ]
            """;
        // Place 3 lies in two ranges, and the row for 1001 serves places outside the other ranges.
        const string places = "[{ID: 1, RankRange: [1, 1]}, {ID: 2, RankRange: [2, 3]}, {ID: 3, RankRange: [3, 9]}, {ID: 4, RankRange: [1001, 1001]}]";
        using var tables = new SmallTables(
            ("AbyssalTreasureResurgenceConfig", "[{LevelTypeId: 1, Cost1: 100, Cost2: 200, Cost3: 300, Cost4: 400, Cost5: 500}]"),
            ("AbyssalTreasureCoefficient", """
                [
                    {QuotaCoefficient: 2, FailCoefficient: 40}, {QuotaCoefficient: 1.5, FailCoefficient: 25},
                    {QuotaCoefficient: 1, FailCoefficient: 5}
                ]
                """),
            ("AbyssalTreasureNewTaskConfig", tasks), ("AbyssalTreasureRankConfig", places), ("FishTaskConfig", tasks), ("FishRankConfig", places),
            ("FinshingPercentConfig", """
                [
                    {Area: 1, Strength: 1, FishLevel: [1, 2, 3], Weight: [0, 0, 5]},
                    {Area: 1, Strength: 2, FishLevel: [2, 3], Weight: [0, 0]}
                ]
                """),
            ("FishStateConfig", """
                [
                    {Area: 1, FishLevel: 1, FishingRod: 101}, {Area: 1, FishLevel: 1, FishingRod: 102},
                    {Area: 1, FishLevel: 1, FishingRod: 103}
                ]
                """),
            ("FishHandBookConfig", "[{ID: 1, Area: 1}, {ID: 2, Area: 1, ItemLevel: 1, IsUse: 1}, {ID: 3, Area: 1, ItemLevel: 2, IsUse: 0}]"),
            ("FishUnlockConfig", """
                [
                    {ID: 1, UnlockType: 2, UnlockID: 101}, {ID: 2, UnlockType: 2, UnlockID: 102, UnlockKG: 5},
                    {ID: 3, UnlockType: 1, UnlockID: 2, UnlockKG: 9}
                ]
                """));
        var dive = AbyssalTreasureController.Instance;
        var fish = FishController.Instance;
        tables.Load(dive.LoadabyssalTreasures, fish.LoadFishConfigDB);

        // The cost rises with each meeting and stays at the fifth value afterwards. Meeting 0
        // costs as much as the first.
        Assert.Equal([100, 100, 200, 500, 500], ResultsFor([0, 1, 2, 5, 7],
            meetings => dive.GetAbyssalTreasureResurgencesCost(1, meetings)));
        Assert.Null(dive.GetAbyssalTreasureResurgencesCost(2, 1));
        // A row applies from its coefficient times the quota, plus the paid coins. For a quota of
        // 500 and 100 coins, the limits are 1100, 850 and 600, so 1099 gets the second row and 599
        // gets none.
        Assert.Equal([40, 25, 5, -1], ResultsFor([1100, 1099, 600, 599],
            value => dive.GetCoefficient(value, paidCoins: 100, quota: 500)?.FailCoefficient));
        // Finds the smallest goal above the last one: 5 after 0, 10 after 5 and 20 after 10. After
        // 20, the highest goal is offered again.
        Assert.Equal([2, 3, 1, 1], ResultsFor([0, 5, 10, 20], lastGoal => dive.GetTaskByTypeAndCollectNum(4, lastGoal)?.ID));
        Assert.Equal([2, 3, 1, 1], ResultsFor([0, 5, 10, 20], lastGoal => fish.GetTaskByTypeAndCollectNum(4, lastGoal)?.ID));
        // Place 3 takes the first of its two matching rows. Places 0, 10 and 5000 are in no other
        // range and get row 4.
        Assert.Equal([4, 1, 2, 3, 4, 4], ResultsFor([0, 1, 3, 4, 10, 5000], place => dive.GetSelfRankConfig(place)?.ID));
        Assert.Equal([4, 1, 2, 3, 4, 4], ResultsFor([0, 1, 3, 4, 10, 5000], place => fish.GetSelfRankConfig(place)?.ID));

        // Strength 1 can only give level 3, the one entry with a weight. Strength 2 has no weight
        // at all and strength 3 has no row, so both fall back to level 1, which strength 2 doesn't
        // even list.
        Assert.Equal([3, 1, 1], ResultsFor([1, 2, 3], quality => fish.GetFishType(quality, 1)));
        // The rod chooses the row by its position, counted from 1. Numbers outside 1 to 3 get the
        // first row.
        Assert.Equal([101, 101, 102, 103, 101], ResultsFor([0, 1, 2, 3, 4], rod => fish.GetFishStateConfig(1, 1, rod)?.FishingRod));
        // A failed catch finds the row without an item level.
        Assert.Equal(1, fish.GetFishConfig(1, 1, isFailed: true)?.ID);
        Assert.Equal(2, fish.GetFishConfig(1, 1, isFailed: false)?.ID);
        // The only row of level 2 has IsUse 0, so it counts as missing.
        Assert.Null(fish.GetFishConfig(2, 1, isFailed: false));
        // Rods that the player has already reached are passed over: rod 1 skips the row for 101
        // and gets the one for 102, while rods 2 and 3 go on to row 3. Nothing follows row 3,
        // hence the null below.
        Assert.Equal([2, 3, 3], ResultsFor([1, 2, 3], rod => fish.GetNextUnLockConfig(0, rod)?.ID));
        Assert.Null(fish.GetNextUnLockConfig(3, 1));
    }

    [Fact]
    public void CollectingLookupsHandleEdgeCases()
    {
        using var tables = new SmallTables(
            ("ItemConfig", "[{ID: 1021, ItemType: 13}, {ID: 1022, ItemType: 14}]"),
            ("CollectConfig", "[{rank: 1, PropID: 1000}, {rank: 2, PropID: 1000}]"),
            ("CollectConfig2", "[{rank: 1, PropID: 1000}, {rank: 2, PropID: 1021}, {rank: 3, PropID: 1021}]"),
            ("EggHuntConfig", "[{ProId: 1000, ProNum: 100}, {ProId: 1001, ProNum: 1}, {ProId: 1001, ProNum: 2}]"),
            ("JewelChallengeConfig", "[{ModelName: 'GemRed', ModelNum: 10}, {ModelName: 'GemBlue', ModelNum: 20}]"),
            ("BalloonFestivalFalseDataConfig", "[{ID: 1, Stage: 1, ScoreType: 1, ScoreCompare: 2}, {ID: 2, Stage: 3, ScoreType: 2, ScoreCompare: 1}]"));
        var collect = CollectController.Instance;
        var eggs = EggHuntController.Instance;
        var jewels = JewelChallengeController.Instance;
        var balloons = BalloonFestivalController.Instance;
        tables.Load(ItemTable.Instance.LoadItemConfigdb, collect.LoadCollectConfigDB, eggs.LoadEggHuntConfigs, jewels.LoadJewelChallengeConfigs,
            balloons.Load_balloonFestivalConfigDBs);

        // While tickets are closed, all three types use the two rows of the first table.
        Assert.Equal([2, 2, 2], ResultsFor([1, 2, 3], type => collect.CollectConfigDBs(type).Count));
        Assert.Equal([0, 0, 0], ResultsFor([1, 2, 3], type => collect.GetCollectRewardAbyssalTickets(type)));
        // Must come after the checks above, which need the closed state. From here on, type 3
        // reads the three rows of the second table and type 2 has no rows.
        DiveModel.Instance.Data.IsOpenTickets = true;
        Assert.Equal([2, 0, 3], ResultsFor([1, 2, 3], type => collect.CollectConfigDBs(type).Count));
        Assert.Equal([1, -1, 0], ResultsFor([1, 2, 3], type => collect.GetCollectRewardAbyssalTickets(type)));
        Assert.Equal(2, collect.CollectConfigDBCount());

        // Each egg gets a different reward until all rewards are used up.
        var amounts = new List<int>();
        foreach (var egg in EgghuntModel.Instance.Data.EgghuntDatas.Values)
        {
            // RandReward takes no arguments, so the reward must be stored in the egg before the
            // next call for it to know what has been given out.
            egg.PropsClass = eggs.RandReward();
            amounts.Add(egg.PropsClass?.Amount ?? 0);
        }
        // The first egg gets the 100 on every run. The order of the other two is random, so the
        // first three amounts are sorted before they are compared.
        Assert.Equal(100, amounts[0]);
        Assert.Equal([1, 2, 100], amounts.Take(3).Order());
        // A 0 stands for a missing reward. Eggs after the third must therefore get one of the
        // rewards again, not null.
        Assert.DoesNotContain(0, amounts);

        // Counted from 1, so 2 is the second row. Its model name comes back in lower case.
        JewelChallengeModel.Instance.Data.Rewardindex = 2;
        Assert.Equal("gemblue", jewels.GetJewelChallengeModelName());
        Assert.Equal(20, jewels.GetRequiredGems());
        // Stage 0 finds the row of stage 1, and stage 9 finds that of stage 3, the last one. A
        // combination that no row has gives null.
        Assert.Equal(1, balloons.GetAIConfigData(0, true, 2)?.ID);
        Assert.Equal(2, balloons.GetAIConfigData(9, false, 1)?.ID);
        Assert.Null(balloons.GetAIConfigData(1, true, 1));
        // The name is read with regard to case: a capital X makes it invalid, which gives an empty
        // position instead of an exception.
        Assert.Equal([new("3_2x1g", 2, 1), new("", 0, 0)], new[] { "3_2x1g", "3_2X1G" }.Select(HiddenTempltContoller.GemPosConfig));
    }

    [Fact]
    public void ShopAndDailyEventLookupsHandleEdgeCases()
    {
        // Chest rows are generated so that chest 1 needs 10 levels and chest 10 needs 100, which
        // makes the repetition after the tenth visible below.
        using var tables = new SmallTables(
            ("ShopConfig", "[{PackID: 'S001', Limit: 1}, {PackID: 'S000'}, {PackID: 'F001', Limit: 1}, {PackID: 'GMC'}]"),
            ("WeeklyGiftConfig", """
                [
                    {Type: 7, ID: 1}, {Type: 7, ID: 2, Level: 1}, {Type: 7, ID: 3}, {Type: 7, ID: 4, Level: 1},
                    {Type: 3, ID: 5}, {Type: 3, ID: 6}
                ]
                """),
            ("SignChestConfig", $"[{string.Join(", ", Enumerable.Range(1, 10).Select(chest => $"{{TreaLv: {chest}, LvNum: {chest * 10}}}"))}]"),
            ("DailyTaskConfig", "[{ID: 1}, {ID: 3}]"),
            ("DailyTaskRewardConfig", "[{Level: 1, TaskContent: [3, 2, 1], Reward: [[1000], [1001, 1002]], RewardCount: [[50], [1, 2]]}]"),
            ("NewTurntableConfig", "[{PoolID: 4, ID: 1}, {PoolID: 1, ID: 2}, {PoolID: 4, ID: 3}]"),
            ("PassKeyNum", "[{Level: 1, Key: 20}, {Level: 2, Key: 10}]"));
        var shop = ShopController.Instance;
        var weekly = WeeklyGiftController.Instance;
        var chests = SignChestController.Instance;
        var daily = NewDailyController.Instance;
        var wheel = TurntableController.Instance;
        var pass = PassController.Instance;
        tables.Load(shop.LoadShopConfig, weekly.LoadWeeklyConfig, chests.LoadSignConfigs,
            daily.LoadDailyConfigs, wheel.LoadTurntableConfig, pass.LoadPassKeyNumDB);

        // Joins headings and packs into one line, so a single comparison covers their choice and
        // order. GMC is never listed.
        string ShownPacks() => string.Join(' ', shop.GetShowShopList().Select(pack => pack.PackID));
        Assert.Equal("redTips S001 blueTips S000 yellowTips F001", ShownPacks());
        // Both packs are bought once. That uses up the limit of F001, while S000 has no limit and
        // stays on sale. The heading above F001 remains even with no pack under it.
        foreach (string pack in (string[])["S000", "F001"]) ShopModel.Instance.Data[pack] = new() { PackID = pack, buyNum = 1 };
        Assert.Equal("redTips S001 blueTips S000 yellowTips", ShownPacks());
        Assert.True(shop.IsCanBuy("S000"));
        Assert.False(shop.IsCanBuy("F001"));
        // Pack names are matched with regard to case, and an unknown name can't be bought.
        Assert.False(shop.IsCanBuy("s000"));

        var week = WeeklyGiftModel.Instance.Data;
        // Only the rows of type 7 count until another type is chosen.
        Assert.Equal(4, weekly.GetItemNUm());
        Assert.Equal(1, weekly.FistBuySolt());
        // Slots are counted from 0, and those with a Level, 1 and 3, have to be bought. Open are
        // all slots before the next one to buy: up to 0 at first, up to 2 after buying slot 1, and
        // up to 3 after slot 3. A number past the end is limited to the last slot.
        Assert.Equal([0, 2, 2, 3, 3], ResultsFor([0, 1, 2, 3, 9], bought =>
        {
            week.HasPayId = bought;
            return weekly.GetMaxOpenId();
        }));
        // Type 2 uses the rows of type 3, and types 0 and 3 use those of type 7.
        Assert.Equal([1, 5, 1], ResultsFor([0, 2, 3], type =>
        {
            week.TypeId = type;
            return weekly.GetWeeklyById(0)?.ID;
        }));
        // This type has two rows and none with a Level. HasPayId is still 9 from the lookups
        // above, yet the result must stay within the rows.
        week.TypeId = 2;
        Assert.Equal(1, weekly.FistBuySolt());
        Assert.Equal(1, weekly.GetMaxOpenId());

        // Chests are counted from 0, so 9 is the tenth row. After it, the last three rows repeat:
        // 8, 9, 10 and then 8 again.
        Assert.Equal([10, 8, 9, 10, 8], ResultsFor([9, 10, 11, 12, 13], chest => chests.GetAwardById(chest)?.TreaLv));
        // Beyond the table, each further chest needs 15 more levels than the one before: 100, 115,
        // 130.
        Assert.Equal([100, 115, 130], ResultsFor([9, 10, 11], chest => chests.OpenLevel(chest)));
        // Task 2 has no row and is left out; the others keep the order of TaskContent.
        Assert.Equal([3, 1], daily.GetTaskItemList(1).Select(task => task.ID));
        Assert.Equal([[50], [1, 2]], daily.GetAwardByLevel(1).Select(box => box.Select(reward => reward.Amount)));
        // The place within a pool is counted from 0, so 1 is its second row. A place past the end
        // gives the pool's first row, and the unknown pool 40 uses pool 1.
        Assert.Equal(3, wheel.GetCurAward(4, 1)?.ID);
        Assert.Equal(1, wheel.GetCurAward(4, 99)?.ID);
        Assert.Equal(2, wheel.GetCurAward(40, 2)?.ID);
        // Levels after the last row keep its number of keys.
        Assert.Equal([20, 10, 10], ResultsFor([1, 2, 3], level => pass.GetCurLevelPassKeyNum(level)));
    }

    [Fact]
    public void HomesFromTheNetworkNeverReplaceTheShippedHome()
    {
        using var tables = new SmallTables(("HomeConfig1", "[{ID: 10001, Level: 1}]"), ("Homes1", "[{HomeId: 10001, Name: 'first'}]"));
        var homes = HomeTables.Instance;
        // Loads the shipped home first. What is read afterwards comes in as bytes, in the way that
        // network data does.
        tables.Load(homes.LoadHomesConfigs);
        Assert.Null(homes.FindHomeByNumber(2) ?? homes.FindHome(10002));
        Assert.Null(homes.GetSteps(10002));

        // Building steps may arrive before their homes. The first home keeps the data that it was shipped with.
        homes.ReadSteps(Encoding.UTF8.GetBytes("[{HomeId: 10009, AreaIndex: 1, Audio: 'saw'}, {HomeId: 10001, Name: 'other'}]"));
        // Home 10009 is listed twice and its first row wins. Home 10001 is already known, so this
        // row for it must change nothing.
        homes.ReadHomes(Encoding.UTF8.GetBytes("[{ID: 10009, Level: 2}, {ID: 10009, Level: 3}, {ID: 10001, Level: 1, UnlockStarNum: 9}]"));
        // Broken data has to raise an exception, and the checks below show that what was read
        // before it is still there.
        Assert.ThrowsAny<Exception>(() => homes.ReadSteps("[{HomeId:"u8.ToArray()));
        Assert.Equal(2, homes.FindHome(10009)?.Level);
        Assert.Equal(0, homes.FindHome(10001)?.StepCount);
        Assert.Equal(10009, homes.FindHomeByNumber(2)?.ID);
        // The step arrived before its home and must be found now that both are known.
        Assert.Equal("saw", homes.GetAreaDetailAudioByName(10009, 1));
        Assert.Equal("first", homes.GetSteps(10001)?[0].Name);
    }

    [Fact]
    public void TeamAndRankLookupsHandleEdgeCases()
    {
        // The tables hold task types as numbers, so the enum values are converted here and
        // inserted into the JSON.
        const int alwaysOpen = (int)EventTask.WinLevels, collecting = (int)EventTask.ClaimCrownRewards, arena = (int)EventTask.WinDuels;
        using var tables = new SmallTables(
            ("TeamTreasureRewars", "[{Level: 1, id: 1}, {Level: 1, id: 2}, {Level: 2, id: 3}]"),
            ("VaultHeistTaskConfig", $$"""
                [
                    {ID: 1, Level: 2, IsUse: 1, TaskType: {{alwaysOpen}}}, {ID: 2, Level: 1, IsUse: 1, TaskType: {{collecting}}},
                    {ID: 3, Level: 2, IsUse: 1, TaskType: {{arena}}}, {ID: 4, Level: 2, TaskType: {{alwaysOpen}}},
                    {ID: 5, Level: 3, IsUse: 1, TaskType: {{alwaysOpen}}}
                ]
                """),
            ("CollectConfig", "[{rank: 1, ModelNum: 3}]"),
            ("ArenaConfig", "[{Id: 1}, {Id: 2, MatchWeight: 3}, {Id: 3}]"),
            ("WeekRankConfig", "[{ID: 1}, {ID: 2}]"),
            ("UserNameConfig", "[{DefaultID: 'Ann'}, {DefaultID: 'Ben'}, {DefaultID: 'Cem'}]"));
        var treasure = TeamTreasureContoller.Instance;
        var vault = VaultHeistController.Instance;
        var opponents = ArenaController.Instance;
        var cups = WeekRankController.Instance;
        var names = OpponentNames.Instance;
        tables.Load(treasure.LoadTeamTreasureConfigs, vault.LoadVaultConfigDB, opponents.LoadArenaConfigDB,
            cups.LoadWeekRankConfigDBs, names.LoadUserNameConfigDB, CollectController.Instance.LoadCollectConfigDB);

        // A team level above the table gets the rows of the highest level, here the single row of
        // level 2. A negative one gets none.
        Assert.Equal([0, 2, 1, 1], ResultsFor([-2, 1, 2, 7], teamLevel => treasure.GetAwardConfig(teamLevel).Count));
        // Tasks 2 and 3 belong to events that aren't running and task 4 isn't in use, which leaves
        // 1 and 5.
        Assert.Equal([1, 5], vault.InitTaskList());
        // Starts the crown event: the entry must be in the schedule before the refresh, and the
        // round is updated last. Only then can task 2 be offered.
        ScheduleTable.Instance.SetEntries([new() { Id = "crowns", Node = nameof(ScheduleNode.ps_mainTop) }]);
        Schedule.Instance.RefreshSchedule();
        CrownLadderModel.Instance.UpdateRound();
        Assert.Equal([1, 2, 5], vault.InitTaskList());
        // A replacement has the level of the old task. At level 2 only task 1 is available, so
        // even task 1 is replaced by itself.
        Assert.Equal(1, vault.ChangeTaskById(1)?.ID);
        Assert.Equal(1, vault.ChangeTaskById(3)?.ID);
        // Unknown ids get a random opponent by weight. Only row 2 has a weight, which makes the
        // result certain. Row 3 is found directly, although it has none.
        Assert.Equal([2, 3, 2], ResultsFor([0, 3, 4], id => opponents.GetRandListById(id)?.Id));
        // Stages are counted from 0, and those past the end get the last row.
        Assert.Equal([1, 2, 2], ResultsFor([0, 1, 5], stage => cups.GetweekRankConfigDB(stage)?.ID));
        // Five names are requested, but only two remain without the excluded one. The list is then
        // shorter and repeats no name. It is sorted here so that the order in which they come
        // doesn't matter.
        Assert.Equal(["Ann", "Cem"], names.GetuserNames(5, "Ben").Order());
    }
}
