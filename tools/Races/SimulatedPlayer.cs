namespace Tumbletray.Tools;

/// <summary>A simulated player with constant habits.</summary>
/// <param name="Skill">The number of wins in a hundred tries.</param>
/// <param name="TriesADay">The number of tries a day.</param>
sealed record SimulatedPlayer(int Number, int Skill, int TriesADay)
{
    /// <summary>Two hundred players, five for each skill, from those who play little to those who play a lot.</summary>
    public static readonly IReadOnlyList<SimulatedPlayer> All =
        [.. Enumerable.Range(0, 200).Select(static i => new SimulatedPlayer(i, 55 + i / 5, ((int[])[5, 10, 18, 30, 50])[i % 5]))];

    public const int TierCount = 4;

    /// <summary>The group of skill, from 0 for players who often lose to 3 for those who hardly ever do.</summary>
    public int Tier => (Skill - 55) / 10;

    public static string NameOf(int tier) => $"wins {55 + tier * 10} to {64 + tier * 10} of 100 tries";

    public double WinsADay => TriesADay * Skill / 100.0;

    /// <summary>The seconds that a try takes.</summary>
    public int SecondsForTry(Random random) => random.Next(110, 260);

    public bool Wins(Random random) => random.Next(100) < Skill;
}

/// <summary>A table of results by skill.</summary>
sealed class ResultTable(params string[] columns)
{
    readonly double[,] sums = new double[SimulatedPlayer.TierCount, columns.Length];
    readonly int[,] counts = new int[SimulatedPlayer.TierCount, columns.Length];

    public void Add(SimulatedPlayer player, int column, double value)
    {
        sums[player.Tier, column] += value;
        counts[player.Tier, column]++;
    }

    public void Print(string title)
    {
        Console.WriteLine($"\n{title}\n{"",-32}{string.Concat(columns.Select(static column => $"{column,16}"))}");
        for (int tier = 0; tier < SimulatedPlayer.TierCount; tier++) Print(SimulatedPlayer.NameOf(tier), tier, tier + 1);
        Print("all", 0, SimulatedPlayer.TierCount);
    }

    /// <summary>Prints a row with the averages of some tiers.</summary>
    void Print(string name, int from, int to)
    {
        Console.Write($"{name,-32}");
        for (int column = 0; column < columns.Length; column++)
        {
            var (sum, count) = (0.0, 0);
            for (int tier = from; tier < to; tier++)
            {
                sum += sums[tier, column];
                count += counts[tier, column];
            }
            Console.Write($"{sum / Math.Max(count, 1),16:0}");
        }
        Console.WriteLine();
    }
}
