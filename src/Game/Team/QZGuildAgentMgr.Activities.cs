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
public sealed partial class QZGuildAgentMgr
{
    /// <summary>Puts the player into the room where their team competes.</summary>
    /// <param name="callFunc">Receives whether this worked, and the room's ID, which is empty if it didn't.</param>
    public void CallAddTeamActivity(long endtime, string activityid, Action<bool, string> callFunc) =>
        CheckActivity(endtime, activityid, (isSucess, room) =>
        {
            bool isAlreadyInRoom = room != "";
            if (!isSucess || isAlreadyInRoom)
            {
                callFunc(isSucess, room);
                return;
            }
            QZGuildAgent.JoinGuildActivity(activityid, endtime, GetUserId, (isAccepted, _, _, newRoom) =>
            {
                bool hasJoined = isAccepted && !string.IsNullOrEmpty(newRoom);
                callFunc(hasJoined, hasJoined ? newRoom! : "");
            });
        });

    /// <param name="callFunc">Receives whether the service has answered, and the ID of the room in which the player is already; empty for
    /// none.</param>
    public void CheckActivity(long endtime, string activityid, Action<bool, string> callFunc)
    {
        if (!IsInit) callFunc(false, "");
        else QZGuildAgent.CheckGuildActivity(activityid, endtime, GetUserId, (isSucess, _, _, room) => callFunc(isSucess, isSucess ? room ?? "" : ""));
    }

    /// <param name="ScoreNum">The player's total. The service accepts it until a minute after the end.</param>
    /// <param name="callFunc">Receives whether the total has arrived. If it hasn't, it must be sent again.</param>
    public void UpdateTeamActivityScore(long ScoreNum, string activityid, string roomId, Action<bool>? callFunc = null)
    {
        if (!IsInit) callFunc?.Invoke(false);
        else QZGuildAgent.CommitGuildActivity(activityid, GetUserId, ScoreNum, roomId, (isSucess, _, _) => callFunc?.Invoke(isSucess));
    }

    /// <summary>
    /// Fetches the points of a team's members. The list includes players who have left the team since they won points in this round.
    /// </summary>
    /// <param name="team">The team for which the player has played, even if they are in another one now.</param>
    public void TeamActivityRank(string roomId, string activityid, string team, Action<List<PlayerActivity>?> callBack)
    {
        if (!IsInit) callBack(null);
        else QZGuildAgent.FetchPlayerActivity(activityid, roomId, team, (isSucess, _, _, players) => callBack(isSucess ? players ?? [] : null));
    }

    /// <summary>Fetches the points of all teams in the room.</summary>
    public void TeamActivityTeamRank(string roomId, Action<List<GuildActivity>?> callBack)
    {
        if (!IsInit) callBack(null);
        else QZGuildAgent.FetchGuildActivity(roomId, (isSucess, _, _, teams) => callBack(isSucess ? teams ?? [] : null));
    }

    /// <summary>Fetches which set of chests the team plays for. The answer is 1 to 5, or -1 if that isn't known yet.</summary>
    public void CallTeamActivityAwardId(long endtime, string activityid, string team, Action<int> callFunc)
    {
        if (!IsInit) callFunc(-1);
        else QZGuildAgent.SAGetCurrentTreasure(activityid, endtime, team, (isSucess, _, _, treasure) => callFunc(isSucess ? treasure : -1));
    }
}
