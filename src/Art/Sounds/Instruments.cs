/*
 * Builds each instrument as a function from a pitch in hertz and a holding time to a finished
 * Tone, so that Tune and other code that takes an Instrument can swap one for another. Struck and
 * plucked ones ring for a time of their own and ignore the holding time, except Bass. Blown and
 * bowed ones are generated a little longer than the note, which makes room for their fade-out.
 * Percussion keeps the same signature, though some of it ignores the pitch as well. Violin, Reed
 * and Slide are building blocks that leave the rise and fall of the volume to their callers.
 */
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>The instruments of the music. The second parameter is how long a note is held, in seconds.</summary>
static class Instruments
{
    public static Tone Marimba(float hz, float seconds)
    {
        // Low notes ring longer. Middle C has 262 Hz.
        float fade = 1.3f * MathF.Sqrt(262 / hz);
        // Each part of the strike is a multiple of the pitch, a level and a fade time. At 262 Hz
        // the fundamental fades in 1.3 seconds and the overtones in about 0.46 and 0.2. At 1048
        // Hz, two octaves higher, all three times are halved.
        return Struck(hz, (Ratio: 1, Level: 1, fade), (3.95f, 0.4f, fade * 0.35f), (9.3f, 0.1f, fade * 0.15f)) + Noise(0.02f).LowPass(900).Decay(0.02f) * 0.2f;
    }

    public static Tone Celesta(float hz, float seconds) => Struck(hz, (1, 1, 1.1f), (2, 0.3f, 0.7f), (4.1f, 0.25f, 0.35f));

    public static Tone Ukulele(float hz, float seconds)
    {
        var strings = Pluck(hz, seconds: 1.1f, softness: 0.1f);
        // The body resonates around 420 Hz whatever the note is, so it strengthens whatever lies
        // near that pitch. It filters the strings that were already plucked, so both layers stay
        // in step.
        var body = strings.BandPass(420, resonance: 2);
        return strings + body * 0.6f;
    }

    public static Tone Harp(float hz, float seconds) => Pluck(hz, 2.4f, 0.3f);

    public static Tone Pizzicato(float hz, float seconds)
    {
        var strings = Pluck(hz, 0.5f, 0.2f);
        var body = strings.BandPass(300, resonance: 1.5f);
        return strings + body * 0.5f;
    }

    /// <summary>
    /// The holding time sets the decay, but within limits: a note of 0.5 seconds decays in 0.85,
    /// one below about 0.18 still gets 0.3, and one above about 0.82 gets no more than 1.4. The
    /// wave lasts 1.5 seconds, so it must stay longer than the upper limit or long notes would be
    /// cut off.
    /// </summary>
    public static Tone Bass(float hz, float seconds) =>
        Wave(from: hz, to: hz, seconds: 1.5f, 1, 0.45f, 0.2f, 0.08f).LowPass(1200, 250).Decay(Math.Clamp(seconds * 1.7f, 0.3f, 1.4f), 0.006f)
        + Noise(0.03f).LowPass(400).Decay(0.03f) * 0.4f;

    public static Tone Flute(float hz, float seconds) =>
        (Wave(hz, hz, seconds + 0.1f, 1, 0.4f, 0.2f, 0.08f, 0.05f) + Noise(seconds + 0.1f).BandPass(hz, resonance: 6) * 0.12f)
            .Vibrato(5, 0.12f).Swell(0.05f, 0.12f);

    /// <summary>Three players who are slightly out of tune with each other.</summary>
    public static Tone Strings(float hz, float seconds) =>
        (Violin(hz * 0.9985f, seconds).Pan(-0.5f) + Violin(hz, seconds).Vibrato(4.6f, 0.06f) + Violin(hz * 1.0017f, seconds).Pan(0.5f))
            .LowPass(2400).Swell(0.16f, 0.35f);

    /// <summary>
    /// The overtones fall off roughly as 1, 1/2, 1/3 and so on, close to a sawtooth wave. The extra
    /// 0.3 seconds leave room for the fade of 0.35 that Strings applies to all three players
    /// together.
    /// </summary>
    static Tone Violin(float hz, float seconds) => Wave(hz, hz, seconds + 0.3f, 1, 0.5f, 0.33f, 0.25f, 0.2f, 0.16f, 0.14f);

    /// <summary>A steel comb in a small box.</summary>
    public static Tone MusicBox(float hz, float seconds) => Struck(hz, (1, 1, 1.5f), (3, 0.1f, 0.5f), (6.27f, 0.2f, 0.12f));

    public static Tone Steelpan(float hz, float seconds) => Struck(hz, (1, 1, 0.7f), (2, 0.55f, 0.5f), (3, 0.25f, 0.25f), (4.1f, 0.12f, 0.1f));

    public static Tone Guitar(float hz, float seconds)
    {
        var strings = Pluck(hz, 1.9f, 0.2f);
        var body = strings.BandPass(190, resonance: 2);
        return strings + body * 0.6f;
    }

    public static Tone Harpsichord(float hz, float seconds) => Pluck(hz, 0.9f, 0) + Pluck(hz * 2, 0.6f, 0) * 0.5f;

    /// <summary>An electric guitar with a strong vibrato.</summary>
    public static Tone Twang(float hz, float seconds) => Pluck(hz, 1.1f, 0).Drive(2).LowPass(3800).Vibrato(6.5f, 0.22f);

