using System.Net.Mail;

namespace Tumbletray.Game;

/// <summary>
/// Opens the player's own mail program to write to the game's makers. The settings file has their address as "SupportMail". Without it,
/// there is nobody to write to.
/// </summary>
public static class SupportMail
{
    /// <summary>The seconds within which a second tap is ignored.</summary>
    const double MinTapInterval = 1;

    /// <summary>The beginning of the subject, by which the makers recognise mail about the game.</summary>
    const string SubjectTag = "[USERFEED]";

    static MailAddress? Address => MailAddress.TryCreate(AppSettings.Instance.OptionalSetting("SupportMail"), out var address) ? address : null;

    public static bool Exists => Address is not null;

    /// <summary>The link for a new mail to the makers, with the game's version as the subject, or null without an address.</summary>
    internal static Uri? MailLink => Address is { } to
        ? new($"mailto:{Uri.EscapeDataString(to.User)}@{to.Host}?subject={Uri.EscapeDataString($"{SubjectTag} Tumbletray {GameVersion.Text}")}")
        : null;

    public static void OpenMail()
    {
        var lastTap = Host.Current.Service<LastTap>();
        double now = Host.Current.Clock.RealNow;
        if (MailLink is not { } link || now - lastTap.Time < MinTapInterval) return;
        lastTap.Time = now;
        if (WebPage.Open(link)) return;
        // Without a mail program, show the address and copy it, so that the player can write in another way.
        Host.Current.Input.Clipboard = Address!.Address;
        UIToast.OnShow(Address.Address);
    }

    sealed class LastTap
    {
        public double Time = double.NegativeInfinity;
    }
}
