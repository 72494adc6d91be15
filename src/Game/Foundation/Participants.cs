using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

// What a feature can take part in. A model that is one of these is found among all models, and nobody has to know its name;
// take what the feature has and leave the rest. FeatureTests shows a small event that uses all of them.

/// <summary>It keeps a currency of its own. Only <see cref="UserModel"/> calls this, through which everything is won and paid.</summary>
public interface ICurrencyHolder
{
    /// <summary>How much the player has; null for what isn't kept here.</summary>
    long? Held(RewardType type);

    void Change(RewardType type, long by);

    /// <summary>It can be won and spent at present.</summary>
    bool IsInUse(RewardType type) => Held(type) is not null;
}

/// <summary>It goes by what the player gains or spends, of any currency.</summary>
public interface ICurrencyWatcher
{
    /// <param name="by">Below 0 it was spent.</param>
    void Changed(RewardType type, long by);
}

/// <summary>
/// Something in it begins anew on another day: at start-up, or when the player comes home or sits there. So the day is the player's own,
/// and a level that goes on past midnight still belongs to the last one.
/// </summary>
public interface INewDay
{
    void RefreshDay();
}

/// <summary>What the win screen shows: a picture and what is written below it.</summary>
public sealed record PrizeCard(string Thing, string Text);

/// <summary>It hides things of its own on the board of a level.</summary>
public interface ILevelFinds
{
    /// <summary>What there is to find in the attempt that begins. Asked before features count it as begun.</summary>
    IEnumerable<LevelFind> Finds();
}

/// <summary>
/// So many things of a kind that lie among the others. A tap finds one. What only a won level pays, the feature grants in
/// <see cref="ILevelFollower.LevelWon"/> by <see cref="CollectMgr.CollectItemNum"/>.
/// </summary>
public sealed record LevelFind(CollectType Kind, string Model, int Count)
{
    /// <summary>What each of them brings at once, even if the level is lost.</summary>
    public Action? Found { get; init; }
}

/// <summary>It goes by how levels begin and end. In which order all hear of that stands in <see cref="Features"/>.</summary>
public interface ILevelFollower
{
    /// <summary>
    /// The board stands. Whoever quits the game now has lost: put aside what a win is to build on and save it as broken already.
    /// </summary>
    void LevelStarted() { }

    /// <summary>
    /// Counts the win, grants what it has earned and tells what the win screen shows of it. Comes once, when the win is certain, and the
    /// player's level is still the one that was won.
    /// </summary>
    IEnumerable<PrizeCard> LevelWon() => [];

    /// <summary>The player has come to the next level, and what it opens.</summary>
    void LevelReached() { }

    /// <summary>The player has given the level up.</summary>
    void LevelLost() { }
}

/// <summary>It helps the player at the start of a level.</summary>
public interface ILevelGifts
{
    /// <summary>Boosters that come along for nothing, beside those that the player has chosen: lightning or the clock.</summary>
    IEnumerable<LevelItemType> Gifts => [];

    /// <summary>Lightning costs nothing now and strikes twice as much.</summary>
    bool IsSuperLightning => false;
}

/// <summary>It is played for a team. What the player has reached in it belongs to that team.</summary>
public interface ITeamEvent
{
    /// <summary>It runs, and the player has part in it: what he has won is lost with the team.</summary>
    bool IsAtStake { get; }

    /// <summary>Leads to it from the team's own page as well.</summary>
    HallButton? TeamButton => null;

    /// <summary>The player thinks of leaving: the last moment to note for which team it was played.</summary>
    void SaveTeamId() { }

    /// <summary>The player has left a team or come into one, and begins anew.</summary>
    void LeaveTeamChange(bool isLeave);
}

/// <summary>
/// It has something to tell the team, in messages of its own kind (<see cref="TeamChat.Announce"/>). A gift for each mate may come along.
/// </summary>
public interface ITeamNews
{
    bool Tells(MessageInfo.TextType what);

    /// <summary>For games that don't know the kind.</summary>
    string Words(MessageInfo.TextType what);

