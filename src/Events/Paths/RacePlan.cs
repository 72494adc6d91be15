namespace Tumbletray.Game;

/// <summary>The plan of a race: how many of the hundred racers drop out at each step. It is made when the player joins.</summary>
public static class RacePlan
{
    public const int RacerCount = 100;

    /// <summary>The number of steps on a short path. A long path has several sections of this length, with a boat after each but the last.</summary>
    public const int SectionSteps = 7;

    /// <summary>
    /// Creates a plan for seven steps: how many racers drop out at each step. The first two steps together have 45 percent of all dropouts, and
    /// the next two 30 percent.
    /// </summary>
    /// <param name="firstShare">The first step's share of all dropouts, in percent. The other parameters are the shares of later steps. The
    /// shares of the remaining steps follow from these.</param>
    public static List<int> ForSevenSteps(int winnerCount, int firstShare, int thirdShare, int fifthShare, int sixthShare)
    {
        const int firstTwo = 45, nextTwo = 30;
        int loserCount = CountLosers(winnerCount);
        int[] percentages = [firstShare, firstTwo - firstShare, thirdShare, nextTwo - thirdShare, fifthShare, sixthShare];
        int[] dropoutCounts = [.. percentages.Select(percentage => percentage * loserCount / 100)];
        return [.. dropoutCounts, loserCount - dropoutCounts.Sum()];
    }

    /// <summary>Returns how many racers drop out in total. At least one racer, the player, reaches the goal.</summary>
    public static int CountLosers(int winnerCount) => RacerCount - Math.Clamp(winnerCount, 1, RacerCount);

    /// <summary>Returns how many racers are left, including the player, when this many groups have dropped out.</summary>
    public static int RacersLeftAfter(IEnumerable<int> dropoutCounts, int groups) => RacerCount - dropoutCounts.Take(groups).Sum();

    /// <summary>Returns the share of the pot for each racer who reaches the goal.</summary>
    public static int PotShare(int pot, IReadOnlyCollection<int> dropoutCounts) =>
        pot / Math.Max(RacersLeftAfter(dropoutCounts, dropoutCounts.Count), 1);
}
