namespace Tumbletray.Game;

/// <summary>
/// Runs a level. <see cref="Init"/> starts the one that the player has come to, behind the black mask or without it; the
/// views show what it tells over <see cref="EventGlobal"/> and <see cref="UILevelEvent"/>. Whatever a level does later than
/// at once goes through <see cref="After"/> or a routine of its things, and so ends with the attempt.
/// </summary>
public sealed partial class LevelGameContoller : Component
{
    readonly Board board = new();
    readonly SelectController select;

    /// <summary>The things of this attempt; everything that belongs to it ends with this node.</summary>
    Node gameItems = new();

    public LevelGameContoller()
    {
        GameChechItems = new(this);
        select = new(this);
    }

    public static LevelGameContoller Instance => Host.Current.Service<LevelGameContoller>(static made =>
        Host.Current.World.Add(new Node("GameFence") { Active = false, Components = [made] }));

    /// <summary>The tray.</summary>
    public GameCheckItems GameChechItems { get; }

    /// <summary>A level is being played.</summary>
    public bool isInGame { get; private set; }

    protected override void OnCreated()
    {
        Node.Add(board);
        Node.Add(select);
        board.Eye.Add(new Node("Tray") { Components = [GameChechItems] });
        GameController.Instance.ItemCamera = board.ItemCamera;
    }

    /// <summary>Starts the player's level, whatever was going on before.</summary>
    public void Init()
    {
        RecyclModel();
        Node.Active = true;
        GameController.Instance.SetGameState(GameState.GameState_Level);
        GameController.Instance.SetItemCameraState(true);
        var level = LevelModel.Instance;
        _gameTime = _gameAllTime = level.GameTime();
        isInGame = true;
        foreach (var (name, sets) in level.TagetList) _listTaget[name] = new(name, 3 * sets.ModelNum);
        UILevel.OnShow();
        board.Fit(UILevel.Instance!.BoardArea);
        gameItems.Run(InitGames([.. level.TagetList.Values, .. level.NomalList.Values]));
    }

    /// <summary>Ends everything that is left of the last attempt.</summary>
    public void RecyclModel()
    {
        gameItems.Destroy();
        gameItems = new("GameItems");
        Node.Add(gameItems);
        GameChechItems.ClearShowPos();
        select.CloseStart();
        itemdesktop.Clear();
        _listTaget.Clear();
        isInGame = isFail = isWin = _isOpenWin = _isCanClick = _isStopTime = IsCanCLickSet = false;
        _failCount = _gameTimeCur = 0;
        _detime = 0;
    }

    /// <summary>Runs a step of this attempt some seconds later, unless another one has begun by then.</summary>
    void After(float seconds, Action step)
    {
        gameItems.Run(Wait());

        IEnumerator<Wait> Wait()
        {
            yield return seconds;
            step();
        }
    }

    IEnumerator<Wait> InitGames(ModelData[] kinds)
    {
        int waiting = kinds.Sum(kind => 3 * kind.ModelNum);
        var attempt = gameItems;
        var made = new List<Node>(waiting);
        foreach (var kind in kinds)
            for (int i = 0; i < 3 * kind.ModelNum; i++) ResLoadMgr.Instance.Loadmodel(kind.ModelName, made.Add);
        yield return Wait.Until(() => made.Count == waiting);
        var places = board.Places(waiting).ToArray();
        Random.Shared.Shuffle(places);
        for (int i = 0; i < waiting; i++)
        {
            var thing = new MatchModel();
            made[i].Layer = Board.ItemLayer;
            made[i].Position = places[i];
            made[i].Angles = new(Random.Shared.Next(360), Random.Shared.Next(360), Random.Shared.Next(360));
            made[i].Get<Body>()!.Kinematic = true;
            made[i].Add(thing);
            attempt.Add(made[i]);
            itemdesktop.Add(thing);
        }
        UILevel.Instance!.StartAni();
        IsCanCLickSet = true;
        if (UILevelMaskView.IsUp) After(0.2f, UILevelMaskView.Drop);
        else DorpModel();
    }

    /// <summary>Lets everything fall; the mask calls it when it has gone.</summary>
    public void DorpModel()
    {
        foreach (var thing in itemdesktop) thing.UpdateKinematic(false);
        After(0.3f, () =>
        {
            _isCanClick = true;
            select.StartSelet();
        });
    }
}
