using System.Text;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk;

/// <summary>
/// The player and the player's team as the guild service knows them, and all requests to that service, as tasks. The game calls its own
/// <c>GuildClient</c>, which calls <see cref="QZGuildAgent"/>, which calls this class. Add new game code to <c>GuildClient</c>.
/// Main thread only.
/// </summary>
public sealed partial class GuildHandler : IDisposable
{
    QZEvenCallBack? eventCallback;

    public static GuildHandler Instance => Host.Current.Service<GuildHandler>();

    /// <summary>The owner of all requests. Nothing is sent while this is null or destroyed.</summary>
    public Lifecycle? Owner { get; private set; }

    public QZGuildConfig? guildConfig { get; private set; }

    public SocketConfigs SocketConfigs { get; } = new();

    internal GuildSDCacheHelper Cache { get; private set; } = new(folder: null);

    /// <summary>Empty until the player is logged in.</summary>
    public string userId { get; set; } = "";

    public string userName { get; set; } = "";

    /// <summary>The player's numeric id on the service.</summary>
    public long id { get; private set; }

    /// <summary>The player's team. Don't modify it. It can still be null when <see cref="myGuildRole"/> is already set.</summary>
    public GuildInfo? myGuild { get; set; }

    public PlayerRole myGuildRole { get; private set; } = PlayerRole.NO_GUILD;

    /// <summary>When the player joined the team, in Unix milliseconds.</summary>
    public ulong joinTime { get; private set; }

    /// <summary>The player's level in the game.</summary>
    public uint myLevel { get; private set; }

    public ulong myScore { get; private set; }

    /// <summary>The player's profile: a text, written by the game, that other players receive.</summary>
    public string extentInfo { get; private set; } = "";

    /// <summary>Whether the player receives invitations to squads.</summary>
    public bool showTeamMsg { get; private set; } = true;

    public bool IsLoggedIn => userId != "";

    static long Now => Host.Current.Calendar.Now.ToUnixTimeMilliseconds();

    public string getMyGuildId() => myGuild?.Id ?? "";

    /// <summary>Converts the role in a message. Unknown numbers count as <see cref="PlayerRole.NO_GUILD"/>.</summary>
    public static PlayerRole getPlayerRole(uint role) => Enum.IsDefined((PlayerRole)role) ? (PlayerRole)role : PlayerRole.NO_GUILD;

    public void setMyGuildRole(uint role) => myGuildRole = getPlayerRole(role);

    public bool isGuildMember() => myGuildRole != PlayerRole.NO_GUILD;

    public bool isManager() => myGuildRole is PlayerRole.GUILD_PRESIDENT or PlayerRole.GUILD_MANAGER;

    public bool isPresident() => myGuildRole == PlayerRole.GUILD_PRESIDENT;

    public void setMonBehaviour(Lifecycle? owner)
    {
        Owner = owner;
        QZFriendAgent.setMonBehaviour(owner);
    }

    public void setConfig(QZGuildConfig config)
    {
        guildConfig = config;
        Cache.Dispose();
        Cache = new(config.DataFolder);
        QZFriendAgent.setBundleId(config.Appkey);
    }

    public void Dispose() => Cache.Dispose();

    public void setQZEvenCallBack(QZEvenCallBack? callback) => eventCallback = callback;

    /// <summary>Logs a failure and reports it to the event callback.</summary>
    public void ReportError(int code, string tag, string msg)
    {
        Log.Warning("online", $"{tag}: {msg}");
        if (eventCallback is { } callback) Guarded.Run("online", () => callback(code, tag, msg));
    }

    /// <summary>Forgets the player's team on this side. Sends nothing.</summary>
    public void ForgetGuild()
    {
        myGuild = null;
        myGuildRole = PlayerRole.NO_GUILD;
        joinTime = 0;
    }

    /// <summary>Loads the player's record and team from the service.</summary>
    public async Task<ServiceResult> startInit()
    {
        if (!IsLoggedIn)
        {
            ReportError(GuildCode.EVEN_USER_ID, "startInit", "startInit userId is null!");
            return Refuse(104, "Please login first!");
        }
        var player = await getPlayerInfo(userId);
        if (!player.IsSuccess) return ReportFailure((ServiceResult)player, "initMyInfo", "initMyInfo GetPlayerInfo");
        SetPlayer(player.Value ?? new());
        if (!isGuildMember()) return (ServiceResult)player;

        var guild = await getGuildInfo(player.Value!.GuildId);
        if (!guild.IsSuccess) return ReportFailure((ServiceResult)guild, "initMyGuildInfo", "initMyGuildInfo GetGuildInfo");
        if (guild.Value is null)
        {
            ForgetGuild();
            return (ServiceResult)guild;
        }
        myGuild = guild.Value;
        // Deletes the stored help requests and invitations of players who have left the team.
        MessageHandler.Instance.DeleteMessagesOfFormerMembers().Forget();
        showTeamMsg = Cache.ReceivesInvitations;
        return (ServiceResult)guild;
    }

