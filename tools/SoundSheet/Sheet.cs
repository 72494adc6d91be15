/*
 * Lays the sounds out in a grid and saves it as a PNG. For each sound, Draw writes a label, draws
 * the waveform as one vertical bar per pixel column, places the bitmap that Spectrum returns below
 * it, and rules the octave lines on top. Draw turns hertz into a height and Spectrum turns a
 * height back into hertz, so both must keep the same logarithmic scale between MinHz and MaxHz, or
 * the red lines no longer fit the picture.
 */
using SkiaSharp;

namespace Tumbletray.Tools;

/// <summary>
/// Draws a cell for each sound, with its waveform above the spectrum from 60 Hz to 16 kHz. Red lines mark the octaves of the note A.
/// </summary>
static class Sheet
{
    const int LabelHeight = 18, WaveHeight = 50, SpectrumHeight = 130, Gap = 8;
    const float MinHz = 60, MaxHz = 16000;

    public static void Draw(string path, IReadOnlyList<SoundMeasurements> sounds)
    {
        // Fewer than six sounds stack in one wide column, others fill rows of six: 13 sounds need
        // (13 + 5) / 6 = 3 rows. An empty list would divide by zero.
        int columns = Math.Min(sounds.Count, sounds.Count < 6 ? 1 : 6), rows = (sounds.Count + columns - 1) / columns;
        int width = columns == 1 ? 1400 : 250, height = LabelHeight + WaveHeight + SpectrumHeight + Gap;
        using var surface = SKSurface.Create(new SKImageInfo(columns * (width + Gap), rows * height));
        surface.Canvas.Clear(new SKColor(0x18, 0x1C, 0x2C));
        using var font = new SKFont(SKTypeface.FromStream(typeof(Sheet).Assembly.GetManifestResourceStream("Label.ttf")), 13);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var wave = new SKPaint { Color = new SKColor(0x7F, 0xD0, 0xFF) };
        using var octave = new SKPaint { Color = new SKColor(0xFF, 0x50, 0x50, 0x60) };

        for (int i = 0; i < sounds.Count; i++)
        {
            var sound = sounds[i];
            int left = i % columns * (width + Gap), top = i / columns * height;
            surface.Canvas.DrawText($"{sound.Name}  {sound.Seconds:0.00} s  {sound.Loudness:0} dB", left + 2, top + 13, SKTextAlign.Left, font, ink);
            float middle = top + LabelHeight + WaveHeight / 2f;
            for (int x = 0; x < width; x++)
            {
                // The product is a long because x times the sample count can exceed an int. At
                // least one sample is read, even if the sound has fewer samples than the cell has
                // pixels.
                int from = (int)((long)x * sound.Wave.Length / width), to = Math.Max(from + 1, (int)((long)(x + 1) * sound.Wave.Length / width));
                // Starting both at 0 makes each bar touch the middle line.
                float low = 0, high = 0;
                for (int sample = from; sample < Math.Min(to, sound.Wave.Length); sample++)
                {
                    low = MathF.Min(low, sound.Wave[sample]);
                    high = MathF.Max(high, sound.Wave[sample]);
                }
                // The extra pixel keeps silence visible as a thin line.
                surface.Canvas.DrawLine(left + x, middle - high * WaveHeight / 2, left + x, middle - low * WaveHeight / 2 + 1, wave);
            }
            using var spectrum = Spectrum(sound, width);
            surface.Canvas.DrawBitmap(spectrum, left, top + LabelHeight + WaveHeight, SKSamplingOptions.Default);
            for (float hz = 110; hz < MaxHz; hz *= 2)
            {
                // MinHz lies at the bottom and MaxHz at the top. 110 Hz is about 11% of the way
                // up, so its line is 116 of 130 pixels down.
                float y = top + LabelHeight + WaveHeight + SpectrumHeight * (1 - MathF.Log(hz / MinHz) / MathF.Log(MaxHz / MinHz));
                surface.Canvas.DrawLine(left, y, left + width, y, octave);
            }
        }
        using var file = File.Create(path);
        surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90).SaveTo(file);
    }

    /// <summary>
    /// The caller has to dispose the bitmap.
    /// </summary>
    static SKBitmap Spectrum(SoundMeasurements sound, int width)
    {
        var picture = new SKBitmap(width, SpectrumHeight);
        for (int x = 0; x < width; x++)
        {
            float[] column = sound.Spectrum[x * sound.Spectrum.Length / width];
            for (int y = 0; y < SpectrumHeight; y++)
            {
                float hz = MinHz * MathF.Pow(MaxHz / MinHz, 1 - (float)y / SpectrumHeight);
                int band = (int)MathF.Round(hz * SoundMeasurements.Window / Tone.SampleRate);
                // Band 0 is never measured and stays at 0, which would show as very loud, so the
                // lowest band used is 1.
                float level = column[Math.Clamp(band, 1, column.Length - 1)];
                // Maps -90 dB to 0 and -15 dB to 1. At -52.5 dB the heat is 0.5, which gives hue
                // 150 and lightness 16.
                float heat = Math.Clamp((level + 90) / 75, 0, 1);
                picture.SetPixel(x, y, SKColor.FromHsl(260 - 220 * heat, 90, heat * heat * 65));
            }
        }
        return picture;
    }
}
