using System.Runtime.CompilerServices;

namespace Tumbletray.Engine;

/// <summary>
/// Simplifies a closed mesh. It removes one point at a time, always the one that changes shape, paint and shading least. Seams stay: a
/// point on a seam only moves along it.
/// </summary>
sealed class ClaySimplifier
{
    /// <summary>
    /// The weights of colours and normals: the distance that counts as much as a difference of 1 in one of their components.
    /// </summary>
    const float ColourWeight = 0.10f, NormalWeight = 0.05f;

    /// <summary>Three values for the colour, three for the normal and one for the sky.</summary>
    const int ValuesPerCorner = 7;

    readonly Vector3[] points;
    readonly ClayCorner[] corners;

    // A triangle has three slots in a row. Each slot has a corner and its point, and a link to the next slot of the same point.
    // When a triangle is removed, the corners in its slots become -1.
    readonly int[] cornerInSlot;
    readonly int[] pointInSlot;
    readonly int[] nextSlot;
    readonly int[] firstSlot;

    readonly QuadricError[] shapeErrors;
    readonly LookError[] lookErrors;
    readonly EdgeCollapse[] collapses;
    readonly PriorityQueue<EdgeCollapse, double> queue = new();

    /// <summary>The cheapest way to remove a point: moving it onto a neighbour, the target. It is -1 if the point can't move.</summary>
    readonly record struct EdgeCollapse(int Point, int Target, double Error);

    /// <summary>
    /// The corners of a point, and those of its neighbour that replace them when the point moves there. Along a seam, each side has its own
    /// pair of an old and a new corner. Elsewhere both pairs are the same.
    /// </summary>
    readonly record struct CornerMove(int OldCorner, int NewCorner, int OtherOldCorner, int OtherNewCorner);

    public int TriangleCount { get; private set; }

    /// <param name="triangles">Three indices of corners for each triangle.</param>
    /// <param name="seams">The edges that are seams, by their two points, each with the difference in colour across it.</param>
    public ClaySimplifier(Vector3[] points, ClayCorner[] corners, int[] triangles, Dictionary<(int, int), float> seams)
    {
        this.points = points;
        this.corners = corners;
        cornerInSlot = triangles;
        pointInSlot = Array.ConvertAll(triangles, corner => corners[corner].Point);
        nextSlot = new int[triangles.Length];
        firstSlot = new int[points.Length];
        Array.Fill(firstSlot, -1);
        for (int i = 0; i < triangles.Length; i++) Link(i);

        TriangleCount = triangles.Length / 3;
        shapeErrors = new QuadricError[points.Length];
        lookErrors = new LookError[corners.Length];
        collapses = new EdgeCollapse[points.Length];
        for (int i = 0; i < triangles.Length; i += 3) AddErrors(i, seams);
        for (int i = 0; i < points.Length; i++) PlanCollapse(i);
    }

    /// <summary>
    /// Leaves at most <paramref name="maxTriangles"/> triangles, and fewer as long as the error is below <paramref name="invisibleError"/>.
    /// </summary>
    public void Simplify(int maxTriangles, double invisibleError)
    {
        while (queue.TryPeek(out var collapse, out _) && (TriangleCount > maxTriangles || collapse.Error < invisibleError))
        {
            queue.Dequeue();
            bool isOutdated = collapse != collapses[collapse.Point];
            if (!isOutdated && !TryCollapse(collapse.Point, collapse.Target)) PlanCollapse(collapse.Point, collapse.Error);
        }
    }

    /// <summary>The remaining triangles, with three corners each.</summary>
    public IEnumerable<int> RemainingCorners() => cornerInSlot.Where(corner => corner >= 0);

    static int NextInTriangle(int slot) => slot % 3 == 2 ? slot - 2 : slot + 1;

    static int PreviousInTriangle(int slot) => slot % 3 == 0 ? slot + 2 : slot - 1;

