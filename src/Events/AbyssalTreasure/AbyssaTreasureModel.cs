namespace Tumbletray.Game;

/// <summary>What a box of the treasure run holds.</summary>
public class PropInfo
{
    public string? PropName { get; set; }
    public int PropID { get; set; }
    public int PropNum { get; set; }
    public int Sorce { get; set; }
    public int HightStatus { get; set; }
}

/// <summary>The treasure run: a ticket, level after level of boxes, and everything is lost with the wrong one.</summary>
public class AbyssaTreasureData
{
    /// <summary>Tickets used.</summary>
    public int UserTick { get; set; }
    public int RountScore { get; set; }
    public int TotalScore { get; set; }
    public bool IsRuning { get; set; }
    public bool IsNoFirst { get; set; }
    public bool IsUnlock { get; set; }
    public int NorTickets { get; set; }
    public int HighTickets { get; set; }
    /// <summary>Crown boxes hold tickets while this is on.</summary>
    public bool IsOpenTickets { get; set; }
    /// <summary>1 entered with a silver ticket, 2 with a gold one.</summary>
    public int Type { get; set; }
    public int CurLevel { get; set; }
    /// <summary>Worth of all rewards won so far, and below it what they may be worth.</summary>
    public int CurSorceAll { get; set; }
    public int CurSorceAllConfig { get; set; }
    /// <summary>How likely a box makes up for luck so far.</summary>
    public float mudi2Gailv { get; set; }
    public int CurSorce { get; set; }
    /// <summary>Rewards of the run, then of the level.</summary>
    public Dictionary<int, PropsClass> Props { get; set; } = [];
    public List<PropsClass> PropsLevel { get; set; } = [];
    /// <summary>The level's boxes by place, and which are open.</summary>
    public Dictionary<int, PropInfo> PropsCurinfos { get; set; } = [];
    public Dictionary<int, bool> BoxStates { get; set; } = [];
    /// <summary>Boxes opened on the level.</summary>
    public int RewardTime { get; set; }
    /// <summary>Losses in the run: going on costs more each time.</summary>
    public int FailTime { get; set; }
    /// <summary>The player decides whether to go on.</summary>
    public bool IsFail { get; set; }
    public bool IsFirst { get; set; }
    public bool IsGameing { get; set; }
    public int PointScore { get; set; }
    public int ReliveCost { get; set; }
}

public sealed class AbyssaTreasureModel : BaseModel<AbyssaTreasureModel, AbyssaTreasureData>, ICurrencyHolder
{
    public long? Held(RewardType type) => type switch
    {
        RewardType.RewardType_ATNorTicket => Data.NorTickets,
        RewardType.RewardType_ATHighTicket => Data.HighTickets,
        RewardType.RewardType_ActivePoint => Data.PointScore,
        _ => null,
    };

    public void Change(RewardType type, long by)
    {
        int more = (int)by;
        switch (type)
        {
            case RewardType.RewardType_ATNorTicket:
                Data.NorTickets += more;
                break;
            case RewardType.RewardType_ATHighTicket:
                Data.HighTickets += more;
                break;
            case RewardType.RewardType_ActivePoint:
                Data.PointScore += more;
                break;
        }
        if (by < 0 && type != RewardType.RewardType_ActivePoint) Data.UserTick -= more;
        SaveData();
    }
}
