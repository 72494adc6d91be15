using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The player's week in the league of teams. Leagues are numbered from 1 (bronze) to 5 (diamond).</summary>
public class TeamLvData
{
    /// <summary>When the week ends, in seconds since 1970; 0 before the first one.</summary>
    public long Endtime { get; set; }
    /// <summary>The team's league in this week.</summary>
    public int CurTeamLv { get; set; }
    /// <summary>Not used.</summary>
    public bool IsNewPlayer { get; set; }
    /// <summary>The number of levels that the player has won in this week.</summary>
    public long CurScore { get; set; }
    /// <summary>Points that count for the next week, because they were won before the player has seen the result of the last one.</summary>
    public long NextScore { get; set; }
    /// <summary>When the week of <see cref="NextScore"/> ends, in seconds since 1970.</summary>
    public long NextEndtime { get; set; }
}

/// <summary>
/// The league of teams. Each level that a member wins is a point. At the end of the week the guild service decides whether the team moves
/// up, stays or moves down. The next week begins when the player has seen the result, and points won before that count for it, too.
/// <para>Scores on leaderboards need the new league at once. <c>MonthlyRankingModel.TryGetLeague</c> has it.</para>
/// </summary>
public sealed partial class TeamLvModel : BaseModel<TeamLvModel, TeamLvData>, ILevelObserver // alias TeamLeagueModel
{
    const int ResultLeadSeconds = SharedRules.LeagueResultLeadSeconds, TestWeek = SharedRules.TestLeagueWeek;

    public const int HighestLeague = 5;

    /// <summary>
    /// The latest league that the service has reported. After the end of a week it isn't in force until the player has seen the result.
    /// </summary>
    public int LatestLeague { get; private set; } = 1;

    /// <summary>Whether the result of a week is ready to be shown.</summary>
    public bool IsResultReady { get; private set; }

    /// <summary>The members and their points this week, best first.</summary>
    public IReadOnlyList<PlayerActivity> rankList { get; private set; } = [];

    static GuildClient Guild => GuildClient.Instance;

    /// <summary>
    /// The end of a week that starts now, in seconds since 1970. In the last seconds of a week its result is already known, so a week that
    /// starts then is the next one.
    /// </summary>
    static long NewWeekEnd
    {
        get
        {
            if (Host.Current.IsTester) return (GameTime.Seconds + ResultLeadSeconds) / TestWeek * TestWeek + TestWeek;
            var weekStart = Utility.GetStartOfWeek(GameTime.UtcNow.AddSeconds(ResultLeadSeconds));
            return new DateTimeOffset(Utility.GetEndOfWeek(weekStart), TimeSpan.Zero).ToUnixTimeSeconds();
        }
    }

    /// <summary>Whether the week's result is known, which is the case some seconds before the week ends.</summary>
    bool IsWeekDecided => Data.Endtime > 0 && Data.Endtime - GameTime.Seconds <= ResultLeadSeconds;

    /// <summary>Whether the player has yet to see how a week ended.</summary>
    bool IsResultDue => IsResultReady || IsWeekDecided;

    /// <summary>Returns a team's league. For the player's own team this is the saved one, since <paramref name="team"/> may be out of date.</summary>
    public static int LeagueOf(TeamData team)
    {
        bool isOwn = team.TeamID == Guild.GetMyGuild()?.Id;
        return isOwn && Instance.Data.CurTeamLv > 0 ? Instance.Data.CurTeamLv : team.League;
    }

    /// <summary>Returns the text ID of a league's name, from ID1235 (bronze) to ID1239 (diamond). Invalid leagues count as diamond.</summary>
    public static string NameIdOf(int league) => $"ID{1234 + (league is >= 1 and <= HighestLeague ? league : HighestLeague)}";

    /// <summary>Updates the player's week: starts the first one, asks for the result if it is known, or sends the points again.</summary>
    public void UpdateWeek()
    {
        // A result that waits to be shown must not change.
        if (!Guild.IsGuildMember() || IsResultReady) return;
        LatestLeague = Data.CurTeamLv;
        Statistics.UpdateTeamLevel(LatestLeague);
        if (Data.Endtime <= 0) StartWeek(league: 1);
        else if (IsWeekDecided) FetchLeague(SetResult);
        else
        {
            FetchLeague(SetLeague);
            // The last points may not have arrived at the service.
            if (Data.CurScore > 0) SetScore(Data.CurScore);
            else GetRankData();
        }
    }

    /// <summary>Called when the service has decided the team's league for the next week.</summary>
    void SetResult(int league)
    {
        // There may have been several requests, and an earlier answer has started the next week.
        if (!IsWeekDecided) return;
        LatestLeague = Math.Clamp(league, 1, HighestLeague);
        IsResultReady = UserModel.Instance.CurLevel >= TeamModel.unlockLevel;
    }

