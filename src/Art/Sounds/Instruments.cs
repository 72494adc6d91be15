using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>The band: everything soft that is struck, plucked or blown. The second number is how long a note is held.</summary>
static class Instruments
{
    public static Tone Marimba(float hz, float seconds)
    {
        float fade = 1.3f * MathF.Sqrt(262 / hz);
        return Struck(hz, (1, 1, fade), (3.95f, 0.4f, fade * 0.35f), (9.3f, 0.1f, fade * 0.15f)) + Noise(0.02f).LowPass(900).Strike(0.02f) * 0.2f;
    }

    public static Tone Celesta(float hz, float seconds) => Struck(hz, (1, 1, 1.1f), (2, 0.3f, 0.7f), (4.1f, 0.25f, 0.35f));

    public static Tone Ukulele(float hz, float seconds)
    {
        var strings = Pluck(hz, 1.1f, 0.1f);
        return strings + strings.BandPass(420, ring: 2) * 0.6f;
    }

    public static Tone Harp(float hz, float seconds) => Pluck(hz, 2.4f, 0.3f);

    public static Tone Pizzicato(float hz, float seconds)
    {
        var strings = Pluck(hz, 0.5f, 0.2f);
        return strings + strings.BandPass(300, ring: 1.5f) * 0.5f;
    }

    public static Tone Bass(float hz, float seconds) =>
        Wave(hz, hz, 1.5f, 1, 0.45f, 0.2f, 0.08f).LowPass(1200, 250).Strike(Math.Clamp(seconds * 1.7f, 0.3f, 1.4f), 0.006f)
        + Noise(0.03f).LowPass(400).Strike(0.03f) * 0.4f;

    public static Tone Flute(float hz, float seconds) =>
        (Wave(hz, hz, seconds + 0.1f, 1, 0.4f, 0.2f, 0.08f, 0.05f) + Noise(seconds + 0.1f).BandPass(hz, ring: 6) * 0.12f)
            .Vibrato(5, 0.12f).Swell(0.05f, 0.12f);

    /// <summary>Three players who are never quite together.</summary>
    public static Tone Strings(float hz, float seconds) =>
        (One(hz * 0.9985f, seconds).Pan(-0.5f) + One(hz, seconds).Vibrato(4.6f, 0.06f) + One(hz * 1.0017f, seconds).Pan(0.5f))
            .LowPass(2400).Swell(0.16f, 0.35f);

    static Tone One(float hz, float seconds) => Wave(hz, hz, seconds + 0.3f, 1, 0.5f, 0.33f, 0.25f, 0.2f, 0.16f, 0.14f);

    public static Tone Drum(float hz, float seconds) => SoundMaterials.Thud(58, 0.22f);

    public static Tone Brush(float hz, float seconds) => Noise(0.14f).BandPass(2600, ring: 0.6f).LowPass(5000).Strike(0.13f, 0.006f);

    public static Tone Shaker(float hz, float seconds) => Noise(0.07f, 4).BandPass(6000, ring: 0.9f).Swell(0.02f, 0.045f);

    public static Tone Block(float hz, float seconds) => SoundMaterials.Wood(hz, 0.09f);
}
