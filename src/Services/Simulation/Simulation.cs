using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// The behaviour of simulated players among real ones. They join the teams of real players, answer requests for lives, and chat while a
/// player is connected. Joining and answering have a due time, so everything that became due while the services weren't running is done at
/// the next start.
/// </summary>
sealed class Simulation(Backend backend)
{
    const int Second = 1000;
    const int MaintenanceInterval = 3600 * Second, BackupInterval = 600 * Second;

    /// <summary>The most simulated players who join a real player's team.</summary>
    const int MaxJoiners = 30;

    /// <summary>How long to wait if nobody can join a team or answer a request now.</summary>
    const int RetryDelay = 600 * Second;

    /// <summary>
    /// The number of joiners that a team of simulated players starts with when the first real player joins. The next simulated one follows
    /// after 14 hours. With 0, three would follow within half an hour, as in a real player's new team.
    /// </summary>
    const int InitialJoinersOfBotTeam = 6;

    /// <summary>
    /// The state of a team's chat: when the next message of a simulated player is due, and the possible replies if it answers a real
    /// player.
    /// </summary>
    sealed class ChatState
    {
        /// <summary>Unix milliseconds.</summary>
        public long NextMessageTime;

        /// <summary>The messages of simulated players since a real one last wrote.</summary>
        public int UnansweredMessages;

        /// <summary>The texts from which the next message is chosen. Null if the next message isn't a reply.</summary>
        public string[]? Replies;

        /// <summary>The name of the player who gets the reply.</summary>
        public string ReplyTo = "";
    }

    readonly Dictionary<string, ChatState> chats = [];
    long lastMaintenance, lastBackup;

    /// <summary>Counts random numbers, so that each decision gets a different one.</summary>
    int randomIndex;

    /// <summary>Advances the simulation. Call this about once a second.</summary>
    public void Tick()
    {
        long now = backend.Clock.Milliseconds;
        // The difference is negative if a tester has put the clock back.
        if (Math.Abs(now - lastMaintenance) > MaintenanceInterval)
        {
            lastMaintenance = now;
            backend.PlayerLeaderboards.DeleteOld();
            backend.Rooms.DeleteOld();
            backend.TeamEvents.DeleteOld();
            backend.Messages.DeleteOld();
            backend.TeamLeaderboards.StoreLastWinners();
            backend.TeamLeagues.Publish();
            AnnouncePurchases(now);
        }
        if (Math.Abs(now - lastBackup) > BackupInterval)
        {
            lastBackup = now;
            backend.AfterCommit(() => backend.Database.BackUp(isLast: false));
        }
        bool haveJoined, haveAnswered;
        do
        {
            // After a long break more is due than one call handles.
            haveJoined = JoinTeams(now);
            haveAnswered = AnswerRequests(now);
        }
        while (haveJoined || haveAnswered);
        UpdateChats(now);
    }

    // Joining

    /// <summary>
    /// Returns when the next simulated player joins a team. Three join within half an hour, the ninth joins after three days, the thirtieth
    /// after six weeks.
    /// </summary>
    /// <param name="last">When the last one joined, in Unix milliseconds.</param>
    /// <param name="joiners">The number of those who have joined so far.</param>
    public static long JoinTime(long last, int joiners)
    {
        int minutes = joiners switch { 0 => 1, 1 => 5, 2 => 20, 3 => 120, _ => 540 + 150 * (joiners - 4) };
        return last + 60L * Second * minutes;
    }

    /// <summary>Called when a real player joins a team. If no real player was in it before, simulated ones begin to join, too.</summary>
    public void LetBotsJoin(string team) => backend.Database.Execute("UPDATE teams SET joiners = $2, next = $3 WHERE id = $1 AND next IS NULL",
        team, InitialJoinersOfBotTeam, JoinTime(backend.Clock.Milliseconds, InitialJoinersOfBotTeam));

    /// <summary>Returns a delay in milliseconds.</summary>
    long RandomDelay(int minSeconds, int maxSeconds, Purpose purpose, long time = 0) =>
        (minSeconds + (long)((maxSeconds - minSeconds) * backend.Bots.SeededRandom(randomIndex++, purpose, time))) * Second;

