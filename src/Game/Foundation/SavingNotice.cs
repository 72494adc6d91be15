namespace Tumbletray.Game;

/// <summary>Tells the player when progress stops reaching the disk, and when it does again.</summary>
static class SavingNotice
{
    public static void Begin()
    {
        bool isSaving = true;
        EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
        {
            if (Host.Current.Store.CanSave == isSaving) return;
            isSaving = !isSaving;
            UITipView.OnShow(I18N.GetText(isSaving ? "ID30392" : "ID30391"));
        });
    }
}
