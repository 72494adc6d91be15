using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>Turns all quads of a frame into clipped triangles and draws them, mostly with a single draw call for each layer.</summary>
sealed unsafe class InterfaceDrawer : IDisposable
{
    [StructLayout(LayoutKind.Sequential)]
    record struct Vertex(Vector2 Position, Vector2 TexturePosition, uint Colour);

    /// <summary>
    /// Neighbouring quads with the same texture, and the area that they cover. <paramref name="First"/> and <paramref name="Count"/> refer
    /// to groups of four vertices. A quad that is clipped or has a soft edge can take several groups.
    /// </summary>
    readonly record struct Batch(int Layer, SpriteAtlas.Page Page, int First, int Count, Area Bounds)
    {
        /// <summary>A batch with this many groups takes no more. A larger one would cover so much that it could hardly be skipped.</summary>
        public const int MaxGroups = 16;
    }

    const string VertexShader = """
        layout(location = 0) in vec2 position; // in pixels
        layout(location = 1) in vec2 texturePosition;
        layout(location = 2) in vec4 colour;
        uniform vec4 pixelScale; // xy: from pixels to clip space
        out vec2 texturePoint;
        out vec4 tint;
        void main() {
            texturePoint = texturePosition;
            tint = vec4(colour.rgb * colour.a, colour.a);
            gl_Position = vec4(position * pixelScale.xy - 1.0, 0.0, 1.0);
        }
        """;

    const string FragmentShader = """
        in vec2 texturePoint;
        in vec4 tint;
        uniform sampler2D page;
        out vec4 result;
        void main() { result = texture(page, texturePoint) * tint; }
        """;

    readonly GpuProgram program = new("interface", VertexShader, FragmentShader);
    readonly List<SpriteAtlas.Entry?> entries = [];
    readonly uint vertexArray, vertexBuffer, indexBuffer;
    readonly List<Batch> batches = [];
    Vertex[] vertices = [], lastVertices = [];

    /// <summary>The layer and the texture of each group of vertices.</summary>
    (int Layer, SpriteAtlas.Page Page)[] groupSources = [], lastGroupSources = [];

    int vertexCount, lastVertexCount;

    /// <summary>The number of groups that the index buffer covers.</summary>
    int indexedGroups;

    ScreenFit fit;
    IReadOnlyList<SoftEdge> softEdges = [];

    public InterfaceDrawer()
    {
        vertexBuffer = Gl.GenBuffer();
        indexBuffer = Gl.GenBuffer();
        vertexArray = Gl.GenVertexArray();
        Gl.BindVertexArray(vertexArray);
        Gl.BindBuffer(ArrayBuffer, vertexBuffer);
        Gl.BindBuffer(ElementArrayBuffer, indexBuffer);
        Gl.VertexAttribPointer(0, 2, Float, false, (uint)sizeof(Vertex), 0);
        Gl.VertexAttribPointer(1, 2, Float, false, (uint)sizeof(Vertex), 8);
        Gl.VertexAttribPointer(2, 4, UnsignedByte, true, (uint)sizeof(Vertex), 16);
        for (uint i = 0; i < 3; i++) Gl.EnableVertexAttribArray(i);
    }

    public SpriteAtlas Atlas { get; } = new();

    /// <summary>Called for each visible sprite that has neither a picture nor a sketch yet.</summary>
    public Action<Sprite>? PictureMissed { get; set; }

    /// <summary>Prepares all layers of a frame and reports where they differ from the last one.</summary>
    /// <param name="now">The time in seconds, which also passes while the game is paused.</param>
    public void Prepare(FramePainter painter, in ScreenFit fit, ChangedAreas changes, double now)
    {
        this.fit = fit;
        softEdges = painter.SoftEdges;
        entries.Clear();
        batches.Clear();
        (lastGroupSources, groupSources) = (groupSources, lastGroupSources);
        (lastVertices, vertices) = (vertices, lastVertices);
        lastVertexCount = vertexCount;
        vertexCount = 0;
        var layers = painter.Layers.Values;
        for (int layer = 0; layer < layers.Count; layer++)
            foreach (ref readonly var quad in CollectionsMarshal.AsSpan(layers[layer]))
                entries.Add(quad.Sprite is null ? null : RequestPicture(new(quad.Sprite, quad.SpriteScale, quad.NodeScale, SpriteNeed.Visible)));
        foreach (var request in painter.Requests) RequestPicture(request);
        foreach (var covered in painter.CoveredSprites) Atlas.KeepPictures(covered.Sprite);
        Atlas.DrawAndUpload(now);
        for (int layer = 0, next = 0; layer < layers.Count; layer++)
            foreach (ref readonly var quad in CollectionsMarshal.AsSpan(layers[layer]))
                AddQuad(layer, quad, entries[next++]);
        if (FindChanges(changes)) Upload();
    }