    void SetPlayer(Player player)
    {
        id = player.Id;
        myLevel = player.Level;
        myScore = player.Score;
        extentInfo = player.ExtendedInfo;
        setMyGuildRole(player.Role);
        joinTime = player.GuildTime;
        if (player.GuildId == "" || !isGuildMember()) ForgetGuild();
    }

    /// <summary>Reports a failed request, unless the service is simply out of reach.</summary>
    ServiceResult ReportFailure(ServiceResult result, string tag, string operation)
    {
        if (result.Code != Reply.NoAnswer)
            ReportError(GuildCode.EVEN_HTTP_ERROR, tag, $"{operation} https is error code:{result.Code}, msg: {result.Message}");
        return result;
    }

    // Requests

    /// <summary>
    /// The result of a request that isn't sent. The code has a meaning only within its method; others use the same numbers for other reasons.
    /// </summary>
    static ServiceResult Refuse(int code, string msg) => new(false, code, msg);

    /// <summary>Returns a refusal if the value is null or empty, otherwise null.</summary>
    static ServiceResult? Require(string? value, int code, string msg) => string.IsNullOrEmpty(value) ? Refuse(code, msg) : null;

    async Task<ServiceResult<T>> Fetch<T>(GuildAction<T> action, IMessage request) where T : class, IMessage<T>, new()
    {
        var reply = await Post(action, request);
        if (reply.Body is null) return new(false, reply.Code, string.Format(action.FailureText, reply.Code), Value: null);
        if (reply.Code == Reply.NoData && action.NoDataText is { } text) return new ServiceResult(true, reply.Code, text);
        try
        {
            return new(true, reply.Code, string.Format(action.SuccessText!, reply.Code), action.Parser.ParseFrom(reply.Body));
        }
        catch (InvalidProtocolBufferException e)
        {
            return new(false, ServiceResults.ClientError, e.Message, Value: null);
        }
    }

    /// <summary>Sends a request that has no result besides success or failure.</summary>
    async Task<ServiceResult> Send(GuildAction action, IMessage request)
    {
        var reply = await Post(action, request);
        if (reply.Body is null) return new(false, reply.Code, string.Format(action.FailureText, reply.Code));
        string message = action.SuccessText is { } text ? string.Format(text, reply.Code) : Encoding.UTF8.GetString(reply.Body);
        return new(true, reply.Code, message);
    }

    Task<Reply> Post(GuildAction action, IMessage request)
    {
        var config = guildConfig ?? new(appKey: "", isInland: false);
        AddGameFields(request);
        string address = config.IsInland ? config.HOST_RELEASE_INLAND : config.HOST_RELEASE;
        return Host.Current.Service<ServiceHttp>().Post(Owner, Envelope.GuildPrefix, address + action.Path, config.Appkey, request.ToByteArray());
    }

    /// <summary>
    /// Fills in the fields that say which game sends the request, and returns the request. These fields have the same names in all messages.
    /// </summary>
    T AddGameFields<T>(T request) where T : IMessage
    {
        if (request.Descriptor.FindFieldByName("app_key") is { } key) key.Accessor.SetValue(request, guildConfig?.Appkey ?? "");
        if (request.Descriptor.FindFieldByName("platform") is { } platform) platform.Accessor.SetValue(request, (uint)SocketConfigs.PlatformCode);
        return request;
    }

    /// <summary>
    /// Returns valid values for requesting a part of a list: the position of the first entry, counted from 1, and the number of entries. If
    /// that is below 1, it becomes 50.
    /// </summary>
    static (uint Index, uint Number) ToPage(int index, int number) => ((uint)Math.Max(1, index), number < 1 ? 50 : (uint)number);

    [Obsolete("Use ReportError")] public void CallEven(int code, string tag, string msg) => ReportError(code, tag, msg);
    [Obsolete("Use ForgetGuild")] public void quitGuildInfo() => ForgetGuild();
}
