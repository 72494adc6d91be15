using System.Threading;

namespace Tumbletray.Engine;

/// <summary>
/// Mixes all sounds that are playing. The game starts and stops sounds on its own thread, and the sound card fetches the mix on another.
/// Volumes change gradually, because a jump would be heard as a click.
/// </summary>
sealed class Mixer
{
    const int MostEffects = 48, Step = 64;
    const float StopSeconds = 0.02f, CrossFadeSeconds = 0.6f, Ceiling = 0.89f, Behind = 0.4f;

    readonly Lock gate = new();
    readonly List<Voice> effects = [], tracks = [];
    float effectVolume = 1, musicVolume = 1, behind = 1, gain = 1, speed = 1;

    public float EffectVolume { get; set; } = 1;

    public float MusicVolume { get; set; } = 1;

    public float MusicSpeed { get; set; } = 1;

    /// <summary>Whether everything is paused. It continues from the same position later.</summary>
    public bool Paused { get; set; }

    public void AddEffect(Sound sound, float volume, float pitch)
    {
        lock (gate)
        {
            if (effects.Count == MostEffects) effects.RemoveAt(0);
            effects.Add(new(sound, volume, pitch));
        }
    }

    public void StopEffects()
    {
        lock (gate)
            foreach (var effect in effects) effect.Fade(0, StopSeconds);
    }

    /// <summary>Cross-fades to another track, or back to one that hasn't faded out yet.</summary>
    public void ChangeTrack(Sound sound)
    {
        lock (gate)
        {
            foreach (var track in tracks) track.Leave(CrossFadeSeconds);
            var next = tracks.Find(track => track.Sound == sound);
            if (next is null) tracks.Add(next = new(sound, 0, 1));
            next.Fade(1, CrossFadeSeconds);
        }
    }

    /// <summary>Fills the buffer, with left and right alternating.</summary>
    public void Play(Span<float> output)
    {
        output.Clear();
        lock (gate)
        {
            for (int start = 0; start < output.Length && !(Paused && gain < 0.001f); start += 2 * Step)
            {
                var part = output[start..Math.Min(start + 2 * Step, output.Length)];
                float toEffects = Near(effectVolume, EffectVolume), toMusic = Near(musicVolume, MusicVolume);
                foreach (var effect in effects) effect.AddTo(part, effectVolume, toEffects);
                float toBehind = MakeRoom();
                speed += (MusicSpeed - speed) * 0.01f;
                foreach (var track in tracks)
                {
                    track.Pitch = speed;
                    track.AddTo(part, musicVolume * behind, toMusic * toBehind);
                }
                (effectVolume, musicVolume, behind) = (toEffects, toMusic, toBehind);
                Limit(part);
            }
            effects.RemoveAll(static voice => voice.IsOver);
            tracks.RemoveAll(static voice => voice.IsOver);
        }
    }

    /// <summary>Returns the next volume of the music. It drops within a tenth of a second for a fanfare and comes back slowly.</summary>
    float MakeRoom() => EffectVolume > 0 && effects.Exists(static voice => voice.Sound.Leads)
        ? behind + (Behind - behind) * 0.03f
        : behind + (1 - behind) * 0.003f;

    static float Near(float volume, float wanted) => MathF.Abs(wanted - volume) < 0.001f ? wanted : volume + (wanted - volume) * 0.2f;

    /// <summary>
    /// Lowers the volume of everything for a moment when many sounds come together, because the peaks would be cut off otherwise.
    /// </summary>
    void Limit(Span<float> part)
    {
        float peak = 0;
        foreach (float sample in part) peak = MathF.Max(peak, MathF.Abs(sample));
        float to = MathF.Min(Ceiling / MathF.Max(peak, Ceiling), Paused ? MathF.Max(gain - 0.1f, 0) : gain + (1 - gain) * 0.02f);
        // The volume is already low enough when the first sample comes that would be too loud.
        float loudest = Ceiling / gain;
        int length = part.IndexOfAnyExceptInRange(-loudest, loudest);
        if (length < 0) length = part.Length;
        for (int i = 0; i < part.Length; i++) part[i] *= i < length ? gain + (to - gain) * i / length : to;
        gain = to;
    }
}
