/*
 * Traces the rays that make up a picture of the landscape and lights the points they hit. A View
 * is prepared once: things with the same recipe share one distance field, and the sun's direction
 * is turned into the world's axes. Toward then picks the things that matter for one square of the
 * picture. The Look it returns finds the colour at a point: nearest hit, normal and paint,
 * visibility of sky and sun, then the landscape's own light function or hazy daylight. Looks keep
 * using the View's fields, so it must be disposed of only after the last of them is done.
 */
namespace Tumbletray.Engine;

public sealed partial class ClayVista
{
    /// <summary>The landscape, prepared for many rays.</summary>
    internal sealed class View : IDisposable
    {
        const float Far = 200, AirReach = 0.9f;

        readonly ClayVista vista;
        readonly Standing[] things;
        readonly ClayField[] fields;
        readonly Vector3 sun;
        readonly float pixel;

        /// <param name="pixel">The size of a pixel in units of the picture.</param>
        public View(ClayVista vista, float pixel)
        {
            (this.vista, this.pixel) = (vista, pixel);
            // The sun is given relative to the viewer, with z toward them, hence the minus before
            // forward.
            sun = vista.right * ClayLight.Sun.X + vista.up * ClayLight.Sun.Y - vista.forward * ClayLight.Sun.Z;
            VistaThing[] all = [.. vista.Things()];
            var fieldOf = all.Select(static thing => thing.Clay).Distinct().ToDictionary(static clay => clay, static clay => new ClayField(clay));
            fields = [.. fieldOf.Values];
            things = [.. all.Select(thing => new Standing(fieldOf[thing.Clay], thing))];
        }

        public void Dispose()
        {
            foreach (var field in fields) field.Dispose();
        }

        /// <summary>Returns how large a unit of the picture is at a distance.</summary>
        float UnitAt(float away) => (vista.isFlat ? 1 : away) / vista.lens;

        /// <summary>Prepares rays through a square of the picture.</summary>
        public Look Toward(Vector2 middle, float side)
        {
            // One ray through the middle stands for the whole square. The radius of 0.75 sides is
            // a little more than the 0.707 from the middle to a corner.
            Vector3 from = vista.From(middle), along = vista.Toward(middle);
            // The nearest things come first, because a ray that has hit one needn't test those behind it.
            var near = things.Where(thing => thing.IsNear(from, along, way => side * 0.75f * UnitAt(way)));
            return new(this, [.. near.OrderBy(thing => thing.Begin(from, along))]);
        }

        /// <summary>
        /// At replaces the stored light and LitFrom reads it, so threads mustn't share a Look.
        /// </summary>
        public sealed class Look(View view, Standing[] near)
        {
            readonly List<(Vector3 Place, float Light)> lamps = [];
            /// <summary>
            /// A zero facing gives a dot product of 0 with the first normal, which is below 0.96,
            /// so the first hit always calculates its light.
            /// </summary>
            Vector3 place, facing, above;
            float open, sunlit;

            public Vector4 At(Vector2 point)
            {
                var vista = view.vista;
                Vector3 from = vista.From(point), along = vista.Toward(point);
                float nearest = Far;
                Standing? met = null;
                foreach (var thing in near)
                    if (thing.Meet(from, along, nearest) is { } distance) (nearest, met) = (distance, thing);
                // The ground is searched only up to the nearest thing, so a hit here lies in front
                // of it and takes precedence over met.
                bool isGround = view.MeetGround(from, along, ref nearest);
                if (!isGround && met is null) return vista.Sky is { } sky ? new(OpaqueOf(sky(point)), 1) : Vector4.Zero;
                var p = from + along * nearest;
                var (normal, paint) = isGround ? (view.GroundNormal(p), vista.Ground!.At(p).Colour) : met!.Surface(p);
                // Light changes slowly, so close neighbours share it.
                float close = 2.1f * view.pixel * view.UnitAt(nearest);
                // The limits are about two pixels at this distance and, as 0.96 is the cosine of
                // 16 degrees, a slight bend of the surface.
                if (Vector3.DistanceSquared(p, place) > close * close || Vector3.Dot(normal, facing) < 0.96f)
                {
                    // Quick distances are off by a fraction of a cell, so light is calculated a little above the surface.
                    above = p + normal * MathF.Max(0.02f, isGround ? 0 : met!.Grain * 0.6f);
                    (place, facing, open, sunlit) = (p, normal, view.Open(above, normal), view.LitFrom(above, view.sun, SunReach, 0.12f));
                    // The stored lamp values were measured from the previous point.
                    lamps.Clear();
                }
                var seen = new Vector3(Vector3.Dot(normal, vista.right), Vector3.Dot(normal, vista.up), -Vector3.Dot(normal, vista.forward));
                var shown = new VistaPoint(p, normal, seen, paint, open, sunlit, nearest) { Look = this };
                return new(vista.Light is { } light ? light(shown) : view.Hazy(shown), 1);
            }

            /// <summary>Returns how much of a lamp's light reaches the point that is being drawn.</summary>
            public float LitFrom(Vector3 lamp)
            {
                foreach (var (known, light) in lamps)
                    if (known == lamp) return light;
                var way = lamp - above;
                float far = way.Length(), lit = view.LitFrom(above, way / far, far, 0.14f);
                lamps.Add((lamp, lit));
                return lit;
            }
        }

