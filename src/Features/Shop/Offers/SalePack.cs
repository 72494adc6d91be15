namespace Tumbletray.Game;

/// <summary>
/// A pack of the big sale. More expensive packs have larger containers for their coins. The other rewards are beside the coins.
/// </summary>
sealed class SalePack : Image
{
    static readonly string[] containers = ["purse", "coinbag", "coinjar", "chest_open_gold"];

    /// <param name="index">The pack's position by price, 0 for the cheapest.</param>
    public SalePack(ScheduleOccurrence pack, int index, bool isBest, Action buy) : base(isBest ? Skins.GoldRow : Skins.Row)
    {
        Size = new(980, isBest ? 540 : 250);
        float pictureSize = isBest ? 400 : 186;
        float coinsWidth = isBest ? 430 : 260;
        float coinsX = coinsWidth / 2 + 10;
        // The left edge of the price, except in the best pack.
        const float priceLeft = 704;
        var coins = pack.Rewards.FirstOrDefault(IsCoins);
        ItemAmount[] otherRewards = [.. pack.Rewards.Where(static reward => !IsCoins(reward))];
        float rewardWidth = 160;
        if (isBest) rewardWidth = 158;
        else if (otherRewards.Length > 2) rewardWidth = 128;
        Children =
        [
            new Image(EffectSprites.Rays)
            {
                Anchor = Anchor.Left, Offset = new(coinsX, 20), Size = new(pictureSize * 1.3f), Tint = new(1, 1, 0.8f, 0.9f), Active = isBest,
            }.Repeat(Reactions.Turn),
            new Image
            {
                Sprite = Things.LargeSpriteOf(containers[Math.Min(index, containers.Length - 1)]),
                Anchor = Anchor.Left, Offset = new(coinsX, isBest ? 74 : 34), Size = new(pictureSize),
            },
            new Label(coins is null ? "" : I18N.FormatNumber(coins.Amount), TextStyles.OnScene with { Size = isBest ? 100 : 62 })
            {
                Anchor = Anchor.BottomLeft, Offset = new(coinsX, isBest ? 84 : 52), Size = new(coinsWidth - 20, 110), SmallestSize = 40, Wrap = false,
            },
            new Stack
            {
                // Above the price in the best pack, otherwise centred between the coins and the price.
                Anchor = Anchor.Left, Offset = isBest ? new(coinsWidth + 268, 76) : new(coinsWidth + (priceLeft - coinsWidth) / 2, 4), Vertical = true, Gap = 4,
                Children = [.. RewardCell.Rows(otherRewards, perRow: isBest && otherRewards.Length > 3 ? 3 : 4, rewardWidth, gap: 8)],
            },
            BuyButton = new PriceButton(textId: null, buy)
            {
                Anchor = isBest ? Anchor.BottomRight : Anchor.Right, Size = new(isBest ? 500 : 250, isBest ? 128 : 140),
                Offset = isBest ? new(-286, 88) : new(-152, 4), MoneyPrice = pack.Price,
            },
        ];
        if (isBest)
            Add(new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopLeft, Size = new(330, 104), Offset = new(150, -6), Angles = new(0, 0, 4),
                Children =
                [
                    new TextI18N(TextId.BestValue, TextStyles.OnRed with { Size = 50 }) { Inset = new(18, 4, 18, 18), SmallestSize = 28, Wrap = false },
                ],
            });
    }

    internal PriceButton BuyButton { get; }

    static bool IsCoins(ItemAmount reward) => ItemTable.Instance.GetRewardType(reward.ItemId) == ItemType.Coin;
}
