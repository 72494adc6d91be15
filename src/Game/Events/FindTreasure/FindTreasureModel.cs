namespace Tumbletray.Game;

public class FindTreasureData
{
    public bool isOpen { get; set; }
    /// <summary>Seconds left when last looked at.</summary>
    public long timeLeft { get; set; }
    /// <summary>Nothing is collected after that.</summary>
    public long leftCollectTime { get; set; }
    public bool isClickStart { get; set; }
    public bool isGetAward { get; set; }
    public bool isOverEnter { get; set; }
    public bool isOpenShow { get; set; }
    public bool isSettlement { get; set; }
}

public sealed class FindTreasureModel : BaseModel<FindTreasureModel, FindTreasureData>;
