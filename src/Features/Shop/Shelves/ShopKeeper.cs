/*
 * Draws a shopkeeper who seems to breathe: his pivot is at his feet, so the repeated slight squash
 * leaves them in place behind the counter.
 */
namespace Tumbletray.Game;

/// <summary>The shopkeeper, who greets the player from behind his counter.</summary>
sealed class ShopKeeper : ShopShelf
{
    const string AllFreshToday = "ID31801";

    public ShopKeeper() => Children =
    [
        new SpeechBubble(AllFreshToday) { Size = new(570, 190), Offset = new(180, 74) },
        new Image { Sprite = Things.LargeSpriteOf("shopkeeper"), Size = new(400), Pivot = new(0.5f, 0), Anchor = Anchor.Bottom, Offset = new(-300, 16) }
            .Repeat(static keeper => new Sequence().Append(keeper.ScaleTo(new Vector3(1.015f, 0.975f, 1), 1.1f, Ease.InOutSine).Loop(2, pingPong: true))),
        CreateShopCounter(76),
    ];

    /// <summary>
    /// Nothing to update, since the constructor sets all contents and none depend on packs.
    /// </summary>
    public override void Init(IReadOnlyList<ShopConfigDB> packs) { }
}
