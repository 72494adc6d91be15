namespace Tumbletray.Game;

/// <summary>The reward for a member's place within the team, in the ticket battle.</summary>
public class TradeUnionWarfarInConfigDB
{
    public int Rank { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}

/// <summary>The reward for a team's place in the ticket battle.</summary>
public class TradeUnionWarfarOutConfigDB
{
    public int Rank { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
