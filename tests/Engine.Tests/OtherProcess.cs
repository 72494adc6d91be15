using System.Diagnostics;

namespace Tumbletray.Engine.Tests;

/// <summary>This test assembly, started as a program that has no display, for what ends a process.</summary>
static class OtherProcess
{
    public static Process Start(params ReadOnlySpan<string> arguments) => Process.Start(new ProcessStartInfo(
        Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet", [typeof(OtherProcess).Assembly.Location, .. arguments])
    {
        Environment = { ["DISPLAY"] = "", ["WAYLAND_DISPLAY"] = "" },
        RedirectStandardOutput = true,
        RedirectStandardError = true,
    })!;

    static void Main(string[] arguments)
    {
        if (arguments is ["save", var folder]) KilledGame.Play(folder);
        else WindowTests.Open();
    }
}
