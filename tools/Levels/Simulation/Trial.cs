/*
 * Measures how hard generated levels are, in two ways. Report and WinChance let SimulatedPlayer
 * play an Attempt, which the private Play overloads run and sum up into a Result. The other
 * reports hand jobs to RealBoard.RunInParallel, and each job plays or measures on the board it is
 * given. Both ways share one generator and call it from parallel work, so making a level must not
 * depend on the order of calls.
 */
using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>Lets the simulated player try many levels and prints the results.</summary>
sealed class Trial
{
    const int AttemptsAtFirstLevels = 200, Attempts = 20, SamplesPerThousand = 200;

    readonly ObjectCatalogue catalogue;
    readonly LevelGenerator generator;
    readonly Dictionary<string, LevelBoxConfig> boxes;

    public Trial(ObjectCatalogue catalogue)
    {
        this.catalogue = catalogue;
        generator = new LevelGenerator(catalogue);
        // ToDictionary throws if two boxes have the same id.
        boxes = generator.Boxes.ToDictionary(box => box.Id);
    }

    /// <param name="TimeLeft">The average time left in won levels, as a share of the time limit.</param>
    /// <param name="WonEased">The share of wins on the easier board that players get after some failures.</param>
    readonly record struct Result(LevelCnf Level, float Won, float TrayFull, float TimeUp, float TimeLeft, float WonEased)
    {
        /// <summary>
        /// Replaces the text that a record would print with all its members. The widths match the
        /// headings in Report, and Level is left out, so that rows for single levels and for whole
        /// grades can share this text.
        /// </summary>
        public override string ToString() =>
            $"{Won,5:P0}  {TrayFull,9:P0}  {TimeUp,7:P0}  {TimeLeft,9:P0}  {WonEased,9:P0}";
    }

    public void Report()
    {
        Console.WriteLine("level                   grade  clock   won  tray full  time up  time left  won eased");
        foreach (var result in Play(Enumerable.Range(1, FirstLevels.Count), AttemptsAtFirstLevels))
            Console.WriteLine($"{result.Level.L,5} {result.Level.V,-20} {result.Level.D}  {result.Level.T,3} s  {result}");

        for (int thousand = 0; thousand < LevelFiles.LastLevel; thousand += 1000)
        {
            // Steps of 7 and waves of 10 have no common factor, so each place of the wave is sampled equally often.
            var results = Play(Enumerable.Range(0, SamplesPerThousand).Select(sample => thousand + 1 + sample * 7 % 1000), Attempts);
            // Each sampled level weighs the same in its grade, however its attempts ended.
            foreach (var grade in results.GroupBy(result => result.Level.D).OrderBy(grade => grade.Key))
                Console.WriteLine($"{thousand + 1,5} to {thousand + 1000,-17} {grade.Key}         {Average(grade)}");
        }
    }

    /// <summary>
    /// Prints the results on the game's real board, where objects fall and hide each other. The first levels are listed one by one, later
    /// ones by grade.
    /// </summary>
    public void ReportReal(string assets, int games, int first, int last, bool eased)
    {
        // Spreads the games evenly over the range: 4 games on levels 1 to 10 play 1, 3, 6 and 8.
        // With more games than levels, numbers repeat. The product is taken as long so that it
        // can't overflow an int.
        int[] numbers = Enumerable.Range(0, games).Select(game => first + (int)((long)game * (last - first + 1) / games)).ToArray();
        var clock = System.Diagnostics.Stopwatch.StartNew();
        var results = RealBoard.RunInParallel<(LevelCnf Level, Outcome Outcome, float Left, int Seen)>(catalogue, assets,
            [.. numbers.Select((number, game) => (Func<RealBoard, (LevelCnf, Outcome, float, int)>)(board =>
            {
                var level = generator.Make(number);
                // The index of the game is part of the seed, so a level that is played several
                // times gets a different seed each time.
                var outcome = board.Play(level, eased, (ulong)(number * 1000L + game));
                return (level, outcome, outcome == Outcome.Won ? board.SecondsLeft / level.T : 0, board.VisibleTargetsPercent);
            }))]);
        Console.WriteLine($"{games} games in {clock.Elapsed.TotalSeconds:0} s");
        Console.WriteLine("levels           grade   won  tray full  time up  time left  targets in sight");
        // Groups are sorted by their text. NameOf pads the level number to five places, which
        // keeps level 9 before level 10.
        foreach (var group in results.GroupBy(result => NameOf(result.Level)).OrderBy(group => group.Key))
        {
            // Average throws on an empty sequence, so a group without a win gets 0 from
            // DefaultIfEmpty.
            float left = group.Where(result => result.Outcome == Outcome.Won).Select(result => result.Left).DefaultIfEmpty().Average();
            Console.WriteLine($"{group.Key,-24} {Share(Outcome.Won),5:P0}  {Share(Outcome.TrayFull),9:P0}  {Share(Outcome.TimeUp),7:P0}  "
                + $"{left,9:P0}  {group.Average(result => result.Seen),6:0} %   ({group.Count()})");

            float Share(Outcome outcome) => (float)group.Count(result => result.Outcome == outcome) / group.Count();
        }

        // The last level decides for the whole report: if it lies beyond the first levels, those
        // in the range are grouped by grade as well.
        string NameOf(LevelCnf level) => last <= FirstLevels.Count ? $"{level.L,5} {level.V,-18}" : $"{first} to {last}  {level.D}";
    }

