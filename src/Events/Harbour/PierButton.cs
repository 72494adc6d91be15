namespace Tumbletray.Game;

/// <summary>Leads from an event's page to a part of its harbour.</summary>
sealed class PierButton : ButtonAnimation
{
    readonly Image dot;
    readonly Label number;

    public PierButton(string thing, float x, float y, Action clicked) : base(Skins.BlueButton, clicked)
    {
        (Size, Offset) = (new(136, 140), new(x, y));
        Children =
        [
            new Image(Things.Portrait(thing)) { Size = new(112), Offset = new(0, 14) }, number = new Label("", Lettering.OnBlue with { Size = 44 }) { Ticking = true, Offset = new(16, -46) },
            dot = new Image(Skins.RedDot) { Offset = new(56, 58), Active = false },
        ];
    }

    public void Show(bool isWaiting, string text = "") => (dot.Active, number.Text) = (isWaiting, text);
}
