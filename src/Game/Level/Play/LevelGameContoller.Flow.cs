namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    readonly List<MatchModel> itemdesktop = [];
    readonly Dictionary<string, TagetItem> _listTaget = [];
    int _gameTime, _gameAllTime, _gameTimeCur, _failCount;
    float _detime;
    bool _isCanClick, _isStopTime, _isOpenWin, isWin, isFail;

    /// <summary>Seconds left.</summary>
    public int GameTime => _gameTime;

    /// <summary>Seconds at the start; below 1 the level has no limit.</summary>
    public int GameAllTime => _gameAllTime;

    /// <summary>Seconds played.</summary>
    public int GameTimeCur => _gameTimeCur;

    /// <summary>Losses of this attempt; going on gets dearer with them.</summary>
    public int FailCount => _failCount;

    public bool IsWin => isWin;

    public bool IsFail => isFail;

    public IReadOnlyCollection<TagetItem> ListTaget => _listTaget.Values;

    /// <summary>Things on the board.</summary>
    public IReadOnlyList<MatchModel> Items => itemdesktop;

    /// <summary>Things can be taken.</summary>
    public bool IsCanClick => _isCanClick && GameChechItems.IsNoFull();

    /// <summary>The pause button and the boosters answer.</summary>
    public bool IsCanCLickSet { get; private set; }

    /// <summary>Stops the clock for whatever covers the board, and starts it again.</summary>
    public void SetStopTime(bool flag) => _isStopTime = flag;

    protected override void OnUpdate()
    {
        if (_gameAllTime < 1 || !_isCanClick || _isStopTime) return;
        _detime += Host.Current.Clock.Delta;
        if (_detime < 1) return;
        _detime = 0;
        _gameTime--;
        _gameTimeCur++;
        EventGlobal.DispatchEvent(EventEnum.UpdateGameTime, _gameTime);
        if (_gameTime < 1) GameOverTime();
    }

    /// <summary>A finger was lifted over a thing.</summary>
    internal void MouseUp(MatchModel thing)
    {
        if (!_isCanClick || thing.IsInGameCheckItems) return;
        if (GameChechItems.IsNoFull()) OnClickItem(thing, ClearType.ClickClear);
        else thing.Addforce();
    }

    /// <summary>Sends a thing from the board to the tray.</summary>
    public void OnClickItem(MatchModel obj, ClearType clearType)
    {
        obj.ClearType = clearType;
        itemdesktop.Remove(obj);
        SoundManager.Instance.PlaySound("select_mode_fly.mp3");
        GameChechItems.ClearAction(obj);
        Count(obj, 1);
        SetWin();
    }

    void Count(MatchModel thing, int number)
    {
        if (!_listTaget.TryGetValue(thing.Name, out var target)) return;
        target.CurNum += number;
        EventConter.Instance.Dispatcher(UILevelEvent.UpdateProgress, new(thing.Name, target, target));
    }

    /// <summary>The level is won with the last target, before its group bursts.</summary>
    void SetWin()
    {
        if (isWin || !_listTaget.Values.All(target => target.IsFinshed)) return;
        isWin = true;
        _isCanClick = false;
        After(3, WinGame);
    }

    /// <summary>Ends a won level. The card of the last target calls it when it has turned; without one it comes by itself.</summary>
    public void WinGame()
    {
        if (_isOpenWin || !isWin) return;
        _isOpenWin = true;
        isInGame = false;
        UserModel.Instance.OnNextLevel();
        UIPassLevel.OnShow();
    }

    /// <summary>The tray is full.</summary>
    internal void FailGame()
    {
        if (!Fail()) return;
        After(0.2f, UILevelContinue.OnShow);
    }

    void GameOverTime()
    {
        if (Fail()) UILevelResurgenceTime.OnShow();
    }

    bool Fail()
    {
        if (isWin || isFail) return false;
        isFail = true;
        _isCanClick = false;
        _failCount++;
        return true;
    }

    /// <summary>A group has run together: it bursts.</summary>
    internal void ClearItem(ClearList group)
    {
        var place = group.ClearLists[0].Node.WorldPosition;
        foreach (var thing in group.ClearLists) thing.Node.Destroy();
        var seen = board.ItemCamera.ToScreen(place);
        ResLoadMgr.Instance.LoadMergeEffect(effect => ((RectNode)effect).Offset = seen);
    }
}
