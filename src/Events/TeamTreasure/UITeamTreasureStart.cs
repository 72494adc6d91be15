namespace Tumbletray.Game;

/// <summary>The invitation to the team treasure. Players without a team are sent to look for one.</summary>
public sealed class UITeamTreasureStart : UITeamStart
{
    static TeamTreasureModel Treasure => TeamTreasureModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UITeamTreasureStart>(closed: closed);

    public UITeamTreasureStart() : base("ID30315", Jungle(), "ID960", "ID998")
    {
    }

    static Stage Jungle() => new("jungle", 620)
    {
        Crowd = [Stage.Standing("chest_blue", 250, -290), Stage.Standing("chest_gold", 300, 280), Stage.Standing("scout", 400)],
    };

    protected override long SecondsLeft => Treasure.RoundLeft;

    protected override TeamBoxes Boxes => Treasure.Boxes;

    protected override void Enter(Action next) => UITeamTreasureView.OnShow(next);

    [PictureScene("team-treasure-start")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_teamTreasure, static () =>
    {
        Treasure.Meet();
        Treasure.UnLockAndStart();
        OnShow();
    });
}
