/*
 * Sets up two pictures of the team offer: its own page and its shelf in the shop. Both call Begin
 * first, which moves the days on until the schedule has packs.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game;

public sealed partial class UIGiftOfferView
{
    [PictureScene("team-gifts")]
    static void Picture(Host host)
    {
        Begin(host);
        GuildClient.Instance.FillWithSamples(HallTeam.SampleTeams[0]);
        OnShow();
    }

    [PictureScene("shop-team-gifts")]
    static void ShopShelf(Host host)
    {
        Begin(host);
        // IsShownInHall needs this flag, a team and an unbought slot. Slots 0 and 1 are still free
        // here.
        TeamOffer.Data.IsUnlock = true;
        // Only members of a team see this shelf.
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_PRESIDENT);
        UIShopview.OnShow();
        new Driver(host).RunSeconds(1);
        UIManager.Instance.GetView<UIShopview>()!.Shop.ScrollToPack(ShopGiftOffer.Id);
    }

    static void Begin(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(50);
        EventScenes.SkipDaysUntil(maxDays: 15, static () => TeamOfferModel.SlotCount > 0);
        // The last of the three packs is bought.
        TeamOffer.Data.BuyStr = "2";
    }
}
