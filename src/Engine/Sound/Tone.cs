namespace Tumbletray.Engine;

/// <summary>
/// Samples of a sound, to be combined with others. A recipe takes sources (<see cref="Sine(float, float)"/>, <see cref="Noise"/>,
/// <see cref="Struck"/>, <see cref="Pluck"/> ...), shapes each one and combines them with +, * and <see cref="Delay"/>. Every step returns a
/// new tone and doesn't change the old one. Times are in seconds, pitches in Hertz. Levels don't matter in the end, because
/// <see cref="Sound"/> brings everything to the same loudness.
/// </summary>
public sealed partial class Tone
{
    public const int SampleRate = 44100;

    /// <summary>The exponent at which a fading sound becomes inaudible: about a thousandth, or 60 decibels less.</summary>
    internal const float InaudibleExponent = -6.9f;

    /// <summary>The change of speed that raises a tone by a semitone.</summary>
    const float Semitone = 0.0595f;

    readonly float[] left, right;

    Tone(float[] both) : this(both, both) { }

    /// <summary>Creates a tone from its samples. The same array for both sides makes a mono tone, which costs half the work.</summary>
    public Tone(float[] left, float[] right)
    {
        this.left = left;
        this.right = right;
    }

    public ReadOnlySpan<float> Left => left;

    public ReadOnlySpan<float> Right => right;

    bool IsMono => ReferenceEquals(left, right);

    public static Tone operator +(Tone a, Tone b) => Mix([(0, a), (0, b)]);

    public static Tone operator *(Tone tone, float volume) => tone.ApplyToSides(side =>
    {
        float[] result = new float[side.Length];
        for (int i = 0; i < result.Length; i++) result[i] = side[i] * volume;
        return result;
    });

    /// <summary>Mixes many tones, each from its own time on.</summary>
    public static Tone Mix(IReadOnlyCollection<(float Start, Tone Tone)> pieces)
    {
        int length = pieces.Max(piece => SampleCount(piece.Start) + piece.Tone.left.Length);
        float[] left = new float[length];
        float[] right = pieces.All(piece => piece.Tone.IsMono) ? left : new float[length];
        foreach (var (start, tone) in pieces)
        {
            AddTo(left, tone.left, SampleCount(start));
            if (right != left) AddTo(right, tone.right, SampleCount(start));
        }
        return new(left, right);
    }

    /// <summary>Plays tones one after the other at an even pace.</summary>
    public static Tone Repeat(int count, float interval, Func<int, Tone> piece) =>
        Mix([.. Enumerable.Range(0, count).Select(i => (i * interval, piece(i)))]);

    /// <summary>Plays tones at irregular times, such as drops or coins, each with a random volume and side.</summary>
    public static Tone Scatter(int count, float seconds, Func<Random, Tone> piece)
    {
        var random = new Random(Seed: count);
        return Mix([.. Enumerable.Range(0, count).Select(CreatePiece)]);

        (float, Tone) CreatePiece(int i)
        {
            float start = i == 0 ? 0 : (i + random.NextSingle()) / count * seconds;
            var tone = piece(random) * (0.3f + 0.7f * random.NextSingle());
            return (start, tone.Pan(random.NextSingle() * 1.4f - 0.7f));
        }
    }

    public Tone Delay(float seconds) => Mix([(seconds, this)]);

    /// <summary>Starts at once and fades out. After <paramref name="fade"/> seconds nothing is audible any more.</summary>
    public Tone Decay(float fade, float attack = 0.002f)
    {
        float decayPerSample = MathF.Exp(InaudibleExponent / (fade * SampleRate)), rise = 1 / (attack * SampleRate);
        return ApplyToSides(side =>
        {
            float[] result = new float[Math.Min(side.Length, SampleCount(fade + attack))];
            float level = 1;
            for (int i = 0; i < result.Length; i++, level *= decayPerSample) result[i] = side[i] * level * MathF.Min(1, i * rise);
            return result;
        });
    }

    /// <summary>Fades in and out softly.</summary>
    public Tone Swell(float rise, float fall)
    {
        return ApplyToSides(side =>
        {
            float[] result = new float[side.Length];
            for (int i = 0; i < result.Length; i++)
                result[i] = side[i] * Soft(i / (rise * SampleRate)) * Soft((result.Length - 1 - i) / (fall * SampleRate));
            return result;
        });

        static float Soft(float t) => t >= 1 ? 1 : 0.5f - 0.5f * MathF.Cos(t * MathF.PI);
    }

    /// <summary>Removes high frequencies. With a second pitch the filter moves there; a high <paramref name="resonance"/> whistles.</summary>
    public Tone LowPass(float hz, float? to = null, float resonance = 0.7f) => Filter(hz, to ?? hz, resonance, low: 1);

    /// <summary>Keeps the frequencies around a pitch. The higher <paramref name="resonance"/> is, the fewer are left.</summary>
    public Tone BandPass(float hz, float? to = null, float resonance = 1) => Filter(hz, to ?? hz, resonance, middle: 1);

    /// <summary>Compresses loud parts, which makes a tone warmer and fuller.</summary>
    public Tone Drive(float amount) => ApplyToSides(side =>
    {
        float[] result = new float[side.Length];
        for (int i = 0; i < result.Length; i++)
        {
            float driven = side[i] * amount;
            result[i] = driven / MathF.Sqrt(1 + driven * driven);
        }
        return result;
    });

