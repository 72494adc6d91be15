namespace Tumbletray.Game;

public sealed partial class LevelGameContoller // alias RunningLevel
{
    /// <summary>Continues the level after the player has failed. The more the player has paid, the more help there is.</summary>
    public void Revive(RevivalHelp help)
    {
        var (recallCount, seconds, strike) = HelpFor(help);
        // Add the seconds at once. The clock that brings them is only animation.
        AddGameTime(seconds);
        if (Phase == LevelPhase.Failed) Phase = LevelPhase.Resuming;
        After(ReturnToBoard(recallCount), () =>
        {
            if (Phase != LevelPhase.Resuming) return;
            Phase = LevelPhase.Playing;
            Run(HelpAfterFailing(seconds, strike));
        });
    }

    static readonly StrikeSize SmallStrike = new(SetCount: 2, TargetSetCount: 1), BigStrike = new(SetCount: 3, TargetSetCount: 3);

    /// <summary>
    /// Returns what the player gets for going on: the number of objects that return from the tray, the additional seconds, and a strike of
    /// lightning or null.
    /// </summary>
    static (int RecallCount, int Seconds, StrikeSize? Strike) HelpFor(RevivalHelp help)
    {
        const int allSlots = TrayDisplay.SlotCount, minute = 60;
        return help switch
        {
            Revival.ThreeObjects => (RecallCount: 3, Seconds: 0, Strike: null),
            Revival.EmptyTray => (allSlots, 0, null),
            Revival.EmptyTrayAndSmallStrike => (allSlots, 0, SmallStrike),
            Revival.EmptyTrayAndBigStrike => (allSlots, 0, BigStrike),
            Revival.TwentySeconds => (0, 20, null),
            Revival.Minute => (0, minute, null),
            Revival.MinuteAndSmallStrike => (0, minute, SmallStrike),
            _ => (0, minute, BigStrike),
        };
    }

    IEnumerator<Wait> HelpAfterFailing(int seconds, StrikeSize? strike)
    {
        yield return Wait.For(new BoosterEntrance(this).Play(seconds, strike is { } size ? [size] : []));
        // An object may have landed in the last slot after time was up.
        if (!Tray.HasRoom) OnTrayFull();
    }

    /// <summary>Sends the last objects in the tray back to the board, one after another. Returns how many seconds that takes.</summary>
    float ReturnToBoard(int recallCount)
    {
        const float gap = 0.05f, landingSeconds = 0.4f;
        float delay = 0;
        // A robot sweeps the whole tray empty. Single objects fly back by themselves.
        var sweeper = recallCount == TrayDisplay.SlotCount ? TraySweep.Start(Effects, Tray) : null;
        foreach (var boardObject in TakeBack(recallCount))
        {
            delay = sweeper is null ? delay + gap : sweeper.SecondsUntil(boardObject);
            After(delay, () =>
            {
                SoundManager.Instance.PlaySound("Item_Recall.mp3");
                boardObject.FlyBack(Node);
            });
        }
        return delay + landingSeconds;
    }

    /// <summary>
    /// Makes the last objects in the tray part of the board again, so that they have to be collected once more. Returns them, the last one
    /// first. They stay where they are until the caller moves them.
    /// </summary>
    internal IReadOnlyList<BoardObject> TakeBack(int count)
    {
        var last = Tray.TakeBack(count);
        foreach (var boardObject in last)
        {
            boardObject.LeaveTray();
            objects.Add(boardObject);
            CountTarget(boardObject, change: -1);
        }
        return last;
    }

    /// <summary>Called when the player gives the level up. After that, nothing happens in it any more.</summary>
    public void GiveUp()
    {
        LevelObservers.LevelGivenUp();
        Phase = LevelPhase.GivenUp;
    }

    /// <summary>Leaves the level for the hall.</summary>
    public void LeaveForHall()
    {
        UILevel.OnClose();
        UIHallView.OnShow();
        LevelStage.Instance.ReplaceLevel();
        LevelStage.Instance.Active = false;
        EventGlobal.DispatchEvent(EventEnum.LevelLeft);
    }

    [Obsolete("Use GiveUp")] public void FailLevel() => GiveUp();
    [Obsolete("Use Revive")] public void Resurgence(RevivalHelp help) => Revive(help);
    [Obsolete("Use LeaveForHall")] public void ExitLevelGame() => LeaveForHall();
}
