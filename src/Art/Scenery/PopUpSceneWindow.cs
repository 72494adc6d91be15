namespace Tumbletray.Art;

/// <summary>
/// A framed view of a <see cref="PopUpScene"/> for explanations, such as <c>new PopUpSceneWindow("jungle", new(380, 300), Stage.Standing("pickaxe",
/// 230))</c>.
/// </summary>
public sealed class PopUpSceneWindow : RectNode
{
    /// <summary>The position of the ground, as a fraction of the height from the top.</summary>
    const float GroundFraction = 0.8f;

    /// <summary>The most that is visible below the ground, because there is nothing further down.</summary>
    const float MaxBelowGround = 112;

    /// <summary>Wide enough to hide the corners of the view behind it.</summary>
    static readonly Sprite frame = Sprite.Painted("frame of a stage", new(160), static p =>
    {
        const float half = 80, round = 50, wide = 17, rim = 5;
        var corner = Vector2.Max(Vector2.Abs(p) - new Vector2(half - round), Vector2.Zero);
        float inside = round - corner.Length();
        return Colour.Mix(0x9DB8F4, Colour.White, Math.Clamp(inside - rim, 0, 1)).Fade(Math.Clamp(inside, 0, 1) * Math.Clamp(wide - inside, 0, 1));
    }, new(60));

    /// <param name="figures">Everything in the scene, as in <see cref="PopUpScene.Figures"/>.</param>
    public PopUpSceneWindow(string place, Vector2 size, params IReadOnlyList<Node> figures)
    {
        Size = size;
        Children =
        [
            new RectNode
            {
                Inset = new(15), ClipsContent = true,
                Children =
                [
                    new ColourRect(PopUpScenes.All[place].Top),
                    new RectNode
                    {
                        Inset = new(-10, -10, -10, 0),
                        Children = [new PopUpScene(place, MathF.Max(size.Y * GroundFraction, size.Y - MaxBelowGround)) { Figures = figures }],
                    },
                ],
            },
            new Image(frame) { Anchor = Anchor.Fill },
        ];
    }
}
