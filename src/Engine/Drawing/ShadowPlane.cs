namespace Tumbletray.Engine;

/// <summary>
/// An invisible ground that shows only the shadows on it, above whatever lies behind the camera's picture. It extends along its node's x
/// and z axes and is flat unless it has a <see cref="Shape"/>.
/// </summary>
public sealed class ShadowPlane(Vector2 size) : Component
{
    public Vector2 Size { get; set; } = size;

    /// <summary>The hills and hollows of the ground, as a model one unit wide and deep.</summary>
    public ClayModel? Shape { get; init; }

    /// <summary>The colour of a full shadow.</summary>
    public Colour ShadowColour { get; set; } = new(0.10f, 0.08f, 0.28f, 0.45f);

    protected override void OnEnabled() => Host.Current.Service<SceneComponents>().Planes.Add(this);

    protected override void OnDisabled() => Host.Current.Service<SceneComponents>().Planes.Remove(this);
}
