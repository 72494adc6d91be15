namespace Tumbletray.Game;

public sealed partial class UIHallView
{
    [PictureScene("hall")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var player = UserModel.Instance;
        player.OnAddCurrency(240, RewardType.RewardType_Coin, ResChangeType.GM);
        player.OnAddCurrency(7, RewardType.RewardType_Star, ResChangeType.GM);
        // With a life missing, the top bar shows the countdown to the next one.
        player.OnTryCostCurrency(1, RewardType.RewardType_Power, ResChangeType.GM);
        HomeClothModel.Instance.StartWithoutIntroduction();
        player.SetLevel(12, () => OnShow());
    }
}
