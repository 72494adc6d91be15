namespace Tumbletray.Game;

/// <summary>A home on an island in the sky of a page. Until the home is loaded, its picture is shown.</summary>
sealed class HomeIsland : RectNode
{
    /// <summary>The distance between homes in the world. It is so large that no camera sees two of them, or the one in the hall.</summary>
    const float Apart = 60;

    const float AppearTime = 0.3f;

    bool isAppearing;

    /// <param name="place">The position, from the middle of the screen.</param>
    /// <param name="size">The scale; 1 is the size in the hall.</param>
    public HomeIsland(IHomes homes, int number, Vector2 place, float size)
    {
        (Number, Place, Zoom) = (number, place, size);
        var picture = Add(new Image { Sprite = Things.LargePortrait(homes.PictureOf(number)), Size = new(620 * size), Offset = place, Alpha = 0.6f }
            .Repeat(Reactions.Beat));
        Add(new Showpiece(show => homes.Load(number, home => Run(Appear(home, show)))));

        IEnumerator<Wait> Appear(Home home, Action<Node> show)
        {
            // The homes appear one after another, because each takes as long to draw as the one in the hall.
            yield return Wait.Until(() => !Parent!.Children.OfType<HomeIsland>().Any(static island => island.isAppearing));
            isAppearing = true;
            picture.Destroy();
            Home = home;
            home.Position = new(Apart * number, 0, 0);
            (home.Order, home.Shift) = (Front, place);
            home.Show(Built);
            if (IsAlone) Calm(home);
            show(home);
            Come?.Invoke(home);
            yield return Wait.For(this.Count(0.8f, 1, AppearTime, part => home.Zoom = part * size, Ease.OutBack));
            isAppearing = false;
        }
    }

    /// <summary>Removes everything that moves, because each movement would redraw the whole island.</summary>
    static void Calm(Home home)
    {
        foreach (var cat in home.GetBelow<Biscuit>()) cat.Active = false;
        foreach (var living in home.GetBelow<Particles>()) living.Enabled = !living.Loops;
    }

    public int Number { get; }

    public Vector2 Place { get; }

    public float Zoom { get; }

    /// <summary>The drawing order of the home's first camera. The second camera has the next number.</summary>
    public required int Front { get; init; }

    /// <summary>The number of steps to show.</summary>
    public int Built { get; init; } = int.MaxValue;

    /// <summary>Whether to leave out the cat and all movement.</summary>
    public bool IsAlone { get; init; }

    public Action<Home>? Come { get; init; }

    /// <summary>The home; null while it is loading.</summary>
    public Home? Home { get; private set; }
}
