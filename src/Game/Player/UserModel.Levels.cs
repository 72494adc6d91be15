namespace Tumbletray.Game;

public sealed partial class UserModel
{
    /// <summary>The level to play next.</summary>
    public int CurLevel => Data.lv;

    /// <summary>Called when the player has won the level. Returns what the win screen shows.</summary>
    public IReadOnlyList<WinCard> WinLevel()
    {
        var cards = LevelObservers.LevelWon();
        SaveLevel(Data.lv + 1);
        LevelObservers.NextLevelUnlocked();
        NotifyLevelChange();
        EventGlobal.DispatchEvent(EventEnum.UpdateEarGame);
        return cards;
    }

    /// <summary>Goes back by one level, for tests. <paramref name="onLoaded"/> is called when that level can be played.</summary>
    public void OnLastLevel(Action? onLoaded = null) => SetLevel(Math.Max(Data.lv - 1, 1), onLoaded);

    /// <summary>Goes to any level, for tests and testers. <paramref name="onLoaded"/> is called when that level can be played.</summary>
    public void SetLevel(int level, Action? onLoaded = null)
    {
        if (level < 1) return;
        SaveLevel(level, onLoaded);
        WinningStreakModel.Instance.StartWhenUnlocked();
        NotifyLevelChange();
    }

    void SaveLevel(int level, Action? onLoaded = null)
    {
        Data.lv = level;
        SaveData();
        // Loads the level's board.
        ReachedLevel.Instance.OnLevelChanged(onLoaded);
    }

    static void NotifyLevelChange()
    {
        // All four mean the same. Only the first has listeners at present.
        EventGlobal.DispatchEvent(EventEnum.LevelChanged);
        EventGlobal.DispatchEvent(EventEnum.UpdateJewelChallenge);
        EventGlobal.DispatchEvent(EventEnum.UpdateFindTreaAndStarCup);
        EventGlobal.DispatchEvent(EventEnum.LockPass);
    }

    [Obsolete("Use WinLevel")] public IReadOnlyList<WinCard> OnNextLevel() => WinLevel();
}
