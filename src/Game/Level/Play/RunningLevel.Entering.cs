namespace Tumbletray.Game;

public sealed partial class LevelGameContoller // alias RunningLevel
{
    /// <summary>Boards with fewer objects are set out in rows instead of a heap.</summary>
    const int MinHeapSize = 12;

    BoardPlan plan = new([], [], []);

    /// <summary>The number of objects that fall last and lie on top.</summary>
    int topCount;

    /// <summary>Whether the player has paid for the next attempt, but the screen isn't covered yet.</summary>
    internal bool IsEntering { get; private set; }

    /// <summary>
    /// Starts the player's current level, from anywhere in the game. It takes a life and the chosen boosters, and sets up the board while
    /// the screen is covered.
    /// </summary>
    /// <param name="onCovered">Called when the screen is covered, to close what lies behind.</param>
    /// <param name="delay">Seconds in which the current view clears away before the screen is covered.</param>
    /// <returns>False if the player has no life left.</returns>
    public static bool Enter(ChangeReason reason, Action? onCovered = null, float delay = 0)
    {
        if (!UserModel.Instance.TryPay(1, ItemType.Life, reason)) return false;
        Instance.IsEntering = true;
        // If the last board didn't load, the boosters that were paid for it are used now.
        if (LevelStage.Instance.StartBoosters.Count == 0) LevelStage.Instance.StartBoosters = ChosenBoosters.Instance.TakeAll();
        if (delay > 0) GameController.Instance.After(delay, CoverScreen);
        else CoverScreen();
        return true;

        void CoverScreen() => UITransitionView.OnShow(() =>
        {
            onCovered?.Invoke();
            StartAttempt();
        });
    }

    /// <summary>Sets up the board of the player's level, whatever was going on before. Takes no life.</summary>
    public static void StartAttempt() => LevelStage.Instance.ReplaceLevel().SetUp();

    void SetUp()
    {
        var level = ReachedLevel.Instance;
        plan = level.Plan();
        if (plan.TargetCounts.Count == 0)
        {
            ReturnWithoutBoard();
            return;
        }
        LevelStage.Instance.Active = true;
        Phase = LevelPhase.Dealing;
        // The player hasn't watched a video in this level yet.
        PlayerHistory.Instance.HasWatchedVideo = false;
        GameController.Instance.SetGameState(GameState.GameState_Level);
        SoundManager.Instance.PlayBgMusic($"bg_music_in{UserModel.Instance.CurLevel % 3}.mp3");
        Host.Current.Audio.Prepare(GameSounds.OfLevels);
        SecondsLeft = TotalSeconds = level.GameTime();
        Effects = new(Board);
        TapHandler.IsDoubleCollect = BoosterModel.Instance.HasDoubleCrowns();
        Board.GroundRise = level.GroundRise;
        foreach (var (name, count) in plan.TargetCounts) targetsByName[name] = new(name, count);
        UILevel.OnShow();
        // This may drop the gift parcel later.
        Node.Add(new GiftParcelDropper(this));
        Run(LoadBoard(plan.ObjectsBottomUp(Host.Current.Random, level.EasedFraction, out topCount)));
    }

    /// <summary>Returns to the hall and gives the life back, because there is no board to play.</summary>
    void ReturnWithoutBoard()
    {
        var player = UserModel.Instance;
        Log.Error("level", $"Level {player.CurLevel} has no board");
        if (GameController.Instance.HasLevelCostLife) player.AddCurrency(1, ItemType.Life, ChangeReason.LevelFailBack);
        UIManager.Instance.Hide<UITransitionView>();
        LeaveForHall();
        UIToast.OnShow(I18N.GetText(TextId.NewLevelsAreComing));
    }

