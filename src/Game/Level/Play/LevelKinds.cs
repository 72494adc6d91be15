namespace Tumbletray.Game;

/// <summary>How an object came off the board. Only <see cref="ClickClear"/>, a tap, and <see cref="MagnetClear"/> occur.</summary>
public enum ClearType { NONE, ClickClear, MagnetClear, MagentLiheClear, CollectClear, FlashClear, BoxContional }

/// <summary>
/// What the player gets for going on after a loss. "Recall" returns objects from the tray to the board, "60Time" adds a minute, "2SFlash" is
/// a small strike of lightning, "1BFlash" a big one. Together with "Recall" there is no additional minute, whatever the name says.
/// </summary>
public enum ResurgenceType
{
    /// <summary>Three objects return to the board. No view offers this.</summary>
    ResurgenceType_Ad,

    /// <summary>All objects return to the board.</summary>
    ResurgenceType_Recall,
    ResurgenceType_Recall2SFlash60Time,
    ResurgenceType_Recall1BFlash60Time,

    /// <summary>20 more seconds. No view offers this.</summary>
    ResurgenceType_Ad20Time,
    ResurgenceType_60Time,
    ResurgenceType_60Time2sFlash,
    ResurgenceType_60Time1bFlash,
}

/// <summary>
/// Keys of <see cref="EventConter"/> for messages from a level to its views. These are agreed with others outside this repository. Otherwise,
/// a C# event would do.
/// </summary>
public enum UILevelEvent
{
    /// <summary>
    /// Sent when the collected number of a target changes. <see cref="EventData.Cmd"/> is the target's name, <see cref="EventData.Target"/> the
    /// <see cref="TagetItem"/>.
    /// </summary>
    UpdateProgress,
}

public static class LevelSubscriptions
{
    /// <summary>Calls <paramref name="handler"/> for a message from a level to its views, while the owner is active.</summary>
    public static void Listen(this Lifecycle owner, UILevelEvent key, EventConter.ListenerDelegate handler) =>
        owner.WhileLive(() => EventConter.Instance.Register(key, handler), () => EventConter.Instance.UnRegister(key, handler));
}
