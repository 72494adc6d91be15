using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Tumbletray.Engine;

/// <summary>An opened font. It never changes, so all threads may use it.</summary>
sealed class FontFace
{
    /// <summary>How far letters have to grow, as a fraction of their size, to look heavier by one unit of font weight.</summary>
    const float ExpansionPerWeight = 0.00004f;

    /// <summary>The expansion of fonts with Chinese characters, whatever their weight. They get less than the style asks for.</summary>
    const float ChineseExpansion = -0.008f;

    readonly Font shaper;
    readonly float unitScale, ownExpansion;

    /// <param name="typeface">The font, which is kept for as long as the program runs.</param>
    /// <param name="weight">The wanted weight. The letters of a lighter font are expanded to match it.</param>
    public FontFace(SKTypeface typeface, TextWeight weight)
    {
        Typeface = typeface;
        using var blob = typeface.OpenStream(out int index).ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        unitScale = 1f / face.UnitsPerEm;
        HasColours = face.HasColorPng || face.HasColorLayers || face.HasColorSvg;
        shaper = new(face);
        shaper.SetFunctionsOpenType();
        int missingWeight = (int)weight - typeface.FontWeight;
        bool isChinese = Has('語');
        ownExpansion = isChinese ? ChineseExpansion : Math.Max(missingWeight, 0) * ExpansionPerWeight;
    }

    public SKTypeface Typeface { get; }

    /// <summary>
    /// Returns how far letters of this font have to grow on every side if those of the game's own font grow by
    /// <paramref name="styleExpansion"/>. Both then look equally heavy. Chinese characters grow less, or their many strokes would run together.
    /// </summary>
    public float ExpansionFor(float styleExpansion) => MathF.Max(styleExpansion + ownExpansion, 0);

    /// <summary>Whether its glyphs are coloured pictures, which get no outline.</summary>
    public bool HasColours { get; }

    public bool Has(int character) => shaper.TryGetNominalGlyph(character, out uint glyph) && glyph != 0;

    /// <summary>Turns the characters of <paramref name="buffer"/> into glyphs.</summary>
    public void Shape(HarfBuzzSharp.Buffer buffer) => shaper.Shape(buffer);

    /// <summary>Converts from the font's own units to fractions of the letter size.</summary>
    public float Scale(int value) => value * unitScale;

    /// <summary>Returns the rectangle that a glyph covers, with y pointing down, in fractions of the letter size.</summary>
    public SKRect InkBounds(ushort glyph) => shaper.TryGetGlyphExtents(glyph, out var ink)
        ? new(Scale(ink.XBearing), -Scale(ink.YBearing), Scale(ink.XBearing + ink.Width), -Scale(ink.YBearing + ink.Height))
        : SKRect.Empty;
}
