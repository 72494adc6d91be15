using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The weekly contest in which the player's team rises and falls: members bring points into a room, and at the week's end the guild
/// service tells the team's level. Each answer comes exactly once; without the service it is a no.
/// </summary>
public sealed class QZTeamLvMgr : Singleton<QZTeamLvMgr>
{
    string roomId = "";

    static string Activity_id => VanteoSdkManager.Instance.IsDebug() ? "guild.team.level.test" : "guild.team.tevel";

    static string UserId => QZGuildAgentMgr.Instance.GetUserId;

    static bool IsInit => QZGuildAgentMgr.Instance.IsInit;

    /// <param name="endtime">When the week ends, in seconds since 1970.</param>
    /// <param name="guid">The team's id.</param>
    public void GetTeamLv(long endtime, string guid, Action<int> teamLvCallback, Action? failCall = null)
    {
        if (!IsInit) failCall?.Invoke();
        else
            QZGuildAgent.SAGetCurrentTreasure(Activity_id, endtime, guid, (isSucess, _, _, level) =>
            {
                if (isSucess) teamLvCallback(level);
                else failCall?.Invoke();
            });
    }

    /// <summary>Makes sure that the player is in the contest's room.</summary>
    public void CheckGuidActivity(long endtime, Action<bool> callback) => Check(endtime, (isAnswered, isIn) =>
    {
        if (isIn || !isAnswered) callback(isIn);
        else QZGuildAgent.JoinGuildActivity(Activity_id, endtime, UserId, (isSucess, _, _, room) => callback(Enter(isSucess, room)));
    });

    /// <summary>Whether the player is in the room already.</summary>
    public void CheckGuidRoom(long endtime, Action<bool> callback) => Check(endtime, (_, isIn) => callback(isIn));

    void Check(long endtime, Action<bool, bool> answered)
    {
        if (!IsInit) answered(false, false);
        else QZGuildAgent.CheckGuildActivity(Activity_id, endtime, UserId, (isSucess, _, _, room) => answered(isSucess, Enter(isSucess, room)));
    }

    bool Enter(bool isSucess, string? room)
    {
        if (!isSucess || string.IsNullOrEmpty(room)) return false;
        roomId = room;
        return true;
    }

    /// <param name="sorce">The player's total. Check the room before.</param>
    /// <param name="call">It has arrived.</param>
    public void CommitActivity(long sorce, Action? call = null)
    {
        if (IsInit && roomId != "")
            QZGuildAgent.CommitGuildActivity(Activity_id, UserId, sorce, roomId, (isSucess, _, _) =>
            {
                if (isSucess) call?.Invoke();
            });
    }

    /// <summary>What the members of a team have brought; null if the service didn't answer.</summary>
    public void FetchActivityRoom(string guild_Id, Action<List<Com.Calvaro.Guild.P.PlayerActivity>?> listCall)
    {
        if (!IsInit || roomId == "") listCall(null);
        else QZGuildAgent.FetchPlayerActivity(Activity_id, roomId, guild_Id, (isSucess, _, _, players) => listCall(isSucess ? players ?? [] : null));
    }

    /// <summary>Makes sure that the points a team needs for each level are known.</summary>
    public void GetActivityConfigInfor(Action<bool> callFunc)
    {
        if (!IsInit || TeamLvContoller.Instance.HasSeverConfig())
        {
            callFunc(IsInit);
            return;
        }
        QZGuildAgent.SAGetCurrentTreasureRule(Activity_id, (isSucess, _, _, rules) =>
        {
            if (rules is { Count: > 0 }) TeamLvContoller.Instance.InitSeverConfig(
                [.. rules.Select(static (rule, i) => new TeamLvConfigDB { ID = i + 1, UpSorce = rule.top_score, KeepSorce = rule.middle_score })]);
            callFunc(isSucess);
        });
    }
}
