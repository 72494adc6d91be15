using System.Collections.Concurrent;

namespace Tumbletray.Engine;

/// <summary>
/// A recipe prepared for many queries. It has the distances on a grid, for ray marching and soft light. For every few cells of the grid it
/// also has the part of the recipe that matters there, for exact values.
/// </summary>
sealed class ClayField : IDisposable
{
    /// <summary>The number of cells along each side of the grid.</summary>
    public const int Cells = 64;

    /// <summary>The grid goes from -Reach to Reach: the sphere of radius 1 with a small margin.</summary>
    public const float Reach = 1.04f;

    public const float Cell = 2 * Reach / Cells;

    const int Block = 8, Blocks = Cells / Block, Points = Cells + 1;

    /// <summary>The number of cells along each side of a crumb, the smallest part of a block.</summary>
    const int Crumb = 2, Crumbs = Cells / Crumb;

    /// <summary>
    /// The arrays of earlier fields. They are so large that a new one for each field would soon cause a garbage collection, which stops the
    /// game. A collection may free these too.
    /// </summary>
    static readonly ConcurrentBag<WeakReference<float[]>> used = [];

    readonly float[] distances = used.TryTake(out var old) && old.TryGetTarget(out float[]? kept) ? kept : new float[Points * Points * Points];
    readonly Clay[] parts = new Clay[Blocks * Blocks * Blocks];

    /// <summary>The part of the recipe for each crumb. Most of them are never needed, so each is created on first use.</summary>
    readonly Clay?[] crumbs = new Clay?[Crumbs * Crumbs * Crumbs];

    public ClayField(Clay clay)
    {
        const int quarter = Cells / 4;
        SpareTime.For(64, i => Fill(clay, i % 4 * quarter, i / 4 % 4 * quarter, i / 16 * quarter, quarter));
    }

    /// <summary>Passes the array on to later fields. This field mustn't be used afterwards.</summary>
    public void Dispose()
    {
        const int most = 4;
        if (used.Count < most) used.Add(new(distances));
    }

    /// <summary>Returns the part of a recipe that matters in a cube.</summary>
    static Clay PartOf(Clay clay, int x, int y, int z, int cells, out Vector3 centre, out float radius)
    {
        (centre, radius) = (Corner(x, y, z) + new Vector3(cells * Cell / 2), cells * Cell * 0.87f);
        return clay.Near(centre, radius);
    }

    void Fill(Clay clay, int x, int y, int z, int cells)
    {
        var part = PartOf(clay, x, y, z, cells, out var centre, out float radius);
        if (cells > Block)
        {
            int half = cells / 2;
            for (int i = 0; i < 8; i++) Fill(part, x + (i & 1) * half, y + (i >> 1 & 1) * half, z + (i >> 2) * half, half);
            return;
        }

        parts[BlockOf(x, y, z)] = part;
        // Each block fills its points except the last ones, which are the first ones of its neighbour. Blocks at the grid's end have no
        // neighbour and fill all of theirs.
        int endX = End(x), endY = End(y), endZ = End(z);
        if (MathF.Abs(part.Distance(centre)) > 1.5f * radius)
        {
            FillFarFromSurface(part, x, y, z, endX, endY, endZ);
            return;
        }
        for (int k = z; k < endZ; k++)
            for (int j = y; j < endY; j++)
                for (int i = x; i < endX; i++) distances[Index(i, j, k)] = part.Distance(Corner(i, j, k));

        static int End(int start) => start + Block == Cells ? Points : start + Block;
    }

    void FillFarFromSurface(Clay part, int x, int y, int z, int endX, int endY, int endZ)
    {
        Span<float> corners = stackalloc float[8];
        for (int i = 0; i < 8; i++)
            corners[i] = part.Distance(Corner(x + (i & 1) * Block, y + (i >> 1 & 1) * Block, z + (i >> 2) * Block));
        const float share = 1f / Block;
        for (int k = z; k < endZ; k++)
            for (int j = y; j < endY; j++)
                for (int i = x; i < endX; i++)
                    distances[Index(i, j, k)] = Mix(corners, 1, 2, 4, (i - x) * share, (j - y) * share, (k - z) * share);
    }

    static float Mix(ReadOnlySpan<float> d, int right, int up, int front, float x, float y, float z)
    {
        float a = d[0] + (d[right] - d[0]) * x, b = d[up] + (d[up + right] - d[up]) * x;
        float c = d[front] + (d[front + right] - d[front]) * x, e = d[front + up] + (d[front + up + right] - d[front + up]) * x;
        a += (b - a) * y;
        c += (e - c) * y;
        return a + (c - a) * z;
    }

