using System.Buffers;
using System.Buffers.Text;
using System.Text;
using System.Threading.Tasks;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using SQLitePCL;

namespace Tumbletray.Sdk;

/// <summary>The messages stored on this device, separately for each player who uses it. The tasks fail if the database fails.</summary>
sealed partial class MessageDao(string? folder) : IDisposable
{
    const string Columns = "mid, fid, tid, userid, guildid, content, msgtype, msgstate, ctime";
    const string Parameters = "$mid, $fid, $tid, $userid, $guildid, $content, $msgtype, $msgstate, $ctime";

    /// <summary>Message types, as texts for SQL statements.</summary>
    const string HelpRequest = "2", HelpAnswer = "110", Invitation = "202", InvitationAnswer = "210";

    const string UpdateStatement = "UPDATE Message SET ctime = $ctime, msgstate = $msgstate, content = $content WHERE mid = $mid AND userid = $userid";

    /// <summary>
    /// The state of an answer that is already included in the message it answers. It stays stored because the history can deliver it again.
    /// </summary>
    const int AppliedState = 4;

    readonly DatabaseManager manager = new(folder);

    /// <summary>
    /// The ids of messages deleted in this run. A history that was requested earlier could still bring them back. Only used on the database
    /// thread.
    /// </summary>
    readonly HashSet<string> deletedIds = [];

    /// <summary>Called with the message ids of deleted invitations.</summary>
    public QZDelTeamMsgCallBack? OnInvitationsDeleted { get; set; }

    public void Dispose() => manager.Dispose();

    // Reading

    /// <summary>The latest help request of each player.</summary>
    public Task<List<QZHelpMessage>> getHelpMessageOnlyFid(string userId, string guildId) =>
        manager.Run(command => LatestOfEachPlayer(Select(command, userId, guildId, $"msgtype = {HelpRequest}").OfType<QZHelpMessage>()).ToList());

    /// <summary>The messages saying that a player has joined a squad.</summary>
    public Task<List<QZMessage>> getAllJoinTeamMsgInGuild(string userId, string guildId) =>
        manager.Run(command => Select(command, userId, guildId, $"msgtype = {InvitationAnswer}"));

    /// <summary>The invitations to squads.</summary>
    public Task<List<QZMessage>> getAllTeamMsgInGuild(string userId, string guildId) =>
        manager.Run(command => Select(command, userId, guildId, $"msgtype = {Invitation}"));

    /// <summary>The invitations that these players have sent, for all players on this device.</summary>
    public Task<List<QZTeamMessage>> getQZMessageInMid(List<string> userIds) => manager.Run(command =>
    {
        string where = $"msgtype = {Invitation} AND fid IN (SELECT value FROM json_each($users))";
        return Select(command, where, ("$users", ToJson(userIds))).OfType<QZTeamMessage>().ToList();
    });

    /// <summary>The message ids of the invitations that these players have sent.</summary>
    public async Task<List<string>> getTeamMid(List<string> userIds) =>
        (await getQZMessageInMid(userIds)).ConvertAll(message => message.messageid);

    /// <summary>Whether no message of this team is stored for the player.</summary>
    public Task<bool> isEmpty(string userId, string guildId) => manager.Run(command =>
    {
        command.CommandText = "SELECT EXISTS (SELECT 1 FROM Message WHERE userid = $userid AND guildid = $guildid)";
        Bind(command, ("$userid", userId), ("$guildid", guildId));
        return command.ExecuteScalar() is 0L;
    });

    /// <summary>Whether the player has answered this help request.</summary>
    public Task<bool> isRspHelpMessage(string messageId, string userId) => manager.Run(command =>
    {
        command.CommandText = "SELECT EXISTS (SELECT 1 FROM MessageRspHelp WHERE mid = $mid AND userid = $userid AND helpstate = 1)";
        Bind(command, ("$mid", messageId), ("$userid", userId));
        return command.ExecuteScalar() is 1L;
    });

    // Writing

    /// <summary>Adds a message, or updates it if it is already stored.</summary>
    public Task saveMessage(QZMessage msg, string userId, string guildId)
    {
        var values = ValuesOf(msg, userId, guildId);
        return manager.Run(command =>
        {
            Bind(command, values);
            command.CommandText = UpdateStatement;
            if (command.ExecuteNonQuery() > 0) return true;
            command.CommandText = $"INSERT INTO Message ({Columns}) VALUES ({Parameters})";
            return command.ExecuteNonQuery() > 0;
        });
    }

