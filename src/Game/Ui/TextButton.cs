namespace Tumbletray.Game;

/// <summary>A button with a text. It is green unless it gets another <see cref="Style"/>.</summary>
public class TextButton : GameButton
{
    const float LetterSize = 68;

    public TextButton(string textId, Action tapped) : base(ButtonStyle.Green.Skin, tapped)
    {
        Size = new(440, 160);
        Children = [Text = new TextI18N(textId, ButtonStyle.Green.TextStyle with { Size = LetterSize })];
    }

    public TextI18N Text { get; }

    /// <summary>The colours of the button and its text. The size of the letters depends on the button's height instead.</summary>
    public ButtonStyle Style
    {
        set
        {
            Sprite = value.Skin;
            Text.Style = value.TextStyle with { Size = Text.Style.Size };
        }
    }

    /// <summary>Low buttons get smaller letters, narrow ones smaller margins.</summary>
    protected override void OnResized()
    {
        float sideMargin = Math.Clamp(Width * 0.08f, 20, 36);
        Text.Inset = new(sideMargin, 10, sideMargin, 30);
        float size = MathF.Min(LetterSize, Height * 0.44f);
        Text.Style = Text.Style with { Size = size };
        Text.SmallestSize = size / 2;
    }
}
