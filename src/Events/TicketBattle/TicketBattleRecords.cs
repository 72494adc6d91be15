namespace Tumbletray.Game;

/// <summary>Ticket battle: the reward of a member's place inside the team.</summary>
public class TradeUnionWarfarInConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>Ticket battle: the reward of a team's place.</summary>
public class TradeUnionWarfarOutConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
