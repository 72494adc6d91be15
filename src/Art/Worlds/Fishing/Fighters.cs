using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Everything that bites, seen large while it fights. Each fish has three moods, which are part of its name: "fighter_oldwhiskers_fierce".
/// The great fish of each water have builds of their own; those of all others are derived from <see cref="Fishes"/>. They look best when
/// turned about 30 degrees to the right. For the left, mirror the picture.
/// </summary>
static class Fighters
{
    enum Mood { Tired, Lively, Fierce }

    /// <summary>
    /// The build of a fish. Length and thickness are relative to an ordinary one. The face looks at the viewer, and the tail is behind it.
    /// </summary>
    readonly record struct FighterBuild(float Length, float Thickness, uint Back, uint Belly, uint Fins)
    {
        public uint MarkColour { get; init; }

        public Func<Vector3, bool>? IsMarked { get; init; }

        /// <summary>The colour of the brows. Null for fish without any.</summary>
        public uint? Brows { get; init; }

        /// <summary>Creates a special nose or what grows beside it, such as a moustache. Null for fish without either.</summary>
        public Func<Clay>? Nose { get; init; }

        /// <summary>How far the nose sticks out beyond the lips.</summary>
        public float NoseLength { get; init; }

        /// <summary>The height of the fin on the back.</summary>
        public float FinHeight { get; init; } = 0.34f;
    }

    static readonly Dictionary<string, FighterBuild> greatFish = new()
    {
        ["oldwhiskers"] = new(Length: 1, Thickness: 1.06f, Back: 0x7A5B9C, Belly: 0xFFE3B4, Fins: 0xFF8A3C)
        {
            MarkColour = 0x67498A, IsMarked = static p => IsSpot(p, frequency: 9, density: 0.5f), Nose = Moustache, Brows = 0xFFFFFF,
        },
        ["moonkoi"] = new(1, 0.94f, 0xFFFBF4, 0xFFFFFF, 0xFFB29A)
        {
            MarkColour = 0xFF5636, IsMarked = static p => IsSpot(p, 5.2f, 0.22f), Nose = Barbels,
        },
        ["riverpike"] = new(1.12f, 0.78f, 0x5FAE4A, 0xF4F0B8, 0xF27A32)
        {
            MarkColour = 0xC6E86A, IsMarked = static p => IsSpot(p, 13, 0.42f), Nose = Snout, NoseLength = 0.16f, Brows = 0x2F6E34,
        },
        ["ghoststurgeon"] = new(1.08f, 0.84f, 0xBFD0F6, 0xFFFFFF, 0x8C9CE0)
        {
            MarkColour = 0x93A6E6, IsMarked = static p => MathF.Abs(p.X) < 0.05f || MathF.Sin(p.Z * 22) > 0.86f, Nose = Barbels, Brows = 0x7C8CD0,
        },
        ["goldenmarlin"] = new(1.05f, 0.9f, 0xFFB21C, 0xFFF3BE, 0x3B7BE8)
        {
            MarkColour = 0xFF8E12, IsMarked = static p => MathF.Cos(p.Z * 15) > 0.72f, Nose = Sword, NoseLength = 0.22f, Brows = 0xC86A08, FinHeight = 0.62f,
        },
        ["puffer"] = new(0.86f, 1.24f, 0xF5C04A, 0xFFF6DC, 0xE0952A)
        {
            MarkColour = 0xE8A83A, IsMarked = static p => IsSpot(p, 14, 0.4f), FinHeight = 0.14f,
        },
    };

    static IEnumerable<KeyValuePair<string, FighterBuild>> OtherFish =>
        Fishes.Builds.Select(static fish => KeyValuePair.Create(fish.Key["fish_".Length..], FighterBuildOf(fish.Value)))
            .Where(static fish => !greatFish.ContainsKey(fish.Key));

    public static Dictionary<string, Func<Clay>> Recipes => new(
        from fish in OtherFish.Concat(greatFish)
        from mood in Enum.GetValues<Mood>()
        select KeyValuePair.Create($"fighter_{fish.Key}_{mood.ToString().ToLowerInvariant()}", (Func<Clay>)(() => Fish(fish.Value, mood))));

