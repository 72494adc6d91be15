namespace Tumbletray.Game;

public sealed partial class UserModel : IHallPage
{
    /// <summary>Which of the hall's pages this is: the one with the profile is called "Power".</summary>
    OpenType IHallPage.HallPage => OpenType.Power;

    HallPage IHallPage.CreateHallPage() => new ProfileView();
}
