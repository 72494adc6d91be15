/*
 * Lists the packs as rows and sells them. Refresh marks the packs as seen and calls ShowPacks,
 * which has CreateRow build a row for each pack. A tap on a row's button runs its own Buy, and the
 * purchase callback rebuilds the rows before it shows the rewards.
 */
namespace Tumbletray.Game;

/// <summary>The shop of the octopus, with three packs that are bought with money.</summary>
public sealed partial class UIAblyssalGiftView : UIPage
{
    const string DiversPacks = "ID1144", PacksLeft = "ID1140";

    readonly Stack rows;

    static AblyssalGiftModel Shop => AblyssalGiftModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIAblyssalGiftView>(onClosed: onClosed);

    public UIAblyssalGiftView() : base("abyssal", 0x1A9CC0, DiversPacks, static () => AblyssalGiftModel.SecondsLeft) => Content =
    [
        new Image { Sprite = Things.LargeSpriteOf("abyss_octopus_thief"), Size = new(620), Offset = new(0, 400) }.Wander(x: 0, y: 8, seconds: 1.4f),
        rows = new Stack { Pivot = new(0.5f, 1), Offset = new(0, 130), Vertical = true, Gap = 30 },
    ];

    protected override void Refresh()
    {
        // Tells the schedule that the player has seen the packs.
        Schedule.Instance.CountAsSeen(AblyssalGiftModel.Node);
        ShowPacks();
    }

    /// <summary>
    /// The position in Packs goes along as the index, and the shop model is asked about a pack by
    /// that index alone, so the sequence must not be filtered or reordered here.
    /// </summary>
    void ShowPacks() => rows.Children = [.. AblyssalGiftModel.Packs.Select(CreateRow)];

    OfferRow CreateRow(ScheduleOccurrence pack, int index)
    {
        var row = new OfferRow(Buy) { Columns = 4 };
        row.Show(pack.Rewards, pack.Price, Shop.IsCanBuy(index) ? OfferState.ForSale : OfferState.Taken);
        // A count of zero or less adds no text. Otherwise the row grows by 30 and the button moves
        // up by 24 to make room for the text.
        if (Shop.RemainingOf(index) is > 0 and var remaining)
        {
            row.Size += new Vector2(0, 30);
            row.BuyButton.Offset += new Vector2(0, 24);
            row.Add(new TextI18N(PacksLeft, TextStyles.OnPanel with { Size = 36 }, remaining)
            {
                Anchor = Anchor.BottomRight, Offset = new(-179, 50), Size = new(290, 48), Wrap = false, SmallestSize = 28,
            });
        }
        return row;

        void Buy()
        {
            // Checked at the tap, because the event can end while the rows are on screen.
            if (!AblyssalGiftModel.IsShowGiftIcon()) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
            else Shop.Buy(index, rewards =>
            {
                ShowPacks();
                UIRewardsView.OnShow(rewards);
            });
        }
    }
}
