namespace Tumbletray.Engine;

/// <summary>Shows a clay model at its node, for cameras that draw the node's layer.</summary>
public sealed class Model(ClayModel shape) : Component, ITinted
{
    public ClayModel Shape { get; set; } = shape;

    /// <summary>A factor for its colours. With an alpha below 1 the model is transparent.</summary>
    public Colour Tint { get; set; } = Colour.White;

    /// <summary>The size of the model, in addition to the node's own scale.</summary>
    public float Scale { get; set; } = 1;

    public bool CastsShadow { get; set; } = true;

    public bool ReceivesShadow { get; set; } = true;

    public Outline? Outline { get; set; }

    /// <summary>Whether a ray hits the visible model, and not only its collision shape.</summary>
    public bool IsHitBy(Vector3 origin, Vector3 direction)
    {
        if (!Matrix4x4.Invert(Matrix4x4.CreateScale(Scale) * Node.WorldTransform, out var toModel)) return false;
        return Shape.SimpleMesh.IsHitBy(Vector3.Transform(origin, toModel), Vector3.TransformNormal(direction, toModel));
    }

    protected override void OnEnabled() => Host.Current.Service<SceneComponents>().Models.Add(this);

    protected override void OnDisabled() => Host.Current.Service<SceneComponents>().Models.Remove(this);
}

/// <summary>
/// A line around a model. <paramref name="Width"/> is in interface units. <paramref name="Pulse"/> is how often per second the line swells.
/// </summary>
public readonly record struct Outline(Colour Colour, float Width, float Pulse = 0);
