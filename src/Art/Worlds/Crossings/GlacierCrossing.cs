using static Tumbletray.Art.Noise;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>The glacier quest's crossing: floes with snow on them in cold water, below a glacier.</summary>
public sealed class GlacierCrossing : Crossing
{
    /// <summary>The height of floes above the water, and the distance from a block's middle to its sides.</summary>
    const float FloeHeight = 0.26f, BlockRadius = 0.36f;

    /// <summary>
    /// The distances between neighbours on the shores, to the side and behind each other, and how much larger blocks are there.
    /// </summary>
    const float ColumnSpacing = 150, RowSpacing = 108, ShoreScale = 1.6f;

    static readonly SceneryPiece[]
        floes = [new(static () => Floe(1), Radius: 1.2f), new(static () => Floe(4), 1.2f), new(static () => Floe(8), 1.2f)],
        blocks = [new(static () => Block(1), Radius: 0.9f, CentreHeight: 0.5f), new(static () => Block(5), 0.9f, 0.5f)];

    public static readonly CrossingPlan Plan = new(
        Draw("glacier", static () => new GlacierCrossing(shoreEdgeY: null), Water, Sky),
        Draw("glacier's start", static () => new GlacierCrossing(shoreEdgeY: -190), Water, Sky),
        [FloeSprite(0), FloeSprite(1), FloeSprite(2)],
        DrawStone("glacier's goal", CrossingPlan.GoalHalfWidth,
            static () => SingleFloe(CrossingPlan.GoalHalfWidth, variant: 1)),
        WaterRing, FloeHeight);

    /// <summary>Ice shines through the water around a floe, and small waves run away from it.</summary>
    static Sprite WaterRing => PaintRing("wet ring", static (p, distance) =>
    {
        // Two broken lines of foam around the floe
        float wave = 0;
        if (MathF.Abs(distance - 0.16f - 0.03f * ValueNoise(p / 40)) < 0.012f) wave = 0.7f;
        else if (MathF.Abs(distance - 0.3f - 0.05f * ValueNoise(p / 50)) < 0.009f) wave = 0.4f;
        wave *= SmoothStep(0.3f, 0.6f, ValueNoise(p / 90));
        float ice = SmoothStep(0.36f, 0, distance) * 0.8f;
        return Mix(0x5CD4E4, White, wave).Fade(MathF.Max(ice, wave));
    });

    static Sprite FloeSprite(int variant) =>
        DrawStone($"glacier's floe {variant}", CrossingPlan.StoneHalfWidth, () => SingleFloe(CrossingPlan.StoneHalfWidth, variant));

    /// <summary>Small floes for spectators: their position on the screen, and half their width in world units.</summary>
    public static readonly (float X, float Y, float HalfWidth)[] SpectatorFloes = [(-452, 262, 0.46f), (466, 40, 0.46f), (-458, -70, 0.46f), (392, -330, 0.46f)];

    /// <param name="shoreEdgeY">The height on the screen at which the near shore ends. Null if it isn't visible.</param>
    GlacierCrossing(float? shoreEdgeY)
    {
        PlaceLandmark(Summits(), x: 270, y: 610, size: 690);
        PlaceFloes(shoreEdgeY);
        PlaceShores();
        PlaceFarShore();
        if (shoreEdgeY.HasValue) PlaceNearShore(shoreEdgeY.Value);
    }

    /// <summary>An empty crossing.</summary>
    GlacierCrossing()
    {
    }

    /// <summary>Returns a crossing that consists of one floe, for a picture of it.</summary>
    static GlacierCrossing SingleFloe(float halfWidth, int variant)
    {
        halfWidth /= RectNode.UnitsPerWorld;
        var crossing = new GlacierCrossing();
        crossing.PlacePiece(floes[variant], 0, FrontY, new(halfWidth, 1, halfWidth), turn: variant * 80, White);
        return crossing;
    }

    static Colour Sky(Vector2 p)
    {
        var air = Mix(0xE4F7FF, 0x3F8FD8, SmoothStep(560, 1120, p.Y));
        float cloud = ValueNoise(new(p.X / 260, p.Y / 90)) * 0.6f + ValueNoise(new(p.X / 110, p.Y / 46)) * 0.4f;
        return Mix(air, White, SmoothStep(0.5f, 0.8f, cloud) * 0.6f);
    }

