namespace Tumbletray.Game;

/// <summary>
/// Explains something in a few scenes that pop in one after another, each with a short sentence. The title has the colour of the page
/// behind or, without one, of the last scene:
/// <code>UIPictureHelpView.OnShow("ID30307", ("table", "pickaxe", "ID…"), ("jungle", "temple_door", "ID…"))</code>
/// </summary>
public class UIPictureHelpView : UIEffectPanel
{
    const float Tallest = 380, All = 1140, Gap = 24, Step = 0.2f;

    readonly PopUpPanel panel;
    readonly Stack lines;
    UIPage? behind;
    (string TitleId, (string Place, string Thing, string TextId)[] Lines) about;

    protected override bool EntersAgain => true;

    /// <param name="lines">The scenes: the name of a <see cref="Stage"/>, the model on it, and the text.</param>
    public static void OnShow(string titleId, params (string Place, string Thing, string TextId)[] lines) => Explain<UIPictureHelpView>(titleId, lines);

    protected static void Explain<T>(string titleId, params (string Place, string Thing, string TextId)[] lines) where T : UIPictureHelpView, new() =>
        UIManager.Instance.Show<T>(view => view.about = (titleId, lines));

    public UIPictureHelpView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            Content =
            [
                lines = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, 16), Vertical = true, Gap = Gap },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 86),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        float high = MathF.Min(Tallest, All / about.Lines.Length);
        // One title is enough, so hide that of the page behind.
        behind = Host.Current.Screen.GetBelow<UIPage>().LastOrDefault(static page => page.Title.IsSeen) ?? behind;
        if (behind is not null) behind.Title.Active = false;
        panel.Title.SetKeyId(about.TitleId);
        panel.Accent = behind?.Accent ?? Stage.AccentOf(about.Lines[^1].Place);
        panel.Size = new(960, 390 + about.Lines.Length * high);
        // The pictures alternate between left and right, as in a picture book.
        lines.Children = [.. about.Lines.Select((line, i) => Line(line, high, side: i % 2 == 0 ? 1 : -1))];
        for (int i = 0; i < about.Lines.Length; i++) lines.Children[i].ScaleTo(1, 0.25f, Ease.OutBack).From(0).Delay(i * Step + 0.1f).Unscaled();
    }

    /// <param name="side">The side of the text: 1 is right, -1 is left.</param>
    static RectNode Line((string Place, string Thing, string TextId) line, float high, float side) => new()
    {
        Size = new(860, high - Gap),
        Children =
        [
            new StageWindow(line.Place, new(384, high - Gap), Stage.Standing(line.Thing, high * 0.72f)) { Offset = new(-side * 238, 0) },
            new TextI18N(line.TextId, Lettering.Reading with { Size = 50 }) { Size = new(450, high - Gap), Offset = new(side * 201, 0) },
        ],
    };

    protected override void OnExit()
    {
        if (behind is not null) behind.Title.Active = true;
        behind = null;
    }
}
