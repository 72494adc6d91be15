namespace Tumbletray.Engine;

/// <summary>Pixels, row by row from the top, red green blue alpha, colours multiplied by alpha.</summary>
public sealed record Picture(int Width, int Height, byte[] Pixels);

/// <summary>
/// A flat picture with a size in interface units. Its pixels are drawn when it is first seen, for the pixels that one
/// unit covers on this screen, and again when that changes: it is always crisp. Headless play never draws any.
/// </summary>
public sealed class Sprite(string name, Vector2 size, Func<float, Picture> draw)
{
    public string Name => name;

    /// <summary>Its natural size.</summary>
    public Vector2 Size => size;

    /// <summary>What keeps its size at the four sides when the sprite is stretched as nine pieces.</summary>
    public Inset Border { get; init; }

    /// <summary>How far shadow and glow reach beyond the shape; the picture covers size plus this.</summary>
    public Inset Bleed { get; init; }

    internal Picture Draw(float pixelsPerUnit) => draw(pixelsPerUnit);

    public override string ToString() => name;
}
