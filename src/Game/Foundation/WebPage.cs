using System.Diagnostics;

namespace Tumbletray.Game;

/// <summary>Pages in the web that the game's settings file names, such as "GamePage". Where it names none, there is nothing to open.</summary>
public static class WebPage
{
    /// <summary>Null unless it is an address of the web; nothing else may reach the machine's opener.</summary>
    internal static Uri? Read(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp) ? page : null;

    public static bool Exists(string setting) => Read(MVCManager.Instance.Optional(setting)) is not null;

    /// <summary>Opens it in the player's browser.</summary>
    public static void Open(string setting)
    {
        if (Read(MVCManager.Instance.Optional(setting)) is { } page) Open(page);
    }

    /// <summary>False when this machine has nothing that opens addresses.</summary>
    internal static bool Open(Uri address)
    {
        try
        {
            using var opener = Process.Start(new ProcessStartInfo("xdg-open") { ArgumentList = { address.AbsoluteUri } });
            return true;
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            Log.Warning("web", $"{address} can't be opened: {e.Message}");
            return false;
        }
    }
}
