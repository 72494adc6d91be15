namespace Tumbletray.Game;

/// <summary>
/// Keeps what the game notes about how it is played, for those who balance it: a line in the log for each mark, the latest ones in
/// memory. Nothing of it leaves this machine.
/// </summary>
public sealed class KXDEvent : Singleton<KXDEvent>
{
    const int Remembered = 200;

    readonly Queue<string> latest = [];

    /// <summary>The newest at the end.</summary>
    public IReadOnlyCollection<string> Latest => latest;

    internal void Send(string name, params ReadOnlySpan<(string Key, object Value)> about)
    {
        string mark = name;
        foreach (var (key, value) in about) mark += $" {key}={value}";
        if (latest.Count == Remembered) latest.Dequeue();
        latest.Enqueue(mark);
        Log.Info("marks", mark);
    }
}

/// <summary>What marks are about. Texts that name one of them use these words.</summary>
public enum KXCString
{
    main, lvFailed_outSlot, lvFailed_outTime, lvRevive_coin, lvRevive_free, lvRevive_buyPass, lvRevive_video,
    taskCycle_treasureHunt, taskCycle_balloonFestival, taskCycle_starCollect, taskCycle_keyChallenge, taskCycle_crystalMission,
    taskCycle_winStreak, taskCycle_lavaQuest, taskCycle_100Race, taskCycle_teamTreasure, taskCycle_teamBattle, taskCycle_starRace,
    taskCycle_glacierQuest, taskCycle_4chests, taskCycle_building, taskCycle_oneOnOne, taskCycle_skyRace, taskCycle_mission,
    taskCycle_hiddenVault, taskCycle_weeklyRanking, taskCycle_teamHeist, taskCycle_abyssalTreasure, taskCycle_fishingEvent,
    storeNode_store, storeNode_passport, storeNode_4chestsRevive, storeNode_abyssalTreasureRevive, storeNode_abyssalTreasurePackage,
    storeNode_fishingEventRevive, storeNode_fishingEventPackage,
}
