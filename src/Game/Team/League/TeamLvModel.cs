using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>Won levels raise the team.</summary>
public class TeamLvData
{
    public long Endtime { get; set; }
    public int CurTeamLv { get; set; }
    public bool IsNewPlayer { get; set; }
    public long CurScore { get; set; }
}

/// <summary>
/// The weekly league of teams: each level that a member wins is a point. At the week's end the guild service says whether the team
/// rises, stays or falls, and the next week begins when the player has seen that.
/// </summary>
public sealed class TeamLvModel : BaseModel<TeamLvModel, TeamLvData>, ILevelFollower, IHallSteps, ITesterCommands
{
    /// <summary>Seconds before the end at which the new level is known.</summary>
    const int Early = 12;

    const int Highest = 5, TestWeek = 600;

    /// <summary>The newest level; after a week that is over not yet the one in force.</summary>
    public int TeamLV { get; private set; } = 1;

    /// <summary>A week is over and its result waits for the player.</summary>
    public bool IsOpenTeamlvView { get; private set; }

    /// <summary>What the members have won this week, the best first.</summary>
    public IReadOnlyList<PlayerActivity> rankList { get; private set; } = [];

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    static long WeekEnd => VanteoSdkManager.Instance.IsDebug()
        ? GameTime.Seconds / TestWeek * TestWeek + TestWeek
        : new DateTimeOffset(Utility.GetEndOfWeek(Utility.GetStartOfWeek(GameTime.UtcNow)), TimeSpan.Zero).ToUnixTimeSeconds();

    /// <summary>A team's level; of the own one the newest.</summary>
    public static int LevelOf(TeamData team) => team.TeamID == Guild.GetMyGuild()?.Id && Instance.Data.CurTeamLv > 0 ? Instance.Data.CurTeamLv : team.LogoFrameLv;

    /// <summary>The id of the league's name.</summary>
    public static string NameOf(int level) => $"ID{(level is >= 1 and < Highest ? 1234 + level : 1239)}";

    /// <summary>Looks how the member's week stands.</summary>
    public void GetTeamLv()
    {
        if (!Guild.IsGuildMember()) return;
        TeamLV = Data.CurTeamLv;
        VanteoEventMark.UpdateTeamLevel(TeamLV);
        if (Data.Endtime <= 0) StartWeek(1);
        else if (Data.Endtime - GameTime.Seconds <= Early)
            AskLevel(level =>
            {
                TeamLV = level;
                IsOpenTeamlvView = UserModel.Instance.CurLevel >= TeamModel.unlockLevel;
            });
        else
        {
            AskLevel(SetLevel);
            GetRankData();
        }
    }

    /// <summary>The player has come into a team.</summary>
    public void JionGuide()
    {
        int level = Guild.GetMyGuild() is { } guild ? TeamData.Of(guild).LogoFrameLv : 1;
        VanteoEventMark.UpdateTeamLevel(level);
        StartWeek(level);
    }

    /// <summary>The player has seen how the last week ended.</summary>
    public void OpenTeamlvView() => StartWeek(TeamLV);

    void StartWeek(int level)
    {
        (TeamLV, IsOpenTeamlvView, rankList) = (level, false, []);
        (Data.CurTeamLv, Data.CurScore, Data.Endtime) = (level, 0, WeekEnd);
        SaveData();
        GetRankData();
    }

    public void LevelReached()
    {
        if (!Guild.IsGuildMember()) return;
        if (Data.Endtime - GameTime.Seconds < 1)
        {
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
                    if (players is not null && Guild.GetMyGuild()?.Id == team) rankList = [.. players.OrderByDescending(static player => player.Score).ThenByDescending(static player => player.Uid == Guild.GetUserId)];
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
        // A week may end while the game runs; then its result comes with the next visit.
        if (phase == HallPhase.Ended && !IsOpenTeamlvView && Data.Endtime > 0 && Data.Endtime - GameTime.Seconds <= Early) GetTeamLv();
        if (phase == HallPhase.Ended && IsOpenTeamlvView && Guild.IsGuildMember()) queue.push(next => UITeamLvResultView.OnShow(TeamLV, Data.CurTeamLv, next.Invoke));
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
