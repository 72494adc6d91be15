namespace Tumbletray.Engine;

public sealed partial class ClayVista
{
    /// <summary>The landscape, prepared for many rays.</summary>
    internal sealed class Renderer : IDisposable
    {
        /// <summary>The greatest distance at which anything is visible.</summary>
        const float MaxDistance = 200;

        /// <summary>The distance within which objects keep the light of the sky from a surface.</summary>
        const float SkyRange = 0.9f;

        readonly ClayVista vista;
        readonly PlacedObject[] objects;
        readonly ClayField[] fields;
        readonly Vector3 sunDirection;
        readonly float pixelSize;

        /// <param name="pixelSize">The size of a pixel in units of the picture.</param>
        public Renderer(ClayVista vista, float pixelSize)
        {
            this.vista = vista;
            this.pixelSize = pixelSize;
            sunDirection = vista.right * ClayLight.SunDirection.X + vista.up * ClayLight.SunDirection.Y - vista.forward * ClayLight.SunDirection.Z;
            VistaObject[] all = [.. vista.Objects()];
            var fieldOf = all.Select(static vistaObject => vistaObject.Clay).Distinct().ToDictionary(static clay => clay, static clay => new ClayField(clay));
            fields = [.. fieldOf.Values];
            objects = [.. all.Select(vistaObject => new PlacedObject(fieldOf[vistaObject.Clay], vistaObject))];
        }

        public void Dispose()
        {
            foreach (var field in fields) field.Dispose();
        }

        /// <summary>Returns the size in the landscape of one interface unit at a distance, the inverse of <see cref="ScaleAt"/>.</summary>
        float LandscapeSizeAt(float distance) => (vista.isParallel ? 1 : distance) / vista.focalLength;

        /// <summary>Prepares rays through a square of the picture.</summary>
        public TileRenderer PrepareTile(Vector2 middle, float side)
        {
            Vector3 origin = vista.RayOrigin(middle), direction = vista.RayDirection(middle);
            const float halfDiagonal = 0.75f; // of a square with side 1, rounded up
            // The nearest objects come first, because a ray that has hit one needn't test those behind it.
            var visible = objects.Where(placed => placed.MayBeHit(origin, direction, distance => side * halfDiagonal * LandscapeSizeAt(distance)));
            return new(this, [.. visible.OrderBy(placed => placed.EntryDistance(origin, direction))]);
        }

        /// <summary>Renders points in a square of the picture.</summary>
        /// <param name="objects">Everything that is visible there, the nearest first.</param>
        public sealed class TileRenderer(Renderer renderer, PlacedObject[] objects)
        {
            // The light at the last point. It changes slowly, so close neighbours share it.
            readonly List<(Vector3 Position, float Visibility)> lamps = [];
            Vector3 litPosition, litNormal, lightStart;
            float skyVisibility, sunVisibility;

            public Vector4 Render(Vector2 point)
            {
                var vista = renderer.vista;
                Vector3 origin = vista.RayOrigin(point), direction = vista.RayDirection(point);
                float nearest = MaxDistance;
                PlacedObject? hitObject = null;
                foreach (var placed in objects)
                    if (placed.CastRay(origin, direction, nearest) is { } distance)
                    {
                        nearest = distance;
                        hitObject = placed;
                    }
                bool isGround = renderer.CastRayAtGround(origin, direction, ref nearest);
                if (!isGround && hitObject is null) return vista.Sky is { } sky ? new(ToRgb(sky(point)), 1) : Vector4.Zero;
                var p = origin + direction * nearest;
                var (normal, paint) = isGround ? (renderer.GroundNormal(p), vista.Ground!.Sample(p).Colour) : hitObject!.SurfaceAt(p);
                UpdateLight(p, normal, nearest, isGround ? 0 : hitObject!.CellSize);
                var viewNormal = new Vector3(Vector3.Dot(normal, vista.right), Vector3.Dot(normal, vista.up), -Vector3.Dot(normal, vista.forward));
                var visiblePoint = new VistaPoint(p, normal, viewNormal, paint, skyVisibility, sunVisibility, nearest) { Renderer = this };
                return new(vista.Light is { } light ? light(visiblePoint) : renderer.AddHaze(visiblePoint), 1);
            }

            void UpdateLight(Vector3 p, Vector3 normal, float distance, float cellSize)
            {
                const float sharedPixels = 2.1f, minCosine = 0.96f;
                float sharingDistance = sharedPixels * renderer.pixelSize * renderer.LandscapeSizeAt(distance);
                if (Vector3.DistanceSquared(p, litPosition) <= sharingDistance * sharingDistance && Vector3.Dot(normal, litNormal) >= minCosine) return;
                litPosition = p;
                litNormal = normal;
                // Approximate distances are off by a fraction of a cell, so light is calculated a little above the surface.
                lightStart = p + normal * MathF.Max(0.02f, cellSize * 0.6f);
                skyVisibility = renderer.SkyVisibility(lightStart, normal);
                sunVisibility = renderer.LightVisibility(lightStart, renderer.sunDirection, MaxShadowLength, softness: 0.12f);
                lamps.Clear();
            }

