using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>What helps in a level, and the signs on buttons.</summary>
static class Boosters
{
    public static readonly Dictionary<string, Func<Clay>> Recipes = new()
    {
        ["lightning"] = Lightning,
        ["lightning_infinite"] = () => Lightning().Endless(),
        ["clock"] = Clock,
        ["clock_infinite"] = () => Clock().Endless(),
        ["magnet"] = Magnet,
        ["undo"] = Undo,
        ["wind"] = Wind,
        ["freeze"] = Freeze,
        ["flashgift"] = () => Gift().Scale(0.9f).Move(0, -0.08f, 0).Add(Lightning().Scale(0.5f).Move(0.42f, -0.3f, 0.72f)),
        ["gift"] = Gift,
        ["gear"] = Gear,
        ["house"] = House,
    };

    static Clay Lightning() =>
        Plate(0.22f, 0.1f, 0xFFC814, new(0.12f, 0.92f), new(-0.5f, -0.1f), new(-0.06f, -0.1f), new(-0.2f, -0.92f), new(0.5f, 0.18f), new(0.08f, 0.18f), new(0.44f, 0.92f))
            .Paint((p, old) => Vector3.Lerp(old, Colour(0xFFF06A), Math.Clamp(p.Y * 0.7f + 0.2f, 0, 1)));

    public static Clay Clock() =>
        Cylinder(0.72f, 0.22f, 0.1f, 0xFF5146).Add(Cylinder(0.56f, 0.1f, 0.03f, 0xFFFFFF).Move(0, 0.16f, 0))
            .Turn(90, 0, 0)
            .Paint(0x2A3350, p => p.Z > 0.24f && MathF.Max(MathF.Abs(p.X), MathF.Abs(p.Y)) is > 0.42f and < 0.5f && MathF.Min(MathF.Abs(p.X), MathF.Abs(p.Y)) < 0.035f)
            .Add(Rod(new(0, 0, 0.28f), new(0, 0.36f, 0.28f), 0.055f, 0.05f, 0x2A3350))
            .Add(Rod(new(0, 0, 0.28f), new(0.24f, -0.1f, 0.28f), 0.055f, 0.05f, 0x2A3350))
            .Add(Ball(0.21f, 0xFFC93A).Move(0.48f, 0.62f, 0).MirrorX())
            .Add(Rod(new(0.38f, -0.56f, 0), new(0.5f, -0.8f, 0), 0.09f, 0.08f, 0xFFC93A).MirrorX());

    static Clay Magnet()
    {
        var bow = Enumerable.Range(0, 13).Select(i => MathF.PI * i / 12).ToArray();
        Vector2[] outline =
        [
            new(0.78f, -0.72f), .. bow.Select(a => new Vector2(0.78f * MathF.Cos(a), 0.78f * MathF.Sin(a))), new(-0.78f, -0.72f),
            new(-0.3f, -0.72f), .. bow.Reverse().Select(a => new Vector2(0.3f * MathF.Cos(a), 0.3f * MathF.Sin(a))), new(0.3f, -0.72f),
        ];
        return Plate(0.24f, 0.1f, 0xF0303E, outline).Paint(0xEEF2F8, p => p.Y < -0.36f).Turn(0, 0, -28);
    }

    static Clay Undo()
    {
        var bow = Enumerable.Range(0, 15).Select(i => 0.52f * new Vector3(MathF.Cos(-2 + i * 0.3f), MathF.Sin(-2 + i * 0.3f), 0)).ToArray();
        return Tube(0x35C765, 0.19f, bow)
            .Add(Plate(0.19f, 0.08f, 0x35C765, new(-0.5f, 0), new(0.5f, 0), new(0, -0.6f)).Turn(0, 0, 24).Move(-0.5f, 0.26f, 0))
            .Move(0.04f, 0, 0);
    }

    static Clay Wind() =>
        Egg(0.42f, 0.1f, 0.22f, 0x4DB4FF).Turn(28, 0, 0).Move(0.46f, 0, 0.08f)
            .Paint((p, old) => Vector3.Lerp(old, Colour(0xB5E4FF), Math.Clamp(p.X * 1.3f - 0.3f, 0, 0.9f)))
            .Around(4).Turn(90, 0, 20)
            .Add(Ball(0.18f, 0xFFD54A).Move(0, 0, 0.08f));

    static Clay Freeze() =>
        Box(0.56f, 0.56f, 0.56f, 0.15f, 0x7CCEFB)
            .Paint((p, old) =>
            {
                var a = Vector3.Abs(p);
                float middle = a.X + a.Y + a.Z - MathF.Max(a.X, MathF.Max(a.Y, a.Z)) - MathF.Min(a.X, MathF.Min(a.Y, a.Z));
                return Vector3.Lerp(old, Colour(0xECFAFF), Math.Clamp((middle - 0.36f) * 8, 0, 1));
            })
            .Add(Rod(new(0, 0, 0), new(0, 0.34f, 0), 0.05f, 0.05f, 0xFFFFFF).Add(Rod(new(0, 0.2f, 0), new(0.12f, 0.31f, 0), 0.04f, 0.04f, 0xFFFFFF).MirrorX())
                .Turn(90, 0, 0).Around(6).Turn(90, 0, 0).Move(0, 0, 0.57f));

    static Clay Gift() =>
        Box(0.58f, 0.44f, 0.58f, 0.06f, 0xFF5B8C).Move(0, -0.36f, 0)
            .Add(Box(0.66f, 0.14f, 0.66f, 0.06f, 0xFF7DA5).Move(0, 0.14f, 0))
            .Paint(0xFFE04A, p => MathF.Abs(p.X) < 0.13f || MathF.Abs(p.Z) < 0.13f)
            .Add(Ring(0.2f, 0.09f, 0xFFE04A).Turn(90, 0, 0).Stretch(1.2f, 0.85f, 1).Turn(0, 0, 28).Move(0.27f, 0.46f, 0).MirrorX())
            .Add(Ball(0.13f, 0xFFCB1F).Move(0, 0.36f, 0));

    static Clay Gear() =>
        Cylinder(0.58f, 0.2f, 0.06f, 0xA9B7D0)
            .Add(Box(0.17f, 0.2f, 0.17f, 0.06f, 0xA9B7D0).Move(0.66f, 0, 0).Around(8))
            .Cut(Cylinder(0.25f, 0.5f, 0, 0x74849F), 0.05f)
            .Turn(90, 0, 0);

    static Clay House() =>
        Box(0.58f, 0.42f, 0.5f, 0.05f, 0xFFEBCF).Move(0, -0.4f, 0)
            .Add(Plate(0.6f, 0.05f, 0xF0583F, new(-0.86f, 0), new(0, 0.72f), new(0.86f, 0)))
            .Add(Box(0.1f, 0.24f, 0.1f, 0.03f, 0xD9D2C8).Move(0.4f, 0.5f, 0))
            .Add(Box(0.16f, 0.26f, 0.05f, 0.04f, 0x8A5A3C).Move(-0.2f, -0.56f, 0.5f))
            .Add(Box(0.14f, 0.14f, 0.04f, 0.03f, 0x7CC8F5).Move(0.26f, -0.38f, 0.5f));
}