    /// <summary>Lets simulated players join the teams for which one is due. Returns whether there were any.</summary>
    bool JoinTeams(long now)
    {
        var due = backend.Database.Query("SELECT id, joiners, next FROM teams WHERE next <= $1 ORDER BY next LIMIT 50",
            row => (Id: row.GetString(0), Joiners: row.GetInt32(1), Due: row.GetInt64(2)), now);
        foreach (var (id, joiners, dueTime) in due)
        {
            var team = backend.Teams.Get(id);
            bool isOpen = Teams.IsRecruiting(team) && team.Count < Teams.MaxMembers && joiners < MaxJoiners;
            if (isOpen && FindJoiner(team) is { } bot)
            {
                backend.Players.Join(bot.Uid, id, Role.Member, dueTime);
                backend.Messages.NotifyTeam(id, Messages.MemberJoined, bot.Uid, dueTime);
                backend.Database.Execute("UPDATE teams SET joiners = joiners + 1, next = $2 WHERE id = $1", id, JoinTime(dueTime, joiners + 1));
            }
            else backend.Database.Execute("UPDATE teams SET next = $2 WHERE id = $1", id, now + RetryDelay);
        }
        return due.Count > 0;
    }

    /// <summary>Picks a player without a team, preferably from the same country. Null if none has the required level.</summary>
    Bot? FindJoiner(GuildInfo team)
    {
        var candidates = backend.Database.Query("SELECT bot FROM players WHERE bot IS NOT NULL AND team = '' ORDER BY geo <> $1 LIMIT 60",
            row => backend.Bots[row.GetInt32(0)], team.Geo.ToUpperInvariant());
        candidates.RemoveAll(bot => backend.Bots.Level(bot, backend.Clock.Seconds) < team.Level);
        if (candidates.Count == 0) return null;
        double random = backend.Bots.SeededRandom(randomIndex++, Purpose.Joiner, backend.Clock.Seconds);
        // Those from the same country come first in the list.
        return candidates[(int)(random * Math.Min(candidates.Count, Bots.PlayersPerCountry))];
    }

    // Helping

    /// <summary>
    /// Returns when the next simulated player answers a request. A real player waits 20 to 90 seconds for each life. A simulated one waits
    /// longer, so that real players can help first.
    /// </summary>
    /// <param name="last">When the request was sent or last answered, in Unix milliseconds.</param>
    public long AnswerTime(string asker, long last)
    {
        bool isRealPlayer = backend.BotOf(asker) is null;
        return last + (isRealPlayer
            ? RandomDelay(minSeconds: 20, maxSeconds: 90, Purpose.HelpForRealPlayer, last)
            : RandomDelay(minSeconds: 240, maxSeconds: 840, Purpose.HelpForSimulatedPlayer, last));
    }

    /// <summary>Lets simulated players answer the requests for which an answer is due. Returns whether there were any.</summary>
    bool AnswerRequests(long now)
    {
        var due = backend.Database.Query($"""
            SELECT mid, fid, tid, content, received, next FROM messages
            WHERE type = {Messages.HelpRequest} AND received < target AND next <= $1 AND {Messages.IsOpenCondition} ORDER BY next LIMIT 50
            """, row => (Mid: row.GetString(0), Asker: row.GetString(1), Team: row.GetString(2), Content: row.GetString(3),
                Received: row.GetInt32(4), Due: row.GetInt64(5)), now);
        foreach (var (mid, asker, team, content, received, dueTime) in due)
        {
            var members = backend.Players.MembersOf(team);
            var helpers = members.Select(member => backend.BotOf(member.UserId)).OfType<Bot>().Where(bot => bot.Uid != asker).ToList();
            if (helpers.Count == 0 || !members.Exists(member => member.UserId == asker))
            {
                backend.Database.Execute("UPDATE messages SET next = $2 WHERE mid = $1", mid, now + RetryDelay);
                continue;
            }
            // The members take turns. The first character of the request's id decides who begins.
            var helper = helpers[(mid[0] + received) % helpers.Count];
            bool isRealPlayer = backend.BotOf(asker) is null;
            if (isRealPlayer)
            {
                string gift = backend.BotJson.HelpGift(helper, Json.Number(content, "type", SharedRules.LivesHelpType));
                backend.Messages.Store(Messages.Create(Messages.Gift, from: helper.Uid, to: asker, guild: team, gift), dueTime);
                backend.Players.AddHelp(helper.Uid, count: 1);
            }
            SendMessage(helper, team, Messages.HelpAnswer, Json.Object(("messageId", mid), ("count", 1), ("fname", helper.Name)), dueTime);
        }
        return due.Count > 0;
    }

    // Sharing

