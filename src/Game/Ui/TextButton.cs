namespace Tumbletray.Game;

/// <summary>A button with a text. Choose the text style that is named after the skin.</summary>
public class TextButton : GameButton
{
    const float LetterSize = 68;

    public TextButton(Sprite skin, TextStyle style, string textId, Action tapped) : base(skin, tapped)
    {
        Size = new(440, 160);
        Children = [Text = new TextI18N(textId, style with { Size = LetterSize })];
    }

    public TextI18N Text { get; }

    /// <summary>Low buttons get smaller letters, narrow ones smaller margins.</summary>
    protected override void OnResized()
    {
        float side = Math.Clamp(Width * 0.08f, 20, 36);
        Text.Inset = new(side, 10, side, 30);
        float size = MathF.Min(LetterSize, Height * 0.44f);
        Text.Style = Text.Style with { Size = size };
        Text.SmallestSize = size / 2;
    }
}
