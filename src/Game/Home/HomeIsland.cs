namespace Tumbletray.Game;

/// <summary>A home that hangs in the sky of a page. Until it has come, its picture stands for it.</summary>
sealed class HomeIsland : RectNode
{
    /// <summary>In the world they are so far apart that no camera sees two of them, nor the one in the hall.</summary>
    const float Apart = 60;

    const float AppearTime = 0.3f;

    bool isAppearing;

    /// <param name="place">From the middle of the screen.</param>
    /// <param name="size">1 is as large as in the hall.</param>
    public HomeIsland(IHomes homes, int number, Vector2 place, float size)
    {
        (Number, Place, Zoom) = (number, place, size);
        var picture = Add(new Image { Sprite = Things.LargePortrait(homes.PictureOf(number)), Size = new(620 * size), Offset = place, Alpha = 0.6f }
            .Repeat(Reactions.Beat));
        Add(new Showpiece(show => homes.Load(number, home => Run(Appear(home, show)))));

        IEnumerator<Wait> Appear(Home home, Action<Node> show)
        {
            // One after the other: each is as much to draw as the hall's.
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

    /// <summary>What moves costs a new picture of the whole island each time.</summary>
    static void Calm(Home home)
    {
        foreach (var cat in home.GetBelow<Biscuit>()) cat.Active = false;
        foreach (var living in home.GetBelow<Particles>()) living.Enabled = !living.Loops;
    }

    public int Number { get; }

    public Vector2 Place { get; }

    public float Zoom { get; }

    /// <summary>In the one drawing order; it takes the next one too.</summary>
    public required int Front { get; init; }

    /// <summary>So many steps are shown.</summary>
    public int Built { get; init; } = int.MaxValue;

    /// <summary>The cat is elsewhere, and nothing moves.</summary>
    public bool IsAlone { get; init; }

    public Action<Home>? Come { get; init; }

    /// <summary>Null while it is on its way.</summary>
    public Home? Home { get; private set; }
}
