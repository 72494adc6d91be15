using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Sdk;

/// <summary>
/// Joining a team, and messages that stay on the service until they are handled: applications, invitations, notices and gifts. The code of a
/// refusal has a meaning only within its method.
/// </summary>
public sealed partial class GuildHandler
{
    /// <summary>Joins the team at once if it is open to everyone, otherwise sends an application.</summary>
    public async Task<ServiceResult> apply2JoinGuild(GuildInfo? guild, string extension)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (Require(guild?.Id, 204, "guild is null!") is { } refusal) return refusal;
        if (myGuild is not null) return Refuse(304, "current has joined a guild!");
        if (CheckLevel(guild!) is { } tooLow) return tooLow;
        if (!IsOpen(guild!)) return await Apply(guild!, extension);
        var result = await Join(guild!);
        if (!result.IsSuccess) return result;
        // The player has joined. Failing to reload the team's record doesn't change that.
        var reloaded = await getGuildInfo(guild!.Id);
        if (reloaded.Value is { } current && myGuild?.Id == current.Id) myGuild = current;
        return result;
    }

    /// <summary>
    /// Joins the team at once if it is open to everyone, otherwise sends an application. Only this overload reports joining with the code
    /// <see cref="GuildCode.JOINED"/>.
    /// </summary>
    public async Task<ServiceResult> apply2JoinGuild(string guildId, string extension)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (Require(guildId, 204, "guilId is null!") is { } refusal) return refusal;
        // The service itself refuses players who already have a team.
        var fetched = await getGuildInfo(guildId);
        if (!fetched.IsSuccess) return (ServiceResult)fetched;
        if (fetched.Value is not { } guild) return Refuse(104, "Server error");
        if (CheckLevel(guild) is { } tooLow) return tooLow;
        if (!IsOpen(guild)) return await Apply(guild, extension);
        var result = await Join(guild);
        if (!result.IsSuccess) return result;
        // The record was loaded before the player joined.
        guild.Count++;
        return result with { Code = GuildCode.JOINED };
    }

    async Task<ServiceResult> Join(GuildInfo guild)
    {
        var result = await Send(GuildActions.JOIN_GUILD, new GuildJoinRequest { UserId = userId, GuildId = guild.Id });
        if (result.IsSuccess) SetJoinedGuild(guild);
        return result;
    }

    Task<ServiceResult> Apply(GuildInfo guild, string extension) =>
        SendOfflineMsg(
            tid: guild.Id, guildId: guild.Id, MsgTypes.MSG_APPLY_GUILD, WithExtents(extension, "extentinfo", new JProperty("username", userName)));

    /// <summary>Invites a player to the player's own team.</summary>
    public async Task<ServiceResult> invitation2JoinGuild(Player? player)
    {
        const string notAvailable = "player is null or has join a guild!";
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (Require(player?.UserId, 204, notAvailable) is { } refusal) return refusal;
        if (player!.GuildId != "") return Refuse(204, notAvailable);
        if (myGuild is not { } guild || !isManager()) return Refuse(304, "current user has not power to invitation!");
        if (player.Level < guild.Level)
            return Refuse(GuildCode.LEVEL_TOO_LOW, $"This guild's minLevel is {guild.Level}, player's level is {player.Level}");
        return await SendOfflineMsg(player.UserId, guild.Id, MsgTypes.MSG_INVITATION_GUILD, guild.Name);
    }

    /// <summary>Sends a system notice to the player's team.</summary>
    /// <param name="aboutUserId">The user id of the player whom the notice is about.</param>
    /// <param name="type">One of <see cref="MsgTypes"/>.</param>
    public async Task<ServiceResult> SendOfflineSystemMsg(string aboutUserId, int type, string text, string extension)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        string guildId = getMyGuildId();
        string content = WithExtents(extension, "extents",
            new JProperty("setUserId", aboutUserId), new JProperty("showText", text), new JProperty("type", type));
        return await Send(GuildActions.SEND_SYSTEM_MSG, CreateMessage(tid: guildId, guildId, (int)MessageType.SYSTEM, content));
    }

    /// <param name="messageId">The message's id. Pass the same id when you try again, so that the message isn't delivered twice.</param>
    public Task<ServiceResult> SendOfflineMsg(string tid, string guildId, int type, string content, string? messageId = null) =>
        Send(GuildActions.SEND_OUTLINE_MSG, CreateMessage(tid, guildId, type, content, messageId));

    Message CreateMessage(string tid, string guildId, int type, string content, string? messageId = null) => new()
    {
        Fid = userId, Tid = tid, GuildId = guildId, Type = (uint)type, Mid = messageId ?? Guid.NewGuid().ToString(), Content = content,
    };

    /// <summary>Writes a JSON object and adds an extension text, unless that is empty.</summary>
    internal static string WithExtents(string extension, string key, params JProperty[] properties) =>
        GuildJson.Write(string.IsNullOrEmpty(extension) ? properties : [.. properties, new JProperty(key, GuildJson.Escaped(extension))]);

    /// <summary>The applications to join the player's team, without duplicates.</summary>
    public async Task<ServiceResult<List<Message>>> getApply2JoinMessages()
    {
        if (myGuild is not { } guild || !isManager()) return Refuse(204, "current user has not power!");
        return (await getOfflineMsgList(guild.Id, [MsgTypes.MSG_APPLY_GUILD], sinceTime: 0)).Convert(list => list.Distinct().ToList());
    }

    /// <summary>The latest application of each player.</summary>
    public async Task<ServiceResult<List<Apply2JoinMsg>>> getApply2JoinUserList() =>
        (await getApply2JoinMessages()).Convert(list => NewestByKey(list, message => message.Fid).ConvertAll(message =>
            new Apply2JoinMsg(message.Mid, message.Fid, message.Content, (long)message.Ctime)));

    /// <summary>The latest invitation from each team.</summary>
    public async Task<ServiceResult<List<Invitation2JoinMsg>>> getInvitation2JoinGuildList()
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        // The text says that the player is already in a team.
        if (getMyGuildId() != "") return new(true, Reply.Success, "当前玩家已加入公会，直接返回成功", []);
        var result = await getOfflineMsgList(userId, [MsgTypes.MSG_INVITATION_GUILD], sinceTime: 0);
        return result.Convert(list => NewestByKey(list, TeamOf).ConvertAll(message =>
            new Invitation2JoinMsg(message.Mid, TeamOf(message), message.Content, (long)message.Ctime)));

        // Without a GuildId, the sender's id is the team's.
        static string TeamOf(Message message) => message.GuildId != "" ? message.GuildId : message.Fid;
    }

    public async Task<ServiceResult<List<GiftsMsg>>> getGiftsMsgList()
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        var result = await getOfflineMsgList(userId, [MsgTypes.MSG_SEND_GIFT], sinceTime: 0);
        return result.Convert(list => list.ConvertAll(ToGift));
    }

    static GiftsMsg ToGift(Message message)
    {
        var gift = new GiftsMsg { Id = message.Mid, Fuid = message.Fid, Ctime = (long)message.Ctime, HasCollected = message.Status != 0 };
        gift.parseJSONContent(message.Content);
        return gift;
    }

    public async Task<ServiceResult<List<QZSystemMessage>>> getSystemOfflineMsgList(long sinceTime) =>
        myGuild is { } guild ? await getSystemOfflineMsgList(guild.Id, sinceTime) : Refuse(104, "myGuild is null!");

    public async Task<ServiceResult<List<QZSystemMessage>>> getSystemOfflineMsgList(string guildId, long sinceTime)
    {
        if (Require(guildId, 104, "guildId is null!") is { } refusal) return refusal;
        var result = await getOfflineMsgList(guildId, [(int)MessageType.SYSTEM], sinceTime);
        return result.Convert(list => list.Select(QZMessage.From).OfType<QZSystemMessage>().ToList());
    }

    /// <summary>The messages that a team or player has received after a certain time.</summary>
    /// <param name="tid">The id of the team or player.</param>
    /// <param name="sinceTime">The time of the last message that the caller already has, in Unix milliseconds. 0 for all.</param>
    public async Task<ServiceResult<List<Message>>> getOfflineMsgList(string tid, int[] msgTypes, long sinceTime) => ToList(await Fetch(
        GuildActions.GET_OUTLINE_MSG, new MessageGetRequest { Tid = tid, Type = { ToUnsigned(msgTypes) }, Ctime = (ulong)sinceTime }));

    /// <summary>The team's messages of one type.</summary>
    /// <param name="subTypes">For system notices: only these <see cref="MsgTypes"/>. Empty for all.</param>
    public async Task<ServiceResult<List<Message>>> getOfflineSubMsgs(string guildId, int mainType, int[] subTypes) => ToList(await Fetch(
        GuildActions.GET_SUB_MSG, new MessageSubMsgRequest { Gid = guildId, MainType = (uint)mainType, SubType = { ToUnsigned(subTypes) } }));

    /// <summary>The team's latest 50 messages, without those that were answered or deleted.</summary>
    public async Task<ServiceResult<List<Message>>> getOfflineValidMsgs(string guildId, int[] msgTypes) => ToList(await Fetch(
        GuildActions.GET_VALID_OUTLINE_MSG, new MessageGetValidRequest { Gid = guildId, ValidType = { ToUnsigned(msgTypes) }, Count = 50 }));

    static IEnumerable<uint> ToUnsigned(int[] types) => types.Select(type => (uint)type);

    static ServiceResult<List<Message>> ToList(ServiceResult<MessageListResponse> result) => result.Convert(reply => reply.List.ToList());

    /// <param name="action">One of <see cref="HandleMsgAction"/>.</param>
    public async Task<ServiceResult> handleApply2JoinMsg(string? messageId, int action)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (Require(messageId, 204, "this msg is null!") is { } refusal) return refusal;
        if (myGuild is null || !isManager()) return Refuse(304, "current user has not power!");
        return await handleOfflineMsg(messageId!, action);
    }

    public async Task<ServiceResult> handleInvitation2JoinMsg(Invitation2JoinMsg? invitation, int action)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (invitation is null) return Refuse(204, "this msg is null!");
        var result = await handleOfflineMsg(invitation.MessageId, action);
        if (!result.IsSuccess || action != HandleMsgAction.AGREE) return result;
        SetJoinedGuild(new() { Id = invitation.GuildId, Name = invitation.GuildName });
        // The invitation contains only the team's id and name. This loads the rest.
        startInit().Forget();
        return result;
    }

    public async Task<ServiceResult> handleOfflineMsg(string messageId, int action)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        return await Send(GuildActions.HANDLE_OUTLINE_MSG, CreateHandleRequest(messageId, action));
    }

    public async Task<ServiceResult> handleOfflineMsg(List<string> messageIds, int action)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        // Send adds these fields only to the list, not to the requests in it.
        var requests = messageIds.Select(messageId => AddGameFields(CreateHandleRequest(messageId, action)));
        return await Send(GuildActions.HANDLELIST_OUTLINE_MSG, new MessageHandleListRequest { List = { requests } });
    }

    MessageHandleRequest CreateHandleRequest(string messageId, int action) => new() { MessageId = messageId, UserId = userId, Action = (uint)action };

    public Task<ServiceResult> delMsg(List<string> messageIds) => handleOfflineMsg(messageIds, HandleMsgAction.DEL);

    public async Task<ServiceResult> collectGifts(GiftsMsg? msg)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (msg is null) return Refuse(204, "this msg is null!");
        if (msg.HasCollected) return Refuse(304, "has Collected!");
        return await handleOfflineMsg(msg.Id, HandleMsgAction.READED);
    }

    /// <summary>The newest message for each key, in the order received.</summary>
    static List<Message> NewestByKey(List<Message> messages, Func<Message, string> key) =>
    [
        .. messages.Index().GroupBy(entry => key(entry.Item))
            .Select(group => group.MaxBy(entry => entry.Item.Ctime))
            .OrderBy(entry => entry.Index).Select(entry => entry.Item),
    ];
}
