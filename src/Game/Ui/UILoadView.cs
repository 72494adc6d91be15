namespace Tumbletray.Game;

/// <summary>
/// The loading screen, and the way from there to the hall or, for a new player, into the first level. Its progress bar follows the load
/// counter, but stops at a limit until everything is loaded. It isn't a view of <see cref="UIManager"/>, since it exists before any of
/// them.
/// </summary>
public sealed partial class UILoadView : RectNode
{
    /// <summary>The key of the picture behind the progress bar. It looks like a path, but code draws the picture.</summary>
    const string PictureAddress = "Assets/Res/Prefab/Start/Welcome.prefab";

    /// <summary>The seconds that the bar takes to reach its limit once everything is loaded.</summary>
    const float SecondsToLimit = 1;

    /// <summary>The seconds that the bar takes from its limit to its end. The hall may open earlier.</summary>
    const float SecondsToEnd = 6;

    /// <summary>The shortest time, in seconds, from the bar's limit to the opening of the hall.</summary>
    const float HallDelay = 0.5f;

    /// <summary>The seconds for which this screen still covers the open hall.</summary>
    const float LeaveSeconds = 1;

    const float FadeSeconds = 0.3f;

    /// <summary>
    /// Pictures that the hall, the first tutorial and the pause menu need. On the very first start they don't exist yet, so they are drawn
    /// during loading.
    /// </summary>
    static readonly string[] firstPictures =
    [
        "gear", "clock", "tick", "hand", "arrow", "cross", "speaker", "note", "vibration", "coin", "heart", "star", "star_front", "lock",
        "avatar1", "house", "shop", "team", "cup_gold", "chest",
    ];

    /// <summary>
    /// The percentage at which the bar stops until everything is loaded. Random, so that the bar doesn't stop at the same place each time.
    /// </summary>
    readonly int maxPercent = Host.Current.EffectsRandom.Next(35, 78);
    readonly RectNode screen;
    readonly LazyNode picture;
    readonly SpritePreloader preloading;
    readonly ColourRect haze;
    readonly Slider bar;
    readonly Label percentText;
    float shownRate;
    bool isLoaded;
    Tween progressTween;

    public UILoadView()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            screen = new RectNode("screen")
            {
                Anchor = Anchor.Fill, Touchable = true,
                Children =
                [
                    preloading = Preload(firstPictures),
                    new Sky { Order = 700 },
                    picture = new LazyNode(show => ResManager.Instance.Load(PictureAddress, show)),
                    bar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Bottom, Offset = new(0, 300), Size = new(720, 66), Order = 702 },
                    percentText = new Label("", TextStyles.OnBlue with { Size = 44 })
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 303), Order = 702, IsCounter = true,
                    },
                    new Label($"V {GameVersion.Text}", TextStyles.OnScene with { Size = 30 }) { Anchor = Anchor.Bottom, Offset = new(0, 60), Order = 702 },
                ],
            },
            haze = new ColourRect(0xA8DDFF) { Order = 703, Alpha = 0 },
        ];
    }

    protected override void OnStart()
    {
        GameController.Instance.StartUp();
        UIManager.Instance.LoadView<UIHallView>();
        Show(0);
    }

    protected override void OnFixedUpdate()
    {
        if (isLoaded) return;
        var counter = GameController.Instance.loadingMgr;
        if (counter._loadingDone)
        {
            isLoaded = true;
            var isReady = UserModel.Instance.CurLevel == 1 ? LoadBoard() : LoadHome();
            AnimateTo(maxPercent / 100f, SecondsToLimit).Then(() =>
            {
                GameController.Instance.InitCompelted();
                Run(OpenHall(isReady));
            });
        }
        else
        {
            float gap = counter._loadingRate - shownRate;
            if (MathF.Abs(gap) > 0.01f) Show(MathF.Min(shownRate + gap / 10, maxPercent / 100f));
        }
    }

    IEnumerator<Wait> OpenHall(Func<bool> isReady)
    {
        AnimateTo(1, SecondsToEnd);
        yield return HallDelay;
        yield return Wait.Until(() => isReady() && preloading.IsReady);
        progressTween.Stop();
        Show(1);
        if (UserModel.Instance.CurLevel > 1)
        {
            // Opens the hall behind this screen, and fades to it when its home page is ready.
            UIHallView.OnShow(() => Run(FadeToHall()));
            yield break;
        }
        // The hall sends a new player straight into the first level. Stay until the pictures of that level are ready. Meanwhile, the toys
        // that fall on this screen must not collide with the level's objects.
        foreach (var welcome in picture.Descendants<Welcome>()) welcome.Stop();
        UIHallView.OnShow();
        yield return Wait.Frame;
        yield return PendingViews.AllReady;
        Destroy();
    }

    /// <summary>Draws pictures ahead of time, hidden behind the sky.</summary>
    static SpritePreloader Preload(IEnumerable<string> names) => new([.. names.Select(name => Things.SpriteOf(name) ?? Placeholders.Sprite)]) { Order = 699 };

    /// <summary>Starts loading the first level's models and pictures. The result tells whether they are ready.</summary>
    Func<bool> LoadBoard()
    {
        var level = ReachedLevel.Instance;
        var requests = level.Targets.Keys.Union(level.Fillers.Keys).Select(Load).ToArray();
        var cardPictures = screen.Add(Preload(level.Targets.Keys));
        return () => requests.All(static request => request.IsDone) && cardPictures.IsReady;

        static AssetRequest Load(string name) => ResManager.Instance.LoadProcess<ClayModel>(GameArt.ModelAddress(name), _ => { });
    }

    /// <summary>Starts loading the home in the hall. The result tells whether it is ready. Headless games don't load it.</summary>
    Func<bool> LoadHome()
    {
        var scenery = UIHallView.Instance!.Scenery;
        // This screen's picture is requested when it is first drawn, which never happens in a headless game.
        bool isHeadless = !picture.IsRequested;
        if (!isHeadless) scenery.Preload();
        return () => !scenery.IsLoading;
    }

    /// <summary>Fades to the hall through a haze, as soon as the hall's pictures are ready.</summary>
    IEnumerator<Wait> FadeToHall()
    {
        yield return LeaveSeconds - FadeSeconds;
        yield return Wait.Until(static () => !IsHallPending());
        yield return Wait.For(haze.FadeTo(1, FadeSeconds));
        screen.Active = false;
        yield return Wait.For(haze.FadeTo(0, FadeSeconds));
        Destroy();

        // Doesn't wait for a hall that a pop-up already covers, nor for the pictures of that pop-up.
        static bool IsHallPending() => UIHallView.Instance is { IsVisible: true } hall && Host.Current.PendingViews.Contains(hall);
    }

    Tween AnimateTo(float rate, float seconds)
    {
        progressTween.Stop();
        return progressTween = this.TweenNumber(shownRate, rate, seconds, Show);
    }

    void Show(float rate)
    {
        shownRate = bar.Value = rate;
        percentText.Text = $"{(int)MathF.Round(rate * 100)}%";
    }
}
