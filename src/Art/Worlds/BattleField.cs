using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>
/// The landscape of the team battle: a tournament at sunset, with five banners on a hill. The shields of the player's team hang along the
/// fence in front of it.
/// </summary>
public static class BattleField
{
    const uint Gold = 0xFFC23A, Wood = 0xB8683A, Cream = 0xFFEBCB;

    /// <summary>The number of shields along the fence, for the best members of the team.</summary>
    public const int ShieldCount = 8;

    /// <summary>The position of the player's banner in the row of five, from 0. It is the middle one.</summary>
    public const int OwnSlot = 2;

    const float ShieldSpacing = 0.236f;

    /// <summary>The positions of the poles with the other teams' banners.</summary>
    static readonly float[] poles = [-0.8f, -0.48f, 0.48f, 0.8f];

    static readonly (string Name, uint Colour)[] banners =
        [("blue", 0x2F6FE8), ("green", 0x2FA86A), ("orange", 0xF29F05), ("red", 0xD8304A), ("purple", 0x8A4CD8)];

    /// <summary>A banner for each team. The more points a team has, the higher it hangs.</summary>
    public static readonly IReadOnlyDictionary<string, Func<Clay>> Recipes =
        banners.ToDictionary(static banner => $"banner_{banner.Name}",
            static banner => (Func<Clay>)(() => Banner(banner.Colour).Scale(4.1f).Move(0, 0.72f, 0)));

    /// <summary>
    /// Returns the middle of a banner on its pole in the landscape, in units from the page's upper edge, and the banner's size there.
    /// </summary>
    /// <param name="slot">Counted from the left, from 0.</param>
    /// <param name="height">From 0 at the fence to 1 at the top of the pole.</param>
    public static (Vector2 Position, float Size) BannerAt(int slot, float height) => slot == OwnSlot
        ? (new(0, -(700 - 178 * height)), 300)
        : (new(slot switch { 0 => -432, 1 => -259, 3 => 259, _ => 432 }, -(706 - 150 * height)), 206);

    /// <summary>Returns the x position of a team member's shield, in units from the page's middle. Members are counted from 0.</summary>
    public static float ShieldX(int member) => FencePositionOf(member) * Dioramas.UnitSize;

    /// <summary>Returns the x position of a shield on the fence, where 1 is half the page's width.</summary>
    static float FencePositionOf(int shield) => (shield - (ShieldCount - 1) / 2f) * ShieldSpacing;

    public static readonly Sprite Landscape = Dioramas.CreateLandscape("battlefield", Hill, Cloth, Sky, lowerPartZ: 1.32f, neighbour: Camp);

    /// <summary>The sun sets behind distant hills.</summary>
    static Colour Sky(Vector2 p)
    {
        float x = p.X / Dioramas.UnitSize;
        float height = p.Y / Dioramas.UnitSize + 0.24f; // counted from where the field ends
        float sunDistance = new Vector2(x, height - 0.3f).Length();
        // Two rows of hills.
        if (height < 0.1f + 0.06f * MathF.Sin(x * 4 + 1) + 0.03f * MathF.Sin(x * 9)) return 0xA8405C;
        if (height < 0.2f + 0.07f * MathF.Sin(x * 3 + 4) + 0.02f * MathF.Sin(x * 11)) return 0xD0605A;
        if (sunDistance < 0.42f) return Mix(0xFFF6C0, 0xFFD870, Math.Clamp(0.7f - height, 0, 1));
        var air = Mix(Mix(0xFFB85C, 0xF2663E, Math.Clamp(height / 0.75f, 0, 1)), 0x9A2C5A, Math.Clamp((height - 0.6f) / 0.7f, 0, 1));
        // A band of cloud catches the last light.
        float cloud = 0.05f - MathF.Abs(height - 0.86f - 0.05f * MathF.Sin(x * 3)) - 0.03f * MathF.Sin(x * 8) * MathF.Sin(x * 5 + 1);
        air = Mix(air, 0xFFA070, Math.Clamp(cloud * 16, 0, 0.5f));
        return Mix(air, 0xFFE8A0, Math.Clamp(0.9f - sunDistance, 0, 0.6f));
    }

    static Clay Hill() =>
        Grass()
            .Add(Tent(0xE0503C).Scale(0.36f).Move(-0.62f, -0.04f, -0.62f)).Add(Tent(0xB8386A).Scale(0.3f).Move(0.64f, -0.06f, -0.66f))
            .Add(Combine(poles.Select(static x => Pole(0.72f).Move(x, 0, -0.24f))))
            // The larger pole in the middle is for the player's banner.
            .Add(Pole(0.76f).Scale(1.36f).Move(0, 0, 0.02f))
            .Add(Fence()).Add(ShieldRow())
            .TiltToViewer(-0.6f);

