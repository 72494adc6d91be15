namespace Tumbletray.Game;

/// <summary>
/// A pack on its counter. Its container and its number of coins are large; the other rewards are in a row on the counter's front.
/// </summary>
sealed class ShopItemAB : ShopShelf
{
    const float ShopCounterHeight = 176, PictureX = -262, CoinsX = 238, MaxRewardsWidth = 960;

    /// <summary>The colours of the packs. <see cref="ShopConfigDB.CoinBg"/> chooses one, counting from 1.</summary>
    static readonly Colour[] colours = [0xFF7A4A, 0x38B8E8, 0x5CC86A, 0xB06CF0, 0xF2609A, 0xFFA01E];

    readonly Image ribbon, badge, rays;
    readonly TextI18N title, discountText;
    readonly PackPicture picture = new() { Anchor = Anchor.Bottom, Offset = new(PictureX, ShopCounterHeight + 196), Scale = new(1.27f) };
    readonly Label coins;
    readonly Stack rewards;
    ShopConfigDB pack = new();

    public ShopItemAB() => Children =
    [
        rays = new Image(EffectSprites.Rays)
        {
            Anchor = Anchor.Bottom, Offset = new(PictureX, ShopCounterHeight + 210), Size = new(860), Tint = new(1, 0.9f, 0.4f),
        }.Repeat(Reactions.Turn),
        CreateShopCounter(ShopCounterHeight),
        picture,
        coins = new Label("", TextStyles.OnOrange with { Size = 124, Fill = 0xFFF7B8, FillBottom = 0xFFC02E })
        {
            Anchor = Anchor.Bottom, Offset = new(CoinsX, ShopCounterHeight + 262), Size = new(500, 140), SmallestSize = 60, Wrap = false,
        },
        BuyButton = CreateBuyButton(OnBuyTapped, offset: new(CoinsX, ShopCounterHeight + 100)),
        rewards = new Stack { Anchor = Anchor.Bottom, Offset = new(0, ShopCounterHeight / 2 + 8), Gap = 40 },
        ribbon = new Image
        {
            Anchor = Anchor.Top, Offset = new(-170, -54), Size = new(560, 104),
            Children = [title = new TextI18N("", TextStyles.OnRed) { Inset = new(36, 6, 36, 20), Wrap = false }],
        },
        badge = new Image(Skins.RedButton)
        {
            Anchor = Anchor.TopRight, Offset = new(-140, -54), Size = new(260, 108), Angles = new(0, 0, -5),
            Children = [discountText = new TextI18N("", TextStyles.OnRed with { Size = 46 }) { Inset = new(20, 6, 20, 20), SmallestSize = 28 }],
        }.Repeat(Reactions.Beat),
    ];

    internal PriceButton BuyButton { get; }

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        pack = packs[0];
        var accent = Accent.Of(colours[Math.Clamp(pack.CoinBg, 1, colours.Length) - 1]);
        BuyButton.MoneyPrice = Checkout.FormatPrice(pack.Price);
        rays.Active = pack.DiscountTxt == TextId.BestValue;
        ribbon.Sprite = accent.Ribbon;
        title.Style = accent.TextStyle with { Size = 58 };
        title.SetText(pack.PackName);
        const string noText = "ID-1";
        badge.Active = pack.Discount > 0 || pack.DiscountTxt != noText;
        if (pack.Discount > 0) discountText.SetText(TextId.PercentOff, (int)MathF.Round(pack.Discount * 100));
        else if (badge.Active) discountText.SetText(pack.DiscountTxt);
        picture.Show(pack);
        coins.Text = I18N.FormatNumber(pack.PropsClass.Where(static reward => reward.ItemId == ItemId.Coin).Sum(static reward => reward.Amount));
        rewards.Children = [.. pack.PropsClass.Where(static reward => reward.ItemId != ItemId.Coin).GroupBy(RewardCell.FormatAmount).Select(CreateGroup)];
        rewards.Scale = new(MathF.Min(1, MaxRewardsWidth / rewards.Area.Width));
    }

    /// <summary>
    /// Creates a group of rewards with the same amount, which is written only once. It is written before them, because after them it would
    /// seem to belong to the last one only.
    /// </summary>
    /// <param name="group">The rewards and their amount as text.</param>
    static Stack CreateGroup(IGrouping<string, ItemAmount> group)
    {
        ItemAmount[] rewards = [.. group];
        if (rewards is [var reward]) return new() { Gap = -10, Children = [CreatePicture(reward), CreateAmount(group.Key)] };
        // The key, for example "x3", is meant to stand after a picture.
        return new() { Gap = -6, Children = [CreateAmount($"{rewards[0].Amount} × "), .. rewards.Select(CreatePicture)] };

        static Label CreateAmount(string text) => new(text, TextStyles.OnScene with { Size = 76 });

        static Image CreatePicture(ItemAmount reward)
        {
            var picture = new Image { Size = new(122), KeepsAspectRatio = true };
            AssetLoader.Instance.LoadItemIcon(picture, reward.ItemId);
            return picture;
        }
    }

    void OnBuyTapped()
    {
        if (ShopModel.Instance.TryBuy(pack) is not { } rewards) return;
        bool comesInChest = pack.Box != -1;
        if (comesInChest) UIRewardBoxView.OnShow(rewards, chest: pack.Box);
        else UIRewardsView.OnShow(rewards);
        EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, pack.PackID);
    }
}

