/*
 * Stores the window's position, size and filling state as one line of text in the preferences and
 * rebuilds the window from it. Both directions go through the same reader, which falls back to a
 * centred default when the stored text is unusable or its place can't be reached. Saving therefore
 * starts from valid bounds even when the window fills the monitor.
 */
using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>Opens the player's window as it was left. The first time, it takes most of the monitor's height.</summary>
static unsafe class WindowPlace
{
    const string Key = "Window";

    /// <summary>The flags of a window that fills the monitor.</summary>
    const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    public static SDL_Window* Open(string title, PreferenceStore store)
    {
        var (place, filling) = Read(store);
        // Created hidden, so that the size limit and position are set before the player sees it.
        var window = SDL_CreateWindow(title, place.w, place.h,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN | filling);
        if (window is null) return null;
        SDL_SetWindowMinimumSize(window, 180, 360);
        SDL_SetWindowPosition(window, place.x, place.y);
        SDL_ShowWindow(window);
        return window;
    }

    public static void Keep(SDL_Window* window, PreferenceStore store)
    {
        // A filling window has the monitor's bounds, so the earlier ones are kept for when the
        // player leaves that state.
        var (place, _) = Read(store);
        var filling = SDL_GetWindowFlags(window) & Filling;
        if (filling == 0)
        {
            SDL_GetWindowPosition(window, &place.x, &place.y);
            SDL_GetWindowSize(window, &place.w, &place.h);
        }
        store.SetString(Key, string.Create(CultureInfo.InvariantCulture, $"{place.x} {place.y} {place.w} {place.h} {(ulong)filling}"));
    }

    static (SDL_Rect Place, SDL_WindowFlags Filling) Read(PreferenceStore store)
    {
        // Parts that aren't numbers become 0, so a damaged width or height fails the check below.
        long[] kept = Array.ConvertAll(store.GetString(Key).Split(' '),
            static part => long.TryParse(part, CultureInfo.InvariantCulture, out long number) ? number : 0);
        if (kept.Length == 5 && kept[2] > 0 && kept[3] > 0)
        {
            var place = new SDL_Rect { x = (int)kept[0], y = (int)kept[1], w = (int)kept[2], h = (int)kept[3] };
            // The monitor may have been disconnected since then.
            if (IsReachable(place)) return (place, (SDL_WindowFlags)kept[4] & Filling);
        }
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room)) return (new() { w = 540, h = 1080 }, 0);
        // Twice as tall as wide, within the usable area: 1920 x 1040 gives a height of 936, a
        // width of 468 and margins of 726 and 52.
        int tall = Math.Min(room.h * 9 / 10, room.w * 2);
        return (new() { x = room.x + (room.w - tall / 2) / 2, y = room.y + (room.h - tall) / 2, w = tall / 2, h = tall }, 0);
    }

    /// <summary>Whether the middle of the window's upper edge, by which players move it, lies on a monitor.</summary>
    static bool IsReachable(SDL_Rect place)
    {
        SDL_Rect room;
        // With x 100, y 50 and width 400, this tests the point (300, 60).
        var handle = new SDL_Point { x = place.x + place.w / 2, y = place.y + 10 };
        return SDL_GetDisplayBounds(SDL_GetDisplayForPoint(&handle), &room)
            && handle.x >= room.x && handle.x < room.x + room.w && handle.y >= room.y && handle.y < room.y + room.h;
    }
}
