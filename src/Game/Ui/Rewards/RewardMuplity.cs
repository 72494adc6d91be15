namespace Tumbletray.Game;

/// <summary>Rewards in rows of three or four, for light backgrounds. Rewards of the same kind are added up.</summary>
public sealed class RewardMuplity : Stack
{
    readonly float width;

    /// <param name="width">The width of one reward.</param>
    public RewardMuplity(IEnumerable<ItemAmount>? rewards = null, float width = 170)
    {
        this.width = width;
        Vertical = true;
        Gap = width * 0.14f;
        Init(rewards ?? []);
    }

    public void Init(IEnumerable<ItemAmount> rewards)
    {
        var all = ItemAmount.AddUp(rewards);
        // Three in a row fill up all rows, or give five rewards the rows 3 + 2 instead of 4 + 1.
        bool hasRowsOfThree = all.Count % 3 == 0 || all.Count % 5 == 0;
        Children = [.. RewardCell.Rows(all, perRow: hasRowsOfThree ? 3 : 4, width, gap: width * 0.14f)];
    }
}
