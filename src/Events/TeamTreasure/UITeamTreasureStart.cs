namespace Tumbletray.Game;

/// <summary>Introduces the treasure: whoever is in a team starts, everybody else looks for one.</summary>
public sealed class UITeamTreasureStart : UIEventStart
{
    static TeamTreasureModel Treasure => TeamTreasureModel.Instance;

    static bool HasTeam => TeamRoom.HasTeam;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UITeamTreasureStart>(closed: closed);

    public UITeamTreasureStart() : base("ID30315", new Stage("jungle", 620) { Crowd = [Stage.Standing("chest_blue", 250, -290), Stage.Standing("chest_gold", 300, 280), Stage.Standing("scout", 400)] }) =>
        this.Listen(EventEnum.TeamProfileChange, Refresh);

    protected override long SecondsLeft => Treasure.SecondsLeft;

    protected override void Refresh()
    {
        Sentence.SetKeyId(HasTeam ? "ID960" : "ID998");
        StartBtn.Text.SetKeyId(HasTeam ? "ID769" : "ID30213");
        base.Refresh();
    }

    protected override void Begin(Action next)
    {
        if (HasTeam) UITeamTreasureView.OnShow(next);
        else
        {
            UIHallView.Instance?.Jump(OpenType.Team);
            next();
        }
    }

    [PictureScene("team-treasure-start")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_teamTreasure, static () =>
    {
        ((IHallEvent)Treasure).Meet();
        Treasure.UnLockAndStart();
        OnShow();
    });
}
