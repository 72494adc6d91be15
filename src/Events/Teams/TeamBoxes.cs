namespace Tumbletray.Game;

/// <summary>
/// Three boxes that a team's total score opens, for each member with enough points. What they need and contain depends on a level that the
/// service gives the team. Until that is known, no box can be opened.
/// </summary>
public abstract class TeamBoxes(TeamRoom room, Func<ITeamRecord> record, Action save)
{
    public const int Count = 3;

    const float RetryDelay = 2;

    public TeamRoom TeamRoom => room;

    protected ITeamRecord Data => record();

    /// <summary>The team's level, from 1; below 1 while unknown.</summary>
    protected abstract int TeamLevel { get; set; }

    /// <summary>The opened boxes, from 0, each followed by a comma: "0,2,".</summary>
    protected abstract string? OpenedBoxes { get; set; }

    /// <summary>The score that the player needs to open boxes; 0 while unknown.</summary>
    public abstract int MinOwnScore { get; }

    /// <summary>The total score that the team needs for each box.</summary>
    public abstract IReadOnlyList<int> RequiredScores { get; }

    public abstract IReadOnlyList<ItemAmount> RewardsOf(int box);

    protected abstract ChangeReason ReasonOf(int box);

    /// <summary>Asks the service for the team's level.</summary>
    /// <param name="onAnswered">Called with the level, or with a number below 1 if there is no answer.</param>
    protected abstract void RequestTeamLevel(Action<int> onAnswered);

    public bool IsTeamLevelKnown => TeamLevel > 0;

    /// <summary>Sends points that haven't reached the service yet, then asks for the members' scores and the level of the boxes.</summary>
    public void Refresh(Action<RoomStatus> onAnswered) => room.SendScore(_ =>
        room.LoadMembers(hasMembers =>
            LoadTeamLevel(hasLevel => onAnswered(hasLevel && hasMembers ? RoomStatus.Success : RoomStatus.NoAnswer))));

    /// <summary>
    /// Brings a player who has a team and has seen the event's introduction into the room, so that the next level counts. If the player is
    /// already there, gets the latest scores. Call this on each visit to the hall.
    /// </summary>
    public void JoinOrRefresh()
    {
        if (room.IsInRoom) Refresh(static _ => { });
        else if (Data is { IsTakingPart: true, HasLeft: false })
            room.Join(isInRoom =>
            {
                if (isInRoom) Refresh(static _ => { });
            });
    }

    /// <summary>The total score for the last box.</summary>
    public int MaxScore => RequiredScores[^1];

    /// <summary>The team's progress towards the last box. Points beyond that aren't shown.</summary>
    public (long Done, long Total) Progress => IsTeamLevelKnown ? (Math.Min(Data.TeamScore, MaxScore), MaxScore) : (0, 1);

    /// <summary>Whether the team's score is high enough for a box.</summary>
    public bool IsReached(int box) => IsTeamLevelKnown && Data.TeamScore >= RequiredScores[box];

    public bool IsOpened(int box) => NumberList.Contains(OpenedBoxes, box);

    public bool CanOpen(int box)
    {
        bool hasScored = room.IsInRoom && !Data.HasLeft && Data.Score >= Math.Max(MinOwnScore, 1);
        return hasScored && IsReached(box) && !IsOpened(box) && RewardsOf(box).Count > 0;
    }

    /// <summary>The number of boxes that the player can open.</summary>
    public int OpenableCount => Enumerable.Range(0, Count).Count(CanOpen);

    /// <summary>Asks for the level, unless it is already known.</summary>
    /// <param name="onAnswered">Called with true if the level is known now.</param>
    public void LoadTeamLevel(Action<bool> onAnswered)
    {
        if (IsTeamLevelKnown) onAnswered(true);
        else RequestTeamLevel(level =>
        {
            if (level > 0 && !IsTeamLevelKnown)
            {
                TeamLevel = level;
                save();
            }
            onAnswered(IsTeamLevelKnown);
        });
    }

    /// <summary>For a page that shows the boxes: asks until the level is known or the page closes.</summary>
    public void LoadTeamLevel(UIPanel page, Action onLoaded) => LoadTeamLevel(isKnown =>
    {
        if (!page.IsOpenOrPostponed) return;
        if (isKnown) onLoaded();
        else page.After(RetryDelay, () => LoadTeamLevel(page, onLoaded));
    });

    /// <summary>Opens a box for the player, once. Returns null if the player can't open it.</summary>
    public IReadOnlyList<RewardFlight>? Open(int box)
    {
        if (!CanOpen(box)) return null;
        OpenedBoxes = NumberList.Append(OpenedBoxes, box);
        save();
        return RewardFlight.Grant(RewardsOf(box), ReasonOf(box));
    }
}
