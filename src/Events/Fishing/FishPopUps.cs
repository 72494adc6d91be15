/*
 * Tells the player how a cast ended, or which rod is new. Each view builds its fixed controls in
 * the constructor, its static OnShow stores the arguments in fields, and Refresh then fills the
 * controls from them and from FishModel. The views for a catch and for a lost fish read values of
 * the current cast, such as CurrentCast, NewFishIds or Junk, so they have to open before another
 * cast begins. Only UIFishReliveView changes the game: it has FishModel take the coins, and passes
 * on the answer once it has closed.
 */
namespace Tumbletray.Game;

/// <summary>
/// Shows the catch: the best fish with its weight, and below it the points and all fish. The player already has everything.
/// </summary>
public sealed class UIFishPassView : UIPopUp
{
    /// <summary>
    /// Used both for the list's layout and for the width that Refresh calculates, so that the two
    /// agree.
    /// </summary>
    const float CellWidth = 192, CellGap = 12;

    /// <summary>How much wider than the panel's content a long list of fish is.</summary>
    const float ListOverhang = 40;

    const string NewFish = "ID36021";

    readonly PopUpPanel panel;
    readonly RectNode picture;
    readonly Label weight;
    readonly TextI18N rarity;
    readonly ListView<Cell> list;
    readonly Image ribbon, newBadge;
    FishingCast cast = new();
    /// <summary>
    /// The catch in the order of the cells, which read it by index. Refresh has to fill it before
    /// it sets the list's count.
    /// </summary>
    ResultFishData[] fish = [];

    protected override bool ReplaysEntrance => true;

    /// <summary>
    /// The cast needs at least one caught fish, because Refresh puts the first one at the top.
    /// </summary>
    public static void OnShow(FishingCast cast, Action? onClosed = null) => UIManager.Instance.Show<UIFishPassView>(view => view.cast = cast, onClosed);

