using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Tumbletray.Engine;

/// <summary>One opened font. Never changes after it was made, so all threads may use it.</summary>
sealed class FontFace
{
    readonly Font shaper;
    readonly float unit;

    /// <param name="typeface">The font; it lives as long as the program.</param>
    /// <param name="weight">The weight wanted; a lighter font makes up for the rest by <see cref="Swelling"/>.</param>
    public FontFace(SKTypeface typeface, TextWeight weight)
    {
        Typeface = typeface;
        using var blob = typeface.OpenStream(out int index).ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        unit = 1f / face.UnitsPerEm;
        shaper = new(face);
        shaper.SetFunctionsOpenType();
        int missing = weight switch { TextWeight.Black => 900, TextWeight.Bold => 700, _ => 500 } - typeface.FontWeight;
        Swelling = Math.Max(missing, 0) * 0.00006f;
    }

    public SKTypeface Typeface { get; }

    /// <summary>How far its letters must grow on every side to look as heavy as their neighbours.</summary>
    public float Swelling { get; }

    public bool Has(int character) => shaper.TryGetNominalGlyph(character, out uint glyph) && glyph != 0;

    /// <summary>Turns the characters of <paramref name="buffer"/> into glyphs.</summary>
    public void Shape(HarfBuzzSharp.Buffer buffer) => shaper.Shape(buffer);

    /// <summary>From the font's own units to parts of the letter size.</summary>
    public float Scale(int value) => value * unit;

    /// <summary>The rectangle that a glyph fills, y down, in parts of the letter size.</summary>
    public SKRect Ink(ushort glyph) => shaper.TryGetGlyphExtents(glyph, out var ink)
        ? new(Scale(ink.XBearing), -Scale(ink.YBearing), Scale(ink.XBearing + ink.Width), -Scale(ink.YBearing + ink.Height))
        : SKRect.Empty;
}
