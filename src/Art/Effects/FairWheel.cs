namespace Tumbletray.Art;

/// <summary>
/// A fairground wheel of lacquered wood on a stand, with lights that run around its brass rim. Add everything that turns with the wheel to
/// its <see cref="Disc"/>.
/// </summary>
public sealed class FairWheel : RectNode
{
    public const float Diameter = 1030;

    /// <summary>The light bulbs form groups that light up in turn. Every third bulb belongs to the same group.</summary>
    const int BulbCount = 24, BulbGroupCount = 3;

    const float Radius = Diameter / 2, RimWidth = 46, StandHeight = 860;

    static readonly Colour[] colours = [0xF5465A, 0xFFC92E, 0x3C9CFF, 0xFF7AB8, 0x3CC468, 0xFF8A2E, 0xA45CFF, 0x35C8D8];

    static readonly Sprite
        stand = Sprite.Painted("wheel stand", new(800, StandHeight), PaintStand, isSlowToDraw: true),
        wood = Sprite.Painted("wheel wood", new(Diameter), PaintWood, isSlowToDraw: true),
        gloss = Sprite.Painted("wheel gloss", new(Diameter - 2 * RimWidth), PaintGloss, isSlowToDraw: true),
        fields = Sprite.Painted("wheel fields", new(Diameter - 2 * RimWidth), PaintFields, isSlowToDraw: true);

    /// <summary>Creates a wheel with coloured fields, or with a plain board.</summary>
    public FairWheel(bool hasFields = false)
    {
        Size = new(Diameter);
        MirrorsForRtl = false;
        Children =
        [
            new Image(stand) { Offset = new(0, -StandHeight / 2) },
            new Image(EffectSprites.Glow) { Size = new(Diameter * 1.34f), Tint = new(1, 0.7f, 1, 0.55f) },
            new Image(wood),
            Disc = new RectNode("disc") { Anchor = Anchor.Fill, Children = hasFields ? [new Image(fields)] : [] },
            new Image(gloss) { LetsTouchesThrough = true },
            .. Enumerable.Range(0, BulbCount).Select(CreateBulb),
        ];
    }

    /// <summary>The part that turns.</summary>
    public RectNode Disc { get; }

    /// <summary>Returns a point on the wheel. The turn goes from 0 to 1, clockwise from the top.</summary>
    public static Vector2 PointAt(float turn, float radius) => new Vector2(MathF.Sin(turn * MathF.Tau), MathF.Cos(turn * MathF.Tau)) * radius;

    /// <summary>
    /// The easing of a heavy wheel, which is fast at first and very slow at the end. Returns how far it has turned at a time, both from 0
    /// to 1.
    /// </summary>
    public static float EaseTurn(float time)
    {
        float remaining = 1 - time;
        return 1 - remaining * remaining * remaining * (1 + 0.4f * time);
    }

    /// <summary>One light bulb. Every third one is lit, and the light moves on.</summary>
    static Image CreateBulb(int index) => new Image(EffectSprites.Disc)
    {
        Size = new(34), Offset = PointAt((float)index / BulbCount, Radius - RimWidth / 2), Tint = 0xFFF2A8,
        Children = [new Image(EffectSprites.Glow) { Size = new(96), Tint = 0xFFE27A }.Repeat(light => Blink(light, index % BulbGroupCount))],
    };

    /// <summary>Lights up a bulb once. The groups, numbered from 0, take turns.</summary>
    static Sequence Blink(Image light, int group)
    {
        const float litSeconds = 0.22f;
        return new Sequence()
            .Wait(group * litSeconds)
            .Append(light.FadeTo(1, 0.05f).From(0)).Wait(litSeconds - 0.05f).Append(light.FadeTo(0, 0.1f))
            .Wait((BulbGroupCount - 1 - group) * litSeconds);
    }

    /// <summary>The stand: a carved board with brass edges on a plinth, and its shadow on the ground.</summary>
    static Colour PaintStand(Vector2 p)
    {
        const float halfHeight = StandHeight / 2, plinthTop = 96 - halfHeight;
        float x = MathF.Abs(p.X), shadowRadius = new Vector2(x / 392, (p.Y + halfHeight - 34) / 34).Length();
        var colour = new Colour(0.1f, 0.03f, 0.24f, 0.5f * Math.Clamp((1 - shadowRadius) * 2.4f, 0, 1));
        // The board widens towards its foot, in a soft curve.
        float depth = (halfHeight - p.Y) / StandHeight, halfWidth = 120 + 190 * depth * depth, inside = halfWidth - x;
        if (p.Y > plinthTop && inside > 0) colour = PaintBoard(p, halfWidth, inside).Fade(Math.Clamp(inside, 0, 1));
        // The plinth has two steps. The lower one is wider.
        colour = PaintStep(colour, p, plinthTop - 2, new(322, 24), 0xF0A02E);
        return PaintStep(colour, p, plinthTop - 46, new(362, 30), 0x8A4BE0);
    }

