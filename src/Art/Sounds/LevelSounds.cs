using static Tumbletray.Art.SoundMaterials;
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>Sounds of levels. See <see cref="GameSounds"/> for their odd names.</summary>
static class LevelSounds
{
    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        // Objects are touched, taken, and land in the tray. Each sound alternates between several pitches of the scale. Their numbers differ
        // (five, four and three), so the same combination doesn't return soon.
        ["select_mode_down"] = new(() => Wood(Note(3), 0.06f), volume: 0.3f) { Transpositions = [0, 2, -3] },
        ["select_mode_fly"] = new(() =>
            Wood(Note(-5), 0.14f) + Wood(Note(0), 0.08f) * 0.4f + Bubble(300, 0.1f) * 0.9f + Bubble(520, 0.06f).Delay(0.03f) * 0.6f, 0.55f)
            { Transpositions = [0, 4, 2, -3, 7] },
        ["land"] = new(() => Wood(Note(-3), 0.09f) + Thud(95, 0.1f) * 0.6f + Wood(Note(2), 0.05f).Delay(0.045f) * 0.3f, 0.38f) { Transpositions = [0, 3, -2, -4] },
        ["CollectGoal"] = new(() => Bell(Note(3), 0.4f) * 0.7f + Bell(Note(6), 0.5f).Delay(0.07f), 0.35f) { Transpositions = [-5, 0, 2] },
        ["find_specify_model"] = new(() =>
            Air(0.25f, 500, 2500) * 0.6f + Tune(0.07f, 5, 7, 9, 12).Delay(0.05f) + Sparkle(6, 0.4f).Delay(0.25f) * 0.5f, 0.8f),

        // Three equal objects fly together and burst.
        ["clear_mode"] = new(() => Air(0.18f, 400, 1800) * 0.5f + Repeat(3, 0.05f, i => Pop(330 + 90 * i)).Delay(0.06f), 0.5f),
        ["GroupClear"] = new(() => Burst(0, 3, 5) + Tune(0.08f, 5, 7, 10).Delay(0.16f) * 0.8f + Sparkle(10, 0.7f).Delay(0.3f) * 0.5f, 0.85f),

        // Boosters. "Slingshot2" is undo, and "Item_Feng" the wind. "Item_Recall" returns objects to the board when a failed level continues.
        ["magnet"] = new(() =>
            Wave(from: 110, to: 220, seconds: 0.9f, 1, 0.5f, 0.35f, 0.25f).Vibrato(11, 0.8f).LowPass(500, 1600).Swell(rise: 0.45f, fall: 0.1f) * 0.5f
            + Air(0.9f, 400, 2200) * 0.5f + Repeat(3, 0.05f, i => Metal(500 + 120 * i, 0.2f)).Delay(0.78f) * 0.7f, 0.7f),
        ["Item_Recall"] = new(() =>
            Air(0.28f, 2200, 500) * 0.8f + Sine(620, 250, 0.2f).Decay(0.2f, 0.02f) * 0.5f + Wood(Note(-6), 0.1f).Delay(0.2f), 0.6f),
        ["Slingshot2"] = new(() =>
            Repeat(4, 0.045f, i => Wood(240 + 40 * i, 0.04f) * 0.4f) + (Pluck(130, 0.4f, 0.6f) + Air(0.3f, 900, 3000)).Delay(0.22f)
            + Pop(420).Delay(0.42f), 0.8f),
        ["Item_Feng"] = new(() => (Gust(0.9f, 300, 1300) + Gust(1.1f, 250, 900).Delay(0.5f) * 0.8f).AddReverb(0.3f, 0.8f), 0.8f),
        ["Item_Ice"] = new(() =>
            Air(0.6f, 4500, 1500) * 0.5f + Scatter(14, 0.7f, random => Glass(1300 + 1500 * random.NextSingle(), 0.3f) * 0.4f)
            + Glass(Note(9), 1).Delay(0.5f), 0.8f),
        ["Item_Flash"] = new(() =>
            Crackle(0.35f) + Air(0.2f, 3500, 700) + (Thud(70, 0.4f) + Noise(1.2f).LowPass(1800, 200).Decay(1.2f, 0.01f) * 2).Delay(0.08f), 0.9f),

