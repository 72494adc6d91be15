using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Small teams that players form for an activity. End times are Unix seconds. The code of a refusal has a meaning only within its method.
/// </summary>
public sealed partial class GuildHandler
{
    /// <summary>The values of <see cref="NotInTeamInfo.InfoType"/>.</summary>
    const int TeamMember = 1, Friend = 2;

    static ServiceResult? RequireEndTime(long end_time) => end_time <= 0 ? Refuse(104, "end_time <= 0") : null;

    /// <returns>The ids of the room and of the new small team. The room id is empty until the small team is full.</returns>
    public async Task<ServiceResult<(string?, string?)>> CreateTeam(string activity_id, long end_time, string user_id)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id) ?? RequireEndTime(end_time)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_T_CREATE, new CreateTeamReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id });
        return result.Convert<(string?, string?)>(reply => (reply.RoomId, reply.TeamId));
    }

    /// <summary>Invites all members of the player's team to a small team.</summary>
    /// <param name="teamcount">The number of places in the small team.</param>
    /// <param name="extinfo">A text that the game defines.</param>
    public void InvitingTeamToAll(int teamcount, string activityid, long end_time, string teamid, string extinfo)
    {
        if (teamid == "" || activityid == "") Log.Warning("online", "ActivityId || TeamId is null");
        // "The small team has no places."
        else if (teamcount < 1) Log.Warning("online", "队伍总人数不能为空");
        else MessageHandler.Instance.sendGuildIMMessage(new QZTeamMessage(QZTeamMessage.ToTeam, teamcount, activityid, end_time, teamid, userId, extinfo));
    }

    /// <summary>Invites one member of the player's team to a small team.</summary>
    /// <param name="tid">The user id of the member.</param>
    /// <param name="teamcount">The number of places in the small team.</param>
    /// <param name="extinfo">A text that the game defines.</param>
    public void InvitingTeamToOne(string tid, int teamcount, string activityid, long end_time, string teamid, string extinfo)
    {
        if (teamid == "" || activityid == "") Log.Warning("online", "ActivityId || TeamId is null");
        else if (tid == "") Log.Warning("online", "tid is null");
        else
        {
            var invitation = new QZTeamMessage(QZTeamMessage.ToMember, teamcount, activityid, end_time, teamid, userId, extinfo);
            MessageHandler.Instance.sendGuildIMMessage(tid, invitation);
        }
    }

    /// <summary>Turns invitations to small teams on or off. Turning them off deletes the stored ones.</summary>
    public void setShowTeamMsg(bool isShow)
    {
        if (!isShow) MessageHandler.Instance.dellAllTeamMsg().Forget();
        showTeamMsg = isShow;
        Cache.ShowTeamMsg = isShow;
    }

    /// <summary>Accepts an invitation to a small team.</summary>
    public async Task<ServiceResult> JoinTeamActivity(QZTeamMessage msg, string user_id)
    {
        var missing = RequireActivity(msg.ActivityId) ?? RequireUser(user_id)
            ?? Require(msg.TeamId, 109, "teamid is null!") ?? Require(msg.fid, 304, "message is null!");
        if (missing is { } refusal) return refusal;
        if (msg.fid == user_id) return Refuse(306, "not join self team Message");
        if (!MessageHandler.Instance.isConnected()) return Refuse(204, "The connection with server had desconnected!");
        var result = await JoinTeam(msg, user_id);
        // An outdated invitation is deleted on this device. After joining, the team or the inviter gets a message.
        if (result.Code == GuildCode.INVITATION_IS_OVER) MessageHandler.Instance.delFidTeamMsg([msg.fid]).Forget();
        if (result.IsSuccess) await MessageHandler.Instance.responseTeam(msg);
        return result;
    }

    /// <summary>Accepts a friend's invitation to a small team.</summary>
    public async Task<ServiceResult> JoinTeamActivity(FdMsgInfo msgInfo, string join_uid)
    {
        var invitation = new QZTeamMessage { content = msgInfo.Content };
        invitation.ParseJsonContent();
        return await JoinTeam(invitation, join_uid);
    }

    Task<ServiceResult> JoinTeam(QZTeamMessage invitation, string user_id) => Send(GuildActions.A_T_JION, new JoinTeamActivityReq
    {
        ActivityId = invitation.ActivityId, EndTime = invitation.EndTime, TeamId = invitation.TeamId, UserId = user_id,
    });

    /// <param name="score">The player's total score, not the increase.</param>
    public async Task<ServiceResult> CommitTeamActivity(string activity_id, string user_id, long score, string team_id)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id) ?? Require(team_id, 106, "team_id is null!")) is { } refusal) return refusal;
        return await Send(GuildActions.A_T_COMIT, new CommitTeamActivityReq { ActivityId = activity_id, UserId = user_id, Score = score, TeamId = team_id });
    }

    /// <summary>Returns the small teams in a room.</summary>
    public async Task<ServiceResult<List<TeamInfo>>> FetchTeamListActivity(string activity_id, string room_id)
    {
        if ((RequireActivity(activity_id) ?? RequireRoom(room_id)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_T_FETCH, new FetchTeamListActivityReq { ActivityId = activity_id, RoomId = room_id });
        return result.Convert(reply => reply.List.Select(team => new TeamInfo([.. team.TeamPlayerList])).ToList());
    }

    /// <summary>Returns the members of a small team and its room id, which is empty until the small team is full.</summary>
    public async Task<ServiceResult<(List<PlayerActivity>?, string?)>> FetchTeamPlayerList(string team_id, string activity_id)
    {
        if ((RequireActivity(activity_id) ?? Require(team_id, 105, "team_id is null!")) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_T_FTPLIST, new FetchTeamPlayerListReq { ActivityId = activity_id, TeamId = team_id });
        return result.Convert<(List<PlayerActivity>?, string?)>(reply => (reply.List.ToList(), reply.RoomId));
    }

    /// <summary>Returns the members of a team who aren't in a small team yet.</summary>
    public async Task<ServiceResult<List<PlayerActivity>>> GetNotInTeam(string guild_id, string activity_id, long end_time)
    {
        if ((RequireActivity(activity_id) ?? Require(guild_id, 105, "guild_id is null!") ?? RequireEndTime(end_time)) is { } refusal) return refusal;
        return await GetNotInTeam(new NotInTeamPlayerListReq { ActivityId = activity_id, Gid = guild_id, EndTime = end_time });
    }

    /// <summary>Returns the player's friends who aren't in a small team yet.</summary>
    public async Task<ServiceResult<List<PlayerActivity>>> GetNotInTeamFriend(string activity_id, long end_time)
    {
        if ((RequireActivity(activity_id) ?? RequireEndTime(end_time)) is { } refusal) return refusal;
        if (!IsLoggedIn) return new(false, 105, "GetNotInTeamFriend userId is null!", []);
        var friends = await FriendEmailHandler.GetFriendIds(userId);
        if (friends.Value is not { Count: > 0 } uids) return new(friends.IsSuccess, friends.Code, "FriendList is null!", []);
        return await GetNotInTeam(new NotInTeamPlayerListReq { ActivityId = activity_id, EndTime = end_time, FriendUidList = { uids } });
    }

    async Task<ServiceResult<List<PlayerActivity>>> GetNotInTeam(NotInTeamPlayerListReq request) =>
        (await Fetch(GuildActions.A_T_NOTJION, request)).Convert(reply => reply.List.ToList());

    /// <summary>Returns the same players as <see cref="GetNotInTeam(string, string, long)"/>, marked as members of the team.</summary>
    public async Task<ServiceResult<List<NotInTeamInfo>>> GetNotInTeamInfo(string guild_id, string activity_id, long end_time) =>
        WithInfoType(await GetNotInTeam(guild_id, activity_id, end_time), TeamMember);

    /// <summary>Returns the same players as <see cref="GetNotInTeamFriend"/>, marked as friends.</summary>
    public async Task<ServiceResult<List<NotInTeamInfo>>> GetNotInTeamFriendInfo(string activity_id, long end_time) =>
        WithInfoType(await GetNotInTeamFriend(activity_id, end_time), Friend);

    /// <summary>Returns everyone who isn't in a small team yet: friends first, then the other members of the team.</summary>
    public async Task<ServiceResult<List<NotInTeamInfo>>> GetAllNotInTeamList(string guild_id, string activity_id, long end_time)
    {
        var friends = (await GetNotInTeamFriendInfo(activity_id, end_time)).Value ?? [];
        var members = await GetNotInTeamInfo(guild_id, activity_id, end_time);
        // The text says that the other members couldn't be fetched.
        if (!members.IsSuccess) return members with { Message = "获取公会未组队成员成功失败" + members.Message, Value = friends };
        return members with { Value = [.. friends.Concat(members.Value!).DistinctBy(info => info.PlayerActivity.Uid)] };
    }

    static ServiceResult<List<NotInTeamInfo>> WithInfoType(ServiceResult<List<PlayerActivity>> result, int infoType) =>
        new(result.IsSuccess, result.Code, result.Message, (result.Value ?? []).ConvertAll(player => new NotInTeamInfo(infoType, player)));
}
