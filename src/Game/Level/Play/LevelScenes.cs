namespace Tumbletray.Game;

/// <summary>Picture scenes of levels. Most of them show a movement, so take several pictures in a row.</summary>
static class LevelScenes
{
    const int Level = 12;

    [PictureScene("level")]
    static void Whole(Host host) => Start(host);

    /// <summary>The whole heap of a late level.</summary>
    [PictureScene("level-late")]
    static void Late(Host host) => Start(host, 500).Until(() => LevelGameContoller.Instance.IsCanClick && host.Physics.AllAsleep);

    [PictureScene("level-half")]
    static void Half(Host host)
    {
        var driver = Start(host, 147);
        var level = LevelGameContoller.Instance;
        driver.Until(() => level.IsCanClick && host.Physics.AllAsleep);
        int half = level.Items.Count / 2;
        while (level.Items.Count > half && level.Items.FirstOrDefault(static thing => LevelPlayer.SpotOf(thing) is not null) is { } top)
        {
            level.Find(top);
            top.Vanish();
            driver.Seconds(0.2f);
        }
    }

    [PictureScene("level-first")]
    static void First(Host host) => Start(host, 1);

    /// <summary>The first three objects have come together, and a tutorial explains what that means.</summary>
    [PictureScene("level-lesson")]
    static void Lesson(Host host)
    {
        var driver = Start(host, 1);
        var level = LevelGameContoller.Instance;
        driver.Until(() => level.Lessons.Guided is not null);
        for (int i = 0; i < 3; i++)
        {
            level.MouseUp(level.Lessons.Guided!);
            driver.Seconds(0.5f);
        }
    }

    [PictureScene("level-drop")]
    static void Drop(Host host)
    {
        var driver = Start(host);
        driver.Until(() => LevelGameContoller.Instance.Items.Count > 0);
    }

    /// <summary>A finger rests on an object.</summary>
    [PictureScene("level-press")]
    static void Press(Host host)
    {
        Fill(Start(host));
        host.Input.Press(LevelGameContoller.Instance.Items.Select(LevelPlayer.SpotOf).First(spot => spot is not null)!.Value);
    }

    [PictureScene("level-pick")]
    static void Pick(Host host)
    {
        Fill(Start(host), 1, 2, 1);
        Take(LevelGameContoller.Instance.GameChechItems.Things[0].Name);
    }

    [PictureScene("level-merge")]
    static void Merge(Host host)
    {
        Fill(Start(host), 2, 2, 1);
        Take(LevelGameContoller.Instance.GameChechItems.Things[0].Name);
    }

    /// <summary>The last object of a target is on its way.</summary>
    [PictureScene("level-target")]
    static void Target(Host host)
    {
        var driver = Start(host);
        driver.Until(() => LevelGameContoller.Instance.IsCanClick);
        var target = LevelGameContoller.Instance.ListTaget.First();
        for (int i = 1; i < target.TagetNum; i++) Take(target.Name);
        driver.Seconds(2);
        Take(target.Name);
    }

    [PictureScene("level-end")]
    static void End(Host host)
    {
        var driver = Start(host);
        driver.Until(() => LevelGameContoller.Instance is { IsCanClick: true, GameTime: 10 }, atMost: 1000);
    }

    [PictureScene("magnet")]
    static void Magnet(Host host) => Use(host, LevelItemType.LevelItemType_Magnet);

    [PictureScene("undo")]
    static void Undo(Host host) => Use(host, LevelItemType.LevelItemType_Recall);

    [PictureScene("wind")]
    static void Wind(Host host) => Use(host, LevelItemType.LevelItemType_Refresh);

    [PictureScene("freeze")]
    static void Freeze(Host host) => Use(host, LevelItemType.LevelItemType_Ice);

    /// <summary>The tray was full, and the player goes on.</summary>
    [PictureScene("revive")]
    static void Revive(Host host)
    {
        Fill(Start(host, 13), 1, 1, 1, 1, 1, 1, 1);
        UIManager.Instance.Hide<UILevelContinue>();
        LevelGameContoller.Instance.Resurgence(ResurgenceType.ResurgenceType_Recall);
    }

