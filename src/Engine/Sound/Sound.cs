using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// A sound as the game plays it, rendered from its recipe when it is first needed. All sounds come out equally loud;
/// <paramref name="volume"/> says how much one stands out from the others.
/// </summary>
public sealed class Sound(Func<Tone> recipe, float volume = 1)
{
    const float Loudness = 0.1f, HighestPeak = 0.7f, Silence = 0.0005f;

    Task<short[]>? rendering;
    int turn;

    /// <summary>Its end leads into its beginning again.</summary>
    public bool Loops { get; init; }

    /// <summary>Half tones by which it is played higher or lower, one after the other: what comes a hundred times mustn't sound the same.</summary>
    public IReadOnlyList<int> Turns { get; init; } = [0];

    /// <summary>Music steps back while it lasts.</summary>
    public bool Leads { get; init; }

    /// <summary>Where a loop was left. It goes on from there, or one would only ever hear its beginning.</summary>
    internal double LeftAt { get; set; }

    /// <summary>Left and right in turn, 44100 times a second. Whoever asks first waits for the rendering.</summary>
    public ReadOnlySpan<short> Samples => Rendering.Result;

    public float Seconds => Samples.Length / 2f / Tone.Rate;

    /// <summary>
    /// Begins at the first call, on a thread of its own: the pool may be busy for long, and a click can't wait. Should two
    /// games begin at once, both results are good.
    /// </summary>
    internal Task<short[]> Rendering => rendering ??= Task.Factory.StartNew(
        RenderOrLog, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    internal float NextPitch() => MathF.Pow(2, Turns[turn++ % Turns.Count] / 12f);

    /// <summary>Gives the memory back; the next use renders anew.</summary>
    public void Forget() => rendering = null;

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
        for (int i = 0; i < left.Length; i++) peak = MathF.Max(peak, MathF.Max(MathF.Abs(left[i]), MathF.Abs(right[i])));
        float gain = MathF.Min(Loudness / tone.Loudness(), HighestPeak / peak) * volume;
        int length = left.Length;
        while (!Loops && length > 0 && MathF.Max(MathF.Abs(left[length - 1]), MathF.Abs(right[length - 1])) * gain < Silence) length--;

        short[] samples = new short[length * 2];
        for (int i = 0; i < length; i++)
        {
            samples[2 * i] = (short)(left[i] * gain * short.MaxValue);
            samples[2 * i + 1] = (short)(right[i] * gain * short.MaxValue);
        }
        return samples;
    }
}
