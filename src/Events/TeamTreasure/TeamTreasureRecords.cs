namespace Tumbletray.Game;

/// <summary>A box of the team treasure. There are three for each level of a team, in rising order.</summary>
public class TeamTreasureRewarsDB
{
    public int id { get; set; }
    /// <summary>The team's level, from 1.</summary>
    public int Level { get; set; }
    /// <summary>The number of the box, from 1 to 3.</summary>
    public int Stage { get; set; }
    /// <summary>The total score that the team needs for the box.</summary>
    public int Score { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