    /// <summary>A gift parcel that dropped onto the board is opened.</summary>
    [PictureScene("parcel")]
    static void Parcel(Host host) => Show(host, 17, () =>
    {
        var level = LevelGameContoller.Instance;
        level.LayOut(new(CollectType.CollectType_Lihe, "lihe", 1));
        new Driver(host).Seconds(2);
        level.MouseUp(level.Items.First(static thing => thing.Kind == CollectType.CollectType_Lihe));
    });

    /// <summary>Lightning and the clock come along into a level.</summary>
    [PictureScene("helpers")]
    static void Helpers(Host host)
    {
        GameStart.Skip(host);
        foreach (var type in ChosenBoosters.Offered) ChosenBoosters.Instance.AddAdbeforeItem(type);
        UserModel.Instance.SetLevel(17, () => LevelGameContoller.Enter(ResChangeType.GM));
        new Driver(host).Until(() => LevelGameContoller.Instance.Phase == LevelPhase.Playing);
    }

    /// <summary>Objects hidden by events are found and fly to their counters.</summary>
    [PictureScene("finds")]
    static void Finds(Host host)
    {
        GameStart.Skip(host);
        var driver = new Driver(host);
        UserModel.Instance.SetLevel(30, static () => UIHallView.OnShow());
        driver.Frames(2);
        HallHome.Instance!.Enter();
        GuideModel.Instance.SkipGuide();
        var level = LevelGameContoller.Instance;
        driver.Until(() => level.IsCanClick && level.Items.Count > 0);
        driver.Seconds(3);
        foreach (var thing in level.Items.Where(static thing => thing.Find is not null).Take(3).ToArray()) level.MouseUp(thing);
    }

    [PictureScene("boxes")]
    static void Boxes(Host host) => Start(host, 49);

    /// <summary>The keys of a box fly to it.</summary>
    [PictureScene("box-opens")]
    static void BoxOpens(Host host)
    {
        var driver = Start(host, 49);
        var level = LevelGameContoller.Instance;
        driver.Until(() => level.IsCanClick && host.Physics.AllAsleep);
        GuideModel.Instance.SkipGuide();
        string key = level.KeysWanted.First();
        while (level.KeysWanted.Contains(key) && level.Items.Any(thing => thing.Name == key))
        {
            for (int i = 0; i < 3; i++) Take(key);
            driver.Seconds(0.9f);
        }
    }

    /// <summary>A booster is new, and the first one is free.</summary>
    [PictureScene("level-new-booster")]
    static void NewBooster(Host host) => Start(host, 5).Until(() => UIManager.Instance.GetActive<UIGuideView>(), atMost: 10);

    static void Use(Host host, LevelItemType booster)
    {
        Fill(Start(host), 1, 2, 1);
        LevelGameContoller.Instance.UseItem(booster, UILevel.Instance!.Boosters[booster], static () => true);
    }

    /// <summary>Starts a level without the hall and the cover over the screen.</summary>
    internal static Driver Start(Host host, int level = Level)
    {
        var driver = GameStart.Skip(host);
        UserModel.Instance.SetLevel(level, LevelGameContoller.Instance.Init);
        return driver;
    }

    /// <summary>Opens a view over a level that is being played.</summary>
    internal static void Show(Host host, int level, Action view)
    {
        Start(host, level);
        Await(host);
        view();
    }

    /// <summary>Waits until the level can be played, and skips its tutorial.</summary>
    internal static void Await(Host host)
    {
        GuideModel.Instance.SkipGuide();
        new Driver(host).Until(() => LevelGameContoller.Instance.IsCanClick && host.Physics.AllAsleep);
    }

    /// <summary>Waits until everything lies still, and puts the given number of objects of each kind into the tray.</summary>
    internal static void Fill(Driver driver, params int[] counts)
    {
        var level = LevelGameContoller.Instance;
        driver.Until(() => level.IsCanClick && driver.Host.Physics.AllAsleep);
        string[] kinds = level.Items.Select(thing => thing.Name).Distinct().ToArray();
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
