namespace Tumbletray.Game;

public sealed partial class UserModel : IHallPage
{
    /// <summary>The hall's page with the profile is called "Power".</summary>
    OpenType IHallPage.HallPage => OpenType.Power;

    HallPage IHallPage.CreateHallPage() => new ProfileView();
}
