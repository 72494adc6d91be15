namespace Tumbletray.Game;

/// <summary>
/// Three boxes that a team's total score opens, for each member who has done their share. What they need and contain depends on a level
/// that the service gives the team. Until that is known, no box can be opened.
/// </summary>
public abstract class TeamBoxes(TeamRoom room, Func<ITeamRecord> record, Action save)
{
    public const int Count = 3;

    const float AskAgain = 2;

    public TeamRoom Room => room;

    protected ITeamRecord Data => record();

    /// <summary>The team's level, from 1; below 1 while unknown.</summary>
    protected abstract int Level { get; set; }

    /// <summary>The opened boxes, from 0, each followed by a comma: "0,2,".</summary>
    protected abstract string? Taken { get; set; }

    /// <summary>The score that the player needs to open boxes.</summary>
    public abstract int OwnShare { get; }

    /// <summary>The total score that the team needs for each box.</summary>
    public abstract IReadOnlyList<int> Limits { get; }

    public abstract IReadOnlyList<PropsClass> RewardsOf(int box);

    protected abstract ResChangeType ReasonOf(int box);

    /// <param name="told">Called with the level, or with a number below 1 if there is no answer.</param>
    protected abstract void AskLevel(Action<int> told);

    public bool IsKnown => Level > 0;

    /// <summary>Sends points that haven't reached the service yet, then asks for the members' scores and the level of the boxes.</summary>
    public void Refresh(Action<RoomNews> told) => room.SendAgain(_ =>
        room.AskMembers(hasMembers =>
            Find(hasLevel => told(hasLevel && hasMembers ? RoomNews.Fresh : RoomNews.NoAnswer))));

    /// <summary>
    /// Makes a player who has a team and knows the event take part, so that the next level counts. If the player already takes part, gets
    /// the latest scores. Call this on each visit to the hall.
    /// </summary>
    public void TakePart()
    {
        if (room.IsInRoom) Refresh(static _ => { });
        else if (Data is { IsOpen: true, HasLeft: false })
            room.Join(isIn =>
            {
                if (isIn) Refresh(static _ => { });
            });
    }

    /// <summary>The total score for the last box.</summary>
    public int Last => Limits[^1];

    /// <summary>The team's progress towards the last box. Points beyond that aren't shown.</summary>
    public (long Done, long Of) Progress => IsKnown ? (Math.Min(Data.Total, Last), Last) : (0, 1);

    public bool IsReached(int box) => IsKnown && Data.Total >= Limits[box];

    public bool IsTaken(int box) => Ticked.Has(Taken, box);

    public bool CanTake(int box)
    {
        bool hasHelped = room.IsInRoom && !Data.HasLeft && Data.Score >= Math.Max(OwnShare, 1);
        return hasHelped && IsReached(box) && !IsTaken(box) && RewardsOf(box).Count > 0;
    }

    /// <summary>The number of boxes that the player can open.</summary>
    public int Waiting => Enumerable.Range(0, Count).Count(CanTake);

    /// <summary>Asks for the level, unless it is already known.</summary>
    /// <param name="told">Called with true if the level is known now.</param>
    public void Find(Action<bool> told)
    {
        if (IsKnown) told(true);
        else AskLevel(level =>
        {
            if (level > 0 && !IsKnown)
            {
                Level = level;
                save();
            }
            told(IsKnown);
        });
    }

    /// <summary>For a page that shows the boxes: asks until the level is known or the page closes.</summary>
    public void Find(UIPanel page, Action known) => Find(isKnown =>
    {
        if (!page.IsAwaited) return;
        if (isKnown) known();
        else page.After(AskAgain, () => Find(page, known));
    });

    /// <summary>Opens a box for the player, once. Returns null if the player can't open it.</summary>
    public IReadOnlyList<RewardFlight>? Take(int box)
    {
        if (!CanTake(box)) return null;
        Taken = Ticked.With(Taken, box);
        save();
        return RewardFlight.Grant(RewardsOf(box), ReasonOf(box));
    }
}
