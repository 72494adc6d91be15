namespace Tumbletray.Engine;

/// <summary>A rendered sound that is being played.</summary>
sealed class Voice(Sound sound, float startLevel, float pitch)
{
    public float Pitch { get; set; } = pitch;

    readonly short[] samples = sound.Rendering.Result;
    readonly int frameCount = sound.Rendering.Result.Length / 2;
    double position = sound.ResumePosition;
    float level = startLevel, target = startLevel, fadeRate;

    /// <summary>Whether it is over or has faded out. A new track is silent too, but its first fade is still to come.</summary>
    public bool HasEnded => position >= frameCount || level == 0 && target == 0 && fadeRate > 0;

    public Sound Sound => sound;

    /// <summary>Fades out. The sound goes on from here the next time.</summary>
    public void FadeOutAndRemember(float seconds)
    {
        sound.ResumePosition = position;
        Fade(to: 0, seconds);
    }

    public void Fade(float to, float seconds)
    {
        target = to;
        fadeRate = 1 / (seconds * Tone.SampleRate);
    }

    /// <summary>Adds the next samples to the output, while the volume changes evenly from one value to the other.</summary>
    public void MixInto(Span<float> output, float fromVolume, float toVolume)
    {
        int count = output.Length / 2;
        float volume = level * fromVolume;
        level += Math.Clamp(target - level, -fadeRate * count, fadeRate * count);
        float change = (level * toVolume - volume) / count;
        for (int i = 0; i < count && position < frameCount; i++, volume += change)
        {
            int frame = (int)position, nextFrame = frame + 1;
            if (nextFrame == frameCount) nextFrame = sound.Loops ? 0 : frame;
            // Interpolates linearly between the two frames.
            float nextFrameVolume = (float)(position - frame) * volume / short.MaxValue;
            float frameVolume = volume / short.MaxValue - nextFrameVolume;
            output[2 * i] += samples[2 * frame] * frameVolume + samples[2 * nextFrame] * nextFrameVolume;
            output[2 * i + 1] += samples[2 * frame + 1] * frameVolume + samples[2 * nextFrame + 1] * nextFrameVolume;
            position += Pitch;
            if (sound.Loops && position >= frameCount) position -= frameCount;
        }
    }
}
