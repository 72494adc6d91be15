namespace Tumbletray.Engine;

/// <summary>
/// Collects everything that the interface shows in a frame. Each visible rectangle draws itself, from back to front and in its own units.
/// The result is a list of quads for each place in the global drawing order, and the window draws the pictures of the cameras in between.
/// Corners are screen points: interface units from the centre, with y pointing up.
/// </summary>
public sealed class Painter
{
    /// <summary>
    /// A part of a sprite. Its corners belong to (0,0) (1,0) (1,1) (0,1) of <see cref="Part"/>, with y pointing up. <see cref="Stretch"/>
    /// is the size of the sprite in its node compared with its natural one, <see cref="Scale"/> that of the node on the screen.
    /// </summary>
    /// <param name="When">Whether the sprite isn't visible yet and only has to be drawn in advance.</param>
    internal record struct Quad(
        Sprite? Sprite, Vector2 A, Vector2 B, Vector2 C, Vector2 D, Area Part, uint Colour, Area Clip, float Stretch, float Scale,
        int Fade = 0, Ahead When = Ahead.No);

    /// <summary>
    /// Whether a picture only has to be drawn in advance: for something that appears as soon as it is ready, or for later.
    /// </summary>
    internal enum Ahead { No, ForNow, ForLater }

    /// <summary>A soft edge. Outside From nothing is visible, inside To everything; in between the content fades.</summary>
    internal readonly record struct Fade(Area From, Area To)
    {
        public static readonly Fade None = new(new(new(-1e6f), new(1e6f)), new(new(-1e6f), new(1e6f)));

        public float At(Vector2 p) =>
            Part(p.X, From.Min.X, To.Min.X) * Part(p.Y, From.Min.Y, To.Min.Y) * Part(p.X, From.Max.X, To.Max.X) * Part(p.Y, From.Max.Y, To.Max.Y);

        static float Part(float at, float from, float to) => from == to ? 1 : Math.Clamp((at - from) / (to - from), 0, 1);
    }

    static readonly Area whole = new(Vector2.Zero, Vector2.One), nowhere = new(new(1e6f), new(-1e6f));

    readonly SortedList<int, List<Quad>> layers = [];
    readonly List<Fade> fades = [Fade.None];
    List<Quad> quads = [];
    Matrix3x2 place = Matrix3x2.Identity;
    float alpha = 1, scale = 1, shift;
    Area screen, window, clip;
    bool isWide, isAhead, isWhole, looksBehind, isBehind;
    Arrivals? arrivals;
    int fade;

    /// <summary>The soft edges to which <see cref="Quad.Fade"/> refers; the first one is none.</summary>
    internal IReadOnlyList<Fade> Fades => fades;

    /// <summary>The quads of each drawing order in use, from back to front.</summary>
    internal SortedList<int, List<Quad>> Layers => layers;

    /// <summary>Sprites that are covered at the moment and will be visible again.</summary>
    internal List<Sprite> Behind { get; } = [];

    /// <param name="windowWidth">The width of the window in the screen's units; 0 for one as wide as the screen.</param>
    /// <param name="arrivals">Hides parts whose pictures aren't ready yet; null shows everything at once.</param>
    /// <param name="looksBehind">Whether to fill <see cref="Behind"/> as well.</param>
    internal void Collect(RectNode root, float windowWidth = 0, Arrivals? arrivals = null, bool looksBehind = false)
    {
        this.looksBehind = looksBehind;
        Behind.Clear();
        this.arrivals = arrivals;
        arrivals?.HasEyes = true;
        for (int i = 0; i < layers.Count; i++) layers.Values[i].Clear();
        clip = screen = root.Area;
        window = Area.Around(screen.Centre, new(MathF.Max(windowWidth, screen.Width), screen.Height));
        (alpha, fade) = (1, 0);
        fades.RemoveRange(1, fades.Count - 1);
        Visit(root, 0);
    }

    void Visit(Node node, int order)
    {
        if (!node.IsLive) return;
        if (node.Covered && !isBehind)
        {
            if (looksBehind && !isAhead) LookBehind(node, order);
            return;
        }
        if (node is not RectNode rect)
        {
            VisitBelow(node, order);
            return;
        }
        if (rect.MovesScreen && !isWide)
        {
            var (outerScreen, outerWindow, outer) = (screen, window, clip);
            Enter(rect);
            var by = new Vector2(Bounds(rect.Area).Min.X - screen.Min.X, 0);
            (screen, window, clip) = (Moved(screen), Moved(window), Moved(clip));
            VisitRect(rect, order);
            (screen, window, clip) = (outerScreen, outerWindow, outer);
            return;

            Area Moved(in Area area) => new(area.Min + by, area.Max + by);
        }
        VisitRect(rect, order);
    }

