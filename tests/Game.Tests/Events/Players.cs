namespace Tumbletray.Game.Tests;

/// <summary>Somebody who races: how many levels he wins at the first try, and how long one takes.</summary>
sealed record Player(double Wins, int Seconds)
{
    /// <summary>What lies between two levels.</summary>
    const int Rest = 20;

    /// <summary>From beginners who lose every other level to those who hardly ever lose, each of them quick or slow.</summary>
    public static IReadOnlyList<Player> All { get; } = [.. Enumerable.Range(0, 200).Select(static i => new Player(0.5 + 0.48 * i / 199, 110 + i * 67 % 200))];

    /// <summary>One attempt at a level, and the way to the next one.</summary>
    public void Play()
    {
        foreach (var one in Features.Who<ILevelFollower>()) one.LevelStarted();
        GameTime.Move(TimeSpan.FromSeconds(Seconds));
        if (Host.Current.Random.NextDouble() < Wins) UserModel.Instance.OnNextLevel();
        else
            foreach (var one in Features.Who<ILevelFollower>()) one.LevelLost();
        GameTime.Move(TimeSpan.FromSeconds(Rest));
    }

    /// <summary>Lets all race and answers which part of their races the weakest, the weak, the good and the best win.</summary>
    /// <param name="race">A player's races, each won or lost.</param>
    public static double[] Odds(Func<Player, IEnumerable<bool>> race) =>
        [.. All.Select(player => race(player).Average(static isWon => isWon ? 1.0 : 0)).Chunk(All.Count / 4).Select(static group => group.Average())];
}
