namespace Tumbletray.Game;

/// <summary>
/// Shows one of the game's own short films over everything. The level and all animations pause until the film is over, and the film's music
/// replaces the game's.
/// </summary>
public sealed partial class UIFilmView : UIPanel
{
    const string LeavingAlready = "ID31602", NoRewardIfYouLeave = "ID31600";

    static readonly Func<Film>[] films =
    [
        static () => new GoneFishing(), static () => new GoodMorning(), static () => new GoodThings(),
        static () => new HoldOnToYourHats(), static () => new SlowAndSteady(),
    ];

    /// <summary>The seconds after which a film starts even if some of its pictures aren't ready.</summary>
    const float MaxWait = 4;

    readonly Film film;
    readonly SpritePreloader preloader;
    readonly RectNode leaveQuestion;
    readonly Label secondsLeft;
    readonly Image gift;
    bool mustWatchToEnd, isWatched;
    float elapsed, waited;

    public override UILayer UILayer => UILayer.Load;

    protected override bool IsKept => false;

    internal GameButton CloseBtn { get; }

    internal Button LeaveButton { get; }

    /// <param name="mustWatchToEnd">Whether the player only gets something by watching to the end. Otherwise the film can be closed at any
    /// time.</param>
    /// <param name="done">Called once, with whether the film counts as watched.</param>
    internal static void OnShow(bool mustWatchToEnd, Action<bool> done)
    {
        if (UIManager.Instance.IsOpen<UIFilmView>())
        {
            // Callers expect the answer on a later frame.
            Host.Current.MainThread.Post(() => done(false));
            return;
        }
        // Stays null if the view can't be built.
        UIFilmView? shown = null;
        UIManager.Instance.Show<UIFilmView>(view =>
        {
            view.mustWatchToEnd = mustWatchToEnd;
            shown = view;
        }, () => done(shown is { } view && (view.isWatched || !mustWatchToEnd)));
    }

    public UIFilmView()
    {
        Unscaled = true;
        film = Upcoming.TakeNext();
        Children =
        [
            preloader = new SpritePreloader(film.Pictures),
            new ColourRect(Colour.Black) { Touchable = true },
            film,
            new Image(Skins.Pill)
            {
                Anchor = Anchor.TopLeft, Size = new(210, 84), Offset = new(164, -90),
                Children =
                [
                    gift = new Image { Sprite = Things.SpriteOf("gift"), Anchor = Anchor.Left, Size = new(110), Offset = new(24, 6) },
                    secondsLeft = new Label("", TextStyles.OnBlue with { Size = 50 }) { Offset = new(34, 4) },
                ],
            },
            CloseBtn = new GameButton(Skins.GreyButton, OnCloseClick)
            {
                ReactsToEscape = true, Anchor = Anchor.TopRight, Size = new(104, 108), Offset = new(-90, -90),
                Children = [new Image { Sprite = Things.SpriteOf("cross"), Size = new(58), Offset = new(0, 8) }],
            },
            leaveQuestion = new RectNode("asking")
            {
                Anchor = Anchor.Fill, Active = false,
                Children =
                [
                    new ColourRect(UIPopUp.Shade.Fade(0.6f)) { Touchable = true },
                    new PopUpPanel(LeavingAlready, ContinueFilm)
                    {
                        Scene = new("cinema", 420) { Figures = [PopUpScene.Figure("gift", 340)] }, Size = new(900, 1010),
                        Content =
                        [
                            new TextI18N(NoRewardIfYouLeave, TextStyles.OnPanel with { Size = 48 })
                            {
                                Anchor = Anchor.Bottom, Size = new(760, 160), Offset = new(0, 290),
                            },
                            LeaveButton = new TextButton(TextId.Leave, Close)
                            {
                                Style = ButtonStyle.Red, Anchor = Anchor.Bottom, Size = new(350, 150), Offset = new(-190, 100),
                            },
                            new TextButton(TextId.Continue, ContinueFilm)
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
            isWatched = true;
            Close();
        };
        WhileLive(PauseGame, ResumeGame);
    }

    /// <summary>Draws the pictures of the next film while the player still decides whether to watch it.</summary>
    internal static void Prepare() => Upcoming.Prepare();

    static FilmQueue Upcoming => Host.Current.Service<FilmQueue>();

    /// <summary>Chooses the films in turn, so that the same one never comes twice in a row.</summary>
    sealed class FilmQueue
    {
        /// <summary>The key for the number of the next film.</summary>
        public const string Key = "UIFilmView";

        Film? next;
        SpritePreloader? preloader;

        public void Prepare()
        {
            if (next is not null) return;
            next = films[Host.Current.Store.GetInt(Key) % films.Length]();
            const int behindAllViews = -1;
            preloader = Host.Current.Screen.Add(new SpritePreloader(next.Pictures) { Order = behindAllViews });
        }

        public Film TakeNext()
        {
            Prepare();
            var film = next!;
            preloader!.Destroy();
            next = null;
            Host.Current.Store.SetInt(Key, (Host.Current.Store.GetInt(Key) + 1) % films.Length);
            return film;
        }
    }

    // The speed and the music of the game, to restore after the film
    float gameSpeed;
    string? gameMusic;

    void PauseGame()
    {
        var clock = Host.Current.Clock;
        var audio = Host.Current.Audio;
        gameSpeed = clock.Scale;
        clock.Scale = 0;
        gameMusic = audio.Music;
        audio.StopEffects();
        SoundManager.Instance.PlayBgMusic("film.mp3");
    }

    void ResumeGame()
    {
        // The film would continue until the closed view is destroyed, a second later.
        film.IsPaused = true;
        Host.Current.Clock.Scale = gameSpeed;
        if (gameMusic is not null) SoundManager.Instance.PlayBgMusic(gameMusic);
    }

    protected override void Refresh()
    {
        gift.Active = mustWatchToEnd;
        secondsLeft.Offset = new(mustWatchToEnd ? 34 : 0, 4);
    }

    protected override void OnEnter()
    {
        // Other views of this layer appear at once. The film would begin on a black screen.
        Host.Current.PendingViews.Add(this);
        // The view doesn't fade in, so it hides everything behind it as soon as it appears.
        CoversScreen = true;
    }

    protected override void OnUpdate()
    {
        secondsLeft.Text = $"{MathF.Ceiling(MathF.Max(film.Seconds - elapsed, 0))}";
        if (Host.Current.PendingViews.Contains(this)) return;
        float delta = Host.Current.Clock.RealDelta;
        bool hasStarted = elapsed > 0;
        if (!hasStarted)
        {
            // Before the first frame is drawn, the preloader always says that it is ready.
            bool isFirstFrame = waited == 0;
            bool arePicturesReady = !isFirstFrame && preloader.IsReady;
            waited += delta;
            if (!arePicturesReady && waited < MaxWait) return;
        }
        film.IsPaused = leaveQuestion.Active;
        if (!film.IsPaused) elapsed += delta;
    }

    /// <summary>If a reward would be lost, asks before the film closes.</summary>
    public override void OnCloseClick()
    {
        if (!mustWatchToEnd) Close();
        else leaveQuestion.Active = !leaveQuestion.Active;
    }

    void ContinueFilm() => leaveQuestion.Active = false;
}
