namespace Tumbletray.Game;

/// <summary>The theme of a race: its scenery, characters, clothes, texts and sounds.</summary>
/// <param name="PageSceneryName">The name of the page's scenery in <see cref="Sceneries"/>.</param>
/// <param name="PopUpSceneName">The name of the <see cref="PopUpScene"/> that the pop-ups show.</param>
/// <param name="Colour">The accent colour of the pages.</param>
/// <param name="Emblem">The character that stands for the race on its pages and buttons.</param>
/// <param name="ButtonSortOrder">The position of the race's button in the hall.</param>
public sealed record RaceTheme(string PageSceneryName, string PopUpSceneName, Colour Colour, string TitleId, string Emblem, int ButtonSortOrder)
{
    internal const string LavaLeap = "ID30306", IcyPeak = "ID1298", GreatGlacier = "ID1299";

    public required CrossingPlan Plan { get; init; }
    public required LeaperOutfit Outfit { get; init; }
    public required string SplashPicture { get; init; }
    public required Colour SplashGlow { get; init; }

    /// <summary>The board with the number of racers left.</summary>
    public required string CounterPicture { get; init; }
    public required string PotPicture { get; init; }

    /// <summary>The spectators beside the path, and the positions of their feet.</summary>
    public IReadOnlyList<(string Picture, Vector2 Position)> Spectators { get; init; } = [];

    /// <summary>The outline colour of the numbers on the stones and on the board with the racers left.</summary>
    public required Colour OutlineColour { get; init; }

    // Texts
    public required string InvitationTextId { get; init; }
    public required string WaitTextId { get; init; }
    public required string JoinTitleId { get; init; }
    public string WinNextLevelTextId { get; init; } = "ID779"; // Win the next level to hop ahead!
    public string ProgressTextId { get; init; } = "ID784"; // What a jump! Keep going!
    public required string LossTextId { get; init; }
    public required (string Picture, string TextId)[] HelpLines { get; init; }

    // Sounds

    /// <summary>Returns the sound of a step, by its number and the number of racers shown.</summary>
    public required Func<int, int, string> HopSound { get; init; }

    /// <summary>The sound when rivals drop out because their stone sinks.</summary>
    public required string SinkSound { get; init; }

    /// <summary>The sound when racers drop out at the start, and when the player does.</summary>
    public required string DrownSound { get; init; }

    public static readonly RaceTheme Lava = new(
        PageSceneryName: "lavapath", PopUpSceneName: "lava", Colour: 0xF0702A, TitleId: LavaLeap, Emblem: "salamander", ButtonSortOrder: 80)
    {
        Plan = LavaCrossing.Plan,
        Outfit = new("leap_boot", "leap_hand", ["helmet_red", "helmet_blue", "helmet_green", "helmet_purple", "helmet_gold"]),
        SplashPicture = "splash_lava", SplashGlow = 0xFFD24A, CounterPicture = "score_stone", PotPicture = "coinpot", OutlineColour = 0x3A2A48,
        InvitationTextId = "ID772", // Win seven levels in a row, cross the lava and share the prize!
        WaitTextId = "ID941", // Dry off! You can try again soon.
        JoinTitleId = LavaLeap,
        LossTextId = "ID807", // Splash! You’re out this time.
        HelpLines =
        [
            ("leap_boot", "ID20628"), // Win seven levels in a row to cross the lava.
            ("splash_lava", "ID20629"), // A hundred start. Not everybody stays dry.
            ("coinpot", "ID20630"), // Everybody who makes it shares 10,000 coins. Off you hop!
        ],
        HopSound = static (step, _) => step == 1 ? "tiao" : "tiao1", SinkSound = "StoneBreak", DrownSound = "lavaAdvFail",
    };

    public static readonly RaceTheme Glacier = new(
        PageSceneryName: "glacier", PopUpSceneName: "ice", Colour: 0x3F8FE0, TitleId: IcyPeak, Emblem: "penguin_cheer_red", ButtonSortOrder: 90)
    {
        Plan = GlacierCrossing.Plan,
        Outfit = new("leap_boot_red", "leap_hand_red", ["woolcap_red", "woolcap_blue", "woolcap_green", "woolcap_purple", "woolcap_gold"]),
        Spectators = [Penguin(0, "green"), Penguin(1, "purple"), Penguin(2, "red"), Penguin(3, "green")],
        SplashPicture = "splash_water", SplashGlow = 0xE8FCFF, CounterPicture = "score_wood", PotPicture = "coinpot_ice", OutlineColour = 0x1A4A80,
        InvitationTextId = "ID1307", // Win {0} levels in a row, reach the top and share the prize!
        WaitTextId = "ID1017", // You slipped! Rest a little, then climb again.
        JoinTitleId = "ID1084", // To the peak!
        LossTextId = "ID807", // Splash! You’re out this time.
        HelpLines =
        [
            ("leap_boot_red", "ID20635"), // Win seven levels in a row to reach the top.
            ("splash_water", "ID20636"), // A hundred climbers set out with you.
            ("coinpot_ice", "ID20637"), // All who arrive share 10,000 coins. Mind the ice!
        ],
        HopSound = static (_, shown) => shown switch { 1 => "glacier1_run", > 6 => "glacier3_runMuch", _ => "glacier2_runthird" },
        SinkSound = "glacier5_icedown", DrownSound = "glacier4_pwater",
    };

    /// <summary>Returns the picture and the position of a penguin on an ice floe beside the path.</summary>
    static (string, Vector2) Penguin(int floe, string colour)
    {
        const float floeHeight = 0.22f;
        var (x, y, _) = GlacierCrossing.SpectatorFloes[floe];
        return ($"penguin_cheer_{colour}", new(x, y + Crossing.HeightOnScreen(y, floeHeight)));
    }

    public static readonly RaceTheme LongGlacier = Glacier with
    {
        TitleId = GreatGlacier,
        JoinTitleId = "ID1300", // Up the glacier!
        HelpLines =
        [
            ("leap_boot_red", "ID20632"), // Twenty-one wins in a row lead to the top.
            ("rowboat", "ID20634"), // At the boats you may take your prize and sail home.
            ("coinpot_ice", "ID20633"), // 20,000 coins wait up here for those who arrive.
        ],
    };

    public void ShowHelp() => UIPictureHelpView.OnShow(TitleId, [.. HelpLines.Select(line => (PopUpSceneName, line.Picture, line.TextId))]);
}