    /// <summary>The team has heard it.</summary>
    void Told(MessageInfo.TextType what);

    PropsClass? GiftOf(MessageInfo.TextType what) => null;

    ResChangeType GiftReason => default;

    /// <summary>The player has claimed what a mate's message brings.</summary>
    bool IsTaken(string messageId) => true;

    void Take(string messageId) { }
}

/// <summary>It has a word to say when a level begins, on a banner that comes and goes.</summary>
public interface ILevelNotice
{
    /// <summary>Null for nothing.</summary>
    LevelStrip? Notice { get; }
}

/// <summary>It has views of its own to show when a level has ended.</summary>
public interface ILevelSteps
{
    /// <summary>Pushes a step for each view that is due. Each must call its "next" once; as a rule the view does it when it closes.</summary>
    void AddSteps(LevelMoment moment, AsyncQueue queue);
}

public enum LevelMoment
{
    /// <summary>Won, before the win screen.</summary>
    Won,

    /// <summary>After the win screen, on the way to the hall.</summary>
    Leaving,

    /// <summary>Given up, before another attempt is offered.</summary>
    Lost,
}

/// <summary>The player loses something in it by giving up a level.</summary>
public interface IStake
{
    /// <summary>What there is to lose now, if anything.</summary>
    IEnumerable<Stake> AtStake();
}

/// <summary>Something precious and how much of it goes.</summary>
public sealed record Stake(string Thing, string Number);

/// <summary>It has a button in the hall.</summary>
public interface IHallButton
{
    /// <summary>Asked for once.</summary>
    HallButton HallButton { get; }
}

/// <summary>One of the hall's pages is its own. Until somebody has it, the page's tab is closed.</summary>
public interface IHallPage
{
    OpenType HallPage { get; }

    /// <summary>Builds it, when the player first turns to it.</summary>
    HallPage MakeHallPage();
}

/// <summary>It shows how it stands before a level is started.</summary>
public interface ILevelStrip
{
    /// <summary>Null while there is nothing to show.</summary>
    LevelStrip? Strip { get; }
}

/// <summary>An event in one line: its picture, its name and how far the player is.</summary>
public sealed record LevelStrip(string Thing, string TitleId, string Progress)
{
    /// <summary>It waits to be started, and so comes first.</summary>
    public bool IsWaiting { get; init; }

    /// <summary>The <see cref="Art.Stage"/> on which its panel stands.</summary>
    public string? Stage { get; init; }

    /// <summary>More about it, 860 x 330, while it is chosen: standings, a ladder, a button to start.</summary>
    public Func<RectNode>? Panel { get; init; }
}

/// <summary>Won levels bring something in it that flies to its button when the player comes to the hall.</summary>
public interface IHallFlight
{
    /// <summary>What has come since this was asked last; null when nothing has. It was counted when it was won.</summary>
    HallFlight? TakeFlight();
}

/// <summary>So many things of a kind that jump onto a button.</summary>
public sealed record HallFlight(string Thing, int Count, PosType To)
{
    /// <summary>Half of them were found, the rest is the player's bonus.</summary>
    public bool IsDoubled { get; init; }

    /// <summary>Each time that one lands.</summary>
    public Action? Landed { get; init; }

    /// <summary>Something to see right after it, before anything else flies. It must call its "next" once.</summary>
    public AsyncTaskCallback? Then { get; init; }
}

/// <summary>
/// The schedule begins and ends it. When the player comes to the hall, <see cref="HallQueue"/> looks how it stands and calls one or two
/// of these. Each pushes a step for every view that is due, which must call its "next" once; as a rule the view does it when it
/// closes. Starting a level drops the steps that are left: so change at once what has to change, and in the step what belongs to it.
/// <code>
/// public void Opened(AsyncQueue queue) => queue.push(next =>
/// {
///     this.Meet();
///     RefreshData();
///     UIPigeonStart.OnShow(next);
/// });
/// </code>
/// </summary>
public interface IHallEvent
{
    KXCOPSNode Node { get; }

