namespace Tumbletray.Game;

/// <summary>
/// A place of its own that fills the screen, such as an event's: its scenery (<see cref="Moods"/>), its title on a ribbon in its
/// colour, the time left, help and the way back. What lives there goes into <see cref="Content"/>, behind title and buttons:
/// <code>
/// public UIPigeonView() : base("dogpath", 0xF29F05, "ID…", secondsLeft: () => PigeonModel.Instance.RoundLeft, help: UIPigeonHelpView.OnShow) =>
///     Content = [ … ];
/// </code>
/// While it is open, nothing behind it is drawn. A place that has a tune of its own ("place_temple" among the sounds) plays it.
/// </summary>
public abstract class UIPage : UIPanel
{
    /// <summary>What the title and the buttons take of the upper edge.</summary>
    protected const float HeadHeight = 324;

    const float FadeTime = 0.2f;

    readonly RectNode body;

    /// <summary>Among the pop-ups, so that each opens above what it was opened from.</summary>
    public override UILayer UILayer => UILayer.Dialog;

    /// <param name="place">A name in <see cref="Moods"/>.</param>
    /// <param name="secondsLeft">Until the event ends.</param>
    /// <param name="help">Opens the explanation.</param>
    /// <param name="hasCounters">One pays or earns here: lives, coins and stars hang from the upper edge, and the time left from the title.</param>
    protected UIPage(string place, Colour colour, string titleId, Func<long>? secondsLeft = null, Action? help = null, bool hasCounters = false)
    {
        SoundManager.PlayTune(this, place);
        Accent = Accent.Of(colour);
        Children =
        [
            new RectNode("ground") { Anchor = Anchor.Fill, Touchable = true, Children = [Scenery = Moods.Of(place)] },
            // What stands in a landscape has its places there.
            body = new RectNode("body") { Anchor = Anchor.Fill, Mirrors = Scenery.Landscape is null || Scenery.IsWall ? null : false },
            Title = new Image(Accent.Ribbon)
            {
                Anchor = Anchor.Top, Size = new(720, 140), Offset = new(0, -236),
                Children = [new TextI18N(titleId, Accent.Letters with { Size = 72 }) { Inset = new(44, 8, 44, 26), Wrap = false }],
            },
            CloseBtn = new CrossButton(OnCloseClick) { Offset = new(-90, -86) },
        ];
        if (hasCounters) Add(new TopBar { Anchor = Anchor.Top, Offset = TopBar.BesideWayOut });
        if (secondsLeft is not null)
        {
            var (corner, offset) = hasCounters ? (Anchor.Top, new Vector2(0, -356)) : (Anchor.TopLeft, new(172, -86));
            Add(new TimeFinshedAni(secondsLeft) { Anchor = corner, Offset = offset });
        }
        if (help is not null) HelpBtn = Add(new HelpButton(help) { Offset = new(-222, -86) });
    }

    /// <summary>In the event's colour; its explanations have it, too.</summary>
    protected internal Accent Accent { get; }

    /// <summary>For those whose landscape changes.</summary>
    protected Scenery Scenery { get; }

    /// <summary>The ribbon, for those who put something beside it or say the same above it.</summary>
    protected internal Image Title { get; }

    internal ButtonAnimation CloseBtn { get; }

    protected ButtonAnimation? HelpBtn { get; }

    /// <summary>Fills the whole screen; keep <see cref="HeadHeight"/> free at the top.</summary>
    protected IReadOnlyList<Node> Content
    {
        set => body.Children = value;
    }

    protected override void OnEnter()
    {
        this.StopTweens();
        this.FadeTo(1, FadeTime).From(0).Unscaled().Then(() => CoversScreen = true);
        body.ScaleTo(1, FadeTime, Ease.OutQuad).From(1.06f).Unscaled();
        Title.ScaleTo(1, 0.35f, Ease.OutBack).From(0.6f).Unscaled();
    }

    /// <summary>For a play button: on to the next level. What was to come after this page comes when the player leaves that.</summary>
    protected void PlayOn()
    {
        var next = HandOn();
        Close();
        UIManager.Instance.Show<UILevelEnterPro>(closed: next);
    }

    private protected override void Vanish() => GiveWay(() =>
    {
        this.StopTweens();
        this.FadeTo(0, FadeTime).Unscaled().Then(() =>
        {
            if (!IsAcitive()) Active = false;
        });
    });
}

/// <summary>
/// A page with a list: rankings, tasks, offers. Above it stands a scene with the best three or the goal, in <see cref="Header"/>,
/// below it the list, in <see cref="List"/>, and at the foot what one can do, in <see cref="Footer"/>.
/// </summary>
public abstract class UIListPage : UIPage
{
    const float Margin = 24;

    readonly Image sheet;
    readonly float headerHeight;

    /// <param name="place">Where that is a place of clay, it carries the rows, and they need no sheet of paper.</param>
    /// <param name="headerHeight">What the scene takes, below the title.</param>
    /// <param name="footerHeight">What buttons below the list take.</param>
    protected UIListPage(string place, Colour colour, string titleId, float headerHeight = 0, float footerHeight = 0,
        Func<long>? secondsLeft = null, Action? help = null) : base(place, colour, titleId, secondsLeft, help)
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
                    List = new RectNode("list") { Inset = new(28, 28, 28, footerHeight + Margin), Clips = true },
                    Footer = new RectNode("footer") { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, footerHeight + Margin) },
                ],
            },
        ];
        if (Scenery.Landscape is null) return;
        sheet.Sprite = null;
        // Without a footer rows go on to the screen's edge.
        if (footerHeight == 0) List.Inset = new(28, 28, 28, 0);
    }

    /// <summary>The landscape's middle is the page's: on a high screen header and rows lie lower.</summary>
    protected override void OnResized()
    {
        float down = HeadHeight + (sheet.Sprite is null ? (Height - ScreenFit.LeastUnitsHigh) / 2 : 0);
        (Header.Offset, sheet.Inset) = (new(0, -down), new(24, down + headerHeight, 24, 0));
    }

    protected RectNode Header { get; }

    protected RectNode List { get; }

    protected RectNode Footer { get; }
}
