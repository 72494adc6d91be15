using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Plays effects and one track of music by name. A name may be written as an address, with folders and an ending; only
/// what stands between them counts. Calls never wait: a sound that was not needed before comes some milliseconds late.
/// Without a sound card all goes on as if there were one.
/// </summary>
public sealed class AudioPlayer
{
    const int RememberedNames = 100;

    readonly IReadOnlyDictionary<string, Sound> sounds;
    readonly Mixer mixer = new();
    readonly MusicBox music;
    readonly List<(Sound Sound, float Volume, float Pitch)> waiting = [];
    readonly Queue<string> played = [];
    Task? opening;
    bool isRecorded;
    double now, effectsEnd;

    public AudioPlayer(IReadOnlyDictionary<string, Sound> sounds)
    {
        this.sounds = sounds;
        music = new(mixer);
    }

    /// <summary>From 0 to 1. At 0 everything goes on unheard.</summary>
    public float EffectVolume
    {
        get => mixer.EffectVolume;
        set => mixer.EffectVolume = value;
    }

    public float MusicVolume
    {
        get => mixer.MusicVolume;
        set => mixer.MusicVolume = value;
    }

    /// <summary>For a track that follows what happens: above 1 it is faster and higher. Another track begins at 1.</summary>
    public float MusicSpeed
    {
        get => mixer.MusicSpeed;
        set => mixer.MusicSpeed = value;
    }

    /// <summary>Holds effects and music where they are.</summary>
    public bool Paused
    {
        get => mixer.Paused;
        set => mixer.Paused = value;
    }

    /// <summary>The track that was asked for last.</summary>
    public string? Music { get; private set; }

    /// <summary>The effects that were asked for lately, the newest at the end.</summary>
    public IReadOnlyCollection<string> Played => played;

    public bool HasEffects => waiting.Count > 0 || now < effectsEnd;

    bool IsHeard => isRecorded || opening is { IsCompleted: true } && SoundCard.IsPlaying;

    /// <summary>Any number may overlap. A <paramref name="pitch"/> of 2 is an octave higher and half as long.</summary>
    public void PlayEffect(string name, float volume = 1, float pitch = 1)
    {
        if (Find(name) is not { } sound) return;
        played.Enqueue(name);
        if (played.Count > RememberedNames) played.Dequeue();
        waiting.Add((sound, volume, pitch * sound.NextPitch()));
        if (opening is null) sound.Rendering.Wait();
        StartEffects();
    }

    /// <summary>Renders what will soon be heard, one after another, so that nothing comes late the first time.</summary>
    public void Prepare(IReadOnlyList<Sound> soon)
    {
        if (opening is null) return;
        Task.Run(() =>
        {
            foreach (var sound in soon) sound.Rendering.Wait();
        });
    }

    public void StopEffects()
    {
        waiting.Clear();
        effectsEnd = now;
        mixer.StopEffects();
    }

    /// <summary>Loops a track until another one is asked for. The one that is playing goes on undisturbed.</summary>
    public void PlayMusic(string name)
    {
        if (Find(name) is not { } track) return;
        if (Music != name) MusicSpeed = 1;
        Music = name;
        music.Play(track);
    }

    /// <summary>Once a frame: starts what has been rendered in the meantime.</summary>
    public void Update(float seconds)
    {
        if (!Paused) now += seconds;
        StartEffects();
        if (IsHeard) music.Update();
    }

    /// <summary>For a game without a sound card: from the first call on it plays into these, left and right in turn.</summary>
    public void Record(Span<float> output)
    {
        isRecorded = true;
        mixer.Play(output);
    }

    /// <summary>The game can be heard from now on. Without this it renders only what it needs to know how long effects last.</summary>
    internal void Open() => opening = SoundCard.Open(mixer);

    /// <returns>False where a sound server still doesn't answer, which can take half a minute.</returns>
    internal bool Close()
    {
        const int patience = 1000;
        if (opening is null) return true;
        if (!opening.Wait(patience)) return false;
        opening = null;
        SoundCard.Close();
        return true;
    }

    void StartEffects()
    {
        for (int i = 0; i < waiting.Count; i++)
        {
            var (sound, volume, pitch) = waiting[i];
            if (!sound.Rendering.IsCompleted) continue;
            waiting.RemoveAt(i--);
            effectsEnd = Math.Max(effectsEnd, now + sound.Seconds / pitch);
            if (IsHeard) mixer.AddEffect(sound, volume, pitch);
        }
    }

    Sound? Find(string name)
    {
        if (sounds.TryGetValue(Path.GetFileNameWithoutExtension(name), out var sound)) return sound;
        Log.Warning("sound", $"There is no sound called \"{name}\"");
        return null;
    }
}
