namespace Tumbletray.Engine;

/// <summary>
/// One side of a surface point. Where the paint or the slope changes abruptly, a point has several. <paramref name="SkyVisibility"/> is how
/// much of the sky reaches it.
/// </summary>
readonly record struct ClayCorner(int Point, Vector3 Colour, Vector3 Normal, float SkyVisibility = 1);

/// <summary>
/// Cuts the triangles of a mesh along all lines where the paint changes abruptly or the surface has a crease. Each side of such a line
/// keeps its own colours and normals, so that nothing bleeds across.
/// </summary>
sealed class ClaySeams
{
    readonly ClayField field;
    readonly List<Vector3> points;

    /// <summary>The corners. Each point has one, with the same index, until <see cref="SplitCorners"/> adds more.</summary>
    readonly List<ClayCorner> corners = [];

    /// <summary>
    /// The point that divides an edge; -1 if the edge stays whole. Edges are given by their two points, with the lower index first.
    /// </summary>
    readonly Dictionary<(int, int), int> pointOnEdge = [];

    /// <summary>The edges that are seams, each with the difference in colour across it; 0 for a mere crease.</summary>
    readonly Dictionary<(int, int), float> seams = [];

    readonly List<int> triangles = [];

    /// <summary>Whether a point belongs to a triangle with more than one colour.</summary>
    bool[] isDetailed = [];

    /// <summary>The difference in colour at each point on a seam.</summary>
    readonly Dictionary<int, float> contrasts = [];

    /// <summary>The look of a point on a seam, from the side of a neighbour.</summary>
    readonly Dictionary<(int Point, int Neighbour), ClayCorner> cornersBySide = [];

    /// <summary>
    /// Returns the corners, the triangles as three indices of corners each, and the seams. Neighbouring triangles have different corners
    /// exactly along seams.
    /// </summary>
    /// <param name="points">The points of the mesh. Those that the cuts need are added.</param>
    /// <param name="surface">The triangles, as three indices of points each.</param>
    public static (ClayCorner[] Corners, int[] Triangles, Dictionary<(int, int), float> Seams) Cut(
        ClayField field, List<Vector3> points, List<int> surface) => new ClaySeams(field, points).Cut(surface);

    ClaySeams(ClayField field, List<Vector3> points)
    {
        this.field = field;
        this.points = points;
        for (int i = 0; i < points.Count; i++) corners.Add(CreateCorner(i, points[i]));
    }

    ClayCorner CreateCorner(int point, Vector3 p) => new(point, field.Colour(p), field.Normal(p));

    (ClayCorner[], int[], Dictionary<(int, int), float>) Cut(List<int> surface)
    {
        // The first pass makes triangles smaller where one has several colours. Only the second pass cuts along the seams.
        FindDetailedPoints(surface);
        Split(surface, AddDetailPoint, Quarter);
        surface = [.. triangles];
        triangles.Clear();
        pointOnEdge.Clear();
        seams.Clear(); // dividing triangles has added edges that aren't seams
        Split(surface, AddSeamPoint, SplitAtJunction);
        return SplitCorners();
    }

    /// <summary>
    /// Divides triangles so that the points that <paramref name="findPoint"/> returns for their edges become corners. All points are given by
    /// their indices: <c>ab</c> is the one that divides the edge from <c>a</c> to <c>b</c>, or -1.
    /// </summary>
    void Split(List<int> surface, Func<int, int, int> findPoint, Action<int, int, int, int, int, int> splitOnAllEdges)
    {
        for (int i = 0; i < surface.Count; i += 3)
        {
            int a = surface[i], b = surface[i + 1], c = surface[i + 2];
            int ab = findPoint(a, b), bc = findPoint(b, c), ca = findPoint(c, a);
            switch ((ab >= 0 ? 1 : 0) + (bc >= 0 ? 1 : 0) + (ca >= 0 ? 1 : 0))
            {
                case 0:
                    AddTriangles(a, b, c);
                    break;
                case 1:
                    if (ab >= 0) Halve(a, b, c, ab);
                    else if (bc >= 0) Halve(b, c, a, bc);
                    else Halve(c, a, b, ca);
                    break;
                case 2:
                    if (bc < 0) CutCornerOff(a, b, c, ab, ca);
                    else if (ca < 0) CutCornerOff(b, c, a, bc, ab);
                    else CutCornerOff(c, a, b, ca, bc);
                    break;
                default:
                    splitOnAllEdges(a, b, c, ab, bc, ca);
                    break;
            }
        }
    }

    /// <summary>Returns the result of <paramref name="find"/> for an edge. It is called only once for both triangles of the edge.</summary>
    int FindOnce(int a, int b, Func<int, int, int> find)
    {
        var edge = (Math.Min(a, b), Math.Max(a, b));
        if (!pointOnEdge.TryGetValue(edge, out int point)) pointOnEdge.Add(edge, point = find(edge.Item1, edge.Item2));
        return point;
    }

