namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>Boards with fewer objects are set out in rows instead of a heap.</summary>
    const int LeastHeap = 12;

    /// <summary>Boosters that come along into the next attempt.</summary>
    IReadOnlyList<LevelItemType> along = [];

    BoardPlan plan = new([], [], []);

    /// <summary>The number of objects that fall last and lie on top.</summary>
    int raised;

    /// <summary>
    /// Starts the player's current level, from anywhere in the game. It takes a life and the chosen boosters, and sets up the board while
    /// the screen is covered.
    /// </summary>
    /// <param name="hidden">Called when the screen is covered, to close what lies behind.</param>
    /// <param name="delay">Seconds in which the current view clears away before the screen is covered.</param>
    /// <returns>False if the player has no life left.</returns>
    public static bool Enter(ResChangeType reason, Action? hidden = null, float delay = 0)
    {
        if (!UserModel.Instance.OnTryCostCurrency(1, RewardType.RewardType_Power, reason)) return false;
        // Boosters that were paid for a board that never came are still here, and come along now.
        if (Instance.along.Count == 0) Instance.along = ChosenBoosters.Instance.Take();
        if (delay > 0) GameController.Instance.After(delay, Darken);
        else Darken();
        return true;

        void Darken() => UILevelMaskView.OnShow(() =>
        {
            hidden?.Invoke();
            Instance.Init();
        });
    }

    /// <summary>Sets up the board of the player's level, whatever was going on before.</summary>
    public void Init()
    {
        RecyclModel();
        var level = LevelModel.Instance;
        plan = level.Plan();
        if (plan.Wanted.Count == 0)
        {
            TurnBack();
            return;
        }
        Node.Active = true;
        Phase = LevelPhase.Dealing;
        CommonModel.Instance.IsUserPropPlayGame = false;
        GameController.Instance.SetGameState(GameState.GameState_Level);
        SoundManager.Instance.PlayBgMusic($"bg_music_in{UserModel.Instance.CurLevel % 3}.mp3");
        Host.Current.Audio.Prepare(GameSounds.OfLevels);
        SetClock(level.GameTime());
        board.Rise = level.Rise;
        foreach (var (name, count) in plan.Wanted) _listTaget[name] = new(name, count);
        UILevel.OnShow();
        gameItems.Add(new AdPointMgr(this));
        gameItems.Run(InitGames(plan.FromBelow(Host.Current.Random, level.EasedPart, out raised)));
    }

    /// <summary>Returns to the hall and gives the life back, because there is no board to play.</summary>
    void TurnBack()
    {
        var player = UserModel.Instance;
        Log.Error("level", $"Level {player.CurLevel} has no board");
        if (GameController.Instance.EnterGameByPower) player.OnAddCurrency(1, RewardType.RewardType_Power, ResChangeType.LevelFailBack);
        UIManager.Instance.Hide<UILevelMaskView>();
        ExitLevelGame();
        UITipView.OnShow(I18N.GetText("ID880"));
    }

    IEnumerator<Wait> InitGames(string[] names)
    {
        var made = new MatchModel?[names.Length];
        var finds = Features.Ask("level", static (ILevelFinds feature) => feature.Finds());
        List<MatchModel> hidden = [];
        int missing = names.Length + plan.Boxes.Count + finds.Sum(static find => find.Count);
        for (int i = 0; i < names.Length; i++)
        {
            int place = i;
            Make(names[i], thing =>
            {
                made[place] = thing;
                missing--;
            });
        }
        foreach (var box in plan.Boxes)
            Make(box.Model, new MatchBoxModel(this, box) { Kind = CollectType.CollectType_Box }, thing =>
            {
                boxes.Add((MatchBoxModel)thing);
                missing--;
            });
        foreach (var find in finds)
            for (int i = 0; i < find.Count; i++)
                Make(find.Model, new MatchModel { Kind = find.Kind, Find = find }, thing =>
                {
                    hidden.Add(thing);
                    missing--;
                });
        // Load what the boxes hold, since it must appear at once when they burst.
        foreach (string name in plan.Boxes.SelectMany(static box => box.Kinds).Distinct()) ResLoadMgr.Instance.Loadmodel(name, static copy => copy.Destroy());
        yield return Wait.Until(() => missing == 0);
        PileUp(made!, hidden);
        After(0.8f, () => RunAll(Features.LevelStarted));
        if (UILevelMaskView.IsUp) After(0.2f, UILevelMaskView.Drop);
        else DorpModel();
        After(0.3f, UILevel.Instance!.StartAni);
    }

    /// <summary>Puts the objects into the order in which they fall, whichever was loaded first.</summary>
    /// <param name="things">The ordinary objects, from the lowest to the highest.</param>
    /// <param name="hidden">Objects that events hide on the board.</param>
    void PileUp(MatchModel[] things, List<MatchModel> hidden)
    {
        itemdesktop.Clear();
        itemdesktop.AddRange(things);
        // A key that a tutorial is about to explain falls last, and so lies on top.
        if (Lessons.NewKey is { } name && itemdesktop.Find(thing => thing.Name == name) is { } key)
        {
            itemdesktop.Remove(key);
            itemdesktop.Add(key);
            raised = Math.Max(raised, 1);
        }
        // Objects that events hide lie in the upper half, but below the raised objects, even if those make up more than half of the board.
        int highest = things.Length - raised, lowest = Math.Min(things.Length / 2, highest);
        foreach (var thing in hidden) itemdesktop.Insert(Host.Current.Random.Next(lowest, highest + 1), thing);
    }

    void Make(string name, Action<MatchModel> made) => Make(name, new MatchModel { Kind = GetCollectType(name) }, thing =>
    {
        itemdesktop.Add(thing);
        laid++;
        made(thing);
    });

    /// <summary>Loads an object for the board. It is still invisible.</summary>
    void Make(string name, MatchModel thing, Action<MatchModel> made)
    {
        var attempt = gameItems;
        ResLoadMgr.Instance.Loadmodel(name, node =>
        {
            if (attempt.IsDestroyed) return;
            var random = Host.Current.Random;
            node.Angles = new(random.Next(360), random.Next(360), random.Next(360));
            node.Add(thing);
            attempt.Add(node);
            made(thing);
        });
    }

    /// <summary>
    /// Lets everything fall. Called when the cover over the screen has gone. The first level is too small for a heap, so each target gets a
    /// row.
    /// </summary>
    public void DorpModel()
    {
        float wait = StandBoxes();
        if (itemdesktop.Count < LeastHeap)
        {
            var rows = _listTaget.Keys.ToList();
            board.SetOut([.. itemdesktop.OrderBy(thing => rows.IndexOf(thing.Name))]);
        }
        else After(wait, () => gameItems.Run(board.Pour([.. itemdesktop], raised, [.. boxes.Select(static box => box.Node.WorldPosition)])));
        After(wait + 0.5f, () =>
        {
            if (Phase == LevelPhase.Dealing) Phase = LevelPhase.Playing;
            gameItems.Run(Open(along));
            along = [];
        });
    }

    /// <summary>Opens the level: features show their notices, boosters do their work, and tutorials explain what is new.</summary>
    IEnumerator<Wait> Open(IReadOnlyList<LevelItemType> boosters)
    {
        const int seconds = 30, superSets = 6;
        var notices = Features.Ask<ILevelNotice, LevelStrip?>("level", static feature => [feature.Notice]).OfType<LevelStrip>().ToArray();
        if (notices.Length > 0) yield return Wait.For(LevelBanner.Show(this, notices));
        if (boosters.Count > 0)
        {
            int clocks = boosters.Count(static type => type == LevelItemType.LevelItemType_Time), flashes = boosters.Count - clocks;
            bool isSuper = LevelGifts.IsSuper(LevelItemType.LevelItemType_Flash);
            var strikes = Enumerable.Repeat((isSuper ? superSets : BigStrike.Sets, BigStrike.TargetSets), flashes);
            AddGameTime(seconds * clocks);
            yield return Wait.For(new HelpersEnter(this).Play(seconds * clocks, [.. strikes], isSuper));
        }
        Lessons.AddGuide();
    }

    /// <summary>Adds objects to a heap that already lies there. Each falls at a random place.</summary>
    internal void LayOut(LevelFind find)
    {
        for (int i = 0; i < find.Count; i++)
            Make(find.Model, new MatchModel { Kind = find.Kind, Find = find }, thing =>
            {
                itemdesktop.Add(thing);
                board.Drop(thing);
            });
    }

    /// <summary>Brings the gift parcel to the front and opens it there, while the level waits.</summary>
    internal void OpenGift(MatchModel parcel)
    {
        var cover = Things.Add(new Node("Gift"));
        cover.HoldsLevel();
        gameItems.Run(Bring());

        IEnumerator<Wait> Bring()
        {
            var start = Show.PlaceOf(parcel.Node) with { Z = 2 };
            var end = new Vector3(0, 0.8f, 2);
            yield return Wait.For(parcel.Node.Count(0, 1, 0.55f, t =>
            {
                Show.Hold(parcel.Node, Curve.Bow(start, (start + end) / 2 - Vector3.UnitY, end, t), 360 * t);
                parcel.Node.Scale = parcel.Size * (1 + 1.8f * t);
            }, Ease.InOutSine));
            SoundManager.Instance.PlaySound("clear_mode.mp3");
            Show.Burst(end, 1.6f, Bursts.Flash, Bursts.Merge);
            parcel.Vanish();
            cover.Destroy();
            // An object on its way may have filled the tray, so wait until the player can go on.
            yield return Wait.Until(() => IsCanCLickSet);
            UIGitView.OnShow();
        }
    }

    /// <summary>Starts the lightning storm that the player has earned.</summary>
    internal void RewardLihe() => gameItems.Run(new HelpersEnter(this).Play(0, [BigStrike], isStorm: true));
}
