namespace Tumbletray.Game;

/// <summary>
/// A place of its own that fills the screen, such as an event's: its scenery (<see cref="Moods"/>), its title on a ribbon in its
/// colour, the time left, help and the way back. What lives there goes into <see cref="Content"/>, behind title and buttons:
/// <code>
/// public UIPigeonView() : base("dogpath", 0xF29F05, "ID…", secondsLeft: () => PigeonModel.Instance.SecondsLeft, help: UIPigeonHelpView.OnShow) =>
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
    protected UIPage(string place, Colour colour, string titleId, Func<long>? secondsLeft = null, Action? help = null)
    {
        PlayTune($"place_{place}");
        Accent = Accent.Of(colour);
        Children =
        [
            new RectNode("ground") { Anchor = Anchor.Fill, Touchable = true, Children = [Moods.Of(place)] },
            body = new RectNode("body") { Anchor = Anchor.Fill },
            Title = new Image(Accent.Ribbon)
            {
                Anchor = Anchor.Top, Size = new(720, 140), Offset = new(0, -236),
                Children = [new TextI18N(titleId, Accent.Letters with { Size = 72 }) { Inset = new(44, 8, 44, 26), Wrap = false }],
            },
            CloseBtn = new ButtonAnimation(Skins.RedButton, OnCloseClick)
            {
                IsWayOut = true, Anchor = Anchor.TopRight, Size = new(112, 116), Offset = new(-90, -86), Children = [new Image { Sprite = Things.Portrait("cross"), Size = new(68), Offset = new(0, 8) }],
            },
        ];
        if (secondsLeft is not null) Add(new TimeFinshedAni(secondsLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -86) });
        if (help is not null)
            Add(new ButtonAnimation(Skins.BlueButton, help)
            {
                Anchor = Anchor.TopRight, Size = new(112, 116), Offset = new(-222, -86), Children = [new Label("?", Lettering.OnBlue with { Size = 78 }) { Offset = new(0, 8) }],
            });
    }

    void PlayTune(string tune)
    {
        if (!GameSounds.All.ContainsKey(tune)) return;
        string? before = null;
        WhileLive(() =>
        {
            before = Host.Current.Audio.Music;
            SoundManager.Instance.PlayBgMusic(tune);
        }, () =>
        {
            if (Host.Current.Audio.Music == tune) SoundManager.Instance.PlayBgMusic(before ?? "");
        });
    }

    protected Accent Accent { get; }

    /// <summary>The ribbon, for those who put something beside it.</summary>
    protected Image Title { get; }

    internal ButtonAnimation CloseBtn { get; }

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

    private protected override void Vanish()
    {
        TouchThrough = true;
        this.StopTweens();
        this.FadeTo(0, FadeTime).Unscaled().Then(() =>
        {
            if (!IsAcitive()) Active = false;
        });
    }
}

/// <summary>
/// A page with a list: rankings, tasks, offers. Above it stands a scene with the best three or the goal, in <see cref="Header"/>,
/// below it the list, in <see cref="List"/>, and at the foot what one can do, in <see cref="Footer"/>.
/// </summary>
public abstract class UIListPage : UIPage
{
    /// <param name="headerHeight">What the scene takes, below the title.</param>
    /// <param name="footerHeight">What buttons below the list take.</param>
    protected UIListPage(string place, Colour colour, string titleId, float headerHeight = 0, float footerHeight = 0, Func<long>? secondsLeft = null, Action? help = null)
        : base(place, colour, titleId, secondsLeft, help) => Content =
        [
            Header = new RectNode("header") { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, headerHeight), Offset = new(0, -HeadHeight) },
            new Image(Skins.Sheet)
            {
                Inset = new(24, HeadHeight + headerHeight, 24, 0), Touchable = true,
                Children =
                [
                    List = new RectNode("list") { Inset = new(28, 28, 28, 24 + footerHeight), Clips = true },
                    Footer = new RectNode("footer") { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, footerHeight + 24) },
                ],
            },
        ];

    protected RectNode Header { get; }

    protected RectNode List { get; }

    protected RectNode Footer { get; }
}
