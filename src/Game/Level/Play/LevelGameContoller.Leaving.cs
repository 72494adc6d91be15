namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>The player goes on after a loss.</summary>
    public void Resurgence(ResurgenceType type)
    {
        switch (type)
        {
            case ResurgenceType.ResurgenceType_Ad: Resurgence(3); break;
            case < ResurgenceType.ResurgenceType_Ad20Time: Resurgence(GameChechItems.Things.Count); break;
            case ResurgenceType.ResurgenceType_Ad20Time: AddTime(20); break;
            default: AddTime(60); break;
        }
    }

    /// <summary>Sends the last things of the tray back to the board, one after the other, and opens it again.</summary>
    void Resurgence(int recallCount)
    {
        const float gap = 0.05f, landing = 0.4f;
        float delay = 0;
        foreach (var thing in TakeBack(recallCount))
            After(delay += gap, () =>
            {
                SoundManager.Instance.PlaySound("Item_Recall.mp3");
                thing.ReturnPos(gameItems);
            });
        After(delay + landing, GoOn);
    }

    /// <summary>
    /// The last things of the tray belong to the board again and have to be collected anew; the last one comes first. They are still
    /// where they stood: whoever calls it sends them on their way.
    /// </summary>
    internal IReadOnlyList<MatchModel> TakeBack(int count)
    {
        var last = GameChechItems.Return(count);
        foreach (var thing in last)
        {
            thing.LeaveTray();
            itemdesktop.Add(thing);
            Collect(thing, -1);
        }
        return last;
    }

    void AddTime(int seconds)
    {
        // So long the player looks at the clock that counts up.
        const int lookTime = 2;
        SoundManager.Instance.PlaySound("TimeIncrease.mp3");
        _gameTime += seconds + lookTime;
        ShowTime();
        After(0.4f, GoOn);
    }

    void GoOn()
    {
        if (Phase != LevelPhase.Lost) return;
        Phase = LevelPhase.Playing;
        // The last thing may have come down after time was up.
        if (!GameChechItems.IsNoFull()) FailGame();
    }

    /// <summary>The player gives the level up.</summary>
    public void FailLevel() => RunAll(Features.LevelLost);

    /// <summary>Leaves the level for the hall.</summary>
    public void ExitLevelGame()
    {
        UILevel.OnClose();
        UIHallView.OnShow();
        RecyclModel();
        Node.Active = false;
        EventGlobal.DispatchEvent(EventEnum.EnterLevel);
    }
}
