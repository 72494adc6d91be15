/*
 * Builds reward sounds by layering materials from SoundMaterials: a plus sign mixes tones, Delay
 * moves one later and a factor sets its level. Each Sound receives a function that makes its tone,
 * along with an optional volume. Recipes holds the sounds with individual names, whereas Wheel and
 * Prizes derive theirs from a number, giving "turn0" to "turn7" and "turn_reward1" to
 * "turn_reward8". PrizeTune, Lid and CoinShower make the parts that several sounds share.
 */
using static Tumbletray.Art.SoundMaterials;
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>Sounds of rewards: how they come out, fly and arrive. See <see cref="GameSounds"/> for their odd names.</summary>
static class RewardSounds
{
    /// <summary>
    /// Entries are set through the indexer, so a repeated name silently replaces the earlier sound
    /// instead of failing. Delays are tuned to each other: in "open_box" the lid lands at 0.3
    /// seconds just as the harp starts, its tenth note begins at 0.3 + 9 * 0.045 = 0.705, and the
    /// sparkle follows at 0.75. In "turn_Play" the square root shortens the gaps between ticks from
    /// about 0.13 to 0.02 seconds.
    /// </summary>
    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        // Chests and boxes open.
        ["open_box"] = new(() =>
            Lid(0.3f) + Tune(Instruments.Harp, 0.045f, -5, -3, -2, 0, 2, 3, 5, 7, 8, 10).Delay(0.3f) * 1.4f + Sparkle(8, 0.6f).Delay(0.75f) * 0.3f, volume: 0.9f),
        ["dailyClick"] = new(() => Wood(Note(0), 0.08f) + Wood(Note(2), 0.08f).Delay(0.05f) + Air(0.2f, 400, 1300) * 0.3f, 0.5f),
        ["dailyBoxOpen"] = new(() =>
            Lid(0.15f) + Tune(Instruments.Harp, 0.05f, 0, 2, 3, 5, 8).Delay(0.14f) * 1.4f + Sparkle(5, 0.4f).Delay(0.4f) * 0.3f, 0.75f),
        ["buyPassLock"] = new(() =>
            Repeat(3, 0.08f, i => Metal(700 + 60 * i, 0.06f) * 0.5f) + (Metal(420, 0.25f) + Thud(110, 0.1f)).Delay(0.3f)
            + Bell(Note(7), 0.8f).Delay(0.42f) * 0.5f, 0.7f),
        ["buyPassSuc"] = new(() =>
            Repeat(5, 0.09f, i => Coin(5 + i)) + (Metal(1046, 0.9f) * 0.5f + CoinShower(16, 1)).Delay(0.5f)
            + Chord(1.2f, 0, 2, 3, 5).Delay(0.5f) * 0.5f) { DucksMusic = true },

        // Rewards fly to their places.
        ["Booster_Throw2"] = new(() => Air(0.32f, 450, 2000) + Bubble(260, 0.12f) * 0.7f, 0.5f),
        ["HitIn01"] = new(() => Thud(110, 0.12f) * 0.7f + Wood(Note(0), 0.1f) + Bell(Note(5), 0.35f) * 0.4f, 0.55f),
        ["HitIn02"] = new(() => Thud(95, 0.15f) + Wood(Note(-3), 0.12f) + Bell(Note(3), 0.4f) * 0.4f, 0.6f),
        ["FlyIcon"] = new(() => Air(0.45f, 500, 1900) * 0.7f + Repeat(3, 0.07f, i => Bell(Note(3 + 2 * i), 0.3f) * 0.4f), 0.5f),
        ["Special_reward_fly"] = new(() => Air(0.5f, 500, 2400) * 0.6f + Sparkle(10, 0.5f, 5) * 0.7f, 0.55f),
        ["dailyAwardFly"] = new(() => Bubble(330, 0.1f) + Repeat(3, 0.08f, i => Bell(Note(5 + i), 0.4f) * 0.5f).Delay(0.04f), 0.5f),
        ["common_collect"] = new(() => Pop(430) + Bell(Note(7), 0.4f).Delay(0.03f) * 0.6f, 0.5f),
        ["common_reward"] = new(() => Tune(Instruments.Celesta, 0.08f, 8, 10, 13) + Chord(0.5f, 0, 3).Delay(0.16f) * 0.3f, 0.7f),
        ["KeyDoubleFly"] = new(() =>
            Repeat(2, 0.11f, i => Metal(Note(5 + 2 * i), 0.2f) * 0.5f) + Air(0.5f, 500, 2200) * 0.6f + Sparkle(6, 0.4f).Delay(0.2f) * 0.5f, 0.6f),
        ["keyNorFly"] = new(() => Metal(Note(5), 0.2f) * 0.5f + Air(0.45f, 500, 2000) * 0.6f, 0.5f),
        ["daoju_star_drop"] = new(() => Wood(Note(0), 0.12f) + Bell(Note(5), 0.6f) * 0.7f, 0.5f) { Transpositions = [0, 2, 4, 7] },
        ["gemFly"] = new(() => Glass(Note(7), 0.6f) + Glass(Note(9), 0.7f).Delay(0.08f) * 0.7f + Air(0.5f, 600, 2400) * 0.4f, 0.6f),