    /// <summary>Saved: the player knows the present round, and it hasn't been settled. <see cref="HallEvents.Meet"/> sets it, the end clears it.</summary>
    bool IsMet { get; set; }

    /// <summary>
    /// Who begins now can still win something. Else nobody is invited any more; who plays already goes on, and who wants to begin all the same may.
    /// </summary>
    bool HasTime => true;

    /// <summary>It runs: what won levels have earned.</summary>
    void Earned(AsyncQueue queue) { }

    /// <summary>
    /// A round is over that the player has met: show the result, pay, clear <see cref="IsMet"/>. If there is nothing to show and the next round
    /// runs already, that opens with the same visit.
    /// </summary>
    void Ended(AsyncQueue queue) { }

    /// <summary>
    /// A round has begun that the player doesn't know. This comes again with each visit until the event has been met: a visit introduces
    /// two events at most. Those that had no turn have a button in the hall that says "Start" and takes the same steps. Where the player needn't
    /// start anything, <see cref="HallEvents.Join"/> lets wins count meanwhile.
    /// </summary>
    void Opened(AsyncQueue queue) { }

    /// <summary>It runs: how the player stands.</summary>
    void Running(AsyncQueue queue) { }

    /// <summary>For pictures of several events at once: it has begun, and the player is in the middle of it.</summary>
    void Pretend() { }
}

/// <summary>
/// It has something to show when the player comes to the hall, whatever the schedule says; see <see cref="HallQueue"/>. The steps are like
/// those of an <see cref="IHallEvent"/>.
/// </summary>
public interface IHallSteps
{
    void AddSteps(HallPhase phase, AsyncQueue queue);
}

/// <summary>The schedule lets views of it pop up in the hall.</summary>
public interface IHallPopUps
{
    IEnumerable<HallPopUp> HallPopUps { get; }
}

/// <param name="Name">By which the schedule calls it: "UI" among an entry's infos.</param>
/// <param name="Show">Must call its "next" once, at once when there is nothing to show.</param>
public sealed record HallPopUp(string Name, AsyncTaskCallback Show)
{
    /// <summary>There is something to show now.</summary>
    public Func<bool> IsDue { get; init; } = static () => true;

    /// <summary>It asks the player for something, money as a rule: it only comes when there is nothing new.</summary>
    public bool IsOffer { get; init; }

    /// <summary>A gift for coming: who was away for long finds it right after the welcome.</summary>
    public bool IsGreeting { get; init; }
}

/// <summary>Other players see something of it in the player's profile.</summary>
public interface IProfileEntry
{
    /// <summary>Writes it into the profile's extension, under keys that other games read.</summary>
    void WriteTo(JObject profile);
}

/// <summary>The player's place in the week's league, for the profile.</summary>
public interface IWeekLeague
{
    /// <summary>The place, 0 without one, and the cup from 0 on.</summary>
    (int Place, int Cup) Standing { get; }
}

/// <summary>It has picture frames that the player can win.</summary>
public interface IWardrobe
{
    bool HasFrame(int frame);
}

/// <summary>It can be tried out from the testers' panel, which only <c>./play --test</c> has.</summary>
public interface ITesterCommands
{
    /// <summary>What testers look for.</summary>
    string TesterGroup => UIGMView.NameOf(GetType());

    /// <summary>Asked for each time that the panel opens.</summary>
    IEnumerable<TesterCommand> TesterCommands { get; }
}

/// <summary>
/// A button in the testers' panel: <c>new("Introduce it again", Reset)</c>. With a number it has a field for it:
/// <c>new("Add points", 100, points => Add(points))</c>. What opens a view closes the panel.
/// </summary>
public sealed record TesterCommand(string Name, Action Run)
{
    public TesterCommand(string name, int usual, Action<int> run) : this(name, () => run(usual)) => (Usual, RunWith) = (usual, run);

    public int Usual { get; }

    public Action<int>? RunWith { get; }

    /// <summary>A picture makes it easier to find.</summary>
    public string? Thing { get; init; }
}
