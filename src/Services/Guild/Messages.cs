using Com.Calvaro.Guild.P;
using Google.Protobuf.Collections;
using Microsoft.Data.Sqlite;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// The messages of teams and players. Each is stored first and then sent to the players who are connected. Times increase strictly within a
/// team, so a client that asks for everything after its last message misses none and gets none twice.
/// </summary>
sealed class Messages(Backend backend)
{
    /// <summary>
    /// "mid" is the id of the message, "fid" that of its sender and "tid" that of its recipient. For help requests (type 2), "target" and "received"
    /// are the numbers of lives that were asked for and given, and "next" is when a simulated player may answer. Times are Unix milliseconds.
    /// </summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS messages (
            mid TEXT PRIMARY KEY, fid TEXT NOT NULL, tid TEXT NOT NULL, guild TEXT NOT NULL, type INTEGER NOT NULL, content TEXT NOT NULL,
            ctime INTEGER NOT NULL, status INTEGER NOT NULL DEFAULT 0, target INTEGER NOT NULL DEFAULT 0, received INTEGER NOT NULL DEFAULT 0,
            next INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS messages_tid ON messages (tid, ctime);
        CREATE INDEX IF NOT EXISTS messages_open ON messages (next) WHERE type = 2 AND received < target;
        """;

    // Message types. A player who gives lives sends a gift to the player who asked, and a help answer to the team. The gift delivers the lives,
    // the answer counts them for the request.

    public const uint ChatText = MsgTypes.MSG_TEXT, HelpRequest = MsgTypes.MSG_REQUEST_HELP, SystemNotice = (uint)MessageType.SYSTEM,
        Application = MsgTypes.MSG_APPLY_GUILD, Invitation = MsgTypes.MSG_INVITATION_GUILD, HelpAnswer = MsgTypes.MSG_RESPONSE_HELP,
        Gift = MsgTypes.MSG_SEND_GIFT;

    // Kinds of system notices

    public const int MemberJoined = MsgTypes.MSG_NEW_MEMBER, MemberRemoved = MsgTypes.MSG_REMOVE_MEMBER, MemberLeft = MsgTypes.MSG_QUIT_GUILD,
        TeamDismissed = MsgTypes.MSG_DEL_GUILD, PresidentChanged = MsgTypes.MSG_TRANSFER_GUILD, TeamChanged = MsgTypes.MSG_GUILDINFO_CHANGED,
        ManagerAppointed = MsgTypes.MSG_SET_MANAGER, ManagerDemoted = MsgTypes.MSG_UNSET_MANAGER;

    // Actions on a message

    const uint Collect = HandleMsgAction.READED, Accept = HandleMsgAction.AGREE, Refuse = HandleMsgAction.DISAGREE, Delete = HandleMsgAction.DEL;

    const int MaxContentLength = 16000;
    const int MaxListLength = 5000;

    /// <summary>The most help that one request can ask for.</summary>
    const long MaxHelp = 20;

    /// <summary>Stands for the present time where a message's time is expected.</summary>
    public const long SentNow = long.MaxValue;

    const string SelectMessages = "SELECT mid, fid, tid, guild, type, content, ctime, status, received FROM messages ";

    /// <summary>
    /// The condition for messages that were neither accepted, refused nor deleted. A message's status is the last action on it.
    /// </summary>
    public const string IsOpenCondition = "status < 2";

    static Message Read(SqliteDataReader row) => new()
    {
        Mid = row.GetString(0), Fid = row.GetString(1), Tid = row.GetString(2), GuildId = row.GetString(3), Type = (uint)row.GetInt64(4),
        Content = row.GetString(5), Ctime = (ulong)row.GetInt64(6), Status = (uint)row.GetInt64(7),
    };

    /// <summary>Stores a message and sets its time. Returns false if it was stored before; then it gets its original time.</summary>
    /// <param name="sentAt">When the message was sent, in Unix milliseconds. Simulated players can have sent it earlier.</param>
    public bool Store(Message message, long sentAt = SentNow)
    {
        Refusal.CheckId(message.Mid);
        if (backend.Database.QueryFirst(SelectMessages + "WHERE mid = $1", Read, message.Mid) is { } stored)
        {
            if (stored.Fid != message.Fid) throw new RefusalException(Refusal.Conflict);
            message.Ctime = stored.Ctime;
            return false;
        }
        // SentNow becomes the present time.
        sentAt = Math.Min(sentAt, backend.Clock.Milliseconds);
        long time = NextTimeIn(message.GuildId, sentAt);
        message.Ctime = (ulong)time;
        message.Status = 0;
        long target = message.Type == HelpRequest ? HelpCount(message, "target") : 0;
        backend.Database.Execute(
            "INSERT INTO messages (mid, fid, tid, guild, type, content, ctime, target, next) VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9)",
            message.Mid, message.Fid, message.Tid, message.GuildId, message.Type, Refusal.LimitLength(message.Content, MaxContentLength), time, target,
            target == 0 ? 0 : backend.Simulation.AnswerTime(message.Fid, sentAt));
        if (message.Type == HelpAnswer) ApplyHelp(message, sentAt);
        return true;
    }

    /// <summary>Returns this time, or a later one that no other message of the team has. Without a team, the time stays as it is.</summary>
    long NextTimeIn(string team, long time)
    {
        // "said" is the time of the team's last message.
        long next = backend.Database.QueryNumber("UPDATE teams SET said = max(said + 1, $2) WHERE id = $1 RETURNING said", team, time);
        return next > 0 ? next : time;
    }

    /// <summary>Reads how many lives a message asks for or gives.</summary>
    static long HelpCount(Message message, string key) => Math.Clamp(Json.Number(message.Content, key, 0), 0, MaxHelp);

    /// <summary>Adds the help that an answer gives to the request that it answers.</summary>
    /// <param name="givenAt">When the help was given. The answer's own time can be later, because times increase strictly within a team. The
    /// next helper shouldn't wait for that.</param>
    void ApplyHelp(Message answer, long givenAt)
    {
        string request = Json.Text(answer.Content, "messageId");
        string? asker = backend.Database.QueryText($"SELECT fid FROM messages WHERE mid = $1 AND type = {HelpRequest} AND tid = $2", request, answer.Tid);
        if (asker is null) return;
        backend.Database.Execute("UPDATE messages SET received = min(target, received + $2), next = $3 WHERE mid = $1",
            request, HelpCount(answer, "count"), backend.Simulation.AnswerTime(asker, givenAt));
    }

    public static Message Create(uint type, string from, string to, string guild, string content) =>
        new() { Mid = Guid.NewGuid().ToString(), Type = type, Fid = from, Tid = to, GuildId = guild, Content = content };

    /// <summary>
    /// Tells the team what happened to one of its players. A player who is no longer a member gets this notice, but nothing after it.
    /// </summary>
    public void NotifyTeam(string team, int kind, string uid, long sentAt = SentNow)
    {
        var player = backend.Players.Get(uid);
        string extents = Json.Object(("userName", player.UserName), ("userIcon", player.UserIcon));
        var notice = Create(SystemNotice, uid, team, team, Json.Object(("setUserId", uid), ("showText", ""), ("type", kind), ("extents", extents)));
        Store(notice, sentAt);
        backend.AfterCommit(() =>
        {
            backend.Connections.SendToTeam(team, notice, MessageSocket.SystemNotice);
            if (player.GuildId != team) backend.Connections.RemoveFromTeam(uid, team);
        });
    }

    /// <summary>
    /// Whether players may send this message through the message socket. All others have to be sent as requests, which are checked.
    /// </summary>
    public static bool MayUseSocket(Message message) =>
        message.Type is not (Application or Invitation or Gift) && !(message.Type == SystemNotice && IsServiceNotice(message));

    /// <summary>Handles what players send each other as requests: applications, invitations and gifts.</summary>
    public void Send(Message message)
    {
        var sender = backend.Players.GetSender(message.Fid);
        bool isMember = sender.GuildId != "" && sender.GuildId == message.GuildId;
        switch (message.Type)
        {
            case Application when message.Tid == message.GuildId:
                if (sender.GuildId != "") throw new RefusalException(Refusal.Conflict);
                if (backend.Teams.Find(message.GuildId) is null) throw new RefusalException(Refusal.NoSuchTeam);
                if (!Store(message)) return;
                // Addressed to the team, although only its leaders get it.
                foreach (var leader in backend.Players.MembersOf(message.GuildId).Where(member => Players.IsLeader(member, message.GuildId)))
                    backend.AfterCommit(() => backend.Connections.SendToPlayer(leader.UserId, message, MessageSocket.ToTeam));
                return;

            case Invitation when Players.IsLeader(sender, message.GuildId):
                if (backend.Players.Get(message.Tid).GuildId != "") throw new RefusalException(Refusal.Conflict);
                Store(message);
                return;

            case Gift when isMember && message.Tid != message.Fid:
                if (backend.Players.Get(message.Tid).GuildId != sender.GuildId) throw new RefusalException(Refusal.NotAllowed);
                if (Store(message)) backend.Players.AddHelp(message.Fid, HelpCount(message, "count"));
                return;

            default:
                throw new RefusalException(Refusal.NotAllowed);
        }
    }

    /// <summary>
    /// Whether only the service itself may send this notice: members who join, leave or change their role, and the end of the team.
    /// </summary>
    static bool IsServiceNotice(Message notice) =>
        Json.Number(notice.Content, "type", 0) is >= MemberJoined and <= PresidentChanged or ManagerAppointed or ManagerDemoted;

    /// <summary>Sends a notice from the president or a manager to the team. Notices about members come from the service only.</summary>
    public void SendNotice(Message message)
    {
        var sender = backend.Players.GetSender(message.Fid);
        bool isToOwnTeam = Players.IsLeader(sender, message.GuildId) && message.Tid == message.GuildId;
        if (!isToOwnTeam || IsServiceNotice(message)) throw new RefusalException(Refusal.NotAllowed);
        message.Type = SystemNotice;
        if (Store(message)) backend.AfterCommit(() => backend.Connections.SendToTeam(message.Tid, message, MessageSocket.SystemNotice, except: message.Fid));
    }

    /// <summary>
    /// Returns the messages of these types after a time in Unix milliseconds, oldest first. Accepted, refused and deleted ones are left
    /// out.
    /// </summary>
    public MessageListResponse GetAfter(string tid, RepeatedField<uint> types, ulong time)
    {
        backend.Players.CheckReader(tid);
        return ToResponse(backend.Database.Query(
            SelectMessages + $"WHERE tid = $1 AND ctime > $2 AND {IsOpenCondition} AND type IN (SELECT value FROM json_each($3)) ORDER BY ctime DESC LIMIT $4",
            Read, tid, (long)Math.Min(time, long.MaxValue), ToJsonList(types), MaxListLength));
    }

    /// <summary>
    /// Returns the latest messages, oldest first. Help requests say how much help they have received; fulfilled ones are left out.
    /// </summary>
    public MessageListResponse GetLatest(string team, RepeatedField<uint> types, uint count)
    {
        backend.Players.CheckReader(team);
        return ToResponse(backend.Database.Query(
            SelectMessages + $"""
                WHERE tid = $1 AND {IsOpenCondition} AND (type <> {HelpRequest} OR received < target) AND type IN (SELECT value FROM json_each($2))
                ORDER BY ctime DESC LIMIT $3
                """,
            row =>
            {
                var message = Read(row);
                if (message.Type == HelpRequest) message.Content = Json.WithNumber(message.Content, "received", row.GetInt64(8));
                return message;
            }, team, ToJsonList(types), Page.Size(count)));
    }

    /// <summary>Returns the messages of one type. System notices can be filtered by their kind, too.</summary>
    public MessageListResponse GetByType(string team, uint type, RepeatedField<uint> kinds)
    {
        var all = GetAfter(team, [type], time: 0);
        if (kinds.Count == 0) return all;
        var matching = new MessageListResponse();
        matching.List.AddRange(all.List.Where(message => kinds.Contains((uint)Json.Number(message.Content, "type", 0))));
        return matching;
    }

    static MessageListResponse ToResponse(List<Message> newestFirst)
    {
        newestFirst.Reverse();
        return new() { List = { newestFirst } };
    }

    static string ToJsonList(RepeatedField<uint> types) => $"[{string.Join(',', types.Take(50))}]";

    /// <summary>
    /// Handles several messages. Messages that are gone are skipped, because the games of all members clear the same old invitations.
    /// </summary>
    public void HandleAll(MessageHandleListRequest request)
    {
        foreach (var message in request.List)
            if (IsOpen(message.MessageId)) Handle(message);
    }

    bool IsOpen(string mid) => backend.Database.QueryNumber($"SELECT count(*) FROM messages WHERE mid = $1 AND {IsOpenCondition}", mid) > 0;

    /// <summary>
    /// Collects, accepts, refuses or deletes a message, if this player may. No message can be deleted twice, and games credit a gift only
    /// when its deletion succeeds. So each gift is credited once.
    /// </summary>
    public void Handle(MessageHandleRequest request)
    {
        var player = backend.Players.GetSender(request.UserId);
        var message = backend.Database.QueryFirst(SelectMessages + $"WHERE mid = $1 AND {IsOpenCondition}", Read, request.MessageId)
            ?? throw new RefusalException(Refusal.NotFound);
        bool isRecipient = message.Tid == player.UserId || message.Tid == player.GuildId && player.GuildId != "";
        bool mayHandle = message.Type == Application ? Players.IsLeader(player, message.GuildId) : isRecipient;
        if (!mayHandle) throw new RefusalException(Refusal.NotAllowed);
        switch (request.Action)
        {
            case Collect when message.Status == Collect:
                throw new RefusalException(Refusal.Conflict);
            case Collect or Delete:
                break;
            case Accept when message.Type == Application:
                Admit(backend.Players.Get(message.Fid), message.GuildId);
                break;
            case Accept when message.Type == Invitation:
                Admit(player, message.GuildId);
                break;
            case Refuse when message.Type is Application or Invitation:
                break;
            default:
                throw new RefusalException(Refusal.BadRequest);
        }
        backend.Database.Execute("UPDATE messages SET status = $2 WHERE mid = $1", message.Mid, request.Action);
    }

    void Admit(Player player, string team)
    {
        if (player.GuildId != "") throw new RefusalException(Refusal.Conflict);
        backend.Teams.AddMember(player, team, isInvited: true);
    }

    /// <summary>Deletes applications, invitations and gifts after a year, and all other messages after two months.</summary>
    public void DeleteOld()
    {
        const long day = ServiceClock.Day * 1000L;
        long now = backend.Clock.Milliseconds;
        backend.Database.Execute($"DELETE FROM messages WHERE ctime < $1 AND type NOT IN ({Application}, {Invitation}, {Gift}) OR ctime < $2",
            now - 60 * day, now - 365 * day);
    }

    /// <summary>Deletes all messages of a team that no longer exists.</summary>
    public void DeleteMessagesOf(string team) => backend.Database.Execute("DELETE FROM messages WHERE tid = $1", team);
}