    /// <summary>
    /// Announces purchases by simulated members in the team chat, because each of them brings the real teammates a gift. Members with a
    /// season pass buy it once a month, and some also buy a team pack. Purchases from before the player joined aren't announced, so that
    /// changing teams brings no gifts.
    /// </summary>
    void AnnouncePurchases(long now)
    {
        // The last days of the month on which the purchases can be. Passes come early, so that there is time to claim the coins.
        const int lastPassDay = 20, lastPackDay = 28;
        const double packProbability = 0.3;
        ChatKind[] packs = [ChatKind.SmallPack, ChatKind.MediumPack, ChatKind.LargePack];
        long month = backend.Clock.MonthStart();
        var teammates = backend.Database.Query("""
            SELECT mate.bot, mate.team, max(mate.joined, player.joined) FROM players player JOIN players mate ON mate.team = player.team
            WHERE player.bot IS NULL AND player.team <> '' AND mate.bot IS NOT NULL
            """, row => (Bot: backend.Bots[row.GetInt32(0)], Team: row.GetString(1), Since: row.GetInt64(2)));
        // Games replace the texts of these messages by their own.
        foreach (var (bot, team, since) in teammates)
        {
            if (!bot.HasPass) continue;
            Announce(bot, team, since, ChatKind.SeasonPass, "got the Tollery Pass!", Random(bot, Purpose.DayOfPass) * lastPassDay);
            if (Random(bot, Purpose.BuysPack) >= packProbability) continue;
            var pack = packs[(int)(Random(bot, Purpose.KindOfPack) * packs.Length)];
            Announce(bot, team, since, pack, "got the Bronze Team pack!", Random(bot, Purpose.DayOfPack) * lastPackDay);
        }

        double Random(Bot bot, Purpose purpose) => backend.Bots.SeededRandom(bot.Number, purpose, month);

        void Announce(Bot bot, string team, long since, ChatKind kind, string text, double day)
        {
            long bought = (month + (long)(day * ServiceClock.Day)) * Second;
            if (bought >= since && bought <= now) SendOnce(bot, team, kind, text, month, bought);
        }
    }

    /// <summary>Sends the team a message of a special kind, such as a purchase, at most once per period.</summary>
    /// <param name="period">When the period began.</param>
    void SendOnce(Bot bot, string team, ChatKind kind, string text, long period, long time = Messages.SentNow)
    {
        var message = Messages.Create(Messages.ChatText, from: bot.Uid, to: team, guild: team, backend.BotJson.ChatMessage(bot, text, kind));
        message.Mid = $"{bot.Uid}-{(int)kind}-{period}";
        if (backend.Messages.Store(message, time)) backend.AfterCommit(() => backend.Connections.SendToTeam(team, message, MessageSocket.ToTeam));
    }

    // Talking

    /// <summary>Called when a real player has written in the chat. Sometimes a simulated player replies.</summary>
    public void OnChatMessage(Message message)
    {
        if (message.Type != Messages.ChatText || Json.Number(message.Content, "TextType", 0) != (int)ChatKind.Text) return;
        var chat = GetOrAddChat(message.GuildId);
        chat.UnansweredMessages = 0;
        if (backend.Bots.SeededRandom(randomIndex++, Purpose.WhetherToReply, (long)message.Ctime) < 0.6)
            ScheduleReply(chat, ChatTexts.RepliesTo(Json.Text(message.Content, "Content")), Json.Text(message.Content, "userName"));
    }

    /// <summary>
    /// Creates earlier chat and a request for lives if the team has been silent for a while. So a player who joins or comes back finds
    /// both.
    /// </summary>
    public void CreateEarlierChat(string team)
    {
        const int messageCount = 5, minute = 60 * Second, minSilence = 20 * minute;
        const int historyLength = 3 * 60 * minute;
        long now = backend.Clock.Milliseconds;
        // The chat begins after the team's last message, for example the notice that somebody has joined.
        long time = Math.Max(now - historyLength, backend.Database.QueryNumber("SELECT said FROM teams WHERE id = $1", team));
        var bots = BotsIn(team);
        if (bots.Count < 2 || now - time < minSilence || HasChatSince(team, now - historyLength)) return;
        // If the team's last message is less than three hours old, the same number of messages has to fit into a shorter time.
        float timeScale = (float)(now - time) / historyLength;
        int firstText = NextRandom(ChatTexts.SmallTalk.Length);
        for (int i = 0; i < messageCount; i++)
        {
            var speaker = bots[NextRandom(bots.Count)];
            time += (long)((5 + NextRandom(25)) * minute * timeScale);
            string text = ChatTexts.SmallTalk[(firstText + 7 * i) % ChatTexts.SmallTalk.Length];
            SendMessage(speaker, team, Messages.ChatText, backend.BotJson.ChatMessage(speaker, text), time);
        }
        var asker = bots[NextRandom(bots.Count)];
        SendMessage(asker, team, Messages.HelpRequest, backend.BotJson.HelpRequest(asker), now - minute);
    }

