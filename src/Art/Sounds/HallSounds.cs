using static Tumbletray.Art.SoundMaterials;
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>Sounds of the hall: furnishing homes, the cat, and the winning streak. See <see cref="GameSounds"/> for odd names.</summary>
static class HallSounds
{
    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        // A piece is put down. It sounds like the material of which it is made.
        ["fangzhi"] = new(() => Thud(80, 0.25f) + Wood(220, 0.15f) + Sparkle(8, 0.6f).Delay(0.08f) * 0.5f, volume: 0.7f),

        ["build_wood"] = Build(Instruments.Marimba, () => Repeat(3, 0.17f, i => Wood(240 + 40 * i, 0.12f) + Thud(110, 0.08f) * 0.5f)),
        ["build_stone"] = Build((hz, _) => Stone(hz / 4) + Wood(hz / 2), () =>
            Noise(0.45f).BandPass(350, 250, 2).Swell(rise: 0.1f, fall: 0.15f) + Repeat(2, 0.25f, _ => Stone(190) + Thud(70, 0.15f)).Delay(0.3f)),
        ["build_metal"] = Build((hz, _) => Metal(hz / 2, 0.5f), () => Repeat(3, 0.18f, i => Metal(420 + 50 * i, 0.25f) * 0.7f + Wood(300, 0.05f) * 0.5f)),
        ["build_glass"] = Build((hz, _) => Glass(hz, 0.8f), () => Repeat(3, 0.15f, i => Glass(Note(5 + 2 * i), 0.6f)) * 0.8f),
        ["build_cloth"] = Build(Instruments.Harp, () => Repeat(3, 0.2f, i => Cloth(0.24f, i + 2).Pan(0.4f * (i - 1)))),
        ["build_paint"] = Build(Instruments.Ukulele, () => Strokes(4, 0.16f, 800, 1.5f)),
        ["build_plant"] = Build(Instruments.Pizzicato, () =>
            Scatter(22, 0.6f, random => Noise(0.05f, random.Next()).BandPass(900 + 1300 * random.NextSingle(), resonance: 1).LowPass(3500).Swell(0.01f, 0.035f))
            + Squish(0.15f, 250) * 0.4f),
        ["build_water"] = Build((hz, _) => Bubble(hz / 2, 0.15f), () => Water(0.8f)),
        ["build_light"] = Build(Instruments.Celesta, () => Wood(700, 0.04f) + Chord(0.4f, 3, 5, 7).Delay(0.08f) * 0.4f + Sparkle(8, 0.5f).Delay(0.08f) * 0.6f),
        ["build_cheer"] = Build(Instruments.MusicBox, () => EventSounds.Crowd(0.9f, 12) + Tune(0.09f, 0, 3, 5) * 0.8f),

        // Biscuit is pleased.
        ["meow"] = new(() =>
        {
            // The levels of the fundamental and its overtones
            float[] levels = [1, 0.9f, 0.8f, 0.65f, 0.5f, 0.4f, 0.3f, 0.22f, 0.16f, 0.12f];
            var rising = Wave(from: 430, to: 690, seconds: 0.2f, levels).Swell(0.07f, 0.05f);
            var falling = Wave(690, 400, 0.5f, levels).Vibrato(6, 0.25f).Swell(0.05f, 0.3f);
            var voice = rising + falling.Delay(0.15f);
            return voice.BandPass(700, 1500, 2) + voice.BandPass(2600, 1700, 3) * 0.35f;
        }, 0.6f),

        // A winning streak is counted, or ends.
        ["hallWinFly"] = new(() => Air(0.5f, 400, 2200) * 0.7f + Tune(0.08f, 2, 5, 7).Delay(0.1f), 0.7f),
        ["hallWinBreak"] = new(() =>
            Glass(Note(3), 0.4f) + Crumbs(12, 0.4f, 900) * 0.6f + Sine(420, 160, 0.5f).Vibrato(7, 0.5f).Swell(0.03f, 0.3f).Delay(0.1f) * 0.4f, 0.7f),
    };

    /// <summary>The noise of the work, then two notes that sound like the piece's material.</summary>
    static Sound Build(Instrument material, Func<Tone> work) => new(() =>
        work() + (Pop(300) + material(Note(5), 0.3f) * 0.5f + material(Note(8), 0.4f).Delay(0.07f) * 0.5f).Delay(0.72f), 0.75f);
}
