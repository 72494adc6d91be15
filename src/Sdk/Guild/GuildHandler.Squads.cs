using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Squads that players form for an activity. End times are Unix seconds. The code of a refusal has a meaning only within its method.
/// </summary>
public sealed partial class GuildHandler
{
    /// <summary>The values of <see cref="NotInTeamInfo.InfoType"/>.</summary>
    const int TeamMember = 1, Friend = 2;

    static ServiceResult? RequireEndTime(long endTime) => endTime <= 0 ? Refuse(104, "end_time <= 0") : null;

    /// <returns>The ids of the room and of the new squad. The room id is empty until the squad is full.</returns>
    public async Task<ServiceResult<(string?, string?)>> CreateTeam(string activityId, long endTime, string userId)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId) ?? RequireEndTime(endTime)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_T_CREATE, new CreateTeamReq { ActivityId = activityId, EndTime = endTime, UserId = userId });
        return result.Convert<(string?, string?)>(reply => (reply.RoomId, reply.TeamId));
    }

    /// <summary>Invites all members of the player's team to a squad.</summary>
    /// <param name="teamCount">The number of places in the squad.</param>
    /// <param name="extension">A text that the game defines.</param>
    public void InvitingTeamToAll(int teamCount, string activityId, long endTime, string teamId, string extension)
    {
        if (teamId == "" || activityId == "") Log.Warning("online", "ActivityId || TeamId is null");
        // "The squad has no places."
        else if (teamCount < 1) Log.Warning("online", "队伍总人数不能为空");
        else MessageHandler.Instance.sendGuildIMMessage(new QZTeamMessage(QZTeamMessage.ToTeam, teamCount, activityId, endTime, teamId, userId, extension));
    }

    /// <summary>Invites one member of the player's team to a squad.</summary>
    /// <param name="tid">The user id of the member.</param>
    /// <param name="teamCount">The number of places in the squad.</param>
    /// <param name="extension">A text that the game defines.</param>
    public void InvitingTeamToOne(string tid, int teamCount, string activityId, long endTime, string teamId, string extension)
    {
        if (teamId == "" || activityId == "") Log.Warning("online", "ActivityId || TeamId is null");
        else if (tid == "") Log.Warning("online", "tid is null");
        else
        {
            var invitation = new QZTeamMessage(QZTeamMessage.ToMember, teamCount, activityId, endTime, teamId, userId, extension);
            MessageHandler.Instance.sendGuildIMMessage(tid, invitation);
        }
    }

    /// <summary>Turns invitations to squads on or off. Turning them off deletes the stored ones.</summary>
    public void setShowTeamMsg(bool isShow)
    {
        if (!isShow) MessageHandler.Instance.DeleteAllInvitations().Forget();
        showTeamMsg = isShow;
        Cache.ReceivesInvitations = isShow;
    }

    /// <summary>Accepts an invitation to a squad.</summary>
    public async Task<ServiceResult> JoinTeamActivity(QZTeamMessage msg, string userId)
    {
        var missing = RequireActivity(msg.ActivityId) ?? RequireUser(userId)
            ?? Require(msg.TeamId, 109, "teamid is null!") ?? Require(msg.fid, 304, "message is null!");
        if (missing is { } refusal) return refusal;
        if (msg.fid == userId) return Refuse(306, "not join self team Message");
        if (!MessageHandler.Instance.isConnected()) return Refuse(204, "The connection with server had desconnected!");
        var result = await JoinTeam(msg, userId);
        // An outdated invitation is deleted on this device. After joining, the team or the inviter gets a message.
        if (result.Code == GuildCode.INVITATION_IS_OVER) MessageHandler.Instance.DeleteInvitationsOf([msg.fid]).Forget();
        if (result.IsSuccess) await MessageHandler.Instance.AnswerInvitation(msg);
        return result;
    }

    /// <summary>Accepts a friend's invitation to a squad.</summary>
    public async Task<ServiceResult> JoinTeamActivity(FdMsgInfo msgInfo, string joinedUserId)
    {
        var invitation = new QZTeamMessage { content = msgInfo.Content };
        invitation.ParseJsonContent();
        return await JoinTeam(invitation, joinedUserId);
    }

    Task<ServiceResult> JoinTeam(QZTeamMessage invitation, string userId) => Send(GuildActions.A_T_JION, new JoinTeamActivityReq
    {
        ActivityId = invitation.ActivityId, EndTime = invitation.EndTime, TeamId = invitation.TeamId, UserId = userId,
    });

    /// <param name="score">The player's total score, not the increase.</param>
    public async Task<ServiceResult> CommitTeamActivity(string activityId, string userId, long score, string teamId)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId) ?? Require(teamId, 106, "team_id is null!")) is { } refusal) return refusal;
        return await Send(GuildActions.A_T_COMIT, new CommitTeamActivityReq { ActivityId = activityId, UserId = userId, Score = score, TeamId = teamId });
    }

    /// <summary>Returns the squads in a room.</summary>
    public async Task<ServiceResult<List<TeamInfo>>> FetchTeamListActivity(string activityId, string roomId)
    {
        if ((RequireActivity(activityId) ?? RequireRoom(roomId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_T_FETCH, new FetchTeamListActivityReq { ActivityId = activityId, RoomId = roomId });
        return result.Convert(reply => reply.List.Select(team => new TeamInfo([.. team.TeamPlayerList])).ToList());
    }

    /// <summary>Returns the members of a squad and its room id, which is empty until the squad is full.</summary>
    public async Task<ServiceResult<(List<PlayerActivity>?, string?)>> FetchTeamPlayerList(string teamId, string activityId)
    {
        if ((RequireActivity(activityId) ?? Require(teamId, 105, "team_id is null!")) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_T_FTPLIST, new FetchTeamPlayerListReq { ActivityId = activityId, TeamId = teamId });
        return result.Convert<(List<PlayerActivity>?, string?)>(reply => (reply.List.ToList(), reply.RoomId));
    }

    /// <summary>Returns the members of a team who aren't in a squad yet.</summary>
    public async Task<ServiceResult<List<PlayerActivity>>> GetNotInTeam(string guildId, string activityId, long endTime)
    {
        if ((RequireActivity(activityId) ?? Require(guildId, 105, "guild_id is null!") ?? RequireEndTime(endTime)) is { } refusal) return refusal;
        return await GetNotInTeam(new NotInTeamPlayerListReq { ActivityId = activityId, Gid = guildId, EndTime = endTime });
    }

    /// <summary>Returns the player's friends who aren't in a squad yet.</summary>
    public async Task<ServiceResult<List<PlayerActivity>>> GetNotInTeamFriend(string activityId, long endTime)
    {
        if ((RequireActivity(activityId) ?? RequireEndTime(endTime)) is { } refusal) return refusal;
        if (!IsLoggedIn) return new(false, 105, "GetNotInTeamFriend userId is null!", []);
        var friends = await FriendEmailHandler.GetFriendIds(userId);
        if (friends.Value is not { Count: > 0 } uids) return new(friends.IsSuccess, friends.Code, "FriendList is null!", []);
        return await GetNotInTeam(new NotInTeamPlayerListReq { ActivityId = activityId, EndTime = endTime, FriendUidList = { uids } });
    }

    async Task<ServiceResult<List<PlayerActivity>>> GetNotInTeam(NotInTeamPlayerListReq request) =>
        (await Fetch(GuildActions.A_T_NOTJION, request)).Convert(reply => reply.List.ToList());

    /// <summary>Returns the same players as <see cref="GetNotInTeam(string, string, long)"/>, marked as members of the team.</summary>
    public async Task<ServiceResult<List<NotInTeamInfo>>> GetNotInTeamInfo(string guildId, string activityId, long endTime) =>
        WithInfoType(await GetNotInTeam(guildId, activityId, endTime), TeamMember);

    /// <summary>Returns the same players as <see cref="GetNotInTeamFriend"/>, marked as friends.</summary>
    public async Task<ServiceResult<List<NotInTeamInfo>>> GetNotInTeamFriendInfo(string activityId, long endTime) =>
        WithInfoType(await GetNotInTeamFriend(activityId, endTime), Friend);

    /// <summary>Returns everyone who isn't in a squad yet: friends first, then the other members of the team.</summary>
    public async Task<ServiceResult<List<NotInTeamInfo>>> GetAllNotInTeamList(string guildId, string activityId, long endTime)
    {
        var friends = (await GetNotInTeamFriendInfo(activityId, endTime)).Value ?? [];
        var members = await GetNotInTeamInfo(guildId, activityId, endTime);
        // The text says that the other members couldn't be fetched.
        if (!members.IsSuccess) return members with { Message = "获取公会未组队成员成功失败" + members.Message, Value = friends };
        return members with { Value = [.. friends.Concat(members.Value!).DistinctBy(info => info.PlayerActivity.Uid)] };
    }

    static ServiceResult<List<NotInTeamInfo>> WithInfoType(ServiceResult<List<PlayerActivity>> result, int infoType) =>
        new(result.IsSuccess, result.Code, result.Message, (result.Value ?? []).ConvertAll(player => new NotInTeamInfo(infoType, player)));
}
