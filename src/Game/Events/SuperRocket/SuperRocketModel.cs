namespace Tumbletray.Game;

/// <summary>A rocket that won levels charge.</summary>
public class SuperRocketData
{
    public bool IsShowResult { get; set; }
    /// <summary>Levels won for the rocket.</summary>
    public int WinTime { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
}

public sealed class SuperRocketModel : BaseModel<SuperRocketModel, SuperRocketData>;
