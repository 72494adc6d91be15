using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// The real window around a <see cref="Host"/>: shows what its tree looks like, frame by frame. Only one can be open.
/// <see cref="Run"/> plays until the player closes it.
/// </summary>
public sealed class Window : IDisposable
{
    readonly Host host;
    readonly ScreenDrawer drawer;
    readonly WindowInput input;
    readonly FramePace pace;
    readonly Action show;
    ScreenFit fit;

    /// <summary>
    /// Without a size it takes most of the monitor's height. Where no window can be opened, the program says so and ends.
    /// </summary>
    public Window(Host host, string title, (int Width, int Height)? size = null)
    {
        this.host = host;
        RaylibLog.Redirect();
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow;
        // Elsewhere a window's units are pixels anyway.
        if (OperatingSystem.IsMacOS()) flags |= ConfigFlags.HighDpiWindow;
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(size?.Width ?? 540, size?.Height ?? 1080, title);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(180, 360);
        if (size is null) FillMonitor();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        // Only the picture after the first one has the new size.
        Raylib.SwapScreenBuffer();
        nint driver = NativeLibrary.Load("libGL.so.1");
        Gpu.Begin(name => NativeLibrary.GetExport(driver, name));
        drawer = new();
        input = new(host.Input);
        show = Show;
        pace = new(Math.Max(60, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())));
    }

    public ScreenDrawer Drawer => drawer;

    public void Run()
    {
        long last = Stopwatch.GetTimestamp();
        while (!Raylib.WindowShouldClose())
        {
            long now = Stopwatch.GetTimestamp();
            Frame((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            pace.Wait();
        }
    }

    /// <summary>What task bars show for it: a small square.</summary>
    public static unsafe void SetIcon(Picture picture)
    {
        // Icons want their colours not multiplied by alpha.
        byte[] pixels = [.. picture.Pixels];
        for (int i = 0; i < pixels.Length; i++)
            if (i % 4 < 3 && pixels[i | 3] is > 0 and var alpha) pixels[i] = (byte)Math.Min(pixels[i] * 255 / alpha, 255);
        fixed (byte* data = pixels)
            Raylib.SetWindowIcon(new Raylib_cs.Image { Data = data, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }

    /// <summary>Moves the game on by some seconds and shows it.</summary>
    public void Frame(float seconds)
    {
        Raylib.PollInputEvents();
        int width = Raylib.GetRenderWidth(), height = Raylib.GetRenderHeight();
        bool visible = width > 0 && height > 0 && !Raylib.IsWindowMinimized();
        fit = ScreenFit.In(width, height);
        if (visible) host.Screen.Size = new(ScreenFit.UnitsWide, fit.UnitsHigh);
        input.Pass(fit);
        host.Frame(seconds, visible ? show : null);
    }

    void Show()
    {
        if (!drawer.Prepare(host, fit)) return;
        drawer.Compose(fit);
        Raylib.SwapScreenBuffer();
    }

    /// <summary>What the window shows at the moment.</summary>
    /// <param name="carefully">Draws moving things as well as still ones, also on machines that do less while they move.</param>
    public unsafe Picture Capture(bool carefully = true)
    {
        int width = Raylib.GetRenderWidth(), height = Raylib.GetRenderHeight();
        byte[] upward = new byte[width * height * 4], pixels = new byte[upward.Length];
        drawer.Prepare(host, fit, carefully);
        drawer.Compose(fit);
        fixed (byte* data = upward) Gl.ReadPixels(0, 0, (uint)width, (uint)height, Rgba, UnsignedByte, data);
        for (int y = 0; y < height; y++) upward.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        return new(width, height, pixels);
    }

    static void FillMonitor()
    {
        int monitor = Raylib.GetCurrentMonitor();
        int width = Raylib.GetMonitorWidth(monitor), height = Raylib.GetMonitorHeight(monitor);
        if (width <= 0 || height <= 0) return;
        int tall = Math.Min(height * 85 / 100, width * 2);
        Raylib.SetWindowSize(tall / 2, tall);
        Raylib.SetWindowPosition((width - tall / 2) / 2, (height - tall) / 2);
    }

    public void Dispose()
    {
        drawer.Dispose();
        Raylib.CloseWindow();
    }
}
