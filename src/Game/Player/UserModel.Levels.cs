namespace Tumbletray.Game;

public sealed partial class UserModel
{
    /// <summary>The level to play next.</summary>
    public int CurLevel => Data.lv;

    /// <summary>The player has won the level. Answers what the win screen shows of it.</summary>
    public IReadOnlyList<PrizeCard> OnNextLevel()
    {
        var cards = Features.WinLevel();
        MoveTo(Data.lv + 1);
        foreach (var follow in Features.LevelReached) Guarded.Run("player", follow);
        TellOfLevel();
        EventGlobal.DispatchEvent(EventEnum.UpdateEarGame);
        return cards;
    }

    /// <summary>For trying things out: back by one. <paramref name="call"/> comes when that level can be played.</summary>
    public void OnLastLevel(Action? call = null) => SetLevel(Math.Max(Data.lv - 1, 1), call);

    /// <summary>For trying things out: to any level. <paramref name="call"/> comes when that level can be played.</summary>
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
