namespace Tumbletray.Engine;

public sealed partial class Tone
{
    public static Tone Sine(float hz, float seconds) => Wave(hz, hz, seconds, levels: 1);

    /// <summary>A sine that slides from one pitch to another.</summary>
    public static Tone Sine(float from, float to, float seconds) => Wave(from, to, seconds, levels: 1);

    /// <summary>
    /// An even tone that slides between two pitches. <paramref name="levels"/> are the levels of the fundamental and its overtones.
    /// </summary>
    public static Tone Wave(float from, float to, float seconds, params ReadOnlySpan<float> levels)
    {
        float[] result = new float[SampleCount(seconds)];
        // Overtones that are too high for the sample rate are left out.
        int audibleCount = Math.Clamp((int)(SampleRate * 0.4f / MathF.Max(from, to)), 1, levels.Length);
        double phase = 0, step = from * Math.Tau / SampleRate, slide = Math.Pow(to / from, 1.0 / result.Length);
        for (int i = 0; i < result.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos((float)phase);
            // Each overtone is calculated from the two below it.
            float below = 0, current = sine, sum = 0;
            for (int k = 0; k < audibleCount; k++)
            {
                sum += current * levels[k];
                float next = 2 * cosine * current - below;
                below = current;
                current = next;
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
        float[] result = new float[SampleCount(seconds)];
        // Xorshift, a fast random generator. The factor spreads small seeds over all bits, and the state must not be 0.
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
        float[] result = new float[SampleCount(longest)];
        foreach (var (ratio, level, fade) in modes)
        {
            // A damped sine, of which each sample is calculated from the two before.
            double angle = hz * ratio * Math.Tau / SampleRate, decayPerSample = Math.Exp(InaudibleExponent / (fade * SampleRate));
            if (angle > 0.8 * Math.PI) continue; // too high for the sample rate
            double coefficient = 2 * decayPerSample * Math.Cos(angle), feedback = decayPerSample * decayPerSample;
            double previous = -Math.Sin(angle) / decayPerSample, current = 0;
            int length = Math.Min(result.Length, SampleCount(fade));
            for (int i = 0; i < length; i++)
            {
                result[i] += (float)current * level;
                double next = coefficient * current - feedback * previous;
                previous = current;
                current = next;
            }
        }
        return new(result);
    }

    /// <summary>A plucked string. <paramref name="softness"/> goes from 0 (steel string, fingernail) to 1 (nylon string, thumb).</summary>
    public static Tone Pluck(float hz, float seconds, float softness = 0.5f)
    {
        float[] result = new float[SampleCount(seconds)];
        // The wave runs around a loop that is one period long: a delay, a low-pass filter, and an all-pass filter for the fraction of a
        // sample.
        float damping = 0.1f + 0.4f * softness, neededDelay = SampleRate / hz - DelayOf(damping, hz);
        // The all-pass filter works best with a fraction between 0.3 and 1.3.
        int delay = (int)(neededDelay - 0.3f);
        float fraction = neededDelay - delay, allPass = (1 - fraction) / (1 + fraction);
        float decayPerPeriod = MathF.Exp(InaudibleExponent / (seconds * hz));
        float[] loop = new float[delay];
        float[] noise = Noise((delay + 1f) / SampleRate).left;
        for (int i = 0; i < delay; i++)
        {
            // The finger lifts the string at a fifth of its length and lets go. The loop starts where the wave crosses zero.
            float position = ((float)i / delay + 0.1f) % 1, height = position < 0.2f ? position / 0.2f : (1 - position) / 0.8f;
            loop[i] = height - 0.5f + noise[i] * (1 - softness) * 0.5f * MathF.Sin(i * MathF.PI / delay);
        }

        float filtered = 0, lastIn = 0, lastOut = 0;
        for (int i = 0; i < result.Length; i++)
        {
            int position = i % delay;
            float sample = loop[position];
            filtered += (sample - filtered) * (1 - damping);
            lastOut = allPass * (filtered - lastOut) + lastIn;
            lastIn = filtered;
            result[i] = sample;
            loop[position] = lastOut * decayPerPeriod;
        }
        return new(result);

        // Returns by how many samples a one-pole filter delays a tone.
        static float DelayOf(float damping, float hz)
        {
            var (sine, cosine) = MathF.SinCos(hz * MathF.Tau / SampleRate);
            return MathF.Atan2(damping * sine, 1 - damping * cosine) / (hz * MathF.Tau / SampleRate);
        }
    }
}
