namespace Tumbletray.Engine;

/// <summary>
/// Visits the interface from back to front and lets each rectangle draw itself, in its own units. <see cref="FramePainter"/> collects what
/// is visible in a frame, <see cref="SpriteFinder"/> the sprites that will be needed soon.
/// </summary>
public abstract class Painter
{
    private protected static readonly Area WholeSprite = new(Vector2.Zero, Vector2.One);

    /// <summary>How the present node is drawn.</summary>
    private protected PaintScope current;

    /// <summary>The scale of the present node on the screen.</summary>
    private protected float nodeScale;

    /// <summary>The transform from the present node's units to the screen.</summary>
    Matrix3x2 toScreen;

    private protected Painter(List<SpriteRequest> requests) => Requests = requests;

    /// <summary>The sprites whose pictures will be needed soon or later.</summary>
    internal List<SpriteRequest> Requests { get; }

    // Visiting the tree

    private protected void Visit(Node node, in PaintScope scope)
    {
        if (!CanEnter(node, scope)) return;
        if (node is not RectNode rect) VisitChildren(node, scope);
        else if (rect.MovesScreenEdges && !scope.IsExtended)
        {
            float slideDistance = BoundsOf(rect.Area, TransformOf(rect, scope)).Min.X - scope.Screen.Min.X;
            VisitRect(rect, scope.MoveEdges(slideDistance));
        }
        else VisitRect(rect, scope);
    }

    void VisitChildren(Node node, in PaintScope scope)
    {
        var children = node.Children;
        for (int i = 0; i < children.Count; i++) Visit(children[i], scope);
    }

    void VisitRect(RectNode rect, in PaintScope outer)
    {
        if (!CanShow(rect, outer)) return;
        var scope = outer with
        {
            Order = rect.Order ?? outer.Order,
            Alpha = outer.Alpha * rect.Alpha,
            Clip = rect.ExtendsBeyondScreen ? outer.ExtendToWindow(outer.Clip) : outer.Clip,
        };
        var transform = TransformOf(rect, scope);
        if (!IsVisible(scope, ScaleOf(transform))) return;
        if (rect.ClipsContent || rect.FillsWideWindow || rect.SoftEdge is not null) DrawClipped(rect, scope, transform);
        else DrawRepeated(rect, scope);
    }

    /// <summary>
    /// Draws a rectangle that clips, has soft edges or continues in a wide window. A background fills the whole window. While it slides in
    /// or out, it covers only its part of the screen, and fades beside the screen.
    /// </summary>
    void DrawClipped(RectNode rect, PaintScope scope, in Matrix3x2 transform)
    {
        Area screen = scope.Screen, window = scope.Window;
        var bounds = BoundsOf(rect.Area, transform);
        // A control that only fills the screen because it grows under a finger isn't extended.
        bool fillsScreen = bounds.Width >= screen.Width - 1 && (rect.IsBackground || rect.Width >= screen.Width - 1);
        if (scope.IsExtended && fillsScreen) bounds = new(bounds.Min with { X = window.Min.X }, bounds.Max with { X = window.Max.X });
        var visible = scope.Clip.Intersect(RelevantArea(bounds, scope));
        if (rect.ClipsContent) scope = scope with { Clip = visible };
        if (rect.SoftEdge is { } edge)
            scope = scope with { SoftEdge = AddSoftEdge(scope, new(BoundsOf(edge.Outer, transform), BoundsOf(edge.Inner, transform))) };

        bool reachesLeft = visible.Min.X <= screen.Min.X, reachesRight = visible.Max.X >= screen.Max.X;
        bool shouldExtend = rect.FillsWideWindow && fillsScreen && !scope.IsExtended && visible.Width > 0;
        if (!shouldExtend || !reachesLeft && !reachesRight)
        {
            DrawRepeated(rect, scope);
            return;
        }
        scope = scope with { IsExtended = true };
        if (reachesLeft && reachesRight)
        {
            DrawRepeated(rect, scope.ClipSides(window.Min.X, window.Max.X));
            return;
        }
        DrawRepeated(rect, scope.ClipSides(visible.Min.X, visible.Max.X));
        // Beside the screen, the background is opaque once half of the screen shows it.
        var beside = scope with { Alpha = scope.Alpha * MathF.Min(2 * visible.Width / screen.Width, 1) };
        DrawRepeated(rect, beside.ClipSides(window.Min.X, screen.Min.X));
        DrawRepeated(rect, beside.ClipSides(screen.Max.X, window.Max.X));
    }

