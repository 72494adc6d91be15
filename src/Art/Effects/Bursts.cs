namespace Tumbletray.Art;

/// <summary>Recipes for <see cref="Particles"/>.</summary>
public static class Bursts
{
    static readonly Colour[] party = [0xFF5470, 0xFFB62E, 0x5FD35A, 0x3FB5FF, 0xB07BFF, 0xFFE14D];

    /// <summary>Confetti that falls over the whole screen.</summary>
    public static readonly ParticleRecipe Confetti = new()
    {
        Sprites = [Bits.Paper, Bits.Paper, Bits.Ribbon], Colours = party,
        Rate = 60, Seconds = 2.5f, Life = (3, 4.5f), Around = new(1080, 60), FillsWindow = true,
        Speed = (100, 300), Direction = -90, Spread = 60, Gravity = new(0, -260), Drag = 0.5f,
        Size = (0.8f, 1.5f), Turn = (0, 360), Spin = (-180, 180), Flutter = 1.3f, Tints = [Colour.White, Colour.White, Colour.White, Colour.Clear],
    };

    /// <summary>Confetti that is shot up from one point.</summary>
    public static readonly ParticleRecipe Popper = Confetti with
    {
        Burst = 70, Rate = 0, Around = default, FillsWindow = false, Speed = (700, 1900), Direction = 90, Spread = 70, Gravity = new(0, -1100), Drag = 1.2f,
        Life = (1.4f, 2.6f),
    };

    /// <summary>Sparks where three equal things merge.</summary>
    public static readonly ParticleRecipe Merge = new()
    {
        Sprites = [Bits.Star, Bits.Spark, Bits.Disc], Colours = [0xFFE14D, 0xFFF6C9, 0xFFB62E],
        Burst = 26, Life = (0.35f, 0.8f), Speed = (250, 900), Drag = 3.5f, Gravity = new(0, -300),
        Size = (0.5f, 1.2f), Sizes = [0.6f, 1, 0], Turn = (0, 72), Spin = (-240, 240),
    };

    /// <summary>Endless glitter for something precious.</summary>
    public static readonly ParticleRecipe Glitter = new()
    {
        Sprites = [Bits.Spark], Colours = [0xFFFFFF, 0xFFF2B0],
        Rate = 7, Loops = true, Around = new(220, 220), Life = (0.5f, 0.9f), Size = (0.4f, 1), Sizes = [0, 1, 0], Tints = [Colour.White],
        Spin = (30, 90),
    };

    /// <summary>A soft puff where something lands.</summary>
    public static readonly ParticleRecipe Puff = new()
    {
        Sprites = [Bits.Glow], Burst = 12, Life = (0.3f, 0.6f), Speed = (120, 340), Drag = 4, Size = (0.6f, 1.1f), Sizes = [0.5f, 1],
        Tints = [Colour.White.Fade(0.8f), Colour.Clear],
    };

    /// <summary>A splash where something leaves or enters the water.</summary>
    public static readonly ParticleRecipe Splash = new()
    {
        Sprites = [Bits.Disc], Colours = [0xFFFFFF, 0xC8F0FF, 0x8CD4F4], Burst = 34, Life = (0.5f, 0.9f), Around = new(160, 20),
        Speed = (300, 950), Direction = 90, Spread = 60, Gravity = new(0, -1900), Size = (0.3f, 1), Sizes = [1, 0.5f],
    };

    /// <summary>The trail of light behind a flying thing.</summary>
    public static readonly ParticleRecipe Trail = new()
    {
        Sprites = [Bits.Glow, Bits.Glow, Bits.Spark, Bits.Star], Colours = [0xFFF3B8, 0xFFD75A], Rate = 170, Seconds = 5, Trails = true,
        Around = new(46, 46), Life = (0.2f, 0.5f), Speed = (0, 70), Size = (0.35f, 0.8f), Sizes = [1, 0],
        Tints = [Colour.White.Fade(0.85f), Colour.Clear], Spin = (-200, 200),
    };

    /// <summary>Sparks where something new appears.</summary>
    public static readonly ParticleRecipe Rise = new()
    {
        Sprites = [Bits.Spark, Bits.Disc], Colours = [0xFFFFFF, 0xFFE98A], Burst = 14, Life = (0.3f, 0.6f), Speed = (200, 520), Drag = 3,
        Size = (0.3f, 0.8f), Sizes = [1, 0], Tints = [Colour.White],
    };

