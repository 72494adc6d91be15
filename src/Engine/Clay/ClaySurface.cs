namespace Tumbletray.Engine;

/// <summary>
/// Creates a closed mesh of small triangles on the surface of a field. Every cell that the surface crosses gets one point, which is moved
/// onto the surface. Each edge belongs to exactly two triangles, and all triangles have the same winding.
/// </summary>
static class ClaySurface
{
    const int CellsPerSide = ClayField.CellsPerSide, GridPointsPerSide = CellsPerSide + 1;

    /// <summary>Results of <see cref="InsideCorners"/>.</summary>
    const int NoCorner = 0, AllCorners = 255;

    public static (List<Vector3> Points, List<int> Triangles) Extract(ClayField field)
    {
        bool[] inside = FindInside(field);
        var points = new List<Vector3>();
        var triangles = new List<int>();
        int[] pointOfCell = ReusableArrays<int>.Take(CellsPerSide * CellsPerSide * CellsPerSide);
        for (int z = 0; z < CellsPerSide; z++)
            for (int y = 0; y < CellsPerSide; y++)
                for (int x = 0; x < CellsPerSide; x++)
                {
                    bool isCrossed = InsideCorners(inside, x, y, z) is not (NoCorner or AllCorners);
                    if (!isCrossed) continue;
                    pointOfCell[CellIndex(x, y, z)] = points.Count;
                    points.Add(field.ProjectOntoSurface(MeanCrossing(field, x, y, z)));
                }

        // Where one of two neighbouring grid points is inside and the other outside, the points of the four cells around them form a face.
        for (int z = 1; z < CellsPerSide; z++)
            for (int y = 1; y < CellsPerSide; y++)
                for (int x = 1; x < CellsPerSide; x++)
                {
                    bool isInside = inside[GridPointIndex(x, y, z)];
                    int cell = CellIndex(x, y, z), left = cell - 1, below = cell - CellsPerSide, behind = cell - CellsPerSide * CellsPerSide;
                    int belowLeft = below - 1, behindLeft = behind - 1, behindBelow = behind - CellsPerSide;
                    if (isInside != inside[GridPointIndex(x + 1, y, z)]) AddFace(isInside, behindBelow, behind, cell, below);
                    if (isInside != inside[GridPointIndex(x, y + 1, z)]) AddFace(isInside, behindLeft, left, cell, behind);
                    if (isInside != inside[GridPointIndex(x, y, z + 1)]) AddFace(isInside, belowLeft, below, cell, left);
                }
        ReusableArrays<int>.Return(pointOfCell);
        return (points, triangles);

        // Faces look from the grid point that is inside to the one that is outside.
        void AddFace(bool isFirstPointInside, int cellA, int cellB, int cellC, int cellD)
        {
            int a = pointOfCell[cellA], b = pointOfCell[cellB], c = pointOfCell[cellC], d = pointOfCell[cellD];
            if (!isFirstPointInside) (b, d) = (d, b);
            // The shorter diagonal gives better shaped triangles.
            bool isFromAToC = Vector3.DistanceSquared(points[a], points[c]) <= Vector3.DistanceSquared(points[b], points[d]);
            // A span, unlike an array, costs no garbage.
            ReadOnlySpan<int> indices = isFromAToC ? [a, b, c, a, c, d] : [a, b, d, b, c, d];
            triangles.AddRange(indices);
        }
    }

    static int GridPointIndex(int x, int y, int z) => (z * GridPointsPerSide + y) * GridPointsPerSide + x;

    static int CellIndex(int x, int y, int z) => (z * CellsPerSide + y) * CellsPerSide + x;

    /// <summary>
    /// Returns a bit for each corner of a cell that is inside. Corners are numbered from 0 to 7: 1 is added for the right side, 2 for the
    /// top and 4 for the front.
    /// </summary>
    static int InsideCorners(bool[] inside, int x, int y, int z)
    {
        int i = GridPointIndex(x, y, z), corners = 0;
        if (inside[i]) corners |= 1;
        if (inside[i + 1]) corners |= 2;
        if (inside[i + GridPointsPerSide]) corners |= 4;
        if (inside[i + GridPointsPerSide + 1]) corners |= 8;
        i += GridPointsPerSide * GridPointsPerSide;
        if (inside[i]) corners |= 16;
        if (inside[i + 1]) corners |= 32;
        if (inside[i + GridPointsPerSide]) corners |= 64;
        if (inside[i + GridPointsPerSide + 1]) corners |= 128;
        return corners;
    }

    /// <summary>
    /// Returns which grid points are inside. Where two of them would touch only across an edge or a corner, a point between them is added,
    /// so that the mesh never touches itself.
    /// </summary>
    static bool[] FindInside(ClayField field)
    {
        bool[] inside = Array.ConvertAll(FindOutside(field), outside => !outside);
        for (bool changed = true; changed;)
        {
            changed = false;
            for (int z = 1; z < CellsPerSide - 1; z++)
                for (int y = 1; y < CellsPerSide - 1; y++)
                    for (int x = 1; x < CellsPerSide - 1; x++)
                    {
                        int corner = missingCorners[InsideCorners(inside, x, y, z)];
                        if (corner < 0) continue;
                        inside[GridPointIndex(x + (corner & 1), y + (corner >> 1 & 1), z + (corner >> 2))] = true;
                        changed = true;
                    }
        }
        return inside;
    }

