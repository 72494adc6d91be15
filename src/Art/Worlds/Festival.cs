using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>A fair on a summer night: the small stage on which prizes are handed out, and the fairground with the wheel.</summary>
public static class Festival
{
    const float MeadowY = -1.41f, HorizonZ = -2.4f;

    /// <summary>The camera's angle above the ground in degrees, and the width in units of a thing of size 1.</summary>
    const float CameraAngle = 18, UnitSize = 540;

    const uint Cream = 0xFFF2D8, Red = 0xF5384A, Blue = 0x3C8CF5;

    /// <summary>The paint of light bulbs. In the light of lamps, paint brighter than white glows by itself.</summary>
    static readonly Vector3 bulbPaint = new(2.6f, 1.9f, 0.9f);

    static readonly SceneryPiece
        stage = new(Stage, 0.84f), tree = Trail.Tree,
        redTent = new(static () => Tent(Red), Radius: 1.16f, CentreHeight: 1.04f), blueTent = new(static () => Tent(Blue), 1.16f, 1.04f),
        balloon = new(static () => Ellipsoid(0.8f, 0.95f, 0.8f, 0xFFFFFF).Add(Cone(0.12f, 0.03f, 0.07f, 0.02f, 0xFFFFFF).Move(0, -0.97f, 0)), 1.06f),
        bulb = new(static () => Ball(0.9f, 0).Paint(static (_, _) => bulbPaint), 1);

    static readonly LampLight lamps = new(
        new ClayLamp(new(0, -0.35f, 0.9f), Colour: new(4.4f, 3.2f, 1.9f), Range: 1.9f),
        new ClayLamp(new(-0.95f, 0.2f, 0.4f), new(3.4f, 1.9f, 1.3f), 1.9f),
        new ClayLamp(new(0.95f, 0.2f, 0.4f), new(3.4f, 1.9f, 1.3f), 1.9f))
    {
        Sky = new(0.3f, 0.3f, 0.78f), Ground = new(0.2f, 0.14f, 0.42f), Sun = new(0.2f, 0.22f, 0.5f),
    };

    /// <summary>The height in units of a thing of size 1.</summary>
    static readonly float unitHeight = UnitSize * MathF.Cos(CameraAngle * MathF.PI / 180);

    /// <summary>The middle of the <see cref="PrizeStage"/>'s upper step, from the middle of the screen.</summary>
    public static readonly Vector2 StageTop = new(0, unitHeight * (MeadowY + 0.21f));

    /// <summary>The colour of light that turns behind prizes. Yellow would look grey against the blue night.</summary>
    public static readonly Colour BeamColour = new(1, 0.62f, 0.72f, 0.6f);

    /// <summary>Darkens the place behind many prizes, but not the light bulbs on their wire.</summary>
    public static readonly Sprite PrizeShade = Sprite.Painted("dusk below the lights", new(12, 2520),
        static p => ((Colour)0x0E1A56).Fade(0.5f * Math.Clamp((810 - p.Y) / 240, 0, 1)), border: new(4, 0, 4, 0));

    public static readonly Sprite
        PrizeStage = Draw("prize stage", () => [.. StageThings(), .. Lights(from: 0)]),
        Fairground = Draw("fairground", () => [.. FairThings(), .. Lights(from: 0.75f)]);

    static Sprite Draw(string name, Func<IEnumerable<VistaObject>> things) => Things.SpriteOfVista(name, new(CameraAngle, UnitSize)
    {
        Objects = things, Light = lamps.Shade, Sky = Sky,
        Ground = Solid(0x62BC5A, static p => MathF.Max(p.Y - MeadowY, HorizonZ - p.Z))
            .Paint(0x70C866, static p => MathF.Sin(p.X * 5 + MathF.Sin(p.Z * 6) * 1.4f) > 0.35f),
    });

    /// <summary>The things around the stage. Its middle stays free for the prizes.</summary>
    static IEnumerable<VistaObject> StageThings() =>
    [
        stage.At(new(0, MeadowY, 0)),
        .. Presents(
            ("gift", -0.84f, 0.16f, 0.17f), ("gift_blue", -0.98f, -0.24f, 0.19f),
            ("gift_purple", 0.86f, 0.2f, 0.16f), ("gift_green", 0.99f, -0.2f, 0.2f)),
        .. Balloons(-0.92f), .. Balloons(0.94f),
        redTent.At(new(-0.82f, MeadowY, -1.9f), 0.42f), blueTent.At(new(0.8f, MeadowY, -1.9f), 0.46f), .. Trees(),
        // Only wide windows show these.
        .. Enumerable.Range(1, 3).SelectMany(static i => (VistaObject[])
            [redTent.At(new(-1.4f * i - 0.3f, MeadowY, -1.2f), 0.7f), blueTent.At(new(1.4f * i + 0.3f, MeadowY, -1.2f), 0.7f)]),
    ];

    /// <summary>The things around the wheel. There are none where the wheel or its buttons would hide them.</summary>
    static IEnumerable<VistaObject> FairThings() =>
    [
        .. Presents(
            ("bear", -0.82f, 0.3f, 0.2f), ("gift", -0.98f, -0.1f, 0.19f), ("gift_purple", -0.62f, -0.2f, 0.14f),
            ("panda", 0.84f, 0.3f, 0.2f), ("gift_blue", 0.99f, -0.1f, 0.19f), ("gift_green", 0.64f, -0.2f, 0.14f)),
        redTent.At(new(-0.8f, MeadowY, -1.2f), 1.04f), blueTent.At(new(0.8f, MeadowY, -1.2f), 1.04f), .. Trees(),
        // Only wide windows show these.
        .. Enumerable.Range(1, 2).SelectMany(static i => (VistaObject[])
            [blueTent.At(new(-1.5f * i - 0.6f, MeadowY, -1.1f), 0.9f), redTent.At(new(1.5f * i + 0.6f, MeadowY, -1.1f), 0.9f)]),
    ];

