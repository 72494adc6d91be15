namespace Tumbletray.Game;

/// <summary>Picture scenes of levels. Most of them show a movement, so take several pictures in a row.</summary>
static class LevelScenes
{
    const int DefaultLevel = 12;

    static RunningLevel Level => RunningLevel.Instance;

    [PictureScene("level")]
    static void Whole(Host host) => Start(host);

    /// <summary>The whole heap of a late level.</summary>
    [PictureScene("level-late")]
    static void Late(Host host) => Start(host, level: 500).RunUntil(IsHeapAtRest);

    [PictureScene("level-half")]
    static void Half(Host host)
    {
        var driver = Start(host, level: 147);
        driver.RunUntil(IsHeapAtRest);
        int half = Level.Objects.Count / 2;
        while (Level.Objects.Count > half && Level.Objects.FirstOrDefault(static boardObject => LevelPlayer.TapPointOf(boardObject) is not null) is { } visibleObject)
        {
            Level.TakeOffBoard(visibleObject);
            visibleObject.Vanish();
            driver.RunSeconds(0.2f);
        }
    }

    [PictureScene("level-first")]
    static void First(Host host) => Start(host, level: 1);

    /// <summary>The first three objects have come together, and a tutorial explains what that means.</summary>
    [PictureScene("level-lesson")]
    static void Lesson(Host host)
    {
        var driver = Start(host, level: 1);
        driver.RunUntil(() => Level.Tutorials.GuidedObject is not null);
        for (int i = 0; i < 3; i++)
        {
            Level.OnObjectTapped(Level.Tutorials.GuidedObject!);
            driver.RunSeconds(0.5f);
        }
    }

    [PictureScene("level-drop")]
    static void Drop(Host host)
    {
        var driver = Start(host);
        driver.RunUntil(() => Level.Objects.Count > 0);
    }

    /// <summary>A finger rests on an object.</summary>
    [PictureScene("level-press")]
    static void Press(Host host)
    {
        FillTray(Start(host));
        host.Input.Press(Level.Objects.Select(LevelPlayer.TapPointOf).First(point => point is not null)!.Value);
    }

    [PictureScene("level-pick")]
    static void Pick(Host host)
    {
        FillTray(Start(host), counts: [1, 2, 1]);
        SendToTray(Level.Tray.Objects[0].Name);
    }

    [PictureScene("level-merge")]
    static void Merge(Host host)
    {
        FillTray(Start(host), counts: [2, 2, 1]);
        SendToTray(Level.Tray.Objects[0].Name);
    }

    /// <summary>The last object of a target is on its way.</summary>
    [PictureScene("level-target")]
    static void Target(Host host)
    {
        var driver = Start(host);
        driver.RunUntil(() => Level.CanPickObjects);
        var target = Level.Targets.First();
        for (int i = 1; i < target.Required; i++) SendToTray(target.Name);
        driver.RunSeconds(2);
        SendToTray(target.Name);
    }

    [PictureScene("level-end")]
    static void End(Host host)
    {
        var driver = Start(host);
        driver.RunUntil(() => Level is { CanPickObjects: true, SecondsLeft: 10 }, timeout: 1000);
    }

    [PictureScene("magnet")]
    static void Magnet(Host host) => UseBooster(host, Booster.Magnet);

    [PictureScene("undo")]
    static void Undo(Host host) => UseBooster(host, Booster.Undo);

    [PictureScene("wind")]
    static void Wind(Host host) => UseBooster(host, Booster.Wind);

    [PictureScene("freeze")]
    static void Freeze(Host host) => UseBooster(host, Booster.Freeze);

    /// <summary>The tray was full, and the player goes on.</summary>
    [PictureScene("revive")]
    static void Revive(Host host)
    {
        FillTray(Start(host, level: 13), counts: [1, 1, 1, 1, 1, 1, 1]);
        UIManager.Instance.Hide<UITrayFullView>();
        Level.Revive(Revival.EmptyTray);
    }

