namespace Tumbletray.Game;

/// <summary>
/// Collects statistics about how the game is played, which help to balance it. Each record is written to the log, and the latest ones are
/// kept in memory. Nothing leaves this machine.
/// </summary>
public sealed class KXDEvent : Singleton<KXDEvent> // alias StatisticsLog
{
    const int MaxLatest = 200;

    readonly Queue<string> latest = [];

    /// <summary>The latest records. The newest is at the end.</summary>
    public IReadOnlyCollection<string> Latest => latest;

    internal void Send(string name, params ReadOnlySpan<(string Key, object Value)> values)
    {
        string record = name;
        foreach (var (key, value) in values) record += $" {key}={value}";
        if (latest.Count == MaxLatest) latest.Dequeue();
        latest.Enqueue(record);
        Log.Info("marks", record);
    }
}

/// <summary>
/// The subjects of statistics records, by the names that appear in these records. Those with "lv" are about levels; "outSlot" means that the
/// tray was full. Those with "taskCycle" are events, and those with "storeNode" places where the player can buy something.
/// </summary>
public enum KXCString // alias StatisticsSubject
{
    main, lvFailed_outSlot, lvFailed_outTime, lvRevive_coin, lvRevive_free, lvRevive_buyPass, lvRevive_video,
    taskCycle_treasureHunt, taskCycle_balloonFestival, taskCycle_starCollect, taskCycle_keyChallenge, taskCycle_crystalMission,
    taskCycle_winStreak, taskCycle_lavaQuest, taskCycle_100Race, taskCycle_teamTreasure, taskCycle_teamBattle, taskCycle_starRace,
    taskCycle_glacierQuest, taskCycle_4chests, taskCycle_building, taskCycle_oneOnOne, taskCycle_skyRace, taskCycle_mission,
    taskCycle_hiddenVault, taskCycle_weeklyRanking, taskCycle_teamHeist, taskCycle_abyssalTreasure, taskCycle_fishingEvent,
    storeNode_store, storeNode_passport, storeNode_4chestsRevive, storeNode_abyssalTreasureRevive, storeNode_abyssalTreasurePackage,
    storeNode_fishingEventRevive, storeNode_fishingEventPackage,
}