        // Coins. "coinsReser" is a coin that drops into the piggy bank.
        ["SignleCoinFly"] = new(() => Coin(), 0.5f),
        ["coin_land"] = new(() => Bell(Note(5), 0.2f) + Wood(Note(0), 0.05f) * 0.5f, 0.3f) { Transpositions = [0, 2, 4, 7, 9, 12] },
        ["coins_drop"] = new(() => CoinShower(14, 0.9f), 0.65f),
        ["coinsReser"] = new(() => CoinShower(8, 0.6f) * 0.8f + Repeat(3, 0.16f, i => Wood(180 + 20 * i, 0.1f)).Delay(0.2f) * 0.7f, 0.6f),
        ["ballom_Coin"] = new(() => Pop(520) + CoinShower(12, 0.8f).Delay(0.06f), 0.7f),

        // The wheel.
        ["turn_Play"] = new(() =>
            Air(0.5f, 300, 1500) * 0.7f
            // Fourteen ticks, faster and faster.
            + Mix([.. Enumerable.Range(0, 14).Select(i => (0.5f * MathF.Sqrt(i / 14f), Wood(Note(i % 2), 0.04f) * 0.6f))]), 0.6f),
        ["turnAward"] = new(() => Tune(Instruments.Organ, 0.1f, 5, 7, 5, 10) * 0.25f + Wood(Note(5), 0.1f), 0.8f),
        ["turnAwardOpen"] = new(() =>
            Pop(360) + (Tune(Instruments.Organ, 0.09f, 3, 5, 7, 8, 10) + Tune(Instruments.Organ, 0.18f, 0, 2, 5) * 0.6f).Delay(0.05f) * 0.25f
            + Sparkle(6, 0.5f).Delay(0.4f) * 0.3f, 0.9f),
    };

    /// <summary>One sound for each field that the light passes, up a scale.</summary>
    public static IEnumerable<KeyValuePair<string, Sound>> Wheel =>
        Enumerable.Range(0, 8).Select(i => KeyValuePair.Create($"turn{i}", new Sound(() =>
            Wood(Note(i), 0.07f) + Bell(Note(i), 0.15f) * 0.3f, 0.4f)));

    /// <summary>A short tune for each of the eight prizes. Later prizes have a grander one.</summary>
    public static IEnumerable<KeyValuePair<string, Sound>> Prizes =>
        Enumerable.Range(1, 8).Select(i => KeyValuePair.Create($"turn_reward{i}", new Sound(() => PrizeTune(i), 0.75f + 0.03f * i)));

    /// <summary>
    /// Expects 1 to 8. The prize number is also the number of sparkling bells, so later prizes
    /// glitter more.
    /// </summary>
    static Tone PrizeTune(int prize)
    {
        // Whole-number division adds a note at prizes 3 and 6, while the remainder varies the
        // start so that neighbours differ. Prize 1 gets three notes from step 3, prize 3 four from
        // step 2, and prize 8 five from step 4.
        int noteCount = 3 + prize / 3, lowestStep = 2 + prize % 3;
        // Every other step of the scale: prize 8 gives 4, 6, 8, 10, 12. Tune then plays them five
        // steps, or one octave, lower.
        int[] steps = [.. Enumerable.Range(0, noteCount).Select(i => lowestStep + 2 * i)];
        return Tune(Instruments.Organ, 0.1f, steps) * 0.25f + Sparkle(prize, 0.5f).Delay(0.25f) * 0.3f;
    }

    /// <summary>
    /// A click at once, a creak that swells, and the blow after the given time. The tone therefore
    /// lasts longer than that time, and callers start their tune at about the moment of the blow.
    /// </summary>
    static Tone Lid(float seconds) =>
        Metal(600, 0.08f) * 0.6f + Noise(seconds).BandPass(300, 520, 8).Swell(seconds * 0.4f, seconds * 0.3f) * 0.9f
        + (Wood(170, 0.14f) + Thud(85, 0.15f)).Delay(seconds);

    /// <summary>
    /// Next(6) returns 0 to 5, so the bells lie on steps 5 to 10, one octave with both its Cs. As
    /// all are on the pentatonic scale, they may overlap in any order without clashing.
    /// </summary>
    static Tone CoinShower(int count, float seconds) =>
        Scatter(count, seconds, random => Bell(Note(5 + random.Next(6)), 0.2f));
}
