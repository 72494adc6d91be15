namespace Tumbletray.Game;

/// <summary>A pop-up that sells one pack and shows what is in it.</summary>
public abstract class UIGiftPackView : UIPopUp
{
    const int MaxPerLine = 3;

    readonly Stack items;

    /// <summary>The height of the panel without the rewards.</summary>
    readonly float emptyHeight;

    internal PriceButton BuyButton { get; }

    /// <param name="thing">The name of the large picture.</param>
    /// <param name="textId">The text between the picture and the rewards; null for none.</param>
    /// <param name="secondsLeft">The time until the offer ends, in seconds; null if it doesn't.</param>
    protected UIGiftPackView(string titleId, string thing, string? textId = null, Func<long>? secondsLeft = null)
    {
        emptyHeight = textId is null ? 1020 : 1100;
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(titleId, OnCloseClick)
            {
                Scene = new("shop", groundDistance: 560),
                Content =
                [
                    new Image { Sprite = Things.LargeSpriteOf(thing), Anchor = Anchor.Top, Size = new(420), Offset = new(0, -270) }
                        .Repeat(Reactions.SlowPulse),
                    new TextI18N(textId ?? "", TextStyles.OnPanel with { Size = 50 })
                    {
                        Anchor = Anchor.Top, Offset = new(0, -620), Size = new(780, 72), SmallestSize = 30, Active = textId is not null,
                    },
                    items = new Stack { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 214), Vertical = true, Gap = 14 },
                    BuyButton = new PriceButton(textId: null, Buy) { Anchor = Anchor.Bottom, Offset = new(0, 84), Size = new(520, 170) },
                ],
            },
        ];
        if (secondsLeft is not null) PopUp.Add(new CountdownClock(secondsLeft) { Anchor = Anchor.Top, Offset = new(0, -112) });
    }

    protected void Show(IReadOnlyList<ItemAmount> contents, float price)
    {
        Statistics.ShopOpened(StatisticsSubject.storeNode_store);
        bool hasTwoLines = contents.Count > MaxPerLine;
        float cellWidth = hasTwoLines ? 190 : 240;
        int perLine = hasTwoLines ? (contents.Count + 1) / 2 : MaxPerLine;
        items.Children = [.. RewardCell.Rows(contents, perLine, cellWidth, gap: 22, Skins.Card)];
        PopUp!.Size = new(920, emptyHeight + items.Area.Height);
        BuyButton.MoneyPrice = Checkout.FormatPrice(price);
    }

    /// <summary>Called when the player taps the price. Buys the pack if it is still for sale, and shows its contents.</summary>
    protected abstract void Buy();
}
