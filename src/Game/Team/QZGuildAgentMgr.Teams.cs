using Com.Calvaro.Guild.P;
using Newtonsoft.Json;
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// Finding, creating, joining, leading and leaving a team. Each callback is called exactly once, with null or false if the service has
/// refused or not answered.
/// </summary>
public sealed partial class QZGuildAgentMgr
{
    const int Listed = 50, ActiveEvery = 30, RankEvery = 10;

    Routine? telling;

    public bool IsPresident() => QZGuildAgent.isPresident();

    public GuildInfo? GetMyGuild() => QZGuildAgent.getMyGuild();

    public void GetRecommondedGuilds(Action<List<GuildInfo>?> callBack) =>
        Ask(callBack, answer => QZGuildAgent.getRecommondedGuilds(1, Listed, answer));

    public void SearchGuilds(string keyword, Action<List<GuildInfo>?> callBack) =>
        Ask(callBack, answer => QZGuildAgent.searchGuilds(keyword, 1, Listed, answer));

    public void GetAllMembersWithGuild(string guildId, Action<List<Profile>?> callBack) =>
        Ask(callBack, answer => QZGuildAgent.getAllMembersWithGuild(guildId, answer));

    void Ask<T>(Action<List<T>?> callBack, Action<QZCallBack<List<T>>> question)
    {
        if (!IsInit) callBack(null);
        else question((isSucess, _, _, list) => callBack(isSucess ? list ?? [] : null));
    }

    /// <param name="gone">Called before <paramref name="callBack"/> if the team doesn't exist any more.</param>
    public void GetGuildInfo(string guidid, Action<GuildInfo?> callBack, Action? gone = null)
    {
        if (!IsInit)
        {
            callBack(null);
            return;
        }
        QZGuildAgent.getGuildInfo(guidid, (isSucess, code, _, guild) =>
        {
            if (code == GuildCode.NO_SUCH_TEAM)
            {
                UITipView.OnShow(I18N.GetText("ID1018"));
                gone?.Invoke();
            }
            callBack(isSucess ? guild : null);
        });
    }

    /// <summary>
    /// Finds out whether the player has really joined or left a team. A failure may only mean that an earlier answer was lost. In that case
    /// this asks the service whether the player is in a team now.
    /// </summary>
    void MakeSure(bool isSucess, int code, bool isMember, Action<bool> known)
    {
        if (isSucess || code is not (Reply.NoAnswer or Reply.NotAllowed or Reply.Conflict)) known(isSucess);
        else
            QZGuildAgent.startGuildInit((isAnswered, _, _) =>
            {
                // If the team's data can't be fetched, the player counts as without a team and can try again.
                if (GetMyGuild() is null) QZGuildAgent.quitGuildInfo();
                known(isAnswered && IsGuildMember() == isMember);
            });
    }

    /// <param name="recruit">Whether the team is recommended to everybody.</param>
    public void CreateTeam(string logo, string name, string description, bool recruit, int levelLimit, Action<bool> callBack)
    {
        var mode = recruit ? GuildJoinModle.Public : GuildJoinModle.Private;
        string region = UserService.Instance.GetUserInfo().Region;
        QZGuildAgent.createGuild(name, logo, description, levelLimit, region, "", mode, (isSucess, code, _) =>
            MakeSure(isSucess, code, isMember: true, isIn =>
            {
                if (isIn && GetMyGuild() is { } founded)
                {
                    Enter(founded);
                    RefreshMyGuild();
                }
                callBack(isIn && IsPresident());
            }));
    }

    /// <summary>Changes the settings of the player's own team.</summary>
    public void UpdateGuildInfo(TeamData team, Action<bool> callBack) => QZGuildAgent.updateGuildInfo(
        team.Name ?? "", team.Logo, team.Desc, team.RequiredLevel, team.Region ?? "", team.ExtendInfo ?? "", (GuildJoinModle)team.Type, (isSucess, _, _) =>
        {
            if (isSucess)
            {
                TeamModel.Instance.SetTeamData(team);
                TellOfTeam();
            }
            callBack(isSucess);
        });

    /// <param name="callback">Receives whether the player is in the team now, and the service's code.</param>
    public void Apply2JoinGuild(string guildId, Action<bool, int> callback) => QZGuildAgent.apply2JoinGuild(guildId, "", (isSucess, code, _) =>
        // Any other code means that the player has only applied for membership.
        MakeSure(isSucess && code == GuildCode.JOINED, code, isMember: true, isIn =>
        {
            if (isIn && GetMyGuild() is { } joined)
            {
                VanteoEventMark.TeamEvent(TeamStatus.Team_Join);
                Enter(joined);
            }
            callback(isIn, code);
        }));

    void Enter(GuildInfo guild)
    {
        TeamChat.Instance.Forget();
        TeamModel.Instance.SetTeamData(TeamData.Of(guild));
        UserService.Instance.GetUserInfo().TeamID = guild.Id;
        foreach (var played in Features.Who<ITeamEvent>()) Guarded.Run("team", () => played.LeaveTeamChange(isLeave: false));
        TeamLvModel.Instance.JionGuide();
        HallRankModel.Instance.ChangeTeamAndInitData();
        TellOfTeam();
    }

