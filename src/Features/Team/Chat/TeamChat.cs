using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The team chat. It is connected while the team's page is open (<see cref="Open"/>, <see cref="Close"/>) and while an announcement waits,
/// and reconnects by itself. Messages from the time in between are loaded with the next connection. Views update on <see cref="Changed"/>.
/// </summary>
public sealed partial class TeamChat : Singleton<TeamChat>, ConnectStateListener, MessageListener
{
    /// <summary>
    /// The number of minutes for which requests for lives stay open. Older ones aren't loaded, nor are older notices about who joined or left.
    /// Texts are loaded whatever their age.
    /// </summary>
    const int HistoryMinutes = 5 * 24 * 60;

    /// <summary>Stands for the current time in requests to the service.</summary>
    const long Now = 0;

    /// <summary>The text ID of the message that a text is too long to be sent.</summary>
    internal const string TextIsTooLong = "ID645";

    const float FirstRetryDelay = 1, MaxRetryDelay = 15;

    readonly Dictionary<string, MessageInfo> messagesById = [];
    bool isConnectionWanted, isPageOpen;
    float retryDelay = FirstRetryDelay;

    /// <summary>Raised when a message was added or has changed; null if any of them may have changed.</summary>
    public event Action<MessageInfo?>? Changed;

    public bool IsConnected { get; private set; }

    /// <summary>Whether the messages have been loaded, even if only those stored on this device. There may be none.</summary>
    public bool IsLoaded { get; private set; }

    static GuildClient Guild => GuildClient.Instance;

    // Connection

    public void Open()
    {
        isPageOpen = true;
        OpenConnection();
    }

    void OpenConnection()
    {
        if (!Guild.IsInit || !Guild.IsGuildMember()) return;
        // When the player opens the chat, connect immediately instead of waiting for the next retry.
        isConnectionWanted = true;
        retryDelay = FirstRetryDelay;
        QZGuildAgent.setConnectListener(this);
        QZGuildAgent.setMessageListener(this);
        Connect();
    }

    void Connect()
    {
        if (isConnectionWanted && QZGuildAgent.isDisconnected()) QZGuildAgent.startConnect();
    }

    public void Close()
    {
        isPageOpen = false;
        DisconnectIfIdle();
    }

    /// <summary>Closes the connection, unless the team's page is open or an announcement waits.</summary>
    void DisconnectIfIdle()
    {
        if (!isConnectionWanted || isPageOpen || announcements.Count > 0) return;
        isConnectionWanted = false;
        IsConnected = false;
        QZGuildAgent.closeConnection();
    }

    /// <summary>Called when the player has joined another team or left the old one. Removes all messages.</summary>
    public void Reset()
    {
        announcements.Clear();
        SaveAnnouncements();
        Close();
        messagesById.Clear();
        IsLoaded = false;
        IsAsking = false;
        NotifyChanged();
    }

    void ConnectStateListener.onStartConnect() { }

    void ConnectStateListener.onConnected()
    {
        IsConnected = true;
        retryDelay = FirstRetryDelay;
        Load();
        SendAnnouncements();
    }

    void ConnectStateListener.onConnectFailed(int code, string msg) => RetryLater();

    void ConnectStateListener.onDisconnected(int code)
    {
        // The service disconnects players who aren't in the team any more.
        Guild.CheckMembership();
        RetryLater();
    }

    void RetryLater()
    {
        if (!isConnectionWanted) return;
        IsConnected = false;
        if (IsLoaded) NotifyChanged();
        else LoadLocal();
        GameController.Instance.After(retryDelay, Connect);
        retryDelay = MathF.Min(retryDelay * 2, MaxRetryDelay);
    }

    // History

    /// <summary>Loads all messages and the notices about who joined or left.</summary>
    internal void Load()
    {
        string teamId = QZGuildAgent.getMyGuild()?.Id ?? "";
        // In milliseconds
        long since = (GameTime.Seconds - HistoryMinutes * 60) * 1000;
        // The answer replaces the messages that are here now. It may lack those that are still being sent or arrive from now on.
        var replaced = messagesById.Values.Where(static info => info.Message.msgState != MessageState.SENDING).ToList();
        // The history comes last. Otherwise lives that a teammate gives while the notices are loading would be missing from their request.
        QZGuildAgent.GetSystemOfflineMsgList(since, (_, _, _, notices) =>
            QZGuildAgent.getAllHistoryMessage(HistoryMinutes, currentTime: Now, (_, _, _, messages) =>
                SetMessages(teamId, replaced, [.. messages ?? [], .. notices ?? []])));
    }

    /// <summary>Without a connection, shows at least the messages that are stored on this device.</summary>
    async void LoadLocal()
    {
        string teamId = QZGuildAgent.getMyGuild()?.Id ?? "";
        List<QZMessage> messages = [];
        try
        {
            messages = await QZGuildAgent.getLocalHistoryMessages(HistoryMinutes, currentTime: Now);
        }
        catch (Exception e)
        {
            Log.Error("team", "The stored messages can't be read", e);
        }
        if (!IsLoaded) SetMessages(teamId, replaced: [], messages);
    }

