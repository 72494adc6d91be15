namespace Tumbletray.Game;

/// <summary>A button that says what it does. Take the letters named after its skin.</summary>
public sealed class TextButton : ButtonAnimation
{
    public TextButton(Sprite skin, TextStyle letters, string textId, Action clicked) : base(skin, clicked)
    {
        Size = new(440, 160);
        Children = [Text = new TextI18N(textId, letters with { Size = 68 }) { Inset = new(36, 10, 36, 30) }];
    }

    public TextI18N Text { get; }
}
