using static Tumbletray.Art.Chance;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>The glacier quest's crossing: floes with snow on them in cold water, below a glacier.</summary>
public sealed class GlacierCrossing : Crossing
{
    /// <summary>The height of floes above the water, and the distance from a block's middle to its sides.</summary>
    const float High = 0.26f, Block = 0.36f;

    /// <summary>
    /// The distances between neighbours on the shores, to the side and behind each other, and how much larger blocks are there.
    /// </summary>
    const float Wide = 150, Deep = 108, Thick = 1.6f;

    static readonly Furniture[]
        floes = [new(static () => Floe(1), 1.2f), new(static () => Floe(4), 1.2f), new(static () => Floe(8), 1.2f)],
        blocks = [new(static () => Ice(1), 0.9f, 0.5f), new(static () => Ice(5), 0.9f, 0.5f)];

    public static readonly CrossingPlan Plan = new(
        Draw("glacier", static () => new GlacierCrossing(null), Water, Sky),
        Draw("glacier's start", static () => new GlacierCrossing(-190), Water, Sky),
        [OfFloe(0), OfFloe(1), OfFloe(2)],
        DrawStone("glacier's goal", CrossingPlan.GoalWide, static () => new GlacierCrossing(CrossingPlan.GoalWide, 1)),
        Wet, High);

    /// <summary>Ice shines through the water around a floe, and small waves run away from it.</summary>
    static Sprite Wet => PaintRing("wet ring", static (p, far) =>
    {
        float wave = MathF.Abs(far - 0.16f - 0.03f * Spots(p / 40)) < 0.012f ? 0.7f
            : MathF.Abs(far - 0.3f - 0.05f * Spots(p / 50)) < 0.009f ? 0.4f : 0;
        wave *= Step(0.3f, 0.6f, Spots(p / 90));
        float ice = Step(0.36f, 0, far) * 0.8f;
        return Mix(0x5CD4E4, White, wave).Fade(MathF.Max(ice, wave));
    });

    static Sprite OfFloe(int look) => DrawStone($"glacier's floe {look}", CrossingPlan.Wide, () => new GlacierCrossing(CrossingPlan.Wide, look));

    /// <summary>Small floes for spectators: their position on the screen, and half their width in world units.</summary>
    public static readonly (float X, float Y, float Wide)[] Stands = [(-452, 262, 0.46f), (466, 40, 0.46f), (-458, -70, 0.46f), (392, -330, 0.46f)];

    /// <param name="shore">The height on the screen at which the near shore ends. Null if it isn't visible.</param>
    GlacierCrossing(float? shore)
    {
        PutLandmark(Summits(), 270, 610, 690);
        Drift(shore ?? -1160);
        Shores();
        FarSide();
        if (shore is { } edge) NearSide(edge);
    }

    GlacierCrossing(float wide, int look)
    {
        wide /= RectNode.UnitsPerWorld;
        Put(floes[look], 0, Near, new(wide, 1, wide), look * 80, White);
    }

    static Colour Sky(Vector2 p)
    {
        var air = Mix(0xE4F7FF, 0x3F8FD8, Step(560, 1120, p.Y));
        float cloud = Spots(new(p.X / 260, p.Y / 90)) * 0.6f + Spots(new(p.X / 110, p.Y / 46)) * 0.4f;
        return Mix(air, White, Step(0.5f, 0.8f, cloud) * 0.6f);
    }

    static Colour Water(Vector2 p)
    {
        var flat = Flat(p);
        var bend = Bend(flat / 240) * 1.6f;
        float deep = Spots(flat / 420 + bend * 0.3f);
        var water = Mix(0x1A6CA8, 0x2E94C8, deep * 0.7f + 0.3f * Step(-1000, 450, p.Y));
        water = Mix(water, 0x7CD4EC, MathF.Pow(Veins(flat / 120 + bend), 9) * 0.5f);
        return Mix(water, 0x0E4A84, Dusk(p, 0.25f));
    }

    void Broken(float x, float y, float high, Colour tint)
    {
        float any = Any(MathF.Round(x), MathF.Round(y));
        Put(blocks[any > 0.5f ? 0 : 1], x, y, new(Thick, high, Thick), any * 360, tint);
    }

    /// <summary>Pieces of ice in open water, and floes for spectators.</summary>
    void Drift(float shore)
    {
        (float X, float Y, float Wide)[] crumbs =
        [
            (-345, -300, 0.26f), (440, -500, 0.2f), (-60, 60, 0.2f), (345, 130, 0.24f), (-70, 215, 0.2f), (-10, -830, 0.2f),
            (-518, -900, 0.5f), (-330, -690, 0.24f), (370, -800, 1),
        ];
        foreach (var (x, y, wide) in crumbs.Concat(Stands))
            if (y > shore) Put(floes[wide > 0.25f ? 1 : 2], x, y, new(wide, wide > 0.5f ? 1.2f : 0.8f, wide), x, White);
    }

    /// <summary>Level ground for the hundred players who start there.</summary>
    void NearSide(float shore)
    {
        for (float y = -1200; y < shore; y += Deep * 0.9f * SizeAt(y))
        {
            float wide = Wide * SizeAt(y);
            int most = (int)(Edge / wide);
            for (int i = -most; i <= most; i++)
            {
                float any = Any(i, MathF.Round(y));
                if (y >= shore - 60 && any <= 0.4f) continue;
                Put(floes[(int)(any * 2.99f)], (i + any * 0.3f) * wide, y, new(0.72f, 1 + 0.16f * any, 0.72f), any * 360, Shade(0.95f + 0.07f * any));
            }
        }
    }

