using static Tumbletray.Art.Noise;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>The lava path's crossing: columns of basalt in glowing lava, below a volcano.</summary>
public sealed class LavaCrossing : Crossing
{
    /// <summary>
    /// The height of columns above the lava, the distance from their middle to their sides, and how much larger they are on the shores.
    /// </summary>
    const float ColumnHeight = 0.5f, ColumnRadius = 0.2f, ShoreScale = 1.7f;

    /// <summary>
    /// The distances between neighbours on the screen, to the side and behind each other. Columns are hexagonal, so neighbours to the side
    /// are their radius times the square root of 3 apart. 0.616 is the sine of the camera's angle.
    /// </summary>
    const float ColumnSpacing = 1.732f * ColumnRadius * RectNode.UnitsPerWorld, RowSpacing = 2 * ColumnRadius * RectNode.UnitsPerWorld * 0.616f;

    static readonly SceneryPiece
        basalt = new(static () => Basalt(glowHeight: 0.55f), Radius: 0.6f, CentreHeight: 0.5f),
        cliff = new(static () => Basalt(glowHeight: 0.16f), 0.6f, 0.5f);

    public static readonly CrossingPlan Plan = new(
        Draw("lava path", static () => new LavaCrossing(shoreEdgeY: null), Lava, Sky),
        Draw("lava path's start", static () => new LavaCrossing(shoreEdgeY: -190), Lava, Sky),
        [StoneSprite(1), StoneSprite(2), StoneSprite(3)],
        DrawStone("lava path's goal", CrossingPlan.GoalHalfWidth, static () => SingleStone(CrossingPlan.GoalHalfWidth, variant: 0)),
        HeatRing, ColumnHeight);

    /// <summary>The heat that gathers around a stone.</summary>
    static Sprite HeatRing => PaintRing("hot ring", static (p, distance) =>
    {
        float nearness = 1 - Math.Clamp(distance * 2.6f, 0, 1);
        float flow = ValueNoise(p / 60) * 0.5f + ValueNoise(p / 24) * 0.3f;
        return Mix(0xFF7A1E, 0xFFD24A, Math.Clamp(nearness * 1.4f - flow, 0, 1)).Fade(nearness * nearness * (1.1f - 0.5f * flow));
    });

    static Sprite StoneSprite(int variant) =>
        DrawStone($"lava path's stone {variant}", CrossingPlan.StoneHalfWidth, () => SingleStone(CrossingPlan.StoneHalfWidth, variant));

    /// <param name="shoreEdgeY">The height on the screen at which the near shore ends. Null if it isn't visible.</param>
    LavaCrossing(float? shoreEdgeY)
    {
        PlaceLandmark(Volcano(), x: -262, y: 645, size: 720);
        PlaceShores();
        PlaceFarShore();
        if (shoreEdgeY.HasValue) PlaceNearShore(shoreEdgeY.Value);
        else PlaceLedges();
    }

    /// <summary>An empty crossing.</summary>
    LavaCrossing()
    {
    }

    /// <summary>Returns a crossing that consists of one stone, for a picture of it. The stone is a bundle of columns.</summary>
    static LavaCrossing SingleStone(float halfWidth, int variant)
    {
        var crossing = new LavaCrossing();
        float radius = halfWidth / RectNode.UnitsPerWorld;
        for (int i = -6; i <= 6; i++)
            for (int j = -6; j <= 6; j++)
            {
                // Every second row is shifted by half a column, as in a honeycomb.
                var position = new Vector2(i * 1.732f * ColumnRadius, (j + (i & 1) * 0.5f) * 2 * ColumnRadius);
                float distance = position.Length() / radius;
                float random = RandomAt(i + variant * 7, j - variant * 3);
                if (distance > 0.94f + 0.1f * random) continue;
                // Some of the outer columns are lower.
                float height = ColumnHeight + 0.02f * random - (distance > 0.74f ? 0.3f * RandomAt(j, i + variant) * RandomAt(i, j + variant) : 0);
                crossing.PlacePiece(basalt, i * ColumnSpacing, FrontY + (j + (i & 1) * 0.5f) * RowSpacing,
                    new(1, height, 1), turn: 0, Grey(0.9f + 0.2f * random));
            }
        return crossing;
    }

    static Colour Sky(Vector2 p)
    {
        var air = Mix(0xE8552E, 0x3A0F2C, SmoothStep(420, 1020, p.Y));
        float glow = MathF.Max(0, 1 - new Vector2((p.X + 262) / 620, (p.Y - 740) / 420).Length()); // the light above the volcano
        float smoke = ValueNoise(p / 170) * 0.6f + ValueNoise(p / 70) * 0.4f;
        air = Mix(air, 0xFF9A3A, glow * glow);
        return Mix(air, 0x2A0A24, SmoothStep(0.45f, 0.8f, smoke) * SmoothStep(640, 980, p.Y) * 0.6f);
    }

