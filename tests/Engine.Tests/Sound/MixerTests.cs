using System.Threading;

namespace Tumbletray.Engine.Tests;

public class MixerTests
{
    readonly Mixer mixer = new();

    static Sound Loop() => new(() => Tone.Sine(100, 1)) { Loops = true };

    static Sound Once(float seconds) => new(() => Tone.Sine(100, seconds));

    /// <summary>Plays on for the given time and returns the loudest sample.</summary>
    float Hear(float seconds)
    {
        float[] output = new float[(int)(seconds * Tone.Rate) * 2];
        mixer.Mix(output);
        return output.Max(MathF.Abs);
    }

    [Fact]
    public void EffectsAddUpWithoutClipping()
    {
        var effect = Once(0.5f);
        mixer.AddEffect(effect, 0.5f, 1);
        float one = Hear(0.1f);
        mixer.AddEffect(effect, 0.5f, 1);
        float two = Hear(0.1f);
        for (int i = 0; i < 60; i++) mixer.AddEffect(effect, 1, 1);
        Assert.InRange(two, one * 1.5f, one * 2.1f);
        Assert.InRange(Hear(0.2f), 0.8f, 0.9f);
        Hear(0.5f);
        Assert.Equal(0, Hear(0.1f));
    }

    [Fact]
    public void StoppingPausingAndMutingCauseNoClicks()
    {
        mixer.AddEffect(Once(5), 1, 1);
        Hear(0.1f);
        float[] output = new float[2 * Tone.Rate];
        mixer.IsPaused = true;
        mixer.Mix(output.AsSpan(0, 8820));
        Assert.Equal(0, Hear(1));
        mixer.IsPaused = false;
        mixer.Mix(output.AsSpan(8820, 44100));
        mixer.EffectVolume = 0;
        mixer.Mix(output.AsSpan(52920, 8820));
        mixer.EffectVolume = 1;
        mixer.Mix(output.AsSpan(61740, 17640));
        mixer.StopEffects();
        mixer.Mix(output.AsSpan(79380));
        Assert.Equal(0, output[^1]);
        for (int i = 2; i < output.Length; i++) Assert.True(MathF.Abs(output[i] - output[i - 2]) < 0.01f, $"jump at {i}");
    }

    [Fact]
    public void LastRequestedMusicPlaysEvenIfAnEarlierTrackLoadsLater()
    {
        using var slow = new ManualResetEventSlim();
        var music = new MusicPlayer(mixer);
        Sound first = Loop(), last = Loop(),
            late = new(() =>
            {
                slow.Wait();
                return Tone.Sine(5000, 1);
            }) { Loops = true };
        Play(first);
        music.Play(late);
        music.Update();
        Assert.True(Hear(0.7f) > 0.1f); // the old track plays until the new one is ready
        Play(last);
        slow.Set();
        _ = late.Samples;
        music.Update();
        Hear(0.7f);
        float[] output = new float[2 * Tone.Rate];
        mixer.Mix(output);
        for (int i = 2; i < output.Length; i++) Assert.True(MathF.Abs(output[i] - output[i - 2]) < 0.01f);

        void Play(Sound track)
        {
            music.Play(track);
            _ = track.Samples;
            music.Update();
        }
    }
}
