namespace Tumbletray.Game;

/// <summary>The invitation to the heist. Players without a team are sent to look for one.</summary>
public sealed class UIVaultStartView : UITeamStart
{
    static VaultHeistModel Heist => VaultHeistModel.Instance;

    public static void OnShow(Action? action = null) => UIManager.Instance.Show<UIVaultStartView>(closed: action);

    public UIVaultStartView() : base("ID30316", new Stage("vault", 620)
    {
        Crowd = [Stage.Standing("key", 260, -300), Stage.Standing("chest_gold", 300, 290), Stage.Standing("burglar", 420)],
    }, "ID1262", "ID1261") => Accent = Accent.Of(0x5A4EE4);

    protected override long SecondsLeft => Heist.RoundLeft;

    protected override TeamBoxes Boxes => Heist.Boxes;

    protected override void Enter(Action next) => UIVaultHeistView.OnShow(next);

    [PictureScene("heist-start")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_teamHeist, static () =>
    {
        Heist.Meet();
        Heist.RefData();
        OnShow();
    });
}
