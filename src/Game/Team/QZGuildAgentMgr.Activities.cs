using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// Rooms of events in which teams compete. Players with the same end, in seconds since 1970, meet. Each answer comes exactly once,
/// and without the service it is a no.
/// </summary>
public sealed partial class QZGuildAgentMgr
{
    /// <summary>Takes the player into the team's room.</summary>
    /// <param name="callFunc">Gets the room's id, which is empty when that didn't work.</param>
    public void CallAddTeamActivity(long endtime, string activityid, Action<bool, string> callFunc) => CheckActivity(endtime, activityid, (isSucess, room) =>
    {
        if (!isSucess || room != "") callFunc(isSucess, room);
        else QZGuildAgent.JoinGuildActivity(activityid, endtime, GetUserId, (isIn, _, _, joined) => callFunc(isIn && !string.IsNullOrEmpty(joined), isIn ? joined ?? "" : ""));
    });

    /// <param name="callFunc">Whether the service has answered, and the room that the player is in already or an empty id.</param>
    public void CheckActivity(long endtime, string activityid, Action<bool, string> callFunc)
    {
        if (!IsInit) callFunc(false, "");
        else QZGuildAgent.CheckGuildActivity(activityid, endtime, GetUserId, (isSucess, _, _, room) => callFunc(isSucess, isSucess ? room ?? "" : ""));
    }

    /// <param name="ScoreNum">The player's total.</param>
    public void UpdateTeamActivityScore(long ScoreNum, string activityid, string roomId)
    {
        if (IsInit) QZGuildAgent.CommitGuildActivity(activityid, GetUserId, ScoreNum, roomId, null);
    }

    /// <summary>What the members of the own team have brought; null when there is nothing.</summary>
    public void TeamActivityRank(string roomId, string activityid, Action<List<PlayerActivity>?> callBack)
    {
        if (!IsInit || GetMyGuild() is not { Id: var own }) callBack(null);
        else QZGuildAgent.FetchPlayerActivity(activityid, roomId, own, (isSucess, _, _, players) => callBack(isSucess && players is { Count: > 0 } ? players : null));
    }

    /// <summary>How the teams in the room stand; null when there is nothing.</summary>
    public void TeamActivityTeamRank(string roomId, Action<List<GuildActivity>?> callBack)
    {
        if (!IsInit) callBack(null);
        else QZGuildAgent.FetchGuildActivity(roomId, (isSucess, _, _, teams) => callBack(isSucess && teams is { Count: > 0 } ? teams : null));
    }

    /// <summary>The chest that the team has reached; -1 when that can't be said.</summary>
    public void CallTeamActivityAwardId(long endtime, string activityid, Action<int> callFunc)
    {
        if (!IsInit || GetMyGuild() is not { Id: var own }) callFunc(-1);
        else QZGuildAgent.SAGetCurrentTreasure(activityid, endtime, own, (isSucess, _, _, treasure) => callFunc(isSucess ? treasure : -1));
    }
}
