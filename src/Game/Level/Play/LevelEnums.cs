namespace Tumbletray.Game;

/// <summary>How an object came off the board. Only <see cref="ClickClear"/>, a tap, and <see cref="MagnetClear"/> occur.</summary>
public enum ClearType { NONE, ClickClear, MagnetClear, MagentLiheClear, CollectClear, FlashClear, BoxContional }

/// <summary>What the player gets for going on after failing.</summary>
public enum ResurgenceType // alias RevivalHelp
{
    [Obsolete("Use Revival.ThreeObjects")] ResurgenceType_Ad,
    [Obsolete("Use Revival.EmptyTray")] ResurgenceType_Recall,
    [Obsolete("Use Revival.EmptyTrayAndSmallStrike")] ResurgenceType_Recall2SFlash60Time,
    [Obsolete("Use Revival.EmptyTrayAndBigStrike")] ResurgenceType_Recall1BFlash60Time,
    [Obsolete("Use Revival.TwentySeconds")] ResurgenceType_Ad20Time,
    [Obsolete("Use Revival.Minute")] ResurgenceType_60Time,
    [Obsolete("Use Revival.MinuteAndSmallStrike")] ResurgenceType_60Time2sFlash,
    [Obsolete("Use Revival.MinuteAndBigStrike")] ResurgenceType_60Time1bFlash,
}

/// <summary>
/// Keys of <see cref="EventConter"/> for messages from a level to its views. These are agreed with others outside this repository. Otherwise,
/// a C# event would do.
/// </summary>
public enum UILevelEvent
{
    /// <summary>
    /// Sent when the collected number of a target changes. <see cref="EventData.Cmd"/> is the target's name, <see cref="EventData.Target"/> the
    /// <see cref="LevelTarget"/>.
    /// </summary>
    UpdateProgress,
}

public static class LevelSubscriptions
{
    /// <summary>Calls <paramref name="handler"/> for a message from a level to its views, while the owner is active.</summary>
    public static void Listen(this Lifecycle owner, UILevelEvent key, EventConter.ListenerDelegate handler) =>
        owner.WhileLive(() => EventConter.Instance.Register(key, handler), () => EventConter.Instance.UnRegister(key, handler));
}
