namespace Tumbletray.Game;

/// <summary>Lookups in tables beyond <see cref="List{T}.Find"/>. In an empty table they find nothing.</summary>
static class Lookups
{
    /// <summary>Returns the first matching row, or the last row if none matches.</summary>
    public static T? FindOrLast<T>(this List<T> rows, Predicate<T> isMatch) where T : class => rows.Find(isMatch) ?? rows.LastOrDefault();

    /// <summary>Returns a random row. All rows are equally likely.</summary>
    public static T? PickRandom<T>(this IReadOnlyList<T> rows) where T : class => rows.Count == 0 ? null : rows[Host.Current.Random.Next(rows.Count)];

    /// <summary>Returns a random row by weight, or null if all weights are 0.</summary>
    public static T? PickRandom<T>(this IReadOnlyList<T> rows, Func<T, int> weight) where T : class =>
        rows.ElementAtOrDefault(PickRandomIndex(rows.Select(weight)));

    /// <summary>Returns a random index by weight, or -1 if all weights are 0.</summary>
    public static int PickRandomIndex(IEnumerable<int> weights)
    {
        int[] all = [.. weights];
        int sum = all.Sum();
        return sum > 0 ? IndexAt(Host.Current.Random.Next(sum), all) : -1;
    }

    /// <summary>Returns the index whose share of the total weight contains a number from 0 to below the total.</summary>
    internal static int IndexAt(int number, IReadOnlyList<int> weights)
    {
        int index = 0;
        while (number >= weights[index])
        {
            number -= weights[index];
            index++;
        }
        return index;
    }
}

/// <summary>
/// A table row for one goal of an event task. All goals with the same <see cref="TaskType"/> count the same progress.
/// </summary>
public interface ITaskGoal
{
    int ID { get; }

    /// <summary>1 if the goal is in use.</summary>
    int IsUse { get; }

    /// <summary>The kind of task, as a number.</summary>
    int TaskType { get; }

    /// <summary>The progress at which the goal is reached.</summary>
    int TaskNum { get; }

    /// <summary>The item ids of the rewards. <see cref="RewardCount"/> has their amounts.</summary>
    int[] RewardType { get; }
    int[] RewardCount { get; }
}

/// <summary>
/// A table row with the reward for some places in a leaderboard. The last row is for all places that no other row covers.
/// </summary>
public interface IRankReward
{
    /// <summary>The first and the last place.</summary>
    int[] RankRange { get; }

    /// <summary>The item ids of the rewards. <see cref="RewardCount"/> has their amounts.</summary>
    int[] RewardType { get; }
    int[] RewardCount { get; }
}

static class EventLookups
{
    /// <summary>Returns the goals in use by task type, the lowest one first.</summary>
    public static Dictionary<int, List<T>> GoalsByTaskType<T>(this IEnumerable<T> goals) where T : ITaskGoal =>
        goals.Where(goal => goal.IsUse == 1).GroupBy(goal => goal.TaskType)
            .ToDictionary(group => group.Key, group => group.OrderBy(goal => goal.TaskNum).ToList());

    /// <summary>Returns the next goal above the progress so far, or the last goal if all are reached.</summary>
    public static T? NextGoal<T>(this List<T> goals, int progress) where T : class, ITaskGoal => goals.FindOrLast(goal => goal.TaskNum > progress);

    public static T? ForRank<T>(this List<T> rewards, int rank) where T : class, IRankReward =>
        rewards.FindOrLast(reward => reward.RankRange is [var first, var last] && first <= rank && rank <= last);
}
