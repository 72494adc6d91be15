using System.Runtime.CompilerServices;

namespace Tumbletray.Engine;

/// <summary>
/// Takes points out of a closed surface, each time the one that is missed least, in shape, paint and shading. Seams stay:
/// a point on a seam only moves along it.
/// </summary>
sealed class ClayReducer
{
    /// <summary>How far a step of a whole colour or a whole right angle counts, as a distance.</summary>
    const float PaintWeight = 0.10f, SlopeWeight = 0.05f;

    /// <summary>Three of the colour, three of the normal and one of the sky.</summary>
    const int Values = 7;

    /// <summary>How much a shift of a seam counts against one of the surface.</summary>
    const float SeamWeight = 12;

    readonly Vector3[] points;
    readonly ClayCorner[] corners;
    readonly int[] triangles;
    readonly List<int>[] trianglesAt;
    readonly ShapeError[] shape;
    readonly LookError[] look;
    readonly Plan[] plans;
    readonly PriorityQueue<Plan, double> queue = new();

    /// <summary>The cheapest way to get rid of a point: moving it onto a neighbour.</summary>
    readonly record struct Plan(int Point, int Onto, double Error);

    public int Triangles { get; private set; }

    public ClayReducer(Vector3[] points, ClayCorner[] corners, int[] triangles, HashSet<(int, int)> seams)
    {
        this.points = points;
        this.corners = corners;
        this.triangles = triangles;
        Triangles = triangles.Length / 3;
        trianglesAt = new List<int>[points.Length];
        for (int i = 0; i < trianglesAt.Length; i++) trianglesAt[i] = new(8);
        shape = new ShapeError[points.Length];
        look = new LookError[corners.Length];
        plans = new Plan[points.Length];
        for (int i = 0; i < triangles.Length; i += 3) Weigh(i, seams);
        for (int i = 0; i < points.Length; i++) MakePlan(i);
    }

    /// <summary>Leaves at most so many triangles, and fewer where nobody would see the difference.</summary>
    public void Reduce(int most, double invisible)
    {
        while (queue.TryPeek(out var plan, out _) && (Triangles > most || plan.Error < invisible))
        {
            queue.Dequeue();
            // Plans that were replaced stay in the queue.
            if (plan == plans[plan.Point] && !Collapse(plan.Point, plan.Onto)) MakePlan(plan.Point, plan.Error);
        }
    }

    /// <summary>The triangles that are left, three corners each.</summary>
    public IEnumerable<int> Left() => triangles.Where(corner => corner >= 0);

    int PointOf(int corner) => corners[corner].Point;

    void Weigh(int triangle, HashSet<(int, int)> seams)
    {
        ClayCorner a = corners[triangles[triangle]], b = corners[triangles[triangle + 1]], c = corners[triangles[triangle + 2]];
        Vector3 pa = points[a.Point], ab = points[b.Point] - pa, ac = points[c.Point] - pa, across = Vector3.Cross(ab, ac);
        float area = across.Length();
        // What lies deep in a corner is hardly seen.
        float weight = area * (0.05f + (a.Open + b.Open + c.Open) / 3);
        for (int i = triangle; i < triangle + 3; i++) trianglesAt[PointOf(triangles[i])].Add(triangle);
        if (area < 1e-9f) return;

        var normal = across / area;
        var plane = new ShapeError();
        plane.Add(normal, -Vector3.Dot(normal, pa), weight);
        var gradient = new LookError();
        Vector3 towardB = Vector3.Cross(ac, normal) / area, towardC = Vector3.Cross(normal, ab) / area;
        for (int i = 0; i < Values; i++)
        {
            float atA = Value(a, i);
            var slope = towardB * (Value(b, i) - atA) + towardC * (Value(c, i) - atA);
            gradient.Add(i, slope, atA - Vector3.Dot(slope, pa), weight);
        }
        for (int i = triangle; i < triangle + 3; i++)
        {
            shape[PointOf(triangles[i])].Add(plane);
            look[triangles[i]].Add(gradient);

            // A seam is held by a plane that stands on it.
            int from = PointOf(triangles[i]), to = PointOf(triangles[i == triangle + 2 ? triangle : i + 1]);
            if (!seams.Contains((Math.Min(from, to), Math.Max(from, to)))) continue;
            var edge = points[to] - points[from];
            var wall = Vector3.Normalize(Vector3.Cross(edge, normal));
            if (!float.IsFinite(wall.X)) continue;
            float hold = edge.LengthSquared() * SeamWeight * weight / area;
            shape[from].Add(wall, -Vector3.Dot(wall, points[from]), hold);
            shape[to].Add(wall, -Vector3.Dot(wall, points[from]), hold);
        }
    }

