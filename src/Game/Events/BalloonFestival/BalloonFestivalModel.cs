namespace Tumbletray.Game;

public enum BalloonRewardState { BalloonReward_NONE, BalloonReward_Runing, BalloonReward_Reward, BalloonReward_Recived }

/// <summary>A balloon in the race.</summary>
public class BalloonFestivalItemData
{
    public string? UserID { get; set; }
    public string? PlayerName { get; set; }
    public int PassLvCount { get; set; }
    /// <summary>What the player has seen.</summary>
    public int LastPassLvCount { get; set; }
    public bool IsActived { get; set; }
    /// <summary>Seconds in which a simulated racer wins a level.</summary>
    public int UpdateDataTime { get; set; }
    /// <summary>When it wins the next one.</summary>
    public long UpdateStartTime { get; set; }
    public int PassVip { get; set; }
    public int Rank { get; set; }
    public int FrontSolt { get; set; }
    public string? Icon { get; set; }
    public int HeadFram { get; set; }
    public int BadgeNum { get; set; }
}

public class BalloonRewardItemData
{
    public int Stage { get; set; }
    public BalloonRewardState BalloonRewardState { get; set; }
}

/// <summary>A race in stages: each won level lifts the balloon, each lost one lowers it.</summary>
public class BalloonFestivalData
{
    /// <summary>The player's own key among the racers.</summary>
    public string? AdjstID { get; set; }
    public Dictionary<string, BalloonFestivalItemData> BalloonFestivalList { get; set; } = [];
    public Dictionary<int, BalloonRewardItemData> BalloonRewardItemDatas { get; set; } = [];
    public bool IsNoFirst { get; set; }
    public long LastOpenTime { get; set; }
    public string? RoomId { get; set; }
    public string? CurPlayerFirst { get; set; }
    public bool IsWin { get; set; }
    public bool IsEndAddProcess { get; set; }
    /// <summary>A lost level lets the balloon sink.</summary>
    public bool IsDropProcess { get; set; }
    public bool IsStart { get; set; }
    public bool IsStartRace { get; set; }
    public bool IsWinAdd { get; set; }
    public int LevelStage { get; set; }
    public int PassLvCount { get; set; }
    public int DropLvCount { get; set; }
    public long EndTime { get; set; }
    public long StartTime { get; set; }
    public bool IsDaiyReward { get; set; }
    public bool IsUnlock { get; set; }
    public bool IsClickStart { get; set; }
    /// <summary>How the last races ended, newest first: 1 won, -1 lost.</summary>
    public List<int> WinList { get; set; } = [];
    /// <summary>The rivals let the player win this one.</summary>
    public bool IsResultStatus { get; set; }
    public List<string> AIListKey { get; set; } = [];
    /// <summary>When the last two levels were won: the player's pace.</summary>
    public long BeforeCrossTime1 { get; set; }
    public long BeforeCrossTime2 { get; set; }
    public long MaxLocalTime { get; set; }
}

public sealed class BalloonFestivalModel : BaseModel<BalloonFestivalModel, BalloonFestivalData>
{
    public override string GetLocalDataKey() => "RaceThroughModel";

    protected override BalloonFestivalData NewRecord() => new()
    {
        LevelStage = 1,
        BalloonRewardItemDatas = BalloonFestivalController.Instance.GetBalloonFestivalConfigDBs().ToDictionary(row => row.ID,
            row => new BalloonRewardItemData { Stage = row.ID, BalloonRewardState = BalloonRewardState.BalloonReward_Runing }),
    };
}
