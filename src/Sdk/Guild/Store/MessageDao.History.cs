using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>What of the stored messages still matters: requests for help and invitations only until they are fulfilled.</summary>
sealed partial class MessageDao
{
    /// <summary>The team's talk, oldest first.</summary>
    /// <param name="min">Requests for help are shown for this many minutes.</param>
    public Task<List<QZMessage>> getHelpMessageOnlyFidAndHelpRep(
        string userid, string guildid, long min, long currentTime, bool showTeamMsg) => manager.Run(command =>
    {
        var stored = Rows(command, userid, guildid, "msgtype NOT IN (100, 108)");
        var talk = stored.Where(message => message.msgType is not (MessageType.SUPPORT_REQUEST or MessageType.SUPPORT_RESPONSE
            or MessageType.TEAM_REQUEST or MessageType.TEAM_JOIN));
        return talk.Concat(OpenRequests(stored, min, currentTime)).Concat(showTeamMsg ? OpenInvitations(stored) : [])
            .DistinctBy(message => message.messageid).OrderBy(message => message.ctime).ToList();
    });

    /// <summary>Deletes the player's requests for help that are no longer open, in every team, and the answers to them.</summary>
    public Task delRspHelpMsg(string userid, string guildid, long min, long currentTime) => manager.Run(command =>
    {
        var stored = Rows(command, userid, guildid, "msgtype IN (2, 110)");
        var open = OpenRequests(stored, min, currentTime).Select(message => message.messageid).ToHashSet();
        var answers = Answers(stored, MessageType.SUPPORT_RESPONSE)
            .Where(answer => open.Contains(answer.MessageId)).Select(answer => answer.Message.messageid);
        command.CommandText = "DELETE FROM Message WHERE userid = $userid AND msgtype IN (2, 110) AND mid NOT IN (SELECT value FROM json_each($mids))";
        Bind(command, ("$mids", List([.. open, .. answers])));
        return command.ExecuteNonQuery();
    });

    static IEnumerable<QZHelpMessage> OpenRequests(List<QZMessage> stored, long min, long currentTime)
    {
        var received = Answers(stored, MessageType.SUPPORT_RESPONSE).ToLookup(answer => answer.MessageId, answer => answer.Count);
        foreach (var request in Newest(stored.OfType<QZHelpMessage>()))
        {
            if (currentTime - request.ctime > min * 60_000) continue;
            foreach (int count in received[request.messageid]) request.Receive(count);
            if (request.Received < request.Target) yield return request;
        }
    }

    static IEnumerable<QZTeamMessage> OpenInvitations(List<QZMessage> stored)
    {
        var joined = Answers(stored, MessageType.TEAM_JOIN).Where(answer => answer.Count > 0)
            .ToLookup(answer => answer.MessageId, answer => answer.Message.fid);
        foreach (var invitation in stored.OfType<QZTeamMessage>())
        {
            List<string> users = [.. joined[invitation.messageid]];
            invitation.Join(users.Count, users);
            if (invitation.JoinCount < invitation.TeamCount) yield return invitation;
        }
    }

    static IEnumerable<QZHelpMessage> Newest(IEnumerable<QZHelpMessage> requests) =>
        requests.GroupBy(request => request.fid).SelectMany(own =>
        {
            long last = own.Max(request => request.ctime);
            return own.Where(request => request.ctime == last);
        });

    /// <summary>Those that are applied already count nothing more.</summary>
    static IEnumerable<(QZMessage Message, string MessageId, int Count)> Answers(List<QZMessage> stored, MessageType type)
    {
        foreach (var message in stored)
            if (message.msgType == type && QZAnswer.Read(type, message.content) is { } answer)
                yield return (message, answer.MessageId, message.msgState == Applied ? 0 : answer.Count);
    }
}
