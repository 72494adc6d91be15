namespace Tumbletray.Game;

/// <summary>A home on an island in the sky of a page. Until the home is loaded, its picture is shown.</summary>
sealed class HomeIsland : RectNode
{
    /// <summary>The distance between homes in the world. It is so large that no camera sees two of them, or the one in the hall.</summary>
    const float Distance = 60;

    const float AppearSeconds = 0.3f;

    bool isAppearing;

    /// <param name="centre">The position, from the middle of the screen.</param>
    /// <param name="zoom">The scale; 1 is the size in the hall.</param>
    public HomeIsland(IHomes homes, int number, Vector2 centre, float zoom)
    {
        Number = number;
        IslandCentre = centre;
        Zoom = zoom;
        var picture = Add(new Image { Sprite = Things.LargeSpriteOf(homes.PictureOf(number)), Size = new(620 * zoom), Offset = centre, Alpha = 0.6f }
            .Repeat(Reactions.Beat));
        Add(new LazyNode(show => homes.Load(number, home => Run(Appear(home, show)))));

        IEnumerator<Wait> Appear(Home home, Action<Node> show)
        {
            // The homes appear one after another, because each takes as long to draw as the one in the hall.
            yield return Wait.Until(() => !Parent!.Children.OfType<HomeIsland>().Any(static island => island.isAppearing));
            isAppearing = true;
            picture.Destroy();
            Home = home;
            home.Position = new(Distance * number, 0, 0);
            home.Order = CameraOrder;
            home.Shift = centre;
            home.Show(BuiltSteps);
            if (IsStill) StopMovement(home);
            show(home);
            OnLoaded?.Invoke(home);
            yield return Wait.For(this.TweenNumber(0.8f, 1, AppearSeconds, scale => home.Zoom = scale * zoom, Ease.OutBack));
            isAppearing = false;
        }
    }

    /// <summary>
    /// Removes everything that keeps moving, because each movement would redraw the whole island. Particle effects that end by themselves
    /// stay.
    /// </summary>
    static void StopMovement(Home home)
    {
        foreach (var cat in home.Descendants<Biscuit>()) cat.Active = false;
        foreach (var particles in home.Descendants<Particles>()) particles.Enabled = !particles.Loops;
    }

    public int Number { get; }

    public Vector2 IslandCentre { get; }

    public float Zoom { get; }

    /// <summary>The drawing order of the home's first camera. The second camera has the next number.</summary>
    public required int CameraOrder { get; init; }

    /// <summary>The number of steps to show.</summary>
    public int BuiltSteps { get; init; } = int.MaxValue;

    /// <summary>Whether to leave out the cat and all movement.</summary>
    public bool IsStill { get; init; }

    public Action<Home>? OnLoaded { get; init; }

    /// <summary>The home; null while it is loading.</summary>
    public Home? Home { get; private set; }
}
