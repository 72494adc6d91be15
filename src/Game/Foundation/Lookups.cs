namespace Tumbletray.Game;

/// <summary>
/// What lookups do beyond finding the first row that fits, which is <see cref="List{T}.Find"/>. In an empty table they find
/// nothing.
/// </summary>
static class Lookups
{
    /// <summary>The first row that fits; the last one serves everybody else.</summary>
    public static T? FindOrLast<T>(this List<T> rows, Predicate<T> fits) where T : class => rows.Find(fits) ?? rows.LastOrDefault();

    /// <summary>Any row, each as likely as the others.</summary>
    public static T? Draw<T>(this IReadOnlyList<T> rows) where T : class => rows.Count == 0 ? null : rows[Host.Current.Random.Next(rows.Count)];

    /// <summary>A row by its weight; none when nothing weighs anything.</summary>
    public static T? Draw<T>(this IReadOnlyList<T> rows, Func<T, int> weight) where T : class => rows.ElementAtOrDefault(Draw(rows.Select(weight)));

    /// <summary>A place in a row of weights; -1 when nothing weighs anything.</summary>
    public static int Draw(IEnumerable<int> weights)
    {
        int[] all = [.. weights];
        int sum = all.Sum();
        return sum > 0 ? PlaceOf(Host.Current.Random.Next(sum), all) : -1;
    }

    /// <summary>Where a number from 0 to below the sum of the weights falls.</summary>
    internal static int PlaceOf(int drawn, IReadOnlyList<int> weights)
    {
        int place = 0;
        while ((drawn -= weights[place]) >= 0) place++;
        return place;
    }
}

/// <summary>A rung of a task that counts one kind of progress through a whole event.</summary>
public interface ITaskRung
{
    int ID { get; }
    int IsUse { get; }
    int TaskType { get; }
    int TaskNum { get; }

    /// <summary>Items, and how many of each.</summary>
    int[] RewardType { get; }
    int[] RewardCount { get; }
}

/// <summary>A reward for places in a ranking. The last row of such a table serves everybody else.</summary>
public interface IRankReward
{
    /// <summary>The first and the last place.</summary>
    int[] RankRange { get; }

    /// <summary>Items, and how many of each.</summary>
    int[] RewardType { get; }
    int[] RewardCount { get; }
}

static class EventLookups
{
    /// <summary>The rungs in use by what they count, lowest first.</summary>
    public static Dictionary<int, List<T>> ToLadders<T>(this IEnumerable<T> rungs) where T : ITaskRung =>
        rungs.Where(rung => rung.IsUse == 1).GroupBy(rung => rung.TaskType)
            .ToDictionary(ladder => ladder.Key, ladder => ladder.OrderBy(rung => rung.TaskNum).ToList());

    /// <summary>The rung to climb next; on top of the ladder its last one.</summary>
    public static T? Next<T>(this List<T> ladder, int climbed) where T : class, ITaskRung => ladder.FindOrLast(rung => rung.TaskNum > climbed);

    public static T? ForPlace<T>(this List<T> rewards, int place) where T : class, IRankReward =>
        rewards.FindOrLast(reward => reward.RankRange is [var first, var last] && first <= place && place <= last);
}