    /// <summary>Changes the speed over time: 2 is twice as fast and an octave higher.</summary>
    public Tone Speed(Func<float, float> speed) => ApplyToSides(side =>
    {
        var result = new List<float>(side.Length);
        for (double position = 0; position < side.Length - 1; position += speed((float)result.Count / SampleRate))
        {
            int i = (int)position;
            result.Add(side[i] + (side[i + 1] - side[i]) * (float)(position - i));
        }
        return [.. result];
    });

    /// <summary>Varies the pitch by some semitones, <paramref name="hz"/> times per second. This sets in gradually.</summary>
    public Tone Vibrato(float hz, float semitones) =>
        Speed(t => 1 + semitones * Semitone * MathF.Sin(t * hz * MathF.Tau) * MathF.Min(1, t * 3));

    /// <summary>Moves the tone to a side: -1 is left, 1 is right.</summary>
    public Tone Pan(float side)
    {
        var (rightVolume, leftVolume) = MathF.SinCos((side + 1) * MathF.PI / 4);
        // With this factor, a tone in the middle keeps its volume on both sides.
        return new((this * (leftVolume * MathF.Sqrt(2))).left, (this * (rightVolume * MathF.Sqrt(2))).right);
    }

    /// <summary>Adds the reverb of a room, which lasts for some seconds.</summary>
    public Tone AddReverb(float volume, float seconds)
    {
        float[] sumLeft = new float[left.Length + SampleCount(seconds)], sumRight = new float[sumLeft.Length];
        left.CopyTo(sumLeft, 0);
        right.CopyTo(sumRight, 0);
        new Reverb(seconds).AddTo(left, right, sumLeft, sumRight, volume / 2);
        return new(sumLeft, sumRight);
    }

    /// <summary>
    /// Returns the loudness as perceived by the ear, which hears low tones less and high ones more. It is the mean over all windows that
    /// aren't much softer than the loudest one; a window is a fifth of a second.
    /// </summary>
    public float Loudness()
    {
        // Windows overlap: each begins one hop, a twentieth of a second, after the one before.
        const int hop = SampleRate / 20, hopsPerWindow = 4;
        // The coefficients of low-pass filters at 40 and 1500 Hz.
        const float bassCoefficient = 0.006f, trebleCoefficient = 0.2f;
        // The energy of each hop. Some silent hops come first, so that even a tone shorter than a window fills one.
        const int silentHops = hopsPerWindow - 1;
        double[] energy = new double[left.Length / hop + hopsPerWindow];
        foreach (float[] side in new[] { left, right })
        {
            float below40Hz = 0, below1500Hz = 0;
            for (int i = 0; i < side.Length; i++)
            {
                below40Hz += (side[i] - below40Hz) * bassCoefficient;
                below1500Hz += (side[i] - below1500Hz) * trebleCoefficient;
                float perceived = side[i] - below40Hz + 0.6f * (side[i] - below1500Hz);
                energy[silentHops + i / hop] += perceived * perceived / (2.0 * hop * hopsPerWindow);
            }
        }
        double[] windows = [.. Enumerable.Range(0, energy.Length - silentHops).Select(i => energy.AsSpan(i, hopsPerWindow).ToArray().Sum())];
        double threshold = windows.Max() / 10;
        return (float)Math.Sqrt(windows.Where(window => window >= threshold).Average());
    }

    /// <summary>Returns the pitch of a note: 60 is middle C, and 12 notes make an octave.</summary>
    public static float Hz(float note) => 440 * MathF.Pow(2, (note - 69) / 12);

    static int SampleCount(float seconds) => (int)(seconds * SampleRate);

    static void AddTo(float[] sum, float[] part, int start)
    {
        for (int i = 0; i < part.Length; i++) sum[start + i] += part[i];
    }

    Tone ApplyToSides(Func<float[], float[]> change)
    {
        float[] changed = change(left);
        return new(changed, IsMono ? changed : change(right));
    }

    /// <summary>
    /// A state-variable filter, which stays stable while its pitch moves. <paramref name="low"/> and <paramref name="middle"/> are the
    /// levels of what lies below and around the pitch.
    /// </summary>
    Tone Filter(float from, float to, float resonance, float low = 0, float middle = 0) => ApplyToSides(side =>
    {
        // The pitch changes after each block, because the tangent is expensive.
        const int blockLength = 16;
        float[] result = new float[side.Length];
        float damping = 1 / resonance, slide = MathF.Pow(to / from, (float)blockLength / result.Length);
        float firstState = 0, secondState = 0, hz = from;
        for (int start = 0; start < result.Length; start += blockLength, hz *= slide)
        {
            float g = MathF.Tan(MathF.PI * MathF.Min(hz / SampleRate, 0.45f)), a = 1 / (1 + g * (g + damping));
            for (int i = start; i < Math.Min(start + blockLength, result.Length); i++)
            {
                float above = (side[i] - (damping + g) * firstState - secondState) * a;
                float around = firstState + g * above;
                float below = secondState + g * around;
                firstState = around + g * above;
                secondState = below + g * around;
                result[i] = low * below + middle * damping * around;
            }
        }
        return result;
    });
}
