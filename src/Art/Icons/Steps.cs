using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The steps on which an event's prizes stand, and trees beside them. Some are floating blocks for a season or a cave, others are of metal.
/// </summary>
static class Steps
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["step_winter"] = Winter,
        ["step_spring"] = Spring,
        ["step_summer"] = Summer,
        ["step_autumn"] = Autumn,
        ["step_gold"] = () => MetalStep(0xA56BF5, Parts.Gold),
        ["step_velvet"] = () => MetalStep(0xE23A54, Parts.Gold),
        ["step_steel"] = () => MetalStep(0x5A9BFF, Parts.Steel),
        ["step_cave"] = () => Block(0x5A3E9C, 0x7654C0).Add(Cover(0x9B7BEA, 0.02f)),
        ["fir"] = Fir,
        ["tree_spring"] = () => Tree(0xFFB0D0, 0xFFD0E4),
        ["tree_autumn"] = () => Tree(0xF2713C, 0xFFA63E),
    };

    const float TopY = 0.16f;

    /// <summary>The floating block below a step's surface.</summary>
    static Clay Block(uint rgb, uint vein) => Cylinder(0.84f, 0.2f, 0.1f, rgb)
        .Blend(Ellipsoid(0.56f, 0.3f, 0.5f, rgb).Move(0, -0.24f, 0), 0.12f)
        .Paint(vein, p => MathF.Sin(p.Y * 26 + 2 * MathF.Sin(p.X * 5)) > 0.72f);

    /// <summary>The surface of a step. It hangs over the edge in drops.</summary>
    static Clay Cover(uint rgb, float dropLength)
    {
        var drops = Repeat(17, i =>
        {
            float length = dropLength * (i * 7 % 5); // five lengths, in no visible order
            return Ellipsoid(0.12f, 0.09f + length, 0.07f, rgb).Move(0, TopY - 0.05f - 0.5f * length, 0.84f).Turn(0, i * 360f / 17, 0);
        });
        return Cylinder(0.9f, 0.07f, 0.065f, rgb).Move(0, TopY, 0).Blend(drops, 0.06f);
    }

    /// <summary>A block of ice with snow and icicles.</summary>
    static Clay Winter() => Block(0x7CC4F4, 0xA4DAFA).Add(Cover(0xFFFFFF, 0.03f))
        .Add(Repeat(5, i => Cone(0.005f, 0.05f, 0.1f + 0.03f * (i % 2), 0.01f, 0xD8F2FF).Move(0, -0.18f, 0.82f).Turn(0, (i - 2) * 29, 0)));

    static Clay Spring()
    {
        var flowers = Repeat(7, i => Ellipsoid(0.05f, 0.02f, 0.03f, i % 2 == 0 ? 0xFF9CC0u : 0xFFFFFFu).Move(0.05f, 0, 0).RepeatAround(5)
            .Add(Ball(0.03f, 0xFFD23A))
            .Move(0, TopY + 0.09f, 0.74f).Turn(0, (i - 3) * 24 + 5, 0));
        return Block(0xA8703F, 0xC08A54).Add(Cover(0x86D24E, 0.03f)).Add(flowers);
    }

    static Clay Summer() => Block(0xE0A860, 0xF0C07C).Add(Cover(0xFFE6A4, 0.02f))
        .Add(Star(0xFF7A5C).Scale(0.13f).Turn(-80, 0, 0).Move(-0.5f, TopY + 0.1f, 0.56f)) // starfish and a shell
        .Add(Ellipsoid(0.1f, 0.05f, 0.08f, 0xFFC4D8).Move(0.52f, TopY + 0.09f, 0.56f));

    /// <summary>A slice of a tree trunk with leaves on it.</summary>
    static Clay Autumn()
    {
        var rings = Cylinder(0.88f, 0.05f, 0.04f, 0xE8BC84).Paint(0xC8945C, p => MathF.Sin(Radius(p) * 34) > 0.7f);
        uint[] leafColours = [0xFF8A3C, 0xF2553C, 0xFFB93C];
        var leaves = Repeat(6, i => Star(leafColours[i % 3]).Scale(0.13f)
            .Turn(-70, i * 50, 0).Move(0, TopY + 0.06f, 0.82f).Turn(0, (i - 2.5f) * 27, 0));
        return Block(0x9A6238, 0x7E4C2A).Add(rings.Move(0, TopY + 0.02f, 0)).Add(leaves);
    }

    /// <summary>A metal step covered with cloth.</summary>
    static Clay MetalStep(uint cloth, Func<Clay, Clay> polish) =>
        polish(Cylinder(0.88f, 0.17f, 0.07f, 0).Blend(Ellipsoid(0.56f, 0.28f, 0.5f, 0).Move(0, -0.2f, 0), 0.12f))
            .Add(Cylinder(0.76f, 0.05f, 0.045f, cloth).Move(0, TopY + 0.02f, 0))
            .Add(Repeat(14, i => Ball(0.055f, 0xFFF3C8).Move(0, 0, 0.88f).Turn(0, (i + 0.5f) * 360f / 14, 0))); // beads around the edge

    static Clay Tree(uint crown, uint light)
    {
        var leaves = Ball(0.42f, crown).Move(-0.28f, 0.06f, 0)
            .Add(Ball(0.4f, crown).Move(0.32f, 0.1f, 0))
            .Add(Ball(0.44f, light).Move(0, 0.46f, -0.06f))
            .Add(Ball(0.3f, light).Move(-0.06f, 0.08f, 0.3f));
        return Rod(new(0, -0.94f, 0), new(0, -0.1f, 0), 0.13f, 0.08f, 0x8A5A3C).Add(leaves);
    }

    /// <summary>A fir beside the path in winter, with snow on each layer of its branches.</summary>
    static Clay Fir()
    {
        Clay Branches(float radius, float y) => Cone(radius, 0.03f, 0.26f, 0.05f, 0x2F9C86)
            .Paint(0xFFFFFF, p => p.Y > -0.1f + 0.06f * MathF.Sin(Angle(p) * 6 + y * 9)).Move(0, y, 0);
        return Rod(new(0, -0.92f, 0), new(0, -0.5f, 0), 0.09f, 0.08f, 0x8A5A3C)
            .Add(Branches(0.56f, -0.42f))
            .Add(Branches(0.46f, -0.06f))
            .Add(Branches(0.35f, 0.28f))
            .Add(Branches(0.23f, 0.6f));
    }
}
