using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Sends the player's messages, reports whether they are acknowledged, and handles those that arrive.</summary>
sealed partial class MsgSocket
{
    const string NotConnectedText = "NetWork is unable or has disconnect with server!";

    /// <summary>Messages that aren't acknowledged yet, by id, with the tick count at which they were sent.</summary>
    readonly Dictionary<string, (QZMessage Message, long Since)> unacknowledged = [];

    /// <summary>The number of the connection during which the history was loaded last.</summary>
    int historyConnection;

    /// <summary>The time of the newest message on the current connection, in Unix milliseconds.</summary>
    long newestMessageTime;

    // Outgoing messages

    /// <param name="isForTeam">True sends to the whole team, false only to the player in <see cref="QZMessage.tid"/>.</param>
    public void Send(bool isForTeam, QZMessage msg)
    {
        // These messages only update the message that they answer, so the player doesn't see whether they arrive.
        bool isAnswer = msg.msgType is MessageType.SUPPORT_RESPONSE or MessageType.TEAM_JOIN;
        // Quotes are escaped as JSON. Don't count the backslashes.
        int length = msg.content.Length - msg.content.AsSpan().Count('\\');
        if (msg.msgType == MessageType.TEXT && length is 0 or > SocketConfigs.MSG_CONTENT_MAX_LENGTH)
        {
            msg.msgState = MessageState.SEND_FAILED;
            NotifyMessageListener(listener =>
                listener.onSendFailed(msg, SendFailure.BadText, $"A text has 1 to {SocketConfigs.MSG_CONTENT_MAX_LENGTH} characters"));
            return;
        }
        msg.msgState = MessageState.SENDING;
        if (!isAnswer)
        {
            if (State == SocketState.Connected) NotifyMessageListener(listener => listener.onStartSend(msg));
            unacknowledged[msg.messageid] = (msg, Environment.TickCount64);
            Save(msg);
        }
        if (State != SocketState.Connected)
        {
            Fail(msg, SendFailure.NotConnected, NotConnectedText);
            return;
        }
        bool isQueued = Send(isForTeam ? SocketConfigs.PACKAGE_TYPE_MESSAGE : SocketConfigs.PACKAGE_TYPE_MESSAGE_ONE, new Message
        {
            AppKey = Guild.guildConfig?.Appkey ?? "", Platform = (uint)Configs.PlatformCode, Mid = msg.messageid, Content = msg.content,
            Fid = msg.fid, Tid = msg.tid, GuildId = Guild.getMyGuildId(), Type = (uint)msg.msgType,
        });
        if (!isQueued) Fail(msg, SendFailure.TooLong, "IO Error!");
    }

    void FailOverdueMessages(long now)
    {
        foreach (var (message, since) in unacknowledged.Values.ToList())
            if (now - since > Configs.MESSAGE_SEND_TIMEOUT) Fail(message, SendFailure.TimeOut, "send time out");
    }

    void FailAllMessages()
    {
        foreach (var (message, _) in unacknowledged.Values.ToList()) Fail(message, SendFailure.NotConnected, NotConnectedText);
    }

    /// <summary>
    /// Marks a message as failed, once. It stays in <see cref="unacknowledged"/> because a late acknowledgement can still arrive.
    /// </summary>
    void Fail(QZMessage msg, int code, string errorInfo)
    {
        if (msg.msgState != MessageState.SENDING) return;
        msg.msgState = MessageState.SEND_FAILED;
        // Answers to other messages fail silently.
        if (!unacknowledged.ContainsKey(msg.messageid)) return;
        Save(msg);
        NotifyMessageListener(listener => listener.onSendFailed(msg, code, errorInfo));
    }

    async Task OnAcknowledged(MessageReply reply)
    {
        // The next history can start after this message.
        UpdateNewestMessageTime((long)reply.Ctime);
        if ((MessageType)reply.Type is MessageType.SUPPORT_RESPONSE or MessageType.TEAM_JOIN) return;
        if (unacknowledged.Remove(reply.Mid, out var sent))
        {
            MarkAsSent(sent.Message);
            Save(sent.Message);
            NotifyMessageListener(listener => listener.onSendSuccess(sent.Message));
        }
        else if (await store.updateMessage<QZMessage>(reply.Mid, Guild.userId, MarkAsSent) is { } stored)
            NotifyMessageListener(listener => listener.onSendSuccess(stored));

        void MarkAsSent(QZMessage message)
        {
            message.msgState = MessageState.SEND_SUCCESS;
            message.ctime = (long)reply.Ctime;
        }
    }

    /// <summary>Stores a message in the background. If the store fails, the chat goes on.</summary>
    void Save(QZMessage message)
    {
        // The history fetches the open applications from the service each time.
        if (message.msgType == MessageType.APPLY_GUILD) return;
        // The player may have left the team since the message was sent.
        string ownTeam = Guild.getMyGuildId();
        store.saveMessage(message, Guild.userId, ownTeam != "" ? ownTeam : message.guildid).Forget();
    }

    // Incoming messages

