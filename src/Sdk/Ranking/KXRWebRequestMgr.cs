using System.Threading.Tasks;
using Google.Protobuf;

namespace Tumbletray.Sdk;

/// <summary>The ranking service's addresses. Each ends with a slash.</summary>
public sealed record KXRURLConfig(string RANKING, string ACTIVITY, string RANKING_INLAND, string ACTIVITY_INLAND)
{
    public KXRURLConfig(string address) : this(address, address, address, address) { }
}

/// <summary>
/// What the ranking client was told about the game and its player, and its way to the service. All who ask share it:
/// what was set last counts for requests from then on.
/// </summary>
public sealed class KXRWebRequestMgr
{
    public static KXRWebRequestMgr Instance => Host.Current.Service<KXRWebRequestMgr>();

    public KXRURLConfig KXRURLConfig { get; set; } = new("");

    /// <summary>The application's id on the service: it is sent along, and scrambles both ways.</summary>
    public string bundle_id { get; private set; } = "";

    /// <summary>Who is meant when a call names nobody.</summary>
    public string userId { get; private set; } = "";

    /// <summary>The player's country. Boards of players need one.</summary>
    public string userGeo { get; private set; } = "";

    /// <summary>Requests go to the mainland addresses.</summary>
    public bool isInLan { get; private set; }

    Lifecycle? runner;

    /// <summary>What the requests belong to: when it is gone, they end.</summary>
    public void setMonBehaviour(Lifecycle? mono) => runner = mono;

    public void setBundleId(string bundleId) => bundle_id = bundleId;

    public void setUserId(string userId) => this.userId = userId;

    public void setUserGeo(string user_geo) => userGeo = user_geo;

    public void setInLan(bool inlan) => isInLan = inlan;

    /// <param name="path">What begins with "v1" is about boards, the rest about activities.</param>
    async Task<Answer<Reply>> Post(string path, IMessage request)
    {
        bool isBoard = path.StartsWith("v1", StringComparison.Ordinal);
        string address = (isBoard, isInLan) switch
        {
            (true, false) => KXRURLConfig.RANKING,
            (true, true) => KXRURLConfig.RANKING_INLAND,
            (false, false) => KXRURLConfig.ACTIVITY,
            (false, true) => KXRURLConfig.ACTIVITY_INLAND,
        };
        var reply = await Host.Current.Service<ServiceHttp>().Post(runner, Envelope.Ranking, address + path, bundle_id, request.ToByteArray());
        return new(reply.Body is not null, reply.Code, reply.Code == Reply.NoData ? "http sucess" : reply.Error, reply);
    }

    /// <summary>For what the service only says yes or no to.</summary>
    internal async Task<Answer> Do(string path, IMessage request) => (Answer)await Post(path, request);

    /// <summary>A reply without data is a success without a result.</summary>
    internal async Task<Answer<T>> Ask<TReply, T>(string path, IMessage request, MessageParser<TReply> parser, Func<TReply, T> read)
        where TReply : IMessage<TReply>
    {
        var answer = await Post(path, request);
        if (answer.Result.Body is not { Length: > 0 } body) return (Answer)answer;
        try
        {
            return new(true, answer.Code, answer.Msg, read(parser.ParseFrom(body)));
        }
        catch (InvalidProtocolBufferException e)
        {
            return new Answer(false, Answers.Unreadable, e.Message);
        }
    }
}