    /// <summary>Wooden pipes. Two of them are slightly out of tune with each other.</summary>
    public static Tone Organ(float hz, float seconds) =>
        (Wave(hz, hz, seconds + 0.05f, 1, 0.25f, 0.5f, 0.08f, 0.2f) + Wave(hz * 1.004f, hz * 1.004f, seconds + 0.05f, 0.6f, 0.5f, 0, 0.2f)
            + Noise(0.04f).BandPass(hz * 3).Decay(0.04f) * 0.4f).Swell(0.015f, 0.05f);

    /// <summary>
    /// The two reeds lie on either side of the pitch and beat against each other. At 440 Hz they
    /// sound at about 438.7 and 441.8 Hz, which gives some three beats a second, and more on higher
    /// notes.
    /// </summary>
    public static Tone Accordion(float hz, float seconds) =>
        (Reed(hz * 0.997f, seconds + 0.08f) + Reed(hz * 1.004f, seconds + 0.08f)).LowPass(3600).Swell(0.05f, 0.08f);

    static Tone Reed(float hz, float seconds) => Wave(hz, hz, seconds, 1, 0.8f, 0.7f, 0.45f, 0.5f, 0.3f, 0.25f, 0.15f, 0.1f);

    /// <summary>
    /// The odd multiples of the pitch are strong and the even ones almost silent, which makes the
    /// tone sound hollow.
    /// </summary>
    public static Tone Clarinet(float hz, float seconds) =>
        Wave(hz, hz, seconds + 0.07f, 1, 0.04f, 0.6f, 0.06f, 0.35f, 0.05f, 0.15f).LowPass(2600).Vibrato(4.5f, 0.06f).Swell(0.03f, 0.07f);

    /// <summary>
    /// Breath and wave go through Slide together, so the noise band glides with the note. It starts
    /// at 96% of the pitch and arrives after 0.06 seconds.
    /// </summary>
    public static Tone Whistle(float hz, float seconds) =>
        Slide(Wave(hz, hz, seconds + 0.1f, 1, 0.05f) + Noise(seconds + 0.1f).BandPass(hz, resonance: 9) * 0.25f, depth: 0.04f, seconds: 0.06f)
            .Vibrato(5.5f, 0.22f).Swell(0.04f, 0.08f);

    public static Tone Hum(float hz, float seconds) =>
        Slide(Wave(hz, hz, seconds + 0.15f, 1, 0.7f, 0.3f, 0.12f, 0.05f), depth: 0.05f, seconds: 0.1f).LowPass(900).Vibrato(5, 0.25f).Swell(0.07f, 0.12f);

    /// <summary>A large, distant voice that glides up to each note and sinks again.</summary>
    public static Tone Whale(float hz, float seconds) =>
        Slide(Wave(hz, hz * 0.94f, seconds + 0.5f, 1, 0.5f, 0.2f), depth: 0.25f, seconds * 0.4f).Vibrato(3.5f, 0.2f).Swell(seconds * 0.25f, seconds * 0.4f);

    /// <summary>Lets a tone slide up to its pitch. It begins lower by <paramref name="depth"/>, a fraction of the pitch.</summary>
    static Tone Slide(Tone tone, float depth, float seconds) => tone.Speed(t => 1 - depth * MathF.Max(0, 1 - t / seconds));

    /// <summary>Gets brighter while it sounds, as if blown harder.</summary>
    public static Tone Brass(float hz, float seconds) =>
        Wave(hz, hz, seconds + 0.08f, 1, 0.95f, 0.8f, 0.65f, 0.5f, 0.36f, 0.25f, 0.17f, 0.1f).LowPass(hz * 2.5f, hz * 5).Swell(0.03f, 0.08f);

    /// <summary>
    /// The filter closes from six times the pitch to one and a half times, so at 220 Hz it moves
    /// from 1320 to 330 Hz. Tying it to the pitch keeps high and low notes equally bright.
    /// </summary>
    public static Tone Synth(float hz, float seconds) =>
        (Reed(hz, seconds + 0.25f) + Reed(hz * 1.006f, seconds + 0.25f) * 0.7f).LowPass(hz * 6, hz * 1.5f, 1.8f).Decay(seconds + 0.25f, 0.005f);

    public static Tone Timpani(float hz, float seconds) =>
        Struck(hz, (1, 1, 0.6f), (1.5f, 0.5f, 0.35f), (1.99f, 0.3f, 0.2f)) + Noise(0.03f).LowPass(700).Decay(0.03f) * 0.5f;

    public static Tone Snare(float hz, float seconds) =>
        Noise(0.13f, seed: 2).BandPass(2200, resonance: 0.6f).Decay(0.13f) + SoundMaterials.Thud(170, 0.07f) * 0.4f;

    /// <summary>
    /// Three small bells at 3300, 3710 and 4120 Hz, struck 13 milliseconds apart, whatever pitch is
    /// asked for.
    /// </summary>
    public static Tone SleighBells(float hz, float seconds) =>
        Repeat(3, 0.013f, i => Struck(3300 + 410 * i, (1, 1, 0.13f), (1.41f, 0.7f, 0.1f), (1.93f, 0.5f, 0.07f)));

    /// <summary>
    /// Pitch and length have no effect here. They are present so that the drum fits wherever an
    /// Instrument is expected.
    /// </summary>
    public static Tone Drum(float hz, float seconds) => SoundMaterials.Thud(58, 0.22f);

    public static Tone Brush(float hz, float seconds) => Noise(0.14f).BandPass(2600, resonance: 0.6f).LowPass(5000).Decay(0.13f, 0.006f);

    public static Tone Shaker(float hz, float seconds) => Noise(0.07f, seed: 4).BandPass(6000, resonance: 0.9f).Swell(0.02f, 0.045f);

    public static Tone Block(float hz, float seconds) => SoundMaterials.Wood(hz, 0.09f);
}
