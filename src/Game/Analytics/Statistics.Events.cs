namespace Tumbletray.Game;

/// <summary>What the player has done in a team. Requests and help are about lives.</summary>
public enum TeamStatus { Team_Join, Team_Request, Team_Help, Team_Create, Team_Exit }

/// <summary>
/// Statistics about live events: how they start, go on and end. "Process" and "Pro" mean the player's progress. A rank or score below 0
/// means that the player had none.
/// </summary>
public static partial class VanteoEventMark // alias Statistics
{
    internal static void Begin(StatisticsSubject task, params ReadOnlySpan<(string, object)> values) => SendTask("taskBegin", task, values);

    internal static void Process(StatisticsSubject task, params ReadOnlySpan<(string, object)> values) => SendTask("taskProcess", task, values);

    internal static void End(StatisticsSubject task, params ReadOnlySpan<(string, object)> values) => SendTask("taskEnd", task, values);

    static void SendTask(string step, StatisticsSubject task, ReadOnlySpan<(string, object)> values) => Send(step, [("task_id", task), .. values]);

    internal static void SendEvent(string name, object? value = null)
    {
        if (value is null) Send("event", ("event_node", name));
        else Send("event", ("event_node", name), ("event_value", value));
    }

    public static void BalloonStar() => Begin(StatisticsSubject.taskCycle_balloonFestival);

    public static void BalloonProcess(int progress) => Process(StatisticsSubject.taskCycle_balloonFestival, ("task_process", progress));

    public static void BalloonEnd(int progress, int rank) => End(StatisticsSubject.taskCycle_balloonFestival, ("task_process", progress), ("task_rank", rank));

    public static void TreasureEventStart() => Begin(StatisticsSubject.taskCycle_treasureHunt);

    public static void TreasureEventEnd(int rank) => End(StatisticsSubject.taskCycle_treasureHunt, ("task_rank", rank));

    public static void CollectEventStart() => Begin(StatisticsSubject.taskCycle_keyChallenge);

    public static void CollectEventEnd(int taskProcess) => End(StatisticsSubject.taskCycle_keyChallenge, ("task_process", taskProcess));

    public static void SeedAdvBegin() => Begin(StatisticsSubject.taskCycle_winStreak);

    public static void SeedAdvProcess(int progress) => Process(StatisticsSubject.taskCycle_winStreak, ("task_process", progress));

    public static void SeedAdvEnd(int progress) => End(StatisticsSubject.taskCycle_winStreak, ("task_process", progress));

    public static void LavaAdvStart() => Begin(StatisticsSubject.taskCycle_lavaQuest);

    public static void LavaAdvEnd(int level) => End(StatisticsSubject.taskCycle_lavaQuest, ("task_process", level));

    public static void TeamTreasureStart() => Begin(StatisticsSubject.taskCycle_teamTreasure);

    public static void TeamTreasureEnd(int rank, int score) => End(StatisticsSubject.taskCycle_teamTreasure, ("task_rank", rank), ("task_score", score));

    public static void TeamBattleStart() => Begin(StatisticsSubject.taskCycle_teamBattle);

    public static void TeamBattleEnd(int rank, int score) => End(StatisticsSubject.taskCycle_teamBattle, ("task_rank", rank), ("task_score", score));

    public static void StarRaceStart() => Begin(StatisticsSubject.taskCycle_starRace);

    public static void StarRaceProcess(int progress) => Process(StatisticsSubject.taskCycle_starRace, ("task_process", progress));

    public static void StarRaceEnd(int progress) => End(StatisticsSubject.taskCycle_starRace, ("task_process", progress));

    /// <param name="maxLevel">The number of levels in the quest.</param>
    public static void GlacierStart(int maxLevel) => Begin(StatisticsSubject.taskCycle_glacierQuest, ("task_type", $"lv_{maxLevel}"));

    public static void GlacierProcess(int progress, int maxLevel) =>
        Process(StatisticsSubject.taskCycle_glacierQuest, ("task_process", GlacierSection(progress)), ("task_type", $"lv_{maxLevel}"));

    public static void GlacierEnd(int progress, int maxLevel) =>
        End(StatisticsSubject.taskCycle_glacierQuest, ("task_process", GlacierSection(progress)), ("task_type", $"lv_{maxLevel}"));

    /// <summary>Returns in which of its three sections the quest is.</summary>
    /// <param name="progress">The number of steps done.</param>
    static int GlacierSection(int progress) => progress switch { < 8 => 1, < 15 => 2, _ => 3 };

    public static void AbyAssalTreasureBegin() => Begin(StatisticsSubject.taskCycle_abyssalTreasure);

    /// <param name="type">The ID of the makeover.</param>
    public static void BuildingEventBegin(string type) => Begin(StatisticsSubject.taskCycle_building, ("task_type", type));

    public static void BuildingEventProcess(int progress, string type) => Process(StatisticsSubject.taskCycle_building, ("task_process", progress), ("task_type", type));

    public static void BuildingEventEnd(int progress, string type) => End(StatisticsSubject.taskCycle_building, ("task_process", progress), ("task_type", type));

    public static void ArenaActivity(bool isStart, int score)
    {
        if (isStart) Begin(StatisticsSubject.taskCycle_oneOnOne);
        else End(StatisticsSubject.taskCycle_oneOnOne, ("task_score", score));
    }

    public static void DailyActStart() => Begin(StatisticsSubject.taskCycle_mission);

