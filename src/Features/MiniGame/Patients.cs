/*
 * Builds the fixed catalogue of the clinic's patients: each one's look, the spots to treat, and
 * the steps with their pictures, tools and sounds. The patient table picks an entry by
 * ShowModelName and gives the order of its ailments by ModelName, so a name changed here must
 * change in the JSON too, and ModelNum there counts an ailment's steps unless it is 0. Steps also
 * refer to each other by name through Continues and AppearsAfter, the latter even across ailments,
 * as the fox's puddle does with "bamao". The index initializer of All lets a repeated patient key
 * silently replace the earlier entry instead of throwing.
 */
namespace Tumbletray.Game;

sealed partial record Patient
{
    // The keys of patients and ailments are the names that EarGameConfig.json uses. Each ailment starts with its position (x, y) and its size.
    // A step consists of its name, the picture of the treated object, the tool, and the sounds. Numbers after that are the offset from the
    // ailment's position (x, y) and a factor on its size.
    public static readonly Dictionary<string, Patient> All = new()
    {
        // A rabbit who has slept in the vegetable garden
        ["rabbit_ear"] = new(
            "rabbit_paw", BrowColour: 0x9A6CD0, EyeX: 157, EyeY: -480, EyeSize: 100,
            Limb: new("rabbit_flop", X: -170, Y: -475, Size: 735, Pivot: new(0.5f, 0.04f), Angle: 40),
            Ailments: new()
            {
                ["heitou101"] = new(100, 510, 210, Tap("heitou101", "ladybug", ToolMotion.Tweezers, "badingzi")),
                ["heitou102"] = new(240, 320, 230, Tap("heitou102", "carrot", ToolMotion.Twist, "badingzi")),
                ["heitou103"] = new(30, 210, 210, Tap("heitou103", "snail", ToolMotion.Plunger, "badingzi")),
                ["dou1"] = new(240, 70, 180, Squeeze("nongbao", "bubblegum")),
                ["dou2"] = new(40, -20, 190,
                    Rub("fenci", "paintsplash", ToolMotion.Brush, "jidoudoudan", size: 1.3f),
                    Squeeze("nongbao", "jelly", size: 0.8f)),
                ["mabu"] = new(90, 170, 420, Tap("mabu", "drops", ToolMotion.Towel, "cashi").AppearsWhenStepBegins()),
                ["erquan"] = new(-80, 380, 190, Tap("erquan", "burr", ToolMotion.Tweezers, "badingzi")),
                ["erchui"] = new(140, -200, 200,
                    Tap("erding", "acorn", ToolMotion.Twist, "badingzi"),
                    Rub("fenci", "leaf", ToolMotion.Brush, "jidoudoudan", size: 1.2f),
                    Squeeze("nongbao", "marshmallow", size: 0.8f)),
            }),

        // A cat who has slept in the wool basket
        ["cat_ear"] = new(
            "cat_paw", BrowColour: 0x4A5EA8, EyeX: 188, EyeY: -480, EyeSize: 104,
            Limb: new("cat_flop", X: -290, Y: -440, Size: 720, Pivot: new(0.5f, 0.14f), Angle: 16),
            Ailments: new()
            {
                ["baisewuwu201"] = new(140, 400, 170, Tap("baisewuwu201", "dustbunny", ToolMotion.Lure, "mianqian1")),
                ["baisewuwu202"] = new(18, 262, 210, Tap("baisewuwu202", "feather", ToolMotion.Tweezers, "mianqian2")),
                ["baisewuwu203"] = new(248, 262, 190, Tap("baisewuwu203", "dustbunny", ToolMotion.Lure, "mianqian1")),
                ["mabu"] = new(140, 200, 420, Tap("mabu", "drops", ToolMotion.Towel, "cashi").AppearsWhenStepBegins()),
                ["maonang"] = new(-30, 62, 250, Rub("maonang", "woolknot", ToolMotion.Comb, "jidoudoudan")),
                ["mao"] = new(250, 40, 250,
                    Tap("shachong", "moth", ToolMotion.Perfume, "penxiaodushui"),
                    Tap("bamao", "burr", ToolMotion.Tweezers, "bamao", size: 0.7f),
                    Rub("tuomaogao", "stickytape", ToolMotion.Roller, "batuomaogaostart", size: 1.5f),
                    Tap("batuomaogao", "stickytape", ToolMotion.Rip, "batuomaogaoend").Continues("tuomaogao")),
                ["baisenongye"] = new(110, -110, 200, Squeeze("nongbao", "marshmallow").ZoomedTo(110, -60, 1.5f)),
            }),

        // A fox who knows every hedge
        ["fox_ear"] = new(
            "fox_paw", BrowColour: 0x4A2A2E, EyeX: 172, EyeY: -480, EyeSize: 100,
            Limb: new("fox_flop", X: -330, Y: -440, Size: 800, Pivot: new(0.5f, 0.14f), Angle: 30),
            Ailments: new()
            {
                ["erkong"] = new(70, -130, 200,
                    Tap("mianqiu", "bubblegum", ToolMotion.Swab, "xiaodumianqiu"),
                    Tap("bamao", "ladybug", ToolMotion.Lure, "mianqiu")),
                ["erduowu_waishi401"] = new(-128, -10, 180,
                    Tap("waishi401_01", "burr", ToolMotion.Tweezers, "niezijia"),
                    Rub("waishi401_02", "leaf", ToolMotion.Brush, "qingchuergou1 qingchuergou2")),
                ["erduowu_waishi501"] = new(230, 170, 230, Rub("waishi501", "paintsplash", ToolMotion.Brush, "qingchuergou2")),
                ["erduowu_neishi"] = new(50, 90, 240, Tap("neishi101", "snail", ToolMotion.Plunger, "niezijia")),
                ["heitou303"] = new(130, 290, 170, Tap("heitou303", "acorn", ToolMotion.Twist, "badingzi")),
                ["heitou302"] = new(-60, 300, 150, Tap("heitou302", "mushroom", ToolMotion.Tweezers, "badingzi")),
                ["heitou301"] = new(90, 490, 170, Tap("heitou301", "bee", ToolMotion.Perfume, "badingzi")),
                // The puddle trickles out once the ladybug is gone.
                ["chongshui"] = new(80, -80, 330, Tap("chongshui", "puddle", ToolMotion.Shower, "chongxi").AppearsAfter("bamao")),
                ["cashui"] = new(80, 120, 420, Tap("cashui", "drops", ToolMotion.Towel, "cashi").AppearsWhenStepBegins()),
            }),

        // A bear who can't leave honey alone, and the bee that has followed it
        ["bear_mouth"] = new(
            "bear_paw", BrowColour: 0x8E4A1C, EyeX: 187, EyeY: 305, EyeSize: 128,
            Limb: new("bear_tuft", X: 0, Y: 560, Size: 280, Pivot: new(0.5f, 0.1f), Angle: 0),
            Ailments: new()
            {
                ["gaoti"] = new(-170, -60, 200,
                    Tap("tugaoti", "snail", ToolMotion.Tweezers, "buya1"),
                    Tap("honggan", "drops", ToolMotion.Hairdryer, "buya2").AppearsWhenStepBegins()),
                ["xiyachi"] = new(0, -45, 750,
                    Rub("xiya_xia", "honeybelow", ToolMotion.LongBrush, "qingxiyachixia", y: -375),
                    Rub("xiya_shang", "honeyabove", ToolMotion.LongBrush, "qingxiyachishang"),
                    Rub("mianhua_cashui", "foam", ToolMotion.Towel, "mianhuaqiu", y: -160, size: 0.5f).AppearsWhenStepBegins()),
                ["yachong"] = new(-228, -366, 330,
                    Tap("miansha_sairu", "suitcase", ToolMotion.Hook, "saidongxi", -124, -128, 0.46f),
                    Tap("zhuchong_jiachu", "bee", ToolMotion.Perfume, "wawugou1", y: 8, size: 0.58f),
                    Tap("chanliuwuzhi_chanchu", "beehome", ToolMotion.Spoon, "wawugou2"),
                    Tap("miansha_jiachu", "drops", ToolMotion.Towel, "saidongxinazou").AppearsWhenStepBegins()),
            })
        {
            // Set in an initializer, which runs after the constructor, because only the bear has
            // this picture; the other entries leave the property alone. The frog is no model to
            // copy here: its mouth is opened and closed by steps of its treatment, "lazuipi805"
            // and "bizui810". CloseUpSize is passed without a name after the named X and Y, which
            // C# accepts only while those two stand at their own positions in the parameter list,
            // so swapping them stops the code from compiling.
            ClosedMouth = new("bear_shut", X: 0, Y: 150, ClinicArt.CloseUpSize, Pivot: new(0.5f, 0.6f), Angle: 0),
        },

        // A duck who has waddled along the whole beach
        ["duck_foot"] = new(
            "duck_paw", BrowColour: 0xE89A0C, EyeX: 128, EyeY: 412, EyeSize: 92,
            Limb: new("duck_wing", X: 330, Y: -330, Size: 640, Pivot: new(0.4f, 0.12f), Angle: -34),
            Ailments: new()
            {
                ["heitou501"] = new(-350, 50, 250, Tap("heitou501", "crab", ToolMotion.Tweezers, "jiaodiwachong")),
                ["heitou502"] = new(355, 40, 230, Tap("heitou502", "starfish", ToolMotion.Pry, "jiaodiwachong")),
                ["mabu"] = new(0, -60, 460, Tap("mabu", "drops", ToolMotion.Towel, "cashi").AppearsWhenStepBegins()),
                ["chongdong501"] = new(-175, -170, 210, Tap("chongdong501", "worm", ToolMotion.Plunger, "jiaodiwachongbaojiang")),
                ["chongdong502"] = new(0, 40, 260, Tap("chongdong502", "sandcastle", ToolMotion.Shower, "jiaodiwachongbaojiang")),
                ["chongdong503"] = new(180, -180, 200, Tap("chongdong503", "shell", ToolMotion.Twist, "jiaodiwachongbaojiang")),
            }),

        // A pig who has looked into a birthday cake from very near
        ["pig_face"] = new(
            "pig_paw", BrowColour: 0xC2507A, EyeX: 203, EyeY: 180, EyeSize: 122,
            Limb: new("pig_ears", X: 0, Y: 300, Size: 1300, Pivot: new(0.5f, 0.4f), Angle: 0),
            Ailments: new()
            {
                ["erding601"] = new(-20, 480, 280, Tap("erding601", "birthdaycandle", ToolMotion.Twist, "niuerding niuerdingbachulai")),
                ["erding602"] = new(385, 20, 270, Tap("erding602", "lollipop", ToolMotion.Twist, "niuerding niuerdingbachulai")),
                ["wuwu"] = new(0, -20, 330,
                    Tap("wuwu601_01", "cream", ToolMotion.Spoon, "erdingwawuwu1"),
                    Tap("wuwu601_02", "foam", ToolMotion.Towel, "erdingwawuwu2", -300, 20, 0.7f)),
                ["nangzhong601"] = new(-330, -230, 220, Squeeze("nangzhong601", "jelly", "lianshangjinong1").ZoomedTo(-175, -130, 1.16f)),
                ["nangzhong602"] = new(310, -250, 220, Squeeze("nangzhong602", "marshmallow", "lianshangjinong2").ZoomedTo(220, -170, 1.35f)),
                ["nangzhong603"] = new(0, -410, 260, Squeeze("nangzhong603", "balloon").ZoomedTo(0, -300, 1.35f)),
            }),

        // A robot who has bitten into the toolbox
        ["robot_teeth"] = new(
            "robot_paw", BrowColour: 0xFFC24A, EyeX: 165, EyeY: 225, EyeSize: 120,
            Limb: new("robot_aerial", X: 0, Y: 490, Size: 360, Pivot: new(0.5f, 0.06f), Angle: 0),
            Ailments: new()
            {
                ["yajieshi"] = new(0, -265, 250,
                    Tap("jiya", "screwnut", ToolMotion.Twist, "zuibali01", -225, -30, 0.9f),
                    Tap("jiayajishi701", "coilspring", ToolMotion.Tweezers, "zuibali02", 10, 20),
                    Tap("jiayajishi702", "car", ToolMotion.Magnet, "zuibali03", 225, -40),
                    Tap("xiyajieshi", "rust", ToolMotion.Shower, "zuibali04", 0, 10, 2.2f)),
            }),

        // A frog who tastes whatever swims by
        ["frog_lips"] = new(
            "frog_paw", BrowColour: 0x2E7A22, EyeX: 255, EyeY: 278, EyeSize: 140,
            Limb: new("frog_crown", X: 0, Y: 235, Size: 360, Pivot: new(0.5f, 0.3f), Angle: 0, IsBehind: false),
            Ailments: new()
            {
                ["zuichun"] = new(0, -255, 240,
                    Tap("chunding801", "float", ToolMotion.Twist, "zuichunding", -230, 70).ZoomedTo(0, -160, 1.2f),
                    Rub("jinongbao802", "waterweed", ToolMotion.Comb, "zuichunxiajinong", 60, -70, 1.3f).ZoomedTo(0, -160, 1.2f),
                    Tap("canongbao803", "drops", ToolMotion.Towel, "caganjing", 60, -60, 1.6f).AppearsWhenStepBegins().ZoomedTo(0, -160, 1.2f),
                    Rub("chunhuan804", "hoop", ToolMotion.Saw, "juzi", 300, -20).ZoomedTo(0, -160, 1.2f),
                    Rub("lazuipi805", "frog_shut", ToolMotion.PullOpen, "dakaizuiba", size: 4),
                    Tap("cuannongbao806", "fly", ToolMotion.Tweezers, "gangzhengqingzuichun1 gangzhengqingzuichun2", -150, -20),
                    Tap("lushetou807", "frogtongue", ToolMotion.Knock, "shetou1", 0, -120, 1.9f),
                    Rub("shetounongbao808", "bubblegum", ToolMotion.Swab, "shetou1 shetou2", 0, -150, 0.8f).AppearsWhenStepBegins(),
                    Tap("shangyaofen809", "freckles", ToolMotion.Powder, "sayaofen", 0, -150, 1.1f).AppearsWhenStepBegins(),
                    Tap("bizui810", "frog_shut", ToolMotion.PullShut, "", size: 4),
                    Rub("tukouhong811", "frog_painted", ToolMotion.Lipstick, "tukouhong", size: 4)),
            }),

        // A whale who has yawned in the harbour
        ["whale_mouth"] = new(
            "whale_paw", BrowColour: 0x12408A, EyeX: 285, EyeY: 210, EyeSize: 92,
            Limb: new("whale_spout", X: 0, Y: 530, Size: 560, Pivot: new(0.5f, 0.1f), Angle: 0),
            Ailments: new()
            {
                ["kouqiang"] = new(0, -270, 250,
                    Tap("jiaxirou901", "anchor", ToolMotion.Hook, "niezijia", -250, -30, 1.1f),
                    Rub("tiaojieshi902", "find_bottle", ToolMotion.Hook, "zuiliquyiwu", 30, 70).ZoomedTo(100, -220, 1.3f),
                    Rub("tiaochong903", "octopus", ToolMotion.Tweezers, "quchuheichong", 260, -20).ZoomedTo(100, -220, 1.3f),
                    Rub("ziliaoxirou904", "barnacle", ToolMotion.Brush, "zuilisayao", -60, 120, 1.1f),
                    Tap("xiae905", "rowboat", ToolMotion.Hook, "", 0, -60, 1.2f),
                    Squeeze("jixiaenongbao906", "sponge", "zuibajinongbao", 0, -110).ZoomedTo(0, -320, 1.4f),
                    Tap("ziliaoxiae907", "freckles", ToolMotion.Powder, "sherousayao", 0, -110, 1.3f).AppearsWhenStepBegins()),
            }),

        // A rocking horse who has stood in the attic for long
        ["rockinghorse_teeth"] = new(
            "horse_paw", BrowColour: 0xA86A2E, EyeX: 165, EyeY: 315, EyeSize: 110,
            Limb: new("horse_mane", X: 0, Y: 540, Size: 480, Pivot: new(0.5f, 0.3f), Angle: 0, IsBehind: false),
            Ailments: new()
            {
                ["kouqiang1001"] = new(0, -255, 250,
                    Rub("bagangsi1001", "bridle", ToolMotion.Unwind, "yatao", size: 2.7f),
                    Tap("chongrudong1002", "woodworms", ToolMotion.Knock, "yachilichongzidong", -90, 10, 1.2f),
                    Rub("jiachong1003", "woodworms", ToolMotion.Tweezers, "yachiniezibachongzi", -90, 10, 1.2f).Continues("chongrudong1002"),
                    Rub("jiayiwu1004", "hay", ToolMotion.Tweezers, "yachibachongzi", 200, -10),
                    Tap("ziliaoyachi1005", "newtooth", ToolMotion.Knock, "yachisafen yachizhuangluosi yachizhuangjiaya", 70, 120, 0.72f),
                    Tap("xiyachi1006", "rust", ToolMotion.Brush, "xiyachi", -70, 96, 0.9f),
                    Rub("cinongbao1007", "jelly", ToolMotion.Swab, "shetoubaopol", 0, -110, 0.9f),
                    Tap("ziliaoshetou1008", "foam", ToolMotion.Shower, "xishetou", 0, -110, 1.2f).AppearsWhenStepBegins()),
            }),
    };
}
