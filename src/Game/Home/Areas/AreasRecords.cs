namespace Tumbletray.Game;

/// <summary>An area: a room that stars furnish step by step.</summary>
public class AreasConfigDB
{
    /// <summary>Its number, from 1.</summary>
    public int Key { get; set; }
    public string AreaName { get; set; } = "";
    /// <summary>How many steps complete it.</summary>
    public int UnlockNum { get; set; }
    public string FileName { get; set; } = "";
    /// <summary>Its picture in the shop.</summary>
    public string Area1Name { get; set; } = "";
    /// <summary>Its picture before the player moves in.</summary>
    public string Area2Name { get; set; } = "";
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
}

/// <summary>A step of an area, in building order. The files of all areas have these records.</summary>
public class Area1DB
{
    public string icon { get; set; } = "";
    /// <summary>What it is called in the room.</summary>
    public string Name { get; set; } = "";
    public int AreaIndex { get; set; }
    /// <summary>Stars.</summary>
    public int Cost { get; set; }
    public int Order { get; set; }
    public int UnlockOrder { get; set; }
    public string Audio { get; set; } = "";
    /// <summary>What the shop calls it.</summary>
    public string Desc { get; set; } = "";
}
