using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// The behaviour of simulated players among real ones. They join the teams of real players, answer requests for lives, and chat while a
/// player is connected. Joining and answering have a due time, so everything that became due while the services weren't running is done at
/// the next start.
/// </summary>
sealed class Life(Town town)
{
    /// <summary>The kind of help that the game asks for: lives.</summary>
    public const int Lives = 2;

    const int Second = 1000;
    const int TidyEvery = 3600 * Second, CopyEvery = 600 * Second;
    const int MostJoiners = 30;

    /// <summary>
    /// The number of joiners with which an older team begins when the first real player joins. So others may follow, but not soon.
    /// </summary>
    const int SettledJoiners = 6;

    /// <summary>
    /// The state of a team's chat: when the next message of a simulated player is due, and the possible replies if it answers a real
    /// player.
    /// </summary>
    sealed class Mood
    {
        public long Next;
        public int Unanswered;
        public string[]? Reply;
        public string Name = "";
    }

    readonly Dictionary<string, Mood> moods = [];
    long tidied, copied;
    int turn;

    /// <summary>Advances the simulation. Call this about once a second.</summary>
    public void Tick()
    {
        long now = town.Clock.Milliseconds;
        if (Math.Abs(now - tidied) > TidyEvery)
        {
            tidied = now;
            town.Boards.Tidy();
            town.Rooms.Tidy();
            town.TeamEvents.Tidy();
            town.Mail.Tidy();
            town.TeamBoards.Close();
            town.TeamLevels.Publish();
            TellOfPurchases(now);
        }
        if (Math.Abs(now - copied) > CopyEvery)
        {
            copied = now;
            town.AfterThis(() => town.Data.Copy(isLast: false));
        }
        while (JoinTeams(now) | AnswerRequests(now)) { }
        Talk(now);
    }

    // Joining

    /// <summary>
    /// Returns when the next simulated player joins a team. Three join within half an hour, the ninth joins after three days, the thirtieth
    /// after six weeks.
    /// </summary>
    public static long JoinTime(long last, int joiners)
    {
        int minutes = joiners switch { 0 => 1, 1 => 5, 2 => 20, 3 => 120, _ => 540 + 150 * (joiners - 4) };
        return last + 60L * Second * minutes;
    }

    /// <summary>Called when a real player joins a team. If no real player was in it before, simulated ones begin to join, too.</summary>
    public void Wake(string team) => town.Data.Run("UPDATE teams SET joiners = $2, next = $3 WHERE id = $1 AND next IS NULL",
        team, SettledJoiners, JoinTime(town.Clock.Milliseconds, SettledJoiners));

    bool JoinTeams(long now)
    {
        var due = town.Data.All("SELECT id, joiners, next FROM teams WHERE next <= $1 ORDER BY next LIMIT 50",
            row => (Id: row.GetString(0), Joiners: row.GetInt32(1), Due: row.GetInt64(2)), now);
        foreach (var (id, joiners, time) in due)
        {
            var team = town.Teams.Get(id);
            bool isOpen = team.Type == 1 && team.Count < Teams.Seats && joiners < MostJoiners;
            bool joins = isOpen && Newcomer(team) is { } bot && Enter(bot, id, time);
            long next = joins ? JoinTime(time, joiners + 1) : now + 600 * Second;
            town.Data.Run("UPDATE teams SET joiners = joiners + $2, next = $3 WHERE id = $1", id, joins ? 1 : 0, next);
        }
        return due.Count > 0;
    }

    /// <summary>Picks a player without a team, preferably from the same country. Null if none has the required level.</summary>
    Bot? Newcomer(GuildInfo team)
    {
        var free = town.Data.All("SELECT bot FROM players WHERE bot IS NOT NULL AND team = '' ORDER BY geo <> $1 LIMIT 60",
            row => town.Bots[row.GetInt32(0)], team.Geo.ToUpperInvariant());
        free.RemoveAll(bot => town.Bots.Level(bot, town.Clock.Seconds) < team.Level);
        return free.Count == 0 ? null : free[(int)(town.Bots.Chance(turn++, 30, town.Clock.Seconds) * Math.Min(free.Count, Bots.Locals))];
    }

    bool Enter(Bot bot, string team, long time)
    {
        town.People.Join(bot.Uid, team, Role.Member, time);
        town.Mail.Notice(team, Mail.MemberJoined, bot.Uid, time);
        return true;
    }

    // Helping