    /// <summary>Loads everything that lies on the board, and starts the level when it is complete.</summary>
    /// <param name="names">The names of the ordinary objects, from the lowest to the highest.</param>
    IEnumerator<Wait> LoadBoard(string[] names)
    {
        var objects = new BoardObject?[names.Length];
        var hiddenGroups = Participants.Collect("level", static (IHiddenObjectSource feature) => feature.HiddenObjects());
        List<BoardObject> finds = [];
        int pendingCount = names.Length + plan.Boxes.Count + hiddenGroups.Sum(static group => group.Count);
        for (int i = 0; i < names.Length; i++)
        {
            int index = i;
            CreateOrdinaryObject(names[i], boardObject =>
            {
                objects[index] = boardObject;
                pendingCount--;
            });
        }
        foreach (var box in plan.Boxes)
            CreateObject(box.Model, new BoardBox(this, box) { Kind = ObjectKind.Box }, boardObject =>
            {
                boxes.Add((BoardBox)boardObject);
                pendingCount--;
            });
        foreach (var group in hiddenGroups)
            for (int i = 0; i < group.Count; i++)
                CreateObject(group.Model, new BoardObject { Kind = group.Kind, HiddenGroup = group }, boardObject =>
                {
                    finds.Add(boardObject);
                    pendingCount--;
                });
        // Load what the boxes hold, since it must appear at once when they burst.
        foreach (string name in plan.Boxes.SelectMany(static box => box.PossibleObjects).Distinct())
            AssetLoader.Instance.LoadObject(name, static copy => copy.Destroy());
        // The clock, the target cards, the tray and the signs of boxes must be ready as well.
        yield return Wait.Until(() => pendingCount == 0 && !Host.Current.PendingViews.AnyWaiting);
        SetFallOrder(objects!, finds);
        // The attempt counts once the player has seen the board.
        After(0.8f, LevelObservers.LevelStarted);
        // The objects fall as soon as the board is uncovered.
        if (UITransitionView.IsShown) After(0.2f, UITransitionView.UncoverBoard);
        else DropObjects();
        // The clock, the target cards and the tray slide in.
        After(0.3f, UILevel.Instance!.StartAni);
    }

    /// <summary>Puts the objects into the order in which they fall, whichever was loaded first.</summary>
    /// <param name="ordinaryObjects">The ordinary objects, from the lowest to the highest.</param>
    /// <param name="finds">Objects that events hide on the board.</param>
    void SetFallOrder(BoardObject[] ordinaryObjects, List<BoardObject> finds)
    {
        objects.Clear();
        objects.AddRange(ordinaryObjects);
        // A key that a tutorial is about to explain falls last, and so lies on top.
        if (Tutorials.NewKey is { } name && objects.Find(boardObject => boardObject.Name == name) is { } key)
        {
            objects.Remove(key);
            objects.Add(key);
            topCount = Math.Max(topCount, 1);
        }
        // Objects that events hide lie in the upper half, but below the top objects, even if those make up more than half of the board.
        int highest = ordinaryObjects.Length - topCount, lowest = Math.Min(ordinaryObjects.Length / 2, highest);
        foreach (var boardObject in finds) objects.Insert(Host.Current.Random.Next(lowest, highest + 1), boardObject);
    }

    /// <summary>Loads an object that goes into the tray, and counts it as part of the board.</summary>
    void CreateOrdinaryObject(string name, Action<BoardObject> onCreated) =>
        CreateObject(name, new BoardObject { Kind = KindOf(name) }, boardObject =>
        {
            objects.Add(boardObject);
            addedCount++;
            onCreated(boardObject);
        });

    /// <summary>Loads an object for the board. It is still invisible.</summary>
    void CreateObject(string name, BoardObject boardObject, Action<BoardObject> onCreated)
    {
        AssetLoader.Instance.LoadObject(name, node =>
        {
            if (IsDestroyed) return;
            var random = Host.Current.Random;
            node.Angles = new(random.Next(360), random.Next(360), random.Next(360));
            node.Add(boardObject);
            Node.Add(node);
            onCreated(boardObject);
        });
    }

