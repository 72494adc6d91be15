namespace Tumbletray.Art;

/// <summary>
/// The settings for all particles of the game, except for those in the background of pages (<see cref="AmbientParticles"/>). Particles fade
/// out by default. Those with <c>TintOverLifetime = [Colour.White]</c> don't, because they shrink.
/// </summary>
public static class ParticleEffects
{
    static readonly Colour[] partyColours = [0xFF5470, 0xFFB62E, 0x5FD35A, 0x3FB5FF, 0xB07BFF, 0xFFE14D];

    /// <summary>Confetti that falls over the whole screen.</summary>
    public static readonly ParticleSettings Confetti = new()
    {
        Sprites = [EffectSprites.Paper, EffectSprites.Paper, EffectSprites.Ribbon], Colours = partyColours,
        Rate = 60, Duration = 2.5f, Lifetime = (3, 4.5f), EmitterSize = new(1080, 60), FillsWindow = true,
        Speed = (100, 300), Direction = -90, Spread = 60, Gravity = new(0, -260), Drag = 0.5f,
        Size = (0.8f, 1.5f), Rotation = (0, 360), Spin = (-180, 180), Flutter = 1.3f,
        TintOverLifetime = [Colour.White, Colour.White, Colour.White, Colour.Clear],
    };

    /// <summary>Confetti that is shot up from one point.</summary>
    public static readonly ParticleSettings Popper = Confetti with
    {
        Burst = 70, Rate = 0, EmitterSize = default, FillsWindow = false, Speed = (700, 1900), Direction = 90, Spread = 70, Gravity = new(0, -1100), Drag = 1.2f,
        Lifetime = (1.4f, 2.6f),
    };

    /// <summary>Sparks where three equal things merge.</summary>
    public static readonly ParticleSettings Merge = new()
    {
        Sprites = [EffectSprites.Star, EffectSprites.Spark, EffectSprites.Disc], Colours = [0xFFE14D, 0xFFF6C9, 0xFFB62E],
        Burst = 26, Lifetime = (0.35f, 0.8f), Speed = (250, 900), Drag = 3.5f, Gravity = new(0, -300),
        Size = (0.5f, 1.2f), SizeOverLifetime = [0.6f, 1, 0], Rotation = (0, 72), Spin = (-240, 240),
    };

    /// <summary>Endless glitter for something precious.</summary>
    public static readonly ParticleSettings Glitter = new()
    {
        Sprites = [EffectSprites.Spark], Colours = [0xFFFFFF, 0xFFF2B0],
        Rate = 7, Loops = true, EmitterSize = new(220, 220), Lifetime = (0.5f, 0.9f),
        Size = (0.4f, 1), SizeOverLifetime = [0, 1, 0], TintOverLifetime = [Colour.White], Spin = (30, 90),
    };

    /// <summary>A soft puff where something lands.</summary>
    public static readonly ParticleSettings Puff = new()
    {
        Sprites = [EffectSprites.Glow], Burst = 12, Lifetime = (0.3f, 0.6f), Speed = (120, 340), Drag = 4, Size = (0.6f, 1.1f), SizeOverLifetime = [0.5f, 1],
        TintOverLifetime = [Colour.White.Fade(0.8f), Colour.Clear],
    };

    /// <summary>A splash where something leaves or enters the water.</summary>
    public static readonly ParticleSettings Splash = new()
    {
        Sprites = [EffectSprites.Disc], Colours = [0xFFFFFF, 0xC8F0FF, 0x8CD4F4], Burst = 34, Lifetime = (0.5f, 0.9f), EmitterSize = new(160, 20),
        Speed = (300, 950), Direction = 90, Spread = 60, Gravity = new(0, -1900), Size = (0.3f, 1), SizeOverLifetime = [1, 0.5f],
    };

    /// <summary>The trail of light behind a flying thing.</summary>
    public static readonly ParticleSettings Trail = new()
    {
        Sprites = [EffectSprites.Glow, EffectSprites.Glow, EffectSprites.Spark, EffectSprites.Star], Colours = [0xFFF3B8, 0xFFD75A],
        Rate = 170, Duration = 5, StaysBehind = true,
        EmitterSize = new(46, 46), Lifetime = (0.2f, 0.5f), Speed = (0, 70), Size = (0.35f, 0.8f), SizeOverLifetime = [1, 0],
        TintOverLifetime = [Colour.White.Fade(0.85f), Colour.Clear], Spin = (-200, 200),
    };

    /// <summary>Sparks where something new appears.</summary>
    public static readonly ParticleSettings Appearance = new()
    {
        Sprites = [EffectSprites.Spark, EffectSprites.Disc], Colours = [0xFFFFFF, 0xFFE98A], Burst = 14, Lifetime = (0.3f, 0.6f), Speed = (200, 520), Drag = 3,
        Size = (0.3f, 0.8f), SizeOverLifetime = [1, 0], TintOverLifetime = [Colour.White],
    };

