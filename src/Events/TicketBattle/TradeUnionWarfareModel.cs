namespace Tumbletray.Game;

/// <summary>A team's row in the ranking.</summary>
public class RankTeamDData
{
    public int Rank { get; set; }
    public TeamData? TeamData { get; set; }
    public int TicketsCount { get; set; }
}

/// <summary>A member's row in the ranking of the player's team.</summary>
public class RankTeamInDData
{
    public int Rank { get; set; }
    public UserInfo? User { get; set; }
    public int TicketsCount { get; set; }
}

/// <summary>The saved state of the ticket battle, with the rankings of the teams and of the members of the player's team.</summary>
public class TradeUnionWarfareData
{
    public bool IsOpen { get; set; }
    /// <summary>The levels won while the event was open. This number is saved, but not shown.</summary>
    public int CumulativeLevels { get; set; }
    /// <summary>The teams by place, from 1.</summary>
    public Dictionary<int, RankTeamDData> RankTeamDDatas { get; set; } = [];
    /// <summary>The members of the player's team by place, from 1.</summary>
    public Dictionary<int, RankTeamInDData> RankTeamInDDatas { get; set; } = [];
    /// <summary>The end of the event, in seconds since 1970.</summary>
    public long EndTimes { get; set; }
}

/// <summary>The ticket battle, which ranks teams and the members of the player's team by their tickets. Only testers can open it.</summary>
public sealed class TradeUnionWarfareModel : BaseModel<TradeUnionWarfareModel, TradeUnionWarfareData>, ILevelObserver, ITesterCommands
{
    const int Days = 2;

    /// <summary>The tickets of the first place in the invented rankings, and how many fewer each following place has.</summary>
    const int TicketsForFirst = 300, TicketStep = 100;

    public long SecondsLeft => Math.Max(Data.EndTimes - GameTime.Seconds, 0);

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        CumulativeLevels();
        return [];
    }

    /// <summary>Counts a won level while the event is open.</summary>
    public void CumulativeLevels()
    {
        if (!Data.IsOpen) return;
        Data.CumulativeLevels++;
        SaveData();
    }

    /// <summary>Opens the event for two days from now.</summary>
    public void OpenAcivity()
    {
        Data.IsOpen = true;
        Data.EndTimes = GameTime.Seconds + Days * TimeSpan.SecondsPerDay;
        SaveData();
    }

    /// <summary>Returns the ranking of the teams, the best first.</summary>
    public List<RankTeamDData> GetRankTeamDData() => [.. Data.RankTeamDDatas.Values.OrderBy(static row => row.Rank)];

    /// <summary>Returns the ranking of the members of the player's team, the best first.</summary>
    public List<RankTeamInDData> GetRankTeamInDDatas() => [.. Data.RankTeamInDDatas.Values.OrderBy(static row => row.Rank)];

    /// <summary>Opens the event with an invented row for each place that has a reward.</summary>
    public void OntestData()
    {
        var tables = TradeUnionWarfarController.Instance;
        Data.RankTeamDDatas = [];
        Data.RankTeamInDDatas = [];
        OpenAcivity();
        foreach (var (i, row) in tables.GetTradeUnionWarfarOutConfigDBs().Index())
        {
            var team = new TeamData { Name = $"Team_{i + 1}", Logo = "" };
            Data.RankTeamDDatas.TryAdd(row.Rank, new() { Rank = row.Rank, TeamData = team, TicketsCount = TicketsForFirst - TicketStep * i });
        }
        foreach (var (i, row) in tables.GetTradeUnionWarfarInConfigDBs().Index())
            Data.RankTeamInDDatas.TryAdd(row.Rank, new() { Rank = row.Rank, User = new(), TicketsCount = TicketsForFirst - TicketStep * i });
        SaveData();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the ticket battle", () =>
        {
            OntestData();
            UITicketBattle.OnShow();
        }) { Picture = "ticket_gold" },
    ];
}
