namespace Tumbletray.Game;

/// <summary>The chest that won levels open.</summary>
public class SignChestData
{
    /// <summary>Levels won for the chest.</summary>
    public int totalPass { get; set; }
    /// <summary>In ticks.</summary>
    public long beforeLogin { get; set; }
    /// <summary>The ids of the taken awards, a comma behind each.</summary>
    public string? getAwardStr { get; set; }
    public bool isAwardShow { get; set; }
}

public sealed class SignChestModel : BaseModel<SignChestModel, SignChestData>
{
    /// <summary>Won levels from chest to chest, after those that a table lists.</summary>
    public const int maxLvAdd = 15;

    protected override SignChestData NewRecord() => new() { getAwardStr = "," };
}
