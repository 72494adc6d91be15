namespace Tumbletray.Engine;

/// <summary>
/// Something that stands in a <see cref="ClayVista"/>: the ball of radius 1 around its recipe has this size there. It is turned as
/// <see cref="Clay.Turn"/> does.
/// </summary>
public readonly record struct VistaThing(Clay Clay, Vector3 Place, float Size, Vector3 Turn)
{
    /// <param name="turn">Around y.</param>
    public VistaThing(Clay clay, Vector3 place, float size = 1, float turn = 0) : this(clay, place, size, new Vector3(0, turn, 0)) { }

    /// <summary>Along its own axes; below zero it is mirrored.</summary>
    public Vector3 Stretch { get; init; } = Vector3.One;

    public Colour Tint { get; init; } = Colour.White;

    /// <summary>It throws no shadow.</summary>
    public bool IsLight { get; init; }

    /// <summary>A whole place that fills the cube around its ball.</summary>
    public bool IsPlace { get; init; }

    /// <summary>The same twice more on both sides, for windows wider than the page: every other one mirrored, so that they meet without a seam.</summary>
    public IEnumerable<VistaThing> InARow(float apart)
    {
        for (int i = -2; i <= 2; i++)
        {
            var mirrored = i % 2 == 0 ? Vector3.One : new(-1, 1, 1);
            yield return this with { Place = Place + new Vector3(i * apart, 0, 0), Stretch = Stretch * mirrored };
        }
    }
}

/// <summary>A point that the viewer sees.</summary>
/// <param name="Facing">Where its surface faces as the viewer sees it: x to the right, y up, z toward him.</param>
/// <param name="Open">How much of the sky reaches it, from 0 to 1; <paramref name="Sunlit"/> tells the same of the sun.</param>
/// <param name="Away">Its distance from the viewer.</param>
public readonly record struct VistaPoint(Vector3 Place, Vector3 Normal, Vector3 Facing, Vector3 Paint, float Open, float Sunlit, float Away)
{
    internal ClayVista.View.Look? Look { get; init; }

    /// <summary>What the sun and the sky make of it.</summary>
    public Vector3 Daylight => ClayLight.Shade(Paint, Facing, Open, Sunlit);

    /// <summary>How much of a lamp, a soft ball, reaches it.</summary>
    public float LitFrom(Vector3 lamp) => Look?.LitFrom(lamp) ?? 1;
}