    static float Value(in ClayCorner corner, int i) =>
        i < 3 ? corner.Colour[i] * PaintWeight : i < 6 ? corner.Normal[i - 3] * SlopeWeight : corner.Open * PaintWeight;

    /// <summary>Looks for the cheapest move that costs more than those already tried in vain.</summary>
    void MakePlan(int point, double tried = double.MinValue)
    {
        var best = new Plan(point, -1, double.MaxValue);
        foreach (int triangle in trianglesAt[point])
        {
            // Each neighbour comes next in exactly one triangle.
            int onto = Next(triangle, point);
            double error = Error(point, onto);
            if (error < best.Error && error > tried) best = new(point, onto, error);
        }
        Follow(best);
    }

    void Follow(Plan plan)
    {
        plans[plan.Point] = plan;
        if (plan.Onto >= 0) queue.Enqueue(plan, plan.Error);
    }

    /// <summary>The point that follows another one around a triangle.</summary>
    int Next(int triangle, int point) =>
        PointOf(triangles[triangle]) == point ? PointOf(triangles[triangle + 1])
        : PointOf(triangles[triangle + 1]) == point ? PointOf(triangles[triangle + 2])
        : PointOf(triangles[triangle]);

    double Error(int point, int onto)
    {
        Span<(int From, int To)> moves = stackalloc (int, int)[2];
        if (!Moves(point, onto, moves, out int count)) return double.MaxValue;
        var p = points[onto];
        double error = shape[point].At(p);
        for (int i = 0; i < count; i++) error += look[moves[i].From].At(p, corners[moves[i].To]);
        return error;
    }

    /// <summary>
    /// Which corner each corner of a point becomes when the point moves onto a neighbour. False when that would tear
    /// a seam.
    /// </summary>
    bool Moves(int point, int onto, Span<(int From, int To)> moves, out int count)
    {
        count = 0;
        foreach (int triangle in trianglesAt[point])
        {
            int from = -1, to = -1;
            for (int i = triangle; i < triangle + 3; i++)
            {
                if (PointOf(triangles[i]) == point) from = triangles[i];
                if (PointOf(triangles[i]) == onto) to = triangles[i];
            }
            if (to < 0) continue;
            if (count == 2) return false;
            moves[count++] = (from, to);
        }
        if (count < 2) return false;
        if (moves[0].From == moves[1].From)
        {
            if (moves[0].To != moves[1].To) return false;
            count = 1;
        }
        foreach (int triangle in trianglesAt[point])
            for (int i = triangle; i < triangle + 3; i++)
                if (PointOf(triangles[i]) == point && triangles[i] != moves[0].From && triangles[i] != moves[count - 1].From) return false;
        return true;
    }