    static Colour Water(Vector2 p)
    {
        var flat = Flatten(p);
        var bend = Warp(flat / 240) * 1.6f; // distorts the pattern, so that it looks like currents
        float depth = ValueNoise(flat / 420 + bend * 0.3f);
        var water = Mix(0x1A6CA8, 0x2E94C8, depth * 0.7f + 0.3f * SmoothStep(-1000, 450, p.Y));
        water = Mix(water, 0x7CD4EC, MathF.Pow(Ridges(flat / 120 + bend), 9) * 0.5f);
        return Mix(water, 0x0E4A84, Darkness(p, 0.25f));
    }

    void PlaceBlock(float x, float y, float height, Colour tint)
    {
        float random = RandomAt(MathF.Round(x), MathF.Round(y));
        PlacePiece(blocks[random > 0.5f ? 0 : 1], x, y, new(ShoreScale, height, ShoreScale), random * 360, tint);
    }

    /// <summary>Pieces of ice in open water, and floes for spectators.</summary>
    void PlaceFloes(float? shoreEdgeY)
    {
        (float X, float Y, float HalfWidth)[] looseFloes =
        [
            (-345, -300, 0.26f), (440, -500, 0.2f), (-60, 60, 0.2f), (345, 130, 0.24f), (-70, 215, 0.2f), (-10, -830, 0.2f),
            (-518, -900, 0.5f), (-330, -690, 0.24f), (370, -800, 1),
        ];
        foreach (var (x, y, halfWidth) in looseFloes.Concat(SpectatorFloes))
        {
            if (y <= shoreEdgeY) continue; // the near shore covers it
            // Each is turned by its x, so that they look different.
            PlacePiece(floes[halfWidth > 0.25f ? 1 : 2], x, y, new(halfWidth, halfWidth > 0.5f ? 1.2f : 0.8f, halfWidth), turn: x, White);
        }
    }

    /// <summary>Level ground for the hundred players who start there.</summary>
    void PlaceNearShore(float shoreEdgeY)
    {
        for (float y = -1200; y < shoreEdgeY; y += RowSpacing * 0.9f * SizeAt(y))
        {
            float spacing = ColumnSpacing * SizeAt(y);
            int lastColumn = (int)(MaxX / spacing);
            for (int i = -lastColumn; i <= lastColumn; i++)
            {
                float random = RandomAt(i, MathF.Round(y));
                // Gaps make the edge ragged.
                if (y >= shoreEdgeY - 60 && random <= 0.4f) continue;
                PlacePiece(floes[(int)(random * 2.99f)], (i + random * 0.3f) * spacing, y,
                    new(0.72f, 1 + 0.16f * random, 0.72f), random * 360, Grey(0.95f + 0.07f * random));
            }
        }
    }

    void PlaceShores()
    {
        foreach (var (x, y, columnsFromEdge, hilliness, random) in ShorePositions(ColumnSpacing, RowSpacing))
        {
            // Right in front, the innermost blocks are left out, so that a narrow page shows open water there.
            if (columnsFromEdge == 0 && MathF.Abs(x) >= 610) continue;
            float mountainHeight = 2.2f * hilliness * (1 - 0.8f * SmoothStep(600, 1000, MathF.Abs(x)));
            // Blocks that only wide windows show are in a blue shadow.
            var tint = Mix(Grey(0.92f + 0.1f * random), new(0.5f, 0.7f, 0.9f), 0.75f * SmoothStep(620, 1250, MathF.Abs(x)));
            PlaceBlock(x, y, 0.4f + Math.Min(columnsFromEdge, 3) * 0.5f + mountainHeight + 0.3f * random, tint);
        }
    }

    /// <summary>A low shore, so that the summit behind it is visible.</summary>
    void PlaceFarShore()
    {
        float columnSpacing = ColumnSpacing * SizeAt(FarShoreY);
        float rowSpacing = RowSpacing * SizeAt(FarShoreY);
        int lastColumn = (int)(MaxX / columnSpacing);
        for (int row = 0; row < 3; row++)
            for (int i = -lastColumn; i <= lastColumn; i++)
            {
                float random = RandomAt(i, row);
                // How much the rows rise towards the back, most at the sides
                float rise = ValueNoise(new(i / 2.4f, 5)) + Math.Clamp(MathF.Abs(i) - 7, 0, 5) * 0.2f;
                PlaceBlock(i * columnSpacing, FarShoreY + row * rowSpacing * 0.8f + (i & 1) * rowSpacing * 0.4f, 0.3f + 0.3f * random + rise * row * 0.36f,
                    Mix(Grey(0.94f + 0.1f * random), new(0.78f, 0.9f, 1.02f), row / 3f));
            }
    }

