using System.Threading.Tasks;
using Google.Protobuf;

namespace Tumbletray.Sdk;

/// <summary>The addresses of the ranking service, each ending with a slash.</summary>
public sealed record KXRURLConfig(string RANKING, string ACTIVITY, string RANKING_INLAND, string ACTIVITY_INLAND)
{
    public KXRURLConfig(string address) : this(address, address, address, address) { }
}

/// <summary>
/// The settings of the ranking client, and the methods that send its requests. All callers share the settings, so a change affects all
/// later requests.
/// </summary>
public sealed class KXRWebRequestMgr
{
    /// <summary>The text for the log if a request succeeds without data. With data there is no text.</summary>
    const string NoDataText = "http sucess";

    public static KXRWebRequestMgr Instance => Host.Current.Service<KXRWebRequestMgr>();

    public KXRURLConfig KXRURLConfig { get; set; } = new("");

    /// <summary>The game's application key on the service. It is sent with every request and scrambles requests and replies.</summary>
    public string bundle_id { get; private set; } = "";

    /// <summary>The player for calls that don't name one.</summary>
    public string userId { get; private set; } = "";

    /// <summary>The player's country. Leaderboards of players require it.</summary>
    public string userGeo { get; private set; } = "";

    /// <summary>Whether requests go to the addresses for the mainland.</summary>
    public bool isInLan { get; private set; }

    Lifecycle? owner;

    /// <summary>Sets the owner of all requests. Requests fail once their owner is destroyed.</summary>
    public void setMonBehaviour(Lifecycle? owner) => this.owner = owner;

    public void setBundleId(string bundleId) => bundle_id = bundleId;

    public void setUserId(string userId) => this.userId = userId;

    public void setUserGeo(string userGeo) => this.userGeo = userGeo;

    public void setInLan(bool isInLan) => this.isInLan = isInLan;

    /// <param name="path">Paths starting with "v1" go to the leaderboard address, all others to the activity address.</param>
    async Task<ServiceResult<Reply>> Post(string path, IMessage request)
    {
        bool isLeaderboard = path.StartsWith("v1", StringComparison.Ordinal);
        string address = (isLeaderboard, isInLan) switch
        {
            (true, false) => KXRURLConfig.RANKING,
            (true, true) => KXRURLConfig.RANKING_INLAND,
            (false, false) => KXRURLConfig.ACTIVITY,
            (false, true) => KXRURLConfig.ACTIVITY_INLAND,
        };
        var reply = await Host.Current.Service<ServiceHttp>().Post(owner, Envelope.RankingPrefix, address + path, bundle_id, request.ToByteArray());
        return new(reply.Body is not null, reply.Code, reply.Code == Reply.NoData ? NoDataText : reply.Error, reply);
    }

    /// <summary>Sends a request that has no result besides success or failure.</summary>
    internal async Task<ServiceResult> Send(string path, IMessage request) => (ServiceResult)await Post(path, request);

    /// <summary>Sends a request and reads the reply. If the reply has no data, the request succeeds with the default result.</summary>
    internal async Task<ServiceResult<T>> Fetch<TReply, T>(string path, IMessage request, MessageParser<TReply> parser, Func<TReply, T> read)
        where TReply : IMessage<TReply>
    {
        var result = await Post(path, request);
        // The cast drops the reply. Callers get the default result instead.
        if (result.Value.Body is not { Length: > 0 } body) return (ServiceResult)result;
        try
        {
            return new(true, result.Code, result.Message, read(parser.ParseFrom(body)));
        }
        catch (InvalidProtocolBufferException e)
        {
            return new ServiceResult(false, ServiceResults.ClientError, e.Message);
        }
    }
}
