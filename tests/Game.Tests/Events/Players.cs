namespace Tumbletray.Game.Tests;

/// <summary>A simulated racer, with the chance of winning a level at the first try and the seconds that a level takes.</summary>
sealed record Player(double Wins, int Seconds)
{
    /// <summary>The seconds between two levels.</summary>
    const int Rest = 20;

    /// <summary>
    /// From beginners, who lose every other level, to experts, who hardly ever lose. Their speed doesn't depend on their skill.
    /// </summary>
    public static IReadOnlyList<Player> All { get; } = [.. Enumerable.Range(0, 200).Select(static i => new Player(0.5 + 0.48 * i / 199, 110 + i * 67 % 200))];

    /// <summary>Plays one attempt at a level and waits until the next one.</summary>
    /// <param name="wait">Called to let time pass.</param>
    public void Play(Action<TimeSpan> wait)
    {
        foreach (var one in Features.Participants<ILevelObserver>()) one.LevelStarted();
        wait(TimeSpan.FromSeconds(Seconds));
        if (Host.Current.Random.NextDouble() < Wins) UserModel.Instance.OnNextLevel();
        else
            foreach (var one in Features.Participants<ILevelObserver>()) one.LevelLost();
        wait(TimeSpan.FromSeconds(Rest));
    }

    /// <summary>
    /// Lets all players race and returns the share of races that each quarter of them wins, from the weakest to the best.
    /// </summary>
    /// <param name="race">Plays the races of one player and returns for each whether it was won.</param>
    /// <param name="takesLong">Whether to use only every fourth player, unless the tests run with <c>EVERYBODY=1 ./test</c>.</param>
    public static double[] Odds(Func<Player, IEnumerable<bool>> race, bool takesLong = false)
    {
        var players = All.Where((_, i) => i % 4 == 0 || !takesLong || Environment.GetEnvironmentVariable("EVERYBODY") is not null).ToList();
        var parts = players.Select(player => race(player).Average(static isWon => isWon ? 1.0 : 0));
        return [.. parts.Chunk((players.Count + 3) / 4).Select(static group => group.Average())];
    }
}
