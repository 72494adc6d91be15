namespace Tumbletray.Game;

public sealed partial class UserModel : IHallPage
{
    OpenType IHallPage.HallPage => OpenType.Power;

    HallPage IHallPage.CreateHallPage() => new ProfileView();
}
