/*
 * Measures events in three ways: opening an event's page in a new game, drawing frames of an
 * event's scene, and playing a level with events on or off. Page benchmarks build a new host in
 * Prepare and time only the opening and one frame. Frame benchmarks keep one window and scene for
 * all rounds. The level benchmarks set up one level once and then time sixty frames of it per
 * round.
 */
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Measures how long it takes to open the page of an event for the first time.</summary>
abstract class EventPageBenchmark(string name, Action prepare, Action open) : Benchmark($"events: open {name} for the first time", 9)
{
    Host? host;

    public override void Prepare()
    {
        // The old game goes before a new one starts. Without a new host in each round, only the
        // first round would open the page for the first time.
        host?.Dispose();
        host = new(new());
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        // The event's model is set up after the game has started and the player has reached level
        // 40, and outside the measured time.
        prepare();
        host.RunFrame(0.016f);
    }

    public override void Run()
    {
        open();
        // Opening alone isn't the whole cost, so the frame after it counts too.
        host!.RunFrame(0.016f);
    }

    public override void Dispose() => host?.Dispose();

    /// <summary>
    /// The second argument falls by one for each rival: 99 rivals get 300 down to 202.
    /// </summary>
    protected static IReadOnlyList<RoomPlayer> Rivals(int count) => [.. Enumerable.Range(0, count).Select(static i => SampleRivals.Create(i, 300 - i))];
}

class TemplePageBenchmark() : EventPageBenchmark("the temple", static () => HiddenTempleModel.Instance.BeginRound(), () => UIHiddenTempleView.OnShow());

class CrownPageBenchmark() : EventPageBenchmark("the crown ladder", static () => CrownLadderModel.Instance.RefreshCollect(), () => UICrownLadderView.OnShow());

class BalloonPageBenchmark() :
    EventPageBenchmark("the balloon race", static () => BalloonFestivalModel.Instance.BeginRound(), () => UIBalloonFestivalView.OnShow());

class ArenaPageBenchmark() : EventPageBenchmark("the arena", static () => ArenaModel.Instance.BeginRound(), () => UIArenaView.OnShow());

class WeeklyCupPageBenchmark() : EventPageBenchmark("the weekly cup", static () => WeekRankModel.Instance.StartWith(Rivals(99)), () => UIWeekRankView.OnShow());

class TreasurePageBenchmark() :
    EventPageBenchmark("the treasure hunt", static () => TreasureHuntModel.Instance.StartWith(Rivals(49)), () => UITreasureRankView.OnShow());

class WeeklyCupScrollBenchmark() : FrameBenchmark("events: a frame while a hundred names of the weekly cup scroll by", "week-rank", 300)
{
    int frames;

    public override void Run()
    {
        // The wheel turns one way for 200 frames and back for the next 200, so the list keeps
        // moving however many rounds are run. The first turn comes before the window exists, which
        // works because Host is created when first used.
        Host.Input.ScrollWheel(new(0, -300), new(0, frames++ % 400 < 200 ? -0.1f : 0.1f));
        RunFrame();
    }
}

/// <summary>
/// The second argument names a picture scene and must match one that FrameBenchmark finds in the
/// game's assemblies.
/// </summary>
class ArenaFrameBenchmark() : FrameBenchmark("events: a frame of a duel", "arena", 300)
{
    public override void Run() => RunFrame();
}

class SkyRaceFrameBenchmark() : FrameBenchmark("events: a frame of the sky race", "sky-race", 300)
{
    public override void Run() => RunFrame();
}

class RaceCarFrameBenchmark() : FrameBenchmark("events: a frame of the car race", "race-car", 300)
{
    public override void Run() => RunFrame();
}

class SkyRacePageBenchmark() : EventPageBenchmark("the sky race", static () =>
{
    /// <summary>
    /// The round begins before the rivals join it, as in the car race below.
    /// </summary>
    SkyRaceModel.Instance.BeginRound();
    SkyRaceModel.Instance.StartWith([.. Enumerable.Range(0, 4).Select(static i => SampleRivals.Create(i, i))]);
}, () => UISkyRaceView.OnShow());

class RaceCarPageBenchmark() : EventPageBenchmark("the car race", static () =>
{
    RacingCarModel.Instance.BeginRound();
    RacingCarModel.Instance.StartWith([.. Enumerable.Range(0, 5).Select(static i => SampleRivals.Create(i, i))]);
}, () => UIRaceCarView.OnShow());

class VaultPageBenchmark() : EventPageBenchmark("the winner's vault", static () => AscendVaultModel.Instance.StartRound(null), () => UIAscendVaultView.OnShow());

