namespace Tumbletray.Engine;

/// <summary>
/// Creates a closed mesh of small triangles on the surface of a field. Every cell that the surface crosses gets one point, which is moved
/// onto the surface. Each edge belongs to exactly two triangles, and all triangles have the same winding.
/// </summary>
static class ClayNet
{
    const int Cells = ClayField.Cells, Points = Cells + 1;

    public static (List<Vector3> Points, List<int> Triangles) Of(ClayField field)
    {
        bool[] inside = Inside(field);
        var points = new List<Vector3>();
        var triangles = new List<int>();
        int[] pointOfCell = new int[Cells * Cells * Cells];
        for (int z = 0; z < Cells; z++)
            for (int y = 0; y < Cells; y++)
                for (int x = 0; x < Cells; x++)
                {
                    if (Corners(inside, x, y, z) is 0 or 255) continue;
                    pointOfCell[Cell(x, y, z)] = points.Count;
                    points.Add(field.OnSurface(Middle(field, x, y, z)));
                }

        // Where one of two neighbouring grid points is inside and the other outside, the four cells around them share a face.
        for (int z = 1; z < Cells; z++)
            for (int y = 1; y < Cells; y++)
                for (int x = 1; x < Cells; x++)
                {
                    bool here = inside[Index(x, y, z)];
                    int cell = Cell(x, y, z), left = cell - 1, below = cell - Cells, behind = cell - Cells * Cells;
                    if (here != inside[Index(x + 1, y, z)]) Face(here, behind - Cells, behind, cell, below);
                    if (here != inside[Index(x, y + 1, z)]) Face(here, behind - 1, left, cell, behind);
                    if (here != inside[Index(x, y, z + 1)]) Face(here, below - 1, below, cell, left);
                }
        return (points, triangles);

        void Face(bool outward, int a, int b, int c, int d)
        {
            (a, b, c, d) = (pointOfCell[a], pointOfCell[b], pointOfCell[c], pointOfCell[d]);
            if (!outward) (b, d) = (d, b);
            // The shorter diagonal gives better shaped triangles.
            if (Vector3.DistanceSquared(points[a], points[c]) <= Vector3.DistanceSquared(points[b], points[d]))
                triangles.AddRange([a, b, c, a, c, d]);
            else
                triangles.AddRange([a, b, d, b, c, d]);
        }
    }

    static int Index(int x, int y, int z) => (z * Points + y) * Points + x;

    static int Cell(int x, int y, int z) => (z * Cells + y) * Cells + x;

    /// <summary>Returns a bit for each corner of a cell that is inside.</summary>
    static int Corners(bool[] inside, int x, int y, int z)
    {
        int i = Index(x, y, z), corners = 0;
        if (inside[i]) corners |= 1;
        if (inside[i + 1]) corners |= 2;
        if (inside[i + Points]) corners |= 4;
        if (inside[i + Points + 1]) corners |= 8;
        i += Points * Points;
        if (inside[i]) corners |= 16;
        if (inside[i + 1]) corners |= 32;
        if (inside[i + Points]) corners |= 64;
        if (inside[i + Points + 1]) corners |= 128;
        return corners;
    }

    /// <summary>
    /// Returns which grid points are inside. Where two of them would touch only across an edge or a corner, a point between them is added,
    /// so that the mesh never touches itself.
    /// </summary>
    static bool[] Inside(ClayField field)
    {
        bool[] inside = Array.ConvertAll(Outside(field), outside => !outside);
        for (bool changed = true; changed;)
        {
            changed = false;
            for (int z = 1; z < Cells - 1; z++)
                for (int y = 1; y < Cells - 1; y++)
                    for (int x = 1; x < Cells - 1; x++)
                    {
                        int corner = Missing(Corners(inside, x, y, z));
                        if (corner < 0) continue;
                        inside[Index(x + (corner & 1), y + (corner >> 1 & 1), z + (corner >> 2))] = true;
                        changed = true;
                    }
        }
        return inside;
    }