    /// <summary>
    /// The list's callback reads the fields when a cell is filled, not when the list is created, so
    /// it finds the catch that Refresh has just sorted. Index 0 is taken by the points, which is
    /// why cell i shows fish i - 1.
    /// </summary>
    public UIFishPassView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel("")
        {
            Scene = new("pond", groundDistance: 620, hasShadow: false), Size = new(960, 1440),
            Content =
            [
                new Image(EffectSprites.Rays) { Anchor = Anchor.Top, Offset = new(0, -230), Size = new(1000), Tint = new(1, 0.96f, 0.7f, 0.6f) }.Repeat(Reactions.Turn),
                picture = new RectNode("picture") { Anchor = Anchor.Top, Offset = new(0, -240) },
                newBadge = new Image(Skins.RedButton)
                {
                    Anchor = Anchor.Top, Offset = new(280, -60), Size = new(230, 110), Angles = new(0, 0, -8),
                    Children = [new TextI18N(NewFish, TextStyles.OnRed with { Size = 54 }) { Inset = new(16, 4, 16, 20), Wrap = false }],
                },
                ribbon = new Image
                {
                    Anchor = Anchor.Top, Offset = new(0, -520), Size = new(400, 84),
                    Children = [rarity = new TextI18N("", TextStyles.OnBlue) { Inset = new(20, 4, 20, 18), Wrap = false, SmallestSize = 28 }],
                },
                weight = new Label("", TextStyles.Golden with { Size = 120 }) { IsPlainText = true, IsCounter = true, Anchor = Anchor.Top, Offset = new(0, -650) },
                // The first cell shows the points.
                list = new ListView<Cell>(static _ => new(), (cell, i) => cell.Show(i == 0 ? null : fish[i - 1], cast.TotalScore))
                {
                    Anchor = Anchor.BottomStretch, Size = new(ListOverhang, 250), Offset = new(0, 366),
                    IsSideways = true, FadeLength = 24, RowHeight = CellWidth, Gap = CellGap, Margin = CellGap,
                },
                new TextButton(TextId.Continue, OnCloseClick)
                {
                    ReactsToEscape = true, Anchor = Anchor.Bottom, Size = new(540, 170), Offset = new(0, 92),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // The level counts before the weight: a fish of level 3 with 2 kg comes before one of
        // level 1 with 9 kg. The fish at the top can therefore differ from the one that LandFish
        // compares with BestWeight, which is simply the heaviest.
        fish = [.. cast.ListResultFishData.OrderByDescending(static caught => caught.FishTypeId).ThenByDescending(static caught => caught.Weight)];
        var best = fish[0];
        // The id comes from a table row that EndThrow picked, so the row is expected to exist.
        var row = FishController.Instance.GetFishById(best.FishConfigID)!;
        var bestRarity = FishModel.Instance.Hub.Theme.RarityOf(row.ItemLevel);
        panel.Title.SetText(row.ItemName);
        picture.Children = [new Image(Things.LargeSpriteOf(row.Icon)) { Size = new(520) }.Sway(degrees: 5, seconds: 1.6f)];
        // The growth runs on the parent node and the swaying on the image inside it, so each has a
        // node of its own.
        picture.ScaleTo(1, 0.5f, Ease.OutBack).From(0.3f);
        ribbon.Sprite = Rarities.AccentOf(bestRarity).Ribbon;
        rarity.Style = Rarities.AccentOf(bestRarity).TextStyle with { Size = 46 };
        rarity.SetText(Rarities.TextIdOf(bestRarity));
        // NewFishIds holds the new fish of the last landed catch. The badge is only about the fish
        // at the top: a new one further down the list doesn't turn it on.
        newBadge.Active = FishModel.Instance.NewFishIds.Contains(best.FishConfigID);
        // The delay lets the picture finish its growth of 0.5 seconds before the badge pops up.
        newBadge.ScaleTo(1, 0.35f, Ease.OutBack).From(0).Delay(0.7f);
        weight.TweenNumber(0, best.Weight, 0.8f, kilograms => weight.Text = FishModel.FormatWeight(kilograms), Ease.OutQuad);
        // One more than the fish, for the cell with the points.
        list.Count = fish.Length + 1;
        // A short list is only as wide as its cells, so that it is centred. Its size is relative to the panel's content.
        const float contentWidth = 860;
        // One gap at the start, then a cell and a gap for each entry. One fish makes two cells: 12
        // + 204 * 2 = 420, so X is 420 - 860 = -440 and the list is 420 wide. Five fish make six
        // cells with a width of 1236. The limit of 40 then applies, and the list is 900 wide and
        // has to be scrolled.
        float cellsWidth = CellGap + (CellWidth + CellGap) * list.Count;
        list.Size = list.Size with { X = MathF.Min(ListOverhang, cellsWidth - contentWidth) };
        // Brings the points and the best fish into sight, even if the list was scrolled before.
        list.ScrollTo(0);
        SoundManager.Instance.PlaySound("fishShowSuc.mp3");
    }

    /// <summary>A cell with the points or one of the fish.</summary>
    sealed class Cell : Image
    {
        readonly Image picture;
        readonly Label number;

        public Cell()
        {
            Size = new(0, 214);
            Children =
            [
                picture = new Image { Size = new(136), Offset = new(0, 30), KeepsAspectRatio = true },
                number = new Label("", TextStyles.OnScene with { Size = 40 })
                {
                    IsPlainText = true, IsCounter = true, Anchor = Anchor.Bottom, Offset = new(0, 42),
                },
            ];
        }

        /// <summary>
        /// A null fish stands for the points. Background, picture and number are set in both cases,
        /// so nothing remains of what the cell showed before.
        /// </summary>
        public void Show(ResultFishData? fish, int points)
        {
            var row = fish is null ? null : FishController.Instance.GetFishById(fish.FishConfigID);
            Sprite = row is null ? Skins.GoldRow : Rarities.AccentOf(FishModel.Instance.Hub.Theme.RarityOf(row.ItemLevel)).Card;
            picture.Sprite = Things.SpriteOf(row?.Icon ?? "fishpoint");
            number.Text = fish is null ? $"+{points}" : FishModel.FormatWeight(fish.Weight);
        }
    }
}

/// <summary>Shown when a fish is lost. It says why and offers to go on for coins.</summary>
public sealed class UIFishReliveView : UIPopUp
{
    /// <summary>
    /// Titles and advice in pairs: LineSnapped goes with LetGoOfAngryFish, and GotAway with
    /// HoldTiredFish. UIFishFailedView uses the same pairs.
    /// </summary>
    internal const string LineSnapped = "ID36017", GotAway = "ID36019", LetGoOfAngryFish = "ID36018", HoldTiredFish = "ID36020";

    const string GetItBack = "ID1440";

    readonly PopUpPanel panel;
    readonly RectNode picture;
    readonly TextI18N reason, offer;
    readonly PriceButton continueButton;
    /// <summary>
    /// isPaid becomes true only after TryContinueFight has taken the coins. OnExit passes it on as
    /// the answer.
    /// </summary>
    bool isSnapped, isPaid;
    Action<bool> onAnswered = static _ => { };

    protected override bool ReplaysEntrance => true;

    /// <param name="onAnswered">Called once, with whether the player has paid.</param>
    public static void OnShow(bool isSnapped, Action<bool> onAnswered) => UIManager.Instance.Show<UIFishReliveView>(view =>
    {
        view.isSnapped = isSnapped;
        view.onAnswered = onAnswered;
        // Without this, a payment for an earlier fish would count as the answer for this one.
        view.isPaid = false;
    });

    /// <summary>
    /// The panel closes through OnCloseClick, which leaves isPaid false, so closing the view
    /// without paying means giving up the fish.
    /// </summary>
    public UIFishReliveView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(LineSnapped, OnCloseClick)
        {
            Scene = new("pond", groundDistance: 560, hasShadow: false), Size = new(920, 1330),
            Content =
            [
                picture = new RectNode("picture") { Anchor = Anchor.Top, Offset = new(0, -230) },
                reason = new TextI18N(LetGoOfAngryFish, TextStyles.OnPanel with { Size = 46 })
                {
                    Anchor = Anchor.Bottom, Size = new(780, 130), Offset = new(0, 486), SmallestSize = 30,
                },
                offer = new TextI18N(GetItBack, TextStyles.OnPanel with { Size = 50, Weight = TextWeight.Black })
                {
                    Anchor = Anchor.Bottom, Size = new(780, 130), Offset = new(0, 330), SmallestSize = 30,
                },
                continueButton = new PriceButton(TextId.Continue, OnContinueTapped) { Anchor = Anchor.Bottom, Size = new(600, 180), Offset = new(0, 120) },
            ],
        },
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
    ];

    protected override void Refresh()
    {
        var cast = FishModel.Instance.CurrentCast;
        panel.Title.SetText(isSnapped ? LineSnapped : GotAway);
        reason.SetText(isSnapped ? LetGoOfAngryFish : HoldTiredFish);
        // The price is the one that EndThrow took from a fish of the highest level in the catch.
        // It stays the same however often the player goes on with this cast.
        offer.SetText(GetItBack, I18N.FormatNumber(cast.ReliveGold));
        continueButton.Price = cast.ReliveGold;
        // The fish is fierce if it has snapped the line, and lively if it has escaped.
        var portrait = FishingScene.PortraitOf(FishingScene.IconOf(cast), mood: isSnapped ? FishModel.Fierce : FishModel.Lively);
        picture.Children = [new Image(portrait) { Size = new(540) }.Sway(degrees: 4, seconds: 1.1f)];
    }

    void OnContinueTapped()
    {
        // Ignores taps once the view is no longer open. Otherwise, a player who has just spent the
        // last coins could tap again, fail the check below and land in the shop.
        if (!IsOpen) return;
        // The view stays open while the shop is shown, so the player can buy coins and then tap
        // again. Having exactly the price is enough.
        if (UserModel.Instance.Coin < continueButton.Price)
        {
            continueButton.ShowTooFewCoins();
            UIShopview.OnShow(StatisticsSubject.storeNode_fishingEventRevive);
        }
        else if (FishModel.Instance.TryContinueFight())
        {
            // Has to be set before Close, because OnExit reads it.
            isPaid = true;
            Close();
        }
    }

    protected override void OnExit()
    {
        // Copies of the fields, because the callback runs later, and by then OnShow may have
        // filled them for the next lost fish.
        var callback = onAnswered;
        bool wasPaid = isPaid;
        // Drops the callback, so that another exit can't give the same answer twice.
        onAnswered = static _ => { };
        // Wait until this view is gone, because the next one may open at once.
        GameController.Instance.After(0.05f, () => callback(wasPaid));
    }
}

/// <summary>Shown when the fish is gone for good. The junk on the hook is worth a few points.</summary>
public sealed class UIFishFailedView : UIPopUp
{
    readonly PopUpPanel panel;
    readonly TextI18N reason;
    readonly Label score;
    readonly RectNode pointsRow;
    (bool IsSnapped, int Points) result;

