namespace Tumbletray.Art;

/// <summary>Everything that one building step adds to a home. When it is built, its things fall into place one by one.</summary>
public sealed class HomeStep : Node
{
    const float FallSeconds = 0.5f, FallHeight = 0.9f;

    /// <summary>The time in seconds over which the starts of the things' falls are spread.</summary>
    const float StaggerSeconds = 0.9f;

    readonly (Node Thing, Vector3 Position, Vector3 Size)[] things;
    readonly (Model Model, float Alpha, bool CastsShadow)[] models;
    readonly (Node Node, Vector3 Size)[] oldThings = [];
    Sequence? animation;

    public HomeStep(string name, IReadOnlyList<Node> things) : base(name)
    {
        Children = things;
        models = [.. Descendants<Model>().Select(static model => (model, model.Tint.A, model.CastsShadow))];
        this.things = [.. things.Select(static thing => (thing, thing.Position, thing.Scale))];
    }

    /// <summary>Old things that stand here until the step is built.</summary>
    public IReadOnlyList<Node> OldThings
    {
        get => [.. oldThings.Select(static old => old.Node)];
        init => oldThings = [.. value.Select(static old => (old, old.Scale))];
    }

    /// <summary>The length in seconds of the animation in which a step is built.</summary>
    public static float BuildSeconds => FallSeconds + StaggerSeconds;

    /// <summary>Shows the step as built, as a transparent preview, or not at all.</summary>
    public void Show(bool isBuilt, bool isPreview = false)
    {
        animation?.Stop();
        foreach (var (old, size) in oldThings)
        {
            old.Active = !isBuilt && !isPreview;
            old.Scale = size;
        }
        foreach (var (thing, position, size) in things)
        {
            thing.Position = position;
            thing.Scale = size;
        }
        Active = isBuilt || isPreview;
        // Steps with many things are floors and walls. They are less transparent, so that what is behind them hardly shows.
        float previewAlpha = things.Length > 12 ? 0.8f : 0.55f;
        foreach (var (model, alpha, castsShadow) in models)
        {
            model.Tint = model.Tint with { A = isPreview ? previewAlpha * alpha : alpha };
            model.CastsShadow = castsShadow && !isPreview;
        }
        foreach (var particles in Descendants<Particles>()) particles.Enabled = !isPreview;
    }

    /// <summary>Removes the step with an animation, to make room for another variant of the same part.</summary>
    public void Disappear()
    {
        animation?.Stop();
        animation = new();
        foreach (var (thing, _, size) in things)
            animation.Insert(0, thing.ScaleTo(size * 1.06f, 0.1f)).Insert(0.1f, thing.ScaleTo(0, 0.22f, Ease.InBack));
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
        for (int i = 0; i < things.Length; i++)
        {
            var (thing, position, size) = things[i];
            thing.Scale = Vector3.Zero;
            float start = StaggerSeconds * i / things.Length;
            // Raised only when its fall starts, so that right after this call Home.ScreenPositionOf still returns the final position.
            animation.Call(start, () => thing.Position = position + new Vector3(0, FallHeight, 0))
                .Insert(start, thing.ScaleTo(size, 0.2f, Ease.OutBack))
                .Insert(start, thing.MoveTo(position, FallSeconds * 0.7f, Ease.InQuad))
                // The landing squashes the thing for a moment.
                .Insert(start + FallSeconds * 0.7f, thing.ScaleTo(size * new Vector3(1.1f, 0.82f, 1.1f), FallSeconds * 0.1f))
                .Insert(start + FallSeconds * 0.8f, thing.ScaleTo(size, FallSeconds * 0.2f, Ease.OutBack));
        }
    }
}
