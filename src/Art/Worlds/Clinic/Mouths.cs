using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Close-ups of patients who open their mouths (see <see cref="CloseUps"/>). The table of patients names them after what is treated, so
/// "frog_lips" is the frog's whole face. Names with "_shut" are closed mouths, which are drawn on top. Colour 0 means that a piece is painted
/// later, for example with <see cref="Parts.Steel"/>.
/// </summary>
static class Mouths
{
    const uint Tooth = 0xFFFFFA, Gum = 0xFF8FA0, Throat = 0xD84A64, Tongue = 0xFF7D92;

    const uint FrogGreen = 0x5CC93C, FrogLip = 0x8FE05A, WhaleBlue = 0x2E8CF0, Wood = 0xF2D2A0;

    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["bear_mouth"] = BearFace,
        ["bear_shut"] = static () => Ellipsoid(0.6f, 0.5f, 0.36f, 0xFAD9A8).Move(0, -0.27f, 0)
            .Smile(0, -0.16f, 0.5f, 0.022f)
            .Add(Ellipsoid(0.15f, 0.1f, 0.1f, Ink).Move(0, 0.21f, 0.28f)),
        ["bear_tuft"] = static () => Rod(new(0, -0.8f, 0), new(-0.34f, 0.5f, 0), 0.28f, 0.1f, 0xB5652B)
            .Add(Rod(new(0.1f, -0.8f, 0), new(0.3f, 0.74f, 0), 0.28f, 0.1f, 0xB5652B)),
        ["robot_teeth"] = RobotFace,
        ["robot_aerial"] = static () => Rod(new(0, -0.9f, 0), new(0, 0.4f, 0), 0.08f, 0.06f, 0).Steel()
            .Add(Ball(0.3f, 0xFF3D4A).ShadeByDirection(0xC81830, 0xFF4A50, 0xFFC0B8).Move(0, 0.62f, 0)),
        ["frog_lips"] = FrogFace,
        ["frog_shut"] = static () => ShutLips(FrogLip),
        ["frog_painted"] = static () => Lips(0xF2385A), // with lipstick
        ["frogtongue"] = static () => Rod(new(0, 0.5f, -0.1f), new(0, -0.46f, 0), 0.36f, 0.48f, Tongue).Stretch(1, 1, 0.4f)
            .Paint(0xE8627C, static p => MathF.Abs(p.X) < 0.03f && p.Y > -0.5f),
        ["frog_crown"] = static () => Specials.Crown().Scale(0.9f).Turn(16, 0, 0),
        ["whale_mouth"] = WhaleFace,
        ["whale_spout"] = WhaleSpout,
        ["rockinghorse_teeth"] = HorseFace,
        ["horse_mane"] = static () => Repeat(5, static i => Ellipsoid(0.26f, 0.6f - 0.05f * MathF.Abs(i - 2), 0.26f, i % 2 == 0 ? 0xF0622Cu : 0xFF8A3Cu)
            .Turn(0, 0, -20 * (i - 2)).Move(0.26f * (i - 2), -0.06f * MathF.Abs(i - 2), 0.05f * (i % 2))),
        ["bear_paw"] = static () => CloseUps.Paw(0xB5652B),
        ["robot_paw"] = static () => Box(0.5f, 0.3f, 0.34f, 0.1f, 0x35B4E0).Move(0, 0.4f, 0)
            .Add(Rod(new(0.3f, 0.1f, 0.1f), new(0.2f, -0.56f, 0.2f), 0.16f, 0.12f, 0).Steel().MirrorX()),
        ["frog_paw"] = FrogPaw,
        ["whale_paw"] = static () => Ellipsoid(0.44f, 0.84f, 0.24f, WhaleBlue).Turn(0, 0, 14),
        ["horse_paw"] = static () => Rod(new(0, 0.7f, -0.1f), new(0, -0.1f, 0), 0.34f, 0.4f, Wood)
            .Add(Cone(0.54f, 0.44f, 0.24f, 0.08f, 0x7A4A2A).Move(0, -0.44f, 0.04f)),
    };

    /// <summary>The face of a bear who likes honey.</summary>
    static Clay BearFace()
    {
        const uint fur = 0xB5652B, pale = 0xFAD9A8;
        var ear = Ellipsoid(0.2f, 0.2f, 0.12f, fur).Add(Ellipsoid(0.13f, 0.13f, 0.07f, pale).Move(-0.01f, -0.01f, 0.1f));
        var head = Ellipsoid(0.66f, 0.7f, 0.44f, fur).Move(0, 0.08f, -0.3f).Blend(Ellipsoid(0.66f, 0.46f, 0.42f, fur).Move(0, -0.36f, -0.28f), 0.1f)
            .Add(Ellipsoid(0.62f, 0.5f, 0.2f, fur).Move(0, -1.06f, -0.5f)).Add(Bib(0x8FD0FF).Move(0, -0.98f, -0.38f))
            .Add(ear.Move(0.47f, 0.68f, -0.42f).MirrorX())
            .Blend(Ellipsoid(0.58f, 0.5f, 0.36f, pale).Move(0, -0.28f, 0), 0.03f)
            .Cut(Ellipsoid(0.48f, 0.4f, 0.34f, Throat).Move(0, -0.29f, 0.26f), 0.06f);
        var gums = Ring(0.44f, 0.055f, Gum).Turn(90, 0, 0).Stretch(1, 0.83f, 1).Move(0, -0.29f, 0.1f);
        return head.Add(gums)
            .Add(Ellipsoid(0.05f, 0.1f, 0.05f, Tongue).Move(0, -0.1f, 0.02f)) // uvula
            .Add(Ellipsoid(0.18f, 0.15f, 0.2f, Tongue).Move(0.12f, 0, 0).MirrorX().Blend(Ellipsoid(0.2f, 0.13f, 0.18f, Tongue), 0.04f).Move(0, -0.44f, 0.02f))
            .Add(Teeth(upper: true)).Add(Teeth(upper: false))
            .Add(Ellipsoid(0.15f, 0.1f, 0.1f, Ink).Move(0, 0.21f, 0.28f)).Add(Ellipsoid(0.045f, 0.02f, 0.02f, 0x8A7A90).Move(-0.04f, 0.26f, 0.365f))
            // Pupils and brows are separate pictures, because they move.
            .Add(Ellipsoid(0.125f, 0.14f, 0.06f, 0xFFFFFF).Move(0.25f, 0.42f, 0.1f).MirrorX());
    }

    static Clay Bib(uint rgb) =>
        Ellipsoid(0.44f, 0.32f, 0.16f, rgb).Paint(0xFFFFFF, static p =>
        {
            bool isSeam = MathF.Abs(new Vector2(p.X / 0.44f, p.Y / 0.32f).Length() - 0.84f) < 0.035f;
            bool isDot = new Vector2(p.X - 0.16f * MathF.Round(p.X / 0.16f), p.Y - 0.12f * MathF.Round(p.Y / 0.12f)).Length() < 0.018f;
            return isSeam || isDot;
        });

    /// <summary>A row of teeth along the lips. The middle ones are the largest.</summary>
    static Clay Teeth(bool upper) => Repeat(5, i => ToothAt(upper, i, Tooth, padding: 0));

    static Clay ToothAt(bool upper, int i, uint rgb, float padding)
    {
        float[] scales = [0.92f, 1.06f, 1.12f, 1.06f, 0.92f];
        float angle = (i - 2) * 32;
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        float side = upper ? 1 : -1;
        return Box(0.092f, 0.105f, 0.07f, 0.06f, rgb).Grow(padding).Scale(scales[i]).Turn(0, 0, -angle * 0.5f * side)
            .Move(0.42f * sin, -0.29f + side * (0.355f * cos - 0.035f), 0.17f - 0.06f * MathF.Abs(sin));
    }

    /// <summary>Honey that runs down a row of teeth. It has the same position as the row.</summary>
    internal static Clay Honey(bool upper)
    {
        const uint honey = 0xFFB01E;
        var row = Enumerable.Range(0, 5).Select(i => ToothAt(upper, i, honey, padding: 0.018f)).Aggregate((a, b) => a.Blend(b, 0.07f));
        // Drops that have run down by different lengths
        for (int i = 0; i < 5; i++)
        {
            float x = (i - 2) * 0.17f + 0.03f;
            float y = upper ? -0.09f - 0.02f * (i * 3 % 4) : -0.62f - 0.025f * (i * 3 % 4);
            row = row.Blend(Rod(new(x, y + 0.05f, 0.18f), new(x, y - 0.05f, 0.2f), 0.03f, 0.038f, honey), 0.05f);
        }
        return row.ShadeByDirection(0xE07A06, 0xFFB01E, 0xFFE27A);
    }

    /// <summary>The face of a robot that has bitten into the toolbox.</summary>
    static Clay RobotFace()
    {
        const uint shell = 0x35B4E0, night = 0x1A2552;
        var teeth = Repeat(6, static i => Box(0.065f, 0.09f, 0.06f, 0.025f, 0).Move((i - 2.5f) * 0.148f, -0.13f, 0.02f)
                .Add(Box(0.065f, 0.09f, 0.06f, 0.025f, 0).Move((i - 2.5f) * 0.148f, -0.57f, 0.02f)))
            .Steel();
        return Box(0.66f, 0.74f, 0.34f, 0.16f, shell).Move(0, -0.06f, -0.3f).Add(Box(0.4f, 0.3f, 0.2f, 0.08f, 0x8CA4C8).Move(0, -1, -0.4f))
            .Add(Cylinder(0.16f, 0.08f, 0.04f, 0xFF9A2B).Turn(0, 0, 90).Move(0.7f, 0.3f, -0.3f).MirrorX())
            .Cut(Box(0.5f, 0.3f, 0.3f, 0.12f, 0x3A2458).Move(0, -0.35f, 0.16f), 0.04f) // mouth
            .Add(Box(0.53f, 0.33f, 0.05f, 0.12f, 0xFFD24A).Cut(Box(0.47f, 0.27f, 0.2f, 0.1f, 0xE8A81E), 0.02f).Move(0, -0.35f, 0.05f)) // lips
            .Add(teeth).Add(Ellipsoid(0.24f, 0.08f, 0.12f, 0xFF7D92).Move(0, -0.58f, -0.06f))
            .Add(Box(0.52f, 0.23f, 0.07f, 0.12f, night).Move(0, 0.3f, 0.02f)) // a dark screen with the eyes
            .Add(Ellipsoid(0.125f, 0.14f, 0.05f, 0xE8FBFF).Move(0.22f, 0.3f, 0.08f).MirrorX())
            .Add(Ball(0.035f, 0xFFD24A).Move(0.56f, 0.6f, 0.03f).MirrorX()); // screws
    }

    /// <summary>The face of a frog that tastes whatever swims by. Closed lips cover its mouth until the player opens them.</summary>
    static Clay FrogFace()
    {
        var eye = Ball(0.24f, FrogGreen).Add(Ellipsoid(0.16f, 0.17f, 0.07f, 0xFFFFFF).Move(0, 0.01f, 0.2f));
        return Ellipsoid(0.72f, 0.56f, 0.42f, FrogGreen).Move(0, -0.2f, -0.3f).Add(Ellipsoid(0.6f, 0.4f, 0.24f, 0xD8F4A8).Move(0, -0.98f, -0.5f))
            .Blend(eye.Move(0.34f, 0.36f, -0.2f).MirrorX(), 0.04f)
            .Add(Ball(0.022f, 0x2E7A22).Move(0.07f, 0.02f, 0.115f).MirrorX()) // nostrils
            .Cut(Ellipsoid(0.54f, 0.3f, 0.36f, Throat).Move(0, -0.34f, 0.24f), 0.05f)
            .Add(Ring(0.52f, 0.055f, FrogLip).Turn(90, 0, 0).Stretch(1, 0.56f, 1).Move(0, -0.34f, 0.08f))
            .Add(Ellipsoid(0.3f, 0.1f, 0.2f, Tongue).Move(0, -0.54f, -0.04f));
    }

    /// <summary>Closed lips, as wide as the whole mouth.</summary>
    static Clay ShutLips(uint rgb) => Ellipsoid(0.95f, 0.56f, 0.2f, FrogGreen).Add(Lips(rgb));

    static Clay Lips(uint rgb)
    {
        // The side is 1 for the upper lip and -1 for the lower one.
        static Vector3[] LipCurve(float side) =>
            [.. Enumerable.Range(-5, 11).Select(i => new Vector3(i * 0.155f, side * (0.1f - 0.0042f * i * i) + 0.006f * i * i, 0.22f - 0.004f * i * i))];
        return Tube(rgb, 0.105f, LipCurve(1)).Add(Tube(rgb, 0.12f, LipCurve(-1)));
    }

    static Clay FrogPaw() =>
        Repeat(3, static i => Rod(new(0, 0.3f, 0), new(0.46f * (i - 1), -0.4f + 0.1f * MathF.Abs(i - 1), 0.16f), 0.2f, 0.15f, FrogGreen)
                .Add(Ball(0.24f, FrogLip).Move(0.46f * (i - 1), -0.44f + 0.1f * MathF.Abs(i - 1), 0.2f)))
            .Blend(Ellipsoid(0.4f, 0.5f, 0.34f, FrogGreen).Move(0, 0.4f, -0.1f), 0.1f);

    /// <summary>The face of a whale that has yawned in the harbour.</summary>
    static Clay WhaleFace()
    {
        const uint belly = 0xDDF1FF;
        var baleen = Repeat(11, static i =>
        {
            int fromMiddle = i - 5;
            return Rod(
                new(fromMiddle * 0.078f, -0.06f - 0.0046f * fromMiddle * fromMiddle, 0.06f),
                new(fromMiddle * 0.074f, -0.24f - 0.0012f * fromMiddle * fromMiddle, 0.07f), 0.036f, 0.02f, 0xFFF6E0);
        });
        return Ellipsoid(0.72f, 0.76f, 0.46f, WhaleBlue).Move(0, -0.02f, -0.3f).Add(Ellipsoid(0.7f, 0.5f, 0.3f, WhaleBlue).Move(0, -1, -0.55f))
            .Blend(Ellipsoid(0.66f, 0.44f, 0.42f, belly).Move(0, -0.46f, -0.14f).Paint(0xB4D8F4, static p => GridDistance(p.X, 0.13f) < 0.012f), 0.02f)
            .Cut(Ellipsoid(0.54f, 0.37f, 0.4f, Throat).Move(0, -0.33f, 0.3f), 0.06f)
            .Add(baleen)
            .Add(Ellipsoid(0.36f, 0.13f, 0.24f, Tongue).Paint(0xE8627C, static p => MathF.Abs(p.X) < 0.012f).Move(0, -0.58f, 0.04f))
            .Add(Ellipsoid(0.1f, 0.115f, 0.05f, 0xFFFFFF).Move(0.38f, 0.28f, 0.08f).MirrorX())
            .Add(Ellipsoid(0.09f, 0.06f, 0.03f, 0xFF9DB8).Move(0.52f, 0.1f, -0.02f).MirrorX()); // cheeks
    }

    /// <summary>A spout of water that rises, parts and curls over to both sides.</summary>
    static Clay WhaleSpout() =>
        Arc(0.35f, 0.125f, from: -20, to: 180, rgb: 0).Stretch(1, 0.9f, 1).Move(0.35f, 0, 0)
            .Blend(Rod(new(0, -0.85f, 0), new(0, 0.24f, 0), 0.17f, 0.13f, 0), 0.12f)
            .Add(Ball(0.08f, 0).Move(0.74f, -0.38f, 0)).Add(Ball(0.055f, 0).Move(0.52f, -0.28f, 0))
            .MirrorX().ShadeByDirection(0x58B8F0, 0xB4E8FF, 0xFFFFFF);

    /// <summary>The face of a rocking horse that has stood in the attic for so long that other animals have moved in.</summary>
    static Clay HorseFace()
    {
        static Clay HorseTooth(int i, bool upper) => Box(0.088f, upper ? 0.12f : 0.105f, 0.06f, 0.035f, 0xFFF9EA)
            .Move((i - 1.5f) * 0.186f, upper ? -0.15f : -0.53f, 0.13f - 0.02f * MathF.Abs(i - 1.5f));
        var ear = Rod(new(0, -0.1f, 0), new(0.05f, 0.16f, 0), 0.1f, 0.03f, Wood).Stretch(1, 1, 0.6f);
        return Ellipsoid(0.5f, 0.66f, 0.4f, Wood).Move(0, 0.18f, -0.34f).Blend(Ellipsoid(0.58f, 0.46f, 0.42f, Wood).Move(0, -0.36f, -0.24f), 0.1f)
            .Paint(0xE2B878, static p => MathF.Sin(p.X * 20 + 2.4f * MathF.Sin(p.Y * 5)) > 0.93f)
            .Add(ear.Move(0.34f, 0.78f, -0.4f).MirrorX()).Add(Rod(new(0, -0.9f, -0.6f), new(0, -1.2f, -0.6f), 0.4f, 0.46f, Wood))
            .Blend(Ellipsoid(0.52f, 0.42f, 0.34f, 0xFFE9C8).Move(0, -0.34f, -0.06f), 0.03f)
            // The halter is painted on, as on every rocking horse.
            .Paint(0x2F7BE8, static p => MathF.Abs(p.Y - 0.165f - 0.26f * p.X * p.X) < 0.034f)
            .Cut(Ellipsoid(0.42f, 0.34f, 0.34f, Throat).Move(0, -0.34f, 0.26f), 0.05f)
            .Add(Repeat(4, static i => HorseTooth(i, upper: true).Add(HorseTooth(i, upper: false))))
            .Add(Ellipsoid(0.2f, 0.08f, 0.16f, Tongue).Move(0, -0.5f, 0.02f))
            .Add(Ellipsoid(0.045f, 0.035f, 0.03f, 0x8A5A3A).Move(0.13f, 0.075f, 0.23f).MirrorX()) // nostrils
            .Add(Cylinder(0.06f, 0.03f, 0.02f, 0).Gold().Turn(90, 0, 0).Move(0.42f, 0.215f, -0.08f).MirrorX()) // the halter's studs
            .Add(Ellipsoid(0.115f, 0.13f, 0.06f, 0xFFFFFF).Move(0.22f, 0.42f, 0.02f).MirrorX());
    }
}
