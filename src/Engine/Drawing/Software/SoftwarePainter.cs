using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// Draws moving scenes on all processors at once, for machines without a fast graphics card. Software drivers draw one triangle after the
/// other, and for small ones they calculate many more pixels than are visible. For hundreds of small round things this is several times
/// faster. The result looks like that of <see cref="ScenePainter"/>, with simpler meshes and without smooth edges.
/// </summary>
sealed class SoftwarePainter
{
    /// <summary>The number of rows that one thread draws at a time.</summary>
    const int Rows = 36;

    /// <summary>An instance of a model, with its transformed corners and the triangles to draw.</summary>
    sealed class Piece
    {
        public ModelCopy Copy;
        public ModelSorter.Part Part;
        public ClayMesh Mesh = null!;
        public Corner[] Corners = [];
        public ushort[] Triangles = [];
        public int Count;
        public float Low, High;
    }

    readonly List<Piece> pieces = [], casters = [];
    readonly SoftwareSun sun = new();
    Canvas canvas = new(0, 0), marks = new(0, 0);

    public void Paint(ModelSorter scene, CameraPicture picture, in Matrix4x4 toPicture, in Matrix4x4 pixelToSpace)
    {
        // The canvas has only the rows with content.
        int bottom = picture.Drawn.Bottom, rows = picture.Drawn.Height;
        var toSun = SunView.Of(scene);
        Matrix4x4 toSunPixels = toSun * InPixels(SunView.Width, SunView.Height),
            toPixels = toPicture * InPixels(picture.Width, picture.Height) * Matrix4x4.CreateTranslation(0, -bottom, 0);
        var rays = new SunRays(sun, Matrix4x4.CreateTranslation(0, bottom, 0) * pixelToSpace * toSunPixels);
        int shadows = GatherCasters(scene);
        Gather(scene);
        MakeRoom(picture.Width, rows);
        sun.Turn(toSun);
        Crew.Work(
            (shadows, i => PlaceCaster(casters[i], toSunPixels)),
            (SunView.Height / Rows + 1, strip => CastShadows(shadows, strip * Rows)),
            (SoftwareSun.Parts, sun.Smear),
            (pieces.Count, i => Place(pieces[i], toPixels, toSunPixels)),
            ((rows + Rows - 1) / Rows, strip => Draw(rays, strip * Rows, Math.Min((strip + 1) * Rows, rows))));
        picture.Texture.Write(0, bottom - picture.Rows.Bottom, picture.Width, rows, MemoryMarshal.AsBytes(canvas.Colours.AsSpan()), canvas.Stride);
    }

    /// <summary>Frees the buffers. The next picture creates them again.</summary>
    public void TidyUp()
    {
        canvas = marks = new(0, 0);
        sun.TidyUp();
        pieces.Clear();
        casters.Clear();
    }

    void MakeRoom(int width, int rows)
    {
        const int step = 128;
        int high = (rows + step - 1) / step * step;
        if (canvas.Width != width || canvas.Height < high) canvas = new(width, high) { Colours = new uint[(width + Canvas.Lanes) * high + Canvas.Lanes] };
        if ((marks.Width != width || marks.Height < high) && pieces.Exists(static piece => piece.Part == ModelSorter.Part.Outline)) marks = new(width, high);
    }

    static Matrix4x4 InPixels(int width, int height)
    {
        var half = new Vector3(width, height, 1) / 2;
        return Matrix4x4.CreateScale(half) * Matrix4x4.CreateTranslation(half);
    }

    static Piece Take(List<Piece> pieces, int number)
    {
        if (number == pieces.Count) pieces.Add(new());
        return pieces[number];
    }

    int GatherCasters(ModelSorter scene)
    {
        int count = 0;
        foreach (ref readonly var group in scene.Groups)
            for (int i = group.First; i < group.First + group.Casters; i++)
            {
                var piece = Take(casters, count++);
                (piece.Copy, piece.Mesh) = (scene.Copies[i], group.Model.Shape.Shadow);
            }
        return count;
    }

    static void PlaceCaster(Piece piece, in Matrix4x4 toSunPixels)
    {
        var place = InSpace(piece.Copy) * toSunPixels;
        Room(piece);
        for (int corner = 0; corner < piece.Mesh.Positions.Length; corner++)
            piece.Corners[corner].Place = Vector3.Transform(piece.Mesh.Positions[corner], place);
        // Only the back faces of things cast shadows, so that surfaces in the sun never shade themselves.
        Choose(piece, far: true);
    }

