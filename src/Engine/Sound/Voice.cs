namespace Tumbletray.Engine;

/// <summary>A rendered sound that is being played.</summary>
sealed class Voice(Sound sound, float startLevel, float pitch)
{
    public float Pitch { get; set; } = pitch;

    readonly short[] samples = sound.Rendering.Result;
    readonly int frames = sound.Rendering.Result.Length / 2;
    double at = sound.LeftAt;
    float level = startLevel, target = startLevel, pace;

    public bool IsOver => at >= frames || level == 0 && target == 0 && pace > 0;

    public Sound Sound => sound;

    /// <summary>Fades out. The sound goes on from here the next time.</summary>
    public void Leave(float seconds)
    {
        sound.LeftAt = at;
        Fade(0, seconds);
    }

    public void Fade(float to, float seconds) => (target, pace) = (to, 1 / (seconds * Tone.Rate));

    /// <summary>Adds the next samples to the output, while the volume changes evenly from one value to the other.</summary>
    public void AddTo(Span<float> output, float fromVolume, float toVolume)
    {
        int count = output.Length / 2;
        float volume = level * fromVolume;
        level += Math.Clamp(target - level, -pace * count, pace * count);
        float change = (level * toVolume - volume) / count;
        for (int i = 0; i < count && at < frames; i++, volume += change)
        {
            int now = (int)at, next = now + 1 < frames ? now + 1 : sound.Loops ? 0 : now;
            float part = (float)(at - now) * volume / short.MaxValue, rest = volume / short.MaxValue - part;
            output[2 * i] += samples[2 * now] * rest + samples[2 * next] * part;
            output[2 * i + 1] += samples[2 * now + 1] * rest + samples[2 * next + 1] * part;
            at += Pitch;
            if (sound.Loops && at >= frames) at -= frames;
        }
    }
}