    /// <summary>Leaves the team. A leader hands it over to the member with the highest level first; the last member dissolves it.</summary>
    public void QuitGuild(Action<bool> callBack) => RefreshMyGuild(isKnown =>
    {
        // Without the current data it isn't certain whether the player leads the team and has to hand it over.
        if (!isKnown) callBack(false);
        else
            QZGuildAgent.quitGuild((isSucess, code, _) => MakeSure(isSucess, code, isMember: false, isOut =>
            {
                if (isOut)
                {
                    VanteoEventMark.TeamEvent(TeamStatus.Team_Exit);
                    Leave();
                }
                callBack(isOut);
            }));
    });

    void Leave()
    {
        TeamChat.Instance.Forget();
        QZGuildAgent.quitGuildInfo();
        TeamModel.Instance.SetTeamData(null);
        UserService.Instance.GetUserInfo().TeamID = "";
        foreach (var played in Features.Who<ITeamEvent>()) Guarded.Run("team", () => played.LeaveTeamChange(isLeave: true));
        VanteoEventMark.LevelTeamUpdate();
        TellOfTeam();
    }

    /// <summary>Tells the rest of the game that the player's team or its data has changed.</summary>
    static void TellOfTeam()
    {
        EventGlobal.DispatchEvent(EventEnum.TeamProfileChange);
        TeamModel.UpdateDots();
    }

    /// <summary>Fetches the current data of the player's own team.</summary>
    public void RefreshMyGuild(Action<bool>? callBack = null)
    {
        if (GetMyGuild() is not { Id: var own })
        {
            callBack?.Invoke(false);
            return;
        }
        GetGuildInfo(own, guild =>
        {
            bool isOwn = guild is not null && GetMyGuild()?.Id == own;
            if (isOwn)
            {
                QZGuildAgent.setMyGuild(guild);
                if (guild!.OwnerId == GetUserId) QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_PRESIDENT);
                else if (IsPresident()) QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
                TeamModel.Instance.SetTeamData(TeamData.Of(guild));
                TellOfTeam();
            }
            callBack?.Invoke(isOwn);
        }, gone: CheckMembership);
    }

    /// <summary>Checks whether the player is still in the team. Players who were removed are told so.</summary>
    public void CheckMembership()
    {
        if (GetMyGuild() is not { Id: var own }) return;
        GetPlayerInfo(GetUserId, (isAnswered, player) =>
        {
            if (!isAnswered || player?.GuildId == own || GetMyGuild()?.Id != own) return;
            UserModel.Instance.KictOutGuide(true);
            Leave();
        });
    }

    public void KickoutFromGuild(Profile player, Action<bool> callBack) => QZGuildAgent.kickoutFromGuild(player, (isSucess, _, _) => callBack(isSucess));

    public void TransferGuild(Profile player, Action<bool> callBack) => QZGuildAgent.transferGuild(player, (isSucess, _, _) =>
    {
        if (isSucess) TellOfTeam();
        callBack(isSucess);
    });

    /// <summary>
    /// Starts to report how active the team is and to fetch its place in the world, both at regular intervals. More active teams are
    /// recommended first.
    /// </summary>
    public void UpdeGuideAtive() => telling ??= runner?.Run(TellActivity());

    IEnumerator<Wait> TellActivity()
    {
        for (int turn = 1; ; turn++)
        {
            if (turn % RankEvery == 0) TeamDailyReward.Instance.LoadRank();
            if (GetMyGuild() is { Id: var own })
                GetAllMembersWithGuild(own, members =>
                {
                    int active = (members ?? []).Sum(static member => PlayerCard.ActivityIn(PlayerCard.Read(member.ExtendedInfo)));
                    if (active > 0 && GetMyGuild()?.Id == own) QZGuildAgent.updateGuildInfo(active, null);
                });
            yield return Wait.Real(ActiveEvery);
        }
    }

    /// <summary>Tells other players the team's league, which decides the frame around its sign.</summary>
    public void UpdateGuideExtendInfo_TeamLv(int level) => RefreshMyGuild(isKnown =>
    {
        // Start from the data just fetched, because other members may have changed it.
        if (!isKnown || GetMyGuild() is not { } guild) return;
        var card = PlayerCard.Read(guild.ExtendedInfo) ?? [];
        if (card.Number(PlayerCard.TeamLevel) == level) return;
        card[PlayerCard.TeamLevel] = Math.Clamp(level, 1, 5);
        QZGuildAgent.OrdinaryUpdateGuildInfo(card.ToString(Formatting.None), (int)guild.RecommendIndex, null);
    });

    /// <summary>Whether a picture shows teams without the service.</summary>
    internal bool IsPretending { get; private set; }

    internal void Pretend(GuildInfo? team)
    {
        IsPretending = true;
        if (team is null) return;
        QZGuildAgent.setMyGuild(team);
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_PRESIDENT);
    }
}
