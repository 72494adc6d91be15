/*
 * Registers two pictures, the invitation and the result of a golden dive, each opening its view
 * only after AbyssScenes has prepared the event.
 */
namespace Tumbletray.Game;

public sealed partial class UIAbyssalTreasureStartView
{
    [PictureScene("abyss-start")]
    static void Picture(Host host) => AbyssScenes.Begin(host, static () => OnShow());
}

public sealed partial class UIResultAbyssalView
{
    [PictureScene("abyss-home")]
    static void Picture(Host host) => AbyssScenes.DiveTo(host, DiveModel.Gold, level: 9, static () =>
    {
        var bag = DiveModel.Instance.Data.Bag;
        ItemAmount[] treasures = [new(2003, 2), new(2005, 1), new(2007, 3), new(2010, 1), new(2012, 2)];
        // Replaces what the random dive won of the same item, so these five amounts are fixed,
        // while its other winnings stay in the bag.
        foreach (var treasure in treasures) bag[treasure.ItemId] = treasure;
        ItemAmount[] won = [.. bag.Values];
        OnShow(won, DiveModel.Instance.SwimHome(), static () => { });
    });
}
