namespace Tumbletray.Game;

/// <summary>A speech bubble for a character who stands to its left.</summary>
public sealed class SpeechBubble : Image
{
    public SpeechBubble(string textId) : base(Skins.Bubble) => Children =
    [
        new Image(Skins.Pointer) { Anchor = Anchor.Left, Offset = new(-16, 0), Angles = new(0, 0, -90) },
        Text = new TextI18N(textId, TextStyles.OnPanel with { Size = 50 }) { Inset = new(40, 20, 40, 28), SmallestSize = 28 },
    ];

    public TextI18N Text { get; }
}
