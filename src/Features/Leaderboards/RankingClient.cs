using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The monthly leaderboards of players. While the service can't be reached, all answers are null. The same is true where
/// <see cref="OnCreat"/> isn't called, as in tests and pictures.
/// <para>Other classes are for the league of teams (<see cref="TeamLeagueClient"/>) and, among the events, for races in a room
/// (<c>RankRoom</c>) and for leaderboards of all players (<c>ContestRankingClient</c>).</para>
/// </summary>
public sealed class QZRankManager : Singleton<QZRankManager> // alias RankingClient
{
    /// <summary>Whether the leaderboards have received the latest scores of the player and the team.</summary>
    bool isScoreSent;

    /// <summary>The node that runs the requests and their time-outs.</summary>
    internal Node? Runner { get; private set; }

    public bool IsInit => Runner is not null;

    /// <summary>Starts the client of the ranking service.</summary>
    public void OnCreat()
    {
        if (IsInit) return;
        Runner = Host.Current.World.Add(new Node("Ranking service"));
        var settings = AppSettings.Instance;
        KXRWebRequestMgr.Instance.KXRURLConfig = new(settings.Setting("RankingService"));
        KXRaninSDK.Instance.setMonBehaviour(Runner);
        KXRaninSDK.Instance.Init(settings.Setting("AppKey"), PlayerData.Id, PlayerCard.Country);
        // The leaderboards show the player's score and name.
        EventGlobal.AddEvent(EventEnum.LevelChanged, _ => SendScores());
        EventGlobal.AddEvent(EventEnum.UpdateUserName, _ => SendScores());
        Runner.Run(LeaderBoardService.Instance.KeepUpToDate());
    }

    /// <summary>Returns the ID of the leaderboard. Testers have their own one.</summary>
    /// <param name="isNational">Whether it covers the player's country. Otherwise it covers the world.</param>
    public static string GetRankId(bool isNational)
    {
        string range = isNational ? "area" : "world";
        string audience = Host.Current.IsTester ? "test" : "New";
        return $"{range}.player.ranking.{audience}";
    }

    /// <summary>Fetches the thousand best players.</summary>
    public void GetRankData(bool isNational, Action<List<RankData>?> callback)
    {
        if (!IsInit)
        {
            callback(null);
            return;
        }
        KXRaninSDK.Instance.FetchRanking(GetRankId(isNational), start: 0, end: SharedRules.LeaderboardRows, (isSuccess, _, _, players) =>
        {
            var rows = isSuccess ? ToMonthRows(players) : null;
            if (rows is not null) LeaderboardReceived?.Invoke(rows);
            callback(rows);
        });
    }

    /// <summary>Raised with each new leaderboard of players. Events find opponents in it.</summary>
    public event Action<IReadOnlyList<RankData>>? LeaderboardReceived;

    /// <summary>Fetches the three best players of each past month, by the time at which the month ended.</summary>
    public void GetPlayerFetchTop(Action<Dictionary<long, List<RankData>>?> callback)
    {
        if (!IsInit)
        {
            callback(null);
            return;
        }
        KXRaninSDK.Instance.FetchTopHistory(GetRankId(isNational: false), (isSuccess, _, _, months) => callback(isSuccess ? BestByMonth(months ?? []) : null));
    }

    static Dictionary<long, List<RankData>> BestByMonth(List<KXHistoryTopInfo> months) => months
        .Where(static month => month.end_time > 0 && month.player_list.Count > 0)
        .DistinctBy(static month => month.end_time)
        .ToDictionary(static month => month.end_time, static month => ToMonthRows(month.player_list));

    /// <summary>Sends the scores of the player and the team to the leaderboards, but not around the end of a month.</summary>
    public void SendScores()
    {
        isScoreSent = false;
        var ranking = MonthlyRankingModel.Instance;
        bool isLeagueKnown = ranking.TryGetLeague(out int league);
        if (!IsInit || !ranking.CanSendScores) return;
        int wins = Math.Max(ranking.GetWinsThisMonth(), 0);
        string card = PlayerCard.ForLeaderboard(league);
        // A team's score can't be sent before its league is known. ResendMissedScores then makes up for it.
        bool isAnyMissed = !GuildClient.Instance.IsInit || !isLeagueKnown && GuildClient.Instance.IsGuildMember();
        foreach (bool isNational in (bool[])[true, false])
        {
            KXRaninSDK.Instance.CommitRankingScore(PlayerData.Id, GetRankId(isNational), [wins], card, (isSuccess, _, _) =>
            {
                isAnyMissed |= !isSuccess;
                isScoreSent = !isAnyMissed;
            });
            if (isLeagueKnown) GuildClient.Instance.UpdateGuildPlayerScore(isNational, league);
        }
        // Despite its name, this event also updates the leaderboards on the screen.
        EventGlobal.DispatchEvent(EventEnum.TeamProfileChange);
    }

    /// <summary>Sends scores that the leaderboards have missed, because the services couldn't be reached or a month was ending.</summary>
    internal void ResendMissedScores()
    {
        if (!isScoreSent && MonthlyRankingModel.Instance.GetWinsThisMonth() > 0) SendScores();
    }

    /// <summary>Returns the rows of a month, in which players are ranked by the levels they have won.</summary>
    static List<RankData> ToMonthRows(List<KXRankingInfo>? players) => ToRows(players, static (row, score) => row.Level = score);

    internal static List<RankData> ToRows(List<KXRankingInfo>? players, Action<RankData, int> setScore)
    {
        List<RankData> rows = new(players?.Count ?? 0);
        foreach (var player in players ?? [])
        {
            if (PlayerCard.ReadRow(player.user_id, player.extends_info) is not { } row) continue;
            setScore(row, player.scores.FirstOrDefault());
            rows.Add(row);
        }
        return rows;
    }

    [Obsolete("Use PlayerCard.Country")] public string GeoStr => PlayerCard.Country;
    [Obsolete("Use PlayerData.Id")] public string AdJustId => PlayerData.Id;
    [Obsolete("Use SendScores")] public void UpDataSelfData() => SendScores();
}
