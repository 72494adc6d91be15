/*
 * Builds the sound effects of the cleaning game by name. Recipes maps each name to a Sound, which
 * receives a function that mixes short layers of noise, tones and materials, and a volume. Similar
 * treatments share a helper such as Pull or Wipe and differ in pitch, number of strokes or size.
 * The helpers keep no state, so the order of the entries has no effect on the sounds.
 */
using static Tumbletray.Art.SoundMaterials;
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>
/// Sounds of the mini-game in which ears, mouths and feet are cleaned. They are funny rather than realistic. Some continue as long as the
/// player rubs or squeezes. After "Ear_", their names are the Chinese ones of the treatment's steps.
/// </summary>
static class ClinicSounds
{
    /// <summary>
    /// The index syntax replaces an earlier entry when a name occurs twice, without an error, so a
    /// repeated name would silently lose its first sound. The keys have to match the names that the
    /// game asks for, letter by letter.
    /// </summary>
    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        // Something is stuck and comes out.
        ["Ear_badingzi"] = Pull(hz: 300),
        ["Ear_bamao"] = Pull(520),
        ["Ear_buya1"] = Press(260),
        ["Ear_niuerdingbachulai"] = Pull(380),
        ["Ear_quchuheichong"] = Pull(440),
        ["Ear_saidongxi"] = Press(200),
        ["Ear_saidongxinazou"] = Pull(240),
        ["Ear_yachibachongzi"] = Pull(470),
        ["Ear_yachiniezibachongzi"] = Pull(410),
        ["Ear_zuichunding"] = Pull(340),
        ["Ear_zuiliquyiwu"] = Pull(280),
        // Sticky tape is rubbed on, and then ripped off.
        ["Ear_batuomaogaostart"] = new(() => Cloth(0.3f) + Squish(0.3f, 300) * 0.5f, volume: 0.5f),
        ["Ear_batuomaogaoend"] = new(() => Noise(0.3f).BandPass(900, 3200, 1.5f).Swell(rise: 0.2f, fall: 0.04f) + Pop(500).Delay(0.28f), 0.7f),

        // Something soft is squeezed until it bursts.
        ["Ear_jidoudoudan"] = Squeeze(320, isLarge: false),
        ["Ear_lianshangjinong1"] = Squeeze(260, isLarge: false),
        ["Ear_lianshangjinong2"] = Squeeze(290, isLarge: true),
        ["Ear_zuibajinongbao"] = Squeeze(350, isLarge: true),
        ["Ear_zuichunxiajinong"] = Squeeze(300, isLarge: true),
        ["Ear_shetoubaopol"] = Squeeze(230, isLarge: true),
        ["Ear_jiaodiwachongbaojiang"] = Squeeze(210, isLarge: true),

        // Wiping and dabbing.
        ["Ear_cashi"] = Wipe(strokes: 3, hz: 800),
        ["Ear_caganjing"] = Wipe(4, 950),
        ["Ear_mianhuaqiu"] = Wipe(3, 600),
        ["Ear_mianqiu"] = Wipe(2, 550),
        ["Ear_xiaodumianqiu"] = Wipe(3, 650),
        ["Ear_mianqian1"] = Wipe(4, 1100),
        ["Ear_mianqian2"] = Wipe(5, 1250),
        ["Ear_shetou1"] = Wipe(3, 480),
        ["Ear_shetou2"] = Wipe(4, 520),
        ["Ear_tukouhong"] = Wipe(2, 720),

        // Scraping with a small spoon, digging.
        ["Ear_erdingwawuwu1"] = Scrape(strokes: 3, hz: 1150),
        ["Ear_erdingwawuwu2"] = Scrape(4, 1250),
        ["Ear_gangzhengqingzuichun1"] = Scrape(3, 1350),
        ["Ear_gangzhengqingzuichun2"] = Scrape(4, 1450),
        ["Ear_jiaodiwachong"] = Scrape(4, 900),
        ["Ear_qingchuergou1"] = Scrape(3, 1100),
        ["Ear_qingchuergou2"] = Scrape(4, 1200),
        ["Ear_wawugou1"] = Scrape(3, 1000),
        ["Ear_wawugou2"] = Scrape(5, 1150),

