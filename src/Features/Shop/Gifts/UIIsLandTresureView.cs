/*
 * Shows the island's packs as a path up to a chest. Refresh rebuilds the rows, the progress bar
 * and the claim button from the step saved in OfferModel, and runs again after each purchase. The
 * claim button and the page's closing share OnCloseClick, so an earned chest is granted whichever
 * of them the player uses.
 */
namespace Tumbletray.Game;

/// <summary>The treasure island. Its packs are bought one after another, and buying them all earns the chest on the island.</summary>
public sealed partial class UIIsLandTresureView : UIPage
{
    const string IslandTreasure = "ID31812", BuyAllPacks = "ID31813";

    readonly Stack packRows;
    readonly Image chestPicture;
    readonly Label coins;
    readonly ProgressBar progress;
    readonly Button claimButton;
    /// <summary>
    /// True from the granting of the chest until the next Refresh. Further taps on close are
    /// ignored meanwhile, because Close runs only when the reward has landed.
    /// </summary>
    bool isLeaving;

    static OfferModel Offers => OfferModel.Instance;

    /// <summary>The rows of the packs, in the order in which they are bought.</summary>
    internal IReadOnlyList<OfferRow> Rows => [.. packRows.Children.OfType<OfferRow>().Reverse()];

    /// <summary>
    /// Calls onClosed at once if the island isn't open, so that a queue waiting for this page, such
    /// as the one in the hall, still moves on.
    /// </summary>
    public static void OnShow(Action? onClosed = null)
    {
        if (Offers.IsIslandOpen) UIManager.Instance.Show<UIIsLandTresureView>(onClosed: onClosed);
        else onClosed?.Invoke();
    }

    public UIIsLandTresureView() : base("island", 0x1EA4C8, IslandTreasure, static () => Offers.IslandSecondsLeft, hasCounters: true)
    {
        Content =
        [
            new Image(EffectSprites.Glow)
            {
                Offset = TreasureIsle.TreasurePosition + new Vector2(0, 120), Size = new(760, 620), Tint = new(1, 0.95f, 0.6f, 0.9f),
            }.Repeat(Reactions.Beat),
            chestPicture = new Image
            {
                Sprite = Things.LargeSpriteOf("chest_gold"), Size = new(330), Pivot = new(0.5f, 0), Offset = TreasureIsle.TreasurePosition + new Vector2(0, 14),
            },
            new Stack
            {
                Offset = TreasureIsle.TreasurePosition + new Vector2(0, -46), Gap = 10,
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("coins"), Size = new(130) },
                    coins = new Label("", TextStyles.OnOrange with { Size = 92, Fill = 0xFFF7B8, FillBottom = 0xFFC02E }),
                ],
            },
            progress = new ProgressBar { Size = new(460, 66), Offset = TreasureIsle.TreasurePosition - new Vector2(0, 146) },
            new TextI18N(BuyAllPacks, TextStyles.OnScene with { Size = 44 })
            {
                Offset = TreasureIsle.TreasurePosition - new Vector2(0, 216), Size = new(940, 64), SmallestSize = 28,
            },
            packRows = new Stack { Pivot = new(0.5f, 1), Offset = TreasureIsle.TreasurePosition - new Vector2(0, 266), Vertical = true, Gap = 20 },
            claimButton = new TextButton(TextId.Claim, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 150) },
        ];
    }

    protected override void Refresh()
    {
        Statistics.ShopOpened(StatisticsSubject.storeNode_store);
        // Besides saving that the offer was seen today, this stops the island from opening by
        // itself again until the game is restarted. Repeating it after a purchase is harmless, as
        // StartTime is set only once.
        Offers.MarkOfferAsOpened();
        isLeaving = false;
        chestPicture.Alpha = 1;
        coins.Text = I18N.FormatNumber(Consts.IsLandGiftRewardCoins);
        var packs = Offers.IslandPacks;
        int next = Offers.IslandStep;
        // The first pack is at the bottom, so that the path leads up to the island.
        packRows.Children = [.. packs.Select(CreateRow).Reverse()];
        progress.Show(next, packs.Length);
        claimButton.Active = next >= packs.Length;

        OfferRow CreateRow(GiftConfigDB pack, int index)
        {
            var row = new OfferRow(() => Buy(index)) { IsLargeForSale = true };
            // With one pack bought, next is 1: pack 0 is taken, pack 1 is for sale and pack 2 is
            // locked. TryBuyIsland keeps the same order and refuses any index but the next.
            var state = OfferState.Locked;
            if (index < next) state = OfferState.Taken;
            else if (index == next) state = OfferState.ForSale;
            row.Show(pack.PropsClass, Checkout.FormatPrice(pack.NewPrice), state);
            return row;
        }
    }

    void Buy(int index)
    {
        // The island can run out while its page is open, so this is checked again on each tap.
        if (!Offers.IsIslandOpen) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        else if (Offers.TryBuyIsland(index) is { } rewards)
            UIRewardBoxView.OnShow(rewards, () =>
            {
                // The rows are created anew here, so the bought one is looked up again. Rows
                // undoes the reversed order of the stack, which makes the pack's index fit.
                Refresh();
                Rows.ElementAtOrDefault(index)?.PlayStamp();
            }, chest: UIRewardBoxView.ChestNumberOf("chest_gold"));
    }

    /// <summary>Claims the chest if it is earned, then closes the page.</summary>
    public override void OnCloseClick()
    {
        if (isLeaving) return;
        // Null means that packs are still missing, or that the chest was granted before or the
        // island is no longer the current offer. Otherwise the grant is already saved at this
        // point, and the flight that follows only shows it.
        if (Offers.GrantIslandChest() is not { } chest)
        {
            Close();
            return;
        }
        isLeaving = true;
        claimButton.Active = false;
        RewardAnimator.Instance.FlyFromPicture(chest, chestPicture, onLanded: Close);
    }
}
