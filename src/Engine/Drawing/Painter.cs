namespace Tumbletray.Engine;

/// <summary>
/// Collects everything that the interface shows in a frame. Each visible rectangle draws itself, from back to front and in its own units.
/// The result is a list of quads for each place in the global drawing order, and the window draws the pictures of the cameras in between.
/// Corners are screen points: interface units from the centre, with y pointing up.
/// </summary>
public sealed class Painter
{
    /// <summary>
    /// A part of a sprite. Its corners belong to (0,0) (1,0) (1,1) (0,1) of <see cref="Part"/>, with y pointing up. <see cref="SpriteScale"/>
    /// is the size of the sprite in its node compared with its natural one, <see cref="NodeScale"/> that of the node on the screen.
    /// </summary>
    /// <param name="Need">Whether the sprite isn't visible yet and only has to be drawn in advance.</param>
    internal record struct Quad(
        Sprite? Sprite, Vector2 A, Vector2 B, Vector2 C, Vector2 D, Area Part, uint Colour, Area Clip, float SpriteScale, float NodeScale,
        int SoftEdge = 0, SpriteNeed Need = SpriteNeed.Visible);

    /// <summary>
    /// Whether a picture only has to be drawn in advance: for something that appears as soon as it is ready, or for later.
    /// </summary>
    internal enum SpriteNeed { Visible, Soon, Later }

    /// <summary>A soft edge. Outside From nothing is visible, inside To everything; in between the content fades.</summary>
    internal readonly record struct SoftEdge(Area Outer, Area Inner)
    {
        public static readonly SoftEdge None = new(new(new(-1e6f), new(1e6f)), new(new(-1e6f), new(1e6f)));

        public float AlphaAt(Vector2 p) =>
            Ramp(p.X, Outer.Min.X, Inner.Min.X) * Ramp(p.Y, Outer.Min.Y, Inner.Min.Y) * Ramp(p.X, Outer.Max.X, Inner.Max.X) * Ramp(p.Y, Outer.Max.Y, Inner.Max.Y);

        static float Ramp(float at, float from, float to) => from == to ? 1 : Math.Clamp((at - from) / (to - from), 0, 1);
    }

    static readonly Area wholeSprite = new(Vector2.Zero, Vector2.One), nowhere = new(new(1e6f), new(-1e6f));

    readonly SortedList<int, List<Quad>> layers = [];
    readonly List<SoftEdge> softEdges = [SoftEdge.None];
    List<Quad> quads = [];
    Matrix3x2 transform = Matrix3x2.Identity;
    float alpha = 1, scale = 1, repeatOffset;
    Area screen, window, clip;
    bool isExtended, isPrefetching, isComplete, includesCovered, isCovered;
    PendingViews? pendingViews;
    int softEdge;

    /// <summary>The soft edges to which <see cref="Quad.SoftEdge"/> refers; the first one is none.</summary>
    internal IReadOnlyList<SoftEdge> SoftEdges => softEdges;

    /// <summary>The quads of each drawing order in use, from back to front.</summary>
    internal SortedList<int, List<Quad>> Layers => layers;

    /// <summary>Sprites that are covered at the moment and will be visible again.</summary>
    internal List<Sprite> CoveredSprites { get; } = [];

    /// <param name="windowWidth">The width of the window in the screen's units; 0 for one as wide as the screen.</param>
    /// <param name="pendingViews">Hides parts whose pictures aren't ready yet; null shows everything at once.</param>
    /// <param name="includesCovered">Whether to fill <see cref="CoveredSprites"/> as well.</param>
    internal void Collect(RectNode root, float windowWidth = 0, PendingViews? pendingViews = null, bool includesCovered = false)
    {
        this.includesCovered = includesCovered;
        CoveredSprites.Clear();
        this.pendingViews = pendingViews;
        pendingViews?.HasWindow = true;
        for (int i = 0; i < layers.Count; i++) layers.Values[i].Clear();
        clip = screen = root.Area;
        window = Area.Around(screen.Centre, new(MathF.Max(windowWidth, screen.Width), screen.Height));
        alpha = 1;
        softEdge = 0;
        softEdges.RemoveRange(1, softEdges.Count - 1);
        Visit(root, 0);
    }

