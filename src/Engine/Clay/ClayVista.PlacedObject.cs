namespace Tumbletray.Engine;

public sealed partial class ClayVista
{
    /// <summary>An object at its place in the landscape.</summary>
    internal sealed class PlacedObject
    {
        readonly ClayField field;
        readonly VistaObject vistaObject;
        readonly Quaternion rotation;
        readonly Matrix4x4 toLocal;
        readonly Vector3 size, tint;
        readonly float smallestScale, radius;

        public PlacedObject(ClayField field, VistaObject vistaObject)
        {
            this.field = field;
            this.vistaObject = vistaObject;
            size = vistaObject.Stretch * vistaObject.Size;
            rotation = Node.FromAngles(vistaObject.Turn);
            toLocal = Matrix4x4.CreateTranslation(-vistaObject.Position)
                * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation))
                * Matrix4x4.CreateScale(Vector3.One / size);
            tint = ToRgb(vistaObject.Tint);
            var sides = Vector3.Abs(size);
            smallestScale = MathF.Min(sides.X, MathF.Min(sides.Y, sides.Z));
            // The corners of a cube are farther away than its sides.
            radius = MathF.Max(sides.X, MathF.Max(sides.Y, sides.Z)) * (vistaObject.FillsCube ? 1.8f : 1.02f);
        }

        /// <summary>The size of a cell of its field in the landscape.</summary>
        public float CellSize => smallestScale * ClayField.CellSize;

        public bool IsWithin(Vector3 p, float distance) => Vector3.DistanceSquared(p, vistaObject.Position) < (radius + distance) * (radius + distance);

        /// <summary>
        /// Whether any of a bundle of rays may hit it. <paramref name="radiusAt"/> returns the radius of the bundle after a distance.
        /// </summary>
        public bool MayBeHit(Vector3 origin, Vector3 direction, Func<float, float> radiusAt)
        {
            var offset = vistaObject.Position - origin;
            float nearest = Vector3.Dot(offset, direction), tolerance = radius + radiusAt(MathF.Max(nearest + radius, 0));
            return nearest > -radius && offset.LengthSquared() - nearest * nearest < tolerance * tolerance;
        }

        /// <summary>Returns the distance from which on a ray may hit it.</summary>
        public float EntryDistance(Vector3 origin, Vector3 direction) => Vector3.Dot(vistaObject.Position - origin, direction) - radius;

        /// <summary>Whether it may cast a shadow on a point. Soft shadows reach a little farther than the object.</summary>
        public bool MayShade(Vector3 p, Vector3 lightDirection)
        {
            if (vistaObject.CastsNoShadow) return false;
            var offset = vistaObject.Position - p;
            float nearest = Vector3.Dot(offset, lightDirection), tolerance = radius * 1.2f;
            return nearest > -radius && offset.LengthSquared() - nearest * nearest < tolerance * tolerance;
        }

        public float ApproximateDistance(Vector3 p)
        {
            var local = Vector3.Transform(p, toLocal);
            // The field ends at a cube. For a point outside, the way to the cube and the way from there to the surface count as two sides of a
            // right triangle. The angle between them is never smaller, so the result is never too large.
            var inside = Vector3.Clamp(local, new(-1), new(1));
            float distance = field.ApproximateDistance(inside) * smallestScale;
            float squaredDistanceToCube = ((local - inside) * size).LengthSquared();
            if (squaredDistanceToCube == 0) return distance;
            distance = MathF.Max(distance, 0);
            return MathF.Sqrt(squaredDistanceToCube + distance * distance);
        }

        public (Vector3 Normal, Vector3 Paint) SurfaceAt(Vector3 p)
        {
            var local = Vector3.Transform(p, toLocal);
            return (Vector3.Normalize(Vector3.Transform(field.Normal(local) / size, rotation)), field.Colour(local) * tint);
        }

        /// <summary>Returns the distance at which a ray first hits it; null if there is none below <paramref name="maxDistance"/>.</summary>
        public float? CastRay(Vector3 origin, Vector3 direction, float maxDistance)
        {
            const float hitDistance = 0.0012f;
            // The part of the ray that is inside the sphere around the object.
            var offset = vistaObject.Position - origin;
            float middle = Vector3.Dot(offset, direction);
            float squaredHalfLength = radius * radius - (offset.LengthSquared() - middle * middle);
            if (squaredHalfLength <= 0) return null;
            float halfLength = MathF.Sqrt(squaredHalfLength);
            float travelled = MathF.Max(middle - halfLength, 0.1f), end = MathF.Min(middle + halfLength, maxDistance);
            if (travelled >= end) return null;
            Vector3 start = Vector3.Transform(origin, toLocal), step = Vector3.TransformNormal(direction, toLocal);
            if (vistaObject.FillsCube)
            {
                // Only the part of the ray inside the cube counts. The ray crosses the planes of the cube's sides at these distances.
                Vector3 atLowSides = (new Vector3(-ClayField.HalfSize) - start) / step, atHighSides = (new Vector3(ClayField.HalfSize) - start) / step;
                Vector3 first = Vector3.Min(atLowSides, atHighSides), last = Vector3.Max(atLowSides, atHighSides);
                travelled = MathF.Max(travelled, MathF.Max(first.X, MathF.Max(first.Y, first.Z)));
                end = MathF.Min(end, MathF.Min(last.X, MathF.Min(last.Y, last.Z)));
            }
            for (int i = 0; i < 160 && travelled < end; i++)
            {
                var local = start + step * travelled;
                float distance = field.ApproximateDistance(local);
                if (distance < ClayField.CellSize) distance = field.Distance(local);
                if (distance < hitDistance) return travelled;
                travelled += distance * smallestScale;
            }
            return null;
        }
    }
}
