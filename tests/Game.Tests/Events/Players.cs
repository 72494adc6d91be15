namespace Tumbletray.Game.Tests;

/// <summary>Somebody who races: how many levels he wins at the first try, and how long one takes.</summary>
sealed record Player(double Wins, int Seconds)
{
    /// <summary>What lies between two levels.</summary>
    const int Rest = 20;

    /// <summary>From beginners who lose every other level to those who hardly ever lose, each of them quick or slow.</summary>
    public static IReadOnlyList<Player> All { get; } = [.. Enumerable.Range(0, 200).Select(static i => new Player(0.5 + 0.48 * i / 199, 110 + i * 67 % 200))];

    /// <summary>One attempt at a level, and the way to the next one.</summary>
    /// <param name="wait">Lets time pass.</param>
    public void Play(Action<TimeSpan> wait)
    {
        foreach (var one in Features.Who<ILevelFollower>()) one.LevelStarted();
        wait(TimeSpan.FromSeconds(Seconds));
        if (Host.Current.Random.NextDouble() < Wins) UserModel.Instance.OnNextLevel();
        else
            foreach (var one in Features.Who<ILevelFollower>()) one.LevelLost();
        wait(TimeSpan.FromSeconds(Rest));
    }

    /// <summary>Lets all race and answers which part of their races the weakest, the weak, the good and the best win.</summary>
    /// <param name="race">A player's races, each won or lost.</param>
    /// <param name="takesLong">A quarter of them will do, unless <c>EVERYBODY=1 ./test</c> asks for all.</param>
    public static double[] Odds(Func<Player, IEnumerable<bool>> race, bool takesLong = false)
    {
        var players = All.Where((_, i) => i % 4 == 0 || !takesLong || Environment.GetEnvironmentVariable("EVERYBODY") is not null).ToList();
        var parts = players.Select(player => race(player).Average(static isWon => isWon ? 1.0 : 0));
        return [.. parts.Chunk((players.Count + 3) / 4).Select(static group => group.Average())];
    }
}
