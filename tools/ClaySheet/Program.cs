/*
 * Renders clay models or icons to PNG files from the command line. Main either passes "photos" on
 * to SaveEachModel, which writes one file per name, or lays all the names out in a grid on a
 * single sheet. Each grid cell holds one row of shots, taken from OnBoard or InInterface, with the
 * name below. Both ways return 0 on success and 1 with a message for an unknown name.
 */
using SkiaSharp;

namespace Tumbletray.Tools;

/// <summary>
/// Draws clay models from several sides, or icons in several sizes, into one picture: <c>dotnet run --project tools/ClaySheet --
/// out/sheet.png [icons] [name ...]</c> With "photos", it draws each one into a picture of its own with a transparent background: <c>dotnet
/// run --project tools/ClaySheet -- photos out/photos robot cake</c>
/// </summary>
static class Program
{
    const int LargeSize = 200, LabelHeight = 26, Gap = 10, PhotoSize = 1024;

    /// <summary>
    /// Turn and size of each shot, from left to right. No size may exceed LargeSize, which sets the
    /// height of a cell.
    /// </summary>
    static readonly (Vector3 Turn, int Size)[] OnBoard =
    [
        (new(18, -28, 0), LargeSize),
        (new(18, 152, 0), LargeSize),   // back
        (new(90, 0, 0), LargeSize),     // top
        (new(-35, 20, 100), LargeSize), // lying on its side, as it may on the board
        (new(18, -28, 0), 90),
    ];

    static readonly (Vector3 Turn, int Size)[] InInterface =
    [
        (ClaySprites.ThreeQuarter, LargeSize),
        (ClaySprites.ThreeQuarter, 100),
        (ClaySprites.ThreeQuarter, 60),
    ];

    static int Main(string[] arguments)
    {
        if (arguments.Length == 0)
        {
            Console.Error.WriteLine("usage: ClaySheet picture.png [icons] [model ...]\n       ClaySheet photos folder [model or icon ...]");
            return 1;
        }
        if (arguments is ["photos", var folder, .. var wanted]) return SaveEachModel(folder, wanted);
        string[] names = arguments[1..];
        bool drawsIcons = names is ["icons", ..];
        if (drawsIcons) names = names[1..];
        var models = drawsIcons ? ClayIcons.All : ClayModels.All;
        var shots = drawsIcons ? InInterface : OnBoard;
        if (names.Length == 0) names = [.. models.Keys.Order(StringComparer.Ordinal)];
        // Checks all the names before anything is drawn, so a misspelt one leaves no sheet behind.
        if (names.FirstOrDefault(name => !models.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"no model is called \"{unknown}\"");
            return 1;
        }

        int width = shots.Sum(shot => shot.Size) + Gap, height = LargeSize + LabelHeight;
        // Picks columns so that the sheet is roughly square but at most 2700 pixels wide. A cell
        // for the board is 900 by 226, so 40 models give a root of 3.17, hence 3 columns, and 42 /
        // 3 = 14 rows.
        int columns = Math.Clamp((int)MathF.Sqrt(names.Length * height / (float)width), 1, 2700 / width), rows = (names.Length + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * width, rows * height));
        surface.Canvas.Clear(new SKColor(0x8F, 0xB4, 0xFF));
        using var font = new SKFont(SKTypeface.FromStream(typeof(Program).Assembly.GetManifestResourceStream("Label.ttf")), 18);
        using var ink = new SKPaint { Color = new SKColor(0x20, 0x2C, 0x50), IsAntialias = true };

        for (int i = 0; i < names.Length; i++)
        {
            int left = i % columns * width, top = i / columns * height;
            // Drawn before the shots, because the loop below moves left along.
            surface.Canvas.DrawText(names[i], left + Gap, top + LargeSize + 18, SKTextAlign.Left, font, ink);
            foreach (var (turn, size) in shots)
            {
                // Centres smaller shots vertically: one of 90 pixels starts 55 below the top of
                // its cell.
                DrawModel(surface.Canvas, models[names[i]], size, turn, left, top + (LargeSize - size) / 2);
                left += size;
            }
        }

        // The full path is needed because a bare file name has no folder part.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(arguments[0]))!);
        using var file = File.Create(arguments[0]);
        surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90).SaveTo(file);
        return 0;
    }

    static int SaveEachModel(string folder, string[] names)
    {
        // Ignores case, so a model and an icon whose names differ only in case would make this
        // throw. Without names, only the models are drawn, not the icons.
        var all = ClayModels.All.Concat(ClayIcons.All).ToDictionary(StringComparer.OrdinalIgnoreCase);
        foreach (string name in names.Length > 0 ? names : [.. ClayModels.All.Keys])
        {
            if (!all.TryGetValue(name, out var model))
            {
                // Pictures saved before the unknown name stay on disk.
                Console.Error.WriteLine($"no model is called \"{name}\"");
                return 1;
            }
            string file = Path.Combine(folder, $"{name.ToLowerInvariant()}.png");
            ClayRenderer.Draw(model, PhotoSize, ClaySprites.ThreeQuarter).Save(file);
            Console.WriteLine(file);
        }
        return 0;
    }

    static void DrawModel(SKCanvas canvas, Clay model, int size, Vector3 turn, int x, int y)
    {
        // Must describe the pixels just as ClayRenderer lays them out, or colours and soft edges
        // come out wrong.
        var layout = new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var picture = SKImage.FromPixelCopy(layout, ClayRenderer.Draw(model, size, turn).Pixels);
        canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
    }
}
