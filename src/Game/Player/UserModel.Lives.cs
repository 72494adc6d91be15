namespace Tumbletray.Game;

/// <summary>
/// The player's lives. A level costs a life, and a win gives it back. A missing life returns after half an hour, even while the game is
/// closed. Lives can be unlimited for some time, and levels cost nothing then.
/// </summary>
public sealed partial class UserModel
{
    /// <summary>The id of the notification for the next life.</summary>
    const string NextLifePush = "push_liveFull";

    /// <summary>The seconds until a missing life returns.</summary>
    public const int PowerPeriod = 1800;

    public int MaxPower => Data.MaxPower;

    /// <summary>When the next life is due; 0 while none is missing.</summary>
    public long PowerRecovertime => Data.PowerRecoverytime;

    /// <summary>Whether lives are unlimited now.</summary>
    public bool OpenInfinite => Data.OpenInfinite && Data.EndInfiniteTime > GameTime.Seconds;

    public long EndInfiniteTime => Data.EndInfiniteTime;

    public bool IsFullPower() => OpenInfinite || Data.power >= Data.MaxPower;

    public void SetMaxPower(int num)
    {
        Data.MaxPower = num;
        SaveData();
        RefreshPower();
    }

    void AddUnlimitedLives(int seconds)
    {
        Data.EndInfiniteTime = (OpenInfinite ? Data.EndInfiniteTime : GameTime.Seconds) + seconds;
        Data.OpenInfinite = true;
        SaveData();
        VanteoSdkManager.Instance.PushCancelNotific(NextLifePush);
    }

    /// <summary>Gives back the lives that are due. Called once a second and after every change.</summary>
    void RefreshPower()
    {
        if (OpenInfinite) return;
        if (Data.OpenInfinite)
        {
            // The time with unlimited lives has just ended.
            Data.OpenInfinite = false;
            SaveData();
        }
        long now = GameTime.Seconds, due = Data.PowerRecoverytime;
        if (Data.power >= Data.MaxPower) SetNextLifeTime(0);
        // If the clock was set back, the wait must not get longer than usual.
        else if (due == 0 || due > now + PowerPeriod) SetNextLifeTime(now + PowerPeriod);
        else if (due <= now)
        {
            // The next wait begins only now, even if the last life was due long ago. If no life is missing any more, OnAddCurrency ends the wait.
            SetNextLifeTime(now + PowerPeriod);
            OnAddCurrency((now - due) / PowerPeriod + 1, RewardType.RewardType_Power, ResChangeType.RecoverStamina);
        }
    }

    void SetNextLifeTime(long time)
    {
        if (Data.PowerRecoverytime == time) return;
        Data.PowerRecoverytime = time;
        SaveData();
        if (time == 0) VanteoSdkManager.Instance.PushCancelNotific(NextLifePush);
        else VanteoSdkManager.Instance.PushAddNotific(NextLifePush, time - GameTime.Seconds);
    }
}
