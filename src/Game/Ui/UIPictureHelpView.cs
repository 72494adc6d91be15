namespace Tumbletray.Game;

/// <summary>
/// Explains something in a few lines that pop in one after another, each with a small scene and a short sentence. The title has the colour
/// of the page behind or, without one, of the last line's scene:
/// <code>UIPictureHelpView.OnShow(titleId, ("table", "pickaxe", "ID…"), ("jungle", "temple_door", "ID…"))</code>
/// </summary>
public class UIPictureHelpView : UIPopUp
{
    const float MaxLineHeight = 380, MaxTotalHeight = 1140, Gap = 24, DelayBetween = 0.2f;

    readonly PopUpPanel panel;
    readonly Stack lines;
    UIPage? pageBehind;
    (string TitleId, (string SceneName, string Picture, string TextId)[] Lines) content;

    protected override bool ReplaysEntrance => true;

    /// <param name="lines">For each line, the name of a <see cref="PopUpScene"/>, the model on it, and the text.</param>
    public static void OnShow(string titleId, params (string SceneName, string Picture, string TextId)[] lines) => Explain<UIPictureHelpView>(titleId, lines);

    /// <summary>Like <see cref="OnShow"/>, but opens a subclass.</summary>
    protected static void Explain<T>(string titleId, params (string SceneName, string Picture, string TextId)[] lines) where T : UIPictureHelpView, new() =>
        UIManager.Instance.Show<T>(view => view.content = (titleId, lines));

    public UIPictureHelpView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            Content =
            [
                lines = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, 16), Vertical = true, Gap = Gap },
                new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 86) },
            ],
        },
    ];

    protected override void Refresh()
    {
        float lineHeight = MathF.Min(MaxLineHeight, MaxTotalHeight / content.Lines.Length);
        // One title is enough, so hide that of the page behind. If this view is shown again while it is open, that title is already hidden.
        pageBehind = Host.Current.Screen.Descendants<UIPage>().LastOrDefault(static page => page.Title.IsVisible) ?? pageBehind;
        if (pageBehind is not null) pageBehind.Title.Active = false;
        panel.Title.SetText(content.TitleId);
        panel.Accent = pageBehind?.Accent ?? PopUpScene.AccentOf(content.Lines[^1].SceneName);
        panel.Size = new(960, 390 + content.Lines.Length * lineHeight);
        // The pictures alternate between left and right, as in a picture book.
        lines.Children = [.. content.Lines.Select((line, i) => CreateLine(line, lineHeight, side: i % 2 == 0 ? 1 : -1))];
        for (int i = 0; i < content.Lines.Length; i++) lines.Children[i].ScaleTo(1, 0.25f, Ease.OutBack).From(0).Delay(i * DelayBetween + 0.1f).Unscaled();
    }

    /// <param name="side">The side of the text: 1 is right, -1 is left.</param>
    static RectNode CreateLine((string SceneName, string Picture, string TextId) line, float height, float side) => new()
    {
        Size = new(860, height - Gap),
        Children =
        [
            new FramedPopUpScene(line.SceneName, new(384, height - Gap), PopUpScene.Figure(line.Picture, height * 0.72f))
            {
                Offset = new(-side * 238, 0),
            },
            new TextI18N(line.TextId, TextStyles.OnPanel with { Size = 50 }) { Size = new(450, height - Gap), Offset = new(side * 201, 0) },
        ],
    };

    protected override void OnExit()
    {
        if (pageBehind is not null) pageBehind.Title.Active = true;
        pageBehind = null;
    }
}
