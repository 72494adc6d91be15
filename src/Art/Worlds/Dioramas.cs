namespace Tumbletray.Art;

/// <summary>
/// Landscapes for pages with a diorama at the top: a small place of clay, seen from the front. The diorama is a square as wide as the page.
/// A wall or cloth below it continues to the page's lower edge. In a diorama's recipe, the floor is at y = 0, z points towards the viewer,
/// and 1 is half the page's width.
/// </summary>
static class Dioramas
{
    /// <summary>
    /// The camera's angle above the floor, in degrees. At this angle, a floor that fits into a recipe's cube reaches from the front of the
    /// diorama to its back.
    /// </summary>
    const float CameraAngle = 24;

    /// <summary>The distance from the middle of the picture up to the middle of the diorama.</summary>
    const float DioramaY = 720;

    /// <summary>Half the picture's height, and the size in interface units of 1 in a recipe.</summary>
    const float HalfHeight = 1260, Unit = 540;

    /// <param name="below">Creates the wall or cloth below the diorama.</param>
    /// <param name="sky">Returns the colour behind the diorama at a point, in units from the diorama's middle.</param>
    /// <param name="front">How far the part below is in front of the diorama.</param>
    /// <param name="beside">Creates the diorama that wide windows show on both sides of the page. By default, the middle one is repeated.
    /// Every other copy is mirrored, so its edges have to match those of the middle one.</param>
    /// <param name="left">Creates the diorama on the left, if it differs from the one on the right. Then neither is mirrored.</param>
    public static Sprite CreateLandscape(string name, Func<Clay> diorama, Func<Clay> below, Func<Vector2, Colour> sky, float front = 1.1f,
        Func<Clay>? beside = null, Func<Clay>? left = null) => Things.SpriteOfVista(name, new(elevation: 0, Unit)
    {
        Shift = new(0, DioramaY), Sky = p => sky(p - new Vector2(0, DioramaY)),
        Objects = () =>
        [
            .. diorama().RepeatSideways(beside: beside?.Invoke(), left: left?.Invoke()),
            .. below().RepeatSideways(-2, front), .. below().RepeatSideways(-4, front * 0.9f),
        ],
    });

    /// <summary>
    /// Returns a diorama in the middle of the page and its neighbours on both sides, which only wide windows show. Without
    /// <paramref name="beside"/>, the neighbours are copies of the middle one.
    /// </summary>
    public static IEnumerable<VistaObject> RepeatSideways(this Clay diorama, float y = 0, float z = 0, Clay? beside = null, Clay? left = null)
    {
        var middle = new VistaObject(diorama, new(0, y, z)) { FillsCube = true };
        return middle.RepeatSideways(2).Select(copy =>
        {
            if (copy.Position.X == 0 || beside is null) return copy;
            if (left is null) return copy with { Clay = beside };
            return copy with { Clay = copy.Position.X < 0 ? left : beside, Stretch = Vector3.One };
        });
    }

    /// <summary>Tilts a diorama towards the viewer and moves it up.</summary>
    public static Clay TiltToViewer(this Clay diorama, float up) => diorama.Turn(CameraAngle, 0, 0).Move(0, up, 0);

    /// <summary>Converts a position in a diorama to interface units from the middle of the page's upper edge.</summary>
    /// <param name="up">How far <see cref="TiltToViewer"/> has moved the diorama up.</param>
    public static Vector2 ToPage(Vector3 position, float up)
    {
        var projected = Project(position, CameraAngle);
        return new Vector2(projected.X, projected.Y + up) * Unit + new Vector2(0, DioramaY - HalfHeight);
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
