using System.Diagnostics;

namespace Tumbletray.Game;

/// <summary>
/// Web pages whose addresses are in the game's settings file, such as "GamePage". A page without an address can't be opened.
/// </summary>
public static class WebPage
{
    /// <summary>
    /// Returns null unless the text is an http or https address. Nothing else in the settings may be passed to the system for opening.
    /// </summary>
    internal static Uri? ParseAddress(string? address)
    {
        bool isWebAddress = Uri.TryCreate(address, UriKind.Absolute, out var page) && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp);
        return isWebAddress ? page : null;
    }

    public static bool Exists(string setting) => ParseAddress(AppSettings.Instance.OptionalSetting(setting)) is not null;

    /// <summary>Opens the page in the player's browser.</summary>
    public static void Open(string setting)
    {
        if (ParseAddress(AppSettings.Instance.OptionalSetting(setting)) is { } page) Open(page);
    }

    /// <summary>Returns false if this machine has no program that opens addresses.</summary>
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
