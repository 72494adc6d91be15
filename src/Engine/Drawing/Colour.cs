namespace Tumbletray.Engine;

/// <summary>A colour with straight alpha; each component goes from 0 to 1. Integers convert: 0xFF8800 is orange.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    // Clear is a transparent white, so that mixing white with it changes only the alpha.
    public static readonly Colour White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(1, 1, 1, 0);

    public Colour(Vector4 vector) : this(vector.X, vector.Y, vector.Z, vector.W) { }

    public Vector4 Vector => new(R, G, B, A);

    public static implicit operator Colour(int rgb) => new(((rgb >> 16) & 255) / 255f, ((rgb >> 8) & 255) / 255f, (rgb & 255) / 255f);

    public Colour Fade(float alpha) => this with { A = A * alpha };

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Colour Mix(Colour a, Colour b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    /// <summary>The colour as four bytes, in memory in the order red, green, blue, alpha.</summary>
    public uint Packed => ToByte(R) | ToByte(G) << 8 | ToByte(B) << 16 | ToByte(A) << 24;

    static uint ToByte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}

/// <summary>Something whose colours are multiplied by a tint.</summary>
public interface ITinted
{
    Colour Tint { get; set; }
}