    static FighterBuild FighterBuildOf(Fishes.Build fish) => new(0.72f + fish.HalfLength * 0.5f, 0.6f + fish.HalfHeight,
        fish.Back, fish.Belly, fish.Fins)
    {
        MarkColour = fish.MarkColour, Brows = fish.Fins, FinHeight = 0.16f + fish.HalfHeight * 0.5f,
        Nose = fish.Nose == Fishes.Nose.Whiskers ? Barbels : null,
        IsMarked = fish.Pattern switch
        {
            Fishes.Pattern.Spots => static p => IsSpot(p, 8, 0.34f),
            Fishes.Pattern.Bands => static p => MathF.Cos(p.Z * 12) > 0.66f,
            Fishes.Pattern.Stripes => static p => MathF.Abs(p.Y - 0.1f) < 0.06f,
            _ => null,
        },
    };

    /// <param name="density">From 0 for no spots to 1 for hardly any space between them.</param>
    static bool IsSpot(Vector3 p, float frequency, float density) =>
        MathF.Sin(p.Z * frequency + 1) * MathF.Sin(p.X * frequency * 1.2f + p.Z * 3) > 1 - 1.8f * density;

    /// <summary>Returns the height of the spine. Head and tail are lifted, because the fish wriggles.</summary>
    static float SpineHeight(float z) => 0.42f * (z - 0.06f) * (z - 0.06f);

    static Clay Fish(FighterBuild build, Mood mood)
    {
        ReadOnlySpan<(float Z, float Radius)> spine = [(0.5f, 0.24f), (0.28f, 0.38f), (0.02f, 0.42f), (-0.24f, 0.31f), (-0.48f, 0.17f), (-0.64f, 0.09f)];
        Clay? body = null;
        for (int i = 1; i < spine.Length; i++)
        {
            var (from, to) = (spine[i - 1], spine[i]);
            var part = Rod(SpinePoint(from.Z), SpinePoint(to.Z), from.Radius * build.Thickness, to.Radius * build.Thickness, build.Back);
            body = body is null ? part : body.Blend(part, 0.07f);
        }
        var fish = body!.Stretch(0.86f, 1, 1)
            .Paint((p, back) =>
            {
                bool isBelly = p.Y - SpineHeight(p.Z / build.Length) < -0.07f;
                if (isBelly) return Colour(build.Belly);
                bool isFace = p.Z >= 0.34f;
                return !isFace && build.IsMarked is { } isMarked && isMarked(p) ? Colour(build.MarkColour) : back;
            });

        // Fins: a sail on the back, a forked tail, two at the sides that wave like arms, and two small ones behind them.
        float tailZ = -0.6f * build.Length;
        float armAngle = mood switch { Mood.Tired => -34, Mood.Lively => 6, _ => 30 };
        fish = fish
            .Blend(Fin(0.045f, build.Fins,
                new(-0.12f, 0.2f), new(0, 0.3f + build.FinHeight), new(0.16f, 0.24f + build.FinHeight * 0.8f),
                new(0.3f, 0.26f + build.FinHeight * 0.5f), new(0.42f, 0.12f)), 0.05f)
            .Blend(TailFin(build.Fins).Turn(0, 52, 0).Move(0, SpineHeight(tailZ / build.Length), tailZ), 0.05f)
            .Add(Ellipsoid(0.27f, 0.045f, 0.15f, build.Fins).Move(0.24f, 0, 0).Turn(10, 30, armAngle).Move(0.31f * build.Thickness, -0.12f, 0.12f).MirrorX())
            .Add(Ellipsoid(0.13f, 0.035f, 0.09f, build.Fins).Move(0.1f, 0, 0).Turn(0, 30, -50).Move(0.14f, -0.26f, -0.26f).MirrorX());

        float eyeX = 0.22f * build.Thickness;
        fish = mood switch
        {
            // An open mouth with a tongue
            Mood.Fierce => fish.Cut(Ellipsoid(0.2f, 0.17f, 0.26f, 0x9C1F3E).Move(0, -0.1f, 0.74f), 0.05f)
                .Add(Ellipsoid(0.12f, 0.06f, 0.12f, 0xFF7C92).Move(0, -0.2f, 0.58f)),
            Mood.Lively => fish.Smile(0, 0.02f, 0.26f, 0.024f),
            _ => fish.Add(Ring(0.07f, 0.035f, 0xE88A7A).Turn(90, 0, 0).Move(0, 0, 0.71f)), // a round mouth
        };
        fish = fish.Add(Eye(build.Back, mood).Scale(1.12f).Turn(-8, 32, 0).Move(eyeX, 0.28f, 0.46f).MirrorX());
        if (build.Brows is { } colour)
        {
            int frown = mood switch { Mood.Fierce => 20, Mood.Lively => 0, _ => -18 };
            fish = fish.Add(Rod(new(-0.13f, 0, 0), new(0.11f, 0.02f, -0.02f), 0.055f, 0.04f, colour).Turn(0, 14, frown)
                .Move(eyeX + 0.02f, 0.46f + (mood == Mood.Lively ? 0.05f : 0), 0.57f).MirrorX());
        }
        if (build.Nose is { } nose) fish = fish.Add(nose());
        return fish.Move(0, -0.1f, 0.1f - build.NoseLength).Scale(0.96f);

        Vector3 SpinePoint(float z) => new(0, SpineHeight(z), z * build.Length);
    }

