namespace Tumbletray.Game;

/// <summary>Sends the events that come once a second, for everything that counts down.</summary>
public sealed class TimeUpdateMgr
{
    float secondFraction;
    int playedSeconds;

    /// <summary>Raised after every minute of play.</summary>
    public event Action? MinutePlayed;

    internal void Update(float elapsed)
    {
        secondFraction += elapsed;
        if (secondFraction < 1) return;
        secondFraction--;
        SendTimeEvents();
        if (++playedSeconds % 60 == 0 && MinutePlayed is { } minutePlayed) Guarded.Run("game", minutePlayed);
        // Kept apart from the other events, because it isn't sent when the language changes.
        EventGlobal.DispatchEvent(EventEnum.UpdateAcity);
    }

    /// <summary>Makes all countdowns update their text. Also called when the language changes.</summary>
    internal static void SendTimeEvents()
    {
        EventGlobal.DispatchEvent(EventGlobal.EverySecond);
        EventGlobal.DispatchEvent(EventEnum.UpdateShopFreeCdTime);
        EventGlobal.DispatchEvent(EventEnum.LivesChanged);
    }
}
