namespace Tumbletray.Game;

/// <summary>The red close button in the upper right corner. Esc taps it as well.</summary>
public sealed class CrossButton : ButtonAnimation
{
    public CrossButton(Action clicked, float crossSize = 68) : base(Skins.RedButton, clicked)
    {
        (IsWayOut, Anchor, Size) = (true, Anchor.TopRight, new(112, 116));
        Children = [new Image { Sprite = Things.Portrait("cross"), Size = new(crossSize), Offset = new(0, 8) }];
    }
}

/// <summary>A button with a question mark that explains the current view.</summary>
public sealed class HelpButton : ButtonAnimation
{
    public HelpButton(Action clicked) : base(Skins.BlueButton, clicked)
    {
        (Anchor, Size) = (Anchor.TopRight, new(112, 116));
        Children = [new Label("?", Lettering.OnBlue with { Size = 78 }) { Offset = new(0, 8) }];
    }
}
