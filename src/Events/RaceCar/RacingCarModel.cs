namespace Tumbletray.Game;

public enum RaceState { RaceState_NONE, RaceState_Unlock, RaceState_Racing, RaceState_End }

public class RacingCarPlayerData
{
    public string? UserID { get; set; }
    public string? PlayerName { get; set; }
    public string? TeamID { get; set; }
    public string? TeamName { get; set; }
    public string? Icon { get; set; }
    public int StarSroces { get; set; }
    public int CurStarSorce { get; set; }
    public bool IsFakeData { get; set; }
    public long StartTime { get; set; }
    public int PassVip { get; set; }
    public int HeadFram { get; set; }
    public int Front { get; set; }
}

/// <summary>A car race in stages, driven by stars.</summary>
public class RacingCarData : IRoomRecord
{
    public bool IsUnFirst { get; set; }
    public int Levelstage { get; set; }
    public Dictionary<string, RacingCarPlayerData> RacingCarPlayers { get; set; } = [];
    /// <summary>The simulated racer.</summary>
    public RacingCarPlayerData? FakeData { get; set; }
    public bool UnLock { get; set; }
    public bool IsRacing { get; set; }
    public long EndTime { get; set; }
    public long CurStageEndTime { get; set; }
    public bool IsDaiyReward { get; set; }
    public int StarSroces { get; set; }
    public float FakeSroces { get; set; }
    public bool IsWinAdd { get; set; }
    public RaceState RaceState { get; set; }
    public string? RoomId { get; set; }
}

public sealed class RacingCarModel : BaseModel<RacingCarModel, RacingCarData>
{
    protected override RacingCarData NewRecord() => new() { Levelstage = 1 };
}
