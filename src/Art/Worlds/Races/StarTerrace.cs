using static Tumbletray.Art.Dioramas;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>A terrace under the stars on which a cup is awarded. The cup stands on three round steps, between columns and velvet.</summary>
public static class StarTerrace
{
    const float FloorY = -0.62f, BackZ = -0.5f, CupZ = 0.1f;

    public static readonly Sprite Landscape = Dioramas.CreateLandscape("star hall",
        static () => Terrace(isMiddle: true), Wall, Sky, neighbour: static () => Terrace(isMiddle: false));

    /// <summary>The position of the cup's foot, from the middle of the page's upper edge.</summary>
    public static readonly Vector2 CupPosition = ToPage(new(0, 0.26f, CupZ), FloorY);

    /// <summary>The cup's light spreads into the night.</summary>
    static Colour Sky(Vector2 p)
    {
        var offset = p - new Vector2(0, 60); // from the middle of the light
        float distance = offset.Length() / UnitSize;
        float ray = MathF.Sin(MathF.Atan2(offset.X, offset.Y) * 16) > 0 ? 0.12f : 0;
        var night = Mix(Mix(0xA8A0FF, 0x4C50D0, Math.Clamp(distance * 1.5f + ray, 0, 1)), 0x1C2478, Math.Clamp(distance - 0.5f, 0, 1));
        var (starDistance, brightness) = Noise.StarInSquareOf(p, 70);
        return Mix(night, 0xFFF8D8, Math.Clamp(1 + 4.5f * brightness - starDistance, 0, 1) * Math.Clamp(distance * 2 - 0.6f, 0, 0.9f));
    }

    /// <param name="isMiddle">Whether to build the part with the steps for the cup. Wide windows show parts without them on both sides.</param>
    static Clay Terrace(bool isMiddle)
    {
        var column = Cylinder(0.075f, 0.36f, 0.01f, 0xFFFFFF).Paint(0xD4DAF8, static p => MathF.Sin(Angle(p) * 9) > 0.2f).Move(0, 0.38f, 0)
            .Add(Box(0.11f, 0.03f, 0.11f, 0.014f, 0).Gold().Move(0, 0.76f, 0))
            .Add(Box(0.11f, 0.035f, 0.11f, 0.014f, 0).Gold().Move(0, 0.035f, 0));
        var swag = Ring(0.2f, 0.04f, 0x8A5CF0).Turn(90, 0, 0).Intersect(Box(0.3f, 0.2f, 0.2f, 0, 0x8A5CF0).Move(0, -0.2f, 0)).Stretch(1, 0.7f, 1);
        var floor = Box(1.5f, 0.1f, 1, 0.01f, 0xDDE3FF).Paint(static (p, old) =>
        {
            if (p.Y < 0.09f) return Colour(0x5468C4);
            // Adding 20 keeps the remainder from being negative.
            bool isDarkTile = (MathF.Floor(p.X / 0.25f + 20) + MathF.Floor(p.Z / 0.25f + 20)) % 2 == 0;
            return isDarkTile ? Colour(0xC6CFFA) : old;
        });
        var terrace = Combine(new[] { -1, -0.5f, 0.5f, 1 }.Select(x => column.Move(x, 0, BackZ)))
            .Add(Combine(new[] { -0.75f, 0.75f }.Select(x => swag.Move(x, 0.72f, BackZ + 0.04f))))
            .Add(floor.Move(0, -0.1f, 0));
        var steps = Cylinder(0.5f, 0.04f, 0.02f, 0x6478D8)
            .Add(Cylinder(0.4f, 0.045f, 0.02f, 0xF0F3FF).Move(0, 0.085f, 0))
            .Add(Cylinder(0.3f, 0.045f, 0.02f, 0).Gold().Move(0, 0.17f, 0))
            .Add(Cylinder(0.27f, 0.02f, 0.01f, 0x8A5CF0).Move(0, 0.21f, 0));
        terrace = isMiddle
            ? terrace.Add(steps.Move(0, 0.02f, CupZ))
                .Add(Thing("starfriend", 0.2f, -0.72f, 0, 0.1f, 16)).Add(Thing("starfriend", 0.2f, 0.72f, 0, 0.1f, -16))
            : terrace.Add(column.Move(0, 0, BackZ))
                .Add(swag.Move(-0.25f, 0.72f, BackZ + 0.04f)).Add(swag.Move(0.25f, 0.72f, BackZ + 0.04f));
        return terrace.TiltToViewer(FloorY);
    }

    /// <summary>The wall below the terrace: plain panels with a star in each.</summary>
    static Clay Wall()
    {
        var panel = Box(0.4f, 0.46f, 0.06f, 0.02f, 0x3A46AC).Cut(Box(0.34f, 0.4f, 0.04f, 0.03f, 0x323C9C).Move(0, 0, 0.06f), 0.02f);
        return Box(1.5f, 1.02f, 0.1f, 0, 0x262E84).Move(0, 0, -0.1f)
            .Add(Combine(new[] { -0.82f, 0, 0.82f }.SelectMany(x => new[] { -0.54f, 0.54f }.Select(y => panel.Move(x, y, 0)))))
            .Add(Box(1.5f, 0.03f, 0.1f, 0.02f, 0).Gold().Move(0, 1, 0));
    }
}
