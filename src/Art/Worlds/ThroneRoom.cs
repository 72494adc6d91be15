using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The throne room of the king with the crowns. Velvet stairs lead up to his throne. In winter, everything is ice and snow.
/// </summary>
static class ThroneRoom
{
    /// <summary>The distance between columns. Between them, the wall has bays with curtains.</summary>
    const float BayWidth = 6.2f;

    const float CarpetHalfWidth = 1.8f, TrimWidth = 0.1f, NicheHalfWidth = 1.55f, ArchHeight = 7;

    static readonly Stairway stairs = new(rise: 0.17f);

    sealed record Theme(uint Stone, uint Joint, uint Velvet, uint Trim, uint Wall, uint Glow, Colour Haze, Func<Clay, Clay> Metal, bool IsCold = false);

    static readonly Theme
        warm = new(Stone: 0xFFF0DC, Joint: 0xE8CBA8, Velvet: 0xE2304C, Trim: 0xFFC83A, Wall: 0xD8304A, Glow: 0xFFE08A, Haze: 0xFFC878, Parts.Gold),
        cold = new(0xE4F4FF, 0xB4D8F8, 0x3F7FE8, 0xF4FBFF, 0x4A8CF0, 0xE0F6FF, 0xB8E0FF, Parts.Steel, IsCold: true);

    public static readonly Sprite Landscape = Draw("throne room", warm), WinterLandscape = Draw("throne room in winter", cold);

    static Sprite Draw(string name, Theme theme) => stairs.Draw(name, () => Furnish(theme), p => Paint(p, theme), Relief, theme.Haze);

    static IEnumerable<VistaObject> Furnish(Theme theme)
    {
        SceneryPiece throne = new(() => Throne(theme), Radius: 2.1f, CentreHeight: 1.8f), foot = new(() => ColumnFoot(theme), 0.87f, 0.3f);
        var lampOrFir = theme.IsCold ? SceneryPiece.FromCatalogue("fir") : new(() => Lamp(theme), 0.9f, 0.8f);
        var shaft = Cylinder(0.6f, 0.9f, 0.02f, theme.Stone).Paint(theme.Joint, static p => MathF.Sin(Angle(p) * 12) > 0.5f);
        yield return throne.At(stairs.PointAt(0, -16.9f), 1.05f);
        foreach (float z in new[] { -8.4f, -11.6f, -14.8f })
            for (int i = -3; i < 3; i++)
            {
                var position = stairs.PointAt((i + 0.5f) * BayWidth, z);
                yield return foot.At(position);
                yield return new VistaObject(shaft, position + new Vector3(0, 4, 0), 0.62f) { Stretch = new(1, 7, 1) };
            }
        foreach (float z in new[] { -7.3f, -10, -13.2f })
            for (int side = -1; side <= 1; side += 2)
                yield return lampOrFir.At(stairs.PointAt(side * (CarpetHalfWidth + 0.42f), z), theme.IsCold ? 0.5f : 0.8f);
    }

    /// <summary>Returns the distance of a point from the middle of its bay.</summary>
    static float BayOffset(Vector3 p) => Parts.GridDistance(p.X, BayWidth);

    /// <summary>Returns how far a point on the wall is outside the niche.</summary>
    static float NicheDistance(Vector3 p)
    {
        float distanceFromAxis = p.Y < ArchHeight ? BayOffset(p) : new Vector2(BayOffset(p), p.Y - ArchHeight).Length();
        return distanceFromAxis - NicheHalfWidth;
    }

    /// <summary>
    /// A slanted frame, then curtains that hang in folds. The relief is never steep, because steep parts would look ragged from the side.
    /// </summary>
    static float Relief(Vector3 p) =>
        Math.Clamp(NicheDistance(p) * 1.3f, 0, 0.2f)
            + 0.08f * MathF.Sin(BayOffset(p) * 13) * Math.Clamp((NicheDistance(p) - 0.16f) * 4, 0, 1);

