using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>Joining, changing and leaving a team, with all questions and messages that belong to it.</summary>
static class TeamMembership
{
    // Text IDs
    const string
        TeamsAreLocked = "ID987", TeamNeedsHigherLevel = "ID639", TeamIsFull = "ID601", TeamIsClosed = "ID951", LeaveTheTeam = "ID30281";

    /// <summary>The text ID of the warning that the player's points in team events are lost with the team.</summary>
    internal const string PointsWillBeLost = "ID33304";

    /// <summary>The text ID of the message that a team no longer exists.</summary>
    internal const string TeamIsGone = "ID1018";

    static GuildClient Guild => GuildClient.Instance;

    /// <summary>Whether the player would lose points of an event by leaving the team.</summary>
    public static bool HasProgressToLose => Participants.All<ITeamEvent>().Any(static teamEvent => teamEvent.HasProgressToLose);

    /// <summary>Returns the text ID of the reason why the player can't join a team; null if there is none.</summary>
    static string? GetObstacle(TeamData team)
    {
        int level = UserModel.Instance.CurLevel;
        if (level < TeamModel.unlockLevel) return TeamsAreLocked;
        if (level < team.RequiredLevel) return TeamNeedsHigherLevel;
        return team.CurCount >= team.Capacity ? TeamIsFull : null;
    }

    /// <summary>Joins a team. Players who already have one are asked whether they want to change.</summary>
    public static void Join(TeamData team, Action onJoined)
    {
        if (GetObstacle(team) is { } textId) UIToast.OnShow(I18N.GetText(textId));
        else if (Guild.IsGuildMember()) UIChangeTeamView.OnShow(team, onJoined);
        else
        {
            UIWait.OnShow();
            SendJoinRequest(team, onJoined);
        }
    }

    /// <summary>Leaves the old team and joins the new one.</summary>
    public static void ChangeTeam(TeamData team, Action onJoined)
    {
        // Leaving and joining are two requests, so allow twice the usual time.
        UIWait.OnShow(2 * UIWait.DefaultTimeout);
        Guild.QuitGuild(isSuccess =>
        {
            if (isSuccess) SendJoinRequest(team, onJoined);
            else EndWaiting(TextId.ThatDidNotWork);
        });
    }

    static void SendJoinRequest(TeamData team, Action onJoined) => Guild.Apply2JoinGuild(team.TeamID ?? "", (isJoined, code) =>
    {
        EndWaiting(isJoined ? null : RefusalTextId(code));
        if (!isJoined) return;
        onJoined();
        UIHallView.Instance?.Jump(HallTab.Team);
    });

    static string RefusalTextId(int code) => code switch
    {
        GuildCode.LEVEL_TOO_LOW => TeamNeedsHigherLevel,
        GuildCode.FULL_OR_CLOSED => TeamIsClosed,
        GuildCode.NO_SUCH_TEAM => TeamIsGone,
        _ => TextId.ThatDidNotWork,
    };

    /// <summary>Closes the view that has blocked the game during the request, and says what went wrong.</summary>
    /// <param name="textId">The text ID of the problem; null if there was none.</param>
    static void EndWaiting(string? textId)
    {
        UIManager.Instance.CloseWait();
        if (textId is not null) UIToast.OnShow(I18N.GetText(textId));
    }

    /// <summary>Leaves the team if the player confirms it.</summary>
    public static void Leave(Action onLeft)
    {
        // Events save now for which team their points were won, because its ID is gone once the player has left.
        if (HasProgressToLose)
            foreach (var teamEvent in Participants.All<ITeamEvent>()) Guarded.Run("team", teamEvent.SaveTeamId);
        UIQuestionView.OnShow(TextId.Leave, HasProgressToLose ? PointsWillBeLost : LeaveTheTeam, () =>
        {
            UIWait.OnShow();
            Guild.QuitGuild(isSuccess =>
            {
                EndWaiting(isSuccess ? null : TextId.ThatDidNotWork);
                if (isSuccess) onLeft();
            });
        }, sceneName: "camp", picture: "signpost", yesId: TextId.Leave, noId: TextId.Cancel, isWarning: true);
    }
}
