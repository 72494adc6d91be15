namespace Tumbletray.Game;

enum OfferState { ForSale, Locked, Taken }

/// <summary>Things side by side and what they cost. On a way of several it is locked, due or taken.</summary>
sealed class OfferRow : Image
{
    public const float High = 270;

    const float PriceWidth = 290;

    const int MostInALine = 4;

    readonly Stack rewards;
    readonly Image tick, @lock, badge;
    readonly TextI18N badgeText;
    readonly Button help;

    public OfferRow(Action buy)
    {
        Size = new(960, High);
        Children =
        [
            rewards = new Stack { Offset = new(-PriceWidth / 2 - 4, 2), Vertical = true },
            BuyBtn = new PriceButton(null, buy) { Anchor = Anchor.Right, Size = new(PriceWidth, 140), Offset = new(-PriceWidth / 2 - 34, 4) },
            tick = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(150), Offset = new(-PriceWidth / 2 - 34, 4) },
            @lock = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.TopRight, Size = new(104), Offset = new(-54, -44) },
            help = new ButtonAnimation(Skins.BlueButton, AskForHelp)
            {
                Anchor = Anchor.TopLeft, Size = new(96, 100), Offset = new(34, -30), Active = false, Children = [new Label("?", Lettering.OnBlue with { Size = 66 }) { Offset = new(0, 8) }],
            },
            badge = new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopRight, Size = new(250, 92), Offset = new(-PriceWidth / 2 - 34, -2), Angles = new(0, 0, -4),
                Children = [badgeText = new TextI18N("ID20101", Lettering.OnRed with { Size = 42 }) { Inset = new(18, 4, 18, 18), SmallestSize = 22, Wrap = false }],
            },
        ];
    }

    internal PriceButton BuyBtn { get; }

    /// <param name="price">In money; empty is free.</param>
    /// <param name="badgeId">A word that praises it.</param>
    public void Show(IReadOnlyList<PropsClass> contents, string price, OfferState state, string? badgeId = null)
    {
        Sprite = badgeId is not null || state == OfferState.ForSale && IsStep ? Skins.OwnRow : state == OfferState.Taken ? Skins.BlueCard : Skins.Row;
        // Many things stand in two lines.
        int lines = contents.Count > MostInALine ? 2 : 1, inALine = Math.Max((contents.Count + lines - 1) / lines, 1);
        float cell = MathF.Min(170f / lines + (lines - 1) * 22, (960 - PriceWidth - 90) / inALine - 10);
        rewards.Children = [.. contents.Chunk(inALine).Select(line => new Stack { Gap = 10, Children = [.. line.Select(reward => new UIAwardLay(reward, cell))] })];
        rewards.Alpha = state == OfferState.Taken ? 0.5f : 1;
        BuyBtn.Money = price == "" ? null : price;
        (BuyBtn.Active, BuyBtn.Interactable, tick.Active, @lock.Active, badge.Active) =
            (state != OfferState.Taken, state == OfferState.ForSale, state == OfferState.Taken, state == OfferState.Locked, badgeId is not null);
        if (badgeId is not null) badgeText.SetKeyId(badgeId);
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

    /// <summary>One of several that come one after another; the one that is due shines.</summary>
    public bool IsStep { get; init; }
}
