using System.Collections.Concurrent;

namespace Tumbletray.Engine;

/// <summary>The value of a recipe at one point: the distance to the surface, negative inside, and the paint.</summary>
public readonly record struct ClaySample(float Distance, Vector3 Colour);

/// <summary>
/// A shape, described by a signed distance function: the recipe. Simple pieces are created with the static methods, placed with
/// <see cref="Move"/> and <see cref="Turn"/>, joined with <see cref="Add"/> (hard seam) or <see cref="Blend"/> (soft seam) and
/// painted with <see cref="Paint"/>. Models fit into a sphere of radius 1, with x to the right, y up and z toward the viewer,
/// and show their front to the viewer.
/// <para>
/// A distance function of your own may return less than the true distance, but not more. When in doubt, give <see cref="Solid"/> a scale of 0.7 or so.
/// </para>
/// </summary>
public sealed class Clay
{
    readonly Func<Vector3, ClaySample> sample;
    readonly Func<Vector3, float> distance;

    /// <summary>
    /// Returns the part that matters within a sphere, or null if that is everything. Each picture asks thousands of times, and copies of
    /// unchanged pieces would keep the garbage collector busy.
    /// </summary>
    readonly Func<Vector3, float, Clay?> partWithin;

    /// <summary>The pieces of a union, in one flat list. Nesting them would make long recipes too deep.</summary>
    readonly Clay[]? pieces;

    public Clay(Func<Vector3, ClaySample> sample) : this(sample, p => sample(p).Distance)
    {
    }

    Clay(Func<Vector3, ClaySample> sample, Func<Vector3, float> distance, Func<Vector3, float, Clay?>? partWithin = null, Clay[]? pieces = null)
    {
        this.sample = sample;
        this.distance = distance;
        this.partWithin = partWithin ?? (static (_, _) => null);
        this.pieces = pieces;
    }

    /// <summary>The build of the code that holds the recipe; null if unknown. As long as it is the same, so is the recipe.</summary>
    internal Guid? CodeVersion { get; private init; }

    public ClaySample Sample(Vector3 p) => sample(p);

    /// <summary>Returns only the distance, which is much faster than <see cref="Sample"/> for painted clay.</summary>
    public float Distance(Vector3 p) => distance(p);

    /// <summary>
    /// Returns the same clay for points within a sphere, without the pieces that don't matter there. Call it before evaluating many points
    /// close together, because most of a recipe drops out.
    /// </summary>
    public Clay Prune(Vector3 centre, float radius) => partWithin(centre, radius) ?? this;

    public static Vector3 Colour(uint rgb) => new Vector3((rgb >> 16) & 255, (rgb >> 8) & 255, rgb & 255) / 255f;

    /// <summary>Replaces a missing or failing recipe. It is pink, so that nobody overlooks it.</summary>
    public static Clay Placeholder => Ball(0.5f, 0xFF00C8);

    /// <summary>Returns directions spread evenly over a sphere, from the top to the bottom.</summary>
    public static Vector3[] SphereDirections(int count) => [.. Enumerable.Range(0, count).Select(i =>
    {
        const float goldenAngle = 2.39996323f;
        float y = 1 - (2 * i + 1f) / count, radius = MathF.Sqrt(1 - y * y);
        var (sin, cos) = MathF.SinCos(i * goldenAngle);
        return new Vector3(radius * cos, y, radius * sin);
    })];

    /// <summary>Creates a recipe when it is first needed, so that a collection costs only what is used of it.</summary>
    public static Clay Deferred(Func<Clay> recipe)
    {
        var deferred = new DeferredRecipe(recipe);
        return new(p => deferred.Value.sample(p), p => deferred.Value.distance(p), (centre, radius) => deferred.Value.Prune(centre, radius))
        {
            CodeVersion = recipe.Method.Module.ModuleVersionId,
        };
    }

    /// <summary>Frees the recipes that <see cref="Deferred"/> has created. They are created again when needed.</summary>
    internal static void ReleaseDeferred()
    {
        while (DeferredRecipe.Created.TryTake(out var recipe)) recipe.Release();
    }

