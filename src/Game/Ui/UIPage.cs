namespace Tumbletray.Game;

/// <summary>
/// A page that fills the screen with a scenery of its own (<see cref="Sceneries"/>), such as an event's. It has a title on a ribbon in its
/// colour, the time left, and buttons for help and closing. Everything else goes into <see cref="Content"/>, behind title and buttons:
/// <code>
/// public UIPigeonView() : base("dogpath", 0xF29F05, "ID…", secondsLeft: () => PigeonModel.Instance.RoundSecondsLeft, openHelp: UIPigeonHelpView.OnShow) =>
///     Content = [ … ];
/// </code>
/// While the page is open, nothing behind it is drawn. If there is music for the place, such as "place_temple", it plays meanwhile.
/// </summary>
public abstract class UIPage : UIPanel
{
    /// <summary>The height that the title and the buttons take at the upper edge.</summary>
    protected const float HeadHeight = 324;

    const float FadeSeconds = 0.2f;

    readonly RectNode body;

    /// <summary>Pages share the pop-ups' layer, so that each opens above the view it was opened from.</summary>
    public override UILayer UILayer => UILayer.Dialog;

    /// <param name="sceneryName">The scenery's name in <see cref="Sceneries"/>.</param>
    /// <param name="secondsLeft">Returns the seconds until the event ends.</param>
    /// <param name="openHelp">Opens the explanation. Without it there is no help button.</param>
    /// <param name="hasCounters">Whether the top bar with lives, coins and stars is shown, because the player pays or earns something here.
    /// The time left then stands below the title.</param>
    protected UIPage(string sceneryName, Colour colour, string titleId, Func<long>? secondsLeft = null, Action? openHelp = null, bool hasCounters = false)
    {
        SoundManager.PlaySceneryMusic(this, sceneryName);
        Accent = Accent.Of(colour);
        Scenery = Sceneries.Create(sceneryName);
        // In right-to-left languages, what stands in a landscape keeps its place, unless the scenery allows mirroring.
        bool keepsPlace = Scenery.Landscape is not null && !Scenery.MayMirrorPage;
        Children =
        [
            new RectNode("ground") { Anchor = Anchor.Fill, Touchable = true, Children = [Scenery] },
            body = new RectNode("body") { Anchor = Anchor.Fill, MirrorsForRtl = keepsPlace ? false : null },
            Title = new Image(Accent.Ribbon)
            {
                Anchor = Anchor.Top, Size = new(720, 140), Offset = new(0, -236),
                Children = [new TextI18N(titleId, Accent.TextStyle with { Size = 72 }) { Inset = new(44, 8, 44, 26), Wrap = false }],
            },
            CloseBtn = new CrossButton(OnCloseClick) { Offset = new(-90, -86) },
        ];
        if (hasCounters) Add(new TopBar { Anchor = Anchor.Top, Offset = TopBar.OffsetBesideCloseButton });
        if (secondsLeft is not null)
        {
            var countdown = Add(new CountdownClock(secondsLeft));
            countdown.Anchor = hasCounters ? Anchor.Top : Anchor.TopLeft;
            countdown.Offset = hasCounters ? new(0, -356) : new(172, -86);
        }
        if (openHelp is not null) HelpBtn = Add(new HelpButton(openHelp) { Offset = new(-222, -86) });
    }

    /// <summary>The event's colours. Its help pop-ups use them, too.</summary>
    protected internal Accent Accent { get; }

    /// <summary>The scenery, for pages that change its landscape.</summary>
    protected Scenery Scenery { get; }

    /// <summary>The ribbon with the title, for pages that put something beside it and for pop-ups that hide it.</summary>
    protected internal Image Title { get; }

    internal GameButton CloseBtn { get; }

    protected GameButton? HelpBtn { get; }

    /// <summary>The page's content, which fills the whole screen. Keep <see cref="HeadHeight"/> free at the top.</summary>
    protected IReadOnlyList<Node> Content
    {
        set => body.Children = value;
    }

    protected override void OnEnter()
    {
        this.StopTweens();
        this.FadeTo(1, FadeSeconds).From(0).Unscaled().Then(() => CoversScreen = true);
        body.ScaleTo(1, FadeSeconds, Ease.OutQuad).From(1.06f).Unscaled();
        Title.ScaleTo(1, 0.35f, Ease.OutBack).From(0.6f).Unscaled();
    }

    /// <summary>Closes this page and opens the pop-up before the next level, which takes over this page's <c>onClosed</c> callbacks.</summary>
    protected internal void OpenNextLevelPopUp() => UIManager.Instance.Show<UIBeforeLevel>(onClosed: CloseForNextView());

    private protected override void HideClosedView() => StayUntilNextViewIsReady(() =>
    {
        this.StopTweens();
        this.FadeTo(0, FadeSeconds).Unscaled().Then(() =>
        {
            // The page may have been opened again in the meantime.
            if (!IsOpen) Active = false;
        });
    });
}
