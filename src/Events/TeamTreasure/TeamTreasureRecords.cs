namespace Tumbletray.Game;

/// <summary>A box of the team treasure. Each award level has three, in rising order.</summary>
public class TeamTreasureRewarsDB
{
    public int id { get; set; }
    public int Level { get; set; }
    public int Stage { get; set; }
    public int Score { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
