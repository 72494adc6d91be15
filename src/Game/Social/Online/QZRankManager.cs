using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The boards of players, and who the player is for the ranking service. Where nobody has called <see cref="OnCreat"/>, in tests and
/// pictures, and while the service can't be reached, whoever asks gets null.
/// <para>Who wants to rank the player in an event asks one of the others: <see cref="RankRoom{T}"/> for races in a room,
/// <see cref="QZActivityFishMgr"/> for boards of all players, <see cref="QZTeamLvMgr"/> for the team's level.</para>
/// </summary>
public sealed class QZRankManager : Singleton<QZRankManager>
{
    /// <summary>So long is a board of players.</summary>
    internal const int MostRows = 1000;

    /// <summary>For machines that name no country: boards of the country need one.</summary>
    const string SomeCountry = "US";

    /// <summary>The boards have heard how far the player is.</summary>
    bool isHeard;

    /// <summary>What requests and their time-outs belong to.</summary>
    internal Node? Runner { get; private set; }

    public bool IsInit => Runner is not null;

    /// <summary>By this the services know the player.</summary>
    public string AdJustId => VanteoSdkManager.Instance.GetUserAdJustId();

    public string GeoStr => VanteoSdkManager.Instance.GetGeoStr() is { Length: > 0 } country ? country : SomeCountry;

    public void OnCreat()
    {
        if (IsInit) return;
        Runner = Host.Current.World.Add(new Node("[ServicesManager]"));
        var settings = MVCManager.Instance;
        KXRWebRequestMgr.Instance.KXRURLConfig = new(settings.Setting("RankingService"));
        KXRaninSDK.Instance.setMonBehaviour(Runner);
        KXRaninSDK.Instance.Init(settings.Setting("AppKey"), AdJustId, GeoStr);
        EventGlobal.AddEvent(EventEnum.UIHomeEvent_LV, _ => UpDataSelfData());
        Runner.Run(LeaderBoardService.Instance.KeepUpToDate());
    }

    /// <summary>Testers are among themselves.</summary>
    public static string GetRankId(bool isArea) => $"{(isArea ? "area" : "world")}.player.ranking.{(VanteoSdkManager.Instance.IsDebug() ? "test" : "New")}";

    /// <summary>The best thousand, as the service has them.</summary>
    public void GetRankData(bool isArea, Action<List<RankData>?> callAction)
    {
        if (!IsInit) callAction(null);
        else
            KXRaninSDK.Instance.FetchRanking(GetRankId(isArea), 0, MostRows, (isSucess, _, _, players) =>
            {
                var rows = isSucess ? Rows(players, static (row, score) => row.Level = score) : null;
                if (rows is not null) BoardCame?.Invoke(rows);
                callAction(rows);
            });
    }

    /// <summary>For those who look for players to play with. It comes with each board of players.</summary>
    public event Action<IReadOnlyList<RankData>>? BoardCame;

    /// <summary>The three best of each month that is over, by the month's end.</summary>
    public void GetPlayerFetchTop(Action<Dictionary<long, List<RankData>>?> callBack)
    {
        if (!IsInit) callBack(null);
        else
            KXRaninSDK.Instance.FetchTopHistory(GetRankId(isArea: false), (isSucess, _, _, months) => callBack(!isSucess ? null : (months ?? [])
                .Where(static month => month.end_time > 0 && month.player_list.Count > 0)
                .DistinctBy(static month => month.end_time)
                .ToDictionary(static month => month.end_time, static month => Rows(month.player_list, static (row, score) => row.Level = score))));
    }

    /// <summary>Tells the boards how far the player and the team are, but not around the turn of a month.</summary>
    public void UpDataSelfData()
    {
        isHeard = false;
        var ranking = HallRankModel.Instance;
        bool isTeamKnown = ranking.GetRankSeverLv(out int teamLv);
        if (!IsInit || !ranking.GetUtcMonthLeft()) return;
        List<int> scores = [Math.Max(ranking.GetCurPlayLevel(), 0)];
        string card = PlayerCard.OnBoard(teamLv);
        // For its team as well.
        bool isWhole = QZGuildAgentMgr.Instance.IsInit && (isTeamKnown || !QZGuildAgentMgr.Instance.IsGuildMember());
        foreach (bool isArea in (bool[])[true, false])
        {
            KXRaninSDK.Instance.CommitRankingScore(AdJustId, GetRankId(isArea), scores, card, (isSucess, _, _) => isHeard = isWhole &= isSucess);
            if (isTeamKnown) QZGuildAgentMgr.Instance.UpdateGuildPlayerScore(isArea, teamLv);
        }
        EventGlobal.DispatchEvent(EventEnum.TeamProfileChange);
    }

    /// <summary>The same for wins that the boards have missed: the services may have been away, or a month was turning.</summary>
    internal void TellMissed()
    {
        if (!isHeard && HallRankModel.Instance.GetCurPlayLevel() > 0) UpDataSelfData();
    }

    internal static List<RankData> Rows(List<KXRankingInfo>? players, Action<RankData, int> score)
    {
        List<RankData> rows = new(players?.Count ?? 0);
        foreach (var player in players ?? [])
        {
            if (PlayerCard.Row(player.user_id, player.extends_info) is not { } row) continue;
            score(row, player.scores.FirstOrDefault());
            rows.Add(row);
        }
        return rows;
    }
}
