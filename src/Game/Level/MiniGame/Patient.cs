namespace Tumbletray.Game;

/// <summary>A touch, or rubbing or squeezing for as long as it takes.</summary>
enum Gesture { Tap, Drag, Squeeze }

/// <summary>
/// A step takes one thing away, and what lies below comes to light. Its name is the one that the step has always had.
/// </summary>
/// <param name="Name">What players do is counted under it.</param>
/// <param name="X">From the trouble's own place.</param>
/// <param name="Size">Times that of the trouble.</param>
/// <param name="Hides">It isn't there until its turn comes: foam after brushing.</param>
sealed record Step(Gesture Gesture, string Name, string Thing, Way Way, float X, float Y, float Size, bool Hides = false)
{
    public Step Later() => this with { Hides = true };
}

/// <summary>A pile of things at a place of the close-up, the uppermost first.</summary>
sealed record Trouble(float X, float Y, float Size, params Step[] Steps);

/// <summary>
/// Somebody to be treated: a clean close-up (<see cref="ClinicArt"/>), where his eyes are, and his troubles by the names that the
/// table calls them. Places are units from the middle of the close-up, which is 1500 wide. A new patient is a model and a list.
/// </summary>
/// <param name="Paw">What holds on to the tub.</param>
sealed record Patient(string Paw, Colour Brow, float EyeX, float EyeY, float EyeSize, Dictionary<string, Trouble> Troubles)
{
    public static readonly Dictionary<string, Patient> All = new()
    {
        // A rabbit who has slept in the vegetable garden.
        ["rabbit_ear"] = new("rabbit_paw", 0x9A6CD0, 157, -480, 100, new()
        {
            ["heitou101"] = new(20, 440, 220, Tap("heitou101", "ladybug", Way.Tweezers)),
            ["heitou102"] = new(215, 300, 240, Tap("heitou102", "carrot", Way.Tweezers)),
            ["heitou103"] = new(-45, 215, 220, Tap("heitou103", "snail", Way.Tweezers)),
            ["dou1"] = new(205, 50, 180, Squeeze("nongbao", "bubblegum", Way.Fingers)),
            ["dou2"] = new(-30, -30, 180, Drag("fenci", "paintsplash", Way.Brush, size: 1.25f), Squeeze("nongbao", "bubblegum", Way.Fingers, size: 0.7f)),
            ["mabu"] = new(90, 170, 420, Drag("mabu", "drops", Way.Towel).Later()),
            ["erquan"] = new(-235, 330, 190, Tap("erquan", "burr", Way.Tweezers)),
            ["erchui"] = new(140, -200, 190, Tap("erding", "acorn", Way.Tweezers), Drag("fenci", "paintsplash", Way.Brush).Later(), Squeeze("nongbao", "bubblegum", Way.Fingers).Later()),
        }),

        // A fox who knows every hedge.
        ["fox_ear"] = new("fox_paw", 0x4A2A2E, 172, -480, 100, new()
        {
            ["erkong"] = new(70, -130, 200, Tap("mianqiu", "bubblegum", Way.Towel), Tap("bamao", "ladybug", Way.Tweezers)),
            ["erduowu_waishi401"] = new(-128, -10, 180, Tap("waishi401_01", "burr", Way.Tweezers), Drag("waishi401_02", "paintsplash", Way.Brush)),
            ["erduowu_waishi501"] = new(230, 170, 220, Drag("waishi501", "paintsplash", Way.Brush)),
            ["erduowu_neishi"] = new(50, 90, 240, Tap("neishi101", "snail", Way.Tweezers)),
            ["heitou303"] = new(130, 290, 170, Tap("heitou303", "acorn", Way.Tweezers)),
            ["heitou302"] = new(-60, 300, 150, Tap("heitou302", "burr", Way.Tweezers)),
            ["heitou301"] = new(90, 490, 170, Tap("heitou301", "bee", Way.Tweezers)),
            ["chongshui"] = new(80, 60, 420, Tap("chongshui", "foam", Way.Shower).Later()),
            ["cashui"] = new(80, 120, 420, Tap("cashui", "drops", Way.Towel).Later()),
        }),

        // A bear who can't leave honey alone. A bee has followed it.
        ["bear_mouth"] = new("bear_paw", 0x8E4A1C, 187, 305, 128, new()
        {
            ["gaoti"] = new(-170, -60, 200, Tap("tugaoti", "snail", Way.Tweezers), Tap("honggan", "drops", Way.Hairdryer).Later()),
            ["xiyachi"] = new(0, -45, 750, Drag("xiya_xia", "honeybelow", Way.Brush, y: -375), Drag("xiya_shang", "honeyabove", Way.Brush), Drag("mianhua_cashui", "foam", Way.Towel, y: -160, size: 0.5f).Later()),
            ["yachong"] = new(-228, -366, 330,
                Tap("miansha_sairu", "suitcase", Way.Tweezers, -124, -128, 0.46f), Tap("zhuchong_jiachu", "bee", Way.Tweezers, y: 8, size: 0.58f),
                Tap("chanliuwuzhi_chanchu", "beehome", Way.Spoon), Tap("miansha_jiachu", "drops", Way.Towel).Later()),
        }),
    };

    static Step Tap(string name, string thing, Way way, float x = 0, float y = 0, float size = 1) => new(Gesture.Tap, name, thing, way, x, y, size);

    static Step Drag(string name, string thing, Way way, float x = 0, float y = 0, float size = 1) => new(Gesture.Drag, name, thing, way, x, y, size);

    static Step Squeeze(string name, string thing, Way way, float x = 0, float y = 0, float size = 1) => new(Gesture.Squeeze, name, thing, way, x, y, size);
}
