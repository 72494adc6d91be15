namespace Tumbletray.Game;

public class DogAdventureData
{
    public bool IsUnLock { get; set; }
    public bool IsStart { get; set; }
    public long StartTime { get; set; }
    public long EndTime { get; set; }
    /// <summary>Place on the path; "last" is what the player has seen.</summary>
    public int CatLevel { get; set; }
    public int CatLastLevel { get; set; }
    public int CatCurStep { get; set; }
    public int CatLastStep { get; set; }
    /// <summary>Rewards taken, then those passed by.</summary>
    public Dictionary<int, bool> RewardSates { get; set; } = [];
    public Dictionary<int, bool> NoRewardSates { get; set; } = [];
}

public sealed class DogAdventureModel : BaseModel<DogAdventureModel, DogAdventureData>;
