using Com.Calvaro.Guild.P;
using Google.Protobuf.Collections;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services;

/// <summary>
/// The messages of teams and players. Each is stored first and then sent to the players who are connected. Times increase strictly within a
/// team, so a client that asks for everything after its last message misses none and gets none twice.
/// </summary>
sealed class Mail(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS messages (
            mid TEXT PRIMARY KEY, fid TEXT NOT NULL, tid TEXT NOT NULL, guild TEXT NOT NULL, type INTEGER NOT NULL, content TEXT NOT NULL,
            ctime INTEGER NOT NULL, status INTEGER NOT NULL DEFAULT 0, target INTEGER NOT NULL DEFAULT 0, received INTEGER NOT NULL DEFAULT 0,
            next INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS messages_tid ON messages (tid, ctime);
        CREATE INDEX IF NOT EXISTS messages_open ON messages (next) WHERE type = 2 AND received < target;
        """;

    // Message types

    public const uint Line = 1, HelpRequest = 2, SystemNotice = 100, Application = 108, Invitation = 109, HelpAnswer = 110, Gift = 111;

    // Kinds of system notices

    public const int MemberJoined = 101, MemberRemoved = 102, MemberLeft = 103, TeamGone = 104, PresidentChanged = 105, TeamChanged = 106,
        ManagerNamed = 107, ManagerNoMore = 150;

    // Actions on a message

    const uint Collect = 1, Accept = 2, Refuse = 3, Delete = 4;

    const int LongestContent = 16000;
    const int LongestList = 5000;

    /// <summary>The most help that one request can ask for.</summary>
    const long MostHelp = 20;

    const string Columns = "SELECT mid, fid, tid, guild, type, content, ctime, status, received FROM messages ";

    static Message Read(SqliteDataReader row) => new()
    {
        Mid = row.GetString(0), Fid = row.GetString(1), Tid = row.GetString(2), GuildId = row.GetString(3), Type = (uint)row.GetInt64(4),
        Content = row.GetString(5), Ctime = (ulong)row.GetInt64(6), Status = (uint)row.GetInt64(7),
    };

    /// <summary>Stores a message and sets its time. Returns false if it was stored before; then it gets its original time.</summary>
    /// <param name="at">When the message was sent, in Unix milliseconds, if a simulated player sent it earlier. Never later than
    /// now.</param>
    public bool Store(Message message, long at = long.MaxValue)
    {
        Refusal.UnlessId(message.Mid);
        if (town.Data.First(Columns + "WHERE mid = $1", Read, message.Mid) is { } stored)
        {
            message.Ctime = stored.Ctime;
            return stored.Fid == message.Fid ? false : throw new Refusal(Refusal.Conflict);
        }
        long now = Math.Min(town.Clock.Milliseconds, at);
        long said = town.Data.Number("UPDATE teams SET said = max(said + 1, $2) WHERE id = $1 RETURNING said", message.GuildId, now);
        long time = said > 0 ? said : now;
        message.Ctime = (ulong)time;
        message.Status = 0;
        long target = message.Type == HelpRequest ? Math.Clamp(Json.Number(message.Content, "target", 0), 0, MostHelp) : 0;
        town.Data.Run(
            "INSERT INTO messages (mid, fid, tid, guild, type, content, ctime, target, next) VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9)",
            message.Mid, message.Fid, message.Tid, message.GuildId, message.Type, Refusal.IfLonger(message.Content, LongestContent), time, target,
            target == 0 ? 0 : town.Life.AnswerTime(message.Fid, now));
        if (message.Type == HelpAnswer) Count(message, now);
        return true;
    }

    /// <summary>Adds the help that an answer gives to the request that it answers.</summary>
    /// <param name="now">When the help was given. The answer's own time can be later, because times increase strictly within a team. The
    /// next helper shouldn't wait for that.</param>
    void Count(Message answer, long now)
    {
        string request = Json.Text(answer.Content, "messageId");
        if (town.Data.Text("SELECT fid FROM messages WHERE mid = $1 AND type = 2 AND tid = $2", request, answer.Tid) is { } asker)
            town.Data.Run("UPDATE messages SET received = min(target, received + $2), next = $3 WHERE mid = $1", request,
                Math.Clamp(Json.Number(answer.Content, "count", 0), 0, MostHelp), town.Life.AnswerTime(asker, now));
    }

    public static Message New(uint type, string from, string to, string guild, string content) =>
        new() { Mid = Guid.NewGuid().ToString(), Type = type, Fid = from, Tid = to, GuildId = guild, Content = content };

    /// <summary>
    /// Tells the team what happened to one of its players. A player who is no longer a member gets this notice, but nothing after it.
    /// </summary>
    public void Notice(string team, int kind, string about, long at = long.MaxValue)
    {
        var player = town.People.Get(about);
        string extents = Json.Object(("userName", player.UserName), ("userIcon", player.UserIcon));
        var notice = New(SystemNotice, about, team, team, Json.Object(("setUserId", about), ("showText", ""), ("type", kind), ("extents", extents)));
        Store(notice, at);
        town.AfterThis(() =>
        {
            town.Lines.Tell(team, notice, MessageSocket.Notice);
            if (player.GuildId != team) town.Lines.Leave(about, team);
        });
    }

    /// <summary>
    /// Whether players may send this message through the message socket. All others have to be sent as requests, which are checked.
    /// </summary>
    public static bool IsTalk(Message message) =>
        message.Type is not (Application or Invitation or Gift) && !(message.Type == SystemNotice && IsNews(message));

    /// <summary>Handles what players send each other as requests: applications, invitations and gifts.</summary>
    public void Send(Message message)
    {
        var from = town.People.Acting(message.Fid);
        bool isMember = from.GuildId != "" && from.GuildId == message.GuildId;
        switch (message.Type)
        {
            case Application when message.Tid == message.GuildId:
                if (from.GuildId != "") throw new Refusal(Refusal.Conflict);
                town.Teams.Get(message.GuildId);
                if (!Store(message)) return;
                foreach (var manager in town.People.In(message.GuildId).Where(member => (Role)member.Role is Role.President or Role.Manager))
                    town.AfterThis(() => town.Lines.TellOne(manager.UserId, message, MessageSocket.ToTeam));
                return;

            case Invitation when isMember && (Role)from.Role is Role.President or Role.Manager:
                if (town.People.Get(message.Tid).GuildId != "") throw new Refusal(Refusal.Conflict);
                Store(message);
                return;

            case Gift when isMember && message.Tid != message.Fid:
                if (town.People.Get(message.Tid).GuildId != from.GuildId) throw new Refusal(Refusal.NotAllowed);
                if (Store(message)) town.People.Helped(message.Fid, Math.Clamp(Json.Number(message.Content, "count", 0), 0, MostHelp));
                return;

            default:
                throw new Refusal(Refusal.NotAllowed);
        }
    }

    /// <summary>
    /// Whether only the service itself may send this notice: members who join, leave or change their role, and the end of the team.
    /// </summary>
    static bool IsNews(Message notice) =>
        Json.Number(notice.Content, "type", 0) is >= MemberJoined and <= PresidentChanged or ManagerNamed or ManagerNoMore;

    /// <summary>Sends a notice from the president or a manager to the team. Notices about members come from the service only.</summary>
    public void SendNotice(Message message)
    {
        var from = town.People.Acting(message.Fid);
        bool isLeader = from.GuildId != "" && from.GuildId == message.GuildId && (Role)from.Role is Role.President or Role.Manager;
        if (!isLeader || message.Tid != message.GuildId || IsNews(message)) throw new Refusal(Refusal.NotAllowed);
        message.Type = SystemNotice;
        if (Store(message)) town.AfterThis(() => town.Lines.Tell(message.Tid, message, MessageSocket.Notice, except: message.Fid));
    }

    /// <summary>
    /// Returns the messages of these types after a time in Unix milliseconds, oldest first. Accepted, refused and deleted ones are left
    /// out.
    /// </summary>
    public MessageListResponse After(string tid, RepeatedField<uint> types, ulong time)
    {
        town.People.MayRead(tid);
        return Answer(town.Data.All(
            Columns + "WHERE tid = $1 AND ctime > $2 AND status < 2 AND type IN (SELECT value FROM json_each($3)) ORDER BY ctime DESC LIMIT $4",
            Read, tid, (long)Math.Min(time, long.MaxValue), ListOf(types), LongestList));
    }

    /// <summary>
    /// Returns the latest messages, oldest first. Help requests say how much help they have received; fulfilled ones are left out.
    /// </summary>
    public MessageListResponse Latest(string team, RepeatedField<uint> types, uint count)
    {
        town.People.MayRead(team);
        return Answer(town.Data.All(
            Columns + """
                WHERE tid = $1 AND status < 2 AND (type <> 2 OR received < target) AND type IN (SELECT value FROM json_each($2))
                ORDER BY ctime DESC LIMIT $3
                """,
            row =>
            {
                var message = Read(row);
                if (message.Type == HelpRequest) message.Content = Json.With(message.Content, "received", row.GetInt64(8));
                return message;
            }, team, ListOf(types), Page.Size(count)));
    }

    /// <summary>Returns the messages of one type. System notices can be filtered by their kind, too.</summary>
    public MessageListResponse OfKind(string team, uint type, RepeatedField<uint> kinds)
    {
        var all = After(team, [type], 0);
        if (kinds.Count == 0) return all;
        var some = new MessageListResponse();
        some.List.AddRange(all.List.Where(message => kinds.Contains((uint)Json.Number(message.Content, "type", 0))));
        return some;
    }

    static MessageListResponse Answer(List<Message> newestFirst)
    {
        newestFirst.Reverse();
        return new() { List = { newestFirst } };
    }

    static string ListOf(RepeatedField<uint> types) => $"[{string.Join(',', types.Take(50))}]";

    /// <summary>
    /// Handles several messages. Messages that are gone are skipped, because the games of all members clear the same old invitations.
    /// </summary>
    public void HandleAll(MessageHandleListRequest wish)
    {
        foreach (var one in wish.List)
            if (IsThere(one.MessageId)) Handle(one);
    }

    bool IsThere(string mid) => town.Data.Number("SELECT count(*) FROM messages WHERE mid = $1 AND status < 2", mid) > 0;

    /// <summary>
    /// Collects, accepts, refuses or deletes a message, if this player may. No message can be deleted twice, so a gift that is credited
    /// when its deletion succeeds is credited once.
    /// </summary>
    public void Handle(MessageHandleRequest wish)
    {
        var by = town.People.Acting(wish.UserId);
        var message = town.Data.First(Columns + "WHERE mid = $1 AND status < 2", Read, wish.MessageId) ?? throw new Refusal(Refusal.Unknown);
        bool isLeader = by.GuildId == message.GuildId && (Role)by.Role is Role.President or Role.Manager;
        bool isOwn = message.Tid == by.UserId || message.Tid == by.GuildId && by.GuildId != "";
        if (!(message.Type == Application ? isLeader : isOwn)) throw new Refusal(Refusal.NotAllowed);
        switch (wish.Action)
        {
            case Collect when message.Status != 0:
                throw new Refusal(Refusal.Conflict);
            case Collect or Delete:
                break;
            case Accept when message.Type == Application:
                Admit(town.People.Get(message.Fid), message.GuildId);
                break;
            case Accept when message.Type == Invitation && message.Tid == by.UserId:
                Admit(by, message.GuildId);
                break;
            case Accept or Refuse when message.Type is Application or Invitation:
                break;
            default:
                throw new Refusal(Refusal.BadRequest);
        }
        town.Data.Run("UPDATE messages SET status = $2 WHERE mid = $1", message.Mid, wish.Action);
    }

    void Admit(Player player, string team)
    {
        if (player.GuildId != "") throw new Refusal(Refusal.Conflict);
        town.Teams.Enter(player, team, invited: true);
    }

    /// <summary>Deletes applications, invitations and gifts after a year, and all other messages after two months.</summary>
    public void Tidy()
    {
        const long day = 86_400_000;
        long now = town.Clock.Milliseconds;
        town.Data.Run("DELETE FROM messages WHERE ctime < $1 AND type NOT IN (108, 109, 111) OR ctime < $2", now - 60 * day, now - 365 * day);
    }

    /// <summary>Deletes all messages of a team that no longer exists.</summary>
    public void Forget(string team) => town.Data.Run("DELETE FROM messages WHERE tid = $1", team);
}
