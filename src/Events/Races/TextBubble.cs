namespace Tumbletray.Game;

/// <summary>A short text on a bubble, readable in front of any scenery.</summary>
sealed class TextBubble : Image
{
    public TextBubble(string textId) : base(Skins.Bubble)
    {
        Size = new(640, 120);
        Children = [Label = new TextI18N(textId, TextStyles.OnPanel with { Size = 46 }) { Inset = new(36, 10, 36, 16), SmallestSize = 32 }];
    }

    public TextI18N Label { get; }
}
