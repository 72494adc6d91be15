namespace Tumbletray.Game;

/// <summary>
/// Records statistics about the levels, about what players get and spend, and about their progress in events. There is one method for each
/// occasion. <see cref="StatisticsLog"/> keeps the records.
/// </summary>
public static partial class VanteoEventMark // alias Statistics
{
    static UserModel Player => UserModel.Instance;

    static void Send(string name, params ReadOnlySpan<(string, object)> values) => StatisticsLog.Instance.Send(name, values);

    // Levels. LevelObservers calls the methods for starting, winning and giving up a level.

    internal static void LevelStarted(int level) => Send("lvStart", ("lv", level), ("lv_topic", StatisticsSubject.main), ("lv_mode", VariantOf(level)));

    /// <param name="clearedPercent">How much of the board was cleared.</param>
    internal static void LevelPassed(int clearedPercent) => Send("lvComplete", ("lv_score", clearedPercent));

    /// <summary>Called when the player gives up a level, either after failing or in the middle of it.</summary>
    internal static void LevelGivenUp()
    {
        var level = RunningLevel.Instance;
        if (level.IsFail) SendLoss(IsOutOfTime(level));
        else SendQuit();
    }

    static void SendLoss(bool isOutOfTime)
    {
        Send("lvFailed", ("lv_process", RunningLevel.Instance.CollectedPercent), ("lv_node", CauseOfFailure(isOutOfTime)));
        SendUsedLife();
    }

    static void SendQuit()
    {
        Send("lvQuit");
        SendUsedLife();
    }

    /// <summary>Called when the player continues after failing.</summary>
    /// <param name="isForVideo">Whether the player has watched a video for it, instead of paying coins.</param>
    /// <param name="isOutOfTime">Whether the time had run out; otherwise the tray was full.</param>
    internal static void LevelContinued(bool isForVideo, bool isOutOfTime) =>
        Send("lvRevive",
            ("lv_type", isForVideo ? StatisticsSubject.lvRevive_video : StatisticsSubject.lvRevive_coin), ("lv_node", CauseOfFailure(isOutOfTime)));

    static bool IsOutOfTime(RunningLevel level)
    {
        bool hasTimeLimit = level.TotalSeconds > 0;
        return hasTimeLimit && level.SecondsLeft < 1;
    }

    static StatisticsSubject CauseOfFailure(bool isOutOfTime) =>
        isOutOfTime ? StatisticsSubject.lvFailed_outTime : StatisticsSubject.lvFailed_outSlot;

    static int VariantOf(int level) => Schedule.Instance.GetLvModel(level);

    /// <summary>Records that a level has cost a life. A win gives the life back, so only other endings call this.</summary>
    static void SendUsedLife()
    {
        if (GameController.Instance.HasLevelCostLife) RecordUse(ItemId.Life, value: 1, stock: Player.Lives, "levels");
        else RecordUnlimitedUse(ItemId.UnlimitedLives, "levels", StatisticsSubject.main);
    }

    // What the player gets

    /// <param name="stock">The amount that the player has now.</param>
    public static void RecordGain(int itemId, ChangeReason reason, long added, long stock)
    {
        string name = Schedule.NameOfItem(itemId);
        string from = Schedule.NameOfSource(reason);
        if (UnlimitedItemOf(itemId) is { } item)
        {
            // A package makes an item unlimited for the added seconds. While packages are running, uses are recorded with the longest length.
            bool wasAlreadyRunning = stock > added;
            if (!wasAlreadyRunning || PackageLength(item) < added) SetPackageLength(item, (int)added);
            name += $"_{added}";
        }
        if (added >= 1 && name != "" && from != "") Send("resGet", ("type", name), ("from", from), ("count", added), ("stock", stock));
    }

    // What the player spends

    /// <param name="value">The amount that is spent.</param>
    /// <param name="stock">The amount that the player has left.</param>
    /// <param name="topic">What it is spent on in a level, or null outside of levels.</param>
    public static void RecordUse(int itemId, long value, long stock, ChangeReason reason, StatisticsSubject? topic = null)
    {
        // These two always pay for continuing a failed level.
        if (reason is ChangeReason.LevelFailBack or ChangeReason.LevelFailReset) topic = StatisticsSubject.lvRevive_coin;
        if (Schedule.NameOfUse(reason) is { Length: > 0 } use) RecordUse(itemId, value, stock, use, topic);
    }

    public static void RecordUse(int itemId, long value, long stock, string use, StatisticsSubject? topic = null)
    {
        if (Schedule.NameOfItem(itemId) is { Length: > 0 } name) SendUse(name, use, value, stock, topic);
    }

