namespace Tumbletray.Art;

/// <summary>
/// A fairground wheel of lacquered wood on a stand, with lights that run around its brass rim. Add everything that turns with the wheel to
/// its <see cref="Disc"/>.
/// </summary>
public sealed class FairWheel : RectNode
{
    public const float Diameter = 1030;

    const int Bulbs = 24, BulbsPerLight = 3;

    const float Radius = Diameter / 2, RimWidth = 46, StandHeight = 860;

    static readonly Colour[] colours = [0xF5465A, 0xFFC92E, 0x3C9CFF, 0xFF7AB8, 0x3CC468, 0xFF8A2E, 0xA45CFF, 0x35C8D8];

    static readonly Sprite
        stand = Sprite.Painted("wheel stand", new(800, StandHeight), Stand, isSlow: true),
        wood = Sprite.Painted("wheel wood", new(Diameter), p => Wood(p), isSlow: true),
        gloss = Sprite.Painted("wheel gloss", new(Diameter - 2 * RimWidth), Gloss, isSlow: true),
        fields = Sprite.Painted("wheel fields", new(Diameter - 2 * RimWidth), p => Field(p), isSlow: true);

    /// <summary>Creates a wheel with coloured fields, or with a plain board.</summary>
    public FairWheel(bool hasFields = false)
    {
        Size = new(Diameter);
        Mirrors = false;
        Children =
        [
            new Image(stand) { Offset = new(0, -StandHeight / 2) },
            new Image(EffectSprites.Glow) { Size = new(Diameter * 1.34f), Tint = new(1, 0.7f, 1, 0.55f) },
            new Image(wood),
            Disc = new RectNode("disc") { Anchor = Anchor.Fill, Children = hasFields ? [new Image(fields)] : [] },
            new Image(gloss) { LetsTouchesThrough = true },
            .. Enumerable.Range(0, Bulbs).Select(Bulb),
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
    static Image Bulb(int index) => new Image(EffectSprites.Disc)
    {
        Size = new(34), Offset = PointAt((float)index / Bulbs, Radius - RimWidth / 2), Tint = 0xFFF2A8,
        Children = [new Image(EffectSprites.Glow) { Size = new(96), Tint = 0xFFE27A }.Repeat(light => Blink(light, index % BulbsPerLight))],
    };

    static Sequence Blink(Image light, int turn)
    {
        const float litSeconds = 0.22f;
        return new Sequence()
            .Wait(turn * litSeconds).Append(light.FadeTo(1, 0.05f).From(0)).Wait(litSeconds - 0.05f).Append(light.FadeTo(0, 0.1f)).Wait((BulbsPerLight - 1 - turn) * litSeconds);
    }

    /// <summary>The stand: a carved board with brass edges on a plinth, and its shadow on the ground.</summary>
    static Colour Stand(Vector2 p)
    {
        const float half = StandHeight / 2, plinth = 96 - half, trim = 13;
        float x = MathF.Abs(p.X), shadow = new Vector2(x / 392, (p.Y + half - 34) / 34).Length();
        var colour = new Colour(0.1f, 0.03f, 0.24f, 0.5f * Math.Clamp((1 - shadow) * 2.4f, 0, 1));
        // The board widens towards its foot, in a soft curve.
        float depth = (half - p.Y) / StandHeight, halfWidth = 120 + 190 * depth * depth, inside = halfWidth - x;
        if (p.Y > plinth && inside > 0)
        {
            float light = 0.5f + 0.5f * MathF.Cos((x - 40) / halfWidth * 2.2f);
            var wood = Colour.Mix(0x5426A8, 0x9A5CF2, light);
            // Grooves run down between the edges, and a star sits below the wheel, where it can be seen.
            if (inside > 3.4f * trim) wood = Colour.Mix(wood, 0x3C1A86, 0.45f * MathF.Max(MathF.Cos(p.X / halfWidth * 7 * MathF.PI), 0));
            var brass = Colour.Mix(0xB8640C, 0xFFE08A, Math.Clamp(0.5f + 0.5f * MathF.Sin(inside / trim * MathF.PI), 0, 1));
            var from = p - new Vector2(0, -205);
            float turn = MathF.Atan2(from.X, from.Y), star = 78 / (1 + 0.42f * (1 - MathF.Cos(5 * turn))) - from.Length();
            if (star > 0) wood = Colour.Mix(0xE08A12, 0xFFE27A, Math.Clamp(0.5f + from.Y / 120 + star / 90, 0, 1));
            else if (star > -9) wood = Colour.Mix(wood, 0x2A1068, 0.6f);
            colour = Colour.Mix(colour with { A = 1 }, inside < trim ? brass : wood, 1).Fade(Math.Clamp(inside, 0, 1));
        }
        // The plinth has two steps. The lower one is wider.
        foreach (var (middle, size, face) in ((float, Vector2, Colour)[])[(plinth - 2, new(322, 24), 0xF0A02E), (plinth - 46, new(362, 30), 0x8A4BE0)])
        {
            const float round = 16;
            var off = Vector2.Max(new Vector2(x, MathF.Abs(p.Y - middle)) - size + new Vector2(round), Vector2.Zero);
            float step = round - off.Length();
            if (step <= 0) continue;
            Colour low = Colour.Mix(face, 0x2A0A50, 0.45f), high = Colour.Mix(face, Colour.White, 0.4f);
            var shaded = Colour.Mix(low, high, Math.Clamp(0.5f + (p.Y - middle) / size.Y * 0.5f, 0, 1));
            colour = Colour.Mix(colour with { A = 1 }, shaded, 1).Fade(MathF.Max(colour.A, Math.Clamp(step, 0, 1)));
        }
        return colour;
    }

    /// <summary>The shine on the upper part of the lacquer. It doesn't turn with the wheel.</summary>
    static Colour Gloss(Vector2 p)
    {
        float radius = Radius - RimWidth, far = p.Length(), edge = Math.Clamp((radius - 12 - far) / 3, 0, 1);
        float low = (p - new Vector2(60, -190)).Length() - radius * 1.02f;
        return Colour.White.Fade(edge * Math.Clamp(low / 3, 0, 1) * (0.1f + 0.2f * Math.Clamp(p.Y / radius, 0, 1)));
    }

    static Colour Wood(Vector2 p)
    {
        float far = p.Length(), edge = Math.Clamp((Radius - 2 - far) / 2, 0, 1);
        // Brass shines where it faces the light above.
        float shine = 0.5f + 0.42f * p.Y / far + 0.25f * MathF.Cos((far - Radius + RimWidth / 2) / RimWidth * MathF.PI);
        if (far > Radius - RimWidth) return Colour.Mix(0xB8640C, 0xFFE08A, Math.Clamp(shine, 0, 1)).Fade(edge);
        float grain = 0.5f + 0.5f * MathF.Sin(far / 9 + 3 * MathF.Sin(MathF.Atan2(p.Y, p.X) * 3) + p.X / 70);
        return Colour.Mix(Colour.Mix(0x5A2BB0, 0x7C46DC, p.Y / Diameter + 0.5f), 0x4A2098, 0.22f * grain);
    }

    static Colour Field(Vector2 p)
    {
        float radius = Radius - RimWidth, far = p.Length(), turn = MathF.Atan2(p.X, p.Y) / MathF.Tau + 1 + 0.5f / colours.Length;
        float place = turn % 1 * colours.Length, beside = MathF.Min(place % 1, 1 - place % 1) * far * MathF.Tau / colours.Length;
        var colour = Colour.Mix(colours[(int)place % colours.Length], Colour.Black, 0.2f * far / radius);
        var lacquer = Colour.Mix(colour, Colour.White, 0.2f * Math.Clamp(p.Y / radius, 0, 1));
        return Colour.Mix(0xFFE9A8, lacquer, Math.Clamp(beside - 4, 0, 1)).Fade(Math.Clamp(radius - far, 0, 1));
    }
}
