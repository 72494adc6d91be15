using Com.Calvaro.Guild.P;
using Newtonsoft.Json;
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// Finding, creating, joining, leading and leaving a team. Each callback is called exactly once, with null or false if the service has
/// refused or not answered.
/// </summary>
public sealed partial class QZGuildAgentMgr // alias GuildClient
{
    /// <summary>The number of teams in a list of recommended or found teams.</summary>
    const int MaxListed = 50;

    /// <summary>
    /// The number of seconds between two reports of the team's activity. Every tenth time, the team's place in the world is fetched, too.
    /// </summary>
    const int ActivityInterval = 30, TurnsPerRankUpdate = 10;

    Routine? activityReports;

    public bool IsPresident() => QZGuildAgent.isPresident();

    public GuildInfo? GetMyGuild() => QZGuildAgent.getMyGuild();

    public void GetRecommondedGuilds(Action<List<GuildInfo>?> callback) =>
        Fetch(callback, onAnswered => QZGuildAgent.getRecommondedGuilds(index: 1, MaxListed, onAnswered));

    public void SearchGuilds(string keyword, Action<List<GuildInfo>?> callback) =>
        Fetch(callback, onAnswered => QZGuildAgent.searchGuilds(keyword, index: 1, MaxListed, onAnswered));

    public void GetAllMembersWithGuild(string teamId, Action<List<Profile>?> callback) =>
        Fetch(callback, onAnswered => QZGuildAgent.getAllMembersWithGuild(teamId, onAnswered));

    void Fetch<T>(Action<List<T>?> callback, Action<QZCallBack<List<T>>> sendRequest)
    {
        if (!IsInit) callback(null);
        else sendRequest((isSuccess, _, _, list) => callback(isSuccess ? list ?? [] : null));
    }

    /// <param name="onMissing">Called before <paramref name="callback"/> if the team doesn't exist any more.</param>
    public void GetGuildInfo(string teamId, Action<GuildInfo?> callback, Action? onMissing = null)
    {
        if (!IsInit)
        {
            callback(null);
            return;
        }
        QZGuildAgent.getGuildInfo(teamId, (isSuccess, code, _, guild) =>
        {
            if (code == GuildCode.NO_SUCH_TEAM)
            {
                UIToast.OnShow(I18N.GetText(TeamMembership.TeamIsGone));
                onMissing?.Invoke();
            }
            callback(isSuccess ? guild : null);
        });
    }

    /// <summary>
    /// Finds out whether the player has really joined or left a team. A refusal may only mean that an earlier request succeeded but
    /// its answer was lost. In such cases this asks the service whether the player is in a team now.
    /// </summary>
    /// <param name="shouldBeMember">Whether the player wanted to join a team. Otherwise the player wanted to leave one.</param>
    void VerifyMembership(bool isSuccess, int code, bool shouldBeMember, Action<bool> callback)
    {
        bool isUncertain = !isSuccess && code is Reply.NoAnswer or Reply.NotAllowed or Reply.Conflict;
        if (!isUncertain)
        {
            callback(isSuccess);
            return;
        }
        QZGuildAgent.startGuildInit((isAnswered, _, _) =>
        {
            // If the team's data can't be fetched, the game forgets the team, so that the player can try again.
            if (GetMyGuild() is null) QZGuildAgent.quitGuildInfo();
            callback(isAnswered && IsGuildMember() == shouldBeMember);
        });
    }

    /// <param name="isPublic">Whether the team is recommended to everybody. Otherwise players only find it by its name.</param>
    public void CreateTeam(string logo, string name, string description, bool isPublic, int requiredLevel, Action<bool> callback)
    {
        var mode = isPublic ? GuildJoinModle.Public : GuildJoinModle.Private;
        string region = UserService.Instance.GetUserInfo().Region;
        QZGuildAgent.createGuild(name, logo, description, requiredLevel, region, extension: "", mode, (isSuccess, code, _) =>
            VerifyMembership(isSuccess, code, shouldBeMember: true, isMember =>
            {
                if (isMember && GetMyGuild() is { } created)
                {
                    OnTeamJoined(created);
                    RefreshMyGuild();
                }
                // Members of another team can't create one. For them the request fails, although they are in a team.
                callback(isMember && IsPresident());
            }));
    }

