using System.Threading;
using System.Threading.Tasks;
using static SDL.SDL3;

namespace Tumbletray.Engine.Tests;

[Collection(nameof(Window))]
public class SoundCardTests
{
    static Sound Loop() => new(() => Tone.Sine(100, 20)) { Loops = true };

    [Fact]
    public async Task SoundIsMixedBeforehandForATimeInWhichNoCodeCanRun()
    {
        // This driver takes the sound in real time, but needs no sound card.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        Sound music = Loop(), otherMusic = Loop();
        var mixer = new Mixer();
        mixer.ChangeTrack(music);
        await SoundCard.Open(mixer);
        try
        {
            double before = MixedSeconds(), atStart = 0, atEnd = 0;
            SoundCard.PlayThrough(() =>
            {
                atStart = MixedSeconds();
                // Longer than the sound mixed beforehand lasts, so that a call for more would be noticed.
                Thread.Sleep(400);
                atEnd = MixedSeconds();
            });
            Assert.InRange(atStart - before, 0.1, 1);
            Assert.Equal(atStart, atEnd);
            Assert.True(SpinWait.SpinUntil(() => MixedSeconds() > atEnd, 10_000));
        }
        finally
        {
            SoundCard.Close();
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        }

        double MixedSeconds()
        {
            // A track remembers its position when another one replaces it.
            mixer.ChangeTrack(otherMusic);
            mixer.ChangeTrack(music);
            return music.ResumePosition / Tone.SampleRate;
        }
    }
}
