namespace Tumbletray.Game;

/// <summary>
/// A piece of paper on felt, which is held by a pin and a little tilted. Its content isn't tilted, because letters would get jagged edges.
/// </summary>
public sealed class PinCard : GameButton
{
    static readonly string[] pins = ["pushpin_red", "pushpin_yellow", "pushpin_green", "pushpin_purple"];

    static readonly Sprite paper = new Skin
    {
        Top = 0xFFFFFF, Bottom = 0xF3F1EA, Rim = 0xE2DED0, Radius = 20, RimWidth = 3, LipHeight = 5, Shine = 0,
    }.ToSprite("paper");

    /// <param name="variant">A number that decides the colour of the pin and the tilt.</param>
    public PinCard(int variant, params IReadOnlyList<Node> content)
    {
        // Cards that react to a tap turn this on.
        Touchable = false;
        Children =
        [
            new Image(paper) { Anchor = Anchor.Fill, Angles = new(0, 0, (variant % 3 - 1) * 0.7f) },
            .. content,
            new Image
            {
                Sprite = Things.SpriteOf(pins[variant % pins.Length]), Anchor = Anchor.Top, Size = new(84), Offset = new(variant % 2 == 0 ? 8 : -10, -6),
            },
        ];
    }
}
