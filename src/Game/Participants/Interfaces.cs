namespace Tumbletray.Game;

// The interfaces through which a feature takes part in the game. The game finds every model that implements one of them, so no shared code
// has to know the feature. Implement only those that the feature needs. FeatureTests shows a small event that uses many of them.

// The player

/// <summary>
/// A feature with a currency of its own. Only <see cref="UserModel"/> calls this, because everything that the player wins or spends goes
/// through it.
/// </summary>
public interface ICurrencyHolder
{
    /// <summary>Returns how much the player has, or null if this feature doesn't keep the currency.</summary>
    long? AmountOf(RewardType type);

    void Change(RewardType type, long change);

    /// <summary>Whether the player can win and spend the currency at present.</summary>
    bool IsInUse(RewardType type) => AmountOf(type) is not null;
}

/// <summary>A feature that is notified when the player gains or spends any currency.</summary>
public interface ICurrencyObserver
{
    /// <param name="change">The change. It is negative when the player spends something.</param>
    void Changed(RewardType type, long change);
}

/// <summary>
/// A feature that resets something every day. The new day starts at start-up or while the player is in the hall, so a level that is played
/// past midnight still belongs to the old day.
/// </summary>
public interface INewDay
{
    void RefreshDay();
}

// Levels

/// <summary>A feature that shows its progress in the pop-up before a level.</summary>
public interface ISummaryBeforeLevel
{
    /// <summary>The feature's line in the pop-up, or null while there is nothing to show.</summary>
    EventSummary? Summary { get; }
}

/// <summary>An event in one line: its picture, its name and the player's progress.</summary>
public sealed record EventSummary(string Picture, string TitleId, string Progress)
{
    /// <summary>Whether the player still has to start the event. Such events are listed first.</summary>
    public bool IsStartPending { get; init; }

    /// <summary>The name of the <see cref="Art.PopUpScene"/> behind the panel.</summary>
    public string? SceneName { get; init; }

    /// <summary>
    /// Creates a panel of 860 x 330 units with more details, such as standings, a ladder or a start button. It is shown while the event is
    /// selected.
    /// </summary>
    public Func<RectNode>? CreatePanel { get; init; }
}

/// <summary>A feature that is notified when levels start and end. <see cref="LevelObservers"/> defines the order.</summary>
public interface ILevelObserver
{
    /// <summary>
    /// Called when a level starts. From now on, quitting the game counts as a loss. So save a winning streak as broken here, and restore it
    /// in <see cref="LevelWon"/>.
    /// </summary>
    void LevelStarted() { }

    /// <summary>
    /// Called once when a level is won, while the player's level number is still that of the won level. Counts the win, grants what it
    /// earned and returns what the win screen shows.
    /// </summary>
    IEnumerable<WinCard> LevelWon() => [];

    /// <summary>Called after a win, when the player's level number has risen, for whatever unlocks at a level.</summary>
    void NextLevelUnlocked() { }

    /// <summary>Called when the player gives up a level.</summary>
    void LevelGivenUp() { }
}

/// <summary>A card on the win screen: a picture with a text below it.</summary>
public sealed record WinCard(string Picture, string Text);

/// <summary>A feature that hides special objects among those on the board.</summary>
public interface IHiddenObjectSource
{
    /// <summary>
    /// Returns the objects to hide in the attempt that is about to start. Called before <see cref="ILevelObserver.LevelStarted"/>.
    /// </summary>
    IEnumerable<HiddenObjectGroup> HiddenObjects();
}

/// <summary>
/// Special objects of one kind among the others on the board. The player collects one with a tap. If they only pay off when the level is
/// won, grant the reward in <see cref="ILevelObserver.LevelWon"/>, by the number in <see cref="TapHandler.FoundCount"/>.
/// </summary>
public sealed record HiddenObjectGroup(CollectType Kind, string Model, int Count)
{
    /// <summary>Called for each object that the player finds, for rewards that count even if the level is lost.</summary>
    public Action? OnFound { get; init; }
}

