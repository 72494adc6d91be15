using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>
/// Copies parts of the finished frame to the window. Without a graphics card, showing a whole frame copies every pixel, which takes longer
/// than drawing the few that have changed.
/// </summary>
sealed unsafe class WindowCopier
{
    readonly nint display, drawable;
    readonly delegate* unmanaged[Cdecl]<nint, nint, int, int, int, int, void> copy;

    WindowCopier(nint display, nint drawable, nint copy)
    {
        this.display = display;
        this.drawable = drawable;
        this.copy = (delegate* unmanaged[Cdecl]<nint, nint, int, int, int, int, void>)copy;
    }

    /// <summary>
    /// Returns the copier for the window that is being drawn on; null if the driver doesn't support it or a graphics card makes it
    /// unnecessary.
    /// </summary>
    public static WindowCopier? CreateIfSupported()
    {
        if (!OperatingSystem.IsLinux() || !Gpu.RendersInSoftware) return null;
        // On Wayland the driver claims to have these functions, but calling them ends the game.
        if (SDL_EGL_GetCurrentDisplay() != 0) return null;
        nint findDisplay = SDL_GL_GetProcAddress("glXGetCurrentDisplay"), findDrawable = SDL_GL_GetProcAddress("glXGetCurrentDrawable"),
            queryExtensions = SDL_GL_GetProcAddress("glXQueryExtensionsString"), copy = SDL_GL_GetProcAddress("glXCopySubBufferMESA");
        if (findDisplay == 0 || findDrawable == 0 || queryExtensions == 0 || copy == 0) return null;
        nint display = ((delegate* unmanaged[Cdecl]<nint>)findDisplay)(), drawable = ((delegate* unmanaged[Cdecl]<nint>)findDrawable)();
        if (display == 0 || drawable == 0) return null;
        string extensions = Marshal.PtrToStringUTF8(((delegate* unmanaged[Cdecl]<nint, int, nint>)queryExtensions)(display, 0)) ?? "";
        if (!extensions.Contains("GLX_MESA_copy_sub_buffer", StringComparison.Ordinal)) return null;
        return new(display, drawable, copy);
    }

    public void CopyPart(in PixelArea part)
    {
        if (!part.IsEmpty) copy(display, drawable, part.Left, part.Bottom, part.Width, part.Height);
    }
}
