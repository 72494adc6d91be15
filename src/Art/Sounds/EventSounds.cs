/*
 * Builds sound effects from code: a table maps string keys to recipes that mix synthesized tones
 * such as noise, bells, wood and short tunes. Each table value wraps a lambda, so filling the
 * table composes no audio; the mixing happens when a lambda is invoked. Recipes combine the
 * imported building blocks with the local helpers, which scatter many randomly varied copies of a
 * small tone to make crowds, claps and hops. Most helpers return a tone that the recipe can still
 * scale, delay or mix, while the jump helper returns a finished sound with its own volume.
 */
using static Tumbletray.Art.SoundMaterials;
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>Sounds of events: races, digs, jumps and hunts. See <see cref="GameSounds"/> for their odd names.</summary>
static class EventSounds
{
    /// <summary>
    /// Keys must match the names callers use exactly, odd spellings included. The index initializer
    /// lets a repeated key silently replace the earlier entry instead of throwing. In the formulas,
    /// a method call binds tighter than *, and * tighter than +, so a trailing factor scales only
    /// its own term unless parentheses group more. Delays are matched to tune intervals by hand: in
    /// SuperResult, three notes 0.14 apart take 0.42, which is the delay of the next phrase and
    /// also the time of the fourth thud. Change an interval and its delays together.
    /// </summary>
    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        // Boxes on the sea bed, one of which hides an octopus (zhangyu) that squirts ink (moshui).
        ["abt_openBox"] = new(() =>
            Drops(6, 0.25f, 500) * 0.6f + Wood(200, 0.12f).Delay(0.1f) + Tune(Instruments.Harp, interval: 0.06f, 0, 3, 5, 7).Delay(0.2f) * 1.4f, volume: 0.7f),
        ["abt_openBox_hight"] = new(() =>
            Drops(6, 0.25f, 500) * 0.6f + Wood(200, 0.12f).Delay(0.1f) + Tune(Instruments.Harp, 0.05f, -2, 0, 2, 3, 5, 7, 8, 10).Delay(0.2f) * 1.4f
            + Drops(10, 0.6f, 900).Delay(0.5f) * 0.4f, 0.85f),
        ["abt_zhangyu"] = new(() =>
            Mix([.. new[] { 0, -1, -3, -5 }.Select((step, i) => (i * 0.13f, Bubble(Note(step) / 2, 0.2f)))]) + Drops(12, 0.7f, 350) * 0.6f
            + Thud(60, 0.4f).Delay(0.4f), 0.8f),
        ["abt_moshui"] = new(() => Splash(450) + Squish(0.35f, 250), 0.8f),

        // Jumping from stone to stone, over lava or over ice.
        ["tiao"] = Jump(230),
        ["tiao1"] = Jump(290),
        ["lavaAdvFail"] = new(() =>
            Sine(from: 700, to: 130, seconds: 0.6f).Vibrato(8, 0.4f).Swell(0.04f, 0.2f) * 0.5f
            + (Splash(300) + Noise(1.1f).BandPass(3500, 1500, 0.7f).Decay(1.1f, 0.05f) * 0.35f).Delay(0.55f), 0.8f),
        ["glacier1_run"] = new(() => Hops(2, 0.35f)),
        ["glacier2_runthird"] = new(() => Hops(6, 0.7f)),
        ["glacier3_runMuch"] = new(() => Hops(18, 1.3f), 0.9f),
        ["glacier4_pwater"] = new(() => Splash(1000) + Splash(700).Delay(0.22f) * 0.7f, 0.8f),
        ["glacier5_icedown"] = new(() =>
            Crumbs(5, 0.2f, 1300) * 0.5f + Glass(500, 0.3f) * 0.5f + Water(0.9f, 700).Delay(0.12f) + Bubble(140, 0.3f).Delay(0.4f), 0.7f),
        ["glacier6_boat"] = new(() =>
            Repeat(2, 0.6f, i => Water(0.5f, 900) + Wood(190 + 20 * i, 0.09f).Delay(0.05f) * 0.5f) + Thud(120, 0.3f) * 0.4f, 0.7f),
        ["hundredPoople"] = new(() => Crowd(2.4f, 40) + Clapping(50, 2.3f) * 0.8f, 0.8f),

        ["race_cheer"] = new(() => Crowd(0.9f, 16) + Clapping(14, 0.8f) * 0.5f, 0.55f),
        ["race_groan"] = new(() => Scatter(12, 0.2f, static random =>
        {
            // Each voice gets its own base pitch, from 170 up to just under 320, so the twelve do
            // not groan in unison.
            float hz = 170 + 150 * random.NextSingle();
            // The pitch falls over the voice, which makes it a groan where Crowd's rising voices
            // cheer. A base of 200 glides from 250 down to 140.
            var voice = Wave(from: hz * 1.25f, to: hz * 0.7f, seconds: 1.1f, 1, 0.7f, 0.5f, 0.3f, 0.2f);
            // One low band, centred between 480 and 600, gives a darker vowel than the two higher
            // bands in Crowd.
            return voice.BandPass(480 + 120 * random.NextSingle(), resonance: 3).Swell(0.2f, 0.7f);
        }), 0.6f),