    /// <summary>A recipe that is created on first use and kept until the next <see cref="ReleaseDeferred"/>.</summary>
    sealed class DeferredRecipe(Func<Clay> recipe)
    {
        public static readonly ConcurrentBag<DeferredRecipe> Created = [];

        volatile Clay? value;

        public Clay Value => value ?? Create();

        public void Release() => value = null;

        Clay Create()
        {
            lock (recipe)
            {
                if (value is { } existing) return existing;
                var clay = recipe();
                value = clay;
                Created.Add(this);
                return clay;
            }
        }
    }

    /// <summary>Creates a piece of one colour from a distance function.</summary>
    /// <param name="distanceScale">
    /// A factor for the distances. Formulas that aren't exact need one below 1: where a distance is overestimated, parts of the surface are lost.
    /// </param>
    public static Clay Solid(uint rgb, Func<Vector3, float> distance, float distanceScale = 1)
    {
        var colour = Colour(rgb);
        Func<Vector3, float> scaled = distanceScale == 1 ? distance : p => distance(p) * distanceScale;
        return new(p => new(scaled(p), colour), scaled);
    }

    public static Clay Ball(float radius, uint rgb) => Solid(rgb, p => p.Length() - radius);

    public static Clay Ellipsoid(float rx, float ry, float rz, uint rgb)
    {
        var r = new Vector3(rx, ry, rz);
        float smallest = MathF.Min(rx, MathF.Min(ry, rz));
        // Ellipsoids have no simple formula for the distance. This one is exact at the surface and close to it nearby.
        return Solid(rgb, p =>
        {
            float outer = (p / r).Length(), slope = (p / (r * r)).Length();
            return slope < 1e-6f ? -smallest : MathF.Max(outer * (outer - 1) / slope, -smallest);
        });
    }

    /// <summary>A box given by its half sizes; <paramref name="rounding"/> is the radius of its edges.</summary>
    public static Clay Box(float hx, float hy, float hz, float rounding, uint rgb)
    {
        var half = new Vector3(hx - rounding, hy - rounding, hz - rounding);
        return Solid(rgb, p =>
        {
            var q = Vector3.Abs(p) - half;
            return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - rounding;
        });
    }

    /// <summary>A rod with round ends, whose radius may change from one end to the other: the convex hull of two spheres.</summary>
    public static Clay Rod(Vector3 from, Vector3 to, float fromRadius, float toRadius, uint rgb)
    {
        float length = MathF.Max(Vector3.Distance(from, to), 1e-4f);
        var along = (to - from) / length;
        // Distances are measured at right angles to the slanted side, which shifts the nearest point on the axis.
        float taper = Math.Clamp((fromRadius - toRadius) / length, -0.99f, 0.99f), lean = taper / MathF.Sqrt(1 - taper * taper);
        return Solid(rgb, p =>
        {
            var q = p - from;
            float height = Vector3.Dot(q, along), asideSquared = MathF.Max(q.LengthSquared() - height * height, 0);
            float t = Math.Clamp(height - MathF.Sqrt(asideSquared) * lean, 0, length);
            return MathF.Sqrt((height - t) * (height - t) + asideSquared) - fromRadius + (fromRadius - toRadius) * (t / length);
        });
    }

    /// <summary>A rod through several points, for stalks, tails, handles and wires.</summary>
    public static Clay Tube(uint rgb, float radius, params Vector3[] points) => Solid(rgb, p =>
    {
        float nearestSquared = float.MaxValue;
        for (int i = 1; i < points.Length; i++)
        {
            var a = points[i - 1];
            var along = points[i] - a;
            float t = Math.Clamp(Vector3.Dot(p - a, along) / MathF.Max(along.LengthSquared(), 1e-9f), 0, 1);
            nearestSquared = MathF.Min(nearestSquared, (p - a - along * t).LengthSquared());
        }
        return MathF.Sqrt(nearestSquared) - radius;
    });

