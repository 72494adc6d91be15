using Com.Calvaro.Guild.P;
using Newtonsoft.Json;

namespace Tumbletray.Sdk;

public enum MessageType
{
    TEXT = 1,

    /// <summary>Asks the team for help.</summary>
    SUPPORT_REQUEST = 2,

    /// <summary>Somebody has helped.</summary>
    SUPPORT_RESPONSE = 110,

    EMOTE = 3,
    SYSTEM = 100,
    APPLY_GUILD = 108,

    /// <summary>Invites into a small team of an activity.</summary>
    TEAM_REQUEST = 202,

    /// <summary>Somebody has joined such a team.</summary>
    TEAM_JOIN = 210,

    EXTENT = 10001,
}

/// <summary>Kinds of events, as <see cref="QZSystemMessage.Type"/> and as types of messages that wait on the service.</summary>
public static class MsgTypes
{
    public const int MSG_TEXT = 1;
    public const int MSG_REQUEST_HELP = 2;
    public const int MSG_NEW_MEMBER = 101;
    public const int MSG_REMOVE_MEMBER = 102;
    public const int MSG_QUIT_GUILD = 103;
    public const int MSG_DEL_GUILD = 104;
    public const int MSG_TRANSFER_GUILD = 105;
    public const int MSG_GUILDINFO_CHANGED = 106;
    public const int MSG_SET_MANAGER = 107;
    public const int MSG_APPLY_GUILD = 108;
    public const int MSG_INVITATION_GUILD = 109;
    public const int MSG_RESPONSE_HELP = 110;
    public const int MSG_SEND_GIFT = 111;
    public const int MSG_UNSET_MANAGER = 150;
}

public static class MessageState
{
    public const int SENDING = 1;
    public const int SEND_FAILED = 2;

    /// <summary>Also every message from others.</summary>
    public const int SEND_SUCCESS = 3;
}

/// <summary>
/// A message of a team's talk. Kinds with fields of their own keep them in <see cref="content"/> as JSON, which is what
/// travels and what is stored.
/// </summary>
public class QZMessage
{
    public QZMessage()
    {
    }

    public QZMessage(string content) : this(MessageType.TEXT, content)
    {
    }

    public QZMessage(MessageType messageType, string content)
    {
        msgType = messageType;
        this.content = content;
        messageid = Guid.NewGuid().ToString();
    }

    public string messageid { get; set; } = "";

    /// <summary>The sender.</summary>
    public string fid { get; set; } = "";

    /// <summary>A team, or the one player it is for.</summary>
    public string tid { get; set; } = "";

    public string guildid { get; set; } = "";

    public string content { get; set; } = "";

    /// <summary>Created, in Unix milliseconds of the service.</summary>
    public long ctime { get; set; }

    /// <summary>Sent, in Unix milliseconds of this device.</summary>
    public long stime { get; set; }

    public MessageType msgType { get; set; } = MessageType.TEXT;

    /// <summary>One of <see cref="MessageState"/>.</summary>
    public int msgState { get; set; } = MessageState.SENDING;

    /// <summary>The kind that belongs to the type, with its fields read from the content.</summary>
    /// <exception cref="Exception">The content lacks something. It came from outside: skip this message alone.</exception>
    public static QZMessage From(MessageType type, string content)
    {
        QZMessage message = type switch
        {
            MessageType.SUPPORT_REQUEST => new QZHelpMessage(),
            MessageType.SYSTEM => new QZSystemMessage(),
            MessageType.APPLY_GUILD => new QZApply2JoinMessage(),
            MessageType.TEAM_REQUEST => new QZTeamMessage(),
            MessageType.EMOTE => new QZEmoteMessage(),
            MessageType.EXTENT => new QZExtentsMessage(),
            _ => new(),
        };
        (message.msgType, message.content) = (type, content);
        try
        {
            message.ParseJsonContent();
        }
        catch (JsonReaderException e)
        {
            Log.Warning("online", $"The content of a message of type {(int)type} is no JSON: {e.Message}");
        }
        return message;
    }

    /// <summary>A message from the service; null when it can't be read.</summary>
    internal static QZMessage? From(Message sent)
    {
        try
        {
            var type = (MessageType)sent.Type;
            var message = From(Enum.IsDefined(type) ? type : MessageType.TEXT, sent.Content);
            (message.messageid, message.fid, message.tid, message.guildid) = (sent.Mid, sent.Fid, sent.Tid, sent.GuildId);
            (message.ctime, message.msgState) = ((long)sent.Ctime, MessageState.SEND_SUCCESS);
            return message;
        }
        catch (Exception e)
        {
            Log.Warning("online", $"A message of type {sent.Type} is left out: {e.Message}");
            return null;
        }
    }

    /// <summary>Fills the own fields from the content.</summary>
    public virtual void ParseJsonContent()
    {
    }

    /// <summary>Brings the content up to date with the own fields.</summary>
    public virtual void ToJsonContent()
    {
    }
}

/// <summary>A request for help.</summary>
public sealed class QZHelpMessage : QZMessage
{
    public QZHelpMessage() => msgType = MessageType.SUPPORT_REQUEST;

    public QZHelpMessage(int helpType, int target, string extentinfo) : base(MessageType.SUPPORT_REQUEST, "")
    {
        (HelpType, Target, ExtentInfo) = (helpType, target, extentinfo);
        ToJsonContent();
    }

    public int HelpType { get; set; }

    /// <summary>How much help is asked for.</summary>
    public int Target { get; set; }

    /// <summary>How much has come so far.</summary>
    public int Received { get; set; }

    public string ExtentInfo { get; set; } = "";

