namespace Tumbletray.Game;

enum OfferState { ForSale, Locked, Taken }

/// <summary>
/// A row with some rewards and their price, which can be locked, for sale or taken. A row that is for sale can be large, with its price below
/// the rewards. Taken rows are low and pale.
/// </summary>
sealed class OfferRow : Image
{
    const float RowWidth = 960, NormalHeight = 250, LargeHeight = 450, LockedHeight = 196, TakenHeight = 140, PriceWidth = 290;

    /// <summary>The x offset of the price from the right edge. Locked rows have a tag there, taken ones a tick.</summary>
    const float PriceX = -PriceWidth / 2 - 34;

    const int MaxPerLine = 4;

    readonly Stack rewards;
    readonly Image tick, badge;
    readonly PriceTag tag;
    readonly TextI18N badgeText;
    readonly Button help;

    public OfferRow(Action buy)
    {
        Size = new(RowWidth, NormalHeight);
        Children =
        [
            rewards = new Stack { Vertical = true },
            BuyButton = new PriceButton(textId: null, buy),
            tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(150), Offset = new(PriceX, 4) },
            tag = new PriceTag { Anchor = Anchor.Right, Offset = new(PriceX, 4) },
            help = new GameButton(Skins.BlueButton, ShowHelp)
            {
                Anchor = Anchor.TopLeft, Size = new(96, 100), Offset = new(34, -30), Active = false,
                Children = [new Label("?", TextStyles.OnBlue with { Size = 66 }) { Offset = new(0, 8) }],
            },
            badge = new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopRight, Size = new(290, 88), Offset = new(-PriceWidth / 2 - 10, 14), Angles = new(0, 0, -3),
                Children =
                [
                    badgeText = new TextI18N(TextId.BestValue, TextStyles.OnRed with { Size = 42 })
                    {
                        Inset = new(18, 4, 18, 18), SmallestSize = 28, Wrap = false,
                    },
                ],
            },
        ];
    }

    internal PriceButton BuyButton { get; }

    /// <param name="price">The price in money; empty means free.</param>
    /// <param name="badgeId">The text of the badge, for example "Best value"; null for none.</param>
    public void Show(IReadOnlyList<ItemAmount> contents, string price, OfferState state, string? badgeId = null)
    {
        bool isLarge = state == OfferState.ForSale && (IsLargeForSale || badgeId is not null);
        if (isLarge)
        {
            Sprite = Skins.GoldRow;
            Size = new(RowWidth, LargeHeight);
            BuyButton.Anchor = Anchor.Bottom;
            BuyButton.Size = new(480, 146);
            BuyButton.Offset = new(0, 98);
        }
        else
        {
            Sprite = state == OfferState.Taken ? Skins.BlueCard : Skins.Row;
            Size = new(RowWidth, state switch { OfferState.Taken => TakenHeight, OfferState.Locked => LockedHeight, _ => NormalHeight });
            BuyButton.Anchor = Anchor.Right;
            BuyButton.Size = new(PriceWidth, 140);
            BuyButton.Offset = new(PriceX, 4);
        }
        ShowContents(contents, state, isLarge);
        BuyButton.MoneyPrice = price == "" ? null : price;
        tag.Price = price;
        BuyButton.Active = state == OfferState.ForSale;
        tag.Active = state == OfferState.Locked;
        tick.Active = state == OfferState.Taken;
        badge.Active = isLarge && badgeId is not null;
        if (badgeId is not null) badgeText.SetText(badgeId);
    }

    void ShowContents(IReadOnlyList<ItemAmount> contents, OfferState state, bool isLarge)
    {
        if (Columns > 0)
        {
            rewards.Anchor = Anchor.Left;
            rewards.Pivot = new(0, 0.5f);
            rewards.Offset = new(30, 2);
        }
        else rewards.Offset = isLarge ? new(0, 88) : new(-PriceWidth / 2 - 4, 2);
        rewards.Alpha = state == OfferState.Taken ? 0.5f : 1;

        // In a row of normal height, more than four rewards need two lines.
        int lines = contents.Count > MaxPerLine && state == OfferState.ForSale && !isLarge ? 2 : 1;
        int perLine = Math.Max((contents.Count + lines - 1) / lines, 1);
        // The size depends on the row's state, so that the rewards of several locked rows look alike.
        float maxSize = isLarge ? 232 : state switch { OfferState.Taken => 110, OfferState.Locked => 122, _ => 170 };
        // The price is beside the rewards, but below them in a large row.
        float maxWidth = isLarge ? RowWidth - 60 : RowWidth - PriceWidth - (Columns > 0 ? 88 : 56);
        int columns = Columns > 0 ? Columns : perLine;
        // Two lines may take a little more height than one.
        float cellWidth = MathF.Min(maxSize / lines + (lines - 1) * 22, maxWidth / columns);
        rewards.Children = [.. RewardCell.Rows(contents, perLine, cellWidth, areOnLightCard: state != OfferState.ForSale)];
    }

    /// <summary>Plays the animation after a purchase: a tick replaces the price.</summary>
    public void PlayStamp()
    {
        tick.Add(new Particles(ParticleEffects.Landing));
        tick.ScaleTo(1, 0.35f, Ease.OutBack).From(2.2f).Delay(0.15f);
        tick.FadeTo(1, 0.15f).From(0).Delay(0.15f);
    }

    /// <summary>
    /// Called when the player taps the row's help button, with that button, so that the explanation can point to it. If this is null, there
    /// is no help button.
    /// </summary>
    public Action<RectNode>? Help
    {
        get;
        init
        {
            field = value;
            help.Active = value is not null;
        }
    }

    void ShowHelp() => Help?.Invoke(help);

    /// <summary>
    /// The number of columns in which rewards are arranged from the left, so that they line up with those of other rows. 0 centres them.
    /// </summary>
    public int Columns { get; init; }

    /// <summary>Whether the row is large while it is for sale. A row with a badge always is.</summary>
    public bool IsLargeForSale { get; init; }
}
