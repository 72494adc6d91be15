namespace Tumbletray.Game;

public sealed partial class UserModel : IHallPage
{
    /// <summary>The tab of the page with the profile is called "Power".</summary>
    OpenType IHallPage.Tab => OpenType.Power;

    HallPage IHallPage.CreateHallPage() => new ProfileView();
}
