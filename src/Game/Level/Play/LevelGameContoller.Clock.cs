namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>Seconds without a touch until a hint comes, and how much longer the first one waits.</summary>
    const float HintDelay = 5, FirstHintDelay = 10;

    const int LastMinute = 60, LastSeconds = 32;

    /// <summary>Whoever keeps the level waiting, and whether he covers the board.</summary>
    readonly Dictionary<object, bool> holders = [];

    int _gameTime, _gameAllTime;
    float _detime, _dropTime;

    /// <summary>Seconds left of this level. The clock of the whole game has the same name: in here it is <see cref="Game.GameTime"/>.</summary>
    public int GameTime => _gameTime;

    /// <summary>Seconds at the start; below 1 the level has no limit.</summary>
    public int GameAllTime => _gameAllTime;

    public bool IsStopTime => holders.Count > 0;

    /// <summary>Something lies over the board: no finger reaches it.</summary>
    public bool IsCovered => holders.ContainsValue(true);

    /// <summary>
    /// Stops the clock, or starts it again for this owner: it runs when nobody holds it any more. Views and nodes say
    /// <see cref="LevelHolds.HoldsLevel"/> instead.
    /// </summary>
    public void SetStopTime(bool flag, object owner, bool covers = false)
    {
        if (flag) holders[owner] = covers;
        else holders.Remove(owner);
    }

    /// <summary>Seconds of this attempt in which the level didn't wait.</summary>
    public float PlayedTime { get; private set; }

    /// <summary>Seconds for which the countdown is frozen, though the player goes on.</summary>
    public float FrozenTime { get; private set; }

    internal void Freeze(float seconds) => FrozenTime = seconds;

    /// <summary>The player knows what to do: the next hint can wait.</summary>
    public void RefreshDropTime() => _dropTime = 0;

    /// <summary>The player looks around first: the next hint can wait even longer.</summary>
    void PutHintOff() => _dropTime = -FirstHintDelay;

    void SetClock(int seconds) => _gameTime = _gameAllTime = seconds;

    /// <summary>No time has passed in this attempt.</summary>
    void ResetClock()
    {
        _detime = FrozenTime = PlayedTime = 0;
        PutHintOff();
    }

    protected override void OnUpdate()
    {
        if (Phase != LevelPhase.Playing || IsStopTime) return;
        PlayedTime += Host.Current.Clock.Delta;
        if (_gameAllTime < 1) return;
        if (FrozenTime > 0)
        {
            FrozenTime -= Host.Current.Clock.Delta;
            if (FrozenTime <= 0) EventGlobal.DispatchEvent(EventEnum.ShowXuehua, false);
            return;
        }
        _detime += Host.Current.Clock.Delta;
        _dropTime += Host.Current.Clock.Delta;
        if (_detime < 1) return;
        _detime--;
        _gameTime--;
        ShowTime();
        if (_gameTime < 1) GameOverTime();
        else Hint();
    }

    public void AddGameTime(int seconds) => _gameTime += seconds;

    /// <summary>Seconds that were added already fly to the clock, which counts them when they arrive.</summary>
    /// <param name="place">Seen from the board's eye.</param>
    internal void BringTime(Vector3 place, int seconds)
    {
        SoundManager.Instance.PlaySound("TimeIncrease.mp3");
        var streaks = Show.Light(new LightStreaks { Position = LevelShow.OnScreen(place) });
        streaks.Ended += () => streaks.Destroy();
        streaks.FlyTo(UILevel.Instance!.TimeBg, ShowTime);
        Show.Number($"+{seconds}", place);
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
                // It needs room for what it fetches: two places do if the tray has begun a target.
                case GameCheckItems.Slots - 2 when boosters[LevelItemType.LevelItemType_Magnet].Refusal is null:
                    Tell(LevelItemType.LevelItemType_Magnet, "ID1164");
                    break;
                default: Tell(LevelItemType.LevelItemType_Refresh, "ID1166"); break;
            }
        }

        static void Tell(LevelItemType booster, string textId, bool isUrgent = false) =>
            EventGlobal.DispatchEvent(EventEnum.ShowLevelItemTip, booster, textId, isUrgent);
    }
}

static class LevelHolds
{
    /// <summary>While this is on the screen the level waits. Say it once, in the constructor.</summary>
    /// <param name="covers">Fingers can't reach the board either.</param>
    public static void HoldsLevel(this Lifecycle owner, bool covers = true) =>
        owner.WhileLive(() => LevelGameContoller.Instance.SetStopTime(true, owner, covers), () => LevelGameContoller.Instance.SetStopTime(false, owner));
}
