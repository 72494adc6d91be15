namespace Tumbletray.Game;

/// <summary>The daily event: tasks whose keys open three boxes. It also counts what the profile shows.</summary>
public class NewDailyData
{
    public long LastOpen { get; set; }
    /// <summary>Keys earned today; they open the boxes.</summary>
    public int CollectNum { get; set; }
    /// <summary>The numbers of the opened boxes, one after another.</summary>
    public string? CollectAward { get; set; }
    /// <summary>1 for each task whose reward was taken.</summary>
    public Dictionary<int, int> itemStatus { get; set; } = [];
    /// <summary>Today's counts; the next one counts for good.</summary>
    public Dictionary<TaskTypeEnum, int> itemTaskCollect { get; set; } = [];
    public Dictionary<TaskTypeEnum, int> ProCollectInfor { get; set; } = [];
    public int curWinStreak { get; set; }
    public int LastEnterLevel { get; set; }
    /// <summary>The player's level when the day began: it chooses the tasks.</summary>
    public int OpenLevel { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
    /// <summary>Start of the current day.</summary>
    public long beforeStart { get; set; }
}

public sealed class NewDailyModel : BaseModel<NewDailyModel, NewDailyData>, ILevelFollower, ILevelPrize
{
    /// <summary>The level of the attempt before this one.</summary>
    int EnterBeforeLevel;

    /// <summary>The levels won in a row before the present one.</summary>
    public int EnterWinCount { get; private set; }

    /// <summary>The streak is over until the level has been won, so that nobody saves it by leaving.</summary>
    public void LevelStarted()
    {
        (EnterWinCount, Data.curWinStreak) = (Data.curWinStreak, 0);
        (EnterBeforeLevel, Data.LastEnterLevel) = (Data.LastEnterLevel, UserModel.Instance.CurLevel);
        SaveData();
    }

    /// <summary>Who needed another attempt begins a new streak.</summary>
    public IEnumerable<PrizeCard> WinLevel()
    {
        Data.curWinStreak = EnterBeforeLevel == UserModel.Instance.CurLevel ? 1 : EnterWinCount + 1;
        Data.ProCollectInfor[TaskTypeEnum.WinStreak] = Math.Max(Data.ProCollectInfor.GetValueOrDefault(TaskTypeEnum.WinStreak), Data.curWinStreak);
        SaveData();
        return [];
    }
}
