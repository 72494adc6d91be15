using static Tumbletray.Art.Dioramas;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>Three islands behind each other, with room for a chest on each. They are seen over a ship's side.</summary>
public static class VoyageBay
{
    const float FloorY = -0.62f;

    static readonly (Vector3 Position, float Radius)[] islands =
        [(new(-0.6f, 0, 0.52f), 0.3f), (new(0.1f, 0, 0.16f), 0.36f), (new(0.64f, 0, -0.62f), 0.34f)];

    public static readonly Sprite Landscape = Dioramas.CreateLandscape("voyage bay", Bay, Hull, Sky);

    /// <summary>Returns the position of a chest, from the middle of the page's upper edge. Islands are counted from 0.</summary>
    public static Vector2 ChestPosition(int island) => ToPage(islands[island].Position + new Vector3(0, 0.05f, 0), FloorY);

    /// <summary>The position of the crew's ship.</summary>
    public static readonly Vector2 ShipPosition = ToPage(new(-0.42f, 0, -0.66f), FloorY);

    static Colour Sky(Vector2 p)
    {
        float height = (p.Y - 110) / 430;
        return height < 0.4f ? Mix(0xFFF4CC, 0xA6E4FA, Math.Clamp(height / 0.4f, 0, 1))
            : Mix(0xA6E4FA, 0x4CB4F0, Math.Clamp((height - 0.4f) / 0.6f, 0, 1));
    }

    static Clay Bay() => Water()
        .Add(Combine(islands.Select(static island => Island(island.Radius).Move(island.Position.X, island.Position.Y, island.Position.Z))))
        .Add(PopUpScenes.Palm().Scale(0.62f).Turn(0, 200, 0).Move(0.92f, 0.02f, -0.66f))
        .Add(PopUpScenes.Palm().Scale(0.5f).Turn(0, 30, 0).Move(-0.92f, 0.02f, 0.4f))
        .Add(Thing("starfish", 0.06f, 0.4f, 0.05f, 0.26f))
        .Add(Thing("sailboat", 0.06f, 0.24f, 0, -0.96f, 20)).TiltToViewer(FloorY);

    /// <summary>The sea, which is brighter where it is shallow, with foam around the islands.</summary>
    static Clay Water()
    {
        var waves = Solid(0x2FA8DC, static p => p.Y + 0.008f * MathF.Sin(p.X * 21 + MathF.Sin(p.Z * 9) * 2) * MathF.Sin(p.Z * 17), distanceScale: 0.9f);
        return waves.Paint(static (p, old) =>
        {
            float shoreDistance = islands.Min(island =>
            {
                var offset = p - island.Position;
                return new Vector2(offset.X, offset.Z * 1.3f).Length() - island.Radius + 0.012f * MathF.Sin(Angle(offset) * 9);
            });
            if (shoreDistance < 0.03f) return Vector3.One;
            if (shoreDistance < 0.1f) return Colour(0x8CE8EA);
            bool isSparkling = MathF.Sin(p.Z * 34 + MathF.Sin(p.X * 9) * 1.6f) > 0.93f && MathF.Sin(p.X * 13 + p.Z * 5) > 0;
            return isSparkling ? Colour(0xA8E6F8) : Vector3.Lerp(old, Colour(0x1C8CCC), Math.Clamp(p.Z * 0.5f, 0, 0.6f));
        }).Intersect(Box(1.5f, 0.3f, 1.02f, 0, 0x1C7CBC));
    }

    static Clay Island(float radius) => Ellipsoid(radius, 0.07f, radius * 0.77f, 0xFFE3A0)
        .Paint(0xF2CC82, static p => MathF.Sin(p.X * 40 + MathF.Sin(p.Z * 30)) > 0.9f);

    /// <summary>The ship's side: painted planks with a wooden rail. On the page, the ranking is in front of it.</summary>
    static Clay Hull() => Box(1.5f, 1.02f, 0.1f, 0, 0x1F6FA6)
        .Paint(static (p, old) => GridDistance(p.Y + 0.1f, 0.22f) < 0.006f ? Colour(0x175A8A) : old)
        .Add(Rod(new(-1.5f, 0.98f, 0.1f), new(1.5f, 0.98f, 0.1f), 0.06f, 0.06f, 0xB8743C)
            .Paint(0xD49A5C, static p => MathF.Sin(p.Y * 60 + MathF.Sin(p.X * 5) * 2) > 0.5f));
}
