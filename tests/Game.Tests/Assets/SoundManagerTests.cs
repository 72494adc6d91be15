/*
 * Checks the sound manager through what reaches the audio player: volumes, the name of the current
 * music and the list of requested effects. The settings test starts a second game from the same
 * store to prove that the choices were saved.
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
        SettingsModel.Instance.ChangeMusic();
        SettingsModel.Instance.ChangeSound();
        Assert.Equal(0, Audio.MusicVolume);
        Assert.Equal(0, Audio.EffectVolume);
        // Muting only lowers the volume. The tune stays selected, so it can be heard again when
        // music is switched on.
        Assert.Equal("bg_music.mp3", Audio.Music);

        // Gives the game one frame to save before it is disposed.
        game.Driver.RunFrames(1);
        game.Dispose();
        game = new(store);
        game.StartUp();
        Assert.False(Sounds.SoundPlay);
        Assert.False(Sounds.MusicPlay);
        SettingsModel.Instance.ChangeSound();
        // Switching effects back on must leave the music muted.
        Assert.Equal(0, Audio.MusicVolume);
        Assert.Equal(1, Audio.EffectVolume);
    }

    [Fact]
    public void PlayLoopRepeatsTheLastEffectOnlyAfterItHasEnded()
    {
        // No effect has been played yet, so there is nothing to repeat and nothing is requested.
        Sounds.PlayLoop();
        Sounds.PlaySound("3stage/3stage_rise.mp3");
        // The effect is still playing, so this call adds no second request.
        Sounds.PlayLoop();
        Assert.Single(Audio.RequestedEffects);
        Assert.True(game.Driver.RunUntil(static () => !Audio.IsPlayingEffects, timeout: 3));
        Sounds.PlayLoop();
        Assert.Equal(["3stage/3stage_rise.mp3", "3stage/3stage_rise.mp3"], Audio.RequestedEffects);
        Sounds.StopAllSound();
        Assert.False(Audio.IsPlayingEffects);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void HallMusicReturnsAfterOnePlaceHasOpenedAnother()
    {
        game.StartUp();
        string home = Audio.Music!;
        // Closing the wheel opens the piggy bank. The hall's music must not come back over the
        // tune of the new place, only after that one has closed too.
        UIManager.Instance.Show<UIWheelOfTwelveView>(onClosed: static () => UIManager.Instance.Show<UIPiggyBankView>());
        game.Driver.FinishTransitions();
        Assert.Equal("place_wheel", Audio.Music);
        UIManager.Instance.Hide<UIWheelOfTwelveView>();
        Assert.True(game.Driver.RunUntil(static () => Audio.Music == "place_piggybank", timeout: 2));
        UIManager.Instance.Hide<UIPiggyBankView>();
        Assert.True(game.Driver.RunUntil(() => Audio.Music == home, timeout: 2));
    }
}
