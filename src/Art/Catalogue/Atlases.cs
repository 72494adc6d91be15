namespace Tumbletray.Art;

/// <summary>
/// The interface's sprites, atlas by atlas, under the names that tables, saves and other players use. A new sprite takes one entry: the
/// name of a clay thing (see <see cref="Things"/>), or a sprite's name and the thing that it shows. A list of things before a name adds
/// numbered sprites, such as Icon1 and Icon2.
/// </summary>
public static class Atlases
{
    const string
        Folder = "Assets/Res/UITexture/SpriteAtlas/", SecondFolder = "Assets/Res/UITexture/New/",
        HomeFolder = "Assets/ResCDN/SpriteAtlas/", MakeoverFolder = "Assets/HomeCloth/SpriteAtlas/";

    public const string
        Item = Folder + "Item.spriteatlas", Common = Folder + "Common.spriteatlas", Activities = Folder + "Activity.spriteatlas",
        DailyTasks = Folder + "TaskDaily.spriteatlas", Tasks = SecondFolder + "TaskIcon.spriteatlas",
        Heads = SecondFolder + "HeadIcon_new.spriteatlas", HeadFrames = SecondFolder + "HeadFrame.spriteatlas",
        TeamFrames = Folder + "Laboriconframe.spriteatlas", LargeTeamFrames = Folder + "Laboriconframe_1.spriteatlas",
        LargeTeamIcons = Folder + "Laboricon_big.spriteatlas", Cups = Folder + "ProfileCup.spriteatlas",
        Abyssal = Folder + "AbyssalTreasure.spriteatlas", Fish = Folder + "FishAct.spriteatlas",
        HiddenGems = SecondFolder + "HiddleGemIcon.spriteatlas",
        Models = Folder + "SpriteModel.spriteatlas", Areas = HomeFolder + "AreasAtlas.spriteatlas",
        Makeovers = MakeoverFolder + "AreasAtlas.spriteatlas";

    /// <summary>The furniture that the steps of the older areas add.</summary>
    static readonly string[] areaSteps =
    [
        "bandstage", "bearplayer", "bookshelf", "bulbs", "cafebar", "catfountain", "cattree", "cinemaseat", "curtain", "drape", "espresso",
        "fishlamp", "floorboards", "galleryrail", "gardenbench", "grandpiano", "grassbox", "hangingstar", "homeboat", "lamp", "lens",
        "lightflag", "maptable", "marquee", "palmhammock", "papermoon", "parasol", "pawsign", "pergola", "plant", "popcorncart", "potbelly",
        "projector", "propchest", "redbeanbag", "redcarpet", "roundwindow", "rug", "shipradio", "silverscreen", "sofa", "spotlight",
        "stairs", "starperformer", "table", "theatrebox", "towerdoor", "window", "yarn",
    ];

    /// <summary>In the order of their numbers. Other players' games know an icon by its number, so add new ones at the end.</summary>
    static readonly string[] teamIcons =
    [
        "fox", "panda", "bear", "penguin", "frog", "rabbit", "whale", "octopus", "duck", "turtle", "bee", "cat", "pig", "crab", "ladybug", "snail",
        "chick", "fish", "robot", "rockinghorse", "guitar", "drum", "soccerball", "basketball", "beachball", "bowlingpin", "gamepad", "dice",
        "balloon", "pinwheel", "top", "yoyo", "xylophone", "block", "sunflower", "tulip", "clover", "cactus", "tree", "acorn", "leaf", "crystal",
        "moon", "snowman", "starfish", "shell", "pumpkin", "apple", "banana", "strawberry", "pear", "watermelon", "pineapple", "grapes", "cherry",
        "lemon", "avocado", "carrot", "corn", "eggplant", "broccoli", "mushroom", "donut", "cupcake", "burger", "pizza", "icecream", "cookie",
        "cheese",
    ];

    /// <summary>In the order of the leagues.</summary>
    static readonly string[] teamFrames = ["frame_bronze", "frame_silver", "frame_gold", "frame_ruby", "frame_diamond"];