    /// <summary>
    /// Adds the messages that aren't stored yet. Stored messages keep their content, which may include newer help, but are marked as sent:
    /// the connection may have closed before the service confirmed them.
    /// </summary>
    public Task saveMessage(List<QZMessage> msgList, string userId, string guildId)
    {
        if (msgList.Count == 0) return Task.CompletedTask;
        var rows = msgList.ConvertAll(message => (message.messageid, Values: ValuesOf(message, userId, guildId)));
        return manager.Run(command =>
        {
            Bind(command, ("$userid", userId), ("$mids", ToJson(rows.ConvertAll(row => row.messageid))), ("$arrived", MessageState.SEND_SUCCESS));
            // With max(), answers keep their AppliedState.
            command.CommandText = """
                UPDATE Message SET msgstate = max(msgstate, $arrived)
                WHERE userid = $userid AND mid IN (SELECT value FROM json_each($mids)) RETURNING mid
                """;
            // The ids of messages that were deleted or are stored already. The loop adds the inserted ones, because the list can have duplicates.
            var handledIds = new HashSet<string>(deletedIds);
            using (var reader = command.ExecuteReader())
                while (reader.Read()) handledIds.Add(reader.GetString(0));
            command.CommandText = $"INSERT INTO Message ({Columns}) VALUES ({Parameters})";
            foreach (var (messageId, values) in rows)
            {
                bool isNew = handledIds.Add(messageId);
                if (!isNew) continue;
                Bind(command, values);
                command.ExecuteNonQuery();
            }
            return true;
        });
    }

    /// <summary>
    /// Changes a stored message within one transaction, so that no other change gets lost. Returns null if the message isn't stored.
    /// </summary>
    /// <param name="change">Called on a background thread.</param>
    public Task<T?> updateMessage<T>(string messageId, string userId, Action<T> change) where T : QZMessage =>
        manager.Run(command => Change(command, messageId, userId, change));

    /// <summary>
    /// Applies an answer to the message that it answers, but only the first time it arrives. Returns null if it was applied before or the
    /// message isn't stored.
    /// </summary>
    /// <param name="change">Called on a background thread.</param>
    public Task<T?> answerMessage<T>(QZMessage answer, string messageId, string userId, string guildId, Action<T> change) where T : QZMessage
    {
        answer.msgState = AppliedState;
        var values = ValuesOf(answer, userId, guildId);
        return manager.Run(command =>
        {
            Bind(command, [("$answered", messageId), .. values]);
            // If a help request is still missing, the history will bring it together with this answer.
            command.CommandText = $"""
                INSERT INTO Message ({Columns}) SELECT {Parameters}
                WHERE NOT EXISTS (SELECT 1 FROM Message WHERE mid = $mid AND userid = $userid)
                AND ($msgtype <> {HelpAnswer} OR EXISTS (SELECT 1 FROM Message WHERE mid = $answered AND userid = $userid))
                """;
            return command.ExecuteNonQuery() > 0 ? Change(command, messageId, userId, change) : null;
        });
    }

    static T? Change<T>(SqliteCommand command, string messageId, string userId, Action<T> change) where T : QZMessage
    {
        var messages = Select(command, "mid = $mid AND userid = $userid", ("$mid", messageId), ("$userid", userId));
        if (messages.OfType<T>().FirstOrDefault() is not { } message) return null;
        change(message);
        message.ToJsonContent();
        // The statement doesn't change the team.
        Bind(command, ValuesOf(message, userId, guildId: ""));
        command.CommandText = UpdateStatement;
        command.ExecuteNonQuery();
        return message;
    }

    /// <summary>Remembers that the player has answered this help request.</summary>
    public Task saveRespHelpMessage(QZMessage msg, string userId, string guildId, long now) => Execute(
        $"INSERT INTO MessageRspHelp ({Columns}, stime, helpstate) VALUES ({Parameters}, $stime, 1)", [.. ValuesOf(msg, userId, guildId), ("$stime", now)]);

    // Deleting

    /// <summary>Deletes the help requests of players who have left the team.</summary>
    public Task delAllQuitGuildRequestHelpMsg(List<string> userIds, string guildId) => Execute(
        $"DELETE FROM Message WHERE guildid = $guildid AND msgtype = {HelpRequest} AND fid IN (SELECT value FROM json_each($users))",
        ("$guildid", guildId), ("$users", ToJson(userIds)));

    /// <summary>Deletes all invitations to squads.</summary>
    public Task delAllTeamMsg(string guildId, string userId) => Execute(
        $"DELETE FROM Message WHERE guildid = $guildid AND userid = $userid AND msgtype = {Invitation}", ("$guildid", guildId), ("$userid", userId));

