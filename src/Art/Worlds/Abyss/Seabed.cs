using static Tumbletray.Art.Noise;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>
/// The landscape of the abyssal treasure: two ledges of a reef, deep below a sunken ship. The page puts its own things on them;
/// <see cref="ToScreen"/> returns where they go.
/// </summary>
public static class Seabed
{
    /// <summary>The distance from the middle to the garden on each side, which only wide windows show.</summary>
    const float GardenX = 6;

    static readonly Vector3 viewer = new(0, 4.6f, 13);

    static readonly Vector3 shallowWater = new(0.36f, 0.86f, 0.90f), midWater = new(0.05f, 0.42f, 0.60f), deepWater = new(0.015f, 0.13f, 0.29f);

    /// <summary>Anemones that glow in a warm or a cold colour.</summary>
    static readonly (float X, float Z, float Size, bool IsWarm)[] glowingAnemones =
    [
        (2.12f, 2.55f, 0.3f, true), (-2.3f, 2.2f, 0.26f, false), (2.5f, -0.8f, 0.26f, false), (-2.05f, -0.9f, 0.22f, true),
        (0.06f, 2.75f, 0.15f, false), (-1.9f, 3.35f, 0.26f, true),
        (-5.3f, 1.9f, 0.3f, false), (5.9f, 2, 0.28f, true), (4.6f, -0.9f, 0.24f, true), (-7.3f, -0.8f, 0.26f, true),
    ];

    static readonly ClayVista vista = new(viewer, viewer + new Vector3(0, -0.242f, -0.97f), focalLength: 2842)
    {
        Objects = AllThings, Ground = Sand(), Light = Shade, Sky = Sky,
    };

    /// <summary>Places where eyes can look out of the dark, with the size of the eyes.</summary>
    static readonly (float X, float Y, float Size)[] eyePositions =
    [
        (-300, 236, 44), (386, 330, 40), (-462, -372, 54), (-150, 430, 32), (496, -420, 58),
        (240, 204, 34), (-390, 470, 36), (60, -520, 48), (420, 640, 34), (-250, 690, 30),
    ];

    public static readonly Sprite Landscape = Things.SpriteOfVista("seabed", vista);

    /// <summary>The shadow below things on the sand.</summary>
    public static readonly Sprite Shadow = Sprite.Painted("shadow on sand", new(300, 120), static p =>
        new Colour(0, 0.05f, 0.16f, 0.78f * SmoothStep(0, 1, (1 - (p / new Vector2(150, 60)).Length()) * 1.7f)));

    /// <summary>A dark panel for the diver's things.</summary>
    public static readonly Sprite Panel =
        new Skin { Top = 0x14608C, Bottom = 0x0C4470, Rim = 0x072C50, Radius = 46, RimWidth = 6, LipHeight = 0, Shine = 0.25f }.ToSprite("diver's plate");

    /// <summary>A rope from a boat far above. It fades into the light at the top and into the dark at the bottom.</summary>
    public static readonly Sprite Rope = Sprite.Painted("dive rope", new(22, 1760), static p =>
    {
        float across = p.X / 11;
        float roundness = MathF.Sqrt(MathF.Max(0, 1 - across * across));
        float strand = MathF.Abs(((p.Y + p.X * 0.9f) / 17 % 1 + 1) % 1 - 0.5f) * 2; // 0 between two strands of the rope, 1 in the middle of one
        var hemp = Mix(0x8A6238, 0xF6DCA4, strand * 0.7f * roundness + 0.15f * (1 - across));
        return Mix(0x0B3A60, hemp, Math.Clamp(p.Y / 1500 + 0.56f, 0, 1))
            .Fade(Math.Clamp((1 - MathF.Abs(across)) * 8, 0, 1)
                * Math.Clamp((p.Y + 880) / 200, 0, 1)
                * Math.Clamp((740 - p.Y) / 260, 0, 1));
    });

    static readonly Sprite lightRay = Sprite.Painted("shaft of light", new(300, 1500), static p =>
    {
        float down = 0.5f - p.Y / 1500;
        float beside = MathF.Abs(p.X) / (50 + 95 * down); // the distance from the middle, where 1 is the edge of the light
        return White.Fade(MathF.Pow(MathF.Max(0, 1 - beside), 1.5f) * (1 - down) * MathF.Min(1, down * 10 + 0.4f));
    });