    /// <summary>Draws a rectangle once or, if it repeats, as often as the window has room for it.</summary>
    void DrawRepeated(RectNode rect, in PaintScope scope)
    {
        if (!scope.IsExtended || rect.RepeatDistance <= 0)
        {
            DrawWithChildren(rect, scope);
            return;
        }
        var transform = TransformOf(rect, scope);
        float distance = rect.RepeatDistance * ScaleOf(transform);
        // Copies count as visible if their pivot is in the visible area or less than half a distance beside it.
        float first = (scope.Clip.Min.X - transform.M31) / distance - 0.49f, last = (scope.Clip.Max.X - transform.M31) / distance + 0.49f;
        for (float i = MathF.Ceiling(first); i <= last; i++)
            DrawWithChildren(rect, scope with { RepeatOffset = scope.RepeatOffset + i * distance });
    }

    void DrawWithChildren(RectNode rect, in PaintScope scope)
    {
        if (scope.Clip.IsEmpty) return;
        SetNode(scope, TransformOf(rect, scope));
        DrawSafely(rect);
        // Unlike the rectangle itself, its particles aren't cut off at the sides of the screen.
        current = scope with { Clip = scope.ExtendToWindow(scope.Clip) };
        for (int i = 0; i < rect.Components.Count; i++)
            if (rect.Components[i] is Particles { IsLive: true } particles) particles.Draw(this);
        VisitChildren(rect, scope);
    }

    /// <summary>Prepares for the drawing methods, which a node calls next.</summary>
    private protected virtual void SetNode(in PaintScope scope, in Matrix3x2 transform)
    {
        current = scope;
        toScreen = transform;
        nodeScale = ScaleOf(transform);
    }

    /// <summary>
    /// Calls the node's <see cref="RectNode.OnDraw"/>. If that throws, the node is left out of this frame, but its children are still
    /// drawn. Only the first exception is logged.
    /// </summary>
    /// <returns>Whether the node was drawn.</returns>
    private protected virtual bool DrawSafely(RectNode rect)
    {
        try
        {
            rect.OnDraw(this);
            return true;
        }
        catch (Exception e)
        {
            if (!rect.HasFailedToDraw) Log.Error("tree", $"{rect}: {nameof(RectNode.OnDraw)} failed", e);
            rect.HasFailedToDraw = true;
            return false;
        }
    }

    // What subclasses decide

    /// <summary>Whether to visit a node.</summary>
    private protected abstract bool CanEnter(Node node, in PaintScope scope);

    /// <summary>Whether all pictures of a rectangle that waits for them are ready.</summary>
    private protected virtual bool CanShow(RectNode rect, in PaintScope scope) => true;

    /// <summary>Whether something with this alpha and scale is opaque and large enough to be seen.</summary>
    private protected virtual bool IsVisible(in PaintScope scope, float scale) => true;

    /// <summary>Returns the area in which the content of a clipping rectangle is visible, now or soon.</summary>
    private protected virtual Area RelevantArea(in Area bounds, in PaintScope scope) => bounds;

    /// <summary>Adds a soft edge inside that of the scope and returns its index.</summary>
    private protected virtual int AddSoftEdge(in PaintScope scope, in SoftEdge edge) => scope.SoftEdge;

    /// <summary>Called for each part of a sprite that a node draws.</summary>
    /// <param name="corners">The corners on the screen.</param>
    /// <param name="spriteScale">The size of the sprite in its node compared with its natural one.</param>
    private protected abstract void AddOnScreen(Sprite? sprite, in Corners corners, in Area part, Colour tint, float spriteScale, in Area clip);

    // Transforms

    private protected static Area BoundsOf(in Area area, in Matrix3x2 transform) => new Corners(area).Through(transform).Bounds;

    static float ScaleOf(in Matrix3x2 transform) => new Vector2(transform.M11, transform.M12).Length();

    private protected static Matrix3x2 TransformOf(RectNode node, in PaintScope scope)
    {
        ref readonly var world = ref node.WorldTransform;
        const float units = RectNode.UnitsPerWorld;
        var transform = new Matrix3x2(world.M11 * units, world.M12 * units, world.M21 * units, world.M22 * units, world.M41 * units, world.M42 * units);
        // A mirrored node's transform flips everything. Most nodes, such as texts, are flipped back and only change their place.
        if (node is { IsMirrored: true, FlipsWhenMirrored: false }) transform = Matrix3x2.CreateScale(-1, 1, new(node.Area.Centre.X, 0)) * transform;
        transform.M31 += scope.RepeatOffset;
        return transform;
    }

    // Methods with which rectangles draw themselves, in their own units

    /// <summary>Fills an area with a sprite. A sprite with a border is nine-sliced.</summary>
    public void Draw(Sprite sprite, in Area area, Colour tint) => DrawWithin(current.Clip, sprite, area, tint);

    /// <summary>Draws a sprite of which only a part of the area is visible.</summary>
    public void Draw(Sprite sprite, in Area area, Colour tint, in Area visible)
    {
        var clip = current.Clip.Intersect(RelevantArea(BoundsOf(visible, toScreen), current));
        if (!clip.IsEmpty) DrawWithin(clip, sprite, area, tint);
    }

