namespace Tumbletray.Game;

public sealed partial class UserModel
{
    /// <summary>The level to play next.</summary>
    public int CurLevel => Data.lv;

    /// <summary>Called when the player has won the level. Returns what the win screen shows.</summary>
    public IReadOnlyList<PrizeCard> OnNextLevel()
    {
        var cards = Features.WinLevel();
        MoveTo(Data.lv + 1);
        foreach (var follow in Features.LevelReached) Guarded.Run("player", follow);
        TellOfLevel();
        EventGlobal.DispatchEvent(EventEnum.UpdateEarGame);
        return cards;
    }

    /// <summary>Goes back by one level, for tests. <paramref name="call"/> is called when that level can be played.</summary>
    public void OnLastLevel(Action? call = null) => SetLevel(Math.Max(Data.lv - 1, 1), call);

    /// <summary>Goes to any level, for tests and testers. <paramref name="call"/> is called when that level can be played.</summary>
    public void SetLevel(int value, Action? call = null)
    {
        if (value < 1) return;
        MoveTo(value, call);
        EndlessAdvModel.Instance.BeginWhenDue();
        TellOfLevel();
    }

    void MoveTo(int level, Action? call = null)
    {
        Data.lv = level;
        SaveData();
        LevelModel.Instance.CheckLockInfiniteLevel(call);
    }

    static void TellOfLevel()
    {
        EventGlobal.DispatchEvent(EventEnum.UIHomeEvent_LV);
        EventGlobal.DispatchEvent(EventEnum.UpdateJewelChallenge);
        EventGlobal.DispatchEvent(EventEnum.UpdateFindTreaAndStarCup);
        EventGlobal.DispatchEvent(EventEnum.LockPass);
    }
}