    void VisitRect(RectNode rect, int order)
    {
        if (rect.IsExpected && arrivals is not null && !isAhead && !arrivals.Look(rect, IsWhole(rect, order))) return;
        var (outerAlpha, outerClip, outerFade) = (alpha, clip, fade);
        if (rect.SticksOut) clip = BeyondScreen(clip);
        Enter(rect);
        alpha *= rect.Alpha;
        if (isAhead || alpha > 0.002f && scale > 0.001f)
        {
            if (rect.Clips || rect.GoesOn || rect.SoftEdges is not null) ShowWithin(rect, rect.Order ?? order);
            else ShowRow(rect, rect.Order ?? order);
        }
        (alpha, clip, fade) = (outerAlpha, outerClip, outerFade);
    }

    /// <summary>Requests all pictures of a part, including those that appear a moment later, and returns whether they are ready.</summary>
    bool IsWhole(RectNode rect, int order)
    {
        var outer = clip;
        Enter(rect);
        var place = Bounds(rect.Area);
        // Things that slide in wait beside it.
        clip = new(place.Min - screen.Size, place.Max + screen.Size);
        (isAhead, isWhole) = (true, true);
        Visit(rect, order);
        isAhead = false;
        clip = outer;
        return isWhole;
    }

    void LookBehind(Node node, int order)
    {
        isAhead = isBehind = true;
        Visit(node, order);
        isAhead = isBehind = false;
    }

    void VisitBelow(Node node, int order)
    {
        var children = node.Children;
        for (int i = 0; i < children.Count; i++) Visit(children[i], order);
    }

    void Enter(RectNode rect)
    {
        place = PlaceOf(rect);
        place.M31 += shift;
        scale = new Vector2(place.M11, place.M12).Length();
    }

    /// <summary>
    /// Draws a rectangle that clips, has soft edges or continues in a wide window. A background fills the whole window. While one page
    /// pushes another aside, each has its part of the screen, and beside the screen the one in front fades in.
    /// </summary>
    void ShowWithin(RectNode rect, int order)
    {
        var bounds = Bounds(rect.Area);
        // A control that only fills the screen because it swells under a finger isn't extended.
        bool fillsScreen = bounds.Width >= screen.Width - 1 && (rect.IsBackground || rect.Width >= screen.Width - 1);
        if (isWide && fillsScreen) bounds = new(bounds.Min with { X = window.Min.X }, bounds.Max with { X = window.Max.X });
        // Things that slide in from a side will be visible too.
        if (isAhead) bounds = new(bounds.Min - screen.Size with { Y = 0 }, bounds.Max + screen.Size with { Y = 0 });
        var seen = clip.Common(bounds);
        if (rect.Clips) clip = seen;
        if (rect.SoftEdges is { } soft) Soften(Bounds(soft.From), Bounds(soft.To));
        bool left = seen.Min.X <= screen.Min.X, right = seen.Max.X >= screen.Max.X;
        if (isWide || !fillsScreen || !rect.GoesOn || !left && !right || seen.Width <= 0)
        {
            ShowRow(rect, order);
            return;
        }
        isWide = true;
        Show(left && right ? window.Min.X : seen.Min.X, left && right ? window.Max.X : seen.Max.X);
        if (left != right)
        {
            alpha *= MathF.Min(2 * seen.Width / screen.Width, 1);
            Show(window.Min.X, screen.Min.X);
            Show(screen.Max.X, window.Max.X);
        }
        isWide = false;

        void Show(float from, float to)
        {
            clip = new(clip.Min with { X = from }, clip.Max with { X = to });
            Enter(rect);
            ShowRow(rect, order);
        }
    }

    /// <summary>Adds soft edges, except where the screen ends as well. Inside another soft area the nearer edges count.</summary>
    void Soften(in Area from, in Area to)
    {
        var (outerFrom, outerTo) = fades[fade];
        bool left = to.Min.X > from.Min.X && from.Min.X > screen.Min.X + 1, right = to.Max.X < from.Max.X && from.Max.X < screen.Max.X - 1,
            low = to.Min.Y > from.Min.Y && from.Min.Y > screen.Min.Y + 1, high = to.Max.Y < from.Max.Y && from.Max.Y < screen.Max.Y - 1;
        if (!left && !right && !low && !high) return;
        fade = fades.Count;
        fades.Add(new(Nearer(outerFrom, from), Nearer(outerTo, to)));

        Area Nearer(in Area outer, in Area inner) =>
            new(new(left ? inner.Min.X : outer.Min.X, low ? inner.Min.Y : outer.Min.Y),
                new(right ? inner.Max.X : outer.Max.X, high ? inner.Max.Y : outer.Max.Y));
    }

