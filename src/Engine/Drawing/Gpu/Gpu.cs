using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tumbletray.Engine;

/// <summary>The OpenGL driver. There is one for the whole program, because there is only one window.</summary>
static class Gpu
{
    static readonly string[] softwareRenderers = ["llvmpipe", "softpipe", "swrast", "software", "swiftshader", "gdi generic"];

    /// <summary>The functions of OpenGL 3.3. They exist only once a window is open.</summary>
    public static GL Gl { get; private set; } = null!;

    /// <param name="getAddress">Returns the address of a function in the open window's driver.</param>
    public static void LoadOpenGl(Func<string, nint> getAddress) => Gl = GL.GetApi(getAddress);

    /// <summary>Whether the driver draws on the processor, without a graphics card.</summary>
    public static bool RendersInSoftware
    {
        get
        {
            string name = Gl.GetStringS(StringName.Renderer);
            return softwareRenderers.Any(known => name.Contains(known, StringComparison.OrdinalIgnoreCase));
        }
    }

    /// <summary>
    /// Makes the C library keep freed memory. Software drivers allocate and free megabytes in every call, and returning them to the system
    /// each time costs more than the drawing itself.
    /// </summary>
    public static void KeepFreedMemory()
    {
        // The numbers by which mallopt knows these two settings.
        const int trimThreshold = -1, mapThreshold = -3, megabyte = 1 << 20;
        if (!OperatingSystem.IsLinux()) return;
        mallopt(trimThreshold, 256 * megabyte);
        mallopt(mapThreshold, 32 * megabyte);
    }

    /// <summary>Returns memory that native libraries have freed to the system.</summary>
    public static void ReturnFreedMemory()
    {
        if (OperatingSystem.IsLinux()) malloc_trim(0);
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nint kept);
}
