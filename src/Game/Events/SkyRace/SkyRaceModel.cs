/*
 * Keeps the state of a race between the players of a room: the player's own progress, the result,
 * the end time and the racers by string key. SkyRaceModel adds only the way a new record starts;
 * the rest comes from BaseModel.
 */
namespace Tumbletray.Game;

/// <summary>
/// A new record starts with the first value, as nothing sets RecivedStates. The numbers follow the
/// order, so a value put in between shifts those after it.
/// </summary>
public enum ResultState { ResultState_NONE, ResultState_WIN, ResultState_jiashuju, ResultState_Other }

public class PlayerSkyRace
{
    public string? UserId { get; set; }
    public string? UseName { get; set; }
    public int AcititySorce { get; set; }

    /// <summary>What the player has seen.</summary>
    public int LastAcititySorce { get; set; }
    public int PassVip { get; set; }
    public int HeadFram { get; set; }
    public int Front { get; set; }
    public string? TeamID { get; set; }
    public string? TeamName { get; set; }
    public string? Icon { get; set; }

    /// <summary>When the racer last scored.</summary>
    public long SendTime { get; set; }
    public int UserBadge { get; set; }
}

/// <summary>Who wins the most levels in a room of players.</summary>
public class SkyRaceData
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
    /// <summary>
    /// Gives a new record an empty room ID, where a plain new SkyRaceData would have null.
    /// </summary>
    protected override SkyRaceData NewRecord() => new() { RoomId = "" };
}
