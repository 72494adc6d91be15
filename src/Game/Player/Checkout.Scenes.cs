/*
 * Stages the question before the first purchase over the hall, with a purchase that does nothing.
 */
namespace Tumbletray.Game;

static partial class Checkout
{
    [PictureScene("first-purchase")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        ConfirmFirstPurchase(static () => { });
    }
}
