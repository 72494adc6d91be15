namespace Tumbletray.Game;

/// <summary>
/// Plays effects and music by the names of their files. The player's two switches stand here; while one is off, all goes
/// on unheard, so that music is where it would be when it is switched on again.
/// </summary>
public sealed class SoundManager : Singleton<SoundManager>
{
    string lastPlayed = "";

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
        if (soundName != "") Audio.PlayEffect(lastPlayed = soundName);
    }

    /// <summary>Plays the last effect again when nothing else is heard. Called frame by frame it keeps a sound going.</summary>
    public void PlayLoop()
    {
        if (!Audio.HasEffects) PlaySound(lastPlayed);
    }

    /// <summary>Loops a track; the one that is playing goes on undisturbed.</summary>
    public void PlayBgMusic(string bgname)
    {
        if (bgname != "") Audio.PlayMusic(bgname);
    }

    /// <summary>A place plays the tune that the sounds have for it ("place_temple") as long as it is open; then the one before goes on.</summary>
    public static void PlayTune(Lifecycle view, string place)
    {
        string tune = $"place_{place}";
        if (!GameSounds.All.ContainsKey(tune)) return;
        string before = "";
        view.WhileLive(() =>
        {
            before = Audio.Music ?? "";
            Instance.PlayBgMusic(tune);
        }, () =>
        {
            if (Audio.Music == tune) Instance.PlayBgMusic(before);
        });
    }

    /// <summary>Cuts off every effect.</summary>
    public void StopAllSound() => Audio.StopEffects();

    private protected override void Begin() => (MusicPlay, SoundPlay) = (SetModel.Instance.IsMusicOn(), SetModel.Instance.IsSoundOn());
}
