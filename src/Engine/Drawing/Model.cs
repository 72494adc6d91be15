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
    public bool IsMetBy(Vector3 from, Vector3 along)
    {
        if (!Matrix4x4.Invert(Matrix4x4.CreateScale(Scale) * Node.World, out var back)) return false;
        return Shape.Light.IsMetBy(Vector3.Transform(from, back), Vector3.TransformNormal(along, back));
    }

    protected override void OnEnabled() => Host.Current.Service<Stage>().Models.Add(this);

    protected override void OnDisabled() => Host.Current.Service<Stage>().Models.Remove(this);
}

/// <summary>
/// A line around a model. <paramref name="Width"/> is in interface units. <paramref name="Pulse"/> is how often per second the line swells.
/// </summary>
public readonly record struct Outline(Colour Colour, float Width, float Pulse = 0);
