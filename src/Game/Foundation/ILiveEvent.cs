namespace Tumbletray.Game;

/// <summary>The model of an event that comes and goes. Those that don't say when they run count as closed.</summary>
public interface ILiveEvent
{
    /// <summary>The event runs and the hall shows it.</summary>
    bool IsShowIcon();
}
