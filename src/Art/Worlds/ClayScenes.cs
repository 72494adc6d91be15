namespace Tumbletray.Art;

/// <summary>
/// Clay places that hang from a page's upper edge, seen from the front. The stage is as wide and as high as the page is wide, and below it
/// is whatever it stands on. In a recipe, the floor is at y = 0, z points towards the viewer, and 1 is half the screen's width.
/// </summary>
static class ClayScenes
{
    /// <summary>
    /// The camera's angle in degrees. It is chosen so that a floor within a recipe's cube reaches from the front of the picture to its
    /// back.
    /// </summary>
    const float CameraAngle = 24;

    /// <summary>The distance from the middle of the picture up to the middle of the stage.</summary>
    const float StageY = 720;

    /// <summary>Half the picture's height, and the units that 1 in a recipe takes.</summary>
    const float HalfHeight = 1260, Unit = 540;

    /// <param name="sky">Returns the colour behind the stage at a point, in units from the stage's middle.</param>
    /// <param name="front">How far in front of the stage the part below it is.</param>
    /// <param name="beside">Creates the place that wide windows show on both sides of the stage, where the page has no content. By default,
    /// the stage itself is repeated. It is mirrored, so its edges have to match those of the stage.</param>
    /// <param name="left">Creates the place on the left, if it differs from the one on the right. Then neither is mirrored.</param>
    public static Sprite Landscape(string name, Func<Clay> stage, Func<Clay> below, Func<Vector2, Colour> sky, float front = 1.1f,
        Func<Clay>? beside = null, Func<Clay>? left = null) => Things.Landscape(name, new(elevation: 0, Unit)
    {
        Shift = new(0, StageY), Sky = p => sky(p - new Vector2(0, StageY)),
        Objects = () =>
        [
            .. stage().RepeatSideways(beside: beside?.Invoke(), left: left?.Invoke()),
            .. below().RepeatSideways(-2, front), .. below().RepeatSideways(-4, front * 0.9f),
        ],
    });

    /// <summary>
    /// A place in the middle of the page, and on both sides, for wide windows, either the same place or what lies beside it.
    /// </summary>
    public static IEnumerable<VistaObject> RepeatSideways(this Clay scene, float y = 0, float z = 0, Clay? beside = null, Clay? left = null)
    {
        var middle = new VistaObject(scene, new(0, y, z)) { FillsCube = true };
        return middle.RepeatSideways(2).Select(copy =>
        {
            if (copy.Position.X == 0 || beside is null) return copy;
            if (left is null) return copy with { Clay = beside };
            return copy with { Clay = copy.Position.X < 0 ? left : beside, Stretch = Vector3.One };
        });
    }

    /// <summary>Tilts a place towards the viewer and moves it up.</summary>
    public static Clay TiltToViewer(this Clay scene, float up) => scene.Turn(CameraAngle, 0, 0).Move(0, up, 0);

    /// <summary>Returns the position of a point of such a recipe, from the middle of the page's upper edge.</summary>
    /// <param name="up">As for <see cref="TiltToViewer"/>.</param>
    public static Vector2 ToPage(Vector3 position, float up)
    {
        var projected = Project(position, CameraAngle);
        return new Vector2(projected.X, projected.Y + up) * Unit + new Vector2(0, StageY - HalfHeight);
    }

    /// <summary>
    /// Returns where a point appears to a viewer who looks down at this angle in degrees: how far to the right, and how high.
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
