using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>
/// The sounds of different materials when they are touched. All other sounds consist of these, so that they belong together. Pitches come
/// from <see cref="Note"/>, so that any two sounds fit each other and the music.
/// </summary>
static class SoundMaterials
{
    const int StepsPerOctave = 5;

    /// <summary>The semitones of each step above C.</summary>
    static readonly int[] scale = [0, 2, 4, 7, 9];

    /// <summary>
    /// Returns the frequency of a step on the pentatonic scale, which has no half tones. 0 is the C above middle C, 5 the next C.
    /// </summary>
    public static float Note(int step)
    {
        int octave = (int)MathF.Floor((float)step / StepsPerOctave);
        return Hz(72 + 12 * octave + scale[step - octave * StepsPerOctave]);
    }

    public static Tone Wood(float hz, float fade = 0.16f) =>
        Struck(hz, (Ratio: 1, Level: 1, fade), (2.8f, 0.35f, fade * 0.5f), (5.2f, 0.15f, fade * 0.3f)) + Noise(0.012f).LowPass(hz * 4).Decay(0.012f) * 0.25f;

    public static Tone Glass(float hz, float fade = 0.5f) =>
        Struck(hz, (1, 1, fade), (2.32f, 0.4f, fade * 0.6f), (4.25f, 0.2f, fade * 0.35f), (6.63f, 0.08f, fade * 0.2f));

    public static Tone Bell(float hz, float fade = 1) =>
        Struck(hz, (1, 1, fade), (2, 0.35f, fade * 0.6f), (3.01f, 0.2f, fade * 0.4f), (5.4f, 0.14f, fade * 0.2f));

    public static Tone Metal(float hz, float fade = 0.3f) =>
        Struck(hz, (1, 1, fade), (1.48f, 0.6f, fade * 0.8f), (2.35f, 0.4f, fade * 0.6f), (3.6f, 0.25f, fade * 0.4f));

    public static Tone Stone(float hz) =>
        Struck(hz, (1, 1, 0.08f), (1.7f, 0.8f, 0.06f), (2.9f, 0.5f, 0.04f)) + Noise(0.05f).LowPass(hz * 3).Decay(0.05f) * 0.8f;

    /// <summary>The low part of a blow.</summary>
    public static Tone Thud(float hz = 90, float fade = 0.2f) => Sine(hz * 2.2f, hz, fade).Decay(fade, 0.004f);

    /// <summary>A bubble that closes around something. The lower its pitch, the bigger it seems.</summary>
    public static Tone Bubble(float hz, float seconds = 0.09f) => Sine(hz, hz * 1.9f, seconds).Decay(seconds, 0.006f);

    public static Tone Pop(float hz = 500) => Bubble(hz, 0.07f) + Noise(0.015f).BandPass(hz * 4).Decay(0.015f) * 0.4f;

    /// <summary>Moving air. From low to high, something comes or starts; from high to low, something lands or leaves.</summary>
    public static Tone Air(float seconds, float from, float to, float resonance = 1.2f) =>
        Noise(seconds).BandPass(from, to, resonance).LowPass(5000).Swell(seconds * 0.4f, seconds * 0.55f);

    public static Tone Cloth(float seconds = 0.15f, int seed = 3) =>
        Noise(seconds, seed).BandPass(900, 1500, 0.6f).LowPass(3000).Swell(seconds * 0.25f, seconds * 0.7f);

    /// <summary>Something that rubs back and forth.</summary>
    public static Tone Strokes(int count, float interval, float hz, float resonance = 1) => Repeat(count, interval, i =>
    {
        bool isForward = i % 2 == 0;
        var stroke = isForward ? Noise(interval, i + 1).BandPass(hz, hz * 1.7f, resonance) : Noise(interval, i + 1).BandPass(hz * 1.7f, hz, resonance);
        return stroke.LowPass(3500).Swell(interval * 0.35f, interval * 0.5f).Pan(isForward ? -0.5f : 0.5f);
    });

    public static Tone Coin(int step = 7) => Bell(Note(step), 0.25f) * 0.6f + Bell(Note(step + 2), 0.5f).Delay(0.06f);

    /// <summary>Bells at irregular intervals. Higher ones are quieter, because high notes soon sound too sharp.</summary>
    public static Tone Sparkle(int count = 9, float seconds = 0.6f, int lowestStep = 7) => Scatter(count, seconds, random =>
    {
        float hz = Note(lowestStep + random.Next(7));
        return Bell(hz, 0.5f) * (Note(lowestStep) / hz);
    });

    public static Tone Drops(int count, float seconds, float hz = 700) =>
        Scatter(count, seconds, random => Bubble(hz * (0.6f + random.NextSingle()), 0.05f + 0.05f * random.NextSingle()));

    public static Tone Water(float seconds, float hz = 1200) =>
        Noise(seconds, 5).BandPass(hz, hz * 0.8f, 0.5f).LowPass(3500).Swell(seconds * 0.2f, seconds * 0.5f) * 0.5f
        + Drops((int)(seconds * 22), seconds, hz * 0.5f) * 0.8f;

    public static Tone Splash(float hz = 900) =>
        Noise(0.5f).LowPass(hz * 4, hz * 0.6f).Decay(0.5f, 0.01f) + Thud(110) * 0.7f + Drops(9, 0.45f, hz * 0.7f).Delay(0.08f) * 0.6f;

    public static Tone Crumbs(int count, float seconds, float hz) =>
        Scatter(count, seconds, random => Stone(hz * (0.6f + random.NextSingle())));

    /// <summary>Something soft and wet that gives way.</summary>
    public static Tone Squish(float seconds = 0.25f, float hz = 400) =>
        Noise(seconds, 9).BandPass(hz, hz * 2.4f, 4).Swell(seconds * 0.3f, seconds * 0.5f) + Bubble(hz * 0.7f, seconds) * 0.4f;

    /// <summary>A short tune on marimba and bells.</summary>
    public static Tone Tune(float interval, params int[] steps) =>
        Repeat(steps.Length, interval, i => Instruments.Marimba(Note(steps[i] - StepsPerOctave), seconds: 0) + Bell(Note(steps[i]), 0.9f) * 0.4f)
            .AddReverb(0.3f, 0.7f);

    /// <summary>
    /// A short tune on another instrument: a harp for chests, an organ for wheels, a guitar for fishing. The last note is held for 0.4 seconds.
    /// </summary>
    public static Tone Tune(Instrument instrument, float interval, params int[] steps) =>
        Repeat(steps.Length, interval, i => instrument(Note(steps[i] - StepsPerOctave), i < steps.Length - 1 ? interval : 0.4f)).AddReverb(0.3f, 0.7f);

    /// <summary>Several notes that begin together and fade, as a warm background for a tune.</summary>
    public static Tone Chord(float seconds, params int[] steps) =>
        Mix([.. steps.Select((step, i) => (i * 0.02f, Instruments.Strings(Note(step - StepsPerOctave), seconds)))]).Swell(0.02f, seconds) * 0.3f;
}