/// <summary>
/// Measures what running events cost in a level. The cost of a frame is a sixtieth of the difference between the two benchmarks. Run them
/// one at a time, because the first one in a process is slower.
/// </summary>
abstract class EventsInLevelBenchmark(string state, bool areOn) : PlayBenchmark($"events: sixty frames in a level while {state}", 60)
{
    bool isPrepared;

    public override void Prepare()
    {
        // Prepare is called again for later rounds, but the level must be set up just once so that
        // they continue it.
        if (isPrepared) return;
        isPrepared = true;
        _ = Driver;
        TutorialModel.Instance.SkipAll();
        UserModel.Instance.SetLevel(60);
        var entries = ScheduleTable.Instance.Entries.ToList();
        // Every named entry repeats after 365 days. Lasting 365 days leaves no gap, so its event
        // runs at any time; lasting 0 days means that it never runs. Both benchmarks keep the same
        // number of entries, and just the running events differ.
        foreach (var entry in entries.Where(static entry => entry.Node != ""))
        {
            entry.From = "2026-01-05 00:00";
            entry.Every = "365d";
            entry.Lasts = areOn ? "365d" : "0d";
        }
        ScheduleTable.Instance.SetEntries(entries);
        // The schedule has to take in the new entries before Join asks it for the current
        // occurrences.
        Schedule.Instance.RefreshSchedule();
        // Joining comes before Start, so that the level begins with the events already in
        // progress.
        if (areOn) Join();
        Start();
        Driver.RunUntil(() => Level.CanPickObjects);
        // Waiting until all things lie still keeps the cost of their fall out of the measured
        // frames.
        Driver.RunUntil(() => Host.Physics.AllAsleep);
    }

    /// <summary>
    /// Puts the player into a round of several events, since a scheduled event alone might have
    /// nothing to do in a level. It needs a refreshed schedule in which the two vaults are running.
    /// </summary>
    static void Join()
    {
        CrownLadderModel.Instance.UpdateRound();
        ((IHallEvent)HiddenTempleModel.Instance).QueueIntroduction(new());
        BalloonFestivalModel.Instance.BeginRound();
        BalloonFestivalModel.Instance.StartWith([new() { UserId = "rival", Name = "Momo" }]);
        AscendVaultModel.Instance.StartRound(Schedule.Instance.GetOccurrence(ScheduleNode.ps_ascentVault));
        AscendVaultGoldModel.Instance.StartRound(Schedule.Instance.GetOccurrence(ScheduleNode.ps_goldVault));
    }

    public override void Run() => Driver.RunFrames(60);
}

class LevelWithoutEventsBenchmark() : EventsInLevelBenchmark("none runs", areOn: false);

class LevelWithEventsBenchmark() : EventsInLevelBenchmark("all run", areOn: true);

class FightFrameBenchmark() : FrameBenchmark("fishing: a frame with a fierce fish on the line", "fishing", 300)
{
    public override void Run() => RunFrame();
}

/// <summary>
/// Uses the same code as the benchmark above with another scene, so the two results can be compared
/// directly.
/// </summary>
class CalmFrameBenchmark() : FrameBenchmark("fishing: a frame at the pond", "fishing-cast", 300)
{
    public override void Run() => RunFrame();
}

class FishingPageBenchmark() : EventPageBenchmark("the pond", static () => FishModel.Instance.BeginRound(), () => UIFishView.OnShow());

class ContestSaveBenchmark : GameBenchmark
{
    public ContestSaveBenchmark() : base("fishing: save the record with a thousand rows")
    {
        // The base constructor has already created the host when the model is filled. Scores fall
        // from 99,999 to 99,000, and i % 40 spreads the rows over 40 teams of 25.
        FishModel.Instance.Data.RankListData = [.. Enumerable.Range(0, 1000).Select(static i => new RankData
        {
            UID = $"{i:x32}", Name = $"Player {i}", Icon = "7", Score = 99_999 - i,
            TeamID = $"{i % 40:x32}", TeamName = "Night Owls", Logo = "ui_gh_gicon_7", Region = "DE",
        })];
        Host.RunFrame(0.016f);
    }

    public override void Run()
    {
        // The changed number makes each round save a record that differs from the last one.
        FishModel.Instance.Data.Bait++;
        FishModel.Instance.SaveData();
        Host.RunFrame(0.016f);
    }
}

class DiveFrameBenchmark() : FrameBenchmark("abyss: a frame of a dive", "abyss", 300)
{
    public override void Run() => RunFrame();
}

class LavaFrameBenchmark() : FrameBenchmark("paths: a frame of the step across the lava", "lava", 300)
{
    public override void Run() => RunFrame();
}

/// <summary>
/// Like the other frame benchmarks here, it has no preparation of its own, so its window and scene
/// are made within the first call of Run.
/// </summary>
class GlacierFrameBenchmark() : FrameBenchmark("paths: a frame of the step across the glacier", "glacier", 300)
{
    public override void Run() => RunFrame();
}
