namespace Tumbletray.Art;

/// <summary>
/// A framed view of a <see cref="PopUpScene"/> for explanations:
/// <code>new FramedPopUpScene("jungle", new(380, 300), PopUpScene.Figure("pickaxe", 230))</code>
/// </summary>
public sealed class FramedPopUpScene : RectNode
{
    /// <summary>The position of the ground, as a fraction of the height from the top.</summary>
    const float GroundFraction = 0.8f;

    /// <summary>The maximum height that is visible below the ground. The ground's picture reaches no further.</summary>
    const float MaxBelowGround = 112;

    /// <summary>The frame, which is wide enough to hide the corners of the view behind it.</summary>
    static readonly Sprite frame = Sprite.Painted("frame of a scene", new(160), static p =>
    {
        const float halfSize = 80, cornerRadius = 50, frameWidth = 17, rimWidth = 5;
        var corner = Vector2.Max(Vector2.Abs(p) - new Vector2(halfSize - cornerRadius), Vector2.Zero);
        float inside = cornerRadius - corner.Length(), alpha = Math.Clamp(inside, 0, 1) * Math.Clamp(frameWidth - inside, 0, 1);
        return Colour.Mix(0x9DB8F4, Colour.White, Math.Clamp(inside - rimWidth, 0, 1)).Fade(alpha);
    }, border: new(60));

    /// <param name="figures">Everything in the scene, as in <see cref="PopUpScene.Figures"/>.</param>
    public FramedPopUpScene(string scene, Vector2 size, params IReadOnlyList<Node> figures)
    {
        Size = size;
        Children =
        [
            new RectNode
            {
                Inset = new(15), ClipsContent = true,
                Children =
                [
                    // Shows behind the round corners of the scene's sky.
                    new ColourRect(PopUpScenes.All[scene].Top),
                    new RectNode
                    {
                        // Hides the space that the scene leaves for a panel's rim.
                        Inset = new(-PopUpScene.RimWidth, -PopUpScene.RimWidth, -PopUpScene.RimWidth, 0),
                        Children = [new PopUpScene(scene, MathF.Max(size.Y * GroundFraction, size.Y - MaxBelowGround)) { Figures = figures }],
                    },
                ],
            },
            new Image(frame) { Anchor = Anchor.Fill },
        ];
    }
}
