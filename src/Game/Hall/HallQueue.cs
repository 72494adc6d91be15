namespace Tumbletray.Game;

/// <summary>What is shown one after another when the player comes to the hall, in this order.</summary>
public enum HallPhase
{
    /// <summary>What levels have earned in running events.</summary>
    Earned,

    /// <summary>Events that are over: results, last rewards.</summary>
    Ended,

    /// <summary>Events that have begun.</summary>
    Opened,

    /// <summary>How running events stand.</summary>
    Running,
}

/// <summary>
/// What the hall has to show, one after another: first what the last level brought flies to its place, then come the pop-ups.
/// Features add theirs as <see cref="IHallFlight"/> and <see cref="IHallSteps"/>; starting a level stops the rest.
/// </summary>
public sealed class HallQueue
{
    AsyncQueue? queue;

    /// <param name="complete">When all have been seen; never when a level was started meanwhile.</param>
    public void Play(Action complete)
    {
        Clear();
        queue = new() { complete = complete };
        queue.push(UIFlyRewardView.OnShow);
        foreach (var phase in Enum.GetValues<HallPhase>())
            foreach (var feature in Features.Who<IHallSteps>()) Guarded.Run("hall", () => feature.AddSteps(phase, queue));
        queue.callPlay();
    }

    public void Clear()
    {
        queue?.clear();
        queue = null;
        UIFlyRewardView.OnClose();
    }
}
