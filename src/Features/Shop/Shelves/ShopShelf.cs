namespace Tumbletray.Game;

public abstract class ShopShelf : RectNode
{
    private protected const float ShelfWidth = 1000;

    private protected ShopShelf() => Size = new(ShelfWidth, 0);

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