        // Water, spray and powder.
        ["Ear_chongxi"] = Rinse(seconds: 1.4f, hz: 1200),
        ["Ear_xishetou"] = Rinse(1.1f, 900),
        ["Ear_xiyachi"] = Brush(strokes: 6, hz: 1450),
        ["Ear_qingxiyachishang"] = Brush(5, 1600),
        ["Ear_qingxiyachixia"] = Brush(5, 1300),
        ["Ear_penxiaodushui"] = new(() =>
            Repeat(3, 0.28f, _ => Wood(600, 0.03f) * 0.3f + Noise(0.22f).BandPass(1700, resonance: 0.8f).LowPass(4000).Swell(0.03f, 0.15f)), 0.5f),
        ["Ear_sayaofen"] = Powder(1900),
        ["Ear_sherousayao"] = Powder(1500),
        ["Ear_yachisafen"] = Powder(2100),
        ["Ear_zuilisayao"] = Powder(1700),

        // Tools.
        ["Ear_niezijia"] = new(() => Repeat(2, 0.11f, i => Metal(1100 + 150 * i, 0.07f)) + Squish(0.15f, 420).Delay(0.2f) * 0.6f, 0.5f),
        ["Ear_niuerding"] = Twist(900),
        ["Ear_yachizhuangluosi"] = Twist(700),
        ["Ear_juzi"] = new(() => Strokes(6, 0.17f, 900, 2.5f), 0.55f),
        ["Ear_buya2"] = new(() =>
            Wave(from: 170, to: 210, seconds: 1.2f, 1, 0.6f, 0.4f, 0.3f).Vibrato(20, 0.3f).LowPass(1200).Swell(0.15f, 0.2f)
            + Noise(1.2f).BandPass(1800, resonance: 2).Swell(0.15f, 0.3f) * 0.3f, 0.45f),
        ["Ear_yachizhuangjiaya"] = Press(330),
        ["Ear_yatao"] = new(() => Repeat(3, 0.12f, i => Metal(800 + 120 * i, 0.08f) * 0.6f) + Pop(380).Delay(0.4f), 0.55f),

        // Mouths open, and small animals wriggle.
        ["Ear_dakaizuiba"] = new(() => Sine(180, 330, 0.35f).Vibrato(7, 0.5f).Swell(0.1f, 0.15f) * 0.5f + Squish(0.3f, 350), 0.55f),
        ["Ear_yachilichongzidong"] = new(() =>
            Scatter(14, 1.1f, random => Squish(0.08f, 500 + 500 * random.NextSingle())) + Drops(14, 1.1f, 800) * 0.5f, 0.5f),

        // Metal things are taken out of the robot's mouth, which is then rinsed.
        ["Ear_zuibali01"] = TakeMetal(variant: 0),
        ["Ear_zuibali02"] = TakeMetal(1),
        ["Ear_zuibali03"] = TakeMetal(2),
        ["Ear_zuibali04"] = Rinse(1.2f, 1050),

