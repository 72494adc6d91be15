using System.Diagnostics;

namespace Tumbletray.Engine.Tests;

/// <summary>
/// This test assembly, started as a program that saves numbered frames as fast as it can and prints each number after its commit.
/// </summary>
static class KilledGame
{
    public static Process Start(string folder) => Process.Start(new ProcessStartInfo(
        Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet", [typeof(KilledGame).Assembly.Location, folder]) { RedirectStandardOutput = true })!;

    static void Main(string[] arguments)
    {
        using var store = new PreferenceStore(arguments[0]);
        for (int frame = store.GetInt("frame") + 1; ; frame++)
        {
            store.SetInt("frame", frame);
            store.SetString("short", $"{frame}");
            store.SetString("long", $"{frame} ".PadRight(frame * 7919 % 300_000, '.'));
            store.SetInt($"only {frame}", frame);
            store.Delete($"only {frame - 1}");
            store.Commit();
            Console.WriteLine(frame);
        }
    }
}
