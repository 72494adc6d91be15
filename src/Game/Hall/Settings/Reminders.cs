using System.ComponentModel;
using System.Diagnostics;

namespace Tumbletray.Game;

/// <summary>
/// Sends desktop notifications while the game is open behind other windows: when all lives are back, and on some evenings. The player can
/// switch them off in the settings. A closed game can't send any.
/// </summary>
sealed class Reminders : Singleton<Reminders>
{
    bool hadAllLives = true;

    internal Action<string> Send { get; set; } = SendDesktopNotification;

    private protected override void OnFirstUse() => EventGlobal.AddEvent(EventGlobal.EverySecond, _ => CheckEverySecond());

    void CheckEverySecond()
    {
        const string newHeapIsWaiting = "ID30264";
        bool hasAllLives = UserModel.Instance.HasFullLives();
        bool areLivesBack = hasAllLives && !hadAllLives;
        bool isEveningReminderDue = Schedule.Instance.TakeDueNotification();
        hadAllLives = hasAllLives;
        bool mayNotify = SettingsModel.Instance.AreNotificationsOn();
        if (Host.Current.Input.HasWindowFocus || !mayNotify) return;
        if (areLivesBack) Send(I18N.GetText(TextId.LivesAreFull));
        else if (isEveningReminderDue) Send(I18N.GetText(newHeapIsWaiting));
    }

    static void SendDesktopNotification(string text)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo("notify-send") { ArgumentList = { "--app-name=Tumbletray", "--", "Tumbletray", text } });
        }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException)
        {
            Log.Info("desktop", $"Notifications can't be shown: {e.Message}");
        }
    }
}
