namespace Tumbletray.Engine;

/// <summary>
/// A thing in a <see cref="ClayVista"/>. Its recipe fits into a sphere of radius 1, which is scaled by <paramref name="Size"/>. It is
/// rotated as by <see cref="Clay.Turn"/>.
/// </summary>
public readonly record struct VistaThing(Clay Clay, Vector3 Place, float Size, Vector3 Turn)
{
    /// <param name="turn">The rotation around y, in degrees.</param>
    public VistaThing(Clay clay, Vector3 place, float size = 1, float turn = 0) : this(clay, place, size, new Vector3(0, turn, 0)) { }

    /// <summary>The scale along its own axes. Negative values mirror it.</summary>
    public Vector3 Stretch { get; init; } = Vector3.One;

    public Colour Tint { get; init; } = Colour.White;

    /// <summary>Whether it casts no shadow.</summary>
    public bool IsLight { get; init; }

    /// <summary>Whether it is a whole place that fills the cube around its sphere.</summary>
    public bool IsPlace { get; init; }

    /// <summary>
    /// Returns this thing and two copies on each side, for windows wider than the page. Every other one is mirrored, so that they join
    /// without a seam.
    /// </summary>
    public IEnumerable<VistaThing> InARow(float apart)
    {
        for (int i = -2; i <= 2; i++)
        {
            var mirrored = i % 2 == 0 ? Vector3.One : new(-1, 1, 1);
            yield return this with { Place = Place + new Vector3(i * apart, 0, 0), Stretch = Stretch * mirrored };
        }
    }
}

/// <summary>A visible point of a landscape.</summary>
/// <param name="Facing">The normal of its surface relative to the viewer: x to the right, y up, z toward the viewer.</param>
/// <param name="Open">How much of the sky reaches it, from 0 to 1; <paramref name="Sunlit"/> is the same for the sun.</param>
/// <param name="Away">Its distance from the viewer.</param>
public readonly record struct VistaPoint(Vector3 Place, Vector3 Normal, Vector3 Facing, Vector3 Paint, float Open, float Sunlit, float Away)
{
    internal ClayVista.View.Look? Look { get; init; }

    /// <summary>Its colour in the light of sun and sky.</summary>
    public Vector3 Daylight => ClayLight.Shade(Paint, Facing, Open, Sunlit);

    /// <summary>Returns how much of a lamp's light reaches it, from 0 to 1.</summary>
    public float LitFrom(Vector3 lamp) => Look?.LitFrom(lamp) ?? 1;
}
