namespace Tumbletray.Game;

/// <summary>
/// A button with a price. What the player gets and what it costs stand side by side or, on a high button, one above the other. The button
/// ignores taps for a moment after it has appeared, so that a tap meant for the board buys nothing:
/// <code>
/// refill = new PriceButton("ID…", Refill) { Price = 1000 }
/// void Refill() { if (refill.TryPay(ResChangeType.…)) … }
/// </code>
/// </summary>
public sealed class PriceButton : ButtonAnimation
{
    const float DeafFor = 0.6f;

    /// <summary>
    /// How many seconds the button stays deaf after a tap that it ignored. A player who keeps tapping hasn't noticed the button yet.
    /// </summary>
    const float Rest = 0.35f;

    readonly Line line;
    readonly bool isHigh;
    readonly TextI18N text;
    readonly Image icon;
    readonly Label price;
    readonly RectNode cost;
    double wakesAt;

    /// <param name="textId">The text's id; null shows only the price.</param>
    /// <param name="isHigh">Whether the price stands below the text.</param>
    public PriceButton(string? textId, Action clicked, bool isHigh = false) : base(Skins.GreenButton, clicked)
    {
        var letters = Lettering.OnGreen;
        this.isHigh = isHigh;
        Size = isHigh ? new(620, 230) : new(560, 168);
        Add(line = new Line
        {
            Offset = new(0, 10), Gap = 18,
            Children =
            [
                text = new TextI18N(textId ?? "ID6", letters with { Size = 66 }) { Active = textId is not null },
                cost = new Stack
                {
                    Gap = 10,
                    Children =
                    [
                        icon = new Image { Sprite = Things.Portrait("coin"), Size = new(84) },
                        price = new Label("", letters with { Size = 64 }),
                    ],
                },
            ],
        });
        this.Follow(Show);
    }

    /// <summary>The price, in coins unless <see cref="Thing"/> says otherwise. 0 shows "Free".</summary>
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
    public string? Money
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>
    /// Whether the player can see the price, but can't buy yet. A tap then shakes the price and calls <see cref="Explain"/>.
    /// </summary>
    public bool IsTooEarly
    {
        get;
        set
        {
            field = value;
            (Interactable, Sprite) = (!value, value ? Skins.GreyButton : Skins.GreenButton);
            var letters = value ? Lettering.OnGrey : Lettering.OnGreen;
            (text.Style, price.Style) = (letters with { Size = text.Style.Size }, letters with { Size = price.Style.Size });
        }
    }

    /// <summary>Called when the player taps too early, to show what is missing.</summary>
    public Action? Explain { get; init; }

    /// <summary>The icon of what the player pays with.</summary>
    public string Thing
    {
        init => icon.Sprite = Things.Portrait(value);
    }

    /// <summary>Pays in coins and returns whether that worked. With too few coins, the shop opens above this view.</summary>
    /// <param name="from">Where the player comes from, for the shop.</param>
    public bool TryPay(ResChangeType reason, KXCString from = KXCString.storeNode_store)
    {
        if (Price == 0 || UserModel.Instance.OnTryCostCurrency(Price, RewardType.RewardType_Coin, reason)) return true;
        Refuse();
        UIShopview.OnShow(from);
        return false;
    }

    public void Refuse()
    {
        Tremble();
        UITipView.OnShow(I18N.GetText("ID32208"), WorldPosition);
        TopBar.Instance?.GoldIcon.Pulse();
    }

    void Tremble() => cost.ShakePosition(new(14, 0, 0), 0.4f);

    void Show()
    {
        icon.Active = Price > 0 && Money is null;
        line.Vertical = isHigh;
        price.Text = Money ?? (Price > 0 ? I18N.Amount(Price) : I18N.GetText("ID6"));
    }

    protected override void OnResized() => line.Fit();

    protected override void OnEnabled() => wakesAt = Host.Current.Clock.RealNow + DeafFor;

    public override void OnRelease(Touch touch, bool isClick)
    {
        double now = Host.Current.Clock.RealNow;
        bool isAwake = now > wakesAt;
        if (!isAwake) wakesAt = Math.Max(wakesAt, now + Rest);
        bool isMeant = isClick && isAwake;
        base.OnRelease(touch, isMeant && Money is null);
        if (isMeant && IsTooEarly)
        {
            Tremble();
            Explain?.Invoke();
        }
        // The offer may have ended while the player was answering.
        if (isMeant && Interactable && Money is not null) Checkout.Ask(() =>
        {
            if (IsLive) Clicked();
        });
    }

    /// <summary>Shrinks text and price together if they are too large for the button.</summary>
    sealed class Line : Stack
    {
        public void Fit()
        {
            var (room, needed) = (((RectNode)Parent!).Area.Size - new Vector2(70, 50), Area.Size);
            if (needed is { X: > 0, Y: > 0 }) Scale = new(MathF.Min(1, MathF.Min(room.X / needed.X, room.Y / needed.Y)));
        }

        protected override void OnResized() => Fit();
    }
}
