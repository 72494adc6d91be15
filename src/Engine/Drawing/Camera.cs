namespace Tumbletray.Engine;

/// <summary>
/// Draws the models on its layers, looking along its node's z axis. Its picture has a place in the global drawing order. All cameras use
/// parallel projection at the same scale, apart from <see cref="Zoom"/>. So a screen point and a distance from the camera give a point in
/// the world, and an object in the world can fly exactly to a control. Screen points are in interface units from the screen's centre, with
/// y pointing up.
/// </summary>
public sealed class Camera : Component
{
    public const uint AllLayers = uint.MaxValue;

    /// <summary>The place among interface parts and other cameras in the drawing order; larger values are in front.</summary>
    public int Order { get; set; }

    /// <summary>The layers that the camera draws, one bit for each; see <see cref="Node.Layer"/>.</summary>
    public uint Layers { get; set; } = AllLayers;

    /// <summary>Moves the picture on the screen, in interface units, for shaking.</summary>
    public Vector2 Shift { get; set; }

    public float Zoom { get; set; } = 1;

    /// <summary>The number of interface units in the picture per world unit.</summary>
    float ScreenScale => RectNode.UnitsPerWorld * Zoom;

    public Vector2 ToScreen(Vector3 world)
    {
        var local = Node.FromWorld(world);
        return new Vector2(local.X, local.Y) * ScreenScale + Shift;
    }

    /// <summary>Returns the world point that appears at a screen point, at a distance from the camera.</summary>
    public Vector3 FromScreen(Vector2 screen, float distance) =>
        Node.ToWorld(new((screen - Shift) / ScreenScale, distance));

    internal bool Sees(Node node) => (Layers >> node.Layer & 1) != 0 && node.IsVisible;

    /// <summary>The viewing direction in world space.</summary>
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Node.WorldRotation);

    protected override void OnEnabled() => Host.Current.Service<SceneComponents>().Cameras.Add(this);

    protected override void OnDisabled() => Host.Current.Service<SceneComponents>().Cameras.Remove(this);
}
