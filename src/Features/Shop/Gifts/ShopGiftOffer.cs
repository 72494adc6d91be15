/*
 * Shows the team packs in the shop as pages that the player turns. The constructor builds three
 * rows once, and Init fills as many of them as the running offer has slots, with rewards, price
 * and state from TeamOfferModel. A purchase raises ShopGiftOfferUpdate, which the shelf passes on
 * as BuyToUpdateShop with its own Id.
 */
namespace Tumbletray.Game;

/// <summary>The three team packs as a shelf of the shop, one per page.</summary>
sealed class ShopGiftOffer : ShopShelf
{
    public const string Id = "GiftOffer";

    readonly OfferRow[] packRows;
    readonly PageView pageView;

    public ShopGiftOffer()
    {
        packRows = [.. Enumerable.Range(0, 3).Select(slot => TeamOfferModel.CreateRow(slot, onRewardsSeen: static () => { }, isLargeForSale: true))];
        Children =
        [
            pageView = new PageView
            {
                Inset = new(0, 80, 0, 100), Pages = [.. packRows.Select(static row => new RectNode { Children = [row] })], TurnThreshold = 1 / 8f,
            },
            new PageArrows(pageView) { Anchor = Anchor.BottomStretch, Size = new(-40, 316), Offset = new(0, 222) },
            CreateRibbon(Accent.Of(0x3CA85A), TextId.TeamGifts, x: -150),
            new CountdownClock(static () => TeamOfferModel.SecondsLeft) { Anchor = Anchor.TopRight, Offset = new(-130, -48) },
        ];
        // Makes the shop refresh this shelf after a purchase.
        this.Listen(EventEnum.ShopGiftOfferUpdate, static () => EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, Id));
    }

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        for (int slot = 0; slot < Math.Min(packRows.Length, TeamOfferModel.SlotCount); slot++)
            packRows[slot].Show(TeamOfferModel.RewardsOf(slot), TeamOfferModel.PriceOf(slot), TeamOfferModel.Instance.StateOf(slot));
        // Opens the first pack still for sale: with "0" in BuyStr that is page 1. FindUnboughtSlot
        // returns -1 if none is left, which Max turns into page 0.
        pageView.JumpTo(Math.Max(TeamOfferModel.Instance.FindUnboughtSlot(), 0));
    }
}
