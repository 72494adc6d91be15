namespace Tumbletray.Art;

/// <summary>
/// An effect that plays once and then ends. If it comes from a pool, it returns there by itself and gets its initial state back for the next
/// use.
/// </summary>
public abstract class Effect : RectNode
{
    public event Action? Ended;

    protected void End() => Ended?.Invoke();
}

/// <summary>Plays several kinds of particles at once as soon as it appears. If one of them is endless, the effect stays until it is removed.</summary>
public sealed class ParticleEffect : Effect
{
    readonly int partCount;
    int playingPartCount;

    public ParticleEffect(params ParticleSettings[] settingsOfParts)
    {
        partCount = settingsOfParts.Length;
        foreach (var settings in settingsOfParts) Add(new Particles(settings)).Ended += OnPartEnded;
    }

    protected override void OnEnabled() => playingPartCount = partCount;

    void OnPartEnded()
    {
        if (--playingPartCount == 0) End();
    }
}
