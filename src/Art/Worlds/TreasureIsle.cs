/*
 * Builds an island scene as one clay vista, from which the landscape sprite is made. Isle, Pier
 * and Sea place the pieces, Water paints the ground around them, and TreasurePosition projects a
 * point on the island through the same vista, so it follows changes to the camera. Z falls towards
 * the horizon, and the pier runs from near the island towards the viewer.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>A small island in a bay. A pier as wide as the page leads to it, and the page's offers lie on its planks.</summary>
public static class TreasureIsle
{
    const uint Plank = 0xE0A260, Post = 0x9A6238, Sand = 0xF2D294;

    /// <summary>
    /// The pier starts at ShoreZ. Its half-width sets the planks' length, their nails and the
    /// posts' positions.
    /// </summary>
    const float ShoreZ = -1.5f, HorizonZ = -6.6f, PierHalfWidth = 2.36f;

    static readonly SceneryPiece
        island = new(static () => Ellipsoid(1, 0.2f, 0.56f, Sand).Blend(Ellipsoid(0.62f, 0.32f, 0.34f, 0x8CD45C).Move(0, 0.02f, -0.1f), 0.05f), 1.05f),
        foam = new(static () => Ring(1, 0.045f, 0xFFFFFF).Stretch(1, 0.5f, 0.58f), 1.1f),
        plank = new(static () => Box(PierHalfWidth, 0.06f, 0.19f, 0.05f, Plank)
            .Add(Ball(0.035f, Post).Move(PierHalfWidth - 0.16f, 0.06f, 0.06f).MirrorX()), PierHalfWidth + 0.1f),
        post = new(static () => Cylinder(0.15f, 0.5f, 0.05f, Post).Add(Cylinder(0.165f, 0.05f, 0.03f, 0xF4E4C0).Move(0, 0.3f, 0)), 0.6f),
        stone = new(static () => Ellipsoid(0.3f, 0.2f, 0.26f, 0xA8B6CC), 0.32f),
        palm = new(Palm, Radius: 1.5f, CentreHeight: 1), hammock = LighthouseFurniture.All["palmhammock"], shell = LighthouseFurniture.All["beachshell"];

    /// <summary>
    /// The water's surface is at Y = -0.2, and beyond HorizonZ the sky begins.
    /// </summary>
    static readonly ClayVista vista = new(elevation: 30, RectNode.UnitsPerWorld)
    {
        Objects = static () => [.. Isle(), .. Pier(), .. Sea()],
        Ground = Solid(0x38BCD8, static p => MathF.Max(p.Y + 0.2f, HorizonZ - p.Z)).Paint(Water),
        Sky = PaintedSkies.WithSun(0x4CC0F4, 0xFFF0C8, 0xFFF8D0, sunY: 620),
    };

    /// <summary>
    /// Must stay below the vista, which has to be initialised first.
    /// </summary>
    public static readonly Sprite Landscape = Things.SpriteOfVista("treasure isle", vista);

    /// <summary>The position of the treasure, from the page's middle.</summary>
    public static Vector2 TreasurePosition => vista.ToPicture(new(0, 0.4f, -2.8f));

    /// <summary>Lighter where the water is shallow, with curved lines of light.</summary>
    static Vector3 Water(Vector3 p, Vector3 deepColour)
    {
        // Measures in ellipses around the island's centre at Z = -3.3. The value is 1 at 3.3 units
        // to the side, but at only 2 units in front or behind.
        float distance = new Vector2(p.X / 3.3f, (p.Z + 3.3f) / 2).Length();
        float ripple = MathF.Sin(p.Z * 5 + MathF.Sin(p.X * 2.1f) * 1.3f + MathF.Sin(p.X * 0.8f + 1) * 2);
        // Stays shallow up to a distance of 0.75 and is fully deep from 1.375. To the side, that
        // is from X = 2.5, where the beach meets the water, to about 4.5.
        var water = Vector3.Lerp(Colour(0x8CECDC), deepColour, Math.Clamp(distance * 1.6f - 1.2f, 0, 1));
        // The sine is above 0.94 for about a ninth of each wave, so the lines of light are thin.
        return ripple > 0.94f ? Vector3.Lerp(water, Vector3.One, 0.35f) : water;
    }

    /// <summary>
    /// The foam ring shares the island's centre at water level, and its larger scale makes it show
    /// around the beach.
    /// </summary>
    static IEnumerable<VistaObject> Isle() =>
    [
        island.At(new(0, -0.2f, -3.3f), 2.5f), foam.At(new(0, -0.2f, -3.3f), 2.62f),
        palm.At(new(-1.6f, 0.2f, -3.6f), 0.95f, new(0, 160, 0)), palm.At(new(1.7f, 0.2f, -3.7f), 0.8f, new(0, 20, 0)),
        hammock.At(new(1.72f, 0.2f, -3.15f), 0.66f, new(0, 20, 0)),
        stone.At(new(-1.9f, 0, -2.6f)), stone.At(new(2.1f, 0, -2.8f), 0.8f), shell.At(new(1.2f, 0.1f, -2.4f), 1.6f, new(0, 30, 0)),
    ];

    /// <summary>
    /// Leaves and nuts are repeated around the Y axis first and then moved to the trunk's end.
    /// Moved first, they would circle the trunk's foot. If the last point of the tube changes, both
    /// moves must follow.
    /// </summary>
    static Clay Palm() =>
        Tube(0xB88450, 0.1f, new(0, 0, 0), new(0.04f, 0.7f, 0), new(0.16f, 1.3f, 0), new(0.36f, 1.8f, 0))
            .Paint(0x9A6A3C, static p => MathF.Sin(p.Y * 26) > 0.5f)
            .Add(Parts.Leaf(1, 0.4f, 0x58C04C).Turn(0, 0, -14).RepeatAround(7).Move(0.36f, 1.82f, 0))
            .Add(Ball(0.12f, 0x7E4A28).Move(0.1f, 0, 0.06f).RepeatAround(3).Move(0.36f, 1.72f, 0));

    static IEnumerable<VistaObject> Pier()
    {
        // Planks are 0.38 deep, so steps of 0.41 leave narrow gaps.
        for (float z = ShoreZ; z < 12.5f; z += 0.41f)
        {
            // Turn and tint come from Z, so planks look irregular but the same in each drawing.
            // The turn stays within 0.6 degrees.
            yield return plank.At(new(0, 0.16f, z), 1, new(0, MathF.Sin(z * 5) * 0.6f, 0)) with
            {
                Tint = Engine.Colour.Mix(0xFFFFFF, 0xE8C8A8, 0.5f + 0.5f * MathF.Sin(z * 9)),
            };
        }
        // Posts reach from -0.3 to 0.7, so their feet are under water and their heads above the
        // planks.
        for (float z = ShoreZ + 0.2f; z < 12.5f; z += 2.2f)
            for (int side = -1; side <= 1; side += 2) yield return post.At(new(side * PierHalfWidth, 0.2f, z));
    }

    /// <summary>Boats, and neighbouring islands for wide windows.</summary>
    static IEnumerable<VistaObject> Sea()
    {
        var boat = ClayModels.All["sailboat"];
        yield return new(boat, new(-2, 0.2f, -5.6f), 0.4f, 30);
        yield return new(boat, new(5, 0.3f, -4.6f), 0.6f, -20);
        yield return new(boat, new(-5.4f, 0.3f, -3.6f), 0.6f, 20);
        // The palms' feet at 0.1 are inside these islands, whose green tops are at about 0.34 and
        // 0.41, so no trunk floats.
        yield return island.At(new(9, -0.2f, -4), 1.6f);
        yield return palm.At(new(9, 0.1f, -4), 1.3f);
        yield return island.At(new(-9, -0.2f, -2), 1.8f);
        yield return palm.At(new(-9, 0.1f, -2), 1.4f);
    }
}
