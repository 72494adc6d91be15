using System.Threading.Tasks;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Sdk;

/// <summary>
/// The chat of the player's team: its live connection, its message store, and the cooldown for help requests. Main thread only.
/// </summary>
public sealed partial class MessageHandler : IDisposable
{
    readonly MessageDao store = new(GuildHandler.Instance.guildConfig?.DataFolder);
    readonly MsgSocket socket;

    /// <summary>
    /// The ids of gifts that were sent without confirmation, by the id of the help request. Sending the gift again with the same id
    /// prevents a second delivery.
    /// </summary>
    readonly Dictionary<string, string> unconfirmedGifts = [];

    public MessageHandler() => socket = new(store);

    /// <summary>Created on first use. Configure the SDK before that.</summary>
    public static MessageHandler Instance => Host.Current.Service<MessageHandler>();

    static GuildHandler Guild => GuildHandler.Instance;

    static long Now => Host.Current.Calendar.Now.ToUnixTimeMilliseconds();

    public void Dispose()
    {
        socket.Dispose();
        store.Dispose();
    }

    /// <summary>The callback gets the ids of deleted invitations, on the main thread.</summary>
    public void setQZDelTeamMsgCallBack(QZDelTeamMsgCallBack? callback) => store.OnInvitationsDeleted = callback;

    public void setConnectListener(ConnectStateListener? connectListener) => socket.ConnectListener = connectListener;

    public void setMessageListener(MessageListener? messageListener) => socket.MessageListener = messageListener;

    public void startConnect() => socket.StartConnect();

    public void closeConnection() => socket.CloseConnection();

    public bool isConnected() => getConnectionState() == SocketState.Connected;

    public bool isDisconnected() => getConnectionState() == SocketState.Disconnected;

    public bool isConnecting() => getConnectionState() == SocketState.Connecting;

    public SocketState getConnectionState() => socket.State;

    public void sendGuildIMMessage(QZMessage msg) => Send(isForTeam: true, Guild.getMyGuildId(), msg);

    public void sendGuildIMMessage(string tid, QZMessage msg) => Send(isForTeam: false, tid, msg);

    void Send(bool isForTeam, string tid, QZMessage msg)
    {
        msg.fid = Guild.userId;
        msg.tid = tid;
        msg.guildid = Guild.getMyGuildId();
        msg.stime = Now;
        msg.ctime = msg.stime;
        socket.Send(isForTeam, msg);
    }

    /// <summary>
    /// Returns the seconds until the player may ask for help again. If the result is 0, this also starts the next cooldown, so call it only
    /// when you are about to send the request.
    /// </summary>
    /// <param name="time">The cooldown in seconds.</param>
    public long getHelpMessageSendTime(long time)
    {
        long now = Now, wait = Guild.Cache.getLastHelpMessageTime(Guild.userId) + time * 1000 - now;
        // Setting the clock back must not make the cooldown longer.
        if (wait > 0) return Math.Min(time, (wait + 999) / 1000);
        Guild.Cache.updateLastHelpMessageTime(Guild.userId, now);
        return 0;
    }

    /// <summary>Helps a team member: sends a gift, which waits on the service, and then tells the team.</summary>
    /// <param name="msg">The help request.</param>
    /// <param name="count">The amount of help, for example the number of lives.</param>
    /// <param name="extension">A text about the helper that the game defines.</param>
    public async Task<ServiceResult> responseHelper(QZHelpMessage? msg, int count, string extension)
    {
        if (!Guild.IsLoggedIn) return new(false, 104, "Please login first!");
        if (!isConnected()) return new(false, 204, "The connection with server had desconnected!");
        if (string.IsNullOrEmpty(msg?.fid)) return new(false, 304, "message is null!");
        if (msg.Target <= msg.Received) return new(false, 305, "this help is completed");
        if (!unconfirmedGifts.TryGetValue(msg.messageid, out string? giftId)) unconfirmedGifts[msg.messageid] = giftId = Guid.NewGuid().ToString();
        string help = GuildHandler.WithExtents(extension, "extentinfo",
            new JProperty("type", msg.HelpType), new JProperty("count", count), new JProperty("fname", Guild.userName));
        var result = await Guild.SendOfflineMsg(msg.fid, Guild.getMyGuildId(), MsgTypes.MSG_SEND_GIFT, help, giftId);
        if (!result.IsSuccess) return result;
        unconfirmedGifts.Remove(msg.messageid);
        await AnnounceHelp(msg, count);
        return result;
    }

    async Task AnnounceHelp(QZHelpMessage msg, int count)
    {
        int neededHelp = Math.Min(count, msg.Target - msg.Received);
        var message = new QZMessage(MessageType.SUPPORT_RESPONSE, ContentFor(neededHelp));
        // Others may have helped in the meantime. Then the stored request needs less help than `msg` says.
        await DefaultOnFailure(store.answerMessage<QZHelpMessage>(message, msg.messageid, Guild.userId, Guild.getMyGuildId(),
            stored => neededHelp = stored.Receive(count)));
        message.content = ContentFor(neededHelp);
        // The gift has been sent already, so tell the team even if the request isn't stored here or the store has failed.
        sendGuildIMMessage(message);

        string ContentFor(int amount) => new QZAnswer(msg.messageid, amount).ToHelpContent(Guild.userName);
    }

    /// <summary>Tells the team or the inviter that the player has joined a squad, and deletes all invitations of its members.</summary>
    internal async Task AnswerInvitation(QZTeamMessage invitation)
    {
        string userId = Guild.userId;
        string content = new QZAnswer(invitation.messageid, Count: 1, invitation.fid, invitation.EndTime).ToJoinContent(Guild.userName);
        var message = new QZMessage(MessageType.TEAM_JOIN, content);
        var updated = await DefaultOnFailure(store.answerMessage<QZTeamMessage>(message, invitation.messageid, userId, Guild.getMyGuildId(),
            stored => stored.Join(count: 1, [userId]))) ?? invitation;
        if (invitation.SendType == QZTeamMessage.ToTeam) sendGuildIMMessage(message);
        if (invitation.SendType == QZTeamMessage.ToMember) sendGuildIMMessage(updated.fid, message);
        socket.DeleteInvitations(updated.TeamUserList).Forget();
    }

    /// <summary>Remembers that the player has answered a help request. Returns true or throws an exception.</summary>
    public async Task<bool> saveRespHelpMessage(QZMessage msg)
    {
        await store.saveRespHelpMessage(msg, Guild.userId, Guild.getMyGuildId(), Now);
        return true;
    }

    public Task<bool> isRspHelpMessage(QZMessage msg) => store.isRspHelpMessage(msg.messageid, Guild.userId);

    /// <summary>Awaits a task of the message store. If the task fails, logs the exception and returns the default value.</summary>
    static async Task<T?> DefaultOnFailure<T>(Task<T> work)
    {
        try
        {
            return await work;
        }
        catch (Exception e)
        {
            Log.Error("online", "The message store has failed", e);
            return default;
        }
    }
}
