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
    public static void Offer(byte[] png)
    {
        var kept = GCHandle.Alloc(png, GCHandleType.Pinned);
        fixed (byte* png8 = "image/png\0"u8)
        {
            byte* kind = png8;
            if (!SDL_SetClipboardData(&Give, &Forget, GCHandle.ToIntPtr(kept), &kind, 1))
                Log.Warning("window", $"The picture can't be copied: {SDL_GetError()}");
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint Give(nint kept, byte* kind, nuint* length)
    {
        var handle = GCHandle.FromIntPtr(kept);
        *length = (nuint)((byte[])handle.Target!).Length;
        return handle.AddrOfPinnedObject();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Forget(nint kept) => GCHandle.FromIntPtr(kept).Free();
}
