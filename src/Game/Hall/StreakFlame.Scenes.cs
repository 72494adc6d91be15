namespace Tumbletray.Game;

sealed partial class WinStreak // alias StreakFlame
{
    [PictureScene("hall-streak")]
    static void StreakMilestone(Host host) => Show(host, before: 4, now: 5);

    [PictureScene("hall-streak-goes-on")]
    static void StreakContinues(Host host) => Show(host, before: 11, now: 12);

    [PictureScene("hall-streak-ends")]
    static void StreakEnds(Host host) => Show(host, before: 12, now: 0);

    static void Show(Host host, int before, int now)
    {
        HallScenes.StartWithoutEvents(host);
        Counter?.WinsInARow = before;
        // When the hall is created, it remembers the streak, so that it can show the change later.
        UIManager.Instance.LoadView<UIHallView>();
        // This saves the streak before the level. Without it, the end of the streak would count as old and not be shown.
        (Counter as ILevelObserver)?.LevelStarted();
        Counter?.WinsInARow = now;
        HallScenes.OpenQuietHall();
    }
}
