namespace Tumbletray.Game;

/// <summary>
/// The player's home behind the hall, with everything built so far. It is loaded when it is first seen, so that games without a window
/// never wait for it.
/// </summary>
public sealed class HomeScenery : RectNode
{
    const float FadeTime = 0.25f;

    /// <summary>The drawing order: the hall's own sky, then the home's two cameras, then what is in front of the home.</summary>
    const int SkyOrder = 1, FrontOrder = 4;

    readonly HomeSign wait;
    Showpiece? place, site;
    RectNode? sky;
    (IHomes Homes, int Number)? shown;
    bool wasComing;
    float near;
    Tween approach;

    public HomeScenery()
    {
        Anchor = Anchor.Fill;
        wait = Add(new HomeSign("ID1003") { Offset = new(0, -360), Order = FrontOrder, Active = false });
        this.Follow(ShowProgress, EventEnum.UpdateAreaLight);
        this.EachSecond(() =>
        {
            // Most homes load so quickly that nobody could read the sign, so it appears a second later.
            wait.Active = IsComing && wasComing;
            wasComing = IsComing;
            if (wait.Active) site ??= Add(Site());
            if (Home is null) return;
            if (shown is (HomeModel, int number)) AreaManger.Instance.LoadAhead(number + 1);
            HomeClothModel.Instance.LoadAhead();
        });
    }

    static Showpiece Site() => new(static show => AreaManger.Instance.LoadSite(home =>
    {
        (home.Zoom, home.Shift) = (0.92f, new(0, 40));
        show(home);
    }));

    /// <summary>The home; null while it is loading.</summary>
    public Home? Home { get; private set; }

    public bool IsComing => place is { IsComing: true };

    protected override void OnUpdate()
    {
        if (wait.Active) wait.Way.ShowPart(AreaManger.Instance.Progress);
    }

    /// <summary>Moves the home closer and down for building, when there are no buttons below it, or back again.</summary>
    public void Approach(bool isNear, float seconds)
    {
        const float down = 110, larger = 0.03f;
        approach.Stop();
        approach = this.Count(near, isNear ? 1 : 0, seconds, part =>
        {
            near = part;
            if (Home is { } home) (home.Shift, home.Zoom) = (new(0, -down * part), 1 + larger * part);
        }, Ease.InOutSine);
    }

    /// <summary>Whether the player is building. New steps then appear when they are built, not when they are paid.</summary>
    public bool IsBuilding { get; set; }

    /// <summary>Plays the animation in which a step is built. The cat is happy about it.</summary>
    /// <param name="front">The node in front of the home in which dust and confetti fly.</param>
    internal IEnumerator<Wait> Build(int step, string sound, RectNode front, Vector2 spot)
    {
        SoundManager.Instance.PlaySound(sound);
        Home!.Steps[step].Build();
        yield return HomeStep.Time * 0.8f;
        foreach (var burst in (ParticleRecipe[])[Bursts.Puff, Bursts.Popper])
            front.Add(new RectNode { Offset = spot, Components = [new Particles(burst)] }).Destroy(delay: 3);
        SoundManager.Instance.PlaySound("fangzhi.mp3");
        Home.Cheer();
        SoundManager.Instance.PlaySound("meow.mp3");
    }

    /// <summary>Loads the home before it is seen.</summary>
    public void Fetch()
    {
        if (place is null) ShowProgress();
        place!.Fetch();
    }

    /// <summary>Shows the player's current home with the steps built so far.</summary>
    public void ShowProgress()
    {
        var homes = IHomes.InHall;
        if (shown != (homes, homes.Number)) Change(homes, homes.Number);
        if (!IsBuilding) Home?.Show(homes.Built);
    }

    void Change(IHomes homes, int to)
    {
        bool isNew = Home is not null;
        shown = (homes, to);
        Home = null;
        if (place is { IsAsked: true } old) old.Destroy(delay: FadeTime);
        else place?.Destroy();
        place = Add(new Showpiece(show => homes.Load(to, come =>
        {
            if (shown != (homes, to)) return;
            Home = come;
            site?.Destroy();
            (site, wait.Active) = (null, false);
            come.Show(homes.Built);
            ChangeSky(come.Sky);
            show(come);
            if (isNew) Add(new RectNode { Order = FrontOrder, Offset = new(0, 300), Components = [new Particles(Bursts.Confetti)] }).Destroy(delay: 5);
        })));
    }

    void ChangeSky(RectNode? to)
    {
        var old = sky;
        sky = to;
        old?.FadeTo(0, FadeTime).Then(() => old.Destroy());
        if (to is null) return;
        to.Order = SkyOrder;
        Add(to).FadeTo(1, FadeTime).From(0);
    }

    [PictureScene("hall-attic")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        var home = HomeModel.Instance.Data;
        (home.CurHomeLv, home.CurHomeId, home.CurHomeProcess) = (3, HomeContoller.FirstHome + 2, 7);
        HomeClothModel.Instance.SkipStart();
        UserModel.Instance.SetLevel(12, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearAsyncQueue();
    }

    /// <summary>The hall while the home and the makeover are loading.</summary>
    [PictureScene("hall-coming")]
    static void ComingPicture(Host host)
    {
        GameStart.Skip(host);
        host.Catalogue.Provide("Assets/ResCDN/HousePrefab/Area1/Area_2.prefab", static () => null);
        host.Catalogue.Provide("Assets/HomeCloth/HousePrefab/Area1/Home_20001.prefab", static () => null);
        (HomeModel.Instance.Data.CurHomeLv, HomeModel.Instance.Data.CurHomeId) = (2, HomeContoller.FirstHome + 1);
        HomeClothModel.Instance.SkipStart();
        UserModel.Instance.SetLevel(12, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearAsyncQueue();
        HomeClothModel.Instance.LoadAhead();
        UIHallView.Instance!.Scenery.Fetch();
        new Driver(host).Seconds(2);
    }

    /// <summary>The hall after the player has completed a home and opened its chest, but hasn't moved on.</summary>
    [PictureScene("hall-next")]
    static void NextPicture(Host host)
    {
        Picture(host);
        HomeModel.Instance.Data.CurHomeProcess = HomeModel.Instance.Home?.UnlockStarNum ?? 11;
    }
}
