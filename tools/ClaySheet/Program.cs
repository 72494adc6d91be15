using SkiaSharp;

namespace Tumbletray.Tools;

/// <summary>
/// Draws clay models onto one picture, each from several sides and once as small as it gets on the board:
/// <c>dotnet run --project tools/ClaySheet -- out/sheet.png [name ...]</c>
/// </summary>
static class Program
{
    const int Large = 200, Small = 90, Label = 26, Gap = 10;

    static readonly Vector3[] Sides =
    [
        new(18, -28, 0),   // front, three-quarter
        new(18, 152, 0),   // back
        new(90, 0, 0),     // top
        new(-35, 20, 100), // lying as it may on the board
    ];

    static int Main(string[] arguments)
    {
        if (arguments.Length == 0)
        {
            Console.Error.WriteLine("usage: ClaySheet picture.png [model ...]");
            return 1;
        }
        var models = ClayModels.All.Concat(ClayIcons.All).ToDictionary();
        var names = arguments.Length > 1 ? arguments[1..] : [.. models.Keys.Order(StringComparer.Ordinal)];
        if (names.FirstOrDefault(name => !models.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"no model is called \"{unknown}\"");
            return 1;
        }

        int columns = names.Length < 4 ? 1 : names.Length < 24 ? 2 : 3, rows = (names.Length + columns - 1) / columns;
        int width = Sides.Length * Large + Small + Gap, height = Large + Label;
        using var surface = SKSurface.Create(new SKImageInfo(columns * width, rows * height));
        surface.Canvas.Clear(new SKColor(0x8F, 0xB4, 0xFF));
        using var font = new SKFont(SKTypeface.FromStream(typeof(Program).Assembly.GetManifestResourceStream("Label.ttf")), 18);
        using var ink = new SKPaint { Color = new SKColor(0x20, 0x2C, 0x50), IsAntialias = true };

        for (int i = 0; i < names.Length; i++)
        {
            int left = i % columns * width, top = i / columns * height;
            var model = models[names[i]];
            for (int side = 0; side < Sides.Length; side++)
                Put(surface.Canvas, model, Large, Sides[side], left + side * Large, top);
            Put(surface.Canvas, model, Small, Sides[0], left + Sides.Length * Large, top + (Large - Small) / 2);
            surface.Canvas.DrawText(names[i], left + Gap, top + Large + 18, SKTextAlign.Left, font, ink);
        }

        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(arguments[0]))!);
        using var file = File.Create(arguments[0]);
        surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90).SaveTo(file);
        return 0;
    }

    static void Put(SKCanvas canvas, Clay model, int size, Vector3 turn, int x, int y)
    {
        var layout = new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var picture = SKImage.FromPixelCopy(layout, ClayPortrait.Draw(model, size, turn).Pixels);
        canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
    }
}