    void Visit(Node node, int order)
    {
        if (!node.IsLive) return;
        if (node.IsCovered && !isCovered)
        {
            if (includesCovered && !isPrefetching) VisitCovered(node, order);
            return;
        }
        if (node is not RectNode rect)
        {
            VisitChildren(node, order);
            return;
        }
        if (rect.MovesScreenEdges && !isExtended)
        {
            var (outerScreen, outerWindow, outer) = (screen, window, clip);
            SetTransform(rect);
            var by = new Vector2(Bounds(rect.Area).Min.X - screen.Min.X, 0);
            (screen, window, clip) = (Moved(screen), Moved(window), Moved(clip));
            VisitRect(rect, order);
            screen = outerScreen;
            window = outerWindow;
            clip = outer;
            return;

            Area Moved(in Area area) => new(area.Min + by, area.Max + by);
        }
        VisitRect(rect, order);
    }

    void VisitRect(RectNode rect, int order)
    {
        if (rect.IsPending && pendingViews is not null && !isPrefetching && !pendingViews.TryShow(rect, IsComplete(rect, order))) return;
        var (outerAlpha, outerClip, outerFade) = (alpha, clip, softEdge);
        if (rect.ExtendsBeyondScreen) clip = ExtendToWindow(clip);
        SetTransform(rect);
        alpha *= rect.Alpha;
        if (isPrefetching || alpha > 0.002f && scale > 0.001f)
        {
            if (rect.ClipsContent || rect.ExtendsInWideWindow || rect.SoftEdges is not null) DrawClipped(rect, rect.Order ?? order);
            else DrawRepeated(rect, rect.Order ?? order);
        }
        alpha = outerAlpha;
        clip = outerClip;
        softEdge = outerFade;
    }

    /// <summary>Requests all pictures of a part, including those that appear a moment later, and returns whether they are ready.</summary>
    bool IsComplete(RectNode rect, int order)
    {
        var outer = clip;
        SetTransform(rect);
        var place = Bounds(rect.Area);
        // Things that slide in wait beside it.
        clip = new(place.Min - screen.Size, place.Max + screen.Size);
        isPrefetching = true;
        isComplete = true;
        Visit(rect, order);
        isPrefetching = false;
        clip = outer;
        return isComplete;
    }

    void VisitCovered(Node node, int order)
    {
        isPrefetching = isCovered = true;
        Visit(node, order);
        isPrefetching = isCovered = false;
    }

    void VisitChildren(Node node, int order)
    {
        var children = node.Children;
        for (int i = 0; i < children.Count; i++) Visit(children[i], order);
    }

    void SetTransform(RectNode rect)
    {
        transform = TransformOf(rect);
        transform.M31 += repeatOffset;
        scale = new Vector2(transform.M11, transform.M12).Length();
    }

    /// <summary>
    /// Draws a rectangle that clips, has soft edges or continues in a wide window. A background fills the whole window. While one page
    /// pushes another aside, each has its part of the screen, and beside the screen the one in front fades in.
    /// </summary>
    void DrawClipped(RectNode rect, int order)
    {
        var bounds = Bounds(rect.Area);
        // A control that only fills the screen because it swells under a finger isn't extended.
        bool fillsScreen = bounds.Width >= screen.Width - 1 && (rect.IsBackground || rect.Width >= screen.Width - 1);
        if (isExtended && fillsScreen) bounds = new(bounds.Min with { X = window.Min.X }, bounds.Max with { X = window.Max.X });
        // Things that slide in from a side will be visible too.
        if (isPrefetching) bounds = new(bounds.Min - screen.Size with { Y = 0 }, bounds.Max + screen.Size with { Y = 0 });
        var seen = clip.Intersect(bounds);
        if (rect.ClipsContent) clip = seen;
        if (rect.SoftEdges is { } soft) AddSoftEdge(Bounds(soft.From), Bounds(soft.To));
        bool left = seen.Min.X <= screen.Min.X, right = seen.Max.X >= screen.Max.X;
        if (isExtended || !fillsScreen || !rect.ExtendsInWideWindow || !left && !right || seen.Width <= 0)
        {
            DrawRepeated(rect, order);
            return;
        }
        isExtended = true;
        Show(left && right ? window.Min.X : seen.Min.X, left && right ? window.Max.X : seen.Max.X);
        if (left != right)
        {
            alpha *= MathF.Min(2 * seen.Width / screen.Width, 1);
            Show(window.Min.X, screen.Min.X);
            Show(screen.Max.X, window.Max.X);
        }
        isExtended = false;

        void Show(float from, float to)
        {
            clip = new(clip.Min with { X = from }, clip.Max with { X = to });
            SetTransform(rect);
            DrawRepeated(rect, order);
        }
    }