    /// <summary>
    /// Returns when the next simulated player answers a request. A real player waits 20 to 90 seconds for each life. A simulated one waits
    /// longer, so that real players can help first.
    /// </summary>
    public long AnswerTime(string asker, long last)
    {
        long seconds = town.BotOf(asker) is null
            ? 20 + (long)(70 * town.Bots.Chance(turn++, 31, last))
            : 240 + (long)(600 * town.Bots.Chance(turn++, 32, last));
        return last + seconds * Second;
    }

    bool AnswerRequests(long now)
    {
        var due = town.Data.All("""
            SELECT mid, fid, tid, content, received, next FROM messages
            WHERE type = 2 AND received < target AND next <= $1 AND status < 2 ORDER BY next LIMIT 50
            """, row => (Mid: row.GetString(0), Asker: row.GetString(1), Team: row.GetString(2), Content: row.GetString(3),
                Received: row.GetInt32(4), Due: row.GetInt64(5)), now);
        foreach (var (mid, asker, team, content, received, time) in due)
        {
            var mates = town.People.In(team);
            var helpers = mates.Select(mate => town.BotOf(mate.UserId)).OfType<Bot>().Where(bot => bot.Uid != asker).ToList();
            if (helpers.Count == 0 || !mates.Exists(mate => mate.UserId == asker))
            {
                town.Data.Run("UPDATE messages SET next = $2 WHERE mid = $1", mid, now + 600 * Second);
                continue;
            }
            // The members take turns.
            var helper = helpers[(mid[0] + received) % helpers.Count];
            if (town.BotOf(asker) is null)
            {
                string gift = town.Cards.Gift(helper, Json.Number(content, "type", Lives));
                town.Mail.Store(Mail.New(Mail.Gift, helper.Uid, asker, team, gift), time);
                town.People.Helped(helper.Uid, 1);
            }
            Say(helper, team, Mail.HelpAnswer, Json.Object(("messageId", mid), ("count", 1), ("fname", helper.Name)), time);
        }
        return due.Count > 0;
    }

    // Sharing

    /// <summary>
    /// Announces purchases by simulated members in the team chat, because each of them brings the real team mates a gift. Members with a
    /// season pass buy it once a month, and some also buy a team pack. Purchases from before the player joined aren't announced, so that
    /// changing teams brings no gifts.
    /// </summary>
    void TellOfPurchases(long now)
    {
        const int pass = 1, cheapestPack = 4, packs = 3, passDays = 20, packDays = 28;
        const double buysPack = 0.3;
        long month = town.Clock.MonthStart();
        var mates = town.Data.All("""
            SELECT mate.bot, mate.team, max(mate.joined, player.joined) FROM players player JOIN players mate ON mate.team = player.team
            WHERE player.bot IS NULL AND player.team <> '' AND mate.bot IS NOT NULL
            """, row => (Bot: town.Bots[row.GetInt32(0)], Team: row.GetString(1), Since: row.GetInt64(2)));
        foreach (var (bot, team, since) in mates)
        {
            if (!bot.HasPass) continue;
            // Early in the month, so that there is time to claim the coins.
            Tell(bot, team, since, pass, "got the Tollery Pass!", Chance(bot, 37) * passDays);
            if (Chance(bot, 38) < buysPack)
                Tell(bot, team, since, cheapestPack - (int)(Chance(bot, 39) * packs), "got the Bronze Team pack!", Chance(bot, 40) * packDays);
        }

        double Chance(Bot bot, int question) => town.Bots.Chance(bot.Number, question, month);

        void Tell(Bot bot, string team, long since, int kind, string text, double day)
        {
            long bought = (month + (long)(day * 86400)) * Second;
            if (bought >= since && bought <= now) TellOnce(bot, team, kind, text, month, bought);
        }
    }

    /// <summary>Sends the team a message of a special kind, such as a purchase, at most once per period.</summary>
    /// <param name="period">When the period began.</param>
    void TellOnce(Bot bot, string team, int kind, string text, long period, long time = long.MaxValue)
    {
        var news = Mail.New(Mail.Line, bot.Uid, team, team, town.Cards.Line(bot, text, kind));
        news.Mid = $"{bot.Uid}-{kind}-{period}";
        if (town.Mail.Store(news, time)) town.AfterThis(() => town.Lines.Tell(team, news, MessageSocket.ToTeam));
    }

    // Talking

    /// <summary>Called when a real player has written in the chat. Sometimes a simulated player replies.</summary>
    public void Heard(Message message)
    {
        if (message.Type != Mail.Line || Json.Number(message.Content, "TextType", 0) != 0) return;
        var mood = MoodOf(message.GuildId);
        mood.Unanswered = 0;
        if (town.Bots.Chance(turn++, 33, (long)message.Ctime) < 0.6)
            Answer(mood, Chatter.ReplyTo(Json.Text(message.Content, "Content")), Json.Text(message.Content, "userName"));
    }

