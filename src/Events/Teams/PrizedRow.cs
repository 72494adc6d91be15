namespace Tumbletray.Game;

/// <summary>Somebody in a ranking, and what the place wins.</summary>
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

    public void Show(int place, RankData who, bool isOwn, PropsClass? won)
    {
        row.Show(place, who, isOwn);
        prize.Active = won is not null;
        if (won is not null) prize.Children = [new UIAwardLay(won, 120)];
    }
}
