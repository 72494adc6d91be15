/*
 * A pop-up that TempScript copies as text for each new view, replacing the class name wherever it
 * occurs.
 */
namespace Tumbletray.Game;

/// <summary>Shows …</summary>
public sealed partial class UINewView : UIPopUp
{
    const string GiftForYou = "ID274";

    /// <summary>
    /// TempScript finds this line by its exact start, indentation included, to insert the layer
    /// above it; with another start, the chosen layer would be left out.
    /// </summary>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UINewView>(onClosed: onClosed);

    public UINewView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(GiftForYou, OnCloseClick)
        {
            Scene = new("garden", 450) { Figures = [PopUpScene.Figure("gift", 370)] }, Size = new(900, 1180),
            Content =
            [
                new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 110) },
            ],
        },
    ];

    protected override void Refresh()
    {
    }
}