        // Keys reach the locked box ("GetBomb"), and it bursts. Rockets are charged and fly.
        ["GetBomb"] = new(() =>
            Repeat(6, 0.1f, i => Wood(Note(i), 0.07f) * (0.4f + 0.1f * i)) + Noise(0.7f).BandPass(2500, 4200).Swell(0.5f, 0.1f) * 0.2f, 0.7f),
        ["BombBlowup"] = new(() => Blast(0.9f)),
        ["beforeRocket"] = new(() => Charge(0.8f) + Tune(0.06f, 5, 7, 9).Delay(0.75f), 0.8f),
        ["superBeforeRocket"] = new(() => Charge(1.1f) + Tune(0.06f, 5, 7, 9, 10, 12).Delay(1.05f) + Sparkle(10, 0.6f).Delay(1.2f) * 0.5f, 0.9f),
        ["PropRocketShot"] = new(() => Air(0.5f, 500, 2800, 2) + Sine(240, 900, 0.45f).Swell(0.05f, 0.3f) * 0.3f + Thud(80, 0.15f) * 0.8f, 0.6f),

        // Time, and the end of the level
        ["TimeIncrease"] = new(() => Repeat(5, 0.07f, i => Wood(Note(i), 0.06f) * 0.5f) + (Bell(Note(5), 0.8f) + Bell(Note(9), 1)).Delay(0.36f), 0.8f),
        ["levelTime"] = new(() => Repeat(3, 0.42f, _ => Repeat(2, 0.14f, i => Bell(Note(4 + 3 * i), 0.35f) + Wood(Note(4 + 3 * i), 0.08f) * 0.6f)), 0.8f),
        ["tick"] = new(() => Wood(Note(5), 0.05f) + Wood(Note(2), 0.04f).Delay(0.02f) * 0.3f, 0.7f),
        ["countdown"] = new(() => Bell(Note(2), 0.35f) + Wood(Note(2), 0.12f), 0.6f),
        // A completed card spins away.
        ["rate"] = new(() => Cloth(0.1f) + Wood(Note(-2), 0.05f).Delay(0.08f) + Bell(Note(8), 0.4f).Delay(0.1f) * 0.4f, 0.5f),
        ["GameLose"] = new(() =>
            Tune(0.24f, 4, 3, 1, 0) + Tune(0.24f, 1, 0, -2, -5) * 0.6f + Thud(70, 0.4f).Delay(0.72f) * 0.6f, 0.9f) { DucksMusic = true },
        ["win"] = new(() =>
            Tune(0.11f, 0, 2, 3, 5) + Tune(0.11f, 7, 10).Delay(0.55f) + Chord(1.1f, 0, 2, 3, 5).Delay(0.66f) * 0.35f + Thud(75, 0.4f).Delay(0.66f)
            + Sparkle(16, 1.1f).Delay(0.7f) * 0.5f, 1.25f) { DucksMusic = true },
        // Builds up to the beat with which "win" begins.
        ["SpecialPowerup26"] = new(() => Charge(0.6f) + Sparkle(8, 0.4f, 5).Delay(0.15f) * 0.4f, 0.6f),
    };

    /// <summary>One sound for each merge in a row, each a step higher than the last.</summary>
    public static readonly KeyValuePair<string, Sound>[] Merges = [.. Enumerable.Range(1, 8).Select(i => KeyValuePair.Create($"Merge0{i}", new Sound(() =>
        Burst(i - 4, i - 2, i + 1) + Sparkle(6, 0.35f).Delay(0.15f) * 0.35f, 0.8f)))];

    static Tone Burst(params int[] steps) =>
        Repeat(3, 0.055f, i => Pop(280 * MathF.Pow(1.3f, i)) * 0.7f + Instruments.Marimba(Note(steps[i]), seconds: 0)) + Thud(85, 0.22f).Delay(0.1f)
        + Squish(0.16f, 500).Delay(0.09f) * 0.4f;

    static Tone Gust(float seconds, float low, float high) =>
        (Noise(seconds, seed: 6).BandPass(low, high, 2.5f) + Noise(seconds, seed: 7).BandPass(high, low, 1.5f) * 0.6f).Swell(seconds * 0.4f, seconds * 0.5f);

    static Tone Crackle(float seconds) =>
        Scatter(16, seconds, random => Noise(0.03f, random.Next()).BandPass(1500 + 2500 * random.NextSingle(), resonance: 1.5f).Decay(0.03f));

    static Tone Charge(float seconds) =>
        Wave(180, 720, seconds, 1, 0.3f, 0.1f).Vibrato(14, 0.5f).Swell(seconds * 0.8f, 0.08f) * 0.4f + Air(seconds, 400, 3000) * 0.6f;

    internal static Tone Blast(float seconds) =>
        (Noise(seconds).LowPass(4000, 160).Decay(seconds, 0.003f) * 2 + Thud(62, 0.5f)).Drive(1.3f) + Crumbs(12, 0.5f, 500).Delay(0.15f) * 0.3f;
}
