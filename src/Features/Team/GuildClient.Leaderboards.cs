using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The leaderboards of teams: one for the player's country and one for the world.</summary>
public sealed partial class QZGuildAgentMgr // alias GuildClient
{
    const int MaxTeams = 100;

    /// <summary>Returns the ID of the leaderboard. Testers have their own.</summary>
    static string GetGuildRankId(bool isNational)
    {
        string range = isNational ? "area" : "world";
        string audience = Host.Current.IsTester ? "test.new" : "New";
        return $"{range}.guild.ranking.{audience}";
    }

    /// <summary>Reports how many levels the player has won this month. They count for the team's score.</summary>
    public void UpdateGuildPlayerScore(bool isNational, int league)
    {
        if (!IsInit || QZGuildAgent.getMyGuild() is not { Id: not "" }) return;
        int wins = Math.Max(Participants.Find<IMonthlyRanking>()?.GetWinsThisMonth() ?? 0, 0);
        string card = PlayerCard.ForTeamLeaderboard(league);
        QZGuildAgent.CommitGuildRanking(GetGuildRankId(isNational), PlayerData.Id, wins, PlayerCard.Country, card, callback: null);
        // The card contains the number of members, so update it for the next report. Callers report to both leaderboards, but one update is
        // enough.
        if (isNational) RefreshMyGuild();
    }

    /// <summary>Fetches the hundred best teams. The answer is null if the service can't be reached.</summary>
    public void GetGildRankList(bool isNational, Action<List<RankData>?> callback)
    {
        if (!IsInit)
        {
            callback(null);
            return;
        }
        QZGuildAgent.FetchGuildRanking(
            GetGuildRankId(isNational), startIndex: 0, endIndex: MaxTeams - 1, PlayerCard.Country,
            (isSuccess, _, _, teams) => callback(isSuccess ? [.. (teams ?? []).Select(ToRow)] : null));
    }

    /// <summary>Fetches the three best teams of each past month, by the time at which the month ended.</summary>
    public void GetGildRankListFetch(bool isNational, Action<Dictionary<long, List<RankData>>?> callback)
    {
        if (!IsInit)
        {
            callback(null);
            return;
        }
        QZGuildAgent.FetchGuildRankHistory(GetGuildRankId(isNational), PlayerCard.Country, (isSuccess, _, _, months) =>
            callback(isSuccess ? BestByMonth(months ?? []) : null));
    }

    static Dictionary<long, List<RankData>> BestByMonth(List<HistoryrankInfo> months) => months
        .Where(static month => month.end_time > 0 && month.guildrankInfos.Count > 0)
        .DistinctBy(static month => month.end_time)
        .ToDictionary(static month => month.end_time, static month => month.guildrankInfos.ConvertAll(ToRow));

    static RankData ToRow(GuildrankInfo team)
    {
        var card = PlayerCard.Read(team.extend) ?? [];
        int wins = (int)Math.Clamp(team.score, 0, int.MaxValue);
        // In leaderboards, Capacity is the present number of members.
        return new()
        {
            TeamID = team.id, Name = team.name, TeamName = team.name, Logo = team.badge, Score = wins, Level = wins,
            League = card.Number(PlayerCard.TeamLeagueKey), Capacity = card.Number("GuildPlayers"), Region = card.Text("geo"), UID = card.Text("userId"),
        };
    }
}