    /// <summary>The ground beside the field, with more tents.</summary>
    static Clay Camp() =>
        Grass()
            .Add(Tent(0xB8386A).Scale(0.3f).Move(-0.5f, -0.04f, -0.7f)).Add(Tent(0xE0503C).Scale(0.38f).Move(0.34f, -0.05f, -0.5f))
            .Add(Fence())
            .TiltToViewer(-0.6f);

    static Clay Grass() => Solid(0x6FA046, static p => p.Y - 0.05f * MathF.Sin(p.X * 2.6f + 0.8f) * MathF.Cos(p.Z * 2) + 0.03f, distanceScale: 0.9f)
        .Paint(static (p, old) =>
        {
            var meadow = Vector3.Lerp(old, Colour(0xC07A50), Math.Clamp(0.25f - p.Z * 0.6f, 0, 0.8f));
            return Vector3.Lerp(meadow, Colour(0xC8B850), MathF.Sin(p.X * 17 + MathF.Sin(p.Z * 13) * 2) > 0.7f ? 0.2f : 0);
        })
        .Intersect(Box(1.5f, 0.4f, 1.02f, 0, 0x7C4A38));

    static Clay Tent(uint rgb)
    {
        var roof = Cone(0.86f, 0.05f, 0.42f, 0.03f, rgb).Move(0, 1.1f, 0);
        return Cone(0.78f, 0.72f, 0.36f, 0.03f, rgb).Move(0, 0.34f, 0).Add(roof).Paint(Cream, static p => MathF.Sin(Angle(p) * 8) > 0)
            .Cut(Plate(0.4f, 0.04f, 0x5A1F3E, new(-0.24f, -0.1f), new(0, 0.62f), new(0.24f, -0.1f)).Move(0, 0, 0.74f), 0.02f)
            .Add(Ring(0.8f, 0.06f, Gold).Move(0, 0.7f, 0)).Add(Ball(0.09f, 0).Gold().Move(0, 1.56f, 0));
    }

    static Clay Pole(float height) =>
        Rod(new(0, 0, 0), new(0, height + 0.05f, 0), 0.018f, 0.014f, Wood)
            .Add(Ball(0.03f, 0).Gold().Move(0, height + 0.07f, 0));

    /// <summary>A cloth on a crossbeam, for the team's sign.</summary>
    static Clay Banner(uint rgb)
    {
        var cloth = Solid(rgb, static p =>
        {
            float wave = 0.012f * MathF.Sin(p.Y * 22);
            float lowerEdge = -0.36f + 0.9f * MathF.Abs(p.X) * 0.5f - 0.06f;
            var outside = new Vector3(MathF.Abs(p.X) - 0.125f, MathF.Max(p.Y, lowerEdge - p.Y), MathF.Abs(p.Z - 0.03f - wave) - 0.008f);
            return BoxDistance(outside) - 0.006f;
        }, distanceScale: 0.8f).Paint(Gold, static p => MathF.Abs(p.X) > 0.108f || p.Y < -0.36f + 0.45f * MathF.Abs(p.X) - 0.03f);
        return cloth.Add(Rod(new(-0.15f, 0, 0.02f), new(0.15f, 0, 0.02f), 0.014f, 0.014f, Wood))
            .Add(Ball(0.02f, 0).Gold().Move(0.16f, 0, 0.02f).MirrorX());
    }

    static Clay Fence()
    {
        var stake = Rod(new(0, -0.1f, 0), new(0, 0.13f, 0), 0.04f, 0.035f, Wood);
        // The stakes differ a little in height.
        return Repeat(27, i => stake.Move(-1.04f + i * 0.08f, i * 5 % 3 * 0.012f, 0.72f));
    }

    /// <summary>The shields on the fence.</summary>
    static Clay ShieldRow()
    {
        var shield = Cylinder(0.092f, 0.02f, 0.015f, 0x2F6FE8).Add(Ring(0.085f, 0.016f, 0).Gold()).Turn(80, 0, 0);
        return Repeat(ShieldCount, i => shield.Move(FencePositionOf(i), 0.06f, 0.8f));
    }

    /// <summary>A long cloth that hangs from the fence.</summary>
    static Clay Cloth() => Solid(0x6A2450, static p => p.Z + 0.3f - 0.035f * MathF.Sin(p.X * 9 + 0.3f * MathF.Sin(p.Y * 3)), distanceScale: 0.8f)
        .Paint(static (p, old) =>
        {
            if (p.Y > 0.9f) return Colour(Gold);
            var fold = MathF.Sin(p.X * 9 + 1.4f) > 0 ? Colour(0x7C2C58) : old;
            return Vector3.Lerp(fold, Colour(0x4A1840), Math.Clamp(0.4f - p.Y * 0.5f, 0, 0.8f));
        });
}
