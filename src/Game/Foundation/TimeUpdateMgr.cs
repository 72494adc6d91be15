namespace Tumbletray.Game;

/// <summary>Sends the events that come once a second, for everything that counts down.</summary>
public sealed class TimeUpdateMgr
{
    float second;
    int seconds;

    /// <summary>Raised after every minute of play.</summary>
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

    /// <summary>Makes all countdowns update their text. Also called when the language changes.</summary>
    internal static void TellTime()
    {
        EventGlobal.DispatchEvent(EventEnum.UpdateAcitityTime);
        EventGlobal.DispatchEvent(EventEnum.UpdateShopFreeCdTime);
        EventGlobal.DispatchEvent(EventEnum.UpdatePowerNum);
    }
}
