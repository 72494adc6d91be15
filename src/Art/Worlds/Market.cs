using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>A market in the evening with three stalls. Their prizes are on the counters, and the best stall is above the others.</summary>
public static class Market
{
    const uint Wood = 0xC8804A, Cream = 0xFFF2D8;

    /// <summary>How far the market's middle is above the middle of the picture.</summary>
    const float MiddleY = 110;

    static readonly LampLight lamps = new(
        new ClayLamp(new(0, 0.62f, 0.35f), Colour: new(4.4f, 3, 1.5f), Range: 1.2f),
        new ClayLamp(new(-0.52f, 0.2f, 0.75f), new(3.6f, 2.3f, 1.1f), 1),
        new ClayLamp(new(0.52f, 0.2f, 0.75f), new(3.6f, 2.3f, 1.1f), 1))
    {
        Sky = new(0.62f, 0.34f, 0.5f), Ground = new(0.36f, 0.14f, 0.24f), Sun = new(0.5f, 0.3f, 0.26f),
    };

    static readonly ClayVista vista = new(elevation: 14, unitSize: 650)
    {
        Shift = new(0, MiddleY), Objects = static () => Build().RepeatSideways(), Light = lamps.Shade, Sky = Sky,
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("market", vista);

    /// <summary>
    /// A paper ticket with two notches and a line to tear along. Its owner is written above the line, and its prize below.
    /// </summary>
    public static readonly Sprite Ticket = Sprite.Painted("paper ticket", new(340, 234), static p =>
    {
        const float tear = -34;
        float inside = MathF.Min(MathF.Min(166 - MathF.Abs(p.X), 112 - MathF.Abs(p.Y)), new Vector2(MathF.Abs(p.X) - 170, p.Y - tear).Length() - 20);
        bool isDashedLine = MathF.Abs(p.Y - tear) < 2 && MathF.Sin(p.X * 0.4f) > 0;
        bool isFrame = inside is > 8 and < 11;
        var paper = Mix(p.Y < tear ? 0xFFDF9A : 0xFFE9B8, 0xFFFAEC, p.Y / 234 + 0.5f);
        return (isDashedLine || isFrame ? 0xE8A850 : paper).Fade(Math.Clamp(inside + 0.5f, 0, 1));
    });

    /// <summary>Returns the position of the sign that the page hangs on a rank's stall, from the market's middle. Ranks begin at 1.</summary>
    public static Vector2 SignPosition(int rank)
    {
        Vector3 sign = rank switch { 1 => default, 2 => new(-0.5f, -0.54f, 0.5f), _ => new(0.5f, -0.54f, 0.5f) };
        return vista.ToPicture(sign) - new Vector2(0, MiddleY);
    }

    /// <summary>The sun has just set behind two rows of visitors, who are silhouettes.</summary>
    static Colour Sky(Vector2 p)
    {
        if (IsVisitor(p, height: 190, spacing: 104, shift: 0)) return 0x6A1E4C;
        if (IsVisitor(p, height: 310, spacing: 92, shift: 46)) return 0x8A2C58;
        float distance = new Vector2(p.X, p.Y - 480).Length();
        return Mix(Mix(0xFFA64A, 0x6A1C58, Math.Clamp((p.Y - 100) / 1160, 0, 1)), new(1, 0.8f, 0.5f), 0.6f * MathF.Exp(-distance * distance / 300_000));

        static bool IsVisitor(Vector2 p, float height, float spacing, float shift)
        {
            float x = MathF.IEEERemainder(p.X + shift, spacing);
            float y = p.Y - height - 14 * MathF.Sin(MathF.Round((p.X + shift) / spacing) * 2.3f);
            // The head, the shoulders, and everything below them
            return new Vector2(x, y).Length() < spacing * 0.34f || new Vector2(x, (y + spacing * 0.8f) * 0.8f).Length() < spacing * 0.52f || y < -spacing;
        }
    }

    static Clay Build() => Combine(
    [
        // Cobbles down to the lower edge, and a wooden step for the best stall.
        Box(1.1f, 0.3f, 0.85f, 0.02f, 0x8A4A62).Paint(Cobbles).Move(0, -0.96f, 0.1f),
        Box(0.46f, 0.24f, 0.26f, 0.02f, Wood).Paint(0xA4623A, p => GridDistance(p.Y, 0.12f) < 0.008f).Move(0, -0.42f, -0.36f),
        .. Stall(0xFFB82E, "coins", "gift", "lightning").Select(static piece => piece.Scale(1.12f).Move(0, -0.18f, -0.34f)),
        .. Stall(0x3F8FF0, "coins", "magnet", "gift_blue").Select(static piece => piece.Scale(0.9f).Move(-0.5f, -0.66f, 0.16f)),
        .. Stall(0x38B85C, "coins", "clock", "gift_green").Select(static piece => piece.Scale(0.9f).Move(0.5f, -0.66f, 0.16f)),
    ]);

    static Vector3 Cobbles(Vector3 p, Vector3 old)
    {
        if (p.Y < 0.28f) return Colour(0x6A2E4C);
        float shift = MathF.Floor(p.Z / 0.13f) % 2 == 0 ? 0.09f : 0;
        return MathF.Min(GridDistance(p.X + shift, 0.18f), GridDistance(p.Z + 0.065f, 0.13f)) < 0.009f ? Colour(0x6A344E) : old;
    }

    static Clay[] Stall(uint cloth, params string[] prizes)
    {
        const float halfWidth = 0.34f;
        // An awning that slopes towards the viewer and ends in round flaps.
        var roof = Box(halfWidth + 0.05f, 0.028f, 0.2f, 0.02f, Cream).Turn(32, 0, 0).Move(0, 0.72f, 0.02f)
            .Add(Repeat(6, i => Cylinder(0.065f, 0.014f, 0.01f, Cream).Turn(90, 0, 0).Move((i - 2.5f) * 0.13f, 0.585f, 0.2f)))
            .Paint(cloth, p => ((int)MathF.Floor(p.X / 0.13f) & 1) == 0);
        return
        [
            roof,
            Rod(new(halfWidth, 0, 0.14f), new(halfWidth, 0.59f, 0.14f), 0.02f, 0.02f, Wood).MirrorX(),
            Rod(new(halfWidth, 0, -0.14f), new(halfWidth, 0.74f, -0.14f), 0.02f, 0.02f, Wood).MirrorX(),
            Box(halfWidth, 0.12f, 0.14f, 0.015f, Wood).Paint(0xA8643A, p => GridDistance(p.X, 0.11f) < 0.006f).Move(0, 0.12f, 0),
            Box(halfWidth + 0.03f, 0.016f, 0.17f, 0.012f, Cream).Move(0, 0.25f, 0),
            Box(halfWidth, 0.3f, 0.01f, 0, cloth).Paint((_, old) => old * 0.55f).Move(0, 0.5f, -0.15f), // the back, in shadow
            .. prizes.Select((thing, i) => ClayIcons.All[thing].Turn(0, -10, 0).Scale(0.11f).Move((i - 1) * 0.21f, 0.355f, 0.02f)),
        ];
    }
}
