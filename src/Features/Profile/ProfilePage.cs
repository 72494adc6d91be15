namespace Tumbletray.Game;

/// <summary>The hall's page with the player's profile, and the page for choosing a look.</summary>
sealed class ProfilePage : Singleton<ProfilePage>, IModel, IHallPage, ILookEditor
{
    void IModel.Init() { }

    /// <summary>The tab of this page is called "Power".</summary>
    OpenType IHallPage.Tab => OpenType.Power;

    HallPage IHallPage.CreateHallPage() => new ProfileView();

    void ILookEditor.Open(Action? onClosed) => UIUserIconView.OnShow(onClosed);
}