    /// <summary>
    /// Returns the grid points that air reaches from outside. Hollows and slits that nobody can look into count as clay, because they would
    /// only cost triangles. The border of the grid is always air, so a shape that is too large gets a flat end instead of a hole.
    /// </summary>
    static bool[] FindOutside(ClayField field)
    {
        // A flood fill finds the points that are at least a cell away from the surface ...
        bool[] outside = new bool[GridPointsPerSide * GridPointsPerSide * GridPointsPerSide];
        // Coordinates fit into bytes. These collections get large, and several models are baked at a time.
        var pending = new Stack<(byte X, byte Y, byte Z)>();
        var nearSurface = new List<(byte X, byte Y, byte Z)>();
        Visit(0, 0, 0);
        while (pending.TryPop(out var p))
        {
            Visit(p.X - 1, p.Y, p.Z);
            Visit(p.X + 1, p.Y, p.Z);
            Visit(p.X, p.Y - 1, p.Z);
            Visit(p.X, p.Y + 1, p.Z);
            Visit(p.X, p.Y, p.Z - 1);
            Visit(p.X, p.Y, p.Z + 1);
        }

        // ... and from there it continues into corners, but not far.
        for (int step = 0; step < 2; step++)
        {
            var reached = new List<(byte X, byte Y, byte Z)>();
            foreach (var (x, y, z) in nearSurface)
                for (int k = z - 1; k <= z + 1; k++)
                    for (int j = y - 1; j <= y + 1; j++)
                        for (int i = x - 1; i <= x + 1; i++)
                        {
                            if (outside[GridPointIndex(i, j, k)] || field[i, j, k] < 0) continue;
                            outside[GridPointIndex(i, j, k)] = true;
                            reached.Add(((byte)i, (byte)j, (byte)k));
                        }
            nearSurface = reached;
        }
        return outside;

        void Visit(int x, int y, int z)
        {
            int low = Math.Min(x, Math.Min(y, z)), high = Math.Max(x, Math.Max(y, z));
            if (low < 0 || high > CellsPerSide || outside[GridPointIndex(x, y, z)]) return;
            // No face is made between the grid points 0 and 1, so 1 has to be air as well.
            bool isOnBorder = low <= 1 || high == CellsPerSide;
            float distance = field[x, y, z];
            if (distance < ClayField.CellSize && !isOnBorder) return;
            outside[GridPointIndex(x, y, z)] = true;
            var point = ((byte)x, (byte)y, (byte)z);
            pending.Push(point);
            if (distance < 3 * ClayField.CellSize && !isOnBorder) nearSurface.Add(point);
        }
    }

    /// <summary>
    /// The corner that has to be added to a cell so that its inside touches itself along faces only, or -1. The index is the result of
    /// <see cref="InsideCorners"/>.
    /// </summary>
    static readonly int[] missingCorners = [.. Enumerable.Range(0, 256).Select(FindMissingCorner)];

    static int FindMissingCorner(int corners)
    {
        bool IsInside(int corner) => (corners >> corner & 1) != 0;
        // Two corners that are diagonally opposite on a face, with nothing between them.
        for (int a = 0; a < 8; a++)
            for (int firstAxis = 1; firstAxis < 8; firstAxis *= 2)
                for (int secondAxis = firstAxis * 2; secondAxis < 8; secondAxis *= 2)
                    if (IsInside(a) && IsInside(a ^ firstAxis ^ secondAxis) && !IsInside(a ^ firstAxis) && !IsInside(a ^ secondAxis)) return a ^ firstAxis;
        // Two corners that are diagonally opposite in the cell, either alone inside or alone outside.
        for (int a = 0; a < 4; a++)
        {
            int pair = 1 << a | 1 << (a ^ 7);
            if (corners == pair) return a ^ 1;
            if (corners == (255 ^ pair)) return a;
        }
        return -1;
    }

    /// <summary>Returns the mean of the points where the surface crosses the edges of a cell.</summary>
    static Vector3 MeanCrossing(ClayField field, int x, int y, int z)
    {
        var sum = Vector3.Zero;
        int crossings = 0;
        for (int a = 0; a < 8; a++)
            for (int axis = 1; axis < 8; axis *= 2)
            {
                int b = a | axis;
                if (a == b) continue;
                float from = field[x + (a & 1), y + (a >> 1 & 1), z + (a >> 2)], to = field[x + (b & 1), y + (b >> 1 & 1), z + (b >> 2)];
                bool isCrossed = (from < 0) != (to < 0);
                if (!isCrossed) continue;
                sum += Vector3.Lerp(new(a & 1, a >> 1 & 1, a >> 2), new(b & 1, b >> 1 & 1, b >> 2), from / (from - to));
                crossings++;
            }
        // A cell at a filled hollow or an added corner may have no crossing. Its point starts in the middle.
        return ClayField.PointPosition(x, y, z) + (crossings > 0 ? sum / crossings : new(0.5f)) * ClayField.CellSize;
    }
}