    /// <summary>A floe with a radius of one unit and a rim of wet ice that continues under the water.</summary>
    static Clay Floe(float variant) => Solid(0xCCE0EE, p =>
        {
            const float round = 0.05f;
            float angle = Angle(p);
            // The irregular outline
            float edge = 0.96f + 0.05f * MathF.Sin(angle * 3 + variant) + 0.035f * MathF.Sin(angle * 5 + variant * 2) + 0.02f * MathF.Sin(angle * 9 + variant);
            float rim = p.Y < 0.02f ? 0.07f : 0;
            var d = new Vector2((Radius(p) - edge - rim) * 0.8f + round, MathF.Abs(p.Y - 0.06f) - 0.2f + round);
            return BoxDistance(d) - round;
        })
        .Paint((p, snow) =>
        {
            if (p.Y <= 0.03f) return Colour(0x48B4DC);
            if (p.Y <= 0.2f) return Colour(0x84CCEE);
            return Vector3.Lerp(snow, Colour(0xA8D0EA), SmoothStep(0.45f, 0.8f, ValueNoise(new Vector2(p.X, p.Z) * 3 + new Vector2(variant))));
        });

    /// <summary>A block of the glacier, one unit high, with irregular sides and with snow where it is flat enough.</summary>
    static Clay Block(int variant)
    {
        const float fifthOfCircle = 1.2566f;
        Vector3[] sides = [.. Enumerable.Range(0, 5).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * fifthOfCircle + 0.6f * RandomAt(i, variant));
            return Vector3.Normalize(new(cos, 0.16f * RandomAt(variant, i), sin));
        })];
        Vector3[] tops =
        [
            Vector3.Normalize(new(0.3f, 1, 0.2f)),
            Vector3.Normalize(new(-0.5f, 1, 0.4f - 0.1f * variant)),
            Vector3.Normalize(new(0.1f, 1, -0.6f)),
        ];
        return Solid(0x6CBCE8, p =>
            {
                // The block is the space between the planes of its sides and its top.
                float distance = -p.Y;
                for (int i = 0; i < sides.Length; i++)
                    distance = MathF.Max(distance, Vector3.Dot(p - new Vector3(0, 0.4f, 0), sides[i]) - BlockRadius * (0.86f + 0.2f * RandomAt(i + 3, variant)));
                foreach (var top in tops) distance = MathF.Max(distance, Vector3.Dot(p - new Vector3(0, 0.88f, 0), top));
                return distance;
            })
            .ShadeByDirection(0x2E84C4, 0x62B4E4, 0xCFE0EC).Paint((p, old) => p.Y < 0.2f ? Vector3.Lerp(Colour(0x3AA0D0), old, p.Y * 5) : old);
    }

    /// <summary>Three summits of ice with a flag on top.</summary>
    static Clay Summits()
    {
        static Clay Summit(float height, float flatness, int variant) => Solid(0x7CC0E8, p =>
            {
                // The summit is the space between seven sloping planes.
                const float seventhOfCircle = 0.8976f;
                float distance = -0.5f - p.Y;
                for (int i = 0; i < 7; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * seventhOfCircle + variant + 0.3f * MathF.Sin(i * 5 + variant));
                    var normal = Vector3.Normalize(new(cos, flatness + 0.16f * MathF.Sin(i * 3 + variant), sin));
                    distance = MathF.Max(distance, Vector3.Dot(p - new Vector3(0, height, 0), normal));
                }
                return distance;
            })
            .ShadeByDirection(0x3C8CC8, 0x6CB4E0, 0xB8D8EE)
            // Snow with a jagged edge
            .Paint((p, old) => p.Y > height - 0.24f + 0.06f * MathF.Sin(Angle(p) * 5 + variant) + 0.05f * MathF.Sin(Angle(p) * 11) ? Colour(0xE4EEF6) : old);
        return Summit(height: 0.3f, flatness: 0.8f, variant: 1)
            .Add(Summit(0.04f, 0.76f, 3).Move(-0.46f, 0, 0.1f))
            .Add(Summit(-0.04f, 0.8f, 6).Move(0.48f, 0, 0.14f))
            .Add(Rod(new(0, 0.26f, 0), new(0, 0.45f, 0), 0.013f, 0.013f, 0x8A5630))
            .Add(Box(0.075f, 0.045f, 0.012f, 0.01f, 0xF5333F).Move(0.085f, 0.4f, 0));
    }
}
