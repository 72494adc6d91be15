namespace Tumbletray.Game;

/// <summary>
/// Three boxes that a team's total opens, the same for all who have done their share. How much they take and hold goes by a level that the
/// service gives the team; until it is known nothing can be opened.
/// </summary>
public abstract class TeamBoxes(TeamRoom room, Func<ITeamRecord> record, Action save)
{
    public const int Count = 3;

    const float AskAgain = 2;

    public TeamRoom Room => room;

    protected ITeamRecord Data => record();

    /// <summary>Below 1 it isn't known yet.</summary>
    protected abstract int Level { get; set; }

    /// <summary>The boxes that were taken: "0,2,".</summary>
    protected abstract string? Taken { get; set; }

    /// <summary>What the player must have brought himself.</summary>
    public abstract int OwnShare { get; }

    /// <summary>What the team needs for each box.</summary>
    public abstract IReadOnlyList<int> Limits { get; }

    public abstract IReadOnlyList<PropsClass> RewardsOf(int box);

    protected abstract ResChangeType ReasonOf(int box);

    /// <param name="told">Gets the level; below 1 without an answer.</param>
    protected abstract void AskLevel(Action<int> told);

    public bool IsKnown => Level > 0;

    /// <summary>Sends what hasn't reached the service, then asks for the members' points and the boxes.</summary>
    public void Refresh(Action<RoomNews> told) => room.SendAgain(_ =>
        room.AskMembers(hasMembers =>
            Find(hasLevel => told(hasLevel && hasMembers ? RoomNews.Fresh : RoomNews.NoAnswer))));

    /// <summary>
    /// Whoever is in a team and has heard of the event takes part without another word: his next level counts. Who does already gets the
    /// news. Call it at each visit to the hall.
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

    /// <summary>What the last box takes.</summary>
    public int Last => Limits[^1];

    /// <summary>How far the team is towards that. What it wins beyond goes to no box.</summary>
    public (long Done, long Of) Progress => IsKnown ? (Math.Min(Data.Total, Last), Last) : (0, 1);

    public bool IsReached(int box) => IsKnown && Data.Total >= Limits[box];

    public bool IsTaken(int box) => Ticked.Has(Taken, box);

    public bool CanTake(int box)
    {
        bool hasHelped = room.IsInRoom && !Data.HasLeft && Data.Score >= Math.Max(OwnShare, 1);
        return hasHelped && IsReached(box) && !IsTaken(box) && RewardsOf(box).Count > 0;
    }

    /// <summary>How many wait for the player.</summary>
    public int Waiting => Enumerable.Range(0, Count).Count(CanTake);

    /// <summary>Asks for the level once it is needed.</summary>
    /// <param name="told">Whether it is known now.</param>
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

    /// <summary>For a page that shows the boxes: asks until the level is known, as long as it is open.</summary>
    public void Find(UIPanel page, Action known) => Find(isKnown =>
    {
        if (!page.IsAwaited) return;
        if (isKnown) known();
        else page.After(AskAgain, () => Find(page, known));
    });

    /// <summary>Opens a box for the player, once. Null when it can't be.</summary>
    public IReadOnlyList<RewardFlight>? Take(int box)
    {
        if (!CanTake(box)) return null;
        Taken = Ticked.With(Taken, box);
        save();
        return RewardFlight.Grant(RewardsOf(box), ReasonOf(box));
    }
}
