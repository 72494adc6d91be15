namespace Tumbletray.Engine;

/// <summary>Draws a recipe as a picture on the CPU, for icons, previews and everything else that works without a GPU.</summary>
public static class ClayRenderer
{
    /// <summary>
    /// The number of samples for a pixel on an edge, each in its own row and column of the pixel. Other pixels have only one.
    /// </summary>
    const int EdgeSamples = 8;

    /// <summary>
    /// Returns a square picture, which the sphere of radius 1 fills. <paramref name="turn"/> rotates the model by degrees, as
    /// <see cref="Clay.Turn"/> does.
    /// </summary>
    public static Picture Draw(Clay clay, int size, Vector3 turn = default)
    {
        using var field = new ClayField(clay.Turn(turn.X, turn.Y, turn.Z));
        Vector4 Sample(float x, float y, ref SharedLight light) => CastRay(field, x / size * 2 - 1, 1 - y / size * 2, ref light);

        var centreColours = new Vector4[size * size];
        BackgroundWork.RunParallel(size, y =>
        {
            for (int x = 0; x < size; x++)
            {
                var light = new SharedLight(size);
                centreColours[y * size + x] = Sample(x + 0.5f, y + 0.5f, ref light);
            }
        });

        byte[] pixels = new byte[size * size * 4];
        BackgroundWork.RunParallel(size, y =>
        {
            for (int x = 0; x < size; x++)
            {
                var colour = centreColours[y * size + x];
                if (IsOnEdge(centreColours, size, x, y))
                {
                    colour = Vector4.Zero;
                    var light = new SharedLight(size);
                    for (int i = 0; i < EdgeSamples; i++)
                        colour += Sample(x + (i + 0.5f) / EdgeSamples, y + (i * 3 % EdgeSamples + 0.5f) / EdgeSamples, ref light);
                    colour /= EdgeSamples;
                }
                for (int i = 0; i < 4; i++) pixels[(y * size + x) * 4 + i] = (byte)(colour[i] * 255 + 0.5f);
            }
        });
        return new(size, size, pixels);
    }

    /// <summary>Whether a pixel is on an edge. On smooth clay the colour changes evenly from pixel to pixel.</summary>
    static bool IsOnEdge(Vector4[] centreColours, int size, int x, int y)
    {
        const float threshold = 0.04f;
        if (x == 0 || y == 0 || x == size - 1 || y == size - 1) return false;
        int i = y * size + x;
        bool ChangesUnevenly(int step) => (centreColours[i - step] + centreColours[i + step] - 2 * centreColours[i]).LengthSquared() > threshold * threshold;
        return ChangesUnevenly(1) || ChangesUnevenly(size);
    }

    /// <summary>Returns the colour that the viewer sees at one point of the picture.</summary>
    static Vector4 CastRay(ClayField field, float x, float y, ref SharedLight light)
    {
        const float hitDistance = 0.0008f;
        var p = new Vector3(x, y, ClayField.HalfSize);
        for (int step = 0; step < 120 && p.Z > -ClayField.HalfSize; step++)
        {
            float distance = field.ApproximateDistance(p);
            if (distance < ClayField.CellSize) distance = field.Distance(p);
            if (distance < hitDistance)
            {
                var normal = field.Normal(p);
                light.Update(field, p, normal);
                return new(ClayLight.Shade(field.Colour(p), normal, light.SkyVisibility, light.SunVisibility), 1);
            }
            p.Z -= distance;
        }
        return Vector4.Zero;
    }

    /// <summary>
    /// The light that reaches a point. The samples of a pixel share it if they are close together and face the same way, because it changes
    /// slowly.
    /// </summary>
    struct SharedLight(int size)
    {
        /// <summary>The distance, at most two pixels, within which samples share their light.</summary>
        readonly float sharingDistance = MathF.Min(0.01f, 4f / size);

        Vector3 position, normal;

        public float SkyVisibility { get; private set; }
        public float SunVisibility { get; private set; }

        public void Update(ClayField field, Vector3 p, Vector3 newNormal)
        {
            const float minCosine = 0.95f;
            if (Vector3.DistanceSquared(p, position) < sharingDistance * sharingDistance && Vector3.Dot(newNormal, normal) > minCosine) return;
            position = p;
            normal = newNormal;
            SkyVisibility = field.SkyVisibility(p, newNormal);
            SunVisibility = field.SunVisibility(p, newNormal, ClayLight.SunDirection);
        }
    }
}