    /// <summary>A ring that lies flat, with y as its axis. <paramref name="tubeRadius"/> is half its thickness.</summary>
    public static Clay Ring(float radius, float tubeRadius, uint rgb) => Solid(rgb, p =>
        new Vector2(new Vector2(p.X, p.Z).Length() - radius, p.Y).Length() - tubeRadius);

    /// <summary>
    /// Returns the distance from a box, negative inside it. <paramref name="outside"/> is how far the point is beyond the box's sides along
    /// each axis.
    /// </summary>
    static float BoxDistance(Vector2 outside) => MathF.Min(MathF.Max(outside.X, outside.Y), 0) + Vector2.Max(outside, Vector2.Zero).Length();

    /// <summary>An upright cylinder, given by its radius and half its height.</summary>
    public static Clay Cylinder(float radius, float halfHeight, float rounding, uint rgb) => Solid(rgb, p =>
    {
        var d = new Vector2(new Vector2(p.X, p.Z).Length() - radius + rounding, MathF.Abs(p.Y) - halfHeight + rounding);
        return BoxDistance(d) - rounding;
    });

    /// <summary>An upright cone with flat ends.</summary>
    public static Clay Cone(float bottomRadius, float topRadius, float halfHeight, float rounding, uint rgb)
    {
        // The slanted side is nearer at right angles than horizontally, by the factor cosine.
        float lean = (topRadius - bottomRadius) / (2 * halfHeight), cosine = 1 / MathF.Sqrt(1 + lean * lean);
        return Solid(rgb, p =>
        {
            float side = (new Vector2(p.X, p.Z).Length() - (bottomRadius + (p.Y + halfHeight) * lean)) * cosine + rounding;
            var d = new Vector2(side, MathF.Abs(p.Y) - halfHeight + rounding);
            return BoxDistance(d) - rounding;
        });
    }

    /// <summary>A flat outline in x and y with a thickness in z. The outline may be concave but mustn't cross itself.</summary>
    public static Clay Plate(float halfThickness, float rounding, uint rgb, params Vector2[] outline) => Solid(rgb, p =>
    {
        var d = new Vector2(OutlineDistance(new(p.X, p.Y), outline) + rounding, MathF.Abs(p.Z) - halfThickness + rounding);
        return BoxDistance(d) - rounding;
    });

    /// <summary>
    /// An outline (x is the distance from the axis, y the height) rotated around the y axis, for vases, bottles and bells. The
    /// rounding is added outside the outline.
    /// </summary>
    public static Clay Lathe(float rounding, uint rgb, params Vector2[] outline) => Solid(rgb, p =>
        OutlineDistance(new(new Vector2(p.X, p.Z).Length(), p.Y), outline) - rounding);

    /// <summary>Returns the distance from an outline, negative inside.</summary>
    static float OutlineDistance(Vector2 p, Vector2[] corners)
    {
        float nearestSquared = float.MaxValue, sign = 1;
        for (int i = 0, j = corners.Length - 1; i < corners.Length; j = i, i++)
        {
            var edge = corners[j] - corners[i];
            var w = p - corners[i];
            nearestSquared = MathF.Min(nearestSquared, (w - edge * Math.Clamp(Vector2.Dot(w, edge) / edge.LengthSquared(), 0, 1)).LengthSquared());
            // Each edge to one side of the point, at its height, is a border between inside and outside.
            bool isAboveStart = p.Y >= corners[i].Y, isBelowEnd = p.Y < corners[j].Y, isLeft = edge.X * w.Y > edge.Y * w.X;
            if (isAboveStart && isBelowEnd && isLeft || !isAboveStart && !isBelowEnd && !isLeft) sign = -sign;
        }
        return sign * MathF.Sqrt(nearestSquared);
    }

    public Clay Move(float x, float y, float z)
    {
        var offset = new Vector3(x, y, z);
        return new(p => sample(p - offset), p => distance(p - offset),
            (centre, radius) => partWithin(centre - offset, radius)?.Move(x, y, z));
    }

