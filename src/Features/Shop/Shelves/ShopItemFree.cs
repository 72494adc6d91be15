/*
 * Shows the steps of the coin ladder as a row of cells, with one place below them for either the
 * free button or the video button. Both buttons lead to PayForStep, which gets Collect as its
 * callback; Collect takes the coins and lets them fly from the cell of that step. While they fly,
 * areCoinsFlying blocks taps and updates. On landing, the cells are refreshed, or the shop is told
 * that the ladder is finished.
 */
namespace Tumbletray.Game;

/// <summary>The coin ladder: a free gift each day, then more coins for watching videos.</summary>
sealed class ShopItemFree : ShopShelf
{
    /// <summary>
    /// ShopController starts the yellow section before the pack with this ID, and ShopModel uses it
    /// to reset the daily count and to decide whether the shelf is shown.
    /// </summary>
    public const string Id = "F001";

    const string FreeCoins = "ID20111";

    /// <summary>
    /// Indexed by step, counted from 0, so that Collect finds the cell from which the coins fly.
    /// </summary>
    readonly StepCell[] stepCells;

    /// <summary>Whether coins are flying. Taps on the buttons are ignored meanwhile.</summary>
    bool areCoinsFlying;

    static CoinLadderModel Ladder => CoinLadderModel.Instance;

    internal Button FreeButton { get; }

    internal Button AdButton { get; }

    public ShopItemFree() => Children =
    [
        CreateShopCounter(118),
        new Stack
        {
            Anchor = Anchor.Bottom, Offset = new(0, 214), Gap = 18,
            Children = stepCells = [.. Enumerable.Range(0, CoinLadderModel.StepCount).Select(static step => new StepCell(step))],
        },
        FreeButton = new TextButton(TextId.Free, OnButtonTapped) { Anchor = Anchor.Bottom, Offset = new(0, 58), Size = new(440, 132) },
        AdButton = new GameButton(Skins.PurpleButton, OnButtonTapped)
        {
            Anchor = Anchor.Bottom, Offset = new(0, 58), Size = new(440, 132),
            Children =
            [
                new Image { Sprite = Things.SpriteOf("video"), Anchor = Anchor.Left, Size = new(96), Offset = new(74, 8) },
                new TextI18N(TextId.Watch, TextStyles.OnPurple with { Size = 56 }) { Inset = new(130, 8, 36, 26), Wrap = false },
            ],
        },
        CreateRibbon(Accent.Of(0x3CB85A), FreeCoins),
    ];

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        // An update skipped during a flight isn't lost, because landing calls UpdateSteps or makes
        // the shop update.
        if (!areCoinsFlying) UpdateSteps();
    }

    void UpdateSteps()
    {
        int step = Ladder.Step;
        foreach (var cell in stepCells) cell.Show(nextStep: step);
        FreeButton.Active = step == 0;
        AdButton.Active = Ladder.CostsVideo;
    }

    void OnButtonTapped()
    {
        if (!areCoinsFlying) Ladder.PayForStep(Collect);
    }

    void Collect()
    {
        // Read before Ladder.Collect, which may move the ladder on; the coins must leave the cell
        // of the step just paid for.
        int step = Ladder.Step;
        if (Ladder.Collect() is not { } flight) return;
        areCoinsFlying = true;
        RewardAnimator.Instance.FlyFromPicture(flight, stepCells[step].Coin, onLanded: () =>
        {
            // Cleared before the event goes out, because Init does nothing while this is set.
            areCoinsFlying = false;
            // After the last step, the shop removes this shelf.
            bool hasStepsLeft = Ladder.HasStepsLeft();
            if (hasStepsLeft) UpdateSteps();
            else EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, Id);
        });
    }

    sealed class StepCell : Image
    {
        readonly int step;
        readonly Image tick, glow;
        readonly Label amount;

        public StepCell(int step)
        {
            this.step = step;
            Size = new(182, 204);
            Children =
            [
                glow = new Image(EffectSprites.Glow) { Offset = new(0, 22), Size = new(230), Tint = new(1, 0.9f, 0.4f, 1) }.Repeat(Reactions.Beat),
                Coin = new Image { Sprite = Things.SpriteOf(step == CoinLadderModel.StepCount - 1 ? "coins" : "coin"), Size = new(114), Offset = new(0, 24) },
                amount = new Label("", TextStyles.OnOrange with { Size = 48 }) { Offset = new(0, -52) },
                tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(96), Offset = new(0, 24), PreloadsWhileInactive = true },
            ];
        }

        public Image Coin { get; }

        /// <summary>
        /// With nextStep 2, cells 0 and 1 are ticked and faded, cell 2 is gold and glows, and later
        /// cells stay blue.
        /// </summary>
        public void Show(int nextStep)
        {
            bool isTaken = step < nextStep;
            bool isNext = step == nextStep;
            if (isTaken) Sprite = Skins.Card;
            else Sprite = isNext ? Skins.GoldRow : Skins.BlueCard;
            amount.Text = I18N.FormatNumber(Ladder.CoinsOf(step));
            tick.Active = isTaken;
            glow.Active = isNext;
            Coin.Alpha = isTaken ? 0.35f : 1;
        }
    }
}