    int AddPoint(Vector3 p)
    {
        corners.Add(CreateCorner(points.Count, p));
        points.Add(p);
        return points.Count - 1;
    }

    /// <summary>Adds triangles, given as three indices of points each. A span, unlike an array, costs no garbage.</summary>
    void AddTriangles(params ReadOnlySpan<int> indices) => triangles.AddRange(indices);

    void Halve(int a, int b, int c, int ab)
    {
        AddTriangles(a, ab, c, ab, b, c);
        AddSeam(ab, c);
    }

    void CutCornerOff(int a, int b, int c, int ab, int ca)
    {
        AddTriangles(a, ab, ca);
        // The rest has four corners. The shorter diagonal gives better shaped triangles.
        if (Vector3.DistanceSquared(points[ab], points[c]) < Vector3.DistanceSquared(points[b], points[ca]))
            AddTriangles(ab, b, c, ab, c, ca);
        else
            AddTriangles(ab, b, ca, b, c, ca);
        AddSeam(ab, ca);
    }

    void Quarter(int a, int b, int c, int ab, int bc, int ca) =>
        AddTriangles(a, ab, ca, ab, b, bc, bc, c, ca, ab, bc, ca);

    /// <summary>Divides a triangle in which three differently painted or sloped pieces meet.</summary>
    void SplitAtJunction(int a, int b, int c, int ab, int bc, int ca)
    {
        int middle = AddPoint(FindJunction(corners[a], corners[b], corners[c], (points[ab] + points[bc] + points[ca]) / 3));
        AddTriangles(a, ab, middle, a, middle, ca, b, bc, middle, b, middle, ab, c, ca, middle, c, middle, bc);
        foreach (int point in (ReadOnlySpan<int>)[a, b, c]) cornersBySide[(middle, point)] = corners[point];
        AddSeam(ab, middle);
        AddSeam(bc, middle);
        AddSeam(ca, middle);
    }

    void AddSeam(int a, int b) =>
        seams[(Math.Min(a, b), Math.Max(a, b))] = MathF.Max(contrasts.GetValueOrDefault(a), contrasts.GetValueOrDefault(b));

    /// <summary>Marks the points of triangles with more than one colour.</summary>
    void FindDetailedPoints(List<int> surface)
    {
        isDetailed = new bool[points.Count];
        for (int i = 0; i < surface.Count; i += 3)
        {
            int a = surface[i], b = surface[i + 1], c = surface[i + 2];
            if (HaveDifferentPaint(corners[a].Colour, corners[b].Colour) || HaveDifferentPaint(corners[a].Colour, corners[c].Colour))
                isDetailed[a] = isDetailed[b] = isDetailed[c] = true;
        }
    }

    static bool HaveDifferentPaint(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) > 0.04f;

    /// <summary>
    /// Adds the middle of an edge as a point if its paint differs from both ends, which means that the edge crosses several seams. Returns
    /// -1 otherwise.
    /// </summary>
    int AddDetailPoint(int a, int b) => !isDetailed[a] && !isDetailed[b] ? -1 : FindOnce(a, b, (from, to) =>
    {
        var middle = (points[from] + points[to]) / 2;
        var colour = field.Colour(middle);
        bool isDifferent = HaveDifferentPaint(colour, corners[from].Colour) && HaveDifferentPaint(colour, corners[to].Colour);
        return isDifferent ? AddPoint(field.ProjectOntoSurface(middle)) : -1;
    });

    /// <summary>Returns the point where a seam crosses an edge, or -1.</summary>
    int AddSeamPoint(int a, int b) => Difference(corners[a], corners[b]) < SeamThreshold ? -1 : FindOnce(a, b, (from, to) =>
    {
        const int bisections = 6;
        ClayCorner startCorner = corners[from], endCorner = corners[to];
        Vector3 start = points[from], end = points[to];
        for (int i = 0; i < bisections; i++)
        {
            var middle = field.ProjectOntoSurface((start + end) / 2);
            var corner = CreateCorner(point: -1, middle); // not one of the mesh's points
            if (Difference(corner, startCorner) < Difference(corner, endCorner))
            {
                start = middle;
                startCorner = corner;
            }
            else
            {
                end = middle;
                endCorner = corner;
            }
            if (Difference(startCorner, endCorner) < SeamThreshold) return -1;
        }
        int seamPoint = AddPoint(FindCrease(start, startCorner.Normal, end, endCorner.Normal));
        contrasts.Add(seamPoint, Vector3.Distance(startCorner.Colour, endCorner.Colour));
        cornersBySide[(seamPoint, from)] = startCorner;
        cornersBySide[(seamPoint, to)] = endCorner;
        return seamPoint;
    });

    const float SeamThreshold = 0.35f;

