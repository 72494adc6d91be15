using System.Threading;

namespace Tumbletray.Engine;

/// <summary>
/// Mixes all sounds that are playing. The game starts and stops sounds on its own thread, and the sound card fetches the mix on another.
/// Volumes change gradually, because a jump would be heard as a click.
/// </summary>
sealed class Mixer
{
    const int MaxEffects = 48;

    /// <summary>The number of frames that are mixed at a time. A frame is a left and a right sample.</summary>
    const int FramesPerStep = 64;

    const float StopSeconds = 0.02f, CrossFadeSeconds = 0.6f, MaxPeak = 0.89f;

    /// <summary>The volume of the music while a fanfare plays.</summary>
    const float DuckedVolume = 0.4f;

    readonly Lock gate = new();
    readonly List<Voice> effects = [], tracks = [];

    /// <summary>The present values, which change gradually.</summary>
    float effectVolume = 1, musicVolume = 1, duckingVolume = 1, gain = 1, speed = 1;

    public float EffectVolume { get; set; } = 1;

    public float MusicVolume { get; set; } = 1;

    public float MusicSpeed { get; set; } = 1;

    /// <summary>Whether everything is paused. It continues from the same position later.</summary>
    public bool IsPaused { get; set; }

    public void AddEffect(Sound sound, float volume, float pitch)
    {
        lock (gate)
        {
            if (effects.Count == MaxEffects) effects.RemoveAt(0);
            effects.Add(new(sound, volume, pitch));
        }
    }

    public void StopEffects()
    {
        lock (gate)
            foreach (var effect in effects) effect.Fade(to: 0, StopSeconds);
    }

    /// <summary>Cross-fades to another track, or back to one that hasn't faded out yet.</summary>
    public void ChangeTrack(Sound sound)
    {
        lock (gate)
        {
            foreach (var track in tracks) track.FadeOutAndRemember(CrossFadeSeconds);
            var next = tracks.Find(track => track.Sound == sound);
            if (next is null)
            {
                next = new(sound, startLevel: 0, pitch: 1);
                tracks.Add(next);
            }
            next.Fade(to: 1, CrossFadeSeconds);
        }
    }

    /// <summary>Fills the buffer, with left and right alternating.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (gate)
        {
            for (int start = 0; start < output.Length; start += 2 * FramesPerStep)
            {
                bool hasFadedOut = IsPaused && gain < 0.001f;
                if (hasFadedOut) break;
                var chunk = output[start..Math.Min(start + 2 * FramesPerStep, output.Length)];
                float nextEffectVolume = Approach(effectVolume, EffectVolume), nextMusicVolume = Approach(musicVolume, MusicVolume);
                foreach (var effect in effects) effect.MixInto(chunk, effectVolume, nextEffectVolume);
                float nextDuckingVolume = NextDuckingVolume();
                speed += (MusicSpeed - speed) * 0.01f;
                foreach (var track in tracks)
                {
                    track.Pitch = speed;
                    track.MixInto(chunk, musicVolume * duckingVolume, nextMusicVolume * nextDuckingVolume);
                }
                effectVolume = nextEffectVolume;
                musicVolume = nextMusicVolume;
                duckingVolume = nextDuckingVolume;
                ApplyGain(chunk);
            }
            effects.RemoveAll(static voice => voice.HasEnded);
            tracks.RemoveAll(static voice => voice.HasEnded);
        }
    }

    /// <summary>Returns the next volume of the music. It drops within a tenth of a second for a fanfare and comes back slowly.</summary>
    float NextDuckingVolume() => EffectVolume > 0 && effects.Exists(static voice => voice.Sound.DucksMusic)
        ? duckingVolume + (DuckedVolume - duckingVolume) * 0.03f
        : duckingVolume + (1 - duckingVolume) * 0.003f;

    static float Approach(float volume, float target) => MathF.Abs(target - volume) < 0.001f ? target : volume + (target - volume) * 0.2f;

    /// <summary>
    /// Lowers the volume of everything for a moment when many sounds come together, because the peaks would be cut off otherwise. Also fades
    /// out for a pause, and in again after it.
    /// </summary>
    void ApplyGain(Span<float> chunk)
    {
        float peak = 0;
        foreach (float sample in chunk) peak = MathF.Max(peak, MathF.Abs(sample));
        float highestGain = MaxPeak / MathF.Max(peak, MaxPeak);
        float plannedGain = IsPaused ? MathF.Max(gain - 0.1f, 0) : gain + (1 - gain) * 0.02f;
        float nextGain = MathF.Min(highestGain, plannedGain);
        // The new gain is reached before the first sample that would be too loud with the old one.
        float loudestAllowed = MaxPeak / gain;
        int rampLength = chunk.IndexOfAnyExceptInRange(-loudestAllowed, loudestAllowed);
        if (rampLength < 0) rampLength = chunk.Length;
        for (int i = 0; i < chunk.Length; i++) chunk[i] *= i < rampLength ? gain + (nextGain - gain) * i / rampLength : nextGain;
        gain = nextGain;
    }
}
