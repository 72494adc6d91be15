namespace Tumbletray.Engine;

/// <summary>
/// One side of a point of the surface: where paint or slope jump, a point has several. <paramref name="Open"/> tells
/// how much of the sky reaches it.
/// </summary>
readonly record struct ClayCorner(int Point, Vector3 Colour, Vector3 Normal, float Open = 1);

/// <summary>
/// Cuts the triangles of a net along all lines where the paint changes at once or the surface has a crease. On such a
/// line every piece keeps its own colours and normals, so nothing bleeds across.
/// </summary>
sealed class ClaySeams
{
    readonly ClayField field;
    readonly List<Vector3> points;
    readonly List<ClayCorner> looks = [];
    readonly Dictionary<(int, int), int> cuts = [];
    readonly HashSet<(int, int)> seams = [];
    readonly List<int> triangles = [];

    /// <summary>Each triangle is three numbers of corners; the corners of neighbours differ exactly along seams.</summary>
    public static (ClayCorner[] Corners, int[] Triangles, HashSet<(int, int)> Seams) Cut(ClayField field, List<Vector3> points, List<int> net) =>
        new ClaySeams(field, points).Cut(net);

    ClaySeams(ClayField field, List<Vector3> points)
    {
        this.field = field;
        this.points = points;
        for (int i = 0; i < points.Count; i++) looks.Add(Look(i, points[i]));
    }

    ClayCorner Look(int point, Vector3 p) => new(point, field.Colour(p), field.Normal(p));

    (ClayCorner[], int[], HashSet<(int, int)>) Cut(List<int> net)
    {
        for (int i = 0; i < net.Count; i += 3)
        {
            int a = net[i], b = net[i + 1], c = net[i + 2];
            int ab = CutOf(a, b), bc = CutOf(b, c), ca = CutOf(c, a);
            switch ((ab >= 0 ? 1 : 0) + (bc >= 0 ? 1 : 0) + (ca >= 0 ? 1 : 0))
            {
                case 0:
                    triangles.AddRange([a, b, c]);
                    break;
                case 1:
                    if (ab >= 0) EndSeam(a, b, c, ab);
                    else if (bc >= 0) EndSeam(b, c, a, bc);
                    else EndSeam(c, a, b, ca);
                    break;
                case 2:
                    if (bc < 0) CrossSeam(a, b, c, ab, ca);
                    else if (ca < 0) CrossSeam(b, c, a, bc, ab);
                    else CrossSeam(c, a, b, ca, bc);
                    break;
                default:
                    MeetSeams(a, b, c, ab, bc, ca);
                    break;
            }
        }
        return SplitCorners();
    }

    /// <summary>A seam enters through one edge and runs out at the corner across.</summary>
    void EndSeam(int a, int b, int c, int cut)
    {
        triangles.AddRange([a, cut, c, cut, b, c]);
        AddSeam(cut, c);
    }

    /// <summary>A seam cuts corner <paramref name="a"/> off.</summary>
    void CrossSeam(int a, int b, int c, int ab, int ca)
    {
        triangles.AddRange([a, ab, ca]);
        if (Vector3.DistanceSquared(points[ab], points[c]) < Vector3.DistanceSquared(points[b], points[ca]))
            triangles.AddRange([ab, b, c, ab, c, ca]);
        else
            triangles.AddRange([ab, b, ca, b, c, ca]);
        AddSeam(ab, ca);
    }

    /// <summary>Three pieces meet within the triangle.</summary>
    void MeetSeams(int a, int b, int c, int ab, int bc, int ca)
    {
        int middle = points.Count;
        points.Add(Meeting(looks[a], looks[b], looks[c], (points[ab] + points[bc] + points[ca]) / 3));
        looks.Add(Look(middle, points[middle]));
        triangles.AddRange([a, ab, middle, a, middle, ca, b, bc, middle, b, middle, ab, c, ca, middle, c, middle, bc]);
        AddSeam(ab, middle);
        AddSeam(bc, middle);
        AddSeam(ca, middle);
    }

    void AddSeam(int a, int b) => seams.Add((Math.Min(a, b), Math.Max(a, b)));

    /// <summary>The point where a seam crosses an edge, or -1.</summary>
    int CutOf(int a, int b)
    {
        if (Difference(looks[a], looks[b]) < Jump) return -1;
        var edge = (Math.Min(a, b), Math.Max(a, b));
        if (cuts.TryGetValue(edge, out int cut)) return cut;

        ClayCorner from = looks[edge.Item1], to = looks[edge.Item2];
        Vector3 start = points[edge.Item1], end = points[edge.Item2];
        for (int i = 0; i < 7; i++)
        {
            var p = (start + end) / 2;
            p -= field.Normal(p) * field.Distance(p);
            var look = Look(-1, p);
            if (Difference(look, from) < Difference(look, to)) (start, from) = (p, look);
            else (end, to) = (p, look);
        }
        cut = -1;
        if (Difference(from, to) > Jump)
        {
            cut = points.Count;
            var p = Crease(start, from.Normal, end, to.Normal);
            points.Add(p);
            looks.Add(Look(cut, p));
        }
        cuts.Add(edge, cut);
        return cut;
    }

