namespace Tumbletray.Game;

/// <summary>
/// The player's lives. A level costs a life, and a win gives it back. A missing life returns after half an hour, even while the game is
/// closed. Lives can be unlimited for some time, and levels cost nothing then.
/// </summary>
public sealed partial class UserModel
{
    /// <summary>
    /// The name of the planned notification for the next life. It is a part of the saved game, but nothing shows it:
    /// <see cref="Reminders"/> notices by itself when all lives are back.
    /// </summary>
    const string NextLifePush = "push_liveFull";

    /// <summary>The seconds until a missing life returns.</summary>
    public const int SecondsPerLife = 1800;

    public int MaxLives => Data.MaxPower;

    /// <summary>When the next life is due; 0 while none is missing.</summary>
    public long NextLifeTime => Data.PowerRecoverytime;

    public bool HasUnlimitedLives => Data.OpenInfinite && Data.EndInfiniteTime > GameTime.Seconds;

    public long UnlimitedLivesEnd => Data.EndInfiniteTime;

    public bool HasFullLives() => HasUnlimitedLives || Data.power >= Data.MaxPower;

    public void SetMaxPower(int count)
    {
        Data.MaxPower = count;
        SaveData();
        ReturnDueLives();
    }

    void AddUnlimitedLives(int seconds)
    {
        Data.EndInfiniteTime = (HasUnlimitedLives ? Data.EndInfiniteTime : GameTime.Seconds) + seconds;
        Data.OpenInfinite = true;
        SaveData();
        Schedule.Instance.PushCancelNotific(NextLifePush);
    }

    /// <summary>Gives back the lives that are due. Called once a second and after every change.</summary>
    void ReturnDueLives()
    {
        if (HasUnlimitedLives) return;
        if (Data.OpenInfinite)
        {
            // The time with unlimited lives has just ended.
            Data.OpenInfinite = false;
            SaveData();
        }
        long now = GameTime.Seconds, due = Data.PowerRecoverytime;
        if (Data.power >= Data.MaxPower) SetNextLifeTime(0);
        // If the clock was set back, the wait must not get longer than usual.
        else if (due == 0 || due > now + SecondsPerLife) SetNextLifeTime(now + SecondsPerLife);
        else if (due <= now)
        {
            // The next wait begins only now, even if the last life was due long ago. If no life is missing any more, AddCurrency ends the wait.
            SetNextLifeTime(now + SecondsPerLife);
            AddCurrency((now - due) / SecondsPerLife + 1, ItemType.Life, ChangeReason.RecoverStamina);
        }
    }

    void SetNextLifeTime(long time)
    {
        if (Data.PowerRecoverytime == time) return;
        Data.PowerRecoverytime = time;
        SaveData();
        if (time == 0) Schedule.Instance.PushCancelNotific(NextLifePush);
        else Schedule.Instance.PushAddNotific(NextLifePush, time - GameTime.Seconds);
    }

    [Obsolete("Use MaxLives")] public int MaxPower => MaxLives;
    [Obsolete("Use NextLifeTime")] public long PowerRecovertime => NextLifeTime;
    [Obsolete("Use HasUnlimitedLives")] public bool OpenInfinite => HasUnlimitedLives;
    [Obsolete("Use UnlimitedLivesEnd")] public long EndInfiniteTime => UnlimitedLivesEnd;
    [Obsolete("Use HasFullLives")] public bool IsFullPower() => HasFullLives();
}