    /// <summary>A gift parcel that dropped onto the board is opened.</summary>
    [PictureScene("parcel")]
    static void Parcel(Host host) => ShowOverLevel(host, level: 17, () =>
    {
        Level.AddToHeap(new HiddenObjectGroup(ObjectKind.GiftParcel, "lihe", Count: 1));
        new Driver(host).RunSeconds(2);
        Level.OnObjectTapped(Level.Objects.First(static boardObject => boardObject.Kind == ObjectKind.GiftParcel));
    });

    /// <summary>Lightning and the clock help at the start of a level.</summary>
    [PictureScene("helpers")]
    static void Helpers(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        foreach (var type in ChosenBoosters.Offered) ChosenBoosters.Instance.AddFromVideo(type);
        UserModel.Instance.SetLevel(17, () => RunningLevel.Enter(ChangeReason.GM));
        new Driver(host).RunUntil(() => Level.Phase == LevelPhase.Playing);
    }

    /// <summary>Objects hidden by events are found and fly to their counters.</summary>
    [PictureScene("finds")]
    static void Finds(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var driver = new Driver(host);
        UserModel.Instance.SetLevel(30, static () => UIHallView.OnShow());
        driver.RunFrames(2);
        HallHome.Instance!.EnterLevel();
        TutorialModel.Instance.SkipAll();
        driver.RunUntil(() => Level.CanPickObjects && Level.Objects.Count > 0);
        driver.RunSeconds(3);
        var finds = Level.Objects.Where(static boardObject => boardObject.HiddenGroup is not null);
        foreach (var find in finds.Take(3).ToArray()) Level.OnObjectTapped(find);
    }

    [PictureScene("boxes")]
    static void Boxes(Host host) => Start(host, level: 49);

    /// <summary>The keys of a box fly to it.</summary>
    [PictureScene("box-opens")]
    static void BoxOpens(Host host)
    {
        var driver = Start(host, level: 49);
        driver.RunUntil(IsHeapAtRest);
        TutorialModel.Instance.SkipAll();
        string key = Level.NeededKeys.First();
        while (Level.NeededKeys.Contains(key) && Level.Objects.Any(boardObject => boardObject.Name == key))
        {
            for (int i = 0; i < 3; i++) SendToTray(key);
            driver.RunSeconds(0.9f);
        }
    }

    /// <summary>A booster is new, and the first one is free.</summary>
    [PictureScene("level-new-booster")]
    static void NewBooster(Host host) => Start(host, level: 5).RunUntil(() => UIManager.Instance.IsOpen<UIGuideView>(), timeout: 10);

    static void UseBooster(Host host, BoosterType booster)
    {
        FillTray(Start(host), counts: [1, 2, 1]);
        Level.UseBooster(booster, UILevel.Instance!.Boosters[booster], static () => true);
    }

    /// <summary>Starts a level without the hall and the cover over the screen.</summary>
    internal static Driver Start(Host host, int level = DefaultLevel)
    {
        var driver = GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(level, RunningLevel.StartAttempt);
        return driver;
    }

    /// <summary>Opens a view over a level that is being played.</summary>
    internal static void ShowOverLevel(Host host, int level, Action openView)
    {
        Start(host, level);
        WaitUntilPlayable(host);
        openView();
    }

    /// <summary>Waits until the level can be played, and skips its tutorial.</summary>
    internal static void WaitUntilPlayable(Host host)
    {
        TutorialModel.Instance.SkipAll();
        new Driver(host).RunUntil(IsHeapAtRest);
    }

    /// <summary>Waits until everything lies still, and puts objects into the tray.</summary>
    /// <param name="counts">For each name, how many objects with it: 1, 2 means one apple and two pears.</param>
    internal static void FillTray(Driver driver, params int[] counts)
    {
        driver.RunUntil(IsHeapAtRest);
        string[] names = Level.Objects.Select(boardObject => boardObject.Name).Distinct().ToArray();
        foreach (var (name, count) in names.Zip(counts))
            for (int i = 0; i < count; i++) SendToTray(name);
        driver.RunSeconds(1.5f);
    }

    static bool IsHeapAtRest() => Level.CanPickObjects && Host.Current.Physics.AllAsleep;

    static void SendToTray(string name)
    {
        Level.SendToTray(Level.Objects.First(boardObject => boardObject.Name == name), ClearType.ClickClear);
    }
}
