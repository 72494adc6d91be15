using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using SDL;
using static SDL.SDL3;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// The window that shows a <see cref="Host"/> and plays its sounds. Only one can be open. <see cref="Run"/> plays until the player closes
/// it.
/// </summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>The states in which the window isn't drawn. A hidden window is drawn, so that pictures can be taken of it.</summary>
    const SDL_WindowFlags UndrawnFlags = SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;

    /// <summary>The number of errors that X has reported to this program.</summary>
    static int xErrorCount;

    /// <summary>1 while a window is open, otherwise 0.</summary>
    static int isOpen;

    readonly Host host;
    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    readonly ScreenDrawer drawer;
    readonly WindowInput input;

    /// <summary><see cref="DrawFrame"/> as a delegate. Creating it anew would allocate memory in each frame.</summary>
    readonly Action drawFrame;

    readonly WindowCopier? copier;
    ScreenFit fit, shownFit;

    /// <summary>
    /// Opens the window where the player left it. With a <paramref name="hiddenSize"/> it stays invisible and silent instead, to take
    /// pictures without disturbing anyone at this machine.
    /// </summary>
    /// <exception cref="StartException">This machine can't show the window.</exception>
    public Window(Host host, string title, (int Width, int Height)? hiddenSize = null)
    {
        // With two windows, the window library would crash the process.
        if (Interlocked.Exchange(ref isOpen, 1) == 1) throw new InvalidOperationException("Another window is open in this process.");
        this.host = host;
        window = Open(title, host.Store, hiddenSize);
        if (window is not null) context = SDL_GL_CreateContext(window);
        if (context is null)
        {
            Log.Info("window", SDL_GetError() ?? "");
            SDL_Quit();
            isOpen = 0;
            SystemLibraries.Require("libX11", "libX11.so.6");
            SystemLibraries.Require("libXext", "libXext.so.6");
            SystemLibraries.Require("libGL", "libGL.so.1");
            throw new StartException("The game needs a display that can show OpenGL 3.3, and there is none here.");
        }
        LoadOpenGl(static name => SDL_GL_GetProcAddress(name));
        // Only a visible window waits for the display's next refresh.
        SDL_GL_SetSwapInterval(hiddenSize is null ? 1 : 0);
        // The first frame takes a moment. Until then the window is sky blue instead of black.
        Gl.ClearColor(0.47f, 0.76f, 1, 1);
        Gl.Clear((uint)ColorBufferBit);
        SDL_GL_SwapWindow(window);
        drawer = new();
        copier = WindowCopier.CreateIfSupported();
        input = new(host.Input, window);
        drawFrame = DrawFrame;
        host.TakeScreenshot = () => Capture().Crop(fit.Left, fit.WindowHeight - fit.Bottom - fit.Height, fit.Width, fit.Height);
        if (hiddenSize is null) host.Audio.Open();
    }

    static SDL_Window* Open(string title, PreferenceStore store, (int Width, int Height)? hiddenSize)
    {
        SetSdlHints();
        SDL_SetAppMetadata(title, appversion: (Utf8String)null, appidentifier: title);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) return null;
        IgnoreX11Errors();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        // Models are drawn on targets of their own, so the window needs no depth buffer.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        return hiddenSize is { } size
            ? SDL_CreateWindow(title, size.Width, size.Height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN)
            : SavedWindowBounds.Open(title, store);
    }

    static void SetSdlHints()
    {
        // The screen may turn off while nobody plays, and the desktop keeps its effects.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        // The click that activates the window also counts in the game.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // Text fields themselves show the text that an input method is composing.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // Ctrl+C in a terminal ends the game at once. By default it would count as closing the window, which the game may refuse.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
    }

    /// <summary>
    /// Ignores errors from X11, which would end the game by default. They occur without a working driver, which is reported to the player
    /// elsewhere, and when the window shrinks while a part of a frame is being copied to it. In that case the next frame fits again.
    /// </summary>
    static void IgnoreX11Errors()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libX11.so.6", out nint library)
            && NativeLibrary.TryGetExport(library, "XSetErrorHandler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, nint, int>, nint>)setHandler)(&LogX11Error);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int LogX11Error(nint display, nint error)
    {
        const int maxLogged = 5;
        if (Interlocked.Increment(ref xErrorCount) > maxLogged) return 0;
        // The codes come after four fields of a pointer's size: type, display, resource and serial number.
        byte* codes = (byte*)error + 4 * sizeof(nint);
        Log.Warning("window", $"X error {codes[0]} in request {codes[1]}.{codes[2]}; the game goes on");
        return 0;
    }

    public ScreenDrawer Drawer => drawer;

    /// <summary>Plays until the player or the game closes the window.</summary>
    public void Run()
    {
        const int undrawnFrameMilliseconds = 100;
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        // The refresh rate is 0 if the system doesn't know it.
        int refreshRate = mode is null ? 0 : (int)MathF.Round(mode->refresh_rate);
        var limiter = new FrameLimiter(Math.Max(60, refreshRate));
        long last = Stopwatch.GetTimestamp();
        while (!input.ShouldClose && !host.ShouldClose)
        {
            long now = Stopwatch.GetTimestamp();
            RunFrame((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            // Frees memory, but only while the game is at rest.
            drawer.TidyUp(host.Audio);
            if (ShouldDraw) limiter.Wait();
            else SDL_WaitEventTimeout(null, undrawnFrameMilliseconds);
        }
    }

    bool ShouldDraw => (SDL_GetWindowFlags(window) & UndrawnFlags) == 0;

    /// <summary>Sets the icon for task bars, a small square picture.</summary>
    public void SetIcon(Picture picture)
    {
        // Icons need colours that aren't premultiplied by alpha.
        byte[] pixels = [.. picture.Pixels];
        for (int pixel = 0; pixel < pixels.Length; pixel += 4)
        {
            byte alpha = pixels[pixel + 3];
            if (alpha == 0) continue;
            for (int i = pixel; i < pixel + 3; i++) pixels[i] = (byte)Math.Min(pixels[i] * 255 / alpha, 255);
        }
        fixed (byte* data = pixels)
        {
            var icon = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PIXELFORMAT_RGBA32, (nint)data, picture.Width * 4);
            SDL_SetWindowIcon(window, icon);
            SDL_DestroySurface(icon);
        }
    }

    /// <summary>Advances the game by some seconds and draws it.</summary>
    public void RunFrame(float seconds)
    {
        // Updates the window's size, which is needed to convert the positions of events.
        SDL_PumpEvents();
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        fit = ScreenFit.ForWindow(width, height);
        host.Screen.Size = new(ScreenFit.UnitsWide, fit.UnitsHigh);
        host.WindowUnitsWide = fit.WindowUnitsWide;
        host.PixelsPerUnit = fit.PixelsPerUnit;
        input.PassEvents(fit);
        if (input.HasLostSoundDevice) host.Audio.Reopen();
        host.RunFrame(seconds, ShouldDraw ? drawFrame : null);
        input.UpdateTextInput();
    }

    void DrawFrame()
    {
        bool needsRedraw = input.NeedsRedraw;
        // While only small things move, half the frame rate is enough.
        if (!needsRedraw && drawer.TrySkipFrame()) return;
        bool hasChanged = drawer.Prepare(host, fit);
        if (!needsRedraw && !hasChanged) return;
        if (copier is not null && !needsRedraw && fit == shownFit)
        {
            // The window still shows the last frame, so only the changes are copied to it.
            drawer.ShowChanges(fit, copier);
            return;
        }
        drawer.Show(fit);
        SDL_GL_SwapWindow(window);
        // After the swap, the content of the back buffer is undefined, so the next change has to redraw all of it.
        drawer.MarkWholeWindowStale(fit);
        shownFit = fit;
    }

    /// <summary>Returns a picture of what the window shows.</summary>
    /// <param name="inFullQuality">Whether to draw moving things in full quality too, on machines that otherwise simplify them.</param>
    public Picture Capture(bool inFullQuality = true)
    {
        int width = fit.WindowWidth, height = fit.WindowHeight;
        drawer.Prepare(host, fit, inFullQuality);
        // The window's own buffer may be outdated, so the pixels come from the drawer's copy of the frame.
        drawer.UpdateKeptPicture(fit).Use();
        byte[] bottomUpPixels = new byte[width * height * 4], pixels = new byte[bottomUpPixels.Length];
        fixed (byte* data = bottomUpPixels) Gl.ReadPixels(0, 0, (uint)width, (uint)height, Rgba, UnsignedByte, data);
        for (int y = 0; y < height; y++) bottomUpPixels.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        return new(width, height, pixels);
    }

    /// <summary>
    /// Tells the player why the game can't start or go on, in the terminal and in a message box. Returns when the box has been closed.
    /// </summary>
    /// <param name="english">The same in English, for message boxes that can't show the player's language.</param>
    public static void ShowError(string title, string reason, string english)
    {
        Console.Error.WriteLine(reason);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, CanDisplay(reason) ? reason : english, null);
    }

    /// <summary>
    /// Whether a message box can show the text. On Linux the program Zenity shows message boxes. Without it, some machines cut the text off at
    /// the first letter that English doesn't have.
    /// </summary>
    static bool CanDisplay(string text) => !OperatingSystem.IsLinux() || text.All(char.IsAscii)
        || (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(static folder => File.Exists(Path.Combine(folder, "zenity")));

    public void Dispose()
    {
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_HIDDEN) == 0) SavedWindowBounds.Save(window, host.Store);
        bool isAudioClosed = host.Audio.Close();
        drawer.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        // If the sound server doesn't answer, SDL_Quit would keep waiting for it. The program can end without that call.
        if (isAudioClosed) SDL_Quit();
        isOpen = 0;
    }
}
