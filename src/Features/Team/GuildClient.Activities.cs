using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The rooms of events in which teams compete. Only players whose rounds end at the same time can meet in a room. End times are in seconds
/// since 1970. Each callback is called exactly once. If the service can't be reached, it gets false, or null for a list, and the event
/// should ask again later. An empty list is a real answer.
/// <para>A player's total belongs to the team for which it was sent, even after the player has left that team. The event has to remember
/// the team: when it is told that the player has left or joined one, <see cref="GetMyGuild"/> already returns the new state.</para>
/// </summary>
public sealed partial class QZGuildAgentMgr // alias GuildClient
{
    /// <summary>Puts the player into the room where their team competes.</summary>
    /// <param name="callback">Receives whether this worked, and the room's ID, which is empty if it didn't.</param>
    public void CallAddTeamActivity(long endTime, string activityId, Action<bool, string> callback) =>
        CheckActivity(endTime, activityId, (isSuccess, currentRoomId) =>
        {
            bool isAlreadyInRoom = currentRoomId != "";
            if (!isSuccess || isAlreadyInRoom)
            {
                callback(isSuccess, currentRoomId);
                return;
            }
            QZGuildAgent.JoinGuildActivity(activityId, endTime, PlayerData.Id, (isAccepted, _, _, newRoomId) =>
            {
                bool hasJoined = isAccepted && !string.IsNullOrEmpty(newRoomId);
                callback(hasJoined, hasJoined ? newRoomId! : "");
            });
        });

    /// <param name="callback">Receives whether the service has answered, and the ID of the room in which the player is already; empty for
    /// none.</param>
    public void CheckActivity(long endTime, string activityId, Action<bool, string> callback)
    {
        if (!IsInit) callback(false, "");
        else QZGuildAgent.CheckGuildActivity(activityId, endTime, PlayerData.Id, (isSuccess, _, _, room) => callback(isSuccess, isSuccess ? room ?? "" : ""));
    }

    /// <param name="score">The player's total. The service accepts it until a minute after the end.</param>
    /// <param name="callback">Receives whether the total has arrived. If it hasn't, it must be sent again.</param>
    public void UpdateTeamActivityScore(long score, string activityId, string roomId, Action<bool>? callback = null)
    {
        if (!IsInit) callback?.Invoke(false);
        else QZGuildAgent.CommitGuildActivity(activityId, PlayerData.Id, score, roomId, (isSuccess, _, _) => callback?.Invoke(isSuccess));
    }

    /// <summary>
    /// Fetches the points of a team's members. The list includes players who have left the team since they won points in this round.
    /// </summary>
    /// <param name="teamId">The team for which the player has played, even if they are in another one now.</param>
    public void FetchMemberPoints(string activityId, string roomId, string teamId, Action<List<PlayerActivity>?> callback)
    {
        if (!IsInit) callback(null);
        else QZGuildAgent.FetchPlayerActivity(activityId, roomId, teamId, (isSuccess, _, _, players) => callback(isSuccess ? players ?? [] : null));
    }

    public void FetchTeamPoints(string roomId, Action<List<GuildActivity>?> callback)
    {
        if (!IsInit) callback(null);
        else QZGuildAgent.FetchGuildActivity(roomId, (isSuccess, _, _, teams) => callback(isSuccess ? teams ?? [] : null));
    }

    /// <summary>Fetches which set of chests the team plays for. The answer is 1 to 5, or -1 if that isn't known yet.</summary>
    public void CallTeamActivityAwardId(long endTime, string activityId, string teamId, Action<int> callback)
    {
        if (!IsInit) callback(-1);
        else QZGuildAgent.SAGetCurrentTreasure(activityId, endTime, teamId, (isSuccess, _, _, treasure) => callback(isSuccess ? treasure : -1));
    }

    [Obsolete("Use FetchMemberPoints")] public void TeamActivityRank(string roomId, string activityId, string teamId, Action<List<PlayerActivity>?> callback) =>
        FetchMemberPoints(activityId, roomId, teamId, callback);
    [Obsolete("Use FetchTeamPoints")] public void TeamActivityTeamRank(string roomId, Action<List<GuildActivity>?> callback) =>
        FetchTeamPoints(roomId, callback);
}
