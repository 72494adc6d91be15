using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// Rooms of events in which teams compete. Players with the same end, in seconds since 1970, meet. Each answer comes exactly once.
/// Without the service it is a no, or null for a list: then nobody knows, and an event waits and asks again. An empty list is an answer.
/// <para>A total belongs to the team for which it was sent, also when the player goes. An event remembers which one that is: when it
/// hears of leaving or joining, <see cref="GetMyGuild"/> is another team already.</para>
/// </summary>
public sealed partial class QZGuildAgentMgr
{
    /// <summary>Takes the player into the team's room.</summary>
    /// <param name="callFunc">Gets the room's id, which is empty when that didn't work.</param>
    public void CallAddTeamActivity(long endtime, string activityid, Action<bool, string> callFunc) =>
        CheckActivity(endtime, activityid, (isSucess, room) =>
        {
            if (!isSucess || room != "") callFunc(isSucess, room);
            else
                QZGuildAgent.JoinGuildActivity(activityid, endtime, GetUserId, (isIn, _, _, joined) =>
                    callFunc(isIn && !string.IsNullOrEmpty(joined), isIn ? joined ?? "" : ""));
        });

    /// <param name="callFunc">Whether the service has answered, and the room that the player is in already or an empty id.</param>
    public void CheckActivity(long endtime, string activityid, Action<bool, string> callFunc)
    {
        if (!IsInit) callFunc(false, "");
        else QZGuildAgent.CheckGuildActivity(activityid, endtime, GetUserId, (isSucess, _, _, room) => callFunc(isSucess, isSucess ? room ?? "" : ""));
    }

    /// <param name="ScoreNum">The player's total. The service takes it until a minute after the end.</param>
    /// <param name="callFunc">Whether it has arrived. If not, it has to be sent again.</param>
    public void UpdateTeamActivityScore(long ScoreNum, string activityid, string roomId, Action<bool>? callFunc = null)
    {
        if (!IsInit) callFunc?.Invoke(false);
        else QZGuildAgent.CommitGuildActivity(activityid, GetUserId, ScoreNum, roomId, (isSucess, _, _) => callFunc?.Invoke(isSucess));
    }

    /// <summary>What the members of a team have brought, and who has left it with points in this run.</summary>
    /// <param name="team">For which the player has played, whatever his team is today.</param>
    public void TeamActivityRank(string roomId, string activityid, string team, Action<List<PlayerActivity>?> callBack)
    {
        if (!IsInit) callBack(null);
        else QZGuildAgent.FetchPlayerActivity(activityid, roomId, team, (isSucess, _, _, players) => callBack(isSucess ? players ?? [] : null));
    }

    /// <summary>How the teams in the room stand.</summary>
    public void TeamActivityTeamRank(string roomId, Action<List<GuildActivity>?> callBack)
    {
        if (!IsInit) callBack(null);
        else QZGuildAgent.FetchGuildActivity(roomId, (isSucess, _, _, teams) => callBack(isSucess ? teams ?? [] : null));
    }

    /// <summary>Which chests the team plays for, 1 to 5; -1 when that can't be said yet.</summary>
    public void CallTeamActivityAwardId(long endtime, string activityid, string team, Action<int> callFunc)
    {
        if (!IsInit) callFunc(-1);
        else QZGuildAgent.SAGetCurrentTreasure(activityid, endtime, team, (isSucess, _, _, treasure) => callFunc(isSucess ? treasure : -1));
    }
}