    /// <summary>Whether somebody has written or asked for lives since then. Messages about purchases don't count.</summary>
    bool HasChatSince(string team, long time) => backend.Database.QueryNumber($"""
        SELECT count(*) FROM messages WHERE tid = $1 AND type IN ({Messages.ChatText}, {Messages.HelpRequest})
            AND ctime > $2 AND content NOT GLOB '*"TextType":[1-9]*'
        """, team, time) > 0;

    List<Bot> BotsIn(string team) => [.. backend.Players.MembersOf(team).Select(member => backend.BotOf(member.UserId)).OfType<Bot>()];

    /// <summary>Lets a member welcome a new player.</summary>
    public void WelcomeMember(string team, string name) => ScheduleReply(GetOrAddChat(team), ChatTexts.Welcome, name);

    void ScheduleReply(ChatState chat, string[] replies, string name)
    {
        chat.Replies = replies;
        chat.ReplyTo = name;
        chat.NextMessageTime = backend.Clock.Milliseconds + RandomDelay(minSeconds: 4, maxSeconds: 16, Purpose.ReplyDelay);
    }

    ChatState GetOrAddChat(string team)
    {
        if (chats.TryGetValue(team, out var chat)) return chat;
        long firstMessageTime = backend.Clock.Milliseconds + RandomDelay(minSeconds: 20, maxSeconds: 80, Purpose.FirstMessageDelay);
        return chats[team] = new() { NextMessageTime = firstMessageTime };
    }

    void UpdateChats(long now)
    {
        foreach (string team in backend.Connections.ConnectedTeams()) GetOrAddChat(team);
        foreach (var (team, chat) in chats.ToList())
        {
            if (chat.NextMessageTime > now) continue;
            // A reply is sent even if the player has disconnected, who then finds it on returning.
            if (chat.Replies is null && !backend.Connections.Any(connection => connection.Team == team))
            {
                chats.Remove(team);
                continue;
            }
            var bots = BotsIn(team);
            if (bots.Count > 0) SendNextMessage(bots[NextRandom(bots.Count)], team, chat);
            // Pauses become longer while no real player writes.
            chat.NextMessageTime = now + (60 + NextRandom(180)) * (3L + chat.UnansweredMessages) / 3 * Second;
            chat.UnansweredMessages++;
        }
    }

    void SendNextMessage(Bot bot, string team, ChatState chat)
    {
        if (chat.Replies is { } replies)
        {
            string text = string.Format(replies[NextRandom(replies.Length)], chat.ReplyTo);
            SendMessage(bot, team, Messages.ChatText, backend.BotJson.ChatMessage(bot, text));
            chat.Replies = null;
        }
        else if (NextRandom(6) == 0 && CountOpenRequests(team) < 3) SendMessage(bot, team, Messages.HelpRequest, backend.BotJson.HelpRequest(bot));
        else if (NextRandom(8) == 0 && backend.TeamEvents.HasHeist(team))
        {
            long today = backend.Clock.Seconds / ServiceClock.Day * ServiceClock.Day;
            SendOnce(bot, team, ChatKind.HeistTasks, "I just completed all of my daily missions!", period: today);
        }
        else
        {
            string text = ChatTexts.SmallTalk[NextRandom(ChatTexts.SmallTalk.Length)];
            SendMessage(bot, team, Messages.ChatText, backend.BotJson.ChatMessage(bot, text));
        }
    }

    long CountOpenRequests(string team) => backend.Database.QueryNumber($"""
        SELECT count(*) FROM messages WHERE tid = $1 AND type = {Messages.HelpRequest} AND received < target AND {Messages.IsOpenCondition}
        """, team);

    int NextRandom(int count) => (int)(backend.Bots.SeededRandom(randomIndex++, Purpose.Chat, backend.Clock.Milliseconds) * count);

    void SendMessage(Bot bot, string team, uint type, string content, long time = Messages.SentNow)
    {
        var message = Messages.Create(type, from: bot.Uid, to: team, guild: team, content);
        backend.Messages.Store(message, time);
        backend.AfterCommit(() => backend.Connections.SendToTeam(team, message, MessageSocket.ToTeam));
    }
}