    /// <summary>Draws a rectangle once or, if it repeats, as often as the window has room for it.</summary>
    void ShowRow(RectNode rect, int order)
    {
        if (!isWide || rect.Repeats <= 0)
        {
            Show(rect, order);
            return;
        }
        float apart = rect.Repeats * scale, outer = shift, left = (clip.Min.X - place.M31) / apart, right = (clip.Max.X - place.M31) / apart;
        for (float i = MathF.Ceiling(left - 0.49f); i <= right + 0.49f; i++)
        {
            shift = outer + i * apart;
            Enter(rect);
            Show(rect, order);
        }
        shift = outer;
    }

    void Show(RectNode rect, int order)
    {
        if (clip.IsEmpty) return;
        quads = LayerOf(order);
        DrawSafely(rect);
        var outer = clip;
        clip = BeyondScreen(clip);
        for (int i = 0; i < rect.Components.Count; i++)
            if (rect.Components[i] is Particles { IsLive: true } particles) particles.Draw(this);
        clip = outer;
        VisitBelow(rect, order);
    }

    /// <summary>
    /// Calls the node's <see cref="RectNode.OnDraw"/>. If that throws, the node is left out of this frame, but its children are still
    /// drawn. Only the first exception is logged.
    /// </summary>
    void DrawSafely(RectNode rect)
    {
        var (outer, before) = (clip, quads.Count);
        try
        {
            rect.OnDraw(this);
        }
        catch (Exception e)
        {
            clip = outer;
            quads.RemoveRange(before, quads.Count - before);
            if (!rect.HasFailedToDraw) Log.Error("tree", $"{rect}: {nameof(RectNode.OnDraw)} failed", e);
            rect.HasFailedToDraw = true;
        }
    }

    /// <summary>Extends an area that reaches the sides of the screen to those of the window.</summary>
    Area BeyondScreen(in Area area) =>
        new(area.Min with { X = area.Min.X <= screen.Min.X ? window.Min.X : area.Min.X },
            area.Max with { X = area.Max.X >= screen.Max.X ? window.Max.X : area.Max.X });

    /// <summary>Adds the particles of a node in the world, at the place where a camera sees the node.</summary>
    internal void Add(Particles particles, Camera camera)
    {
        var (at, node) = (camera.ToScreen(particles.Node.WorldPosition), particles.Node.World);
        scale = new Vector3(node.M11, node.M12, node.M13).Length() * camera.Zoom;
        place = new(scale, 0, 0, scale, at.X, at.Y);
        quads = LayerOf(camera.Order);
        (alpha, clip, fade) = (1, window, 0);
        particles.Draw(this);
    }

    List<Quad> LayerOf(int order)
    {
        if (!layers.TryGetValue(order, out var layer)) layers.Add(order, layer = []);
        return layer;
    }

    static Matrix3x2 PlaceOf(RectNode node)
    {
        ref readonly var world = ref node.World;
        const float units = RectNode.UnitsPerWorld;
        var place = new Matrix3x2(world.M11 * units, world.M12 * units, world.M21 * units, world.M22 * units, world.M41 * units, world.M42 * units);
        return node is { IsMirrored: true, KeepsFace: true } ? Matrix3x2.CreateScale(-1, 1, new(node.Area.Centre.X, 0)) * place : place;
    }

    Area Bounds(in Area area)
    {
        var (low, high) = (area.Min, area.Max);
        return Around(At(low.X, low.Y), At(high.X, low.Y), At(high.X, high.Y), At(low.X, high.Y));
    }

    static Area Around(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        new(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));

    Vector2 At(float x, float y) => Vector2.Transform(new(x, y), place);

    // Methods with which rectangles draw themselves, in their own units

