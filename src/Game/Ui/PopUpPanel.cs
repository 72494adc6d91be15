namespace Tumbletray.Game;

/// <summary>
/// The body of most pop-ups: a panel with its title on the upper edge and, if it can be closed, a close button in the corner:
/// <code>
/// PopUp = new PopUpPanel(TextId.MyTeam, OnCloseClick)
/// {
///     Scene = new("camp", 540) { Figures = [PopUpScene.Figure("team", 420)] }, Size = new(860, 900), Content = [ … ],
/// }
/// </code>
/// A <see cref="Art.PopUpScene"/> in the upper part can show what the pop-up is about.
/// </summary>
public sealed class PopUpPanel : Image
{
    const float TitleSize = 68;

    readonly RectNode background;
    readonly Image ribbon;

    public PopUpPanel(string titleId, Action? onCloseTapped = null) : base(Skins.Panel)
    {
        // Taps that miss the controls mustn't reach what lies behind the panel.
        Touchable = true;
        Children =
        [
            background = new RectNode("back") { Anchor = Anchor.Fill },
            Body = new RectNode("body") { Inset = new(50, 120, 50, 60) },
            ribbon = new Image(Skins.Title)
            {
                Anchor = Anchor.Top, Size = new(640, 136), Offset = new(0, 8),
                Children = [Title = new TextI18N(titleId, TextStyles.OnOrange with { Size = TitleSize }) { Inset = new(40, 8, 40, 26) }],
            },
        ];
        if (onCloseTapped is not null) CloseBtn = Add(new CrossButton(onCloseTapped, crossSize: 70) { Size = new(116, 120), Offset = new(-34, -14) });
    }

    public TextI18N Title { get; }

    public GameButton? CloseBtn { get; }

    /// <summary>The panel's content, below the title.</summary>
    public RectNode Body { get; }

    /// <summary>The scene behind the upper part of the content. It also gives the title its colour.</summary>
    public PopUpScene? Scene
    {
        set
        {
            background.Children = value is null ? [] : [value];
            Accent = value?.Accent;
        }
    }

    /// <summary>The title's colours; null means orange.</summary>
    public Accent? Accent
    {
        set
        {
            ribbon.Sprite = value?.Ribbon ?? Skins.Title;
            Title.Style = (value?.TextStyle ?? TextStyles.OnOrange) with { Size = TitleSize };
        }
    }

    public IReadOnlyList<Node> Content
    {
        init => Body.Children = value;
    }

    /// <summary>Hides the panel behind another pop-up. If it is larger, its edges would stick out there.</summary>
    protected override void OnUpdate() => IsCovered = AncestorOrSelf<UIPanel>()?.IsPanelHidden(IsCovered) == true;

    /// <summary>The next time, the view has to wait for the panel's pictures. It wouldn't if the panel were covered.</summary>
    protected override void OnDisabled() => IsCovered = false;
}