/// <summary>A feature that can make the lightning booster free and let it strike twice as many sets.</summary>
public interface ISuperLightning
{
    /// <summary>Whether it does so at present.</summary>
    bool IsLightningSuper { get; }
}

/// <summary>A feature that shows a short banner at the start of a level.</summary>
public interface ILevelNotice
{
    /// <summary>The content of the banner, or null for none.</summary>
    EventSummary? Notice { get; }
}

/// <summary>A feature in which the player loses something by giving up a level.</summary>
public interface IStake
{
    /// <summary>Returns what the player would lose now.</summary>
    IEnumerable<Stake> CurrentStakes();
}

/// <summary>One thing that the player would lose: its picture and the amount.</summary>
public sealed record Stake(string Picture, string Amount);

/// <summary>A feature that shows views of its own after a level.</summary>
public interface ILevelSteps
{
    /// <summary>Adds a step for each view that is due. Every step must call its "next" once, usually when the view closes.</summary>
    void AddSteps(LevelMoment moment, AsyncQueue queue);
}

public enum LevelMoment
{
    /// <summary>After a win, before the win screen.</summary>
    Won,

    /// <summary>After the win screen, when an advertisement may be due. A player who has just watched a video there skips it.</summary>
    AdBreak,

    /// <summary>After that, on the way to the hall.</summary>
    Leaving,

    /// <summary>After the player has given up, before another attempt is offered.</summary>
    GivenUp,
}

// The hall

/// <summary>A feature with a button in the hall.</summary>
public interface IHallButton
{
    /// <summary>Describes the button. The hall reads this once.</summary>
    HallButtonInfo HallButton { get; }
}

/// <summary>A feature that provides one of the hall's pages. The tab of a page without a feature only shows a message.</summary>
public interface IHallPage
{
    /// <summary>The tab that opens the page.</summary>
    HallTab Tab { get; }

    /// <summary>Creates the page. Called once, when it is first needed.</summary>
    HallPage CreateHallPage();
}

/// <summary>A feature whose winnings from levels fly to its button when the player returns to the hall.</summary>
public interface IHallFlight
{
    /// <summary>Returns what was won since the last call, or null. The player already owns it; only the animation is left.</summary>
    HallFlight? TakePendingFlight();
}

/// <summary>Several things of one kind that fly onto a button.</summary>
public sealed record HallFlight(string Picture, int Count, HallPlace Target)
{
    /// <summary>Whether a bonus has doubled the number of things that were found.</summary>
    public bool IsDoubled { get; init; }

    /// <summary>Called each time one of the things lands.</summary>
    public Action? OnLanded { get; init; }

    /// <summary>A step that follows this flight, before anything else flies. It must call its "next" once.</summary>
    public AsyncTaskCallback? NextStep { get; init; }
}

/// <summary>
/// An event that the schedule starts and ends. When the player comes to the hall, <see cref="HallQueue"/> checks the state of the event
/// and calls one or two of these methods. They add a step to the queue for every view that is due. Each step must call its "next" once,
/// usually when the view closes. Starting a level drops the remaining steps. So do at once whatever must happen in any case, and put
/// only what belongs to a view into its step.
/// <code>
/// public void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
/// {
///     this.MarkAsIntroduced();
///     ClearProgress();
///     UIPigeonStart.OnShow(next);
/// });
/// </code>
/// </summary>
public interface IHallEvent
{
    ScheduleNode Node { get; }

    /// <summary>
    /// Whether the player takes part in a round that hasn't been settled yet. This must be saved. <see cref="HallEvents.MarkAsIntroduced"/>
    /// and <see cref="HallEvents.Join"/> set it, and the end of the round clears it.
    /// </summary>
    bool IsTakingPart { get; set; }

    /// <summary>Returns whether the hall shows the event's button.</summary>
    bool IsShownInHall() => IsTakingPart;

    /// <summary>
    /// Whether a player who starts now can still win something. If not, the hall no longer introduces the event, but players who know it
    /// can go on.
    /// </summary>
    bool HasTimeToWin => true;

