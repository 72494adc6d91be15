/*
 * Holds the clinic's patients: how each one looks from near, and what ails him, as named troubles
 * made of treatment steps. UIEarGameView.Show looks a patient up by the row's ShowModelName, then
 * a trouble by a target's ModelName, and counts its Steps to draw the progress cells. A step pairs
 * a thing with a Way, whose Move shows the treatment and whose Frees decides whether the thing
 * goes to the bath. The row's EarTargetMdl, not this table, sets the order of the cells.
 * UIOtherGameView.Open checks that the key exists before it opens the game.
 */
namespace Tumbletray.Game;

sealed partial record Patient
{
    /// <summary>
    /// The part of a key before the underscore is also a picture name: UIOtherGameView.Who turns
    /// "rabbit_ear" into "rabbit". Trouble names need to be unique only within one patient ("mabu"
    /// serves rabbit, cat and duck), and step names may repeat even there, like the rabbit's
    /// "nongbao". Entries are set through the indexer, so a second entry with the same key silently
    /// replaces the first instead of throwing. Takes names the earlier step that brought the same
    /// thing: the cat's Roller step "tuomaogao" lays the tape that the Rip step removes. The bear's
    /// 2 + 3 + 4 steps match the 9 rounds of UIEarGameView.Treat.
    /// </summary>
    public static readonly Dictionary<string, Patient> All = new()
    {
        // A rabbit who has slept in the vegetable garden
        ["rabbit_ear"] = new("rabbit_paw", 0x9A6CD0, 157, -480, 100, new("rabbit_flop", -170, -475, 735, new(0.5f, 0.04f), 40), new()
        {
            ["heitou101"] = new(100, 510, 210, Tap("heitou101", "ladybug", Way.Tweezers, "badingzi")),
            ["heitou102"] = new(240, 320, 230, Tap("heitou102", "carrot", Way.Twist, "badingzi")),
            ["heitou103"] = new(30, 210, 210, Tap("heitou103", "snail", Way.Plunger, "badingzi")),
            ["dou1"] = new(240, 70, 180, Squeeze("nongbao", "bubblegum")),
            ["dou2"] = new(40, -20, 190, Drag("fenci", "paintsplash", Way.Brush, "jidoudoudan", size: 1.3f), Squeeze("nongbao", "jelly", size: 0.8f)),
            ["mabu"] = new(90, 170, 420, Tap("mabu", "drops", Way.Towel, "cashi").Later()),
            ["erquan"] = new(-80, 380, 190, Tap("erquan", "burr", Way.Tweezers, "badingzi")),
            ["erchui"] = new(140, -200, 200,
                Tap("erding", "acorn", Way.Twist, "badingzi"),
                Drag("fenci", "leaf", Way.Brush, "jidoudoudan", size: 1.2f),
                Squeeze("nongbao", "marshmallow", size: 0.8f)),
        }),

        // A cat who has slept in the wool basket
        ["cat_ear"] = new("cat_paw", 0x4A5EA8, 188, -480, 104, new("cat_flop", -290, -440, 720, new(0.5f, 0.14f), 16), new()
        {
            ["baisewuwu201"] = new(140, 400, 170, Tap("baisewuwu201", "dustbunny", Way.Lure, "mianqian1")),
            ["baisewuwu202"] = new(18, 262, 210, Tap("baisewuwu202", "feather", Way.Tweezers, "mianqian2")),
            ["baisewuwu203"] = new(248, 262, 190, Tap("baisewuwu203", "dustbunny", Way.Lure, "mianqian1")),
            ["mabu"] = new(140, 200, 420, Tap("mabu", "drops", Way.Towel, "cashi").Later()),
            ["maonang"] = new(-30, 62, 250, Drag("maonang", "woolknot", Way.Comb, "jidoudoudan")),
            ["mao"] = new(250, 40, 250,
                Tap("shachong", "moth", Way.Perfume, "penxiaodushui"),
                Tap("bamao", "burr", Way.Tweezers, "bamao", size: 0.7f),
                Drag("tuomaogao", "stickytape", Way.Roller, "batuomaogaostart", size: 1.5f),
                Tap("batuomaogao", "stickytape", Way.Rip, "batuomaogaoend").Takes("tuomaogao")),
            ["baisenongye"] = new(110, -110, 200, Squeeze("nongbao", "marshmallow").Near(110, -60, 1.5f)),
        }),

        // A fox who knows every hedge
        ["fox_ear"] = new("fox_paw", 0x4A2A2E, 172, -480, 100, new("fox_flop", -330, -440, 800, new(0.5f, 0.14f), 30), new()
        {
            ["erkong"] = new(70, -130, 200, Tap("mianqiu", "bubblegum", Way.Swab, "xiaodumianqiu"), Tap("bamao", "ladybug", Way.Lure, "mianqiu")),
            ["erduowu_waishi401"] = new(-128, -10, 180,
                Tap("waishi401_01", "burr", Way.Tweezers, "niezijia"),
                Drag("waishi401_02", "leaf", Way.Brush, "qingchuergou1 qingchuergou2")),
            ["erduowu_waishi501"] = new(230, 170, 230, Drag("waishi501", "paintsplash", Way.Brush, "qingchuergou2")),
            ["erduowu_neishi"] = new(50, 90, 240, Tap("neishi101", "snail", Way.Plunger, "niezijia")),
            ["heitou303"] = new(130, 290, 170, Tap("heitou303", "acorn", Way.Twist, "badingzi")),
            ["heitou302"] = new(-60, 300, 150, Tap("heitou302", "mushroom", Way.Tweezers, "badingzi")),
            ["heitou301"] = new(90, 490, 170, Tap("heitou301", "bee", Way.Perfume, "badingzi")),
            // The puddle trickles out once the ladybug is gone.
            ["chongshui"] = new(80, -80, 330, Tap("chongshui", "puddle", Way.Shower, "chongxi").After("bamao")),
            ["cashui"] = new(80, 120, 420, Tap("cashui", "drops", Way.Towel, "cashi").Later()),
        }),

        // A bear who can't leave honey alone, and the bee that has followed it
        ["bear_mouth"] = new("bear_paw", 0x8E4A1C, 187, 305, 128, new("bear_tuft", 0, 560, 280, new(0.5f, 0.1f), 0), new()
        {
            ["gaoti"] = new(-170, -60, 200, Tap("tugaoti", "snail", Way.Tweezers, "buya1"), Tap("honggan", "drops", Way.Hairdryer, "buya2").Later()),
            ["xiyachi"] = new(0, -45, 750,
                Drag("xiya_xia", "honeybelow", Way.LongBrush, "qingxiyachixia", y: -375),
                Drag("xiya_shang", "honeyabove", Way.LongBrush, "qingxiyachishang"),
                Drag("mianhua_cashui", "foam", Way.Towel, "mianhuaqiu", y: -160, size: 0.5f).Later()),
            ["yachong"] = new(-228, -366, 330,
                Tap("miansha_sairu", "suitcase", Way.Hook, "saidongxi", -124, -128, 0.46f),
                Tap("zhuchong_jiachu", "bee", Way.Perfume, "wawugou1", y: 8, size: 0.58f),
                Tap("chanliuwuzhi_chanchu", "beehome", Way.Spoon, "wawugou2"),
                Tap("miansha_jiachu", "drops", Way.Towel, "saidongxinazou").Later()),
        })
        {
            // The lid is set in an initialiser after the constructor arguments, and of these
            // patients only the bear has one; the others leave Lid at its default. Its size is
            // ClinicArt.CloseUpSize instead of a number, so it changes along with that value. The
            // frog's mouth is opened and shut by steps of its own: Way.Part lifts the "frog_shut"
            // picture before the tongue is treated, Way.Shut lets it fall again, and the lipstick
            // follows, so those steps have to keep their order.
            Lid = new("bear_shut", 0, 150, ClinicArt.CloseUpSize, new(0.5f, 0.6f), 0),
        },

        // A duck who has waddled along the whole beach
        ["duck_foot"] = new("duck_paw", 0xE89A0C, 128, 412, 92, new("duck_wing", 330, -330, 640, new(0.4f, 0.12f), -34), new()
        {
            ["heitou501"] = new(-350, 50, 250, Tap("heitou501", "crab", Way.Tweezers, "jiaodiwachong")),
            ["heitou502"] = new(355, 40, 230, Tap("heitou502", "starfish", Way.Pry, "jiaodiwachong")),
            ["mabu"] = new(0, -60, 460, Tap("mabu", "drops", Way.Towel, "cashi").Later()),
            ["chongdong501"] = new(-175, -170, 210, Tap("chongdong501", "worm", Way.Plunger, "jiaodiwachongbaojiang")),
            ["chongdong502"] = new(0, 40, 260, Tap("chongdong502", "sandcastle", Way.Shower, "jiaodiwachongbaojiang")),
            ["chongdong503"] = new(180, -180, 200, Tap("chongdong503", "shell", Way.Twist, "jiaodiwachongbaojiang")),
        }),

        // A pig who has looked into a birthday cake from very near
        ["pig_face"] = new("pig_paw", 0xC2507A, 203, 180, 122, new("pig_ears", 0, 300, 1300, new(0.5f, 0.4f), 0), new()
        {
            ["erding601"] = new(-20, 480, 280, Tap("erding601", "birthdaycandle", Way.Twist, "niuerding niuerdingbachulai")),
            ["erding602"] = new(385, 20, 270, Tap("erding602", "lollipop", Way.Twist, "niuerding niuerdingbachulai")),
            ["wuwu"] = new(0, -20, 330,
                Tap("wuwu601_01", "cream", Way.Spoon, "erdingwawuwu1"),
                Tap("wuwu601_02", "foam", Way.Towel, "erdingwawuwu2", -300, 20, 0.7f)),
            ["nangzhong601"] = new(-330, -230, 220, Squeeze("nangzhong601", "jelly", "lianshangjinong1").Near(-175, -130, 1.16f)),
            ["nangzhong602"] = new(310, -250, 220, Squeeze("nangzhong602", "marshmallow", "lianshangjinong2").Near(220, -170, 1.35f)),
            ["nangzhong603"] = new(0, -410, 260, Squeeze("nangzhong603", "balloon").Near(0, -300, 1.35f)),
        }),

        // A robot who has bitten into the toolbox
        ["robot_teeth"] = new("robot_paw", 0xFFC24A, 165, 225, 120, new("robot_aerial", 0, 490, 360, new(0.5f, 0.06f), 0), new()
        {
            ["yajieshi"] = new(0, -265, 250,
                Tap("jiya", "screwnut", Way.Twist, "zuibali01", -225, -30, 0.9f),
                Tap("jiayajishi701", "coilspring", Way.Tweezers, "zuibali02", 10, 20),
                Tap("jiayajishi702", "car", Way.Magnet, "zuibali03", 225, -40),
                Tap("xiyajieshi", "rust", Way.Shower, "zuibali04", 0, 10, 2.2f)),
        }),

        // A frog who tastes whatever swims by
        ["frog_lips"] = new("frog_paw", 0x2E7A22, 255, 278, 140, new("frog_crown", 0, 235, 360, new(0.5f, 0.3f), 0, IsBehind: false), new()
        {
            ["zuichun"] = new(0, -255, 240,
                Tap("chunding801", "float", Way.Twist, "zuichunding", -230, 70).Near(0, -160, 1.2f),
                Drag("jinongbao802", "waterweed", Way.Comb, "zuichunxiajinong", 60, -70, 1.3f).Near(0, -160, 1.2f),
                Tap("canongbao803", "drops", Way.Towel, "caganjing", 60, -60, 1.6f).Later().Near(0, -160, 1.2f),
                Drag("chunhuan804", "hoop", Way.Saw, "juzi", 300, -20).Near(0, -160, 1.2f),
                Drag("lazuipi805", "frog_shut", Way.Part, "dakaizuiba", size: 4),
                Tap("cuannongbao806", "fly", Way.Tweezers, "gangzhengqingzuichun1 gangzhengqingzuichun2", -150, -20),
                Tap("lushetou807", "frogtongue", Way.Knock, "shetou1", 0, -120, 1.9f),
                Drag("shetounongbao808", "bubblegum", Way.Swab, "shetou1 shetou2", 0, -150, 0.8f).Later(),
                Tap("shangyaofen809", "freckles", Way.Powder, "sayaofen", 0, -150, 1.1f).Later(),
                Tap("bizui810", "frog_shut", Way.Shut, "", size: 4),
                Drag("tukouhong811", "frog_painted", Way.Lipstick, "tukouhong", size: 4)),
        }),

        // A whale who has yawned in the harbour
        ["whale_mouth"] = new("whale_paw", 0x12408A, 285, 210, 92, new("whale_spout", 0, 530, 560, new(0.5f, 0.1f), 0), new()
        {
            ["kouqiang"] = new(0, -270, 250,
                Tap("jiaxirou901", "anchor", Way.Hook, "niezijia", -250, -30, 1.1f),
                Drag("tiaojieshi902", "find_bottle", Way.Hook, "zuiliquyiwu", 30, 70).Near(100, -220, 1.3f),
                Drag("tiaochong903", "octopus", Way.Tweezers, "quchuheichong", 260, -20).Near(100, -220, 1.3f),
                Drag("ziliaoxirou904", "barnacle", Way.Brush, "zuilisayao", -60, 120, 1.1f),
                Tap("xiae905", "rowboat", Way.Hook, "", 0, -60, 1.2f),
                Squeeze("jixiaenongbao906", "sponge", "zuibajinongbao", 0, -110).Near(0, -320, 1.4f),
                Tap("ziliaoxiae907", "freckles", Way.Powder, "sherousayao", 0, -110, 1.3f).Later()),
        }),

        // A rocking horse who has stood in the attic for long
        ["rockinghorse_teeth"] = new("horse_paw", 0xA86A2E, 165, 315, 110, new("horse_mane", 0, 540, 480, new(0.5f, 0.3f), 0, IsBehind: false), new()
        {
            ["kouqiang1001"] = new(0, -255, 250,
                Drag("bagangsi1001", "bridle", Way.Unwind, "yatao", size: 2.7f),
                Tap("chongrudong1002", "woodworms", Way.Knock, "yachilichongzidong", -90, 10, 1.2f),
                Drag("jiachong1003", "woodworms", Way.Tweezers, "yachiniezibachongzi", -90, 10, 1.2f).Takes("chongrudong1002"),
                Drag("jiayiwu1004", "hay", Way.Tweezers, "yachibachongzi", 200, -10),
                Tap("ziliaoyachi1005", "newtooth", Way.Knock, "yachisafen yachizhuangluosi yachizhuangjiaya", 70, 120, 0.72f),
                Tap("xiyachi1006", "rust", Way.Brush, "xiyachi", -70, 96, 0.9f),
                Drag("cinongbao1007", "jelly", Way.Swab, "shetoubaopol", 0, -110, 0.9f),
                Tap("ziliaoshetou1008", "foam", Way.Shower, "xishetou", 0, -110, 1.2f).Later()),
        }),
    };
}
