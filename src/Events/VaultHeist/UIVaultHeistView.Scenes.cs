namespace Tumbletray.Game;

public sealed partial class UIVaultHeistView
{
    [PictureScene("heist")]
    static void Picture(Host host) => OpenSample(host, static () => { });

    [PictureScene("heist-team")]
    static void TeamPicture(Host host) => OpenSample(host, static () => UIManager.Instance.GetView<UIVaultHeistView>()!.ShowList(isShown: true));

    [PictureScene("heist-lesson")]
    static void Tutorial(Host host) => OpenSample(host, static () =>
    {
        TutorialModel.Instance.Data.GuideList.Remove(TutorialId);
        OnShow();
    });

    [PictureScene("heist-over")]
    static void Over(Host host) => OpenSample(host, static () =>
    {
        var view = UIManager.Instance.GetView<UIVaultHeistView>()!;
        view.isRoundOver = true;
        view.ShowTasks();
        view.Show();
    });

    [PictureScene("heist-left")]
    static void Left(Host host) => OpenSample(host, static () =>
    {
        ((ITeamEvent)Heist).OnTeamChanged(hasLeft: true);
        OnShow();
    });

    /// <summary>Opens the page in a round that has been going on for a while.</summary>
    static void OpenSample(Host host, Action then) => EventScenes.StartGame(host, ScheduleNode.ps_teamHeist, () =>
    {
        // New tasks come when the event has exactly one or two days left. Move past that moment, so that the sample tasks stay.
        GameTime.Move(TimeSpan.FromSeconds(5));
        Heist.BeginRound();
        Heist.TeamRoom.FillWithSamples(points: 31);
        Heist.Data.OpenTeamLv = 5;
        Heist.Data.AwardLimit = 20;
        Heist.Data.TaskAwardGet = "0,";
        Heist.Data.TaskProgress = [3, 2, 11];
        Heist.Data.TaskListId = [101, 202, 301];
        OnShow();
        then();
    });
}
