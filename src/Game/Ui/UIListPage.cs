namespace Tumbletray.Game;

/// <summary>
/// A page with a list, such as rankings, tasks or offers. <see cref="Header"/> shows a scene above the list, with the top three or the
/// goal. <see cref="List"/> holds the rows, and <see cref="Footer"/> the buttons at the bottom.
/// </summary>
public abstract class UIListPage : UIPage
{
    const float Margin = 24;

    readonly Image sheet;
    readonly float headerHeight;

    /// <param name="sceneryName">The scenery's name. If it has a landscape, the rows lie directly on that, without a sheet of paper.</param>
    /// <param name="headerHeight">The height of the scene below the title.</param>
    /// <param name="footerHeight">The height of the buttons below the list.</param>
    protected UIListPage(string sceneryName, Colour colour, string titleId, float headerHeight = 0, float footerHeight = 0,
        Func<long>? secondsLeft = null, Action? openHelp = null) : base(sceneryName, colour, titleId, secondsLeft, openHelp)
    {
        this.headerHeight = headerHeight;
        Content =
        [
            Header = new RectNode("header") { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, headerHeight) },
            sheet = new Image(Skins.Sheet)
            {
                Touchable = true,
                Children =
                [
                    List = new RectNode("list") { Inset = new(28, 28, 28, footerHeight + Margin), ClipsContent = true },
                    Footer = new RectNode("footer") { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, footerHeight + Margin) },
                ],
            },
        ];
        if (Scenery.Landscape is null) return;
        sheet.Sprite = null;
        // Without a footer, the rows reach the screen's lower edge.
        if (footerHeight == 0) List.Inset = new(28, 28, 28, 0);
    }

    /// <summary>The landscape is centred. On a tall screen, header and rows therefore move down with it.</summary>
    protected override void OnResized()
    {
        bool isOnLandscape = sheet.Sprite is null;
        float headerTop = HeadHeight + (isOnLandscape ? (Height - ScreenFit.MinUnitsHigh) / 2 : 0);
        Header.Offset = new(0, -headerTop);
        sheet.Inset = new(24, headerTop + headerHeight, 24, 0);
    }

    protected RectNode Header { get; }

    protected RectNode List { get; }

    protected RectNode Footer { get; }
}
