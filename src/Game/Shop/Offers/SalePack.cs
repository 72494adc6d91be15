/*
 * Builds one pack of the sale in its constructor, in one of two layouts: a tall one with rays, a
 * badge and the price at the bottom for the best pack, and a low one with the price at the right
 * for the others. The first coin reward becomes the big picture and number at the left, and what
 * isn't coins goes into small cells beside it. Nothing is updated later, so a changed pack needs a
 * new row.
 */
namespace Tumbletray.Game;

/// <summary>
/// A pack of the big sale. More expensive packs have larger containers for their coins. The other rewards are beside the coins.
/// </summary>
sealed class SalePack : Image
{
    /// <summary>
    /// Ordered from cheap to expensive and picked by rank. Ranks past the end share the last
    /// picture: rank 5 gives Min(5, 3) = 3, the gold chest.
    /// </summary>
    static readonly string[] wares = ["purse", "coinbag", "coinjar", "chest_open_gold"];

    /// <param name="rank">The pack's position by price, 0 for the cheapest.</param>
    public SalePack(KXOPSItem pack, int rank, bool isBest, Action buy) : base(isBest ? Skins.OwnRow : Skins.Row)
    {
        // `left` is the width of the area for the coins.
        float high = isBest ? 540 : 250, picture = isBest ? 400 : 186, left = isBest ? 430 : 260, middle = left / 2 + 10;
        Size = new(980, high);
        // There is room for one amount: the first coin reward is shown, while `others` leaves out
        // all coin rewards. A pack without coins gets an empty label.
        var coins = pack.Rewards.FirstOrDefault(IsCoins);
        PropsClass[] others = [.. pack.Rewards.Where(static reward => !IsCoins(reward))];
        // In a low row the things are centred between `left` (260) and 704, which is 444 wide.
        // Three cells of 160 would need 480, so from three on they shrink to 128, and three take
        // 384.
        float cell = isBest ? 158 : others.Length > 2 ? 128 : 160;
        Children =
        [
            new Image(Bits.Rays) { Anchor = Anchor.Left, Offset = new(middle, 20), Size = new(picture * 1.3f), Tint = new(1, 1, 0.8f, 0.9f), Active = isBest }
                .Repeat(Reactions.Turn),
            new Image
            {
                Sprite = Things.LargePortrait(wares[Math.Min(rank, wares.Length - 1)]),
                Anchor = Anchor.Left, Offset = new(middle, isBest ? 74 : 34), Size = new(picture),
            },
            new Label(coins is null ? "" : I18N.Amount(coins.PropNum), Lettering.OnScene with { Size = isBest ? 100 : 62 })
            {
                Anchor = Anchor.BottomLeft, Offset = new(middle, isBest ? 84 : 52), Size = new(left - 20, 110), SmallestSize = 40, Wrap = false,
            },
            new Stack
            {
                Anchor = Anchor.Left, Offset = isBest ? new(left + 268, 76) : new(left + (704 - left) / 2, 4), Vertical = true, Gap = 4,
                Children = [.. UIAwardLay.Lines(others, inALine: isBest && others.Length > 3 ? 3 : 4, cell, gap: 8)],
            },
            BuyBtn = new PriceButton(null, buy)
            {
                Anchor = isBest ? Anchor.BottomRight : Anchor.Right, Size = new(isBest ? 500 : 250, isBest ? 128 : 140),
                Offset = isBest ? new(-286, 88) : new(-152, 4), Money = pack.Price,
            },
        ];
        if (isBest)
            Add(new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopLeft, Size = new(330, 104), Offset = new(150, -6), Angles = new(0, 0, 4),
                Children = [new TextI18N("ID20101", Lettering.OnRed with { Size = 50 }) { Inset = new(18, 4, 18, 18), SmallestSize = 28, Wrap = false }],
            });
    }

    internal PriceButton BuyBtn { get; }

    /// <summary>
    /// Goes by the reward type in the item table, so no coin ID is fixed here.
    /// </summary>
    static bool IsCoins(PropsClass reward) => ItemContoller.Instance.GetRewardType(reward.PropID) == RewardType.RewardType_Coin;
}
