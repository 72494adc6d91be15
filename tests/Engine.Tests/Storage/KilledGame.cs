using System.Diagnostics;

namespace Tumbletray.Engine.Tests;

/// <summary>A process that saves numbered frames as fast as it can and says each number once its commit is through.</summary>
static class KilledGame
{
    public static Process Start(string folder) => OtherProcess.Start("save", folder);

    public static void Play(string folder)
    {
        using var store = new PreferenceStore(folder);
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
