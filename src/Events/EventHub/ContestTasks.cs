namespace Tumbletray.Game;

/// <summary>A task as shown on the task page.</summary>
/// <param name="Progress">The progress. For a claimed task this is the goal.</param>
public sealed record ContestTask(ITaskGoal Goal, int Progress, AwardStatus Status);

/// <summary>
/// An event's tasks. Each task type has one counter for the whole round and several goals. Claiming a goal doesn't reset the counter.
/// Rewards for a win streak must be claimed before the streak breaks. Task types are the numbers of <see cref="TaskKind"/>.
/// </summary>
/// <param name="onClaimed">Called with the ID of each claimed goal.</param>
public sealed class ContestTasks(IContest contest, Func<IEnumerable<ITaskGoal>> goals, ChangeReason reason, Action<int> onClaimed)
{
    readonly Streak streak = new(
        () => contest.Record.TaskInCollect.GetValueOrDefault((int)EventTask.WinInARow),
        wins => contest.Record.TaskInCollect[(int)EventTask.WinInARow] = wins);

    /// <summary>The goals of each task type, in the order in which the table first names the types.</summary>
    IReadOnlyList<ITaskGoal[]> GoalsByType => field ??=
    [
        .. goals().GroupBy(static goal => goal.TaskType).Select(static group => group.OrderBy(static goal => goal.TaskNum).ToArray()),
    ];

    int ProgressOf(int taskType) => contest.Record.TaskInCollect.GetValueOrDefault(taskType);

    int ClaimedGoalOf(int taskType) => contest.Record.TaskCollect.GetValueOrDefault(taskType);

    /// <summary>Returns the first goal that hasn't been claimed, or null if all have.</summary>
    ITaskGoal? NextGoalOf(ITaskGoal[] goals) => Array.Find(goals, goal => goal.TaskNum > ClaimedGoalOf(goal.TaskType));

    bool IsReached(ITaskGoal goal) => ProgressOf(goal.TaskType) >= goal.TaskNum;

    /// <summary>Whether a reward can be claimed. Unclaimed task rewards expire at the end of the round.</summary>
    public bool HasClaimableReward => !contest.IsOver && GoalsByType.Any(goals => NextGoalOf(goals) is { } next && IsReached(next));

    /// <summary>All tasks: first those that can be claimed, then those in progress, then the claimed ones.</summary>
    public IReadOnlyList<ContestTask> All
    {
        get
        {
            List<ContestTask> tasks = [];
            foreach (var goals in GoalsByType)
            {
                if (NextGoalOf(goals) is { } next)
                    tasks.Add(new(next, ProgressOf(next.TaskType), IsReached(next) ? AwardStatus.InReceive : AwardStatus.UnderWay));
                var claimed = goals.Where(goal => goal.TaskNum <= ClaimedGoalOf(goal.TaskType));
                tasks.AddRange(claimed.Select(static goal => new ContestTask(goal, goal.TaskNum, AwardStatus.ReceiveOver)));
            }
            return [.. tasks.OrderBy(static task => OrderOf(task.Status))];
        }
    }

    /// <summary>Sorts tasks whose reward can be claimed to the top, and claimed ones to the bottom.</summary>
    static int OrderOf(AwardStatus status) => status switch { AwardStatus.InReceive => 0, AwardStatus.UnderWay => 1, _ => 2 };

    /// <summary>Adds progress to a task type. A won level also extends the win streak.</summary>
    public void AddProgress(TaskKind taskType, int count)
    {
        if (taskType == TaskKind.None || !contest.IsOpen) return;
        if (taskType == EventTask.WinLevels) streak.Win();
        contest.Record.TaskInCollect[(int)taskType] = ProgressOf((int)taskType) + count;
        contest.SaveData();
    }

    /// <summary>
    /// Sets the saved win streak to 0, so that only a win can restore it. This also happens while the event isn't running.
    /// </summary>
    public void LevelStarted()
    {
        if (ProgressOf((int)EventTask.WinInARow) == 0)
        {
            // The record doesn't change, so it isn't saved. But a win must not restore a streak that an earlier level has ended.
            streak.Start(isCounted: false);
            return;
        }
        streak.Start();
        contest.SaveData();
    }

