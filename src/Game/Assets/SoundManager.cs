namespace Tumbletray.Game;

/// <summary>
/// Plays sound effects and music by file name. The player's switches for both are here. What is switched off plays on at volume 0, so that
/// music continues at the right point later.
/// </summary>
public sealed class SoundManager : Singleton<SoundManager>
{
    /// <summary>The open views with music of their own, in the order in which they opened.</summary>
    readonly List<(Lifecycle View, string Track)> viewMusic = [];

    /// <summary>The music that was playing before the music of these views. It returns when the last of them has closed.</summary>
    string previousMusic = "";

    string lastEffect = "";

    static AudioPlayer Audio => Host.Current.Audio;

    public bool MusicPlay
    {
        get => Audio.MusicVolume > 0;
        set => Audio.MusicVolume = value ? 1 : 0;
    }

    public bool SoundPlay
    {
        get => Audio.EffectVolume > 0;
        set => Audio.EffectVolume = value ? 1 : 0;
    }

    public void PlaySound(string soundName)
    {
        if (soundName == "") return;
        lastEffect = soundName;
        Audio.PlayEffect(soundName);
    }

    /// <summary>Repeats the last effect when no other effect is playing. Call it every frame to keep a sound going.</summary>
    public void PlayLoop()
    {
        if (!Audio.IsPlayingEffects) PlaySound(lastEffect);
    }

    /// <summary>Plays a track in a loop. If it is already playing, it continues without a break.</summary>
    public void PlayBgMusic(string track)
    {
        if (track != "") Audio.PlayMusic(track);
    }

    /// <summary>
    /// Plays the music of a place, such as "temple", while the view is open. Does nothing if the place has no music. Afterwards, the music
    /// of the last view that is still open returns or, if there is none, the music from before.
    /// </summary>
    public static void PlaySceneryMusic(Lifecycle view, string sceneryName)
    {
        string track = $"place_{sceneryName}";
        if (!GameSounds.All.ContainsKey(track)) return;
        view.WhileLive(begin: () => Instance.StartViewMusic(view, track), end: () => Instance.EndViewMusic(view, track));
    }

    void StartViewMusic(Lifecycle view, string track)
    {
        bool isViewMusicPlaying = viewMusic.Exists(music => music.Track == Audio.Music);
        if (!isViewMusicPlaying) previousMusic = Audio.Music ?? "";
        viewMusic.Add((view, track));
        PlayBgMusic(track);
    }

    /// <summary>
    /// Ends a view's music. The next view may already be open while this one fades out, so this isn't always the last one in the list.
    /// </summary>
    void EndViewMusic(Lifecycle view, string track)
    {
        viewMusic.RemoveAll(music => music.View == view);
        if (Audio.Music == track) PlayBgMusic(viewMusic.Count > 0 ? viewMusic[^1].Track : previousMusic);
    }

    /// <summary>Stops all sound effects, but not the music.</summary>
    public void StopAllSound() => Audio.StopEffects();
}