    /// <param name="inside">The distance from the edge.</param>
    static Colour PaintBoard(Vector2 p, float halfWidth, float inside)
    {
        const float brassWidth = 13;
        if (inside < brassWidth) return Colour.Mix(0xB8640C, 0xFFE08A, Math.Clamp(0.5f + 0.5f * MathF.Sin(inside / brassWidth * MathF.PI), 0, 1));
        // A star sits below the wheel, where it can be seen.
        var fromStar = p - new Vector2(0, -205);
        float angle = MathF.Atan2(fromStar.X, fromStar.Y), insideStar = 78 / (1 + 0.42f * (1 - MathF.Cos(5 * angle))) - fromStar.Length();
        if (insideStar > 0) return Colour.Mix(0xE08A12, 0xFFE27A, Math.Clamp(0.5f + fromStar.Y / 120 + insideStar / 90, 0, 1));
        var wood = Colour.Mix(0x5426A8, 0x9A5CF2, 0.5f + 0.5f * MathF.Cos((MathF.Abs(p.X) - 40) / halfWidth * 2.2f));
        // Grooves run down between the edges.
        if (inside > 3.4f * brassWidth) wood = Colour.Mix(wood, 0x3C1A86, 0.45f * MathF.Max(MathF.Cos(p.X / halfWidth * 7 * MathF.PI), 0));
        // The star has a dark outline.
        return insideStar > -9 ? Colour.Mix(wood, 0x2A1068, 0.6f) : wood;
    }

    /// <summary>Paints a step of the plinth over the colour so far.</summary>
    static Colour PaintStep(Colour colour, Vector2 p, float middle, Vector2 halfSize, Colour face)
    {
        const float cornerRadius = 16;
        var corner = Vector2.Max(new Vector2(MathF.Abs(p.X), MathF.Abs(p.Y - middle)) - halfSize + new Vector2(cornerRadius), Vector2.Zero);
        float inside = cornerRadius - corner.Length();
        if (inside <= 0) return colour;
        Colour bottom = Colour.Mix(face, 0x2A0A50, 0.45f), top = Colour.Mix(face, Colour.White, 0.4f);
        return Colour.Mix(bottom, top, Math.Clamp(0.5f + (p.Y - middle) / halfSize.Y * 0.5f, 0, 1)).Fade(MathF.Max(colour.A, Math.Clamp(inside, 0, 1)));
    }

    /// <summary>The shine on the upper part of the lacquer. It doesn't turn with the wheel.</summary>
    static Colour PaintGloss(Vector2 p)
    {
        float discRadius = Radius - RimWidth, edgeOpacity = Math.Clamp((discRadius - 12 - p.Length()) / 3, 0, 1);
        // A large circle, a little lower than the disc, has no shine. A crescent remains above it.
        float aboveShade = (p - new Vector2(60, -190)).Length() - discRadius * 1.02f;
        return Colour.White.Fade(edgeOpacity * Math.Clamp(aboveShade / 3, 0, 1) * (0.1f + 0.2f * Math.Clamp(p.Y / discRadius, 0, 1)));
    }

    static Colour PaintWood(Vector2 p)
    {
        float distance = p.Length(), edgeOpacity = Math.Clamp((Radius - 2 - distance) / 2, 0, 1);
        // Brass shines where it faces the light above.
        float shine = 0.5f + 0.42f * p.Y / distance + 0.25f * MathF.Cos((distance - Radius + RimWidth / 2) / RimWidth * MathF.PI);
        if (distance > Radius - RimWidth) return Colour.Mix(0xB8640C, 0xFFE08A, Math.Clamp(shine, 0, 1)).Fade(edgeOpacity);
        float grain = 0.5f + 0.5f * MathF.Sin(distance / 9 + 3 * MathF.Sin(MathF.Atan2(p.Y, p.X) * 3) + p.X / 70);
        return Colour.Mix(Colour.Mix(0x5A2BB0, 0x7C46DC, p.Y / Diameter + 0.5f), 0x4A2098, 0.22f * grain);
    }

    /// <summary>The coloured fields, with a light line between them.</summary>
    static Colour PaintFields(Vector2 p)
    {
        float discRadius = Radius - RimWidth, distance = p.Length();
        // Half a field more puts the middle of the first field at the top. Adding 1 keeps the turn positive.
        float turn = MathF.Atan2(p.X, p.Y) / MathF.Tau + 1 + 0.5f / colours.Length;
        float field = turn % 1 * colours.Length, distanceFromLine = MathF.Min(field % 1, 1 - field % 1) * distance * MathF.Tau / colours.Length;
        var colour = Colour.Mix(colours[(int)field % colours.Length], Colour.Black, 0.2f * distance / discRadius);
        var lacquer = Colour.Mix(colour, Colour.White, 0.2f * Math.Clamp(p.Y / discRadius, 0, 1));
        return Colour.Mix(0xFFE9A8, lacquer, Math.Clamp(distanceFromLine - 4, 0, 1)).Fade(Math.Clamp(discRadius - distance, 0, 1));
    }
}
