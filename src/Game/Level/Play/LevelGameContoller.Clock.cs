namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>Seconds without a touch until a hint comes, and how much longer the first one waits.</summary>
    const float HintDelay = 5, FirstHintDelay = 10;

    const int LastMinute = 60, LastSeconds = 32;

    int _gameTime, _gameAllTime;
    float _detime, _dropTime;
    bool _isStopTime;

    /// <summary>Seconds left.</summary>
    public int GameTime => _gameTime;

    /// <summary>Seconds at the start; below 1 the level has no limit.</summary>
    public int GameAllTime => _gameAllTime;

    /// <summary>Something covers the board or explains it.</summary>
    public bool IsStopTime => _isStopTime;

    /// <summary>Stops the clock for whatever covers the board, and starts it again.</summary>
    public void SetStopTime(bool flag) => _isStopTime = flag;

    /// <summary>The player knows what to do: the next hint can wait.</summary>
    public void RefreshDropTime() => _dropTime = 0;

    protected override void OnUpdate()
    {
        board.Fit(UILevel.Instance!.BoardArea);
        if (_gameAllTime < 1 || !_isCanClick || _isStopTime) return;
        _detime += Host.Current.Clock.Delta;
        _dropTime += Host.Current.Clock.Delta;
        if (_detime < 1) return;
        _detime--;
        _gameTime--;
        ShowTime();
        if (_gameTime < 1) GameOverTime();
        else Hint();
    }

    void ShowTime()
    {
        EventGlobal.DispatchEvent(EventEnum.UpdateGameTime, _gameTime);
        EventGlobal.DispatchEvent(_gameTime > LastMinute ? EventEnum.ShowTimeAni_1fenzhongAfter : EventEnum.ShowTimeAni_1fenzhong);
        EventGlobal.DispatchEvent(EventEnum.ShowTimeprocessColor, _gameTime * 2 > _gameAllTime ? 0 : _gameTime > LastSeconds ? 1 : 2);
    }

    /// <summary>Points at the booster that would help now: when time runs out, or when the player seems lost.</summary>
    void Hint()
    {
        if (_gameTime is 10 or 30 or LastMinute) Tell(LevelItemType.LevelItemType_Ice, "ID1163", _gameTime < LastMinute);
        else if (_gameTime > 10 && _dropTime >= HintDelay)
        {
            RefreshDropTime();
            switch (GameChechItems.CountFail)
            {
                case GameCheckItems.Slots - 1: Tell(LevelItemType.LevelItemType_Recall, "ID1165"); break;
                case GameCheckItems.Slots - 2: Tell(LevelItemType.LevelItemType_Magnet, "ID1164"); break;
                default: Tell(LevelItemType.LevelItemType_Refresh, "ID1166"); break;
            }
        }

        static void Tell(LevelItemType booster, string text, bool isUrgent = false) =>
            EventGlobal.DispatchEvent(EventEnum.ShowLevelItemTip, booster, I18N.GetText(text), isUrgent);
    }
}
