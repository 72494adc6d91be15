namespace Tumbletray.Game;

/// <summary>A small button on an event's page, mostly to open a part of its harbour. It can show a red dot and a short text.</summary>
sealed class PierButton : ButtonAnimation
{
    readonly Image dot, chip;
    readonly Label number;

    public PierButton(string thing, float x, float y, Action clicked) : base(Skins.BlueButton, clicked)
    {
        (Size, Offset) = (new(136, 140), new(x, y));
        Children =
        [
            new Image(Things.Portrait(thing)) { Size = new(112), Offset = new(0, 14) },
            chip = new Image(Skins.Pill)
            {
                Size = new(136, 54), Offset = new(0, -56), Active = false,
                Children =
                [
                    number = new Label("", Lettering.OnBlue with { Size = 38 })
                    {
                        Ticking = true, Inset = new(8, 0, 8, 4), Wrap = false, SmallestSize = 28,
                    },
                ],
            },
            dot = new Image(Skins.RedDot) { Offset = new(56, 58), Active = false },
        ];
    }

    public void Show(bool isWaiting, string text = "") => (dot.Active, chip.Active, number.Text) = (isWaiting, text != "", text);
}
