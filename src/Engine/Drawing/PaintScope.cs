namespace Tumbletray.Engine;

/// <summary>
/// How a part of the interface is drawn: the edges, clipping and alpha that a node passes on to its children. All areas are on the screen,
/// in interface units.
/// </summary>
readonly record struct PaintScope
{
    /// <param name="screen">The screen, in the middle of the window.</param>
    /// <param name="windowWidth">The width of the window in the screen's units; 0 for one as wide as the screen.</param>
    public PaintScope(in Area screen, float windowWidth)
    {
        Clip = Screen = screen;
        Window = Area.Around(screen.Centre, new(MathF.Max(windowWidth, screen.Width), screen.Height));
    }

    /// <summary>The edges of the screen. They move with a page that slides aside, so that the page looks the same on the way.</summary>
    public Area Screen { get; private init; }

    /// <summary>The edges of the window, which move with the screen's.</summary>
    public Area Window { get; private init; }

    /// <summary>The visible area.</summary>
    public Area Clip { get; init; }

    public float Alpha { get; init; } = 1;

    /// <summary>The index of the soft edge in <see cref="FramePainter.SoftEdges"/>.</summary>
    public int SoftEdge { get; init; }

    /// <summary>The place in the global drawing order; larger values are in front.</summary>
    public int Order { get; init; }

    /// <summary>Whether this belongs to a background that fills the whole window.</summary>
    public bool IsExtended { get; init; }

    /// <summary>The distance to the right at which a repeated part of a background is drawn.</summary>
    public float RepeatOffset { get; init; }

    /// <summary>Moves the edges of the screen, the window and the visible area to the right.</summary>
    public PaintScope MoveEdges(float distance)
    {
        var offset = new Vector2(distance, 0);
        return this with { Screen = Moved(Screen), Window = Moved(Window), Clip = Moved(Clip) };

        Area Moved(in Area area) => new(area.Min + offset, area.Max + offset);
    }

    /// <summary>Sets the left and the right edge of the visible area, which can also make it wider.</summary>
    public PaintScope ClipSides(float left, float right) => this with { Clip = new(Clip.Min with { X = left }, Clip.Max with { X = right }) };

    /// <summary>Extends an area that reaches the sides of the screen to those of the window.</summary>
    public Area ExtendToWindow(in Area area) =>
        new(area.Min with { X = area.Min.X <= Screen.Min.X ? Window.Min.X : area.Min.X },
            area.Max with { X = area.Max.X >= Screen.Max.X ? Window.Max.X : area.Max.X });
}