    /// <summary>
    /// Plays random boards in the real game without a time limit, and prints one line for each game with the values that
    /// <see cref="Difficulty"/> is fitted to.
    /// </summary>
    public void ReportSamples(string assets, int games, int seed)
    {
        // The number of the game is the only seed for its level and its play, so a sample can be
        // repeated by passing that number as seed with one game.
        RealBoard.RunInParallel<int>(catalogue, assets, [.. Enumerable.Range(seed, games).Select(game => (Func<RealBoard, int>)(board =>
        {
            const int secondsToPlay = 900;
            int firstGenerated = FirstLevels.Count + 1;
            var dice = new Dice((ulong)game);
            int grade = 1 + dice.Below(3);
            // Spreads the numbers evenly by ratio and not by difference, so low levels come up
            // more often. In a range from 100 to 10,000, a share of 0.5 would give 100 * 100^0.5 =
            // 1000.
            int number = (int)(firstGenerated * MathF.Pow((float)LevelFiles.LastLevel / firstGenerated, dice.NextShare()));
            int targets = 2 + dice.Below(3);
            var theme = new DifficultyCurve.Theme("sample", Boxes: dice.Below(6) == 0 ? 1 : 0);
            // The object count runs from 81 to 168 in steps of 3, so it always consists of whole
            // sets of three. Adding to targets gives at least one set for each target.
            var spec = new DifficultyCurve.LevelSpec(grade, Chance: 0.8f, theme, ObjectCount: 81 + 3 * dice.Below(30), targets,
                TargetSets: targets + dice.Below(9), KindCount: 12 + dice.Below(18), LookAlikeCount: dice.Below(14));
            var level = new LevelCnf { ID = $"{number}", L = (uint)number, D = $"{grade}", E = 9, M1 = 1, M2 = 1, M3 = 1, M4 = 1 };
            var difficulty = generator.Compose(level, spec, ref dice);
            // Set after Compose, so that this is the limit the board plays with. The time used is
            // later worked out from the same constant.
            level.T = secondsToPlay;
            var outcome = board.Play(level, eased: false, (ulong)game);
            int won = outcome == Outcome.Won ? 1 : 0;
            // Printed from within the job, so lines appear in the order in which games end. Any
            // outcome but Won is written as 0.
            Console.WriteLine($"{number} {grade} {difficulty.ObjectCount} {difficulty.TargetSets} {difficulty.LookAlikeSets} "
                + $"{spec.KindCount} {theme.Boxes} {won} {secondsToPlay - board.SecondsLeft} {board.VisibleTargetsPercent}");
            return 0;
        }))]);
    }