    static Colour Lava(Vector2 p)
    {
        var flat = Flatten(p);
        var bend = Warp(flat / 260) * 2.4f; // distorts the pattern, so that the lava seems to flow
        float flow = ValueNoise(flat / 330 + bend * 0.3f);
        float vein = Ridges(flat / 150 + bend);
        float fine = Ridges(flat / 56 + bend * 2);
        float heat = flow * 0.36f + vein * vein * 0.26f + fine * fine * 0.1f;
        var lava = Mix(Mix(0xA81A10, 0xEE4E10, SmoothStep(0.1f, 0.42f, heat)), 0xFFC436, SmoothStep(0.42f, 0.95f, heat));
        // Where the lava has cooled, plates of crust float on it.
        var (shade, border) = Cells(flat / 130 + bend * 0.16f); // a plate's shade, and the distance to its border
        float crust = (1 - 0.55f * SmoothStep(-100, 420, p.Y)) * SmoothStep(0.05f, 0.1f, border) * SmoothStep(0.5f, 0.42f, flow + shade * 0.16f);
        var rock = Mix(0x4E1A2A, 0x7A3040, shade * 0.6f + ValueNoise(flat / 22) * 0.4f);
        lava = Mix(lava, Mix(0xC83A1C, rock, SmoothStep(0.08f, 0.2f, border)), crust);
        return Mix(lava, 0x3A0C20, Darkness(p, 0.3f));
    }

    void PlaceShores()
    {
        foreach (var (x, y, columnsFromEdge, hilliness, random) in ShorePositions(ColumnSpacing * ShoreScale, RowSpacing * ShoreScale))
        {
            float mountainHeight = 2.4f * hilliness * (1 - 0.8f * SmoothStep(600, 1000, MathF.Abs(x)));
            float height = 0.2f + Math.Min(columnsFromEdge, 4) * 0.35f + mountainHeight + 0.25f * random;
            // Columns that only wide windows show are in the dusk.
            float light = (0.8f + 0.24f * random) * (1 - 0.3f * SmoothStep(430, 600, MathF.Abs(x))) * (1 - 0.5f * SmoothStep(620, 1250, MathF.Abs(x)));
            PlacePiece(cliff, x, y, new(ShoreScale, height, ShoreScale), turn: 0, Grey(light));
        }
    }

    /// <summary>Level ground for the hundred players who start there.</summary>
    void PlaceNearShore(float shoreEdgeY)
    {
        for (float y = -1200; y < shoreEdgeY; y += RowSpacing * ShoreScale * SizeAt(y))
        {
            float columnSpacing = ColumnSpacing * ShoreScale * SizeAt(y);
            float rowSpacing = RowSpacing * ShoreScale * SizeAt(y);
            int lastColumn = (int)(MaxX / columnSpacing);
            for (int i = -lastColumn; i <= lastColumn; i++)
            {
                float random = RandomAt(i, MathF.Round(y));
                // Gaps make the edge ragged.
                if (y >= shoreEdgeY - 60 && random <= 0.4f) continue;
                PlacePiece(cliff, i * columnSpacing, y + (i & 1) * rowSpacing / 2,
                    new(ShoreScale, 0.46f + 0.05f * random, ShoreScale), turn: 0, Grey(0.8f + 0.2f * random));
            }
        }
    }

    /// <summary>Ledges right in front, on which the salamander stands.</summary>
    void PlaceLedges()
    {
        const float columnSpacing = ColumnSpacing * ShoreScale, rowSpacing = RowSpacing * ShoreScale;
        for (int row = 0; row < 7; row++)
            for (int i = -2; i < 5; i++) // from the side towards the middle
                foreach (int side in (int[])[-1, 1])
                {
                    // The rows end at different places.
                    float x = 610 - i * columnSpacing * 1.1f - (row * 3 + side + 6) % 7 * 24;
                    float y = -690 - row * rowSpacing * 1.1f + (i & 1) * rowSpacing / 2;
                    float random = RandomAt(row + side, i);
                    // The two rows at the back are shorter, but not much on the left, where the salamander stands.
                    float lastColumn = (side < 0 ? 2.4f : 0.5f) + row * 0.5f;
                    if (row < 2 && i > lastColumn) continue;
                    // The outer columns are higher, and as dark as the shore.
                    bool isOuter = i <= 0;
                    float height = isOuter ? 0.9f + 0.7f * random : 0.5f + (row == 0 ? 0.5f : 0) + 0.16f * random;
                    var tint = Mix(new(0.66f, 0.56f, 0.64f), new(0.46f, 0.43f, 0.46f), SmoothStep(360, 560, x)) * Grey(0.9f + 0.2f * random);
                    PlacePiece(cliff, side * x, y, new(ShoreScale, height, ShoreScale), turn: 0, tint);
                }
    }

