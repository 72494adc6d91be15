using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>Fetches the messages that the player has missed, and deletes stored messages that no longer matter.</summary>
public sealed partial class MessageHandler
{
    /// <summary>The types of messages that the chat history consists of, without and with answers to help requests.</summary>
    static readonly int[] chatTypes = Numbers(
        MessageType.TEXT, MessageType.SUPPORT_REQUEST, MessageType.EXTENT, MessageType.EMOTE, MessageType.TEAM_REQUEST, MessageType.TEAM_JOIN);
    static readonly int[] chatAndHelpTypes = [.. chatTypes, (int)MessageType.SUPPORT_RESPONSE];

    static int[] Numbers(params MessageType[] types) => Array.ConvertAll(types, static type => (int)type);

    /// <summary>Returns the team's chat history, oldest first. Managers also get the open applications, at the end of the list.</summary>
    /// <param name="minutes">Help requests older than this many minutes are left out.</param>
    /// <param name="currentTime">Unix milliseconds, or 0 for now.</param>
    public async Task<ServiceResult<List<QZMessage>>> getAllHistoryMessage(long minutes, long currentTime)
    {
        if (Guild.myGuild is not { } guild) return new ServiceResult(false, 104, "current player has not a guild yet!");
        // Starts fetching the applications. They arrive while the missed messages are being fetched.
        var applications = Guild.isManager() ? Guild.getApply2JoinMessages() : null;
        var missed = await FetchMissedMessages(guild.Id);
        // If the message store fails, the history has only the missed messages.
        var messages = await DefaultOnFailure(getLocalHistoryMessages(guild.Id, minutes, currentTime)) ?? missed;
        if (applications is not null) messages.AddRange(((await applications).Value ?? []).Select(QZMessage.From).OfType<QZMessage>());
        DeleteStaleInvitations(guild.Id).Forget();
        // Deletes help requests that are no longer open, and the answers to them.
        store.delRspHelpMsg(Guild.userId, guild.Id, minutes, TimeOrNow(currentTime)).Forget();
        return new(true, Reply.Success, "sucess", messages);
    }

    /// <summary>The part of the chat history that is stored on this device.</summary>
    /// <param name="minutes">Help requests older than this many minutes are left out.</param>
    /// <param name="currentTime">Unix milliseconds, or 0 for now.</param>
    public Task<List<QZMessage>> getLocalHistoryMessages(long minutes, long currentTime) =>
        Guild.myGuild is { } guild ? getLocalHistoryMessages(guild.Id, minutes, currentTime) : Task.FromResult<List<QZMessage>>([]);

    // Despite its name, the method of the message store returns the whole history, not only help requests.
    Task<List<QZMessage>> getLocalHistoryMessages(string guildId, long minutes, long currentTime) =>
        store.getHelpMessageOnlyFidAndHelpRep(Guild.userId, guildId, minutes, TimeOrNow(currentTime), Guild.showTeamMsg);

    static long TimeOrNow(long currentTime) => currentTime > 0 ? currentTime : Now;

    /// <summary>Fetches and stores the messages since the last call. If the service doesn't answer, the next call fetches them.</summary>
    async Task<List<QZMessage>> FetchMissedMessages(string guildId)
    {
        string userId = Guild.userId;
        int connectionNumber = socket.ConnectionNumber;
        long lastTime = Math.Max(0, Guild.Cache.getLastMessageTime(userId, guildId));
        // If the message store was damaged or lost and is new now, fetch everything again.
        if (lastTime > 0 && await DefaultOnFailure(store.isEmpty(userId, guildId))) lastTime = 0;
        var result = lastTime > 0 ? await Guild.getOfflineMsgList(guildId, chatAndHelpTypes, lastTime) : await Guild.getOfflineValidMsgs(guildId, chatTypes);
        if (!result.IsSuccess) return [];
        var received = result.Value ?? [];
        long newestTime = received.Select(message => (long)message.Ctime).Append(lastTime).Max();
        if (lastTime == 0 && newestTime > 0)
        {
            // The help requests from the service already include the help received so far. Skip these answers next time, so that they
            // aren't counted twice.
            var includedAnswers = await Guild.getOfflineMsgList(guildId, [MsgTypes.MSG_RESPONSE_HELP], newestTime);
            newestTime = (includedAnswers.Value ?? []).Select(message => (long)message.Ctime).Append(newestTime).Max();
        }
        var messages = received.Where(MsgSocket.IsForPlayer).Select(QZMessage.From).OfType<QZMessage>().ToList();
        try
        {
            await store.saveMessage(messages, userId, guildId);
            socket.OnHistoryLoaded(connectionNumber, newestTime);
        }
        catch (Exception e)
        {
            Log.Error("online", "The history can't be stored", e);
        }
        return [.. messages.OrderBy(message => message.ctime)];
    }

