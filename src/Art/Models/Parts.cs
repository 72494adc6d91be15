using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Small pieces and techniques that many models share.</summary>
static class Parts
{
    public const uint Ink = 0x2A2030;

    /// <summary>Returns the angle around the y axis in radians, for ribs, petals and wavy borders.</summary>
    public static float Angle(Vector3 p) => MathF.Atan2(p.Z, p.X);

    /// <summary>Returns the distance from the y axis.</summary>
    public static float Radius(Vector3 p) => MathF.Sqrt(p.X * p.X + p.Z * p.Z);

    /// <summary>Returns the distance from the nearest of many evenly spaced lines, for joints, stripes and tiles.</summary>
    public static float GridDistance(float x, float spacing) => MathF.Abs(MathF.IEEERemainder(x, spacing));

    /// <summary>
    /// Returns the distance from a step with a rounded edge. <paramref name="inFront"/> is how far the point is in front of the step, and
    /// <paramref name="above"/> how far it is above the step's top.
    /// </summary>
    public static float StepDistance(float inFront, float above, float round) =>
        new Vector2(MathF.Max(inFront + round, 0), MathF.Max(above + round, 0)).Length() + MathF.Min(MathF.Max(inFront, above) + round, 0) - round;

    /// <summary>
    /// Returns the distance from a box, negative inside it. <paramref name="outside"/> is how far the point is beyond the box's sides along
    /// each axis. Subtract a radius from the result to round the edges.
    /// </summary>
    public static float BoxDistance(Vector3 outside) =>
        Vector3.Max(outside, Vector3.Zero).Length() + MathF.Min(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)), 0);

    public static float BoxDistance(Vector2 outside) => Vector2.Max(outside, Vector2.Zero).Length() + MathF.Min(MathF.Max(outside.X, outside.Y), 0);

    /// <summary>Joins several pieces. <paramref name="piece"/> creates each from its index.</summary>
    public static Clay Repeat(int count, Func<int, Clay> piece) => Combine(Enumerable.Range(0, count).Select(piece));

    /// <summary>
    /// Attaches a piece to the surface, where the line from <paramref name="from"/>, outside the body, to <paramref name="to"/> meets it.
    /// The piece's z axis then points away from the surface. <paramref name="spin"/> turns it around that axis, in degrees.
    /// </summary>
    public static Clay Attach(this Clay body, Clay piece, Vector3 from, Vector3 to = default, float spin = 0) =>
        body.Add(PlaceOnSurface(body, piece, from, to, spin));

    /// <summary>
    /// Attaches a piece to the surface in each of these directions. <paramref name="piece"/> creates each from its index. Each is turned by
    /// <paramref name="spin"/> degrees more than the one before.
    /// </summary>
    public static Clay Scatter(this Clay body, IEnumerable<Vector3> directions, Func<int, Clay> piece, float spin = 0) =>
        directions.Select((from, i) => PlaceOnSurface(body, piece(i), from, default, spin * i)).Aggregate(body, (whole, next) => whole.Add(next));

    /// <summary>Makes a thing face the player in its sprite, which would otherwise show it from the side and from above.</summary>
    public static Clay TurnToPlayer(this Clay thing) => thing.Turn(0, 26, 0).Turn(-16, 0, 0);

    /// <summary>Paints round dots where rays from the centre in these directions leave the surface.</summary>
    public static Clay Dots(this Clay body, uint rgb, float radius, params Vector3[] directions)
    {
        var centres = Array.ConvertAll(directions, from => SurfacePoint(body, from, default));
        return body.Paint(rgb, p =>
        {
            foreach (var centre in centres)
                if (Vector3.DistanceSquared(p, centre) < radius * radius) return true;
            return false;
        });
    }

    /// <summary>
    /// Divides a ball into Voronoi cells around these directions. Returns the index of the cell at a point, and how far its border is. A
    /// longer direction makes a larger cell.
    /// </summary>
    public static (int Cell, float Border) SphereCells(Vector3 p, Vector3[] directions)
    {
        int cell = 0;
        float best = float.MinValue, second = float.MinValue;
        p = Vector3.Normalize(p);
        for (int i = 0; i < directions.Length; i++)
        {
            float closeness = Vector3.Dot(p, directions[i]);
            if (closeness > best)
            {
                second = best;
                best = closeness;
                cell = i;
            }
            else if (closeness > second) second = closeness;
        }
        return (cell, best - second);
    }

    /// <summary>Returns the piece as <see cref="Attach"/> places it, without the body.</summary>
    internal static Clay PlaceOnSurface(Clay body, Clay piece, Vector3 from, Vector3 to, float spin)
    {
        const float degreesPerRadian = 180 / MathF.PI;
        var p = SurfacePoint(body, from, to);
        var normal = NormalAt(body, p);
        return piece
            .Turn(-MathF.Asin(Math.Clamp(normal.Y, -1, 1)) * degreesPerRadian, MathF.Atan2(normal.X, normal.Z) * degreesPerRadian, spin)
            .Move(p.X, p.Y, p.Z);
    }

    /// <summary>Returns the surface normal near a point.</summary>
    static Vector3 NormalAt(Clay body, Vector3 p)
    {
        const float e = 0.01f;
        float distance = body.Distance(p);
        return Vector3.Normalize(new(
            body.Distance(p + new Vector3(e, 0, 0)) - distance,
            body.Distance(p + new Vector3(0, e, 0)) - distance,
            body.Distance(p + new Vector3(0, 0, e)) - distance));
    }

    /// <summary>Returns where the line from a point outside the body to another one meets the surface.</summary>
    static Vector3 SurfacePoint(Clay body, Vector3 from, Vector3 to)
    {
        var direction = Vector3.Normalize(to - from);
        // Only the direction of `from` counts. The search starts 2 units away, outside any model, because models have a radius of 1.
        var p = to - direction * 2;
        for (int i = 0; i < 40; i++)
        {
            float distance = body.Distance(p);
            if (distance <= 0.001f) break;
            p += direction * distance;
        }
        return p;
    }

    /// <summary>Attaches a piece to the front of a body, where the viewer sees the point (x, y).</summary>
    public static Clay AttachFront(this Clay body, Clay piece, float x, float y) => body.Attach(piece, new(x, y, 2), new(x, y, 0));

    /// <summary>Two shiny eyes on the front of a body, each <paramref name="x"/> away from the middle.</summary>
    public static Clay Eyes(this Clay body, float x, float y, float size = 1) =>
        body.AttachFront(Eye().Scale(size), x, y).AttachFront(Eye().Scale(size), -x, y);

    /// <summary>
    /// A friendly face on the front of a body: two shiny eyes, a smile and rosy cheeks around the point
    /// (<paramref name="x"/>, <paramref name="y"/>).
    /// </summary>
    public static Clay Face(this Clay body, float x, float y, float size = 1, uint cheeks = 0xFF8FA3)
    {
        var face = body.Smile(x, y - 0.07f * size, 0.18f * size, 0.026f * size);
        foreach (float side in (float[])[-size, size])
        {
            face = face.AttachFront(Eye().Scale(size), x + 0.2f * side, y + 0.05f * size)
                .AttachFront(Ellipsoid(0.085f, 0.06f, 0.03f, cheeks).Scale(size), x + 0.33f * side, y - 0.09f * size);
        }
        return face;
    }

    /// <summary>A smile on the front of a body. It follows the curves of the surface.</summary>
    public static Clay Smile(this Clay body, float x, float y, float width, float tubeRadius = 0.026f) =>
        body.Add(Tube(Ink, tubeRadius, [.. Enumerable.Range(-4, 9).Select(i =>
        {
            var position = new Vector3(x + i * width / 8, y + (i * i / 16f - 0.6f) * width * 0.36f, 0);
            return SurfacePoint(body, position with { Z = 2 }, position);
        })]));

    /// <summary>An eye that looks along z. Half of it sinks into the body to which it is attached.</summary>
    public static Clay Eye() => Ellipsoid(0.085f, 0.1f, 0.06f, Ink).Add(Ball(0.04f, 0xFFFFFF).Move(-0.025f, 0.035f, 0.04f));

    /// <summary>A round white eye that sticks out, for frogs, crabs and other wide-eyed animals.</summary>
    public static Clay WideEye() => Ball(0.16f, 0xFFFFFF).Add(Eye().Move(0, 0, 0.13f));

    /// <summary>
    /// Paints a piece like polished gold that reflects a bright sky and a warm ground. The piece's own colour disappears.
    /// </summary>
    public static Clay Gold(this Clay body) => body.ShadeByDirection(0xF0900C, 0xFFC61C, 0xFFF29A);

    /// <summary>Like <see cref="Gold"/>, but in silver. The metals and gemstones below are for cups and medals.</summary>
    public static Clay Silver(this Clay body) => body.ShadeByDirection(0x8E9CC0, 0xCFDAEE, 0xFFFFFF);

    public static Clay Bronze(this Clay body) => body.ShadeByDirection(0x9C4A24, 0xE08C54, 0xFFCFA4);

    public static Clay Emerald(this Clay body) => body.ShadeByDirection(0x0E8C56, 0x2CD088, 0xB0FFD4);

    public static Clay Ruby(this Clay body) => body.ShadeByDirection(0xB41440, 0xFA4264, 0xFFB4C0);

    public static Clay Diamond(this Clay body) => body.ShadeByDirection(0x2A8CE0, 0x68DCFF, 0xE8FFFF);

    /// <summary>Paints tools and fittings, darker than silver.</summary>
    public static Clay Steel(this Clay body) => body.ShadeByDirection(0x7484B0, 0xB8C6E4, 0xFFFFFF);

    /// <summary>
    /// Paints a surface by the direction in which it faces, from <paramref name="low"/> for down to <paramref name="high"/> for up. The
    /// piece's own colour disappears.
    /// </summary>
    public static Clay ShadeByDirection(this Clay body, uint low, uint middle, uint high)
    {
        Vector3 a = Colour(low), b = Colour(middle), c = Colour(high);
        return body.Paint((p, _) =>
        {
            float up = NormalAt(body, p).Y;
            return up < 0 ? Vector3.Lerp(b, a, MathF.Min(1, -up * 1.6f)) : Vector3.Lerp(b, c, up * up);
        });
    }

    /// <summary>A rod bent along a circle that faces the viewer. The angles are in degrees, counter-clockwise from the right.</summary>
    public static Clay Arc(float radius, float tubeRadius, float from, float to, uint rgb)
    {
        float middleAngle = (from + to) * MathF.PI / 360;
        float halfAngle = (to - from) * MathF.PI / 360;
        return Solid(rgb, p =>
        {
            float angle = Math.Clamp(MathF.IEEERemainder(MathF.Atan2(p.Y, p.X) - middleAngle, MathF.Tau), -halfAngle, halfAngle) + middleAngle;
            return Vector3.Distance(p, new(radius * MathF.Cos(angle), radius * MathF.Sin(angle), 0)) - tubeRadius;
        });
    }

    /// <summary>A thick star with soft edges that faces the viewer.</summary>
    public static Clay Star(uint rgb)
    {
        const float fifth = MathF.Tau / 5, tip = 1.12f, valley = 0.56f, flatness = 0.9f;
        var (sin, cos) = MathF.SinCos(fifth / 2);
        var side = Vector2.Normalize(new(valley * sin, tip - valley * cos));
        return Solid(rgb, p =>
        {
            // Folds all arms onto one half of an arm. It has the shape of a roof, with a ridge and a valley.
            float angle = MathF.Atan2(p.X, p.Y);
            float radius = new Vector2(p.X, p.Y).Length();
            angle -= fifth * MathF.Round(angle / fifth);
            float across = radius * MathF.Sin(angle);
            // Absolute values, with a small addition that makes the edges soft
            float ridge = MathF.Sqrt(across * across + 0.02f);
            float rim = MathF.Sqrt(p.Z * p.Z + 0.09f);
            return side.X * (radius * MathF.Cos(angle) - tip) + side.Y * ridge + flatness * rim - 0.34f;
        }, distanceScale: 0.74f).Move(0, -0.05f, 0);
    }

    /// <summary>A thick pointed leaf with a pale vein. It grows from the origin along x, in a slight arch.</summary>
    public static Clay Leaf(float length, float width, uint rgb = 0x5CC13E, uint vein = 0x9BE06A)
    {
        const float halfThickness = 0.075f, round = 0.06f;
        float halfLength = length / 2;
        float halfWidth = width / 2;
        // Seen from above, the leaf's edges are two arcs with this radius.
        float radius = (halfLength * halfLength + halfWidth * halfWidth) / (2 * halfWidth);
        return Solid(rgb, p =>
        {
            float along = (p.X - halfLength) / halfLength;
            float archHeight = 0.12f * length * MathF.Max(1 - along * along, 0);
            var fromArcCentre = new Vector2(p.X - halfLength, MathF.Abs(p.Z) + radius - halfWidth);
            var outside = new Vector2(fromArcCentre.Length() - radius + round, MathF.Abs(p.Y - archHeight) - halfThickness + round);
            return BoxDistance(outside) - round;
        }, distanceScale: 0.85f).Paint(vein, p => MathF.Abs(p.Z) < 0.035f * MathF.Min(1, (length - p.X) / halfLength) && p.X < length * 0.8f);
    }
}
