namespace Tumbletray.Engine;

/// <summary>The reverb of a small, soft room: eight delays that feed each other and get duller with every round.</summary>
sealed class Echoes(float seconds)
{
    static readonly int[] spreads = [113, 331, 557], delays = [1013, 1151, 1289, 1433, 1579, 1723, 1871, 2003];

    readonly Spread[] toLeft = [.. spreads.Select(length => new Spread(length))], toRight = [.. spreads.Select(length => new Spread(length + 23))];
    readonly float[][] lines = [.. delays.Select(length => new float[length])];
    readonly float[] losses = [.. delays.Select(length => MathF.Exp(-6.9f * length / (seconds * Tone.Rate)))];
    readonly float[] dulled = new float[delays.Length];
    readonly int[] at = new int[delays.Length];

    /// <summary>
    /// Adds the reverb of a sound to the sums, which may be longer than the sound. The room keeps its state between calls, so a loop can be
    /// played into it repeatedly.
    /// </summary>
    public void Answer(ReadOnlySpan<float> left, ReadOnlySpan<float> right, float[] sumLeft, float[] sumRight, float volume)
    {
        Span<float> round = stackalloc float[delays.Length];
        for (int i = 0; i < sumLeft.Length; i++)
        {
            float inLeft = i < left.Length ? left[i] : 0, inRight = i < right.Length ? right[i] : 0;
            foreach (var spread in toLeft) inLeft = spread.Next(inLeft);
            foreach (var spread in toRight) inRight = spread.Next(inRight);

            float sum = 0;
            for (int k = 0; k < round.Length; k++)
            {
                dulled[k] += (lines[k][at[k]] - dulled[k]) * 0.6f;
                round[k] = dulled[k] * losses[k];
                sum += round[k];
            }
            for (int k = 0; k < round.Length; k++)
            {
                lines[k][at[k]] = (k % 2 == 0 ? inLeft : inRight) + round[k] - sum / 4;
                if (++at[k] == lines[k].Length) at[k] = 0;
            }
            sumLeft[i] += (round[0] - round[2] + round[4] - round[6]) * volume;
            sumRight[i] += (round[1] - round[3] + round[5] - round[7]) * volume;
        }
    }

    /// <summary>An all-pass filter that turns one impulse into many small ones without changing the tone colour.</summary>
    sealed class Spread(int length)
    {
        readonly float[] line = new float[length];
        int at;

        public float Next(float sample)
        {
            float old = line[at], kept = sample + old * 0.6f;
            line[at] = kept;
            if (++at == line.Length) at = 0;
            return old - kept * 0.6f;
        }
    }
}
