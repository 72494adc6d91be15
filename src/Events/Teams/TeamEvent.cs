namespace Tumbletray.Game;

/// <summary>
/// An event that a team plays together: its room, its introduction, and what leaving the team costs. What else all such events
/// share stands in <see cref="TeamRoom"/>, and for those with boxes in <see cref="TeamBoxes"/>.
/// </summary>
public abstract class TeamEvent<T, D> : LiveEvent<T, D>, ITeamEvent where T : TeamEvent<T, D>, new() where D : class, ITeamRecord, new()
{
    /// <param name="activity">How the service calls it.</param>
    /// <param name="leastSeconds">With less time left nobody joins any more.</param>
    protected TeamEvent(string activity, int leastSeconds) => Room = new(Node, activity, leastSeconds, () => Data, SaveData);

    public TeamRoom Room { get; }

    protected override bool IsMet { get => Data.IsMet; set => Data.IsMet = value; }

    public override long RoundLeft => Room.IsPast ? 0 : SecondsLeft;

    /// <summary>It never runs beside this one for a player: the first that he has met stays.</summary>
    protected virtual KXCOPSNode? Rival => null;

    protected bool IsShutOut => Rival is { } rival && HallEvents.IsKnown(rival);

    /// <summary>A round is over for which the player hasn't had the result.</summary>
    protected bool IsOwed => IsMet && Room is { IsPast: true, HasPlayed: true };

    public override void Opened(AsyncQueue queue)
    {
        // Both may have begun since the last visit.
        if (!IsShutOut) queue.push(() => !IsShutOut, Introduce);
    }

    /// <summary>A round begins, and the player hears of it.</summary>
    protected abstract void Introduce(Action next);

    bool ITeamEvent.IsAtStake => Room.IsAtStake;

    void ITeamEvent.SaveTeamId() => Room.NoteTeam();

    public virtual HallButton? TeamButton => null;

    public abstract void LeaveTeamChange(bool isLeave);
}