    SpriteAtlas.Entry RequestPicture(in SpriteRequest request)
    {
        // The pixels per unit that the sprite needs when nothing around it is scaled, as in a view that has finished opening.
        float restDetail = request.SpriteScale * fit.PixelsPerUnit;
        return Atlas.Request(request.Sprite, restDetail * request.NodeScale, restDetail, request.Need);
    }

    /// <summary>
    /// Adds the areas of all groups that are new or gone to the changes, and returns whether there are any. All other groups are drawn as in
    /// the last frame, in the same order.
    /// </summary>
    bool FindChanges(ChangedAreas changes)
    {
        int groups = vertexCount / 4, lastGroups = lastVertexCount / 4, next = 0, lastNext = 0;
        bool hasChanged = false;
        while (next < groups || lastNext < lastGroups)
        {
            var (added, removed) = CountDifferences(next, groups, lastNext, lastGroups);
            for (int end = Math.Min(next + added, groups); next < end; next++) changes.Add(BoundsOf(vertices, next));
            for (int end = Math.Min(lastNext + removed, lastGroups); lastNext < end; lastNext++) changes.Add(BoundsOf(lastVertices, lastNext));
            if (added + removed > 0)
            {
                hasChanged = true;
                continue;
            }
            next++;
            lastNext++;
        }
        return hasChanged;
    }

    /// <summary>
    /// Returns how many groups were added and removed until both lists match again. If that is too far away, one group counts as replaced
    /// by another.
    /// </summary>
    (int Added, int Removed) CountDifferences(int next, int groups, int lastNext, int lastGroups)
    {
        const int maxSkipped = 6;
        for (int skipped = 0; skipped <= maxSkipped; skipped++)
            for (int added = 0; added <= skipped; added++)
            {
                int removed = skipped - added;
                if (next + added < groups && lastNext + removed < lastGroups && IsSame(next + added, lastNext + removed)) return (added, removed);
            }
        return (1, 1);
    }

    bool IsSame(int group, int lastGroup) => groupSources[group] == lastGroupSources[lastGroup]
        && MemoryMarshal.AsBytes(vertices.AsSpan(group * 4, 4)).SequenceEqual(MemoryMarshal.AsBytes(lastVertices.AsSpan(lastGroup * 4, 4)));

    static PixelArea BoundsOf(Vertex[] vertices, int group)
    {
        int first = group * 4;
        var corners = new Corners(vertices[first].Position, vertices[first + 1].Position, vertices[first + 2].Position, vertices[first + 3].Position);
        return PixelArea.Enclosing(corners.Bounds);
    }

    /// <summary>Draws the batches of a layer that reach into a part of the window.</summary>
    public void Draw(int layer, in PixelArea part)
    {
        var visible = new Area(new(part.Left, part.Bottom), new(part.Right, part.Top));
        program.Use();
        program.Set("pixelScale", new(2f / fit.WindowWidth, 2f / fit.WindowHeight, 0, 0));
        Gl.BindVertexArray(vertexArray);
        SpriteAtlas.Page? page = null;
        int first = 0, end = 0;
        foreach (ref readonly var batch in CollectionsMarshal.AsSpan(batches))
        {
            if (batch.Layer != layer || !batch.Bounds.Overlaps(visible)) continue;
            if (batch.Page != page || batch.First != end)
            {
                DrawGroups();
                page = batch.Page;
                first = batch.First;
            }
            end = batch.First + batch.Count;
        }
        DrawGroups();

        void DrawGroups()
        {
            if (page is null) return;
            page.Texture.Bind();
            Gl.DrawElements(Triangles, (uint)(end - first) * 6, UnsignedInt, (void*)(first * 6 * sizeof(uint)));
        }
    }

    /// <param name="entry">The requested picture of the quad's sprite; null for a plain colour.</param>
    void AddQuad(int layer, in FramePainter.Quad quad, SpriteAtlas.Entry? entry)
    {
        if (quad.Sprite is null)
        {
            AddTexturedQuad(layer, quad, entry: null, quad.Colour);
            return;
        }
        // While a picture is still being drawn, an older one of another size takes its place.
        var requested = entry;
        while (entry is { Page: null }) entry = entry.Next;
        if (entry is null or { IsSketch: true }) requested!.WasMissed = true;
        if (entry is null)
        {
            if (quad.Clip.Overlaps(quad.Corners.Bounds)) PictureMissed?.Invoke(quad.Sprite);
            return;
        }
        float opacity = Atlas.OpacityOf(entry);
        // While a picture fades in, the older one stays below it.
        if (opacity < 1 && entry.Next is { Page: not null } older) AddTexturedQuad(layer, quad, older, quad.Colour);
        AddTexturedQuad(layer, quad, entry, Fade(quad.Colour, opacity));
    }