    protected override bool ReplaysEntrance => true;

    /// <param name="points">The points, which the player already has.</param>
    public static void OnShow(bool isSnapped, int points, Action? onClosed = null) =>
        UIManager.Instance.Show<UIFishFailedView>(view => view.result = (isSnapped, points), onClosed);

    public UIFishFailedView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(UIFishReliveView.LineSnapped)
        {
            Size = new(900, 1250),
            Content =
            [
                pointsRow = new Stack
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 452), Gap = 16,
                    Children =
                    [
                        new Image(Things.SpriteOf("fishpoint")) { Size = new(110) },
                        score = new Label("", TextStyles.Golden with { Size = 84 }) { IsCounter = true },
                    ],
                },
                reason = new TextI18N(UIFishReliveView.LetGoOfAngryFish, TextStyles.OnPanel with { Size = 46 })
                {
                    Anchor = Anchor.Bottom, Size = new(760, 140), Offset = new(0, 296), SmallestSize = 30,
                },
                new TextButton(TextId.Continue, OnCloseClick)
                {
                    ReactsToEscape = true, Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 110),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // Chooses title and advice by the same rule as UIFishReliveView, so the player reads the
        // same reason in both views.
        panel.Title.SetText(result.IsSnapped ? UIFishReliveView.LineSnapped : UIFishReliveView.GotAway);
        reason.SetText(result.IsSnapped ? UIFishReliveView.LetGoOfAngryFish : UIFishReliveView.HoldTiredFish);
        // GiveUp returns 0 if the area has no junk, or if the junk is worth less than one point,
        // as it rounds down: 0.8 points become 0. The row is hidden then, instead of showing +0.
        pointsRow.Active = result.Points > 0;
        score.Text = $"+{result.Points}";
        // The scene is made here and not in the constructor, because the junk depends on the area
        // of the current cast. Without junk, the scene has no figures.
        panel.Scene = new("pond", groundDistance: 520) { Figures = FishModel.Instance.Junk is { } junk ? [PopUpScene.Figure(junk.Icon, 430)] : [] };
    }
}

