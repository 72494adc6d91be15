using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The team chat. It is connected while the team's page is open (<see cref="Open"/>, <see cref="Close"/>) and while an announcement waits,
/// and reconnects by itself. Messages from the time in between are loaded with the next connection. Views update on <see cref="Changed"/>.
/// </summary>
public sealed partial class TeamChat : Singleton<TeamChat>, ConnectStateListener, MessageListener
{
    /// <summary>
    /// The number of minutes for which requests for lives stay open. Notices about who joined or left are loaded for the same time, and
    /// texts without this limit.
    /// </summary>
    const int HistoryMinutes = 7200;

    const float FirstPause = 1, LongestPause = 15;

    readonly Dictionary<string, MessageInfo> messagelist = [];
    bool isOpen, isWatched;
    float pause = FirstPause;

    /// <summary>Raised when a message was added or has changed; null if any of them may have changed.</summary>
    public event Action<MessageInfo?>? Changed;

    public bool IsConnected { get; private set; }

    /// <summary>Whether there are messages to show, even if only those stored on this device.</summary>
    public bool IsLoaded { get; private set; }

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    // Connection

    public void Open()
    {
        isWatched = true;
        Call();
    }

    void Call()
    {
        if (!Guild.IsInit || !Guild.IsGuildMember()) return;
        // When the player opens the chat, connect immediately instead of waiting for the next retry.
        (isOpen, pause) = (true, FirstPause);
        QZGuildAgent.setConnectListener(this);
        QZGuildAgent.setMessageListener(this);
        Connect();
    }

    void Connect()
    {
        if (isOpen && QZGuildAgent.isDisconnected()) QZGuildAgent.startConnect();
    }

    public void Close()
    {
        isWatched = false;
        HangUp();
    }

    /// <summary>Closes the connection, unless the team's page is open or an announcement waits.</summary>
    void HangUp()
    {
        if (!isOpen || isWatched || announcements.Count > 0) return;
        isOpen = IsConnected = false;
        QZGuildAgent.closeConnection();
    }

    /// <summary>Called when the player has joined another team or left the old one. Removes all messages.</summary>
    public void Forget()
    {
        announcements.Clear();
        KeepNews();
        Close();
        messagelist.Clear();
        (IsLoaded, IsAsking) = (false, false);
        Tell();
    }

    void ConnectStateListener.onStartConnect() { }

    void ConnectStateListener.onConnected()
    {
        (IsConnected, pause) = (true, FirstPause);
        Load();
        SendAnnouncements();
    }

    void ConnectStateListener.onConnectFailed(int code, string msg) => TryAgain();

    void ConnectStateListener.onDisconnected(int code)
    {
        // The service disconnects players who aren't in the team any more.
        Guild.CheckMembership();
        TryAgain();
    }

    void TryAgain()
    {
        if (!isOpen) return;
        IsConnected = false;
        if (IsLoaded) Tell();
        else LoadLocal();
        GameController.Instance.After(pause, Connect);
        pause = MathF.Min(pause * 2, LongestPause);
    }

    // History

    /// <summary>Loads all messages and the notices about who joined or left.</summary>
    internal void Load()
    {
        string team = QZGuildAgent.getMyGuild()?.Id ?? "";
        long since = (GameTime.Seconds - HistoryMinutes * 60) * 1000;
        // Only replace older messages. One that arrives from now on may be missing in the answer.
        var before = messagelist.Values.Where(static info => info.Message.msgState != MessageState.SENDING).ToList();
        QZGuildAgent.getAllHistoryMessage(HistoryMinutes, 0, (_, _, _, messages) =>
            QZGuildAgent.GetSystemOfflineMsgList(since, (_, _, _, notices) => Fill(team, before, [.. messages ?? [], .. notices ?? []])));
    }

    async void LoadLocal()
    {
        string team = QZGuildAgent.getMyGuild()?.Id ?? "";
        List<QZMessage> messages = [];
        try
        {
            messages = await QZGuildAgent.getLocalHistoryMessages(HistoryMinutes, 0);
        }
        catch (Exception e)
        {
            Log.Error("team", "What was said can't be read", e);
        }
        if (!IsLoaded) Fill(team, [], messages);
    }

    /// <param name="before">The messages that the new ones replace.</param>
    internal void Fill(string team, List<MessageInfo> before, List<QZMessage> messages)
    {
        if (QZGuildAgent.getMyGuild()?.Id != team) return;
        foreach (var info in before) messagelist.Remove(info.Id);
        // Delete messages that are too old to be shown. Otherwise loading the chat would take longer every month.
        var past = messages.FindAll(MessageInfo.IsPast);
        if (past.Count > 0) QZGuildAgent.deletLocationMsg(past.ConvertAll(static message => message.messageid), Guild.GetUserId, team);
        foreach (var message in messages.Except(past)) messagelist.TryAdd(message.messageid, new(message));
        foreach (var notice in messages.OfType<QZSystemMessage>()) DropRequests(notice);
        IsLoaded = true;
        Tell();
    }

