using System.Runtime.CompilerServices;

namespace Tumbletray.Engine;

/// <summary>
/// Simplifies a closed mesh. It removes one point at a time, always the one that changes shape, paint and shading least. Seams stay: a
/// point on a seam only moves along it.
/// </summary>
sealed class ClayReducer
{
    /// <summary>
    /// The weights of colours and normals: the distance that counts as much as a difference of 1 in one of their components.
    /// </summary>
    const float PaintWeight = 0.10f, SlopeWeight = 0.05f;

    /// <summary>Three values for the colour, three for the normal and one for the sky.</summary>
    const int Values = 7;

    readonly Vector3[] points;
    readonly ClayCorner[] corners;

    // A triangle has three places in a row. Each place has a corner and its point, and a link to the next place of the same point.
    readonly int[] cornerAt;
    readonly int[] pointAt;
    readonly int[] nextPlace;
    readonly int[] firstPlace;

    readonly ShapeError[] shape;
    readonly LookError[] look;
    readonly Plan[] plans;
    readonly PriorityQueue<Plan, double> queue = new();

    /// <summary>The cheapest way to remove a point: moving it onto a neighbour.</summary>
    readonly record struct Plan(int Point, int Onto, double Error);

    /// <summary>The change of corners when a point moves: they become corners of its neighbour.</summary>
    readonly record struct Move(int From, int To, int OtherFrom, int OtherTo);

    public int Triangles { get; private set; }

    public ClayReducer(Vector3[] points, ClayCorner[] corners, int[] triangles, Dictionary<(int, int), float> seams)
    {
        this.points = points;
        this.corners = corners;
        cornerAt = triangles;
        pointAt = Array.ConvertAll(triangles, corner => corners[corner].Point);
        nextPlace = new int[triangles.Length];
        firstPlace = new int[points.Length];
        Array.Fill(firstPlace, -1);
        for (int i = 0; i < triangles.Length; i++) Link(i);

        Triangles = triangles.Length / 3;
        shape = new ShapeError[points.Length];
        look = new LookError[corners.Length];
        plans = new Plan[points.Length];
        for (int i = 0; i < triangles.Length; i += 3) Weigh(i, seams);
        for (int i = 0; i < points.Length; i++) MakePlan(i);
    }

    /// <summary>
    /// Leaves at most <paramref name="most"/> triangles, and fewer as long as the error is below <paramref name="invisible"/>.
    /// </summary>
    public void Reduce(int most, double invisible)
    {
        while (queue.TryPeek(out var plan, out _) && (Triangles > most || plan.Error < invisible))
        {
            queue.Dequeue();
            // Outdated plans stay in the queue until they are skipped here.
            if (plan == plans[plan.Point] && !Collapse(plan.Point, plan.Onto)) MakePlan(plan.Point, plan.Error);
        }
    }

    /// <summary>The remaining triangles, with three corners each.</summary>
    public IEnumerable<int> Left() => cornerAt.Where(corner => corner >= 0);

    static int After(int place) => place % 3 == 2 ? place - 2 : place + 1;

    static int Before(int place) => place % 3 == 0 ? place + 2 : place - 1;

    void Link(int place)
    {
        nextPlace[place] = firstPlace[pointAt[place]];
        firstPlace[pointAt[place]] = place;
    }

    /// <summary>Returns this place or the next one of the same point that is still in use; -1 if there is none.</summary>
    int InUse(int place)
    {
        while (place >= 0 && cornerAt[place] < 0) place = nextPlace[place];
        return place;
    }

    int First(int point) => InUse(firstPlace[point]);

    int Next(int place) => InUse(nextPlace[place]);

