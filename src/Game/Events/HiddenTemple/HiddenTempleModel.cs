namespace Tumbletray.Game;

/// <summary>Gems under tiles, which pickaxes from won levels dig up.</summary>
public class HiddenTempleData
{
    public bool IsUnClock { get; set; }
    public bool IsUnFirst { get; set; }
    /// <summary>The numbers of the opened boxes, a comma behind each.</summary>
    public string? AwardGet { get; set; }
    /// <summary>Tiles dug up.</summary>
    public Dictionary<string, bool> OpenItem { get; set; } = [];
    /// <summary>Pickaxes, and below it all that were ever earned.</summary>
    public int HarmNum { get; set; }
    public int TotalHarmNum { get; set; }
    /// <summary>The level of the last tile dug up; -1 is none.</summary>
    public int ClickLevel { get; set; }
    public Dictionary<string, bool> CollectGem { get; set; } = [];
    public int OpenLevel { get; set; }
    /// <summary>Which way the gems lie.</summary>
    public int PosSolt { get; set; }
    public bool IsOpenView { get; set; }
    public bool IsShowGuild { get; set; }
    public int LevelOpenNum { get; set; }
    public bool IsCallEndEvent { get; set; }
}

public sealed class HiddenTempleModel : BaseModel<HiddenTempleModel, HiddenTempleData>;
