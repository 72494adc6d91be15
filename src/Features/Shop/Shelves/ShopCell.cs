namespace Tumbletray.Game;

/// <summary>A shelf of the shop.</summary>
public abstract class ShopCell : RectNode
{
    private protected const float ShelfWidth = 1000;

    private protected ShopCell() => Size = new(ShelfWidth, 0);

    /// <summary>Shows what is on the shelf. Called when it scrolls into view and whenever the shop changes.</summary>
    /// <param name="packs">The packs on this shelf. Only a shelf of coins has several.</param>
    public abstract void Init(IReadOnlyList<ShopConfigDB> packs);

    /// <summary>Stops all animations and puts the shelf in its place.</summary>
    internal void ResetPosition()
    {
        this.StopTweens();
        Offset = new(0, Offset.Y);
        Scale = Vector3.One;
    }

    internal void SlideIn(float delay)
    {
        Offset = new(1200, Offset.Y);
        this.OffsetToX(0, 0.5f, Ease.OutBack).Delay(delay);
    }

    /// <summary>Creates the ribbon with the title at the upper edge.</summary>
    private protected static Image CreateRibbon(Accent accent, string textId, float x = 0) => new(accent.Ribbon)
    {
        Anchor = Anchor.Top, Offset = new(x, -50), Size = new(600, 100),
        Children = [new TextI18N(textId, accent.TextStyle with { Size = 54 }) { Inset = new(36, 6, 36, 20), Wrap = false }],
    };

    /// <summary>Creates a counter of the given height, on which goods stand.</summary>
    private protected static Image CreateShopCounter(float height) => new(Skins.Tray)
    {
        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(1056, height),
    };

    /// <summary>Creates the picture of a thing that stands on a counter of the given height.</summary>
    private protected static Image CreateProduct(string thing, float size, float x, float counterHeight) => new()
    {
        Sprite = size < 250 ? Things.SpriteOf(thing) : Things.LargeSpriteOf(thing),
        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0.06f), Size = new(size), Offset = new(x, counterHeight - 16),
    };

    /// <summary>Creates the button that shows a price in money.</summary>
    private protected static PriceButton CreateBuyButton(Action buy, Vector2 offset = default) =>
        new(textId: null, buy) { Anchor = Anchor.Bottom, Offset = offset, Size = new(440, 152) };
}

/// <summary>The shopkeeper, who greets the player from behind his counter.</summary>
sealed class ShopKeeper : ShopCell
{
    const string AllFreshToday = "ID31801";

    public ShopKeeper() => Children =
    [
        new SpeechBubble(AllFreshToday) { Size = new(570, 190), Offset = new(180, 74) },
        new Image { Sprite = Things.LargeSpriteOf("shopkeeper"), Size = new(400), Pivot = new(0.5f, 0), Anchor = Anchor.Bottom, Offset = new(-300, 16) }
            .Repeat(static keeper => new Sequence().Append(keeper.ScaleTo(new Vector3(1.015f, 0.975f, 1), 1.1f, Ease.InOutSine).Loop(2, pingPong: true))),
        CreateShopCounter(76),
    ];

    public override void Init(IReadOnlyList<ShopConfigDB> packs) { }
}

/// <summary>
/// The headline of a section, which the shop lists as a pack without contents. It has no ribbon, because ribbons belong to single packs.
/// </summary>
sealed class ShopHeadline : ShopCell
{
    readonly TextI18N text;

    public ShopHeadline() => Children =
    [
        CreateLine(-1),
        text = new TextI18N("", TextStyles.OnPanel) { Size = new(620, 100), Offset = new(0, 6), Wrap = false },
        CreateLine(1),
    ];

    /// <summary>Creates the line to the left (-1) or right (1) of the text.</summary>
    static ColourRect CreateLine(int side) => new(0xE88C78) { Anchor = Anchor.Centre, Size = new(150, 10), Offset = new(side * 400, 0) };

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        var (colour, textId) = packs[0].PackID switch
        {
            ShopController.RedHeadline => ((Colour)0xC8283C, TextId.SpecialOffer),
            ShopController.BlueHeadline => (0x2C58C8, TextId.Packs),
            _ => (0xB0560A, "ID20001"), // Coins
        };
        text.Style = TextStyles.OnPanel with { Size = 62, Weight = TextWeight.Black, Fill = colour };
        text.SetKeyId(textId);
    }
}
