namespace Tumbletray.Art;

/// <summary>The fourth home, a garden without walls: a round meadow with a pond, blossoms and a summer party.</summary>
public sealed class WildGarden : Home
{
    const float Middle = 1.75f;

    static readonly Colour freshGreen = new(0.92f, 1.04f, 0.9f);

    public WildGarden() : base(new(Middle, 0.6f, Middle), zoom: 0.96f,
    [
        new Node("grounds")
        {
            Children = [Put("meadow", Middle, -0.05f, Middle), Put("rosearch", 3.82f, 0, 1.72f, 90), .. RimPlants(), .. Cat(3.02f, 0.02f, 2.92f)],
        },
        new HomeStep("fence", [.. AlongRim("picket", radius: 2.12f, count: 17)]) { OldThings = [.. AlongRim("thistle", radius: 2, count: 7)] },
        Step("path", [.. SteppingStones()]),
        new HomeStep("lawn", [Put("mownlawn", Middle, -0.005f, Middle)]) { OldThings = [.. Weeds()] },
        new HomeStep("pond", [Put("pond", 0.72f, 0.03f, 2.55f, 30), Put("pondfrog", 0.8f, 0.08f, 2.45f, 30)])
        {
            OldThings = [Put("thistle", 0.7f, 0, 2.5f), Put("puddlebucket", 1, 0, 2.7f)],
        },
        Step("beds",
            Put("vegetables", 2.75f, 0, 1.15f, -4), Put("patchpumpkin", 1.86f, 0, 1.3f), Put("patchpumpkin", 1.8f, 0, 0.95f, 60),
            Put("patchsunflower", 2.2f, 0, 0.62f, 45), Put("patchsunflower", 2.6f, 0, 0.55f, 45)),
        Step("appletree", [.. AppleTree(0.95f, 0.95f)]),
        new HomeStep("swing", [Put("swing", 0.3f, 0, 1.75f, 62)]) { OldThings = [Put("brokenchair", 0.4f, 0, 1.8f, 60)] },
        Step("beehive", Put("skep", 1.95f, 0, 0.1f, 20), Put("honeybee", 2.25f, 0.95f, 0.3f, 40), Put("honeybee", 1.75f, 0.8f, 0.45f, -30)),
        Step("birdhouse", Put("birdhouse", 3.3f, 0, 0.55f, 45)),
        Step("picniccloth", Put("picnic", 2.85f, 0.02f, 2.6f, 12)),
        Step("lanterns",
            Put("lamppost", 0.3f, 0, 3.3f), Put("lamppost", 1.7f, 0, 3.82f), Put("lamppost", 3.78f, 0, 2.78f),
            Glow(0.3f, 1.2f, 3.3f, 2.6f, 0xFFD66A), Glow(1.7f, 1.2f, 3.82f, 2.6f, 0xFFD66A), Glow(3.78f, 1.2f, 2.78f, 2.6f, 0xFFD66A)),
        Step("garland", [.. Garland()]),
    ])
    {
    }

    public override RectNode Sky => new Scenery(0x58CFC4, 0xF2FAD0, Art.Sky.Clouds(0xF4FFF4));

    /// <summary>Places things along the rear half of the rim.</summary>
    static IEnumerable<Node> AlongRim(string thing, float radius, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // 225 degrees is the rim's farthest point. The things are spread over 214 degrees.
            float degrees = 225 + (i - (count - 1) / 2f) * 214 / count;
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            yield return Put(thing, Middle + radius * cos, 0, Middle + radius * sin, turn: 270 - degrees); // facing the middle
        }
    }

    /// <summary>Plants along the front half of the rim.</summary>
    static IEnumerable<Node> RimPlants()
    {
        string[] plants = ["poppy", "tuft", "daisy"];
        for (int i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 12 - 45) * MathF.PI / 180);
            yield return Put(plants[i % 3], Middle + 2.24f * cos, -0.02f, Middle + 2.24f * sin, i * 50);
        }
    }

    static IEnumerable<Node> SteppingStones() =>
        Enumerable.Range(0, 7).Select(static i => Put("steppingstone", 3.6f - i * 0.42f, 0.03f, 1.78f + 0.1f * MathF.Sin(i * 1.6f), i * 40));

    static IEnumerable<Node> Weeds()
    {
        // Spread evenly, like the seeds of a sunflower: each is turned by the golden angle, 2.4 radians.
        for (int i = 0; i < 30; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float radius = 0.35f * MathF.Sqrt(i + 0.5f);
            string plant = i % 6 == 4 ? "thistle" : "weeds";
            yield return Put(plant, Point(Middle + radius * cos, 0, Middle + radius * sin), turn: i * 50, stretch: new(0.8f + i % 4 * 0.16f), tint: freshGreen);
        }
    }

    static IEnumerable<Node> AppleTree(float x, float z)
    {
        yield return Put("baretree", x, 0, z, 20);
        (float X, float Y, float Z, float Size)[] balls =
        [
            (0, 2.05f, 0, 1.25f), (0.5f, 1.75f, -0.1f, 1), (-0.5f, 1.72f, 0.1f, 1),
            (0.1f, 1.7f, 0.5f, 0.9f), (-0.05f, 1.75f, -0.5f, 0.95f), (0.05f, 2.5f, -0.05f, 0.8f),
        ];
        // The turns only make the balls look different.
        foreach (var (dx, y, dz, size) in balls)
            yield return Put("blossoms", Point(x + dx, y, z + dz), turn: dx * 200, stretch: new(size));
    }

    static IEnumerable<Node> Garland()
    {
        (float X, float Z)[] masts = [(-0.3f, 2.55f), (0.15f, 0.15f), (2.55f, -0.3f)];
        foreach (var (x, z) in masts) yield return Put("mast", x, 0, z);
        for (int i = 0; i < 2; i++)
        {
            var (a, b) = (masts[i], masts[i + 1]);
            // Measured from x towards z. Put turns things the other way, hence the minus below.
            float degrees = MathF.Atan2(b.Z - a.Z, b.X - a.X) * 180 / MathF.PI;
            // Two strings of pennants, end to end
            for (int part = 0; part < 2; part++)
            {
                float t = (part + 0.5f) / 2;
                yield return Put("pennants", a.X + (b.X - a.X) * t, 1.86f, a.Z + (b.Z - a.Z) * t, -degrees);
            }
        }
    }
}