    /// <summary>
    /// Returns the grid points that air reaches from outside. Hollows and slits that nobody can look into count as clay, because they would
    /// only cost triangles. The border of the grid is always air, so a shape that is too large gets a flat end instead of a hole.
    /// </summary>
    static bool[] Outside(ClayField field)
    {
        // The air first spreads in drops two cells wide ...
        bool[] outside = new bool[Points * Points * Points];
        var open = new Stack<(int X, int Y, int Z)>();
        var shore = new List<(int X, int Y, int Z)>();
        Reach(0, 0, 0);
        while (open.TryPop(out var p))
        {
            Reach(p.X - 1, p.Y, p.Z);
            Reach(p.X + 1, p.Y, p.Z);
            Reach(p.X, p.Y - 1, p.Z);
            Reach(p.X, p.Y + 1, p.Z);
            Reach(p.X, p.Y, p.Z - 1);
            Reach(p.X, p.Y, p.Z + 1);
        }

        // ... and from there into corners, but not far.
        for (int round = 0; round < 2; round++)
        {
            var reached = new List<(int X, int Y, int Z)>();
            foreach (var (x, y, z) in shore)
                for (int k = z - 1; k <= z + 1; k++)
                    for (int j = y - 1; j <= y + 1; j++)
                        for (int i = x - 1; i <= x + 1; i++)
                        {
                            if (outside[Index(i, j, k)] || field[i, j, k] < 0) continue;
                            outside[Index(i, j, k)] = true;
                            reached.Add((i, j, k));
                        }
            shore = reached;
        }
        return outside;

        void Reach(int x, int y, int z)
        {
            int low = Math.Min(x, Math.Min(y, z)), high = Math.Max(x, Math.Max(y, z));
            if (low < 0 || high > Cells || outside[Index(x, y, z)]) return;
            bool onRim = low <= 1 || high == Cells;
            float distance = field[x, y, z];
            if (distance < ClayField.Cell && !onRim) return;
            outside[Index(x, y, z)] = true;
            open.Push((x, y, z));
            if (distance < 3 * ClayField.Cell && !onRim) shore.Add((x, y, z));
        }
    }

    /// <summary>Returns the corner that has to be added to a cell so that its inside touches itself along faces only, or -1.</summary>
    static int Missing(int corners) => MissingCorner[corners];

    static readonly int[] MissingCorner = [.. Enumerable.Range(0, 256).Select(FindMissing)];

    static int FindMissing(int corners)
    {
        bool In(int corner) => (corners >> corner & 1) != 0;
        for (int a = 0; a < 8; a++)
            for (int first = 1; first < 8; first *= 2)
                for (int second = first * 2; second < 8; second *= 2)
                    if (In(a) && In(a ^ first ^ second) && !In(a ^ first) && !In(a ^ second)) return a ^ first;
        for (int a = 0; a < 4; a++)
        {
            int pair = 1 << a | 1 << (a ^ 7);
            if (corners == pair) return a ^ 1;
            if (corners == (255 ^ pair)) return a;
        }
        return -1;
    }

    /// <summary>Returns the mean of the points where the surface crosses the edges of a cell.</summary>
    static Vector3 Middle(ClayField field, int x, int y, int z)
    {
        var sum = Vector3.Zero;
        int crossings = 0;
        for (int a = 0; a < 8; a++)
            for (int axis = 1; axis < 8; axis *= 2)
            {
                int b = a | axis;
                if (a == b) continue;
                float from = field[x + (a & 1), y + (a >> 1 & 1), z + (a >> 2)], to = field[x + (b & 1), y + (b >> 1 & 1), z + (b >> 2)];
                if (from < 0 == to < 0) continue;
                sum += Vector3.Lerp(new(a & 1, a >> 1 & 1, a >> 2), new(b & 1, b >> 1 & 1, b >> 2), from / (from - to));
                crossings++;
            }
        return ClayField.Corner(x, y, z) + (crossings > 0 ? sum / crossings : new(0.5f)) * ClayField.Cell;
    }
}
