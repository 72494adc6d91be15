using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// The game's side of the guild service, which keeps players and teams. Where nobody has called <see cref="OnCreat"/>, in tests
/// and pictures, and while the service can't be reached, every question is answered with a "no".
/// <para>New code that asks the service goes in here: <see cref="QZGuildAgent"/> below it only hands the question on.</para>
/// </summary>
public sealed partial class QZGuildAgentMgr : Singleton<QZGuildAgentMgr>
{
    /// <summary>A service that fails is asked again after so many seconds, less and less often.</summary>
    const float FirstPause = 0.5f, LongestPause = 30;

    Node? runner;

    /// <summary>The service has told about the player at least once.</summary>
    public bool IsInit { get; private set; }

    /// <summary>By this the services know the player.</summary>
    public string GetUserId => PlayerData.GetADID();

    /// <param name="dataFolder">Where messages are kept.</param>
    public void OnCreat(string dataFolder)
    {
        if (runner is not null) return;
        runner = Host.Current.World.Add(new Node("[QZGuildAgentMgr]"));
        runner.Run(Connect(dataFolder));
    }

    IEnumerator<Wait> Connect(string dataFolder)
    {
        yield return Wait.Until(() => GameController.Instance.LoadingEnd);
        var settings = MVCManager.Instance;
        QZGuildAgent.setSociketIP(settings.Setting("SocketHost"));
        QZGuildAgent.setSociketPORT(int.Parse(settings.Setting("SocketPort")));
        QZGuildAgent.setPlatformCode(1);
        QZGuildAgent.setUserId(GetUserId);
        QZGuildAgent.setUserName(UserModel.Instance.username);
        QZGuildAgent.setMonBehaviour(runner!);
        string appKey = settings.Setting(VanteoSdkManager.Instance.IsDebug() ? "TestAppKey" : "AppKey");
        QZGuildAgent.setConfig(new(appKey, false) { HOST_RELEASE = settings.Setting("GuildService"), DataFolder = dataFolder });

        bool isAnswered = false;
        for (float pause = FirstPause; !IsInit; pause = MathF.Min(pause * 2, LongestPause))
        {
            isAnswered = false;
            UserService.Instance.InitUser(isKnown =>
            {
                if (isKnown) QZGuildAgent.startGuildInit((isSucess, _, _) => (isAnswered, IsInit) = (true, isSucess));
                else isAnswered = true;
            });
            yield return Wait.Until(() => isAnswered);
            if (!IsInit) yield return Wait.Real(pause);
        }
        MeetTeam();
    }

    /// <summary>The services have come back. Should they have forgotten the player, they hear of him at once.</summary>
    public void Greet()
    {
        if (IsInit) UserService.Instance.SyncPlayerInfo(isTold =>
        {
            if (isTold) CheckMembership();
        });
    }

    /// <summary>While the game was closed, the team may have changed or gone on without the player.</summary>
    void MeetTeam()
    {
        if (GetMyGuild() is { } guild)
        {
            TeamModel.Instance.SetTeamData(TeamData.Of(guild));
            TeamLvModel.Instance.GetTeamLv();
            // Somebody may wait for lives, and a prize for the player.
            TeamChat.Instance.Load();
            TeamChat.Instance.TellNews();
            TeamDailyReward.Instance.LoadRank();
        }
        else if (TeamModel.Instance.IsJoinTeam())
        {
            UserModel.Instance.KictOutGuide(true);
            Leave();
        }
        TellOfTeam();
    }

    public bool IsGuildMember() => QZGuildAgent.isGuildMember();

    /// <summary>As long as the service hasn't answered, the player is still in the team of the last time.</summary>
    public bool HasTeam => IsInit ? IsGuildMember() : TeamModel.Instance.IsJoinTeam();

    /// <param name="callBack">Whether the service has answered; a player whom it doesn't know is null even so.</param>
    public void GetPlayerInfo(string userid, Action<bool, Profile?> callBack)
    {
        if (runner is null) callBack(false, null);
        else QZGuildAgent.getPlayerInfo(userid, (isSucess, code, _, player) => callBack(isSucess || code == Reply.NotFound, player));
    }

    public void SetPlayerName(string useName) => QZGuildAgent.setUserName(useName);

    public void SyncPlayerInfo(int level, string icon, string country, string userExtenInfo, int active_index, Action<bool>? callBack)
    {
        if (runner is null) callBack?.Invoke(false);
        else QZGuildAgent.syncPlayerInfo(level, icon, country, userExtenInfo, active_index, (isSucess, _, _) => callBack?.Invoke(isSucess));
    }

    /// <summary>Lives that team mates have sent.</summary>
    public void GetGiftsMsgList(Action<bool, List<GiftsMsg>> call)
    {
        if (runner is null) call(false, []);
        else QZGuildAgent.getGiftsMsgList((isSucess, _, _, gifts) => call(isSucess, gifts ?? []));
    }

    /// <summary>When the answer gets lost, the message is asked for: what isn't there any more has been deleted.</summary>
    public void DelMsg(string id, Action<bool> call)
    {
        if (runner is null) call(false);
        else
            QZGuildAgent.delMsg(id, (isSucess, code, _) =>
            {
                if (code == Reply.NoAnswer) GetGiftsMsgList((isAnswered, left) => call(isAnswered && !left.Exists(gift => gift.Id == id)));
                else call(isSucess);
            });
    }
}
