namespace Tumbletray.Game;

/// <summary>The daily reward for members of the best teams. Places count from 0; -1 is none.</summary>
public class TeamDailyRewardData
{
    public int CurRank { get; set; }

    /// <summary>What the player has seen.</summary>
    public int LastRank { get; set; }

    /// <summary>Places whose reward was taken today.</summary>
    public Dictionary<int, bool> ReciveState { get; set; } = [];
    public long LastTime { get; set; }
}

public sealed class TeamDailyReward : BaseModel<TeamDailyReward, TeamDailyRewardData>
{
    protected override TeamDailyRewardData NewRecord() => new() { CurRank = -1, LastRank = -1 };
}
