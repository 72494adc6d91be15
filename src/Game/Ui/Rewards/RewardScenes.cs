namespace Tumbletray.Game;

/// <summary>Rewards on their way from being earned to being counted. Take several pictures in a row to see them move.</summary>
static class RewardScenes
{
    static readonly List<ItemAmount> samples =
    [
        new(ItemId.Coin, 500), new(ItemId.Magnet, 3), new(ItemId.UnlimitedLives, 7200), new(ItemId.DoubleCrowns, 3600), new(ItemId.Undo, 2),
        new(ItemId.Lightning, 1), new(ItemId.Life, 1), new(ItemId.UnlimitedClock, 5400),
    ];

    /// <summary>Opens the hall of a player at level 12.</summary>
    static void InHall(Host host, Action then)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(12, () => UIHallView.OnShow(then));
    }

    static void ShowResult(Host host, int count) => InHall(host, () => UIRewardsView.OnShow([.. samples.Take(count)], ChangeReason.GM));

    [PictureScene("reward-1")]
    static void One(Host host) => ShowResult(host, count: 1);

    [PictureScene("reward-2")]
    static void Two(Host host) => ShowResult(host, count: 2);

    [PictureScene("reward-3")]
    static void Three(Host host) => ShowResult(host, count: 3);

    [PictureScene("reward-5")]
    static void Five(Host host) => ShowResult(host, count: 5);

    [PictureScene("reward-8")]
    static void Eight(Host host) => ShowResult(host, count: 8);

    /// <summary>Thirty rewards of eight kinds, added up by kind, as after claiming several mails at once.</summary>
    [PictureScene("reward-30")]
    static void Thirty(Host host) => InHall(host, () =>
    {
        var mailRewards = Enumerable.Repeat(samples, 4).SelectMany(static rewards => rewards).Take(30);
        UIRewardsView.OnShow(ItemAmount.AddUp(mailRewards), ChangeReason.GM);
    });

    [PictureScene("reward-fly")]
    static void Fly(Host host)
    {
        ShowResult(host, count: 8);
        GameController.Instance.After(2, () => UIManager.Instance.GetView<UIRewardsView>()!.OnCloseClick());
    }

    [PictureScene("chest")]
    static void Chest(Host host) => InHall(host, () => UIRewardBoxView.OnShow([.. samples.Take(5)], ChangeReason.GM));

    [PictureScene("chest-open")]
    static void Opened(Host host) => InHall(host, () =>
    {
        UIRewardBoxView.OnShow(samples, ChangeReason.GM, chest: UIRewardBoxView.ChestNumberOf("chest_purple"));
        GameController.Instance.Run(OpenChest());

        static IEnumerator<Wait> OpenChest()
        {
            yield return Wait.Frame;
            yield return PendingViews.AllReady;
            yield return 1;
            UIManager.Instance.GetView<UIRewardBoxView>()!.OnCloseClick();
        }
    });

    /// <summary>The page has no top bar, so the rewards bring their own. Boosters fly to the bottom of the screen.</summary>
    [PictureScene("reward-page")]
    static void OnPage(Host host) => InHall(host, () =>
    {
        UIMailView.OnShow();
        GameController.Instance.After(0.5f, () => UIRewardsView.OnShow([.. samples.Take(5)], ChangeReason.GM));
        GameController.Instance.After(2.5f, () => UIManager.Instance.GetView<UIRewardsView>()!.OnCloseClick());
    });
}
