using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tumbletray.Engine;

/// <summary>Sends what the window library complains about to our log instead of the terminal.</summary>
static unsafe class RaylibLog
{
    public static void Redirect()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Take);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Take(int level, sbyte* text, sbyte* arguments)
    {
        string message = Logging.GetLogMessage((nint)text, (nint)arguments);
        Log.Warning("window", message);
        // The library would go on without a window and crash, so this is the last chance to end in order.
        if (!message.StartsWith("GLFW: Failed to initialize", StringComparison.Ordinal)) return;
        Console.Error.WriteLine("The game needs a display that can show OpenGL 3.3, and there is none here.");
        Environment.Exit(1);
    }
}
