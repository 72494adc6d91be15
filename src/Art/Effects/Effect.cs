namespace Tumbletray.Art;

/// <summary>An effect that plays once and then ends. If it comes from a pool, it returns there by itself.</summary>
public abstract class Effect : RectNode
{
    public event Action? Ended;

    protected void End() => Ended?.Invoke();
}

/// <summary>Plays several kinds of particles at once as soon as it appears. With an endless one it stays until it is removed.</summary>
public sealed class ParticleEffect : Effect
{
    readonly int parts;
    int playingParts;

    public ParticleEffect(params ParticleSettings[] settingsOfParts)
    {
        parts = settingsOfParts.Length;
        foreach (var settings in settingsOfParts) Add(new Particles(settings)).Ended += OnPartEnded;
    }

    protected override void OnEnabled() => playingParts = parts;

    void OnPartEnded()
    {
        if (--playingParts == 0) End();
    }
}