    void Link(int slot)
    {
        nextSlot[slot] = firstSlot[pointInSlot[slot]];
        firstSlot[pointInSlot[slot]] = slot;
    }

    /// <summary>Returns this slot or the next one of the same point that is still in use; -1 if there is none.</summary>
    int SkipRemoved(int slot)
    {
        while (slot >= 0 && cornerInSlot[slot] < 0) slot = nextSlot[slot];
        return slot;
    }

    int FirstSlot(int point) => SkipRemoved(firstSlot[point]);

    int NextSlot(int slot) => SkipRemoved(nextSlot[slot]);

    /// <summary>Adds the errors that moving the points of a triangle would cause.</summary>
    /// <param name="triangle">The first of its three slots.</param>
    void AddErrors(int triangle, Dictionary<(int, int), float> seams)
    {
        ClayCorner a = corners[cornerInSlot[triangle]], b = corners[cornerInSlot[triangle + 1]], c = corners[cornerInSlot[triangle + 2]];
        var pa = points[a.Point];
        Vector3 ab = points[b.Point] - pa, ac = points[c.Point] - pa;
        var cross = Vector3.Cross(ab, ac);
        float area = cross.Length();
        if (area < 1e-9f) return;

        // Surfaces deep in a hollow are hardly visible, so they count less.
        float visibility = 0.05f + (a.SkyVisibility + b.SkyVisibility + c.SkyVisibility) / 3, weight = area * visibility;
        var normal = cross / area;
        var plane = new QuadricError();
        plane.Add(normal, -Vector3.Dot(normal, pa), weight);
        var look = new LookError();
        // The gradients of the barycentric coordinates of b and c
        Vector3 gradientB = Vector3.Cross(ac, normal) / area, gradientC = Vector3.Cross(normal, ab) / area;
        for (int i = 0; i < ValuesPerCorner; i++)
        {
            float atA = Value(a, i);
            var slope = gradientB * (Value(b, i) - atA) + gradientC * (Value(c, i) - atA);
            look.Add(i, slope, atA - Vector3.Dot(slope, pa), weight);
        }
        for (int i = triangle; i < triangle + 3; i++)
        {
            int from = pointInSlot[i], to = pointInSlot[NextInTriangle(i)];
            shapeErrors[from].Add(plane);
            lookErrors[cornerInSlot[i]].Add(look);

            // Each seam is held by a plane at right angles to the surface, so that eyes and smiles keep their shape.
            if (!seams.TryGetValue((Math.Min(from, to), Math.Max(from, to)), out float contrast)) continue;
            var edge = points[to] - points[from];
            var seamNormal = Vector3.Normalize(Vector3.Cross(edge, normal));
            float seamWeight = edge.Length() * (0.1f + contrast) * visibility;
            shapeErrors[from].Add(seamNormal, -Vector3.Dot(seamNormal, points[from]), seamWeight);
            shapeErrors[to].Add(seamNormal, -Vector3.Dot(seamNormal, points[from]), seamWeight);
        }
    }

    static float Value(in ClayCorner corner, int i) => i switch
    {
        < 3 => corner.Colour[i] * ColourWeight,
        < 6 => corner.Normal[i - 3] * NormalWeight,
        _ => corner.SkyVisibility * ColourWeight,
    };

    /// <summary>Finds the cheapest move of a point. Moves up to the cost <paramref name="failedError"/> have already failed.</summary>
    void PlanCollapse(int point, double failedError = double.MinValue)
    {
        var best = new EdgeCollapse(point, -1, double.MaxValue);
        for (int slot = FirstSlot(point); slot >= 0; slot = NextSlot(slot))
        {
            int target = pointInSlot[NextInTriangle(slot)];
            double error = Error(point, target, best.Error);
            if (error < best.Error && error > failedError) best = new(point, target, error);
        }
        Enqueue(best);
    }

