using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The part of the team chat for lives that teammates ask for and give, and for announcements to the team.</summary>
public sealed partial class TeamChat
{
    /// <summary>The service's number for requests for lives, the only kind of help in this game.</summary>
    const int Lives = 2;

    const int AskedFor = 5, CoinsForHelp = 5;

    /// <summary>The number of answered requests to remember. Older requests aren't shown any more.</summary>
    const int MostHelped = 500;

    const float AnnounceAgain = 3;
    const string HelpedKey = "QZHeMessListKey", NewsKey = "TeamNewsKey";

    readonly Dictionary<MessageInfo.TextType, QZMessage> announcements = [];
    readonly HashSet<string> helping = [];
    List<string>? helped;

    // Asking for lives

    /// <summary>Whether the player's request is being sent.</summary>
    public bool IsAsking { get; private set; }

    public void RequestHelper()
    {
        if (IsAsking) return;
        IsAsking = true;
        QZGuildAgent.requestHelper(new(Lives, AskedFor, PlayerCard.ForHelp()));
    }

    void Asked(QZMessage request)
    {
        IsAsking = false;
        TeamModel.Instance.SethelpCdTime();
        VanteoEventMark.TeamEvent(TeamStatus.Team_Request);
        Deeds.Tell(Deed.AskedForLives);
        Tell(messagelist[request.messageid] = new(request));
    }

    void MessageListener.onResponseHelp(string msgid, string fid, int count)
    {
        if (!messagelist.TryGetValue(msgid, out var request) || request.Help is not { } help) return;
        help.Receive(count);
        if (request.IsSelf) UserService.Instance.SyslifeGiftlist();
        Helped(request);
    }

    // Giving lives

    /// <summary>Returns the number of requests that the player can answer.</summary>
    public int HelpCount() => messagelist.Values.Count(info => info.Missing > 0 && !info.IsSelf && !IsHelped(info.Id));

    List<string> HelpedList => helped ??= Read<List<string>>(HelpedKey);

    static T Read<T>(string key) where T : new()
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

    public bool IsHelped(string messId) => helping.Contains(messId) || HelpedList.Contains(messId);

    void SaveHelp() => Host.Current.Store.SetString(HelpedKey, JsonConvert.SerializeObject(HelpedList));

    /// <summary>Sends a life to the teammate who asked for it.</summary>
    /// <param name="call">Called with the coins that the player earns, which are to fly to their counter; null if it didn't work.</param>
    public void ResponseHelper(MessageInfo request, Action<RewardFlight?> call)
    {
        if (request.Help is not { } help || IsHelped(request.Id)) return;
        helping.Add(request.Id);
        QZGuildAgent.responseHelper(help, 1, PlayerCard.ForHelp(), (isSucess, _, _) =>
        {
            helping.Remove(request.Id);
            if (!isSucess)
            {
                call(null);
                Tell(request);
                return;
            }
            HelpedList.Add(request.Id);
            if (HelpedList.Count > MostHelped) HelpedList.RemoveAt(0);
            SaveHelp();
            help.Receive(1);
            VanteoEventMark.TeamEvent(TeamStatus.Team_Help);
            var coins = RewardFlight.Launch(RewardType.RewardType_Coin, CoinsForHelp);
            UserModel.Instance.OnAddCurrency(CoinsForHelp, RewardType.RewardType_Coin, ResChangeType.GuildHelp);
            Deeds.Tell(Deed.HelpedMate);
            call(coins);
            Helped(request);
        });
    }

    void Helped(MessageInfo request)
    {
        // A request that has all its lives disappears, so it needn't be remembered.
        if (request.Missing == 0 && HelpedList.Remove(request.Id)) SaveHelp();
        Tell(request);
    }

    // Announcements

    /// <summary>Announces something to the team as soon as the service can be reached.</summary>
    public void Announce(MessageInfo.TextType what)
    {
        if (!Guild.IsGuildMember()) return;
        announcements[what] = News(what);
        KeepNews();
        Call();
        SendAnnouncements();
    }

    static QZMessage News(MessageInfo.TextType what) => new(PlayerCard.InChat(TellerOf(what)?.Words(what) ?? "", (int)what));

    static ITeamNews? TellerOf(MessageInfo.TextType what) => Features.Who<ITeamNews>().FirstOrDefault(one => one.Tells(what));

    void KeepNews()
    {
        var ids = announcements.ToDictionary(static news => news.Key, static news => news.Value.messageid);
        Host.Current.Store.SetString(NewsKey, JsonConvert.SerializeObject(ids));
    }

    /// <summary>Resumes the announcements that hadn't been sent when the game was closed.</summary>
    internal void TellNews()
    {
        foreach (var (what, id) in Read<Dictionary<MessageInfo.TextType, string>>(NewsKey))
        {
            var news = News(what);
            news.messageid = id;
            announcements.TryAdd(what, news);
        }
        if (announcements.Count > 0) Call();
    }

    /// <summary>
    /// Sends all waiting announcements. A repeated announcement keeps its message ID, so that nobody gets its gift twice.
    /// </summary>
    void SendAnnouncements()
    {
        if (!IsConnected) return;
        foreach (var message in announcements.Values.ToList()) Send(message);
    }

    void Announced(MessageInfo info)
    {
        announcements.Remove(info.Text);
        KeepNews();
        HangUp();
        TellerOf(info.Text)?.Told(info.Text);
    }

    /// <summary>Whether the player has claimed the gift of a message.</summary>
    public bool IsRecived(MessageInfo info) => TellerOf(info.Text)?.IsTaken(info.Id) ?? true;

    /// <summary>Returns the gift that a message brings to each teammate.</summary>
    public static PropsClass GiftOf(MessageInfo info) => TellerOf(info.Text)?.GiftOf(info.Text) ?? new(0, 0);

    /// <summary>Grants the gift of a message and returns it for the animation; null if there is nothing to claim.</summary>
    public RewardFlight? Claim(MessageInfo info)
    {
        if (!info.IsPending || TellerOf(info.Text) is not { } teller) return null;
        teller.Take(info.Id);
        return RewardFlight.Grant([GiftOf(info)], teller.GiftReason)[0];
    }
}
