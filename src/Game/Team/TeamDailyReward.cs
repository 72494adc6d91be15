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

/// <summary>
/// The three best teams of the world have something for each member, once a place and day. The day is that of UTC.
/// </summary>
public sealed class TeamDailyReward : BaseModel<TeamDailyReward, TeamDailyRewardData>
{
    /// <summary>So many teams see how near they are.</summary>
    public const int BestTeams = 10;

    const int Places = 3, Lasts = 900;

    /// <summary>By place.</summary>
    public static IReadOnlyList<IReadOnlyList<PropsClass>> RankPropsClasses =>
    [
        [new(Prop.UnlimitedLightning, Lasts), new(Prop.UnlimitedClock, Lasts), new(Prop.UnlimitedLives, Lasts)],
        [new(Prop.UnlimitedClock, Lasts)],
        [new(Prop.UnlimitedLightning, Lasts)],
    ];

    protected override TeamDailyRewardData NewRecord() => new() { CurRank = -1, LastRank = -1 };

    private protected override void Begin()
    {
        RefreshData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.GuideRankDailyReward, () => QZGuildAgentMgr.Instance.IsGuildMember() && IsShowRed());
    }

    /// <summary>Until the day ends.</summary>
    public static long SecondsLeft => (long)(GameTime.UtcNow.Date.AddDays(1) - GameTime.UtcNow).TotalSeconds;

    public static IReadOnlyList<PropsClass> GetRankReward(int rank) => RankPropsClasses[Math.Clamp(rank, 0, Places - 1)];

    /// <summary>On another day everything can be claimed again.</summary>
    void RefreshData()
    {
        if (Data.LastTime != 0 && VanteoSdkManager.NumToTime(Data.LastTime).Date == GameTime.UtcNow.Date) return;
        (Data.LastTime, Data.CurRank, Data.LastRank) = (GameTime.Seconds, -1, -1);
        Data.ReciveState.Clear();
        SaveData();
        Tell();
    }

    /// <summary>Asks where the player's team stands.</summary>
    /// <param name="known">Gets the place when the service has answered.</param>
    public void LoadRank(Action<int>? known = null) => QZGuildAgentMgr.Instance.GetGildRankList(isArea: false, teams =>
    {
        if (teams is null || QZGuildAgentMgr.Instance.GetMyGuild() is not { } own) return;
        int rank = teams.FindIndex(team => team.TeamID == own.Id);
        SetRank(rank);
        known?.Invoke(rank);
    });

    /// <summary>Where the player's team stands now.</summary>
    public void SetRank(int value)
    {
        RefreshData();
        if (Data.CurRank == value) return;
        Data.CurRank = value;
        SaveData();
        Tell();
    }

    /// <summary>The player has seen it.</summary>
    public void updateRed()
    {
        if (Data.LastRank == Data.CurRank) return;
        Data.LastRank = Data.CurRank;
        SaveData();
        Tell();
    }

    static void Tell()
    {
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.GuideRankDailyReward);
        TeamModel.UpdateDots();
    }

    /// <summary>Something can be claimed, or the team has come among the best.</summary>
    public bool IsShowRed()
    {
        bool hasRisen = Data.LastRank is < 0 or >= BestTeams && Data.CurRank is >= 1 and < BestTeams;
        return CanClaim(Data.CurRank) || hasRisen;
    }

    public bool IsRecived(int rank) => Data.ReciveState.ContainsKey(rank);

    public bool CanClaim(int rank) => rank is >= 0 and < Places && !IsRecived(rank);

    /// <summary>Grants the reward of the team's place; the result is to fly.</summary>
    public IReadOnlyList<RewardFlight> Recived(int rank)
    {
        RefreshData();
        if (!CanClaim(rank)) return [];
        Data.ReciveState[rank] = true;
        SaveData();
        Tell();
        return RewardFlight.Grant(GetRankReward(rank), ResChangeType.GuildDailyReward1 + rank);
    }
}
