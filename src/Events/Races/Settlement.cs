namespace Tumbletray.Game;

/// <summary>
/// The end of a round that only the final scores of all others decide. It stays owed until the room has told them, is paid once, and
/// never waits for ever: when nobody answers a day after the end, or nobody knows the room any more, the rows decide that the record holds.
/// <code>
/// public void Ended(AsyncQueue queue) => result.Push(queue, next => UITreasureRankView.OnShow(next, isEnd: true));
/// // and in the page, which only shows what has been granted:
/// result.Await(this, () => ShowPlace(result.Settle()));
/// </code>
/// </summary>
public abstract class Settlement
{
    const float AskAgain = 10, AskOnceMore = 3, HallWaits = 2;
    const int Day = 86_400;

    /// <summary>The final standing of the round that is owed has come.</summary>
    bool isKnown;

    /// <summary>A round is over for which the player hasn't had the result.</summary>
    public abstract bool IsOwed { get; }

    /// <summary>Of the round that is owed, in seconds since 1970.</summary>
    protected abstract long EndTime { get; }

    protected abstract ResChangeType Reason { get; }

    /// <summary>Asks for the final standing. Each question is answered once.</summary>
    protected abstract void Ask(Action<RoomNews> told);

    /// <summary>Finds the player's place, tells the mark and closes the round, so that nothing <see cref="IsOwed"/> any more.</summary>
    /// <returns>What the place has won.</returns>
    protected abstract IReadOnlyList<PropsClass> Close();

    /// <summary>Whoever still doesn't answer needn't be waited for.</summary>
    bool IsLate => GameTime.Seconds > EndTime + Day;

    /// <summary>For a page that shows the result: waits for the final standing as long as it is open.</summary>
    /// <param name="known">The standing is final; now <see cref="Settle"/>.</param>
    public void Await(UIPanel page, Action known) => Await(page, known, isAgain: false);

    void Await(UIPanel page, Action known, bool isAgain)
    {
        if (!IsOwed) return;
        if (isKnown) known();
        else Ask(news =>
        {
            if (!page.IsAwaited || !IsOwed) return;
            // When the game has just begun, the first question may come too early.
            if (news != RoomNews.NoAnswer || IsLate && isAgain) known();
            else page.After(IsLate ? AskOnceMore : AskAgain, () => Await(page, known, isAgain: true));
        });
    }

    /// <summary>For a page that shows a running round: who is there when it ends sees the result.</summary>
    /// <param name="ended">Called each second from then on, until the result is settled; never while the page is just opening.</param>
    public void Expect(UIPanel page, Action ended) => page.Listen(EventEnum.UpdateAcitityTime, () =>
    {
        if (page.IsAcitive() && IsOwed) ended();
    });

    /// <summary>For pictures: the room has answered.</summary>
    internal void Know() => isKnown = true;

    /// <summary>
    /// On the way into the hall: the result is shown as soon as it is known. Without an answer nobody is held up, and it waits for the
    /// next visit or a touch on the event's button.
    /// </summary>
    public void Push(AsyncQueue queue, Action<Action> show) => queue.push(next =>
    {
        bool isDone = false;
        if (!IsOwed) next();
        else
        {
            GameController.Instance.After(HallWaits, () => Go(RoomNews.NoAnswer));
            Ask(Go);
        }

        void Go(RoomNews news)
        {
            if (isDone) return;
            isDone = true;
            isKnown = IsOwed && news != RoomNews.NoAnswer;
            if (IsOwed && UIManager.Instance.IsHallFree && (isKnown || IsLate)) HallQueue.Bring(() => show(next));
            else next();
        }
    });

    /// <summary>Grants what the place has won, once, and answers it to be shown; null when nothing is owed any more.</summary>
    public IReadOnlyList<RewardFlight>? Settle()
    {
        isKnown = false;
        return IsOwed ? RewardFlight.Grant(Close(), Reason) : null;
    }
}