    /// <summary>Returns the messages to show, oldest first. Gifts that the player can claim are at the end.</summary>
    public List<MessageInfo> GetMessageAllList()
    {
        long now = GameTime.Seconds;
        return
        [
            .. messagelist.Values.Where(info => info.IsShown(now)).OrderBy(static info => info.IsPending).ThenBy(static info => info.Message.ctime),
        ];
    }

    void Tell(MessageInfo? info = null)
    {
        TeamModel.UpdateDots();
        Changed?.Invoke(info);
    }

    // Sending and receiving

    /// <summary>Sends a text to the team. It is shown immediately, and pale until it has arrived.</summary>
    public void SendMessg(string text) => Send(new(PlayerCard.InChat(text, (int)MessageInfo.TextType.TEXT)));

    void Send(QZMessage message)
    {
        QZGuildAgent.sendMessage(message);
        if (message.msgState != MessageState.SEND_FAILED) Tell(messagelist[message.messageid] = new(message));
    }

    void MessageListener.onStartSend(QZMessage msg) { }

    void MessageListener.onSendSuccess(QZMessage msg)
    {
        if (msg is QZHelpMessage) Asked(msg);
        else if (messagelist.TryGetValue(msg.messageid, out var info))
        {
            if (info.Text != MessageInfo.TextType.TEXT) Announced(info);
            Tell(info);
        }
    }

    void MessageListener.onSendFailed(QZMessage msg, int code, string errorInfo)
    {
        bool isAnnouncement = announcements.ContainsValue(msg);
        if (msg is QZHelpMessage) IsAsking = false;
        if (isAnnouncement) GameController.Instance.After(AnnounceAgain, SendAnnouncements);
        else if (isWatched) UITipView.OnShow(I18N.GetText(code == SendFailure.BadText ? "ID645" : "ID718"));
        Tell();
    }

    void MessageListener.onReceived(QZMessage msg)
    {
        if (!messagelist.TryAdd(msg.messageid, new(msg))) return;
        if (msg is QZSystemMessage notice) Happened(notice);
        Tell(messagelist.GetValueOrDefault(msg.messageid));
    }

    /// <summary>Removes requests for lives from players who have left the team, because nobody can answer them.</summary>
    void DropRequests(QZSystemMessage notice)
    {
        if (notice.Type is not (MsgTypes.MSG_REMOVE_MEMBER or MsgTypes.MSG_QUIT_GUILD)) return;
        var dropped = messagelist.Values
            .Where(info => info.Help is not null && info.Message.fid == notice.SetUserid && info.Message.ctime < notice.ctime).ToList();
        foreach (var request in dropped) messagelist.Remove(request.Id);
    }

    void Happened(QZSystemMessage notice)
    {
        DropRequests(notice);
        if (notice.Type == MsgTypes.MSG_REMOVE_MEMBER && notice.SetUserid == Guild.GetUserId) Guild.CheckMembership();
        else Guild.RefreshMyGuild();
    }

    void MessageListener.onResponseJoinTeam(string msgid, string teamtid, string fid) { }

    static readonly string[] mates = ["Momo", "Ingrid", "Felix", "Valentina", "Otis", "Hugo", "安娜", "Ravi", "Lena"];

    /// <summary>For pictures: fills the chat with messages.</summary>
    internal void Pretend(int more = 0)
    {
        (IsLoaded, IsConnected) = (true, true);
        messagelist.Clear();
        string own = Guild.GetUserId;
        for (int i = 0; i < more; i++) Say(i % 7 == 0 ? own : $"{i % 9}", new(Card(i, string.Join(' ', Enumerable.Repeat("777", 1 + i * 7 % 24)))));
        Say("1", new QZSystemMessage("1", MsgTypes.MSG_NEW_MEMBER, "", Card(1)));
        Say("2", new(Card(2, "Good morning, camp!")));
        Say("3", new(Card(3, "Level 212 is done at last! Keep two places of the tray free until the clock has come.")));
        Say(own, new(Card(4, "Thanks, that helped :)")));
        Say(own, new QZHelpMessage(Lives, AskedFor, Card(4)) { Received = 2 });
        Say("5", new QZHelpMessage(Lives, AskedFor, Card(5)) { Received = 1 });
        Say("6", new(Card(6, "", MessageInfo.TextType.VaultHeist)));
        Say("7", new(Card(7, "", MessageInfo.TextType.Pass)));
        Say("8", new(Card(8, "", MessageInfo.TextType.GiftOffer_1)));
        Tell();

        void Say(string from, QZMessage message)
        {
            (message.fid, message.ctime, message.msgState) = (from, (GameTime.Seconds - 9000) * 1000 + messagelist.Count, MessageState.SEND_SUCCESS);
            messagelist[message.messageid] = new(message);
        }

        static string Card(int who, string text = "", MessageInfo.TextType kind = 0) => $$"""
            {
                "userName": "{{mates[who % mates.Length]}}", "userIcon": "{{who % 12 + 1}}", "Content": "{{text}}", "TextType": {{(int)kind}},
                "FrontNameSolt": {{who % 3}}, "HeadFrameIcon": {{who % 3}}, "UserBadge": 0
            }
            """;
    }
}
