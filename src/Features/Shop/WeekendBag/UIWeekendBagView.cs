/*
 * Sells the weekend's bag in a gift pack pop-up: Refresh shows the contents and price of the
 * model's current bag, and Buy hands the rewards to the reward view, with Close as its callback.
 */
namespace Tumbletray.Game;

public sealed partial class UIWeekendBagView()
    : UIGiftPackView(titleId: WeekendBag, thing: "picnicbasket", textId: LovelyWeekend, static () => WeekendBagModel.SecondsLeft)
{
    const string WeekendBag = "ID33750", LovelyWeekend = "ID1026";

    public static void OnShow(Action? onClosed = null)
    {
        // Comes before Show, because it can change which bag Refresh reads.
        WeekendBagModel.Instance.ViewOpenTime();
        UIManager.Instance.Show<UIWeekendBagView>(onClosed: onClosed);
    }

    protected override void Refresh()
    {
        if (WeekendBagModel.Instance.Bag is { } bag) Show(bag.PropsClass, bag.NewPrice);
    }

    protected override void Buy()
    {
        if (WeekendBagModel.Instance.Buy() is { } rewards) UIRewardBoxView.OnShow(rewards, Close);
    }
}
