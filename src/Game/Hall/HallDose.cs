namespace Tumbletray.Game;

/// <summary>
/// How much one visit to the hall brings unasked:
/// <list type="bullet">
/// <item>What was earned or has ended comes first, two things a visit. It stays owed until it has been seen, and who returns after a week in
/// which many events ended is welcomed and finds one result, not a queue. What a running event has to show waits behind two results, too.</item>
/// <item>Of what is new there are two things at most, one beside a result and one beside a gift, and one after a film or after what a running
/// event has shown; a single one on a player's first day, and for who has just been welcomed back only the day's gift.</item>
/// <item>Only when there was nothing new the hall teaches something.</item>
/// <item>Only when there was nothing at all, no film on the way here either, something is for sale, but not on the first day.</item>
/// </list>
/// A view counts when it opens: a step that has nothing to show takes nobody's place.
/// </summary>
sealed class HallDose(bool hasSeenFilm)
{
    /// <summary>A welcome is one of them.</summary>
    const int MostResults = 2;

    readonly bool isFirstDay = CommonModel.Instance.LoginDay <= 1;
    int results, news, others = hasSeenFilm ? 1 : 0, popUps;

    /// <summary>The player has been away for long.</summary>
    public bool IsWelcomed { get; } = WelcomBackModel.Instance.IsBack;

    /// <summary>So much that is new has room.</summary>
    int Most => IsWelcomed ? 0 : isFirstDay ? 1 : 2 - Math.Min(results + others, 1);

    /// <summary>A gift or reminder has its place; on the first day, when so much begins, it comes when that is done.</summary>
    int Kept => isFirstDay ? 0 : Math.Min(popUps, 1);

    /// <summary>Whether there is room for one more view of a phase.</summary>
    bool HasRoom(HallPhase phase, bool isPopUp) => phase switch
    {
        HallPhase.Earned or HallPhase.Ended => results < MostResults,
        HallPhase.Running => isPopUp || results < MostResults,
        HallPhase.Opened => news < Most - (isPopUp ? 0 : Kept),
        HallPhase.Lessons => !IsWelcomed && news == 0,
        HallPhase.Offers => !IsWelcomed && !isFirstDay && results + news + others == 0,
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
    public void Add(
        AsyncQueue queue, IEnumerable<AsyncTaskCallback> steps, HallPhase phase, bool isPopUp = false, Func<bool>? isDue = null, Action? shown = null)
    {
        bool isIn = false;
        if (isPopUp && phase == HallPhase.Opened) popUps++;
        foreach (var step in steps)
            queue.push(next =>
            {
                bool mayCome = isIn || HasRoom(phase, isPopUp) && isDue?.Invoke() != false;
                if (!mayCome)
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
