using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>Selects the stored messages that still matter. Help requests and invitations matter only while they are open.</summary>
sealed partial class MessageDao
{
    /// <summary>The team's chat history, oldest first, without system notices and applications.</summary>
    /// <param name="minutes">Help requests older than this many minutes are left out.</param>
    /// <param name="includesInvitations">Whether to include invitations to squads.</param>
    public Task<List<QZMessage>> getHelpMessageOnlyFidAndHelpRep(
        string userId, string guildId, long minutes, long currentTime, bool includesInvitations) => manager.Run(command =>
    {
        var stored = Select(command, userId, guildId, $"msgtype NOT IN ({(int)MessageType.SYSTEM}, {(int)MessageType.APPLY_GUILD})");
        var plainMessages = stored.Where(message => message.msgType is not (MessageType.SUPPORT_REQUEST or MessageType.SUPPORT_RESPONSE
            or MessageType.TEAM_REQUEST or MessageType.TEAM_JOIN));
        var requests = OpenRequests(stored, minutes, currentTime);
        var invitations = includesInvitations ? OpenInvitations(stored) : [];
        return plainMessages.Concat(requests).Concat(invitations).DistinctBy(message => message.messageid).OrderBy(message => message.ctime).ToList();
    });

    /// <summary>
    /// Deletes the help requests stored for this player and the answers to them, except those that are still open in this team.
    /// </summary>
    /// <param name="minutes">A help request stays open for this many minutes.</param>
    public Task delRspHelpMsg(string userId, string guildId, long minutes, long currentTime) => manager.Run(command =>
    {
        const string helpCondition = $"msgtype IN ({HelpRequest}, {HelpAnswer})";
        var stored = Select(command, userId, guildId, helpCondition);
        var open = OpenRequests(stored, minutes, currentTime).Select(message => message.messageid).ToHashSet();
        var answers = ReadAnswers(stored, MessageType.SUPPORT_RESPONSE)
            .Where(answer => open.Contains(answer.AnsweredId)).Select(answer => answer.Message.messageid);
        command.CommandText = $"DELETE FROM Message WHERE userid = $userid AND {helpCondition} AND mid NOT IN (SELECT value FROM json_each($mids))";
        Bind(command, ("$userid", userId), ("$mids", ToJson([.. open, .. answers])));
        return command.ExecuteNonQuery();
    });

    static IEnumerable<QZHelpMessage> OpenRequests(List<QZMessage> stored, long minutes, long currentTime)
    {
        var received = ReadAnswers(stored, MessageType.SUPPORT_RESPONSE).ToLookup(answer => answer.AnsweredId, answer => answer.Count);
        foreach (var request in LatestOfEachPlayer(stored.OfType<QZHelpMessage>()))
        {
            if (currentTime - request.ctime > minutes * 60_000) continue;
            foreach (int count in received[request.messageid]) request.Receive(count);
            if (request.Received < request.Target) yield return request;
        }
    }

    static IEnumerable<QZTeamMessage> OpenInvitations(List<QZMessage> stored)
    {
        var joined = ReadAnswers(stored, MessageType.TEAM_JOIN).Where(answer => answer.Count > 0)
            .ToLookup(answer => answer.AnsweredId, answer => answer.Message.fid);
        foreach (var invitation in stored.OfType<QZTeamMessage>())
        {
            List<string> userIds = [.. joined[invitation.messageid]];
            invitation.Join(userIds.Count, userIds);
            if (invitation.JoinCount < invitation.TeamCount) yield return invitation;
        }
    }

    /// <summary>The latest request of each player. If several have the same time, all of them are returned.</summary>
    static IEnumerable<QZHelpMessage> LatestOfEachPlayer(IEnumerable<QZHelpMessage> requests) =>
        requests.GroupBy(request => request.fid).SelectMany(requestsOfPlayer =>
        {
            long latestTime = requestsOfPlayer.Max(request => request.ctime);
            return requestsOfPlayer.Where(request => request.ctime == latestTime);
        });

    /// <summary>
    /// The stored answers of a type, each with the id of the message that it answers. The count is 0 if that message already includes the answer.
    /// </summary>
    static IEnumerable<(QZMessage Message, string AnsweredId, int Count)> ReadAnswers(List<QZMessage> stored, MessageType type)
    {
        foreach (var message in stored)
            if (message.msgType == type && QZAnswer.Read(type, message.content) is { } answer)
                yield return (message, answer.MessageId, message.msgState == AppliedState ? 0 : answer.Count);
    }
}
