namespace Tumbletray.Game;

/// <summary>Around the treasure run: tasks, finds, an exchange and a ranking.</summary>
public class AbyssalActivityData
{
    /// <summary>Progress by task, then the same within one winning streak.</summary>
    public Dictionary<int, int> TaskCollect { get; set; } = [];
    public Dictionary<int, int> TaskInCollect { get; set; } = [];
    /// <summary>Finds.</summary>
    public List<int> PropIdList { get; set; } = [];
    /// <summary>Finders' boxes taken.</summary>
    public string? CollectAwardStr { get; set; }
    public long BeforeOpenTime { get; set; }
    /// <summary>How often each thing was exchanged.</summary>
    public Dictionary<int, int> ExchangeDicLimit { get; set; } = [];
    public long BeforeInitGift { get; set; }
    public long ActEndTime { get; set; }
    public int SelfRank { get; set; }
    public List<RankData> RankListData { get; set; } = [];
    public int BeforeRankNum { get; set; }
    public int TotalScore { get; set; }
    public bool IsShowExchange { get; set; }
    public bool IsRankResult { get; set; }
}

public sealed class AbyssalActivityModel : BaseModel<AbyssalActivityModel, AbyssalActivityData>;