    void Weigh(int triangle, Dictionary<(int, int), float> seams)
    {
        ClayCorner a = corners[cornerAt[triangle]], b = corners[cornerAt[triangle + 1]], c = corners[cornerAt[triangle + 2]];
        Vector3 pa = points[a.Point], ab = points[b.Point] - pa, ac = points[c.Point] - pa, across = Vector3.Cross(ab, ac);
        float area = across.Length();
        if (area < 1e-9f) return;

        // Surfaces deep in a corner are hardly visible, so they count less.
        float sight = 0.05f + (a.Open + b.Open + c.Open) / 3, weight = area * sight;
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
            int from = pointAt[i], to = pointAt[After(i)];
            shape[from].Add(plane);
            look[cornerAt[i]].Add(gradient);

            // Each seam is held by a plane at right angles to the surface, so that eyes and smiles keep their shape.
            if (!seams.TryGetValue((Math.Min(from, to), Math.Max(from, to)), out float contrast)) continue;
            var edge = points[to] - points[from];
            var wall = Vector3.Normalize(Vector3.Cross(edge, normal));
            float hold = edge.Length() * (0.1f + contrast) * sight;
            shape[from].Add(wall, -Vector3.Dot(wall, points[from]), hold);
            shape[to].Add(wall, -Vector3.Dot(wall, points[from]), hold);
        }
    }

    static float Value(in ClayCorner corner, int i) =>
        i < 3 ? corner.Colour[i] * PaintWeight : i < 6 ? corner.Normal[i - 3] * SlopeWeight : corner.Open * PaintWeight;

    /// <summary>Finds the cheapest move of a point. Moves up to the cost <paramref name="tried"/> have already failed.</summary>
    void MakePlan(int point, double tried = double.MinValue)
    {
        var best = new Plan(point, -1, double.MaxValue);
        for (int place = First(point); place >= 0; place = Next(place))
        {
            int onto = pointAt[After(place)];
            double error = Error(point, onto, best.Error);
            if (error < best.Error && error > tried) best = new(point, onto, error);
        }
        Follow(best);
    }

    void Follow(Plan plan)
    {
        plans[plan.Point] = plan;
        if (plan.Onto >= 0) queue.Enqueue(plan, plan.Error);
    }

    /// <summary>Returns the cost of a move. Above <paramref name="limit"/> it needn't be exact.</summary>
    double Error(int point, int onto, double limit)
    {
        var p = points[onto];
        double error = shape[point].At(p);
        if (error >= limit || !CanMove(point, onto, out var move)) return double.MaxValue;
        error += look[move.From].At(p, corners[move.To]);
        return move.OtherFrom == move.From ? error : error + look[move.OtherFrom].At(p, corners[move.OtherTo]);
    }

    /// <summary>Whether a point can move onto a neighbour without tearing a seam.</summary>
    bool CanMove(int point, int onto, out Move move)
    {
        move = new(-1, -1, -1, -1);
        for (int place = First(point); place >= 0; place = Next(place))
        {
            int after = After(place), before = Before(place);
            if (pointAt[after] == onto) move = move with { From = cornerAt[place], To = cornerAt[after] };
            else if (pointAt[before] == onto) move = move with { OtherFrom = cornerAt[place], OtherTo = cornerAt[before] };
        }
        if (move.From == move.OtherFrom && move.To != move.OtherTo) return false;
        for (int place = First(point); place >= 0; place = Next(place))
            if (cornerAt[place] != move.From && cornerAt[place] != move.OtherFrom) return false;
        return true;
    }

    bool Collapse(int point, int onto)
    {
        if (!CanMove(point, onto, out var move) || Folds(point, onto)) return false;

        for (int place = First(point), next; place >= 0; place = next)
        {
            next = Next(place);
            if (pointAt[After(place)] == onto || pointAt[Before(place)] == onto)
            {
                cornerAt.AsSpan(place - place % 3, 3).Fill(-1);
                Triangles--;
                continue;
            }
            cornerAt[place] = cornerAt[place] == move.From ? move.To : move.OtherTo;
            pointAt[place] = onto;
            Link(place);
        }
        firstPlace[point] = -1;
        plans[point] = default;
        shape[onto].Add(shape[point]);
        look[move.To].Add(look[move.From]);
        if (move.OtherFrom != move.From) look[move.OtherTo].Add(look[move.OtherFrom]);

        MakePlan(onto);
        for (int place = First(onto); place >= 0; place = Next(place))
        {
            // Little has changed for a neighbour: it may have lost its target or got a better one.
            int neighbour = pointAt[After(place)];
            var plan = plans[neighbour];
            if (plan.Onto == point || plan.Onto < 0) MakePlan(neighbour);
            else if (Error(neighbour, onto, plan.Error) is var error && error < plan.Error) Follow(new(neighbour, onto, error));
        }
        return true;
    }

    /// <summary>Whether the surface would fold over or touch itself when a point moves onto a neighbour.</summary>
    bool Folds(int point, int onto)
    {
        int common = 0;
        for (int place = First(point); place >= 0; place = Next(place))
        {
            int after = After(place), before = Before(place), next = pointAt[after], last = pointAt[before];
            if (AreNeighbours(onto, next)) common++;
            if (next == onto || last == onto) continue;

            var normal = Vector3.Cross(points[next] - points[onto], points[last] - points[onto]);
            var meant = corners[cornerAt[place]].Normal + corners[cornerAt[after]].Normal + corners[cornerAt[before]].Normal;
            if (Vector3.Dot(normal, meant) <= 0.3f * normal.Length() * meant.Length()) return true;
        }
        return common != 2;
    }

    bool AreNeighbours(int point, int other)
    {
        for (int place = First(point); place >= 0; place = Next(place))
            if (pointAt[After(place)] == other) return true;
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

    /// <summary>The same for colour and normal, which change linearly over each triangle.</summary>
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
