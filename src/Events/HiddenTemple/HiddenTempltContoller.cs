namespace Tumbletray.Game;

/// <summary>A gem's name, which is also that of its picture, and its size in tiles.</summary>
public sealed record GemItemPos(string StrName, int WidthNum, int HightNum);

/// <summary>A gem on a board: its slot above the board, from 1, and its upper left tile, from 0.</summary>
public sealed record BuriedGem(int Slot, GemItemPos Shape, int Column, int Row)
{
    /// <summary>Returns the numbers of the tiles above the gem, on a board that is <paramref name="side"/> tiles wide.</summary>
    public IEnumerable<int> Tiles(int side) =>
        from row in Enumerable.Range(Row, Shape.HightNum) from column in Enumerable.Range(Column, Shape.WidthNum) select column + row * side;
}

/// <summary>The tables of the hidden temple: its boards and their rewards.</summary>
public sealed class HiddenTempltContoller : BaseController<HiddenTempltContoller>
{
    List<TempleAdventureConfig_1DB> boards = [];
    List<TempleAdventureRewardConfigDB> rewards = [];

    public void LoadHiddleConfig()
    {
        LoadTable<List<TempleAdventureConfig_1DB>>("TempleAdventureConfig_1.json", table => boards = table);
        LoadTable<List<TempleAdventureRewardConfigDB>>("TempleAdventureRewardConfig.json", table => rewards = table);
    }

    public TempleAdventureConfig_1DB? GetConfigByLevel(int boardNumber) => boards.Find(board => board.Level == boardNumber);

    /// <summary>Returns all gems of a board. Empty if there is no such board or layout.</summary>
    /// <param name="boardNumber">The board, from 1.</param>
    /// <param name="layout">The index of the gem layout.</param>
    public IReadOnlyList<BuriedGem> GemsOf(int boardNumber, int layout)
    {
        if (GetConfigByLevel(boardNumber) is not { } board || board.PosClass.ElementAtOrDefault(layout) is not { } positions) return [];
        List<BuriedGem> gems = [];
        foreach (var (name, slot, position) in board.GemType.Zip(board.UIPosition, positions.Position))
            gems.Add(new(slot, GemPosConfig(name), Column: position[0], Row: position[1]));
        return gems;
    }

    /// <summary>Returns the reward for completing a board, from 1.</summary>
    public List<ItemAmount> GetHiddenAward(int boardNumber) =>
        rewards.Find(reward => reward.ID == boardNumber) is { } reward ? ItemAmount.Pair(reward.Reward, reward.RewardCount) : [];

    /// <summary>
    /// Reads a gem's size from its name: "3_2x1g" belongs to board 3 and is two tiles wide and one high. For an invalid name, the gem
    /// covers no tile.
    /// </summary>
    public static GemItemPos GemPosConfig(string name) =>
        name is [>= '1' and <= '5', '_', >= '1' and <= '5' and var width, 'x', >= '1' and <= '5' and var height, 'g']
            ? new(name, width - '0', height - '0')
            : new("", 0, 0);
}