    static readonly Sprite eyes = Sprite.Painted("eyes in the dark", new(80, 40), static p =>
    {
        var eye = new Vector2(MathF.Abs(p.X) - 21, p.Y);
        // The distances from the middle of an eye and of its pupil, where 1 is the edge
        float white = (eye / new Vector2(15, 17)).Length();
        float black = ((eye - new Vector2(p.X > 0 ? -4 : 4, -2)) / new Vector2(6, 9)).Length();
        return Mix(0xFFF6B0, 0x10204A, Math.Clamp((1 - black) * 6, 0, 1)).Fade(Math.Clamp((1 - white) * 10, 0, 1));
    });

    /// <summary>
    /// Returns where a point on the reef's ground appears, in interface units from the middle of the picture, and how large an object of
    /// size 1 looks there, in the same units.
    /// </summary>
    /// <param name="above">The distance of the point above the ground.</param>
    public static (Vector2 Offset, float UnitSize) ToScreen(float x, float z, float above = 0)
    {
        var position = new Vector3(x, Height(x, z) + above, z);
        return (vista.ToPicture(position), vista.ScaleAt(position));
    }

    /// <summary>More pairs of eyes in the dark. The deeper a diver is, the more there should be.</summary>
    public static RectNode Watchers(int pairs) => new("watchers")
    {
        Children = [.. eyePositions.Take(pairs).Select(static (pair, i) => Eyes(new(pair.X, pair.Y), pair.Size, pause: 1.7f + i * 0.83f % 2.6f))],
    };

    // Moving things

    /// <summary>
    /// Returns lights and animals to put in front of the landscape. The rays of light don't move, because large moving pictures cost time in
    /// each frame.
    /// </summary>
    internal static RectNode[] Foreground() =>
    [
        LightRay(-150, -20, 0.7f), LightRay(-20, -5, 1.3f), LightRay(110, 12, 1),
        // The light in the captain's cabin is still on.
        new Image(EffectSprites.Glow) { Offset = new(345, 510), Size = new(420, 340), Tint = new(1, 0.75f, 0.3f, 0.5f) },
        .. glowingAnemones.Select(static anemone => GlowImage(ToScreen(anemone.X, anemone.Z, anemone.Size), anemone.Size,
            anemone.IsWarm ? new(1, 0.45f, 0.8f, 0.6f) : new(0.4f, 1, 0.95f, 0.5f))),
        Eyes(ToScreen(0.04f, 0.95f, 0.64f).Offset, size: 58, pause: 2.4f), Eyes(new(474, 168), 50, 3.7f), Eyes(new(452, -128), 42, 3),
        .. Enumerable.Range(0, 7).Select(static i => new Image
        {
            Sprite = Things.SpriteOf("fish_silverdace"), Size = new(46 + i % 3 * 10), Tint = new(0.4f, 0.8f, 0.95f, 0.8f),
            Offset = new(-230 + i * 37 % 150, 560 + i * 53 % 110),
        }.Wander(x: 26, y: 8, seconds: 3 + i % 3)),
        Scenery.FillWith(AmbientParticles.Bubbles),
    ];

    static Image LightRay(float x, float angle, float width) => new(lightRay)
    {
        Tint = new(0.75f, 1, 1, 0.34f), Pivot = new(0.5f, 1), Offset = new(x, 1120), Scale = new(width, 1, 1), Angles = new(0, 0, angle),
    };

    static Image GlowImage((Vector2 Offset, float UnitSize) position, float size, Colour colour) => new(EffectSprites.Glow)
    {
        Offset = position.Offset, Size = new(size * position.UnitSize * 5), Tint = colour,
    };

    /// <summary>A pair of eyes that looks out of a hole and blinks now and then.</summary>
    /// <param name="pause">The time between two blinks, in seconds.</param>
    static RectNode Eyes(Vector2 position, float size, float pause) => new()
    {
        Offset = position,
        Children =
        [
            new Image(EffectSprites.Glow) { Size = new(size * 3.4f, size * 2.5f), Tint = new(0, 0.02f, 0.1f) },
            new Image(eyes) { Size = new(size * 1.5f, size * 0.75f) }
                .Repeat(pair => new Sequence().Wait(pause).Append(pair.ScaleTo(new Vector3(1, 0.05f, 1), 0.07f)).Append(pair.ScaleTo(1, 0.1f))),
        ],
    };

    // The light

