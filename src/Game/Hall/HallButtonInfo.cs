namespace Tumbletray.Game;

/// <summary>An edge of the hall. Offers, tasks and gifts are on the left, events on the right.</summary>
public enum HallSide { Left, Right }

/// <summary>
/// Describes the button of an event or offer at the edge of the hall. A model provides it through <see cref="IHallButton"/>. The hall calls
/// the functions once a second, so they only have to return the current state. Set only the properties that the event needs.
/// </summary>
/// <param name="SortOrder">The position from the top, usually in steps of ten to leave room for later additions.</param>
/// <param name="Picture">The name of the emblem's picture.</param>
/// <param name="Tapped">Opens the view that matches the event's state.</param>
public sealed record HallButtonInfo(HallSide Side, int SortOrder, string Picture, Action Tapped)
{
    public required Func<bool> IsShown { get; init; }

    /// <summary>
    /// The place in <see cref="Sceneries"/> to which the button leads. Its landscape is drawn while the player is still in the hall.
    /// </summary>
    public string? SceneryToPreload { get; init; }

    /// <summary>Returns the name of the emblem's picture, for emblems that change.</summary>
    public Func<string>? CurrentPicture { get; init; }

    /// <summary>
    /// Whether the event is only announced. The emblem then has a lock, and <see cref="CallToAction"/> says when the event unlocks.
    /// </summary>
    public Func<bool>? IsLocked { get; init; }

    /// <summary>
    /// The seconds until the event ends, or until something else that the player waits for. Below 1 it is over. Without this function there
    /// is no countdown.
    /// </summary>
    public Func<long>? SecondsLeft { get; init; }

    /// <summary>Returns a word that replaces both the countdown and the progress, such as "Start", or null to show them.</summary>
    public Func<string?>? CallToAction { get; init; }

    /// <summary>Whether the event hasn't been introduced yet. The button then shows nothing but "Start". The hall sets this.</summary>
    internal Func<bool>? IsNew { get; init; }

    /// <summary>The progress and its goal. After a level, the bar fills when the rewards have landed.</summary>
    public Func<(long Done, long Goal)>? Progress { get; init; }

    /// <summary>
    /// The stage to which the progress belongs, for events in which several stages have the same goal. Without this function, a new goal
    /// counts as a new stage.
    /// </summary>
    public Func<int>? Stage { get; init; }

    /// <summary>The reward for a full bar.</summary>
    public Func<ItemAmount?>? Reward { get; init; }

    /// <summary>The text on a full bar, instead of the numbers.</summary>
    public Func<string?>? FullText { get; init; }

    /// <summary>
    /// How much of the event's data has been downloaded, from 0 to 1, or null if everything is there. Until then, a tap on the button
    /// should say that something is missing.
    /// </summary>
    public Func<float?>? DownloadProgress { get; init; }

    /// <summary>The value of the next win, such as "x4", instead of a progress bar. It is empty if wins don't count any more.</summary>
    public Func<string>? NextWinValue { get; init; }

    /// <summary>
    /// The player's place in a race, instead of a <see cref="Badge"/>. Below 1 there is no place yet, or the final one isn't known. When
    /// the place changes, the button shows by how much.
    /// </summary>
    public Func<int>? Rank { get; init; }

    /// <summary>A few letters in the button's corner, or null for none.</summary>
    public Func<string?>? Badge { get; init; }

    /// <summary>The red dot that tells the player that something is waiting.</summary>
    public RedDotType? RedDot { get; init; }

    /// <summary>The number of waiting things, for a red dot with a number.</summary>
    public Func<int>? PendingCount { get; init; }

    /// <summary>Whether something special is ready, such as a full piggy bank or a rocket. The emblem then glows.</summary>
    public Func<bool>? IsGlowing { get; init; }

    /// <summary>The values of <see cref="HallPlace"/> that stand for this button, as the target of flying rewards.</summary>
    public IReadOnlyList<HallPlace> FlightTargets { get; init; } = [];
}
