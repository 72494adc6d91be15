namespace Tumbletray.Game;

/// <summary>Who drops out of a race of a hundred, and when. It is drawn when the player joins, as so many racers for each step.</summary>
public static class RacePlan
{
    public const int Racers = 100;

    /// <summary>
    /// For seven steps: nearly half of those who drop out do so in the first two, a third in the next two. Each pair is parted by chance.
    /// </summary>
    /// <param name="first">How many in a hundred of them go at the first step, <paramref name="third"/> at the third and so on.</param>
    public static List<int> OfSeven(int winners, int first, int third, int fifth, int sixth)
    {
        const int firstTwo = 45, nextTwo = 30;
        int losers = LosersOf(winners);
        int[] drops = [.. new[] { first, firstTwo - first, third, nextTwo - third, fifth, sixth }.Select(part => part * losers / 100)];
        return [.. drops, losers - drops.Sum()];
    }

    /// <summary>Somebody always arrives: the player.</summary>
    public static int LosersOf(int winners) => Racers - Math.Clamp(winners, 1, Racers);

    /// <summary>How many are still there after so many steps, the player among them.</summary>
    public static int LeftAfter(IEnumerable<int> drops, int steps) => Racers - drops.Take(steps).Sum();

    /// <summary>All who arrive share the pot.</summary>
    public static int ShareOf(int pot, IReadOnlyCollection<int> drops) => pot / Math.Max(LeftAfter(drops, drops.Count), 1);
}
