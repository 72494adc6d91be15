/*
 * Sells the team packs on a page of their own. The constructor lays out the camp, a bubble of text
 * and an empty stack, which Refresh fills with new rows for the slots of the running offer.
 * TeamOfferModel handles the purchase and calls back once the player has closed the rewards.
 */
namespace Tumbletray.Game;

/// <summary>The page of the three team packs, with the team's camp above them.</summary>
public sealed partial class UIGiftOfferView : UIPage
{
    /// <summary>The distance in units from the top of the page to the lower edge of the camp.</summary>
    const float CampBottom = 960;

    const string TeamGetsLivesToo = "ID31815";

    readonly CampScenery camp = new();
    readonly Stack packRows;

    static TeamOfferModel TeamOffer => TeamOfferModel.Instance;

    internal IReadOnlyList<OfferRow> Rows => [.. packRows.Children.OfType<OfferRow>()];

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGiftOfferView>(onClosed: onClosed);

    public UIGiftOfferView() : base("team", 0x3CA85A, TextId.TeamGifts, static () => TeamOfferModel.SecondsLeft, hasCounters: true)
    {
        camp.Arrange(CampBottom);
        Content =
        [
            camp,
            new Image(Skins.Bubble)
            {
                Anchor = Anchor.Top, Offset = new(0, -CampBottom - 30), Size = new(900, 150),
                Children = [new TextI18N(TeamGetsLivesToo, TextStyles.OnPanel with { Size = 48 }) { Inset = new(30, 12, 30, 20), SmallestSize = 30 }],
            },
            packRows = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -CampBottom - 174), Vertical = true, Gap = 36 },
        ];
    }

    protected override void Refresh()
    {
        Statistics.ShopOpened(StatisticsSubject.storeNode_store);
        camp.Show(GuildClient.Instance.GetMyGuild() is { } team ? TeamData.Of(team) : null);
        // SlotCount is 0 while no offer runs, which leaves the stack empty.
        packRows.Children = [.. Enumerable.Range(0, TeamOfferModel.SlotCount).Select(CreateRow)];
    }

    OfferRow CreateRow(int slot)
    {
        var row = TeamOfferModel.CreateRow(slot, onRewardsSeen: () =>
        {
            // Refresh replaces all rows, so the stamp has to be played afterwards, on the new row
            // found by its slot. If the offer ended in the meantime there is no such row, and
            // nothing is stamped.
            Refresh();
            Rows.ElementAtOrDefault(slot)?.PlayStamp();
        });
        string? badgeId = slot == 0 ? TextId.BestValue : null;
        row.Show(TeamOfferModel.RewardsOf(slot), TeamOfferModel.PriceOf(slot), TeamOffer.StateOf(slot), badgeId);
        return row;
    }
}
