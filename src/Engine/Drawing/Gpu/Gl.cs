/*
 * Binds OpenGL by reflection: the static constructor loads the system's library and stores a
 * driver address in each public static field that isn't a constant. A field's name is therefore
 * the key for the lookup and its type is the native signature, which nothing checks. Callers then
 * call straight through the fields, and Make and IsSoftware are small helpers on top of them. As
 * the constructor is explicit, it runs at the first use of a field or method, KeepDriverMemory
 * included.
 */
using System.Reflection;
using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// The driver's OpenGL 3.3 functions that drawing uses, under their own names without "gl". The first use has to come
/// after the window is open, because some systems know the functions only then.
/// </summary>
static unsafe class Gl
{
    /// <summary>
    /// Constants are compiled into the code that uses them, so reading one doesn't start the static
    /// constructor.
    /// </summary>
    public const int
        BLEND = 0x0BE2, CULL_FACE = 0x0B44, DEPTH_TEST = 0x0B71, STENCIL_TEST = 0x0B90, SCISSOR_TEST = 0x0C11,
        COLOR_BUFFER_BIT = 0x4000, DEPTH_BUFFER_BIT = 0x0100, STENCIL_BUFFER_BIT = 0x0400,
        ZERO = 0, ONE = 1, ONE_MINUS_SRC_ALPHA = 0x0303,
        FRONT = 0x0404, BACK = 0x0405, LEQUAL = 0x0203, NOTEQUAL = 0x0205, ALWAYS = 0x0207, KEEP = 0x1E00, REPLACE = 0x1E01,
        TEXTURE_2D = 0x0DE1, TEXTURE0 = 0x84C0, TEXTURE_MIN_FILTER = 0x2801, TEXTURE_MAG_FILTER = 0x2800,
        TEXTURE_WRAP_S = 0x2802, TEXTURE_WRAP_T = 0x2803, NEAREST = 0x2600, LINEAR = 0x2601, CLAMP_TO_EDGE = 0x812F, TEXTURE_COMPARE_MODE = 0x884C, COMPARE_REF_TO_TEXTURE = 0x884E,
        RGBA = 0x1908, RGBA8 = 0x8058, RG16F = 0x822F, NONE = 0, DEPTH_COMPONENT = 0x1902, DEPTH_COMPONENT24 = 0x81A6, DEPTH24_STENCIL8 = 0x88F0,
        UNSIGNED_BYTE = 0x1401, UNSIGNED_SHORT = 0x1403, UNSIGNED_INT = 0x1405, FLOAT = 0x1406, TRIANGLES = 0x0004,
        ARRAY_BUFFER = 0x8892, ELEMENT_ARRAY_BUFFER = 0x8893, STATIC_DRAW = 0x88E4, STREAM_DRAW = 0x88E0,
        FRAMEBUFFER = 0x8D40, READ_FRAMEBUFFER = 0x8CA8, DRAW_FRAMEBUFFER = 0x8CA9, RENDERBUFFER = 0x8D41,
        COLOR_ATTACHMENT0 = 0x8CE0, DEPTH_ATTACHMENT = 0x8D00, DEPTH_STENCIL_ATTACHMENT = 0x821A,
        VERTEX_SHADER = 0x8B31, FRAGMENT_SHADER = 0x8B30, LINK_STATUS = 0x8B82, RENDERER = 0x1F01;

    /// <summary>
    /// Has to stay private: the static constructor would take a public field for an OpenGL function
    /// and fail to find it.
    /// </summary>
    static readonly string[] softwareNames = ["llvmpipe", "softpipe", "swrast", "software", "swiftshader", "gdi generic"];

#pragma warning disable CS0649 // filled by the static constructor
    /// <summary>
    /// The last type in each signature is the return value. This text belongs to the driver and
    /// must not be freed.
    /// </summary>
    public static delegate* unmanaged<int, byte*> GetString;
    public static delegate* unmanaged<int, void> Enable, Disable, DepthFunc, CullFace, Clear;
    /// <summary>
    /// OpenGL's booleans are single bytes, 0 or 1.
    /// </summary>
    public static delegate* unmanaged<byte, void> DepthMask;
    public static delegate* unmanaged<byte, byte, byte, byte, void> ColorMask;
    public static delegate* unmanaged<int, int, uint, void> StencilFunc;
    public static delegate* unmanaged<int, int, int, void> StencilOp;
    public static delegate* unmanaged<int, int, void> BlendFunc;
    public static delegate* unmanaged<float, float, float, float, void> ClearColor;
    public static delegate* unmanaged<int, int, int, int, void> Viewport, Scissor;
    public static delegate* unmanaged<int, int, int, int, int, int, void*, void> ReadPixels;

    /// <summary>
    /// These take a count and room for that many names, the form that Make expects.
    /// </summary>
    public static delegate* unmanaged<int, uint*, void> GenTextures, GenBuffers, GenVertexArrays, GenFramebuffers, GenRenderbuffers;
    public static delegate* unmanaged<int, uint*, void> DeleteTextures, DeleteBuffers, DeleteVertexArrays, DeleteFramebuffers, DeleteRenderbuffers;
    public static delegate* unmanaged<int, uint, void> BindTexture, BindBuffer, BindFramebuffer, BindRenderbuffer;
    public static delegate* unmanaged<uint, void> BindVertexArray;

