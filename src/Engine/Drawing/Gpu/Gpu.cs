using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tumbletray.Engine;

/// <summary>The graphics driver. There is one for the whole program, as there is one window.</summary>
static class Gpu
{
    static readonly string[] softwareNames = ["llvmpipe", "softpipe", "swrast", "software", "swiftshader", "gdi generic"];

    /// <summary>OpenGL 3.3; there is none before a window is open.</summary>
    public static GL Gl { get; private set; } = null!;

    /// <param name="find">Knows where the open window's driver has a function.</param>
    public static void Begin(Func<string, nint> find) => Gl = GL.GetApi(find);

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    public static bool IsSoftware
    {
        get
        {
            string name = Gl.GetStringS(StringName.Renderer);
            return softwareNames.Any(known => name.Contains(known, StringComparison.OrdinalIgnoreCase));
        }
    }

    /// <summary>
    /// Software drivers take and return megabytes of memory for every call. Left alone, the C library hands them back to
    /// the system each time, which costs more than the drawing itself.
    /// </summary>
    public static void KeepDriverMemory()
    {
        const int trimThreshold = -1, mapThreshold = -3, megabyte = 1 << 20;
        if (!OperatingSystem.IsLinux()) return;
        mallopt(trimThreshold, 256 * megabyte);
        mallopt(mapThreshold, 32 * megabyte);
    }

    /// <summary>Hands back to the system what native libraries have freed.</summary>
    public static void GiveBackMemory()
    {
        if (OperatingSystem.IsLinux()) malloc_trim(0);
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nint kept);
}
