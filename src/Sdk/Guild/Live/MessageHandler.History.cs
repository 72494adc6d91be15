using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>Brings what was said while the player was away, and keeps the store free of what doesn't matter any more.</summary>
public sealed partial class MessageHandler
{
    // Types of messages.
    static readonly int[] talk = [1, 2, 10001, 3, 202, 210];
    static readonly int[] talkAndHelp = [1, 2, 110, 10001, 3, 202, 210];

    /// <summary>Everything that was said, oldest first; those who may let players in get the open applications too.</summary>
    /// <param name="time">Requests for help are shown for this many minutes.</param>
    /// <param name="currentTime">In Unix milliseconds; 0 for now.</param>
    public async Task<Answer<List<QZMessage>>> getAllHistoryMessage(long time, long currentTime)
    {
        if (Player.myGuild is not { } guild) return new Answer(false, 104, "current player has not a guild yet!");
        var applying = Player.isManager() ? Player.getApply2JoinMessages() : null;
        var fetched = await Fetch(guild.Id);
        var messages = await Try(getLocalHistoryMessages(guild.Id, time, currentTime)!) ?? fetched;
        if (applying is not null && (await applying).Result is { } applications)
            messages.AddRange(applications.Select(QZMessage.From).OfType<QZMessage>());
        CleanUp(guild.Id).Forget();
        messageDao.delRspHelpMsg(Player.userId, guild.Id, time, At(currentTime)).Forget();
        return new(true, Reply.Success, "sucess", messages);
    }

    /// <summary>What is stored on this device.</summary>
    public Task<List<QZMessage>> getLocalHistoryMessages(long min, long currentTime) =>
        Player.myGuild is { } guild ? getLocalHistoryMessages(guild.Id, min, currentTime) : Task.FromResult<List<QZMessage>>([]);

    Task<List<QZMessage>> getLocalHistoryMessages(string guild, long min, long currentTime) =>
        messageDao.getHelpMessageOnlyFidAndHelpRep(Player.userId, guild, min, At(currentTime), Player.showTeamMsg);

    static long At(long currentTime) => currentTime > 0 ? currentTime : Now;

    /// <summary>Stores what is new since the last time. When the service doesn't answer, the next history brings it.</summary>
    async Task<List<QZMessage>> Fetch(string guild)
    {
        var (user, connection) = (Player.userId, socket.Connection);
        long last = Math.Max(0, Player.Cache.getLastMessageTime(user, guild));
        // The message store was damaged or lost, and a new one was created.
        if (last > 0 && await Try(messageDao.isEmpty(user, guild))) last = 0;
        var answer = last > 0 ? await Player.getOfflineMsgList(guild, talkAndHelp, last) : await Player.getOfflineValidMsgs(guild, talk);
        if (!answer.IsSucess) return [];
        var sent = answer.Result ?? [];
        long newest = sent.Select(message => (long)message.Ctime).Append(last).Max();
        if (last == 0 && newest > 0)
        {
            // These requests know what help has come already: its answers must not count again next time.
            var counted = await Player.getOfflineMsgList(guild, [MsgTypes.MSG_RESPONSE_HELP], newest);
            newest = (counted.Result ?? []).Select(message => (long)message.Ctime).Append(newest).Max();
        }
        var messages = sent.Where(MsgSocket.IsForPlayer).Select(QZMessage.From).OfType<QZMessage>().ToList();
        try
        {
            await messageDao.saveMessage(messages, user, guild);
            socket.CaughtUp(connection, newest);
        }
        catch (Exception e)
        {
            Log.Error("online", "The history can't be stored", e);
        }
        return [.. messages.OrderBy(message => message.ctime)];
    }

    /// <summary>Removes the invitations of those who have formed teams meanwhile.</summary>
    async Task CleanUp(string guild)
    {
        var replies = await messageDao.getAllJoinTeamMsgInGuild(Player.userId, guild);
        var joined = replies.ConvertAll(reply => (reply.fid, Answer: QZAnswer.Read(reply.msgType, reply.content)));
        long end = joined.Select(reply => reply.Answer?.EndTime ?? 0).Append(0).Max();
        List<string> users = [.. joined.Select(reply => reply.fid), .. joined.Select(reply => reply.Answer?.TeamTid).OfType<string>()];
        var invitations = await messageDao.getQZMessageInMid(users);
        var stale = invitations.Where(invitation => invitation.EndTime <= end).Select(invitation => invitation.messageid).ToList();
        if (stale.Count > 0) await messageDao.deletLocationJoinTeamMsg(stale);
        if (replies.Count > 0) await messageDao.deletLocationRespJoinTame(replies.ConvertAll(reply => reply.messageid));
    }

    /// <summary>Removes what players have left behind who aren't in the team any more.</summary>
    internal async Task delAllNotInGuildMsg()
    {
        if (Player.myGuild is not { } guild) return;
        CleanUp(guild.Id).Forget();
        if ((await Player.getAllMembersWithGuild(guild.Id)).Result is not { Count: > 0 } list) return;
        var members = list.Select(member => member.UserId).ToHashSet();
        var invitations = await messageDao.getAllTeamMsgInGuild(Player.userId, guild.Id);
        var requests = await messageDao.getHelpMessageOnlyFid(Player.userId, guild.Id);
        await socket.DeleteInvitations(Gone(invitations));
        await messageDao.delAllQuitGuildRequestHelpMsg(Gone(requests), guild.Id);

        List<string> Gone(IEnumerable<QZMessage> messages) =>
            [.. messages.Select(message => message.fid).Where(user => !members.Contains(user)).Distinct()];
    }

    internal void delRequestMsg(string userid, string guildId) => socket.delRequestMsg(userid, guildId);

    /// <summary>The player wants no invitations.</summary>
    internal Task dellAllTeamMsg() => Player.myGuild is { } guild ? messageDao.delAllTeamMsg(guild.Id, Player.userId) : Task.CompletedTask;

    /// <summary>Drops the invitations of a player whose team is full.</summary>
    internal async Task delFidTeamMsg(List<string> userids)
    {
        var ids = await messageDao.getTeamMid(userids);
        if (ids.Count > 0) await messageDao.deletLocationJoinTeamMsg(ids);
    }

    public Task deletLocationMsg(List<string> midList, string userid, string guildId) => messageDao.deletLocationMsg(midList, userid, guildId);

    /// <summary>Forgets everything on this device.</summary>
    public Task delAllCach()
    {
        Player.Cache.Forget();
        return messageDao.delMessage();
    }
}
