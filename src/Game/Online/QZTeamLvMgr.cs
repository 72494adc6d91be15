using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// Requests to the guild service about the league of teams. Members bring points into a room, and at the end of the week the service
/// decides the team's league. Each request except <see cref="CommitActivity"/> is answered exactly once. If the service can't be reached,
/// the answer is false or null.
/// </summary>
public sealed class QZTeamLvMgr : Singleton<QZTeamLvMgr>
{
    string roomId = "";

    /// <summary>The ID of the league for the service. "tevel" is part of it and must stay.</summary>
    static string Activity_id => VanteoSdkManager.Instance.IsDebug() ? "guild.team.level.test" : "guild.team.tevel";

    static string UserId => QZGuildAgentMgr.Instance.GetUserId;

    static bool IsInit => QZGuildAgentMgr.Instance.IsInit;

    /// <summary>Fetches a team's league, from 1 to 5. The protocol calls it a treasure.</summary>
    /// <param name="endtime">Despite its name, the current time, in seconds since 1970. The service reports the league of the week to which
    /// it belongs.</param>
    /// <param name="guid">The team's ID.</param>
    public void GetTeamLv(long endtime, string guid, Action<int> teamLvCallback, Action? failCall = null)
    {
        if (!IsInit)
        {
            failCall?.Invoke();
            return;
        }
        QZGuildAgent.SAGetCurrentTreasure(Activity_id, endtime, guid, (isSucess, _, _, level) =>
        {
            if (isSucess) teamLvCallback(level);
            else failCall?.Invoke();
        });
    }

    /// <summary>Puts the player into the room of this week, unless they are in it already.</summary>
    /// <param name="endtime">When the week ends, in seconds since 1970.</param>
    /// <param name="callback">Receives whether the player is in the room.</param>
    public void CheckGuidActivity(long endtime, Action<bool> callback) => CheckRoom(endtime, (isAnswered, isInRoom) =>
    {
        if (isInRoom || !isAnswered) callback(isInRoom);
        else QZGuildAgent.JoinGuildActivity(Activity_id, endtime, UserId, (isSucess, _, _, room) => callback(TrySetRoom(isSucess, room)));
    });

    /// <summary>Checks whether the player is in the room already.</summary>
    public void CheckGuidRoom(long endtime, Action<bool> callback) => CheckRoom(endtime, (_, isInRoom) => callback(isInRoom));

    delegate void RoomCallback(bool isAnswered, bool isInRoom);

    void CheckRoom(long endtime, RoomCallback callback)
    {
        if (!IsInit) callback(isAnswered: false, isInRoom: false);
        else QZGuildAgent.CheckGuildActivity(Activity_id, endtime, UserId, (isSucess, _, _, room) => callback(isSucess, TrySetRoom(isSucess, room)));
    }

    bool TrySetRoom(bool isSucess, string? room)
    {
        if (!isSucess || string.IsNullOrEmpty(room)) return false;
        roomId = room;
        return true;
    }

    /// <param name="sorce">The player's total. <see cref="CheckGuidActivity"/> has to be called before.</param>
    /// <param name="onSent">Called when the total has arrived.</param>
    public void CommitActivity(long sorce, Action? onSent = null)
    {
        if (!IsInit || roomId == "") return;
        QZGuildAgent.CommitGuildActivity(Activity_id, UserId, sorce, roomId, (isSucess, _, _) =>
        {
            if (isSucess) onSent?.Invoke();
        });
    }

    /// <summary>Fetches the points of a team's members. The answer is null if the service can't be reached.</summary>
    public void FetchActivityRoom(string guild_Id, Action<List<Com.Calvaro.Guild.P.PlayerActivity>?> listCall)
    {
        if (!IsInit || roomId == "") listCall(null);
        else QZGuildAgent.FetchPlayerActivity(Activity_id, roomId, guild_Id, (isSucess, _, _, players) => listCall(isSucess ? players ?? [] : null));
    }

    /// <summary>Loads the points that a team needs in each league, unless they are known already.</summary>
    /// <param name="callFunc">Receives false if the service can't be reached, even if the points are known.</param>
    public void GetActivityConfigInfor(Action<bool> callFunc)
    {
        if (!IsInit || TeamLvContoller.Instance.HasSeverConfig())
        {
            callFunc(IsInit);
            return;
        }
        QZGuildAgent.SAGetCurrentTreasureRule(Activity_id, (isSucess, _, _, rules) =>
        {
            var leagues = rules?.Select(static (rule, i) => new TeamLvConfigDB { ID = i + 1, UpSorce = rule.top_score, KeepSorce = rule.middle_score });
            TeamLvContoller.Instance.InitSeverConfig(leagues?.ToList());
            callFunc(isSucess);
        });
    }
}
