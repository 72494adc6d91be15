namespace Tumbletray.Game;

public sealed partial class UIHiddenTempltView // alias UIHiddenTempleView
{
    [PictureScene("temple")]
    static void Picture(Host host) => Show(host, boards: 0, digs: 5);

    [PictureScene("temple-third")]
    static void ThirdBoard(Host host) => Show(host, boards: 2, digs: 14);

    [PictureScene("temple-last")]
    static void LastBoard(Host host) => Show(host, boards: 4, digs: 40);

    [PictureScene("temple-done")]
    static void Done(Host host) => Show(host, boards: 5, digs: 0);

    [PictureScene("temple-guide")]
    static void Guided(Host host) => Open(host, static () => { });

    [PictureScene("temple-gate")]
    static void Gate(Host host) => Open(host, static () =>
    {
        Temple.MarkTutorialAsSeen();
        Temple.Data.Pickaxes = 30;
        GameController.Instance.After(0.5f, () =>
        {
            var view = UIManager.Instance.GetView<UIHiddenTempleView>()!;
            int side = HiddenTempleModel.ShowNum[0];
            for (int tile = 0; tile < side * side; tile++) view.Dig(tile);
        });
    });

    /// <summary>Pickaxes from a won level fly to the event's button.</summary>
    [PictureScene("temple-hall")]
    static void Hall(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_hiddenTemple, static () =>
    {
        Temple.QueueIntroduction(new());
        _ = ((ILevelObserver)Temple).LevelWon();
        HallScenes.OpenQuietHall();
    });

    [PictureScene("temple-summary")]
    static void Summary(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_hiddenTemple, static () =>
    {
        Temple.QueueIntroduction(new());
        UIBeforeLevel.OnShow();
    });

    [PictureScene("temple-help")]
    static void Help(Host host) => Open(host, static () =>
    {
        Temple.MarkTutorialAsSeen();
        GameController.Instance.After(0.2f, ShowHelp);
    });

    /// <param name="boards">The number of completed boards.</param>
    /// <param name="digs">The number of digs on the next board.</param>
    static void Show(Host host, int boards, int digs) => Open(host, () =>
    {
        Temple.MarkTutorialAsSeen();
        Temple.Data.Pickaxes = 500;
        // The largest board has 64 tiles. On smaller ones, digging at a tile that doesn't exist changes nothing.
        for (int tile = 0; Temple.Data.OpenLevel < boards; tile = (tile + 1) % 64) Temple.Dig(tile);
        for (int i = 0; i < digs; i++)
        {
            // Digs like a player: every other dig uncovers more of a gem that is partly visible, but never the last of its tiles.
            // The other digs are scattered over the board.
            int side = HiddenTempleModel.ShowNum[boards], scatteredTile = i * 3 % 49 + i / 17;
            var visibleGem = Temple.Gems.FirstOrDefault(gem => gem.Tiles(side).Any(Temple.IsDugUp) && gem.Tiles(side).Count(IsCovered) > 1);
            Temple.Dig(i % 2 == 0 && visibleGem is not null ? visibleGem.Tiles(side).First(IsCovered) : scatteredTile);
        }
        Temple.Data.Pickaxes = 12;

        static bool IsCovered(int tile) => !Temple.IsDugUp(tile);
    });

    static void Open(Host host, Action prepare) => EventScenes.StartGame(host, ScheduleNode.ps_hiddenTemple, () =>
    {
        Temple.QueueIntroduction(new());
        prepare();
        OnShow();
    });
}
