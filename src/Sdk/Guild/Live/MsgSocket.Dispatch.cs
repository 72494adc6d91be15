using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>What is said over the line: own messages until they have arrived, and those of others.</summary>
sealed partial class MsgSocket
{
    const string NoLine = "NetWork is unable or has disconnect with server!";

    /// <summary>Sent and not yet acknowledged, with the time since when.</summary>
    readonly Dictionary<string, (QZMessage Message, long Since)> sending = [];

    int connections, caughtUp;
    long newest;

    // Own messages

    /// <param name="toTeam">Or only to the player in its <see cref="QZMessage.tid"/>.</param>
    public void Send(bool toTeam, QZMessage msg)
    {
        // Answers change the message that they answer; nobody waits for what becomes of them.
        bool isAnswer = msg.msgType is MessageType.SUPPORT_RESPONSE or MessageType.TEAM_JOIN;
        // A quote that JSON has escaped is one character to whoever has written it.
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

    /// <summary>A failed message stays among those being sent, as its acknowledgement may only be late. It fails once.</summary>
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

    /// <summary>Without a store the team can still talk.</summary>
    void Save(QZMessage message)
    {
        if (message.msgType == MessageType.APPLY_GUILD) return;
        messageDao.saveMessage(message, Player.userId, Player.getMyGuildId() is { Length: > 0 } own ? own : message.guildid).Forget();
    }

    // What comes in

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

    /// <summary>After a change of team the old one's messages may still be on their way.</summary>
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

    // Where the next history begins

    /// <summary>Call it before asking for the history, and hand the result to <see cref="CaughtUp"/> when it is there.</summary>
    public int Connection => connections;

    /// <summary>A history that was asked for on this connection is complete; from now on live messages carry on from it.</summary>
    public void CaughtUp(int connection, long time)
    {
        caughtUp = connection;
        Store(time);
        if (connection == connections) Store(newest);
    }

    /// <summary>Until the history of this connection is complete, a message that came live must not hide those missed before.</summary>
    void upTime(long ctime)
    {
        newest = Math.Max(newest, ctime);
        if (caughtUp == connections) Store(ctime);
    }

    static void Store(long time)
    {
        var (cache, user, guild) = (Player.Cache, Player.userId, Player.getMyGuildId());
        // A time from the far future would hide everything that is still to come.
        long tomorrow = Host.Current.Calendar.Now.AddDays(1).ToUnixTimeMilliseconds();
        if (time > cache.getLastMessageTime(user, guild) && time < tomorrow) cache.updateLastMessageTime(user, guild, time);
    }

    // Players who have left

    public void delRequestMsg(string userid, string guildid)
    {
        messageDao.delAllQuitGuildRequestHelpMsg([userid], guildid).Forget();
        DeleteInvitations([userid]).Forget();
    }

    /// <summary>All invitations of these players, on the service first.</summary>
    public async Task DeleteInvitations(List<string> userids)
    {
        var ids = await messageDao.getTeamMid(userids);
        if (ids.Count > 0 && (await Player.delMsg(ids)).IsSucess) await messageDao.deletLocationJoinTeamMsg(ids);
    }
}
