namespace Tumbletray.Game;

/// <summary>A row of a ranking with the prize of its place: a single reward, or a chest that shows its contents when it is touched.</summary>
sealed class PrizedRow : RectNode
{
    readonly PlayerRow row;
    readonly RectNode prize;

    public PrizedRow(PlayerRow row)
    {
        this.row = Add(row);
        (row.Anchor, row.Size) = (Anchor.Fill, default);
        row.End.Insert(0, prize = new Stack { Gap = 6 });
    }

    /// <summary>The look of a place's chest, for <see cref="UIRewardBoxView"/>.</summary>
    public static int ChestOf(int place) => place switch { 1 => 6, 2 => 4, 3 => 3, _ => 1 };

    public void Show(int place, RankData who, bool isOwn, IReadOnlyList<PropsClass> won)
    {
        prize.Active = won.Count > 0;
        row.EndRoom = prize.Active ? 390 : 300;
        row.Show(place, who, isOwn);
        if (prize.Active) prize.Children = [won is [var only] ? new UIAwardLay(only, 120) : Chest(place, won)];
    }

    static ButtonAnimation Chest(int place, IReadOnlyList<PropsClass> rewards)
    {
        var chest = new ButtonAnimation { Sprite = Things.Portrait(UIRewardBoxView.ChestOf(ChestOf(place))), Size = new(128) };
        chest.Clicked = () => RewardTipsShow.OnShow(chest, rewards);
        return chest;
    }
}
