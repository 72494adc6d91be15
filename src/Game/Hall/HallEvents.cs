namespace Tumbletray.Game;

/// <summary>What events of the schedule have in common: joining a round, and questions about their state.</summary>
public static class HallEvents
{
    /// <summary>
    /// Lets wins count before the event has been introduced, and makes sure that the round is settled.
    /// <see cref="IHallEvent.QueueIntroduction"/> is still called on each visit until the introduction. For events that the player needn't
    /// start.
    /// </summary>
    /// <returns>Whether the player has joined just now, so that the round must be prepared.</returns>
    public static bool Join(this IHallEvent hallEvent)
    {
        if (hallEvent.IsTakingPart || Schedule.Instance.GetOccurrence(hallEvent.Node) is not { } occurrence) return false;
        // Any text marks the round as begun. Only the one that MarkAsIntroduced saves also ends the introductions.
        occurrence.SaveExtraParams("begun");
        hallEvent.IsTakingPart = true;
        return true;
    }

    /// <summary>
    /// Marks the current round as introduced. Call this in the step that shows the introduction, which then comes once a round.
    /// </summary>
    public static void MarkAsIntroduced(this IHallEvent hallEvent)
    {
        Schedule.Instance.MarkAsIntroduced(hallEvent.Node);
        hallEvent.IsTakingPart = true;
    }

    /// <summary>
    /// Whether the player takes part in a round of this event that hasn't been settled yet. For events that must not run side by side.
    /// </summary>
    public static bool IsTakingPart(ScheduleNode node) => Participants.All<IHallEvent>().Any(hallEvent => hallEvent.Node == node && hallEvent.IsTakingPart);

    /// <summary>Whether the event is running and the hall shows it.</summary>
    public static bool IsRunning(ScheduleNode node) => Schedule.Instance.GetSecondsLeft(node) > 0
        && Participants.All<IHallEvent>().Any(hallEvent => hallEvent.Node == node && hallEvent.IsShownInHall());
}
