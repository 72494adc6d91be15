using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The contents of a chest, which five wins in a row fill.</summary>
public class EndlessAdvConfigDB
{
    public int ID { get; set; }
    /// <summary>The number of the chest; 1 is the first one.</summary>
    public int StageLevel { get; set; }
    /// <summary>The number of wins that fill the chest: always <see cref="WinningStreakModel.WinsPerChest"/>.</summary>
    public int PassLevelNums { get; set; }
    /// <summary>The items in the chest.</summary>
    public int[] ProId { get; set; } = [];
    /// <summary>The amount of each item; for unlimited ones the seconds.</summary>
    public int[] ProNum { get; set; } = [];
}

/// <summary>The boosters that a streak of <see cref="PassLevelNums"/> wins brings into the next level.</summary>
public class EndlessAdvStageConfigDB
{
    public int ID { get; set; }
    /// <summary>The game doesn't use it.</summary>
    public int StageLevel { get; set; }
    public int PassLevelNums { get; set; }
    /// <summary>The boosters, one of each.</summary>
    public int[] ProId { get; set; } = [];
    /// <summary>The game doesn't use it.</summary>
    public int[] ProNum { get; set; } = [];
}

/// <summary>The player's winning streak, and the chest that it fills.</summary>
public class EndlessAdvData
{
    /// <summary>The number of the chest; 1 is the first one.</summary>
    public int StageLevel { get; set; }
    public int PassLevelNum { get; set; }
    /// <summary>The number of levels won in a row.</summary>
    [JsonIgnore] public int Wins { get => PassLevelNum; set => PassLevelNum = value; }
    public int LastPasslevelNum { get; set; }
    /// <summary>How many of these wins the player has seen on the way to the chest.</summary>
    [JsonIgnore] public int SeenWins { get => LastPasslevelNum; set => LastPasslevelNum = value; }
    /// <summary>Whether wins count, because the player has reached <see cref="WinningStreakModel.LockLevel"/>.</summary>
    public bool IsStart { get; set; }

    // These are written, but have no effect. A streak never expires.
    public bool IsUnlock { get; set; }
    public long EndTime { get; set; }
    public bool IsRecivedReward { get; set; }
}
