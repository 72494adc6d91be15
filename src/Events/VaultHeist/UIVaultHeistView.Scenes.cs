namespace Tumbletray.Game;

public sealed partial class UIVaultHeistView
{
    [PictureScene("heist")]
    static void Picture(Host host) => Show(host, static () => { });

    [PictureScene("heist-team")]
    static void TeamPicture(Host host) => Show(host, static () => UIManager.Instance.GetUIPanle<UIVaultHeistView>()!.ShowList(isShown: true));

    [PictureScene("heist-lesson")]
    static void Tutorial(Host host) => Show(host, static () =>
    {
        GuideModel.Instance.Data.GuideList.Remove(TutorialId);
        OnShow();
    });

    [PictureScene("heist-over")]
    static void Over(Host host) => Show(host, static () =>
    {
        var view = UIManager.Instance.GetUIPanle<UIVaultHeistView>()!;
        view.isFinish = true;
        view.ShowTasks();
        view.Show();
    });

    [PictureScene("heist-left")]
    static void Left(Host host) => Show(host, static () =>
    {
        ((ITeamEvent)Heist).LeaveTeamChange(isLeave: true);
        OnShow();
    });

    static void Show(Host host, Action then) => EventScenes.StartGame(host, KXCOPSNode.ps_teamHeist, () =>
    {
        // New tasks come when the event has exactly one or two days left. Move past that moment, so that the sample tasks stay.
        GameTime.Move(TimeSpan.FromSeconds(5));
        Heist.MarkAsIntroduced();
        Heist.RefData();
        Heist.TeamRoom.FillWithSamples(points: 31);
        Heist.Data.OpenTeamLv = 5;
        Heist.Data.AwardLimit = 20;
        Heist.Data.TaskAwardGet = "0,";
        Heist.Data.CollectActNum = [3, 2, 11];
        Heist.Data.TaskListId = [101, 202, 301];
        OnShow();
        then();
    });
}