        // The balloon race. The car race, which is "3stage" in the schedule, and other events use some of these sounds, too.
        // The game looks for opponents.
        ["3stage_serach"] = new(() =>
            Repeat(4, 0.62f, i => (Bell(Note(3), 0.5f) + Bell(Note(5), 0.5f).Delay(0.12f) * 0.6f) * (1 - 0.1f * i)).AddReverb(0.4f, 0.8f), 0.5f),
        ["3stage_rise"] = new(() => Noise(0.9f).BandPass(350, 900, 0.8f).Swell(0.15f, 0.5f) + Sine(260, 620, 0.8f).Swell(0.2f, 0.35f) * 0.35f, 0.65f),
        ["3stage_victory"] = new(() =>
            (Tune(Instruments.Accordion, 0.13f, 0, 3, 5) + Tune(Instruments.Accordion, 0.13f, 8, 7, 10).Delay(0.44f)) * 0.12f
            + Chord(1.2f, 0, 3, 5, 7).Delay(0.7f) * 0.35f
            + Crowd(1.4f, 24).Delay(0.5f) * 0.5f) { DucksMusic = true },
        ["3stage_fail1"] = new(() =>
            Sine(900, 200, 0.8f).Vibrato(16, 1.2f).Swell(0.03f, 0.3f) * 0.4f + Air(0.8f, 1800, 400) * 0.8f
            + Tune(0.2f, 1, -2).Delay(0.75f), 0.8f) { DucksMusic = true },
        // An anchor hits a balloon, which sinks.
        ["race_bucket"] = new(() => Air(0.8f, 350, 1500) + Metal(330, 0.35f).Delay(0.85f) + Thud(90, 0.2f).Delay(0.85f), 0.7f),
        ["ballom_Flower"] = new(() =>
            Pop(600) + Noise(0.25f).LowPass(3000, 500).Decay(0.25f) * 0.6f + Cloth(0.5f).Delay(0.1f) * 0.3f
            + Tune(Instruments.Flute, 0.09f, 5, 7, 8, 10).Delay(0.08f) * 0.3f
            + Sparkle(8, 0.7f).Delay(0.3f) * 0.3f, 0.85f),
        // A rocket is about to take off.
        ["SuperResult"] = new(() =>
            (Tune(Instruments.Brass, 0.14f, 0, 0, 3) + Tune(Instruments.Brass, 0.4f, 5, 8).Delay(0.42f)
                + Tune(Instruments.Brass, 0.4f, 2, 5).Delay(0.42f) * 0.6f) * 0.15f
            + Repeat(4, 0.14f, _ => Thud(70, 0.2f)) * 0.6f + Crowd(1.3f, 16).Delay(0.8f) * 0.3f) { DucksMusic = true },

        // Paper planes and toy cars.
        ["sky_fly"] = new(() =>
            Air(1, 700, 2600) * 0.9f + Noise(0.5f).BandPass(1800, 3600, 0.8f).Swell(0.1f, 0.3f) * 0.3f
            + Tune(Instruments.Flute, 0.09f, 5, 7, 10).Delay(0.25f) * 0.25f, 0.6f),
        ["car_drive"] = new(() =>
            Wave(70, 190, 0.9f, 1, 0.8f, 0.6f, 0.5f, 0.4f, 0.3f).Vibrato(28, 0.6f).Swell(0.08f, 0.25f) * 0.5f
            + Noise(0.3f).BandPass(2200, 3200, 0.7f).Swell(0.05f, 0.2f).Delay(0.6f) * 0.35f, 0.6f),

        // The boxing ring
        ["arena_gong"] = new(() => Metal(164, 2.2f) + Bell(220, 2.4f) * 0.8f + Bell(331, 1.6f) * 0.5f + Thud(70, 0.4f), 0.9f),
        ["arena_hit"] = new(() =>
            Thud(120, 0.18f) + Noise(0.06f).LowPass(2400, 500).Decay(0.06f) * 0.8f + Cloth(0.12f) * 0.4f + Crowd(0.7f, 8).Delay(0.06f) * 0.18f, 0.85f),

