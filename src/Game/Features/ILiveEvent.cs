namespace Tumbletray.Game;

/// <summary>The model of an event that runs for a limited time.</summary>
public interface ILiveEvent
{
    /// <summary>Whether the event is running and the hall shows it.</summary>
    bool IsShownInHall();
}
