namespace Tumbletray.Game;

/// <summary>A task as a page shows it.</summary>
/// <param name="Done">How much of it; what is rewarded counts as done to the point.</param>
public sealed record TaskLine(ITaskRung Rung, int Done, AwardStatus Status);

/// <summary>
/// An event's tasks. Each kind counts one thing from the round's start on, through all its goals: nothing begins anew when one is
/// rewarded. Wins in a row have to be claimed before the row breaks.
/// </summary>
/// <param name="reached">Told for each goal that is rewarded.</param>
public sealed class TaskLadders(IContest contest, Func<IEnumerable<ITaskRung>> rungs, ResChangeType reason, Action<int> reached)
{
    readonly Streak streak = new(
        () => contest.Record.TaskInCollect.GetValueOrDefault((int)VaultType.WinStreak),
        wins => contest.Record.TaskInCollect[(int)VaultType.WinStreak] = wins);

    /// <summary>In the order in which the table first names them.</summary>
    IReadOnlyList<ITaskRung[]> Ladders => field ??=
    [
        .. rungs().GroupBy(static rung => rung.TaskType).Select(static kind => kind.OrderBy(static rung => rung.TaskNum).ToArray()),
    ];

    int DoneOf(int kind) => contest.Record.TaskInCollect.GetValueOrDefault(kind);

    int TakenOf(int kind) => contest.Record.TaskCollect.GetValueOrDefault(kind);

    /// <summary>The goal to reach or to claim; null when all are taken.</summary>
    ITaskRung? NextOf(ITaskRung[] ladder) => Array.Find(ladder, rung => rung.TaskNum > TakenOf(rung.TaskType));

    bool IsFull(ITaskRung rung) => DoneOf(rung.TaskType) >= rung.TaskNum;

    /// <summary>Something can be claimed. What waited at the end is gone with it.</summary>
    public bool HasPrize => !contest.IsOver && Ladders.Any(ladder => NextOf(ladder) is { } next && IsFull(next));

    /// <summary>What can be claimed, then what is under way, then what was taken.</summary>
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

    /// <summary>The row of wins is at stake, whether the event runs or not.</summary>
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

    /// <summary>A visit counts once on each of the player's days.</summary>
    public void CountDay()
    {
        if (!contest.IsOpen || GameTime.IsToday(contest.Record.BeforeOpenTime)) return;
        contest.Record.BeforeOpenTime = GameTime.Seconds;
        Count(VaultType.LoginGame, 1);
    }

    /// <summary>Grants the next goal of a kind, if it is reached.</summary>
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

    /// <summary>A picture of what is to do.</summary>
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
