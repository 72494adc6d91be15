namespace Tumbletray.Game;

/// <summary>Shown when all homes are complete. Leads to the page on which the construction of each home can be watched again.</summary>
public sealed partial class UIAreaFinishedView : UIPopUp // alias UIHomesCompleteView
{
    const string AllHomesAreFurnished = "ID33852";

    public static void OnShow() => UIManager.Instance.Show<UIHomesCompleteView>();

    public UIAreaFinishedView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Complete, OnCloseClick)
        {
            Scene = new("garden", groundDistance: 540)
            {
                Figures = [PopUpScene.Figure("album", size: 440, x: -40), PopUpScene.Figure("biscuit", size: 260, x: 210)],
            },
            Size = new(940, 1160),
            Content =
            [
                new TextI18N(AllHomesAreFurnished, TextStyles.OnPanel with { Size = 48 })
                {
                    Anchor = Anchor.Bottom, Size = new(800, 150), Offset = new(0, 300),
                },
                new TextButton(TextId.Watch, Watch) { Anchor = Anchor.Bottom, Size = new(560, 176), Offset = new(0, 120) },
            ],
        },
    ];

    void Watch()
    {
        Close();
        UIHomesView.OnShow();
    }
}
