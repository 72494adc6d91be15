namespace Tumbletray.Game;

/// <summary>How a thing came off the board.</summary>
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

/// <summary>Keys of <see cref="EventConter"/> for the talk between a level and its views.</summary>
public enum UILevelEvent
{
    /// <summary>More or fewer of a target are collected: its name, and the <see cref="TagetItem"/>.</summary>
    UpdateProgress,
}

/// <summary>Something to collect in a level.</summary>
public sealed class TagetItem(string name, int tagetNum)
{
    public string Name => name;

    public int TagetNum => tagetNum;

    public int CurNum { get; set; }

    public bool IsFinshed => CurNum >= TagetNum;
}
