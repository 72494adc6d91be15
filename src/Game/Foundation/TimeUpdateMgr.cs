namespace Tumbletray.Game;

/// <summary>The game's beat: once a second everything that counts down hears of it.</summary>
public sealed class TimeUpdateMgr
{
    float second;
    int seconds;

    /// <summary>Another minute has been played.</summary>
    public event Action? MinutePlayed;

    internal void Update(float passed)
    {
        second += passed;
        if (second < 1) return;
        second--;
        TellTime();
        if (++seconds % 60 == 0 && MinutePlayed is { } minutePlayed) Guarded.Run("game", minutePlayed);
        EventGlobal.DispatchEvent(EventEnum.UpdateAcity);
    }

    /// <summary>Countdowns are written anew; also between two seconds, when they have to be in another language.</summary>
    internal static void TellTime()
    {
        EventGlobal.DispatchEvent(EventEnum.UpdateAcitityTime);
        EventGlobal.DispatchEvent(EventEnum.UpdateShopFreeCdTime);
        EventGlobal.DispatchEvent(EventEnum.UpdatePowerNum);
    }
}
