namespace Tumbletray.Game;

/// <summary>
/// The end of a round whose result depends on the final scores of all players. The result page waits until the room has reported them, and
/// then settles the round, which pays the player's prize once. If there is still no reply a day after the end, or the room no longer
/// exists, the saved scores decide.
/// <code>
/// public override void QueueResult(AsyncQueue queue) => result.QueueResult(queue, next => UITreasureRankView.OnShow(next, isRoundOver: true));
/// // In the page, which settles the round and shows the granted rewards:
/// result.Await(this, () => ShowPlace(result.Settle()));
/// </code>
/// </summary>
public abstract class Settlement
{
    /// <summary>The seconds until the next request; <see cref="LateRetryDelay"/> if the round ended more than a day ago.</summary>
    const float RetryDelay = 10, LateRetryDelay = 3;

    /// <summary>The seconds for which the hall waits for a reply.</summary>
    const float HallTimeout = 2;

    /// <summary>Whether the final scores of the unsettled round are known.</summary>
    bool hasFinalScores;

    /// <summary>Whether a round has ended and the player hasn't received the result.</summary>
    public abstract bool IsResultDue { get; }

    /// <summary>The end of that round, in seconds since 1970.</summary>
    protected abstract long EndTime { get; }

    protected abstract ChangeReason Reason { get; }

    /// <summary>Asks for the final scores. The callback is called exactly once.</summary>
    protected abstract void RequestScores(Action<RoomStatus> onAnswered);

    /// <summary>
    /// Ends the round, so that <see cref="IsResultDue"/> becomes false, and records the player's place in the statistics.
    /// </summary>
    /// <returns>The rewards for the place, which <see cref="Settle"/> grants.</returns>
    protected abstract IReadOnlyList<ItemAmount> EndRound();

    /// <summary>Whether the round ended more than a day ago. The result then no longer depends on a reply.</summary>
    bool IsLate => GameTime.Seconds > EndTime + TimeSpan.SecondsPerDay;

    /// <summary>For a page that shows the result: asks for the final scores until they are known or the page closes.</summary>
    /// <param name="onKnown">Called when the scores are final. Call <see cref="Settle"/> then.</param>
    public void Await(UIPanel page, Action onKnown) => Await(page, onKnown, isRetry: false);

    void Await(UIPanel page, Action onKnown, bool isRetry)
    {
        if (!IsResultDue) return;
        if (hasFinalScores) onKnown();
        else RequestScores(status =>
        {
            if (!page.IsOpenOrPostponed || !IsResultDue) return;
            // Even a late result needs two attempts, because the first one may come too early after the start of the game.
            if (status != RoomStatus.NoAnswer || IsLate && isRetry) onKnown();
            else page.After(IsLate ? LateRetryDelay : RetryDelay, () => Await(page, onKnown, isRetry: true));
        });
    }

    /// <summary>For a page that shows a running round: reacts if the round ends while the page is open.</summary>
    /// <param name="onEnded">Called each second from the end of the round until it is settled, but never while the page is still
    /// opening.</param>
    public void WatchForEnd(UIPanel page, Action onEnded) => page.Listen(EventGlobal.EverySecond, () =>
    {
        if (page.IsOpen && IsResultDue) onEnded();
    });

    /// <summary>For pictures: pretends that the room has reported the final scores.</summary>
    internal void PretendScoresAreFinal() => hasFinalScores = true;

    /// <summary>
    /// Adds a step to the hall's queue that shows the result. It waits for a reply for two seconds at most. Without one, the result is shown
    /// on the next visit or when the player taps the event's button. If the round ended more than a day ago, the result is shown even
    /// without a reply.
    /// </summary>
    public void QueueResult(AsyncQueue queue, Action<Action> show) => queue.Add(next =>
    {
        bool wasCalled = false;
        if (!IsResultDue) next();
        else
        {
            GameController.Instance.After(HallTimeout, () => ShowOrSkip(RoomStatus.NoAnswer));
            RequestScores(ShowOrSkip);
        }

        void ShowOrSkip(RoomStatus status)
        {
            // The reply and the timeout both call this, but only the first call counts.
            if (wasCalled) return;
            wasCalled = true;
            hasFinalScores = IsResultDue && status != RoomStatus.NoAnswer;
            bool canShow = IsResultDue && (hasFinalScores || IsLate);
            if (canShow && GameController.Instance.IsHallUncovered) HallQueue.OpenAutomatically(() => show(next));
            else next();
        }
    });

    /// <summary>Grants the rewards for the player's place, once, and returns them. Null if there is nothing to settle.</summary>
    public IReadOnlyList<RewardFlight>? Settle()
    {
        hasFinalScores = false;
        return IsResultDue ? RewardFlight.Grant(EndRound(), Reason) : null;
    }
}
