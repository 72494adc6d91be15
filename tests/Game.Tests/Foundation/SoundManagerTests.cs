/*
 * Checks music, effects and their saved settings by reading what the host's audio player was told.
 * The constructor gives each test a game of its own, while the preference store lives outside that
 * game so that a second one can read what the first has saved. Sounds and Audio are looked up on
 * each access and so follow the game that is current.
 */
namespace Tumbletray.Game.Tests;

public sealed class SoundManagerTests : IDisposable
{
    readonly PreferenceStore store = new();
    TestGame game;

    public SoundManagerTests() => game = new(store);

    static SoundManager Sounds => SoundManager.Instance;

    static AudioPlayer Audio => Host.Current.Audio;

    public void Dispose() => game.Dispose();

    [Fact]
    public void SoundSettingsMuteTheGameAndAreSaved()
    {
        Sounds.PlayBgMusic("bg_music.mp3");
        SetModel.Instance.ChangeMusic();
        SetModel.Instance.ChangeSound();
        Assert.Equal((0, 0), (Audio.MusicVolume, Audio.EffectVolume));
        Assert.Equal("bg_music.mp3", Audio.Music);

        game.Driver.Frames(1);
        game.Dispose();
        game = new(store);
        Assert.False(Sounds.SoundPlay || Sounds.MusicPlay);
        SetModel.Instance.ChangeSound();
        // Both settings were saved as off, so switching sound once turns only the effects back on.
        Assert.Equal((0, 1), (Audio.MusicVolume, Audio.EffectVolume));
    }

    [Fact]
    public void PlayLoopRepeatsTheLastEffectOnlyAfterItHasEnded()
    {
        // No effect has been played yet, so there is nothing to repeat. The call after PlaySound
        // comes while the effect still runs and adds nothing either, which leaves one entry.
        Sounds.PlayLoop();
        Sounds.PlaySound("3stage/3stage_rise.mp3");
        Sounds.PlayLoop();
        Assert.Single(Audio.Played);
        game.Driver.Seconds(3);
        Sounds.PlayLoop();
        Assert.Equal(["3stage/3stage_rise.mp3", "3stage/3stage_rise.mp3"], Audio.Played);
        Sounds.StopAllSound();
        Assert.False(Audio.HasEffects);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void HallMusicReturnsAfterOnePlaceHasOpenedAnother()
    {
        game.StartUp();
        string home = Audio.Music!;
        UIManager.Instance.Show<UITurntableNewView>(closed: static () => UIManager.Instance.Show<UICoinReserveView>());
        game.Driver.Seconds(1);
        Assert.Equal("place_wheel", Audio.Music);
        UIManager.Instance.Hide<UITurntableNewView>();
        game.Driver.Seconds(2);
        Assert.Equal("place_piggybank", Audio.Music);
        UIManager.Instance.Hide<UICoinReserveView>();
        game.Driver.Seconds(2);
        Assert.Equal(home, Audio.Music);
    }
}
