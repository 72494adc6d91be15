namespace Tumbletray.Game;

/// <summary>A small button on an event's page, mostly to open a page of its hub. It can show a red dot and a short text.</summary>
sealed class HubButton : GameButton
{
    readonly Image dot, textPill;
    readonly Label label;

    public HubButton(string picture, float x, float y, Action onTapped) : base(Skins.BlueButton, onTapped)
    {
        Size = new(136, 140);
        Offset = new(x, y);
        Children =
        [
            new Image(Things.SpriteOf(picture)) { Size = new(112), Offset = new(0, 14) },
            textPill = new Image(Skins.Pill)
            {
                Size = new(136, 54), Offset = new(0, -56), Active = false,
                Children =
                [
                    label = new Label("", TextStyles.OnBlue with { Size = 38 })
                    {
                        IsCounter = true, Inset = new(8, 0, 8, 4), Wrap = false, SmallestSize = 28,
                    },
                ],
            },
            dot = new Image(Skins.RedDot) { Offset = new(56, 58), Active = false },
        ];
    }

    public void Show(bool hasDot, string text = "")
    {
        dot.Active = hasDot;
        textPill.Active = text != "";
        label.Text = text;
    }
}
