namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>When the card of the last target hasn't ended the level by then, it ends by itself.</summary>
    const float LongestWinDelay = 3;

    readonly List<MatchModel> itemdesktop = [];
    readonly Dictionary<string, TagetItem> _listTaget = [];
    int _failCount;
    bool _isCanClick, _isOpenWin, isWin, isFail;

    /// <summary>Things on the board.</summary>
    public IReadOnlyList<MatchModel> Items => itemdesktop;

    public IReadOnlyCollection<TagetItem> ListTaget => _listTaget.Values;

    /// <summary>The board is open for fingers.</summary>
    internal bool IsCanClickModel => _isCanClick;

    /// <summary>Things can be taken.</summary>
    public bool IsCanClick => _isCanClick && GameChechItems.IsNoFull();

    /// <summary>All targets are collected.</summary>
    public bool IsWin => isWin;

    /// <summary>Tray or time are used up, and the player hasn't gone on yet.</summary>
    public bool IsFail => isFail;

    /// <summary>Losses of this attempt; going on gets dearer with them.</summary>
    public int FailCount => _failCount;

    /// <summary>A finger was lifted over a thing.</summary>
    internal void MouseUp(MatchModel thing)
    {
        if (!_isCanClick || thing.IsInGameCheckItems || !IsOffered(thing)) return;
        RefreshDropTime();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        if (GameChechItems.IsNoFull()) OnClickItem(thing, ClearType.ClickClear);
        else thing.Addforce();
    }

    /// <summary>Sends a thing from the board to the tray.</summary>
    public void OnClickItem(MatchModel obj, ClearType clearType)
    {
        itemdesktop.Remove(obj);
        SoundManager.Instance.PlaySound("select_mode_fly.mp3");
        if (clearType != ClearType.MagnetClear && _listTaget.TryGetValue(obj.Name, out var target) && !target.IsFinshed) SoundManager.Instance.PlaySound("CollectGoal.mp3");
        GameChechItems.ClearAction(obj);
        Collect(obj, 1);
        if (!isWin && _listTaget.Values.All(static target => target.IsFinshed)) SetWin();
    }

    /// <summary>It is a target, and all of it has been collected.</summary>
    internal bool IsClearTaget(MatchModel thing) => _listTaget.GetValueOrDefault(thing.Name) is { IsFinshed: true };

    void Collect(MatchModel thing, int number)
    {
        if (!_listTaget.TryGetValue(thing.Name, out var target)) return;
        target.CurNum += number;
        EventConter.Instance.Dispatcher(UILevelEvent.UpdateProgress, new(thing.Name, this, target));
    }

    // How it ends

    /// <summary>The level is won with the last target, before its group bursts.</summary>
    void SetWin()
    {
        isWin = true;
        _isCanClick = false;
        After(LongestWinDelay, WinGame);
    }

    /// <summary>Ends a won level: what it earns is the player's before the view that shows it opens.</summary>
    public void WinGame()
    {
        if (_isOpenWin || !isWin) return;
        _isOpenWin = true;
        isInGame = false;
        var prize = Pay();
        UIPassLevel.OnShow(prize);
    }

    static LevelPrize Pay()
    {
        var player = UserModel.Instance;
        var prize = new LevelPrize(GameController.Instance.EnterGameByPower, player.CurLevel >= Consts.ContinueLevel ? 1 : 0,
            [.. Features.Who<ILevelPrize>().SelectMany(static feature => feature.WinLevel())]);
        if (prize.Stars > 0) player.OnAddCurrency(prize.Stars, RewardType.RewardType_Star, ResChangeType.PassLevel);
        if (prize.HasLife) player.OnAddCurrency(1, RewardType.RewardType_Power, ResChangeType.PassLevel);
        CommonModel.Instance.IsTodayPassLv = true;
        CommonModel.Instance.TodayGameTimes++;
        player.OnNextLevel();
        return prize;
    }

    /// <summary>The tray is full.</summary>
    internal void FailGame()
    {
        if (Fail()) After(0.2f, UILevelContinue.OnShow);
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
}
