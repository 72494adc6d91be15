namespace Tumbletray.Art;

/// <summary>
/// Places of clay that hang from a page's upper edge, seen from the front: a stage as wide and as high as the page is wide, and below it
/// what it stands on. A recipe's floor lies at y = 0 with z toward the viewer; 1 is half the screen's width.
/// </summary>
static class ClayScenes
{
    /// <summary>Floors reach from the front of the picture to its back within the cube that a recipe fills.</summary>
    const float Above = 24;

    /// <summary>The middle of the stage from that of the picture.</summary>
    const float High = 720;

    /// <summary>Of the picture's height, and what a recipe's 1 takes.</summary>
    const float Half = 1260, Unit = 540;

    /// <param name="sky">By the place on the stage, in units from its middle.</param>
    /// <param name="front">So far in front of the stage is what lies below it.</param>
    /// <param name="beside">
    /// What a wide window shows on both sides of the stage, where nothing of the page takes place; without it the stage itself is seen
    /// again. It is mirrored: its edges are to be those of the stage.
    /// </param>
    /// <param name="left">What stands on the left, if that differs. Then neither is mirrored.</param>
    public static Sprite Landscape(string name, Func<Clay> stage, Func<Clay> below, Func<Vector2, Colour> sky, float front = 1.1f,
        Func<Clay>? beside = null, Func<Clay>? left = null) => Things.Landscape(name, new(above: 0, Unit)
    {
        Shift = new(0, High), Sky = p => sky(p - new Vector2(0, High)),
        Things = () =>
        [
            .. stage().InARow(beside: beside?.Invoke(), left: left?.Invoke()),
            .. below().InARow(-2, front), .. below().InARow(-4, front * 0.9f),
        ],
    });

    /// <summary>A whole place in the middle of the page, and it or what lies beside it on both sides for wide windows.</summary>
    public static IEnumerable<VistaThing> InARow(this Clay place, float y = 0, float z = 0, Clay? beside = null, Clay? left = null)
    {
        var middle = new VistaThing(place, new(0, y, z)) { IsPlace = true };
        return middle.InARow(2).Select(thing => thing.Place.X == 0 || beside is null ? thing
            : left is null ? thing with { Clay = beside }
            : thing with { Clay = thing.Place.X < 0 ? left : beside, Stretch = Vector3.One });
    }

    /// <summary>Tilts a place toward the viewer and moves it up by so much.</summary>
    public static Clay FromAbove(this Clay place, float up) => place.Turn(Above, 0, 0).Move(0, up, 0);

    /// <summary>Where a place in such a recipe appears, from the middle of the page's upper edge.</summary>
    /// <param name="up">As for <see cref="FromAbove"/>.</param>
    public static Vector2 ToPage(Vector3 place, float up)
    {
        var seen = Seen(place, Above);
        return new Vector2(seen.X, seen.Y + up) * Unit + new Vector2(0, High - Half);
    }

    /// <summary>How far to the right and how high a place appears to somebody who looks down by so many degrees.</summary>
    public static Vector2 Seen(Vector3 place, float above)
    {
        var (sin, cos) = MathF.SinCos(above * MathF.PI / 180);
        return new(place.X, place.Y * cos - place.Z * sin);
    }

    /// <summary>A thing from the catalogue, so large and with its foot on the floor.</summary>
    public static Clay Thing(string name, float size, float x, float y, float z, float turn = 0, float? foot = null) =>
        Things.Model(name).Move(0, -(foot ?? -Things.FootOf(name)), 0).Scale(size).Turn(0, turn, 0).Move(x, y, z);
}
