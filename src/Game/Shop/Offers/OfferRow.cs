namespace Tumbletray.Game;

enum OfferState { ForSale, Locked, Taken }

/// <summary>
/// Things side by side and what they cost. On a way of several it is locked, due or taken. The one that is due, or praised, is twice
/// as large as the others, with its price below; what is taken is slim and pale.
/// </summary>
sealed class OfferRow : Image
{
    const float Wide = 960, High = 250, LargeHigh = 450, LockedHigh = 196, TakenHigh = 140, PriceWidth = 290;

    const int MostInALine = 4;

    readonly Stack rewards;
    readonly Image tick, badge;
    readonly PriceTag tag;
    readonly TextI18N badgeText;
    readonly Button help;

    public OfferRow(Action buy)
    {
        Size = new(Wide, High);
        Children =
        [
            rewards = new Stack { Vertical = true },
            BuyBtn = new PriceButton(null, buy),
            tick = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(150), Offset = new(-PriceWidth / 2 - 34, 4) },
            tag = new PriceTag { Anchor = Anchor.Right, Offset = new(-PriceWidth / 2 - 34, 4) },
            help = new ButtonAnimation(Skins.BlueButton, AskForHelp)
            {
                Anchor = Anchor.TopLeft, Size = new(96, 100), Offset = new(34, -30), Active = false,
                Children = [new Label("?", Lettering.OnBlue with { Size = 66 }) { Offset = new(0, 8) }],
            },
            badge = new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopRight, Size = new(290, 88), Offset = new(-PriceWidth / 2 - 10, 14), Angles = new(0, 0, -3),
                Children =
                [
                    badgeText = new TextI18N("ID20101", Lettering.OnRed with { Size = 42 }) { Inset = new(18, 4, 18, 18), SmallestSize = 28, Wrap = false },
                ],
            },
        ];
    }

    internal PriceButton BuyBtn { get; }

    /// <param name="price">In money; empty is free.</param>
    /// <param name="badgeId">A word that praises it.</param>
    public void Show(IReadOnlyList<PropsClass> contents, string price, OfferState state, string? badgeId = null)
    {
        bool isLarge = state == OfferState.ForSale && (IsStep || badgeId is not null);
        Sprite = isLarge ? Skins.OwnRow : state == OfferState.Taken ? Skins.BlueCard : Skins.Row;
        Size = new(Wide, isLarge ? LargeHigh : state switch { OfferState.Taken => TakenHigh, OfferState.Locked => LockedHigh, _ => High });
        (BuyBtn.Anchor, BuyBtn.Size, BuyBtn.Offset) = isLarge
            ? (Anchor.Bottom, new Vector2(480, 146), new Vector2(0, 98))
            : (Anchor.Right, new(PriceWidth, 140), new(-PriceWidth / 2 - 34, 4));
        ShowContents(contents, state, isLarge);
        BuyBtn.Money = price == "" ? null : price;
        tag.Price = price;
        (BuyBtn.Active, tag.Active, tick.Active) = (state == OfferState.ForSale, state == OfferState.Locked, state == OfferState.Taken);
        badge.Active = isLarge && badgeId is not null;
        if (badgeId is not null) badgeText.SetKeyId(badgeId);
    }

    void ShowContents(IReadOnlyList<PropsClass> contents, OfferState state, bool isLarge)
    {
        rewards.Offset = isLarge ? new(0, 88) : new(-PriceWidth / 2 - 4, 2);
        if (Columns > 0) (rewards.Anchor, rewards.Pivot, rewards.Offset) = (Anchor.Left, new(0, 0.5f), new(30, 2));
        rewards.Alpha = state == OfferState.Taken ? 0.5f : 1;

        // Many things stand in two lines.
        int lines = contents.Count > MostInALine && state == OfferState.ForSale && !isLarge ? 2 : 1;
        int inALine = Math.Max((contents.Count + lines - 1) / lines, 1);
        // What waits is of one size, however much it is.
        float largest = isLarge ? 232 : state switch { OfferState.Taken => 110, OfferState.Locked => 122, _ => 170 };
        float room = isLarge ? Wide - 60 : Wide - PriceWidth - (Columns > 0 ? 88 : 56);
        float cell = MathF.Min(largest / lines + (lines - 1) * 22, room / (Columns > 0 ? Columns : inALine));
        rewards.Children = [.. UIAwardLay.Lines(contents, inALine, cell, areOnPaper: state != OfferState.ForSale)];
    }

    /// <summary>It has just been bought: a tick falls where its price was.</summary>
    public void Stamp()
    {
        tick.Add(new Particles(Bursts.Landing));
        tick.ScaleTo(1, 0.35f, Ease.OutBack).From(2.2f).Delay(0.15f);
        tick.FadeTo(1, 0.15f).From(0).Delay(0.15f);
    }

    /// <summary>Says more about it, above the button that asks.</summary>
    public Action<RectNode>? Help
    {
        get;
        init
        {
            field = value;
            help.Active = value is not null;
        }
    }

    void AskForHelp() => Help?.Invoke(help);

    /// <summary>For rows below each other: so many things fit into each, and all begin at the left.</summary>
    public int Columns { get; init; }

    /// <summary>One of several that come one after another; the one that is due shines.</summary>
    public bool IsStep { get; init; }
}