    /// <summary>
    /// Returns the colour of a point in the light. The sun shines through the waves in a net of bright lines, and the water absorbs more
    /// light the farther away the point is.
    /// </summary>
    static Vector3 Shade(VistaPoint p)
    {
        // The nearest 10 units of water are clear.
        float waterDistance = MathF.Max(p.Distance - 10, 0);
        var transmission = new Vector3(MathF.Exp(-waterDistance * 0.17f), MathF.Exp(-waterDistance * 0.085f), MathF.Exp(-waterDistance * 0.065f));
        var water = Water(Vector3.Normalize(p.Position - viewer));
        // Some anemones and the wreck's windows glow. Their paint is brighter than white.
        if (Reef.GlowOf(p.Paint) is { } glow) return Vector3.Lerp(water, glow, MathF.Exp(-waterDistance * 0.02f));

        // Light falls into the middle, and less of it into the gardens beside the page. Whatever is near the viewer is dark.
        float inFront = MathF.Max(p.Position.Z - 1.3f, 0);
        float fromGarden = MathF.Abs(p.Position.X) - GardenX;
        float spotlight = (MathF.Exp(-p.Position.X * p.Position.X / 5.5f) + 0.55f * MathF.Exp(-fromGarden * fromGarden / 4.5f))
            * MathF.Exp(-inFront * inFront / 2.6f);
        float facing = Math.Clamp((Vector3.Dot(p.Normal, ClayLight.SunDirection) + 0.3f) / 1.3f, 0, 1) * p.SunVisibility;
        float caustics = Caustics(new Vector2(p.Position.X, p.Position.Z) + new Vector2(0.6f, -0.8f) * p.Position.Y) * MathF.Max(p.Normal.Y, 0);
        var light = new Vector3(0.86f, 1.04f, 1.02f) * (facing * (0.8f + 0.8f * caustics) * (0.16f + 1.14f * spotlight))
            + Vector3.Lerp(new(0.07f, 0.13f, 0.34f), new(0.17f, 0.42f, 0.66f), 0.5f + 0.5f * p.Normal.Y) * (p.SkyVisibility * (0.45f + 0.55f * spotlight));
        // Where little light arrives, only blue is left.
        var lit = Vector3.SquareRoot(Vector3.Clamp(p.Paint * p.Paint * light, Vector3.Zero, Vector3.One))
            * Vector3.Lerp(new(0.10f, 0.42f, 0.80f), Vector3.One, MathF.Sqrt(spotlight))
            + new Vector3(0, 0.03f, 0.09f) * (1 - spotlight);
        return lit * transmission + water * (Vector3.One - transmission);
    }

    static Colour Sky(Vector2 p)
    {
        var water = Water(vista.RayDirection(p));
        return new(water.X, water.Y, water.Z);
    }

    /// <summary>Returns how bright the net of light is that the waves cast on the ground, from 0 to 1.</summary>
    static float Caustics(Vector2 p)
    {
        p *= 3.1f;
        float a = MathF.Sin(p.X + 1.3f * MathF.Sin(p.Y * 0.9f + 0.7f));
        float b = MathF.Sin(p.Y * 1.2f + 1.4f * MathF.Sin(p.X * 0.8f));
        return MathF.Pow(1 - MathF.Min(MathF.Abs(a), MathF.Abs(b)), 5);
    }

    /// <summary>Returns the colour of the water in a direction: bright above, dark below.</summary>
    static Vector3 Water(Vector3 direction)
    {
        float height = (direction.Y + 0.30f) / 0.42f;
        var water = height > 0.5f
            ? Vector3.Lerp(midWater, shallowWater, SmoothStep(0.5f, 1, height))
            : Vector3.Lerp(deepWater, midWater, SmoothStep(0, 0.5f, height));
        return water * (1 - 0.35f * SmoothStep(0, 0.24f, MathF.Abs(direction.X + 0.03f)));
    }

    // Things in the reef

    /// <summary>Returns the height of the ground: a ledge with sand in front, a higher one behind it, and then the open sea.</summary>
    static float Height(float x, float z)
    {
        // The z position of the step between both ledges
        float edge = 0.55f + 0.16f * MathF.Sin(x * 1.3f + 0.6f) + 0.07f * MathF.Sin(x * 3.1f);
        float step = SmoothStep(0, 0.8f, edge - z);
        float fall = SmoothStep(0, 2.2f, -2.4f + 0.3f * MathF.Sin(x * 1.1f) - z);
        float ripples = 0.016f * MathF.Sin(z * 15 + 1.6f * MathF.Sin(x * 1.8f) + x * 2) + 0.05f * MathF.Sin(x * 1.2f + 1) * MathF.Sin(z * 1.6f);
        return step * 1.05f - fall * 2.6f + ripples;
    }