    /// <summary>Adds soft edges, except where the screen ends as well. Inside another soft area the nearer edges count.</summary>
    void AddSoftEdge(in Area from, in Area to)
    {
        var (outerFrom, outerTo) = softEdges[softEdge];
        bool left = to.Min.X > from.Min.X && from.Min.X > screen.Min.X + 1, right = to.Max.X < from.Max.X && from.Max.X < screen.Max.X - 1,
            low = to.Min.Y > from.Min.Y && from.Min.Y > screen.Min.Y + 1, high = to.Max.Y < from.Max.Y && from.Max.Y < screen.Max.Y - 1;
        if (!left && !right && !low && !high) return;
        softEdge = softEdges.Count;
        softEdges.Add(new(Nearer(outerFrom, from), Nearer(outerTo, to)));

        Area Nearer(in Area outer, in Area inner) =>
            new(new(left ? inner.Min.X : outer.Min.X, low ? inner.Min.Y : outer.Min.Y),
                new(right ? inner.Max.X : outer.Max.X, high ? inner.Max.Y : outer.Max.Y));
    }

    /// <summary>Draws a rectangle once or, if it repeats, as often as the window has room for it.</summary>
    void DrawRepeated(RectNode rect, int order)
    {
        if (!isExtended || rect.RepeatDistance <= 0)
        {
            DrawWithChildren(rect, order);
            return;
        }
        float apart = rect.RepeatDistance * scale, outer = repeatOffset, left = (clip.Min.X - transform.M31) / apart, right = (clip.Max.X - transform.M31) / apart;
        for (float i = MathF.Ceiling(left - 0.49f); i <= right + 0.49f; i++)
        {
            repeatOffset = outer + i * apart;
            SetTransform(rect);
            DrawWithChildren(rect, order);
        }
        repeatOffset = outer;
    }

