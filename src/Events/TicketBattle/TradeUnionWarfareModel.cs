namespace Tumbletray.Game;

public class RankTeamDData
{
    public int Rank { get; set; }
    public TeamData? TeamData { get; set; }
    public int TicketsCount { get; set; }
}

public class RankTeamInDData
{
    public int Rank { get; set; }
    public UserInfo? User { get; set; }
    public int TicketsCount { get; set; }
}

/// <summary>The ticket battle: teams by rank, and the members of the player's own.</summary>
public class TradeUnionWarfareData
{
    public bool IsOpen { get; set; }
    public int CumulativeLevels { get; set; }
    public Dictionary<int, RankTeamDData> RankTeamDDatas { get; set; } = [];
    public Dictionary<int, RankTeamInDData> RankTeamInDDatas { get; set; } = [];
    public long EndTimes { get; set; }
}

public sealed class TradeUnionWarfareModel : BaseModel<TradeUnionWarfareModel, TradeUnionWarfareData>;
