namespace Tumbletray.Game;

/// <summary>Three tasks at a time bring the keys to a vault.</summary>
public class VaultHeistData
{
    /// <summary>The team's level at the start: it chooses the vault.</summary>
    public int OpenTeamLv { get; set; }
    public int SelfScore { get; set; }
    public bool IsUnlock { get; set; }
    public bool IsUnFirst { get; set; }
    public int TaskId { get; set; }
    public string? TaskAwardGet { get; set; }
    /// <summary>Progress of the three tasks, and below what the player has seen.</summary>
    public List<int> CollectActNum { get; set; } = [];
    public List<int> BeforeCollectActNum { get; set; } = [];
    public List<int> TaskListId { get; set; } = [];
    public int AwardLimit { get; set; }
    public string? RoomId { get; set; }
    public string? TeamId { get; set; }
    public int totalNum { get; set; }
    public bool IsLeave { get; set; }
    public int SelfRank { get; set; }
    /// <summary>What the player has seen.</summary>
    public int BeforeScore { get; set; }
    public long ActEndTime { get; set; }
    public bool isSelfAward { get; set; }
    public List<int> WinStreakList { get; set; } = [0, 0, 0];
    public string? OverTaskId { get; set; }
    /// <summary>-1 asks for new tasks.</summary>
    public long BeforeUpdateTime { get; set; }
    public bool IsShowGuild { get; set; }
    public bool IsSendTeamMessage { get; set; }
}

public sealed class VaultHeistModel : BaseModel<VaultHeistModel, VaultHeistData>, IDeeds, ITeamNews
{
    const int Tasks = 3;

    protected override VaultHeistData NewRecord() => new() { OpenTeamLv = 1 };

    /// <summary>Whether a task of this kind can be done now. Some need an event that comes and goes.</summary>
    public static bool CkickActivityIsInResOpen(VaultType kind) => kind switch
    {
        VaultType.CollectAct or VaultType.CollectKey => CollectModel.Instance.Data.IsUnLock,
        VaultType.GlacierAct => IsOn(GlacierQuestModel.Instance),
        VaultType.BalloonAct => IsOn(BalloonFestivalModel.Instance),
        VaultType.DailyTask => IsOn(NewDailyModel.Instance),
        VaultType.ArenaAct or VaultType.ArenaCollect => IsOn(ArenaModel.Instance),
        VaultType.WeekRankAct => IsOn(WeekRankModel.Instance),
        VaultType.AbyssalAct => IsOn(AbyssaTreasureModel.Instance),
        VaultType.TurnTableBig => IsOn(TurnTableNewModel.Instance),
        _ => true,
    };

    static bool IsOn(IModel model) => model is ILiveEvent liveEvent && liveEvent.IsShowIcon();

    bool ITeamNews.Tells(MessageInfo.TextType what) => what == MessageInfo.TextType.VaultHeist;

    string ITeamNews.Words(MessageInfo.TextType what) => "I just completed all of my daily missions!";

    void ITeamNews.Told(MessageInfo.TextType what)
    {
        Data.IsSendTeamMessage = true;
        SaveData();
    }

    void IDeeds.Did(Deed deed, int count) => AddCollectTask(VaultTypes.Of(deed), count);

    /// <summary>Counts for the tasks of this kind, as long as the team's heist runs.</summary>
    public void AddCollectTask(VaultType kind, int count)
    {
        if (kind == VaultType.None || Data.TaskListId.Count == 0 || GameTime.Seconds >= Data.ActEndTime || VanteoSdkManager.Instance.GetSeverEndTime(KXCOPSNode.ps_teamHeist) < 1) return;
        for (int slot = 0; slot < Math.Min(Data.TaskListId.Count, Data.CollectActNum.Count); slot++)
            if (VaultHeistController.Instance.GetTaskById(Data.TaskListId[slot])?.TaskType == (int)kind) Data.CollectActNum[slot] += count;
        SaveData();
    }

    public override void InitData()
    {
        base.InitData();
        while (Data.WinStreakList.Count < Tasks) Data.WinStreakList.Add(0);
    }
}
