namespace Tumbletray.Art;

/// <summary>Everything that one building step adds to a home. When it is built, its parts fall into place one by one.</summary>
public sealed class HomeStep : Node
{
    const float FallDuration = 0.5f, FallHeight = 0.9f;

    /// <summary>The time in seconds over which the starts of the parts are spread.</summary>
    const float StaggerDuration = 0.9f;

    readonly (Node Part, Vector3 Position, Vector3 Size)[] parts;
    readonly (Model Model, float Alpha, bool CastsShadow)[] models;
    readonly (Node Node, Vector3 Size)[] oldThings = [];
    Sequence? animation;

    public HomeStep(string name, IReadOnlyList<Node> parts) : base(name)
    {
        Children = parts;
        models = [.. GetBelow<Model>().Select(static model => (model, model.Tint.A, model.CastsShadow))];
        this.parts = [.. parts.Select(static part => (part, part.Position, part.Scale))];
    }

    /// <summary>Old things that stand here until the step is built.</summary>
    public IReadOnlyList<Node> OldThings
    {
        get => [.. oldThings.Select(static old => old.Node)];
        init => oldThings = [.. value.Select(static old => (old, old.Scale))];
    }

    /// <summary>The length of the animation in seconds.</summary>
    public static float Duration => FallDuration + StaggerDuration;

    /// <summary>Shows the step as built, as a transparent preview, or not at all.</summary>
    public void Show(bool isBuilt, bool isPreview = false)
    {
        animation?.Stop();
        foreach (var (old, size) in oldThings)
        {
            old.Active = !isBuilt && !isPreview;
            old.Scale = size;
        }
        foreach (var (part, position, size) in parts)
        {
            part.Position = position;
            part.Scale = size;
        }
        Active = isBuilt || isPreview;
        // Steps with many parts are floors and walls. They are less transparent, so that the things behind them hardly show.
        float previewAlpha = parts.Length > 12 ? 0.8f : 0.55f;
        foreach (var (model, alpha, castsShadow) in models)
        {
            model.Tint = model.Tint with { A = isPreview ? previewAlpha * alpha : alpha };
            model.CastsShadow = castsShadow && !isPreview;
        }
        foreach (var particles in GetBelow<Particles>()) particles.Enabled = !isPreview;
    }

    /// <summary>Removes the step with an animation, to make room for another variant of the same part.</summary>
    public void Disappear()
    {
        animation?.Stop();
        animation = new();
        foreach (var (part, _, size) in parts) animation.Insert(0, part.ScaleTo(size * 1.06f, 0.1f)).Insert(0.1f, part.ScaleTo(0, 0.22f, Ease.InBack));
        animation.Call(0.34f, () => Active = false);
    }

    public void Build()
    {
        // If the step was shown as a preview, the old things are gone already.
        var leaving = Array.FindAll(oldThings, static old => old.Node.Active);
        Show(isBuilt: true);
        animation = new();
        foreach (var (old, size) in leaving)
        {
            old.Active = true;
            animation.Insert(0, old.ScaleTo(size * 1.1f, 0.1f)).Insert(0.1f, old.ScaleTo(0, 0.22f, Ease.InBack)).Call(0.32f, () => old.Active = false);
        }
        for (int i = 0; i < parts.Length; i++)
        {
            var (part, position, size) = parts[i];
            part.Scale = Vector3.Zero;
            float start = StaggerDuration * i / parts.Length;
            animation.Call(start, () => part.Position = position + new Vector3(0, FallHeight, 0))
                .Insert(start, part.ScaleTo(size, 0.2f, Ease.OutBack))
                .Insert(start, part.MoveTo(position, FallDuration * 0.7f, Ease.InQuad))
                // The landing squashes the part for a moment.
                .Insert(start + FallDuration * 0.7f, part.ScaleTo(size * new Vector3(1.1f, 0.82f, 1.1f), FallDuration * 0.1f))
                .Insert(start + FallDuration * 0.8f, part.ScaleTo(size, FallDuration * 0.2f, Ease.OutBack));
        }
    }
}
