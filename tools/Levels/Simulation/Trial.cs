using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>Lets the simulated player loose on many levels and tells how it went.</summary>
sealed class Trial
{
    const int AttemptsByHand = 200, Attempts = 20, SamplesInAThousand = 200;

    readonly Models models;
    readonly LevelGenerator generator;
    readonly Dictionary<string, LevelBoxConfig> boxes;

    public Trial(Models models)
    {
        this.models = models;
        generator = new LevelGenerator(models);
        boxes = generator.Boxes.ToDictionary(box => box.Id);
    }

    /// <param name="TimeLeft">Of the wins, on average, as a share of the whole time.</param>
    /// <param name="WonEased">On the board that comes after some failures.</param>
    readonly record struct Result(LevelCnf Level, float Won, float TrayFull, float TimeUp, float TimeLeft, float WonEased)
    {
        public override string ToString() =>
            $"{Won,5:P0}  {TrayFull,9:P0}  {TimeUp,7:P0}  {TimeLeft,9:P0}  {WonEased,9:P0}";
    }

    public void Report()
    {
        Console.WriteLine("level                   grade  clock   won  tray full  time up  time left  won eased");
        foreach (var result in Play(Enumerable.Range(1, FirstLevels.Count), AttemptsByHand))
            Console.WriteLine($"{result.Level.L,5} {result.Level.V,-20} {result.Level.D}  {result.Level.T,3} s  {result}");

        for (int thousand = 0; thousand < LevelFiles.LastLevel; thousand += 1000)
        {
            // 7 has no factor in common with the wave of ten: each of its places gets its share.
            var results = Play(Enumerable.Range(0, SamplesInAThousand).Select(sample => thousand + 1 + sample * 7 % 1000), Attempts);
            foreach (var grade in results.GroupBy(result => result.Level.D).OrderBy(grade => grade.Key))
                Console.WriteLine($"{thousand + 1,5} to {thousand + 1000,-17} {grade.Key}         {Average(grade)}");
        }
    }

    /// <summary>The average chance to win one of the levels at the first try.</summary>
    public float Odds(IEnumerable<int> levels, int attempts) => levels.AsParallel().Select(generator.Make)
        .Average(level => (float)Enumerable.Range(0, attempts).Count(number => Play(level, eased: false, number).Outcome == Outcome.Won) / attempts);

    static Result Average(IEnumerable<Result> results) => new(
        new LevelCnf(), results.Average(one => one.Won), results.Average(one => one.TrayFull), results.Average(one => one.TimeUp),
        results.Average(one => one.TimeLeft), results.Average(one => one.WonEased));

    Result[] Play(IEnumerable<int> levels, int attempts) =>
        [.. levels.AsParallel().AsOrdered().Select(level => Play(generator.Make(level), attempts))];

    Result Play(LevelCnf level, int attempts)
    {
        var plain = Enumerable.Range(0, attempts).Select(number => Play(level, eased: false, number)).ToArray();
        var eased = Enumerable.Range(0, attempts).Select(number => Play(level, eased: true, number));
        float Share(Outcome outcome) => (float)plain.Count(attempt => attempt.Outcome == outcome) / attempts;
        return new Result(level, Share(Outcome.Won), Share(Outcome.TrayFull), Share(Outcome.TimeUp),
            plain.Where(attempt => attempt.Outcome == Outcome.Won).Select(attempt => attempt.SecondsLeft / level.T).DefaultIfEmpty().Average(),
            (float)eased.Count(attempt => attempt.Outcome == Outcome.Won) / attempts);
    }

    Attempt Play(LevelCnf level, bool eased, int number)
    {
        int seed = (int)level.L * 1000 + number;
        var dice = new Dice((ulong)seed);
        var attempt = new Attempt(level, boxes, models, eased, new(seed), ref dice);
        new Player(models).Play(attempt, ref dice);
        return attempt;
    }
}
