namespace Tumbletray.Game;

public sealed partial class UITeamBattleView
{
    [PictureScene("team-battle")]
    static void Picture(Host host) => Show(host, isOver: false);

    [PictureScene("team-battle-over")]
    static void Over(Host host) => Show(host, isOver: true);

    static void Show(Host host, bool isOver) => EventScenes.StartGame(host, ScheduleNode.ps_teamBattle, () =>
    {
        Battle.MarkAsIntroduced();
        Battle.TeamRoom.FillWithSamples(points: 19);
        OnShow();
        if (!isOver) return;
        GameTime.Move(TimeSpan.FromDays(3));
        // The sample room has no result in the service, so the scene sets the look of the settled page.
        var view = UIManager.Instance.GetView<UITeamBattleView>()!;
        view.IsRoundOver = true;
        view.GrantedRewards = RewardFlight.AnimationOnly([new(ItemId.Coin, 4000)]);
        view.Show();
        view.playButton.UpdateText();
    });
}
