namespace Tumbletray.Game;

/// <summary>Left is what the player can get: offers, tasks, gifts. Right is what there is to play for: events.</summary>
public enum HallSide { Left, Right }

/// <summary>
/// What the hall shows of a running event or offer, in a column at its edge; a model hands it over as <see cref="IHallButton"/>.
/// All of it is asked anew once a second, so an event only answers how things are. Take what it has and leave the rest.
/// </summary>
/// <param name="Place">From the top down, in tens, with room for those that come later.</param>
/// <param name="Thing">The event's emblem.</param>
/// <param name="Clicked">Opens the view that fits how the event stands.</param>
public sealed record HallButton(HallSide Side, int Place, string Thing, Action Clicked)
{
    public required Func<bool> IsShown { get; init; }

    /// <summary>The place (<see cref="Moods"/>) to which it leads: its landscape is drawn while the player is still here.</summary>
    public string? Opens { get; init; }

    /// <summary>For those whose emblem isn't the same each time.</summary>
    public Func<string>? Wears { get; init; }

    /// <summary>The player only hears of it so far: the emblem waits behind a lock, and <see cref="Call"/> says until when.</summary>
    public Func<bool>? IsLocked { get; init; }

    /// <summary>Until it ends, or until whatever the player waits for; below 1 it has ended. Without it there is no countdown.</summary>
    public Func<long>? SecondsLeft { get; init; }

    /// <summary>A word that calls the player in place of the time, such as "Start"; null while the time is to be seen.</summary>
    public Func<string?>? Call { get; init; }

    /// <summary>It belongs to an event that the player hasn't met: there is nothing to say about that but "Start". The hall sets it.</summary>
    internal Func<bool>? IsNew { get; init; }

    /// <summary>How much is done of what is to do. After a level the bar fills when the things of it have landed.</summary>
    public Func<(long Done, long Of)>? Progress { get; init; }

    /// <summary>Which stage that progress belongs to, where each may take as much as the last. Without it another goal is the next stage.</summary>
    public Func<int>? Stage { get; init; }

    /// <summary>What the full bar brings.</summary>
    public Func<PropsClass?>? Prize { get; init; }

    /// <summary>A word on the full bar in place of the numbers.</summary>
    public Func<string?>? Full { get; init; }

    /// <summary>How much has come of what it needs over the network; null when everything is here. Until then a touch should say so.</summary>
    public Func<float?>? Arriving { get; init; }

    /// <summary>What the next win is worth, such as "x4", where others have a bar; empty when no win counts any more.</summary>
    public Func<string>? Worth { get; init; }

    /// <summary>The player's place in a race, in place of a <see cref="Badge"/>; below 1 he has none yet, or the final one
    /// isn't known. Whoever rises or falls sees by how much.</summary>
    public Func<int>? Rank { get; init; }

    /// <summary>A few letters on the emblem; null for none.</summary>
    public Func<string?>? Badge { get; init; }

    /// <summary>Says that something waits for the player.</summary>
    public RedDotType? Dot { get; init; }

    /// <summary>How many things wait, for a red dot that counts them.</summary>
    public Func<int>? Waiting { get; init; }

    /// <summary>There is something to see or to take that deserves a little dance: a full piggy bank, a rocket ready to start.</summary>
    public Func<bool>? IsReady { get; init; }

    /// <summary>What flies to this button.</summary>
    public IReadOnlyList<PosType> Lands { get; init; } = [];
}
