namespace Tumbletray.Game;

/// <summary>
/// How much one visit to the hall brings unasked. What was earned or has ended always comes. Of what is new there are two things at most, one
/// beside a result and one beside a gift; whoever has just been welcomed back is left in peace. Something is for sale only when there was nothing
/// else, and never on a player's first day.
/// <para>A view counts when it opens: a step that has nothing to show takes nobody's place.</para>
/// </summary>
sealed class HallDose
{
    const int Most = 2;

    readonly bool isFirstDay = CommonModel.Instance.LoginDay <= 1;
    readonly bool isWelcomed = WelcomBackModel.Instance.IsBack;
    int results, news, others, popUps;

    /// <summary>Whether there is room for one more view of a phase.</summary>
    bool HasRoom(HallPhase phase, bool isPopUp) => phase switch
    {
        HallPhase.Opened => !isWelcomed && news < Most - Math.Min(results, 1) - (isPopUp ? 0 : Math.Min(popUps, 1)),
        HallPhase.Offers => !isWelcomed && !isFirstDay && results + news + others == 0,
        _ => true,
    };

    void Count(HallPhase phase)
    {
        if (phase is HallPhase.Earned or HallPhase.Ended) results++;
        else if (phase == HallPhase.Opened) news++;
        else others++;
    }

    /// <summary>Adds what belongs together: all of it comes, or none.</summary>
    /// <param name="isDue">Asked when its turn has come.</param>
    /// <param name="shown">The first view of it has opened.</param>
    public void Add(AsyncQueue queue, IEnumerable<AsyncTaskCallback> steps, HallPhase phase, bool isPopUp = false, Func<bool>? isDue = null, Action? shown = null)
    {
        bool isIn = false;
        if (isPopUp && phase == HallPhase.Opened) popUps++;
        foreach (var step in steps)
            queue.push(next =>
            {
                if (!isIn && (!HasRoom(phase, isPopUp) || isDue?.Invoke() == false))
                {
                    next();
                    return;
                }
                bool isOver = false;
                step(() =>
                {
                    isOver = true;
                    next();
                });
                if (isOver || isIn) return;
                isIn = true;
                Count(phase);
                shown?.Invoke();
            });
    }
}
