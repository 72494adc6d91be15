namespace Tumbletray.Game;

/// <summary>A team.</summary>
public class TeamData
{
    public string? TeamID { get; set; }
    public string? Region { get; set; }
    public string? Logo { get; set; }
    /// <summary>The team's level.</summary>
    public int LogoFrameLv { get; set; }
    public string? Name { get; set; }
    public string? Desc { get; set; }
    public int Type { get; set; }
    public int RequiredLevel { get; set; }
    public int Score { get; set; }
    public int Capacity { get; set; }
    public int CurCount { get; set; }
    public string? CreateUserId { get; set; }
    /// <summary>Whole seconds.</summary>
    public object? Timestamp { get; set; }
    public int HelpCount { get; set; }
    /// <summary>What else the team tells, as JSON.</summary>
    public string? ExtendInfo { get; set; }
    public int Recommend_index { get; set; }
    public List<Player> seltTeamuser { get; set; } = [];
}

/// <summary>The player's own team.</summary>
public sealed class TeamModel : BaseModel<TeamModel, TeamData>
{
    /// <summary>From this level on there are teams.</summary>
    public const int unlockLevel = 31;

    const int OpenToAll = 1;

    protected override TeamData NewRecord() => new()
    {
        TeamID = "",
        Region = LanguageController.Instance.GetRegion(),
        Logo = "",
        Name = "",
        Desc = "",
        Type = OpenToAll,
        RequiredLevel = unlockLevel,
        CreateUserId = "",
        Timestamp = GameTime.Seconds,
    };
}