    /// <summary>A low shore, so that the volcano behind it is visible.</summary>
    void PlaceFarShore()
    {
        float columnSpacing = ColumnSpacing * ShoreScale * SizeAt(FarShoreY);
        float rowSpacing = RowSpacing * ShoreScale * SizeAt(FarShoreY);
        int lastColumn = (int)(MaxX / columnSpacing);
        for (int row = 0; row < 3; row++)
            for (int i = -lastColumn; i <= lastColumn; i++)
            {
                float random = RandomAt(i, row);
                // How much the rows rise towards the back, most at the sides
                float rise = ValueNoise(new(i / 2.4f, 5)) + Math.Clamp(MathF.Abs(i) - 8, 0, 6) * 0.16f;
                PlacePiece(cliff, i * columnSpacing, FarShoreY + row * rowSpacing * 0.9f + (i & 1) * rowSpacing * 0.45f,
                    new(ShoreScale, 0.25f + 0.25f * random + rise * row * 0.36f, ShoreScale), turn: 0,
                    Mix(Grey(0.85f + 0.2f * random), new(0.74f, 0.46f, 0.52f), row / 3f));
            }
    }

    /// <summary>A column one unit high, which glows where it stands in the lava.</summary>
    /// <param name="glowHeight">The height up to which the column glows.</param>
    static Clay Basalt(float glowHeight) => Solid(0x776A84, p =>
        {
            const float round = 0.025f;
            // A hexagonal prism
            var q = Vector2.Abs(new(p.X, p.Z));
            var d = new Vector2(MathF.Max(q.X * 0.866f + q.Y * 0.5f, q.Y) - ColumnRadius + 0.004f + round, MathF.Abs(p.Y - 0.5f) - 0.5f + round);
            return BoxDistance(d) - round;
        })
        .Paint((p, old) =>
        {
            if (p.Y > 0.97f) return old;
            float heat = MathF.Max(0, 1 - p.Y / glowHeight);
            return Vector3.Lerp(Colour(0x4A3A56), Colour(heat > 0.6f ? 0xFFC040u : 0xF0601Cu), MathF.Min(1, heat * heat * 2.2f));
        });

    /// <summary>A volcano with ridges, a glowing crater and streams of lava.</summary>
    static Clay Volcano()
    {
        const float top = 0.3f;
        return Solid(0x7C4258, static p =>
            {
                // The slope gets flatter towards the foot and has ridges.
                float down = MathF.Max(0, top + 0.02f - p.Y), angle = Angle(p);
                float radius = 0.15f + 0.42f * down + 0.5f * down * down
                    + 0.05f * MathF.Min(1, down * 2) * MathF.Sin(angle * 9 + 0.8f * MathF.Sin(p.Y * 7))
                    + 0.03f * MathF.Sin(angle * 17 + p.Y * 5);
                return MathF.Max((Radius(p) - radius) * 0.6f, MathF.Max(p.Y - top, -0.5f - p.Y)) - 0.015f;
            })
            .Paint(static (p, old) => MathF.Sin(p.Y * 16 + 2 * MathF.Sin(Angle(p) * 3)) > 0.5f ? Colour(0x69364E) : old)
            .Cut(Ball(0.15f, 0xFFD24A).Move(0, top + 0.05f, 0.02f), 0.03f)
            .Paint(static (p, old) =>
            {
                if (p.Z < 0) return old;
                float down = top - p.Y;
                // The distances to the middles of two streams of lava, of which the right one is shorter
                float left = MathF.Abs(p.X + 0.05f + 0.13f * down + 0.05f * MathF.Sin(p.Y * 9));
                float right = MathF.Abs(p.X - 0.07f - 0.26f * down - 0.04f * MathF.Sin(p.Y * 11));
                float stream = MathF.Min(left - 0.035f - 0.03f * down, down < 0.75f ? right - 0.026f : 1);
                if (stream < -0.012f) return Colour(0xFFC83A);
                return stream < 0.012f ? Colour(0xFF7A1E) : old;
            });
    }
}
