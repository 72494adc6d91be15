namespace Tumbletray.Game;

/// <summary>
/// The page of the weekly cup. Six cups stand on a stair, and the current one is alive on the widest step. Below, a hundred players have
/// their boards on shelves. Dividing lines mark the places that rise to the next cup and those that fall back.
/// </summary>
public sealed partial class UIWeekRankView : UIPage
{
    const float RowHeight = 184, RetryDelay = 10;
    const int TutorialId = 1100010;

    /// <summary>Texts about the places that rise to the next cup, those that keep their cup, and those that fall back.</summary>
    internal const string BestMoveUp = "ID1287", BestStayAtTheTop = "ID1288", GetIntoTheBestToStay = "ID1308";

    static readonly Colour Green = 0x2FA84A, Red = 0xD8304A;

    static readonly (string SceneName, string Picture, string TextId)[] help =
    [
        ("trophies", "flame", "ID33810"), // Win in a row, and each win counts up to ten times!
        ("trophies", "cup_gold", "ID20625"), // Win levels to climb. The best rise to the next cup!
        ("trophies", "cup_diamond", "ID33314"), // When the week is over, the points decide: up, stay or down.
    ];

    readonly RectNode cupLayer;
    readonly StreakLights streakLights;
    readonly RankList<BoardRow> list;
    readonly TextI18N goal;
    IReadOnlyList<WeekRankInfo> players = [];

    /// <summary>The player's place on the last visit; 0 if this is the first one.</summary>
    int previousPlace;

    /// <summary>
    /// The last place that reaches the player's current goal: the next cup or, for players who would lose their cup or have the highest
    /// one, the current cup.
    /// </summary>
    int goalPlace;

    static WeekRankModel WeekRank => WeekRankModel.Instance;

    /// <summary>The player's place now; 0 without one.</summary>
    static int OwnPlace => WeekRank.Place;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(Action? next = null) => UIManager.Instance.Show<UIWeekRankView>(onClosed: next);

    /// <summary>Returns the name of a cup's scenery. Each cup has a hall of its own.</summary>
    public static string SceneryOf(int stage) => stage == 0 ? "weekrank" : $"weekrank{stage + 1}";

