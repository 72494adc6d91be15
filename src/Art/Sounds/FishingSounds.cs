using static Tumbletray.Art.SoundMaterials;
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>Sounds of the fishing event. See <see cref="GameSounds"/> for their odd names.</summary>
static class FishingSounds
{
    /// <summary>
    /// The length of the reel's sounds in seconds. Each plays once when the player pulls or lets go, and a pull can last for a while.
    /// </summary>
    const float ReelSeconds = 7;

    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        // The rod is cast.
        ["fishPush"] = new(() =>
            Air(0.3f, 400, 2400) + Zip(0.7f, 45).Delay(0.2f) * 0.4f + (Bubble(240, 0.15f) + Splash(1100) * 0.5f).Delay(0.95f), volume: 0.7f),
        // The line breaks.
        ["fishBreak"] = new(() => Pluck(210, 0.6f, 0.2f).Speed(t => 1 + t) + Air(0.25f, 2500, 700) * 0.6f + Splash(800).Delay(0.25f) * 0.6f, 0.8f),
        // The fish is landed, and then shown.
        ["fishPassOver"] = new(() =>
            Splash(1000) + Repeat(3, 0.12f, i => Squish(0.08f, 300 + 60 * i)).Delay(0.25f) * 0.5f
            + Tune(Instruments.Guitar, 0.1f, 3, 5, 7, 10).Delay(0.3f) * 1.2f, 0.85f) { DucksMusic = true },
        ["fishShowSuc"] = new(() =>
            Tune(Instruments.Guitar, 0.11f, 0, 3, 5, 8, 10) * 1.2f + Chord(1, 0, 3, 5).Delay(0.4f) * 0.35f + Drops(12, 0.9f) * 0.5f, 0.9f) { DucksMusic = true },
    };

    /// <summary>
    /// For each strength with which a fish pulls: the sound while the player reels in (Down), and while the line runs out (Up).
    /// </summary>
    public static IEnumerable<KeyValuePair<string, Sound>> Reel => Enumerable.Range(1, 3).SelectMany(strength => new[]
    {
        KeyValuePair.Create($"FishPushDown{strength}", new Sound(() => WindIn(8 + 3 * strength, strength), 0.4f + 0.05f * strength)),
        KeyValuePair.Create($"FishPushUp{strength}", new Sound(() =>
            Zip(ReelSeconds, 16 + 9 * strength) + Water(ReelSeconds, 700 + 150 * strength) * 0.1f, 0.35f + 0.05f * strength)),
    });

    /// <summary>The handle of the reel, which clicks, every fourth time louder. The harder the fish pulls, the louder the rod groans.</summary>
    static Tone WindIn(int clicksPerSecond, int strength) =>
        Repeat((int)(ReelSeconds * clicksPerSecond), 1f / clicksPerSecond, i => i % 4 == 0 ? Wood(520, 0.05f) : Wood(620, 0.05f) * 0.6f)
        + Wave(from: 95 + 20 * strength, to: 110 + 25 * strength, ReelSeconds, 1, 0.6f, 0.4f).Vibrato(2.5f, 0.7f).LowPass(500).Swell(1, 1) * (0.06f * strength);

    /// <summary>Line running off the reel.</summary>
    static Tone Zip(float seconds, int clicksPerSecond) =>
        Repeat((int)(seconds * clicksPerSecond), 1f / clicksPerSecond, i => Wood(900 + 90 * (i % 3), 0.02f) * (0.6f + 0.4f * MathF.Sin(i * 0.13f)))
            .Swell(seconds * 0.1f, seconds * 0.4f);
}
