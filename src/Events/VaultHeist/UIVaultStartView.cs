namespace Tumbletray.Game;

/// <summary>The invitation to the heist. Players without a team are sent to look for one.</summary>
public sealed partial class UIVaultStartView : UITeamStart
{
    static VaultHeistModel Heist => VaultHeistModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIVaultStartView>(onClosed: onClosed);

    public UIVaultStartView() : base("ID30316", new PopUpScene("vault", groundDistance: 620)
    {
        Figures = [PopUpScene.Figure("key", 260, -300), PopUpScene.Figure("chest_gold", 300, 290), PopUpScene.Figure("burglar", 420)],
    }, invitationTextId: "ID1262", noTeamTextId: "ID1261") => Accent = Accent.Of(0x5A4EE4);

    protected override long SecondsLeft => Heist.RoundSecondsLeft;

    protected override TeamBoxes Boxes => Heist.Boxes;

    protected override void OpenPage(Action next) => UIVaultHeistView.OnShow(next);
}
