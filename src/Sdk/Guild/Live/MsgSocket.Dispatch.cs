using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Sends the player's messages, reports whether they are acknowledged, and handles those that arrive.</summary>
sealed partial class MsgSocket
{
    const string NoLine = "NetWork is unable or has disconnect with server!";

    /// <summary>Messages that aren't acknowledged yet, by id, with the tick count at which they were sent.</summary>
    readonly Dictionary<string, (QZMessage Message, long Since)> sending = [];

    int connections, caughtUp;
    long newest;

    // Outgoing messages

    /// <param name="toTeam">True sends to the whole team, false only to the player in <see cref="QZMessage.tid"/>.</param>
    public void Send(bool toTeam, QZMessage msg)
    {
        // These messages only update the message that they answer, so the player doesn't see whether they arrive.
        bool isAnswer = msg.msgType is MessageType.SUPPORT_RESPONSE or MessageType.TEAM_JOIN;
        // Quotes are escaped as JSON. Don't count the backslashes.
        int length = msg.content.Length - msg.content.AsSpan().Count('\\');
        if (msg.msgType == MessageType.TEXT && length is 0 or > SocketConfigs.MSG_CONTENT_MAX_LENGTH)
        {
            msg.msgState = MessageState.SEND_FAILED;
            Tell(listener => listener.onSendFailed(msg, SendFailure.BadText, $"A text has 1 to {SocketConfigs.MSG_CONTENT_MAX_LENGTH} characters"));
            return;
        }
        msg.msgState = MessageState.SENDING;
        if (!isAnswer)
        {
            if (State == SocketState.Connected) Tell(listener => listener.onStartSend(msg));
            sending[msg.messageid] = (msg, Environment.TickCount64);
            Save(msg);
        }
        if (State != SocketState.Connected) Fail(msg, SendFailure.NotConnected, NoLine);
        else if (!Send(toTeam ? SocketConfigs.PACKAGE_TYPE_MESSAGE : SocketConfigs.PACKAGE_TYPE_MESSAGE_ONE, new Message
        {
            AppKey = Player.guildConfig?.Appkey ?? "", Platform = (uint)Configs.PlatformCode, Mid = msg.messageid, Content = msg.content,
            Fid = msg.fid, Tid = msg.tid, GuildId = Player.getMyGuildId(), Type = (uint)msg.msgType,
        })) Fail(msg, SendFailure.TooLong, "IO Error!");
    }

    void FailLate(long now)
    {
        foreach (var (message, since) in sending.Values.ToList())
            if (now - since > Configs.MESSAGE_SEND_TIMEOUT) Fail(message, SendFailure.TimeOut, "send time out");
    }

    void FailAll()
    {
        foreach (var (message, _) in sending.Values.ToList()) Fail(message, SendFailure.NotConnected, NoLine);
    }

    /// <summary>
    /// Marks a message as failed, once. It stays in <see cref="sending"/> because a late acknowledgement can still arrive.
    /// </summary>
    void Fail(QZMessage msg, int code, string errorInfo)
    {
        if (msg.msgState != MessageState.SENDING) return;
        msg.msgState = MessageState.SEND_FAILED;
        if (!sending.ContainsKey(msg.messageid)) return;
        Save(msg);
        Tell(listener => listener.onSendFailed(msg, code, errorInfo));
    }

    async Task Arrived(MessageReply reply)
    {
        upTime((long)reply.Ctime);
        if ((MessageType)reply.Type is MessageType.SUPPORT_RESPONSE or MessageType.TEAM_JOIN) return;
        void Arrive(QZMessage message) => (message.msgState, message.ctime) = (MessageState.SEND_SUCCESS, (long)reply.Ctime);
        if (sending.Remove(reply.Mid, out var sent))
        {
            Arrive(sent.Message);
            Save(sent.Message);
            Tell(listener => listener.onSendSuccess(sent.Message));
        }
        else if (await messageDao.updateMessage<QZMessage>(reply.Mid, Player.userId, Arrive) is { } stored)
            Tell(listener => listener.onSendSuccess(stored));
    }

    /// <summary>Stores a message in the background. If the store fails, the chat goes on.</summary>
    void Save(QZMessage message)
    {
        if (message.msgType == MessageType.APPLY_GUILD) return;
        messageDao.saveMessage(message, Player.userId, Player.getMyGuildId() is { Length: > 0 } own ? own : message.guildid).Forget();
    }

    // Incoming messages