    /// <summary>Called when the player has joined a team. Starts a week in that team's league.</summary>
    public void JionGuide()
    {
        var team = Guild.GetMyGuild();
        StartWeek(team is null ? 1 : TeamData.Of(team).League);
    }

    /// <summary>Starts the next week. Called when the result of the last one is shown or skipped.</summary>
    public void StartNextWeek()
    {
        if (!IsResultReady) return;
        long points = PointsForNextWeek;
        StartWeek(LatestLeague);
        if (points > 0) SetScore(points);
        Guild.UpdateGuideExtendInfo_TeamLv(LatestLeague);
    }

    void StartWeek(int league)
    {
        LatestLeague = league;
        IsResultReady = false;
        rankList = [];
        Data.CurTeamLv = league;
        Data.CurScore = 0;
        Data.Endtime = NewWeekEnd;
        Data.NextScore = 0;
        SaveData();
        Statistics.UpdateTeamLevel(league);
        GetRankData();
    }

    /// <summary>The points won for the next week while the result of the last one still waits.</summary>
    long PointsForNextWeek => Data.NextEndtime == NewWeekEnd ? Data.NextScore : 0;

    /// <summary>Called when the player has won a level, which is a point for the team.</summary>
    public void NextLevelUnlocked()
    {
        // Unlike IsGuildMember, this is also right before the service has answered.
        if (!Guild.HasTeam) return;
        // Unlike IsWeekDecided, this is false in the last seconds of a week, in which wins still count for it.
        bool hasWeekEnded = Data.Endtime - GameTime.Seconds < 1;
        if (hasWeekEnded)
        {
            Data.NextScore = PointsForNextWeek + 1;
            Data.NextEndtime = NewWeekEnd;
            SaveData();
            // Asks for the result of the last week.
            UpdateWeek();
            return;
        }
        SetScore(Data.CurScore + 1);
    }

    /// <summary>Saves the player's points of this week and sends them to the service.</summary>
    void SetScore(long score)
    {
        Data.CurScore = score;
        SaveData();
        // The service collects a week's points in a room, which the player has to join first.
        TeamLeagueClient.Instance.CheckGuidActivity(Data.Endtime, isInRoom =>
        {
            // Points that don't arrive are sent with the next win.
            if (isInRoom) TeamLeagueClient.Instance.CommitActivity(Data.CurScore, () => GetRankData());
        });
    }

    /// <summary>Updates <see cref="rankList"/>.</summary>
    /// <param name="callback">Called when the service has answered or can't be reached.</param>
    public void GetRankData(Action? callback = null)
    {
        if (Guild.GetMyGuild() is not { Id: var teamId })
        {
            callback?.Invoke();
            return;
        }
        TeamLeagueClient.Instance.CheckGuidActivity(Data.Endtime, isInRoom =>
        {
            if (!isInRoom)
            {
                callback?.Invoke();
                return;
            }
            TeamLeagueClient.Instance.FetchActivityRoom(teamId, players =>
            {
                bool isStillInTeam = Guild.GetMyGuild()?.Id == teamId;
                if (players is not null && isStillInTeam) SetMembers(players);
                callback?.Invoke();
            });
        });
    }

    /// <summary>Sorts the members by their points. Among equal ones the player comes first.</summary>
    void SetMembers(List<PlayerActivity> players) => rankList =
    [
        .. players.OrderByDescending(static player => player.Score).ThenByDescending(static player => player.Uid == PlayerData.Id),
    ];

    /// <param name="callback">Called with the league, unless the player has left the team in the meantime.</param>
    static void FetchLeague(Action<int> callback)
    {
        if (Guild.GetMyGuild() is not { Id: var teamId }) return;
        TeamLeagueClient.Instance.FetchLeague(GameTime.Seconds, teamId, league =>
        {
            if (Guild.GetMyGuild()?.Id == teamId) callback(league);
        });
    }

    /// <summary>Called when the service has reported the league of the running week.</summary>
    void SetLeague(int league)
    {
        LatestLeague = Math.Clamp(league, 1, HighestLeague);
        Data.CurTeamLv = LatestLeague;
        SaveData();
        Guild.UpdateGuideExtendInfo_TeamLv(LatestLeague);
    }

    [Obsolete("Use LatestLeague")] public int TeamLV => LatestLeague;
    [Obsolete("Use IsResultReady")] public bool IsOpenTeamlvView => IsResultReady;
    [Obsolete("Use UpdateWeek")] public void GetTeamLv() => UpdateWeek();
    [Obsolete("Use StartNextWeek")] public void OpenTeamlvView() => StartNextWeek();
}