    /// <summary>Deletes messages of this player and team.</summary>
    public Task deletLocationMsg(List<string> messageIds, string userId, string guildId) =>
        Delete(messageIds, "AND guildid = $guildid AND userid = $userid", ("$guildid", guildId), ("$userid", userId));

    /// <summary>Deletes invitations and calls <see cref="OnInvitationsDeleted"/>.</summary>
    public async Task deletLocationJoinTeamMsg(List<string> messageIds)
    {
        await deletLocationRespJoinTame(messageIds);
        if (OnInvitationsDeleted is { } callback) Guarded.Run("online", () => callback(messageIds));
    }

    /// <summary>Deletes messages for all players on this device, without calling <see cref="OnInvitationsDeleted"/>.</summary>
    public Task deletLocationRespJoinTame(List<string> messageIds) => Delete(messageIds, furtherCondition: "");

    /// <summary>Deletes all messages.</summary>
    public Task delMessage() => Execute("DELETE FROM Message");

    Task Delete(List<string> messageIds, string furtherCondition, params (string, object)[] values) => manager.Run(command =>
    {
        deletedIds.UnionWith(messageIds);
        command.CommandText = $"DELETE FROM Message WHERE mid IN (SELECT value FROM json_each($mids)) {furtherCondition}";
        Bind(command, [("$mids", ToJson(messageIds)), .. values]);
        return command.ExecuteNonQuery();
    });

    Task Execute(string statement, params (string, object)[] values) => manager.Run(command =>
    {
        command.CommandText = statement;
        Bind(command, values);
        return command.ExecuteNonQuery();
    });

    // Rows

    static List<QZMessage> Select(SqliteCommand command, string userId, string guildId, string where) =>
        Select(command, $"userid = $userid AND guildid = $guildid AND {where}", ("$userid", userId), ("$guildid", guildId));

    static List<QZMessage> Select(SqliteCommand command, string where, params (string, object)[] values)
    {
        command.CommandText = $"SELECT mid, fid, tid, guildid, content, msgtype, msgstate, ctime FROM Message WHERE {where}";
        Bind(command, values);
        var messages = new List<QZMessage>();
        using var reader = command.ExecuteReader();
        while (reader.Read())
            if (ReadRow(reader.Handle!) is { } message) messages.Add(message);
        return messages;
    }

    /// <summary>
    /// Converts a row of <see cref="Select(SqliteCommand, string, ValueTuple{string, object}[])"/>. Returns null if it can't be read. Reads the
    /// columns directly, because the getters of the reader take twice as long for a long history.
    /// </summary>
    static QZMessage? ReadRow(sqlite3_stmt row)
    {
        try
        {
            byte[] content = raw.sqlite3_column_blob(row, 4).ToArray();
            var status = Base64.DecodeFromUtf8InPlace(content, out int length);
            if (status != OperationStatus.Done) throw new FormatException("The content is damaged.");
            var message = QZMessage.From((MessageType)raw.sqlite3_column_int(row, 5), Encoding.UTF8.GetString(content, 0, length));
            message.messageid = Text(0);
            message.fid = Text(1);
            message.tid = Text(2);
            message.guildid = Text(3);
            message.msgState = raw.sqlite3_column_int(row, 6);
            message.ctime = raw.sqlite3_column_int64(row, 7);
            return message;
        }
        catch (Exception e)
        {
            Log.Warning("online", $"A stored message is left out: {e.Message}");
            return null;
        }

        string Text(int column) => raw.sqlite3_column_text(row, column).utf8_to_string();
    }

    /// <summary>Reads the message's values. Call this on the thread that owns the message.</summary>
    static (string, object)[] ValuesOf(QZMessage message, string userId, string guildId) =>
    [
        ("$mid", message.messageid), ("$fid", message.fid), ("$tid", message.tid), ("$userid", userId), ("$guildid", guildId),
        ("$content", Convert.ToBase64String(Encoding.UTF8.GetBytes(message.content))),
        ("$msgtype", (int)message.msgType), ("$msgstate", message.msgState), ("$ctime", message.ctime),
    ];

    static string ToJson(List<string> texts) => JsonConvert.SerializeObject(texts);

    static void Bind(SqliteCommand command, params (string Name, object Value)[] values)
    {
        foreach (var (name, value) in values)
        {
            if (command.Parameters.Contains(name)) command.Parameters[name].Value = value;
            else command.Parameters.AddWithValue(name, value);
        }
    }
}
