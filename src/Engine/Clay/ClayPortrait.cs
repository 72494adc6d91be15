using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>Draws a recipe as a picture on the CPU: icons, previews, anything that needs no GPU.</summary>
public static class ClayPortrait
{
    const int Samples = 3;

    /// <summary>
    /// A square picture of premultiplied RGBA bytes, row by row from the top. <paramref name="turn"/> turns the
    /// model by degrees as <see cref="Clay.Turn"/> does; the ball of radius 1 fills the picture.
    /// </summary>
    public static byte[] Draw(Clay clay, int size, Vector3 turn = default)
    {
        var model = clay.Turn(turn.X, turn.Y, turn.Z);
        var pixels = new byte[size * size * 4];
        Parallel.For(0, size, y =>
        {
            for (int x = 0; x < size; x++)
            {
                var sum = Vector4.Zero;
                for (int i = 0; i < Samples * Samples; i++)
                {
                    float sx = x + (i % Samples + 0.5f) / Samples, sy = y + (i / Samples + 0.5f) / Samples;
                    sum += Sample(model, sx / size * 2 - 1, 1 - sy / size * 2);
                }
                sum *= 255f / (Samples * Samples);
                int at = (y * size + x) * 4;
                pixels[at] = (byte)(sum.X + 0.5f);
                pixels[at + 1] = (byte)(sum.Y + 0.5f);
                pixels[at + 2] = (byte)(sum.Z + 0.5f);
                pixels[at + 3] = (byte)(sum.W + 0.5f);
            }
        });
        return pixels;
    }

    static Vector4 Sample(Clay model, float x, float y)
    {
        var p = new Vector3(x, y, 1.05f);
        for (int step = 0; step < 90 && p.Z > -1.05f; step++)
        {
            float distance = model.At(p).Distance;
            if (distance < 0.001f) return new(Lit(model, p), 1);
            p.Z -= distance * 0.9f;
        }
        return Vector4.Zero;
    }

    static Vector3 Lit(Clay model, Vector3 p)
    {
        var normal = Normal(model, p);
        float open = 1, sunlit = 1;
        for (int i = 1; i <= 4; i++)
        {
            float reach = 0.07f * i;
            open -= Math.Max(reach - model.At(p + normal * reach).Distance, 0) * 1.3f / i;
        }
        for (float reach = 0.04f; reach < 0.9f && sunlit > 0;)
        {
            float distance = model.At(p + normal * 0.01f + ClayLight.Sun * reach).Distance;
            sunlit = Math.Min(sunlit, 9 * distance / reach);
            reach += Math.Max(distance, 0.04f);
        }
        return ClayLight.Shade(model.At(p).Colour, normal, Math.Clamp(open, 0, 1), Math.Max(sunlit, 0));
    }

    static Vector3 Normal(Clay model, Vector3 p)
    {
        const float e = 0.002f;
        float Along(Vector3 axis) => model.At(p + axis * e).Distance - model.At(p - axis * e).Distance;
        var slope = new Vector3(Along(Vector3.UnitX), Along(Vector3.UnitY), Along(Vector3.UnitZ));
        return slope.LengthSquared() < 1e-12f ? Vector3.UnitY : Vector3.Normalize(slope);
    }
}
