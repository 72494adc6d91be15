namespace Tumbletray.Game;

/// <summary>How an object came off the board.</summary>
public enum ClearType { NONE, ClickClear, MagnetClear, MagentLiheClear, CollectClear, FlashClear, BoxContional }

/// <summary>What the player gets for going on after a loss.</summary>
public enum ResurgenceType
{
    ResurgenceType_Ad,
    ResurgenceType_Recall,
    ResurgenceType_Recall2SFlash60Time,
    ResurgenceType_Recall1BFlash60Time,
    ResurgenceType_Ad20Time,
    ResurgenceType_60Time,
    ResurgenceType_60Time2sFlash,
    ResurgenceType_60Time1bFlash,
}

/// <summary>Keys of <see cref="EventConter"/> for messages from a level to its views.</summary>
public enum UILevelEvent
{
    /// <summary>Sent when the collected number of a target changes, with its name and the <see cref="TagetItem"/>.</summary>
    UpdateProgress,
}

/// <summary>A target: something to collect in a level.</summary>
public sealed class TagetItem(string name, int tagetNum)
{
    public string Name => name;

    public int TagetNum => tagetNum;

    public int CurNum { get; set; }

    public bool IsFinshed => CurNum >= TagetNum;
}