    /// <summary>Draws some rows of the shadow map.</summary>
    void CastShadows(int count, int first)
    {
        int end = Math.Min(first + Rows, SunView.Height);
        sun.Picture.Depths.AsSpan(first * sun.Picture.Stride, Math.Max(end - first, 0) * sun.Picture.Stride).Fill(1);
        var ink = new DepthInk();
        for (int i = 0; i < count; i++) Fill(sun.Picture, casters[i], first, end, ref ink);
    }

    /// <summary>Takes over the scene in the order in which it is drawn.</summary>
    void Gather(ModelSorter scene)
    {
        int count = 0;
        foreach (ref readonly var group in scene.Groups)
            for (int i = group.First; i < group.First + group.Count; i++)
            {
                var piece = Take(pieces, count++);
                (piece.Copy, piece.Part, piece.Mesh) = (scene.Copies[i], group.Part, group.Model.Shape.Light);
            }
        CollectionsMarshal.SetCount(pieces, count);
        // Solid things are drawn from front to back, so that no colours are calculated for hidden ones.
        int solid = 0;
        while (solid < count && pieces[solid].Part == ModelSorter.Part.Solid) solid++;
        CollectionsMarshal.AsSpan(pieces)[..solid].Sort(static (a, b) => a.Copy.Z.W.CompareTo(b.Copy.Z.W));
    }

    static Matrix4x4 InSpace(in ModelCopy copy) => new(
        copy.X.X, copy.Y.X, copy.Z.X, 0,
        copy.X.Y, copy.Y.Y, copy.Z.Y, 0,
        copy.X.Z, copy.Y.Z, copy.Z.Z, 0,
        copy.X.W, copy.Y.W, copy.Z.W, 1);

    static void Room(Piece piece)
    {
        if (piece.Corners.Length < piece.Mesh.Positions.Length) piece.Corners = new Corner[piece.Mesh.Positions.Length];
        if (piece.Triangles.Length < piece.Mesh.Indices.Length) piece.Triangles = new ushort[piece.Mesh.Indices.Length];
    }