/// <summary>Shows a better rod that the player has unlocked or bought.</summary>
public sealed class UIFishRewardView : UIPopUp
{
    const string NewRod = "ID36037", WillowRod = "ID20537", WillowRodText = "ID20538";

    /// <summary>
    /// Ordered by rod number, with rod 1 at index 0. There has to be a picture for each rod up to
    /// FishModel.BestRod.
    /// </summary>
    internal static readonly string[] RodPictures = ["rod_willow", "rod_bamboo", "epicrod"];

    readonly RectNode picture;
    readonly TextI18N name, text;
    int rod = 1;

    protected override bool ReplaysEntrance => true;

    /// <summary>
    /// The rod has to be from 1 to 3, because Refresh uses it as an index into RodPictures.
    /// </summary>
    public static void OnShow(int rod, Action? onClosed = null) => UIManager.Instance.Show<UIFishRewardView>(view => view.rod = rod, onClosed);

    public UIFishRewardView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(NewRod)
        {
            Scene = new("pond", groundDistance: 620, hasShadow: false), Size = new(920, 1310),
            Content =
            [
                new Image(EffectSprites.Rays) { Anchor = Anchor.Top, Offset = new(0, -250), Size = new(1000), Tint = new(1, 0.96f, 0.7f, 0.6f) }.Repeat(Reactions.Turn),
                picture = new RectNode("picture") { Anchor = Anchor.Top, Offset = new(0, -250) },
                name = new TextI18N(WillowRod, TextStyles.OnScene with { Size = 72 })
                {
                    Anchor = Anchor.Bottom, Size = new(800, 96), Offset = new(0, 456), Wrap = false, SmallestSize = 40,
                },
                text = new TextI18N(WillowRodText, TextStyles.OnPanel with { Size = 46 })
                {
                    Anchor = Anchor.Bottom, Size = new(780, 150), Offset = new(0, 316), SmallestSize = 30,
                },
                new TextButton(TextId.Continue, OnCloseClick)
                {
                    ReactsToEscape = true, Anchor = Anchor.Bottom, Size = new(540, 170), Offset = new(0, 116),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // Rod numbers start at 1 and indexes at 0, so rod 3 gets the picture at index 2.
        picture.Children = [new Image(Things.LargeSpriteOf(RodPictures[rod - 1])) { Size = new(560) }.Repeat(Reactions.SlowPulse)];
        // RodRow finds the row by the rod's item id. If there is none, both texts stay as they
        // are, which at first means those of the willow rod.
        if (FishModel.RodRow(rod) is { } row)
        {
            name.SetText(row.ItemName);
            text.SetText(row.ItemDesc);
        }
        SoundManager.Instance.PlaySound("common_reward.mp3");
    }
}