    void Enqueue(EdgeCollapse collapse)
    {
        collapses[collapse.Point] = collapse;
        if (collapse.Target >= 0) queue.Enqueue(collapse, collapse.Error);
    }

    /// <summary>Returns the cost of a move. Above <paramref name="limit"/> it needn't be exact.</summary>
    double Error(int point, int target, double limit)
    {
        var p = points[target];
        double error = shapeErrors[point].Evaluate(p);
        if (error >= limit || !CanMove(point, target, out var move)) return double.MaxValue;
        error += lookErrors[move.OldCorner].Evaluate(p, corners[move.NewCorner]);
        return move.OtherOldCorner == move.OldCorner ? error : error + lookErrors[move.OtherOldCorner].Evaluate(p, corners[move.OtherNewCorner]);
    }

    /// <summary>Whether a point can move onto a neighbour without tearing a seam.</summary>
    bool CanMove(int point, int target, out CornerMove move)
    {
        move = new(-1, -1, -1, -1);
        for (int slot = FirstSlot(point); slot >= 0; slot = NextSlot(slot))
        {
            int after = NextInTriangle(slot), before = PreviousInTriangle(slot);
            if (pointInSlot[after] == target) move = move with { OldCorner = cornerInSlot[slot], NewCorner = cornerInSlot[after] };
            else if (pointInSlot[before] == target) move = move with { OtherOldCorner = cornerInSlot[slot], OtherNewCorner = cornerInSlot[before] };
        }
        // A seam that ends at this point has to keep its length. It has two corners at the neighbour, but only one here.
        if (move.OldCorner == move.OtherOldCorner && move.NewCorner != move.OtherNewCorner) return false;
        // Any other corner belongs to a seam that doesn't lead to the neighbour.
        for (int slot = FirstSlot(point); slot >= 0; slot = NextSlot(slot))
            if (cornerInSlot[slot] != move.OldCorner && cornerInSlot[slot] != move.OtherOldCorner) return false;
        return true;
    }

    bool TryCollapse(int point, int target)
    {
        if (!CanMove(point, target, out var move) || WouldFold(point, target)) return false;

        for (int slot = FirstSlot(point), next; slot >= 0; slot = next)
        {
            next = NextSlot(slot); // found first, because Link changes it
            if (pointInSlot[NextInTriangle(slot)] == target || pointInSlot[PreviousInTriangle(slot)] == target)
            {
                cornerInSlot.AsSpan(slot - slot % 3, 3).Fill(-1);
                TriangleCount--;
                continue;
            }
            cornerInSlot[slot] = cornerInSlot[slot] == move.OldCorner ? move.NewCorner : move.OtherNewCorner;
            pointInSlot[slot] = target;
            Link(slot);
        }
        firstSlot[point] = -1;
        collapses[point] = default; // outdates the point's entries in the queue
        shapeErrors[target].Add(shapeErrors[point]);
        lookErrors[move.NewCorner].Add(lookErrors[move.OldCorner]);
        if (move.OtherOldCorner != move.OldCorner) lookErrors[move.OtherNewCorner].Add(lookErrors[move.OtherOldCorner]);

        PlanCollapse(target);
        for (int slot = FirstSlot(target); slot >= 0; slot = NextSlot(slot))
        {
            // Little has changed for a neighbour: it may have lost its target or got a better one.
            int neighbour = pointInSlot[NextInTriangle(slot)];
            var collapse = collapses[neighbour];
            if (collapse.Target == point || collapse.Target < 0)
            {
                PlanCollapse(neighbour);
                continue;
            }
            double error = Error(neighbour, target, collapse.Error);
            if (error < collapse.Error) Enqueue(new(neighbour, target, error));
        }
        return true;
    }