    void Place(Piece piece, in Matrix4x4 toPixels, in Matrix4x4 toSunPixels)
    {
        Room(piece);
        ref readonly var copy = ref piece.Copy;
        var inSpace = InSpace(copy);
        bool shaded = copy.Look.X > 0;
        var (mesh, corners) = (piece.Mesh, piece.Corners);
        for (int i = 0; i < mesh.Positions.Length; i++)
        {
            var at = Vector3.Transform(mesh.Positions[i], inSpace);
            if (copy.Look.Y > 0) at += new Vector3(Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], inSpace)).AsVector2() * copy.Look.Y, 0);
            corners[i] = new(Vector3.Transform(at, toPixels), default, default, float.NaN);
        }
        Choose(piece, far: false);

        // Only visible corners need a colour. The light's z axis points toward the viewer.
        Matrix4x4 toLight = inSpace * Matrix4x4.CreateScale(1, 1, -1), toSun = inSpace * toSunPixels;
        foreach (ushort i in piece.Triangles.AsSpan(0, piece.Count))
        {
            ref var corner = ref corners[i];
            if (!float.IsNaN(corner.Open)) continue;
            corner.Facing = Vector3.TransformNormal(mesh.Normals[i], toLight);
            corner.Paint = new Vector3(mesh.Colours[i * 4], mesh.Colours[i * 4 + 1], mesh.Colours[i * 4 + 2]) / 255 * copy.Tint.AsVector3();
            corner.Open = mesh.Colours[i * 4 + 3] / 255f;
            if (shaded) corner.Open *= 0.25f + 0.75f * sun.Unburied(Vector3.Transform(mesh.Positions[i], toSun));
        }
    }

    /// <summary>
    /// Keeps only the triangles that face the viewer or, with <paramref name="far"/>, those that face away. All of them run
    /// counter-clockwise.
    /// </summary>
    static void Choose(Piece piece, bool far)
    {
        var (all, left, corners) = (piece.Mesh.Indices, piece.Triangles, piece.Corners);
        int count = 0;
        for (int i = 0; i < all.Length; i += 3)
        {
            Vector3 a = corners[all[i]].Place, ab = corners[all[i + 1]].Place - a, ac = corners[all[i + 2]].Place - a;
            float side = ab.X * ac.Y - ab.Y * ac.X;
            if (far ? side >= 0 : side <= 0) continue;
            left[count] = all[i];
            left[count + 1] = all[far ? i + 2 : i + 1];
            left[count + 2] = all[far ? i + 1 : i + 2];
            count += 3;
        }
        piece.Count = count;
        (piece.Low, piece.High) = (float.MaxValue, float.MinValue);
        foreach (ref readonly var corner in corners.AsSpan(0, piece.Mesh.Positions.Length))
            (piece.Low, piece.High) = (MathF.Min(piece.Low, corner.Place.Y), MathF.Max(piece.High, corner.Place.Y));
    }

    void Draw(SunRays rays, int first, int end)
    {
        canvas.Depths.AsSpan(first * canvas.Stride, (end - first) * canvas.Stride).Fill(1);
        canvas.Colours.AsSpan(first * canvas.Stride, (end - first) * canvas.Stride).Clear();
        bool marked = false;
        foreach (var piece in pieces)
        {
            if (piece.High < first || piece.Low > end) continue;
            switch (piece.Part)
            {
                case ModelSorter.Part.Solid:
                    Clay(piece, rays, first, end);
                    break;
                case ModelSorter.Part.Outline:
                    if (!marked) Mark(first, end);
                    marked = true;
                    var line = new LineInk(marks, piece.Copy.Tint);
                    Fill(canvas, piece, first, end, ref line);
                    break;
                case ModelSorter.Part.Plane:
                    var shade = new ShadeInk(rays, piece.Copy.Tint);
                    Fill(canvas, piece, first, end, ref shade);
                    break;
                case ModelSorter.Part.Clear:
                    // Only the nearest surface of a transparent thing is visible.
                    var depth = new DepthInk();
                    Fill(canvas, piece, first, end, ref depth);
                    Clay(piece, rays, first, end);
                    break;
            }
        }
    }

    /// <summary>Marks the things that have an outline. The outline is drawn only outside them.</summary>
    void Mark(int first, int end)
    {
        marks.Depths.AsSpan(first * marks.Stride, (end - first) * marks.Stride).Fill(1);
        var ink = new MarkInk(marks);
        foreach (var line in pieces)
            if (line.Part == ModelSorter.Part.Outline)
                foreach (var thing in pieces)
                    if (thing.Part is ModelSorter.Part.Solid or ModelSorter.Part.Clear && IsAtOnePlace(thing.Copy, line.Copy))
                        Fill(canvas, thing, first, end, ref ink);

        static bool IsAtOnePlace(in ModelCopy a, in ModelCopy b) => a.X == b.X && a.Y == b.Y && a.Z == b.Z;
    }

    void Clay(Piece piece, in SunRays rays, int first, int end)
    {
        var (corners, triangles) = (piece.Corners, piece.Triangles);
        for (int i = 0; i < piece.Count; i += 3)
        {
            ref readonly var a = ref corners[triangles[i]];
            ref readonly var b = ref corners[triangles[i + 1]];
            ref readonly var c = ref corners[triangles[i + 2]];
            if (MathF.Max(a.Place.Y, MathF.Max(b.Place.Y, c.Place.Y)) < first || MathF.Min(a.Place.Y, MathF.Min(b.Place.Y, c.Place.Y)) > end) continue;
            var ink = new ClayInk(rays, piece.Copy.Look.X > 0, piece.Copy.Tint.W, a, b, c);
            canvas.Fill(a.Place, b.Place, c.Place, first, end, ref ink);
        }
    }

    static void Fill<T>(Canvas canvas, Piece piece, int first, int end, ref T ink) where T : struct, IInk
    {
        if (piece.High < first || piece.Low > end) return;
        for (int i = 0; i < piece.Count; i += 3)
        {
            Vector3 a = piece.Corners[piece.Triangles[i]].Place, b = piece.Corners[piece.Triangles[i + 1]].Place,
                c = piece.Corners[piece.Triangles[i + 2]].Place;
            canvas.Fill(a, b, c, first, end, ref ink);
        }
    }
}