    const float Jump = 0.35f;

    /// <summary>1 is a clearly visible step of colour or half a right angle between the slopes.</summary>
    static float Difference(in ClayCorner a, in ClayCorner b) =>
        Vector3.Distance(a.Colour, b.Colour) * 5 + Vector3.Distance(a.Normal, b.Normal) * 1.3f;

    /// <summary>The point nearest to the middle of two points that lies on the planes of both.</summary>
    static Vector3 Crease(Vector3 a, Vector3 normalA, Vector3 b, Vector3 normalB)
    {
        var middle = (a + b) / 2;
        float cos = Vector3.Dot(normalA, normalB), sin2 = 1 - cos * cos;
        if (sin2 < 0.02f) return middle;
        float toA = Vector3.Dot(a - middle, normalA), toB = Vector3.Dot(b - middle, normalB);
        return Within(middle, (normalA * (toA - cos * toB) + normalB * (toB - cos * toA)) / sin2);
    }

    /// <summary>The point that lies on the planes of three corners, if they are different enough.</summary>
    Vector3 Meeting(in ClayCorner a, in ClayCorner b, in ClayCorner c, Vector3 middle)
    {
        Vector3 bc = Vector3.Cross(b.Normal, c.Normal), ca = Vector3.Cross(c.Normal, a.Normal), ab = Vector3.Cross(a.Normal, b.Normal);
        float volume = Vector3.Dot(a.Normal, bc);
        if (MathF.Abs(volume) < 0.2f) return middle;
        float To(in ClayCorner corner) => Vector3.Dot(points[corner.Point] - middle, corner.Normal);
        return Within(middle, (bc * To(a) + ca * To(b) + ab * To(c)) / volume);
    }

    static Vector3 Within(Vector3 middle, Vector3 step)
    {
        float length = step.Length();
        return middle + (length > ClayField.Cell ? step * (ClayField.Cell / length) : step);
    }

    /// <summary>Gives each point as many corners as seams part its triangles into.</summary>
    (ClayCorner[], int[], HashSet<(int, int)>) SplitCorners()
    {
        // Corners of triangles belong together when a common edge without a seam joins them.
        var group = new int[triangles.Count];
        for (int i = 0; i < group.Length; i++) group[i] = i;
        int Find(int i)
        {
            while (group[i] != i) i = group[i] = group[group[i]];
            return i;
        }
        var open = new Dictionary<(int, int), int>(triangles.Count / 2);
        for (int i = 0; i < triangles.Count; i++)
        {
            int next = i % 3 == 2 ? i - 2 : i + 1, a = triangles[i], b = triangles[next];
            if (!open.Remove((b, a), out int across))
            {
                open.Add((a, b), i);
                continue;
            }
            if (seams.Contains((Math.Min(a, b), Math.Max(a, b)))) continue;
            int beyond = across % 3 == 2 ? across - 2 : across + 1;
            group[Find(i)] = Find(beyond);
            group[Find(next)] = Find(across);
        }

        var onSeam = new bool[points.Count];
        foreach (var (a, b) in seams) onSeam[a] = onSeam[b] = true;
        var corners = new List<ClayCorner>(points.Count);
        var cornerOfGroup = new int[triangles.Count];
        var result = new int[triangles.Count];
        for (int i = 0; i < triangles.Count; i++)
        {
            int root = Find(i);
            if (cornerOfGroup[root] == 0)
            {
                var corner = onSeam[triangles[i]] ? Beside(i) : looks[triangles[i]];
                corners.Add(corner with { Open = field.Open(points[corner.Point], corner.Normal) });
                cornerOfGroup[root] = corners.Count;
            }
            result[i] = cornerOfGroup[root] - 1;
        }
        return ([.. corners], result, seams);
    }

    /// <summary>How a point on a seam looks from within one of its triangles.</summary>
    ClayCorner Beside(int corner)
    {
        int triangle = corner - corner % 3, point = triangles[corner];
        var middle = (points[triangles[triangle]] + points[triangles[triangle + 1]] + points[triangles[triangle + 2]]) / 3;
        var p = Vector3.Lerp(points[point], middle, 0.3f);
        return Look(point, p - field.Normal(p) * field.Distance(p));
    }
}
