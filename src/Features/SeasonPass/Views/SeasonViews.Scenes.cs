/*
 * Stages the pop-up for a new season, the same pop-up for a finished one, and the help, each over
 * a hall with a running season.
 */
namespace Tumbletray.Game;

public sealed partial class UIGatePassContinue // alias UINewSeasonView
{
    [PictureScene("pass-begins")]
    static void Picture(Host host)
    {
        UISeasonPassView.StartSeasonInHall(host);
        OnShow(result: null, () => { });
    }

    [PictureScene("pass-over")]
    static void Over(Host host)
    {
        UISeasonPassView.StartSeasonInHall(host);
        var rewards = RewardFlight.AnimationOnly([new(ItemId.Coin, 800), new(ItemId.Magnet, 3)]);
        // A result that isn't null selects the claim layout, whose preview draws on both lists:
        // 400 coins from the box, then 800 coins and 3 magnets.
        OnShow(new(rewards, Box: RewardFlight.AnimationOnly([new(ItemId.Coin, 400)])), () => { });
    }
}

public sealed partial class UIGatePassDetail
{
    [PictureScene("pass-help")]
    static void Picture(Host host)
    {
        UISeasonPassView.StartSeasonInHall(host);
        OnShow();
    }
}
