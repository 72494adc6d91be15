namespace Tumbletray.Engine;

public sealed partial class Tone
{
    public static Tone Sine(float hz, float seconds) => Wave(hz, hz, seconds, 1);

    /// <summary>A sine that slides from one pitch to another.</summary>
    public static Tone Sine(float from, float to, float seconds) => Wave(from, to, seconds, 1);

    /// <summary>
    /// An even tone that slides between two pitches. <paramref name="overtones"/> are the levels of the basic tone and its overtones.
    /// </summary>
    public static Tone Wave(float from, float to, float seconds, params ReadOnlySpan<float> overtones)
    {
        float[] result = new float[Samples(seconds)];
        int audible = Math.Clamp((int)(Rate * 0.4f / MathF.Max(from, to)), 1, overtones.Length);
        double phase = 0, step = from * Math.Tau / Rate, slide = Math.Pow(to / from, 1.0 / result.Length);
        for (int i = 0; i < result.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos((float)phase);
            // Each overtone is calculated from the two below it.
            float below = 0, current = sine, sum = 0;
            for (int k = 0; k < audible; k++)
            {
                sum += current * overtones[k];
                (below, current) = (current, 2 * cosine * current - below);
            }
            result[i] = sum;
            phase = (phase + step) % Math.Tau;
            step *= slide;
        }
        return new(result);
    }

    /// <summary>White noise, to be filtered. Another seed gives another noise.</summary>
    public static Tone Noise(float seconds, int seed = 1)
    {
        float[] result = new float[Samples(seconds)];
        uint state = (uint)seed * 2654435769 | 1;
        for (int i = 0; i < result.Length; i++)
        {
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            result[i] = (int)state / (float)int.MaxValue;
        }
        return new(result);
    }

    /// <summary>
    /// A solid object that is hit: some pure tones that fade one by one. Ratios are relative to the pitch, and fades are in seconds. Wood
    /// has few and short tones, glass and metal have many and long ones.
    /// </summary>
    public static Tone Struck(float hz, params ReadOnlySpan<(float Ratio, float Level, float Fade)> modes)
    {
        float longest = 0;
        foreach (var mode in modes) longest = MathF.Max(longest, mode.Fade);
        float[] result = new float[Samples(longest)];
        foreach (var (ratio, level, fade) in modes)
        {
            double angle = hz * ratio * Math.Tau / Rate, loss = Math.Exp(-6.9 / (fade * Rate));
            if (angle > 0.8 * Math.PI) continue;
            double turn = 2 * loss * Math.Cos(angle), keep = loss * loss;
            double before = -Math.Sin(angle) / loss, current = 0;
            int length = Math.Min(result.Length, Samples(fade));
            for (int i = 0; i < length; i++)
            {
                result[i] += (float)current * level;
                (before, current) = (current, turn * current - keep * before);
            }
        }
        return new(result);
    }

    /// <summary>A plucked string. <paramref name="soft"/> goes from 0 (steel string, fingernail) to 1 (nylon string, thumb).</summary>
    public static Tone Pluck(float hz, float seconds, float soft = 0.5f)
    {
        float[] result = new float[Samples(seconds)];
        // The wave runs around a loop that is one period long: a delay, a low-pass filter, and an all-pass filter for the fraction of a
        // sample.
        float dull = 0.1f + 0.4f * soft, period = Rate / hz - DelayOf(dull, hz);
        int delay = (int)(period - 0.3f);
        float rest = period - delay, bend = (1 - rest) / (1 + rest), loss = MathF.Exp(-6.9f / (seconds * hz));
        float[] loop = new float[delay];
        float[] scratch = Noise((delay + 1f) / Rate).left;
        for (int i = 0; i < delay; i++)
        {
            // The finger lifts the string at a fifth of its length and lets go. The loop starts where the wave crosses zero.
            float along = ((float)i / delay + 0.1f) % 1, lifted = along < 0.2f ? along / 0.2f : (1 - along) / 0.8f;
            loop[i] = lifted - 0.5f + scratch[i] * (1 - soft) * 0.5f * MathF.Sin(i * MathF.PI / delay);
        }

        float dulled = 0, lastIn = 0, lastOut = 0;
        for (int i = 0, at = 0; i < result.Length; i++, at = at + 1 == delay ? 0 : at + 1)
        {
            float sample = loop[at];
            dulled += (sample - dulled) * (1 - dull);
            lastOut = bend * (dulled - lastOut) + lastIn;
            lastIn = dulled;
            result[i] = sample;
            loop[at] = lastOut * loss;
        }
        return new(result);

        // Returns by how many samples a one-pole filter delays a tone.
        static float DelayOf(float keep, float hz)
        {
            var (sine, cosine) = MathF.SinCos(hz * MathF.Tau / Rate);
            return MathF.Atan2(keep * sine, 1 - keep * cosine) / (hz * MathF.Tau / Rate);
        }
    }
}