    /// <summary>The same as <see cref="Colour.Fade"/>, for a packed colour.</summary>
    static uint Fade(uint colour, float alpha) => colour & 0xFFFFFF | (uint)((colour >> 24) * alpha + 0.5f) << 24;

    [SkipLocalsInit]
    void AddTexturedQuad(int layer, in FramePainter.Quad quad, SpriteAtlas.Entry? entry, uint colour)
    {
        // A plain colour is drawn with a white pixel. Every page has one, so the quad can join the batch before it.
        var page = entry?.Page ?? (batches.Count > 0 ? batches[^1].Page : Atlas.FirstPage);
        var texel = new Vector2(1f / page.Texture.Width, 1f / page.Texture.Height);
        Vector2 low, high;
        if (entry is null) low = high = new Vector2(SpriteAtlas.Page.WhiteSize / 2) * texel;
        else
        {
            // Pictures begin at the top, but parts are counted from the bottom.
            low = (entry.Corner + entry.Size * new Vector2(quad.Part.Min.X, 1 - quad.Part.Min.Y)) * texel;
            high = (entry.Corner + entry.Size * new Vector2(quad.Part.Max.X, 1 - quad.Part.Max.Y)) * texel;
        }

        Vector2 a = fit.ToPixel(quad.Corners.A), b = fit.ToPixel(quad.Corners.B), c = fit.ToPixel(quad.Corners.C), d = fit.ToPixel(quad.Corners.D);
        bool isUpright = a.Y == b.Y && a.X == d.X && b.X == c.X && c.Y == d.Y;
        if (entry is not null && isUpright) Snap(quad, entry, ref a, ref b, ref c, ref d);

        // Clipping at four sides adds at most four corners, and at a soft edge four more.
        Span<Vertex> shape = stackalloc Vertex[16], spare = stackalloc Vertex[16];
        shape[0] = new(a, low, colour);
        shape[1] = new(b, new(high.X, low.Y), colour);
        shape[2] = new(c, high, colour);
        shape[3] = new(d, new(low.X, high.Y), colour);
        Vector2 min = Vector2.Max(fit.ToPixel(quad.Clip.Min), Vector2.Zero);
        Vector2 max = Vector2.Min(fit.ToPixel(quad.Clip.Max), new(fit.WindowWidth, fit.WindowHeight));
        int corners = Clip(ref shape, ref spare, corners: 4, min, max);
        if (corners < 3) return;
        if (quad.SoftEdge == 0) AddVertices(layer, page, shape[..corners]);
        else AddFadingVertices(layer, page, shape[..corners], softEdges[quad.SoftEdge]);
    }