    /// <summary>Called when the player has bought boosters with coins in a level.</summary>
    internal static void BoosterBought(int itemId, long price) =>
        RecordUse(ItemId.Coin, price, Player.Coin, Schedule.NameOfPurchase(itemId), StatisticsSubject.main);

    internal static void RecordUnlimitedUse(BoosterType type) => RecordUnlimitedUse(type switch
    {
        Booster.Lightning => ItemId.UnlimitedLightning,
        Booster.Clock => ItemId.UnlimitedClock,
        _ => 0,    // Other boosters are never unlimited.
    }, "levels", StatisticsSubject.main);

    /// <summary>Records the use of something that is unlimited for some time.</summary>
    public static void RecordUnlimitedUse(int itemId, string use, StatisticsSubject topic)
    {
        if (UnlimitedItemOf(itemId) is not { } item) return;
        int length = PackageLength(item);
        if (length < 1)
        {
            // The length of the package is unknown, so the remaining time is recorded instead.
            length = (int)Math.Max(SecondsLeft(item), 0);
            SetPackageLength(item, length);
        }
        SendUse($"{Schedule.NameOfItem(itemId)}_{length}", use, value: 1, stock: 0, topic);
    }

    static void SendUse(string name, string use, long value, long stock, StatisticsSubject? topic)
    {
        List<(string, object)> values = [("type", name), ("to", use), ("count", value), ("stock", stock)];
        if (topic is not null)
        {
            int level = Player.CurLevel;
            values.AddRange([("lv", level), ("lv_mode", VariantOf(level)), ("lv_topic", topic)]);
        }
        Send("resUse", [.. values]);
    }

    /// <summary>Records the use of a booster from the player's stock. Its value shows how much help a level needed.</summary>
    public static void RecordBoosterUse(BoosterType type)
    {
        // "isProp" is true for boosters that are used in the middle of a level, and false for those that are chosen before it.
        (int value, bool isProp) = type switch
        {
            Booster.Lightning => (800, false),
            Booster.Magnet => (900, true),
            Booster.Undo or Booster.Wind => (600, true),
            Booster.Freeze => (800, true),
            Booster.Clock => (900, false),
            _ => default,
        };
        if (value > 0) Send("lvUse", ("lv_topic", StatisticsSubject.main), ("value", value), ("prop", isProp));
    }

    // Packages that make something unlimited for some time
    enum UnlimitedItem { Lives, Lightning, Clock }

    static UnlimitedItem? UnlimitedItemOf(int itemId) => itemId switch
    {
        ItemId.UnlimitedLives => UnlimitedItem.Lives,
        ItemId.UnlimitedLightning => UnlimitedItem.Lightning,
        ItemId.UnlimitedClock => UnlimitedItem.Clock,
        _ => null,
    };

    static long SecondsLeft(UnlimitedItem item) => item switch
    {
        UnlimitedItem.Lives => Player.UnlimitedLivesEnd - GameTime.Seconds,
        UnlimitedItem.Lightning => BoosterModel.Instance.UnlimitedSecondsLeft(Booster.Lightning),
        _ => BoosterModel.Instance.UnlimitedSecondsLeft(Booster.Clock),
    };

    /// <summary>Returns the length in seconds of the package that is running.</summary>
    static int PackageLength(UnlimitedItem item) => item switch
    {
        UnlimitedItem.Lives => Player.Data.AddPowerTime,
        UnlimitedItem.Lightning => Player.Data.AddLIghtTime,
        _ => Player.Data.AddClockTime,
    };

    static void SetPackageLength(UnlimitedItem item, int seconds)
    {
        if (seconds < 1) return;
        switch (item)
        {
            case UnlimitedItem.Lives: Player.Data.AddPowerTime = seconds; break;
            case UnlimitedItem.Lightning: Player.Data.AddLIghtTime = seconds; break;
            default: Player.Data.AddClockTime = seconds; break;
        }
        Player.SaveData();
    }

    [Obsolete("Use RecordGain")] public static void EventGetRes(int itemId, ChangeReason reason, long added, long stock) =>
        RecordGain(itemId, reason, added, stock);
    [Obsolete("Use RecordUse")] public static void EventUseRes(int itemId, long value, long stock, ChangeReason reason, StatisticsSubject? topic = null) =>
        RecordUse(itemId, value, stock, reason, topic);
    [Obsolete("Use RecordUse")] public static void EventUseRes(int itemId, long value, long stock, string use, StatisticsSubject? topic = null) =>
        RecordUse(itemId, value, stock, use, topic);
    [Obsolete("Use RecordUnlimitedUse")] public static void EventUseResWX(int itemId, string use, StatisticsSubject topic) =>
        RecordUnlimitedUse(itemId, use, topic);
    [Obsolete("Use RecordBoosterUse")] public static void UserProEvent(BoosterType type) => RecordBoosterUse(type);
}
