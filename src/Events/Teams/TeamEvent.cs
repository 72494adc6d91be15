namespace Tumbletray.Game;

/// <summary>
/// An event that a team plays together: its room, its introduction, and what leaving the team costs. The rest of the code that these events
/// share is in <see cref="TeamRoom"/> and, for events with boxes, in <see cref="TeamBoxes"/>.
/// </summary>
public abstract class TeamEvent<TModel, TData> : LiveEvent<TModel, TData>, ITeamEvent
    where TModel : TeamEvent<TModel, TData>, new() where TData : class, ITeamRecord, new()
{
    /// <param name="activity">The event's name in the service.</param>
    /// <param name="minSeconds">The number of seconds that must be left to join.</param>
    protected TeamEvent(string activity, int minSeconds) => TeamRoom = new(Node, activity, minSeconds, () => Data, SaveData);

    public TeamRoom TeamRoom { get; }

    protected override bool IsTakingPart { get => Data.IsTakingPart; set => Data.IsTakingPart = value; }

    public override long RoundSecondsLeft => TeamRoom.IsRoundOver ? 0 : ScheduledSecondsLeft;

    /// <summary>An event that a player never has at the same time as this one. The one that the player met first stays.</summary>
    protected virtual ScheduleNode? ExclusiveEvent => null;

    /// <summary>Whether the player takes part in the <see cref="ExclusiveEvent"/>, so that this event has to wait.</summary>
    protected bool IsBlocked => ExclusiveEvent is { } other && HallEvents.IsTakingPart(other);

    /// <summary>Whether the player can still join the current round.</summary>
    protected bool CanJoin => !TeamRoom.IsInRoom && !TeamRoom.HasLeft && ScheduledSecondsLeft > 0;

    /// <summary>Whether a round is over and the player hasn't received its result.</summary>
    protected bool IsResultDue => IsTakingPart && TeamRoom is { IsRoundOver: true, HasScored: true };

    public override void QueueIntroduction(AsyncQueue queue)
    {
        // Checks again when the step's turn comes. Both events may have started since the last visit, and the other one may come first.
        if (!IsBlocked) queue.Add(() => !IsBlocked, Introduce);
    }

    /// <summary>Starts a new round and introduces it to the player.</summary>
    protected abstract void Introduce(Action next);

    bool ITeamEvent.HasProgressToLose => TeamRoom.LeavingEndsRound;

    void ITeamEvent.SaveTeamId() => TeamRoom.SaveTeam();

    /// <summary>The event's button on the team page, or null.</summary>
    public virtual HallButtonInfo? TeamButton => null;

    /// <summary>
    /// Ends the running round for a player who has left a team (true) or joined another one (false). Players who join their first team in
    /// the round can still take part.
    /// </summary>
    public abstract void OnTeamChanged(bool hasLeft);

    [Obsolete("Use OnTeamChanged")] public void LeaveTeamChange(bool hasLeft) => OnTeamChanged(hasLeft);
}
