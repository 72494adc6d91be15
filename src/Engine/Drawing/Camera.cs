namespace Tumbletray.Engine;

/// <summary>
/// Looks at the world along its node's z axis and draws what lies on its layers, at its place in the one drawing
/// order. All cameras are parallel projections of the same scale, so a point on the screen and a distance from the
/// camera make a point in the world, and a thing in the world can fly to a widget's exact place.
/// Screen points are interface units from the screen's centre, y up.
/// </summary>
public sealed class Camera : Component
{
    public const uint AllLayers = uint.MaxValue;

    /// <summary>Where it draws among interface parts and other cameras; larger is nearer.</summary>
    public int Order { get; set; }

    public uint Layers { get; set; } = AllLayers;

    /// <summary>Moves the picture on the screen, in interface units: for shaking.</summary>
    public Vector2 Shift { get; set; }

    public float Zoom { get; set; } = 1;

    float Units => RectNode.UnitsPerWorld * Zoom;

    public Vector2 ToScreen(Vector3 world)
    {
        var seen = Node.FromWorld(world);
        return new Vector2(seen.X, seen.Y) * Units + Shift;
    }

    /// <summary>The world point that appears at a screen point, so far away from the camera.</summary>
    public Vector3 FromScreen(Vector2 screen, float distance) =>
        Node.ToWorld(new((screen - Shift) / Units, distance));

    internal bool Sees(Node node) => (Layers >> node.Layer & 1) != 0 && node.IsSeen;

    /// <summary>The direction in which it looks.</summary>
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Node.WorldRotation);

    protected override void OnEnabled() => Host.Current.Service<Stage>().Cameras.Add(this);

    protected override void OnDisabled() => Host.Current.Service<Stage>().Cameras.Remove(this);
}