    static Vector3 Paint(Vector3 p, Theme theme)
    {
        bool isAboveStairs = p.Y > 2.75f;
        if (Stairway.IsWall(p) && isAboveStairs)
        {
            float outside = NicheDistance(p);
            if (outside > 0.16f) return Colour(theme.Wall);
            if (outside > -0.02f) return Colour(theme.Trim);
            // Rays of light behind the throne.
            var fromCentre = new Vector2(BayOffset(p), p.Y - 6.1f);
            float ray = MathF.Sin(MathF.Atan2(fromCentre.X, fromCentre.Y) * 14) > 0 ? 0.1f : 0;
            return Stairway.Luminous(Vector3.Lerp(Vector3.One, Colour(theme.Glow), Math.Clamp(fromCentre.Length() / 2.4f + ray, 0, 1)));
        }
        float x = MathF.Abs(p.X);
        if (x > CarpetHalfWidth + TrimWidth)
        {
            if (theme.IsCold && !stairs.IsRiser(p)) return Colour(0xFFFFFF);
            return Colour(GridDistance(p.X + 0.7f, 1.4f) < 0.015f || stairs.IsRiser(p) ? theme.Joint : theme.Stone);
        }
        if (x > CarpetHalfWidth) return Colour(theme.Trim);
        var velvet = Colour(theme.Velvet);
        if (stairs.IsRiser(p)) return velvet * 0.86f;
        return Stairway.EdgeDistance(p) < 0.05f ? Vector3.Lerp(velvet, Vector3.One, 0.16f) : velvet;
    }

    static Clay Throne(Theme theme)
    {
        var arm = Rod(new(0.92f, 1.25f, 0.1f), new(0.92f, 1.25f, 0.75f), 0.13f, 0.13f, 0)
            .Add(Ball(0.19f, 0).Move(0.92f, 1.27f, 0.82f))
            .Add(Rod(new(0.92f, 0.1f, 0.72f), new(0.92f, 1.2f, 0.72f), 0.1f, 0.1f, 0));
        // The page's title hides the upper end of the backrest.
        var back = Box(0.96f, 0.9f, 0.12f, 0.06f, 0).Add(Cylinder(0.96f, 0.12f, 0.06f, 0).Turn(90, 0, 0).Move(0, 0.9f, 0)).Move(0, 1.2f, -0.1f);
        var pad = Box(0.72f, 0.7f, 0.12f, 0.1f, theme.Velvet)
            .Add(Cylinder(0.72f, 0.12f, 0.1f, theme.Velvet).Turn(90, 0, 0).Move(0, 0.7f, 0))
            .Move(0, 1.3f, 0.02f);
        return theme.Metal(back.Add(arm.MirrorX()).Add(Box(1, 0.2f, 0.6f, 0.06f, 0).Move(0, 0.3f, 0.3f)))
            .Add(pad)
            .Add(Box(0.84f, 0.2f, 0.56f, 0.16f, theme.Velvet).Move(0, 0.72f, 0.34f));
    }

    static Clay ColumnFoot(Theme theme) =>
        Box(0.56f, 0.16f, 0.56f, 0.03f, theme.Stone).Move(0, 0.16f, 0)
            .Add(theme.Metal(Ring(0.42f, 0.1f, 0)).Move(0, 0.4f, 0));

    static Clay Lamp(Theme theme)
    {
        var stand = Cone(0.26f, 0.1f, 0.08f, 0.03f, 0).Move(0, 0.08f, 0)
            .Add(Rod(new(0, 0.1f, 0), new(0, 1.15f, 0), 0.045f, 0.045f, 0))
            .Add(Cone(0.07f, 0.2f, 0.06f, 0.02f, 0).Move(0, 1.2f, 0));
        // The bulb's paint is brighter than white, so it shines by itself, as with Stairway.Luminous.
        return theme.Metal(stand).Add(Ball(0.2f, 0).Paint(static (_, _) => new(2, 1.94f, 1.66f)).Move(0, 1.42f, 0));
    }
}
