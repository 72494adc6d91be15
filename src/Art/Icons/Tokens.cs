/*
 * Builds the clay icons of things collected in events. Recipes links each name to a function, and
 * clay is made only when that function is called. The methods chain simple solids, and each call
 * works on what the chain holds so far, so a Paint before an Add or a Turn gives another result
 * than one after it. Gem and PaintedEgg take their colours as arguments and serve several names
 * each.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Icons of what players collect in events.</summary>
static class Tokens
{
    const uint Gold = 0xFFC62E, Red = 0xF5384A, Steel = 0xC4D0E2;

    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["shield"] = Shield,
        ["glove"] = Glove,
        ["pickaxe"] = Pickaxe,
        ["fuel"] = Fuel,
        ["flame"] = Flame,
        ["gem"] = () => Gem(0xFF4F86, 0xFF86AC),
        ["gem_green"] = () => Gem(0x22B872, 0x6FE3A4),
        ["gem_blue"] = () => Gem(0x2F7DF2, 0x7CB8FF),
        ["gem_purple"] = () => Gem(0x8A4BE6, 0xBD90FF),
        ["gem_gold"] = () => Gem(0xF5A012, 0xFFD558),
        ["egg_red"] = () => PaintedEgg(0xFF5C6E, 0xFFE86A),
        ["egg_blue"] = () => PaintedEgg(0x4C9CFF, 0xFFFFFF),
        ["egg_yellow"] = () => PaintedEgg(0xFFC93C, 0xFF6FA8),
        ["egg_green"] = () => PaintedEgg(0x55C96A, 0xFFF3A0),
        ["egg_purple"] = () => PaintedEgg(0xA66BF5, 0x9FF0E4),
        ["egg_pink"] = () => PaintedEgg(0xFF9AC8, 0x7C6BF0),
    };

    static Clay Shield()
    {
        Vector2[] outline = [new(-0.72f, 0.66f), new(0, 0.84f), new(0.72f, 0.66f), new(0.7f, -0.04f), new(0.42f, -0.56f), new(0, -0.88f),
            new(-0.42f, -0.56f), new(-0.7f, -0.04f)];
        // The inner plate has the same outline at 78 %, which leaves a gold rim: the corner at x
        // 0.72 shrinks to 0.56. Its left half is repainted before it joins, so the rim keeps one
        // colour.
        return Plate(0.16f, 0.1f, Gold, outline)
            .Add(Plate(0.14f, 0.08f, 0x3F7BF0, Array.ConvertAll(outline, p => p * 0.78f)).Move(0, 0, 0.08f).Paint(0x6FA4FF, p => p.X < 0))
            .Add(Parts.Star(0xFFF0A0).Scale(0.36f).Move(0, 0.06f, 0.2f));
    }

    static Clay Glove() =>
        Ellipsoid(0.56f, 0.54f, 0.42f, Red).Move(0.06f, 0.24f, 0)
            .Blend(Rod(new(0, 0.1f, 0), new(0, -0.34f, 0), 0.36f, 0.28f, Red), 0.1f)
            .Add(Rod(new(-0.42f, -0.02f, 0.14f), new(-0.3f, 0.34f, 0.28f), 0.18f, 0.2f, 0xFF5C6A)) // thumb
            .Add(Cylinder(0.34f, 0.18f, 0.07f, 0xFFFFFF).Move(0, -0.6f, 0)) // cuff with a gold stripe
            .Paint(Gold, p => MathF.Abs(p.Y + 0.6f) < 0.05f)
            .Turn(0, 0, -16);

    static Clay Pickaxe() =>
        Rod(new(0, -0.86f, 0), new(0, 0.6f, 0), 0.1f, 0.085f, 0xA86C3C)
            .Add(Tube(Steel, 0.12f, new(-0.5f, 0.42f, 0), new(-0.24f, 0.56f, 0), new(0, 0.6f, 0), new(0.24f, 0.56f, 0), new(0.5f, 0.42f, 0)))
            .Blend(Rod(new(0.5f, 0.42f, 0), new(0.8f, 0.1f, 0), 0.12f, 0.02f, Steel).MirrorX(), 0.04f)
            .Add(Box(0.16f, 0.17f, 0.16f, 0.05f, Gold).Move(0, 0.58f, 0)) // fitting that holds the head
            .Turn(0, 0, -34);

    /// <summary>
    /// The rods lie at z 0.28 and the front face at 0.26, so a radius of 0.035 bites only 0.015
    /// deep.
    /// </summary>
    static Clay Fuel() =>
        Box(0.56f, 0.66f, 0.26f, 0.12f, Red).Move(0, -0.12f, 0)
            .Cut(Rod(new(0, -0.15f, 0.28f), new(0.34f, 0.2f, 0.28f), 0.035f, 0.035f, 0xC01F34).MirrorX(), 0.03f) // cross pressed into the front
            .Cut(Rod(new(0, -0.15f, 0.28f), new(0.34f, -0.5f, 0.28f), 0.035f, 0.035f, 0xC01F34).MirrorX(), 0.03f)
            .Add(Tube(0xFF5C6A, 0.08f, new(-0.3f, 0.5f, 0), new(-0.3f, 0.72f, 0), new(0.12f, 0.72f, 0), new(0.12f, 0.5f, 0))) // handle
            .Add(Rod(new(0.4f, 0.5f, 0), new(0.6f, 0.78f, 0), 0.12f, 0.09f, Gold)); // spout

    /// <summary>
    /// The orange tongues are flattened before the yellow core joins, so the core bulges out in
    /// front: 0.2 + 0.28 = 0.48 against 0.52 × 0.7 = 0.36.
    /// </summary>
    public static Clay Flame() =>
        Rod(new(0, -0.38f, 0), new(0.06f, 0.84f, 0), 0.52f, 0.04f, 0xFF6A1C)
            .Blend(Rod(new(0.3f, -0.3f, 0), new(0.5f, 0.36f, 0), 0.3f, 0.04f, 0xFF6A1C), 0.08f)
            .Blend(Rod(new(-0.3f, -0.34f, 0), new(-0.52f, 0.2f, 0), 0.28f, 0.04f, 0xFF6A1C), 0.08f)
            .Stretch(1, 1, 0.7f)
            .Add(Rod(new(0, -0.46f, 0.2f), new(0.02f, 0.24f, 0.22f), 0.28f, 0.04f, 0xFFD23E));

    /// <summary>
    /// Band, lines and dashes keep to separate heights: up to 0.18, 0.265 to 0.335, and 0.42 to
    /// 0.58 from the middle. Angle is multiplied by whole numbers so that the patterns close
    /// without a seam.
    /// </summary>
    public static Clay PaintedEgg(uint shell, uint paint) =>
        Ellipsoid(0.66f, 0.6f, 0.66f, shell).Move(0, -0.2f, 0).Blend(Ellipsoid(0.5f, 0.62f, 0.5f, shell).Move(0, 0.22f, 0), 0.2f)
            .Paint(paint, static p => MathF.Abs(p.Y - 0.07f * MathF.Sin(Parts.Angle(p) * 9)) < 0.11f) // wavy band around the middle
            .Paint(0xFFFFFF, static p => MathF.Abs(MathF.Abs(p.Y) - 0.3f) < 0.035f) // a white line above and below it
            .Paint(paint, static p => MathF.Abs(MathF.Abs(p.Y) - 0.5f) < 0.08f && MathF.Sin(Parts.Angle(p) * 7) > 0.1f) // dashes near both ends
            .Turn(0, 0, -8).Scale(1.06f);

    /// <summary>
    /// Floor cuts the angle into steps of 45°, and the sine gives each step a share of white from 0
    /// to 0.36. An angle of 1 gives 1.27, so step 1, and sin 2.4 = 0.68 makes the share 0.30.
    /// </summary>
    static Clay Gem(uint deep, uint bright) =>
        Cone(0.08f, 0.78f, 0.36f, 0.03f, deep).Move(0, -0.3f, 0)
            .Add(Cone(0.78f, 0.46f, 0.15f, 0.03f, bright).Move(0, 0.2f, 0))
            // Eight facets, each in a slightly different tone
            .Paint((p, old) => Vector3.Lerp(old, Vector3.One, MathF.Sin(MathF.Floor(Parts.Angle(p) * 4 / MathF.PI) * 2.4f) * 0.18f + 0.18f));
}