            /// <summary>Returns how much of a lamp's light reaches the point that is being drawn.</summary>
            public float LampVisibility(Vector3 lamp)
            {
                foreach (var (position, known) in lamps)
                    if (position == lamp) return known;
                var offset = lamp - lightStart;
                float distance = offset.Length(), visibility = renderer.LightVisibility(lightStart, offset / distance, distance, softness: 0.14f);
                lamps.Add((lamp, visibility));
                return visibility;
            }
        }

        Vector3 AddHaze(in VistaPoint p)
        {
            float haze = 1 - MathF.Pow(2, -MathF.Pow(p.Distance / vista.HalfHazeDistance, 3));
            return Vector3.Lerp(p.Daylight, ToRgb(vista.HazeColour), haze);
        }

        bool CastRayAtGround(Vector3 origin, Vector3 direction, ref float nearest)
        {
            if (vista.Ground is not { } ground) return false;
            float travelled = 0.5f;
            for (int step = 0; step < 160 && travelled < nearest; step++)
            {
                float distance = ground.Distance(origin + direction * travelled);
                if (distance < 0.3f * pixelSize * LandscapeSizeAt(travelled))
                {
                    nearest = travelled;
                    return true;
                }
                travelled += distance;
            }
            return false;
        }

        Vector3 GroundNormal(Vector3 p)
        {
            // The four corners of a tetrahedron give the slope, as in ClayField.Normal.
            const float e = 0.002f;
            Vector3 a = new(e, -e, -e), b = new(-e, -e, e), c = new(-e, e, -e), d = new(e, e, e);
            var ground = vista.Ground!;
            return Vector3.Normalize(a * ground.Distance(p + a) + b * ground.Distance(p + b) + c * ground.Distance(p + c) + d * ground.Distance(p + d));
        }

        /// <summary>
        /// Returns the approximate distance to the ground or the nearest of some objects, but no more than <paramref name="maxDistance"/>.
        /// </summary>
        /// <param name="candidates">The indexes of these objects.</param>
        float Distance(Vector3 p, ReadOnlySpan<int> candidates, float maxDistance)
        {
            float distance = MathF.Min(vista.Ground?.Distance(p) ?? maxDistance, maxDistance);
            foreach (int i in candidates)
                if (objects[i].IsWithin(p, distance)) distance = MathF.Min(distance, objects[i].ApproximateDistance(p));
            return distance;
        }

        /// <summary>Returns how much of the sky is visible from a surface point.</summary>
        float SkyVisibility(Vector3 p, Vector3 normal)
        {
            // The cones are wide, so objects beyond their ends can still reach into them.
            const float coneReach = 1.4f * SkyRange;
            Span<int> candidates = stackalloc int[objects.Length];
            int count = 0;
            for (int i = 0; i < objects.Length; i++)
                if (objects[i].IsWithin(p, coneReach)) candidates[count++] = i;
            candidates = candidates[..count];
            float sum = 2 * ConeVisibility(p, normal, candidates);
            foreach (var direction in ClayLight.DirectionsAround(normal, stackalloc Vector3[6])) sum += ConeVisibility(p, direction, candidates);
            return sum / 8;
        }

        float ConeVisibility(Vector3 p, Vector3 direction, ReadOnlySpan<int> candidates)
        {
            const float radiusPerLength = 0.55f;
            float visibility = 1;
            // Distances are needed only as far as they can lower the visibility.
            for (float travelled = 0.06f; travelled < SkyRange && visibility > 0; travelled *= 1.9f)
            {
                float distance = Distance(p + direction * travelled, candidates, maxDistance: visibility * travelled * radiusPerLength);
                visibility = MathF.Min(visibility, distance / (travelled * radiusPerLength));
            }
            return Math.Clamp(visibility, 0, 1);
        }

        /// <summary>Returns how much of a soft disc of light is visible from a point.</summary>
        float LightVisibility(Vector3 p, Vector3 direction, float lightDistance, float softness)
        {
            const float start = 0.03f, maxStep = 0.7f, stepFactor = 0.6f;
            Span<int> candidates = stackalloc int[objects.Length];
            int count = 0;
            for (int i = 0; i < objects.Length; i++)
                if (objects[i].MayShade(p, direction)) candidates[count++] = i;
            candidates = candidates[..count];
            // In the loop, this goes from 1 (all of the disc is visible) down to -1 (all of it is hidden).
            float visibility = 1;
            for (float travelled = start; travelled < lightDistance - start && visibility > -1;)
            {
                // Greater distances than this would change neither the visibility nor the next step.
                float distance = Distance(p + direction * travelled, candidates, maxDistance: MathF.Max(visibility * travelled * softness, maxStep / stepFactor));
                visibility = MathF.Min(visibility, distance / (travelled * softness));
                travelled += Math.Clamp(distance * stepFactor, start + 0.02f * travelled, maxStep);
            }
            visibility = Math.Clamp(0.5f + 0.5f * visibility, 0, 1);
            return visibility * visibility * (3 - 2 * visibility);
        }
    }

    static Vector3 ToRgb(Colour colour) => new(colour.R, colour.G, colour.B);
}
