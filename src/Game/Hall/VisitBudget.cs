namespace Tumbletray.Game;

/// <summary>
/// Limits what the hall shows by itself during one visit:
/// <list type="bullet">
/// <item>Results: two at most, of won levels or past events. The others wait for the next visit. A welcome after a long absence counts as
/// one of the two. After two results, the views of running events wait as well.</item>
/// <item>New events and gifts: two at most. If a gift is due, one of the two places is reserved for it. Only one place is left if the visit
/// has already shown a result, an advertisement or a running event, and on the player's first day. After a long absence only the daily gift
/// is shown.</item>
/// <item>Tutorials: only if there was nothing new, and not after a long absence.</item>
/// <item>Offers: only if the visit has shown nothing else, not even an advertisement on the way to the hall, and never on the first
/// day.</item>
/// </list>
/// Something counts when its view opens. A step that has nothing to show takes up no place.
/// </summary>
/// <param name="queue">The queue that shows the views of the visit.</param>
/// <param name="isWelcomed">Whether the player is being welcomed back after a long absence.</param>
/// <param name="hasSeenAd">Whether the player has seen an advertisement on the way to the hall.</param>
sealed class VisitBudget(AsyncQueue queue, bool isWelcomed, bool hasSeenAd)
{
    /// <summary>The number of results that a visit can show. A welcome after a long absence counts as one.</summary>
    const int MaxResults = 2;

    readonly bool isFirstDay = PlayerHistory.Instance.DaysPlayed <= 1;
    int shownResults, shownIntroductions, shownOthers = hasSeenAd ? 1 : 0;

    /// <summary>The number of scheduled gifts and reminders that were added. Other pop-ups aren't counted.</summary>
    int addedPopUps;

    /// <summary>Whether the player is being welcomed back after a long absence.</summary>
    public bool IsWelcomed => isWelcomed;

    /// <summary>The number of new events and gifts that this visit can show.</summary>
    int MaxIntroductions
    {
        get
        {
            if (IsWelcomed) return 0;
            bool hasShownOtherViews = shownResults + shownOthers > 0;
            return isFirstDay || hasShownOtherViews ? 1 : 2;
        }
    }

    /// <summary>
    /// How many of the <see cref="MaxIntroductions"/> are reserved for a scheduled gift or reminder. On the first day, when many events
    /// start, none is.
    /// </summary>
    int ReservedForPopUps => isFirstDay ? 0 : Math.Min(addedPopUps, 1);

    /// <summary>Whether there is room for one more view of a phase.</summary>
    bool HasRoom(HallPhase phase, bool isPopUp) => phase switch
    {
        HallPhase.Rewards or HallPhase.Results => shownResults < MaxResults,
        // The only pop-up of this phase is the daily gift after a long absence. It always has room.
        HallPhase.Standings => isPopUp || shownResults < MaxResults,
        HallPhase.Introductions => shownIntroductions < MaxIntroductions - (isPopUp ? 0 : ReservedForPopUps),
        HallPhase.Tutorials => !IsWelcomed && shownIntroductions == 0,
        HallPhase.Offers => !IsWelcomed && !isFirstDay && shownResults + shownIntroductions + shownOthers == 0,
        _ => true,
    };

    void Count(HallPhase phase)
    {
        if (phase is HallPhase.Rewards or HallPhase.Results) shownResults++;
        else if (phase == HallPhase.Introductions) shownIntroductions++;
        else shownOthers++;
    }

    /// <summary>Adds steps that belong together. Either all of them are shown or none.</summary>
    /// <param name="isDue">Checked when the steps' turn comes. If it returns false, they are skipped.</param>
    /// <param name="onShown">Called when the first of the steps has opened a view.</param>
    public void Add(
        IEnumerable<AsyncTaskCallback> steps, HallPhase phase, bool isPopUp = false, Func<bool>? isDue = null, Action? onShown = null)
    {
        bool hasOpened = false;
        if (isPopUp && phase == HallPhase.Introductions) addedPopUps++;
        foreach (var step in steps)
            queue.Add(next =>
            {
                bool mayOpen = hasOpened || HasRoom(phase, isPopUp) && (isDue is null || isDue());
                if (!mayOpen)
                {
                    next();
                    return;
                }
                bool hasEnded = false;
                step(() =>
                {
                    hasEnded = true;
                    next();
                });
                // A step that ends at once has shown nothing.
                if (hasEnded || hasOpened) return;
                hasOpened = true;
                Count(phase);
                onShown?.Invoke();
            });
    }
}
