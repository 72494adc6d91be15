using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>A virtual display for machines without a monitor.</summary>
public static class VirtualDisplay
{
    /// <summary>
    /// Starts a virtual display, unless the machine has a real one, and opens this process's windows there. It ends when they are closed.
    /// </summary>
    public static void StartIfNeeded()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }) return;
        var server = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", "2400x3000x24", "-nolisten", "tcp", "-terminate"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        if (server.StandardOutput.ReadLine() is not { Length: > 0 } displayNumber) throw new InvalidOperationException("Xvfb didn't start.");
        // The window library reads the real environment; .NET changes only a copy.
        setenv("DISPLAY", $":{displayNumber}", overwrite: 1);
    }

    [DllImport("libc", CharSet = CharSet.Ansi)]
    static extern int setenv(string name, string value, int overwrite);
}