    void DrawWithin(in Area clip, Sprite sprite, in Area area, Colour tint)
    {
        Inset bleed = sprite.Bleed, border = sprite.Border;
        var outer = new Area(area.Min - new Vector2(bleed.Left, bleed.Bottom), area.Max + new Vector2(bleed.Right, bleed.Top));
        if (border == default)
        {
            AddInNode(sprite, new(outer), WholeSprite, tint, sprite.IsGlow ? current.ExtendToWindow(clip) : clip);
            return;
        }
        // With fixed sides, a sprite can fill a wide window without looking stretched.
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
            {
                var piece = new Area(new(x[column], y[row]), new(x[column + 1], y[row + 1]));
                var part = new Area(new(u[column], v[row]), new(u[column + 1], v[row + 1]));
                // Stretching affects only parts without detail, so the picture needs no more pixels than in its natural size.
                if (!piece.IsEmpty) AddOnScreen(sprite, new Corners(piece).Through(toScreen), part, tint, spriteScale: 1, clip);
            }
    }

    /// <summary>Draws a part of a sprite, given in fractions with y pointing up, on an area.</summary>
    public void DrawPart(Sprite? sprite, in Area area, in Area part, Colour tint) => AddInNode(sprite, new(area), part, tint, current.Clip);

    public void Fill(in Area area, Colour colour) => DrawPart(null, ExtendBackground(area), WholeSprite, colour);

    /// <summary>Draws a part of a sprite on any four corners, counter-clockwise from the lower left. Two of them may coincide.</summary>
    public void DrawQuadrangle(Sprite? sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Area part, Colour tint) =>
        AddInNode(sprite, new(a, b, c, d), part, tint, current.Clip);

    /// <param name="maxScale">The largest scale that the particle reaches. The sprite is drawn only once, for this scale.</param>
    internal void DrawParticle(Sprite sprite, Vector2 centre, Vector2 right, Vector2 up, Colour tint, float maxScale)
    {
        var corners = new Corners(centre - right - up, centre + right - up, centre + right + up, centre - right + up);
        AddOnScreen(sprite, corners.Through(toScreen), WholeSprite, tint, maxScale, current.Clip);
    }

    /// <summary>Requests the picture of a sprite, in the sprite's own size, without showing it.</summary>
    internal void Prefetch(Sprite sprite) => Requests.Add(new(sprite, SpriteScale: 1, nodeScale, SpriteNeed.Later));

    /// <summary>Adds a part of a sprite whose corners are in the node's units.</summary>
    void AddInNode(Sprite? sprite, in Corners corners, in Area part, Colour tint, in Area clip)
    {
        var natural = sprite is null ? Vector2.One : sprite.FullSize * part.Size;
        float spriteScale = MathF.Max((corners.B - corners.A).Length() / natural.X, (corners.D - corners.A).Length() / natural.Y);
        AddOnScreen(sprite, corners.Through(toScreen), part, tint, spriteScale, clip);
    }

    /// <summary>
    /// Extends an area of a background that is as wide as the screen to the whole window, and further while it slides aside.
    /// </summary>
    Area ExtendBackground(in Area area)
    {
        Area screen = current.Screen, window = current.Window;
        if (!current.IsExtended || area.Width * nodeScale < screen.Width - 1) return area;
        var bounds = BoundsOf(area, toScreen);
        bool fillsScreen = bounds.Min.X < screen.Min.X + 1 && bounds.Max.X > screen.Max.X - 1;
        var extension = new Vector2((fillsScreen ? (window.Width - screen.Width) / 2 : window.Width) / nodeScale, 0);
        return new(area.Min - extension, area.Max + extension);
    }
}

/// <summary>Four points, counter-clockwise from the lower left.</summary>
readonly record struct Corners(Vector2 A, Vector2 B, Vector2 C, Vector2 D)
{
    public Corners(in Area area) : this(area.Min, new(area.Max.X, area.Min.Y), area.Max, new(area.Min.X, area.Max.Y)) { }

    public Area Bounds => new(Vector2.Min(Vector2.Min(A, B), Vector2.Min(C, D)), Vector2.Max(Vector2.Max(A, B), Vector2.Max(C, D)));

    public Corners Through(in Matrix3x2 transform) =>
        new(Vector2.Transform(A, transform), Vector2.Transform(B, transform), Vector2.Transform(C, transform), Vector2.Transform(D, transform));
}

/// <summary>When a picture is needed: in this frame, as soon as possible, or some time later.</summary>
enum SpriteNeed { Visible, Soon, Later }

/// <summary>
/// A sprite whose picture is needed. <paramref name="SpriteScale"/> is its size in its node compared with its natural one,
/// <paramref name="NodeScale"/> that of the node on the screen.
/// </summary>
readonly record struct SpriteRequest(Sprite Sprite, float SpriteScale, float NodeScale, SpriteNeed Need);
