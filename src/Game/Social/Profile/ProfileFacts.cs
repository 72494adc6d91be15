using Newtonsoft.Json.Linq;
using GuildPlayer = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>Who a player is and what he has done and won, as profiles show it.</summary>
public sealed record ProfileFacts(string Name, PlayerLook Look)
{
    const int HighestStage = 5, Day = 86400, WeekRankDays = 6, LastPlace = 999;

    /// <summary>0 while it isn't known.</summary>
    public int Level { get; init; }

    /// <summary>Null without one.</summary>
    public RankData? Team { get; init; }

    // Places; 0 without one

    /// <summary>Nobody is proud of a place behind the first thousand, and the boards don't tell it exactly.</summary>
    public int PlayRank
    {
        get;
        init => field = value > LastPlace ? 0 : value;
    }

    public int TeamRank { get; init; }

    public int WeekRank { get; init; }

    /// <summary>The weekly cup's step, 0 to 5.</summary>
    public int Stage { get; init; }

    /// <summary>Wins in a row, now and at most.</summary>
    public int WinStreak { get; init; }

    public int BestStreak { get; init; }

    /// <summary>By the month's end: 3 gold, 2 silver, 1 bronze.</summary>
    public IReadOnlyDictionary<long, int> Medals { get; init; } = new Dictionary<long, int>();

    /// <summary>The player at this machine.</summary>
    public static ProfileFacts Own
    {
        get
        {
            var (ranking, streaks) = (HallRankModel.Instance, NewDailyModel.Instance.Data);
            var (place, cup) = Features.Who<IWeekLeague>().FirstOrDefault()?.Standing ?? default;
            var team = PlayerCard.Team;
            int best = streaks.ProCollectInfor.GetValueOrDefault(TaskTypeEnum.WinStreak);
            return new(UserModel.Instance.username, PlayerLook.Own)
            {
                Level = UserModel.Instance.CurLevel, PlayRank = ranking.SelfRankNum, TeamRank = ranking.GetTeamRankNum(team?.Id),
                Team = team is null ? null : TeamOf(team.Id, team.Name, team.Badge, TeamLvModel.LevelOf(TeamData.Of(team))),
                WeekRank = place, Stage = Math.Clamp(cup, 0, HighestStage),
                BestStreak = best, WinStreak = Math.Min(streaks.curWinStreak, best), Medals = ranking.Data.SelfMasterRankInfor ?? [],
            };
        }
    }

    static RankData TeamOf(string? id, string? name, string? logo, int level) => new() { TeamID = id, Name = name, Logo = logo, LogoFrameLv = level };

    /// <summary>What others need for the same, under keys that all games read.</summary>
    public void WriteTo(JObject profile)
    {
        (profile["WinStreakTime"], profile["CurWinStreak"]) = (BestStreak, WinStreak);
        (profile["WeekRankNum"], profile["WeekRankStage"], profile["WeekRankUpTime"]) = (WeekRank, Stage, GameTime.Seconds / Day * Day);
    }

    /// <summary>Another player, as far as boards know.</summary>
    public static ProfileFacts Of(RankData row)
    {
        var boards = LeaderBoardService.Instance;
        return new(row.Name ?? "", PlayerLook.Of(row))
        {
            PlayRank = boards.CheckPlayerRankNumById(row.UID), Medals = HallRankModel.Instance.MedalsOf(row.UID),
            Team = string.IsNullOrEmpty(row.TeamName) ? null : TeamOf(row.TeamID, row.TeamName, row.Logo, row.LogoFrameLv),
        };
    }

    /// <summary>The same with what the guild service knows.</summary>
    public ProfileFacts With(GuildPlayer player)
    {
        var card = PlayerCard.Read(player.ExtendedInfo) ?? [];
        bool isOfThisWeek = Math.Abs(card.LongNumber("WeekRankUpTime") / Day - GameTime.Seconds / Day) <= WeekRankDays;
        int teamRank = LeaderBoardService.Instance.CheckTeamRankNumById(player.GuildId, out var team);
        int best = Math.Max(card.Number("WinStreakTime"), 0);
        return this with
        {
            Level = (int)Math.Min(player.Level, int.MaxValue), TeamRank = teamRank,
            BestStreak = best, WinStreak = Math.Clamp(card.Number("CurWinStreak"), 0, best),
            WeekRank = isOfThisWeek ? Math.Max(card.Number("WeekRankNum"), 0) : 0,
            Stage = isOfThisWeek ? Math.Clamp(card.Number("WeekRankStage"), 0, HighestStage) : 0,
            Team = player.GuildId == "" ? null
                : team ?? (Team?.TeamID == player.GuildId ? Team : TeamOf(player.GuildId, player.GuildName, player.GuildBadge, level: 1)),
        };
    }
}
