using System.Diagnostics;

namespace Tumbletray.Engine.Tests;

/// <summary>
/// A process that saves numbered frames as fast as it can and says each number once its commit is through.
/// It is this test assembly, started as a program.
/// </summary>
static class KilledGame
{
    public static Process Start(string folder) => Process.Start(new ProcessStartInfo
    {
        FileName = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet",
        ArgumentList = { typeof(KilledGame).Assembly.Location, folder },
        RedirectStandardOutput = true,
    })!;

    static void Main(string[] args)
    {
        using var store = new PreferenceStore(args[0]);
        for (var frame = store.GetInt("frame") + 1; ; frame++)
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
