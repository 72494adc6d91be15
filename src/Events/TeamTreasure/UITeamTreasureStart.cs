/*
 * Invites the player to the treasure round. The constructor hands the scene and both texts to the
 * base class, which gets the time left and the boxes through the overrides, and OpenPage leads on
 * to the treasure page.
 */
namespace Tumbletray.Game;

/// <summary>The invitation to the team treasure. Players without a team are sent to look for one.</summary>
public sealed partial class UITeamTreasureStart : UITeamStart
{
    const string WinWithYourTeam = "ID960", JoinATeamFirst = "ID998";

    static TeamTreasureModel Treasure => TeamTreasureModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UITeamTreasureStart>(onClosed: onClosed);

    public UITeamTreasureStart() : base(titleId: UITeamTreasureView.TeamTreasure, CreateScene(), invitationTextId: WinWithYourTeam, noTeamTextId: JoinATeamFirst)
    {
    }

    static PopUpScene CreateScene() => new("jungle", groundDistance: 620)
    {
        Figures = [PopUpScene.Figure("chest_blue", 250, -290), PopUpScene.Figure("chest_gold", 300, 280), PopUpScene.Figure("scout", 400)],
    };

    protected override long SecondsLeft => Treasure.RoundSecondsLeft;

    protected override TeamBoxes Boxes => Treasure.Boxes;

    /// <summary>
    /// Passes next on as the page's onClosed callback instead of calling it here; isRoundOver keeps
    /// its default, false.
    /// </summary>
    protected override void OpenPage(Action next) => UITeamTreasureView.OnShow(next);
}
