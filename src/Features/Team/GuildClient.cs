using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// The game's side of the guild service, which stores players and teams. While the service can't be reached, all answers are false or
/// null. The same is true where <see cref="OnCreat"/> isn't called, as in tests and pictures.
/// <para>New code that calls the service belongs here. <see cref="QZGuildAgent"/> below it only passes requests on.</para>
/// </summary>
public sealed partial class QZGuildAgentMgr : Singleton<QZGuildAgentMgr> // alias GuildClient
{
    /// <summary>
    /// The pause in seconds before a failed connection is tried again. It doubles with each attempt up to the longest one.
    /// </summary>
    const float FirstRetryDelay = 0.5f, MaxRetryDelay = 30;

    /// <summary>The node whose routines connect to the service. It is null until <see cref="OnCreat"/> is called.</summary>
    Node? runner;

    /// <summary>Whether the service has answered since the game was started.</summary>
    public bool IsInit { get; private set; }

    /// <summary>Begins to connect to the service.</summary>
    /// <param name="dataFolder">The folder in which messages are stored.</param>
    public void OnCreat(string dataFolder)
    {
        if (runner is not null) return;
        runner = Host.Current.World.Add(new Node("Guild service"));
        runner.Run(Connect(dataFolder));
    }

    IEnumerator<Wait> Connect(string dataFolder)
    {
        yield return Wait.Until(() => GameController.Instance.LoadingEnd);
        var settings = AppSettings.Instance;
        QZGuildAgent.setSociketIP(settings.Setting("SocketHost"));
        QZGuildAgent.setSociketPORT(int.Parse(settings.Setting("SocketPort")));
        // The services on this machine ignore the platform.
        QZGuildAgent.setPlatformCode(code: 1);
        QZGuildAgent.setUserId(PlayerData.Id);
        QZGuildAgent.setUserName(UserModel.Instance.Name);
        QZGuildAgent.setMonBehaviour(runner!);
        string appKey = settings.Setting(Host.Current.IsTester ? "TestAppKey" : "AppKey");
        // "Inland" would select another address than HOST_RELEASE.
        QZGuildAgent.setConfig(new(appKey, isInland: false) { HOST_RELEASE = settings.Setting("GuildService"), DataFolder = dataFolder });

        for (float retryDelay = FirstRetryDelay; !IsInit; retryDelay = MathF.Min(retryDelay * 2, MaxRetryDelay))
        {
            bool isAnswered = false;
            UserService.Instance.LoadProfile(isPlayerKnown =>
            {
                if (!isPlayerKnown)
                {
                    isAnswered = true;
                    return;
                }
                QZGuildAgent.startGuildInit((isSuccess, _, _) =>
                {
                    isAnswered = true;
                    IsInit = isSuccess;
                });
            });
            yield return Wait.Until(() => isAnswered);
            if (!IsInit) yield return Wait.Real(retryDelay);
        }
        UpdateTeamAfterStart();
    }

    /// <summary>Called when the services can be reached again. Sends them the player's data, in case they have lost it.</summary>
    public void ResendPlayerInfo()
    {
        if (!IsInit) return;
        UserService.Instance.SyncPlayerInfo(isSaved =>
        {
            if (isSaved) CheckMembership();
        });
    }

    /// <summary>
    /// Called after the first connection. While the game was closed, the team may have changed or the player may have been removed.
    /// </summary>
    void UpdateTeamAfterStart()
    {
        if (GetMyGuild() is { } guild)
        {
            TeamModel.Instance.SetTeamData(TeamData.Of(guild));
            TeamLeagueModel.Instance.UpdateWeek();
            // For the red dots: teammates may wait for lives, and there may be a prize to claim.
            TeamChat.Instance.Load();
            TeamChat.Instance.ResumeAnnouncements();
            TeamDailyReward.Instance.LoadRank();
        }
        else if (TeamModel.Instance.IsJoinTeam())
        {
            UserModel.Instance.SaveRemovalFromTeam(mustTellPlayer: true);
            OnTeamLeft();
        }
        NotifyTeamChanged();
    }

    public bool IsGuildMember() => QZGuildAgent.isGuildMember();

    /// <summary>Whether the player has a team. Until the service has answered, the last known state counts.</summary>
    public bool HasTeam => IsInit ? IsGuildMember() : TeamModel.Instance.IsJoinTeam();

    // Requests that can be sent before IsInit, because connecting needs some of them

    /// <param name="callback">Receives whether the service has answered, and the player's data; null if the service doesn't know the
    /// player.</param>
    public void GetPlayerInfo(string userId, Action<bool, Profile?> callback)
    {
        if (runner is null) callback(false, null);
        else QZGuildAgent.getPlayerInfo(userId, (isSuccess, code, _, player) => callback(isSuccess || code == Reply.NotFound, player));
    }

    public void SetPlayerName(string name) => QZGuildAgent.setUserName(name);

    public void SyncPlayerInfo(int level, string icon, string country, string extension, int recentWins, Action<bool>? callback)
    {
        if (runner is null) callback?.Invoke(false);
        else QZGuildAgent.syncPlayerInfo(level, icon, country, extension, recentWins, (isSuccess, _, _) => callback?.Invoke(isSuccess));
    }

    /// <summary>Fetches the lives that teammates have sent.</summary>
    public void GetGiftsMsgList(Action<bool, List<GiftsMsg>> callback)
    {
        if (runner is null) callback(false, []);
        else QZGuildAgent.getGiftsMsgList((isSuccess, _, _, gifts) => callback(isSuccess, gifts ?? []));
    }

    /// <summary>
    /// Deletes the message with a life from a teammate. If the answer is lost, this checks whether the message still exists.
    /// </summary>
    public void DelMsg(string id, Action<bool> callback)
    {
        if (runner is null)
        {
            callback(false);
            return;
        }
        QZGuildAgent.delMsg(id, (isSuccess, code, _) =>
        {
            if (code == Reply.NoAnswer) GetGiftsMsgList((isAnswered, remaining) => callback(isAnswered && !remaining.Exists(gift => gift.Id == id)));
            else callback(isSuccess);
        });
    }

    [Obsolete("Use PlayerData.Id")] public string GetUserId => PlayerData.Id;
}
