namespace Tumbletray.Game;

/// <summary>The saved state of the daily prize for members of the best teams. Places count from 0; -1 means none.</summary>
public class TeamDailyRewardData
{
    public int CurRank { get; set; }

    /// <summary>The place that the player has seen last.</summary>
    public int LastRank { get; set; }

    /// <summary>The places whose prize was claimed today. The values are always true.</summary>
    public Dictionary<int, bool> ReciveState { get; set; } = [];

    /// <summary>When this record was last reset for a new day, in seconds since 1970.</summary>
    public long LastTime { get; set; }
}

/// <summary>
/// The daily prize for members of the world's three best teams. The prize of a place can be claimed once a day. Days follow UTC.
/// </summary>
public sealed class TeamDailyReward : BaseModel<TeamDailyReward, TeamDailyRewardData>
{
    /// <summary>The number of teams that see how close they are to a prize.</summary>
    public const int ShownRanks = 10;

    const int RanksWithPrize = 3;

    /// <summary>For how many seconds the prizes are unlimited.</summary>
    const int PrizeSeconds = 900;

    /// <summary>The prizes of each place, starting with the first.</summary>
    public static IReadOnlyList<IReadOnlyList<ItemAmount>> RankPropsClasses =>
    [
        [new(ItemId.UnlimitedLightning, PrizeSeconds), new(ItemId.UnlimitedClock, PrizeSeconds), new(ItemId.UnlimitedLives, PrizeSeconds)],
        [new(ItemId.UnlimitedClock, PrizeSeconds)],
        [new(ItemId.UnlimitedLightning, PrizeSeconds)],
    ];

    protected override TeamDailyRewardData NewRecord() => new() { CurRank = -1, LastRank = -1 };

    private protected override void OnFirstUse()
    {
        ResetOnNewDay();
        var redDots = GameController.Instance.RedDots;
        redDots.Register(RedDotType.GuideRankDailyReward, () => GuildClient.Instance.IsGuildMember() && HasRedDot());
    }

    /// <summary>The number of seconds until the day ends.</summary>
    public static long SecondsLeft => (long)(GameTime.UtcNow.Date.AddDays(1) - GameTime.UtcNow).TotalSeconds;

    public static IReadOnlyList<ItemAmount> GetRankReward(int rankIndex) => RankPropsClasses[Math.Clamp(rankIndex, 0, RanksWithPrize - 1)];

    /// <summary>On a new day, makes all prizes available again.</summary>
    void ResetOnNewDay()
    {
        if (Data.LastTime != 0 && Schedule.NumToTime(Data.LastTime).Date == GameTime.UtcNow.Date) return;
        Data.LastTime = GameTime.Seconds;
        Data.CurRank = -1;
        Data.LastRank = -1;
        Data.ReciveState.Clear();
        SaveData();
        UpdateDots();
    }

    /// <summary>Fetches the place of the player's team.</summary>
    /// <param name="onLoaded">Called with the place, or with -1 if the team has none. It isn't called if the service doesn't answer.</param>
    public void LoadRank(Action<int>? onLoaded = null) => GuildClient.Instance.GetGildRankList(isNational: false, teams =>
    {
        if (teams is null || GuildClient.Instance.GetMyGuild() is not { } ownTeam) return;
        int rankIndex = teams.FindIndex(team => team.TeamID == ownTeam.Id);
        SetRank(rankIndex);
        onLoaded?.Invoke(rankIndex);
    });

    /// <summary>Saves the current place of the player's team.</summary>
    public void SetRank(int rankIndex)
    {
        ResetOnNewDay();
        if (Data.CurRank == rankIndex) return;
        Data.CurRank = rankIndex;
        SaveData();
        UpdateDots();
    }

    /// <summary>Called when the player has seen the team's place. Removes the red dot for a better place.</summary>
    public void updateRed()
    {
        if (Data.LastRank == Data.CurRank) return;
        Data.LastRank = Data.CurRank;
        SaveData();
        UpdateDots();
    }

    static void UpdateDots()
    {
        GameController.Instance.RedDots.UpdateDot(RedDotType.GuideRankDailyReward);
        TeamModel.UpdateDots();
    }

    /// <summary>Whether there is a prize to claim, or the team is newly among the best.</summary>
    public bool HasRedDot()
    {
        bool wasAmongBest = Data.LastRank is >= 0 and < ShownRanks;
        // The first place (0) isn't counted here: only its prize sets the dot.
        bool isNewlyAmongBest = !wasAmongBest && Data.CurRank is >= 1 and < ShownRanks;
        return CanClaim(Data.CurRank) || isNewlyAmongBest;
    }

    /// <summary>Whether the player has claimed the prize of a place today.</summary>
    public bool IsRecived(int rankIndex) => Data.ReciveState.ContainsKey(rankIndex);

    public bool CanClaim(int rankIndex) => rankIndex is >= 0 and < RanksWithPrize && !IsRecived(rankIndex);

    /// <summary>Grants the prize of a place and returns it for the animation.</summary>
    public IReadOnlyList<RewardFlight> ClaimPrize(int rankIndex)
    {
        ResetOnNewDay();
        if (!CanClaim(rankIndex)) return [];
        Data.ReciveState[rankIndex] = true;
        SaveData();
        UpdateDots();
        // The statistics distinguish the prizes of the three places.
        return RewardFlight.Grant(GetRankReward(rankIndex), ChangeReason.GuildDailyReward1 + rankIndex);
    }

    [Obsolete("Use ClaimPrize")] public IReadOnlyList<RewardFlight> Recived(int rankIndex) => ClaimPrize(rankIndex);
    [Obsolete("Use HasRedDot")] public bool IsShowRed() => HasRedDot();
}
