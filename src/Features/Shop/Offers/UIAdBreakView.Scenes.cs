namespace Tumbletray.Game;

public sealed partial class UIResultAdTipsView // alias UIAdBreakView
{
    [PictureScene("film-coins")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // The removal of ads isn't offered on the player's first day.
        PlayerHistory.Instance.DaysPlayed = 2;
        UserModel.Instance.SetLevel(40);
        Schedule.Instance.RefreshSchedule();
        UIManager.Instance.Show<UIAdBreakView>();
        var view = UIManager.Instance.GetView<UIAdBreakView>()!;
        // Stops the countdown to the ad.
        view.StopRoutines();
        view.Show(isAdOver: true);
    }
}