    void Hear(Package package)
    {
        lastReceiveTime = Environment.TickCount64;
        switch (package.Type)
        {
            case SocketConfigs.PACKAGE_TYPE_MESSAGE_REPLY:
                Arrived(MessageReply.Parser.ParseFrom(package.Data)).Forget();
                break;
            case SocketConfigs.PACKAGE_TYPE_MESSAGE or SocketConfigs.PACKAGE_TYPE_MESSAGE_ONE:
                Hear(Message.Parser.ParseFrom(package.Data), fromService: false);
                break;
            case SocketConfigs.PACKAGE_TYPE_SYSTEM_MESSAGE:
                Hear(Message.Parser.ParseFrom(package.Data), fromService: true);
                break;
        }
    }

    void Hear(Message message, bool fromService)
    {
        if (!IsForPlayer(message)) return;
        if (fromService) message.Type = (uint)MessageType.SYSTEM;
        if (QZMessage.From(message) is not { } received) return;
        var type = received.msgType;
        if (type is MessageType.SUPPORT_RESPONSE or MessageType.TEAM_JOIN)
        {
            if (QZAnswer.Read(type, message.Content) is not { } answer) return;
            (type == MessageType.SUPPORT_RESPONSE ? Helped(received, answer) : Joined(received, answer)).Forget();
            return;
        }
        if (type == MessageType.TEAM_REQUEST && !Player.showTeamMsg) return;
        Save(received);
        upTime(received.ctime);
        if (type == MessageType.APPLY_GUILD && !Player.isManager()) return;
        if (fromService && received is QZSystemMessage { Type: MsgTypes.MSG_REMOVE_MEMBER or MsgTypes.MSG_QUIT_GUILD } gone)
            delRequestMsg(gone.SetUserid, gone.guildid);
        Tell(listener => listener.onReceived(received));
    }

    /// <summary>
    /// Whether a message is for the player or the player's team. After a change of team, messages of the old one can still arrive.
    /// </summary>
    public static bool IsForPlayer(Message message) => message.Tid != "" && (message.Tid == Player.getMyGuildId() || message.Tid == Player.userId);

    async Task Helped(QZMessage message, QZAnswer answer)
    {
        int count = 0;
        await messageDao.answerMessage<QZHelpMessage>(message, answer.MessageId, Player.userId, Player.getMyGuildId(),
            request => count = request.Receive(answer.Count));
        upTime(message.ctime);
        if (count > 0) Tell(listener => listener.onResponseHelp(answer.MessageId, message.fid, count));
    }

    async Task Joined(QZMessage message, QZAnswer answer)
    {
        bool wasFull = false;
        var invitation = await messageDao.answerMessage<QZTeamMessage>(message, answer.MessageId, Player.userId, Player.getMyGuildId(), invitation =>
        {
            wasFull = invitation.JoinCount >= invitation.TeamCount;
            if (!wasFull) invitation.Join(answer.Count, [message.fid]);
        });
        if (invitation is null || wasFull) return;
        DeleteInvitations(invitation.TeamUserList).Forget();
        Tell(listener => listener.onResponseJoinTeam(answer.MessageId, answer.TeamTid, message.fid));
    }

    // Where the next history starts

    /// <summary>
    /// The number of the current connection. Read it before you fetch the history, and pass it to <see cref="CaughtUp"/> afterwards.
    /// </summary>
    public int Connection => connections;

    /// <summary>
    /// Called when the history that was requested on this connection is complete. From then on, live messages move the start of the next
    /// history forward.
    /// </summary>
    public void CaughtUp(int connection, long time)
    {
        caughtUp = connection;
        Store(time);
        if (connection == connections) Store(newest);
    }

    /// <summary>
    /// Notes the time of a live message. It isn't stored before the history is complete, because the next history would then skip the
    /// missed messages.
    /// </summary>
    void upTime(long ctime)
    {
        newest = Math.Max(newest, ctime);
        if (caughtUp == connections) Store(ctime);
    }

    static void Store(long time)
    {
        var (cache, user, guild) = (Player.Cache, Player.userId, Player.getMyGuildId());
        // A time in the far future would hide all later messages.
        long tomorrow = Host.Current.Calendar.Now.AddDays(1).ToUnixTimeMilliseconds();
        if (time > cache.getLastMessageTime(user, guild) && time < tomorrow) cache.updateLastMessageTime(user, guild, time);
    }

    // Players who have left the team

    public void delRequestMsg(string userid, string guildid)
    {
        messageDao.delAllQuitGuildRequestHelpMsg([userid], guildid).Forget();
        DeleteInvitations([userid]).Forget();
    }

    /// <summary>Deletes all invitations of these players, first on the service, then on this device.</summary>
    public async Task DeleteInvitations(List<string> userids)
    {
        var ids = await messageDao.getTeamMid(userids);
        if (ids.Count > 0 && (await Player.delMsg(ids)).IsSucess) await messageDao.deletLocationJoinTeamMsg(ids);
    }
}