        // The old temple
        ["StoneBreak"] = new(() => Stone(260) + Thud(85, 0.2f) + Crumbs(14, 0.45f, 500).Delay(0.03f) * 0.7f, 0.75f),
        ["DoorMove"] = new(() =>
            (Noise(1.7f).BandPass(160, 240, 1.5f) * 1.5f + Crumbs(26, 1.6f, 260) * 0.4f).Swell(0.25f, 0.3f)
            + (Thud(52, 0.5f) + Stone(130)).Delay(1.6f), 0.8f),
        ["HiddenFire"] = new(() =>
            Noise(1).BandPass(300, 900, 0.6f).Decay(1, 0.08f) + Crumbs(12, 0.9f, 1500) * 0.15f
            + Tune(Instruments.Flute, 0.14f, 5, 8, 10).Delay(0.25f) * 0.3f, 0.75f),
        ["SmashEgg"] = new(() =>
            Wood(420, 0.06f) + Thud(120, 0.12f) + Crumbs(9, 0.15f, 1500) * 0.7f + Squish(0.2f, 350).Delay(0.08f)
            + Tune(Instruments.Pizzicato, 0.08f, 5, 8, 10).Delay(0.25f) * 1.2f, 0.8f),

        ["teamLevel"] = new(() =>
            Repeat(2, 0.12f, _ => Thud(90, 0.15f) + Wood(330, 0.08f)) + Tune(Instruments.Guitar, 0.09f, -2, 0, 3, 5, 8).Delay(0.24f) * 1.2f
            + Chord(1, 0, 3, 5).Delay(0.5f) * 0.3f, 0.9f) { DucksMusic = true },
    };

    /// <summary>A cheering crowd. Each voice is a vowel that rises and falls.</summary>
    internal static Tone Crowd(float seconds, int voices) => Scatter(voices, seconds * 0.45f, random =>
    {
        // Base pitch from 190 up to just under 450, a wider and higher range than the groan's.
        float hz = 190 + 260 * random.NextSingle();
        // A voice lasts 0.35 to 0.55 of the whole. With the 0.45 given to Scatter, the longest
        // adds up to the full length: for 2.4 seconds, 1.08 + 1.32 = 2.4. Keep the two shares in
        // step.
        float duration = seconds * (0.35f + 0.2f * random.NextSingle());
        // The glide is upward, so a base of 300 runs from 255 to 345. The random vibrato rate, 5
        // to 7, keeps voices from wavering together.
        var voice = Wave(hz * 0.85f, hz * 1.15f, duration, 1, 0.8f, 0.65f, 0.5f, 0.4f, 0.3f, 0.2f, 0.15f).Vibrato(5 + 2 * random.NextSingle(), 0.3f);
        // Both filters take the same unfiltered voice and their results are added. Chaining them
        // instead would leave little, as each would cut most of what the other passes.
        var vowel = voice.BandPass(650 + 200 * random.NextSingle(), resonance: 3) + voice.BandPass(1250, resonance: 4) * 0.5f;
        // Both times scale with the voice's duration, so short and long voices keep the same
        // shape.
        return vowel.Swell(duration * 0.3f, duration * 0.6f);
    });

    /// <summary>
    /// Every clap is a 0.04 second noise burst with its own random number and a band centre from
    /// 900 to 1800, so claps differ. The final Swell shapes the summed applause rather than single
    /// claps, and its times stay fixed whatever the length.
    /// </summary>
    static Tone Clapping(int hands, float seconds) => Scatter(hands, seconds, random =>
        Noise(0.04f, random.Next()).BandPass(900 + 900 * random.NextSingle(), resonance: 1.2f).Decay(0.04f)).Swell(0.4f, 1);

    /// <summary>
    /// Take-off is a rising sine with a wooden knock; the landing follows at 0.42 with a higher
    /// knock and a thud. For 230 the sine climbs to 506 and the landing knock is at 276. The thud
    /// stays at 100 for any pitch.
    /// </summary>
    static Sound Jump(float hz) => new(() =>
        Sine(hz, hz * 2.2f, 0.22f).Decay(0.3f, 0.01f) + Wood(hz, 0.06f) * 0.5f
        + (Wood(hz * 1.2f, 0.1f) + Thud(100, 0.1f)).Delay(0.42f) * 0.7f, 0.6f);

    /// <summary>
    /// Returns a bare tone, so the calling recipe decides the volume.
    /// </summary>
    static Tone Hops(int count, float seconds) => Scatter(count, seconds, random =>
    {
        // One random pitch is shared by the bubble, wood and glass of a hop, which ties them
        // together: at 300 the glass rings at 900.
        float hz = 240 + 200 * random.NextSingle();
        // The inner parentheses delay only the glass and wood, so the landing comes 0.2 after the
        // bubble. Pan covers the whole sum, keeping both halves of a hop at one position between
        // -0.5 and 0.5.
        return (Bubble(hz, 0.12f) * 0.6f + (Glass(hz * 3, 0.07f) * 0.3f + Wood(hz, 0.06f)).Delay(0.2f)).Pan(random.NextSingle() - 0.5f);
    });
}