    /// <summary>Whether the surface would fold over or touch itself when a point moves onto a neighbour.</summary>
    bool WouldFold(int point, int target)
    {
        int commonNeighbours = 0;
        for (int slot = FirstSlot(point); slot >= 0; slot = NextSlot(slot))
        {
            int after = NextInTriangle(slot), before = PreviousInTriangle(slot), nextPoint = pointInSlot[after], previousPoint = pointInSlot[before];
            if (AreNeighbours(target, nextPoint)) commonNeighbours++;
            if (nextPoint == target || previousPoint == target) continue;

            var normal = Vector3.Cross(points[nextPoint] - points[target], points[previousPoint] - points[target]);
            var oldNormal = corners[cornerInSlot[slot]].Normal + corners[cornerInSlot[after]].Normal + corners[cornerInSlot[before]].Normal;
            if (Vector3.Dot(normal, oldNormal) <= 0.3f * normal.Length() * oldNormal.Length()) return true;
        }
        // On a closed surface, two neighbours have two others in common. With more, the surface would touch itself after the move.
        return commonNeighbours != 2;
    }

    bool AreNeighbours(int point, int other)
    {
        for (int slot = FirstSlot(point); slot >= 0; slot = NextSlot(slot))
            if (pointInSlot[NextInTriangle(slot)] == other) return true;
        return false;
    }

    /// <summary>
    /// A weighted sum of squares, as a function of a point: of its distances to planes or, in <see cref="LookError"/>, of other values that
    /// change linearly.
    /// </summary>
    struct QuadricError
    {
        double xx, xy, xz, yy, yz, zz, x, y, z, constant;

        public void Add(Vector3 normal, float offset, float weight)
        {
            double nx = normal.X, ny = normal.Y, nz = normal.Z, d = offset;
            xx += weight * nx * nx; xy += weight * nx * ny; xz += weight * nx * nz;
            yy += weight * ny * ny; yz += weight * ny * nz; zz += weight * nz * nz;
            x += weight * nx * d; y += weight * ny * d; z += weight * nz * d; constant += weight * d * d;
        }

        public void Add(in QuadricError o)
        {
            xx += o.xx; xy += o.xy; xz += o.xz; yy += o.yy; yz += o.yz; zz += o.zz;
            x += o.x; y += o.y; z += o.z; constant += o.constant;
        }

        public readonly double Evaluate(Vector3 p) =>
            p.X * (xx * p.X + 2 * (xy * p.Y + xz * p.Z + x)) + p.Y * (yy * p.Y + 2 * (yz * p.Z + y)) + p.Z * (zz * p.Z + 2 * z) + constant;
    }

    /// <summary>The sum of squared differences in colour, normal and sky, which change linearly over each triangle.</summary>
    struct LookError
    {
        QuadricError squares;

        /// <summary>For each value, the weighted sums of its gradient (x, y, z) and of its offset (w).</summary>
        Slopes slopes;

        float totalWeight;

        public void Add(int value, Vector3 slope, float offset, float weight)
        {
            squares.Add(slope, offset, weight);
            slopes[value] += new Vector4(slope, offset) * weight;
            // All values of a triangle share its weight, so it counts once.
            if (value == 0) totalWeight += weight;
        }

        public void Add(in LookError o)
        {
            squares.Add(o.squares);
            for (int i = 0; i < ValuesPerCorner; i++) slopes[i] += o.slopes[i];
            totalWeight += o.totalWeight;
        }

        public readonly double Evaluate(Vector3 p, in ClayCorner corner)
        {
            // Sums up (t - value)² over all triangles, where t is what a triangle's gradient gives at this point. "squares" has the sum of t².
            double error = squares.Evaluate(p);
            for (int i = 0; i < ValuesPerCorner; i++)
            {
                float value = Value(corner, i);
                error += value * (totalWeight * value - 2 * Vector4.Dot(slopes[i], new(p, 1)));
            }
            return error;
        }
    }

    [InlineArray(ValuesPerCorner)]
    struct Slopes
    {
        Vector4 first;
    }
}
