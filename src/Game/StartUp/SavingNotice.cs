namespace Tumbletray.Game;

/// <summary>
/// Tells the player when progress can't be saved any more, and when saving works again. In between, the message is repeated on each visit
/// to the hall.
/// </summary>
static class SavingNotice
{
    public static void Start()
    {
        const string cannotSave = "ID30391", savesAgain = "ID30392";
        bool couldSave = true, wasInHall = false;
        EventGlobal.AddEvent(EventGlobal.EverySecond, _ =>
        {
            var views = UIManager.Instance;
            // The loading screen would hide the message.
            if (views.CanvasOf(UILayer.Load).Children.OfType<UILoadView>().Any()) return;
            bool isInHall = views.IsOpen<UIHallView>() && !views.IsOpen<UILevel>();
            bool hasEnteredHall = isInHall && !wasInHall;
            wasInHall = isInHall;
            bool canSave = Host.Current.Store.CanSave;
            bool hasChanged = canSave != couldSave, isReminderDue = !canSave && hasEnteredHall;
            if (!hasChanged && !isReminderDue) return;
            couldSave = canSave;
            UIToast.OnShow(I18N.GetText(canSave ? savesAgain : cannotSave));
        });
    }
}