    /// <summary>
    /// Lets everything fall. Called when the cover over the screen has gone. The first level is too small for a heap, so each target gets a
    /// row.
    /// </summary>
    internal void DropObjects()
    {
        float delay = PlaceBoxes();
        if (objects.Count < MinHeapSize)
        {
            var rows = targetsByName.Keys.ToList();
            Board.PlaceInRows([.. objects.OrderBy(boardObject => rows.IndexOf(boardObject.Name))]);
        }
        else
            After(delay, () =>
            {
                Vector3[] boxPositions = [.. boxes.Select(static box => box.Node.WorldPosition)];
                Run(Board.Pour([.. objects], topCount, boxPositions));
            });
        After(delay + 0.5f, () =>
        {
            if (Phase == LevelPhase.Dealing) Phase = LevelPhase.Playing;
            Run(PlayOpening(LevelStage.Instance.StartBoosters));
            LevelStage.Instance.StartBoosters = [];
        });
    }

    /// <summary>Opens the level: features show their notices, boosters do their work, and tutorials explain what is new.</summary>
    IEnumerator<Wait> PlayOpening(IReadOnlyList<BoosterType> boosters)
    {
        const int secondsPerClock = 30, superLightningSets = 6;
        var notices = Participants.Collect<ILevelNotice, EventSummary?>("level", static feature => [feature.Notice]).OfType<EventSummary>().ToArray();
        if (notices.Length > 0) yield return Wait.For(LevelBanner.Show(this, notices));
        if (boosters.Count > 0)
        {
            // Only clocks and lightning can be chosen for the start.
            int clocks = boosters.Count(static type => type == Booster.Clock), strikes = boosters.Count - clocks;
            bool isSuper = ChosenBoosters.IsSuper(Booster.Lightning);
            var size = isSuper ? BigStrike with { SetCount = superLightningSets } : BigStrike;
            AddGameTime(secondsPerClock * clocks);
            yield return Wait.For(new BoosterEntrance(this).Play(secondsPerClock * clocks, [.. Enumerable.Repeat(size, strikes)], isSuper));
        }
        Tutorials.AddGuide();
    }

    /// <summary>Adds objects to a heap that already lies there. Each falls at a random place.</summary>
    internal void AddToHeap(HiddenObjectGroup group)
    {
        for (int i = 0; i < group.Count; i++)
            CreateObject(group.Model, new BoardObject { Kind = group.Kind, HiddenGroup = group }, boardObject =>
            {
                objects.Add(boardObject);
                Board.Drop(boardObject);
            });
    }

    /// <summary>Brings the gift parcel to the front and opens it there, while the level waits.</summary>
    internal void OpenGift(BoardObject parcel)
    {
        var pause = Node.Add(new Node("Gift"));
        pause.PauseLevelWhileActive();
        Run(OpenInFront());

        IEnumerator<Wait> OpenInFront()
        {
            var start = Effects.PositionOf(parcel.Node) with { Z = 2 };
            var end = new Vector3(0, 0.8f, 2);
            yield return Wait.For(parcel.Node.TweenNumber(0, 1, 0.55f, t =>
            {
                Effects.HoldInFront(parcel.Node, Curve.QuadraticBezier(start, (start + end) / 2 - Vector3.UnitY, end, t), 360 * t);
                parcel.Node.Scale = parcel.Size * (1 + 1.8f * t);
            }, Ease.InOutSine));
            SoundManager.Instance.PlaySound("clear_mode.mp3");
            Effects.Burst(end, 1.6f, ParticleEffects.Flash, ParticleEffects.Merge);
            parcel.Vanish();
            pause.Destroy();
            // An object on its way may have filled the tray, so wait until the player can go on.
            yield return Wait.Until(() => AcceptsTouches);
            UIGiftParcelView.OnShow();
        }
    }

    /// <summary>Starts the lightning storm that the player has earned with the video of a gift parcel.</summary>
    internal void StartGiftStorm() => Run(new BoosterEntrance(this).Play(seconds: 0, [BigStrike], isStorm: true));

    [Obsolete("Use StartAttempt")] public void Init() => StartAttempt();
    [Obsolete("Use DropObjects")] public void DorpModel() => DropObjects();
}
