namespace Tumbletray.Engine;

/// <summary>
/// A recipe prepared for many queries. It has the distances on a grid, for ray marching and soft light. For every few cells of the grid it
/// also has the part of the recipe that matters there, for exact values.
/// </summary>
sealed class ClayField : IDisposable
{
    /// <summary>The number of cells along each side of the grid.</summary>
    public const int CellsPerSide = 64;

    /// <summary>Half the side of the grid: the sphere of radius 1 with a small margin.</summary>
    public const float HalfSize = 1.04f;

    public const float CellSize = 2 * HalfSize / CellsPerSide;

    /// <summary>The number of cells along each side of a block.</summary>
    const int BlockSide = 8, BlocksPerSide = CellsPerSide / BlockSide, PointsPerSide = CellsPerSide + 1;

    /// <summary>The number of cells along each side of a subblock.</summary>
    const int SubblockSide = 2, SubblocksPerSide = CellsPerSide / SubblockSide;

    readonly float[] distances = ReusableArrays<float>.Take(PointsPerSide * PointsPerSide * PointsPerSide);

    /// <summary>The part of the recipe for each block.</summary>
    readonly Clay[] recipeByBlock = new Clay[BlocksPerSide * BlocksPerSide * BlocksPerSide];

    /// <summary>
    /// The part of the recipe for each subblock. Most of them are never needed, so each is created on first use. Two threads may create the
    /// same one, which does no harm.
    /// </summary>
    readonly Clay?[] recipeBySubblock = new Clay?[SubblocksPerSide * SubblocksPerSide * SubblocksPerSide];

    public ClayField(Clay clay)
    {
        // The grid is divided into 4 × 4 × 4 cubes, which are filled in parallel.
        const int quarter = CellsPerSide / 4;
        BackgroundWork.RunParallel(64, i => Fill(clay, i % 4 * quarter, i / 4 % 4 * quarter, i / 16 * quarter, quarter));
    }

    /// <summary>Passes the array on to later fields. This field mustn't be used afterwards.</summary>
    public void Dispose() => ReusableArrays<float>.Return(distances);

    /// <summary>Returns the part of a recipe that matters in a cube.</summary>
    static Clay PruneToCube(Clay clay, int x, int y, int z, int cells, out Vector3 centre, out float radius)
    {
        centre = PointPosition(x, y, z) + new Vector3(cells * CellSize / 2);
        radius = cells * CellSize * 0.87f; // half the diagonal
        return clay.Prune(centre, radius);
    }

    /// <summary>Fills a cube of the grid, given by its first point and the number of cells along each side.</summary>
    void Fill(Clay clay, int x, int y, int z, int cells)
    {
        var part = PruneToCube(clay, x, y, z, cells, out var centre, out float radius);
        if (cells > BlockSide)
        {
            int half = cells / 2;
            for (int i = 0; i < 8; i++) Fill(part, x + (i & 1) * half, y + (i >> 1 & 1) * half, z + (i >> 2) * half, half);
            return;
        }

        recipeByBlock[BlockIndex(x, y, z)] = part;
        // Each block fills its points except the last ones, which are the first ones of its neighbour. Blocks at the grid's end have no
        // neighbour and fill all of theirs.
        int endX = End(x), endY = End(y), endZ = End(z);
        bool isFarFromSurface = MathF.Abs(part.Distance(centre)) > 1.5f * radius;
        if (isFarFromSurface)
        {
            FillFarFromSurface(part, x, y, z, endX, endY, endZ);
            return;
        }
        for (int k = z; k < endZ; k++)
            for (int j = y; j < endY; j++)
                for (int i = x; i < endX; i++) distances[PointIndex(i, j, k)] = part.Distance(PointPosition(i, j, k));

        static int End(int start) => start + BlockSide == CellsPerSide ? PointsPerSide : start + BlockSide;
    }

    /// <summary>Fills a block from the distances at its corners, which is exact enough for ray marching and soft light.</summary>
    void FillFarFromSurface(Clay part, int x, int y, int z, int endX, int endY, int endZ)
    {
        Span<float> corners = stackalloc float[8];
        for (int i = 0; i < 8; i++)
            corners[i] = part.Distance(PointPosition(x + (i & 1) * BlockSide, y + (i >> 1 & 1) * BlockSide, z + (i >> 2) * BlockSide));
        const float step = 1f / BlockSide;
        for (int k = z; k < endZ; k++)
            for (int j = y; j < endY; j++)
                for (int i = x; i < endX; i++)
                    distances[PointIndex(i, j, k)] = Interpolate(corners, right: 1, up: 2, front: 4, (i - x) * step, (j - y) * step, (k - z) * step);
    }

    /// <summary>
    /// Interpolates between the corners of a cube. <paramref name="right"/>, <paramref name="up"/> and <paramref name="front"/> are the
    /// steps from one corner's index to the next along each axis.
    /// </summary>
    static float Interpolate(ReadOnlySpan<float> d, int right, int up, int front, float x, float y, float z)
    {
        float a = d[0] + (d[right] - d[0]) * x, b = d[up] + (d[up + right] - d[up]) * x;
        float c = d[front] + (d[front + right] - d[front]) * x, e = d[front + up] + (d[front + up + right] - d[front + up]) * x;
        a += (b - a) * y;
        c += (e - c) * y;
        return a + (c - a) * z;
    }

