using System.Net.Mail;

namespace Tumbletray.Game;

/// <summary>
/// Players write to the game's makers in their own mail program. The settings file names the address as "SupportMail"; where it doesn't,
/// there is nobody to write to.
/// </summary>
public static class SupportMail
{
    /// <summary>Nobody means two taps that follow each other so fast.</summary>
    const double LeastGap = 1;

    static MailAddress? Address => MailAddress.TryCreate(MVCManager.Instance.Optional("SupportMail"), out var address) ? address : null;

    public static bool Exists => Address is not null;

    /// <summary>A letter that has begun: whom it goes to and which game it is about.</summary>
    internal static Uri? Letter => Address is { } to
        ? new($"mailto:{Uri.EscapeDataString(to.User)}@{to.Host}?subject={Uri.EscapeDataString($"[USERFEED] Tumbletray {GameVersion.Text}")}")
        : null;

    public static void Write()
    {
        var (last, now) = (Host.Current.Service<Last>(), Host.Current.Clock.RealNow);
        if (Letter is not { } letter || now - last.Time < LeastGap) return;
        last.Time = now;
        if (WebPage.Open(letter)) return;
        // Without a mail program one can still write from elsewhere.
        Host.Current.Input.Clipboard = Address!.Address;
        UITipView.OnShow(Address.Address);
    }

    sealed class Last
    {
        public double Time = double.NegativeInfinity;
    }
}