    /// <summary>Rotates by degrees: first around z, then x, then y.</summary>
    public Clay Turn(float x, float y, float z)
    {
        const float degree = MathF.PI / 180;
        return Turn(Quaternion.Inverse(Quaternion.CreateFromYawPitchRoll(y * degree, x * degree, z * degree)));
    }

    /// <summary>Rotates the piece by looking up each point where it was before the rotation.</summary>
    /// <param name="inverse">The inverse rotation, which leads there.</param>
    Clay Turn(Quaternion inverse) => new(
        p => sample(Vector3.Transform(p, inverse)),
        p => distance(Vector3.Transform(p, inverse)),
        (centre, radius) => partWithin(Vector3.Transform(centre, inverse), radius)?.Turn(inverse));

    public Clay Scale(float factor) => Stretch(factor, factor, factor);

    /// <summary>Scales along the axes. Keep the factors within about 1 : 3, because the surface gets coarser beyond that.</summary>
    public Clay Stretch(float x, float y, float z)
    {
        var factors = new Vector3(x, y, z);
        float smallest = MathF.Min(x, MathF.Min(y, z));
        return new(
            p =>
            {
                var a = sample(p / factors);
                return a with { Distance = a.Distance * smallest };
            },
            p => distance(p / factors) * smallest,
            (centre, radius) => partWithin(centre / factors, radius / smallest)?.Stretch(x, y, z));
    }

    /// <summary>Expands a piece on all sides, which rounds its corners.</summary>
    public Clay Grow(float amount) => new(
        p =>
        {
            var a = sample(p);
            return a with { Distance = a.Distance - amount };
        },
        p => distance(p) - amount,
        (centre, radius) => partWithin(centre, radius)?.Grow(amount));

    /// <summary>Joins two pieces with a visible seam.</summary>
    public Clay Add(Clay other) => Union([.. pieces ?? [this], .. other.pieces ?? [other]]);

    /// <summary>Joins any number of pieces with visible seams.</summary>
    public static Clay Combine(params IEnumerable<Clay> pieces) => Union([.. pieces.SelectMany(static piece => piece.pieces ?? [piece])]);

    static Clay Union(Clay[] pieces) => pieces.Length == 1 ? pieces[0] : new(
        p =>
        {
            var nearest = pieces[0].Sample(p);
            for (int i = 1; i < pieces.Length; i++)
            {
                var piece = pieces[i].Sample(p);
                // Where two pieces are equally near, the later one's paint is visible.
                if (piece.Distance <= nearest.Distance) nearest = piece;
            }
            return nearest;
        },
        p =>
        {
            float nearest = float.MaxValue;
            foreach (var piece in pieces) nearest = MathF.Min(nearest, piece.distance(p));
            return nearest;
        },
        (centre, radius) => PartOfUnion(pieces, centre, radius), pieces);

    static Clay? PartOfUnion(Clay[] pieces, Vector3 centre, float radius)
    {
        const int maxOnStack = 256;
        Span<float> distances = pieces.Length <= maxOnStack ? stackalloc float[pieces.Length] : new float[pieces.Length];
        float nearest = float.MaxValue;
        for (int i = 0; i < pieces.Length; i++)
        {
            distances[i] = pieces[i].distance(centre);
            nearest = MathF.Min(nearest, distances[i]);
        }
        float limit = nearest + DistanceMargin(radius);
        int count = 0;
        foreach (float distance in distances)
            if (distance <= limit) count++;

        var parts = new Clay[count];
        int next = 0;
        for (int i = 0; i < pieces.Length; i++)
            if (distances[i] <= limit) parts[next++] = pieces[i].Prune(centre, radius);
        return parts.AsSpan().SequenceEqual(pieces) ? null : Union(parts);
    }

    /// <summary>
    /// How much the difference between two distances may change from the centre of a sphere to its edge. There is some margin for recipes
    /// with inexact distances.
    /// </summary>
    static float DistanceMargin(float radius) => 2.4f * radius;

