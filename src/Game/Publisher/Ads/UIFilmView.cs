namespace Tumbletray.Game;

/// <summary>
/// Shows one of the game's own short films over everything. The level and all animations pause until the film is over, and the film's music
/// replaces the game's.
/// </summary>
public sealed class UIFilmView : UIPanel
{
    static readonly Func<Film>[] films =
    [
        static () => new GoneFishing(), static () => new GoodMorning(), static () => new GoodThings(),
        static () => new HoldOnToYourHats(), static () => new SlowAndSteady(),
    ];

    /// <summary>The seconds after which a film starts even if some of its pictures aren't ready.</summary>
    const float LongestWait = 4;

    readonly Film film;
    readonly DrawnAhead pictures;
    readonly RectNode asking;
    readonly Label left;
    readonly Image gift;
    bool mustBeSeen, isSeen;
    float time, waited;

    public override UILayer UILayer => UILayer.Load;

    public override PlaneType PlaneType => PlaneType.Destory;

    internal ButtonAnimation CloseBtn { get; }

    internal Button LeaveBtn { get; }

    /// <param name="mustBeSeen">Whether the player only gets something by watching to the end. Otherwise the film can be closed at any
    /// time.</param>
    /// <param name="done">Called once, with whether the film counts as watched.</param>
    internal static void OnShow(bool mustBeSeen, Action<bool> done)
    {
        if (UIManager.Instance.GetActive<UIFilmView>())
        {
            Host.Current.MainThread.Post(() => done(false));
            return;
        }
        UIFilmView? shown = null;
        UIManager.Instance.Show<UIFilmView>(
            view => (shown = view).mustBeSeen = mustBeSeen,
            () => done(shown is { } view && (view.isSeen || !mustBeSeen)));
    }

    public UIFilmView()
    {
        Unscaled = true;
        film = Reel.Take();
        Children =
        [
            pictures = new DrawnAhead(film.Pictures),
            new Block(Colour.Black) { Touchable = true },
            film,
            new Image(Skins.Pill)
            {
                Anchor = Anchor.TopLeft, Size = new(210, 84), Offset = new(164, -90),
                Children =
                [
                    gift = new Image { Sprite = Things.Portrait("gift"), Anchor = Anchor.Left, Size = new(110), Offset = new(24, 6) },
                    left = new Label("", Lettering.OnBlue with { Size = 50 }) { Offset = new(34, 4) },
                ],
            },
            CloseBtn = new ButtonAnimation(Skins.GreyButton, OnCloseClick)
            {
                IsWayOut = true, Anchor = Anchor.TopRight, Size = new(104, 108), Offset = new(-90, -90),
                Children = [new Image { Sprite = Things.Portrait("cross"), Size = new(58), Offset = new(0, 8) }],
            },
            asking = new RectNode("asking")
            {
                Anchor = Anchor.Fill, Active = false,
                Children =
                [
                    new Block(UIEffectPanel.Dusk.Fade(0.6f)) { Touchable = true },
                    new PopUpPanel("ID31602", GoOn)
                    {
                        Stage = new("cinema", 420) { Crowd = [Stage.Standing("gift", 340)] }, Size = new(900, 1010),
                        Content =
                        [
                            new TextI18N("ID31600", Lettering.Reading with { Size = 48 })
                            {
                                Anchor = Anchor.Bottom, Size = new(760, 160), Offset = new(0, 290),
                            },
                            LeaveBtn = new TextButton(Skins.RedButton, Lettering.OnRed, "ID30214", Close)
                            {
                                Anchor = Anchor.Bottom, Size = new(350, 150), Offset = new(-190, 100),
                            },
                            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", GoOn)
                            {
                                Anchor = Anchor.Bottom, Size = new(350, 150), Offset = new(190, 100),
                            },
                        ],
                    },
                ],
            },
        ];
        film.Ended += () =>
        {
            isSeen = true;
            Close();
        };
        WhileLive(Hold, Release);
    }

    /// <summary>Draws the pictures of the next film while the player still decides whether to watch it.</summary>
    internal static void Prepare() => Reel.Prepare();

    static FilmReel Reel => Host.Current.Service<FilmReel>();

    /// <summary>Chooses the films in turn, so that the same one never comes twice in a row.</summary>
    sealed class FilmReel
    {
        /// <summary>The key for the number of the next film.</summary>
        public const string Key = "UIFilmView";

        Film? next;
        DrawnAhead? pictures;

        public void Prepare()
        {
            if (next is not null) return;
            next = films[Host.Current.Store.GetInt(Key) % films.Length]();
            pictures = Host.Current.Screen.Add(new DrawnAhead(next.Pictures) { Order = -1 });
        }

        public Film Take()
        {
            Prepare();
            var film = next!;
            pictures!.Destroy();
            next = null;
            Host.Current.Store.SetInt(Key, (Host.Current.Store.GetInt(Key) + 1) % films.Length);
            return film;
        }
    }

    float scale;
    string? music;

    void Hold()
    {
        var (clock, audio) = (Host.Current.Clock, Host.Current.Audio);
        (scale, clock.Scale, music) = (clock.Scale, 0, audio.Music);
        audio.StopEffects();
        SoundManager.Instance.PlayBgMusic("film.mp3");
    }

    void Release()
    {
        film.IsPaused = true;
        Host.Current.Clock.Scale = scale;
        if (music is not null) SoundManager.Instance.PlayBgMusic(music);
    }

    protected override void Refresh() => (gift.Active, left.Offset) = (mustBeSeen, new(mustBeSeen ? 34 : 0, 4));

    protected override void OnEnter() => CoversScreen = true;

    protected override void OnUpdate()
    {
        left.Text = $"{MathF.Ceiling(MathF.Max(film.Seconds - time, 0))}";
        float passed = Host.Current.Clock.RealDelta;
        if (time == 0)
        {
            waited += passed;
            // The pictures are requested when the first frame is drawn.
            bool areThere = waited > passed && pictures.IsReady;
            if (!areThere && waited < LongestWait) return;
        }
        film.IsPaused = asking.Active;
        if (!film.IsPaused) time += passed;
    }

    /// <summary>If a reward would be lost, asks before the film closes.</summary>
    public override void OnCloseClick()
    {
        if (!mustBeSeen) Close();
        else asking.Active = !asking.Active;
    }

    void GoOn() => asking.Active = false;

    static void Show(Host host, int film)
    {
        GameStart.Skip(host);
        host.Store.SetInt(FilmReel.Key, film);
        OnShow(mustBeSeen: true, _ => { });
    }

    [PictureScene("film-fishing")]
    static void Fishing(Host host) => Show(host, 0);

    [PictureScene("film-leave")]
    static void Leaving(Host host)
    {
        Show(host, 2);
        UIManager.Instance.GetUIPanle<UIFilmView>()!.OnCloseClick();
    }

    [PictureScene("film-morning")]
    static void Morning(Host host) => Show(host, 1);

    [PictureScene("film-seed")]
    static void Seed(Host host) => Show(host, 2);

    [PictureScene("film-hats")]
    static void Hats(Host host) => Show(host, 3);

    [PictureScene("film-race")]
    static void Race(Host host) => Show(host, 4);
}