    /// <summary>Changes the settings of the player's own team.</summary>
    public void UpdateGuildInfo(TeamData team, Action<bool> callback) => QZGuildAgent.updateGuildInfo(
        team.Name ?? "", team.Logo, team.Desc, team.RequiredLevel, team.Region ?? "", team.ExtendInfo ?? "", (GuildJoinModle)team.Type, (isSuccess, _, _) =>
        {
            if (isSuccess)
            {
                TeamModel.Instance.SetTeamData(team);
                NotifyTeamChanged();
            }
            callback(isSuccess);
        });

    /// <param name="callback">Receives whether the player is in the team now, and the service's code.</param>
    public void Apply2JoinGuild(string teamId, Action<bool, int> callback) => QZGuildAgent.apply2JoinGuild(teamId, extension: "", (isSuccess, code, _) =>
        // Any other code means that the player has only applied for membership.
        VerifyMembership(isSuccess && code == GuildCode.JOINED, code, shouldBeMember: true, isMember =>
        {
            if (isMember && GetMyGuild() is { } joined)
            {
                Statistics.TeamEvent(TeamStatus.Team_Join);
                OnTeamJoined(joined);
            }
            callback(isMember, code);
        }));

    /// <summary>Raised when the player has joined a team.</summary>
    public event Action? TeamJoined;

    void OnTeamJoined(GuildInfo guild)
    {
        TeamChat.Instance.Reset();
        TeamModel.Instance.SetTeamData(TeamData.Of(guild));
        UserService.Instance.GetUserInfo().TeamID = guild.Id;
        foreach (var teamEvent in Participants.All<ITeamEvent>()) Guarded.Run("team", () => teamEvent.OnTeamChanged(hasLeft: false));
        // Starts a week in the new team's league.
        TeamLeagueModel.Instance.JionGuide();
        TeamJoined?.Invoke();
        NotifyTeamChanged();
    }

    /// <summary>Leaves the team. A leader hands it over to the member with the highest level first; the last member dissolves it.</summary>
    public void QuitGuild(Action<bool> callback) => RefreshMyGuild(isRefreshed =>
    {
        // Without the current data it isn't certain whether the player leads the team and has to hand it over.
        if (!isRefreshed)
        {
            callback(false);
            return;
        }
        QZGuildAgent.quitGuild((isSuccess, code, _) => VerifyMembership(isSuccess, code, shouldBeMember: false, hasLeft =>
        {
            if (hasLeft)
            {
                Statistics.TeamEvent(TeamStatus.Team_Exit);
                OnTeamLeft();
            }
            callback(hasLeft);
        }));
    });

    void OnTeamLeft()
    {
        TeamChat.Instance.Reset();
        QZGuildAgent.quitGuildInfo();
        TeamModel.Instance.SetTeamData(team: null);
        UserService.Instance.GetUserInfo().TeamID = "";
        foreach (var teamEvent in Participants.All<ITeamEvent>()) Guarded.Run("team", () => teamEvent.OnTeamChanged(hasLeft: true));
        // Tells the statistics that there is no league any more.
        Statistics.LevelTeamUpdate();
        NotifyTeamChanged();
    }

    /// <summary>Tells the rest of the game that the player's team or its data has changed.</summary>
    static void NotifyTeamChanged()
    {
        EventGlobal.DispatchEvent(EventEnum.TeamProfileChange);
        TeamModel.UpdateDots();
    }

