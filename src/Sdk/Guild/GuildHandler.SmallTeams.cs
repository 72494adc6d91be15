using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Small teams that players form for an activity.</summary>
public sealed partial class GuildHandler
{
    const int FromGuild = 1, FromFriends = 2;

    static Answer? NeedEnd(long end_time) => end_time <= 0 ? No(104, "end_time <= 0") : null;

    /// <returns>The ids of the room and of the new small team. The room id is empty until the small team is full.</returns>
    public async Task<Answer<(string?, string?)>> CreateTeam(string activity_id, long end_time, string user_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id) ?? NeedEnd(end_time)) is { } no ? no
        : (await Ask(GuildActions.A_T_CREATE, new CreateTeamReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id }))
            .As<(string?, string?)>(reply => (reply.RoomId, reply.TeamId));

    public void InvitingTeamToAll(int teamcount, string activityid, long end_time, string teamid, string extinfo)
    {
        if (teamid == "" || activityid == "") Log.Warning("online", "ActivityId || TeamId is null");
        else if (teamcount < 1) Log.Warning("online", "队伍总人数不能为空");
        else MessageHandler.Instance.sendGuildIMMessage(new QZTeamMessage(1, teamcount, activityid, end_time, teamid, userId, extinfo));
    }

    public void InvitingTeamToOne(string tid, int teamcount, string activityid, long end_time, string teamid, string extinfo)
    {
        if (teamid == "" || activityid == "") Log.Warning("online", "ActivityId || TeamId is null");
        else if (tid == "") Log.Warning("online", "tid is null");
        else MessageHandler.Instance.sendGuildIMMessage(tid, new QZTeamMessage(2, teamcount, activityid, end_time, teamid, userId, extinfo));
    }

    /// <summary>Turns invitations to small teams on or off. Turning them off deletes the stored ones.</summary>
    public void setShowTeamMsg(bool isShow)
    {
        if (!isShow) MessageHandler.Instance.dellAllTeamMsg().Forget();
        Cache.ShowTeamMsg = showTeamMsg = isShow;
    }

    /// <summary>Accepts an invitation to a small team.</summary>
    public async Task<Answer> JoinTeamActivity(QZTeamMessage msg, string user_id)
    {
        var missing = NeedActivity(msg.ActivityId) ?? NeedUser(user_id)
            ?? Need(msg.TeamId, 109, "teamid is null!") ?? Need(msg.fid, 304, "message is null!");
        if (missing is { } no) return no;
        if (msg.fid == user_id) return No(306, "not join self team Message");
        if (!MessageHandler.Instance.isConnected()) return No(204, "The connection with server had desconnected!");
        var answer = await JoinTeam(msg, user_id);
        if (answer.Code == GuildCode.INVITATION_IS_OVER) MessageHandler.Instance.delFidTeamMsg([msg.fid]).Forget();
        if (answer.IsSucess) await MessageHandler.Instance.responseTeam(msg);
        return answer;
    }

    /// <summary>Accepts a friend's invitation to a small team.</summary>
    public async Task<Answer> JoinTeamActivity(FdMsgInfo msgInfo, string join_uid)
    {
        var invitation = new QZTeamMessage { content = msgInfo.Content };
        invitation.ParseJsonContent();
        return await JoinTeam(invitation, join_uid);
    }

    Task<Answer> JoinTeam(QZTeamMessage invitation, string user_id) => Do(GuildActions.A_T_JION, new JoinTeamActivityReq
    {
        ActivityId = invitation.ActivityId, EndTime = invitation.EndTime, TeamId = invitation.TeamId, UserId = user_id,
    });

    public async Task<Answer> CommitTeamActivity(string activity_id, string user_id, long score, string team_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id) ?? Need(team_id, 106, "team_id is null!")) is { } no ? no
        : await Do(GuildActions.A_T_COMIT, new CommitTeamActivityReq { ActivityId = activity_id, UserId = user_id, Score = score, TeamId = team_id });

    /// <summary>Returns the small teams in a room.</summary>
    public async Task<Answer<List<TeamInfo>>> FetchTeamListActivity(string activity_id, string room_id) =>
        (NeedActivity(activity_id) ?? NeedRoom(room_id)) is { } no ? no
        : (await Ask(GuildActions.A_T_FETCH, new FetchTeamListActivityReq { ActivityId = activity_id, RoomId = room_id }))
            .As(reply => reply.List.Select(team => new TeamInfo([.. team.TeamPlayerList])).ToList());

    /// <summary>Returns the members of a small team and its room id, which is empty until the small team is full.</summary>
    public async Task<Answer<(List<PlayerActivity>?, string?)>> FetchTeamPlayerList(string team_id, string activity_id) =>
        (NeedActivity(activity_id) ?? Need(team_id, 105, "team_id is null!")) is { } no ? no
        : (await Ask(GuildActions.A_T_FTPLIST, new FetchTeamPlayerListReq { ActivityId = activity_id, TeamId = team_id }))
            .As<(List<PlayerActivity>?, string?)>(reply => (reply.List.ToList(), reply.RoomId));

    /// <summary>Returns the members of a team who aren't in a small team yet.</summary>
    public async Task<Answer<List<PlayerActivity>>> GetNotInTeam(string guild_id, string activity_id, long end_time) =>
        (NeedActivity(activity_id) ?? Need(guild_id, 105, "guild_id is null!") ?? NeedEnd(end_time)) is { } no ? no
        : await GetNotInTeam(new NotInTeamPlayerListReq { ActivityId = activity_id, Gid = guild_id, EndTime = end_time });

    /// <summary>Returns the player's friends who aren't in a small team yet.</summary>
    public async Task<Answer<List<PlayerActivity>>> GetNotInTeamFriend(string activity_id, long end_time)
    {
        if ((NeedActivity(activity_id) ?? NeedEnd(end_time)) is { } no) return no;
        if (!IsLoggedIn) return new(false, 105, "GetNotInTeamFriend userId is null!", []);
        var friends = await FriendEmailHandler.Friends(userId);
        if (friends.Result is not { Count: > 0 } uids) return new(friends.IsSucess, friends.Code, "FriendList is null!", []);
        return await GetNotInTeam(new NotInTeamPlayerListReq { ActivityId = activity_id, EndTime = end_time, FriendUidList = { uids } });
    }

    async Task<Answer<List<PlayerActivity>>> GetNotInTeam(NotInTeamPlayerListReq request) =>
        (await Ask(GuildActions.A_T_NOTJION, request)).As(reply => reply.List.ToList());

    public async Task<Answer<List<NotInTeamInfo>>> GetNotInTeamInfo(string guild_id, string activity_id, long end_time) =>
        Marked(await GetNotInTeam(guild_id, activity_id, end_time), FromGuild);

    public async Task<Answer<List<NotInTeamInfo>>> GetNotInTeamFriendInfo(string activity_id, long end_time) =>
        Marked(await GetNotInTeamFriend(activity_id, end_time), FromFriends);

    /// <summary>Returns everyone who isn't in a small team yet: friends first, then the other members of the team.</summary>
    public async Task<Answer<List<NotInTeamInfo>>> GetAllNotInTeamList(string guild_id, string activity_id, long end_time)
    {
        var friends = (await GetNotInTeamFriendInfo(activity_id, end_time)).Result ?? [];
        var members = await GetNotInTeamInfo(guild_id, activity_id, end_time);
        return members.IsSucess ? members with { Result = [.. friends.Concat(members.Result!).DistinctBy(info => info.PlayerActivity.Uid)] }
            : members with { Msg = "获取公会未组队成员成功失败" + members.Msg, Result = friends };
    }

    static Answer<List<NotInTeamInfo>> Marked(Answer<List<PlayerActivity>> answer, int infoType) =>
        new(answer.IsSucess, answer.Code, answer.Msg, (answer.Result ?? []).ConvertAll(player => new NotInTeamInfo(infoType, player)));
}
