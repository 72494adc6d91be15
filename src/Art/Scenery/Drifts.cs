/*
 * Offers particle recipes as shared static objects, so changing one at run time would affect
 * everything that uses it. Most are made by Falling or Rising, which add the common area, rate and
 * life to the sprite, colours, sizes and speeds passed in. The fields above the recipes must stay
 * there, because static initialisers run in textual order and a recipe made earlier would get a
 * zero area and null tints.
 */
namespace Tumbletray.Art;

/// <summary>Particles that fall, rise or twinkle all over a page.</summary>
public static class Drifts
{
    /// <summary>
    /// The page is 1080 wide, as Camp.Size shows, so the extra 120 lets particles start beyond its
    /// sides.
    /// </summary>
    static readonly Vector2 page = new(1200, 2300);

    /// <summary>
    /// 784 is 28 squared, half the sprite's height, and 18 is half its width, so these numbers must
    /// follow the sprite's size. At Y = 21 the half width is 18 * (1 - 441 / 784), about 7.9.
    /// </summary>
    static readonly Sprite leaf = Sprite.Painted("drifting leaf", new(36, 56),
        p => Colour.White.Fade(Math.Clamp(18 * (1 - p.Y * p.Y / 784) - MathF.Abs(p.X), 0, 1)));

    static readonly Colour[] appearing = [Colour.Clear, Colour.White, Colour.White, Colour.White, Colour.Clear];

    /// <summary>
    /// Twinkle's size peaks together with its opacity, and it sets no speed. The others fade with
    /// the shared tints.
    /// </summary>
    public static readonly ParticleRecipe
        Twinkle = new()
        {
            Sprites = [Bits.Spark], Tints = [Colour.Clear, Colour.White, Colour.Clear], Sizes = [0.4f, 1, 0.4f], Size = (0.25f, 0.8f),
            Around = page, Rate = 9, Burst = 14, Loops = true, Life = (1.2f, 3.4f),
        },
        Motes = new()
        {
            Sprites = [Bits.Glow], Colours = [0xFFF3B0], Tints = appearing, Size = (0.1f, 0.3f),
            Around = page, Rate = 4, Burst = 14, Loops = true, Life = (4, 9), Speed = (8, 30), Direction = 90, Spread = 140,
        },
        Snow = Falling(Bits.Disc, [0xFFFFFF], (0.3f, 0.9f), (90, 170), 0),
        Leaves = Falling(leaf, [0xFF8A3D, 0xF2653C, 0xFFC04A], (0.7f, 1.2f), (110, 190), 0.2f),
        Petals = Falling(leaf, [0xFFB0D4, 0xFFD8EA, 0xFFFFFF], (0.5f, 0.8f), (90, 150), 0.22f),
        Confetti = Falling(Bits.Paper, [0xF5333F, 0xFFC92E, 0x2F8BFF, 0x3CC45C, 0xFF7AB8], (0.8f, 1.3f), (150, 260), 0.7f),
        Bubbles = Rising(Bits.Ring, [0xD8F8FF], (0.1f, 0.36f), (90, 200)),
        Embers = Rising(Bits.Glow, [0xFFB03A, 0xFF6A2A], (0.1f, 0.26f), (120, 260));

    /// <summary>Particles that appear all over the page and sink slowly. They fade after five to ten seconds.</summary>
    static ParticleRecipe Falling(Sprite sprite, Colour[] colours, (float, float) size, (float, float) speed, float flutter) => new()
    {
        Sprites = [sprite], Colours = colours, Tints = appearing, Size = size, Speed = speed, Flutter = flutter, Turn = (0, 360), Spin = (-40, 40),
        Around = page, Direction = -80, Spread = 30, Rate = 3, Burst = 22, Loops = true, Life = (5, 10),
    };

    /// <summary>
    /// Compared with Falling, particles live for 4 to 8 instead of 5 to 10, and a higher rate makes
    /// up for some of that.
    /// </summary>
    static ParticleRecipe Rising(Sprite sprite, Colour[] colours, (float, float) size, (float, float) speed) => new()
    {
        Sprites = [sprite], Colours = colours, Tints = appearing, Size = size, Speed = speed,
        Around = page, Direction = 90, Spread = 24, Rate = 4, Burst = 18, Loops = true, Life = (4, 8),
    };
}
