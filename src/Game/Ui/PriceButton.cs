namespace Tumbletray.Game;

/// <summary>
/// A button with a price. What the player gets and what it costs stand side by side or, on a high button, one above the other. The button
/// ignores taps for a moment after it has appeared, so that a tap meant for the board buys nothing:
/// <code>
/// refill = new PriceButton("ID…", Refill) { Price = 1000 }
/// void Refill() { if (refill.TryPay(ChangeReason.…)) … }
/// </code>
/// </summary>
public sealed class PriceButton : GameButton
{
    /// <summary>
    /// Each ignored tap makes the button ignore taps for at least this many more seconds, because a player who keeps tapping hasn't noticed
    /// the button yet.
    /// </summary>
    const float IgnoreTapsAgainSeconds = 0.35f;

    readonly FittingStack content;
    readonly TextI18N text;
    readonly Image icon;
    readonly Label price;
    readonly RectNode priceWithIcon;

    /// <param name="textId">The text's id; null shows only the price.</param>
    /// <param name="isVertical">Whether the price stands below the text.</param>
    public PriceButton(string? textId, Action tapped, bool isVertical = false) : base(Skins.GreenButton, tapped)
    {
        IgnoresEarlyTaps = true;
        Size = isVertical ? new(620, 230) : new(560, 168);
        Add(content = new FittingStack
        {
            Vertical = isVertical, Offset = new(0, 10), Gap = 18,
            Children =
            [
                text = new TextI18N(textId ?? "", TextStyles.OnGreen with { Size = 66 }) { Active = textId is not null },
                priceWithIcon = new Stack
                {
                    Gap = 10,
                    Children =
                    [
                        icon = new Image { Sprite = Things.SpriteOf("coin"), Size = new(84) },
                        price = new Label("", TextStyles.OnGreen with { Size = 64 }),
                    ],
                },
            ],
        });
        // The word "Free" and the format of the price depend on the language.
        this.KeepUpdated(Show);
    }

    /// <summary>The price in the button's currency. 0 shows "Free".</summary>
    public long Price
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>A price in real money, as text. It replaces <see cref="Price"/>.</summary>
    public string? MoneyPrice
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>
    /// Whether the player can see the price, but can't buy yet. A tap then shakes the price and calls <see cref="TappedTooEarly"/>.
    /// </summary>
    public bool IsNotYetAvailable
    {
        get;
        set
        {
            field = value;
            Interactable = !value;
            var (skin, textStyle) = value ? ButtonStyle.Grey : ButtonStyle.Green;
            Sprite = skin;
            text.Style = textStyle with { Size = text.Style.Size };
            price.Style = textStyle with { Size = price.Style.Size };
        }
    }

    /// <summary>Called when the player taps too early, to show what is missing.</summary>
    public Action? TappedTooEarly { get; init; }

    /// <summary>What the player pays with. Coins, unless set.</summary>
    public RewardType PaidWith
    {
        get;
        init
        {
            field = value;
            AssetLoader.Instance.LoadItemIcon(icon, ItemTable.Instance.GetItemId(value));
        }
    } = ItemType.Coin;

    /// <summary>
    /// Pays the price and returns whether that worked. If the player has too little, the currency's shop opens above this view.
    /// </summary>
    public bool TryPay(ChangeReason reason)
    {
        if (Price == 0 || UserModel.Instance.TryPay(Price, PaidWith, reason)) return true;
        if (PaidWith == ItemType.Coin) ShowTooFewCoins();
        else ShakePrice();
        CurrencyShops.Open(PaidWith);
        return false;
    }

    public void ShowTooFewCoins()
    {
        const string tooFewCoins = "ID32208";
        ShakePrice();
        UIToast.OnShow(I18N.GetText(tooFewCoins), WorldPosition);
        TopBar.Instance?.GoldIcon.Pulse();
    }

    void ShakePrice() => priceWithIcon.ShakePosition(new(14, 0, 0), 0.4f);

    void Show()
    {
        icon.Active = Price > 0 && MoneyPrice is null;
        string priceText = Price > 0 ? I18N.FormatNumber(Price) : I18N.GetText(TextId.Free);
        price.Text = MoneyPrice ?? priceText;
    }

    protected override void OnResized() => content.Fit();

    public override void OnRelease(Touch touch, bool isTap)
    {
        bool isRealTap = isTap && !IgnoresTaps;
        if (IgnoresTaps) IgnoreTapsForAMoment(IgnoreTapsAgainSeconds);
        // A price in real money may have to be confirmed first, so the tap is handled below.
        base.OnRelease(touch, isRealTap && MoneyPrice is null);
        if (isRealTap && IsNotYetAvailable)
        {
            ShakePrice();
            TappedTooEarly?.Invoke();
        }
        if (isRealTap && Interactable && MoneyPrice is not null) Checkout.ConfirmFirstPurchase(() =>
        {
            // If the offer has ended while the player was answering, this button has disappeared.
            if (IsLive) Tapped();
        });
    }

    /// <summary>Shrinks text and price together if they are too large for the button.</summary>
    sealed class FittingStack : Stack
    {
        public void Fit()
        {
            var available = ((RectNode)Parent!).Area.Size - new Vector2(70, 50);
            var needed = Area.Size;
            if (needed is { X: > 0, Y: > 0 }) Scale = new(MathF.Min(1, MathF.Min(available.X / needed.X, available.Y / needed.Y)));
        }

        protected override void OnResized() => Fit();
    }
}