    void Shores()
    {
        // Right in front, the innermost blocks are left out, so that a narrow page shows open water there.
        foreach (var (x, y, from, tower, any) in Shores(Wide, Deep).Where(static place => place.From > 0 || MathF.Abs(place.X) < 610))
            Broken(x, y, 0.4f + Math.Min(from, 3) * 0.5f + 2.2f * tower * (1 - 0.8f * Step(600, 1000, MathF.Abs(x))) + 0.3f * any,
                // Blocks that only wide windows show are in a blue shadow.
                Mix(Shade(0.92f + 0.1f * any), new(0.5f, 0.7f, 0.9f), 0.75f * Step(620, 1250, MathF.Abs(x))));
    }

    /// <summary>A low shore, so that the summit behind it is visible.</summary>
    void FarSide()
    {
        float wide = Wide * SizeAt(FarShore), deep = Deep * SizeAt(FarShore);
        int most = (int)(Edge / wide);
        for (int row = 0; row < 3; row++)
            for (int i = -most; i <= most; i++)
            {
                float any = Any(i, row), rise = Spots(new(i / 2.4f, 5)) + Math.Clamp(MathF.Abs(i) - 7, 0, 5) * 0.2f;
                Broken(i * wide, FarShore + row * deep * 0.8f + (i & 1) * deep * 0.4f, 0.3f + 0.3f * any + rise * row * 0.36f,
                    Mix(Shade(0.94f + 0.1f * any), new(0.78f, 0.9f, 1.02f), row / 3f));
            }
    }

    /// <summary>A floe with a radius of one unit and a rim of wet ice that continues under the water.</summary>
    static Clay Floe(float look) => Solid(0xCCE0EE, p =>
        {
            const float round = 0.05f;
            float angle = Angle(p);
            float edge = 0.96f + 0.05f * MathF.Sin(angle * 3 + look) + 0.035f * MathF.Sin(angle * 5 + look * 2) + 0.02f * MathF.Sin(angle * 9 + look);
            float deep = p.Y < 0.02f ? 0.07f : 0;
            var d = new Vector2((Out(p) - edge - deep) * 0.8f + round, MathF.Abs(p.Y - 0.06f) - 0.2f + round);
            return MathF.Min(MathF.Max(d.X, d.Y), 0) + Vector2.Max(d, Vector2.Zero).Length() - round;
        })
        .Paint((p, old) => p.Y > 0.2f
            ? Vector3.Lerp(old, Colour(0xA8D0EA), Step(0.45f, 0.8f, Spots(new Vector2(p.X, p.Z) * 3 + new Vector2(look))))
            : Colour(p.Y > 0.03f ? 0x84CCEEu : 0x48B4DCu));

    /// <summary>A block of the glacier, one unit high, with irregular sides and with snow where it is flat enough.</summary>
    static Clay Ice(int look)
    {
        Vector3[] sides = [.. Enumerable.Range(0, 5).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * 1.2566f + 0.6f * Any(i, look));
            return Vector3.Normalize(new(cos, 0.16f * Any(look, i), sin));
        })];
        Vector3[] tops =
        [
            Vector3.Normalize(new(0.3f, 1, 0.2f)),
            Vector3.Normalize(new(-0.5f, 1, 0.4f - 0.1f * look)),
            Vector3.Normalize(new(0.1f, 1, -0.6f)),
        ];
        return Solid(0x6CBCE8, p =>
            {
                float far = -p.Y;
                for (int i = 0; i < sides.Length; i++)
                    far = MathF.Max(far, Vector3.Dot(p - new Vector3(0, 0.4f, 0), sides[i]) - Block * (0.86f + 0.2f * Any(i + 3, look)));
                foreach (var top in tops) far = MathF.Max(far, Vector3.Dot(p - new Vector3(0, 0.88f, 0), top));
                return far;
            })
            .Polish(0x2E84C4, 0x62B4E4, 0xCFE0EC).Paint((p, old) => p.Y < 0.2f ? Vector3.Lerp(Colour(0x3AA0D0), old, p.Y * 5) : old);
    }

    /// <summary>Three summits of ice with a flag on top.</summary>
    static Clay Summits()
    {
        static Clay Summit(float high, float wide, int look) => Solid(0x7CC0E8, p =>
            {
                float far = -0.5f - p.Y;
                for (int i = 0; i < 7; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * 0.8976f + look + 0.3f * MathF.Sin(i * 5 + look));
                    far = MathF.Max(far, Vector3.Dot(p - new Vector3(0, high, 0), Vector3.Normalize(new(cos, wide + 0.16f * MathF.Sin(i * 3 + look), sin))));
                }
                return far;
            })
            .Polish(0x3C8CC8, 0x6CB4E0, 0xB8D8EE)
            .Paint((p, old) => p.Y > high - 0.24f + 0.06f * MathF.Sin(Angle(p) * 5 + look) + 0.05f * MathF.Sin(Angle(p) * 11) ? Colour(0xE4EEF6) : old);
        return Summit(0.3f, 0.8f, 1)
            .Add(Summit(0.04f, 0.76f, 3).Move(-0.46f, 0, 0.1f))
            .Add(Summit(-0.04f, 0.8f, 6).Move(0.48f, 0, 0.14f))
            .Add(Rod(new(0, 0.26f, 0), new(0, 0.45f, 0), 0.013f, 0.013f, 0x8A5630))
            .Add(Box(0.075f, 0.045f, 0.012f, 0.01f, 0xF5333F).Move(0.085f, 0.4f, 0));
    }
}
