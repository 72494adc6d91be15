using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Plays sound effects and one track of music by name. Folders and an extension in the name are ignored. In a window, calls don't block: a
/// sound that hasn't been rendered yet starts some milliseconds late. Without a sound card the game runs the same, but silently.
/// </summary>
public sealed class AudioPlayer
{
    const int MaxRememberedNames = 100;

    readonly IReadOnlyDictionary<string, Sound> sounds;
    readonly Mixer mixer = new();
    readonly MusicPlayer musicPlayer;
    readonly List<(Sound Sound, float Volume, float Pitch)> pendingEffects = [];
    readonly Queue<string> requestedEffects = [];

    /// <summary>Opens the sound card; null in headless play.</summary>
    Task? openTask;

    bool isRecorded;

    /// <summary>The time since the start and the time at which the last effect ends, in seconds without pauses.</summary>
    double now, effectsEnd;

    public AudioPlayer(IReadOnlyDictionary<string, Sound> sounds)
    {
        this.sounds = sounds;
        musicPlayer = new(mixer);
    }

    /// <summary>The volume of effects, from 0 to 1. At 0 they go on without being heard.</summary>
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

    /// <summary>The speed of the music, which also changes its pitch. Another track begins at 1 again.</summary>
    public float MusicSpeed
    {
        get => mixer.MusicSpeed;
        set => mixer.MusicSpeed = value;
    }

    /// <summary>Whether effects and music are paused. They go on from where they stopped.</summary>
    public bool IsPaused
    {
        get => mixer.IsPaused;
        set => mixer.IsPaused = value;
    }

    /// <summary>The name of the track that was requested last.</summary>
    public string? Music { get; private set; }

    /// <summary>The names of the last effects that were requested, with the newest at the end.</summary>
    public IReadOnlyCollection<string> RequestedEffects => requestedEffects;

    public bool IsPlayingEffects => pendingEffects.Count > 0 || now < effectsEnd;

    bool IsCardOpen => openTask is { IsCompleted: true } && SoundCard.IsOpen;

    bool IsAudible => isRecorded || IsCardOpen;

    /// <summary>
    /// Plays an effect. Effects can overlap, but if there are too many, the oldest one ends. A <paramref name="pitch"/> of 2 is an octave
    /// higher and half as long.
    /// </summary>
    public void PlayEffect(string name, float volume = 1, float pitch = 1)
    {
        if (Find(name) is not { } sound) return;
        requestedEffects.Enqueue(name);
        if (requestedEffects.Count > MaxRememberedNames) requestedEffects.Dequeue();
        pendingEffects.Add((sound, volume, pitch * sound.NextTranspositionFactor()));
        // Headless play has to know at once how long the effect lasts.
        if (openTask is null) sound.Rendering.Wait();
        StartEffects();
    }

    /// <summary>Renders sounds that are needed soon, one after another, so that they aren't late the first time.</summary>
    public void Prepare(IReadOnlyList<Sound> neededSounds)
    {
        if (openTask is null) return;
        Task.Run(() =>
        {
            foreach (var sound in neededSounds) sound.Rendering.Wait();
        });
    }

    public void StopEffects()
    {
        pendingEffects.Clear();
        effectsEnd = now;
        mixer.StopEffects();
    }

    /// <summary>Loops a track until another one is requested. If it is playing already, it goes on without interruption.</summary>
    public void PlayMusic(string name)
    {
        if (Find(name) is not { } track) return;
        if (Music != name) MusicSpeed = 1;
        Music = name;
        musicPlayer.Play(track);
    }

    /// <summary>Called once per frame. Starts sounds that have been rendered in the meantime.</summary>
    public void Update(float seconds)
    {
        if (!IsPaused) now += seconds;
        StartEffects();
        if (IsAudible) musicPlayer.Update();
    }

    /// <summary>
    /// Fills a buffer with the sound that follows, left and right alternating, for a game without a sound card. Sounds are mixed only from
    /// the first call on.
    /// </summary>
    public void Record(Span<float> output)
    {
        isRecorded = true;
        mixer.Mix(output);
    }

    /// <summary>Opens the sound card. Without this call, sounds aren't played, but still rendered to find out how long they last.</summary>
    internal void Open() => openTask = SoundCard.Open(mixer);

    /// <summary>Opens the sound card again. Call this when a device was removed.</summary>
    internal void Reopen()
    {
        if (IsCardOpen) openTask = SoundCard.Reopen(mixer);
    }

    /// <summary>Does something that stops all threads for a moment, such as a long garbage collection, without a gap in the sound.</summary>
    internal void PlayThrough(Action interruption)
    {
        if (IsCardOpen) SoundCard.PlayThrough(interruption);
        else interruption();
    }

    /// <returns>False if the sound server still hasn't answered, which can take half a minute.</returns>
    internal bool Close()
    {
        const int timeoutMilliseconds = 1000;
        if (openTask is null) return true;
        if (!openTask.Wait(timeoutMilliseconds)) return false;
        openTask = null;
        SoundCard.Close();
        return true;
    }

    void StartEffects()
    {
        for (int i = 0; i < pendingEffects.Count; i++)
        {
            var (sound, volume, pitch) = pendingEffects[i];
            if (!sound.Rendering.IsCompleted) continue;
            pendingEffects.RemoveAt(i--);
            effectsEnd = Math.Max(effectsEnd, now + sound.Seconds / pitch);
            if (IsAudible) mixer.AddEffect(sound, volume, pitch);
        }
    }

    Sound? Find(string name)
    {
        if (sounds.TryGetValue(Path.GetFileNameWithoutExtension(name), out var sound)) return sound;
        Log.Warning("sound", $"There is no sound called \"{name}\"");
        return null;
    }
}
