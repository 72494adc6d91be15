namespace Tumbletray.Art;

/// <summary>Something that plays once and is over then. As a layout it goes back to its pool by itself.</summary>
public abstract class Effect : RectNode
{
    public event Action? Ended;

    protected void End() => Ended?.Invoke();
}

/// <summary>Plays some recipes together as soon as it appears. With an endless one it stays until it is taken away.</summary>
public sealed class ParticleEffect : Effect
{
    readonly int parts;
    int playing;

    public ParticleEffect(params ParticleRecipe[] recipes)
    {
        parts = recipes.Length;
        foreach (var recipe in recipes) Add(new Particles(recipe)).Ended += PartEnded;
    }

    protected override void OnEnabled() => playing = parts;

    void PartEnded()
    {
        if (--playing == 0) End();
    }
}
