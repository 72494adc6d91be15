namespace Tumbletray.Game;

/// <summary>The invitation to a team event. Players without a team are sent to look for one.</summary>
public abstract class UITeamStart : UIEventStart
{
    readonly string invites, needsTeam;

    /// <param name="invites">The text ID of the sentence for players with a team.</param>
    /// <param name="needsTeam">The text ID of the sentence for players without a team.</param>
    protected UITeamStart(string titleId, Stage stage, string invites, string needsTeam) : base(titleId, stage)
    {
        (this.invites, this.needsTeam) = (invites, needsTeam);
        Room = 700;
        this.Listen(EventEnum.TeamProfileChange, Refresh);
    }

    protected static bool HasTeam => QZGuildAgentMgr.Instance.HasTeam;

    protected abstract TeamBoxes Boxes { get; }

    protected override string CallId => !HasTeam ? "ID30213" : Boxes.Room.HasLeft ? "ID54" : "ID769";

    /// <summary>Opens the event's page.</summary>
    protected abstract void Enter(Action next);

    /// <summary>Makes players with a team take part from now on, however they close this view.</summary>
    protected override void OnEnter()
    {
        base.OnEnter();
        Boxes.TakePart();
    }

    protected override void Refresh()
    {
        Sentence.SetKeyId(Boxes.Room.HasLeft ? "ID32703" : HasTeam ? invites : needsTeam);
        base.Refresh();
    }

    protected override void Begin(Action next)
    {
        if (HasTeam) Enter(next);
        else
        {
            UIHallView.Instance?.Jump(OpenType.Team);
            next();
        }
    }
}