    /// <summary>Level ground is covered with sand, steep places are bare rock.</summary>
    static Clay Sand() => Solid(0, static p => p.Y - Height(p.X, p.Z), distanceScale: 0.5f).Paint(static (p, _) =>
    {
        const float step = 0.01f;
        float height = Height(p.X, p.Z);
        // How level the ground is: 1 if flat, 0 if vertical.
        float level = step / new Vector3(height - Height(p.X + step, p.Z), step, height - Height(p.X, p.Z + step)).Length();
        float grain = 0.5f + 0.5f * MathF.Sin(p.X * 47 + 9 * MathF.Sin(p.Z * 31)) * MathF.Sin(p.Z * 53);
        var sand = Vector3.Lerp(Colour(0xE8C88C), Colour(0xFFE8B4), grain * 0.6f);
        return Vector3.Lerp(Colour(0x6C6A8C), sand, SmoothStep(0.62f, 0.82f, level));
    });

    static List<VistaObject> AllThings()
    {
        Clay rock = Reef.Rock(0x6E7298, variant: 1), stone = Reef.Rock(0x7C6A90, variant: 4), hole = Ellipsoid(0.96f, 0.72f, 0.5f, 0x050C22),
            redCoral = Reef.StaghornCoral(0xFF5A6E, 0xFFC8B8), yellowCoral = Reef.StaghornCoral(0xFFC03A, 0xFFF0B0, variant: 1),
            fanCoral = Reef.FanCoral(0x9A5CF0, 0xE8B8FF),
            sponges = Reef.Sponges(0xFF9A3C, 0xA84818), brainCoral = Reef.BrainCoral(0x5CD0A0, 0x1E7A78), pinkAnemone = Reef.Anemone(0xFF7AB0, 0xFFE4F0),
            icyAnemone = Reef.Anemone(0x1E7C9C, 0x8CFFF4, glows: true), rosyAnemone = Reef.Anemone(0x7A2C78, 0xFF9CD8, glows: true),
            kelp = Reef.Kelp(0x3CB070, sway: 1), darkKelp = Reef.Kelp(0x2A8C6A, sway: -1);
        return
        [
            // Far away
            new(Reef.Wreck(), new(1, 2.35f, -8), 3.3f, new Vector3(6, -24, 9)),
            new(rock, new(2.6f, -0.5f, -7.6f), 2.1f),
            new(stone, new(0, -0.9f, -7.2f), 2, new Vector3(0, 60, 0)),
            new(rock, new(-2.6f, -1.5f, -6.6f), 2, new Vector3(0, 150, 20)),
            new(fanCoral, new(-2.3f, 1.1f, -6.4f), 1.1f), new(yellowCoral, new(-1.5f, 0.75f, -6), 0.7f), new(sponges, new(-3.1f, 0.8f, -6), 0.8f),

            // Behind the upper ledge and on its edge
            PlaceOnGround(rock, -2.75f, -1.6f, 0.9f, 40), PlaceOnGround(stone, 2.85f, -1.7f, 0.95f, 100),
            PlaceOnGround(fanCoral, 2.45f, -1.2f, 0.8f, 20), PlaceOnGround(sponges, -2.4f, -0.9f, 0.55f),
            PlaceOnGround(kelp, -2.7f, -1.9f, 1.7f, 10), PlaceOnGround(darkKelp, -2.2f, -2.1f, 1.35f, 60),
            PlaceOnGround(kelp, 2.9f, -2.3f, 1.5f, 120), PlaceOnGround(yellowCoral, -1.62f, -1.9f, 0.5f),
            PlaceOnGround(brainCoral, 1.7f, -1.7f, 0.34f), PlaceOnGround(brainCoral, 0.34f, 0.12f, 0.2f),
            PlaceOnGround(redCoral, -0.22f, 0.16f, 0.3f, 40), PlaceOnGround(pinkAnemone, 0.04f, 0.3f, 0.17f),
            PlaceOnGround(sponges, 2.2f, 0.1f, 0.3f, 20), PlaceOnGround(yellowCoral, -2.15f, 0.2f, 0.32f), PlaceOnGround(stone, 0.62f, 0.2f, 0.16f),

            // In the face of the rock, around a hole with a pair of eyes
            .. Enumerable.Range(0, 13).Select(i => new VistaObject(i % 2 == 0 ? rock : stone,
                new(-2.7f + i * 0.45f, 0.34f + 0.16f * MathF.Sin(i * 2.3f), 0.42f + 0.12f * MathF.Sin(i * 1.7f)),
                0.4f + 0.1f * MathF.Sin(i * 3.1f), new Vector3(i * 50, i * 80, 0))),
            new(hole, new(0.04f, 0.62f, 0.66f), 0.32f), new(stone, new(-0.3f, 0.56f, 0.78f), 0.15f), new(rock, new(0.38f, 0.58f, 0.78f), 0.16f),
            new(rock, new(-0.14f, 0.86f, 0.74f), 0.16f, new Vector3(0, 70, 30)),
            new(stone, new(0.2f, 0.88f, 0.72f), 0.17f, new Vector3(0, 20, 60)),
            PlaceOnGround(redCoral, -2.1f, 1, 0.5f), PlaceOnGround(pinkAnemone, 0.02f, 1, 0.3f),
            PlaceOnGround(fanCoral, -0.36f, 0.86f, 0.36f, 10), PlaceOnGround(brainCoral, 2.05f, 1.1f, 0.36f),
            PlaceOnGround(sponges, 2.4f, 1.2f, 0.45f, 50), PlaceOnGround(yellowCoral, 0.42f, 0.9f, 0.36f, 90), PlaceOnGround(sponges, -1.6f, 0.9f, 0.3f, 20),

            // In front
            PlaceOnGround(rock, -2.45f, 2.9f, 0.7f, 10), PlaceOnGround(redCoral, 2.3f, 3.2f, 0.62f, 50),
            PlaceOnGround(stone, 2.6f, 3.7f, 0.5f), PlaceOnGround(fanCoral, -2.2f, 3.6f, 0.7f, 30),

            // The gardens at the sides
            PlaceOnGround(kelp, -4.1f, -2, 1.5f, 40), PlaceOnGround(rock, -5.2f, -1.9f, 1, 70),
            PlaceOnGround(fanCoral, -4.6f, -0.9f, 0.75f, 10), PlaceOnGround(yellowCoral, -5.9f, -0.9f, 0.6f, 50), PlaceOnGround(darkKelp, -6.5f, -2, 1.4f),
            PlaceOnGround(redCoral, -7, -1.4f, 0.8f, 100), PlaceOnGround(stone, -8.2f, -1.6f, 0.9f),
            PlaceOnGround(sponges, -4.3f, 1.1f, 0.45f), PlaceOnGround(brainCoral, -5.2f, 1.05f, 0.4f), PlaceOnGround(redCoral, -6.1f, 1.2f, 0.6f, 20),
            PlaceOnGround(rock, -7.2f, 1.3f, 0.55f, 110), PlaceOnGround(pinkAnemone, -6.6f, 1.9f, 0.26f), PlaceOnGround(fanCoral, -8.1f, 1.5f, 0.7f, 60),
            PlaceOnGround(sponges, 4.2f, -1.5f, 0.7f, 30), PlaceOnGround(stone, 5.3f, -1.8f, 1, 140), PlaceOnGround(redCoral, 5.8f, -0.9f, 0.65f, 70),
            PlaceOnGround(kelp, 6.7f, -2, 1.6f, 80), PlaceOnGround(fanCoral, 7.1f, -1.2f, 0.8f, 20), PlaceOnGround(darkKelp, 8.3f, -1.9f, 1.3f, 30),
            PlaceOnGround(yellowCoral, 4.4f, 1.1f, 0.5f, 60), PlaceOnGround(rock, 5.4f, 1.1f, 0.5f, 20), PlaceOnGround(pinkAnemone, 5, 1.6f, 0.28f),
            PlaceOnGround(fanCoral, 6.4f, 1.2f, 0.6f, 90), PlaceOnGround(brainCoral, 7.3f, 1.2f, 0.44f), PlaceOnGround(redCoral, 8.1f, 1.6f, 0.6f),
            .. glowingAnemones.Select(anemone => PlaceOnGround(anemone.IsWarm ? rosyAnemone : icyAnemone, anemone.X, anemone.Z, anemone.Size, anemone.X * 90)),
        ];

        // Most things reach deeper than 0.82 below their centre, so they sink slightly into the ground.
        static VistaObject PlaceOnGround(Clay clay, float x, float z, float size, float turn = 0) =>
            new(clay, new(x, Height(x, z) + size * 0.82f, z), size, turn);
    }
}
