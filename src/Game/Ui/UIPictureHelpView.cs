namespace Tumbletray.Game;

/// <summary>
/// Explains something in a few pictures that pop in one after another, each with a short sentence:
/// <code>UIPictureHelpView.OnShow("ID30307", ("pickaxe", "ID…"), ("gem", "ID…"), ("chest", "ID…"))</code>
/// </summary>
public sealed class UIPictureHelpView : UIEffectPanel
{
    const float LineHeight = 240, Step = 0.2f;

    readonly PopUpPanel panel;
    readonly RectNode lines;
    (string TitleId, (string Thing, string TextId)[] Lines) about;

    protected override bool EntersAgain => true;

    public static void OnShow(string titleId, params (string Thing, string TextId)[] lines) => UIManager.Instance.Show<UIPictureHelpView>(view => view.about = (titleId, lines));

    public UIPictureHelpView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            Content =
            [
                lines = new RectNode("lines") { Anchor = Anchor.Top },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(480, 160), Offset = new(0, 90) },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Title.SetKeyId(about.TitleId);
        panel.Size = new(920, 400 + about.Lines.Length * LineHeight);
        lines.Children = [.. about.Lines.Select(static (line, i) => new Image(Skins.BlueCard)
        {
            Offset = new(0, -LineHeight * (i + 0.5f)), Size = new(820, LineHeight - 24), Scale = new(0, 1, 1),
            Children =
            [
                new Image { Sprite = Things.Portrait(line.Thing), Anchor = Anchor.Left, Offset = new(120, 4), Size = new(190) },
                new TextI18N(line.TextId, Lettering.Reading with { Size = 48 }) { Inset = new(240, 16, 36, 26) },
            ],
        })];
        for (int i = 0; i < about.Lines.Length; i++) lines.Children[i].ScaleTo(1, 0.2f, Ease.OutBack).Delay(i * Step + 0.15f);
    }
}
