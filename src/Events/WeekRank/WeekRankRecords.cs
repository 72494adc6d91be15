namespace Tumbletray.Game;

/// <summary>
/// One of the six cups, with its rules and prizes. Prizes are a list of item IDs and, in the next column, the amount of each.
/// </summary>
public class WeekRankConfigDB
{
    /// <summary>The number of the cup, from 1.</summary>
    public int ID { get; set; }
    /// <summary>The number of players who rise to the next cup; 0 for the highest one.</summary>
    public int UpRank { get; set; }
    /// <summary>The number of players who fall back to the previous cup; 0 for the lowest one.</summary>
    public int DownRank { get; set; }
    /// <summary>The prize for everybody.</summary>
    public int[] RewardUpIds { get; set; } = [];
    public int[] RewardUpNums { get; set; } = [];
    /// <summary>The additional prizes for the first, second and third place.</summary>
    public int[] RewardIds_1 { get; set; } = [];
    public int[] RewardNums_1 { get; set; } = [];
    public int[] RewardIds_2 { get; set; } = [];
    public int[] RewardNums_2 { get; set; } = [];
    public int[] RewardIds_3 { get; set; } = [];
    public int[] RewardNums_3 { get; set; } = [];

    /// <summary>The last place that doesn't fall back, however many players the room has.</summary>
    internal int LastSafePlace => WeekRankModel.MaxCount - DownRank;

    /// <summary>Returns 1 if the player rises to the next cup, -1 after falling back to the previous one, and 0 otherwise.</summary>
    /// <param name="place">The player's final place; 0 without one.</param>
    public int CupChangeAt(int place)
    {
        if (place < 1) return 0;
        if (place <= UpRank) return 1;
        return DownRank > 0 && place > LastSafePlace ? -1 : 0;
    }
}
