namespace Tumbletray.Game;

/// <summary>A task as shown on the task page.</summary>
/// <param name="Done">The progress. For a claimed task this is the goal.</param>
public sealed record TaskLine(ITaskRung Rung, int Done, AwardStatus Status);

/// <summary>
/// An event's tasks. Each task type has one counter for the whole round and a ladder of goals; claiming a goal doesn't reset the counter.
/// Rewards for a win streak must be claimed before the streak breaks.
/// </summary>
/// <param name="reached">Called with the ID of each claimed goal.</param>
public sealed class TaskLadders(IContest contest, Func<IEnumerable<ITaskRung>> rungs, ResChangeType reason, Action<int> reached)
{
    readonly Streak streak = new(
        () => contest.Record.TaskInCollect.GetValueOrDefault((int)VaultType.WinStreak),
        wins => contest.Record.TaskInCollect[(int)VaultType.WinStreak] = wins);

    /// <summary>The goals of each task type, in the order in which the table first names the types.</summary>
    IReadOnlyList<ITaskRung[]> Ladders => field ??=
    [
        .. rungs().GroupBy(static rung => rung.TaskType).Select(static kind => kind.OrderBy(static rung => rung.TaskNum).ToArray()),
    ];

    int DoneOf(int kind) => contest.Record.TaskInCollect.GetValueOrDefault(kind);

    int TakenOf(int kind) => contest.Record.TaskCollect.GetValueOrDefault(kind);

    /// <summary>Returns the first goal that hasn't been claimed, or null if all have.</summary>
    ITaskRung? NextOf(ITaskRung[] ladder) => Array.Find(ladder, rung => rung.TaskNum > TakenOf(rung.TaskType));

    bool IsFull(ITaskRung rung) => DoneOf(rung.TaskType) >= rung.TaskNum;

    /// <summary>Whether a reward can be claimed. Unclaimed task rewards expire at the end of the round.</summary>
    public bool HasPrize => !contest.IsOver && Ladders.Any(ladder => NextOf(ladder) is { } next && IsFull(next));

    /// <summary>All tasks: first those that can be claimed, then those in progress, then the claimed ones.</summary>
    public IReadOnlyList<TaskLine> Lines
    {
        get
        {
            List<TaskLine> lines = [];
            foreach (var ladder in Ladders)
            {
                if (NextOf(ladder) is { } next)
                    lines.Add(new(next, DoneOf(next.TaskType), IsFull(next) ? AwardStatus.InReceive : AwardStatus.UnderWay));
                var taken = ladder.Where(rung => rung.TaskNum <= TakenOf(rung.TaskType));
                lines.AddRange(taken.Select(static rung => new TaskLine(rung, rung.TaskNum, AwardStatus.ReceiveOver)));
            }
            return [.. lines.OrderBy(static line => line.Status switch { AwardStatus.InReceive => 0, AwardStatus.UnderWay => 1, _ => 2 })];
        }
    }

    public void Count(VaultType kind, int count)
    {
        if (kind == VaultType.None || !contest.IsOpen) return;
        if (kind == VaultType.CrossLevel) streak.Win();
        contest.Record.TaskInCollect[(int)kind] = DoneOf((int)kind) + count;
        contest.SaveData();
    }

    /// <summary>
    /// Sets the saved win streak to 0, so that only a win can restore it. This also happens while the event isn't running.
    /// </summary>
    public void LevelStarted()
    {
        if (DoneOf((int)VaultType.WinStreak) == 0)
        {
            streak.Start(counts: false);
            return;
        }
        streak.Start();
        contest.SaveData();
    }

    /// <summary>Counts a visit for the daily visit task, once per day.</summary>
    public void CountDay()
    {
        if (!contest.IsOpen || GameTime.IsToday(contest.Record.BeforeOpenTime)) return;
        contest.Record.BeforeOpenTime = GameTime.Seconds;
        Count(VaultType.LoginGame, 1);
    }

    /// <summary>Grants the next reward of a task type. Returns null if its goal hasn't been reached.</summary>
    public IReadOnlyList<RewardFlight>? Claim(int kind)
    {
        var ladder = Ladders.FirstOrDefault(one => one[0].TaskType == kind);
        if (ladder is null || NextOf(ladder) is not { } rung || !IsFull(rung)) return null;
        contest.Record.TaskCollect[kind] = rung.TaskNum;
        var rewards = RewardFlight.Grant(PropsClass.Pair(rung.RewardType, rung.RewardCount), reason);
        contest.SaveData();
        reached(rung.ID);
        return rewards;
    }

    public static string TitleOf(int kind) => (VaultType)kind switch
    {
        VaultType.CrossLevel => "ID1276",
        VaultType.WinStreak => "ID1277",
        VaultType.CollectAct => "ID1278",
        VaultType.CrossDiff => "ID1279",
        VaultType.GlacierAct => "ID1280",
        VaultType.BalloonAct => "ID1281",
        VaultType.VideoAct => "ID1282",
        VaultType.PropUsed => "ID1283",
        VaultType.DailyTask => "ID1284",
        VaultType.ArenaAct => "ID1285",
        VaultType.WeekRankAct => "ID1286",
        VaultType.CollectKey => "ID1304",
        VaultType.ClearObj => "ID1301",
        VaultType.HelpSend => "ID1305",
        VaultType.AbyssalAct => "ID1302",
        VaultType.TurnTableBig => "ID1303",
        VaultType.ArenaCollect => "ID1306",
        VaultType.LoginGame => "ID1323",
        VaultType.ClearGoods => "ID1324",
        VaultType.SendGetLive => "ID497",
        VaultType.UsedGold => "ID1325",
        VaultType.UsedBait => "ID1365",
        _ => "ID1276",
    };

    /// <summary>Returns the name of the task's icon.</summary>
    public static string ThingOf(int kind) => (VaultType)kind switch
    {
        VaultType.CrossLevel => "flag_green",
        VaultType.WinStreak => "flame",
        VaultType.CollectAct => "crown1",
        VaultType.CrossDiff => "cup_diamond",
        VaultType.GlacierAct => "penguin_cheer_red",
        VaultType.BalloonAct => "airbasket_red",
        VaultType.VideoAct => "video",
        VaultType.PropUsed => "magnet",
        VaultType.DailyTask => "cork_note",
        VaultType.ArenaAct or VaultType.ArenaCollect => "glove",
        VaultType.WeekRankAct => "cup_gold",
        VaultType.CollectKey => "crown",
        VaultType.ClearObj => "sweeper",
        VaultType.HelpSend => "team",
        VaultType.AbyssalAct => "abyss_octopus",
        VaultType.TurnTableBig => "luckywheel",
        VaultType.LoginGame => "calendar",
        VaultType.ClearGoods => "duck",
        VaultType.SendGetLive => "heart",
        VaultType.UsedGold => "coins",
        VaultType.UsedBait => "bait",
        _ => "star",
    };
}
