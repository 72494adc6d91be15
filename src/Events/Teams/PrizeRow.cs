namespace Tumbletray.Game;

/// <summary>A row of a ranking with the prize of its place: a single reward, or a chest that shows its contents on a tap.</summary>
sealed class PrizeRow : RectNode
{
    readonly PlayerRow row;
    readonly RectNode prize;

    public PrizeRow(PlayerRow row)
    {
        this.row = Add(row);
        row.Anchor = Anchor.Fill;
        row.Size = default;
        row.End.Insert(0, prize = new Stack { Gap = 6 });
    }

    static string ChestOf(int place) => place switch { 1 => "chest_red", 2 => "chest_purple", 3 => "chest_blue", _ => "chest" };

    /// <summary>Returns the number of a place's chest, for <see cref="UIRewardBoxView"/>.</summary>
    public static int ChestNumberOf(int place) => UIRewardBoxView.ChestNumberOf(ChestOf(place));

    public void Show(int place, RankData player, bool isOwn, IReadOnlyList<ItemAmount> rewards)
    {
        prize.Active = rewards.Count > 0;
        row.EndWidth = prize.Active ? 390 : 300;
        row.Show(place, player, isOwn);
        if (prize.Active) prize.Children = [rewards is [var reward] ? new RewardCell(reward, 120) : CreateChest(place, rewards)];
    }

    static GameButton CreateChest(int place, IReadOnlyList<ItemAmount> rewards)
    {
        var chest = new GameButton { Sprite = Things.SpriteOf(ChestOf(place)), Size = new(128) };
        chest.Tapped = () => RewardTooltip.OnShow(chest, rewards);
        return chest;
    }
}
