namespace Tumbletray.Game;

public sealed partial class UIPassLevel // alias UILevelWonView
{
    [PictureScene("win")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 17, () => OnShow(new(HasLife: true, Stars: 1)));

    /// <summary>The player returns to the hall with a star. No events run, so nothing else opens there.</summary>
    [PictureScene("win-hall")]
    static void HallPicture(Host host) => LevelScenes.ShowOverLevel(host, level: 17, () =>
    {
        ScheduleTable.Instance.SetEntries([]);
        UserModel.Instance.AddCurrency(1, ItemType.Star, ChangeReason.PassLevel);
        OnShow(new(HasLife: true, Stars: 1));
        UIManager.Instance.GetView<UILevelWonView>()!.OnContinueTapped();
    });
}