/// <summary>The picture of a pack: its container, with the first boosters looking out if it is an open basket.</summary>
sealed class PackPicture : RectNode
{
    const float ContainerSize = 310, ContainerY = -24;

    readonly Image container, front, coins, moreCoins;
    readonly Image[] boosters;
    readonly RectNode frontClip;

    public PackPicture()
    {
        Size = new(440, 380);
        Children =
        [
            // The container's shadow.
            new Image(EffectSprites.Glow) { Offset = new(0, -150), Size = new(470, 90), Tint = new(0.3f, 0.16f, 0.1f, 0.5f) },
            container = new Image { Size = new(ContainerSize) },
            .. boosters = [CreateBooster(-1), CreateBooster(0), CreateBooster(1)],
            frontClip = new RectNode("front") { Size = new(270, 44), ClipsContent = true, Children = [front = new Image { Size = new(ContainerSize) }] },
            coins = new Image { Sprite = Things.SpriteOf("coins"), Offset = new(-128, -116), Size = new(120) },
            moreCoins = new Image { Sprite = Things.SpriteOf("coins"), Offset = new(132, -122), Size = new(104) },
        ];
    }

    /// <param name="side">The position in the basket: -1 for the left, 0 for the middle, 1 for the right.</param>
    static Image CreateBooster(int side) => new() { Offset = new(68 * side - 8, 0), Size = new(128), Angles = new(0, 0, -14 * side), KeepsAspectRatio = true };

    public void Show(ShopConfigDB pack)
    {
        string name = ContainerOf(pack.PackID);
        float containerY = ContainerY - EmptyHeightBelow(name);
        float rimHeight = RimHeightOf(name);
        float rimY = containerY + (rimHeight - 0.5f) * ContainerSize;
        ItemAmount[] boosterRewards = rimHeight > 0 ? [.. pack.PropsClass.Where(static reward => reward.ItemId != ItemId.Coin)] : [];
        for (int i = 0; i < boosters.Length; i++)
        {
            boosters[i].Active = i < boosterRewards.Length;
            boosters[i].Offset = new(boosters[i].Offset.X, rimY + 46);
            if (boosters[i].Active) AssetLoader.Instance.LoadItemIcon(boosters[i], boosterRewards[i].ItemId);
        }
        // Draw the container's front again, so that it hides the lower part of the boosters.
        frontClip.Active = rimHeight > 0;
        frontClip.Offset = new(-22, rimY - frontClip.Size.Y / 2);
        container.Offset = new(0, containerY);
        front.Offset = container.Offset - frontClip.Offset;
        container.Sprite = front.Sprite = Things.LargeSpriteOf(name);
        // Coins would cover the whale's mouth.
        coins.Active = name != "whale";
        // The numbers of the colours rise with the price.
        bool isCheapest = pack.CoinBg <= 1;
        moreCoins.Active = !isCheapest;
    }

    /// <summary>
    /// Returns the height of an open container's front, as a fraction of the picture; 0 for containers that are full or closed.
    /// </summary>
    static float RimHeightOf(string container) => container switch { "wickerbasket" => 0.745f, "crate" => 0.55f, _ => 0 };

    /// <summary>
    /// Returns the height in units that a container's picture leaves empty below it. Containers that are flatter than a chest have such a
    /// gap.
    /// </summary>
    static float EmptyHeightBelow(string container) => container switch { "wickerbasket" => 38, "whale" => 44, _ => 0 };

    static string ContainerOf(string packId) => packId switch
    {
        "S001" => "wickerbasket",
        "SW01" => "gift_open_blue",
        "S000" => "picnicbasket",
        "S002" => "chest_open_red",
        "S003" => "crate",
        "S004" => "chest_open_purple",
        "S005" => "whale",
        _ => "chest_open_gold",
    };
}
