using static Tumbletray.Art.Noise;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>A cave lit by crystals. There is room for one large gem on its ledge, and for chests on the floor below.</summary>
static class GemCave
{
    const float CameraHeight = 6, LedgeHeight = 1.75f, LedgeZ = -11.3f, BackZ = -16;

    static readonly LampLight lamps = new(
        new(new(0, 7.6f, -12), Colour: new(3.2f, 2.6f, 4.4f), Range: 7),
        new(new(-3.6f, 3.4f, -9.5f), new(3.4f, 0.9f, 3), 5), new(new(3.6f, 3.2f, -9), new(0.5f, 2.2f, 4), 5),
        new(new(-3.2f, 5.4f, -14), new(0.4f, 1.8f, 3.4f), 5), new(new(3.4f, 5.6f, -14), new(3, 0.8f, 2.8f), 5))
    {
        Sky = new(0.34f, 0.26f, 0.72f), Ground = new(0.24f, 0.12f, 0.46f), Sun = new(0.12f, 0.08f, 0.3f),
    };

    static readonly ClayVista vista = new(eye: new(0, CameraHeight, 0), target: new(0, CameraHeight, -1), focalLength: 2000)
    {
        Shift = new(0, 700), Objects = AllThings, Ground = Rock(), Light = lamps.Shade, Overlay = Beam,
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("gem cave", vista);

    /// <summary>Daylight falls through a hole in the roof onto the ledge.</summary>
    /// <param name="p">A point of the picture, in UI units from its middle.</param>
    static Colour Beam(Vector2 p)
    {
        float depth = (1300 - p.Y) / 1200; // 0 at the hole, 1 near the ledge
        float sideDistance = MathF.Abs(p.X + 60 * (1 - depth)) / (130 + 230 * depth); // 1 at the edge of the beam
        return new(0.86f, 0.78f, 1, 0.42f * MathF.Pow(MathF.Max(0, 1 - sideDistance), 1.4f) * SmoothStep(1.06f, 0.7f, depth));
    }

    static float LedgeZAt(float x) => LedgeZ + 0.25f * MathF.Sin(x * 1.1f + 0.5f) + 0.12f * MathF.Sin(x * 2.9f);

    static float HeightAt(float x, float z) => z < LedgeZAt(x) ? LedgeHeight : 0;

    /// <summary>The floor, the ledge and the wall behind it, made of stones with soft edges.</summary>
    static Clay Rock() => Solid(0, static p =>
        {
            // The wall comes nearer at both sides and at the top, and bulges where there is a stone.
            float above = MathF.Max(p.Y - 6, 0);
            float wall = p.Z - BackZ - 0.06f * MathF.Min(p.X * p.X, 16) - 0.09f * above * above;
            // Far from the wall, the height of the largest bulge is exact enough and saves time.
            wall -= wall > 0.4f ? 0.25f : 0.5f * MathF.Min(Cells(WallPoint(p)).Border, 0.5f);
            // These formulas overestimate some distances, where parts of the surface would be lost. The factors 0.9 and 0.7 prevent that.
            return MathF.Min(MathF.Min(p.Y, Parts.StepDistance(p.Z - LedgeZAt(p.X), p.Y - LedgeHeight, 0.16f) * 0.9f), wall * 0.7f);
        })
        .Paint(static (p, _) =>
        {
            bool isFlat = p.Y < 0.03f || MathF.Abs(p.Y - LedgeHeight) < 0.03f;
            var (shade, border) = Cells(isFlat ? new Vector2(p.X, p.Z) * 0.8f : WallPoint(p));
            var stone = Vector3.Lerp(Colour(0x6A4CC0), Colour(0x8C6CE4), shade);
            return border < 0.05f ? stone * 0.8f : stone;
        });

    /// <summary>Returns the position on the wall's pattern of stones.</summary>
    static Vector2 WallPoint(Vector3 p) => new(p.X * 0.7f, p.Y * 0.8f);

    static IEnumerable<VistaObject> AllThings()
    {
        Clay violet = Cluster(0x7A3DF0, 0xFFA8F4);
        Clay blue = Cluster(0x2C6CF0, 0xA4F6FF);
        Clay rose = Cluster(0xE0409C, 0xFFD0E0);
        var stalactite = Cone(0.5f, 0.04f, 0.9f, 0.06f, 0x7656CC);
        // Only wide windows show the groups after the first.
        for (int group = 0; group < 3; group++)
            for (int side = -1; side <= 1; side += 2)
            {
                float shift = side * group * 5.2f;
                // Blue and violet change sides from group to group.
                bool isRight = side > 0, isOddGroup = group % 2 == 1;
                var (mainCluster, otherCluster) = isRight == isOddGroup ? (blue, violet) : (violet, blue);
                // Crystals at both ends of the ledge and below it
                yield return PlaceOnGround(mainCluster, shift + side * 2.95f, -13.2f, 1.7f, 20 * side);
                yield return PlaceOnGround(rose, shift + side * 2, -13.9f, 0.8f, 70);
                yield return PlaceOnGround(otherCluster, shift + side * 2.75f, -10, 1.15f, 50 * side);
                yield return PlaceOnGround(rose, shift + side * 2.05f, -10.5f, 0.5f, 10);
                yield return PlaceOnGround(mainCluster, shift + side * 1.8f, -6.6f, 0.72f, 90 * side);
                yield return new(stalactite, new(shift + side * 2.3f, 9.7f, -12.6f), 1.5f, new Vector3(180, 0, 0));
                yield return new(stalactite, new(shift + side * 3.4f, 9.2f, -11.8f), 1.9f, new Vector3(180, 40, 0));
                yield return new(stalactite, new(shift + side * 1.3f, 10.2f, -13.8f), 1.2f, new Vector3(180, 80, 0));
            }

        // The rock at a cluster's foot sinks halfway into the ground.
        static VistaObject PlaceOnGround(Clay clay, float x, float z, float size, float turn) =>
            new(clay, new(x, HeightAt(x, z) + size * 0.74f, z), size, turn);
    }

    /// <summary>Crystals that shine most at their tips.</summary>
    static Clay Cluster(uint foot, uint tip) => Things.RecipeOf("crystal").Paint((p, old) =>
    {
        float up = Math.Clamp((p.Y + 0.7f) / 1.6f, 0, 1);
        // The only dull colour of the recipe is that of the rock from which the crystals grow.
        bool isRock = old.X < 0.45f && old.Z < 0.6f;
        return isRock ? Colour(0x6A4CC0) : Vector3.Lerp(Colour(foot), Colour(tip), up) + new Vector3(0.35f * up * up);
    });
}
