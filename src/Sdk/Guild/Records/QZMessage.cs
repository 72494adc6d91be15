using Com.Calvaro.Guild.P;
using Newtonsoft.Json;

namespace Tumbletray.Sdk;

/// <summary>The types of messages in the team's chat. Gifts and invitations to a team have other types, see <see cref="MsgTypes"/>.</summary>
public enum MessageType
{
    TEXT = 1,

    /// <summary>A request for help from the team.</summary>
    SUPPORT_REQUEST = 2,

    /// <summary>A player has helped.</summary>
    SUPPORT_RESPONSE = 110,

    EMOTE = 3,
    SYSTEM = 100,
    APPLY_GUILD = 108,

    /// <summary>An invitation to a squad of an activity.</summary>
    TEAM_REQUEST = 202,

    /// <summary>A player has joined a squad.</summary>
    TEAM_JOIN = 210,

    /// <summary>A message whose content is defined by the game.</summary>
    EXTENT = 10001,
}

/// <summary>
/// Two lists in one: the kinds of notices in <see cref="QZSystemMessage.Type"/>, such as a new member, and the types of messages that are
/// requested from the service, such as gifts.
/// </summary>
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

    /// <summary>Sent successfully, or received from another player.</summary>
    public const int SEND_SUCCESS = 3;
}

/// <summary>
/// A message in the team's chat. Subclasses have fields of their own, which are sent and stored as JSON in <see cref="content"/>.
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

    /// <summary>The sender's user id.</summary>
    public string fid { get; set; } = "";

    /// <summary>The recipient: a team id or a user id.</summary>
    public string tid { get; set; } = "";

    public string guildid { get; set; } = "";

    public string content { get; set; } = "";

    /// <summary>
    /// When the message was created, in Unix milliseconds. This is the service's time, or this device's until the service has confirmed the
    /// message.
    /// </summary>
    public long ctime { get; set; }

    /// <summary>When the message was sent, in Unix milliseconds of this device.</summary>
    public long stime { get; set; }

    public MessageType msgType { get; set; } = MessageType.TEXT;

    /// <summary>One of <see cref="MessageState"/>.</summary>
    public int msgState { get; set; } = MessageState.SENDING;

    /// <summary>Creates a message of the class that belongs to the type, and reads its fields from the content.</summary>
    /// <exception cref="Exception">A field is missing or invalid. The content comes from another player, so skip only this
    /// message.</exception>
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
        message.msgType = type;
        message.content = content;
        try
        {
            message.ParseJsonContent();
        }
        catch (JsonReaderException e)
        {
            // The message stays valid, because the content of an application can be just the applicant's name.
            Log.Warning("online", $"The content of a message of type {(int)type} is no JSON: {e.Message}");
        }
        return message;
    }

    /// <summary>Converts a message from the service. Returns null if it can't be read.</summary>
    internal static QZMessage? From(Message sent)
    {
        try
        {
            var type = (MessageType)sent.Type;
            var message = From(Enum.IsDefined(type) ? type : MessageType.TEXT, sent.Content);
            message.messageid = sent.Mid;
            message.fid = sent.Fid;
            message.tid = sent.Tid;
            message.guildid = sent.GuildId;
            message.ctime = (long)sent.Ctime;
            message.msgState = MessageState.SEND_SUCCESS;
            return message;
        }
        catch (Exception e)
        {
            Log.Warning("online", $"A message of type {sent.Type} is left out: {e.Message}");
            return null;
        }
    }

    /// <summary>Reads the fields of a subclass from <see cref="content"/>.</summary>
    public virtual void ParseJsonContent()
    {
    }

    /// <summary>Writes the fields of a subclass to <see cref="content"/>.</summary>
    public virtual void ToJsonContent()
    {
    }
}

/// <summary>A request for help from the team.</summary>
public sealed class QZHelpMessage : QZMessage
{
    public QZHelpMessage() => msgType = MessageType.SUPPORT_REQUEST;

    public QZHelpMessage(int helpType, int target, string extentInfo) : base(MessageType.SUPPORT_REQUEST, "")
    {
        HelpType = helpType;
        Target = target;
        ExtentInfo = extentInfo;
        ToJsonContent();
    }

    /// <summary>The kind of help that is asked for. The game defines the numbers; it uses 2, for lives.</summary>
    public int HelpType { get; set; }

    /// <summary>The amount of help requested.</summary>
    public int Target { get; set; }

    /// <summary>The amount of help received so far.</summary>
    public int Received { get; set; }

    /// <summary>A text about the sender that the game defines.</summary>
    public string ExtentInfo { get; set; } = "";

