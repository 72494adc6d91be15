namespace Tumbletray.Game;

/// <summary>The red close button in the upper right corner. Esc taps it as well.</summary>
public sealed class CrossButton : GameButton
{
    public CrossButton(Action onTapped, float crossSize = 68) : base(Skins.RedButton, onTapped)
    {
        ReactsToEscape = true;
        Anchor = Anchor.TopRight;
        Size = new(112, 116);
        // Some views show it only after a moment.
        PreloadsWhileInactive = true;
        Children = [new Image { Sprite = Things.SpriteOf("cross"), Size = new(crossSize), Offset = new(0, 8) }];
    }
}

/// <summary>A button with a question mark that explains the current view.</summary>
public sealed class HelpButton : GameButton
{
    public HelpButton(Action onTapped) : base(Skins.BlueButton, onTapped)
    {
        Anchor = Anchor.TopRight;
        Size = new(112, 116);
        Children = [new Label("?", TextStyles.OnBlue with { Size = 78 }) { Offset = new(0, 8) }];
    }
}
