namespace Tumbletray.Engine;

/// <summary>
/// An object in a <see cref="ClayVista"/>. Its recipe fits into a sphere of radius 1, which is scaled by <paramref name="Size"/>. It is
/// rotated as by <see cref="Clay.Turn"/>.
/// </summary>
public readonly record struct VistaObject(Clay Clay, Vector3 Position, float Size, Vector3 Turn)
{
    /// <param name="turn">The rotation around y, in degrees.</param>
    public VistaObject(Clay clay, Vector3 position, float size = 1, float turn = 0) : this(clay, position, size, new Vector3(0, turn, 0)) { }

    /// <summary>The scale along its own axes. Negative values mirror it.</summary>
    public Vector3 Stretch { get; init; } = Vector3.One;

    public Colour Tint { get; init; } = Colour.White;

    public bool CastsNoShadow { get; init; }

    /// <summary>Whether its recipe fills the whole cube around the sphere, from -1 to 1 on each axis, as that of a room does.</summary>
    public bool FillsCube { get; init; }

    /// <summary>
    /// Returns this object and two copies on each side, for wide windows. Every other one is mirrored, so that they join without a seam.
    /// </summary>
    public IEnumerable<VistaObject> RepeatSideways(float distance)
    {
        for (int i = -2; i <= 2; i++)
        {
            var mirrored = i % 2 == 0 ? Vector3.One : new(-1, 1, 1);
            yield return this with { Position = Position + new Vector3(i * distance, 0, 0), Stretch = Stretch * mirrored };
        }
    }
}

/// <summary>A visible point of a landscape.</summary>
/// <param name="ViewNormal">The normal of its surface relative to the viewer: x to the right, y up, z toward the viewer.</param>
/// <param name="Paint">The colour of its surface before lighting. In a <see cref="LampLight"/>, values above 1 glow.</param>
/// <param name="SkyVisibility">How much of the sky reaches it, from 0 to 1; <paramref name="SunVisibility"/> is the same for the sun.</param>
/// <param name="Distance">Its distance from the viewer.</param>
public readonly record struct VistaPoint(
    Vector3 Position, Vector3 Normal, Vector3 ViewNormal, Vector3 Paint, float SkyVisibility, float SunVisibility, float Distance)
{
    internal ClayVista.Renderer.TileRenderer? Renderer { get; init; }

    /// <summary>Its colour in the light of sun and sky.</summary>
    public Vector3 Daylight => ClayLight.Shade(Paint, ViewNormal, SkyVisibility, SunVisibility);

    /// <summary>Returns how much of a lamp's light reaches it, from 0 to 1.</summary>
    public float LampVisibility(Vector3 lamp) => Renderer?.LampVisibility(lamp) ?? 1;
}