    /// <summary>Counts a visit for the daily visit task, once per day.</summary>
    public void CountDailyVisit()
    {
        if (!contest.IsOpen || GameTime.IsToday(contest.Record.BeforeOpenTime)) return;
        contest.Record.BeforeOpenTime = GameTime.Seconds;
        AddProgress(EventTask.OpenGame, 1);
    }

    /// <summary>Grants the next reward of a task type. Returns null if its goal hasn't been reached.</summary>
    public IReadOnlyList<RewardFlight>? Claim(int taskType)
    {
        var goals = GoalsByType.FirstOrDefault(typeGoals => typeGoals[0].TaskType == taskType);
        if (goals is null || NextGoalOf(goals) is not { } goal || !IsReached(goal)) return null;
        contest.Record.TaskCollect[taskType] = goal.TaskNum;
        var rewards = RewardFlight.Grant(ItemAmount.Pair(goal.RewardType, goal.RewardCount), reason);
        contest.SaveData();
        onClaimed(goal.ID);
        return rewards;
    }

    /// <summary>Returns the ID of the text that says what a task type counts, such as "Win levels".</summary>
    public static string TitleIdOf(int taskType) => (TaskKind)taskType switch
    {
        EventTask.WinLevels => "ID1276", // Win levels
        EventTask.WinInARow => "ID1277", // Win levels in a row
        EventTask.ClaimCrownRewards => "ID1278", // Claim crown rewards
        EventTask.WinSuperHardLevels => "ID1279", // Win super hard levels
        EventTask.FinishGlacier => "ID1280", // Reach the glacier’s top
        EventTask.WinBalloonRaces => "ID1281", // Win balloon races
        EventTask.WatchVideos => "ID1282", // Watch videos
        EventTask.UseBoosters => "ID1283", // Use boosters in levels
        EventTask.EarnDailyPoints => "ID1284", // Earn points with daily tasks
        EventTask.WinDuels => "ID1285", // Win arena duels
        EventTask.ScoreInWeekRank => "ID1286", // Earn points in the Weekly Cup
        EventTask.FindCrowns => "ID1304", // Collect crowns in levels
        EventTask.ClearBoards => "ID1301", // Clear boards to the last item
        EventTask.HelpTeam => "ID1305", // Help teammates
        EventTask.StartDives => "ID1302", // Dive for sunken treasure
        EventTask.WinGreatWheelPrizes => "ID1303", // Hit top prizes on the wheel
        EventTask.ScoreInDuels => "ID1306", // Score points in the arena
        EventTask.OpenGame => "ID1323", // Visit every day
        EventTask.ClearObjects => "ID1324", // Clear items in levels you win
        EventTask.AskForLives => TextId.AskTeamForLives,
        EventTask.SpendCoins => "ID1325", // Spend coins
        EventTask.UseBait => "ID1365", // Use bait
        _ => "ID1276", // Win levels
    };

    /// <summary>Returns the name of the picture that stands for a task type.</summary>
    public static string PictureOf(int taskType) => (TaskKind)taskType switch
    {
        EventTask.WinLevels => "flag_green",
        EventTask.WinInARow => "flame",
        EventTask.ClaimCrownRewards => "crown1",
        EventTask.WinSuperHardLevels => "cup_diamond",
        EventTask.FinishGlacier => "penguin_cheer_red",
        EventTask.WinBalloonRaces => "airbasket_red",
        EventTask.WatchVideos => "video",
        EventTask.UseBoosters => "magnet",
        EventTask.EarnDailyPoints => "cork_note",
        EventTask.WinDuels or EventTask.ScoreInDuels => "glove",
        EventTask.ScoreInWeekRank => "cup_gold",
        EventTask.FindCrowns => "crown",
        EventTask.ClearBoards => "sweeper",
        EventTask.HelpTeam => "team",
        EventTask.StartDives => "abyss_octopus",
        EventTask.WinGreatWheelPrizes => "luckywheel",
        EventTask.OpenGame => "calendar",
        EventTask.ClearObjects => "duck",
        EventTask.AskForLives => "heart",
        EventTask.SpendCoins => "coins",
        EventTask.UseBait => "bait",
        _ => "star",
    };
}