    /// <summary>
    /// Creates earlier chat and a request for lives if the team has been silent for a while. So a player who joins or comes back finds
    /// both.
    /// </summary>
    public void Recall(string team)
    {
        const int lines = 5, minute = 60 * Second, quiet = 3 * 60 * minute, least = 20 * minute;
        long now = town.Clock.Milliseconds;
        // The chat begins after the team's last message, for example the notice that somebody has joined.
        long time = Math.Max(now - quiet, town.Data.Number("SELECT said FROM teams WHERE id = $1", team));
        var mates = BotsIn(team);
        if (mates.Count < 2 || now - time < least) return;
        // Messages about purchases don't count as chat.
        if (town.Data.Number("""
            SELECT count(*) FROM messages WHERE tid = $1 AND type IN (1, 2) AND ctime > $2 AND content NOT GLOB '*"TextType":[1-9]*'
            """, team, now - quiet) > 0) return;
        float pace = (float)(now - time) / quiet;
        int topic = Pick(Chatter.Talk.Length);
        for (int i = 0; i < lines; i++)
        {
            var speaker = mates[Pick(mates.Count)];
            time += (long)((5 + Pick(25)) * minute * pace);
            Say(speaker, team, Mail.Line, town.Cards.Line(speaker, Chatter.Talk[(topic + 7 * i) % Chatter.Talk.Length]), time);
        }
        var asker = mates[Pick(mates.Count)];
        Say(asker, team, Mail.HelpRequest, town.Cards.HelpRequest(asker), now - minute);
    }

    List<Bot> BotsIn(string team) => [.. town.People.In(team).Select(mate => town.BotOf(mate.UserId)).OfType<Bot>()];

    /// <summary>Lets a member welcome a new player.</summary>
    public void Greet(string team, string name) => Answer(MoodOf(team), Chatter.Welcome, name);

    void Answer(Mood mood, string[] reply, string name)
    {
        (mood.Reply, mood.Name) = (reply, name);
        mood.Next = town.Clock.Milliseconds + (4 + (long)(12 * town.Bots.Chance(turn++, 34))) * Second;
    }

    Mood MoodOf(string team) => moods.TryGetValue(team, out var mood)
        ? mood
        : moods[team] = new() { Next = town.Clock.Milliseconds + (20 + (long)(60 * town.Bots.Chance(turn++, 35))) * Second };

    void Talk(long now)
    {
        foreach (string team in town.Lines.Teams()) MoodOf(team);
        foreach (var (team, mood) in moods.ToList())
        {
            if (mood.Next > now) continue;
            // A reply is sent even if the player has disconnected, who then finds it on returning.
            if (mood.Reply is null && !town.Lines.Has(line => line.Team == team))
            {
                moods.Remove(team);
                continue;
            }
            var mates = BotsIn(team);
            if (mates.Count > 0) Speak(mates[Pick(mates.Count)], team, mood);
            // Pauses become longer while no real player writes.
            mood.Next = now + (60 + Pick(180)) * (3L + mood.Unanswered++) / 3 * Second;
        }
    }

    void Speak(Bot bot, string team, Mood mood)
    {
        if (mood.Reply is { } reply)
        {
            Say(bot, team, Mail.Line, town.Cards.Line(bot, string.Format(reply[Pick(reply.Length)], mood.Name)));
            mood.Reply = null;
        }
        else if (Pick(6) == 0 && OpenRequests(team) < 3) Say(bot, team, Mail.HelpRequest, town.Cards.HelpRequest(bot));
        else if (Pick(8) == 0 && town.TeamEvents.HasHeist(team))
            TellOnce(bot, team, kind: 5, "I just completed all of my daily missions!", town.Clock.Seconds / 86400 * 86400);
        else Say(bot, team, Mail.Line, town.Cards.Line(bot, Chatter.Talk[Pick(Chatter.Talk.Length)]));
    }

    long OpenRequests(string team) =>
        town.Data.Number("SELECT count(*) FROM messages WHERE tid = $1 AND type = 2 AND received < target AND status < 2", team);

    int Pick(int count) => (int)(town.Bots.Chance(turn++, 36, town.Clock.Milliseconds) * count);

    void Say(Bot bot, string team, uint type, string content, long time = long.MaxValue)
    {
        var message = Mail.New(type, bot.Uid, team, team, content);
        town.Mail.Store(message, time);
        town.AfterThis(() => town.Lines.Tell(team, message, MessageSocket.ToTeam));
    }
}
