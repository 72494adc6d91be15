namespace Tumbletray.Game;

/// <summary>
/// Tells the player when progress stops reaching the disk, and when it does again. While it lasts, each visit to the hall begins with it.
/// </summary>
static class SavingNotice
{
    public static void Begin()
    {
        bool isSaving = true, wasInHall = false;
        EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
        {
            var views = UIManager.Instance;
            // Nobody could read it behind the loading screen.
            if (views.CanvasOf(UILayer.Load).Children.OfType<UILoadView>().Any()) return;
            bool isInHall = views.GetActive<UIHallView>() && !views.GetActive<UILevel>(), hasCome = isInHall && !wasInHall;
            wasInHall = isInHall;
            bool canSave = Host.Current.Store.CanSave;
            if (canSave == isSaving && (canSave || !hasCome)) return;
            isSaving = canSave;
            UITipView.OnShow(I18N.GetText(isSaving ? "ID30392" : "ID30391"));
        });
    }
}
