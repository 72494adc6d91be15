namespace Tumbletray.Game;

/// <summary>A wooden board with a text that hangs in the camp.</summary>
sealed class WoodenSign : Image
{
    /// <summary>The colour of dark letters and of outlines on wood.</summary>
    public static readonly Colour LetterColour = 0x7A3E10;

    static readonly Sprite rope = Sprite.Painted("camp rope", new(18, 400), static p =>
        Colour.Mix(0x8A5A30, 0xFFE2AE, 0.5f + 0.5f * MathF.Sin((p.Y + p.X * 0.9f) / 3.6f)).Fade(Math.Clamp(7.5f - MathF.Abs(p.X), 0, 1)));

    readonly TextI18N text;

    public WoodenSign(Vector2 size, string textId, params object[] args) : base(Skins.Tray)
    {
        Size = size;
        Children =
        [
            CreateGrain(),
            text = new TextI18N(textId, TextStyles.Outlined(LetterColour) with { Size = 56 }, args) { Inset = new(50, 20, 50, 40), SmallestSize = 36 },
        ];
    }

    public void SetTextId(string textId) => text.SetText(textId);

    /// <summary>Creates the grain of the wood, which belongs below everything else on a board.</summary>
    public static Image CreateGrain() => new(Skins.Grain) { Inset = new(22, 20, 22, 36) };

    /// <summary>
    /// Creates the two ropes on which a board hangs. They come down from above the page, to the left and right of the board's middle.
    /// </summary>
    /// <param name="distance">The distance of each rope from the board's middle.</param>
    public static RectNode CreateRopes(float distance, float height) => new()
    {
        Anchor = Anchor.Top,
        Children =
        [
            new Image(rope) { Pivot = new(0.5f, 0), Offset = new(-distance, -height) },
            new Image(rope) { Pivot = new(0.5f, 0), Offset = new(distance, -height) },
        ],
    };
}
