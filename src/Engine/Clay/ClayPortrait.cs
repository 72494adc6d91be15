using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>Draws a recipe as a picture on the CPU: icons, previews, anything that needs no GPU.</summary>
public static class ClayPortrait
{
    /// <summary>Pixels on edges are the mean of a square of so many samples a side; all others need only one.</summary>
    const int EdgeSamples = 4;

    /// <summary>
    /// A square picture of premultiplied RGBA bytes, row by row from the top. <paramref name="turn"/> turns the
    /// model by degrees as <see cref="Clay.Turn"/> does. The ball of radius 1 fills the picture.
    /// </summary>
    public static byte[] Draw(Clay clay, int size, Vector3 turn = default)
    {
        var field = new ClayField(clay.Turn(turn.X, turn.Y, turn.Z));
        Vector4 Sample(float x, float y) => Look(field, x / size * 2 - 1, 1 - y / size * 2);

        var centres = new Vector4[size * size];
        Parallel.For(0, size, y =>
        {
            for (int x = 0; x < size; x++) centres[y * size + x] = Sample(x + 0.5f, y + 0.5f);
        });

        var pixels = new byte[size * size * 4];
        Parallel.For(0, size, y =>
        {
            for (int x = 0; x < size; x++)
            {
                var colour = centres[y * size + x];
                if (OnEdge(centres, size, x, y))
                {
                    colour = Vector4.Zero;
                    for (int i = 0; i < EdgeSamples * EdgeSamples; i++)
                        colour += Sample(x + (i % EdgeSamples + 0.5f) / EdgeSamples, y + (i / EdgeSamples + 0.5f) / EdgeSamples);
                    colour /= EdgeSamples * EdgeSamples;
                }
                for (int i = 0; i < 4; i++) pixels[(y * size + x) * 4 + i] = (byte)(colour[i] * 255 + 0.5f);
            }
        });
        return pixels;
    }

    static bool OnEdge(Vector4[] centres, int size, int x, int y)
    {
        const float visible = 0.03f;
        var here = centres[y * size + x];
        bool Differs(int nx, int ny) => nx >= 0 && ny >= 0 && nx < size && ny < size
            && Vector4.DistanceSquared(centres[ny * size + nx], here) > visible * visible;
        return Differs(x - 1, y) || Differs(x + 1, y) || Differs(x, y - 1) || Differs(x, y + 1);
    }

    /// <summary>What the viewer sees at one point of the picture.</summary>
    static Vector4 Look(ClayField field, float x, float y)
    {
        const float touch = 0.0008f;
        var p = new Vector3(x, y, ClayField.Reach);
        for (int step = 0; step < 120 && p.Z > -ClayField.Reach; step++)
        {
            float distance = field.Roughly(p);
            if (distance < ClayField.Cell) distance = field.Distance(p);
            if (distance < touch) return new(Lit(field, p), 1);
            p.Z -= distance;
        }
        return Vector4.Zero;
    }

    static Vector3 Lit(ClayField field, Vector3 p)
    {
        var normal = field.Normal(p);
        return ClayLight.Shade(field.Colour(p), normal, field.Open(p, normal), field.Sunlit(p, normal, ClayLight.Sun));
    }
}
