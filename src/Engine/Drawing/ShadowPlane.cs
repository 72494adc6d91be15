namespace Tumbletray.Engine;

/// <summary>
/// A ground that can't be seen itself; only the shadows that fall on it show, over whatever lies behind the camera's
/// picture. It stretches along its node's x and z, and is level unless it has a shape.
/// </summary>
public sealed class ShadowPlane(Vector2 size) : Component
{
    public Vector2 Size { get; set; } = size;

    /// <summary>The hills and hollows of a ground that is one unit wide and deep.</summary>
    public ClayModel? Shape { get; init; }

    /// <summary>The colour of full shadow.</summary>
    public Colour Shade { get; set; } = new(0.10f, 0.08f, 0.28f, 0.45f);

    protected override void OnEnabled() => Host.Current.Service<Stage>().Planes.Add(this);

    protected override void OnDisabled() => Host.Current.Service<Stage>().Planes.Remove(this);
}
