namespace Tumbletray.Art;

/// <summary>A home with a square floor between two walls.</summary>
public abstract class SquareHome(IReadOnlyList<Node> contents, float zoom = 0.93f) : Home(new(Side / 2, 0.8f, Side / 2), zoom, contents)
{
    protected const float Side = 3.5f;

    const float StripWidth = 0.5f, BoardLength = Side / 3, BoardWidth = 0.25f;

    /// <summary>Makes the left wall brighter, because the light comes from the left and only grazes it.</summary>
    protected static readonly Colour LeftWallTint = new(1.12f, 1.11f, 1.08f);

    /// <summary>Both walls, made of strips half a unit wide.</summary>
    protected static IEnumerable<Node> Walls(string wall, string? post = null)
    {
        if (post is not null) yield return Put(post, -0.06f, 0, -0.06f);
        for (float at = StripWidth / 2; at < Side; at += StripWidth)
        {
            yield return Put(wall, at, 0, 0);
            var left = Put(wall, Point(0, 0, at), turn: 90, tint: LeftWallTint);
            // The left wall casts no shadow, because each strip would darken a wedge of the next one.
            foreach (var model in left.Descendants<Model>()) model.CastsShadow = false;
            yield return left;
        }
    }

    /// <summary>
    /// Rows of floorboards along the right wall, with staggered joints. Old boards are a little crooked, and some are missing.
    /// </summary>
    protected static IEnumerable<Node> Boards(Colour wood, bool isOld = false)
    {
        for (int row = 0; row < Side / BoardWidth; row++)
            for (float x = row % 2 * -BoardLength / 2; x < Side - 0.01f; x += BoardLength)
            {
                float from = MathF.Max(x, 0), to = MathF.Min(x + BoardLength, Side);
                // Looks random, but is the same each time.
                int variant = row * 5 + (int)(x * 4);
                if (isOld && variant % 17 == 11) continue;
                float shade = isOld ? 0.84f + variant * 3 % 7 * 0.035f : 0.94f + variant % 7 * 0.012f;
                yield return Put("board", Point((from + to) / 2, -0.05f, (row + 0.5f) * BoardWidth),
                    turn: isOld ? variant % 3 - 1 : 0, stretch: new((to - from) / BoardLength, 1, 1), tint: Shade(wood, shade));
            }
    }

    static Colour Shade(Colour colour, float light) => new(colour.R * light, colour.G * light, colour.B * light);

    /// <summary>Square tiles in two colours.</summary>
    protected static IEnumerable<Node> Tiles(Colour even, Colour odd, bool isOld = false)
    {
        // An odd number, so that the colours alternate along both walls
        const int tilesPerSide = 7;
        const float size = Side / tilesPerSide;
        for (int i = 0; i < tilesPerSide * tilesPerSide; i++)
        {
            int variant = i * 7 % 11;
            if (isOld && variant == 5) continue;
            var position = Point((i % tilesPerSide + 0.5f) * size, -0.03f - (isOld ? variant * 0.002f : 0), (i / tilesPerSide + 0.5f) * size);
            float shade = isOld ? 0.84f + variant * 0.016f : 0.98f + variant * 0.004f;
            yield return Put("tile", position, turn: isOld ? variant % 5 - 2 : 0, tint: Shade(i % 2 == 0 ? even : odd, shade));
        }
    }

    /// <summary>Plants along the two front edges.</summary>
    protected static IEnumerable<Node> EdgePlants(string common, string rare)
    {
        for (int i = 0; i < 12; i++)
        {
            float at = 0.1f + i * 0.3f + i * 5 % 3 * 0.04f; // slightly irregular
            yield return Put(i % 3 == 1 ? rare : common, at, -0.1f, Side + 0.12f, i * 40);
            yield return Put(i % 4 == 2 ? rare : common, Side + 0.12f, -0.1f, at, i * 50);
        }
    }

    /// <summary>
    /// The crown of a tree behind the house, made of balls of leaves. Each is turned differently, so that they don't look alike.
    /// </summary>
    protected static IEnumerable<Node> TreeCrown(float x, float z, params (float X, float Y, float Z, float Size, uint Colour)[] balls) =>
        balls.Select(ball => Put("leaves", Point(x + ball.X, ball.Y, z + ball.Z), turn: ball.X * 200, stretch: new(ball.Size), tint: (int)ball.Colour));
}
