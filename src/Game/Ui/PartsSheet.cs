/*
 * Builds sample screens out of made-up data, so that parts of views can be seen without playing up
 * to them. The methods marked with PictureScene are the entry points. Each one first starts the
 * game, either without the loading screen or in the hall, and then adds nodes to the host's screen
 * or opens a view. SamplePage and SampleList exist only to be opened by Page and ListPage. Times,
 * scores and callbacks are fixed or empty, so most controls change nothing.
 */
namespace Tumbletray.Game;

/// <summary>Shows the ready-made parts of views, to look at and to try out.</summary>
static class PartsSheet
{
    /// <summary>
    /// Every read builds a new list, so Show reads it once and shares that list between cells,
    /// milestones and the sideways list.
    /// </summary>
    static List<ItemAmount> Rewards =>
    [
        new(ItemId.Coin, 500), new(ItemId.UnlimitedLives, 5400), new(ItemId.DoubleCrowns, 3600), new(ItemId.Magnet, 1), new(ItemId.Undo, 2),
        new(ItemId.Coin, 250),
    ];

    /// <summary>
    /// Lays the parts out in one vertical stack. Those that need a state beyond their constructor
    /// are kept in locals while the tree is built and are set after it is on the screen.
    /// </summary>
    [PictureScene("parts")]
    static void Show(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        RewardCell claimed;
        ProgressBar progress;
        MilestoneBar milestones;
        TreasureChest goldenChest;
        PictureReel reel;
        // The sideways list runs through these six with i % rewards.Count, so its cell 6 shows the
        // first reward again and 100 cells need no more data.
        var rewards = Rewards;
        // Made ahead of the tree because two nodes need it: the one that shows it and the
        // PageArrows, which count its pages in their constructor.
        var pages = new PageView { Anchor = Anchor.Fill, Pages = [.. Enumerable.Range(1, 3).Select(Face)] };
        host.Screen.Add(new Scenery(0x8FD694, 0xE2F6D8) { Order = 5 });
        host.Screen.Add(new RectNode
        {
            Anchor = Anchor.Fill, Order = 6,
            Children =
            [
                new Stack
                {
                    // The pivot on the stack's upper edge keeps that edge 60 units below the top
                    // of the screen, however tall the stack gets; new parts extend it downwards.
                    Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -60), Vertical = true, Gap = 48,
                    Children =
                    [
                        new Stack
                        {
                            Gap = 24,
                            Children =
                            [
                                claimed = new RewardCell(rewards[0], skin: Skins.Card), new RewardCell(rewards[1], skin: Skins.Card),
                                new RewardCell(rewards[2], width: 260, Skins.Card), new RewardCell(rewards[3], skin: Skins.BlueCard),
                            ],
                        },
                        new Stack
                        {
                            Gap = 48,
                            Children = [new CountdownClock(() => 100_000), new CountdownClock(() => 0), new Countdown(() => 125, TextStyles.OnScene)],
                        },
                        new Stack
                        {
                            Gap = 24,
                            Children =
                            [
                                new PriceButton(TextId.PlayOn, () => { }) { Price = 1000 },
                                new PriceButton(null, () => { }) { MoneyPrice = "$4.99", Size = new(340, 168) },
                            ],
                        },
                        progress = new ProgressBar(),
                        new RectNode
                        {
                            Size = new(900, 200),
                            Children = [milestones = new MilestoneBar("star", onClaim: index => UIToast.OnShow($"{index}")) { Size = new(800, 58) }],
                        },
                        new Stack
                        {
                            Gap = 48,
                            Children =
                            [
                                new TreasureChest(),
                                reel = new PictureReel([.. Enumerable.Range(1, 12).Select(i => Things.SpriteOf($"avatar{i}"))]),
                                goldenChest = new TreasureChest("chest_gold"),
                            ],
                        },
                        new RectNode { Size = new(940, 116), Children = [new PanelTabs([TextId.Shop, TextId.Team, TextId.Ranks], _ => { })] },
                        new ListView<RewardCell>(_ => new(skin: Skins.Card), (cell, i) => cell.Init(rewards[i % rewards.Count]))
                        {
                            Size = new(1080, 240), RowHeight = 200, Gap = 24, Margin = 60, IsSideways = true, Count = 100,
                        },
                        new RectNode { Size = new(940, 260), Children = [pages, new PageArrows(pages) { Anchor = Anchor.Fill }] },
                    ],
                },
            ],
        });
        claimed.IsClaimed = true;
        progress.Show(done: 3, goal: 10, seconds: 0.6f);
        // 34 points lie between the second milestone and the third: 10 and 30 are reached, 60 and
        // 100 are not. Only 1 is passed as claimed, fewer than the two reached, so the bar shows
        // mixed states.
        milestones.Show(points: 34, claimed: 1,
        [
            new(Points: 10, "chest", rewards), new(30, "chest_blue", rewards), new(60, "chest_purple", rewards), new(100, "chest_gold", rewards),
        ]);
        goldenChest.Open();
        // The reel keeps rolling here, as a look at its motion. It would stop only after
        // CallEndRun, at index 4, which is avatar5 because the avatars count from 1.
        reel.InitAndStart(lastPicture: 4);

