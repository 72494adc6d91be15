namespace Tumbletray.Art;

/// <summary>
/// White sprites that sceneries tint and combine. In their formulas, <c>inside</c> is how far a point is inside the shape, and below 0 outside.
/// </summary>
static class ScenerySprites
{
    public static readonly Sprite
        Cog = Sprite.Painted("cog", new(600), p =>
        {
            float radius = p.Length();
            float teeth = MathF.Cos(MathF.Atan2(p.Y, p.X) * 12);
            float inside = MathF.Min(262 + Math.Clamp(teeth * 60, -24, 24) - radius, radius - 84);
            bool isGroove = MathF.Abs(radius - 180) < 12;
            return Colour.White.Fade(Math.Clamp(inside / 2 + 0.5f, 0, 1) * (isGroove ? 0.75f : 1));
        }),
        Flap = Sprite.Painted("flap", new(138, 330), p =>
        {
            // The lower end is round. The upper part is brightest, and there is a light line along the hem.
            float inside = p.Y > -96 ? 69 - MathF.Abs(p.X) : 69 - new Vector2(p.X, p.Y + 96).Length();
            bool isHemLine = inside is > 8 and < 14 && p.Y < -60;
            float light = 1 - 0.16f * Math.Clamp(0.5f - p.Y / 260, 0, 1) - 0.1f * MathF.Pow(MathF.Abs(p.X) / 69, 4) + (isHemLine ? 0.08f : 0);
            return new(light, light, light, Math.Clamp(inside + 0.5f, 0, 1));
        }),
        Pennant = Sprite.Painted("pennant", new(74, 96), p =>
        {
            // A hem at the string, and a wedge below it.
            float inside = MathF.Min((p.Y + 44) * 0.38f - MathF.Abs(p.X), 47 - p.Y);
            float light = p.Y > 34 ? 0.8f : 1 - 0.12f * Math.Clamp(0.5f - p.Y / 90, 0, 1);
            return new(light, light, light, Math.Clamp(inside + 0.5f, 0, 1));
        }),
        Curtain = Sprite.Painted("curtain", new(230, 120), p =>
        {
            // Two and a half folds. The right edge bulges with them.
            float fold = MathF.Cos((p.X + 115) / 230 * MathF.Tau * 2.5f);
            float light = 0.84f + 0.16f * fold;
            float inside = 104 + 8 * fold - p.X;
            return new(light, light, light, Math.Clamp(inside + 0.5f, 0, 1));
        }, border: new(0, 8, 0, 8)),
        Boards = Sprite.Painted("boards", new(1080, 140), static p =>
        {
            // The boards run from side to side. They get narrower and darker towards the back.
            float nearness = Math.Clamp(0.5f - p.Y / 140, 0, 1);
            float boardsFromBack = 5 * MathF.Pow(nearness, 0.7f);
            float board = MathF.Floor(boardsFromBack);
            // The nearest joint is the one behind the board, or one between its pieces.
            float jointDistance = MathF.Min((boardsFromBack - board) * 24, MathF.Abs(MathF.IEEERemainder(p.X + board * 152, 360)) / 1.6f);
            float light = (0.55f + 0.45f * nearness) * (0.96f + 0.04f * MathF.Sin(board * 2.4f)) * (jointDistance < 1 ? 0.8f : 1);
            return new(light, light, light);
        }),
        Ripple = Sprite.Painted("ripple", new(150, 24), static p =>
        {
            // Thin at both ends.
            float x = p.X / 72;
            float halfThickness = 3.4f * MathF.Sqrt(MathF.Max(1 - x * x, 0));
            float distance = MathF.Abs(p.Y - 5 * MathF.Cos(p.X / 12));
            return Colour.White.Fade(Math.Clamp(halfThickness - distance + 0.5f, 0, 1));
        }),
        Laser = Sprite.Painted("laser", new(1600, 44), p => Colour.White.Fade(MathF.Abs(p.Y) < 3 ? 1 : 0.4f * MathF.Pow(1 - MathF.Abs(p.Y) / 22, 2)));
}
