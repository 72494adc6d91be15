namespace Tumbletray.Tools;

/// <summary>
/// The measurements of a sound. Loudness is in decibels relative to the maximum level. Peak, offset, start and end are fractions of that
/// level, and the centre of the spectrum is in hertz.
/// </summary>
sealed class SoundMeasurements
{
    /// <summary>How many samples each column of the spectrum is made of.</summary>
    public const int Window = 1024;

    public SoundMeasurements(string name, Sound sound)
    {
        Name = name;
        Seconds = sound.Seconds;
        var samples = sound.Samples;
        float[] left = new float[samples.Length / 2], right = new float[left.Length];
        for (int i = 0; i < left.Length; i++)
        {
            left[i] = samples[2 * i] / 32768f;
            right[i] = samples[2 * i + 1] / 32768f;
        }
        Wave = [.. left.Zip(right, (l, r) => (l + r) / 2)];
        Loudness = Decibels(new Tone(left, right).Loudness());
        Peak = left.Concat(right).Max(MathF.Abs);
        Offset = Wave.Average();
        Start = MathF.Abs(Wave[0]);
        End = MathF.Abs(Wave[^1]);
        // The jump from the end to the start, compared with the largest difference between neighbouring samples near the end.
        float maxStep = 0;
        for (int i = Math.Max(1, Wave.Length - 400); i < Wave.Length; i++) maxStep = MathF.Max(maxStep, MathF.Abs(Wave[i] - Wave[i - 1]));
        Seam = MathF.Abs(Wave[0] - Wave[^1]) / MathF.Max(maxStep, 1e-4f);

        int columns = Math.Clamp(Wave.Length / 256, 1, 600);
        Spectrum = new float[columns][];
        double totalPower = 0, weightedFrequencies = 0, highPower = 0;
        for (int column = 0; column < columns; column++)
        {
            int start = (int)((long)column * Math.Max(0, Wave.Length - Window) / Math.Max(1, columns - 1));
            var frequencies = FrequenciesAt(start);
            Spectrum[column] = new float[Window / 2];
            for (int i = 1; i < Window / 2; i++)
            {
                double magnitude = frequencies[i].Magnitude, power = magnitude * magnitude;
                double hz = (double)i * Tone.SampleRate / Window;
                Spectrum[column][i] = Decibels((float)magnitude / Window * 4);
                totalPower += power;
                weightedFrequencies += power * hz;
                if (hz > 6000) highPower += power;
            }
        }
        Centre = (float)(weightedFrequencies / totalPower);
        Highs = (float)(highPower / totalPower);
    }

    public string Name { get; }
    public float Seconds { get; }
    public float Loudness { get; }
    public float Peak { get; }
    public float Offset { get; }
    public float Start { get; }
    public float End { get; }
    public float Seam { get; }
    public float Centre { get; }
    public float Highs { get; }
    public float[] Wave { get; }
    public float[][] Spectrum { get; }

    public override string ToString() =>
        $"{Name,-28}{Seconds,8:0.00}{Loudness,9:0.0}{Peak,7:0.00}{Offset,9:0.0000}{Start,8:0.000}{End,8:0.000}{Seam,8:0.0}{Centre,8:0}{Highs,8:0.000}";

    /// <summary>Transforms one window of the sound, which fades in and out.</summary>
    Complex[] FrequenciesAt(int start)
    {
        var window = new Complex[Window];
        for (int i = 0; i < Window && start + i < Wave.Length; i++)
            window[i] = Wave[start + i] * (0.5 - 0.5 * Math.Cos(i * Math.Tau / Window));
        Transform(window);
        return window;
    }

    static float Decibels(float level) => 20 * MathF.Log10(MathF.Max(level, 1e-6f));

    /// <summary>A Fourier transform in place. The length must be a power of two.</summary>
    static void Transform(Complex[] data)
    {
        for (int i = 1, j = 0; i < data.Length; i++)
        {
            int bit = data.Length >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
            if (i < j) (data[i], data[j]) = (data[j], data[i]);
        }
        for (int size = 2; size <= data.Length; size <<= 1)
        {
            var turn = Complex.FromPolarCoordinates(1, -Math.Tau / size);
            for (int start = 0; start < data.Length; start += size)
            {
                var angle = Complex.One;
                for (int i = start; i < start + size / 2; i++, angle *= turn)
                {
                    Complex even = data[i], odd = data[i + size / 2] * angle;
                    (data[i], data[i + size / 2]) = (even + odd, even - odd);
                }
            }
        }
    }
}
