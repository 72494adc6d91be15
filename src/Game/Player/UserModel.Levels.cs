namespace Tumbletray.Game;

public sealed partial class UserModel
{
    /// <summary>The level to play next.</summary>
    public int CurLevel => Data.lv;

    /// <summary>Called when the player has won the level. Returns what the win screen shows.</summary>
    public IReadOnlyList<WinCard> OnNextLevel()
    {
        var cards = Features.WinLevel();
        SaveLevel(Data.lv + 1);
        foreach (var notify in Features.LevelReached) Guarded.Run("player", notify);
        NotifyLevelChange();
        EventGlobal.DispatchEvent(EventEnum.UpdateEarGame);
        return cards;
    }

    /// <summary>Goes back by one level, for tests. <paramref name="call"/> is called when that level can be played.</summary>
    public void OnLastLevel(Action? call = null) => SetLevel(Math.Max(Data.lv - 1, 1), call);

    /// <summary>Goes to any level, for tests and testers. <paramref name="call"/> is called when that level can be played.</summary>
    public void SetLevel(int value, Action? call = null)
    {
        if (value < 1) return;
        SaveLevel(value, call);
        EndlessAdvModel.Instance.StartWhenUnlocked();
        NotifyLevelChange();
    }

    void SaveLevel(int level, Action? call = null)
    {
        Data.lv = level;
        SaveData();
        // Loads the level's board.
        LevelModel.Instance.CheckLockInfiniteLevel(call);
    }

    static void NotifyLevelChange()
    {
        EventGlobal.DispatchEvent(EventEnum.UIHomeEvent_LV);
        EventGlobal.DispatchEvent(EventEnum.UpdateJewelChallenge);
        EventGlobal.DispatchEvent(EventEnum.UpdateFindTreaAndStarCup);
        EventGlobal.DispatchEvent(EventEnum.LockPass);
    }
}
