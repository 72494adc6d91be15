namespace Tumbletray.Art;

/// <summary>
/// Landscapes for pages with a diorama at the top: a small place of clay, seen from the front. The diorama is a square as wide as the page.
/// A wall or cloth below it continues to the page's lower edge. In a diorama's recipe, the floor is at y = 0, z points towards the viewer,
/// and 1 is half the page's width.
/// </summary>
static class Dioramas
{
    /// <summary>
    /// The angle above the floor from which dioramas are seen, in degrees. The camera itself looks straight ahead, so each diorama is tilted by
    /// this angle.
    /// </summary>
    const float CameraAngle = 24;

    /// <summary>The distance from the middle of the picture up to the middle of the diorama.</summary>
    const float DioramaY = 720;

    /// <summary>Half the height of the picture.</summary>
    const float HalfHeight = 1260;

    /// <summary>The length of 1 in a recipe, in interface units.</summary>
    public const float UnitSize = 540;

    /// <param name="lowerPart">Creates the wall or cloth below the diorama.</param>
    /// <param name="sky">Returns the colour behind the diorama at a point, in units from the diorama's middle.</param>
    /// <param name="lowerPartZ">How far the lower part is in front of the diorama.</param>
    /// <param name="neighbour">Creates the diorama that wide windows show on both sides of the page. By default, the middle one is
    /// repeated. Every other copy is mirrored, so its edges have to match those of the middle one.</param>
    /// <param name="leftNeighbour">Creates the diorama on the left, if it differs from the one on the right. Then neither is mirrored.</param>
    public static Sprite CreateLandscape(string name, Func<Clay> diorama, Func<Clay> lowerPart, Func<Vector2, Colour> sky, float lowerPartZ = 1.1f,
        Func<Clay>? neighbour = null, Func<Clay>? leftNeighbour = null) => Things.SpriteOfVista(name, new(elevation: 0, UnitSize)
    {
        Shift = new(0, DioramaY), Sky = p => sky(p - new Vector2(0, DioramaY)),
        Objects = () =>
        [
            .. diorama().RepeatSideways(neighbour: neighbour?.Invoke(), leftNeighbour: leftNeighbour?.Invoke()),
            // Two copies, one below the other, reach the page's lower edge. The upper one is in front where they overlap.
            .. lowerPart().RepeatSideways(y: -2, z: lowerPartZ), .. lowerPart().RepeatSideways(y: -4, z: lowerPartZ * 0.9f),
        ],
    });

    /// <summary>
    /// Returns a diorama in the middle of the page and its neighbours on both sides, which only wide windows show. Without
    /// <paramref name="neighbour"/>, the neighbours are copies of the middle one.
    /// </summary>
    public static IEnumerable<VistaObject> RepeatSideways(this Clay diorama, float y = 0, float z = 0, Clay? neighbour = null, Clay? leftNeighbour = null)
    {
        var middle = new VistaObject(diorama, new(0, y, z)) { FillsCube = true };
        return middle.RepeatSideways(distance: 2).Select(copy =>
        {
            if (copy.Position.X == 0 || neighbour is null) return copy;
            if (leftNeighbour is null) return copy with { Clay = neighbour };
            var clay = copy.Position.X < 0 ? leftNeighbour : neighbour;
            // A negative stretch would mirror it.
            return copy with { Clay = clay, Stretch = Vector3.One };
        });
    }

    /// <summary>Tilts a diorama towards the viewer and moves it up.</summary>
    public static Clay TiltToViewer(this Clay diorama, float up) => diorama.Turn(CameraAngle, 0, 0).Move(0, up, 0);

    /// <summary>Converts a position in a diorama to interface units from the middle of the page's upper edge.</summary>
    /// <param name="up">How far <see cref="TiltToViewer"/> has moved the diorama up.</param>
    public static Vector2 ToPage(Vector3 position, float up)
    {
        var projected = Project(position, CameraAngle);
        return new Vector2(projected.X, projected.Y + up) * UnitSize + new Vector2(0, DioramaY - HalfHeight);
    }

    /// <summary>
    /// Returns where a point appears to a viewer who looks down at this angle in degrees. x is the distance to the right, y the height.
    /// </summary>
    public static Vector2 Project(Vector3 position, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(position.X, position.Y * cos - position.Z * sin);
    }

    /// <summary>A thing from the catalogue in this size, with its foot on the floor.</summary>
    /// <param name="footDepth">The distance from the thing's centre down to its foot. Null for the usual one.</param>
    public static Clay Thing(string name, float size, float x, float y, float z, float turn = 0, float? footDepth = null) =>
        Things.RecipeOf(name).Move(0, footDepth ?? Things.FootDepth(name), 0).Scale(size).Turn(0, turn, 0).Move(x, y, z);
}
