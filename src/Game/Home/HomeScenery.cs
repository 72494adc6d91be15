namespace Tumbletray.Game;

/// <summary>
/// The player's home behind the hall, with everything built so far. It is loaded when it is first seen, so that games without a window
/// never wait for it.
/// </summary>
public sealed partial class HomeScenery : RectNode
{
    const float FadeSeconds = 0.25f;

    /// <summary>
    /// The drawing order: the home's sky, then its two cameras, then what is in front of the home. The home's sky hides the hall's
    /// plain one.
    /// </summary>
    const int SkyOrder = 1, FrontOrder = 4;

    readonly HomeSign loadingSign;
    LazyNode? lazyHome, buildingSite;
    RectNode? sky;

    /// <summary>The home that is shown or loading.</summary>
    (IHomes Homes, int Number)? current;

    bool wasLoading;
    float nearness;
    Tween movement;

    public HomeScenery()
    {
        Anchor = Anchor.Fill;
        loadingSign = Add(new HomeSign(TextId.Loading) { Offset = new(0, -360), Order = FrontOrder, Active = false });
        this.KeepUpdated(ShowBuiltSteps, EventEnum.UpdateAreaLight);
        this.EachSecond(() =>
        {
            // Most homes load so quickly that nobody could read the sign, so it appears a second later.
            loadingSign.Active = IsLoading && wasLoading;
            wasLoading = IsLoading;
            if (loadingSign.Active) buildingSite ??= Add(CreateBuildingSite());
            if (Home is null) return;
            // The older areas, which only testers can visit, aren't loaded in advance.
            if (current is (HomeModel, int number)) HomeLoader.Instance.Preload(number + 1);
            MakeoverModel.Instance.Preload();
        });
    }

    static LazyNode CreateBuildingSite() => new(static show => HomeLoader.Instance.LoadBuildingSite(home =>
    {
        home.Zoom = 0.92f;
        home.Shift = new(0, 40);
        show(home);
    }));

    /// <summary>The home; null while it is loading.</summary>
    public Home? Home { get; private set; }

    public bool IsLoading => lazyHome is { IsLoading: true };

    protected override void OnUpdate()
    {
        if (loadingSign.Active) loadingSign.Bar.ShowFraction(HomeLoader.Instance.Progress);
    }

    /// <summary>Moves the home closer and down for building, when there are no buttons below it, or back again.</summary>
    public void SetNear(bool isNear, float seconds)
    {
        const float shift = 110, zoom = 0.03f;
        movement.Stop();
        movement = this.TweenNumber(nearness, isNear ? 1 : 0, seconds, progress =>
        {
            nearness = progress;
            if (Home is { } home)
            {
                home.Shift = new(0, -shift * progress);
                home.Zoom = 1 + zoom * progress;
            }
        }, Ease.InOutSine);
    }

    /// <summary>Whether the player is building. New steps then appear when they are built, not when they are paid.</summary>
    public bool IsBuilding { get; set; }

    /// <summary>Plays the animation in which a step is built. The cat is happy about it.</summary>
    /// <param name="front">The node in front of the home in which dust and confetti fly.</param>
    internal IEnumerator<Wait> Build(int step, string sound, RectNode front, Vector2 position)
    {
        SoundManager.Instance.PlaySound(sound);
        Home!.Steps[step].Build();
        yield return HomeStep.BuildSeconds * 0.8f;
        foreach (var burst in (ParticleSettings[])[ParticleEffects.Puff, ParticleEffects.Popper])
            front.Add(new RectNode { Offset = position, Components = [new Particles(burst)] }).Destroy(delay: 3);
        SoundManager.Instance.PlaySound("fangzhi.mp3");
        Home.Cheer();
        SoundManager.Instance.PlaySound("meow.mp3");
    }

    /// <summary>Loads the home before it is seen.</summary>
    public void Preload()
    {
        // The first call of ShowBuiltSteps creates the node that loads the home.
        if (lazyHome is null) ShowBuiltSteps();
        lazyHome!.Load();
    }

    /// <summary>Shows the player's current home with the steps built so far.</summary>
    public void ShowBuiltSteps()
    {
        var homes = IHomes.Current;
        if (current != (homes, homes.CurrentNumber)) ReplaceHome(homes, homes.CurrentNumber);
        if (!IsBuilding) Home?.Show(homes.BuiltSteps);
    }

    void ReplaceHome(IHomes homes, int number)
    {
        bool replacesAnother = Home is not null;
        current = (homes, number);
        Home = null;
        // The old home stays visible for a moment. If it was never requested, it goes at once, so that it doesn't start to load.
        if (lazyHome is { IsRequested: true } old) old.Destroy(delay: FadeSeconds);
        else lazyHome?.Destroy();
        lazyHome = Add(new LazyNode(show => homes.Load(number, loaded =>
        {
            if (current != (homes, number)) return;
            Home = loaded;
            buildingSite?.Destroy();
            buildingSite = null;
            loadingSign.Active = false;
            loaded.Show(homes.BuiltSteps);
            ChangeSky(loaded.Sky);
            show(loaded);
            if (!replacesAnother) return;
            var confetti = new Particles(ParticleEffects.Confetti);
            Add(new RectNode { Order = FrontOrder, Offset = new(0, 300), Components = [confetti] }).Destroy(delay: 5);
        })));
    }

    void ChangeSky(RectNode? newSky)
    {
        var old = sky;
        sky = newSky;
        old?.FadeTo(0, FadeSeconds).Then(() => old.Destroy());
        if (newSky is null) return;
        newSky.Order = SkyOrder;
        Add(newSky).FadeTo(1, FadeSeconds).From(0);
    }
}
