namespace Tumbletray.Game;

public sealed partial class LevelGameContoller // alias RunningLevel
{
    /// <summary>Seconds without a move by the player until a hint appears.</summary>
    const float HintDelay = 5;

    /// <summary>The seconds that are added to <see cref="HintDelay"/> at the start of a level and after a booster.</summary>
    const float ExtraHintDelay = 10;

    const int LastMinute = 60;

    /// <summary>The number of remaining seconds from which the clock's bar is red.</summary>
    const int RedBarSeconds = 32;

    /// <summary>Seconds since the countdown last moved.</summary>
    float partOfSecond;

    /// <summary>Seconds since the player's last move or the last hint. Below 0 while the next hint has an additional delay.</summary>
    float idleSeconds = -ExtraHintDelay;

    public int SecondsLeft { get; private set; }

    /// <summary>The level's seconds at the start; 0 or less means that there is no limit.</summary>
    public int TotalSeconds { get; private set; }

    /// <summary>The seconds of this attempt, without those in which the level waited.</summary>
    public float PlayedSeconds { get; private set; }

    /// <summary>The seconds for which the countdown is still frozen, while the player can go on.</summary>
    public float FrozenSeconds { get; private set; }

    internal void Freeze(float seconds) => FrozenSeconds = seconds;

    /// <summary>Restarts the delay until the next hint, after a move by the player or after another hint.</summary>
    internal void RestartHintDelay() => idleSeconds = 0;

    /// <summary>Restarts the delay until the next hint and makes it longer, because the player has to look around first.</summary>
    void DelayHint() => idleSeconds = -ExtraHintDelay;

    protected override void OnUpdate()
    {
        if (Phase != LevelPhase.Playing || LevelPauses.IsPaused) return;
        PlayedSeconds += Host.Current.Clock.Delta;
        // Without a time limit there are no hints either.
        if (TotalSeconds < 1) return;
        if (FrozenSeconds > 0)
        {
            FrozenSeconds -= Host.Current.Clock.Delta;
            // The frost around the board disappears.
            if (FrozenSeconds <= 0) EventGlobal.DispatchEvent(EventKeys.ShowXuehua, false);
            return;
        }
        partOfSecond += Host.Current.Clock.Delta;
        idleSeconds += Host.Current.Clock.Delta;
        if (partOfSecond < 1) return;
        partOfSecond--;
        SecondsLeft--;
        ShowTime();
        if (SecondsLeft < 1) OnTimeUp();
        else ShowHint();
    }

    public void AddGameTime(int seconds) => SecondsLeft += seconds;

    /// <summary>Lets seconds fly to the clock, which shows them when they arrive. They must have been added already.</summary>
    /// <param name="position">Where the seconds come from, in camera space.</param>
    internal void FlyTimeToClock(Vector3 position, int seconds)
    {
        SoundManager.Instance.PlaySound("TimeIncrease.mp3");
        var streaks = Effects.AddOverlay(new LightStreaks { Position = LevelEffects.ToInterface(position) });
        streaks.Ended += () => streaks.Destroy();
        streaks.FlyTo(UILevel.Instance!.Clock, ShowTime);
        Effects.ShowNumber($"+{seconds}", position);
    }

    void ShowTime()
    {
        EventGlobal.DispatchEvent(EventKeys.UpdateGameTime, SecondsLeft);
        // The clock rings its alarm when the last minute ("1fenzhong") begins. Before that, the alarm is reset, since time may be added.
        EventGlobal.DispatchEvent(SecondsLeft > LastMinute ? EventEnum.ShowTimeAni_1fenzhongAfter : EventEnum.ShowTimeAni_1fenzhong);
        EventGlobal.DispatchEvent(EventKeys.ShowTimeprocessColor, ClockColour());
    }

    /// <summary>Returns the number of the colour that the clock's bar has now.</summary>
    int ClockColour()
    {
        const int green = 0, yellow = 1, red = 2;
        bool isFirstHalf = SecondsLeft * 2 > TotalSeconds;
        if (isFirstHalf) return green;
        return SecondsLeft > RedBarSeconds ? yellow : red;
    }

    /// <summary>Recommends the booster that would help now, when time is running out or the player seems lost.</summary>
    void ShowHint()
    {
        const string freezeTheClock = "ID1163", undoTheLast = "ID1165", tryTheMagnet = "ID1164", letTheWindBlow = "ID1166";
        const int lastReminder = 10, secondReminder = 30;
        if (SecondsLeft is lastReminder or secondReminder or LastMinute)
            Recommend(Booster.Freeze, freezeTheClock, isUrgent: SecondsLeft < LastMinute);
        else if (SecondsLeft > lastReminder && idleSeconds >= HintDelay)
        {
            RestartHintDelay();
            switch (Tray.SingleCount)
            {
                case TrayDisplay.SlotCount - 1: Recommend(Booster.Undo, undoTheLast); break;
                // The magnet needs room for what it fetches. Two free slots are enough if the tray already holds a target.
                case TrayDisplay.SlotCount - 2 when boosters[Booster.Magnet].RefusalTextId is null:
                    Recommend(Booster.Magnet, tryTheMagnet);
                    break;
                default: Recommend(Booster.Wind, letTheWindBlow); break;
            }
        }

        static void Recommend(BoosterType booster, string textId, bool isUrgent = false) =>
            EventGlobal.DispatchEvent(EventKeys.ShowLevelItemTip, new(booster, textId, isUrgent));
    }

    /// <summary>Not the game's own clock. In this class that is <see cref="Game.GameTime"/>.</summary>
    [Obsolete("Use SecondsLeft")] public int GameTime => SecondsLeft;
    [Obsolete("Use TotalSeconds")] public int GameAllTime => TotalSeconds;
    [Obsolete("Use RestartHintDelay")] public void RefreshDropTime() => RestartHintDelay();

    [Obsolete("Use LevelPauses")]
    public void SetStopTime(bool isStopped, object owner, bool coversBoard = false)
    {
        if (isStopped) LevelPauses.Begin(owner, coversBoard);
        else LevelPauses.End(owner);
    }
}
