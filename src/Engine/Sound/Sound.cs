using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// A sound as the game plays it, rendered from its recipe when it is first needed. All sounds get the same loudness;
/// <paramref name="volume"/> makes one louder or softer than the others.
/// </summary>
public sealed class Sound(Func<Tone> recipe, float volume = 1)
{
    const float TargetLoudness = 0.1f, HighestPeak = 0.7f, Silence = 0.0005f;

    Task<short[]>? rendering;
    int transpositionIndex;

    /// <summary>Whether it continues at its beginning when it has ended.</summary>
    public bool Loops { get; init; }

    /// <summary>
    /// The semitones by which it is played higher or lower, one after the other, so that a frequent sound doesn't get dull.
    /// </summary>
    public IReadOnlyList<int> Transpositions { get; init; } = [0];

    /// <summary>Whether the music gets softer while it plays.</summary>
    public bool DucksMusic { get; init; }

    /// <summary>
    /// The position at which a loop was last stopped. It goes on from there, because players would otherwise only ever hear its beginning.
    /// </summary>
    internal double ResumePosition { get; set; }

    /// <summary>The samples, left and right alternating, 44100 of each per second. The first access waits for the rendering.</summary>
    public ReadOnlySpan<short> Samples => Rendering.Result;

    public float Seconds => Samples.Length / 2f / Tone.SampleRate;

    /// <summary>
    /// The rendering of the samples. It begins on first access, on a thread of its own: the thread pool may be busy for long, and a click
    /// can't wait. If two games begin it at once, both results are valid.
    /// </summary>
    internal Task<short[]> Rendering => rendering ??= Task.Factory.StartNew(
        RenderOrLog, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    /// <summary>Returns the next of the <see cref="Transpositions"/>, as a factor for the pitch.</summary>
    internal float NextTranspositionFactor() => MathF.Pow(2, Transpositions[transpositionIndex++ % Transpositions.Count] / 12f);

    /// <summary>Frees the samples. The next use renders them again.</summary>
    public void ReleaseSamples() => rendering = null;

    short[] RenderOrLog()
    {
        short[] samples = [];
        Guarded.Run("sound", () => samples = Render());
        return samples;
    }

    short[] Render()
    {
        var tone = recipe();
        ReadOnlySpan<float> left = tone.Left, right = tone.Right;
        float peak = 0;
        for (int i = 0; i < left.Length; i++) peak = MathF.Max(peak, LevelAt(i));
        float gain = MathF.Min(TargetLoudness / tone.Loudness(), HighestPeak / peak) * volume;
        // Silence at the end is cut off, except in loops.
        int length = left.Length;
        while (!Loops && length > 0 && LevelAt(length - 1) * gain < Silence) length--;

        short[] samples = new short[length * 2];
        for (int i = 0; i < length; i++)
        {
            samples[2 * i] = (short)(left[i] * gain * short.MaxValue);
            samples[2 * i + 1] = (short)(right[i] * gain * short.MaxValue);
        }
        return samples;

        float LevelAt(int i) => MathF.Max(MathF.Abs(tone.Left[i]), MathF.Abs(tone.Right[i]));
    }
}
