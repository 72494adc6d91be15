namespace Tumbletray.Engine.Tests;

public class RecipeTests
{
    [Theory]
    // Note, softness
    [InlineData(40, 0.1f)]
    [InlineData(69, 0.5f)]
    [InlineData(88, 1f)]
    public void PluckedStringsAreInTune(int note, float soft)
    {
        var samples = Tone.Pluck(Tone.Hz(note), 1, soft).Left[4410..26460];
        float inTune = Strength(samples, Tone.Hz(note));
        float flat = Strength(samples, Tone.Hz(note - 0.15f));
        float sharp = Strength(samples, Tone.Hz(note + 0.15f));
        Assert.True(inTune > flat);
        Assert.True(inTune > sharp);
    }

    /// <summary>Returns how much of a frequency there is in a sound.</summary>
    static float Strength(ReadOnlySpan<float> samples, float hz)
    {
        float real = 0, imaginary = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * hz * MathF.Tau / Tone.SampleRate);
            real += samples[i] * sine;
            imaginary += samples[i] * cosine;
        }
        return real * real + imaginary * imaginary;
    }

    [Fact]
    public void SongLoopsWithoutAGap()
    {
        // The only note is struck at the end and rings on over the silent beginning.
        var bell = new Musician((hz, _) => Tone.Sine(hz, 2).Decay(2), "c4");
        var song = new Song(tempo: 120).Section("C | G", (bell, ". | . . . 1")).Render().Left;
        float maxStep = 0;
        for (int i = song.Length - 400; i < song.Length; i++) maxStep = MathF.Max(maxStep, MathF.Abs(song[i] - song[i - 1]));
        Assert.Equal(4 * Tone.SampleRate, song.Length);
        Assert.True(MathF.Abs(song[0] - song[^1]) <= maxStep);
        Assert.True(Loudest(song[..4410]) > 0.1f);
        Assert.True(Loudest(song[(3 * Tone.SampleRate)..(int)(3.4f * Tone.SampleRate)]) < 0.02f);
    }

    static float Loudest(ReadOnlySpan<float> samples)
    {
        float loudest = 0;
        foreach (float sample in samples) loudest = MathF.Max(loudest, MathF.Abs(sample));
        return loudest;
    }

    [Theory]
    // Chords, line, notes, key
    [InlineData("C", "1 3 5 8", "48 52 55 60")]
    [InlineData("F", "1 3 5 c5", "48 52 55 79", 7)] // in another key, melody notes move but chord notes stay in the instrument's range
    [InlineData("Am7/G", "1 3 7 x", "55 60 67 48 52 57")]
    [InlineData("F#dim", "3 5 i o", "57 60 48")]
    [InlineData("Bb C7", "i - a bb5!", "50 55 82")] // the chord changes in the middle of the bar
    public void ChordSymbolsAndStepsGiveTheRightNotes(string chords, string line, string notes, int key = 0)
    {
        var heard = new List<string>();
        var listener = new Musician((hz, _) =>
        {
            heard.Add($"{MathF.Round(69 + 12 * MathF.Log2(hz / 440))}");
            return Tone.Sine(hz, 0.1f);
        }, "c3");
        new Song(120, key: key).Section(chords, (listener, line)).Render();
        Assert.Equal(notes.Split(' '), heard);
    }

    [Fact]
    public void QuietAndLoudRecipesAreNormalisedToTheSameLoudness()
    {
        float quietRecipe = Loudness(new(() => Tone.Sine(300, 0.5f) * 0.001f));
        float loudRecipe = Loudness(new(() => Tone.Noise(1.5f) * 20));
        float halfVolume = Loudness(new(() => Tone.Sine(300, 0.5f), 0.5f));
        Assert.Equal(1, quietRecipe / loudRecipe, 0.1f);
        Assert.Equal(0.5f, halfVolume / quietRecipe, 0.01f);
    }

    static float Loudness(Sound sound)
    {
        float[] left = [.. sound.Samples.ToArray().Where((_, i) => i % 2 == 0).Select(sample => sample / 32768f)];
        return new Tone(left, left).Loudness();
    }
}
