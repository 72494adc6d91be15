namespace Tumbletray.Game;

/// <summary>
/// Runs a level. <see cref="Init"/> starts the one that the player has come to, with the black mask over it or without; the
/// views show what it tells over <see cref="EventGlobal"/> and <see cref="UILevelEvent"/>. Whatever a level does later than
/// at once goes through <see cref="After"/> or a routine of its things, and so ends with the attempt.
/// </summary>
public sealed partial class LevelGameContoller : Component
{
    /// <summary>Fewer things are set out side by side.</summary>
    const int LeastHeap = 12;

    readonly Board board = new();

    /// <summary>Holds the things of this attempt, and ends with it.</summary>
    Node gameItems = new();

    public LevelGameContoller() => board.Eye.Add(new Node("Tray") { Components = [GameChechItems = new(this)] });

    public static LevelGameContoller Instance => Host.Current.Service<LevelGameContoller>(static made =>
        Host.Current.World.Add(new Node("GameFence") { Active = false, Components = [made] }));

    /// <summary>The tray.</summary>
    public GameCheckItems GameChechItems { get; }

    /// <summary>A level is being played.</summary>
    public bool isInGame { get; private set; }

    /// <summary>The pause button and the boosters answer.</summary>
    public bool IsCanCLickSet { get; private set; }

    protected override void OnCreated()
    {
        Node.Add(board);
        Node.Add(new SelectController(this));
        GameController.Instance.ItemCamera = board.ItemCamera;
    }

    /// <summary>Starts the player's level, whatever was going on before.</summary>
    public void Init()
    {
        RecyclModel();
        var level = LevelModel.Instance;
        if (level.TagetList.Count == 0)
        {
            TurnBack();
            return;
        }
        Node.Active = true;
        GameController.Instance.SetGameState(GameState.GameState_Level);
        SoundManager.Instance.PlayBgMusic("bg_music_in.mp3");
        _gameTime = _gameAllTime = level.GameTime();
        foreach (var (name, sets) in level.TagetList) _listTaget[name] = new(name, 3 * sets.ModelNum);
        isInGame = true;
        UILevel.OnShow();
        gameItems.Run(InitGames(level));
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

    /// <summary>Ends everything that is left of the last attempt.</summary>
    void RecyclModel()
    {
        GuideModel.Instance.ClearGuide();
        gameItems.Destroy();
        gameItems = Node.Add(new Node("GameItems"));
        GameChechItems.ClearShowPos();
        itemdesktop.Clear();
        _listTaget.Clear();
        isInGame = isFail = isWin = _isOpenWin = _isCanClick = _isStopTime = IsCanCLickSet = false;
        _failCount = 0;
        _detime = 0;
        _dropTime = -FirstHintDelay;
    }

    /// <summary>Runs a step of this attempt some seconds later, unless another one has begun by then.</summary>
    new void After(float seconds, Action step) => gameItems.After(seconds, step);

    static void RunAll(IReadOnlyList<Action> features)
    {
        foreach (var feature in features) Guarded.Run("level", feature);
    }

    IEnumerator<Wait> InitGames(LevelModel level)
    {
        var names = level.ThingsFromBelow();
        var made = new Node?[names.Count];
        int missing = names.Count;
        for (int i = 0; i < names.Count; i++)
        {
            int place = i;
            ResLoadMgr.Instance.Loadmodel(names[i], thing =>
            {
                made[place] = thing;
                missing--;
            });
        }
        yield return Wait.Until(() => missing == 0);
        foreach (var thing in made)
        {
            var random = Host.Current.Random;
            thing!.Angles = new(random.Next(360), random.Next(360), random.Next(360));
            itemdesktop.Add(thing.Add(new MatchModel()));
            gameItems.Add(thing);
        }
        After(0.8f, () => RunAll(Features.LevelStarted));
        if (UILevelMaskView.IsUp) After(0.2f, UILevelMaskView.Drop);
        else DorpModel();
        After(0.3f, () =>
        {
            UILevel.Instance!.StartAni();
            IsCanCLickSet = true;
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
            _isCanClick = true;
            AddGuide();
        });
    }
}
