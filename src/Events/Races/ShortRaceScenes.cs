/*
 * Builds pictures in which a duel and two races run at once, with sample rivals and scores. Both
 * scenes go through Begin, which fills the three models inside the callback it hands to
 * EventScenes and only then calls the given action, so the hall or the level starts with that
 * progress already in place.
 */
namespace Tumbletray.Game;

/// <summary>How duels and races look beside their own pages.</summary>
static class ShortRaceScenes
{
    /// <summary>The hall, with all of them running.</summary>
    [PictureScene("hall-races")]
    static void Hall(Host host) => Begin(host, HallScenes.Quiet);

    /// <summary>A level begins that counts for the duel.</summary>
    [PictureScene("arena-level")]
    static void Level(Host host)
    {
        var (driver, level) = (new Driver(host), LevelGameContoller.Instance);
        Begin(host, level.Init);
        // The scene returns only once a node named Notice exists below the level's things.
        driver.Until(() => level.Things.GetBelow<Node>().Any(static node => node.Name == "Notice"));
    }

    static void Begin(Host host, Action then) => EventScenes.Begin(host, [KXCOPSNode.ps_oneOnOne, KXCOPSNode.ps_skyRush, KXCOPSNode.ps_3stageTime], () =>
    {
        foreach (var one in (IHallEvent[])[ArenaModel.Instance, SkyRaceModel.Instance, RacingCarModel.Instance]) one.Meet();
        ArenaModel.Instance.Open();
        ArenaModel.Instance.StartActivity();
        (ArenaModel.Instance.Data.SelfScore, ArenaModel.Instance.Data.OtherScore) = (25, 17);
        SkyRaceModel.Instance.RefreshData();
        // The four rivals get 0, 2, 4 and 6 as second argument.
        SkyRaceModel.Instance.Start([.. Enumerable.Range(0, 4).Select(static i => EventScenes.Rival(i, i * 2))]);
        SkyRaceModel.Instance.OnAddProcess(5);
        RacingCarModel.Instance.RefreshData();
        RacingCarModel.Instance.Start([.. Enumerable.Range(0, 5).Select(static i => EventScenes.Rival(i, i))]);
        then();
    });
}
