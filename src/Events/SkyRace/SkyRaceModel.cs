namespace Tumbletray.Game;

public enum ResultState { ResultState_NONE, ResultState_WIN, ResultState_jiashuju, ResultState_Other }

public class PlayerSkyRace : AcictyInfo
{
    /// <summary>What the player has seen.</summary>
    public int LastAcititySorce { get; set; }
}

/// <summary>Who wins the most levels in a room of players.</summary>
public class SkyRaceData : IRoomRecord
{
    public bool IsUnlock { get; set; }
    /// <summary>What the player has seen.</summary>
    public int LastProcess { get; set; }
    public int Process { get; set; }
    public ResultState RecivedStates { get; set; }
    public Dictionary<string, PlayerSkyRace> PlayerSkyRaces { get; set; } = [];
    public long CheckTime { get; set; }
    public bool IsUnFirst { get; set; }
    public string? RoomId { get; set; }
    public long EndTime { get; set; }
    public bool IsRaceing { get; set; }
    public bool IsClickStart { get; set; }
}

public sealed class SkyRaceModel : BaseModel<SkyRaceModel, SkyRaceData>
{
    protected override SkyRaceData NewRecord() => new() { RoomId = "" };
}