    /// <summary>Called while the event is running, to show what won levels have earned.</summary>
    void QueueRewards(AsyncQueue queue) { }

    /// <summary>
    /// Called when a round that the player takes part in is over: show the result, pay the rewards and clear <see cref="IsTakingPart"/>. If
    /// there is nothing to show and the next round is already running, the same visit introduces that one.
    /// </summary>
    void QueueResult(AsyncQueue queue) { }

    /// <summary>
    /// Called when a round has started that the player doesn't know yet. Since a visit introduces two events at most, this is called again
    /// on each visit until the event has been introduced. Meanwhile its button in the hall says "Start" and runs the same steps. If the
    /// player needn't start anything, <see cref="HallEvents.Join"/> makes wins count before the introduction.
    /// </summary>
    void QueueIntroduction(AsyncQueue queue) { }

    /// <summary>Called while the event is running, to show how the player stands.</summary>
    void QueueStanding(AsyncQueue queue) { }

    /// <summary>Fills the event with typical progress, for pictures of several events at once.</summary>
    void FillWithSampleProgress() { }
}

/// <summary>
/// A feature that shows something when the player comes to the hall, independently of the schedule; see <see cref="HallQueue"/>. The steps
/// follow the same rules as those of an <see cref="IHallEvent"/>.
/// </summary>
public interface IHallSteps
{
    /// <summary>Called for each phase of a visit. Adds the steps that belong to this phase, if any.</summary>
    void AddSteps(HallPhase phase, AsyncQueue queue);
}

/// <summary>A feature with views that the schedule can open as pop-ups in the hall.</summary>
public interface IHallPopUps
{
    IEnumerable<HallPopUp> HallPopUps { get; }
}

/// <param name="Name">The name by which the schedule refers to it: the value of "UI" in an entry's infos.</param>
/// <param name="Show">Opens the view. Must call its "next" once, immediately if there is nothing to show.</param>
public sealed record HallPopUp(string Name, AsyncTaskCallback Show)
{
    /// <summary>Whether there is something to show now.</summary>
    public Func<bool> IsDue { get; init; } = static () => true;

    public PopUpKind Kind { get; init; }
}

/// <summary>The purpose of a scheduled pop-up. It decides when a visit to the hall shows the pop-up.</summary>
public enum PopUpKind
{
    /// <summary>News and gifts that aren't for the visit itself.</summary>
    Reminder,

    /// <summary>A gift for visiting the game. After a long absence, such a gift follows right after the welcome.</summary>
    VisitGift,

    /// <summary>
    /// Asks the player for something, usually money. Offers only open on a visit that has shown nothing else.
    /// </summary>
    Offer,
}

/// <summary>
/// A feature whose view players are likely to open soon. The hall prepares its pictures while the machine has little to do.
/// </summary>
public interface IPreparedPictures
{
    IEnumerable<Sprite> PicturesToPrepare();
}

// Testers

/// <summary>A feature with commands in the testers' panel, which only <c>./play --test</c> has.</summary>
public interface ITesterCommands
{
    /// <summary>The heading under which testers find the commands.</summary>
    string TesterGroup => UITesterPanel.NameOf(GetType());

    /// <summary>The commands. They are read each time the panel opens.</summary>
    IEnumerable<TesterCommand> TesterCommands { get; }
}

/// <summary>
/// A button in the testers' panel: <c>new("Introduce it again", Reset)</c>. A command that takes a number has an input field for it:
/// <c>new("Add points", 100, points => Add(points))</c>. If a command opens a view, the panel closes.
/// </summary>
public sealed record TesterCommand(string Name, Action Run)
{
    public TesterCommand(string name, int defaultNumber, Action<int> run) : this(name, () => run(defaultNumber))
    {
        DefaultNumber = defaultNumber;
        RunWithNumber = run;
    }

    public int DefaultNumber { get; }

    public Action<int>? RunWithNumber { get; }

    /// <summary>The name of a picture that makes the command easier to find.</summary>
    public string? Picture { get; init; }
}
