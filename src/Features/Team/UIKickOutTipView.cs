/*
 * Shows a notice with one button and marks it as seen in Refresh. Since the mark is saved when the
 * notice is shown and not on a tap, it doesn't matter how the player closes it.
 */
namespace Tumbletray.Game;

/// <summary>Tells players once that they were removed from their team.</summary>
public sealed partial class UIKickOutTipView : UIPopUp
{
    const string TeamGoesOnWithoutYou = "ID33305";

    public static void OnShow() => UIManager.Instance.Show<UIKickOutTipView>();

    /// <summary>
    /// The button has the same action as the panel's close button. It doesn't open a list of teams
    /// itself.
    /// </summary>
    public UIKickOutTipView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Team, OnCloseClick)
        {
            Scene = new("camp", groundDistance: 530) { Figures = [PopUpScene.Figure("signpost", 440)] }, Size = new(900, 1130),
            Content =
            [
                new TextI18N(TeamGoesOnWithoutYou, TextStyles.OnPanel with { Size = 46 })
                {
                    Anchor = Anchor.Bottom, Size = new(760, 180), Offset = new(0, 312),
                },
                new TextButton(TextId.FindATeam, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(600, 170), Offset = new(0, 110) },
            ],
        },
    ];

    /// <summary>Saves that the player has been told.</summary>
    protected override void Refresh() => UserModel.Instance.SaveRemovalFromTeam(mustTellPlayer: false);
}