    /// <summary>Deletes the invitations of players who have since joined a squad, and the messages that reported it.</summary>
    async Task DeleteStaleInvitations(string guildId)
    {
        var joinMessages = await store.getAllJoinTeamMsgInGuild(Guild.userId, guildId);
        var answers = joinMessages.Select(message => QZAnswer.Read(message.msgType, message.content)).OfType<QZAnswer>().ToList();
        long latestEndTime = answers.Select(answer => answer.EndTime).Append(0).Max();
        // Both those who have joined and those who invited them have a squad now.
        List<string> userIds = [.. joinMessages.Select(message => message.fid), .. answers.Select(answer => answer.InviterId)];
        var invitations = await store.getQZMessageInMid(userIds);
        // Invitations to activities that end later can still be accepted.
        var stale = invitations.Where(invitation => invitation.EndTime <= latestEndTime).Select(invitation => invitation.messageid).ToList();
        if (stale.Count > 0) await store.deletLocationJoinTeamMsg(stale);
        if (joinMessages.Count > 0) await store.deletLocationRespJoinTame(joinMessages.ConvertAll(message => message.messageid));
    }

    /// <summary>Deletes the help requests and invitations of players who have left the team.</summary>
    internal async Task DeleteMessagesOfFormerMembers()
    {
        if (Guild.myGuild is not { } guild) return;
        DeleteStaleInvitations(guild.Id).Forget();
        if ((await Guild.getAllMembersWithGuild(guild.Id)).Value is not { Count: > 0 } list) return;
        var members = list.Select(member => member.UserId).ToHashSet();
        var invitations = await store.getAllTeamMsgInGuild(Guild.userId, guild.Id);
        var requests = await store.getHelpMessageOnlyFid(Guild.userId, guild.Id);
        await socket.DeleteInvitations(FormerMembersAmong(invitations));
        await store.delAllQuitGuildRequestHelpMsg(FormerMembersAmong(requests), guild.Id);

        List<string> FormerMembersAmong(IEnumerable<QZMessage> messages) =>
            [.. messages.Select(message => message.fid).Where(user => !members.Contains(user)).Distinct()];
    }

    /// <summary>Deletes the help requests and invitations of a player who has left the team.</summary>
    internal void DeleteMessagesOf(string userId, string guildId) => socket.delRequestMsg(userId, guildId);

    /// <summary>Deletes all stored invitations, because the player has turned them off.</summary>
    internal Task DeleteAllInvitations() => Guild.myGuild is { } guild ? store.delAllTeamMsg(guild.Id, Guild.userId) : Task.CompletedTask;

    /// <summary>Deletes the invitations that these players have sent, but only on this device.</summary>
    internal async Task DeleteInvitationsOf(List<string> userIds)
    {
        var ids = await store.getTeamMid(userIds);
        if (ids.Count > 0) await store.deletLocationJoinTeamMsg(ids);
    }

    /// <summary>Deletes messages on this device only.</summary>
    public Task deletLocationMsg(List<string> messageIds, string userId, string guildId) => store.deletLocationMsg(messageIds, userId, guildId);

    /// <summary>
    /// Deletes all messages and saved values on this device, but not the record of which help requests the player has answered.
    /// </summary>
    public Task delAllCach()
    {
        Guild.Cache.Clear();
        return store.delMessage();
    }
}
