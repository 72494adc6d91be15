namespace Tumbletray.Engine;

/// <summary>
/// Collects what the interface shows in a frame: every live rectangle is asked to draw, back to front, in its own
/// units. The result is a list of quads for each place in the global drawing order; the window puts them on the screen
/// between what the cameras see. Corners are screen points: interface units from the centre, y up.
/// </summary>
public sealed class Painter
{
    /// <summary>
    /// A piece of a sprite; the corners go with (0,0) (1,0) (1,1) (0,1) of <see cref="Part"/>, y up.
    /// <see cref="Stretch"/> is the sprite's size in its node compared with its natural one, <see cref="Scale"/> that of
    /// the node on the screen.
    /// </summary>
    internal record struct Quad(Sprite? Sprite, Vector2 A, Vector2 B, Vector2 C, Vector2 D, Area Part, uint Colour, Area Clip, float Stretch, float Scale);

    static readonly Area whole = new(Vector2.Zero, Vector2.One), everywhere = new(new(-1e6f), new(1e6f));

    readonly SortedList<int, List<Quad>> layers = [];
    List<Quad> quads = [];
    Matrix3x2 place = Matrix3x2.Identity;
    float alpha = 1, scale = 1;
    Area clip = everywhere;

    /// <summary>The quads of all orders in use, from back to front.</summary>
    internal SortedList<int, List<Quad>> Layers => layers;

    internal void Collect(RectNode root)
    {
        for (int i = 0; i < layers.Count; i++) layers.Values[i].Clear();
        clip = everywhere;
        alpha = 1;
        Visit(root, 0);
    }

    void Visit(Node node, int order)
    {
        if (!node.IsLive || node.Covered) return;
        float outerAlpha = alpha;
        var outerClip = clip;
        if (node is RectNode rect)
        {
            place = PlaceOf(rect);
            scale = new Vector2(place.M11, place.M12).Length();
            if ((alpha *= rect.Alpha) <= 0.002f || scale <= 0.001f)
            {
                alpha = outerAlpha;
                return;
            }
            order = rect.Order ?? order;
            quads = LayerOf(order);
            if (rect.Clips) clip = clip.Common(Bounds(rect.Area));
            if (!clip.IsEmpty)
            {
                rect.OnDraw(this);
                for (int i = 0; i < rect.Components.Count; i++)
                    if (rect.Components[i] is Particles { IsLive: true } particles) particles.Draw(this);
            }
        }
        if (!clip.IsEmpty)
        {
            var children = node.Children;
            for (int i = 0; i < children.Count; i++) Visit(children[i], order);
        }
        (alpha, clip) = (outerAlpha, outerClip);
    }

    /// <summary>Adds particles of the world at the place where a camera sees their node.</summary>
    internal void Add(Particles particles, Camera camera)
    {
        var (at, node) = (camera.ToScreen(particles.Node.WorldPosition), particles.Node.World);
        scale = new Vector3(node.M11, node.M12, node.M13).Length() * camera.Zoom;
        place = new(scale, 0, 0, scale, at.X, at.Y);
        quads = LayerOf(camera.Order);
        (alpha, clip) = (1, everywhere);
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
        return new(world.M11 * units, world.M12 * units, world.M21 * units, world.M22 * units, world.M41 * units, world.M42 * units);
    }

    Area Bounds(in Area area)
    {
        Vector2 a = At(area.Min.X, area.Min.Y), b = At(area.Max.X, area.Min.Y), c = At(area.Max.X, area.Max.Y), d = At(area.Min.X, area.Max.Y);
        return new(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    Vector2 At(float x, float y) => Vector2.Transform(new(x, y), place);

    // What rectangles call while they draw, in their own units

    /// <summary>Fills an area with a sprite; with a border the sprite is stretched as nine pieces.</summary>
    public void Draw(Sprite sprite, in Area area, Colour tint)
    {
        var (bleed, border) = (sprite.Bleed, sprite.Border);
        var outer = new Area(area.Min - new Vector2(bleed.Left, bleed.Bottom), area.Max + new Vector2(bleed.Right, bleed.Top));
        if (border == default)
        {
            Piece(sprite, outer, whole, tint);
            return;
        }
        var full = sprite.FullSize;
        // A border wider than the area shrinks instead of turning inside out.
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

    /// <summary>The same, but only what lies in a part of the area is seen.</summary>
    public void Draw(Sprite sprite, in Area area, Colour tint, in Area shown)
    {
        var outer = clip;
        clip = clip.Common(Bounds(shown));
        if (!clip.IsEmpty) Draw(sprite, area, tint);
        clip = outer;
    }

    /// <summary>Puts a part of a sprite, given in fractions with y up, on an area.</summary>
    public void Piece(Sprite? sprite, in Area area, in Area part, Colour tint) =>
        Quadrangle(sprite, area.Min, new(area.Max.X, area.Min.Y), area.Max, new(area.Min.X, area.Max.Y), part, tint);

    /// <summary>A plain area of one colour.</summary>
    public void Fill(in Area area, Colour colour) => Piece(null, area, whole, colour);

    /// <summary>Any four corners, counter-clockwise from the lower left; two may fall together.</summary>
    public void Quadrangle(Sprite? sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Area part, Colour tint)
    {
        var natural = sprite is null ? Vector2.One : sprite.FullSize * part.Size;
        Add(sprite, a, b, c, d, part, tint, MathF.Max((b - a).Length() / natural.X, (d - a).Length() / natural.Y));
    }

    /// <param name="largest">How many times its own size it gets at most: it is drawn once for that.</param>
    internal void Particle(Sprite sprite, Vector2 middle, Vector2 right, Vector2 up, Colour tint, float largest) =>
        Add(sprite, middle - right - up, middle + right - up, middle + right + up, middle - right + up, whole, tint, largest);

    void Add(Sprite? sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Area part, Colour tint, float stretch)
    {
        if (tint.A * alpha <= 0.002f) return;
        quads.Add(new(sprite, At(a.X, a.Y), At(b.X, b.Y), At(c.X, c.Y), At(d.X, d.Y), part, tint.Fade(alpha).Packed, clip, stretch, scale));
    }
}
