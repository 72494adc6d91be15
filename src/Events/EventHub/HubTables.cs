namespace Tumbletray.Game;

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

/// <summary>Lookups in the tables of tasks and of rewards for places.</summary>
static class HubTables
{
    /// <summary>Returns the goals in use by task type, the lowest one first.</summary>
    public static Dictionary<int, List<T>> GoalsByTaskType<T>(this IEnumerable<T> goals) where T : ITaskGoal =>
        goals.Where(goal => goal.IsUse == 1).GroupBy(goal => goal.TaskType)
            .ToDictionary(group => group.Key, group => group.OrderBy(goal => goal.TaskNum).ToList());

    /// <summary>Returns the next goal after the one that was rewarded last, or the last goal if all were rewarded.</summary>
    public static T? NextGoal<T>(this List<T> goals, int lastGoal) where T : class, ITaskGoal =>
        goals.FindOrLast(goal => goal.TaskNum > lastGoal);

    public static T? ForRank<T>(this List<T> rewards, int rank) where T : class, IRankReward =>
        rewards.FindOrLast(reward => reward.RankRange is [var first, var last] && first <= rank && rank <= last);
}
