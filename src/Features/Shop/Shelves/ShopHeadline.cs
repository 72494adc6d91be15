namespace Tumbletray.Game;

/// <summary>
/// The headline of a section, which the shop lists as a pack without contents. It has no ribbon, because ribbons belong to single packs.
/// </summary>
sealed class ShopHeadline : ShopShelf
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
        text.SetText(textId);
    }
}
