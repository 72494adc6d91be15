namespace Tumbletray.Game;

/// <summary>
/// A level costs a life, and winning it gives that back. A missing life returns after half an hour, also while the game is
/// closed. For a time lives can be unlimited; then levels cost nothing.
/// </summary>
public sealed partial class UserModel
{
    /// <summary>Seconds until a missing life is back.</summary>
    public const int PowerPeriod = 1800;

    public int MaxPower => Data.MaxPower;

    /// <summary>When the next life is due; 0 while none is missing.</summary>
    public long PowerRecovertime => Data.PowerRecoverytime;

    /// <summary>Lives are unlimited now.</summary>
    public bool OpenInfinite => Data.OpenInfinite && Data.EndInfiniteTime > GameTime.Seconds;

    public long EndInfiniteTime => Data.EndInfiniteTime;

    public bool IsFullPower() => OpenInfinite || Data.power >= Data.MaxPower;

    public void SetMaxPower(int num)
    {
        Data.MaxPower = num;
        SaveData();
    }

    // Lives that are the player's already but still fly to their counter, which doesn't show them yet

    public int WaitPowerAddNum { get; private set; }

    public int WaitPowerAddTime { get; private set; }

    /// <summary>Called before lives or seconds of unlimited lives are granted that will fly.</summary>
    public void ChangeStatus(int AddNum, int AddTime)
    {
        int after = Math.Min(Data.power + AddNum, Data.MaxPower);
        WaitPowerAddNum = AddNum > 0 && after > AddNum ? after - Data.power : 0;
        WaitPowerAddTime = AddTime;
    }

    /// <summary>They have landed.</summary>
    public void InitWaitStatus() => WaitPowerAddNum = WaitPowerAddTime = 0;

    void AddUnlimitedLives(int seconds)
    {
        Data.EndInfiniteTime = (OpenInfinite ? Data.EndInfiniteTime : GameTime.Seconds) + seconds;
        Data.OpenInfinite = true;
        SaveData();
    }

    /// <summary>Gives back the lives that are due. Runs once a second and after every change.</summary>
    void RefreshPower()
    {
        if (OpenInfinite) return;
        if (Data.OpenInfinite)
        {
            Data.OpenInfinite = false;
            SaveData();
        }
        long now = GameTime.Seconds, due = Data.PowerRecoverytime;
        if (Data.power - WaitPowerAddNum >= Data.MaxPower) SetDue(0);
        // A clock that was set back must not keep the lives away.
        else if (due == 0 || due > now + PowerPeriod) SetDue(now + PowerPeriod);
        else if (due <= now)
        {
            SetDue(now + PowerPeriod);
            OnAddCurrency((now - due) / PowerPeriod + 1, RewardType.RewardType_Power, ResChangeType.RecoverStamina);
        }
    }

    void SetDue(long time)
    {
        if (Data.PowerRecoverytime == time) return;
        Data.PowerRecoverytime = time;
        SaveData();
    }
}