    public static IReadOnlyDictionary<string, IReadOnlyDictionary<string, Sprite>> All { get; } =
        new Dictionary<string, IReadOnlyDictionary<string, Sprite>>
    {
        [Item] = new Atlas
        {
            "coin", { "coin1", "coins" }, "heart", "heart_infinite", "star", "double_crown", "noads", "adfree", "ticket_silver", "ticket_gold",
            "lightning", "lightning_infinite", "magnet", "undo", "wind", "freeze", "clock", "clock_infinite", "flashgift",
            "pearl", "bait", "fishpoint", "epicrod", { "epicrod_1", "epicrod" }, "frame_angler",
            { "ui_dhh_icon_bx2", "chest" },

            // Collected in levels
            "anchor", "clockitem", "groupskey", "magnifier", "smalllightning", "specie", { "common_star", "buildstar" },
            { "ui_gq_bicon_jb", "coin" }, { "ui_gq_bicon_hg", "crown" }, { "ui_gq_bicon_fdj", "magnifier" }, { "ui_gq_bicon_bs", "gemred" },
            { "ui_gq_bicon_xj", "banana" },

            // Small versions that fly to an event's button
            { "common_star_small", "buildstar" }, { "main_Star_small", "star" }, { "ui_mx_sj_small", "star" }, { "ui_pass_star", "star" },
            { "keyIcon_small", "key" }, { "Treasure_Icon_small", "chest" }, { "telescope_small", "find_spyglass" }, { "shieldIcon_small", "shield" },
            { "GlovesIcon1_small", "glove" }, { "GasolineIcon_small", "fuel" }, { "pickaxe_small", "pickaxe" }, { "superRocket", "rocket" },

            { "cup1", "cup_bronze" }, { "cup2", "cup_silver" }, { "cup3", "cup_gold" }, { "cup4", "cup_emerald" }, { "cup5", "cup_ruby" },
            { "cup6", "cup_diamond" },
            { "cup1_small", "cup_bronze" }, { "cup2_small", "cup_silver" }, { "cup3_small", "cup_gold" },
            { "cup4_small", "cup_emerald" }, { "cup5_small", "cup_ruby" }, { "cup6_small", "cup_diamond" },
        },
        [Common] = new Atlas
        {
            { "ui_lobby_gold", "coin" }, { "ui_lobby_stamina", "heart" }, { "ui_gq_bicon_wxtl", "heart_infinite" }, { "ui_lobby_star", "star" },
            { "ui_bstz_bx1", "chest" }, { "ui_bstz_bx2", "chest_blue" }, { "ui_bstz_bx3", "chest_purple" },
            { "ui_bstz_bxOpen_1", "chest_open" }, { "ui_bstz_bxOpen_2", "chest_open_blue" }, { "ui_bstz_bxOpen_3", "chest_open_purple" },
            { "downBox1", "chest" }, { "downBox2", "chest_green" }, { "downBox3", "chest_green" }, { "downBox4", "chest_blue" },
            { "downBox5", "chest_blue" }, { "downBox6", "chest_purple" }, { "downBox7", "chest_red" },
            { teamIcons, "ui_gh_gicon_" },
        },
        [Models] = new Atlas { ClayModels.All.Keys },
        [Activities] = new Atlas
        {
            { "shopcoin1", "coins" }, { "shopcoin2", "purse" }, { "shopcoin3", "coinjar" }, { "shopcoin4", "coinbag" }, { "shopcoin5", "chest_open" },
            { "shopcoin6", "vault_open" },
        },
        [DailyTasks] = new Atlas { { ["cup_gold", "lightning", "heart", "video", "clock", "coins", "house"], "ui_mrrw_icon_" } },
        [Tasks] = new Atlas
        {
            { ["cup_gold", "crown", "star", "medal", "clock", "heart", "lightning", "video", "team", "biscuit", "apple", "crown1"], "Icon" },
        },
        // Named by their numbers alone
        [Heads] = new Atlas { { [.. Enumerable.Range(1, 12).Select(i => $"avatar{i}")], "" } },
        [HeadFrames] = new Atlas
        {
            { "HallView27", "frame_white" }, { "HallView33", "frame_festive" }, { "HallView34", "frame_blue" }, "frame_angler",
            { "Badgecup1", "master_gold" }, { "Badgecup2", "master_silver" }, { "Badgecup3", "master_bronze" },
        },
        [TeamFrames] = new Atlas { { teamFrames, "frame" } },
        [LargeTeamFrames] = new Atlas { { teamFrames, "frame_" } },
        // The game shows the last of these for teams with higher icon numbers.
        [LargeTeamIcons] = new Atlas { { teamIcons[..16], "ui_gh_gicon" } },
        [Cups] = new Atlas
        {
            { "ProfileCup0", "cup_bronze" }, { "ProfileCup1", "cup_silver" }, { "ProfileCup2", "cup_gold" },
            { "ProfileCup3", "cup_emerald" }, { "ProfileCup4", "cup_ruby" }, { "ProfileCup5", "cup_diamond" },
        },
        [Abyssal] = new Atlas
        {
            { "Abyssalframe", "frame_white" }, { "Abyssalframe1", "frame_bronze" }, { "Abyssalframe2", "frame_silver" },
            { "Abyssalframe3", "frame_gold" },
            { "Abyssalicon1", "shell" }, DivingFinds.Recipes.Keys,
        },
        [Fish] = new Atlas { { "Crucian Carp", "fish_littlecarp" }, "duck", "umbrella", Fishes.Recipes.Keys },
        // For each board of the temple: its number, the colour of its gems, and their widths and heights in tiles
        [HiddenGems] = new Atlas
        {
            { 1, 0xFF4F86, (1, 2), (2, 2), (3, 1) }, { 2, 0x22C07A, (1, 3), (2, 1), (2, 3) }, { 3, 0x2F8DFF, (2, 1), (2, 2), (2, 3) },
            { 4, 0x9A55F5, (1, 4), (3, 2), (3, 3) }, { 5, 0xFFC928, (1, 5), (2, 4), (4, 4) },
        },
        [Areas] = new Atlas
        {
            // The homes by number, then the older areas by the names in their table
            { ["home_parlour", "home_kitchen", "home_attic", "home_garden", "home_bakery", "home_lighthouse"], "home_" },
            "home_parlour", "home_lighthouse", "makeover_cafe", "makeover_terrace", "makeover_cinema", "makeover_stage",
            "paintroller", "lantern", { areaSteps, AreaPictures.Portrait },
        },
        [Makeovers] = new Atlas { "makeover_boat", "makeover_cafe", "makeover_cinema", "makeover_stage", "makeover_terrace" },
    };

    /// <summary>Sprites by name. The methods below are those that the collection initializers above use.</summary>
    sealed class Atlas : Dictionary<string, Sprite>
    {
        public void Add(string thing) => Add(thing, thing);

        public void Add(string name, string thing) => Add(name, Things.SpriteOf(thing));

        public void Add(IEnumerable<string> names, Func<string, Sprite> createSprite)
        {
            foreach (string name in names) Add(name, createSprite(name));
        }

        /// <summary>Adds the sprites of several things under their own names.</summary>
        public void Add(IEnumerable<string> things)
        {
            foreach (string thing in things) Add(thing);
        }

        /// <summary>Adds the gems of one board of the temple, with their width and height in tiles.</summary>
        public void Add(int board, Colour colour, params ReadOnlySpan<(int Across, int Down)> gems)
        {
            foreach (var (across, down) in gems) Add($"{board}_{across}x{down}g", Jewels.TempleGem(colour, across, down));
        }

        /// <summary>Adds the sprites of several things under one name, numbered from 1.</summary>
        public void Add(string[] things, string name)
        {
            for (int i = 0; i < things.Length; i++) Add($"{name}{i + 1}", things[i]);
        }
    }
}