    static IEnumerable<VistaObject> Trees() =>
        Enumerable.Range(-12, 25).Select(static i =>
            tree.At(new(i * 0.4f + 0.05f, MeadowY, HorizonZ + 0.1f), 0.5f + 0.12f * MathF.Sin(i * 5)));

    static IEnumerable<VistaObject> Presents(params (string Thing, float X, float Z, float Size)[] things) =>
        things.Select(static present => SceneryPiece.FromCatalogue(present.Thing)
            .At(new(present.X, MeadowY, present.Z), present.Size, new(0, -present.X * 26, 0)));

    static IEnumerable<VistaObject> Balloons(float x)
    {
        return [Balloon(0, -0.16f, 0.16f, 0xF5384A), Balloon(-0.14f, -0.44f, 0.14f, 0xFFC92E), Balloon(0.13f, -0.5f, 0.13f, 0x3C8CF5)];

        VistaObject Balloon(float offset, float y, float size, Colour tint) =>
            balloon.At(new(x + offset, y, -0.3f), size) with { Tint = tint, CastsNoShadow = true };
    }

    /// <summary>Light bulbs on a wire that hangs in arcs.</summary>
    /// <param name="from">The distance from the middle at which they begin. A page's title would hide half of the nearer ones.</param>
    static IEnumerable<VistaObject> Lights(float from) =>
        Enumerable.Range(-38, 77).Select(static i => i * 0.13f).Where(x => MathF.Abs(x) >= from)
            // The middle of each bulb is 20 units below the wire.
            .Select(static x => bulb.At(new(x, (WireAt(x * UnitSize) - 20) / unitHeight, 0), 0.034f) with { CastsNoShadow = true });

    /// <summary>Returns the height of the wire at an x position, both in units from the middle.</summary>
    static float WireAt(float x)
    {
        float along = MathF.Abs(x) / 640 % 1;
        return 1030 - 720 * along * (1 - along);
    }

    static Colour Sky(Vector2 p)
    {
        const float spacing = 130;
        if (MathF.Abs(p.Y - WireAt(p.X)) < 3) return 0x0A1034;
        float distance = new Vector2(p.X * 0.8f, p.Y + 300).Length() / 900;
        var air = Mix(Mix(0x3E3CA4, 0x121C54, Math.Clamp((p.Y + 400) / 1300, 0, 1)), 0xB070E0, 0.5f * MathF.Exp(-distance * distance * 3));
        // Each cell of the sky has one star, at a random position and with a random size.
        Vector2 cell = new(MathF.Floor(p.X / spacing), MathF.Floor(p.Y / spacing));
        float random = MathF.Abs(MathF.Sin(cell.X * 12.9f + cell.Y * 78.2f) * 437.58f) % 1;
        var star = (cell + new Vector2(0.2f + 0.6f * random, 0.2f + 0.6f * (random * 7 % 1))) * spacing;
        return Mix(air, 0xFFF6D8, 0.8f * Math.Clamp(1 + 3.4f * (random * 13 % 1) - Vector2.Distance(p, star), 0, 1));
    }

    /// <summary>Two steps with a carpet and a row of light bulbs.</summary>
    static Clay Stage() =>
        Cylinder(0.78f, 0.07f, 0.02f, Cream).Paint(Red, static p => Radius(p) > 0.7f && MathF.Sin(Angle(p) * 16) > 0).Move(0, 0.05f, 0)
            .Add(Cylinder(0.62f, 0.05f, 0.02f, 0x9A4AE0).Paint(0xB468F4, static p => Radius(p) < 0.46f).Move(0, 0.16f, 0))
            .Add(Ring(0.775f, 0.022f, 0).Gold().Move(0, 0.12f, 0)).Add(Ring(0.615f, 0.018f, 0).Gold().Move(0, 0.21f, 0))
            .Add(Ball(0.026f, 0).Paint(static (_, _) => bulbPaint).Move(0.7f, 0.135f, 0).RepeatAround(22));

    static Clay Tent(uint cloth) =>
        Cylinder(0.48f, 0.5f, 0.02f, Cream).Move(0, 0.5f, 0)
            .Add(Cone(0.64f, 0.03f, 0.42f, 0.02f, Cream).Move(0, 1.4f, 0))
            .Add(Ball(0.08f, Cream).Move(0.58f, 0.98f, 0).RepeatAround(24))
            .Paint(cloth, static p => MathF.Sin(Angle(p) * 12) > 0)
            // Light shines out of the entrance, which is narrower at the top.
            .Paint((p, old) => p.Z > 0.3f && MathF.Abs(p.X) < 0.17f - 0.1f * MathF.Max(p.Y - 0.5f, 0) && p.Y < 0.72f ? new(1.9f, 1.15f, 0.45f) : old)
            .Add(Ball(0.06f, 0).Gold().Move(0, 1.86f, 0))
            .Add(Rod(new(0, 1.8f, 0), new(0, 2.06f, 0), 0.016f, 0.016f, 0xFFE08A))
            .Add(Plate(0.02f, 0.012f, 0xFFC92E, new(0.01f, 2.08f), new(0.3f, 2), new(0.01f, 1.92f)));
}
