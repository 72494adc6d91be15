using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>Won levels raise the team.</summary>
public class TeamLvData
{
    public long Endtime { get; set; }
    public int CurTeamLv { get; set; }
    public bool IsNewPlayer { get; set; }
    public long CurScore { get; set; }
    /// <summary>Won while the last week's result waits, and the end of the week for which that counts.</summary>
    public long NextScore { get; set; }
    public long NextEndtime { get; set; }
}

/// <summary>
/// The league of teams: each level that a member wins is a point. At the week's end the guild service says whether the team
/// rises, stays or falls, and the next week begins when the player has seen that. What he has won in it before counts as well.
/// </summary>
public sealed class TeamLvModel : BaseModel<TeamLvModel, TeamLvData>, ILevelFollower, IHallSteps, ITesterCommands
{
    /// <summary>Seconds before the end at which the new level is known.</summary>
    const int Early = 12;

    /// <summary>So many seconds the hall waits for a result.</summary>
    const int Patience = 2;

    const int Highest = 5, TestWeek = 600;

    /// <summary>The newest level; after a week that is over not yet the one in force.</summary>
    public int TeamLV { get; private set; } = 1;

    /// <summary>A week is over and its result waits for the player.</summary>
    public bool IsOpenTeamlvView { get; private set; }

    /// <summary>What the members have won this week, the best first.</summary>
    public IReadOnlyList<PlayerActivity> rankList { get; private set; } = [];

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    /// <summary>Of the week in which levels count that are won now: whoever has seen the result early begins the next one early.</summary>
    static long WeekEnd => VanteoSdkManager.Instance.IsDebug()
        ? (GameTime.Seconds + Early) / TestWeek * TestWeek + TestWeek
        : new DateTimeOffset(Utility.GetEndOfWeek(Utility.GetStartOfWeek(GameTime.UtcNow.AddSeconds(Early))), TimeSpan.Zero).ToUnixTimeSeconds();

    bool IsWeekOver => Data.Endtime > 0 && Data.Endtime - GameTime.Seconds <= Early;

    /// <summary>The player has yet to hear how a week ended.</summary>
    bool IsOwed => IsOpenTeamlvView || IsWeekOver;

    /// <summary>A team's level; of the own one the newest.</summary>
    public static int LevelOf(TeamData team) =>
        team.TeamID == Guild.GetMyGuild()?.Id && Instance.Data.CurTeamLv > 0 ? Instance.Data.CurTeamLv : team.LogoFrameLv;

    /// <summary>The id of the league's name.</summary>
    public static string NameOf(int level) => $"ID{(level is >= 1 and < Highest ? 1234 + level : 1239)}";

    /// <summary>Looks how the member's week stands.</summary>
    public void GetTeamLv()
    {
        // A result that waits stays as it is.
        if (!Guild.IsGuildMember() || IsOpenTeamlvView) return;
        TeamLV = Data.CurTeamLv;
        VanteoEventMark.UpdateTeamLevel(TeamLV);
        if (Data.Endtime <= 0) StartWeek(1);
        else if (IsWeekOver)
            AskLevel(level =>
            {
                // Several may have asked.
                if (!IsWeekOver) return;
                TeamLV = Math.Clamp(level, 1, Highest);
                IsOpenTeamlvView = UserModel.Instance.CurLevel >= TeamModel.unlockLevel;
            });
        else
        {
            AskLevel(SetLevel);
            // The service may not have heard of the last wins.
            if (Data.CurScore > 0) Report(Data.CurScore);
            else GetRankData();
        }
    }

    /// <summary>The player has come into a team.</summary>
    public void JionGuide() => StartWeek(Guild.GetMyGuild() is { } guild ? TeamData.Of(guild).LogoFrameLv : 1);

    /// <summary>The player has seen how the last week ended.</summary>
    public void OpenTeamlvView()
    {
        if (!IsOpenTeamlvView) return;
        long won = WonAhead;
        StartWeek(TeamLV);
        if (won > 0) Report(won);
        Guild.UpdateGuideExtendInfo_TeamLv(TeamLV);
    }

    void StartWeek(int level)
    {
        (TeamLV, IsOpenTeamlvView, rankList) = (level, false, []);
        (Data.CurTeamLv, Data.CurScore, Data.Endtime, Data.NextScore) = (level, 0, WeekEnd, 0);
        SaveData();
        VanteoEventMark.UpdateTeamLevel(level);
        GetRankData();
    }

