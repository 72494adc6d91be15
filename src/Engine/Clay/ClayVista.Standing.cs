/*
 * Answers distance, ray and surface queries for one clay field that is stretched, turned and moved
 * into the landscape. The constructor derives all values once and no query changes them, so
 * queries can come in any order. Quick tests against a sphere around the thing tell whether it can
 * matter at all; the costlier queries carry a point or ray into the field's own space and convert
 * the result back. Ray directions must have length 1, because dot products with them serve as
 * distances.
 */
namespace Tumbletray.Engine;

public sealed partial class ClayVista
{
    /// <summary>A thing at its place in the landscape.</summary>
    internal sealed class Standing
    {
        const float degree = MathF.PI / 180;

        readonly ClayField field;
        readonly VistaThing thing;
        readonly Quaternion turn;
        readonly Matrix4x4 toOwn;
        readonly Vector3 size, tint;
        readonly float least, reach;

        public Standing(ClayField field, VistaThing thing)
        {
            (this.field, this.thing, size) = (field, thing, thing.Stretch * thing.Size);
            turn = Quaternion.CreateFromYawPitchRoll(thing.Turn.Y * degree, thing.Turn.X * degree, thing.Turn.Z * degree);
            // Applied from left to right: the place moves to the origin, the turn is undone, then
            // the size is divided out. Sides may be negative, but not zero.
            toOwn = Matrix4x4.CreateTranslation(-thing.Place)
                * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(turn))
                * Matrix4x4.CreateScale(Vector3.One / size);
            tint = OpaqueOf(thing.Tint);
            var sides = Vector3.Abs(size);
            // Scaling field distances by the shortest side never overstates them: with size (2, 1,
            // 0.5), 0.1 in the field is at least 0.05 in the landscape.
            least = MathF.Min(sides.X, MathF.Min(sides.Y, sides.Z));
            // The corners of a cube from -1 to 1 are 1.73 from its middle, so 1.8 encloses them.
            reach = MathF.Max(sides.X, MathF.Max(sides.Y, sides.Z)) * (thing.IsPlace ? 1.8f : 1.02f);
        }

        /// <summary>The size of a cell of its field in the landscape.</summary>
        public float Grain => least * ClayField.Cell;

        public bool IsWithin(Vector3 p, float far) => Vector3.DistanceSquared(p, thing.Place) < (reach + far) * (reach + far);

        /// <summary>
        /// Whether any of a bundle of rays may hit it. <paramref name="apart"/> returns how wide the bundle is after a distance.
        /// </summary>
        public bool IsNear(Vector3 from, Vector3 along, Func<float, float> apart)
        {
            var to = thing.Place - from;
            float way = Vector3.Dot(to, along), room = reach + apart(MathF.Max(way + reach, 0));
            return way > -reach && to.LengthSquared() - way * way < room * room;
        }

        /// <summary>Returns the distance from which on a ray may hit it.</summary>
        public float Begin(Vector3 from, Vector3 along) => Vector3.Dot(thing.Place - from, along) - reach;

        public bool IsBeside(Vector3 p, Vector3 along)
        {
            if (thing.IsLight) return false;
            var to = thing.Place - p;
            float way = Vector3.Dot(to, along), room = reach * 1.2f;
            return way > -reach && to.LengthSquared() - way * way < room * room;
        }

        public float Roughly(Vector3 p)
        {
            var own = Vector3.Transform(p, toOwn);
            var inside = Vector3.Clamp(own, new(-1), new(1));
            float distance = field.Roughly(inside) * least, outside = ((own - inside) * size).LengthSquared();
            // The outside part is already squared: 3 to the cube and 4 from there give 5. A
            // negative distance adds nothing.
            return outside > 0 ? MathF.Sqrt(outside + MathF.Max(distance, 0) * distance) : distance;
        }

        public (Vector3 Normal, Vector3 Paint) Surface(Vector3 p)
        {
            var own = Vector3.Transform(p, toOwn);
            // Normals are divided by the size, not multiplied, to stay perpendicular to a
            // stretched surface.
            return (Vector3.Normalize(Vector3.Transform(field.Normal(own) / size, turn)), field.Colour(own) * tint);
        }

        /// <summary>Returns the distance at which a ray first hits it; null if there is none below <paramref name="nearest"/>.</summary>
        public float? Meet(Vector3 from, Vector3 along, float nearest)
        {
            var to = thing.Place - from;
            float middle = Vector3.Dot(to, along), aside = to.LengthSquared() - middle * middle, inside = reach * reach - aside;
            if (inside <= 0) return null;
            float half = MathF.Sqrt(inside), way = MathF.Max(middle - half, 0.1f), end = MathF.Min(middle + half, nearest);
            if (way >= end) return null;
            // The step isn't normalized, so way still counts landscape units.
            Vector3 start = Vector3.Transform(from, toOwn), step = Vector3.TransformNormal(along, toOwn);
            if (thing.IsPlace)
            {
                // Only the inside of the cube belongs to the place.
                Vector3 one = (new Vector3(-ClayField.Reach) - start) / step, other = (new Vector3(ClayField.Reach) - start) / step;
                Vector3 first = Vector3.Min(one, other), last = Vector3.Max(one, other);
                // The ray is inside the cube only after entering through all three pairs of sides
                // and before leaving any.
                way = MathF.Max(way, MathF.Max(first.X, MathF.Max(first.Y, first.Z)));
                end = MathF.Min(end, MathF.Min(last.X, MathF.Min(last.Y, last.Z)));
            }
            for (int i = 0; i < 160 && way < end; i++)
            {
                var own = start + step * way;
                float distance = field.Roughly(own);
                // The rough distance is enough for long steps; only close to the surface is the
                // other one needed.
                if (distance < ClayField.Cell) distance = field.Distance(own);
                if (distance < 0.0012f) return way;
                way += distance * least;
            }
            // Rays that use up their 160 steps also count as misses.
            return null;
        }
    }
}