    /// <summary>Fetches the current data of the player's own team.</summary>
    /// <param name="callback">Receives whether the data has arrived and the player is still in that team.</param>
    public void RefreshMyGuild(Action<bool>? callback = null)
    {
        if (GetMyGuild() is not { Id: var teamId })
        {
            callback?.Invoke(false);
            return;
        }
        GetGuildInfo(teamId, guild =>
        {
            bool isRefreshed = guild is not null && GetMyGuild()?.Id == teamId;
            if (isRefreshed)
            {
                QZGuildAgent.setMyGuild(guild);
                // Another member may have become the leader.
                if (guild!.OwnerId == PlayerData.Id) QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_PRESIDENT);
                else if (IsPresident()) QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
                TeamModel.Instance.SetTeamData(TeamData.Of(guild));
                NotifyTeamChanged();
            }
            callback?.Invoke(isRefreshed);
        }, onMissing: CheckMembership);
    }

    /// <summary>Checks whether the player is still in the team. Players who were removed are told so.</summary>
    public void CheckMembership()
    {
        if (GetMyGuild() is not { Id: var teamId }) return;
        GetPlayerInfo(PlayerData.Id, (isAnswered, player) =>
        {
            bool isStillMember = player?.GuildId == teamId, hasLeftMeanwhile = GetMyGuild()?.Id != teamId;
            if (!isAnswered || isStillMember || hasLeftMeanwhile) return;
            UserModel.Instance.SaveRemovalFromTeam(mustTellPlayer: true);
            OnTeamLeft();
        });
    }

    public void KickoutFromGuild(Profile player, Action<bool> callback) => QZGuildAgent.kickoutFromGuild(player, (isSuccess, _, _) => callback(isSuccess));

    public void TransferGuild(Profile player, Action<bool> callback) => QZGuildAgent.transferGuild(player, (isSuccess, _, _) =>
    {
        if (isSuccess) NotifyTeamChanged();
        callback(isSuccess);
    });

    /// <summary>
    /// Starts to report how active the team is and to fetch its place in the world, both at regular intervals. More active teams are
    /// recommended first.
    /// </summary>
    public void UpdeGuideAtive() => activityReports ??= runner?.Run(ReportActivity());

    IEnumerator<Wait> ReportActivity()
    {
        for (int turn = 1; ; turn++)
        {
            if (turn % TurnsPerRankUpdate == 0) TeamDailyReward.Instance.LoadRank();
            if (GetMyGuild() is { Id: var teamId })
                GetAllMembersWithGuild(teamId, members =>
                {
                    int recentWins = (members ?? []).Sum(static member => PlayerCard.RecentWinsIn(PlayerCard.Read(member.ExtendedInfo)));
                    if (recentWins > 0 && GetMyGuild()?.Id == teamId) QZGuildAgent.updateGuildInfo(recommendIndex: recentWins, callback: null);
                });
            yield return Wait.Real(ActivityInterval);
        }
    }

    /// <summary>Tells other players the team's league, which decides the frame around its logo.</summary>
    public void UpdateGuideExtendInfo_TeamLv(int league) => RefreshMyGuild(isRefreshed =>
    {
        // Start from the data just fetched, because other members may have changed it. It has the same format as a player's card.
        if (!isRefreshed || GetMyGuild() is not { } guild) return;
        var card = PlayerCard.Read(guild.ExtendedInfo) ?? [];
        if (card.Number(PlayerCard.TeamLeagueKey) == league) return;
        card[PlayerCard.TeamLeagueKey] = Math.Clamp(league, 1, TeamLeagueModel.HighestLeague);
        // Ordinary members may send this update, too, not only the leader.
        QZGuildAgent.OrdinaryUpdateGuildInfo(card.ToString(Formatting.None), (int)guild.RecommendIndex, callback: null);
    });

    /// <summary>Whether sample teams are shown, without the service. Only the tool that takes pictures of the game does that.</summary>
    internal bool IsShowingSamples { get; private set; }

    internal void FillWithSamples(GuildInfo? team)
    {
        IsShowingSamples = true;
        if (team is null) return;
        QZGuildAgent.setMyGuild(team);
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_PRESIDENT);
    }
}