    /// <summary>Joins two pieces with a smooth transition. <paramref name="softness"/> is its width.</summary>
    public Clay Blend(Clay other, float softness)
    {
        float SmoothMin(float a, float b, out float shareOfA)
        {
            shareOfA = Math.Clamp(0.5f + 0.5f * (b - a) / softness, 0, 1);
            return b + (a - b) * shareOfA - softness * shareOfA * (1 - shareOfA);
        }
        return new(
            p =>
            {
                ClaySample a = sample(p), b = other.Sample(p);
                return new(SmoothMin(a.Distance, b.Distance, out float shareOfA), shareOfA >= 0.5f ? a.Colour : b.Colour);
            },
            p => SmoothMin(distance(p), other.distance(p), out _),
            (centre, radius) =>
            {
                float difference = other.distance(centre) - distance(centre), margin = softness + DistanceMargin(radius);
                if (difference > margin) return Prune(centre, radius);
                if (difference < -margin) return other.Prune(centre, radius);
                Clay part = Prune(centre, radius), otherPart = other.Prune(centre, radius);
                return part == this && otherPart == other ? null : part.Blend(otherPart, softness);
            });
    }

    /// <summary>Removes the other piece. The cut has the other piece's colour.</summary>
    public Clay Cut(Clay other, float softness = 0.02f)
    {
        float SmoothDifference(float a, float b, out float shareOfB)
        {
            shareOfB = Math.Clamp(0.5f - 0.5f * (a + b) / softness, 0, 1);
            return a - (a + b) * shareOfB + softness * shareOfB * (1 - shareOfB);
        }
        return new(
            p =>
            {
                ClaySample a = sample(p), b = other.Sample(p);
                return new(SmoothDifference(a.Distance, b.Distance, out float shareOfB), shareOfB > 0.5f ? b.Colour : a.Colour);
            },
            p => SmoothDifference(distance(p), other.distance(p), out _),
            (centre, radius) =>
            {
                var part = Prune(centre, radius);
                if (distance(centre) + other.distance(centre) > softness + DistanceMargin(radius)) return part;
                var otherPart = other.Prune(centre, radius);
                return part == this && otherPart == other ? null : part.Cut(otherPart, softness);
            });
    }

    /// <summary>Keeps only the part inside the other piece.</summary>
    public Clay Intersect(Clay other) => new(
        p =>
        {
            var a = sample(p);
            return a with { Distance = MathF.Max(a.Distance, other.distance(p)) };
        },
        p => MathF.Max(distance(p), other.distance(p)),
        (centre, radius) =>
        {
            var part = Prune(centre, radius);
            if (distance(centre) - other.distance(centre) > DistanceMargin(radius)) return part;
            var otherPart = other.Prune(centre, radius);
            return part == this && otherPart == other ? null : part.Intersect(otherPart);
        });

    /// <summary>
    /// Paints the surface. The function gets a point and its colour so far, and returns the new colour. Hard borders stay crisp.
    /// </summary>
    public Clay Paint(Func<Vector3, Vector3, Vector3> paint) => new(
        p =>
        {
            var a = sample(p);
            return a with { Colour = paint(p, a.Colour) };
        },
        distance,
        (centre, radius) => partWithin(centre, radius)?.Paint(paint));

    /// <summary>Paints every point for which <paramref name="where"/> holds.</summary>
    public Clay Paint(uint rgb, Func<Vector3, bool> where)
    {
        var colour = Colour(rgb);
        return Paint((p, old) => where(p) ? colour : old);
    }

    /// <summary>Mirrors the right half (x above 0) to the left.</summary>
    public Clay MirrorX()
    {
        static Vector3 ToRightHalf(Vector3 p) => new(MathF.Abs(p.X), p.Y, p.Z);
        return new(p => sample(ToRightHalf(p)), p => distance(ToRightHalf(p)),
            (centre, radius) => partWithin(ToRightHalf(centre), radius)?.MirrorX());
    }

    /// <summary>Repeats the piece <paramref name="count"/> times around the y axis.</summary>
    public Clay RepeatAround(int count) => Union([.. Enumerable.Range(0, count).Select(i => Turn(0, 360f * i / count, 0))]);
}
