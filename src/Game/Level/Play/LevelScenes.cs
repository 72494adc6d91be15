namespace Tumbletray.Game;

/// <summary>Moments of a level worth looking at; take several pictures in a row.</summary>
static class LevelScenes
{
    const int Level = 12;

    [PictureScene("level-first")]
    static void First(Host host) => Start(host, 1);

    [PictureScene("level-drop")]
    static void Drop(Host host)
    {
        var driver = Start(host);
        driver.Until(() => LevelGameContoller.Instance.Items.Count > 0);
    }

    [PictureScene("level-pick")]
    static void Pick(Host host)
    {
        Fill(Start(host), 1, 2, 1);
        Take("frog");
    }

    [PictureScene("level-merge")]
    static void Merge(Host host)
    {
        Fill(Start(host), 2, 2, 1);
        Take(LevelGameContoller.Instance.GameChechItems.Things[0].Name);
    }

    /// <summary>Starts a level without its pictures.</summary>
    static Driver Start(Host host, int level = Level)
    {
        var driver = GameStart.Skip(host);
        UserModel.Instance.SetLevel(level, LevelGameContoller.Instance.Init);
        return driver;
    }

    /// <summary>Waits until all lies still and puts so many of each kind into the tray.</summary>
    static void Fill(Driver driver, params int[] counts)
    {
        var level = LevelGameContoller.Instance;
        driver.Until(() => level.IsCanClick && driver.Host.Physics.AllAsleep);
        var kinds = level.Items.Select(thing => thing.Name).Distinct().ToArray();
        for (int kind = 0; kind < counts.Length; kind++)
            for (int i = 0; i < counts[kind]; i++) Take(kinds[kind]);
        driver.Seconds(1.5f);
    }

    static void Take(string name)
    {
        var level = LevelGameContoller.Instance;
        level.OnClickItem(level.Items.First(thing => thing.Name == name), ClearType.ClickClear);
    }
}