    /// <summary>Adds a shape with a soft edge. Its corners carry the alpha, so it is cut where the fading begins and ends.</summary>
    void AddFadingVertices(int layer, SpriteAtlas.Page page, ReadOnlySpan<Vertex> shape, in SoftEdge edge)
    {
        var outer = new Area(fit.ToPixel(edge.Outer.Min), fit.ToPixel(edge.Outer.Max));
        var inner = new Area(fit.ToPixel(edge.Inner.Min), fit.ToPixel(edge.Inner.Max));
        var pixelEdge = new SoftEdge(outer, inner);
        ReadOnlySpan<float> x = [outer.Min.X, inner.Min.X, inner.Max.X, outer.Max.X], y = [outer.Min.Y, inner.Min.Y, inner.Max.Y, outer.Max.Y];
        Span<Vertex> pieceBuffer = stackalloc Vertex[16], spareBuffer = stackalloc Vertex[16];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                if (x[column + 1] <= x[column] || y[row + 1] <= y[row]) continue;
                // Clipping swaps these two.
                Span<Vertex> piece = pieceBuffer, spare = spareBuffer;
                shape.CopyTo(piece);
                int corners = Clip(ref piece, ref spare, shape.Length, new(x[column], y[row]), new(x[column + 1], y[row + 1]));
                if (corners < 3) continue;
                foreach (ref var corner in piece[..corners]) corner.Colour = Fade(corner.Colour, pixelEdge.AlphaAt(corner.Position));
                AddVertices(layer, page, piece[..corners]);
            }
    }

    void AddVertices(int layer, SpriteAtlas.Page page, ReadOnlySpan<Vertex> shape)
    {
        int first = vertexCount / 4;
        // Each corner adds at most two vertices.
        if (vertices.Length < vertexCount + 2 * shape.Length)
        {
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, 4096));
            Array.Resize(ref groupSources, vertices.Length / 4);
        }
        // The shape is divided into groups of four corners around the first one. The last group may be a triangle, with one corner twice.
        for (int i = 1; i + 1 < shape.Length; i += 2)
        {
            vertices[vertexCount++] = shape[0];
            vertices[vertexCount++] = shape[i];
            vertices[vertexCount++] = shape[i + 1];
            vertices[vertexCount++] = shape[Math.Min(i + 2, shape.Length - 1)];
        }
        int added = vertexCount / 4 - first;
        groupSources.AsSpan(first, added).Fill((layer, page));
        Vector2 min = shape[0].Position, max = min;
        foreach (ref readonly var corner in shape)
        {
            min = Vector2.Min(min, corner.Position);
            max = Vector2.Max(max, corner.Position);
        }
        if (batches.Count > 0 && batches[^1] is var last && last.Layer == layer && last.Page == page && last.Count < Batch.MaxGroups)
            batches[^1] = last with { Count = last.Count + added, Bounds = new(Vector2.Min(last.Bounds.Min, min), Vector2.Max(last.Bounds.Max, max)) };
        else batches.Add(new(layer, page, first, added, new(min, max)));
    }

    /// <summary>Aligns upright sprites with whole pixels, so that they look as crisp as they were drawn.</summary>
    static void Snap(in FramePainter.Quad quad, SpriteAtlas.Entry picture, ref Vector2 a, ref Vector2 b, ref Vector2 c, ref Vector2 d)
    {
        if (quad.Sprite!.Border != default)
        {
            // Neighbouring pieces share their edges, so each edge goes to the nearest pixel.
            a = Round(a);
            b = Round(b);
            c = Round(c);
            d = Round(d);
            return;
        }
        // A picture that is shown in another size than it was drawn in is resampled anyway.
        var difference = c - a - picture.Size * quad.Part.Size;
        if (MathF.Abs(difference.X) > 1 || MathF.Abs(difference.Y) > 1) return;
        d = Round(d);
        b = d + new Vector2(1, -1) * picture.Size * quad.Part.Size;
        a = new(d.X, b.Y);
        c = new(b.X, d.Y);
    }

    static Vector2 Round(Vector2 p) => new(MathF.Round(p.X), MathF.Round(p.Y));

    /// <summary>Clips a convex shape at four sides and returns the number of its corners. Each side swaps the two buffers.</summary>
    static int Clip(ref Span<Vertex> shape, ref Span<Vertex> spare, int corners, Vector2 min, Vector2 max)
    {
        for (int side = 0; side < 4 && corners > 0; side++)
        {
            int kept = 0;
            for (int i = 0; i < corners; i++)
            {
                ref readonly var start = ref shape[i];
                ref readonly var end = ref shape[i + 1 == corners ? 0 : i + 1];
                float startDistance = DistanceInside(start.Position, side, min, max), endDistance = DistanceInside(end.Position, side, min, max);
                bool isStartInside = startDistance >= 0, isEndInside = endDistance >= 0;
                if (isStartInside) spare[kept++] = start;
                if (isStartInside == isEndInside) continue;
                // The edge is cut where it crosses the side.
                float t = startDistance / (startDistance - endDistance);
                spare[kept++] = new(Vector2.Lerp(start.Position, end.Position, t), Vector2.Lerp(start.TexturePosition, end.TexturePosition, t), start.Colour);
            }
            var clipped = spare;
            spare = shape;
            shape = clipped;
            corners = kept;
        }
        return corners;
    }

    static float DistanceInside(Vector2 p, int side, Vector2 min, Vector2 max) => side switch
    {
        0 => p.X - min.X,
        1 => max.X - p.X,
        2 => p.Y - min.Y,
        _ => max.Y - p.Y,
    };

    void Upload()
    {
        Gl.BindVertexArray(vertexArray);
        Gl.BindBuffer(ArrayBuffer, vertexBuffer);
        Gl.BufferData<Vertex>(ArrayBuffer, vertices.AsSpan(0, vertexCount), StreamDraw);
        int groups = vertices.Length / 4;
        if (groups <= indexedGroups) return;
        indexedGroups = groups;
        uint[] indices = new uint[groups * 6];
        for (uint group = 0, i = 0; group < groups; group++)
            foreach (uint corner in (ReadOnlySpan<uint>)[0, 1, 2, 0, 2, 3]) indices[i++] = group * 4 + corner;
        Gl.BufferData<uint>(ElementArrayBuffer, indices, StaticDraw);
    }

    public void Dispose()
    {
        Atlas.Dispose();
        program.Dispose();
        Gl.DeleteBuffer(vertexBuffer);
        Gl.DeleteBuffer(indexBuffer);
        Gl.DeleteVertexArray(vertexArray);
    }
}
