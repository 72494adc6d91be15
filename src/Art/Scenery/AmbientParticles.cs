/*
 * Holds ready-made particle settings that differ mainly in sprite, colours, size and speed.
 * Falling and Rising fill in what their kinds have in common, while Twinkle and Motes are written
 * out in full. Static fields are initialised from top to bottom, so the emitter size, the leaf and
 * the fade must stay above the settings that read them.
 */
namespace Tumbletray.Art;

/// <summary>Particles that fall, rise or twinkle all over a page.</summary>
public static class AmbientParticles
{
    /// <summary>The area in which particles start, a little wider than the page.</summary>
    static readonly Vector2 emitterSize = new(1200, 2300);

    /// <summary>
    /// Leaves and Petals share this shape. It is painted white, so that their colours alone decide
    /// how it looks.
    /// </summary>
    static readonly Sprite leaf = Sprite.Painted("drifting leaf", new(36, 56), static p =>
    {
        const float halfWidth = 18, halfLength = 28;
        float edgeX = halfWidth * (1 - p.Y * p.Y / (halfLength * halfLength));
        // The outline is a parabola that is widest in the middle and closes at both tips: at Y =
        // 14 the edge is at 18 * (1 - 196 / 784) = 13.5. Clamping the distance to it softens the
        // last unit, so X = 13 gets half the opacity.
        return Colour.White.Fade(Math.Clamp(edgeX - MathF.Abs(p.X), 0, 1));
    });

    /// <summary>
    /// Clear at both ends, so that particles don't pop in or out. Motes, Falling and Rising all use
    /// it, and a change here affects them all.
    /// </summary>
    static readonly Colour[] fadeInAndOut = [Colour.Clear, Colour.White, Colour.White, Colour.White, Colour.Clear];

    public static readonly ParticleSettings
        Twinkle = new()
        {
            Sprites = [EffectSprites.Spark], Size = (0.25f, 0.8f),
            TintOverLifetime = [Colour.Clear, Colour.White, Colour.Clear], SizeOverLifetime = [0.4f, 1, 0.4f],
            EmitterSize = emitterSize, Rate = 9, Burst = 14, Loops = true, Lifetime = (1.2f, 3.4f),
        },
        Motes = new()
        {
            Sprites = [EffectSprites.Glow], Colours = [0xFFF3B0], TintOverLifetime = fadeInAndOut, Size = (0.1f, 0.3f),
            EmitterSize = emitterSize, Rate = 4, Burst = 14, Loops = true, Lifetime = (4, 9), Speed = (8, 30), Direction = 90, Spread = 140,
        },
        Snow = Falling(EffectSprites.Disc, [0xFFFFFF], size: (0.3f, 0.9f), speed: (90, 170), flutter: 0),
        Leaves = Falling(leaf, [0xFF8A3D, 0xF2653C, 0xFFC04A], (0.7f, 1.2f), (110, 190), 0.2f),
        Petals = Falling(leaf, [0xFFB0D4, 0xFFD8EA, 0xFFFFFF], (0.5f, 0.8f), (90, 150), 0.22f),
        Confetti = Falling(EffectSprites.Paper, [0xF5333F, 0xFFC92E, 0x2F8BFF, 0x3CC45C, 0xFF7AB8], (0.8f, 1.3f), (150, 260), 0.7f),
        Bubbles = Rising(EffectSprites.Ring, [0xD8F8FF], size: (0.1f, 0.36f), speed: (90, 200)),
        Embers = Rising(EffectSprites.Glow, [0xFFB03A, 0xFF6A2A], (0.1f, 0.26f), (120, 260));

    /// <summary>Particles that appear all over the page and sink slowly. They fade after five to ten seconds.</summary>
    static ParticleSettings Falling(Sprite sprite, Colour[] colours, (float, float) size, (float, float) speed, float flutter) => new()
    {
        Sprites = [sprite], Colours = colours, TintOverLifetime = fadeInAndOut, Size = size, Speed = speed, Flutter = flutter,
        Rotation = (0, 360), Spin = (-40, 40),
        EmitterSize = emitterSize, Direction = -80, Spread = 30, Rate = 3, Burst = 22, Loops = true, Lifetime = (5, 10),
    };

    /// <summary>
    /// Unlike Falling, this sets no flutter, rotation or spin, and its direction of 90 has no
    /// sideways lean.
    /// </summary>
    static ParticleSettings Rising(Sprite sprite, Colour[] colours, (float, float) size, (float, float) speed) => new()
    {
        Sprites = [sprite], Colours = colours, TintOverLifetime = fadeInAndOut, Size = size, Speed = speed,
        EmitterSize = emitterSize, Direction = 90, Spread = 24, Rate = 4, Burst = 18, Loops = true, Lifetime = (4, 8),
    };
}
