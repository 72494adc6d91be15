namespace Tumbletray.Engine;

/// <summary>Shows a clay model at its node, to the cameras that look at the node's layer.</summary>
public sealed class Model(ClayModel shape) : Component, ITinted
{
    public ClayModel Shape { get; set; } = shape;

    /// <summary>Multiplies its colours; with an alpha below 1 one can see through it.</summary>
    public Colour Tint { get; set; } = Colour.White;

    /// <summary>Its size beside the node's own scale.</summary>
    public float Scale { get; set; } = 1;

    public bool CastsShadow { get; set; } = true;

    public bool ReceivesShadow { get; set; } = true;

    public Outline? Outline { get; set; }

    /// <summary>Whether a ray meets what is seen of it, and not only the hull that it collides with.</summary>
    public bool IsMetBy(Vector3 from, Vector3 along)
    {
        if (!Matrix4x4.Invert(Matrix4x4.CreateScale(Scale) * Node.World, out var back)) return false;
        return Shape.Light.IsMetBy(Vector3.Transform(from, back), Vector3.TransformNormal(along, back));
    }

    protected override void OnEnabled() => Host.Current.Service<Stage>().Models.Add(this);

    protected override void OnDisabled() => Host.Current.Service<Stage>().Models.Remove(this);
}

/// <summary>A line around a model, as wide as so many interface units. With a pulse it swells so often a second.</summary>
public readonly record struct Outline(Colour Colour, float Width, float Pulse = 0);
