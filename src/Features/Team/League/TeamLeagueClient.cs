using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// Requests to the guild service about the league of teams. Members bring points into a room, and at the end of the week the service
/// decides the team's league. Each request except <see cref="CommitActivity"/> is answered exactly once. If the service can't be reached,
/// the answer is false or null.
/// </summary>
public sealed class QZTeamLvMgr : Singleton<QZTeamLvMgr> // alias TeamLeagueClient
{
    string roomId = "";

    /// <summary>The ID of the league for the service. "tevel" is part of it and must stay.</summary>
    static string Activity_id => Host.Current.IsTester ? "guild.team.level.test" : "guild.team.tevel";

    static bool IsInit => GuildClient.Instance.IsInit;

    /// <summary>Fetches a team's league, from 1 to 5. The protocol calls it a treasure.</summary>
    /// <param name="now">The current time, in seconds since 1970. The service reports the league of the week to which it belongs.</param>
    public void FetchLeague(long now, string teamId, Action<int> callback, Action? onFailed = null)
    {
        if (!IsInit)
        {
            onFailed?.Invoke();
            return;
        }
        QZGuildAgent.SAGetCurrentTreasure(Activity_id, now, teamId, (isSuccess, _, _, league) =>
        {
            if (isSuccess) callback(league);
            else onFailed?.Invoke();
        });
    }

    /// <summary>Puts the player into the room of this week, unless they are in it already.</summary>
    /// <param name="endTime">When the week ends, in seconds since 1970.</param>
    /// <param name="callback">Receives whether the player is in the room.</param>
    public void CheckGuidActivity(long endTime, Action<bool> callback) => CheckRoom(endTime, (isAnswered, isInRoom) =>
    {
        if (isInRoom || !isAnswered) callback(isInRoom);
        else QZGuildAgent.JoinGuildActivity(Activity_id, endTime, PlayerData.Id, (isSuccess, _, _, room) => callback(TrySetRoom(isSuccess, room)));
    });

    /// <summary>Checks whether the player is in the room already.</summary>
    public void CheckGuidRoom(long endTime, Action<bool> callback) => CheckRoom(endTime, (_, isInRoom) => callback(isInRoom));

    delegate void RoomCallback(bool isAnswered, bool isInRoom);

    void CheckRoom(long endTime, RoomCallback callback)
    {
        if (!IsInit) callback(isAnswered: false, isInRoom: false);
        else QZGuildAgent.CheckGuildActivity(Activity_id, endTime, PlayerData.Id, (isSuccess, _, _, room) => callback(isSuccess, TrySetRoom(isSuccess, room)));
    }

    bool TrySetRoom(bool isSuccess, string? newRoomId)
    {
        if (!isSuccess || string.IsNullOrEmpty(newRoomId)) return false;
        roomId = newRoomId;
        return true;
    }

    /// <param name="score">The player's total. <see cref="CheckGuidActivity"/> has to be called before.</param>
    /// <param name="onSent">Called when the total has arrived.</param>
    public void CommitActivity(long score, Action? onSent = null)
    {
        if (!IsInit || roomId == "") return;
        QZGuildAgent.CommitGuildActivity(Activity_id, PlayerData.Id, score, roomId, (isSuccess, _, _) =>
        {
            if (isSuccess) onSent?.Invoke();
        });
    }

    /// <summary>Fetches the points of a team's members. The answer is null if the service can't be reached.</summary>
    public void FetchActivityRoom(string teamId, Action<List<Com.Calvaro.Guild.P.PlayerActivity>?> callback)
    {
        if (!IsInit || roomId == "") callback(null);
        else QZGuildAgent.FetchPlayerActivity(Activity_id, roomId, teamId, (isSuccess, _, _, players) => callback(isSuccess ? players ?? [] : null));
    }

    /// <summary>Loads the points that a team needs in each league, unless they are known already.</summary>
    /// <param name="callback">Receives false if the service can't be reached, even if the points are known.</param>
    public void GetActivityConfigInfor(Action<bool> callback)
    {
        if (!IsInit || TeamLvContoller.Instance.HasSeverConfig())
        {
            callback(IsInit);
            return;
        }
        QZGuildAgent.SAGetCurrentTreasureRule(Activity_id, (isSuccess, _, _, rules) =>
        {
            var leagues = rules?.Select(static (rule, i) => new TeamLvConfigDB { ID = i + 1, UpSorce = rule.top_score, KeepSorce = rule.middle_score });
            TeamLvContoller.Instance.InitSeverConfig(leagues?.ToList());
            callback(isSuccess);
        });
    }

    [Obsolete("Use FetchLeague")] public void GetTeamLv(long now, string teamId, Action<int> callback, Action? onFailed = null) =>
        FetchLeague(now, teamId, callback, onFailed);
}
