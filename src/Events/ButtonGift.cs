namespace Tumbletray.Game;

/// <summary>What comes along with a touch on a button, at the button's right: "+" and the reward.</summary>
sealed class ButtonGift : RectNode
{
    readonly UIAwardLay lay;

    /// <param name="width">Of its card.</param>
    public ButtonGift(float width = 176) : base("gift") => Children =
    [
        new Image(Skins.Card) { Size = new Vector2(1, 1.08f) * width, Children = [lay = new UIAwardLay(width: 0.88f * width) { Offset = new(0, 6) }] },
        new Label("+", Lettering.OnGreen with { Size = 0.52f * width }) { Offset = new(-0.7f * width, 8) },
    ];

    /// <summary>Hidden without one.</summary>
    public void Show(PropsClass? reward)
    {
        Active = reward is not null;
        if (reward is not null) lay.Init(reward);
    }
}