    static int Index(int x, int y, int z) => (z * Points + y) * Points + x;

    /// <summary>Returns the position of a grid point.</summary>
    public static Vector3 Corner(int x, int y, int z) => new Vector3(x, y, z) * Cell - new Vector3(Reach);

    /// <summary>The distance at a grid point.</summary>
    public float this[int x, int y, int z] => distances[Index(x, y, z)];

    /// <summary>
    /// Returns a quick distance, interpolated between grid points. Near edges and thin parts it is off by a fraction of a cell.
    /// </summary>
    public float Roughly(Vector3 p)
    {
        p = Vector3.Clamp((p + new Vector3(Reach)) / Cell, Vector3.Zero, new Vector3(Cells - 0.001f));
        int x = (int)p.X, y = (int)p.Y, z = (int)p.Z;
        return Mix(distances.AsSpan(Index(x, y, z)), 1, Points, Points * Points, p.X - x, p.Y - y, p.Z - z);
    }

    static int BlockOf(int x, int y, int z) => (z / Block * Blocks + y / Block) * Blocks + x / Block;

    Clay Part(Vector3 p)
    {
        p = Vector3.Clamp((p + new Vector3(Reach)) / (Cell * Crumb), Vector3.Zero, new Vector3(Crumbs - 0.001f));
        int x = (int)p.X, y = (int)p.Y, z = (int)p.Z;
        return crumbs[(z * Crumbs + y) * Crumbs + x] ??= PartOf(
            parts[BlockOf(x * Crumb, y * Crumb, z * Crumb)], x * Crumb, y * Crumb, z * Crumb, Crumb, out _, out _);
    }

    public float Distance(Vector3 p) => Part(p).Distance(p);

    public Vector3 Colour(Vector3 p) => Part(p).At(p).Colour;

    public Vector3 Normal(Vector3 p) => Normal(p, out _);

    /// <summary>Returns the direction away from the surface. The distance is a by-product.</summary>
    public Vector3 Normal(Vector3 p, out float distance)
    {
        // The four corners of a tetrahedron give the slope with the fewest queries.
        const float e = 0.0006f;
        var part = Part(p);
        Vector3 a = new(e, -e, -e), b = new(-e, -e, e), c = new(-e, e, -e), d = new(e, e, e);
        float atA = part.Distance(p + a), atB = part.Distance(p + b), atC = part.Distance(p + c), atD = part.Distance(p + d);
        distance = (atA + atB + atC + atD) / 4;
        var slope = a * atA + b * atB + c * atC + d * atD;
        float length = slope.Length();
        return length > 1e-12f ? slope / length : Vector3.UnitY;
    }

    /// <summary>Returns the surface point near <paramref name="p"/>, at most two cells away.</summary>
    public Vector3 OnSurface(Vector3 p)
    {
        var normal = Normal(p, out float distance);
        p -= normal * Math.Clamp(distance, -Cell, Cell);
        return p - normal * Math.Clamp(Distance(p), -Cell, Cell);
    }

    /// <summary>Returns how much of the sky reaches a surface point, from 0 in a deep corner to 1 in the open.</summary>
    public float Open(Vector3 p, Vector3 normal)
    {
        var side = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.8f ? Vector3.UnitY : Vector3.UnitX));
        var other = Vector3.Cross(normal, side);
        float open = Free(p, normal, normal) * 0.25f;
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            open += Free(p, normal, normal * 0.6f + (side * cos + other * sin) * 0.8f) * 0.125f;
        }
        return open;
    }

    /// <summary>Returns how much of a wide cone is free of clay, from 0 to 1.</summary>
    float Free(Vector3 p, Vector3 normal, Vector3 direction)
    {
        const float width = 0.55f;
        float free = 1;
        p += normal * (Cell * 0.5f);
        for (float reach = 0.05f; reach < 0.7f && free > 0; reach *= 1.8f)
            free = MathF.Min(free, Roughly(p + direction * reach) / (reach * width));
        return Math.Clamp(free, 0, 1);
    }

    /// <summary>Returns how much of the sun, a soft disc, is visible from a surface point, from 0 to 1.</summary>
    public float Sunlit(Vector3 p, Vector3 normal, Vector3 sun)
    {
        const float softness = 0.16f;
        float seen = 1;
        p += normal * (Cell * 0.7f);
        for (float reach = Cell; reach < 1.8f && seen > -1;)
        {
            float distance = Roughly(p + sun * reach);
            seen = MathF.Min(seen, distance / (reach * softness));
            reach += Math.Clamp(distance, Cell, 0.2f);
        }
        seen = Math.Clamp(0.5f + 0.5f * seen, 0, 1);
        return seen * seen * (3 - 2 * seen);
    }
}