    void DrawWithChildren(RectNode rect, int order)
    {
        if (clip.IsEmpty) return;
        quads = LayerOf(order);
        DrawSafely(rect);
        var outer = clip;
        clip = ExtendToWindow(clip);
        for (int i = 0; i < rect.Components.Count; i++)
            if (rect.Components[i] is Particles { IsLive: true } particles) particles.Draw(this);
        clip = outer;
        VisitChildren(rect, order);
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
    Area ExtendToWindow(in Area area) =>
        new(area.Min with { X = area.Min.X <= screen.Min.X ? window.Min.X : area.Min.X },
            area.Max with { X = area.Max.X >= screen.Max.X ? window.Max.X : area.Max.X });

    /// <summary>Adds the particles of a node in the world, at the place where a camera sees the node.</summary>
    internal void Add(Particles particles, Camera camera)
    {
        var (at, node) = (camera.ToScreen(particles.Node.WorldPosition), particles.Node.WorldTransform);
        scale = new Vector3(node.M11, node.M12, node.M13).Length() * camera.Zoom;
        transform = new(scale, 0, 0, scale, at.X, at.Y);
        quads = LayerOf(camera.Order);
        alpha = 1;
        clip = window;
        softEdge = 0;
        particles.Draw(this);
    }

    List<Quad> LayerOf(int order)
    {
        if (!layers.TryGetValue(order, out var layer)) layers.Add(order, layer = []);
        return layer;
    }

    static Matrix3x2 TransformOf(RectNode node)
    {
        ref readonly var world = ref node.WorldTransform;
        const float units = RectNode.UnitsPerWorld;
        var place = new Matrix3x2(world.M11 * units, world.M12 * units, world.M21 * units, world.M22 * units, world.M41 * units, world.M42 * units);
        return node is { IsMirrored: true, IsNeverFlipped: true } ? Matrix3x2.CreateScale(-1, 1, new(node.Area.Centre.X, 0)) * place : place;
    }

    Area Bounds(in Area area)
    {
        var (low, high) = (area.Min, area.Max);
        return Around(ToScreen(low.X, low.Y), ToScreen(high.X, low.Y), ToScreen(high.X, high.Y), ToScreen(low.X, high.Y));
    }

    static Area Around(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        new(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));

    Vector2 ToScreen(float x, float y) => Vector2.Transform(new(x, y), transform);

    // Methods with which rectangles draw themselves, in their own units

    /// <summary>Fills an area with a sprite. A sprite with a border is stretched as nine pieces.</summary>
    public void Draw(Sprite sprite, in Area area, Colour tint)
    {
        var (bleed, border) = (sprite.Bleed, sprite.Border);
        var outer = new Area(area.Min - new Vector2(bleed.Left, bleed.Bottom), area.Max + new Vector2(bleed.Right, bleed.Top));
        if (border == default)
        {
            var near = clip;
            if (sprite.IsLight) clip = ExtendToWindow(clip);
            DrawPart(sprite, outer, wholeSprite, tint);
            clip = near;
            return;
        }
        if (border.Left > 0) outer = ExtendBackground(outer);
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
        clip = clip.Intersect(Bounds(shown));
        if (!clip.IsEmpty) Draw(sprite, area, tint);
        clip = outer;
    }

    /// <summary>Draws a sprite's picture in advance, in the sprite's own size, without showing it.</summary>
    internal void Prefetch(Sprite sprite) => quads.Add(new(sprite, default, default, default, default, wholeSprite, 0, nowhere, 1, scale, Need: SpriteNeed.Later));

    /// <summary>Draws a part of a sprite, given in fractions with y pointing up, on an area.</summary>
    public void DrawPart(Sprite? sprite, in Area area, in Area part, Colour tint) =>
        DrawQuadrangle(sprite, area.Min, new(area.Max.X, area.Min.Y), area.Max, new(area.Min.X, area.Max.Y), part, tint);

    public void Fill(in Area area, Colour colour) => DrawPart(null, ExtendBackground(area), wholeSprite, colour);

    /// <summary>
    /// Extends an area of a background that is as wide as the screen to the whole window, and further while it slides aside.
    /// </summary>
    Area ExtendBackground(in Area area)
    {
        if (!isExtended || area.Width * scale < screen.Width - 1) return area;
        var bounds = Bounds(area);
        bool rests = bounds.Min.X < screen.Min.X + 1 && bounds.Max.X > screen.Max.X - 1;
        var more = new Vector2((rests ? (window.Width - screen.Width) / 2 : window.Width) / scale, 0);
        return new(area.Min - more, area.Max + more);
    }

    /// <summary>Draws a part of a sprite on any four corners, counter-clockwise from the lower left. Two of them may coincide.</summary>
    public void DrawQuadrangle(Sprite? sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Area part, Colour tint)
    {
        var natural = sprite is null ? Vector2.One : sprite.FullSize * part.Size;
        Add(sprite, a, b, c, d, part, tint, MathF.Max((b - a).Length() / natural.X, (d - a).Length() / natural.Y));
    }

    /// <param name="largest">The largest size that the particle reaches, as a multiple of the sprite's own. The sprite is drawn only once,
    /// for this size.</param>
    internal void DrawParticle(Sprite sprite, Vector2 middle, Vector2 right, Vector2 up, Colour tint, float largest) =>
        Add(sprite, middle - right - up, middle + right - up, middle + right + up, middle - right + up, wholeSprite, tint, largest);

    void Add(Sprite? sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Area part, Colour tint, float stretch)
    {
        if (!isPrefetching && tint.A * alpha <= 0.002f) return;
        (a, b, c, d) = (ToScreen(a.X, a.Y), ToScreen(b.X, b.Y), ToScreen(c.X, c.Y), ToScreen(d.X, d.Y));
        if (isPrefetching)
        {
            if (sprite is null || !clip.Overlaps(Around(a, b, c, d))) return;
            if (isCovered)
            {
                CoveredSprites.Add(sprite);
                return;
            }
            isComplete &= sprite.HasPicture;
            quads.Add(new(sprite, default, default, default, default, wholeSprite, 0, nowhere, stretch, 1, Need: SpriteNeed.Soon));
            return;
        }
        // In a background, things outside the visible area are skipped. In a narrow window that is everything beside the screen.
        if (isExtended && !clip.Overlaps(Around(a, b, c, d))) return;
        quads.Add(new(sprite, a, b, c, d, part, tint.Fade(alpha).Packed, clip, stretch, scale, softEdge));
    }
}