    /// <summary>Adds help, as much as is still missing.</summary>
    /// <returns>How much that was.</returns>
    public int Receive(int count)
    {
        count = Math.Clamp(count, 0, Math.Max(0, Target - Received));
        Received += count;
        return count;
    }

    public override void ParseJsonContent()
    {
        var json = GuildJson.Read(content);
        HelpType = GuildJson.Int(json, "type");
        Target = GuildJson.Int(json, "target");
        Received = GuildJson.Int(json, "received");
        ExtentInfo = GuildJson.Extents(json, "extentinfo");
    }

    public override void ToJsonContent() => content = GuildJson.Write(
        new("type", HelpType), new("target", Target), new("received", Received), new("extentinfo", GuildJson.Escaped(ExtentInfo)));
}

/// <summary>Something has happened in the team.</summary>
public sealed class QZSystemMessage : QZMessage
{
    public QZSystemMessage() => msgType = MessageType.SYSTEM;

    public QZSystemMessage(string setUserid, int type, string showtext, string extents) : base(MessageType.SYSTEM, "")
    {
        (SetUserid, Type, ShowText, Extents) = (setUserid, type, showtext, extents);
        ToJsonContent();
    }

    /// <summary>The player it is about.</summary>
    public string SetUserid { get; set; } = "";

    public string ShowText { get; set; } = "";

    /// <summary>One of <see cref="MsgTypes"/>.</summary>
    public int Type { get; set; }

    public string Extents { get; set; } = "";

    public override void ParseJsonContent()
    {
        var json = GuildJson.Read(content);
        SetUserid = GuildJson.Text(json, "setUserId");
        Type = GuildJson.Int(json, "type");
        ShowText = GuildJson.Text(json, "showText");
        Extents = GuildJson.Extents(json, "extents");
    }

    public override void ToJsonContent() => content = GuildJson.Write(
        new("setUserId", SetUserid), new("showText", ShowText), new("type", Type), new("extents", GuildJson.Escaped(Extents)));
}

/// <summary>Somebody wants to join the team. Only those who may let people in see it.</summary>
public sealed class QZApply2JoinMessage : QZMessage
{
    public QZApply2JoinMessage() => msgType = MessageType.APPLY_GUILD;

    public string UserName { get; set; } = "";

    public string ExtentInfo { get; set; } = "";

    public override void ParseJsonContent()
    {
        UserName = content;
        var json = GuildJson.Read(content);
        if (json.ContainsKey("username")) UserName = GuildJson.Text(json, "username");
        ExtentInfo = GuildJson.Extents(json, "extentinfo");
    }
}

/// <summary>An invitation into a small team of an activity.</summary>
public sealed class QZTeamMessage : QZMessage
{
    const string Between = "##";

    public QZTeamMessage() => msgType = MessageType.TEAM_REQUEST;

    public QZTeamMessage(int sendType, int teamCount, string activityid, long end_time, string teamid, string userid, string extentinfo)
        : base(MessageType.TEAM_REQUEST, "")
    {
        (SendType, TeamCount, ActivityId, EndTime, TeamId, ExtentInfo) = (sendType, teamCount, activityid, end_time, teamid, extentinfo);
        (JoinCount, TeamUserList) = (1, [userid]);
        ToJsonContent();
    }

    /// <summary>1 to the whole team, 2 to one of its players, 3 to friends.</summary>
    public int SendType { get; set; }

    public string TeamId { get; set; } = "";

    public string ActivityId { get; set; } = "";

    public long EndTime { get; set; }

    /// <summary>Seats, and how many of them are taken.</summary>
    public int TeamCount { get; set; }

    /// <inheritdoc cref="TeamCount"/>
    public int JoinCount { get; set; }

    /// <summary>Who sits there, the inviter first.</summary>
    public List<string> TeamUserList { get; set; } = [];

    public string ExtentInfo { get; set; } = "";

    public void Join(int count, IEnumerable<string> users)
    {
        JoinCount = (int)Math.Min(TeamCount, (long)JoinCount + Math.Max(0, count));
        TeamUserList.AddRange(users);
    }

    public override void ParseJsonContent()
    {
        var json = GuildJson.Read(content);
        SendType = GuildJson.Int(json, "sendType");
        TeamId = GuildJson.Text(json, "teamid");
        ActivityId = GuildJson.Text(json, "activityid");
        EndTime = GuildJson.Long(json, "endtime");
        TeamCount = GuildJson.Int(json, "teamcount");
        JoinCount = GuildJson.Int(json, "joincount");
        TeamUserList = [.. GuildJson.Text(json, "teamUserList").Split(Between)];
        ExtentInfo = GuildJson.Extents(json, "extentinfo");
    }

    public override void ToJsonContent() => content = GuildJson.Write(
        new("sendType", SendType), new("teamid", TeamId), new("activityid", ActivityId), new("endtime", EndTime),
        new("teamcount", TeamCount), new("joincount", JoinCount), new("teamUserList", string.Join(Between, TeamUserList)),
        new("extentinfo", GuildJson.Escaped(ExtentInfo)));
}

public sealed class QZEmoteMessage : QZMessage
{
    public QZEmoteMessage() => msgType = MessageType.EMOTE;

    public QZEmoteMessage(string text) : base(MessageType.EMOTE, text)
    {
    }
}

/// <summary>A message whose content only the game understands.</summary>
public sealed class QZExtentsMessage : QZMessage
{
    public QZExtentsMessage() => msgType = MessageType.EXTENT;

    public QZExtentsMessage(string text) : base(MessageType.EXTENT, text)
    {
    }
}