    /// <summary>Sparks where a flying thing reaches its counter.</summary>
    public static readonly ParticleSettings Landing = new()
    {
        Sprites = [EffectSprites.Star, EffectSprites.Spark, EffectSprites.Disc], Colours = [0xFFE14D, 0xFFFFFF, 0xFFB62E], Burst = 12,
        Lifetime = (0.25f, 0.5f), Speed = (180, 480), Drag = 4,
        Size = (0.3f, 0.7f), SizeOverLifetime = [0.8f, 1, 0], TintOverLifetime = [Colour.White], Spin = (-240, 240),
    };

    /// <summary>A ring of light that grows.</summary>
    public static readonly ParticleSettings Wave = new()
    {
        Sprites = [EffectSprites.Ring], Burst = 1, Lifetime = (0.4f, 0.4f), Size = (1.7f, 1.7f), SizeOverLifetime = [0.15f, 0.75f, 1],
        TintOverLifetime = [Colour.White, Colour.White.Fade(0.6f), Colour.Clear],
    };

    /// <summary>A flash for the first moment of a burst.</summary>
    public static readonly ParticleSettings Flash = new()
    {
        Sprites = [EffectSprites.Glow], Burst = 1, Lifetime = (0.22f, 0.22f), Size = (3.4f, 3.4f), SizeOverLifetime = [0.5f, 1],
        TintOverLifetime = [Colour.White, new(1, 0.9f, 0.6f, 0)],
    };

    /// <summary>A narrow trail of light behind something fast.</summary>
    public static readonly ParticleSettings Streak = Trail with
    {
        Sprites = [EffectSprites.Glow], Rate = 260, EmitterSize = default, Speed = default, Lifetime = (0.18f, 0.3f), Size = (0.5f, 0.6f),
    };

    /// <summary>Lightning that strikes from far above.</summary>
    public static readonly ParticleSettings Bolt = new()
    {
        Sprites = [EffectSprites.Bolt], Burst = 1, Rate = 22, Duration = 0.12f, Lifetime = (0.16f, 0.3f), Rotation = (-5, 5), Size = (0.9f, 1.15f),
        TintOverLifetime = [Colour.White, new(1, 0.97f, 0.7f), new(1, 0.85f, 0.3f, 0)],
    };

    /// <summary>Sparks where lightning strikes.</summary>
    public static readonly ParticleSettings Sparks = new()
    {
        Sprites = [EffectSprites.Spark, EffectSprites.Disc], Colours = [0xFFFFFF, 0xFFF08A, 0x9FE4FF], Burst = 24,
        Lifetime = (0.25f, 0.6f), Speed = (300, 1100), Drag = 3, Gravity = new(0, -900),
        Size = (0.25f, 0.8f), SizeOverLifetime = [1, 0], TintOverLifetime = [Colour.White],
    };

    /// <summary>Rings that close in on a magnet.</summary>
    public static readonly ParticleSettings Pull = new()
    {
        Sprites = [EffectSprites.Ring], Colours = [0xFF6B78, 0xBFD9FF], Rate = 8, Duration = 0.9f, Lifetime = (0.55f, 0.55f), Size = (2.6f, 2.6f),
        SizeOverLifetime = [1, 0.1f], TintOverLifetime = [Colour.Clear, Colour.White, Colour.White.Fade(0.3f)],
    };

    /// <summary>Splinters of ice.</summary>
    public static readonly ParticleSettings Ice = Sparks with
    {
        Sprites = [EffectSprites.Spark, EffectSprites.Star, EffectSprites.Disc], Colours = [0xFFFFFF, 0xBFEBFF, 0x7FD0FF],
        Burst = 44, Lifetime = (0.4f, 1), Speed = (300, 1300), Size = (0.3f, 1.1f),
    };

    /// <summary>The trail of snow behind something cold.</summary>
    public static readonly ParticleSettings Snow = Trail with
    {
        Sprites = [EffectSprites.Glow, EffectSprites.Spark, EffectSprites.Disc], Colours = [0xFFFFFF, 0xC8EEFF, 0x8FD8FF],
        Gravity = new(0, -240), Lifetime = (0.3f, 0.8f), Size = (0.2f, 0.7f),
    };

    /// <summary>The pieces of a bursting box.</summary>
    public static readonly ParticleSettings Boards = Sparks with
    {
        Sprites = [EffectSprites.Paper], Colours = [0xF5333F, 0xFFC61C, 0xC92233], Burst = 34,
        Lifetime = (0.6f, 1.1f), Speed = (500, 1500), Gravity = new(0, -2200),
        Size = (1.6f, 3.4f), SizeOverLifetime = [1, 1, 0], Rotation = (0, 360), Spin = (-700, 700), Flutter = 2,
    };

    /// <summary>The flames of a rocket.</summary>
    public static readonly ParticleSettings Fire = Trail with
    {
        Sprites = [EffectSprites.Glow, EffectSprites.Glow, EffectSprites.Disc], Colours = [0xFFF2A0, 0xFF9A2E, 0xFF5A3C],
        Rate = 200, Lifetime = (0.15f, 0.4f), Size = (0.3f, 0.9f),
    };
}
