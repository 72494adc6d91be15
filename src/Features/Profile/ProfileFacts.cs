using Newtonsoft.Json.Linq;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>What a profile shows about a player: name, look, level, team, records and medals.</summary>
public sealed record ProfileFacts(string Name, PlayerLook Look)
{
    const long Day = TimeSpan.SecondsPerDay;

    const int HighestStage = 5, LastPlace = 999;

    /// <summary>For how many days other players see a player's place in the weekly cup.</summary>
    const int CupRankDays = 6;

    /// <summary>The player's level; 0 if it isn't known.</summary>
    public int Level { get; init; }

    /// <summary>The player's team; null without one.</summary>
    public RankData? Team { get; init; }

    // Places on leaderboards, from 1; 0 for none

    /// <summary>The place in the world. Anything after place 999 counts as none, because the leaderboards aren't exact there.</summary>
    public int PlayRank
    {
        get;
        init => field = value > LastPlace ? 0 : value;
    }

    public int TeamRank { get; init; }

    public int CupRank { get; init; }

    /// <summary>The weekly cup that the player competes for, from 0 for bronze to 5 for diamond.</summary>
    public int CupStage { get; init; }

    /// <summary>The number of levels won in a row at present.</summary>
    public int CurrentStreak { get; init; }

    /// <summary>The highest number of levels won in a row so far.</summary>
    public int BestStreak { get; init; }

    /// <summary>The medals by the time at which their month ended: 3 is gold, 2 silver, 1 bronze.</summary>
    public IReadOnlyDictionary<long, int> Medals { get; init; } = new Dictionary<long, int>();

    /// <summary>The player at this machine.</summary>
    public static ProfileFacts Own
    {
        get
        {
            var ranking = MonthlyRankingModel.Instance;
            var team = PlayerCard.Team;
            var (cupRank, stage) = Participants.Find<IWeeklyCup>()?.Standing ?? default;
            var winCounter = Participants.Find<IWinCounter>();
            int bestStreak = winCounter?.MostWinsInARow ?? 0;
            return new(UserModel.Instance.Name, PlayerLook.Own)
            {
                Level = UserModel.Instance.CurLevel,
                Team = team is null ? null : TeamOf(team.Id, team.Name, team.Badge, TeamLeagueModel.LeagueOf(TeamData.Of(team))),
                PlayRank = ranking.SelfRankNum,
                TeamRank = ranking.GetTeamRankNum(team?.Id),
                CupRank = cupRank,
                CupStage = Math.Clamp(stage, 0, HighestStage),
                // Testers can set the current streak to more than the best one.
                CurrentStreak = Math.Min(winCounter?.WinsInARow ?? 0, bestStreak),
                BestStreak = bestStreak,
                Medals = ranking.Data.SelfMasterRankInfor ?? [],
            };
        }
    }

    static RankData TeamOf(string? id, string? name, string? logo, int league) => new() { TeamID = id, Name = name, Logo = logo, League = league };

    /// <summary>
    /// Adds the entries that other players' games need to show the same profile. Other versions of the game read the same keys.
    /// </summary>
    public void WriteTo(JObject extension)
    {
        extension["WinStreakTime"] = BestStreak;
        extension["CurWinStreak"] = CurrentStreak;
        extension["WeekRankNum"] = CupRank;
        extension["WeekRankStage"] = CupStage;
        // This time only changes once a day, because the profile is sent again whenever it is different.
        long startOfToday = GameTime.Seconds / Day * Day;
        extension["WeekRankUpTime"] = startOfToday;
    }

    /// <summary>Returns what the leaderboards know about another player.</summary>
    public static ProfileFacts Of(RankData row)
    {
        bool hasTeam = !string.IsNullOrEmpty(row.TeamName);
        return new(row.Name ?? "", PlayerLook.Of(row))
        {
            Team = hasTeam ? TeamOf(row.TeamID, row.TeamName, row.Logo, row.League) : null,
            PlayRank = LeaderBoardService.Instance.CheckPlayerRankNumById(row.UID),
            Medals = MonthlyRankingModel.Instance.MedalsOf(row.UID),
        };
    }

    /// <summary>Adds what the guild service knows about the player.</summary>
    public ProfileFacts With(Profile player)
    {
        var extension = PlayerCard.Read(player.ExtendedInfo) ?? [];
        long daysSinceUpdate = GameTime.Seconds / Day - extension.LongNumber("WeekRankUpTime") / Day;
        // The other player's clock may be ahead, so the number can be negative.
        bool isCupRankRecent = Math.Abs(daysSinceUpdate) <= CupRankDays;
        int teamRank = LeaderBoardService.Instance.CheckTeamRankNumById(player.GuildId, out var rankedTeam);
        int bestStreak = Math.Max(extension.Number("WinStreakTime"), 0);
        return this with
        {
            Level = (int)Math.Min(player.Level, int.MaxValue),
            Team = rankedTeam ?? TeamOf(player),
            TeamRank = teamRank,
            CupRank = isCupRankRecent ? Math.Max(extension.Number("WeekRankNum"), 0) : 0,
            CupStage = isCupRankRecent ? Math.Clamp(extension.Number("WeekRankStage"), 0, HighestStage) : 0,
            CurrentStreak = Math.Clamp(extension.Number("CurWinStreak"), 0, bestStreak),
            BestStreak = bestStreak,
        };
    }

    RankData? TeamOf(Profile player)
    {
        if (player.GuildId == "") return null;
        // The guild service doesn't say in which league the team is, so prefer the data of a leaderboard.
        bool isSameTeam = Team?.TeamID == player.GuildId;
        return isSameTeam ? Team : TeamOf(player.GuildId, player.GuildName, player.GuildBadge, league: 1);
    }
}