    /// <summary>
    /// Returns how different two sides look: 1 is a clearly visible step of colour, or half a right angle between the slopes.
    /// </summary>
    static float Difference(in ClayCorner a, in ClayCorner b) =>
        Vector3.Distance(a.Colour, b.Colour) * 5 + Vector3.Distance(a.Normal, b.Normal) * 1.3f;

    /// <summary>
    /// Returns the point nearest to the middle of two points that lies on the planes of both, or the middle if the planes are too similar.
    /// </summary>
    static Vector3 FindCrease(Vector3 a, Vector3 normalA, Vector3 b, Vector3 normalB)
    {
        var middle = (a + b) / 2;
        float cos = Vector3.Dot(normalA, normalB), squaredSin = 1 - cos * cos;
        if (squaredSin < 0.02f) return middle;
        float planeDistanceA = Vector3.Dot(a - middle, normalA), planeDistanceB = Vector3.Dot(b - middle, normalB);
        return LimitStep(middle, (normalA * (planeDistanceA - cos * planeDistanceB) + normalB * (planeDistanceB - cos * planeDistanceA)) / squaredSin);
    }

    /// <summary>Returns the point where the planes of three corners meet, or <paramref name="middle"/> if they are too similar.</summary>
    Vector3 FindJunction(in ClayCorner a, in ClayCorner b, in ClayCorner c, Vector3 middle)
    {
        Vector3 bc = Vector3.Cross(b.Normal, c.Normal), ca = Vector3.Cross(c.Normal, a.Normal), ab = Vector3.Cross(a.Normal, b.Normal);
        float volume = Vector3.Dot(a.Normal, bc);
        if (MathF.Abs(volume) < 0.2f) return middle;
        float DistanceTo(in ClayCorner corner) => Vector3.Dot(points[corner.Point] - middle, corner.Normal);
        return LimitStep(middle, (bc * DistanceTo(a) + ca * DistanceTo(b) + ab * DistanceTo(c)) / volume);
    }

    /// <summary>Returns the point after a step from <paramref name="middle"/>, which is at most as long as a cell.</summary>
    static Vector3 LimitStep(Vector3 middle, Vector3 step)
    {
        float length = step.Length();
        return middle + (length > ClayField.CellSize ? step * (ClayField.CellSize / length) : step);
    }

    /// <summary>Gives each point one corner for each group of triangles between seams.</summary>
    (ClayCorner[], int[], Dictionary<(int, int), float>) SplitCorners()
    {
        bool[] onSeam = new bool[points.Count];
        foreach (var (a, b) in seams.Keys) onSeam[a] = onSeam[b] = true;

        // Finds the groups with a disjoint-set forest. Its elements are the entries of "triangles", each of which is a point of one triangle.
        // Two triangles with a common edge belong to the same group at both ends of that edge, unless it is a seam.
        int[] group = new int[triangles.Count];
        for (int i = 0; i < group.Length; i++) group[i] = i;
        int GroupOf(int i)
        {
            while (group[i] != i)
            {
                group[i] = group[group[i]]; // shortens the way for later calls
                i = group[i];
            }
            return i;
        }
        // The edges of which only one triangle has been found so far, each with the index in "triangles" at which it starts.
        var openEdges = new Dictionary<(int, int), int>();
        for (int i = 0; i < triangles.Count; i++)
        {
            int next = i % 3 == 2 ? i - 2 : i + 1, a = triangles[i], b = triangles[next];
            if (!onSeam[a] && !onSeam[b]) continue;
            if (!openEdges.Remove((b, a), out int opposite))
            {
                openEdges.Add((a, b), i);
                continue;
            }
            if (seams.ContainsKey((Math.Min(a, b), Math.Max(a, b)))) continue;
            // The other triangle has the same edge in the opposite direction, so its end is the start of this one.
            int afterOpposite = opposite % 3 == 2 ? opposite - 2 : opposite + 1;
            group[GroupOf(i)] = GroupOf(afterOpposite);
            group[GroupOf(next)] = GroupOf(opposite);
        }

        // Each group gets a ClayCorner of its own. If one of its triangles contains a neighbour for which cornersBySide has an entry, that is
        // how the point looks from this side of the seam.
        var cornerOf = new Dictionary<int, int>();
        int[] result = triangles.ToArray();
        for (int i = 0; i < result.Length; i++)
        {
            int point = triangles[i], triangle = i - i % 3;
            if (!onSeam[point]) continue;
            if (!cornerOf.TryGetValue(GroupOf(i), out int corner))
            {
                cornerOf.Add(GroupOf(i), corner = corners.Count);
                corners.Add(corners[point]);
            }
            for (int j = triangle; j < triangle + 3; j++)
                if (cornersBySide.TryGetValue((point, triangles[j]), out var side)) corners[corner] = side with { Point = point };
            result[i] = corner;
        }
        ClayCorner[] litCorners = [.. corners.Select(side => side with { SkyVisibility = field.SkyVisibility(points[side.Point], side.Normal) })];
        return (litCorners, result, seams);
    }
}
