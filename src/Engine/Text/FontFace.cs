using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Tumbletray.Engine;

/// <summary>One opened font. Never changes after it was made, so all threads may use it.</summary>
sealed class FontFace
{
    readonly Font shaper;
    readonly float unit, ownSwelling;

    /// <param name="typeface">The font; it lives as long as the program.</param>
    /// <param name="weight">The weight wanted; a lighter font makes up for the rest by swelling.</param>
    public FontFace(SKTypeface typeface, TextWeight weight)
    {
        Typeface = typeface;
        using var blob = typeface.OpenStream(out int index).ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        unit = 1f / face.UnitsPerEm;
        HasColours = face.HasColorPng || face.HasColorLayers || face.HasColorSvg;
        shaper = new(face);
        shaper.SetFunctionsOpenType();
        int missing = (int)weight - typeface.FontWeight;
        ownSwelling = Has('語') ? -0.008f : Math.Max(missing, 0) * 0.00004f;
    }

    public SKTypeface Typeface { get; }

    /// <summary>
    /// How far its letters must grow on every side to look as heavy as the game's own font with this swelling. Chinese
    /// characters grow less, or their many strokes would run together.
    /// </summary>
    public float Swollen(float swelling) => MathF.Max(swelling + ownSwelling, 0);

    /// <summary>Its glyphs are little pictures, which take no outline.</summary>
    public bool HasColours { get; }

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
