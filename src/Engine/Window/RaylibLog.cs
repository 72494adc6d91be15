using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tumbletray.Engine;

/// <summary>Sends what the window library complains about to our log instead of the terminal.</summary>
static unsafe class RaylibLog
{
    /// <summary>How complaints begin after which no window comes: no display, no OpenGL, or one that is too old.</summary>
    static readonly string[] hopeless = ["GLFW: Failed to initialize", "GLFW: Error: 65542", "GLFW: Error: 65543"];

    public static void Redirect()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Take);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Take(int level, sbyte* text, sbyte* arguments)
    {
        string message = Logging.GetLogMessage((nint)text, (nint)arguments);
        // A machine without a sound card is no fault.
        if (message.StartsWith("AUDIO", StringComparison.Ordinal)) Log.Info("sound", message);
        else Log.Warning("window", message);
        // The library would go on without a window and crash, so this is the last chance to end in order.
        if (!hopeless.Any(start => message.StartsWith(start, StringComparison.Ordinal))) return;
        Console.Error.WriteLine("The game needs a display that can show OpenGL 3.3, and there is none here.");
        Environment.Exit(1);
    }
}