    void Handle(Package package)
    {
        lastReceiveTime = Environment.TickCount64;
        switch (package.Type)
        {
            case SocketConfigs.PACKAGE_TYPE_MESSAGE_REPLY:
                OnAcknowledged(MessageReply.Parser.ParseFrom(package.Data)).Forget();
                break;
            case SocketConfigs.PACKAGE_TYPE_MESSAGE or SocketConfigs.PACKAGE_TYPE_MESSAGE_ONE:
                Handle(Message.Parser.ParseFrom(package.Data), isFromService: false);
                break;
            case SocketConfigs.PACKAGE_TYPE_SYSTEM_MESSAGE:
                Handle(Message.Parser.ParseFrom(package.Data), isFromService: true);
                break;
        }
    }

    void Handle(Message message, bool isFromService)
    {
        if (!IsForPlayer(message)) return;
        if (isFromService) message.Type = (uint)MessageType.SYSTEM;
        if (QZMessage.From(message) is not { } received) return;
        var type = received.msgType;
        if (type is MessageType.SUPPORT_RESPONSE or MessageType.TEAM_JOIN)
        {
            if (QZAnswer.Read(type, message.Content) is not { } answer) return;
            if (type == MessageType.SUPPORT_RESPONSE) ApplyHelp(received, answer).Forget();
            else ApplyJoin(received, answer).Forget();
            return;
        }
        if (type == MessageType.TEAM_REQUEST && !Guild.showTeamMsg) return;
        Save(received);
        UpdateNewestMessageTime(received.ctime);
        if (type == MessageType.APPLY_GUILD && !Guild.isManager()) return;
        if (isFromService && received is QZSystemMessage { Type: MsgTypes.MSG_REMOVE_MEMBER or MsgTypes.MSG_QUIT_GUILD } notice)
            delRequestMsg(notice.SetUserid, notice.guildid);
        NotifyMessageListener(listener => listener.onReceived(received));
    }

    /// <summary>
    /// Whether a message is for the player or the player's team. After a change of team, messages of the old one can still arrive.
    /// </summary>
    public static bool IsForPlayer(Message message) => message.Tid != "" && (message.Tid == Guild.getMyGuildId() || message.Tid == Guild.userId);

    async Task ApplyHelp(QZMessage message, QZAnswer answer)
    {
        int count = 0;
        await store.answerMessage<QZHelpMessage>(message, answer.MessageId, Guild.userId, Guild.getMyGuildId(),
            request => count = request.Receive(answer.Count));
        UpdateNewestMessageTime(message.ctime);
        if (count > 0) NotifyMessageListener(listener => listener.onResponseHelp(answer.MessageId, message.fid, count));
    }

    async Task ApplyJoin(QZMessage message, QZAnswer answer)
    {
        // Doesn't call UpdateNewestMessageTime: if the next history delivers this answer again, the message store ignores it.
        bool wasFull = false;
        var invitation = await store.answerMessage<QZTeamMessage>(message, answer.MessageId, Guild.userId, Guild.getMyGuildId(), stored =>
        {
            wasFull = stored.JoinCount >= stored.TeamCount;
            if (!wasFull) stored.Join(answer.Count, [message.fid]);
        });
        if (invitation is null || wasFull) return;
        DeleteInvitations(invitation.TeamUserList).Forget();
        NotifyMessageListener(listener => listener.onResponseJoinTeam(answer.MessageId, answer.InviterId, message.fid));
    }

    // Where the next history starts

    /// <summary>
    /// The number of the current connection, counted from 1. Read it before you fetch the history, and pass it to
    /// <see cref="OnHistoryLoaded"/> afterwards.
    /// </summary>
    public int ConnectionNumber { get; private set; }

    /// <summary>
    /// Called when the history that was requested on this connection is complete. From then on, live messages move the start of the next
    /// history forward.
    /// </summary>
    public void OnHistoryLoaded(int connectionNumber, long time)
    {
        historyConnection = connectionNumber;
        SaveLastMessageTime(time);
        // Live messages may have arrived while the history was loading.
        if (connectionNumber == ConnectionNumber) SaveLastMessageTime(newestMessageTime);
    }

    /// <summary>
    /// Remembers the time of the newest live message. It isn't stored before the history is complete, because the next history would then
    /// skip the missed messages.
    /// </summary>
    void UpdateNewestMessageTime(long ctime)
    {
        newestMessageTime = Math.Max(newestMessageTime, ctime);
        if (historyConnection == ConnectionNumber) SaveLastMessageTime(ctime);
    }

    static void SaveLastMessageTime(long time)
    {
        var cache = Guild.Cache;
        string userId = Guild.userId, guildId = Guild.getMyGuildId();
        // A time in the far future would hide all later messages.
        long tomorrow = Host.Current.Calendar.Now.AddDays(1).ToUnixTimeMilliseconds();
        if (time > cache.getLastMessageTime(userId, guildId) && time < tomorrow) cache.updateLastMessageTime(userId, guildId, time);
    }

    // Players who have left the team

    /// <summary>Deletes a player's help requests and invitations.</summary>
    public void delRequestMsg(string userId, string guildId)
    {
        store.delAllQuitGuildRequestHelpMsg([userId], guildId).Forget();
        DeleteInvitations([userId]).Forget();
    }

    /// <summary>Deletes all invitations of these players, first on the service, then on this device.</summary>
    public async Task DeleteInvitations(List<string> userIds)
    {
        var ids = await store.getTeamMid(userIds);
        if (ids.Count > 0 && (await Guild.delMsg(ids)).IsSuccess) await store.deletLocationJoinTeamMsg(ids);
    }
}