        Vector3 Hazy(in VistaPoint p)
        {
            // At the distance Clear the haze is 1 - 1/2 = 0.5; at half of it only 0.08, at twice
            // 0.996.
            float haze = 1 - MathF.Pow(2, -MathF.Pow(p.Away / vista.Clear, 3));
            return Vector3.Lerp(p.Daylight, OpaqueOf(vista.Air), haze);
        }

        bool MeetGround(Vector3 from, Vector3 along, ref float nearest)
        {
            if (vista.Ground is not { } ground) return false;
            float way = 0.5f;
            // Each step is as long as the distance to the ground, so it can't pass through. A ray
            // that uses up its steps counts as a miss.
            for (int step = 0; step < 160 && way < nearest; step++)
            {
                float distance = ground.Distance(from + along * way);
                if (distance < 0.3f * pixel * UnitAt(way))
                {
                    nearest = way;
                    return true;
                }
                way += distance;
            }
            return false;
        }

        Vector3 GroundNormal(Vector3 p)
        {
            const float e = 0.002f;
            // The four offsets are corners of a tetrahedron and add up to zero, so the common
            // distance cancels out and the gradient remains.
            Vector3 a = new(e, -e, -e), b = new(-e, -e, e), c = new(-e, e, -e), d = new(e, e, e);
            var ground = vista.Ground!;
            return Vector3.Normalize(a * ground.Distance(p + a) + b * ground.Distance(p + b) + c * ground.Distance(p + c) + d * ground.Distance(p + d));
        }

        /// <summary>
        /// Returns the approximate distance to the ground or the nearest of these things, but no more than <paramref name="most"/>.
        /// </summary>
        float Distance(Vector3 p, ReadOnlySpan<int> near, float most)
        {
            // The minimum found so far limits the search, so things that can't lower it aren't
            // evaluated.
            float distance = MathF.Min(vista.Ground?.Distance(p) ?? most, most);
            foreach (int i in near)
                if (things[i].IsWithin(p, distance)) distance = MathF.Min(distance, things[i].Roughly(p));
            return distance;
        }

        /// <summary>Returns how much of the sky is visible from a surface point.</summary>
        float Open(Vector3 p, Vector3 normal)
        {
            // One list serves all seven directions. The last sample in Free, at 0.78, looks 0.43
            // around itself, together 1.21, which is less than 1.4 * 0.9 = 1.26.
            Span<int> near = stackalloc int[things.Length];
            int count = 0;
            for (int i = 0; i < things.Length; i++)
                if (things[i].IsWithin(p, 1.4f * AirReach)) near[count++] = i;
            near = near[..count];
            // The cross product with a nearly parallel axis would be close to zero, so steep
            // normals use x instead of y.
            var side = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.8f ? Vector3.UnitY : Vector3.UnitX));
            var other = Vector3.Cross(normal, side);
            // The weights add up to 1: 0.25 for the normal and 6 * 0.125 for the ring around it.
            float open = Free(p, normal, near) * 0.25f;
            for (int i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
                open += Free(p, normal * 0.6f + (side * cos + other * sin) * 0.8f, near) * 0.125f;
            }
            return open;
        }

        float Free(Vector3 p, Vector3 direction, ReadOnlySpan<int> near)
        {
            const float width = 0.55f;
            float free = 1;
            // Follows a widening cone and keeps its narrowest free share. Distances above free *
            // reach * width can't lower that share, so they are cut off there.
            for (float reach = 0.06f; reach < AirReach && free > 0; reach *= 1.9f)
                free = MathF.Min(free, Distance(p + direction * reach, near, free * reach * width) / (reach * width));
            return Math.Clamp(free, 0, 1);
        }

        /// <summary>Returns how much of a soft disc of light is visible from a point.</summary>
        float LitFrom(Vector3 p, Vector3 way, float far, float softness)
        {
            const float start = 0.03f, stride = 0.7f, care = 0.6f;
            Span<int> near = stackalloc int[things.Length];
            int count = 0;
            for (int i = 0; i < things.Length; i++)
                if (things[i].IsBeside(p, way)) near[count++] = i;
            near = near[..count];
            // Runs from 1, where the disc is clear, to -1, where it is covered and the search can
            // end.
            float seen = 1;
            for (float reach = start; reach < far - start && seen > -1;)
            {
                // Beyond this limit a distance changes neither seen nor the step, which is capped
                // at stride anyway.
                float distance = Distance(p + way * reach, near, MathF.Max(seen * reach * softness, stride / care));
                seen = MathF.Min(seen, distance / (reach * softness));
                // Steps fall short of the distance because it is approximate; the lower bound
                // keeps grazing rays moving.
                reach += Math.Clamp(distance * care, start + 0.02f * reach, stride);
            }
            // Maps -1 to 1 onto 0 to 1, then smooths both ends: a seen of 0 gives 0.5, and 0.5
            // gives 0.84.
            seen = Math.Clamp(0.5f + 0.5f * seen, 0, 1);
            return seen * seen * (3 - 2 * seen);
        }
    }

    static Vector3 OpaqueOf(Colour colour) => new(colour.R, colour.G, colour.B);
}
