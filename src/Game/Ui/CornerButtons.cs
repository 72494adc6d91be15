namespace Tumbletray.Game;

/// <summary>The red cross at the upper right that leads out of a view; Esc taps it as well.</summary>
public sealed class CrossButton : ButtonAnimation
{
    public CrossButton(Action clicked, float crossSize = 68) : base(Skins.RedButton, clicked)
    {
        (IsWayOut, Anchor, Size) = (true, Anchor.TopRight, new(112, 116));
        Children = [new Image { Sprite = Things.Portrait("cross"), Size = new(crossSize), Offset = new(0, 8) }];
    }
}

/// <summary>The question mark beside it, which explains where one is.</summary>
public sealed class HelpButton : ButtonAnimation
{
    public HelpButton(Action clicked) : base(Skins.BlueButton, clicked)
    {
        (Anchor, Size) = (Anchor.TopRight, new(112, 116));
        Children = [new Label("?", Lettering.OnBlue with { Size = 78 }) { Offset = new(0, 8) }];
    }
}