    public static delegate* unmanaged<int, void> ActiveTexture;
    public static delegate* unmanaged<int, int, int, void> TexParameteri;
    /// <summary>
    /// The types agree but the meanings don't: the third to sixth numbers are internal format,
    /// width, height and border for TexImage2D, but x, y, width and height for TexSubImage2D.
    /// </summary>
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage2D, TexSubImage2D;

    /// <summary>
    /// The size is in bytes. With null as data, the memory is reserved but not filled.
    /// </summary>
    public static delegate* unmanaged<int, nint, void*, int, void> BufferData;
    public static delegate* unmanaged<int, void> EnableVertexAttribArray;
    /// <summary>
    /// The last argument is a byte offset into the buffer bound to ARRAY_BUFFER at the time of the
    /// call.
    /// </summary>
    public static delegate* unmanaged<int, int, int, byte, int, nint, void> VertexAttribPointer;
    public static delegate* unmanaged<int, int, void> VertexAttribDivisor;
    public static delegate* unmanaged<int, int, int, void> DrawArrays;
    /// <summary>
    /// The nint is an offset in bytes, not in indices: with 16-bit indices, starting at index 6
    /// means 12.
    /// </summary>
    public static delegate* unmanaged<int, int, int, nint, void> DrawElements;
    public static delegate* unmanaged<int, int, int, nint, int, void> DrawElementsInstanced;

    public static delegate* unmanaged<int, int, int, uint, int, void> FramebufferTexture2D;
    public static delegate* unmanaged<int, int, int, uint, void> FramebufferRenderbuffer;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> BlitFramebuffer;
    public static delegate* unmanaged<int, int, int, int, int, void> RenderbufferStorageMultisample;

    public static delegate* unmanaged<int, uint> CreateShader;
    /// <summary>
    /// The lengths may be null if each string ends with a zero byte.
    /// </summary>
    public static delegate* unmanaged<uint, int, byte**, int*, void> ShaderSource;
    public static delegate* unmanaged<uint> CreateProgram;
    public static delegate* unmanaged<uint, uint, void> AttachShader;
    public static delegate* unmanaged<uint, void> CompileShader, DeleteShader, LinkProgram, UseProgram, DeleteProgram;
    public static delegate* unmanaged<uint, int, int*, void> GetProgramiv;
    public static delegate* unmanaged<uint, int, int*, byte*, void> GetShaderInfoLog, GetProgramInfoLog;
    /// <summary>
    /// Returns -1 for a uniform that the linked program doesn't use; the Uniform functions ignore
    /// that location.
    /// </summary>
    public static delegate* unmanaged<uint, byte*, int> GetUniformLocation;
    public static delegate* unmanaged<int, int, void> Uniform1i;
    public static delegate* unmanaged<int, float, float, float, float, void> Uniform4f;
#pragma warning restore CS0649

    static Gl()
    {
        // The library is never unloaded, so the addresses taken from it stay valid.
        nint driver = NativeLibrary.Load(OperatingSystem.IsWindows() ? "opengl32.dll"
            : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
            : "libGL.so.1");
        foreach (var field in typeof(Gl).GetFields(BindingFlags.Public | BindingFlags.Static))
        {
            // Constants are public static fields too, but can't be set.
            if (field.IsLiteral) continue;
            string name = "gl" + field.Name;
            // Windows exports only the oldest functions and is asked for the others by name.
            if (!NativeLibrary.TryGetExport(driver, name, out nint function) && OperatingSystem.IsWindows()) function = wglGetProcAddress(name);
            // Stops at the first missing function, instead of letting a later call jump to address
            // 0. The caller sees it wrapped in a TypeInitializationException, and the class stays
            // unusable.
            if (function == 0) throw new EntryPointNotFoundException($"The graphics driver lacks {name}.");
            field.SetValue(null, function);
        }
    }

    /// <summary>A new object of the kind that one of the Gen functions makes.</summary>
    public static uint Make(delegate* unmanaged<int, uint*, void> generate)
    {
        // A local lives on the stack, so its address needs no pinning.
        uint made;
        generate(1, &made);
        return made;
    }

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    public static bool IsSoftware
    {
        get
        {
            // A null pointer becomes an empty name, which counts as hardware.
            string name = Marshal.PtrToStringAnsi((nint)GetString(RENDERER)) ?? "";
            return softwareNames.Any(known => name.Contains(known, StringComparison.OrdinalIgnoreCase));
        }
    }

    /// <summary>
    /// Software drivers take and return megabytes of memory for every call. Left alone, the C library hands them back to
    /// the system each time, which costs more than the drawing itself.
    /// </summary>
    public static void KeepDriverMemory()
    {
        // The two negative numbers are glibc's own codes for these settings, hence the return on
        // other systems.
        const int trimThreshold = -1, mapThreshold = -3, megabyte = 1 << 20;
        if (!OperatingSystem.IsLinux()) return;
        // Up to 256 MB of free memory at the top of the heap stays with the process.
        mallopt(trimThreshold, 256 * megabyte);
        // Blocks below 32 MB come from the heap. Larger ones get a mapping of their own, which
        // goes back to the system when freed.
        mallopt(mapThreshold, 32 * megabyte);
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);

    /// <summary>
    /// Resolved only when first called, so the missing library does no harm on other systems. The
    /// name has to be passed as single bytes.
    /// </summary>
    [DllImport("opengl32.dll", CharSet = CharSet.Ansi)]
    static extern nint wglGetProcAddress(string name);
}
