namespace Tumbletray.Game;

/// <summary>The invitation to a team event. Players without a team are sent to look for one.</summary>
public abstract class UITeamStart : UIEventStart
{
    readonly string invitationTextId, noTeamTextId;

    /// <param name="invitationTextId">The sentence for players with a team.</param>
    /// <param name="noTeamTextId">The sentence for players without a team.</param>
    protected UITeamStart(string titleId, PopUpScene scene, string invitationTextId, string noTeamTextId) : base(titleId, scene)
    {
        this.invitationTextId = invitationTextId;
        this.noTeamTextId = noTeamTextId;
        PictureHeight = 700;
        this.Listen(EventEnum.TeamProfileChange, Refresh);
    }

    protected static bool HasTeam => GuildClient.Instance.HasTeam;

    protected abstract TeamBoxes Boxes { get; }

    protected override string StartTextId
    {
        get
        {
            if (!HasTeam) return TextId.Join;
            return Boxes.TeamRoom.HasLeft ? TextId.Continue : TextId.Play;
        }
    }

    protected abstract void OpenPage(Action next);

    /// <summary>Makes players with a team take part from now on, however they close this view.</summary>
    protected override void OnEnter()
    {
        base.OnEnter();
        Boxes.JoinOrRefresh();
    }

    protected override void Refresh()
    {
        if (Boxes.TeamRoom.HasLeft) Sentence.SetText(TextId.YouLeftTheTeam);
        else Sentence.SetText(HasTeam ? invitationTextId : noTeamTextId);
        base.Refresh();
    }

    protected override void OnAccepted(Action next)
    {
        if (HasTeam) OpenPage(next);
        else
        {
            UIHallView.Instance?.Jump(HallTab.Team);
            next();
        }
    }
}
