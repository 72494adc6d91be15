namespace Tumbletray.Game;

/// <summary>The plan of a race: how many of the hundred racers drop out at each step. It is drawn when the player joins.</summary>
public static class RacePlan
{
    public const int RacerCount = 100;

    /// <summary>The number of steps to the pot or, on a long path, from one boat to the next.</summary>
    public const int SectionSteps = 7;

    /// <summary>
    /// Creates a plan for seven steps: how many racers drop out at each step. 45 percent of them do so in the first two steps, and 30 percent
    /// in the next two.
    /// </summary>
    /// <param name="first">The first step's share of all dropouts, in percent. <paramref name="third"/>, <paramref name="fifth"/> and
    /// <paramref name="sixth"/> are the shares of later steps. The other steps get the rest.</param>
    public static List<int> ForSevenSteps(int winners, int first, int third, int fifth, int sixth)
    {
        const int firstTwo = 45, nextTwo = 30;
        int losers = CountLosers(winners);
        int[] percentages = [first, firstTwo - first, third, nextTwo - third, fifth, sixth];
        int[] dropouts = [.. percentages.Select(percentage => percentage * losers / 100)];
        return [.. dropouts, losers - dropouts.Sum()];
    }

    /// <summary>Returns how many racers drop out in total. At least one racer, the player, reaches the goal.</summary>
    public static int CountLosers(int winners) => RacerCount - Math.Clamp(winners, 1, RacerCount);

    /// <summary>Returns how many racers are left after a number of steps, including the player.</summary>
    public static int RacersLeftAfter(IEnumerable<int> dropouts, int steps) => RacerCount - dropouts.Take(steps).Sum();

    /// <summary>Returns the share of the pot for each racer who reaches the goal.</summary>
    public static int PotShare(int pot, IReadOnlyCollection<int> dropouts) => pot / Math.Max(RacersLeftAfter(dropouts, dropouts.Count), 1);
}