    /// <summary>Adds help, up to the amount that is still missing.</summary>
    /// <returns>The amount added.</returns>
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

/// <summary>A notice about an event in the team, such as a new member.</summary>
public sealed class QZSystemMessage : QZMessage
{
    public QZSystemMessage() => msgType = MessageType.SYSTEM;

    public QZSystemMessage(string userId, int type, string text, string extents) : base(MessageType.SYSTEM, "")
    {
        SetUserid = userId;
        Type = type;
        ShowText = text;
        Extents = extents;
        ToJsonContent();
    }

    /// <summary>The user id of the player whom the notice is about.</summary>
    public string SetUserid { get; set; } = "";

    public string ShowText { get; set; } = "";

    /// <summary>One of <see cref="MsgTypes"/>.</summary>
    public int Type { get; set; }

    /// <summary>A text about the player that the game defines.</summary>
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

/// <summary>An application to join the team. Only managers and the president see it.</summary>
public sealed class QZApply2JoinMessage : QZMessage
{
    public QZApply2JoinMessage() => msgType = MessageType.APPLY_GUILD;

    public string UserName { get; set; } = "";

    public string ExtentInfo { get; set; } = "";

    public override void ParseJsonContent()
    {
        // The content can also be just the name. Reading it as JSON then fails, and From keeps the message with this name.
        UserName = content;
        var json = GuildJson.Read(content);
        if (json.ContainsKey("username")) UserName = GuildJson.Text(json, "username");
        ExtentInfo = GuildJson.Extents(json, "extentinfo");
    }
}

/// <summary>An invitation to a squad: a group of players who play an event, or activity, together.</summary>
public sealed class QZTeamMessage : QZMessage
{
    const string UserSeparator = "##";

    public QZTeamMessage() => msgType = MessageType.TEAM_REQUEST;

    public QZTeamMessage(int sendType, int teamCount, string activityId, long endTime, string teamId, string userId, string extentInfo)
        : base(MessageType.TEAM_REQUEST, "")
    {
        SendType = sendType;
        TeamCount = teamCount;
        ActivityId = activityId;
        EndTime = endTime;
        TeamId = teamId;
        ExtentInfo = extentInfo;
        JoinCount = 1;
        TeamUserList = [userId];
        ToJsonContent();
    }

    public const int ToTeam = 1, ToMember = 2, ToFriends = 3;

    /// <summary>Who gets the invitation: <see cref="ToTeam"/>, <see cref="ToMember"/> or <see cref="ToFriends"/>.</summary>
    public int SendType { get; set; }

    public string TeamId { get; set; } = "";

    public string ActivityId { get; set; } = "";

    /// <summary>The end of the activity, in Unix seconds.</summary>
    public long EndTime { get; set; }

    /// <summary>The number of places in the squad.</summary>
    public int TeamCount { get; set; }

    /// <summary>The number of places that are taken.</summary>
    public int JoinCount { get; set; }

    /// <summary>The user ids of the squad's members, the inviter first.</summary>
    public List<string> TeamUserList { get; set; } = [];

    public string ExtentInfo { get; set; } = "";

    /// <summary>Adds players who have accepted the invitation.</summary>
    /// <param name="count">The number of places that they take. Answers state it separately from the user id.</param>
    public void Join(int count, IEnumerable<string> userIds)
    {
        JoinCount = (int)Math.Min(TeamCount, (long)JoinCount + Math.Max(0, count));
        TeamUserList.AddRange(userIds);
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
        TeamUserList = [.. GuildJson.Text(json, "teamUserList").Split(UserSeparator)];
        ExtentInfo = GuildJson.Extents(json, "extentinfo");
    }

    public override void ToJsonContent() => content = GuildJson.Write(
        new("sendType", SendType), new("teamid", TeamId), new("activityid", ActivityId), new("endtime", EndTime),
        new("teamcount", TeamCount), new("joincount", JoinCount), new("teamUserList", string.Join(UserSeparator, TeamUserList)),
        new("extentinfo", GuildJson.Escaped(ExtentInfo)));
}

public sealed class QZEmoteMessage : QZMessage
{
    public QZEmoteMessage() => msgType = MessageType.EMOTE;

    public QZEmoteMessage(string text) : base(MessageType.EMOTE, text)
    {
    }
}

/// <summary>A message whose content is defined by the game.</summary>
public sealed class QZExtentsMessage : QZMessage
{
    public QZExtentsMessage() => msgType = MessageType.EXTENT;

    public QZExtentsMessage(string text) : base(MessageType.EXTENT, text)
    {
    }
}