    public UIWeekRankView()
        : base("weekrank", 0xE8562A, TextId.WeeklyCup, static () => WeekRank.RoundSecondsLeft,
            openHelp: static () => UIPictureHelpView.OnShow(TextId.WeeklyCup, help))
    {
        Content =
        [
            cupLayer = new RectNode("cups") { Anchor = Anchor.Top },
            streakLights = new StreakLights { Anchor = Anchor.Top, Offset = new(0, -992) },
            list = new RankList<BoardRow>(static () => new(), Fill, RowHeight) { Name = "RankList", Inset = new(36, 1096, 36, 300), LineAbove = LineAbove },
            new Image(Trophies.Shade) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 76), Offset = new(0, -1080) },
            // The edge of the cabinet, which covers the lower end of the list.
            new Image(Skins.Tray) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(80, 350), Offset = new(0, -40), Tint = 0xD0703C },
            goal = new TextI18N(BestMoveUp, TextStyles.OnOrange with { Size = 46 })
            {
                Anchor = Anchor.Bottom, Size = new(960, 64), Offset = new(0, 258), Wrap = false, SmallestSize = 32,
            },
            new TextButton(TextId.Play, OpenNextLevelPopUp) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 126) },
        ];
        WeekRank.FollowChanges(this, ShowRows);
        WeekRank.Result.WatchForEnd(this, () => UIWeekRankReult.OnShow(CloseForNextView()));
    }

    protected override void Refresh()
    {
        int stage = WeekRank.Data.Stage;
        Scenery.Landscape = Trophies.Landscape(stage);
        var (light, shadow, currentCup) = CreateCurrentCup(stage);
        var prizes = Enumerable.Range(0, Trophies.Cups.Count).Select(cup => CreateCupPrizes(stage, cup));
        cupLayer.Children = [light, shadow, currentCup, .. prizes];
        StopRoutines();
        streakLights.ShowStreak(WeekRank.Data.LastWinSteekTimes);
        After(0.8f, () => streakLights.ShowStreak(WeekRank.Data.WinSteekTimes));
        After(0.4f, static () =>
        {
            if (!TutorialModel.Instance.IsDone(TutorialId)) TutorialModel.Instance.ShowStep(TutorialId);
        });
        int place = OwnPlace;
        previousPlace = WeekRank.Data.BeforeRank;
        ShowRows();
        list.ScrollTo(place - 1, seconds: 0);
        // The next visit compares with this place.
        WeekRank.ChangeBeforeRank(place);
        RequestScores();
    }

    /// <summary>Asks for the latest scores until the room answers.</summary>
    void RequestScores() => WeekRank.GetActivityRankData(status =>
    {
        if (IsOpen && status != RoomStatus.Success) After(RetryDelay, RequestScores);
    });

    /// <summary>Creates the current cup, which has a face and hops, with the light behind it and its shadow.</summary>
    internal static (Image Light, FootShadow Shadow, Image Cup) CreateCurrentCup(int cup)
    {
        var position = Trophies.CupPosition(cup, cup);
        return
        (
            new Image(EffectSprites.Glow) { Tint = new(1, 0.96f, 0.7f, 0.8f), Size = new(640), Offset = position + new Vector2(0, 192) },
            new FootShadow(330) { Offset = position + new Vector2(16, -4) },
            new Image(Things.LargeSpriteOf(Trophies.CupCharacters[cup])) { Size = new(370), Offset = position + new Vector2(0, 142) }.Hop(30, 0.3f, pause: 1.2f)
        );
    }

    /// <summary>
    /// Creates the prizes above a cup's step. Those of the next cup are always visible; for other cups, a tap shows them. The lowest and
    /// the current cup have none.
    /// </summary>
    static RectNode CreateCupPrizes(int ownCup, int cup)
    {
        var position = Trophies.CupPosition(ownCup, cup);
        if (cup == 0 || cup == ownCup) return new();
        // Players win these prizes while they have the previous cup, on the way to this one.
        var row = WeekRankController.Instance.GetweekRankConfigDB(cup - 1) ?? new();
        List<ItemAmount> prizes = ItemAmount.Pair(row.RewardUpIds, row.RewardUpNums);
        bool isNextCup = cup == ownCup + 1;
        var button = new GameButton { Size = new(isNextCup ? 210 : 130, 230), Offset = position + new Vector2(0, 90) };
        button.Tapped = () => RewardTooltip.OnShow(button, prizes);
        if (!isNextCup) return button;
        // The bubble moves to the left if it would cross the page's right edge. Its pointer stays above the cup.
        float shiftToLeft = MathF.Max(0, position.X - 380);
        button.Add(new Image(Skins.Bubble)
        {
            Offset = new(-shiftToLeft, 172), Size = new(150 + prizes.Count * 70, 116),
            Children =
            [
                new Image(Skins.Pointer) { Anchor = Anchor.Bottom, Offset = new(shiftToLeft, -8) },
                new Stack { Gap = 10, Offset = new(0, 3), Children = [.. prizes.SelectMany(static prize => PrizeNodes(prize))] },
            ],
        }).Wander(0, 7, 1.1f);
        return button;

        static IEnumerable<Node> PrizeNodes(ItemAmount prize)
        {
            var icon = new Image { Size = new(72) };
            AssetLoader.Instance.LoadItemIcon(icon, prize.ItemId);
            yield return icon;
            if (prize.Amount > 1) yield return new Label($"{prize.Amount}", TextStyles.OnPanel with { Size = 44, Weight = TextWeight.Black });
        }
    }

    void ShowRows()
    {
        players = WeekRank.Sort();
        int ownPlace = OwnPlace;
        list.Show(players.Count, ownPlace - 1);
        int lastRisingPlace = WeekRank.Cup.UpRank;
        if (ownPlace > LastSafePlace) SetGoal(GetIntoTheBestToStay, LastSafePlace);
        else if (IsHighestCup) SetGoal(BestStayAtTheTop, LastSafePlace);
        else SetGoal(BestMoveUp, lastRisingPlace);
    }

    void SetGoal(string textId, int place)
    {
        goalPlace = place;
        goal.SetText(textId, place);
    }

    /// <summary>Shows the player's goal below the list while the dividing line with the same text is scrolled out of view.</summary>
    protected override void OnLateUpdate()
    {
        const float lineHeight = 76;
        base.OnLateUpdate();
        // The line is above the first row after the goal.
        float lineTop = goalPlace < players.Count ? list.StartInView(goalPlace) : float.MaxValue;
        float hiddenHeight = MathF.Max(-lineTop, lineTop + lineHeight - list.Height);
        goal.Alpha = Math.Clamp(hiddenHeight / lineHeight, 0, 1);
    }

    void Fill(BoardRow row, int index)
    {
        if (index < players.Count) row.Show(index + 1, players[index], WeekRank.IsSelf(players[index]), previousPlace);
    }

    static int LastSafePlace => WeekRank.Cup.LastSafePlace;

    static bool IsHighestCup => WeekRank.Cup.UpRank == 0;

    /// <summary>Returns the dividing line above a row. The row's index, from 0, is also the place of the player above the line.</summary>
    static RankLine? LineAbove(int index)
    {
        int lastRisingPlace = WeekRank.Cup.UpRank;
        if (index == 0) return null;
        if (index == lastRisingPlace) return new(BestMoveUp, Green, lastRisingPlace);
        if (index != LastSafePlace || WeekRank.Cup.DownRank == 0) return null;
        return IsHighestCup ? new(BestStayAtTheTop, Green, LastSafePlace) : new(GetIntoTheBestToStay, Red, LastSafePlace);
    }

    /// <summary>A player's board on its shelf.</summary>
    sealed class BoardRow : RectNode
    {
        readonly PlayerRow board;

        /// <summary>Shows how many places the player has gained or lost since the last visit.</summary>
        readonly Image changeBadge;

        readonly Image changeArrow;
        readonly Label changeText;
        readonly GameButton chest;
        readonly Image chestPicture;
        int place;

        public BoardRow() => Children =
        [
            new Image(Skins.Tray) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, 50), Offset = new(0, -8) },
            board = new PlayerRow("star") { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1) },
            changeBadge = new Image
            {
                Anchor = Anchor.TopRight, Size = new(150, 84), Offset = new(-330, -80),
                Children =
                [
                    changeArrow = new Image(Things.SpriteOf("arrow")) { Size = new(54), Offset = new(-36, 4) },
                    changeText = new Label { Offset = new(24, 6) },
                ],
            },
            chest = new GameButton
            {
                Tapped = ShowChestContents, Anchor = Anchor.TopRight, Size = new(140), Offset = new(-330, -80),
                Children = [chestPicture = new Image { Size = new(128) }],
            },
        ];

        /// <param name="previousPlace">The player's own place on the last visit.</param>
        public void Show(int place, WeekRankInfo player, bool isOwn, int previousPlace)
        {
            this.place = place;
            chest.Active = place <= 3;
            if (chest.Active) chestPicture.Sprite = Things.SpriteOf(WeekRankModel.ChestOf(place));
            int climbed = isOwn && previousPlace > 0 ? previousPlace - place : 0;
            changeBadge.Active = climbed != 0 && !chest.Active;
            board.EndWidth = chest.Active || changeBadge.Active ? 420 : 300;
            board.Show(place, player.Row, isOwn);
            changeBadge.Sprite = climbed > 0 ? Skins.GreenButton : Skins.RedButton;
            changeText.Style = (climbed > 0 ? TextStyles.OnGreen : TextStyles.OnRed) with { Size = 48 };
            changeText.Text = $"{Math.Abs(climbed)}";
            changeArrow.Angles = new(0, 0, climbed > 0 ? -90 : 90);
        }

        void ShowChestContents() => RewardTooltip.OnShow(chest, WeekRankModel.PrizesOf(WeekRank.Cup, place));
    }
}