    /// <summary>Prints how deep the heaps of some levels are, complete and partly taken, and how many objects a wind uncovers.</summary>
    public void ReportDepth(string assets, int boards, int[] numbers)
    {
        // Repeats each number once per board. The results are paired with this array by position
        // further down, so they have to come back in the order of the jobs.
        int[] jobs = [.. numbers.SelectMany(number => Enumerable.Repeat(number, boards))];
        var results = RealBoard.RunInParallel<(Depth[] Dug, WindEffect Wind)>(catalogue, assets,
        [
            .. jobs.Select(number => (Func<RealBoard, (Depth[], WindEffect)>)(board =>
                (board.MeasureDepth(generator.Make(number), 0, 1 / 3f, 1 / 2f, 2 / 3f), board.MeasureWind(generator.Make(number))))),
        ]);
        Console.WriteLine("level  grade  objects   free / buried   a third taken   half taken   two thirds   wind: raised of the buried, newly buried");
        foreach (var group in jobs.Zip(results).GroupBy(pair => pair.First, pair => pair.Second))
        {
            var level = generator.Make(group.Key);
            // The level stores its targets and other contents as sets of three, hence the factor.
            int objects = 3 * (level.Fcarray.Sum(target => (int)target.N) + level.LCraay.Sum(content => (int)content.M));
            // The four positions match the four shares passed to MeasureDepth: nothing, a third,
            // half and two thirds taken.
            var dug = Enumerable.Range(0, 4).Select(at =>
                $"{group.Average(one => one.Dug[at].HalfVisible),6:P0} /{group.Average(one => one.Dug[at].Buried),5:P0}");
            Console.WriteLine($"{group.Key,5}  {level.D,5}  {objects,6}  {string.Join("  ", dug)}  {group.Average(one => one.Wind.Uncovered),4:0} of "
                + $"{group.Average(one => one.Wind.Buried),3:0}, {group.Average(one => one.Wind.NewlyBuried),3:0}");
        }
    }

    /// <summary>The average chance to win one of the levels at the first try.</summary>
    public float WinChance(IEnumerable<int> levels, int attempts) => levels.AsParallel().Select(generator.Make)
        .Average(level => (float)Enumerable.Range(0, attempts).Count(number => Play(level, eased: false, number).Outcome == Outcome.Won) / attempts);

    /// <summary>
    /// The empty level only fills its place, since the printed row doesn't show it.
    /// </summary>
    static Result Average(IEnumerable<Result> results) => new(
        new LevelCnf(), results.Average(one => one.Won), results.Average(one => one.TrayFull), results.Average(one => one.TimeUp),
        results.Average(one => one.TimeLeft), results.Average(one => one.WonEased));

    /// <summary>
    /// AsOrdered keeps the results in the order of the level numbers although they are played in
    /// parallel. Report lists the first levels in this order.
    /// </summary>
    Result[] Play(IEnumerable<int> levels, int attempts) =>
        [.. levels.AsParallel().AsOrdered().Select(level => Play(generator.Make(level), attempts))];

    Result Play(LevelCnf level, int attempts)
    {
        // Stored as an array because it is counted several times, and a lazy query would play all
        // attempts anew each time. The eased attempts are counted once. Both use the same numbers
        // and so the same seeds, which makes their shares comparable.
        var plain = Enumerable.Range(0, attempts).Select(number => Play(level, eased: false, number)).ToArray();
        var eased = Enumerable.Range(0, attempts).Select(number => Play(level, eased: true, number));
        float Share(Outcome outcome) => (float)plain.Count(attempt => attempt.Outcome == outcome) / attempts;
        // The three shares can add up to less than 1, as the player stops with the outcome Playing
        // when it sees no object.
        return new Result(level, Share(Outcome.Won), Share(Outcome.TrayFull), Share(Outcome.TimeUp),
            plain.Where(attempt => attempt.Outcome == Outcome.Won).Select(attempt => attempt.SecondsLeft / level.T).DefaultIfEmpty().Average(),
            (float)eased.Count(attempt => attempt.Outcome == Outcome.Won) / attempts);
    }

    Attempt Play(LevelCnf level, bool eased, int number)
    {
        // Attempt 5 at level 12 gets seed 12005. Seeds of different levels stay apart as long as
        // there are at most 1000 attempts.
        int seed = (int)level.L * 1000 + number;
        var dice = new Dice((ulong)seed);
        var attempt = new Attempt(level, boxes, catalogue, eased, new(seed), dice);
        // A player keeps notes about its board, and levels run in parallel, so each attempt gets
        // its own.
        new SimulatedPlayer(catalogue).Play(attempt, ref dice);
        return attempt;
    }
}
