using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>
/// Puts a picture into the system's clipboard. Other programs request the data only when they paste it, so it is kept in memory until
/// something else is copied.
/// </summary>
static unsafe class ClipboardPicture
{
    public static void Copy(byte[] png)
    {
        var handle = GCHandle.Alloc(png, GCHandleType.Pinned);
        fixed (byte* mimeType = "image/png\0"u8)
        {
            byte** mimeTypes = stackalloc byte*[] { mimeType };
            if (!SDL_SetClipboardData(&GetData, &FreeData, GCHandle.ToIntPtr(handle), mimeTypes, num_mime_types: 1))
                Log.Warning("window", $"The picture can't be copied: {SDL_GetError()}");
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint GetData(nint data, byte* type, nuint* length)
    {
        var handle = GCHandle.FromIntPtr(data);
        *length = (nuint)((byte[])handle.Target!).Length;
        return handle.AddrOfPinnedObject();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void FreeData(nint data) => GCHandle.FromIntPtr(data).Free();
}