    static int PointIndex(int x, int y, int z) => (z * PointsPerSide + y) * PointsPerSide + x;

    /// <summary>Returns the position of a grid point.</summary>
    public static Vector3 PointPosition(int x, int y, int z) => new Vector3(x, y, z) * CellSize - new Vector3(HalfSize);

    /// <summary>The distance at a grid point.</summary>
    public float this[int x, int y, int z] => distances[PointIndex(x, y, z)];

    /// <summary>
    /// Returns a quick distance, interpolated between grid points. Near edges and thin parts it is off by a fraction of a cell.
    /// </summary>
    public float ApproximateDistance(Vector3 p)
    {
        p = Vector3.Clamp((p + new Vector3(HalfSize)) / CellSize, Vector3.Zero, new Vector3(CellsPerSide - 0.001f));
        int x = (int)p.X, y = (int)p.Y, z = (int)p.Z;
        var corners = distances.AsSpan(PointIndex(x, y, z));
        return Interpolate(corners, right: 1, up: PointsPerSide, front: PointsPerSide * PointsPerSide, p.X - x, p.Y - y, p.Z - z);
    }

    static int BlockIndex(int x, int y, int z) => (z / BlockSide * BlocksPerSide + y / BlockSide) * BlocksPerSide + x / BlockSide;

    Clay RecipeAt(Vector3 p)
    {
        p = Vector3.Clamp((p + new Vector3(HalfSize)) / (CellSize * SubblockSide), Vector3.Zero, new Vector3(SubblocksPerSide - 0.001f));
        int column = (int)p.X, row = (int)p.Y, layer = (int)p.Z;
        ref var recipe = ref recipeBySubblock[(layer * SubblocksPerSide + row) * SubblocksPerSide + column];
        if (recipe is not null) return recipe;
        int x = column * SubblockSide, y = row * SubblockSide, z = layer * SubblockSide;
        return recipe = PruneToCube(recipeByBlock[BlockIndex(x, y, z)], x, y, z, SubblockSide, out _, out _);
    }

    public float Distance(Vector3 p) => RecipeAt(p).Distance(p);

    public Vector3 Colour(Vector3 p) => RecipeAt(p).Sample(p).Colour;

    public Vector3 Normal(Vector3 p) => Normal(p, out _);

    /// <summary>Returns the direction away from the surface. The distance is a by-product.</summary>
    public Vector3 Normal(Vector3 p, out float distance)
    {
        // The four corners of a tetrahedron give the slope with the fewest queries.
        const float e = 0.0006f;
        var part = RecipeAt(p);
        Vector3 a = new(e, -e, -e), b = new(-e, -e, e), c = new(-e, e, -e), d = new(e, e, e);
        float atA = part.Distance(p + a), atB = part.Distance(p + b), atC = part.Distance(p + c), atD = part.Distance(p + d);
        distance = (atA + atB + atC + atD) / 4;
        var slope = a * atA + b * atB + c * atC + d * atD;
        float length = slope.Length();
        return length > 1e-12f ? slope / length : Vector3.UnitY;
    }

    /// <summary>Returns the surface point near <paramref name="p"/>, at most two cells away.</summary>
    public Vector3 ProjectOntoSurface(Vector3 p)
    {
        var normal = Normal(p, out float distance);
        p -= normal * Math.Clamp(distance, -CellSize, CellSize);
        return p - normal * Math.Clamp(Distance(p), -CellSize, CellSize);
    }

    /// <summary>Returns how much of the sky reaches a surface point, from 0 in a deep corner to 1 in the open.</summary>
    public float SkyVisibility(Vector3 p, Vector3 normal)
    {
        float sum = 2 * ConeVisibility(p, normal, normal);
        foreach (var direction in ClayLight.DirectionsAround(normal, stackalloc Vector3[6])) sum += ConeVisibility(p, normal, direction);
        return sum / 8;
    }

    /// <summary>Returns how much of a wide cone is free of clay, from 0 to 1.</summary>
    float ConeVisibility(Vector3 p, Vector3 normal, Vector3 direction)
    {
        const float radiusPerLength = 0.55f;
        float visibility = 1;
        // Approximate distances are off by a fraction of a cell, so the cone begins a little above the surface.
        p += normal * (CellSize * 0.5f);
        for (float travelled = 0.05f; travelled < 0.7f && visibility > 0; travelled *= 1.8f)
            visibility = MathF.Min(visibility, ApproximateDistance(p + direction * travelled) / (travelled * radiusPerLength));
        return Math.Clamp(visibility, 0, 1);
    }

    /// <summary>Returns how much of the sun, a soft disc, is visible from a surface point, from 0 to 1.</summary>
    public float SunVisibility(Vector3 p, Vector3 normal, Vector3 sun)
    {
        const float softness = 0.16f;
        // In the loop, this goes from 1 (all of the disc is visible) down to -1 (all of it is hidden).
        float visibility = 1;
        p += normal * (CellSize * 0.7f);
        for (float travelled = CellSize; travelled < 1.8f && visibility > -1;)
        {
            float distance = ApproximateDistance(p + sun * travelled);
            visibility = MathF.Min(visibility, distance / (travelled * softness));
            travelled += Math.Clamp(distance, CellSize, 0.2f);
        }
        visibility = Math.Clamp(0.5f + 0.5f * visibility, 0, 1);
        return visibility * visibility * (3 - 2 * visibility);
    }
}
