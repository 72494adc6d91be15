using System.Threading;

namespace Tumbletray.Engine.Tests;

public class MixerTests
{
    readonly Mixer mixer = new();

    static Sound Loop() => new(() => Tone.Sine(100, 1)) { Loops = true };

    static Sound Once(float seconds) => new(() => Tone.Sine(100, seconds));

    /// <summary>Plays on for the given time and returns the loudest sample.</summary>
    float PlayAndMeasure(float seconds)
    {
        float[] output = new float[(int)(seconds * Tone.SampleRate) * 2];
        mixer.Mix(output);
        return output.Max(MathF.Abs);
    }

    [Fact]
    public void EffectsAddUpWithoutClipping()
    {
        var effect = Once(0.5f);
        mixer.AddEffect(effect, 0.5f, 1);
        float oneEffect = PlayAndMeasure(0.1f);
        mixer.AddEffect(effect, 0.5f, 1);
        float twoEffects = PlayAndMeasure(0.1f);
        for (int i = 0; i < 60; i++) mixer.AddEffect(effect, 1, 1);
        float manyEffects = PlayAndMeasure(0.2f);
        PlayAndMeasure(0.5f);
        float afterTheEnd = PlayAndMeasure(0.1f);
        Assert.InRange(twoEffects, oneEffect * 1.5f, oneEffect * 2.1f);
        Assert.InRange(manyEffects, 0.8f, 0.9f);
        Assert.Equal(0, afterTheEnd);
    }

    [Fact]
    public void StoppingPausingAndMutingCauseNoClicks()
    {
        mixer.AddEffect(Once(5), 1, 1);
        PlayAndMeasure(0.1f);
        List<float> output = [];
        mixer.IsPaused = true;
        Record(0.1f);
        Assert.Equal(0, PlayAndMeasure(1));
        mixer.IsPaused = false;
        Record(0.5f);
        mixer.EffectVolume = 0;
        Record(0.1f);
        mixer.EffectVolume = 1;
        Record(0.2f);
        mixer.StopEffects();
        Record(0.1f);
        Assert.Equal(0, output[^1]);
        AssertHasNoClicks([.. output]);

        void Record(float seconds)
        {
            float[] part = new float[(int)(seconds * Tone.SampleRate) * 2];
            mixer.Mix(part);
            output.AddRange(part);
        }
    }

    /// <summary>A click is a jump between two successive samples of a channel.</summary>
    static void AssertHasNoClicks(float[] output)
    {
        for (int i = 2; i < output.Length; i++) Assert.True(MathF.Abs(output[i] - output[i - 2]) < 0.01f, $"jump at {i}");
    }

    [Fact]
    public void LastRequestedMusicPlaysEvenIfAnEarlierTrackLoadsLater()
    {
        using var mayLoad = new ManualResetEventSlim();
        var music = new MusicPlayer(mixer);
        var slowTrack = new Sound(() =>
        {
            mayLoad.Wait();
            return Tone.Sine(5000, 1);
        }) { Loops = true };
        LoadAndPlay(Loop());
        music.Play(slowTrack);
        music.Update();
        float whileLoading = PlayAndMeasure(0.7f);
        Assert.True(whileLoading > 0.1f, "The old track plays until the new one is ready.");
        LoadAndPlay(Loop());
        mayLoad.Set();
        _ = slowTrack.Samples;
        music.Update();
        PlayAndMeasure(0.7f);
        float[] output = new float[2 * Tone.SampleRate];
        mixer.Mix(output);
        // The slow track's high tone would have steeper waves.
        AssertHasNoClicks(output);

        void LoadAndPlay(Sound track)
        {
            music.Play(track);
            _ = track.Samples;
            music.Update();
        }
    }
}
