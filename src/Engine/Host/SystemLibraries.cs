using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>Checks for libraries that the game expects on every Linux desktop.</summary>
public static class SystemLibraries
{
    /// <param name="name">The name by which players can find the library.</param>
    /// <param name="files">The file names of its usable versions.</param>
    /// <exception cref="StartException">This is Linux and has none of these files.</exception>
    public static void Require(string name, params ReadOnlySpan<string> files)
    {
        if (!OperatingSystem.IsLinux()) return;
        foreach (string file in files)
            if (NativeLibrary.TryLoad(file, out _)) return;
        throw Missing(name);
    }

    public static StartException Missing(string name) =>
        new($"The game needs the library {name}, which is missing on this computer. Please install it with your package manager.");
}