    public static void DailyActPro(int progress) => Process(StatisticsSubject.taskCycle_mission, ("task_process", progress));

    public static void DailyActEnd(int progress) => End(StatisticsSubject.taskCycle_mission, ("task_process", progress));

    public static void SkyActStart() => Begin(StatisticsSubject.taskCycle_skyRace);

    public static void SkyActPro(int progress) => Process(StatisticsSubject.taskCycle_skyRace, ("task_process", progress));

    public static void SkyActEnd(int progress, int rank) => End(StatisticsSubject.taskCycle_skyRace, ("task_process", progress), ("task_rank", rank));

    public static void HiddenStartTask() => Begin(StatisticsSubject.taskCycle_hiddenVault);

    public static void HiddenProcess(int progress) => Process(StatisticsSubject.taskCycle_hiddenVault, ("task_process", progress));

    public static void HiddenOver(int progress) => End(StatisticsSubject.taskCycle_hiddenVault, ("task_process", progress));

    /// <param name="cup">The number of the cup, from 1.</param>
    public static void WeekRankStartEvent(int cup) => Begin(StatisticsSubject.taskCycle_weeklyRanking, ("task_process", cup));

    /// <param name="cup">The number of the cup, from 1.</param>
    public static void WeekRankEndEvent(int cup, int rank, int score) =>
        End(StatisticsSubject.taskCycle_weeklyRanking, ("task_process", cup), ("task_rank", rank), ("task_score", score));

    public static void VaultHeistStart() => Begin(StatisticsSubject.taskCycle_teamHeist);

    public static void VaultHeistGetBox(int keys, int boxes) => Process(StatisticsSubject.taskCycle_teamHeist, ("task_process", boxes), ("task_score", keys));

    /// <param name="boxes">The number of boxes that the team has reached; -1 without a result.</param>
    public static void VaultHeistEnd(int keys, int boxes, int rank) =>
        End(StatisticsSubject.taskCycle_teamHeist, ("task_process", boxes), ("task_score", keys), ("task_rank", rank));

    public static void FishStartEvent() => Begin(StatisticsSubject.taskCycle_fishingEvent);

    // Single occurrences

    public static void TeamEvent(TeamStatus status) => SendEvent($"{status}".ToLowerInvariant());

    public static void AbyssalTreasureTask(int taskId) => SendEvent("abyssalTreasureTask", taskId);

    public static void VaultHeistTaskOver(string taskId) => SendEvent("teamHeistTaskFinish", taskId);

    public static void FishComTask(int taskId) => SendEvent("fishingEventTask", taskId);

    /// <summary>How the player got the best rod, for <see cref="FishRodUnLock"/>.</summary>
    public const int RodFromPack = 0, RodByExchange = 1, RodByWeight = 2;

    /// <param name="origin">How the player got the rod, such as <see cref="RodFromPack"/>.</param>
    public static void FishRodUnLock(int origin) => SendEvent("fishingEventRod103Unlock", origin switch
    {
        RodFromPack => "iap",
        RodByExchange => "fishingEventExchange",
        _ => "weightUnlock",
    });

    /// <summary>Called when the player has caught enough weight for the second rod.</summary>
    public static void FishRodUnLockwdiget() => SendEvent("fishingEventRod102Unlock", "weightUnlock");

    public static void FishGetFrame() => SendEvent("fishingEventAvatarFrame");

    /// <param name="task">The name of the task's type in the statistics.</param>
    public static void Daily_task_finish(string task) => Send("daily_task_finish", ("level_int", Player.CurLevel), ("daily_task_id", task));

    public static void Daily_task_finish_all() => Send("daily_task_finish_all", ("level_int", Player.CurLevel));

    /// <summary>Called when the player has lost a level that counted for the plant.</summary>
    /// <param name="step">How far the plant had grown before.</param>
    /// <remarks>The statistics know this event by its Chinese name, "magic plant".</remarks>
    public static void Level_Fail_limted(int step) => Send("level_fail_limited", ("level_limited", step), ("activity_name", "神奇植物"));

    // The player's status

    /// <summary>Called when the player has reached a level of the season pass.</summary>
    public static void ActiPassLevel(int level) => Send("player", ("c_pass_lv", level));

    /// <summary>The values of <see cref="PassBuyStatus"/>: the golden pass was bought, or a season begins without it.</summary>
    public const int PassBought = 1, PassNotBought = 0;

    /// <param name="state"><see cref="PassBought"/> or <see cref="PassNotBought"/>.</param>
    public static void PassBuyStatus(int state) => Send("player", ("u_pass_state", state));

    public static void UpdateTeamLevel(int level) => Send("player", ("teamLv", level));

    /// <summary>Called when the player has left the team.</summary>
    public static void LevelTeamUpdate() => UpdateTeamLevel(0);

    // Shop

    /// <summary>Called when a shop or an offer has opened.</summary>
    public static void ShopOpened(StatisticsSubject storeNode) => Send("storeShow", ("node", storeNode));

    /// <summary>Called when the player wants to buy something.</summary>
    public static void PurchaseBegun(string storeId) => Send("storeClick", ("id", storeId));

    public static void PurchaseSuc() => Send("storeSuccess");

    [Obsolete("Use ShopOpened")] public static void ShowPurchase(StatisticsSubject storeNode) => ShopOpened(storeNode);
    [Obsolete("Use PurchaseBegun")] public static void ShowPurchase(string storeId) => PurchaseBegun(storeId);
}