    /// <summary>The hall may have other things to tell first.</summary>
    long WonAhead => Data.NextEndtime == WeekEnd ? Data.NextScore : 0;

    public void LevelReached()
    {
        if (!Guild.HasTeam) return;
        if (Data.Endtime - GameTime.Seconds < 1)
        {
            (Data.NextScore, Data.NextEndtime) = (WonAhead + 1, WeekEnd);
            SaveData();
            GetTeamLv();
            return;
        }
        Report(Data.CurScore + 1);
    }

    void Report(long score)
    {
        Data.CurScore = score;
        SaveData();
        QZTeamLvMgr.Instance.CheckGuidActivity(Data.Endtime, isIn =>
        {
            // What doesn't arrive goes with the next win.
            if (isIn) QZTeamLvMgr.Instance.CommitActivity(Data.CurScore, () => GetRankData());
        });
    }

    /// <param name="call">Called once the list is as new as can be.</param>
    public void GetRankData(Action? call = null)
    {
        if (Guild.GetMyGuild() is not { Id: var team })
        {
            call?.Invoke();
            return;
        }
        QZTeamLvMgr.Instance.CheckGuidActivity(Data.Endtime, isIn =>
        {
            if (!isIn) call?.Invoke();
            else
                QZTeamLvMgr.Instance.FetchActivityRoom(team, players =>
                {
                    if (players is not null && Guild.GetMyGuild()?.Id == team)
                    {
                        rankList =
                        [
                            .. players.OrderByDescending(static player => player.Score)
                                .ThenByDescending(static player => player.Uid == Guild.GetUserId),
                        ];
                    }
                    call?.Invoke();
                });
        });
    }

    void AskLevel(Action<int> answered)
    {
        if (Guild.GetMyGuild() is { Id: var team }) QZTeamLvMgr.Instance.GetTeamLv(GameTime.Seconds, team, answered);
    }

    void SetLevel(int level)
    {
        TeamLV = Data.CurTeamLv = Math.Clamp(level, 1, Highest);
        SaveData();
        Guild.UpdateGuideExtendInfo_TeamLv(TeamLV);
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase != HallPhase.Ended || !TeamModel.Instance.IsJoinTeam() || !IsOwed) return;
        // The team's page may have told it meanwhile.
        queue.push(() => IsOwed, next => GameController.Instance.Run(Announce(static () => UIManager.Instance.IsHallFree, HallQueue.Bring, next.Invoke)));
    }

    /// <summary>Who looks how his team stands when the week has ended hears of it there, and needn't come home first.</summary>
    /// <param name="isLooking">Asked when the result is known.</param>
    /// <param name="seen">The next week has begun.</param>
    public void TellResult(Func<bool> isLooking, Action seen)
    {
        if (IsOwed) GameController.Instance.Run(Announce(isLooking, static show => UIManager.Instance.Go(isUnasked: true, show), seen));
    }

    /// <summary>Waits a moment for the level that the week has brought. Without an answer it is told at the next visit.</summary>
    IEnumerator<Wait> Announce(Func<bool> mayCome, Action<Action> bring, Action next)
    {
        if (!IsOpenTeamlvView) GetTeamLv();
        double until = Host.Current.Clock.RealNow + Patience;
        yield return Wait.Until(() => IsOpenTeamlvView || Host.Current.Clock.RealNow > until);
        // Who has just come, or was away, had no part in a fall and isn't greeted with it. The team's page shows the league.
        if (IsOpenTeamlvView && TeamLV < Data.CurTeamLv && Data.CurScore == 0) OpenTeamlvView();
        if (IsOpenTeamlvView && mayCome() && Guild.IsGuildMember())
            bring(() => UITeamLvResultView.OnShow(TeamLV, Data.CurTeamLv, next));
        else next();
    }

    string ITesterCommands.TesterGroup => "Team League";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands => !Guild.IsGuildMember() ? [] :
    [
        new("Own points this week", 50, score => Report(score)),
        new("End the week at level, 1 to 5", 3, level =>
        {
            (TeamLV, IsOpenTeamlvView) = (Math.Clamp(level, 1, Highest), true);
            UIGMView.GoOn();
        }),
    ];

    /// <summary>For pictures.</summary>
    internal void Pretend(int level, IReadOnlyList<PlayerActivity> players)
    {
        (Data.CurTeamLv, Data.Endtime, Data.CurScore) = (level, WeekEnd, 50);
        rankList = players;
    }
}