    /// <summary>Sparks where a flying thing reaches its counter.</summary>
    public static readonly ParticleRecipe Landing = new()
    {
        Sprites = [Bits.Star, Bits.Spark, Bits.Disc], Colours = [0xFFE14D, 0xFFFFFF, 0xFFB62E], Burst = 12,
        Life = (0.25f, 0.5f), Speed = (180, 480), Drag = 4, Size = (0.3f, 0.7f), Sizes = [0.8f, 1, 0], Tints = [Colour.White], Spin = (-240, 240),
    };

    /// <summary>A ring of light that grows.</summary>
    public static readonly ParticleRecipe Wave = new()
    {
        Sprites = [Bits.Ring], Burst = 1, Life = (0.4f, 0.4f), Size = (1.7f, 1.7f), Sizes = [0.15f, 0.75f, 1],
        Tints = [Colour.White, Colour.White.Fade(0.6f), Colour.Clear],
    };

    /// <summary>A flash for the first moment of a burst.</summary>
    public static readonly ParticleRecipe Flash = new()
    {
        Sprites = [Bits.Glow], Burst = 1, Life = (0.22f, 0.22f), Size = (3.4f, 3.4f), Sizes = [0.5f, 1],
        Tints = [Colour.White, new(1, 0.9f, 0.6f, 0)],
    };

    /// <summary>A narrow trail of light behind something fast.</summary>
    public static readonly ParticleRecipe Streak = Trail with
    {
        Sprites = [Bits.Glow], Rate = 260, Around = default, Speed = default, Life = (0.18f, 0.3f), Size = (0.5f, 0.6f),
    };

    /// <summary>Lightning that strikes from far above.</summary>
    public static readonly ParticleRecipe Bolt = new()
    {
        Sprites = [Bits.Bolt], Burst = 1, Rate = 22, Seconds = 0.12f, Life = (0.16f, 0.3f), Turn = (-5, 5), Size = (0.9f, 1.15f),
        Tints = [Colour.White, new(1, 0.97f, 0.7f), new(1, 0.85f, 0.3f, 0)],
    };

    /// <summary>Sparks where lightning strikes.</summary>
    public static readonly ParticleRecipe Sparks = new()
    {
        Sprites = [Bits.Spark, Bits.Disc], Colours = [0xFFFFFF, 0xFFF08A, 0x9FE4FF], Burst = 24,
        Life = (0.25f, 0.6f), Speed = (300, 1100), Drag = 3, Gravity = new(0, -900), Size = (0.25f, 0.8f), Sizes = [1, 0], Tints = [Colour.White],
    };

    /// <summary>Rings that close in on a magnet.</summary>
    public static readonly ParticleRecipe Pull = new()
    {
        Sprites = [Bits.Ring], Colours = [0xFF6B78, 0xBFD9FF], Rate = 8, Seconds = 0.9f, Life = (0.55f, 0.55f), Size = (2.6f, 2.6f),
        Sizes = [1, 0.1f], Tints = [Colour.Clear, Colour.White, Colour.White.Fade(0.3f)],
    };

    /// <summary>Splinters of ice.</summary>
    public static readonly ParticleRecipe Ice = Sparks with
    {
        Sprites = [Bits.Spark, Bits.Star, Bits.Disc], Colours = [0xFFFFFF, 0xBFEBFF, 0x7FD0FF],
        Burst = 44, Life = (0.4f, 1), Speed = (300, 1300), Size = (0.3f, 1.1f),
    };

    /// <summary>The trail of snow behind something cold.</summary>
    public static readonly ParticleRecipe Snow = Trail with
    {
        Sprites = [Bits.Glow, Bits.Spark, Bits.Disc], Colours = [0xFFFFFF, 0xC8EEFF, 0x8FD8FF],
        Gravity = new(0, -240), Life = (0.3f, 0.8f), Size = (0.2f, 0.7f),
    };

    /// <summary>The pieces of a bursting box.</summary>
    public static readonly ParticleRecipe Boards = Sparks with
    {
        Sprites = [Bits.Paper], Colours = [0xF5333F, 0xFFC61C, 0xC92233], Burst = 34, Life = (0.6f, 1.1f), Speed = (500, 1500), Gravity = new(0, -2200),
        Size = (1.6f, 3.4f), Sizes = [1, 1, 0], Turn = (0, 360), Spin = (-700, 700), Flutter = 2,
    };

    /// <summary>The flames of a rocket.</summary>
    public static readonly ParticleRecipe Fire = Trail with
    {
        Sprites = [Bits.Glow, Bits.Glow, Bits.Disc], Colours = [0xFFF2A0, 0xFF9A2E, 0xFF5A3C], Rate = 200, Life = (0.15f, 0.4f), Size = (0.3f, 0.9f),
    };
}
