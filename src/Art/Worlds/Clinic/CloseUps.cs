using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Close-ups of patients, healthy and clean. Ailments are separate things on top, which the player removes. Pupils and brows are separate
/// too, because they move. Close-ups are seen only from the front, 1500 units wide.
/// <para>
/// The table of patients names each patient after what is treated: "rabbit_ear" is the whole rabbit. Names with "_flop" are ears that swing,
/// as "duck_wing" and "pig_ears" do. Names with "_paw" are paws on the edge of the tub.
/// </para>
/// </summary>
static class CloseUps
{
    const uint CatFur = 0x8FA4E4, CatStripe = 0x5C72BE;

    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["rabbit_ear"] = RabbitShowingEar,
        ["rabbit_flop"] = static () => Ellipsoid(0.4f, 0.94f, 0.24f, 0xC9A0F5).Add(Ellipsoid(0.23f, 0.68f, 0.12f, 0xFFA3C0).Move(0, 0, 0.18f)),
        ["cat_ear"] = CatShowingEar,
        ["cat_flop"] = CatEar,
        ["fox_ear"] = FoxShowingEar,
        ["fox_flop"] = static () => PointedEar(0.42f, 0.13f, 0xFF6A1C)
            .Paint(0x4A2A2E, static p => p.Y > 0.44f)
            .Cut(PointedEar(0.3f, 0.05f, 0xFFC2B0).Move(0, -0.06f, 0.2f), 0.05f),
        ["duck_foot"] = DuckShowingFoot,
        ["duck_wing"] = static () => Repeat(3, static i => Ellipsoid(0.3f, 0.8f - 0.14f * i, 0.2f, 0xFFD21F)
            .Turn(0, 0, -16 * i).Move(0.2f * i - 0.1f, -0.1f * i, 0.1f * i)),
        ["pig_face"] = PigFace,
        ["pig_ears"] = static () => PointedEar(0.5f, 0.12f, 0xF28CB0)
            .Cut(PointedEar(0.34f, 0.05f, 0xE06A94).Move(0, -0.08f, 0.22f), 0.06f)
            .Scale(0.46f).Turn(0, 0, -30).Move(0.5f, 0.1f, 0).MirrorX(),
        ["rabbit_paw"] = static () => Paw(0xC9A0F5),
        ["cat_paw"] = static () => Paw(0xFFFFFF),
        ["fox_paw"] = static () => Paw(0x4A2A2E),
        ["duck_paw"] = static () => Repeat(3, static i => Ellipsoid(0.26f, 0.62f - 0.06f * i, 0.26f, 0xFFD21F)
                .Turn(0, 0, 14 * (i - 1)).Move(0.3f * (i - 1), -0.14f + 0.08f * MathF.Abs(i - 1), 0.1f))
            .Blend(Ellipsoid(0.6f, 0.4f, 0.34f, 0xFFD21F).Move(0, 0.44f, -0.1f), 0.12f),
        ["pig_paw"] = static () => Ellipsoid(0.44f, 0.66f, 0.36f, 0xF28CB0).Move(0, 0.22f, 0)
            .Add(Ellipsoid(0.2f, 0.26f, 0.26f, 0x8A3E5A).Move(0.2f, -0.5f, 0.14f).MirrorX()),
        ["brow"] = static () => Tube(0xFFFFFF, 0.2f, new(-0.7f, -0.06f, 0), new(-0.25f, 0.05f, 0), new(0.25f, 0.05f, 0), new(0.7f, -0.06f, 0)),
    };

    /// <summary>A rabbit that holds up its ear, after a night in the vegetable garden.</summary>
    static Clay RabbitShowingEar()
    {
        const uint fur = 0xC9A0F5, pink = 0xFFA3C0, white = 0xFFFFFF;
        // If the pink ellipsoid were flatter, a dark spot would appear in the ear, like dirt that nobody can remove.
        var ear = Ellipsoid(0.47f, 0.84f, 0.24f, fur).Cut(Ellipsoid(0.4f, 0.76f, 0.4f, pink).Move(0, -0.03f, 0.46f), 0.07f);
        var head = Ellipsoid(0.6f, 0.46f, 0.32f, fur).Paint(white, p => p.Z > 0 && MathF.Abs(p.X) < 0.34f * MathF.Max(0, 0.2f - p.Y));
        return ear.Turn(0, 0, -3).Move(0.12f, 0.14f, -0.3f)
            .Add(head.Move(0, -0.8f, 0)).Add(Ellipsoid(0.11f, 0.125f, 0.06f, white).Move(0.21f, -0.64f, 0.25f).MirrorX()) // eyes
            .Add(Ellipsoid(0.06f, 0.045f, 0.05f, 0xFF6F9C).Move(0, -0.8f, 0.33f)); // nose
    }

    /// <summary>A fox that shows its ear, after it has crept through every hedge.</summary>
    static Clay FoxShowingEar()
    {
        const uint fur = 0xFF6A1C, white = 0xFFF8EE, dark = 0x4A2A2E, pink = 0xFFC2B0;
        var ear = PointedEar(0.5f, 0.16f, fur)
            .Paint(dark, p => p.Y > 0.5f + 0.04f * MathF.Sin(p.X * 40))
            .Cut(PointedEar(0.38f, 0.06f, pink).Move(0, -0.06f, 0.22f), 0.06f);
        var head = Ellipsoid(0.66f, 0.44f, 0.32f, fur).Paint(white, p => p.Y < -0.06f + 0.9f * p.X * p.X && p.Z > -0.1f);
        return ear.Move(0.1f, 0.14f, -0.3f)
            .Add(head.Move(0, -0.8f, 0))
            .Add(Ellipsoid(0.11f, 0.125f, 0.06f, 0xFFFFFF).Move(0.23f, -0.64f, 0.25f).MirrorX()) // eyes
            .Add(Ellipsoid(0.09f, 0.065f, 0.07f, Ink).Move(0, -0.8f, 0.34f)); // nose
    }

    static Clay PointedEar(float baseRadius, float tipRadius, uint rgb) => Rod(new(0, -0.36f, 0), new(0.06f, 0.62f, 0), baseRadius, tipRadius, rgb).Stretch(1, 1, 0.5f);

    /// <summary>A cat that shows its ear, after a night in the wool basket.</summary>
    static Clay CatShowingEar()
    {
        const uint white = 0xFFFFFF;
        var head = Ellipsoid(0.7f, 0.46f, 0.34f, CatFur).Paint(CatStripe, IsStripe)
            .Blend(Ellipsoid(0.26f, 0.18f, 0.14f, white).Move(0, -0.2f, 0.28f), 0.03f);
        var whisker = Rod(new(0.24f, -0.96f, 0.3f), new(0.66f, -0.88f, 0.3f), 0.012f, 0.008f, white)
            .Add(Rod(new(0.24f, -1, 0.3f), new(0.66f, -1, 0.3f), 0.012f, 0.008f, white));
        return CatEar().Turn(0, 0, -8).Move(0.16f, 0.1f, -0.3f)
            .Add(head.Move(0, -0.8f, 0)).Add(whisker.MirrorX())
            .Add(Ellipsoid(0.115f, 0.13f, 0.06f, white).Move(0.25f, -0.64f, 0.25f).MirrorX()) // eyes
            .Add(Ellipsoid(0.055f, 0.04f, 0.05f, 0xFF6F9C).Move(0, -0.88f, 0.45f)); // nose

        // There are three stripes between the ears. The middle one is the longest.
        static bool IsStripe(Vector3 p)
        {
            float end = MathF.Abs(p.X) < 0.085f ? 0.06f : 0.15f;
            return new Vector2(GridDistance(p.X, 0.17f), MathF.Min(p.Y - end, 0)).Length() < 0.035f && MathF.Abs(p.X) < 0.25f;
        }
    }

    static Clay CatEar() =>
        Rod(new(0, -0.3f, 0), new(0, 0.56f, 0), 0.5f, 0.1f, CatFur).Stretch(1, 1, 0.45f)
            .Paint(CatStripe, static p => p.Y > 0.47f + 0.05f * MathF.Sin(p.X * 40))
            .Cut(Rod(new(0, -0.34f, 0), new(0, 0.42f, 0), 0.4f, 0.06f, 0xFFB4C8).Stretch(1, 1, 0.45f).Move(0, -0.04f, 0.2f), 0.06f);

    /// <summary>A duck that holds up a foot, after it has waddled along the whole beach.</summary>
    static Clay DuckShowingFoot()
    {
        const uint yellow = 0xFFD21F, orange = 0xFF8A1E, sole = 0xFFA63E;
        var head = Ellipsoid(0.44f, 0.4f, 0.34f, yellow).Add(Ellipsoid(0.1f, 0.12f, 0.05f, 0xFFFFFF).Move(0.17f, 0.1f, 0.31f).MirrorX())
            .Add(Ellipsoid(0.26f, 0.09f, 0.2f, orange).Move(0, -0.14f, 0.34f)) // bill
            .Add(Cylinder(0.3f, 0.09f, 0.05f, 0xFFFFFF).Add(Cylinder(0.34f, 0.035f, 0.03f, 0x2E6BE0).Move(0, -0.09f, 0)) // a sailor's cap
                .Turn(-6, 0, 4).Move(0.03f, 0.42f, 0));
        Clay Toe(float x, float y) =>
            Rod(new(0, -0.5f, 0), new(x, y, 0.02f), 0.15f, 0.15f, orange)
                .Blend(Ball(0.17f, orange).Move(x, y, 0.03f), 0.05f);
        var web = Plate(0.05f, 0.04f, sole,
            new(-0.05f, -0.6f), new(0.05f, -0.6f), new(0.5f, 0.12f), new(0.26f, 0.12f), new(0, 0.3f), new(-0.26f, 0.12f), new(-0.5f, 0.12f));
        var foot = Toe(-0.5f, 0.16f).Blend(Toe(0, 0.34f), 0.05f).Blend(Toe(0.5f, 0.16f), 0.05f)
            .Blend(web, 0.06f)
            .Blend(Ellipsoid(0.24f, 0.2f, 0.18f, orange).Move(0, -0.58f, 0), 0.08f)
            .Add(Ellipsoid(0.14f, 0.11f, 0.05f, 0xFFC46A).Move(0, -0.5f, 0.16f));
        return Ellipsoid(0.66f, 0.62f, 0.34f, yellow).Move(0, -0.7f, -0.66f).Add(head.Move(0, 0.45f, -0.55f)).Add(foot.Move(0, -0.14f, 0.1f));
    }

    /// <summary>The face of a pig that has looked at the birthday cake from too near.</summary>
    static Clay PigFace()
    {
        const uint skin = 0xF79AB8, snout = 0xEE7BA2;
        return Ellipsoid(0.68f, 0.68f, 0.44f, skin).Move(0, -0.06f, -0.3f).Add(Ellipsoid(0.6f, 0.4f, 0.24f, skin).Move(0, -1, -0.5f))
            .Blend(Ellipsoid(0.2f, 0.16f, 0.12f, 0xFF86A8).Move(0.42f, -0.24f, -0.02f).MirrorX(), 0.06f) // cheeks
            .Add(Cylinder(0.27f, 0.14f, 0.08f, snout).Turn(90, 0, 0).Stretch(1.12f, 0.9f, 1)
                .Cut(Ellipsoid(0.06f, 0.1f, 0.1f, 0x9A3E62).Move(0.1f, 0, 0.16f).MirrorX(), 0.02f)
                .Move(0, -0.08f, 0.18f))
            // Mouth
            .Add(Tube(0xB04A70, 0.026f, new(-0.2f, -0.42f, 0.12f), new(-0.08f, -0.48f, 0.13f), new(0.08f, -0.48f, 0.13f), new(0.2f, -0.42f, 0.12f)))
            .Add(Ellipsoid(0.12f, 0.135f, 0.06f, 0xFFFFFF).Move(0.27f, 0.24f, 0.08f).MirrorX()); // eyes
    }

    /// <summary>A paw on the edge of the tub.</summary>
    internal static Clay Paw(uint fur) =>
        Ellipsoid(0.56f, 0.5f, 0.4f, fur)
            .Blend(Ball(0.2f, fur).Move(-0.36f, -0.36f, 0.2f), 0.06f)
            .Blend(Ball(0.22f, fur).Move(0, -0.46f, 0.24f), 0.06f)
            .Blend(Ball(0.2f, fur).Move(0.36f, -0.36f, 0.2f), 0.06f)
            .Blend(Ellipsoid(0.46f, 0.4f, 0.3f, fur).Move(0, 0.5f, -0.3f), 0.2f);
}
