using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>Opens the player's window as it was left. The first time, it takes most of the monitor's height.</summary>
static unsafe class SavedWindowBounds
{
    const string Key = "Window";

    /// <summary>The flags of a window that fills the monitor.</summary>
    const SDL_WindowFlags FullSizeFlags = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    public static SDL_Window* Open(string title, PreferenceStore store)
    {
        var (bounds, fullSizeFlags) = Read(store);
        var window = SDL_CreateWindow(title, bounds.w, bounds.h,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN | fullSizeFlags);
        if (window is null) return null;
        SDL_SetWindowMinimumSize(window, 180, 360);
        SDL_SetWindowPosition(window, bounds.x, bounds.y);
        SDL_ShowWindow(window);
        return window;
    }

    public static void Save(SDL_Window* window, PreferenceStore store)
    {
        // A maximised or full-screen window keeps the bounds that it had before.
        var (bounds, _) = Read(store);
        var fullSizeFlags = SDL_GetWindowFlags(window) & FullSizeFlags;
        if (fullSizeFlags == 0)
        {
            SDL_GetWindowPosition(window, &bounds.x, &bounds.y);
            SDL_GetWindowSize(window, &bounds.w, &bounds.h);
        }
        store.SetString(Key, string.Create(CultureInfo.InvariantCulture, $"{bounds.x} {bounds.y} {bounds.w} {bounds.h} {(ulong)fullSizeFlags}"));
    }

    static (SDL_Rect Bounds, SDL_WindowFlags FullSizeFlags) Read(PreferenceStore store)
    {
        long[] values = Array.ConvertAll(store.GetString(Key).Split(' '),
            static part => long.TryParse(part, CultureInfo.InvariantCulture, out long number) ? number : 0);
        SDL_WindowFlags fullSizeFlags = 0;
        if (values.Length == 5 && values[2] > 0 && values[3] > 0)
        {
            var bounds = new SDL_Rect { x = (int)values[0], y = (int)values[1], w = (int)values[2], h = (int)values[3] };
            fullSizeFlags = (SDL_WindowFlags)values[4] & FullSizeFlags;
            // The monitor may have been disconnected since then, or be smaller now. The buttons at the bottom would then be out of reach.
            if (FindMonitor(bounds) is { h: var monitorHeight } && bounds.h <= monitorHeight) return (bounds, fullSizeFlags);
        }
        SDL_Rect monitor;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &monitor)) return (new() { w = 540, h = 1080 }, fullSizeFlags);
        int height = Math.Min(monitor.h * 9 / 10, monitor.w * 2);
        int width = height / 2;
        return (new() { x = monitor.x + (monitor.w - width) / 2, y = monitor.y + (monitor.h - height) / 2, w = width, h = height }, fullSizeFlags);
    }

    /// <summary>Returns the monitor with the middle of the window's upper edge, by which players move it; null if it lies on none.</summary>
    static SDL_Rect? FindMonitor(SDL_Rect bounds)
    {
        SDL_Rect monitor;
        var titleBar = new SDL_Point { x = bounds.x + bounds.w / 2, y = bounds.y + 10 };
        bool isOnMonitor = SDL_GetDisplayBounds(SDL_GetDisplayForPoint(&titleBar), &monitor)
            && titleBar.x >= monitor.x && titleBar.x < monitor.x + monitor.w && titleBar.y >= monitor.y && titleBar.y < monitor.y + monitor.h;
        return isOnMonitor ? monitor : null;
    }
}