    /// <param name="replaced">The messages that the new ones replace.</param>
    internal void SetMessages(string teamId, List<MessageInfo> replaced, List<QZMessage> messages)
    {
        if (QZGuildAgent.getMyGuild()?.Id != teamId) return;
        foreach (var info in replaced) messagesById.Remove(info.Id);
        // Delete messages that are too old to be shown. Otherwise loading the chat would take longer every month.
        var expired = messages.FindAll(MessageInfo.IsExpired);
        if (expired.Count > 0) QZGuildAgent.deletLocationMsg(expired.ConvertAll(static message => message.messageid), PlayerData.Id, teamId);
        foreach (var message in messages.Except(expired)) messagesById.TryAdd(message.messageid, new(message));
        foreach (var notice in messages.OfType<QZSystemMessage>()) RemoveRequestsOfFormerMember(notice);
        IsLoaded = true;
        NotifyChanged();
    }

    /// <summary>Returns the messages to show, oldest first. Gifts that the player can claim are at the end.</summary>
    public List<MessageInfo> GetVisibleMessages()
    {
        return messagesById.Values
            .Where(static message => message.IsVisible())
            .OrderBy(static message => message.IsClaimable)
            .ThenBy(static message => message.Message.ctime)
            .ToList();
    }

    void AddMessage(QZMessage message)
    {
        var info = new MessageInfo(message);
        messagesById[message.messageid] = info;
        NotifyChanged(info);
    }

    void NotifyChanged(MessageInfo? info = null)
    {
        TeamModel.UpdateDots();
        Changed?.Invoke(info);
    }

    // Sending and receiving

    /// <summary>Sends a text to the team. It is shown immediately, and pale until it has arrived.</summary>
    public void SendMessg(string text) => Send(new(PlayerCard.ForChat(text, (int)MessageInfo.TextType.TEXT)));

    void Send(QZMessage message)
    {
        QZGuildAgent.sendMessage(message);
        if (message.msgState != MessageState.SEND_FAILED) AddMessage(message);
    }

    void MessageListener.onStartSend(QZMessage msg) { }

    void MessageListener.onSendSuccess(QZMessage msg)
    {
        if (msg is QZHelpMessage)
        {
            OnRequestSent(msg);
            return;
        }
        if (!messagesById.TryGetValue(msg.messageid, out var info)) return;
        if (info.Subject != MessageInfo.TextType.TEXT) OnAnnouncementSent(info);
        NotifyChanged(info);
    }

    void MessageListener.onSendFailed(QZMessage msg, int code, string errorInfo)
    {
        bool isAnnouncement = announcements.ContainsValue(msg);
        if (msg is QZHelpMessage) IsAsking = false;
        if (isAnnouncement) GameController.Instance.After(AnnouncementRetryDelay, SendAnnouncements);
        else if (isPageOpen) UIToast.OnShow(I18N.GetText(code == SendFailure.BadText ? TextIsTooLong : TextId.NoConnection));
        NotifyChanged();
    }

    void MessageListener.onReceived(QZMessage msg)
    {
        var info = new MessageInfo(msg);
        if (!messagesById.TryAdd(msg.messageid, info)) return;
        if (msg is QZSystemMessage notice) OnTeamNotice(notice);
        NotifyChanged(info);
    }

    /// <summary>Removes requests for lives from players who have left the team, because nobody can answer them.</summary>
    void RemoveRequestsOfFormerMember(QZSystemMessage notice)
    {
        if (notice.Type is not (MsgTypes.MSG_REMOVE_MEMBER or MsgTypes.MSG_QUIT_GUILD)) return;
        string formerMemberId = notice.SetUserid;
        var requests = messagesById.Values
            .Where(info => info.Help is not null && info.Message.fid == formerMemberId && info.Message.ctime < notice.ctime).ToList();
        foreach (var request in requests) messagesById.Remove(request.Id);
    }

    void OnTeamNotice(QZSystemMessage notice)
    {
        RemoveRequestsOfFormerMember(notice);
        bool isAboutPlayer = notice.SetUserid == PlayerData.Id;
        if (notice.Type == MsgTypes.MSG_REMOVE_MEMBER && isAboutPlayer) Guild.CheckMembership();
        else Guild.RefreshMyGuild();
    }

    void MessageListener.onResponseJoinTeam(string messageId, string inviterId, string joinerId) { }

    [Obsolete("Use GetVisibleMessages")] public List<MessageInfo> GetMessageAllList() => GetVisibleMessages();
    [Obsolete("Use AskForLives")] public void RequestHelper() => AskForLives();
    [Obsolete("Use GiveLife")] public void ResponseHelper(MessageInfo request, Action<RewardFlight?> callback) => GiveLife(request, callback);
}
