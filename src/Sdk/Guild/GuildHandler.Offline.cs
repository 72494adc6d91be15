using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Sdk;

/// <summary>
/// Joining a team, and messages that stay on the service until they are handled: applications, invitations, notices and gifts.
/// </summary>
public sealed partial class GuildHandler
{
    /// <summary>Joins the team at once if it is open to everyone, otherwise sends an application.</summary>
    public async Task<Answer> apply2JoinGuild(GuildInfo? guild, string extents)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (Need(guild?.Id, 204, "guild is null!") is { } no) return no;
        if (myGuild is not null) return No(304, "current has joined a guild!");
        if (TooLow(guild!) is { } tooLow) return tooLow;
        if (!IsOpen(guild!)) return await Apply(guild!, extents);
        var answer = await Join(guild!);
        if (!answer.IsSucess) return answer;
        // The player has joined. Failing to reload the team's record doesn't change that.
        if (await getGuildInfo(guild!.Id) is { IsSucess: true, Result: { } current } && myGuild?.Id == current.Id) myGuild = current;
        return answer;
    }

    /// <inheritdoc cref="apply2JoinGuild(GuildInfo, string)"/>
    public async Task<Answer> apply2JoinGuild(string guilId, string extents)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (Need(guilId, 204, "guilId is null!") is { } no) return no;
        var found = await getGuildInfo(guilId);
        if (!found.IsSucess) return (Answer)found;
        if (found.Result is not { } guild) return No(104, "Server error");
        if (TooLow(guild) is { } tooLow) return tooLow;
        if (!IsOpen(guild)) return await Apply(guild, extents);
        var answer = await Join(guild);
        if (!answer.IsSucess) return answer;
        guild.Count++;
        return answer with { Code = GuildCode.JOINED };
    }

    async Task<Answer> Join(GuildInfo guild)
    {
        var answer = await Do(GuildActions.JOIN_GUILD, new GuildJoinRequest { UserId = userId, GuildId = guild.Id });
        if (answer.IsSucess) EnterGuild(guild);
        return answer;
    }

    Task<Answer> Apply(GuildInfo guild, string extents) =>
        SendOfflineMsg(guild.Id, guild.Id, MsgTypes.MSG_APPLY_GUILD, WithExtents(extents, "extentinfo", new JProperty("username", userName)));

    public async Task<Answer> invitation2JoinGuild(Player? player)
    {
        const string notFree = "player is null or has join a guild!";
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (Need(player?.UserId, 204, notFree) is { } no) return no;
        if (player!.GuildId != "") return No(204, notFree);
        if (myGuild is not { } guild || !isManager()) return No(304, "current user has not power to invitation!");
        if (player.Level < guild.Level) return No(GuildCode.LEVEL_TOO_LOW, $"This guild's minLevel is {guild.Level}, player's level is {player.Level}");
        return await SendOfflineMsg(player.UserId, guild.Id, MsgTypes.MSG_INVITATION_GUILD, guild.Name);
    }

    /// <summary>Sends a system notice to the player's team.</summary>
    public async Task<Answer> SendOfflineSystemMsg(string setUserid, int type, string showtext, string extents)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        string guild = getMyGuildId();
        return await Do(GuildActions.SEND_SYSTEM_MSG, Letter(guild, guild, (int)MessageType.SYSTEM, WithExtents(extents, "extents",
            new JProperty("setUserId", setUserid), new JProperty("showText", showtext), new JProperty("type", type))));
    }

    /// <param name="mid">The message's id. Pass the same id when you try again, so that the message isn't delivered twice.</param>
    public Task<Answer> SendOfflineMsg(string tid, string guildId, int type, string content, string? mid = null) =>
        Do(GuildActions.SEND_OUTLINE_MSG, Letter(tid, guildId, type, content, mid));

    Message Letter(string tid, string guildId, int type, string content, string? mid = null) => new()
    {
        Fid = userId, Tid = tid, GuildId = guildId, Type = (uint)type, Mid = mid ?? Guid.NewGuid().ToString(), Content = content,
    };

    internal static string WithExtents(string extents, string key, params JProperty[] properties) =>
        GuildJson.Write(string.IsNullOrEmpty(extents) ? properties : [.. properties, new JProperty(key, GuildJson.Escaped(extents))]);

    /// <summary>The applications to join the player's team, without duplicates.</summary>
    public async Task<Answer<List<Message>>> getApply2JoinMessages()
    {
        if (myGuild is not { } guild || !isManager()) return No(204, "current user has not power!");
        return (await getOfflineMsgList(guild.Id, [MsgTypes.MSG_APPLY_GUILD], 0)).As(list => list.Distinct().ToList());
    }

    /// <summary>The latest application of each player.</summary>
    public async Task<Answer<List<Apply2JoinMsg>>> getApply2JoinUserList() =>
        (await getApply2JoinMessages()).As(list => Newest(list, message => message.Fid).ConvertAll(message =>
            new Apply2JoinMsg(message.Mid, message.Fid, message.Content, (long)message.Ctime)));

    /// <summary>The latest invitation from each team.</summary>
    public async Task<Answer<List<Invitation2JoinMsg>>> getInvitation2JoinGuildList()
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (getMyGuildId() != "") return new(true, Reply.Success, "当前玩家已加入公会，直接返回成功", []);
        return (await getOfflineMsgList(userId, [MsgTypes.MSG_INVITATION_GUILD], 0)).As(list => Newest(list, Team).ConvertAll(message =>
            new Invitation2JoinMsg(message.Mid, Team(message), message.Content, (long)message.Ctime)));

        static string Team(Message message) => message.GuildId != "" ? message.GuildId : message.Fid;
    }

    public async Task<Answer<List<GiftsMsg>>> getGiftsMsgList()
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        return (await getOfflineMsgList(userId, [MsgTypes.MSG_SEND_GIFT], 0)).As(list => list.ConvertAll(message =>
        {
            var gift = new GiftsMsg { Id = message.Mid, Fuid = message.Fid, Ctime = (long)message.Ctime, HasCollected = message.Status != 0 };
            gift.parseJSONContent(message.Content);
            return gift;
        }));
    }

    public async Task<Answer<List<QZSystemMessage>>> getSystemOfflineMsgList(long localLastCTime) =>
        myGuild is { } guild ? await getSystemOfflineMsgList(guild.Id, localLastCTime) : No(104, "myGuild is null!");

    public async Task<Answer<List<QZSystemMessage>>> getSystemOfflineMsgList(string guildId, long localLastCTime) =>
        Need(guildId, 104, "guildId is null!") is { } no ? no
        : (await getOfflineMsgList(guildId, [(int)MessageType.SYSTEM], localLastCTime)).As(list => list
            .Where(message => message.Type == (uint)MessageType.SYSTEM).Select(QZMessage.From).OfType<QZSystemMessage>().ToList());

    /// <summary>The messages that a team or player received after a certain time, in Unix milliseconds.</summary>
    public async Task<Answer<List<Message>>> getOfflineMsgList(string tid, int[] msgTypes, long localLastCTime) => List(await Ask(
        GuildActions.GET_OUTLINE_MSG, new MessageGetRequest { Tid = tid, Type = { Types(msgTypes) }, Ctime = (ulong)localLastCTime }));

    public async Task<Answer<List<Message>>> getOfflineSubMsgs(string gid, int main_type, int[] sub_types) => List(await Ask(
        GuildActions.GET_SUB_MSG, new MessageSubMsgRequest { Gid = gid, MainType = (uint)main_type, SubType = { Types(sub_types) } }));

    /// <summary>The team's latest 50 messages, without those that were answered or deleted.</summary>
    public async Task<Answer<List<Message>>> getOfflineValidMsgs(string gid, int[] msgTypes) => List(await Ask(
        GuildActions.GET_VALID_OUTLINE_MSG, new MessageGetValidRequest { Gid = gid, ValidType = { Types(msgTypes) }, Count = 50 }));

    static IEnumerable<uint> Types(int[] types) => types.Select(type => (uint)type);

    static Answer<List<Message>> List(Answer<MessageListResponse> answer) => answer.As(reply => reply.List.ToList());

    public async Task<Answer> handleApply2JoinMsg(string? messageId, int action)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (Need(messageId, 204, "this msg is null!") is { } no) return no;
        if (myGuild is null || !isManager()) return No(304, "current user has not power!");
        return await handleOfflineMsg(messageId!, action);
    }

    public async Task<Answer> handleInvitation2JoinMsg(Invitation2JoinMsg? invitation, int action)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (invitation is null) return No(204, "this msg is null!");
        var answer = await handleOfflineMsg(invitation.MessageId, action);
        if (!answer.IsSucess || action != HandleMsgAction.AGREE) return answer;
        EnterGuild(new() { Id = invitation.GuildId, Name = invitation.GuildName });
        startInit().Forget();
        return answer;
    }

    public async Task<Answer> handleOfflineMsg(string messageId, int action) => !IsLoggedIn ? No(104, "Please login first!")
        : await Do(GuildActions.HANDLE_OUTLINE_MSG, new MessageHandleRequest { MessageId = messageId, UserId = userId, Action = (uint)action });

    public async Task<Answer> handleOfflineMsg(List<string> msgidList, int action) => !IsLoggedIn ? No(104, "Please login first!")
        : await Do(GuildActions.HANDLELIST_OUTLINE_MSG, new MessageHandleListRequest
        {
            List = { msgidList.Select(messageId => Stamp(new MessageHandleRequest { MessageId = messageId, UserId = userId, Action = (uint)action })) },
        });

    public Task<Answer> delMsg(List<string> msgidList) => handleOfflineMsg(msgidList, HandleMsgAction.DEL);

    public async Task<Answer> collectGifts(GiftsMsg? msg)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (msg is null) return No(204, "this msg is null!");
        if (msg.HasCollected) return No(304, "has Collected!");
        return await handleOfflineMsg(msg.Id, HandleMsgAction.READED);
    }

    /// <summary>The newest message for each key, in the order received.</summary>
    static List<Message> Newest(List<Message> messages, Func<Message, string> key) =>
    [
        .. messages.Index().GroupBy(entry => key(entry.Item))
            .Select(same => same.MaxBy(entry => entry.Item.Ctime))
            .OrderBy(entry => entry.Index).Select(entry => entry.Item),
    ];
}
