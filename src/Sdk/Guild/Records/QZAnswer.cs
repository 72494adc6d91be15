using Newtonsoft.Json.Linq;

namespace Tumbletray.Sdk;

/// <summary>
/// The content of a message that answers another one: a <see cref="MessageType.SUPPORT_RESPONSE"/> or <see cref="MessageType.TEAM_JOIN"/>.
/// </summary>
/// <param name="MessageId">The id of the message that is answered.</param>
/// <param name="Count">The amount of help, or the number of players who joined.</param>
/// <param name="InviterId">The user id of the inviter, for joining only.</param>
/// <param name="EndTime">The end time of the activity, for joining only.</param>
sealed record QZAnswer(string MessageId, int Count, string InviterId = "", long EndTime = 0)
{
    public string ToHelpContent(string senderName) => GuildJson.Write(new("messageId", MessageId), new("count", Count), new("fname", senderName));

    public string ToJoinContent(string senderName) => GuildJson.Write(
        new("endtime", EndTime), new("teamtid", InviterId), new("messageId", MessageId), new("count", Count), new("fname", senderName));

    /// <summary>Returns null if the content can't be read.</summary>
    public static QZAnswer? Read(MessageType type, string content)
    {
        try
        {
            var json = GuildJson.Read(content);
            // An answer to an invitation without a count means that one player has joined.
            int count = checked((int)Number(json, "count", defaultValue: type == MessageType.TEAM_JOIN ? 1 : 0));
            return new(Text(json, "messageId"), count, Text(json, "teamtid"), Number(json, "endtime", defaultValue: 0));
        }
        catch (Exception e)
        {
            Log.Warning("online", $"An answer can't be read: {e.Message}");
            return null;
        }
    }

    static string Text(JObject json, string key) => json.ContainsKey(key) ? GuildJson.Text(json, key) : "";

    static long Number(JObject json, string key, long defaultValue) => json.ContainsKey(key) ? GuildJson.Long(json, key) : defaultValue;
}
