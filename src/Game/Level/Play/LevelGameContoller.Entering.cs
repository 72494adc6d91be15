namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>Fewer things are set out side by side.</summary>
    const int LeastHeap = 12;

    BoardPlan plan = new([], [], []);

    /// <summary>
    /// The one road into the player's level, from wherever it is started: it costs a life, and the board is laid in the dark.
    /// </summary>
    /// <param name="hidden">What to close when nothing can be seen any more.</param>
    /// <param name="delay">Seconds in which the screen clears before it gets dark; without them it is dark at once.</param>
    /// <returns>False if there is no life left; the player has been told.</returns>
    public static bool Enter(ResChangeType reason, Action? hidden = null, float delay = 0)
    {
        if (!UserModel.Instance.OnTryCostCurrency(1, RewardType.RewardType_Power, reason))
        {
            UITipView.OnShow(TopBar.NextLife());
            return false;
        }
        if (delay > 0) GameController.Instance.After(delay, Darken);
        else Darken();
        return true;

        void Darken() => UILevelMaskView.OnShow(() =>
        {
            hidden?.Invoke();
            Instance.Init();
        }, isAni: delay > 0);
    }

    /// <summary>Lays the board of the player's level, whatever was going on before.</summary>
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
        GameController.Instance.SetGameState(GameState.GameState_Level);
        SoundManager.Instance.PlayBgMusic("bg_music_in.mp3");
        _gameTime = _gameAllTime = level.GameTime();
        foreach (var (name, count) in plan.Wanted) _listTaget[name] = new(name, count);
        UILevel.OnShow();
        gameItems.Run(InitGames(plan.FromBelow(Host.Current.Random, level.EasedPart)));
    }

    /// <summary>There is nothing to play: back to the hall, and with the life.</summary>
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
        int missing = names.Length;
        for (int i = 0; i < names.Length; i++)
        {
            int place = i;
            Make(names[i], CollectType.CollectType_NONE, thing =>
            {
                made[place] = thing;
                missing--;
            });
        }
        yield return Wait.Until(() => missing == 0);
        // The lowest stand first, whichever came first.
        itemdesktop.Clear();
        itemdesktop.AddRange(made!);
        After(0.8f, () =>
        {
            foreach (var find in Features.Who<ILevelFinds>().SelectMany(static feature => feature.Finds())) LayOut(find);
            RunAll(Features.LevelStarted);
        });
        if (UILevelMaskView.IsUp) After(0.2f, UILevelMaskView.Drop);
        else DorpModel();
        After(0.3f, UILevel.Instance!.StartAni);
    }

    /// <summary>A thing for the board, still out of sight.</summary>
    void Make(string name, CollectType kind, Action<MatchModel> made)
    {
        var attempt = gameItems;
        ResLoadMgr.Instance.Loadmodel(name, node =>
        {
            if (attempt.IsDestroyed) return;
            var random = Host.Current.Random;
            node.Angles = new(random.Next(360), random.Next(360), random.Next(360));
            var thing = node.Add(new MatchModel { Kind = kind });
            itemdesktop.Add(thing);
            attempt.Add(node);
            made(thing);
        });
    }

    /// <summary>
    /// Lets everything fall; the mask calls it when it has gone. The first level is too small for a heap: each target gets a row.
    /// </summary>
    public void DorpModel()
    {
        var rows = _listTaget.Keys.ToList();
        if (itemdesktop.Count < LeastHeap) board.SetOut([.. itemdesktop.OrderBy(thing => rows.IndexOf(thing.Name))]);
        else gameItems.Run(board.Pour([.. itemdesktop]));
        After(0.5f, () =>
        {
            if (Phase == LevelPhase.Dealing) Phase = LevelPhase.Playing;
            AddGuide();
        });
    }

    /// <summary>Things of an event join the heap; each comes down somewhere else.</summary>
    void LayOut(LevelFind find)
    {
        for (int i = 0; i < find.Count; i++)
            Make(find.Model, find.Kind, thing =>
            {
                thing.Find = find;
                board.Drop(thing);
            });
    }
}
