using System.Runtime.InteropServices;

namespace Tumbletray.App;

/// <summary>Settings of the process for the game, and a check for the system libraries without which .NET would crash.</summary>
static class SystemSetup
{
    /// <summary>Must be called before anything else, because .NET reads its settings only once.</summary>
    /// <exception cref="StartException">A library is missing.</exception>
    public static void Run()
    {
        if (!OperatingSystem.IsLinux()) return;
        const int maxArenasOption = -8;
        // Otherwise the C library keeps a pool of memory for every thread that has ever drawn something. The variable is for the services.
        SetMallocOption(maxArenasOption, 1);
        Environment.SetEnvironmentVariable("MALLOC_ARENA_MAX", "1");
        // Some machines switch off .NET's language data. Without it the game would never get past its loading bar. If the library with this
        // data is missing, it has to be off, so that the error message can be shown.
        bool hasLanguageData = LoadLanguageData() != 0;
        Environment.SetEnvironmentVariable("DOTNET_SYSTEM_GLOBALIZATION_INVARIANT", hasLanguageData ? "false" : "true");
        if (!hasLanguageData) throw SystemLibraries.Missing("ICU (libicu)");
        SystemLibraries.Require("OpenSSL (libssl)", "libssl.so.3", "libssl.so.1.1");
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    static extern int SetMallocOption(int option, int value);

    /// <summary>Returns 0 if the library is missing. .NET itself calls this, too.</summary>
    [DllImport("libSystem.Globalization.Native", EntryPoint = "GlobalizationNative_LoadICU")]
    static extern int LoadLanguageData();
}
