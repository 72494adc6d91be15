namespace Tumbletray.Game;

public sealed partial class UIAbyssalTreasureStartView
{
    [PictureScene("abyss-start")]
    static void Picture(Host host) => AbyssScenes.Begin(host, static () => OnShow());
}

public sealed partial class UIResultAbyssalView
{
    [PictureScene("abyss-home")]
    static void Picture(Host host) => AbyssScenes.Dive(host, AbyssaTreasureModel.Gold, level: 9, static () =>
    {
        var bag = AbyssaTreasureModel.Instance.Data.Props;
        foreach (var (treasure, count) in (ReadOnlySpan<(int, int)>)[(2003, 2), (2005, 1), (2007, 3), (2010, 1), (2012, 2)])
            bag[treasure] = new(treasure, count);
        PropsClass[] won = [.. bag.Values];
        OnShow(won, AbyssaTreasureModel.Instance.GoHome(), static () => { });
    });
}
