namespace Tumbletray.Game;

/// <summary>The theme of a race: its scenery, characters, clothes, texts and sounds.</summary>
/// <param name="Place">The name of the scenery in <see cref="Moods"/>. <paramref name="Stage"/> is the name of the stage in
/// pop-ups.</param>
/// <param name="Emblem">The character that stands for the race on its pages and buttons.</param>
public sealed record RaceLook(string Place, string Stage, Colour Colour, string TitleId, string Emblem, int ButtonPlace)
{
    public required CrossingPlan Plan { get; init; }
    public required LeapWear Wear { get; init; }
    public required string Splash { get; init; }
    public required Colour Light { get; init; }
    public required string Board { get; init; }
    public required string Pot { get; init; }

    /// <summary>The spectators beside the way, and where their feet stand.</summary>
    public IReadOnlyList<(string Thing, Vector2 Place)> Watchers { get; init; } = [];

    /// <summary>The outline colour of the numbers on the stones and on the board with the racers left.</summary>
    public required Colour Dark { get; init; }

    // Texts
    public required string Invites { get; init; }
    public required string Waits { get; init; }
    public required string Joins { get; init; }
    public string Steps { get; init; } = "ID779";
    public string Moved { get; init; } = "ID784";
    public required string Fell { get; init; }
    public required (string Thing, string TextId)[] Rules { get; init; }

    // Sounds
    public required Func<int, int, string> Hops { get; init; }
    public required string Sinks { get; init; }
    public required string Drowns { get; init; }

    public static readonly RaceLook Lava = new("lavapath", "lava", 0xF0702A, "ID30306", "salamander", 80)
    {
        Plan = LavaCrossing.Plan,
        Wear = new("leap_boot", "leap_hand", ["helmet_red", "helmet_blue", "helmet_green", "helmet_purple", "helmet_gold"]),
        Splash = "splash_lava", Light = 0xFFD24A, Board = "score_stone", Pot = "coinpot", Dark = 0x3A2A48,
        Invites = "ID772", Waits = "ID941", Joins = "ID30306", Fell = "ID807",
        Rules = [("leap_boot", "ID20628"), ("splash_lava", "ID20629"), ("coinpot", "ID20630")],
        Hops = static (step, _) => step == 1 ? "tiao" : "tiao1", Sinks = "StoneBreak", Drowns = "lavaAdvFail",
    };

    public static readonly RaceLook Glacier = new("glacier", "ice", 0x3F8FE0, "ID1298", "penguin_cheer_red", 90)
    {
        Plan = GlacierCrossing.Plan,
        Wear = new("leap_boot_red", "leap_hand_red", ["woolcap_red", "woolcap_blue", "woolcap_green", "woolcap_purple", "woolcap_gold"]),
        Watchers = [Penguin(0, "green"), Penguin(1, "purple"), Penguin(2, "red"), Penguin(3, "green")],
        Splash = "splash_water", Light = 0xE8FCFF, Board = "score_wood", Pot = "coinpot_ice", Dark = 0x1A4A80,
        Invites = "ID1307", Waits = "ID1017", Joins = "ID1084", Fell = "ID807",
        Rules = [("leap_boot_red", "ID20635"), ("splash_water", "ID20636"), ("coinpot_ice", "ID20637")],
        Hops = static (_, shown) => shown switch { 1 => "glacier1_run", > 6 => "glacier3_runMuch", _ => "glacier2_runthird" },
        Sinks = "glacier5_icedown", Drowns = "glacier4_pwater",
    };

    /// <summary>Returns the portrait and the position of a penguin on an ice floe beside the way.</summary>
    static (string, Vector2) Penguin(int floe, string wool)
    {
        var (x, y, _) = GlacierCrossing.Stands[floe];
        return ($"penguin_cheer_{wool}", new(x, y + Crossing.Lift(y, 0.22f)));
    }

    public static readonly RaceLook LongGlacier = Glacier with
    {
        TitleId = "ID1299", Joins = "ID1300", Rules = [("leap_boot_red", "ID20632"), ("rowboat", "ID20634"), ("coinpot_ice", "ID20633")],
    };

    public void Explain() => UIPictureHelpView.OnShow(TitleId, [.. Rules.Select(rule => (Stage, rule.Thing, rule.TextId))]);
}
