namespace Tumbletray.Game;

/// <summary>A hunt for points in a room of players.</summary>
public class TreasureHuntData : IRoomRecord
{
    public string? RoomId { get; set; }
    public long EndTime { get; set; }
    public int ScoreNum { get; set; }
    public int BeforeRank { get; set; }
    public bool IsUnFirst { get; set; }
    public string? AiUserid { get; set; }
    /// <summary>Where the simulated rival will end.</summary>
    public int AiTota { get; set; }
    public int AiLastScore { get; set; }
    public bool IsShowRank { get; set; }
    /// <summary>How much the next level counts more.</summary>
    public int AddSolt { get; set; }
    public long startTime { get; set; }
    public int rankNum { get; set; }
    public bool isShowGuide { get; set; }
}

public sealed class TreasureHuntModel : BaseModel<TreasureHuntModel, TreasureHuntData>
{
    const int LastRank = 50;

    protected override TreasureHuntData NewRecord() => new() { RoomId = "", AiUserid = "", BeforeRank = LastRank };
}
