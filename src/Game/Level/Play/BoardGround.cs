namespace Tumbletray.Game;

/// <summary>
/// The ground of a board: flat in the middle and rising toward the walls. Objects roll together on it, so the heap is deepest in the middle
/// and closes up as it gets smaller. A steeper ground buries more of them.
/// </summary>
sealed class BoardGround : Node
{
    /// <summary>
    /// How far the slopes go on behind the walls, as a fraction of their length. The near wall leans away from its slope. On the steepest
    /// board, objects would fall into a gap between the two if the slope were shorter.
    /// </summary>
    const float SlopeExtension = 0.8f;

    /// <summary>The same for the ground that receives shadows. It ends sooner, hidden by the tray.</summary>
    const float ShadowExtension = 0.62f;

    /// <summary>How far the slopes reach into the board, as fractions of its width and depth.</summary>
    static readonly Vector2 reach = new(0.45f, 0.42f);

    static readonly ClayModel shadowMesh = CreateShadowMesh();

    readonly ShadowPlane shadows = new(Vector2.One) { Shape = shadowMesh };
    readonly Node slopes = new("Slopes");
    Colour shadowColour;
    float rise;

    public BoardGround() : base("BoardGround") => Children = [new Node("Ground") { Layer = Board.ObjectLayer, Components = [shadows] }, slopes];

    public Colour ShadowColour
    {
        set => shadows.ShadowColour = shadowColour = value;
    }

    /// <summary>Fades the shadows in. While objects are still high in the air, the ground's edge would cut their shadows off.</summary>
    public void FadeInShadows(float seconds) => this.TweenNumber(0, 1, seconds, progress => shadows.ShadowColour = shadowColour.Fade(progress), Ease.InQuart);

    /// <param name="size">The width and depth between the walls.</param>
    /// <param name="rise">The ground's height at the walls.</param>
    public void Fit(Vector2 size, float rise)
    {
        this.rise = rise;
        shadows.Size = size;
        shadows.Node.Scale = new(1, rise, 1);
        slopes.Children =
        [
            .. from side in (float[])[-1, 1] select CreateSlope(side * Vector3.UnitX, size.X, reach.X, size.Y),
            .. from side in (float[])[-1, 1] select CreateSlope(side * Vector3.UnitZ, size.Y, reach.Y, size.X),
        ];
    }

    /// <summary>Returns the ground's height at a point, given from its middle.</summary>
    public float HeightAt(Vector2 position)
    {
        // In each direction, 0 at the foot of the slope and 1 at the wall
        var climb = (Vector2.Abs(position) / shadows.Size - new Vector2(0.5f)) / reach + Vector2.One;
        return rise * MathF.Max(MathF.Max(climb.X, climb.Y), 0);
    }

    /// <param name="across">The distance from wall to wall. The slope takes <paramref name="fraction"/> of it.</param>
    Node CreateSlope(Vector3 outward, float across, float fraction, float width)
    {
        const float thickness = 1.5f;
        var side = Vector3.Cross(outward, Vector3.UnitY);
        var rotation = Quaternion.CreateFromAxisAngle(side, MathF.Atan2(rise, fraction * across));
        float length = (1 + SlopeExtension) * new Vector2(fraction * across, rise).Length();
        // Twice the width, so that the slope also reaches behind the walls beside it
        var size = Vector3.Abs(outward) * length + Vector3.UnitY * thickness + Vector3.Abs(side) * 2 * width;
        return new("Slope")
        {
            Position = outward * (0.5f - fraction) * across + Vector3.Transform(outward * length / 2 - Vector3.UnitY * thickness / 2, rotation),
            Rotation = rotation,
            Components = [new Body(CollisionShape.Box(size)) { IsKinematic = true }],
        };
    }

    /// <summary>Makes the ground that receives shadows, one unit high at the walls: a flat middle with a slope on each side.</summary>
    static ClayModel CreateShadowMesh()
    {
        const float far = 1 + ShadowExtension;
        Vector3[] corners = [new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1)];
        Vector3 slope = new(reach.X, 0, reach.Y), flat = new Vector3(0.5f, 0, 0.5f) - slope;
        // Points 0 to 3 surround the flat middle, and 4 to 7 are the outer corners.
        Vector3[] points =
        [
            .. corners.Select(corner => corner * flat),
            .. corners.Select(corner => corner * (flat + far * slope) + far * Vector3.UnitY),
        ];
        ushort[] triangles = [0, 1, 2, 0, 2, 3, 4, 5, 1, 4, 1, 0, 5, 6, 2, 5, 2, 1, 6, 7, 3, 6, 3, 2, 7, 4, 0, 7, 0, 3];
        var mesh = new ClayMesh(points, [.. points.Select(static _ => Vector3.UnitY)], [.. Enumerable.Repeat((byte)255, 4 * points.Length)], triangles);
        return new(FullMesh: mesh, SimpleMesh: mesh, ShadowMesh: mesh, Hull: points, Radius: points.Max(static point => point.Length()));
    }
}