    /// <summary>Fills an area with a sprite. A sprite with a border is stretched as nine pieces.</summary>
    public void Draw(Sprite sprite, in Area area, Colour tint)
    {
        var (bleed, border) = (sprite.Bleed, sprite.Border);
        var outer = new Area(area.Min - new Vector2(bleed.Left, bleed.Bottom), area.Max + new Vector2(bleed.Right, bleed.Top));
        if (border == default)
        {
            var near = clip;
            if (sprite.IsLight) clip = BeyondScreen(clip);
            Piece(sprite, outer, whole, tint);
            clip = near;
            return;
        }
        if (border.Left > 0) outer = Stretch(outer);
        var full = sprite.FullSize;
        // A border wider than the area shrinks. Otherwise the pieces would overlap.
        float fit = MathF.Min(1, MathF.Min(area.Width / MathF.Max(border.Left + border.Right, 1), area.Height / MathF.Max(border.Top + border.Bottom, 1)));
        ReadOnlySpan<float> x = [outer.Min.X, outer.Min.X + bleed.Left + border.Left * fit, outer.Max.X - bleed.Right - border.Right * fit, outer.Max.X],
            y = [outer.Min.Y, outer.Min.Y + bleed.Bottom + border.Bottom * fit, outer.Max.Y - bleed.Top - border.Top * fit, outer.Max.Y],
            u = [0, (bleed.Left + border.Left) / full.X, 1 - (bleed.Right + border.Right) / full.X, 1],
            v = [0, (bleed.Bottom + border.Bottom) / full.Y, 1 - (bleed.Top + border.Top) / full.Y, 1];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    Add(sprite, new(x[column], y[row]), new(x[column + 1], y[row]), new(x[column + 1], y[row + 1]), new(x[column], y[row + 1]),
                        new(new(u[column], v[row]), new(u[column + 1], v[row + 1])), tint, stretch: 1);
    }

    /// <summary>Draws a sprite of which only a part of the area is visible.</summary>
    public void Draw(Sprite sprite, in Area area, Colour tint, in Area shown)
    {
        var outer = clip;
        clip = clip.Common(Bounds(shown));
        if (!clip.IsEmpty) Draw(sprite, area, tint);
        clip = outer;
    }

    /// <summary>Draws a sprite's picture in advance, in the sprite's own size, without showing it.</summary>
    internal void Ready(Sprite sprite) => quads.Add(new(sprite, default, default, default, default, whole, 0, nowhere, 1, scale, When: Ahead.ForLater));

    /// <summary>Draws a part of a sprite, given in fractions with y pointing up, on an area.</summary>
    public void Piece(Sprite? sprite, in Area area, in Area part, Colour tint) =>
        Quadrangle(sprite, area.Min, new(area.Max.X, area.Min.Y), area.Max, new(area.Min.X, area.Max.Y), part, tint);

    public void Fill(in Area area, Colour colour) => Piece(null, Stretch(area), whole, colour);

    /// <summary>
    /// Extends an area of a background that is as wide as the screen to the whole window, and further while it slides aside.
    /// </summary>
    Area Stretch(in Area area)
    {
        if (!isWide || area.Width * scale < screen.Width - 1) return area;
        var bounds = Bounds(area);
        bool rests = bounds.Min.X < screen.Min.X + 1 && bounds.Max.X > screen.Max.X - 1;
        var more = new Vector2((rests ? (window.Width - screen.Width) / 2 : window.Width) / scale, 0);
        return new(area.Min - more, area.Max + more);
    }

    /// <summary>Draws a part of a sprite on any four corners, counter-clockwise from the lower left. Two of them may coincide.</summary>
    public void Quadrangle(Sprite? sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Area part, Colour tint)
    {
        var natural = sprite is null ? Vector2.One : sprite.FullSize * part.Size;
        Add(sprite, a, b, c, d, part, tint, MathF.Max((b - a).Length() / natural.X, (d - a).Length() / natural.Y));
    }

    /// <param name="largest">The largest size that the particle reaches, as a multiple of the sprite's own. The sprite is drawn only once,
    /// for this size.</param>
    internal void Particle(Sprite sprite, Vector2 middle, Vector2 right, Vector2 up, Colour tint, float largest) =>
        Add(sprite, middle - right - up, middle + right - up, middle + right + up, middle - right + up, whole, tint, largest);

    void Add(Sprite? sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Area part, Colour tint, float stretch)
    {
        if (!isAhead && tint.A * alpha <= 0.002f) return;
        (a, b, c, d) = (At(a.X, a.Y), At(b.X, b.Y), At(c.X, c.Y), At(d.X, d.Y));
        if (isAhead)
        {
            if (sprite is null || !clip.Overlaps(Around(a, b, c, d))) return;
            if (isBehind)
            {
                Behind.Add(sprite);
                return;
            }
            isWhole &= sprite.WasDrawn;
            quads.Add(new(sprite, default, default, default, default, whole, 0, nowhere, stretch, 1, When: Ahead.ForNow));
            return;
        }
        // In a background, things outside the visible area are skipped. In a narrow window that is everything beside the screen.
        if (isWide && !clip.Overlaps(Around(a, b, c, d))) return;
        quads.Add(new(sprite, a, b, c, d, part, tint.Fade(alpha).Packed, clip, stretch, scale, fade));
    }
}
