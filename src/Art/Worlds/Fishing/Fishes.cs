/*
 * Models the things on the hook as clay for their icons, most of them from a table of measurements
 * and colours. Recipes pairs each name with a function, so nothing is modelled until that function
 * is called. Fish turns one Build into body, fins, eye and nose, while the puffer and the junk
 * have methods of their own. Fighters derives its large fish from the same table, so a change in
 * Builds shows there too, unless that fish has a separate build among the great ones. The fish
 * look along positive X and show their side, with the only eye, towards positive Z.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Everything that can be caught: fish by build, colours and pattern, and other things that bite.</summary>
static class Fishes
{
    /// <summary>
    /// Plain has no case in IsMarked and ends in its default, so the mark colour has no effect for
    /// it.
    /// </summary>
    internal enum Pattern { Plain, Stripes, Spots, Bands }

    /// <summary>
    /// Sword also changes how Fish shifts and scales the whole model. Fighters takes over only
    /// Whiskers from here.
    /// </summary>
    internal enum Nose { Round, Whiskers, Sword }

    /// <summary>The build of a fish. The half length and half height are those of the body without fins.</summary>
    internal readonly record struct Build(float HalfLength, float HalfHeight, uint Back, uint Belly, uint Fins,
        Pattern Pattern = Pattern.Plain, uint MarkColour = 0xFFFFFF, Nose Nose = Nose.Round);

    /// <summary>
    /// Keys must start with "fish_": Fighters cuts off that many characters and builds its own
    /// names from the rest, so "fish_minnow" leads to "fighter_minnow_tired".
    /// </summary>
    internal static readonly Dictionary<string, Build> Builds = new()
    {
        ["fish_minnow"] = new(HalfLength: 0.6f, HalfHeight: 0.2f, Back: 0x8FA9BE, Belly: 0xE8F2F8, Fins: 0x6F8BA5),
        ["fish_goldfish"] = new(0.52f, 0.4f, 0xFF8A1C, 0xFFC04A, 0xFF6A10),
        ["fish_sunnybream"] = new(0.56f, 0.46f, 0xFFC928, 0xFFF0A0, 0xF09A14, Pattern.Stripes, 0xF3A81C),
        ["fish_littlecarp"] = new(0.6f, 0.36f, 0xA07A3E, 0xE8CE92, 0x7E5C2A),
        ["fish_mosstench"] = new(0.62f, 0.34f, 0x5E8A3A, 0xB9CC7A, 0x456B2A),
        ["fish_oldwhiskers"] = new(0.66f, 0.38f, 0x7A5B9C, 0xFFE3B4, 0xFF8A3C, Nose: Nose.Whiskers),
        ["fish_moonkoi"] = new(0.66f, 0.34f, 0xF6F4FF, 0xFFFFFF, 0xD9D4F4, Pattern.Spots, 0xF5503C),
        ["fish_brooktrout"] = new(0.66f, 0.28f, 0x6F7F3C, 0xF0B27A, 0xD9703C, Pattern.Spots, 0xE8D890),
        ["fish_stoneloach"] = new(0.7f, 0.18f, 0x8A7558, 0xD8C6A0, 0x6E5C42, Pattern.Bands, 0x66543C),
        ["fish_silverdace"] = new(0.62f, 0.24f, 0xB8C6D6, 0xF7FBFF, 0xE0584A),
        ["fish_stripedperch"] = new(0.58f, 0.4f, 0x7DA048, 0xE6E8A8, 0xEE5A2C, Pattern.Bands, 0x3F5E2A),
        ["fish_rainbowtrout"] = new(0.68f, 0.28f, 0x4E9A8C, 0xF4E6EE, 0x3C7C78, Pattern.Stripes, 0xF0708C),
        ["fish_riverpike"] = new(0.78f, 0.22f, 0x5FAE4A, 0xF4F0B8, 0xF27A32, Pattern.Spots, 0xC6E86A),
        ["fish_kingsalmon"] = new(0.72f, 0.32f, 0xE8503C, 0xFFB49A, 0x3E7A5A),
        ["fish_frostsmelt"] = new(0.66f, 0.2f, 0xA6E0F4, 0xFFFFFF, 0x7CC4E6),
        ["fish_bluewhitefish"] = new(0.6f, 0.34f, 0x4F86E0, 0xF2F7FF, 0x3565BE),
        ["fish_lanternperch"] = new(0.56f, 0.42f, 0x3A3F7E, 0x6A70B8, 0xFFE14D, Pattern.Spots, 0xFFF08A),
        ["fish_mistchar"] = new(0.68f, 0.28f, 0x9C9CC4, 0xE9E4F6, 0x7C7AAA, Pattern.Spots, 0xFFFFFF),
        ["fish_copperzander"] = new(0.74f, 0.24f, 0xC4703A, 0xF2C79A, 0x96502A, Pattern.Bands, 0x9C5428),
        ["fish_giantcatfish"] = new(0.74f, 0.38f, 0x4A5568, 0xAEB8C4, 0x364052, Nose: Nose.Whiskers),
        ["fish_ghoststurgeon"] = new(0.78f, 0.24f, 0xBFD0F6, 0xFFFFFF, 0x8C9CE0, Pattern.Spots, 0x93A6E6),
        ["fish_clownfish"] = new(0.54f, 0.36f, 0xFF7A1C, 0xFF8F2E, 0xFF6A10, Pattern.Bands),
        ["fish_needlefish"] = new(0.82f, 0.12f, 0x3FB8C4, 0xE2F8F4, 0x2A93A2),
        ["fish_parrotfish"] = new(0.58f, 0.4f, 0x28C4A8, 0x7AE08A, 0xF05AA0, Pattern.Stripes, 0xFFB33C),
        ["fish_seabream"] = new(0.54f, 0.46f, 0xF08A9A, 0xFFDCE0, 0xD8607A),
        ["fish_sunsettuna"] = new(0.7f, 0.36f, 0x6A4FC0, 0xFFB08A, 0xFF7A4A),
        ["fish_goldenmarlin"] = new(0.6f, 0.3f, 0xFFB21C, 0xFFF3BE, 0x3B7BE8, Pattern.Bands, 0xFF8E12, Nose.Sword),
    };

    /// <summary>
    /// Builds a new dictionary on each read. The entries in braces are set by index after those
    /// from Builds, so an equal key would replace a fish silently.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new(
        Builds.Select(static fish => KeyValuePair.Create(fish.Key, (Func<Clay>)(() => Fish(fish.Value)))))
    {
        ["fish_puffer"] = Puffer,
        ["junk_soggyslipper"] = Slipper,
        ["junk_oldkettle"] = Kettle,
    };

    /// <summary>
    /// Works in the units of the build and scales evenly only at the end, so a long fish also gets
    /// flatter. A minnow with half length 0.6 is scaled by 1 / 0.78, or about 1.28.
    /// </summary>
    static Clay Fish(Build build)
    {
        // The order is that of the record's parameters. Three neighbouring colours are all uint,
        // so swapping two of them would still compile.
        var (halfLength, halfHeight, back, belly, fins, pattern, markColour, nose) = build;
        // The body is shifted by 0.08, so it ends at -halfLength + 0.08. The tail plate starts at
        // tailX + 0.14, which is 0.1 inside the body, and so leaves no gap.
        float tailX = -halfLength + 0.04f;
        // The cap keeps tall fish flat: a half height of 0.46 would give 0.33 and is cut to 0.26,
        // while 0.12 gives 0.086.
        float halfThickness = MathF.Min(halfHeight * 0.72f, 0.26f);
        // The belly is painted after the marks and covers them, so bands end where it begins. Both
        // come before the fins are joined, which therefore keep their own colour.
        var body = Ellipsoid(halfLength, halfHeight, halfThickness, back).Move(0.08f, 0, 0)
            .Paint(markColour, IsMarked).Paint(belly, p => p.Y < -0.1f * halfHeight);
        var fish = body
            // The tail, the fin on the back and the one at the side
            .Blend(Plate(0.07f, 0.05f, fins, new(tailX + 0.14f, 0), new(tailX - 0.16f, 0.16f + halfHeight * 0.6f), new(tailX - 0.06f, 0),
                new(tailX - 0.16f, -0.16f - halfHeight * 0.6f)), 0.05f)
            .Blend(Plate(0.05f, 0.04f, fins, new(0.3f, halfHeight * 0.8f), new(-0.16f, halfHeight + 0.2f),
                new(-0.3f, halfHeight * 0.7f)), 0.04f)
            .Add(Ellipsoid(0.15f, 0.08f, 0.04f, fins).Turn(0, 30, 40).Move(0, -halfHeight * 0.3f, halfThickness))
            .Add(Parts.Eye().Scale(1.05f).Move(halfLength * 0.62f, halfHeight * 0.2f, halfThickness * 0.72f));
        // The front end of the shifted body. Whiskers and sword start a little behind it, so that
        // they are rooted in the head.
        float noseX = halfLength + 0.08f;
        // The sword reaches 0.34 beyond the nose, so the fish is moved back by 0.1 to stay near
        // the middle, and the scale below allows for the extra length.
        fish = nose switch
        {
            Nose.Whiskers =>
                fish.Add(Tube(fins, 0.025f, new(noseX - 0.06f, -0.04f, 0.08f), new(noseX + 0.04f, -0.2f, 0.16f), new(noseX - 0.04f, -0.4f, 0.2f)))
                .Add(Tube(fins, 0.025f, new(noseX - 0.12f, -0.06f, 0.12f), new(noseX - 0.1f, -0.26f, 0.22f), new(noseX - 0.2f, -0.42f, 0.26f))),
            Nose.Sword => fish.Blend(Rod(new(noseX - 0.2f, 0.02f, 0), new(noseX + 0.34f, 0.08f, 0), 0.08f, 0.015f, fins), 0.05f).Move(-0.1f, 0, 0),
            _ => fish,
        };
        // All fish get the same length, which fills their icons.
        return fish.Scale(1 / (halfLength + (nose == Nose.Sword ? 0.34f : 0.18f)));

        // Bands repeat every 2π / 12, about 0.52, and are about 0.13 wide, with one at X = 0. The
        // stripe grows with the fish: at half height 0.4 it lies between 0.036 and 0.14. For
        // spots, the floor shifts the rows in each column of about 0.3, which breaks up an even
        // grid.
        bool IsMarked(Vector3 p) => pattern switch
        {
            Pattern.Stripes => MathF.Abs(p.Y - halfHeight * 0.22f) < halfHeight * 0.13f,
            Pattern.Spots => MathF.Sin(p.X * 21) * MathF.Sin(p.Y * 19 + MathF.Floor(p.X * 3.3f)) > 0.62f,
            Pattern.Bands => MathF.Cos(p.X * 12) > 0.72f,
            _ => false,
        };
    }

    /// <summary>
    /// Has no entry in Builds, so Fighters needs its own build for it. The belly is painted before
    /// the spines are scattered, which keeps them in one colour. The mouth's ring is first stood up
    /// to face the viewer and then turned 55 degrees to the side where the eye is.
    /// </summary>
    static Clay Puffer() =>
        Ball(0.66f, 0xF5C04A).Paint((p, old) => p.Y < -0.1f ? Colour(0xFFF6DC) : old)
            .Scatter(SphereDirections(26), _ => Rod(default, new(0, 0, 0.14f), 0.05f, 0.012f, 0xE0952A))
            .Add(Plate(0.07f, 0.05f, 0xE0952A, new(-0.58f, 0), new(-0.94f, 0.26f), new(-0.86f, 0), new(-0.94f, -0.26f)))
            .Add(Parts.Eye().Scale(1.4f).Move(0.3f, 0.18f, 0.56f))
            .Add(Ring(0.07f, 0.045f, 0xF08A7A).Turn(90, 0, 0).Turn(0, 55, 0).Move(0.52f, -0.06f, 0.38f)); // mouth

    /// <summary>
    /// The toe points along positive X. The cuts hollow the cap, then remove what lies behind X =
    /// 0.04 and below Y = -0.02; the fluffy edge follows the first of these planes and must move
    /// with it. Sole and insole are round rods that are flattened before they are moved, as
    /// stretching afterwards would shrink the offset too.
    /// </summary>
    static Clay Slipper() =>
        // The toe cap, open towards the heel
        Ellipsoid(0.56f, 0.44f, 0.44f, 0xA878E8).Move(0.34f, 0, 0).Cut(Ellipsoid(0.46f, 0.34f, 0.34f, 0x5A3F86).Move(0.26f, 0, 0), 0.02f)
            .Cut(Box(0.6f, 0.8f, 0.8f, 0, 0x5A3F86).Move(-0.56f, 0, 0), 0.02f).Cut(Box(1.2f, 0.4f, 1, 0, 0x5A3F86).Move(0, -0.42f, 0))
            .Add(Rod(new(-0.5f, 0, 0), new(0.48f, 0, 0), 0.36f, 0.44f, 0x6A3FA8).Stretch(1, 0.22f, 1).Move(0, -0.08f, 0)) // sole
            .Add(Rod(new(-0.5f, 0, 0), new(0.3f, 0, 0), 0.3f, 0.34f, 0xFFC8E0).Stretch(1, 0.16f, 1)) // insole
            // The fluffy edge and a bobble
            .Add(Tube(0xFFF4FA, 0.09f,
                new(0.04f, 0.04f, -0.4f), new(0.06f, 0.28f, -0.3f), new(0.08f, 0.4f, 0), new(0.06f, 0.28f, 0.3f), new(0.04f, 0.04f, 0.4f)))
            .Add(ClinicTools.Fluff(0.17f, 0xFFF4FA).Move(0.42f, 0.46f, 0))
            // A water plant
            .Add(Tube(0x4CA84A, 0.05f, new(0.6f, 0.34f, 0.08f), new(0.56f, 0.28f, 0.3f), new(0.62f, 0.06f, 0.44f), new(0.5f, -0.16f, 0.5f)))
            .Turn(0, 22, 0).Turn(16, 0, 0).Scale(1.08f).Move(0, -0.3f, 0);

    /// <summary>
    /// The outline starts and ends at X = 0, which closes the turned body at top and bottom. Rust
    /// is painted before the other parts are added, so it stays on the body. Spout and handle begin
    /// inside the wall, and the knob sinks into the lid, to avoid gaps.
    /// </summary>
    static Clay Kettle() =>
        Lathe(0.04f, 0x8C9AA8, new(0, -0.58f), new(0.5f, -0.58f), new(0.62f, -0.2f), new(0.42f, 0.24f), new(0, 0.3f))
            .Paint(0xB4683A, p => MathF.Sin(p.X * 9 + 1) * MathF.Sin(p.Y * 8) * MathF.Cos(p.Z * 7) > 0.3f) // rust
            .Add(Rod(new(0.5f, -0.26f, 0), new(0.88f, 0.14f, 0), 0.13f, 0.08f, 0x8C9AA8)) // spout
            // The handle, and the knob of the lid
            .Add(Tube(0x4A3A34, 0.06f, new(-0.42f, 0.12f, 0), new(-0.4f, 0.52f, 0), new(0, 0.72f, 0), new(0.4f, 0.52f, 0), new(0.42f, 0.12f, 0)))
            .Add(Ball(0.1f, 0x4A3A34).Move(0, 0.36f, 0));
}