    /// <summary>A fin with this outline, which goes from the front to the back.</summary>
    static Clay Fin(float halfThickness, uint rgb, params Vector2[] outline) => Plate(halfThickness, 0.04f, rgb, outline).Turn(0, 90, 0);

    /// <summary>A tail fin with two round lobes and ribs.</summary>
    static Clay TailFin(uint rgb)
    {
        var ribs = Vector3.Lerp(Colour(rgb), Colour(0x6A2A50), 0.3f);
        return Fin(0.05f, rgb,
                new(-0.08f, 0.07f), new(0.1f, 0.26f), new(0.3f, 0.5f), new(0.46f, 0.55f), new(0.52f, 0.42f), new(0.4f, 0.08f),
                new(0.5f, -0.24f), new(0.44f, -0.4f), new(0.3f, -0.38f), new(0.1f, -0.2f), new(-0.08f, -0.07f))
            .Paint((p, old) => p.Z < -0.12f && MathF.Cos(MathF.Atan2(p.Y, -p.Z) * 17) > 0.8f ? ribs : old);
    }

    static Clay Eye(uint lid, Mood mood)
    {
        // The tilt is in degrees.
        var (lidHeight, tilt) = mood switch { Mood.Fierce => (0.07f, 24f), Mood.Lively => (0.13f, 0f), _ => (0.01f, -14f) };
        return WideEye().Add(Ball(0.178f, lid).Cut(Box(0.4f, 0.4f, 0.4f, 0, lid).Move(0, lidHeight - 0.4f, 0), 0.01f).Turn(0, 0, tilt));
    }

    static Clay Moustache() =>
        Rod(new(0.05f, 0.1f, 0.78f), new(0.26f, 0.1f, 0.74f), 0.075f, 0.1f, 0xFFFFFF)
            .Blend(Rod(new(0.26f, 0.1f, 0.74f), new(0.46f, -0.06f, 0.62f), 0.1f, 0.07f, 0xFFFFFF), 0.05f)
            .Blend(Rod(new(0.46f, -0.06f, 0.62f), new(0.58f, -0.3f, 0.54f), 0.07f, 0.015f, 0xFFFFFF), 0.05f).MirrorX();

    static Clay Barbels() => Tube(0xFFB29A, 0.026f, new(0.1f, 0, 0.66f), new(0.2f, -0.08f, 0.72f), new(0.24f, -0.24f, 0.7f)).MirrorX();

    /// <summary>A pike's upper and lower jaw, with two teeth and the nostrils.</summary>
    static Clay Snout() =>
        Box(0.17f, 0.065f, 0.26f, 0.06f, 0x5FAE4A).Move(0, 0.1f, 0.72f)
            .Add(Box(0.16f, 0.055f, 0.28f, 0.05f, 0xF4F0B8).Move(0, -0.07f, 0.74f))
            .Add(Rod(new(0.12f, -0.02f, 0.94f), new(0.12f, 0.07f, 0.95f), 0.035f, 0.012f, 0xFFFFFF).MirrorX())
            .Add(Ball(0.03f, 0x2F6E34).Move(0.07f, 0.17f, 0.9f).MirrorX());

    static Clay Sword() => Rod(new(0, 0.08f, 0.56f), new(0, 0.24f, 1.06f), 0.09f, 0.018f, 0xFFD75A);
}
