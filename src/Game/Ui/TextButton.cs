namespace Tumbletray.Game;

/// <summary>A button that says what it does. Take the letters named after its skin.</summary>
public sealed class TextButton : ButtonAnimation
{
    const float LetterSize = 68;

    public TextButton(Sprite skin, TextStyle letters, string textId, Action clicked) : base(skin, clicked)
    {
        Size = new(440, 160);
        Children = [Text = new TextI18N(textId, letters with { Size = LetterSize }) { Inset = new(36, 10, 36, 30) }];
    }

    public TextI18N Text { get; }

    /// <summary>Low buttons have smaller letters.</summary>
    protected override void OnResized()
    {
        float size = MathF.Min(LetterSize, Height * 0.44f);
        (Text.Style, Text.SmallestSize) = (Text.Style with { Size = size }, size / 2);
    }
}