    bool Collapse(int point, int onto)
    {
        Span<(int From, int To)> moves = stackalloc (int, int)[2];
        if (!Moves(point, onto, moves, out int count) || Folds(point, onto)) return false;

        foreach (int triangle in trianglesAt[point])
        {
            int at = -1;
            bool vanishes = false;
            for (int i = triangle; i < triangle + 3; i++)
            {
                if (PointOf(triangles[i]) == point) at = i;
                vanishes |= PointOf(triangles[i]) == onto;
            }
            if (vanishes)
            {
                for (int i = triangle; i < triangle + 3; i++)
                {
                    int corner = PointOf(triangles[i]);
                    if (corner != point) trianglesAt[corner].Remove(triangle);
                }
                triangles.AsSpan(triangle, 3).Fill(-1);
                Triangles--;
                continue;
            }
            triangles[at] = triangles[at] == moves[0].From ? moves[0].To : moves[1].To;
            trianglesAt[onto].Add(triangle);
        }
        trianglesAt[point].Clear();
        plans[point] = default;
        shape[onto].Add(shape[point]);
        for (int i = 0; i < count; i++) look[moves[i].To].Add(look[moves[i].From]);

        MakePlan(onto);
        foreach (int triangle in trianglesAt[onto])
        {
            // For a neighbour little has changed: it may have lost its aim or got a better one.
            int neighbour = Next(triangle, onto);
            if (plans[neighbour].Onto == point || plans[neighbour].Onto < 0) MakePlan(neighbour);
            else if (Error(neighbour, onto) is var error && error < plans[neighbour].Error) Follow(new(neighbour, onto, error));
        }
        return true;
    }

    /// <summary>Whether the surface would fold over or touch itself when a point moves onto a neighbour.</summary>
    bool Folds(int point, int onto)
    {
        int common = 0;
        foreach (int triangle in trianglesAt[point])
        {
            int next = Next(triangle, point), last = Next(triangle, next);
            if (IsNeighbour(onto, next)) common++;
            if (next == onto || last == onto) continue;

            var normal = Vector3.Cross(points[next] - points[onto], points[last] - points[onto]);
            var meant = corners[triangles[triangle]].Normal + corners[triangles[triangle + 1]].Normal + corners[triangles[triangle + 2]].Normal;
            if (Vector3.Dot(normal, meant) <= 0.3f * normal.Length() * meant.Length()) return true;
        }
        return common != 2;
    }

    bool IsNeighbour(int point, int other)
    {
        if (point == other) return false;
        foreach (int triangle in trianglesAt[point])
            for (int i = triangle; i < triangle + 3; i++)
                if (PointOf(triangles[i]) == other) return true;
        return false;
    }

    /// <summary>The sum of squared distances to planes, as a function of the point.</summary>
    struct ShapeError
    {
        double xx, xy, xz, yy, yz, zz, x, y, z, rest;

        public void Add(Vector3 normal, float offset, float weight)
        {
            double nx = normal.X, ny = normal.Y, nz = normal.Z, d = offset;
            xx += weight * nx * nx; xy += weight * nx * ny; xz += weight * nx * nz;
            yy += weight * ny * ny; yz += weight * ny * nz; zz += weight * nz * nz;
            x += weight * nx * d; y += weight * ny * d; z += weight * nz * d; rest += weight * d * d;
        }

        public void Add(in ShapeError o)
        {
            xx += o.xx; xy += o.xy; xz += o.xz; yy += o.yy; yz += o.yz; zz += o.zz;
            x += o.x; y += o.y; z += o.z; rest += o.rest;
        }

        public readonly double At(Vector3 p) =>
            p.X * (xx * p.X + 2 * (xy * p.Y + xz * p.Z + x)) + p.Y * (yy * p.Y + 2 * (yz * p.Z + y)) + p.Z * (zz * p.Z + 2 * z) + rest;
    }

    /// <summary>The same for colour and normal, which change evenly over each triangle.</summary>
    struct LookError
    {
        ShapeError squares;
        Slopes slopes;
        float weight;

        public void Add(int value, Vector3 slope, float offset, float area)
        {
            squares.Add(slope, offset, area);
            slopes[value] += new Vector4(slope, offset) * area;
            if (value == 0) weight += area;
        }

        public void Add(in LookError o)
        {
            squares.Add(o.squares);
            for (int i = 0; i < Values; i++) slopes[i] += o.slopes[i];
            weight += o.weight;
        }

        public readonly double At(Vector3 p, in ClayCorner corner)
        {
            double error = squares.At(p);
            for (int i = 0; i < Values; i++)
            {
                float value = Value(corner, i);
                error += value * (weight * value - 2 * Vector4.Dot(slopes[i], new(p, 1)));
            }
            return error;
        }
    }

    [InlineArray(Values)]
    struct Slopes
    {
        Vector4 first;
    }
}
