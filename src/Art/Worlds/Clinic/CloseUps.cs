using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// What the clinic looks at closely: healthy and clean. Whatever is wrong lies on it as things of their own, so that taking them
/// away is all that it needs. Seen from the front alone, 1500 units wide.
/// </summary>
static class CloseUps
{
    const uint Tooth = 0xFFFFFA, Gum = 0xFF8FA0, Throat = 0xD84A64, Tongue = 0xFF7D92;

    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["bear_mouth"] = BearMouth,
        ["rabbit_ear"] = RabbitEar,
        ["fox_ear"] = FoxEar,
        ["bear_paw"] = static () => Paw(0xB5652B),
        ["rabbit_paw"] = static () => Paw(0xC9A0F5),
        ["fox_paw"] = static () => Paw(0x4A2A2E),
        ["brow"] = static () => Tube(0xFFFFFF, 0.2f, new(-0.7f, -0.06f, 0), new(-0.25f, 0.05f, 0), new(0.25f, 0.05f, 0), new(0.7f, -0.06f, 0)),
    };

    /// <summary>A bear who likes honey says "Aaah".</summary>
    static Clay BearMouth()
    {
        const uint fur = 0xB5652B, pale = 0xFAD9A8;
        var ear = Egg(0.2f, 0.2f, 0.12f, fur).Add(Egg(0.13f, 0.13f, 0.07f, pale).Move(-0.01f, -0.01f, 0.1f));
        var head = Egg(0.66f, 0.7f, 0.44f, fur).Move(0, 0.08f, -0.3f).Blend(Egg(0.66f, 0.46f, 0.42f, fur).Move(0, -0.36f, -0.28f), 0.1f)
            .Add(Egg(0.62f, 0.5f, 0.2f, fur).Move(0, -1.06f, -0.5f)).Add(Bib(0x8FD0FF).Move(0, -0.98f, -0.38f))
            .Add(ear.Move(0.47f, 0.68f, -0.42f).MirrorX())
            .Blend(Rod(new(-0.02f, 0.7f, -0.2f), new(-0.08f, 0.86f, -0.2f), 0.05f, 0.02f, fur).Add(Rod(new(0.03f, 0.7f, -0.2f), new(0.05f, 0.89f, -0.2f), 0.05f, 0.02f, fur)), 0.03f)
            .Blend(Egg(0.58f, 0.5f, 0.36f, pale).Move(0, -0.28f, 0), 0.03f)
            .Cut(Egg(0.48f, 0.4f, 0.34f, Throat).Move(0, -0.29f, 0.26f), 0.06f);
        var gums = Ring(0.44f, 0.055f, Gum).Turn(90, 0, 0).Stretch(1, 0.83f, 1).Move(0, -0.29f, 0.1f);
        return head.Add(gums)
            .Add(Egg(0.05f, 0.1f, 0.05f, Tongue).Move(0, -0.1f, 0.02f))
            .Add(Egg(0.18f, 0.15f, 0.2f, Tongue).Move(0.12f, 0, 0).MirrorX().Blend(Egg(0.2f, 0.13f, 0.18f, Tongue), 0.04f).Move(0, -0.44f, 0.02f))
            .Add(Teeth(upper: true)).Add(Teeth(upper: false))
            .Add(Egg(0.15f, 0.1f, 0.1f, Ink).Move(0, 0.21f, 0.28f)).Add(Egg(0.045f, 0.02f, 0.02f, 0x8A7A90).Move(-0.04f, 0.26f, 0.365f))
            // Pupils and brows are not part of it: they move.
            .Add(Egg(0.125f, 0.14f, 0.06f, 0xFFFFFF).Move(0.25f, 0.42f, 0.1f).MirrorX());
    }

    static Clay Bib(uint rgb) =>
        Egg(0.44f, 0.32f, 0.16f, rgb).Paint(0xFFFFFF, p => MathF.Abs(new Vector2(p.X / 0.44f, p.Y / 0.32f).Length() - 0.84f) < 0.035f || new Vector2(p.X - 0.16f * MathF.Round(p.X / 0.16f), p.Y - 0.12f * MathF.Round(p.Y / 0.12f)).Length() < 0.018f);

    /// <summary>A row of them along the lips; the middle ones are the largest.</summary>
    static Clay Teeth(bool upper) => Many(5, i => OneTooth(upper, i, Tooth, 0));

    static Clay OneTooth(bool upper, int i, uint rgb, float fat)
    {
        float way = (i - 2) * 32, large = i == 2 ? 1.12f : i % 2 == 1 ? 1.06f : 0.92f;
        var (sin, cos) = MathF.SinCos(way * MathF.PI / 180);
        float side = upper ? 1 : -1;
        return Box(0.092f, 0.105f, 0.07f, 0.06f, rgb).Grow(fat).Scale(large).Turn(0, 0, -way * 0.5f * side).Move(0.42f * sin, -0.29f + side * (0.355f * cos - 0.035f), 0.17f - 0.06f * MathF.Abs(sin));
    }

    /// <summary>Honey that runs down a row of teeth, in the place of the row.</summary>
    internal static Clay Honey(bool upper)
    {
        const uint honey = 0xFFB01E;
        var row = Enumerable.Range(0, 5).Select(i => OneTooth(upper, i, honey, 0.018f)).Aggregate((a, b) => a.Blend(b, 0.07f));
        for (int i = 0; i < 5; i++)
        {
            float x = (i - 2) * 0.17f + 0.03f, y = upper ? -0.09f - 0.02f * (i * 3 % 4) : -0.62f - 0.025f * (i * 3 % 4);
            row = row.Blend(Rod(new(x, y + 0.05f, 0.18f), new(x, y - 0.05f, 0.2f), 0.03f, 0.038f, honey), 0.05f);
        }
        return row.Polish(0xE07A06, 0xFFB01E, 0xFFE27A);
    }

    /// <summary>The rabbit has slept in the vegetable garden and holds its ear up.</summary>
    static Clay RabbitEar()
    {
        const uint fur = 0xC9A0F5, pink = 0xFFA3C0, white = 0xFFFFFF;
        var ear = Egg(0.47f, 0.84f, 0.24f, fur).Cut(Egg(0.36f, 0.68f, 0.24f, pink).Move(0, -0.03f, 0.3f), 0.07f);
        var head = Egg(0.6f, 0.46f, 0.32f, fur).Paint(white, p => p.Z > 0 && MathF.Abs(p.X) < 0.34f * MathF.Max(0, 0.2f - p.Y));
        return ear.Turn(0, 0, -3).Move(0.12f, 0.14f, -0.3f)
            .Add(Egg(0.19f, 0.46f, 0.12f, fur).Add(Egg(0.11f, 0.33f, 0.06f, pink).Move(0, 0, 0.09f)).Turn(0, 0, 40).Move(-0.52f, -0.28f, -0.36f))
            .Add(head.Move(0, -0.8f, 0)).Add(Egg(0.11f, 0.125f, 0.06f, white).Move(0.21f, -0.64f, 0.25f).MirrorX())
            .Add(Egg(0.06f, 0.045f, 0.05f, 0xFF6F9C).Move(0, -0.8f, 0.33f));
    }

    /// <summary>The fox has crept through every hedge and has brought half of it home.</summary>
    static Clay FoxEar()
    {
        const uint fur = 0xFF6A1C, white = 0xFFF8EE, dark = 0x4A2A2E, pink = 0xFFC2B0;
        static Clay Ear(float wide, float tip, uint rgb) => Rod(new(0, -0.36f, 0), new(0.06f, 0.62f, 0), wide, tip, rgb).Stretch(1, 1, 0.5f);
        var ear = Ear(0.5f, 0.16f, fur).Paint(dark, p => p.Y > 0.5f + 0.04f * MathF.Sin(p.X * 40)).Cut(Ear(0.38f, 0.06f, pink).Move(0, -0.06f, 0.22f), 0.06f);
        var head = Egg(0.66f, 0.44f, 0.32f, fur).Paint(white, p => p.Y < -0.06f + 0.9f * p.X * p.X && p.Z > -0.1f);
        return ear.Move(0.1f, 0.14f, -0.3f)
            .Add(Ear(0.2f, 0.06f, fur).Paint(dark, p => p.Y > 0.44f).Scale(0.72f).Turn(0, 0, 30).Move(-0.56f, -0.34f, -0.3f))
            .Add(head.Move(0, -0.8f, 0)).Add(Egg(0.11f, 0.125f, 0.06f, 0xFFFFFF).Move(0.23f, -0.64f, 0.25f).MirrorX()).Add(Egg(0.09f, 0.065f, 0.07f, Ink).Move(0, -0.8f, 0.34f));
    }

    /// <summary>Hands on the edge of the tub.</summary>
    static Clay Paw(uint fur) =>
        Egg(0.56f, 0.5f, 0.4f, fur).Blend(Ball(0.2f, fur).Move(-0.36f, -0.36f, 0.2f), 0.06f).Blend(Ball(0.22f, fur).Move(0, -0.46f, 0.24f), 0.06f).Blend(Ball(0.2f, fur).Move(0.36f, -0.36f, 0.2f), 0.06f)
            .Blend(Egg(0.46f, 0.4f, 0.3f, fur).Move(0, 0.5f, -0.3f), 0.2f);
}
