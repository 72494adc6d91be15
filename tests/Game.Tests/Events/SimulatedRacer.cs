namespace Tumbletray.Game.Tests;

/// <summary>A simulated racer, with the chance of winning a level at the first try and the seconds that a level takes.</summary>
sealed record SimulatedRacer(double WinChance, int LevelSeconds)
{
    const int SecondsBetweenLevels = 20;

    /// <summary>
    /// From beginners, who lose every other level, to experts, who hardly ever lose. Their speed doesn't depend on their skill.
    /// </summary>
    public static IReadOnlyList<SimulatedRacer> All { get; } = [.. Enumerable.Range(0, 200).Select(static i => new SimulatedRacer(0.5 + 0.48 * i / 199, 110 + i * 67 % 200))];

    /// <summary>Plays one attempt at a level and waits until the next one.</summary>
    /// <param name="wait">Called to let time pass.</param>
    public void Play(Action<TimeSpan> wait)
    {
        foreach (var observer in Participants.All<ILevelObserver>()) observer.LevelStarted();
        wait(TimeSpan.FromSeconds(LevelSeconds));
        bool isWon = Host.Current.Random.NextDouble() < WinChance;
        if (isWon) UserModel.Instance.WinLevel();
        else
        {
            foreach (var observer in Participants.All<ILevelObserver>()) observer.LevelGivenUp();
        }
        wait(TimeSpan.FromSeconds(SecondsBetweenLevels));
    }

    /// <summary>
    /// Lets all players race and returns the share of races that each quarter of them wins, from the weakest to the best.
    /// </summary>
    /// <param name="race">Plays the races of one player and returns for each whether it was won.</param>
    /// <param name="takesLong">Whether to use only every fourth player, unless the tests run with <c>EVERYBODY=1 ./test</c>.</param>
    public static double[] WinRatesByQuarter(Func<SimulatedRacer, IEnumerable<bool>> race, bool takesLong = false)
    {
        bool usesAll = !takesLong || Environment.GetEnvironmentVariable("EVERYBODY") is not null;
        var players = All.Where((_, i) => usesAll || i % 4 == 0).ToList();
        var winRates = players.Select(player => race(player).Average(static isWon => isWon ? 1.0 : 0));
        int quarterSize = (players.Count + 3) / 4;
        return [.. winRates.Chunk(quarterSize).Select(static quarter => quarter.Average())];
    }
}