        ["Ear_gameend"] = new(() =>
            Air(0.3f, 2000, 600) * 0.5f + Tune(Instruments.Celesta, 0.1f, 8, 10, 12, 15).Delay(0.2f) + Drops(8, 0.5f, 900).Delay(0.5f) * 0.5f, 0.8f),
    };

    /// <summary>
    /// The strain lasts 0.35 seconds and the release comes at 0.36, so the pop follows directly.
    /// Pull(300) slides from 210 to 360 Hz and pops at 390.
    /// </summary>
    static Sound Pull(float hz) => new(() =>
        Squish(0.35f, hz) * 0.7f + Sine(hz * 0.7f, hz * 1.2f, 0.35f).Vibrato(13, 0.4f).Swell(0.15f, 0.05f) * 0.4f
        + (Pop(hz * 1.3f) + Bubble(hz, 0.12f)).Delay(0.36f), 0.6f);

    /// <summary>
    /// The knock starts at 0.18 seconds, while the squish of 0.2 seconds is still ending, so that
    /// the thing seems to hit the bottom. Press(200) squishes at 260 Hz and knocks at 200.
    /// </summary>
    static Sound Press(float hz) => new(() => Squish(0.2f, hz * 1.3f) + (Wood(hz, 0.08f) + Thud(110, 0.1f)).Delay(0.18f) * 0.8f, 0.55f);

    /// <summary>
    /// Three squishes of 0.2 seconds, 0.17 apart, overlap slightly and grow in pitch and volume:
    /// for 320 Hz they are 320, 368 and 416, at 0.5, 0.7 and 0.9. The last ends at 0.54, just
    /// before the burst at 0.55. Size changes only the volume of the splash.
    /// </summary>
    static Sound Squeeze(float hz, bool isLarge) => new(() =>
        Repeat(3, 0.17f, i => Squish(0.2f, hz * (1 + 0.15f * i)) * (0.5f + 0.2f * i))
        + (Pop(hz * 1.6f) + Splash(hz * 2) * (isLarge ? 0.7f : 0.25f)).Delay(0.55f), 0.6f);

    static Sound Wipe(int strokes, float hz) => new(() => Strokes(strokes, 0.2f, hz), 0.45f);

    /// <summary>
    /// Each stroke sweeps up to one and a half times its pitch, and i + 1 gives each its own noise.
    /// The pop falls where one more stroke would begin, at 0.57 seconds after three strokes, so it
    /// moves with their number.
    /// </summary>
    static Sound Scrape(int strokes, float hz) => new(() =>
        Repeat(strokes, 0.19f, i => Noise(0.12f, i + 1).BandPass(hz, hz * 1.5f, 3).Swell(0.04f, 0.05f) + Wood(hz * 0.4f, 0.03f) * 0.25f)
        + Pop(hz * 0.35f).Delay(strokes * 0.19f) * 0.6f, 0.5f);

    static Sound Rinse(float seconds, float hz) => new(() => Water(seconds, hz), 0.55f);

    /// <summary>
    /// Even strokes are filtered at 0.8 and odd ones at 1.1 times the pitch, which suggests
    /// brushing to and fro: 1160 and 1595 for 1450. The drops are spread over the whole length,
    /// twelve in 0.84 seconds for six strokes.
    /// </summary>
    static Sound Brush(int strokes, float hz) => new(() =>
        Repeat(strokes, 0.14f, i => Noise(0.13f, 2).BandPass(hz * (i % 2 == 0 ? 0.8f : 1.1f), resonance: 1.2f).Swell(0.04f, 0.06f))
        + Drops(strokes * 2, strokes * 0.14f, 800) * 0.4f, 0.5f);

    /// <summary>
    /// Three taps, each followed by sixteen grains within 0.16 seconds. A grain gets its own noise
    /// and a pitch between 0.8 and 1.3 times hz, or the grains would sound alike.
    /// </summary>
    static Sound Powder(float hz) => new(() =>
        Repeat(3, 0.22f, _ => Wood(500, 0.03f) * 0.4f + Scatter(16, 0.16f, random =>
            Noise(0.02f, random.Next()).BandPass(hz * (0.8f + 0.5f * random.NextSingle())).Decay(0.02f))), 0.45f);

    /// <summary>
    /// Eight clicks, 0.075 seconds apart, rise by 25 Hz each, so Twist(900) ends at 1075. The
    /// wooden part stays at one pitch.
    /// </summary>
    static Sound Twist(float hz) => new(() => Repeat(8, 0.075f, i => Metal(hz + 25 * i, 0.05f) * 0.5f + Wood(hz * 0.4f, 0.03f) * 0.4f), 0.45f);

    /// <summary>
    /// The variant, from 0 to 2, raises all layers so that the three pieces differ. The pop at 0.35
    /// seconds waits until the squish has ended at 0.33.
    /// </summary>
    static Sound TakeMetal(int variant) => new(() =>
        Metal(1000 + 130 * variant, 0.06f) * 0.4f + Squish(0.25f, 330 + 60 * variant).Delay(0.08f) + Pop(420 + 60 * variant).Delay(0.35f), 0.5f);
}
