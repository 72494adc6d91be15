using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The part of the team chat for lives that teammates ask for and give.</summary>
public sealed partial class TeamChat
{
    /// <summary>The number of coins that the player earns by giving a life.</summary>
    internal const int CoinsForHelp = 5;

    /// <summary>The number of answered requests to remember. Older requests aren't shown any more.</summary>
    const int MaxRememberedRequests = 500;

    /// <summary>The key under which the IDs of answered requests are saved.</summary>
    const string AnsweredRequestsKey = "QZHeMessListKey";

    readonly HashSet<string> requestsBeingAnswered = [];
    List<string>? answeredRequests;

    // Asking for lives

    /// <summary>Whether the player's request is being sent.</summary>
    public bool IsAsking { get; private set; }

    public void AskForLives()
    {
        if (IsAsking) return;
        IsAsking = true;
        QZGuildAgent.requestHelper(new(SharedRules.LivesHelpType, SharedRules.LivesPerRequest, PlayerCard.ForHelp()));
    }

    void OnRequestSent(QZMessage request)
    {
        IsAsking = false;
        TeamModel.Instance.SethelpCdTime();
        Statistics.TeamEvent(TeamStatus.Team_Request);
        PlayerActions.Report(PlayerAction.AskedForLives);
        AddMessage(request);
    }

    void MessageListener.onResponseHelp(string messageId, string helperId, int count)
    {
        if (!messagesById.TryGetValue(messageId, out var request) || request.Help is not { } help) return;
        help.Receive(count);
        // The player's own request has brought a new life, so load the list of lives.
        if (request.IsSelf) UserService.Instance.LoadTeamLives();
        OnLifeReceived(request);
    }

    // Giving lives

    /// <summary>Returns the number of requests that the player can answer.</summary>
    public int CountAnswerableRequests() =>
        messagesById.Values.Count(message => message.MissingLives > 0 && !message.IsSelf && !IsHelped(message.Id));

    List<string> AnsweredRequests => answeredRequests ??= ReadSaved<List<string>>(AnsweredRequestsKey);

    static T ReadSaved<T>(string key) where T : new()
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(Host.Current.Store.GetString(key)) ?? new();
        }
        catch (JsonException)
        {
            Log.Warning("team", $"{key} can't be read and begins anew");
            return new();
        }
    }

    /// <summary>Whether the player has answered a request for lives, or is doing so.</summary>
    public bool IsHelped(string messageId) => requestsBeingAnswered.Contains(messageId) || AnsweredRequests.Contains(messageId);

    void SaveAnsweredRequests() => Host.Current.Store.SetString(AnsweredRequestsKey, JsonConvert.SerializeObject(AnsweredRequests));

    /// <summary>Sends a life to the teammate who asked for it.</summary>
    /// <param name="callback">Called with the coins that the player earns, which are to fly to their counter; null if it didn't work.</param>
    public void GiveLife(MessageInfo request, Action<RewardFlight?> callback)
    {
        if (request.Help is not { } help || IsHelped(request.Id)) return;
        requestsBeingAnswered.Add(request.Id);
        QZGuildAgent.responseHelper(help, count: 1, PlayerCard.ForHelp(), (isSuccess, _, _) =>
        {
            requestsBeingAnswered.Remove(request.Id);
            if (!isSuccess)
            {
                callback(null);
                NotifyChanged(request);
                return;
            }
            AnsweredRequests.Add(request.Id);
            if (AnsweredRequests.Count > MaxRememberedRequests) AnsweredRequests.RemoveAt(0);
            SaveAnsweredRequests();
            help.Receive(1);
            Statistics.TeamEvent(TeamStatus.Team_Help);
            var coins = RewardFlight.Grant(ItemType.Coin, CoinsForHelp, ChangeReason.GuildHelp);
            PlayerActions.Report(PlayerAction.HelpedTeamMember);
            callback(coins);
            OnLifeReceived(request);
        });
    }

    void OnLifeReceived(MessageInfo request)
    {
        // A request that has all its lives disappears, so it needn't be remembered.
        if (request.MissingLives == 0 && AnsweredRequests.Remove(request.Id)) SaveAnsweredRequests();
        NotifyChanged(request);
    }
}
