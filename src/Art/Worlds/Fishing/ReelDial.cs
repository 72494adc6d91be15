namespace Tumbletray.Art;

/// <summary>
/// An arc around the fishing reel. It shows the tension of the line or, after <see cref="ShowAim"/>, the rod's direction while the player
/// aims. Angles are in degrees to the right of straight up.
/// </summary>
public sealed class ReelDial : RectNode
{
    const float BandHalfWidth = 32, RimWidth = 8, AngleStep = 2, MaxAngle = 76;

    /// <summary>The arc's radius while it shows the tension, and while the player aims.</summary>
    const float TensionRadius = 250, AimRadius = 404;

    static readonly Sprite band = Sprite.Painted("dial", new(64, 12), static p =>
        Colour.Mix(Colour.White, 0xB8BCC8, Math.Clamp(0.5f - p.X / 50, 0, 1)).Fade(Math.Clamp(32 - MathF.Abs(p.X), 0, 1)));

    static readonly Func<float, Colour> tensionColour = static angle =>
    {
        float share = (angle + MaxAngle) / (2 * MaxAngle); // the position on the arc, from 0 to 1
        return share < 0.5f ? Colour.Mix(0x5CD84A, 0xFFD52E, share * 2) : Colour.Mix(0xFFD52E, 0xFF3A30, MathF.Min((share - 0.5f) * 4, 1));
    };

    readonly RectNode pointer, warning;
    Func<float, Colour> colourAt = tensionColour;
    float radius = TensionRadius, halfAngle = MaxAngle, filledUntil = -MaxAngle;

    public ReelDial() => Children =
    [
        pointer = new RectNode("pointer")
        {
            Active = false,
            Children = [new Image(EffectSprites.Disc) { Size = new(92), Tint = 0x2A3A8E }, new Image(EffectSprites.Disc) { Size = new(70) }],
        },
        warning = new Image(Skins.RedDot)
        {
            Size = new(92), Offset = Direction(MaxAngle) * TensionRadius,
            Children = [new Label("!", TextStyles.OnRed with { Size = 64 }) { IsCounter = true, Offset = new(0, 3) }],
        },
    ];

    /// <summary>Shows the arc for aiming, over which the rod swings.</summary>
    /// <param name="target">The angle of a perfect cast, where the arc is gold.</param>
    public void ShowAim(float target)
    {
        radius = AimRadius;
        halfAngle = filledUntil = 31; // a little more than the rod swings
        pointer.Active = true;
        warning.Active = false;
        colourAt = angle => MathF.Abs(angle - target) switch { < 3 => 0xFFC21C, < 10 => 0x58CC3E, _ => 0xFFF6E2 };
    }

    /// <summary>The angle of the rod above the arc.</summary>
    public float Angle
    {
        set => pointer.Offset = Direction(value) * radius;
    }

    /// <summary>The tension of the line, from 0 to 1. The arc gets fuller and redder until the line breaks.</summary>
    public float Tension
    {
        set
        {
            filledUntil = (2 * value - 1) * MaxAngle;
            warning.Scale = new(value > 0.7f ? 1.25f : 1);
        }
    }

    protected override void OnDraw(Painter painter)
    {
        DrawBand(painter, halfAngle, BandHalfWidth, static _ => 0x2A3A8E);
        DrawBand(painter, filledUntil, BandHalfWidth - RimWidth, colourAt);
    }

    void DrawBand(Painter painter, float until, float halfWidth, Func<float, Colour> colour)
    {
        DrawRoundEnd(-halfAngle);
        DrawRoundEnd(until);
        for (float angle = -halfAngle; angle < until; angle += AngleStep)
        {
            // A small overlap hides the seams.
            Vector2 from = Direction(angle);
            Vector2 to = Direction(MathF.Min(angle + AngleStep, until) + 0.1f);
            painter.DrawQuadrangle(band,
                from * (radius - halfWidth), from * (radius + halfWidth), to * (radius + halfWidth), to * (radius - halfWidth),
                new(Vector2.Zero, Vector2.One), colour(angle + AngleStep / 2));
        }

        // The disc doesn't quite fill its sprite, so the sprite is a little larger than the band is wide.
        void DrawRoundEnd(float angle) => painter.Draw(EffectSprites.Disc, Area.Around(Direction(angle) * radius, new(halfWidth * 2.16f)), colour(angle));
    }

    static Vector2 Direction(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(sin, cos);
    }
}
