/*
 * Fills the shared team invitation with the heist's scenery and texts, and reads time and boxes
 * from the model on each access.
 */
namespace Tumbletray.Game;

/// <summary>The invitation to the heist. Players without a team are sent to look for one.</summary>
public sealed partial class UIVaultStartView : UITeamStart
{
    const string EarnKeysTogether = "ID1262", JoinATeamFirst = "ID1261";

    static VaultHeistModel Heist => VaultHeistModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIVaultStartView>(onClosed: onClosed);

    public UIVaultStartView() : base(UIVaultHeistView.VaultHeist, new PopUpScene("vault", groundDistance: 620)
    {
        Figures = [PopUpScene.Figure("key", 260, -300), PopUpScene.Figure("chest_gold", 300, 290), PopUpScene.Figure("burglar", 420)],
    }, invitationTextId: EarnKeysTogether, noTeamTextId: JoinATeamFirst) => Accent = Accent.Of(0x5A4EE4);

    /// <summary>
    /// The time left in the round, not ScheduledSecondsLeft, which sets the daily change of tasks.
    /// </summary>
    protected override long SecondsLeft => Heist.RoundSecondsLeft;

    protected override TeamBoxes Boxes => Heist.Boxes;

    /// <summary>
    /// Leaves out isRoundOver, which the model's own OpenPage passes for players already in a room.
    /// </summary>
    protected override void OpenPage(Action next) => UIVaultHeistView.OnShow(next);
}
