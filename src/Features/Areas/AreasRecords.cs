namespace Tumbletray.Game;

/// <summary>An area: an older home, which only testers can visit. It is furnished step by step for stars.</summary>
public class AreasConfigDB
{
    /// <summary>The area's number, from 1.</summary>
    public int Key { get; set; }
    public string AreaName { get; set; } = "";
    /// <summary>The number of steps that complete the area.</summary>
    public int UnlockNum { get; set; }
    public string FileName { get; set; } = "";
    /// <summary>The name of the area's picture in the shop.</summary>
    public string Area1Name { get; set; } = "";
    /// <summary>
    /// The name of the area's picture on the hall's button. The page that unlocks the area also shows it until the area is loaded.
    /// </summary>
    public string Area2Name { get; set; } = "";
    /// <summary>The ids of the items in the chest of a complete area. <see cref="RewardsCount"/> has their amounts.</summary>
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
}

/// <summary>A step of an area, in building order. Each area has its own file of these records.</summary>
public class Area1DB
{
    public string icon { get; set; } = "";
    /// <summary>The name of the building step in the home that shows the area.</summary>
    public string Name { get; set; } = "";
    /// <summary>The step's position in its area, from 1. Not used at present, like the other two numbers for the order.</summary>
    public int AreaIndex { get; set; }
    /// <summary>The price in stars.</summary>
    public int Cost { get; set; }
    public int Order { get; set; }
    public int UnlockOrder { get; set; }
    public string Audio { get; set; } = "";
    /// <summary>The text ID of the name that the shop shows.</summary>
    public string Desc { get; set; } = "";
}
