namespace Tumbletray.Engine;

/// <summary>The reverb of a small, soft room: a feedback delay network with a low-pass filter in each of its eight delay lines.</summary>
sealed class Reverb(float seconds)
{
    /// <summary>The delays in samples. They are prime numbers, so that echoes rarely coincide.</summary>
    static readonly int[] filterLengths = [113, 331, 557], delayLengths = [1013, 1151, 1289, 1433, 1579, 1723, 1871, 2003];

    readonly AllPassFilter[] leftFilters = [.. filterLengths.Select(length => new AllPassFilter(length))];

    /// <summary>Slightly longer than on the left, so that the sides differ and the sound gets wide.</summary>
    readonly AllPassFilter[] rightFilters = [.. filterLengths.Select(length => new AllPassFilter(length + 23))];
    readonly float[][] delayLines = [.. delayLengths.Select(length => new float[length])];
    readonly float[] decays = [.. delayLengths.Select(length => MathF.Exp(Tone.InaudibleExponent * length / (seconds * Tone.SampleRate)))];
    readonly float[] filtered = new float[delayLengths.Length];
    readonly int[] positions = new int[delayLengths.Length];

    /// <summary>
    /// Adds the reverb of a sound to the sums, which may be longer than the sound. The room keeps its state between calls, so a loop can be
    /// played into it repeatedly.
    /// </summary>
    public void AddTo(ReadOnlySpan<float> left, ReadOnlySpan<float> right, float[] sumLeft, float[] sumRight, float volume)
    {
        Span<float> echoes = stackalloc float[delayLengths.Length];
        for (int i = 0; i < sumLeft.Length; i++)
        {
            float inLeft = i < left.Length ? left[i] : 0, inRight = i < right.Length ? right[i] : 0;
            foreach (var filter in leftFilters) inLeft = filter.Next(inLeft);
            foreach (var filter in rightFilters) inRight = filter.Next(inRight);

            float sum = 0;
            for (int k = 0; k < echoes.Length; k++)
            {
                filtered[k] += (delayLines[k][positions[k]] - filtered[k]) * 0.6f;
                echoes[k] = filtered[k] * decays[k];
                sum += echoes[k];
            }
            // A Householder matrix mixes the echoes without changing their energy: each loses a quarter of the sum of all eight.
            for (int k = 0; k < echoes.Length; k++)
            {
                delayLines[k][positions[k]] = (k % 2 == 0 ? inLeft : inRight) + echoes[k] - sum / 4;
                if (++positions[k] == delayLines[k].Length) positions[k] = 0;
            }
            sumLeft[i] += (echoes[0] - echoes[2] + echoes[4] - echoes[6]) * volume;
            sumRight[i] += (echoes[1] - echoes[3] + echoes[5] - echoes[7]) * volume;
        }
    }

    /// <summary>An all-pass filter that turns one impulse into many small ones without changing the tone colour.</summary>
    sealed class AllPassFilter(int length)
    {
        readonly float[] buffer = new float[length];
        int position;

        public float Next(float sample)
        {
            float old = buffer[position], kept = sample + old * 0.6f;
            buffer[position] = kept;
            if (++position == buffer.Length) position = 0;
            return old - kept * 0.6f;
        }
    }
}