        static RectNode Face(int i) => new() { Children = [new Image { Sprite = Things.SpriteOf($"avatar{i}"), Size = new(180) }] };
    }

    [PictureScene("reward-tip")]
    static void Tip(Host host)
    {
        HallScenes.StartInHall(host);
        // The player has to be on the way to a chest. A tap on one that is reached would open it.
        UserModel.Instance.SetLevel(6, static () => UIHallView.OnShow());
        var driver = new Driver(host);
        // The game has to run for a while before the tap: First throws if no LevelChest is on the
        // screen by then.
        driver.RunSeconds(1);
        driver.Tap(host.Screen.Descendants<LevelChest>().First());
    }

    /// <summary>
    /// A page with a picture and one button, which closes it. The time left is a constant 100,000
    /// seconds, or 1 day, 3:46:40, so the scene looks the same whenever it is opened.
    /// </summary>
    sealed class SamplePage : UIPage
    {
        const string BalloonRace = "ID1085";

        public SamplePage() : base("balloonrace", 0xF29F05, BalloonRace, secondsLeft: () => 100_000, openHelp: () => { }) => Content =
        [
            new Image { Sprite = Things.LargeSpriteOf("airbasket_red"), Size = new(760), Offset = new(0, 20) },
            new TextButton(TextId.Play, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(600, 190), Offset = new(0, 220) },
        ];
    }

    /// <summary>
    /// A ranking whose rows are computed from their index when they are shown, so no list of 5,000
    /// players is stored.
    /// </summary>
    sealed class SampleList : UIListPage
    {
        const string BestMoveUp = "ID1287";

        public SampleList() : base("leaderboard", 0xF2495C, TextId.Ranks, headerHeight: 520, secondsLeft: () => 7000)
        {
            // Both are indexes from 0, while places count from 1: the player's own row 40 shows
            // place 41.
            const int own = 40, promoted = 3;
            var list = List.Add(new RankList<PlayerRow>(() => new("star"), (row, i) => row.Show(i + 1, Player(i), i == own))
            {
                // The line stands above index 3, so between the places 3 and 4, right after the
                // three that move up.
                Inset = new(0, 0, 0, 28), LineAbove = static i => i == promoted ? new(BestMoveUp, 0x2FA84A, promoted) : null,
            });
            // 5,000 rows go beyond place 999, where PlayerRow changes to smaller digits. Player
            // divides 99,999 by the place, so scores never rise down the list: 99,999 at the top,
            // 2,438 in the own row, 19 at the end. Its remainders keep icons within 1 to 12 and
            // frames within 0 to 2, the ranges that PlayerPicture accepts, and leave every third
            // player without a team.
            list.Show(count: 5000, own);
            Header.Children =
            [
                new Image { Sprite = Things.LargeSpriteOf("step_gold"), Size = new(420), Offset = new(0, -130) },
                new Image { Sprite = Things.LargeSpriteOf("cup_gold"), Size = new(340), Offset = new(0, 50) },
            ];
        }

        /// <summary>A made-up player. One has a Chinese name, which needs another font.</summary>
        static RankData Player(int index) => new()
        {
            Name = index == 2 ? "安娜" : EventScenes.PlayerName(index), TeamName = index % 3 == 0 ? null : "Night Owls",
            Icon = $"{index % 12 + 1}", Score = 99_999 / (index + 1),
            NameStyle = index % 5, Frame = index % 3, UserBadge = index < 3 ? index + 1 : 0,
        };
    }

    [PictureScene("page")]
    static void Page(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UIManager.Instance.Show<SamplePage>();
    }

    [PictureScene("list-page")]
    static void ListPage(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UIManager.Instance.Show<SampleList>();
    }

    [PictureScene("question")]
    static void Question(Host host)
    {
        const string yourLook = "ID33006", keepYourLook = "ID33007";
        // The question opens over the hall, unlike the two sample pages, which start without it.
        HallScenes.StartInHall(host);
        // The answer has no effect, as onYes is empty.
        UIQuestionView.OnShow(yourLook, keepYourLook, onYes: () => { }, sceneName: "mirror", picture: "hat", yesId: TextId.Save);
    }
}
